#pragma once

#include "fl/gui/vs/object/chart/ChartUIComponent.h"

namespace fl {

class InteractiveArea;
class PlotArea;

// The area in which the data is drawn. A tap selects what lies under it; repeated taps go through elements
// that lie on top of each other. In multi-select mode, a drag selects a rectangle. The selection controls
// flyover views and data tips.
class Plot : public ChartUIComponent
{
    CLASS_NAME(Plot, ChartUIComponent, "quorvane.fl.gui.vs.object.Plot")
public:
    bool setDataArea(const Ref<DefaultArea>& area) override;
    PlotArea* getPlotArea() const;
    platform::Rect getAreaBounds() const override;

    void setSelectionType(const Text& type) override;
    void clearSelectedAreas() override;
    bool isRangeSelection() const override { return isRange_ && !getSelectedAreas().empty(); }
    Callback<> keptSelection() override;
    void reset() override;
    void clearReferenceLine();

protected:
    void constructed() override;
    Text getImageName() const override { return u"&aname=plot_area"; }
    platform::Point getPrePosition() const override;
    void paintSelectedAreas() override;

    void longPressHandler() override;
    Text getCurrentToolTip() const override;
    double getTipDelay() const override;
    void showTip0(const Text& text) override;
    void cancelTip() override;

    Actions menuSelected() override;
    bool checkMenuEnable(const AnalyzerAction& action) const override;

private:
    // The areas that a gesture is meant to select.
    struct Choice
    {
        AreaList candidates;
        bool isTap = true;
        bool toggles = false;
    };

    void pressed(platform::PointerEvent& event);
    void dragged();
    void released(platform::PointerEvent& event);
    platform::Point heldPoint() const;

    void selectAreas(Choice choice);
    void selectAreas0(Choice choice);
    Text conditionOf(const AreaList& candidates) const;

    void hovered(platform::PointerEvent& event);
    void paintRollOver(platform::Point point);
    void paintReferenceLines(platform::Point point);
    void left();
    void dataTipLeft();
    bool hasAnchoredFlyout() const;
    void doubleTapped(Event& event);

    Ref<platform::Shape> rollOverShape_;
    Ref<platform::Shape> referenceShape_;

    // Where the present press began, in the coordinates of the areas and of the stage.
    platform::Point start_;
    platform::Point stageStart_;
    bool toggles_ = false;
    bool isRange_ = false;
    std::optional<Choice> held_;

    Ref<InteractiveArea> lastVO_;
    // The condition for the tip that is about to be shown.
    Text tipCondition_;
};

}  // namespace fl
