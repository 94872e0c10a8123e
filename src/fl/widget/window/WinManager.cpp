/*
 * Makes dialogs from a class description, puts them on the pop-up layer and takes them off again.
 * Showing a window ties its close event to `destroyWindow`, which climbs from the given object to
 * the title window around it and hands that to `removePopUp`.
 */
#include "fl/widget/window/WinManager.h"

#include "fl/widget/window/TitleWindow2.h"
#include "platform/control/window/PopUps.h"

namespace fl {

Ref<TitleWindow2> WinManager::showWindow(platform::DisplayObject* parent, bool modal,
                                         const platform::ClassInfo& windowClass, const Text& title,
                                         bool closeButton, bool center)
{
    const Ref<Object> made = windowClass.make ? windowClass.make() : Ref<Object>();
    // Null both when the class can't make anything and when it makes something else, so one test
    // covers the two.
    const Ref<TitleWindow2> window(dynamic_cast<TitleWindow2*>(made.get()));
    if (!window) {
        trace(u"can not show window: " + title);
        return {};
    }
    window->setTitle(title);
    window->setShowsCloseButton(closeButton);
    window->setOpenedOver(parent);
    window->setMoveCenter(center);
    window->listen(platform::on::close,
                   Handler(window.get(), u"destroy", [window = window.get()] { destroyWindow(window); }));
    platform::PopUps::add(window, modal ? platform::PopUps::Mode::modal : platform::PopUps::Mode::plain);
    // Needs the object set by `setOpenedOver`, since the window is placed over it.
    window->center();
    window->setFocus();
    return window;
}

void WinManager::destroyWindow(platform::DisplayObject* object)
{
    while (object && !object->isTitleWindow())
        object = object->parent();
    if (auto* window = dynamic_cast<platform::Component*>(object))
        removePopUp(*window);
    else
        trace(u"Window not found!");
}

void WinManager::removePopUp(platform::Component& popUp)
{
    platform::PopUps::remove(popUp);
}

}  // namespace fl
