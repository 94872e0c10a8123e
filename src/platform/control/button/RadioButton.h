#pragma once

#include "platform/control/button/ToggleButton.h"

#include <vector>

namespace platform {

class RadioGroup;

// One of several that exclude each other. A tap selects it before the tap's handlers run, and leaves a
// selected one as it is.
class RadioButton : public ToggleButton
{
    CLASS_NAME(RadioButton, ToggleButton, "quorvane.RadioButton")
public:
    using ToggleButton::ToggleButton;

    RadioGroup* group() const { return group_.get(); }
    void setGroup(const Ref<RadioGroup>& group);
    // What choosing this button stands for.
    const Value& value() const { return value_; }
    void setValue(const Value& value) { value_ = value; }

    void setSelected(bool selected) override;

protected:
    Ref<Skin> makeSkin() const override;
    bool takesRelease() const override;
    // Enter confirms the dialog around it instead.
    bool takesEnter() const override { return false; }
    void toggle() override;

private:
    Ref<RadioGroup> group_;
    Value value_;
};

// Keeps at most one of its buttons selected. `change` is sent only when the user chooses.
class RadioGroup : public Object
{
    CLASS_NAME(RadioGroup, Object, "quorvane.RadioGroup")
public:
    RadioButton* selection() const;
    void setSelection(RadioButton* button);
    Value selectedValue() const;
    // Selects the first button with this value, or none when there is no such button.
    void setSelectedValue(const Value& value);

private:
    friend class RadioButton;

    std::vector<Weak<RadioButton>> buttons_;
};

}  // namespace platform
