#include "mobile/components/MobileDateCellEditor.h"

#include "mobile/components/MobileDateSpinner.h"
#include "mobile/components/SpinnerCallout.h"

namespace mobile {

namespace {

// The pop-up that an object lies in; null when it lies on the screen itself.
const platform::DisplayObject* popUpOf(const platform::DisplayObject* object)
{
    while (object && !object->isPopUp())
        object = object->parent();
    return object;
}

}  // namespace

MobileDateCellEditor::MobileDateCellEditor()
{
    // Otherwise a press on its icon would give the focus to a table around it, and so end the edit.
    setCanFocus(true);
    datelist().listen(on::focusOut, Handler(this, &MobileDateCellEditor::focusLeft));
}

void MobileDateCellEditor::setRange(const std::optional<fl::ZandleDate>& first,
                                    const std::optional<fl::ZandleDate>& last)
{
    MobileDateSpinner& wheels = *dateCallout().dateSpinner();
    if (first)
        wheels.setMinDate(first->toDate().startOfDay());
    if (last)
        wheels.setMaxDate(last->toDate().endOfDay());
}

void MobileDateCellEditor::focusLeft(platform::FocusEvent& event)
{
    // Wheels and alerts only borrow the focus.
    const platform::DisplayObject* next = event.other.get();
    if (!ignoresFocusLoss() && isVisible() && !dateChooserPopped() && next && !next->isInside(this) &&
        popUpOf(next) == popUpOf(this))
        stopEditing();
}

}  // namespace mobile
