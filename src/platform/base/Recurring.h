#pragma once

#include "platform/base/Text.h"

#include <cstdint>
#include <cstring>
#include <string_view>
#include <utility>

namespace platform {

// Remembers what short texts read as. Messages repeat their words, colours and fonts thousands of times, and
// what is read once can be shared.
template <class V>
class Recurring
{
public:
    // What `read` makes of these bytes.
    template <class Read>
    V get(std::string_view bytes, Read read)
    {
        if (bytes.size() > kLongest)
            return read(bytes);
        const std::uint64_t mark = markOf(bytes);
        Known& known = known_[mark >> (64 - kPlaceBits)];
        if (known.isSet && known.size == bytes.size() &&
            std::memcmp(known.bytes, bytes.data(), bytes.size()) == 0)
            return known.value;
        // Only bytes that come twice in a row get the place, so what comes once doesn't push out the rest.
        if (std::exchange(known.lastMissed, std::uint32_t(mark)) != std::uint32_t(mark))
            return read(bytes);
        known.value = read(bytes);
        std::memcpy(known.bytes, bytes.data(), bytes.size());
        known.size = std::uint8_t(bytes.size());
        known.isSet = true;
        return known.value;
    }

private:
    static constexpr std::size_t kLongest = 26;
    static constexpr unsigned kPlaceBits = 9;

    struct Known
    {
        char bytes[kLongest];
        std::uint8_t size;
        bool isSet;
        std::uint32_t lastMissed;
        V value;
    };

    // From the length and up to eight letters at both ends, which tell most texts apart.
    static std::uint64_t markOf(std::string_view bytes)
    {
        const char* start = bytes.data();
        const char* end = start + bytes.size();
        std::uint64_t first = 0, last = 0;
        if (bytes.size() >= 8) {
            std::memcpy(&first, start, 8);
            std::memcpy(&last, end - 8, 8);
        } else if (bytes.size() >= 4) {
            std::memcpy(&first, start, 4);
            std::memcpy(&last, end - 4, 4);
        } else if (!bytes.empty()) {
            first = std::uint8_t(start[0]) | std::uint64_t(std::uint8_t(start[bytes.size() / 2])) << 8;
            last = std::uint8_t(end[-1]);
        }
        const std::uint64_t sum = (first ^ bytes.size()) * 0x9E3779B97F4A7C15 ^ last;
        return (sum ^ sum >> 32) * 0x9E3779B97F4A7C15;
    }

    Known known_[std::size_t(1) << kPlaceBits]{};
};

// The text of these UTF-8 bytes. Short ones share their characters.
Text sharedText(std::string_view utf8);

}  // namespace platform
