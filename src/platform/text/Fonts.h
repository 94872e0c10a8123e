#pragma once

#include "platform/base/Text.h"

#include <QStringList>

namespace platform {

// The faces to show a font family in, best first. The program brings its own sans-serif, and a face with the
// same letter widths as "Arial", so that a text takes the same room on every device. A family that the device
// lacks is shown in that sans-serif.
QStringList facesOf(const Text& family);

// The family of the device's coloured emoji; "" where it has no such font.
const QString& emojiFamily();

}  // namespace platform
