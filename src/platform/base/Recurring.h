#pragma once

#include "platform/base/Text.h"

#include <cstdint>
#include <cstring>
#include <string_view>

namespace platform {

// Remembers what short texts read as. Messages repeat their words, colours and fonts thousands of times, and
// what is read once can be shared. Each place holds the last value that fell to it.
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
        Known& known = known_[placeOf(bytes)];
        if (!known.isSet || known.size != bytes.size() ||
            std::memcmp(known.bytes, bytes.data(), bytes.size()) != 0) {
            known.value = read(bytes);
            std::memcpy(known.bytes, bytes.data(), bytes.size());
            known.size = std::uint8_t(bytes.size());
            known.isSet = true;
        }
        return known.value;
    }

private:
    static constexpr std::size_t kLongest = 30;
    static constexpr unsigned kPlaceBits = 9;

    struct Known
    {
        char bytes[kLongest];
        std::uint8_t size;
        bool isSet;
        V value;
    };

    // From the length and all letters, some of them twice.
    static std::size_t placeOf(std::string_view bytes)
    {
        const char* start = bytes.data();
        const char* end = start + bytes.size();
        std::uint64_t sum = bytes.size();
        const auto mix = [&](auto letters, const char* from) {
            std::memcpy(&letters, from, sizeof letters);
            sum = (sum ^ letters) * 0x9E3779B97F4A7C15;
            sum ^= sum >> 32;
        };
        if (bytes.size() >= 8) {
            for (; end - start > 8; start += 8)
                mix(std::uint64_t(), start);
            mix(std::uint64_t(), end - 8);
        } else if (bytes.size() >= 4) {
            mix(std::uint32_t(), start);
            mix(std::uint32_t(), end - 4);
        } else {
            for (; start != end; ++start)
                mix(std::uint8_t(), start);
        }
        return std::size_t(sum * 0x9E3779B97F4A7C15 >> (64 - kPlaceBits));
    }

    Known known_[std::size_t(1) << kPlaceBits]{};
};

// The text of these UTF-8 bytes. Short ones share their characters.
Text sharedText(std::string_view utf8);

}  // namespace platform
