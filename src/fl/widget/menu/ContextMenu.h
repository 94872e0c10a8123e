#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "fl/widget/base/IUIComponent2.h"

#include <vector>

namespace fl {

struct ContextMenuItem : public Object
{
    CLASS_NAME(ContextMenuItem, Object, "quorvane.fl.widget.ContextMenuItem")
public:
    Text caption;
    bool isEnabled = true;
    bool isVisible = true;
    bool separatorBefore = false;
    Callback<> select;
};

// The menu of the second mouse button. It sends `MENU_SELECT` each time before it opens, so that a listener
// can fill it.
class ContextMenu : public Object
{
    CLASS_NAME(ContextMenu, Object, "quorvane.fl.widget.ContextMenu")
public:
    inline static const Name MENU_SELECT = u"menuSelect";

    std::vector<Ref<ContextMenuItem>> customItems;

    // Opens the menu, unless it has nothing to choose from.
    void open(platform::Component& owner);
};

// An action that menus and toolbars offer.
class IMenuAction : public IMnemonicAction
{
public:
    // The catalogue key of its caption.
    virtual Text getLabel() const = 0;
    // Whether it opens a dialog to ask for more.
    virtual bool isShowDialog() const { return false; }

protected:
    ~IMenuAction() = default;
};

namespace GUITool {

// Appends an item that runs the action.
Ref<ContextMenuItem> createComponent(ContextMenu& menu, const IRef<IMenuAction>& action, bool enabled = true,
                                     bool separatorBefore = false);
// A caption followed by a tab and its shortcut. Browsers that can't show tabs in a menu get blanks instead.
Text layoutMenu(const Text& label, const Text& shortcut);

}  // namespace GUITool

}  // namespace fl
