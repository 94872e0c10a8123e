#pragma once

#include "fl/Platform.h"

namespace fl {

// A value object with its own equality and order, by which maps and lists find it.
class Comparable : public platform::HasEquals
{
public:
    // Negative, zero or positive as this one sorts before, with or after the other.
    virtual double compareTo(const Value& other) const = 0;

protected:
    ~Comparable() = default;
};

}  // namespace fl
