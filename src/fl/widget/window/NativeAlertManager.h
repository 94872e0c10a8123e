#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

// Shows messages and questions in `Alert2` boxes, for when there are no other dialogs. Answers are codes of
// `Answer`.
struct NativeAlertManager
{
    // With the message level OVERRIDE it asks whether to override.
    static void confirm(const Text& message, bool cancelable = false, const Callback<int>& answered = {},
                        platform::DisplayObject* parent = nullptr, double level = -1);
    // `kind` is "info" or "error".
    static void alert(const Text& message, const Text& title = u"Error", const Text& kind = u"error",
                      platform::DisplayObject* parent = nullptr, const Callback<int>& answered = {});
    // Closes the alerts with this message.
    static void withdraw(const Text& message);
    // Shows that something is going on. Only one such box is open at a time; a call without a message closes
    // it.
    static void progress(const Text& message, const Callback<int>& answered = {},
                         platform::DisplayObject* parent = nullptr, bool isViewer = true);
    static bool isProgressing();
};

}  // namespace fl
