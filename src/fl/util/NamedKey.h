#pragma once

#include <QString>

namespace fl {

// A map key that isn't a text. Two such keys are equal exactly when their names are.
class NamedKey
{
public:
    virtual QString keyName() const = 0;

protected:
    ~NamedKey() = default;
};

}  // namespace fl
