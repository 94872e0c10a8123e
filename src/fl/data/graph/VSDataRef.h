#pragma once

#include "fl/Platform.h"

namespace fl {

// What a `DataRef` can tell besides when a sheet or a chart shows its column.
class VSDataRef
{
public:
    // The server's name of the field, by which the parts of a chart, its legends and look-ups find it.
    // `getName` is the column as the author chose it.
    virtual Text getFullName() const = 0;

protected:
    ~VSDataRef() = default;
};

// A ref that has a second, looser equality, which leaves out its default look.
class MixedEquals
{
public:
    virtual bool mixedEquals(const Value& other) const = 0;

protected:
    ~MixedEquals() = default;
};

}  // namespace fl
