#pragma once

#include "fl/Platform.h"

#include <span>

// What the form of a name or a design value says about it. For data types and their tests see XSchema.
namespace fl::Tool {

// "=..." is an expression, "$(..." a variable. Both make a value dynamic.
bool isDynamicValue(const Value& value);
bool isScriptValue(const Text& text);

// Whether values of this data type can be added up.
bool isDataTypeSummable(const Text& type);
// Whether a text reads as a decimal number. "" counts as one.
bool isFloatValue(const Text& text);

// The formula names that can stand before an aggregated column: "Sum", "Average" ...
std::span<const Text> formulaNames();
// Whether a name has the form "Sum(Sales)".
bool isAggregateColumn(const Text& name);
// The name without the prefix "discrete_", which marks a measure that is used as a dimension.
Text trimDiscrete(const Text& name);
// "Sales" for "Orders.Sales.1".
Text getOriginalName(const Text& fullName);

}  // namespace fl::Tool
