#pragma once

#include "fl/widget/base/UIComponent2.h"

#include <array>

namespace fl {

class EmptyButton;
class VSTimeSliderObj;

// The thumb of a range slider: a bar with a grip at each end. It is moved by its owner.
class TimeSliderButton : public UIComponent2
{
    CLASS_NAME(TimeSliderButton, UIComponent2, "quorvane.fl.gui.vs.object.TimeSliderButton")

public:
    enum class Part { none, left, bar, right };

    explicit TimeSliderButton(VSTimeSliderObj& owner);

    // A grip also reacts to touches on its outer side.
    bool mouseInLeft() const;
    bool mouseInRight() const;
    void setEnabled(bool enabled) override;

    // The part that is moved by the arrow keys.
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
    // Whether the object was selected before the last press. The first press of an author only selects it.
    bool ownerWasSelected_ = false;
};

}  // namespace fl
