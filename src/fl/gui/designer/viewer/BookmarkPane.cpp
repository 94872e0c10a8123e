/*
 * Lists the bookmarks of a sheet under two commands for saving, and carries out what the user
 * picks. Answers of the server come in through notify(): a list replaces known_ and the rows are
 * built anew from it, while an OK clears the mark of changed annotations. takeList() sees to it
 * that known_ starts with Home, on which the other methods rely. showCurrent() brings the
 * selection in line with the sheet's current bookmark, after each list and whenever that bookmark
 * changes. Opening, saving and editing send a request for a fresh list along, so the pane comes to
 * show the result.
 */
#include "fl/gui/designer/viewer/BookmarkPane.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/designer/viewer/BookmarkActions.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/list/ListItemRenderer2.h"
#include "fl/widget/menu/MenuItems.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/display/Separator.h"
#include "platform/display/Surface.h"

#include <span>

namespace fl {

namespace {

constexpr double kRowHeight = 22;
constexpr double kMargin = 8;
// In characters. Longer names also get a tip.
constexpr int kLongestWhole = 22;

// An entry in the list. The user's default bookmark is written in italics.
class BookmarkItemRenderer : public ListItemRenderer2
{
    CLASS_NAME(BookmarkItemRenderer, ListItemRenderer2, "quorvane.fl.gui.vs.dialog.BookmarkItemRenderer")
protected:
    void itemChanged() override
    {
        ListItemRenderer2::itemChanged();
        const Ref<Record> row = item().record();
        // The normal style is set explicitly, so that a renderer which is given another item loses
        // its italics.
        setStyle(u"fontStyle", row && row->get(u"isDefault").flag() ? Text(u"italic") : Text(u"normal"));
        if (const Text text = row ? row->get(u"label").text() : Text(); text.view().size() > kLongestWhole)
            setToolTip(text);
    }
};

// Makes a list of a single command. Its row has a label but no bookmark, so it needs a click
// handler that doesn't look for one.
void showRow(List2& list, const Text& key)
{
    list.setItems(listOf<Value>({recordOf({{u"label", ContextManager::getString(key)}})}));
}

bool isAnonymous(const Text& user)
{
    return user == u"anonymous";
}

}  // namespace

// Home has a list of its own, apart from the others, so it stays in view while they scroll. Since
// there are two lists, showCurrent() has to clear the selection in one when it sets it in the
// other.
BookmarkPane::BookmarkPane(EVPane* pane)
    : context_(pane), currentUser_(ContextManager::get(u"principal").text().orElse(u"admin"))
{
    row().gap = 2;
    row().padding = {kMargin, kMargin, kMargin, kMargin};
    saveAsNewRow_ = addList(&BookmarkPane::saveAsNewClicked);
    saveRow_ = addList(&BookmarkPane::saveClicked);

    const auto line = make<platform::Separator>();
    line->setPercentWidth(100);
    addElement(line);

    homeRow_ = addList(&BookmarkPane::bookmarkClicked);
    list_ = addList(&BookmarkPane::bookmarkClicked);
    list_->listen(on::contextMenu, Handler(this, &BookmarkPane::openMenu));
    // An anonymous user gets no menu on Home.
    if (!isAnonymous(currentUser_))
        homeRow_->listen(on::contextMenu, Handler(this, &BookmarkPane::openMenu));
    list_->hideVScrollBar();
    list_->listen(on::enter, Handler(list_.get(), &List2::showVScrollBar));
    list_->listen(on::leave, Handler(list_.get(), &List2::hideVScrollBar));
    pane->listen(EVPane::BOOKMARK_CHANGE, Handler(this, &BookmarkPane::showCurrent));
    showCurrent();
}

Ref<List2> BookmarkPane::addList(void (BookmarkPane::*clicked)(ItemClickEvent&))
{
    const auto list = make<List2>();
    list->setRowFactory([] { return make<BookmarkItemRenderer>(); });
    list->setRowHeight(kRowHeight);
    list->setTapsByKeys(true);
    // The rows reach the edges of their list.
    list->setStyle(u"focusGap", 1);
    // The margins on both sides are taken off the width of the popup, 16 in all.
    list->setExplicitSize(BOOKMARK_POPUP_WIDTH - 2 * kMargin, kRowHeight);
    list->listen(ItemClickEvent::ITEM_CLICK, Handler(this, clicked));
    addElement(list);
    return list;
}

void BookmarkPane::updateDisplayList(double width, double height)
{
    VGroup2::updateDisplayList(width, height);
    surface().clear();
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"borderColor", 0))});
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor", 0)));
    // Inset by half a pixel, so that a line one pixel wide stays within the pane: at a width of
    // 200 the shape runs from 0.5 to 199.5.
    surface().roundRect(0.5, 0.5, width - 1, height - 1, 8, 8);
    surface().endFill();
}

