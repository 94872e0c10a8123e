#include "fl/widget/base/OwnControl.h"

#include "fl/widget/keys/MnemonicManagerImpl.h"
#include "fl/widget/menu/ContextMenu.h"
#include "fl/widget/tip/ToolTip2.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"

namespace fl {

using platform::Component;

void own::consumeMouse(Component& component, bool consumes)
{
    if (consumes)
        GUITool::addMouseEventBlocker(component);
    else
        GUITool::removeMouseEventBlocker(component);
}

void own::consumeKeys(Component& component, bool consumes)
{
    if (consumes)
        GUITool::addKeyEventBlocker(component);
    else
        GUITool::removeKeyEventBlocker(component);
}

void own::keepDialogKeys(Component& component)
{
    component.listen(platform::on::keyDown,
                     Handler(&component, u"keepDialogKeys", [&component](Event& event) {
                         auto& key = dynamic_cast<platform::KeyEvent&>(event);
                         if (GUITool::isDialogKey(key))
                             key.take(component);
                     }));
}

void own::registerMnemonic(Component& component)
{
    if (component.isOnStage())
        MnemonicManagerImpl::registerMnemonic(component);
}

void own::deregisterMnemonic(Component& component)
{
    MnemonicManagerImpl::deregisterMnemonic(component);
}

bool own::holdsFocus(const Component& component)
{
    return platform::FocusManager::isIn(component);
}

bool own::isUnderPointer(const Component& component)
{
    return platform::mouseIn(component);
}

void own::dressPart(Component& part, Component& whole)
{
    part.borrowStyles(whole, {u"fontFamily", u"fontSize", u"fontWeight", u"fontStyle", u"textDecoration",
                              u"color", u"contentBackgroundColor", u"contentBackgroundAlpha",
                              u"borderVisible", u"borderColor", u"markScale"});
}

void own::supplyTip(Component& component, Event& event)
{
    auto* tip = event.type == platform::on::tipCreate ? dynamic_cast<platform::TipEvent*>(&event) : nullptr;
    if (tip && !tip->tip)
        ToolTip2::createCustomTip(*tip, {.description = component.toolTip()});
}

void own::attachMenu(Component& component, const Ref<ContextMenu>& menu)
{
    const Name type = platform::on::contextMenu;
    component.unlisten(type, Handler(&component, type, [] {}));
    if (!menu)
        return;
    component.listen(type,
                     Handler(&component, type, [&component, menu = Weak<ContextMenu>(menu)](Event& event) {
                         event.stop();
                         menu->open(component);
                     }));
}

}  // namespace fl
