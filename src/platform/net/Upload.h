#pragma once

#include "platform/net/Http.h"

namespace platform {

// A request like the one that a browser sends for a form with one file. The caller sets the address.
HttpRequest formWith(const Text& name, const QByteArray& content);

}  // namespace platform