// ---- What the server says.

void BookmarkPane::notify(const Text& name, const Value& body)
{
    // An answer can come after the sheet has closed or lost its context, and is then dropped.
    if (!context_ || !context_->getEntry() || !context_->getAnalyzerContext())
        return;
    if (const std::optional<BookmarkReply> reply = BookmarkReply::of(name, body))
        takeList(*reply);
    else if (name == ZandleConstants::LEVEL_MESSAGE && looseEquals(body, ZandleConstants::OK))
        confirmed();
}

void BookmarkPane::takeList(const BookmarkReply& reply)
{
    known_ = reply;
    // Puts Home in front if the list is empty or starts with another bookmark. From here on
    // front() exists, and the others begin at index 1.
    if (std::vector<Bookmark>& all = known_.bookmarks;
        all.empty() || all.front()->name != VSBookmarkInfo::HOME)
        all.insert(all.begin(),
                   make<VSBookmarkInfo>(VSBookmarkInfo::HOME, VSBookmarkInfo::ALLSHARE, false, u"admin"));
    populateBookmarkList();

    // When the current bookmark has been deleted, the sheet shows Home.
    const Bookmark current = context_->currentBookmark().get();
    // Without a current bookmark, the reply tells which one is open. A settled one that the new
    // list lacks gives way to Home; one that isn't settled yet is left alone, though the list may
    // not have it.
    if (!current)
        context_->currentBookmark().set(known_.opened(*context_.get()));
    else if (context_->currentBookmark().isSettled() && !known_.find(current->name, current->owner))
        context_->currentBookmark().set(known_.bookmarks.front());
    // Comes last, since it looks the current bookmark up in known_ and selects among the rows just
    // built.
    showCurrent();
}

void BookmarkPane::populateBookmarkList()
{
    showRow(*saveAsNewRow_, u"Save As New Bookmark");
    showRow(*saveRow_, u"Save Current Bookmark");
    homeRow_->setItems(listOf<Value>({rowOf(known_.bookmarks.front())}));
    const auto rows = make<ValueList>();
    for (const Bookmark& bookmark : std::span(known_.bookmarks).subspan(1))
        rows->add(rowOf(bookmark));
    list_->setItems(rows);
    // Grows with the rows up to a limit, beyond which the list scrolls: three rows take 66, if the
    // limit allows three.
    list_->setHeight(kRowHeight * std::min(rows->size(), VISIBLE_BOOKMARK_COUNT));
}

Value BookmarkPane::rowOf(const Bookmark& bookmark) const
{
    // Name and owner are compared together, because bookmarks of different users can share a name.
    // Home isn't marked even when it is the default. The bookmark itself travels in the row for
    // the click and the menu.
    return recordOf(
        {{u"label", labelOf(*bookmark, currentUser_)},
         {u"isDefault", bookmark->name != VSBookmarkInfo::HOME && bookmark->name == known_.defaultName &&
                            bookmark->owner == known_.defaultOwner},
         {u"bookmark", bookmark}});
}

