#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// The states that a bookmark has stored. Throws when there is no such bookmark, or when the sheet's user may
// not see it.
QHash<QString, State> statesOf(const Store& store, const Sheet& sheet, const QString& name,
                               const QString& owner);
// The same, with the label that the client shows: "(Home)", "Mine" or "Theirs(anna)".
QHash<QString, State> statesOfLabel(const Store& store, const Sheet& sheet, const QString& label);
// The states with which the sheet opens for its user.
QHash<QString, State> defaultStatesOf(const Store& store, const Sheet& sheet);

void listBookmarks(const Exchange& exchange);
void editBookmark(const Exchange& exchange);

}  // namespace sample
