#pragma once

#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSFloatableObj.h"
#include "fl/gui/vs/object/selection/FilterTools.h"
#include "fl/gui/vs/object/timeslider/SliderTrack.h"

namespace platform {
class TextField;
}

namespace fl {

class EmptyButton;
class TimeSliderButton;
class TimeSliderVSAssemblyInfo;

// Filters the sheet by a run of values that stand in order: a thumb on a track with a tick for each. In a
// current-selection container, and when it has popped up, it has a title.
//
// The info changes only when a run is sent, so one that is given up needs no undoing.
class VSTimeSliderObj : public VSFloatableObj, public virtual VSTimeSlider, public virtual AdhocFilter
{
    CLASS_NAME(VSTimeSliderObj, VSFloatableObj, "quorvane.fl.gui.vs.object.VSTimeSliderObj")

public:
    VSTimeSliderObj();
    ~VSTimeSliderObj() override;

    void setAssemblyInfo(const Ref<VSAssemblyInfo>& info) override;
    void takeBack() override;
    bool isBeingEdited() const override { return bool(gesture_); }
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
    // Asks to be put back into its container.
    void popDown();

    // A size of its styles, grown with the fonts of the sheet.
    double sizeOf(Name style) const;
    SliderTrack track() const;
    // What the thumb covers now.
    SliderRun run() const { return run_; }
    // The label of what it covers, and those of its ends.
    Text getThumbLabel() const;
    Text getLeftLabel() const;
    Text getRightLabel() const;

    // ---- The selection, by fingers and keys: VSTimeSliderObjGestures.cpp.

    Ref<SelectionList> getStateSelectionList(bool all = false) const override;
    void adjustRange(int byPosition, int byLength);
    // Sends what the thumb covers.
    void applySelection();
    // Selects all values.
    void clearSelection() override;

    // ---- In a designer: VSTimeSliderObjDesign.cpp.

    bool setSelected(bool selected, bool part = false, bool withContainer = true) override;
    bool isPartSelected() const override { return isTitleSelected(); }
    bool isTitleSelected() const;
    bool isDragAccepted(const Ref<Transferable>& payload) override;
    void drop(const Ref<Transferable>& payload, bool replace = false) override;
    Ref<AnalyzerAction> createPropertyAction() override;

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
    // From a press until the release.
    struct Gesture
    {
        enum class Kind { page, drag, resizeLeft, resizeRight };

        Kind kind;
        // The way from the edge that is held to the pointer.
        double distance = 0;
        SliderRun start;
        // Whether the run has been somewhere else.
        bool hasMoved = false;
    };

    TimeSliderVSAssemblyInfo& getInfo() const;
    bool isTitled() const { return isInCurrentSelection() || isPopup(); }
    bool isInteractive() const { return isInteractiveEnabled(true, false); }
    int valueCount() const;
    Text labelOf(int index) const;
    SliderRun runOfInfo() const;
    void putIntoInfo(SliderRun run);
    double getLineY() const;
    void paintTimeSlider();
    void paintTicks();
    void paintEndLabels();
    // Places the thumb on its ticks, and renews all that says what it covers.
    void paintButton();
    void paintButtonLabel();
    void resetTitle();
    void titlePressed();

    Ref<SelectionList> valuesUnder(SliderRun run) const;
    void sendRun(bool isDefault);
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
    // Made when the slider is first titled.
    Ref<VSTitleCell> titleCell_;
    Ref<TitleDesign> titleDesign_;

    SliderRun run_;
    std::optional<Gesture> gesture_;
    // What the server has said last.
    SliderRun confirmed_;
    // The list for which the default selection went out.
    Weak<SelectionList> defaulted_;
    // Whether more than the title shows.
    bool compVisible_ = false;
    bool toolbarFocus_ = false;
    Text origianlContainer_;
};

}  // namespace fl