void BookmarkPane::confirmed()
{
    // Applies to the design sheet behind a preview. In a viewer, or without such a sheet, there is
    // no mark to clear.
    const Ref<ExploreViewContext> context = as<ExploreViewContext>(context_->getAnalyzerContext());
    EVPane* design = context && !context->isViewer()
                         ? EVPane::of(context->getDesignContext(*context_.get()).get())
                         : nullptr;
    if (!design)
        return;
    design->setAnnotationChanged(false);
    // The title keeps its mark if there are other changes.
    if (!design->isChanged() && design->getEntry())
        context->resetTitle(design->getID(), design->getEntry()->getName());
}

// The bookmark is also stored in the entry, as an index that doesn't count Home.
void BookmarkPane::showCurrent()
{
    const Bookmark current = context_ ? context_->currentBookmark().get() : nullptr;
    if (current && context_->getEntry() && !known_.bookmarks.empty()) {
        // Home is at 0 and gives -1, the bookmark after it gives 0. One that isn't found has a
        // negative index, which is raised to 0 and so counts as Home.
        const int place = std::max(0, known_.indexOf(current->name, current->owner)) - 1;
        context_->getEntry()->setObjProperty(u"isDefaultBookmark", textOf(place < 0));
        context_->getEntry()->setObjProperty(u"bookmarkIndex", textOf(place));
        // Of the two lists one shows a selection: at -1 the row of Home is selected and the other
        // list has none, at 0 or more it is the reverse.
        homeRow_->setSelectedIndex(place < 0 ? 0 : -1);
        list_->setSelectedIndex(place);
    }
    // Evaluated even without a current bookmark, as the rights to save don't depend on whether a
    // list has come.
    saveAsNewRow_->setEnabled(!isAnonymous(currentUser_));
    saveRow_->setEnabled(context_ && VSUtil::maySaveBookmark(*context_.get()));
    const Text keys = ContextManager::isIE() ? Text(u"(Ctrl + Alt + S)") : Text(u"(Ctrl + S)");
    saveRow_->setToolTip(saveRow_->isEnabled() ? ContextManager::getString(u"Save Current Bookmark") + keys
                                               : Text());
}

// ---- What the user does.

void BookmarkPane::saveAsNewClicked(ItemClickEvent&)
{
    close();
    saveAsNew();
}

void BookmarkPane::saveAsNew()
{
    // The dialog can outlast the pane, so the callback holds it weakly. Its argument is a list of
    // three: the name of the message, the list of bookmarks and the saved one.
    const auto saved = [self = Weak<BookmarkPane>(this)](const Value& arguments) {
        const Ref<ValueList> given = arguments.list();
        const Bookmark bookmark =
            given && given->size() > 2 ? given->at(2).object<VSBookmarkInfo>() : nullptr;
        if (self && bookmark && given->at(0) == ZandleConstants::DATA_MESSAGE && given->at(1).list()) {
            // The server may have refused a name that is taken.
            const bool wasTaken = bool(self->known_.find(bookmark->name, bookmark->owner));
            self->notify(ZandleConstants::DATA_MESSAGE, given->at(1));
            const Bookmark saved = self->known_.find(bookmark->name, bookmark->owner);
            // A bookmark that is in the new list but wasn't in the old one has really been
            // created, and becomes the current one. If the name was there before, the current
            // bookmark stays.
            if (saved && !wasTaken && self->context_) {
                self->context_->currentBookmark().set(saved);
                self->context_->setAnnotationChanged(false);
                self->confirmed();
            }
        }
        return Value();
    };
    if (context_)
        VSUtil::fireBookmarkPropertyAction(*context_.get(), make<platform::Call>(saved));
}

void BookmarkPane::saveClicked(ItemClickEvent&)
{
    close();
    // Runs when saving has led to a question instead; on a yes, the flow is the same as for a new
    // bookmark.
    const Callback<int> insteadAsNew(this, [this](int answer) {
        if (answer == Answer::YES)
            saveAsNew();
    });
    if (const Bookmark current = context_ ? context_->currentBookmark().get() : nullptr)
        VSUtil::saveBookmark(*current, *context_.get(), this, insteadAsNew, make<GetBookmarksEvent>());
}

