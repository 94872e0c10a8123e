#pragma once

#include "platform/net/Http.h"

namespace platform {

// As a browser sends the one file of a form; the address is left to the caller.
HttpRequest formWith(const Text& name, const QByteArray& content);

}  // namespace platform
