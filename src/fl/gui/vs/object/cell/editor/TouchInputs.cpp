/*
 * Makes the date editor and the number stepper as ordinary widgets and sets one option on each
 * before handing it over; both methods are virtual, so a derived class can supply other controls.
 */
#include "fl/gui/vs/object/cell/editor/TouchInputs.h"

#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"
#include "fl/widget/date/DateText.h"
#include "fl/widget/number/NumericStepper2.h"

namespace fl {

IRef<CellEditor> TouchInputs::makeDateEditor() const
{
    const auto editor = make<DateCellEditor>();
    editor->setStyle(u"dayFormat", DateText::PLACEHOLDER);
    return editor;
}

Ref<platform::NumericStepper> TouchInputs::makeStepper() const
{
    const auto stepper = make<NumericStepper2>();
    stepper->setTriggerPostEvent(true);
    return stepper;
}

}  // namespace fl
