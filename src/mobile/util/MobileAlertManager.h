#pragma once

#include "mobile/Platform.h"

namespace mobile {

// Every message and question of the touch client, in one dialog. A new one takes the place of what is shown,
// whose handlers are never called. Answers are codes of `fl::Answer`; "Cancel" answers nothing.
class MobileAlertManager
{
public:
    static void alert(const Text& message, const Callback<int>& handler = {});
    // "No" and "Yes", and before them "Cancel" when it may be put off. For the message level
    // `ZandleConstants::OVERRIDE` it is "Cancel", "Refresh" and "Override".
    static void confirm(const Text& message, bool cancelable = false, const Callback<int>& handler = {},
                        double type = -1);
    // While a server doesn't answer: beside the option, "OK" when it has no label, there is a way to the
    // list of servers and one out of the program.
    static void alertWithOptions(const Text& message, const Text& optionLabel = {},
                                 const Callback<>& option = {});

    // What `fl::AlertManager` and the server have to say comes here, too.
    static void serve();
};

}  // namespace mobile
