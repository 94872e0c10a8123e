#pragma once

#include "fl/Platform.h"

#include <optional>

namespace fl {

// One typed property of a server object. Fonts, sizes and other plain values stand in the value as `Boxed`.
struct PropertyValue
{
    Text name;
    Text type;
    Value value;
};

// Reads and writes the element of a typed property: `Name`, `Type`, and a content that depends on the type.
struct BeanUtil
{
    // None for what is no element.
    static std::optional<PropertyValue> readPropertyValue(const Xml& element);

    // Adds the element `tag`. The declared type is the server's full name or the short one; `hint` is the
    // type under which the value was last read.
    static Xml writePropertyValue(Xml parent, const char* tag, const Text& name, const Text& declaredType,
                                  const Value& value, const Text& hint = {});
};

}  // namespace fl
