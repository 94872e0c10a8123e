#pragma once

#include "platform/control/button/Button.h"

namespace platform {

// A button that stays on until the next click. It has changed before the handlers of that click run; `change`
// tells of the user only.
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
    // Whether the release that is on its way changes it.
    virtual bool takesRelease() const;
    // The user wants the other state.
    virtual void toggle();

private:
    void releaseHeard(PointerEvent& event);

    bool selected_ = false;
};

}  // namespace platform
