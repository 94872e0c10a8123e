/*
 * Builds a `VSMenu` from a list of items each time the menu opens, and helps to fill that list
 * from actions. Captions and flags are copied when it opens, so later changes to them don't reach
 * the open menu, whereas `select` is read only when the item is chosen.
 */
#include "fl/widget/menu/ContextMenu.h"

#include "fl/ContextManager.h"
#include "fl/widget/menu/VSMenu.h"
#include "platform/text/TextLayout.h"

namespace fl {

void ContextMenu::open(platform::Component& owner)
{
    send(MENU_SELECT);
    const Ref<VSMenu> menu = make<VSMenu>();
    for (const Ref<ContextMenuItem>& item : customItems) {
        if (!item->isVisible)
            continue;
        const auto select = [item](const Value&) { item->select(); };
        // The first visible item gets no separator, even if hidden ones stand before it.
        menu->customItems.push_back({.label = item->caption,
                                     .action = select,
                                     .isExecutable = item->isEnabled,
                                     .hasSeparator = item->separatorBefore && !menu->customItems.empty()});
    }
    if (menu->customItems.empty())
        return;
    menu->popUp(&owner);
}

Ref<ContextMenuItem> GUITool::createComponent(ContextMenu& menu, const IRef<IMenuAction>& action,
                                              bool enabled, bool separatorBefore)
{
    Text caption = ContextManager::getCaption(action->getLabel());
    if (action->isShowDialog())
        caption = caption + u"...";
    const Ref<ContextMenuItem> item = make<ContextMenuItem>();
    item->caption = layoutMenu(caption, action->mnemonic());
    item->isEnabled = enabled;
    item->separatorBefore = separatorBefore;
    item->select = [action] { action->actionPerformed(); };
    menu.customItems.push_back(item);
    return item;
}

Text GUITool::layoutMenu(const Text& label, const Text& shortcut)
{
    constexpr double kWidth = 210;
    constexpr int kMostCharacters = 100;
    if (!shortcut.isFilled())
        return label;
    if (!ContextManager::isChrome() && !ContextManager::isSafari())
        return label + u"\t" + shortcut;

    // Adds enough blanks to move the shortcut to the right edge.
    const auto filled = [&](int blanks) {
        return Text(label.string() + QString(blanks, u' ') + shortcut.string());
    };
    const auto width = [](const Text& text) { return platform::measureText(text, {}).width; };
    // Halves the range between `blanks`, which fits or is 0, and `most`, until the width is within
    // 3 pixels of the limit or the range is used up. Label and shortcut of 16 characters together
    // leave at most 84 blanks, and 42 are tried first. Rounding `middle` up is needed to end the
    // loop: for 4 and 5 it tries 5, where 4 would change nothing. Texts of 100 characters or more
    // get no blanks.
    int blanks = 0;
    int most = kMostCharacters - int(label.length() + shortcut.length());
    while (blanks < most && width(filled(blanks)) < kWidth - 3) {
        const int middle = (blanks + most + 1) / 2;
        if (width(filled(middle)) <= kWidth)
            blanks = middle;
        else
            most = middle - 1;
    }
    return filled(blanks);
}

}  // namespace fl
