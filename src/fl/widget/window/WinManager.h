#pragma once

#include "fl/Platform.h"

namespace platform {
class Component;
class DisplayObject;
}  // namespace platform

namespace fl {

class TitleWindow2;

// Opens and closes windows.
struct WinManager
{
    // A window of this class, a `TitleWindow2`, over the parent. Its close button closes it. None when the
    // class makes no window.
    static Ref<TitleWindow2> showWindow(platform::DisplayObject* parent, bool modal,
                                        const platform::ClassInfo& windowClass, const Text& title = {},
                                        bool closeButton = true, bool center = true);
    // Closes the window that the object stands in.
    static void destroyWindow(platform::DisplayObject* object);
    static void removePopUp(platform::Component& popUp);
};

}  // namespace fl
