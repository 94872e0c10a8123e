#pragma once

#include "fl/Platform.h"

#include <array>
#include <cstring>

namespace fl {

// Remembers what elements that came more than once were read as. Most objects of a sheet bring the same paths
// and style-sheet formats, and a copy takes the place of reading those. Elements are told apart by
// `Xml::source`.
template <class V>
class RecurringElements
{
public:
    // None for an element that isn't known.
    const V* find(std::string_view source) const
    {
        for (const Known& known : known_) {
            if (known.source == source && !source.empty())
                return &known.value;
        }
        return nullptr;
    }

    // To be told of each that wasn't found. One that comes twice takes the place of the oldest.
    template <class Value>
    void note(std::string_view source, const Value& value)
    {
        if (source.empty() || source.size() > kLongest)
            return;
        const std::uint64_t mark = markOf(source);
        if (std::exchange(missed_[mark >> 58], mark) != mark || !isUnmistakable(source))
            return;
        known_[next_] = {std::string(source), value};
        next_ = (next_ + 1) % known_.size();
    }

private:
    static constexpr std::size_t kLongest = 2000;

    // Of some letters: to count what comes twice it needs to be right in most cases only.
    static std::uint64_t markOf(std::string_view source)
    {
        std::uint64_t mark = source.size(), letters;
        for (std::size_t i = 0; i + sizeof letters <= source.size(); i += 5 * sizeof letters) {
            std::memcpy(&letters, source.data() + i, sizeof letters);
            mark = (mark ^ letters) * 0x9E3779B97F4A7C15;
        }
        return mark;
    }

    // The parser ends a name in place of what follows it: "<a>>b" and "<a >b" leave the same bytes. That
    // can't be where no text follows a ">".
    static bool isUnmistakable(std::string_view source)
    {
        for (std::size_t end = source.find('>'); end != source.npos; end = source.find('>', end + 1)) {
            const std::size_t next = source.find_first_not_of(" \t\r\n", end + 1);
            if (next != source.npos && source[next] != '<')
                return false;
        }
        return true;
    }

    struct Known
    {
        std::string source;
        V value;
    };
    std::array<Known, 8> known_{};
    std::array<std::uint64_t, 64> missed_{};
    std::size_t next_ = 0;
};

}  // namespace fl
