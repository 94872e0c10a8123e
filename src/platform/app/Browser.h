#pragma once

#include "platform/base/Text.h"

#include <functional>

namespace platform {

// Shows an address in the system's browser or mail program. Without a scheme it is read relative to the
// server's address. Only http, https and mailto leave the program, the last with no more than a letter's own
// fields; all else is refused and traced. False when it was refused.
bool openAddress(const Text& address);

// Gives the function that answers where the server is, which only upper floors know.
void setServerAddress(std::function<Text()> address);
// Replaces the system's browser and mail program; an empty function restores them.
void setBrowser(std::function<void(const Text& address)> open);

}  // namespace platform
