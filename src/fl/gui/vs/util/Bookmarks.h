#pragma once

#include "fl/control/Contexts.h"

namespace fl {

class EVPane;
class GetBookmarksEvent;
class VSBookmarkInfo;

namespace VSUtil {

// The local time as "2024-05-01 13:45:00": the name that a new bookmark is offered.
Text getCurrentData();
// A refused name shows why.
bool isValidBookmarkName(const Text& name, const EVPane& pane);

// The observer for a change that is taken as done before the server has answered: `undo` runs when the
// request fails or is refused. `next` hears all that it does.
Observer undoOnFailure(const Callback<>& undo, const Observer& next);

// Saves the state of the sheet in a bookmark. Who may not write the home bookmark is asked whether to make a
// new one instead; with `answered` the caller does that itself. With `list` the answer brings the bookmarks.
void saveBookmark(const VSBookmarkInfo& bookmark, EVPane& pane, const Observer& observer = {},
                  const Callback<int>& answered = {}, const Ref<GetBookmarksEvent>& list = {});
// Opens the dialog for a new bookmark, in a program that has one; it is handed the `platform::Call`.
void fireBookmarkPropertyAction(EVPane& pane, const Value& callback = {});

}  // namespace VSUtil

}  // namespace fl
