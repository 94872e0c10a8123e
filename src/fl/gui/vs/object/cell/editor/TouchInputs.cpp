#include "fl/gui/vs/object/cell/editor/TouchInputs.h"

#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"
#include "fl/widget/number/NumericStepper2.h"

namespace fl {

IRef<CellEditor> TouchInputs::makeDateEditor() const
{
    return make<DateCellEditor>();
}

Ref<platform::NumericStepper> TouchInputs::makeStepper() const
{
    const auto stepper = make<NumericStepper2>();
    stepper->setTriggerPostEvent(true);
    return stepper;
}

}  // namespace fl
