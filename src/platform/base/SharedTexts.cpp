/*
 * Turns UTF-8 bytes into a Text by way of a fixed table, so that a short text met again shares its
 * characters instead of being decoded anew.
 */
#include "platform/base/SharedTexts.h"

#include <algorithm>

namespace platform {

Text sharedText(std::string_view utf8)
{
    constexpr std::size_t kLongest = 24;
    if (utf8.size() > kLongest)
        return Text::fromUtf8(utf8);

    // Each place holds the last text that fell to it.
    struct Known
    {
        char utf8[kLongest];
        std::size_t size;
        Text text;
    };
    constexpr std::size_t kPlaces = 512;
    static Known* const all = new Known[kPlaces]();

    Known& known = all[std::hash<std::string_view>()(utf8) % kPlaces];
    // A fresh place holds none, so even "" is stored before it is given out.
    if (!known.text || std::string_view(known.utf8, known.size) != utf8) {
        std::copy(utf8.begin(), utf8.end(), known.utf8);
        known.size = utf8.size();
        known.text = Text::fromUtf8(utf8);
    }
    return known.text;
}

}  // namespace platform
