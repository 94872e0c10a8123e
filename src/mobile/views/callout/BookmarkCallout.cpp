/*
 * Shows the bookmarks of a viewsheet and turns taps into requests to its pane. Each opening shows
 * what `known_` holds from before and asks for a new list; the reply arrives in `notify`, which
 * updates `known_` and then rebuilds the rows. The buttons and the marked row follow the pane's
 * current bookmark through `showCurrent`. The pane is held weakly and may go away while a question
 * is open, so the handlers of answers test it again before using it.
 */
#include "mobile/views/callout/BookmarkCallout.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/util/DeferredCalls.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/components/ButtonLabel.h"
#include "mobile/components/renderer/BookmarkItemRenderer.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/util/RecentFiles.h"
#include "mobile/views/sharing/BookmarkView.h"
#include "platform/display/Separator.h"

namespace mobile {

using fl::AlertManager;
using fl::Answer;
using fl::ContextManager;
using fl::VSBookmarkInfo;

namespace {

const Text kSaveAsNew = u"Save As New Bookmark";
const Text kSaveCurrent = u"Save Current Bookmark";
const Text kDeleteQuestion = u"viewer.viewsheet.bookmark.deleteSelected";
const Text kModifiedQuestion = u"viewer.viewsheet.bookmark.modified";

constexpr int kMostRows = 5;
// In milliseconds: long enough to see which bookmark is the default now.
constexpr double kAfterSetDefault = 500;

// The owner goes along with the name, since a name alone doesn't identify a bookmark. `list` is a
// request for the bookmarks that accompanies the change; the callers for deleting and for the
// default both pass one.
Ref<fl::EditBookmarkEvent> eventFor(const Text& action, const VSBookmarkInfo& bookmark,
                                    const Ref<fl::GetBookmarksEvent>& list = {})
{
    return make<fl::EditBookmarkEvent>(action, bookmark.name, Text(), list, bookmark.owner, bookmark.type,
                                       bookmark.readOnly);
}

}  // namespace

BookmarkCallout::BookmarkCallout(fl::EVPane* pane)
    : pane_(pane),
      newBookmarkBtn_(make<ButtonLabel>()),
      saveBookmarkBtn_(make<ButtonLabel>()),
      bookmarkList_(make<BookmarkList>())
{
    setPositions(Position::end, Position::after);
    newBookmarkBtn_->listen(on::tap, Handler(this, &BookmarkCallout::addBookmark));
    saveBookmarkBtn_->listen(on::tap, Handler(this, &BookmarkCallout::saveBookmark));
    bookmarkList_->listen(BookmarkList::OPEN, Handler(this, &BookmarkCallout::openBookmark));
    bookmarkList_->listen(MobileEvent::LIST_ITEM_EDIT, Handler(this, &BookmarkCallout::editBookmark));
    bookmarkList_->listen(MobileEvent::LIST_ITEM_DELETE, Handler(this, &BookmarkCallout::deleteBookmark));
    bookmarkList_->listen(MobileEvent::LIST_ITEM_SETDEFAULT,
                          Handler(this, &BookmarkCallout::setDefaultBookmark));
    // Without a pane there is nothing to listen to, and `showCurrent` then disables saving.
    if (!pane)
        return;
    pane->listen(fl::EVPane::CLOSE_CALLOUT, Handler(this, u"close", [this] { close(); }));
    // The current bookmark can change while the callout exists, and the marked row and the save
    // button depend on it.
    pane->listen(fl::EVPane::BOOKMARK_CHANGE, Handler(this, &BookmarkCallout::showCurrent));
}

void BookmarkCallout::createChildren()
{
    GlassyCallout::createChildren();
    const auto layout = make<platform::LinearLayout>(platform::LinearLayout::Direction::vertical);
    layout->gap = 0;
    layout->horizontalAlign = platform::Align::stretch;
    const auto column = make<platform::Container>();
    column->setLayout(layout);
    column->setPercentWidth(100);
    column->setPercentHeight(100);
    for (const Ref<ButtonLabel>& button : {newBookmarkBtn_, saveBookmarkBtn_}) {
        // The buttons get the height of a row, so that together with the list they look like one
        // column of equal entries.
        button->setHeight(bookmarkList_->rowHeight());
        button->setCentred(true);
    }
    // The rows of the list have lines of their own.
    const auto line = make<platform::Separator>();
    line->setStyleName(u"bookmarkLine");
    line->setConstraints({.left = styleNumber(u"lineIndent"), .right = 0});
    // The column stretches its children over its full width. A container of its own lets the line
    // start at `lineIndent` instead.
    const auto indented = make<platform::Container>();
    indented->addElement(line);
    column->addElement(newBookmarkBtn_);
    column->addElement(indented);
    column->addElement(saveBookmarkBtn_);
    bookmarkList_->setPercentHeight(100);
    // One row is reserved until `populateBookmarkList` knows the real number.
    bookmarkList_->setRequestedRowCount(1);
    column->addElement(bookmarkList_);
    addElement(column);
    setWidth(styleNumber(u"calloutWidth"));
    localize();
    showCurrent();
}

List<Text> BookmarkCallout::getIDs() const
{
    return listOf<Text>({u"Yes", u"No", u"Cancel", u"Refresh", u"Override", VSBookmarkInfo::HOME, kSaveAsNew,
                         kSaveCurrent, kDeleteQuestion, kModifiedQuestion,
                         u"viewer.viewsheet.bookmark.save.noPermission"});
}

void BookmarkCallout::localize()
{
    newBookmarkBtn_->setText(ContextManager::getString(kSaveAsNew));
    saveBookmarkBtn_->setText(ContextManager::getString(kSaveCurrent));
    // The labels are stored in the rows, so new texts require new rows. Before the first reply
    // there is nothing to rebuild.
    if (!known_.bookmarks.empty())
        populateBookmarkList();
}

void BookmarkCallout::open(platform::DisplayObject* owner, platform::PopUps::Mode mode)
{
    GlassyCallout::open(owner, mode);
    // A tap that had no effect has left its mark on a row.
    showCurrent();
    const auto event = make<fl::GetBookmarksEvent>();
    // The callout passes itself as the observer of the request, which is how the answer gets to
    // `notify`.
    event->putFlag(u"mobile", true);
    pane_->fireAssetEvent(event, this);
}

void BookmarkCallout::notify(const Text& name, const Value& body)
{
    // Other messages may arrive here as well. `of` gives an empty result for what isn't a reply
    // about bookmarks, and then the known list stays.
    const std::optional<fl::BookmarkReply> reply = fl::BookmarkReply::of(name, body);
    if (!reply || !pane_)
        return;
    known_.bookmarks = reply->bookmarks;
    // A reply may lack the default. The name and owner known so far are kept then, and they change
    // only as a pair.
    if (reply->defaultName) {
        known_.defaultName = reply->defaultName;
        known_.defaultOwner = reply->defaultOwner;
    }
    // The rows aren't replaced at once but when the list is let go, so that a row doesn't vanish
    // under the user's finger.
    bookmarkList_->whenLetGo({this, &BookmarkCallout::populateBookmarkList});
}

// ---- The list.

void BookmarkCallout::populateBookmarkList()
{
    const auto rows = make<ValueList>();
    // The search needs the owner too, because bookmarks of different users may share a name.
    const int standard = known_.indexOf(known_.defaultName, known_.defaultOwner);
    for (const Bookmark& bookmark : known_.bookmarks) {
        // While a record is being built, `rows->size()` is still the index that its row will get.
        // With `standard` at 2, the flag is set when two rows are present, so on the third.
        rows->add(recordOf({{u"bookmark", bookmark},
                            {u"label", labelOf(*bookmark, fl::principal())},
                            {u"isHome", bookmark->name == VSBookmarkInfo::HOME},
                            {u"isDefault", rows->size() == standard},
                            {u"isShowOwner", bookmark->owner != fl::principal()}}));
    }
    bookmarkList_->setItems(rows);
    // The list asks for room for 1 to 5 rows: 0 bookmarks give 1, 3 give 3 and 12 give 5.
    bookmarkList_->setRequestedRowCount(std::clamp(rows->size(), 1, kMostRows));

    // A current bookmark that the pane already has is left alone. Only when there is none is it
    // worked out from the reply.
    if (!pane_->currentBookmark().get())
        pane_->currentBookmark().set(known_.opened(*pane_.get()));
    showCurrent();
}

BookmarkCallout::Bookmark BookmarkCallout::bookmarkAt(int index) const
{
    // Null covers a list without rows as yet, an index of -1 when nothing is selected, and an
    // index past the end.
    const Ref<ValueList>& rows = bookmarkList_->items();
    return rows && index >= 0 && index < rows->size()
               ? rows->at(index).record()->get(u"bookmark").object<VSBookmarkInfo>()
               : nullptr;
}

BookmarkCallout::Bookmark BookmarkCallout::bookmarkOf(const Event& event) const
{
    return bookmarkAt(platform::toInt32(event.data.record()->get(u"index").number()));
}

void BookmarkCallout::showCurrent()
{
    // The style name is switched together with the state, so that a disabled button also looks
    // disabled.
    const auto enable = [](ButtonLabel& button, bool enabled) {
        button.setEnabled(enabled);
        button.setStyleName(enabled ? Name(u"bookmarkButton") : Name(u"disabledBookmarkButton"));
    };
    enable(*newBookmarkBtn_, fl::principal() != u"anonymous");
    enable(*saveBookmarkBtn_, pane_ && fl::VSUtil::maySaveBookmark(*pane_.get()));
    // Without a current bookmark the selection stays as it is.
    if (const Bookmark current = pane_ ? pane_->currentBookmark().get() : nullptr)
        bookmarkList_->setSelectedIndex(known_.indexOf(current->name, current->owner));
}

// What the user does. A question may outlast the callout, so the handler of its answer keeps the callout
// alive.

void BookmarkCallout::openBookmark()
{
    close();
    // The selected row can still be read after closing, since the list and its items belong to the
    // callout and not to its display.
    const Bookmark bookmark = bookmarkAt(bookmarkList_->selectedIndex());
    if (!bookmark || !pane_)
        return;
    // Going to another bookmark replaces the view, so the user is asked first if annotations have
    // changed.
    if (!pane_->isAnnotationChanged())
        return fl::VSUtil::openBookmark(bookmark, *pane_.get(), this);
    AlertManager::confirm(ContextManager::getString(kModifiedQuestion), false,
                          [self = Ref(this), bookmark](int answer) {
                              // `self` keeps only the callout alive. The pane may have been closed
                              // while the question was open.
                              if (answer == Answer::YES && self->pane_)
                                  fl::VSUtil::openBookmark(bookmark, *self->pane_.get(), self);
                          });
}

void BookmarkCallout::saveBookmark()
{
    // The state set by `showCurrent` is tested here too, as it holds the answer to whether saving
    // is permitted.
    if (!saveBookmarkBtn_->isEnabled())
        return;
    close();
    if (const Bookmark current = pane_->currentBookmark().get()) {
        // If saving leads to a question and the user answers yes, the editor opens for a new
        // bookmark instead.
        fl::VSUtil::saveBookmark(*current, *pane_.get(), this, [self = Ref(this)](int answer) {
            if (answer == Answer::YES)
                self->showEditor({});
        });
    }
}

void BookmarkCallout::addBookmark()
{
    if (newBookmarkBtn_->isEnabled())
        showEditor({});
}

void BookmarkCallout::editBookmark(Event& event)
{
    showEditor(bookmarkOf(event));
}

void BookmarkCallout::showEditor(const Bookmark& bookmark)
{
    // A null `bookmark` opens the editor for a new one. The callout closes first, so that it
    // doesn't stay above the new screen.
    close();
    if (const Ref<fl::EVPane> pane = pane_.lock()) {
        // The pane sends the event, because the callout has just been closed. The strong reference
        // keeps the pane alive while it is sent.
        pane->send(make<MobileEvent>(MobileEvent::NAVIGATE,
                                     recordOf({{u"cls", platform::ClassToken{&BookmarkView::kClass}},
                                               {u"bookmark", bookmark},
                                               {u"context", pane}})));
    }
}

void BookmarkCallout::deleteBookmark(Event& event)
{
    // The bookmark is fetched before the question. A reply may rebuild the rows in the meantime,
    // and the index could then mean another one. For a bookmark called Sales the question ends in
    // " Sales?".
    const Bookmark bookmark = bookmarkOf(event);
    AlertManager::confirm(ContextManager::getString(kDeleteQuestion) + u" " + bookmark->name + u"?", false,
                          [self = Ref(this), bookmark](int answer) {
                              if (answer == Answer::YES && self->pane_)
                                  self->pane_->fireAssetEvent(
                                      eventFor(u"delete", *bookmark, make<fl::GetBookmarksEvent>()), self);
                          });
}

void BookmarkCallout::setDefaultBookmark(Event& event)
{
    pane_->fireAssetEvent(eventFor(u"setDefault", *bookmarkOf(event), make<fl::GetBookmarksEvent>()), this);
    // The delay leaves time for the reply to move the default mark before the callout closes.
    fl::Tool::invokeLater({this, [this] { close(); }}, kAfterSetDefault);
}

}  // namespace mobile
