#pragma once

#include "fl/Platform.h"

#include <optional>

namespace fl {

// One typed property of a server object. Plain values such as fonts and sizes are `Boxed`.
struct PropertyValue
{
    Text name;
    Text type;
    Value value;
};

// Reads and writes the element of a typed property. It holds a `Name`, a `Type`, and a content that depends
// on the type.
struct BeanUtil
{
    // Nothing when there is no element.
    static std::optional<PropertyValue> readPropertyValue(const Xml& element);

    // Adds the element `tag`. The declared type may be the server's full name or the short one; `hint` is the
    // type with which the value was last read.
    static Xml writePropertyValue(Xml parent, const char* tag, const Text& name, const Text& declaredType,
                                  const Value& value, const Text& hint = {});
};

}  // namespace fl
