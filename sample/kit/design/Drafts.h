#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// Of the event's sheet, which an author has open.
Draft& draftOf(const Exchange& exchange);
// Brings the client's objects, and its undo points, up to date. Those of the names go in any case.
void showDraft(const Exchange& exchange, const QStringList& names = {});
// What changes the objects.
Handlers editHandlers();

}  // namespace sample
