#pragma once

#include "platform/base/Text.h"

#include <QStringList>

namespace platform {

// The faces that a family is shown in, the best first. The program brings its sans-serif and a face with the
// widths of "Arial", so that a text takes the same room on every device. A family that the device lacks is
// shown in that sans-serif.
QStringList facesOf(const Text& family);

}  // namespace platform
