#pragma once

#include "sample/kit/compose/Boxes.h"
#include "sample/kit/events/Events.h"
#include "sample/kit/wire/Fault.h"

namespace sample {

// Throws when it is no longer open.
Worksheet& worksheetOf(const Exchange& exchange, const QString& id);

// An edit that is refused leaves nothing behind, also none of what the client shows ahead of the answer.
template <void (*edit)(const Exchange&, Worksheet&)>
void editing(const Exchange& x)
{
    Worksheet& sheet = worksheetOf(x, x.id);
    try {
        edit(x, sheet);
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

// The name in a client's reference to a column, which may be a computed one.
QString columnNameIn(const Element& columnRef);

// What changes columns and cells, and what makes new tables of others.
Handlers columnHandlers();
Handlers combiningHandlers();
Handlers importHandlers();

}  // namespace sample
