/*
 * Keeps a list of weakly held buttons and switches the others off when one is selected. Buttons
 * that have gone stay in the list as empty entries, which living() leaves out for counting,
 * indexing and selecting.
 */
#include "fl/widget/button/ButtonGroup.h"

#include <algorithm>

namespace fl {

namespace {

bool isSame(const Ref<Object>& member, const Ref<Object>& button)
{
    return member && button && looseEquals(member, button);
}

}  // namespace

std::vector<IRef<IGroupButton>> ButtonGroup::living() const
{
    std::vector<IRef<IGroupButton>> living;
    for (const Weak<Object>& button : buttons_) {
        if (button)
            living.emplace_back(button.get());
    }
    return living;
}

void ButtonGroup::addButton(const IRef<IGroupButton>& button)
{
    if (!button)
        return;
    // This also happens to a button that is already in the group, before the check for duplicates.
    platform::guarded([&] { button->setSelected(false); });
    if (!containsButton(button))
        buttons_.emplace_back(button.object());
}

void ButtonGroup::removeButton(const IRef<IGroupButton>& button)
{
    const auto found = std::find_if(buttons_.begin(), buttons_.end(), [&](const Weak<Object>& member) {
        return isSame(member.lock(), button.object());
    });
    if (found != buttons_.end())
        buttons_.erase(found);
}

bool ButtonGroup::containsButton(const IRef<IGroupButton>& button) const
{
    return std::any_of(buttons_.begin(), buttons_.end(),
                       [&](const Weak<Object>& member) { return isSame(member.lock(), button.object()); });
}

IRef<IGroupButton> ButtonGroup::getButton(int index) const
{
    const std::vector<IRef<IGroupButton>> buttons = living();
    return index >= 0 && index < int(buttons.size()) ? buttons[std::size_t(index)] : nullptr;
}

void ButtonGroup::selectButton(const IRef<IGroupButton>& button)
{
    // Works on a copied list, so a button may change the group while it is being switched. A null
    // button matches no member and switches all of them off.
    for (const IRef<IGroupButton>& member : living())
        platform::guarded([&] { member->setSelected(isSame(member.object(), button.object())); });
}

}  // namespace fl
