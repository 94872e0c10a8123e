#pragma once

#include "fl/Platform.h"

#include <optional>
#include <vector>

namespace fl {

class EVPane;
class VSBookmarkInfo;

// What the server says about the bookmarks of a viewsheet.
struct BookmarkReply
{
    using Bookmark = Ref<VSBookmarkInfo>;

    // None for any other notice to an observer.
    static std::optional<BookmarkReply> of(const Text& name, const Value& body);

    // None when there is none, and -1 for its place.
    Bookmark find(const Text& name, const Text& owner) const;
    int indexOf(const Text& name, const Text& owner) const;
    // The one that the pane's sheet was opened with: that which its entry names, else in a viewer the user's
    // default, else Home.
    Bookmark opened(const EVPane& pane) const;

    // The home bookmark is the first.
    std::vector<Bookmark> bookmarks;
    // None when it names no default.
    Text defaultName;
    Text defaultOwner;
    Text taskName;
};

// What a user reads for a bookmark: that of another one is "Q1(anna)".
Text labelOf(const VSBookmarkInfo& bookmark, const Text& user);
// The user who is logged in; none while nobody is known.
Text principal();

}  // namespace fl