void BookmarkPane::bookmarkClicked(ItemClickEvent& click)
{
    const Bookmark bookmark = click.item.record()->get(u"bookmark").object<VSBookmarkInfo>();
    close();
    if (!context_)
        return;
    // The sheet is tested again inside, because this may run much later, after the user has
    // answered the question below.
    const Callback<> open(this, [this, bookmark] {
        if (context_)
            VSUtil::openBookmark(bookmark, *context_.get(), this, make<GetBookmarksEvent>());
    });
    // Changed annotations would be lost by opening another bookmark, so the user is asked first.
    // Without changes it opens at once.
    if (!context_->isAnnotationChanged())
        return open();
    AlertManager::confirm(ContextManager::getString(u"viewer.viewsheet.bookmark.modified"), false,
                          [open](int answer) {
                              if (answer == Answer::YES)
                                  open();
                          });
}

void BookmarkPane::openMenu(Event& event)
{
    // A click beside the rows finds no row and opens no menu.
    const auto* row = platform::findAncestor<platform::ListRow>(as<platform::DisplayObject>(event.target));
    if (!row || !context_)
        return;
    event.stop();
    const Bookmark bookmark = row->item().record()->get(u"bookmark").object<VSBookmarkInfo>();
    const auto menu = make<ContextMenu>();
    const auto add = [&](const Text& key, bool isEnabled, const std::function<void()>& act) {
        // Closes the pane before the action runs, so that a dialog or question doesn't open
        // beneath it. The action holds its own reference to the bookmark and doesn't need the row
        // any more.
        const auto select = [this, act] {
            close();
            act();
        };
        addMenuItem(*menu, key, {this, select}, isEnabled);
    };
    // Home and the bookmarks of other users can be made the default, but their properties and
    // removal are disabled.
    const bool isOwn = bookmark->name != VSBookmarkInfo::HOME && bookmark->owner == currentUser_;
    add(u"Set As Default", true, [=, this] { edit(u"setDefault", *bookmark); });
    add(u"Properties", isOwn, [=, this] {
        const auto action = make<BookmarkPropertyAction>(context_.get());
        action->setBookmarkInfo(bookmark);
        action->run();
    });
    add(u"Remove", isOwn, [=, this] { remove(bookmark); });
    menu->open(*this);
}

void BookmarkPane::remove(const Bookmark& bookmark)
{
    const Text question =
        ContextManager::getString(u"viewer.viewsheet.bookmark.deleteSelected") + u" " + bookmark->name + u"?";
    AlertManager::confirm(question, false, {this, [this, bookmark](int answer) {
                                                if (answer == Answer::YES)
                                                    edit(u"delete", *bookmark);
                                            }});
}

void BookmarkPane::edit(const Text& action, const VSBookmarkInfo& bookmark)
{
    if (!context_)
        return;
    const auto event = make<EditBookmarkEvent>(action, bookmark.name, Text(), make<GetBookmarksEvent>(),
                                               bookmark.owner, bookmark.type, bookmark.readOnly);
    event->putNumber(u"propWidth", context_->getScaleWidth());
    event->putNumber(u"propHeight", context_->getScaleHeight());
    // Home is sent along with a removal, the bookmark to which takeList() also turns when the
    // current one is gone.
    if (action == u"delete")
        event->putObject(u"homeBkmkInfo", known_.bookmarks.front());
    // Nothing that has changed on the sheet is saved by this, so only the new list is heard.
    const auto read = [this](const Value& list) { notify(ZandleConstants::DATA_MESSAGE, list); };
    // With the pane itself as observer, an OK would reach confirmed() and clear the mark of
    // changed annotations, though they haven't been saved.
    context_->fireAssetEvent(
        event, make<AnswerObserver>(ZandleConstants::DATA_MESSAGE, Callback<const Value&>(this, read)));
}

}  // namespace fl
