#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// What a bookmark that the sheet's user may see has kept. Throws when there is none.
QHash<QString, State> statesOf(const Store& store, const Sheet& sheet, const QString& name,
                               const QString& owner);
// The same by what the client shows for it: "(Home)", "Mine", "Theirs(anna)".
QHash<QString, State> statesOfLabel(const Store& store, const Sheet& sheet, const QString& label);
// Those with which the sheet opens for its user.
QHash<QString, State> defaultStatesOf(const Store& store, const Sheet& sheet);

void listBookmarks(const Exchange& exchange);
void editBookmark(const Exchange& exchange);

}  // namespace sample
