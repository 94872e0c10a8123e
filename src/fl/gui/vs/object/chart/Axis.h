#pragma once

#include "fl/gui/vs/object/chart/ChartUIComponent.h"

namespace fl {

class AxisArea;
class ChartVSAssemblyInfo;
class DimensionLabelArea;
class Image2;

// One of the four axes of a chart. Its labels can be selected and brushed. Each level that can be opened or
// closed has a small icon.
class Axis : public ChartUIComponent
{
    CLASS_NAME(Axis, ChartUIComponent, "quorvane.fl.gui.vs.object.Axis")
public:
    enum class Side { top, bottom, left, right };

    explicit Axis(Side side = Side::bottom) : side_(side) {}

    bool setDataArea(const Ref<DefaultArea>& area) override;
    AxisArea* getAxisArea() const;
    platform::Rect getAreaBounds() const override;
    void clear() override;
    bool isSelectedAxis() const { return !getSelectedAreas().empty(); }

    // Whether a level can be opened ("+") or closed; empty when neither is possible.
    Text getDrillOp(const Text& field) const;
    // Whether a field is a date without groups, which has no further level.
    static bool isNoneDateGroup(const ChartVSAssemblyInfo& info, const Text& field);

    // Places the icons when all parts are in their places. Those of a vertical axis keep clear of the icons
    // of the bottom axis.
    void layoutIcons(const platform::Rect& plot, double chartHeight, const AxisArea* bottomAxis);
    // Shows the icons while the pointer is near them.
    void checkOpIcons();
    void showDrillDown(bool visible);

protected:
    void constructed() override;
    Text getImageName() const override;
    platform::Point getPrePosition() const override;
    Text getCurrentToolTip() const override;
    bool showHyperlink(const std::vector<Text>& links) override;

    Actions menuSelected() override;
    bool checkMenuEnable(const AnalyzerAction& action) const override;

private:
    bool isHorizontal() const { return side_ == Side::top || side_ == Side::bottom; }
    double drillIconSide() const;
    void createIcons();
    Ref<Image2> addIcon(const Text& style, const Text& tip, platform::Size size, Callback<> run);
    void drill(int level);

    void tapped(platform::PointerEvent& event);
    void doubleTapped(Event& event);
    void hovered();
    void left();

    Actions getLabelActions(const DimensionLabelArea& label) const;

    const Side side_;
    // One for each level; null for levels that can't be opened or closed.
    std::vector<Ref<Image2>> drillIcons_;
    Ref<Image2> sortButton_;
    platform::Rect iconRegion_;
    // The area under the pointer. It is kept after a tap, which removes its mark.
    Ref<DefaultArea> lastArea_;
    Ref<Timer> linkTimer_;
};

}  // namespace fl
