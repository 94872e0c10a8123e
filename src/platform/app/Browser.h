#pragma once

#include "platform/base/Text.h"

#include <functional>

namespace platform {

// Shows an address in the system's browser or mail program. Without a scheme it is read relative to the
// server's address. Only http, https and mailto leave the program, the last with no more than a letter's own
// fields; all else is refused and traced. False when it was refused.
bool openAddress(const Text& address);

// Where the server is; upper floors tell it.
void setServerAddress(std::function<Text()> address);
// Who opens addresses; none for the system.
void setBrowser(std::function<void(const Text& address)> open);

}  // namespace platform
