/*
 * Adds a scroll bar to the multiline form of `TextControl`, overriding its layout and its field
 * hook so that bar and text stay in step.
 */
#pragma once

#include "platform/control/input/TextControl.h"
#include "platform/control/pane/ScrollBar.h"

namespace platform {

// Takes a text of several lines, and scrolls what doesn't fit.
class TextArea : public TextControl
{
    CLASS_NAME(TextArea, TextControl, "quorvane.TextArea")
public:
    static constexpr Size kMeasured = {140, 80};

    TextArea();

protected:
    void createChildren() override;
    void measure() override { setMeasured(kMeasured.width, kMeasured.height); }
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const DisplayObject& child) const override;
    void fieldChanged(PropertyEvent& event) override;

private:
    void showPlace();
    void barMoved(Event& event);
    void wheelTurned(PointerEvent& event);

    // Made with the object, since the constructor already listens to it, before `createChildren`
    // adds it.
    Ref<ScrollBar> bar_ = make<ScrollBar>(ScrollBar::Direction::vertical);
};

}  // namespace platform
