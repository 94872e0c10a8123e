#include "fl/widget/keys/FocusManager2.h"

#include "fl/ContextManager.h"
#include "fl/widget/base/Panes.h"
#include "platform/display/Frames.h"

namespace fl {

void FocusManager2::activeChanged(bool isActive)
{
    if (isActive)
        platform::nextFrame(Callback<>(this, &FocusManager2::bringFocus));
    auto* root = as<IApplication2>(ContextManager::getRoot());
    if (root && isActive)
        root->setActivedWindow(owner());
    else if (root && root->activedWindow() == owner())
        root->setActivedWindow(nullptr);
}

void FocusManager2::bringFocus()
{
    platform::Component* window = owner();
    if (!isActive() || !window || (focused() && focused()->isInside(window)))
        return;
    if (auto* pane = as<IStylePane>(window))
        pane->initFocus();
}

}  // namespace fl
