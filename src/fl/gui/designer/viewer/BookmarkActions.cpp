/*
 * Drops the list of bookmarks down from a toolbar button and opens the dialog for a bookmark's
 * properties. A run of BookmarkAction closes the menu if it shows; otherwise it merely sends a
 * request, and the menu appears when notify() gets the list. The menu holds its sheet weakly, so
 * it checks that the sheet is still there when the answer comes.
 */
#include "fl/gui/designer/viewer/BookmarkActions.h"

#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/designer/viewer/BookmarkPane.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"

namespace fl {

BookmarkPopUpPane::BookmarkPopUpPane(EVPane* pane, platform::Component* button)
    : bookmarkPane_(make<BookmarkPane>(pane)), context_(pane)
{
    setComponent(bookmarkPane_);
    setDowner(button);
}

void BookmarkPopUpPane::populate()
{
    context_->fireAssetEvent(make<GetBookmarksEvent>(), this);
}

void BookmarkPopUpPane::notify(const Text& name, const Value& body)
{
    if (name != ZandleConstants::DATA_MESSAGE || !body.list() || !context_)
        return;
    // The list is passed on even if the button has gone from view in the meantime; just the popup
    // is left out then.
    bookmarkPane_->notify(name, body);
    if (!downer() || !downer()->isShown())
        return;

    const Handler hides(this, &BookmarkPopUpPane::hide);
    for (const Name& type : {OUT_MOUSE_DOWN, ESCAPED})
        listen(type, hides);
    bookmarkPane_->listen(BookmarkPane::NOTIFY_POPDOWN, hides);
    for (const Name type :
         {platform::on::resize, platform::on::visibleChange, platform::on::removedFromStage})
        context_->listen(type, hides);
    popUp(context_.get());
    // The size is needed for the next step, so the layout can't wait for the next frame.
    platform::validateNow(*this);
    // Lines the right edges up, 4 below the button, and stops at the left edge of the stage. With
    // the corner at 500 and a width of 180 it goes to 320; with the corner at 100, to 0.
    const platform::Point corner = downer()->localToStage({downer()->width(), downer()->height() + 4});
    move(std::max(0.0, corner.x - drawnSize().width), corner.y);
    // A user of the keys finds the mark on the first row.
    focusManager()->setFocus(focusManager()->next(nullptr), platform::FocusManager::isMovedByKeys());
}

BookmarkAction::BookmarkAction(EVPane* pane) : ActionOn(pane, u"Bookmark") {}

// Closes the menu when the toolbar is created anew.
BookmarkAction::~BookmarkAction()
{
    // The captured reference keeps the menu alive until the next frame, after this action has been
    // destroyed.
    if (bookmarkMenu_ && bookmarkMenu_->popped())
        platform::nextFrame([menu = bookmarkMenu_] { menu->popDown(); });
}

void BookmarkAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    // Made on the first run and then kept, so later runs can tell whether it is open.
    if (!bookmarkMenu_)
        bookmarkMenu_ = make<BookmarkPopUpPane>(subject(), getComponent());
    if (bookmarkMenu_->popped())
        bookmarkMenu_->popDown();
    else
        bookmarkMenu_->populate();
}

BookmarkPropertyAction::BookmarkPropertyAction(EVPane* pane) : ActionOn(pane) {}

void BookmarkPropertyAction::setBookmarkInfo(const Ref<VSBookmarkInfo>& info)
{
    info_ = info;
}

void BookmarkPropertyAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    subject()->showDialog({.name = u"BookmarkPropertyDialog",
                           .title = u"Bookmark Properties",
                           .properties = recordOf({{u"bookmarkinfo", info_}, {u"callback", callback_}}),
                           .hasHelpButton = true,
                           .helpId = u"BookmarkProperties"});
}

}  // namespace fl
