#pragma once

#include "fl/control/Contexts.h"

namespace fl {

class EVPane;
class GetBookmarksEvent;
class VSBookmarkInfo;

namespace VSUtil {

// The local time, such as "2024-05-01 13:45:00", which is proposed as the name of a new bookmark. The
// function's name is misleading.
Text getCurrentData();
// If the name isn't valid, the user is told why.
bool isValidBookmarkName(const Text& name, const EVPane& pane);

// Opens a bookmark, which becomes the current one. With `list`, the answer also contains the list of
// bookmarks.
void openBookmark(const Ref<VSBookmarkInfo>& bookmark, EVPane& pane, const Observer& observer = {},
                  const Ref<GetBookmarksEvent>& list = {});

// Whether the user can save the sheet in its current bookmark now.
bool maySaveBookmark(const EVPane& pane);
// Saves the sheet in a bookmark. Users who can't change the home bookmark are asked whether to create a new
// one instead. With `answered`, the caller handles their answer. With `list`, the server's answer contains
// the list of bookmarks.
void saveBookmark(const VSBookmarkInfo& bookmark, EVPane& pane, const Observer& observer = {},
                  const Callback<int>& answered = {}, const Ref<GetBookmarksEvent>& list = {});
// Saves the sheet in its current bookmark, if the user is allowed to. If that isn't known, the server is
// asked first.
void saveCurrentBookmark(EVPane& pane);
// Opens the dialog for a new bookmark, if the program has one. `callback` is a `platform::Call` for the
// dialog.
void fireBookmarkPropertyAction(EVPane& pane, const Value& callback = {});

}  // namespace VSUtil

}  // namespace fl
