#pragma once

#include "fl/Platform.h"

#include <optional>

namespace fl {

// Wraps a plain value, such as a font, a size or a date, so that a `Value` can hold it.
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

// The plain value inside a `Value`, which still owns it; null when it holds something else.
template <class T>
const T* unboxed(const Value& value)
{
    const auto box = value.object<Boxed<T>>();
    return box ? &box->value : nullptr;
}

}  // namespace fl
