#pragma once

#include "mobile/Platform.h"

#include <optional>
#include <vector>

namespace fl {
class VSBookmarkInfo;
}

namespace mobile {

// What the server says about the bookmarks of a viewsheet.
struct BookmarkReply
{
    // None for any other notice to an observer.
    static std::optional<BookmarkReply> of(const Text& name, const Value& body);

    // The home bookmark is the first.
    std::vector<Ref<fl::VSBookmarkInfo>> bookmarks;
    // None when it names no default.
    Text defaultName;
    Text defaultOwner;
    Text taskName;
};

// What a user reads for a bookmark: that of another one is "Q1(anna)".
Text labelOf(const fl::VSBookmarkInfo& bookmark, const Text& user);
// Who is logged in; none while nobody is known.
Text principal();

}  // namespace mobile
