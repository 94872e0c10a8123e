#pragma once

#include "fl/widget/base/UIComponent2.h"

#include <array>

namespace fl {

class EmptyButton;
class VSTimeSliderObj;

// The thumb of a range slider: a bar between two grips, which stand on its edges. Its owner moves it.
class TimeSliderButton : public UIComponent2
{
    CLASS_NAME(TimeSliderButton, UIComponent2, "quorvane.fl.gui.vs.object.TimeSliderButton")

public:
    enum class Part { none, left, bar, right };

    explicit TimeSliderButton(VSTimeSliderObj& owner);

    // A grip also takes touches beside itself, outwards.
    bool mouseInLeft() const;
    bool mouseInRight() const;
    void setEnabled(bool enabled) override;

    // The part that the arrow keys move.
    Part focusedPart() const { return focused_; }
    void showKeyboardFocus();
    void focusOut() { highlight(Part::none); }
    void keyDown(platform::KeyEvent& event);

protected:
    void constructed() override;
    void updateDisplayList(double width, double height) override;

private:
    EmptyButton& button(Part part) const;
    void addPart(Part part, Text (VSTimeSliderObj::*label)() const);
    bool isViewMode() const;
    void highlight(Part part);
    void released();
    void expand(Part part);

    Weak<VSTimeSliderObj> owner_;
    std::array<Ref<EmptyButton>, 3> buttons_;
    Part focused_ = Part::none;
    // Whether the object was selected at the last press: an author's first press only selects it.
    bool ownerWasSelected_ = false;
};

}  // namespace fl
