#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "fl/widget/base/Groups.h"

namespace fl {

class ItemClickEvent;
class List2;

// The bookmarks of a sheet below the two ways to save one. A click goes to a bookmark; the menu of its row
// deletes it, makes it the default or edits it.
//
// Which one is current is kept on the sheet's entry, as its place among those other than Home.
class BookmarkPane : public VGroup2, public WSObserver
{
    CLASS_NAME(BookmarkPane, VGroup2, "quorvane.fl.gui.vs.dialog.BookmarkPane")
public:
    // Sent when the pane wants to be closed.
    inline static const Name NOTIFY_POPDOWN = u"notify_popdown";
    static constexpr int VISIBLE_BOOKMARK_COUNT = 8;
    static constexpr double BOOKMARK_POPUP_WIDTH = 240;

    explicit BookmarkPane(EVPane* pane);

    // Hears a list of bookmarks, or that a change was made.
    void notify(const Text& name, const Value& body) override;

protected:
    void updateDisplayList(double width, double height) override;

private:
    using Bookmark = Ref<VSBookmarkInfo>;

    Ref<List2> addList(void (BookmarkPane::*clicked)(ItemClickEvent&));
    void takeList(const BookmarkReply& reply);
    void populateBookmarkList();
    Value rowOf(const Bookmark& bookmark) const;
    void confirmed();
    void showCurrent();

    void saveAsNewClicked(ItemClickEvent&);
    void saveClicked(ItemClickEvent&);
    void bookmarkClicked(ItemClickEvent& click);
    void saveAsNew();
    void openMenu(Event& event);
    void remove(const Bookmark& bookmark);
    void edit(const Text& action, const VSBookmarkInfo& bookmark);
    void close() { send(NOTIFY_POPDOWN); }

    const Weak<EVPane> context_;
    const Text currentUser_;
    Ref<List2> saveAsNewRow_;
    Ref<List2> saveRow_;
    Ref<List2> homeRow_;
    Ref<List2> list_;

    BookmarkReply known_;
};

}  // namespace fl
