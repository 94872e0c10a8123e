#pragma once

#include "fl/Platform.h"

#include <optional>

namespace fl {

// A plain value (a font, a size, a date) on its way through a `Value`.
template <class T>
class Boxed final : public Object, public platform::HasEquals, public platform::HasText
{
    CLASS_NAME(Boxed, Object, "quorvane.fl.util.Boxed")
public:
    explicit Boxed(T value) : value(std::move(value)) {}

    bool equals(const Value& other) const override
    {
        const auto box = other.object<Boxed>();
        return box && box->value == value;
    }
    Text toText() const override { return value.toString(); }

    const T value;
};

template <class T>
Value boxed(T value)
{
    return make<Boxed<T>>(std::move(value));
}

template <class T>
Value boxed(const std::optional<T>& value)
{
    return value ? boxed(*value) : Value();
}

// The plain value in a `Value`, which keeps it; none for any other.
template <class T>
const T* unboxed(const Value& value)
{
    const auto box = value.object<Boxed<T>>();
    return box ? &box->value : nullptr;
}

}  // namespace fl
