#pragma once

#include "sample/kit/compose/Boxes.h"
#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/events/Events.h"
#include "sample/kit/wire/Fault.h"

namespace sample {

// The open worksheet with that id. Throws when it has been closed.
Worksheet& worksheetOf(const Exchange& exchange, const QString& id);

// Runs an edit of a worksheet. If it is refused, nothing stays of it, and the client also takes back what it
// has already shown.
template <void (*edit)(const Exchange&, Worksheet&)>
void editing(const Exchange& x)
{
    Worksheet& sheet = worksheetOf(x, x.id);
    try {
        edit(x, sheet);
        checkHeaders(sheet.history[sheet.point], sheet.tables, x.store.data);
    } catch (const Fault&) {
        sheet.step(0);
        showBoxes(x.answer, sheet, x.event.text("tname"));
        throw;
    }
    sheet.remember();
    showBoxes(x.answer, sheet, x.event.text("tname"));
    x.answer.add(message(Level::Ok));
}

// The cell of the grid that the event names.
QPoint cellOf(const Event& event);

// The name in the client's reference to a column, which may be a computed one.
QString columnNameIn(const Element& columnRef);

// Handlers for changes of columns and cells, for combining tables, and for imports.
Handlers columnHandlers();
Handlers combiningHandlers();
Handlers importHandlers();

}  // namespace sample
