#pragma once

#include "fl/util/Installed.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl {

class CellEditor;

// Creates controls that differ on a touch screen, where they open wheels.
class TouchInputs : public Installed<TouchInputs>
{
public:
    virtual IRef<CellEditor> makeDateEditor() const;
    // A stepper that reports each value when the user has settled on it.
    virtual Ref<platform::NumericStepper> makeStepper() const;

protected:
    ~TouchInputs() = default;
};

}  // namespace fl
