#pragma once

#include "sample/kit/events/Events.h"

namespace sample {

// Bookmarks keep what users have chosen, also in an object that has another name. It begins anew where an
// author has bound other data.
void followAuthor(QHash<QString, State>& states, const Objects& before, const Objects& after);
// The states that a bookmark has stored, by the label that the client shows: "(Home)", "Mine" or
// "Theirs(anna)". Throws when there is no such bookmark, or when the sheet's user may not see it.
QHash<QString, State> statesOfLabel(const Store& store, const Sheet& sheet, const QString& label);
// Shows what is kept in the bookmark that the event names, if it names one. The second form is for a sheet
// that opens, which otherwise begins with its user's default bookmark.
void takeBookmark(const Exchange& exchange, Sheet& sheet);
void beginWithBookmark(const Exchange& exchange, Sheet& sheet);

void listBookmarks(const Exchange& exchange);
void editBookmark(const Exchange& exchange);

}  // namespace sample
