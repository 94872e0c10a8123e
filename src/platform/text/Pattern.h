#pragma once

#include "platform/base/Text.h"

class QRegularExpression;

namespace platform {

// A regular expression that was written for a browser, as Qt reads it. It is invalid when it can't be read.
QRegularExpression expressionOf(const Text& pattern);

}  // namespace platform
