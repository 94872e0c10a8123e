#include "fl/util/TypedValue.h"

#include "fl/util/XSchema.h"
#include "platform/app/Locale.h"

namespace fl {

Text typedValue(const Text& typed, const Text& type)
{
    if (!XSchema::isNumericType(type))
        return typed;
    const platform::Locale locale;
    const bool hasFraction = type == XSchema::FLOAT || type == XSchema::DOUBLE;
    return (hasFraction ? locale.numberIn(typed) : locale.wholeNumberIn(typed)).orElse(typed);
}

}  // namespace fl
