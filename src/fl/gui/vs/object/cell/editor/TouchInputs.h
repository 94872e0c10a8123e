#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

namespace platform {
class NumericStepper;
}

namespace fl {

class CellEditor;

// Inputs for which the touch client has its own, which open wheels.
class TouchInputs : public Installed<TouchInputs>
{
public:
    virtual IRef<CellEditor> makeDateEditor() const;
    // It tells of each value that the user settles on.
    virtual Ref<platform::NumericStepper> makeStepper() const;

protected:
    ~TouchInputs() = default;
};

}  // namespace fl
