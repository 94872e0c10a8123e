#pragma once

#include "fl/Platform.h"

#include <array>
#include <cstring>

namespace fl {

// Remembers the values read from elements that came more than once. Most objects of a sheet bring the same
// paths and style-sheet formats, and copying a value is cheaper than reading it again. Elements are compared
// by `Xml::source`.
template <class V>
class RecurringElements
{
public:
    // Null for an element that isn't known.
    const V* find(std::string_view source) const
    {
        for (const Known& known : known_) {
            if (known.source == source && !source.empty())
                return &known.value;
        }
        return nullptr;
    }

    // To be called for each element that wasn't found. One that comes twice replaces the oldest.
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

    // A hash of only some of the letters. It decides what counts as coming twice, and for that it may be
    // wrong now and then.
    static std::uint64_t markOf(std::string_view source)
    {
        std::uint64_t mark = source.size(), letters;
        for (std::size_t i = 0; i + sizeof letters <= source.size(); i += 5 * sizeof letters) {
            std::memcpy(&letters, source.data() + i, sizeof letters);
            mark = (mark ^ letters) * 0x9E3779B97F4A7C15;
        }
        return mark;
    }

    // The parser ends a name by overwriting what follows it, so "<a>>b" and "<a >b" leave the same bytes.
    // That can't happen where no text follows a ">".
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
