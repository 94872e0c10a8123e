/*
 * Turns edits of tables into event properties. Lists become either one joined text or numbered
 * properties that count from 0.
 */
#include "fl/control/vs/event/TableEvents.h"

#include "fl/util/Texts.h"

namespace fl {

EditFormTableEvent::EditFormTableEvent(const Text& name, const FormEdit& edit)
{
    putObject(u"name", name);
    // Only the first kind that is set is stored: with both `isAdd` and `isDelete` it is an add,
    // and `rows` is dropped. Without a kind only the name and the start go out.
    if (edit.isAdd) {
        putFlag(u"isAdd", true);
        putFlag(u"isAppend", edit.isAppend);
        putNumber(u"row", edit.row);
    } else if (edit.isDelete) {
        putFlag(u"isDelete", true);
        putNumber(u"row", edit.row);
        putObject(u"rows", textOf(Tool::orEmpty(edit.rows)));
    } else if (edit.isEdit) {
        putFlag(u"isEdit", true);
        putNumber(u"row", edit.row);
        putNumber(u"col", edit.col);
        putObject(u"val", edit.val);
    }
    putNumber(u"start", edit.start);
}

bool EditFormTableEvent::movesRows() const
{
    // Reads the stored flags, since the `FormEdit` itself is not kept.
    return getFlag(u"isAdd") || getFlag(u"isDelete");
}

GetWritebackPendingEvent::GetWritebackPendingEvent(const List<Text>& tables)
{
    // Tables A and B become "A:B".
    putObject(u"assembly", Tool::arrayToString(tables, u":"));
}

EditEmbeddedTableEvent::EditEmbeddedTableEvent(const Text& table, const std::vector<Value>& cells,
                                               const std::vector<Text>& values)
{
    putObject(u"tableName", table);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        putObject(u"ref" + textOf(i), cells[i]);
        // Three cells with two values give ref0 to ref2, but only data0 and data1.
        if (i < values.size())
            putObject(u"data" + textOf(i), values[i]);
    }
}

DeleteVSColumnEvent::DeleteVSColumnEvent(const Text& table, const std::vector<Value>& columns)
{
    putObject(u"tableName", table);
    for (std::size_t i = 0; i < columns.size(); ++i)
        putObject(u"column" + textOf(i), columns[i]);
}

}  // namespace fl
