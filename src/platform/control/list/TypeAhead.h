#pragma once

#include "platform/base/Value.h"

namespace platform {

// The index of the item that is meant by a letter typed on a control; -1 when there is none. Letters in quick
// succession are the beginning of one label, without its blanks; the same one again goes to the next match.
int indexOfTyped(const Object& control, const AnyList& items, char16_t letter, int selected);

}  // namespace platform
