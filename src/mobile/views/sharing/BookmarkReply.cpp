/*
 * Turns a server notice about bookmarks into a typed reply, and makes the labels under which users
 * see bookmarks. A notice that doesn't have the expected shape gives no reply, so an observer can
 * pass in whatever it receives.
 */
#include "mobile/views/sharing/BookmarkReply.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/util/ItemList.h"

namespace mobile {

std::optional<BookmarkReply> BookmarkReply::of(const Text& name, const Value& body)
{
    const Ref<ValueList> parts = body.list();
    // The body must hold exactly four parts: the bookmarks, the default's name and owner, the word
    // "getBookmarks", and the task name. The size is checked before any part is read.
    if (name != fl::ZandleConstants::DATA_MESSAGE || !parts || parts->size() != 4 ||
        parts->at(2) != u"getBookmarks")
        return {};

    BookmarkReply reply;
    if (const auto items = parts->at(0).object<fl::ItemList>()) {
        for (const Value& item : *items->toArray()) {
            if (const auto bookmark = item.object<fl::VSBookmarkInfo>())
                reply.bookmarks.push_back(bookmark);
        }
    }
    if (const auto standard = parts->at(1).object<fl::ItemList>()) {
        reply.defaultName = standard->getItem(0).text();
        reply.defaultOwner = standard->getItem(1).text();
    }
    reply.taskName = parts->at(3).text();
    return reply;
}

Text labelOf(const fl::VSBookmarkInfo& bookmark, const Text& user)
{
    // The home bookmark is shown translated and without an owner, whoever it belongs to.
    if (bookmark.name == fl::VSBookmarkInfo::HOME)
        return fl::ContextManager::getString(bookmark.name);
    return bookmark.owner == user ? bookmark.name : bookmark.name + u"(" + bookmark.owner + u")";
}

Text principal()
{
    return fl::ContextManager::get(u"principal").text();
}

}  // namespace mobile
