#pragma once

#include "platform/base/Value.h"

#include <functional>

namespace platform {

struct TextFormat;

// An item of a list, a wheel or a combo box is a text, a record with at least a `label`, or an object that
// says its own text.
Text labelOf(const Value& item);
// False for a record whose `enabled` is false.
bool isItemEnabled(const Value& item);
// The first item of this label; -1 when there is none.
int indexOfLabel(const AnyList& items, const Text& label);
// The first item whose label begins so, in either case, from an index on and then round; -1 when there is
// none.
int indexOfPrefix(const AnyList& items, const Text& prefix, int from = 0);

// The room that the labels need: that of the typical item, or without one of the first hundred.
double widthOfLabels(const AnyList* items, const Value& typicalItem, const TextFormat& format,
                     const std::function<Text(const Value&)>& labelOf = platform::labelOf);

}  // namespace platform
