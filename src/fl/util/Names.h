#pragma once

#include "fl/Platform.h"

#include <span>

// What names and design values say by their form. The data type names and their tests are those of XSchema.
namespace fl::Tool {

// "=..." is an expression, "$(..." a variable.
bool isDynamicValue(const Value& value);
bool isScriptValue(const Text& text);

// Whether sums can be made of values of this data type.
bool isDataTypeSummable(const Text& type);
// Whether a text reads as a decimal number; "" does.
bool isFloatValue(const Text& text);

// The formula names that stand in front of an aggregate column: "Sum", "Average" ...
std::span<const Text> formulaNames();
// "Sum(Sales)"
bool isAggregateColumn(const Text& name);
// "discrete_Sales" is the measure Sales used as a dimension.
Text trimDiscrete(const Text& name);
// "Orders.Sales.1" is "Sales".
Text getOriginalName(const Text& fullName);

}  // namespace fl::Tool
