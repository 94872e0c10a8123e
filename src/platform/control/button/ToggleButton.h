#pragma once

#include "platform/control/button/Button.h"

namespace platform {

// A button that stays on until the next click. It changes before the handlers of that click run. `change` is
// sent only when the user does it.
class ToggleButton : public Button
{
    CLASS_NAME(ToggleButton, Button, "quorvane.ToggleButton")
public:
    explicit ToggleButton(const Text& label = {});

    bool isSelected() const { return selected_; }
    virtual void setSelected(bool selected);

    void activate() override;

protected:
    Name skinState() const override;
    // Whether the release that is being handled toggles the button.
    virtual bool takesRelease() const;
    // Goes to the other state for the user.
    virtual void toggle();

private:
    void releaseHeard(PointerEvent& event);

    bool selected_ = false;
};

}  // namespace platform
