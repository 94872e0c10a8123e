#pragma once

#include "platform/base/Value.h"

#include <functional>

namespace platform {

struct TextFormat;

// The text to show for an item of a list, a wheel or a combo box. An item is a text, a record with at least a
// `label`, or an object that has a text of its own.
Text labelOf(const Value& item);
// False for a record whose `enabled` is false.
bool isItemEnabled(const Value& item);
// The index of the first item with this label; -1 when there is none.
int indexOfLabel(const AnyList& items, const Text& label);
// The index of the first item whose label begins with `prefix`, in either case. The search begins at `from`
// and goes on from the start of the list; -1 when there is none.
int indexOfPrefix(const AnyList& items, const Text& prefix, int from = 0);

// The width that the labels need: that of the typical item, or else of the widest among the first hundred.
double widthOfLabels(const AnyList* items, const Value& typicalItem, const TextFormat& format,
                     const std::function<Text(const Value&)>& labelOf = platform::labelOf);

}  // namespace platform
