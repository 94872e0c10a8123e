#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// The open design that the event is for.
Draft& draftOf(const Exchange& exchange);
// The fields that authors are offered. Earlier objects may know more, which have another name since or are
// gone.
Fields presentFields(const Exchange& exchange, const Design& design, const Source& source);
// Sends the objects that have changed, and the undo points. The named objects are sent in any case.
void showDraft(const Exchange& exchange, const QStringList& names = {});
// Handlers for all changes of objects.
Handlers editHandlers();

}  // namespace sample
