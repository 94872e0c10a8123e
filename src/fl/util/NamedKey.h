#pragma once

#include <QString>

namespace fl {

// A key of a map that is no text, and has one that just all its equals have, too.
class NamedKey
{
public:
    virtual QString keyName() const = 0;

protected:
    ~NamedKey() = default;
};

}  // namespace fl
