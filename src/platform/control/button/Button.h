#pragma once

#include "platform/display/SkinnedComponent.h"

namespace platform {

class TextField;
class Timer;

// Something to press. It shows a label and the picture of its style `icon`, each where there is one.
//
// A press on it is a `buttonDown`, and with the release a `click`; Enter and Space do the same. Its skin has
// the states of `look` and the parts "labelDisplay" and "iconDisplay", both optional.
class Button : public SkinnedComponent
{
    CLASS_NAME(Button, SkinnedComponent, "quorvane.Button")
public:
    explicit Button(const Text& label = {});

    virtual Text label() const { return label_; }
    virtual void setLabel(const Text& label);
    // While it is held down, it sends `buttonDown` again and again.
    void setRepeats(bool repeats) { repeats_ = repeats; }

    // Does what a click does, on the user's behalf.
    virtual void activate();

protected:
    Ref<Skin> makeSkin() const override;
    void partAdded(Name name, DisplayObject& part) override;
    Name skinState() const override;
    void styleChanged(Name key) override;
    void defaultAction(Event& event) override;

    // Hands the label to the skin's part for it, if there is one.
    void showLabel();
    virtual void fillLabel(TextField& display) const;

    // Whether Enter clicks it, as the space bar always does.
    virtual bool takesEnter() const { return true; }
    // Pressed, and the finger is still over it; or held by a key.
    bool isDown() const;
    // Whether the mouse is over it. A finger that was lifted is over nothing.
    bool isOver() const { return isOver_; }

private:
    void showIcon();
    void hold();
    void letGo();
    void leftStage();
    void repeat();
    void keyPressed(KeyEvent& event);
    void keyReleased(KeyEvent& event);

    Text label_;
    Ref<Timer> timer_;
    bool repeats_ = false;
    bool isHeld_ = false;
    bool isInside_ = false;
    bool isOver_ = false;
};

}  // namespace platform
