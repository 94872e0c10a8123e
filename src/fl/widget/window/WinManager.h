#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class TitleWindow2;

// Opens and closes windows.
struct WinManager
{
    // Opens a window of this class, which must be a `TitleWindow2`, over the parent. Its close button closes
    // it. Null when the class makes no such window.
    static Ref<TitleWindow2> showWindow(platform::DisplayObject* parent, bool modal,
                                        const platform::ClassInfo& windowClass, const Text& title = {},
                                        bool closeButton = true, bool center = true);
    // Closes the window in which the object lies.
    static void destroyWindow(platform::DisplayObject* object);
    static void removePopUp(platform::Component& popUp);
};

}  // namespace fl
