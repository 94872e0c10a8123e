#pragma once

#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSFloatableObj.h"
#include "fl/gui/vs/object/selection/FilterTools.h"
#include "fl/gui/vs/object/timeslider/SliderTrack.h"

namespace fl {

class EmptyButton;
class TimeSliderButton;
class TimeSliderVSAssemblyInfo;

// Filters the sheet by a range of ordered values, with a thumb on a track that has a tick for each value. In
// a current-selection container, and when it has popped up, it has a title.
//
// The info only changes when a range is sent, so nothing has to be undone when the user gives up.
class VSTimeSliderObj : public VSFloatableObj, public virtual VSTimeSlider, public virtual AdhocFilter
{
    CLASS_NAME(VSTimeSliderObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSTimeSliderObj")

public:
    VSTimeSliderObj();

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void takeBack() override;
    void refresh() override;
    void clear() override;
    Position getPixelPosition() const override;
    Dimension getPixelSize() const override;
    double getZIndex() const override;
    double getTitleRowHeight() const override;
    double getDataRowHeight() const override;
    double getListHeight() const override;
    bool isDropDownVisible() const override { return compVisible_; }
    void setDropDownVisible(bool visible) override;

    bool isPopup() const override;
    Text getOriginalContainer() const override { return origianlContainer_; }
    void setOriginalContainer(const Text& name) override { origianlContainer_ = name; }
    // Asks the server to put the slider back into its container.
    void popDown();

    // A size from its styles, scaled with the fonts of the sheet.
    double sizeOf(Name style) const;
    SliderTrack track() const;
    // The range that the thumb covers now.
    SliderRun run() const { return run_; }
    // The label of the covered range, and those of its ends.
    Text getThumbLabel() const;
    Text getLeftLabel() const;
    Text getRightLabel() const;

    // ---- The selection, by fingers and keys: VSTimeSliderObjGestures.cpp.

    Ref<SelectionList> getStateSelectionList(bool all = false) const override;
    void adjustRange(int byPosition, int byLength);
    // Sends the range that keys cover, unless the user keeps the edits of a form instead.
    void applySelection();
    // Selects all values.
    void clearSelection() override;

    // ---- In a designer: VSTimeSliderObjDesign.cpp.

    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool isPartSelected() const override { return isTitleSelected(); }
    bool isTitleSelected() const;
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;

protected:
    void createChildren() override;
    void processInfoChanged() override;
    void drawBorders() override;
    void thisRollOver(platform::PointerEvent& event) override;
    void thisRollOut(platform::PointerEvent& event) override;
    Actions getActions() override;
    void provideAccessibility() override;
    void createEditMenu(ObjectMenu& menu) override;
    void createRuntimeMenu(ObjectMenu& menu) override;
    double getMinimumWidth() const override { return 10; }
    double getMinimumHeight() const override { return 10; }

private:
    // The drag from a press to its release.
    struct Gesture
    {
        enum class Kind { page, drag, resizeLeft, resizeRight };

        Kind kind;
        // The distance from the dragged edge to the pointer.
        double distance = 0;
        SliderRun start;
        // Whether the range was different at any time during the drag.
        bool hasMoved = false;
        // Where a finger came down on the thumb, as long as it may still scroll the sheet.
        std::optional<platform::Point> press = {};
    };

    TimeSliderVSAssemblyInfo& getInfo() const;
    bool isTitled() const { return isInCurrentSelection() || isPopup(); }
    bool isInteractive() const { return isInteractiveEnabled(true, false); }
    int valueCount() const;
    Text labelOf(int index) const;
    SliderRun runOfInfo() const;
    bool hasSelectedTick() const;
    // Names what the ticks stand for: the columns, and the unit from one to the next.
    Text sourceOfTicks() const;
    // Whether none of the values in the range is left. Then there is no thumb until the user chooses a range.
    bool isRunGone() const { return hadRun_ && !gesture_ && valueCount() > 0 && !hasSelectedTick(); }
    void putIntoInfo(SliderRun run);
    double getLineY() const;
    void paintTimeSlider();
    void paintTicks();
    void paintEndLabels();
    // Places the thumb at its ticks, and updates the labels of the covered range.
    void paintButton();
    void paintButtonLabel();
    void resetTitle();
    void titleTapped();

    Ref<SelectionList> valuesUnder(SliderRun run) const;
    void sendRun(SliderRun run, bool isDefault = false);
    // What sends the range that is chosen by then.
    Callback<> sendingRun();
    void selectByDefault();
    void showRunOfInfo();
    void buttonPressed(platform::PointerEvent& event);
    void linePressed(platform::PointerEvent& event);
    void begin(Gesture::Kind kind, double distance);
    void follow(platform::PointerEvent& event);
    void moveButton(double x);
    void resizeButton(double edge);
    void released(platform::PointerEvent& event);
    void endGesture();
    void keyPressed(platform::KeyEvent& event);
    void handleKey(platform::KeyEvent& event);
    void setToolbarFocus(bool has);

    void addRangeInput(ObjectMenu& menu);

    Ref<platform::TextField> toprangeLB_;
    Ref<platform::TextField> minLB_;
    Ref<platform::TextField> maxLB_;
    Ref<EmptyButton> sliderLine_;
    Ref<platform::Shape> ticks_;
    const Ref<TimeSliderButton> sliderButton_;
    // Created when the slider first has a title.
    Ref<VSTitleCell> titleCell_;
    Ref<TitleDesign> titleDesign_;

    SliderRun run_;
    std::optional<Gesture> gesture_;
    // The last range from the server; none when it has selected no value.
    std::optional<SliderRun> confirmed_;
    // Whether there has been a range of these ticks, if only by default.
    bool hadRun_ = false;
    // Whether more than the title is visible.
    bool compVisible_ = false;
    bool toolbarFocus_ = false;
    Text origianlContainer_;
};

}  // namespace fl
