#pragma once

#include "fl/Platform.h"

#include <optional>
#include <vector>

namespace fl {

class EVPane;
class VSBookmarkInfo;

// The server's answer about the bookmarks of a viewsheet.
struct BookmarkReply
{
    using Bookmark = Ref<VSBookmarkInfo>;

    // Reads what an observer was told. The result is empty when it isn't about bookmarks.
    static std::optional<BookmarkReply> of(const Text& name, const Value& body);

    // If there is no such bookmark, the results are null and -1.
    Bookmark find(const Text& name, const Text& owner) const;
    int indexOf(const Text& name, const Text& owner) const;
    // The bookmark with which the sheet was opened. It is the one that is named by the entry. Otherwise it is
    // the user's default for a viewer, and Home for a designer.
    Bookmark opened(const EVPane& pane) const;

    // Home is always the first one.
    std::vector<Bookmark> bookmarks;
    // Empty when there is no default.
    Text defaultName;
    Text defaultOwner;
    Text taskName;
};

// The name of a bookmark for the user. If it belongs to somebody else, it is written as "Q1(anna)".
Text labelOf(const VSBookmarkInfo& bookmark, const Text& user);
// The name of the current user; empty when nobody is logged in.
Text principal();

}  // namespace fl
