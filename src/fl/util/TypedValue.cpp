#include "fl/util/TypedValue.h"

#include "fl/util/XSchema.h"
#include "platform/app/Locale.h"

namespace fl {

Text typedValue(const Text& typed, const Text& type)
{
    if (!XSchema::isNumericType(type))
        return typed;
    const Text number = platform::Locale().numberIn(typed);
    const bool hasFraction = type == XSchema::FLOAT || type == XSchema::DOUBLE;
    return number && (hasFraction || !number.view().contains(u'.')) ? number : typed;
}

}  // namespace fl
