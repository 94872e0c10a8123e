#pragma once

#include "fl/control/Contexts.h"

namespace fl {

class EVPane;
class GetBookmarksEvent;
class VSBookmarkInfo;

namespace VSUtil {

// Despite its name the local time, as "2024-05-01 13:45:00": the name that a new bookmark is offered.
Text getCurrentData();
// Tells the user why a name is refused.
bool isValidBookmarkName(const Text& name, const EVPane& pane);

// Goes to a bookmark, which is current from then on. With `list` the answer brings the bookmarks, too.
void openBookmark(const Ref<VSBookmarkInfo>& bookmark, EVPane& pane, const Observer& observer = {},
                  const Ref<GetBookmarksEvent>& list = {});

// Whether the user may save the state of the sheet in its current bookmark now.
bool maySaveBookmark(const EVPane& pane);
// Saves the state of the sheet in a bookmark. Whoever may not write the home bookmark is asked whether to
// make a new one instead; with `answered` the caller does that itself. With `list` the answer brings the
// bookmarks.
void saveBookmark(const VSBookmarkInfo& bookmark, EVPane& pane, const Observer& observer = {},
                  const Callback<int>& answered = {}, const Ref<GetBookmarksEvent>& list = {});
// Saves the state in the current bookmark, if the user may. When nobody knows that yet, the server is asked
// first.
void saveCurrentBookmark(EVPane& pane);
// Opens the dialog for a new bookmark, in a program that has one; it is handed the `platform::Call`.
void fireBookmarkPropertyAction(EVPane& pane, const Value& callback = {});

}  // namespace VSUtil

}  // namespace fl
