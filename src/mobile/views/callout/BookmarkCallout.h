#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "mobile/components/GlassyCallout.h"

namespace mobile {

class BookmarkList;
class ButtonLabel;

// The bookmarks of the open viewsheet, which it asks for each time it opens. The user can go to one, save
// over the current one or as a new one, and edit, delete or choose the default. The pane knows which one is
// current.
class BookmarkCallout : public GlassyCallout, public fl::WSObserver
{
    CLASS_NAME(BookmarkCallout, GlassyCallout, "quorvane.mobile.views.callout.BookmarkCallout")
public:
    explicit BookmarkCallout(fl::EVPane* pane = nullptr);

    List<Text> getIDs() const override;
    void localize() override;
    void open(platform::DisplayObject* owner,
              platform::PopUps::Mode mode = platform::PopUps::Mode::plain) override;
    void notify(const Text& name, const Value& body) override;

protected:
    void createChildren() override;

private:
    using Bookmark = Ref<fl::VSBookmarkInfo>;

    void populateBookmarkList();
    Bookmark bookmarkAt(int index) const;
    Bookmark bookmarkOf(const Event& event) const;
    void showCurrent();

    void openBookmark();
    void saveBookmark();
    void addBookmark();
    void editBookmark(Event& event);
    void deleteBookmark(Event& event);
    void setDefaultBookmark(Event& event);
    void showEditor(const Bookmark& bookmark);

    const Weak<fl::EVPane> pane_;
    const Ref<ButtonLabel> newBookmarkBtn_;
    const Ref<ButtonLabel> saveBookmarkBtn_;
    const Ref<BookmarkList> bookmarkList_;
    fl::BookmarkReply known_;
};

}  // namespace mobile
