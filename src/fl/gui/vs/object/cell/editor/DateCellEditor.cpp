/*
 * Gives the date editor with a drop-down calendar its range of days, its handling of keys and the
 * text of a date.
 */
#include "fl/gui/vs/object/cell/editor/DateCellEditor.h"

#include "platform/control/input/MonthCalendar.h"

namespace fl {

Text DateCellEditing::dayText(const Value& date)
{
    const auto* day = unboxed<ZandleDate>(date);
    return day ? day->toString2() : Text();
}

void DateCellEditor::setRange(const std::optional<ZandleDate>& first, const std::optional<ZandleDate>& last)
{
    // A missing bound is passed on as a null `QDate`, independently of the other one.
    dateChooser().setRange(first ? first->toDate() : QDate(), last ? last->toDate() : QDate());
}

// Enter and Escape end the edit instead of opening the calendar.
void DateCellEditor::dateListKeyDown(platform::KeyEvent& event)
{
    if (event.code != platform::key::enter && event.code != platform::key::escape)
        DatetimeMC::dateListKeyDown(event);
}

}  // namespace fl
