#pragma once

#include "fl/gui/vs/object/chart/ChartUIComponent.h"

namespace fl {

class AxisArea;
class ChartVSAssemblyInfo;
class DimensionLabelArea;
class Image2;

// One of the four axes: labels to select and to brush by, and a small icon for each level that drills.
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

    // How a field's level drills; empty where it doesn't.
    Text getDrillOp(const Text& field) const;
    // A date that isn't grouped has no level to drill to.
    static bool isNoneDateGroup(const ChartVSAssemblyInfo& info, const Text& field);

    // Places the icons, once all parts have their places. Those of an upright axis keep clear of the bottom
    // axis's.
    void layoutIcons(const platform::Rect& plot, double chartHeight, const AxisArea* bottomAxis);
    // Shows the icons while the pointer is near.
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
    // One for each level; none for a level that doesn't drill.
    std::vector<Ref<Image2>> drillIcons_;
    Ref<Image2> sortButton_;
    platform::Rect iconRegion_;
    // The area under the pointer. It outlasts its mark, which a tap takes away.
    Ref<DefaultArea> lastArea_;
    Ref<Timer> linkTimer_;
};

}  // namespace fl
