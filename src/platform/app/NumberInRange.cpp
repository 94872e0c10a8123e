#include "platform/app/NumberInRange.h"

#include "platform/app/Locale.h"
#include "platform/data/Numbers.h"

namespace platform {

Text numberInRange(const Text& typed, double least, double most)
{
    const Locale locale;
    const Text number = locale.numberIn(typed), whole = locale.wholeNumberIn(typed);
    const auto fits = [=](const Text& text) { return !(readReal(text) < least || readReal(text) > most); };
    if (!whole || whole == number || fits(number) == fits(whole))
        return locale.soleNumberIn(typed);
    return fits(number) ? number : whole;
}

}  // namespace platform
