/*
 * Reads the server's message about bookmarks and finds single bookmarks in it. `BookmarkReply::of`
 * checks the form of the message first, so observers can hand it messages of other kinds. Both
 * `find` and `opened` rely on `indexOf` for searches by name and owner. `labelOf` and `principal`
 * serve the display and the check of ownership.
 */
#include "fl/gui/vs/util/BookmarkReply.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/ItemList.h"

namespace fl {

std::optional<BookmarkReply> BookmarkReply::of(const Text& name, const Value& body)
{
    const Ref<ValueList> parts = body.list();
    // The four parts are the bookmarks, the default's name and owner, the marker "getBookmarks"
    // and the task name.
    if (name != ZandleConstants::DATA_MESSAGE || !parts || parts->size() != 4 ||
        parts->at(2) != u"getBookmarks")
        return {};

    BookmarkReply reply;
    if (const auto items = parts->at(0).object<ItemList>()) {
        for (const Value& item : *items->toArray()) {
            if (const auto bookmark = item.object<VSBookmarkInfo>())
                reply.bookmarks.push_back(bookmark);
        }
    }
    if (const auto standard = parts->at(1).object<ItemList>()) {
        reply.defaultName = standard->getItem(0).text();
        reply.defaultOwner = standard->getItem(1).text();
    }
    reply.taskName = parts->at(3).text();
    return reply;
}

int BookmarkReply::indexOf(const Text& name, const Text& owner) const
{
    const auto found = std::ranges::find_if(bookmarks, [&](const Bookmark& bookmark) {
        // Two users can have bookmarks of the same name, so the owner must match too.
        return bookmark->name == name && bookmark->owner == owner;
    });
    return found == bookmarks.end() ? -1 : int(found - bookmarks.begin());
}

BookmarkReply::Bookmark BookmarkReply::find(const Text& name, const Text& owner) const
{
    const int index = indexOf(name, owner);
    return index < 0 ? nullptr : bookmarks[std::size_t(index)];
}

BookmarkReply::Bookmark BookmarkReply::opened(const EVPane& pane) const
{
    if (bookmarks.empty())
        return {};
    const Ref<AssetEntry> entry = pane.getEntry();
    const auto property = [&](const Text& key) { return entry ? entry->getObjProperty(key) : Text(); };
    const Text name = property(u"bookmarkName"), owner = property(u"bookmarkUser");

    // A stored index doesn't count Home, which comes first in the list.
    const Text place = property(u"bookmarkIndex");
    // A stored 0 becomes 1, the first bookmark after Home. A result of 0 or -1, or one beyond the
    // list, leads to the rules below.
    const double index = place ? platform::readInt(place) + 1 : indexOf(name, owner);
    if (index > 0 && index < double(bookmarks.size()))
        return bookmarks[std::size_t(index)];

    const bool wantsHome =
        property(u"isDefaultBookmark") == u"true" || (name == VSBookmarkInfo::HOME && owner);
    const Ref<AnalyzerContext> context = pane.getAnalyzerContext();
    // The default is looked up only for a viewer or without a context. If it isn't in the list,
    // Home is used.
    const Bookmark standard =
        !wantsHome && (!context || context->isViewer()) ? find(defaultName, defaultOwner) : nullptr;
    return standard ? standard : bookmarks.front();
}

Text labelOf(const VSBookmarkInfo& bookmark, const Text& user)
{
    // Home is translated and never shows an owner.
    if (bookmark.name == VSBookmarkInfo::HOME)
        return ContextManager::getString(bookmark.name);
    return bookmark.owner == user ? bookmark.name : bookmark.name + u"(" + bookmark.owner + u")";
}

Text principal()
{
    return ContextManager::get(u"principal").text();
}

}  // namespace fl
