#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"

namespace platform {
class NumericStepper;
}

namespace fl {

class CellEditor;

// The inputs of a sheet that the touch client has others for, which open wheels.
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
