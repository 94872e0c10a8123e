/*
 * Makes the buttons of a group exclude each other through calls that go both ways: a button that
 * gets selected tells its group, and the group deselects the others. The group keeps no record of
 * the choice but finds it by asking its buttons. The calls come to an end because the group
 * selects a button only if it isn't selected yet.
 */
#include "platform/control/button/RadioButton.h"

#include "platform/control/button/MarkSkin.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace platform {

void RadioButton::setGroup(const Ref<RadioGroup>& group)
{
    if (group_ == group)
        return;
    // Expired entries go along with this button, so that dead ones don't pile up.
    const auto isGone = [this](const Weak<RadioButton>& button) { return !button || button == this; };
    if (group_)
        std::erase_if(group_->buttons_, isGone);
    group_ = group;
    if (!group_)
        return;
    std::erase_if(group_->buttons_, isGone);
    group_->buttons_.emplace_back(this);
    if (isSelected())
        group_->setSelection(this);
}

void RadioButton::setSelected(bool selected)
{
    // The flag must be set before the group hears of it; otherwise the group would select this
    // button again without end.
    ToggleButton::setSelected(selected);
    if (selected && group_)
        group_->setSelection(this);
}

Ref<Skin> RadioButton::makeSkin() const
{
    return make<RadioButtonSkin>();
}

bool RadioButton::takesRelease() const
{
    return stage()->pointer().makesTap(*this);
}

void RadioButton::toggle()
{
    if (isSelected())
        return;
    setSelected(true);
    send(on::change);
    if (group_)
        group_->send(on::change);
}

RadioButton* RadioGroup::selection() const
{
    const auto found = std::find_if(buttons_.begin(), buttons_.end(), [](const Weak<RadioButton>& button) {
        return button && button->isSelected();
    });
    return found == buttons_.end() ? nullptr : found->get();
}

void RadioGroup::setSelection(RadioButton* selection)
{
    // Loops over a copy, so that a button may join or leave the group meanwhile.
    for (const Weak<RadioButton>& button : std::vector(buttons_)) {
        if (button && button != selection)
            button->setSelected(false);
    }
    if (selection && !selection->isSelected())
        selection->setSelected(true);
}

Value RadioGroup::selectedValue() const
{
    const RadioButton* button = selection();
    return button ? button->value() : Value();
}

void RadioGroup::setSelectedValue(const Value& value)
{
    const auto found = std::find_if(buttons_.begin(), buttons_.end(), [&](const Weak<RadioButton>& button) {
        return button && button->value() == value;
    });
    setSelection(found == buttons_.end() ? nullptr : found->get());
}

}  // namespace platform
