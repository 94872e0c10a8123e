/*
 * Passes text of other types through unchanged and reads text of numeric types by the rules of a
 * platform locale.
 */
#include "fl/util/TypedValue.h"

#include "fl/util/XSchema.h"
#include "platform/app/Locale.h"

namespace fl {

Text typedValue(const Text& typed, const Text& type)
{
    if (!XSchema::isNumericType(type))
        return typed;
    const platform::Locale locale;
    if (type != XSchema::FLOAT && type != XSchema::DOUBLE)
        return locale.wholeNumberIn(typed).orElse(typed);
    // Asking `numberIn` first keeps unreadable text apart from an ambiguous number, for which
    // `soleNumberIn` gives none.
    return locale.numberIn(typed) ? locale.soleNumberIn(typed) : typed;
}

}  // namespace fl
