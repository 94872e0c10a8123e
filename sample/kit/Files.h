#pragma once

#include "sample/kit/Reply.h"

namespace sample {

// Reads the lines "key = value" of a plain file; a line that begins with "#" is a remark, "\n" in a value is
// a line break.
Pairs readPairs(const QString& path);
// Empty when missing.
QString valueOf(const Pairs& pairs, QStringView key);

}  // namespace sample
