#pragma once

#include "fl/Platform.h"

namespace platform {
class DisplayObject;
}

namespace fl {

// Messages and questions in `Alert2` boxes, where no other dialogs are at hand. Answers are codes of
// `Answer`.
struct NativeAlertManager
{
    // The level of a message: OVERRIDE asks whether to override.
    static void confirm(const Text& message, bool cancelable = false, const Callback<int>& answered = {},
                        platform::DisplayObject* parent = nullptr, double level = -1);
    // `kind` is "info" or "error".
    static void alert(const Text& message, const Text& title = u"Error", const Text& kind = u"error",
                      platform::DisplayObject* parent = nullptr, const Callback<int>& answered = {});
    // One at a time; no message ends it.
    static void progress(const Text& message, const Callback<int>& answered = {},
                         platform::DisplayObject* parent = nullptr, bool isViewer = true);
    static bool isProgressing();
};

}  // namespace fl
