#pragma once

#include "mobile/Platform.h"

namespace mobile {

// Shows all messages and questions of the touch client, each when the one before it was answered. A message
// that still waits to be read isn't added again. Answers are codes of `fl::Answer`; "Cancel" gives no answer.
class MobileAlertManager
{
public:
    static void alert(const Text& message, const Callback<int>& handler = {});
    // Asks a question with "No" and "Yes", and with "Cancel" if `cancelable`. For the message level
    // `ZandleConstants::OVERRIDE` the buttons are "Cancel", "Refresh" and "Override".
    static void confirm(const Text& message, bool cancelable = false, const Callback<int>& handler = {},
                        double type = -1);
    // For when a server doesn't answer. Besides the option, whose label is "OK" by default, it offers the
    // list of servers and leaving the program.
    static void alertWithOptions(const Text& message, const Text& optionLabel = {},
                                 const Callback<>& option = {});

    // Installs this dialog for `fl::AlertManager` and the server's messages, too.
    static void install();
};

}  // namespace mobile
