#pragma once

#include "fl/ContextManager.h"
#include "fl/widget/menu/ContextMenu.h"

namespace fl {

// Appends an item that runs `select` instead of an action. `key` is the catalogue key of its caption.
inline ContextMenuItem& addMenuItem(ContextMenu& menu, const Text& key, const Callback<>& select,
                                    bool enabled = true)
{
    ContextMenuItem& item = *menu.customItems.emplace_back(make<ContextMenuItem>());
    item.caption = ContextManager::getString(key);
    item.select = select;
    item.isEnabled = enabled;
    return item;
}

}  // namespace fl
