#pragma once

#include "platform/base/Text.h"

#include <string_view>

namespace platform {

// An interned text: compares and hashes as one pointer. For event types, style names and the like.
class Name
{
public:
    Name() = default;
    explicit Name(QStringView text);
    explicit Name(const Text& text) : Name(text.view()) {}
    template <std::size_t N>
    Name(const char16_t (&literal)[N]) : Name(QStringView(literal, N - 1))
    {}

    const Text& text() const;
    bool isNone() const { return !entry_; }
    const void* id() const { return entry_; }

    friend bool operator==(Name a, Name b) { return a.entry_ == b.entry_; }

private:
    const Text* entry_ = nullptr;
};

}  // namespace platform

template <>
struct std::hash<platform::Name>
{
    std::size_t operator()(platform::Name name) const noexcept { return std::hash<const void*>()(name.id()); }
};
