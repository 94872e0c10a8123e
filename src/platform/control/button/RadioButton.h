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
    // What the choice stands for.
    const Value& value() const { return value_; }
    void setValue(const Value& value) { value_ = value; }

    void setSelected(bool selected) override;

protected:
    Ref<Skin> makeSkin() const override;
    bool takesRelease() const override;
    // It confirms the dialog around it.
    bool takesEnter() const override { return false; }
    void toggle() override;

private:
    Ref<RadioGroup> group_;
    Value value_;
};

// Holds one choice among its buttons, or none. `change` tells of the user only.
class RadioGroup : public Object
{
    CLASS_NAME(RadioGroup, Object, "quorvane.RadioGroup")
public:
    RadioButton* selection() const;
    void setSelection(RadioButton* button);
    Value selectedValue() const;
    // Selects the first button of this value; none when there is none.
    void setSelectedValue(const Value& value);

private:
    friend class RadioButton;

    std::vector<Weak<RadioButton>> buttons_;
};

}  // namespace platform
