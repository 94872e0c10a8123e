/*
 * Opens and saves the bookmarks of a sheet by sending an `EditBookmarkEvent` through its pane.
 * Both ways pass through `settleNotes`, which clears the pane's mark for changed annotations and
 * sets it again if the event fails. Opening first deals with input in form tables that would be
 * lost. Saving the current bookmark needs `pane.currentBookmark()`, which is filled from a
 * `GetBookmarksEvent` if it is still empty.
 */
#include "fl/gui/vs/util/Bookmarks.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/Outcome.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/widget/window/AlertManager.h"

#include <QDateTime>
#include <QRegularExpression>

namespace fl {

namespace {

// Only Home is restricted here: it needs the write permission or a sheet in the user's own scope.
// Other bookmarks pass.
bool mayWrite(const VSBookmarkInfo& bookmark, const EVPane& pane)
{
    const Ref<AssetEntry> entry = pane.getEntry();
    return bookmark.name != VSBookmarkInfo::HOME ||
           pane.getPermission().view().contains(u"Viewsheet_Write") ||
           (entry && entry->getScope() == AssetEntry::USER_SCOPE);
}

// Makes the observer for an event after which the notes so far needn't be saved, unless it fails. What is
// noted before its answer is still to be saved.
Observer settleNotes(EVPane& pane, const Observer& next)
{
    const Callback<bool> ended(&pane, [&pane](bool gotThrough) {
        if (!gotThrough)
            pane.setAnnotationChanged(true);
    });
    // The mark must be read before the next line clears it. Without changed notes there is nothing
    // to restore, so `next` is used as it is.
    const Observer waiting = pane.isAnnotationChanged() ? make<Outcome>(ended, next) : next;
    pane.setAnnotationChanged(false);
    return waiting;
}

}  // namespace

Text VSUtil::getCurrentData()
{
    return Text(
        QDateTime::fromMSecsSinceEpoch(qint64(platform::Clock::wall())).toString(u"yyyy-MM-dd HH:mm:ss"));
}

bool VSUtil::isValidBookmarkName(const Text& name, const EVPane& pane)
{
    if (name.isNoneOrEmpty()) {
        AlertManager::alert(ContextManager::getString(u"viewer.viewsheet.bookmark.emptyName"));
        return false;
    }
    // A name may be a date or a time, though these contain characters that other names mustn't have.
    static const QRegularExpression moment(
        QStringLiteral(R"(\A(\d{4}-\d\d-\d\d( \d\d:\d\d:\d\d)?|\d\d:\d\d:\d\d)\w*\z)"));
    // The names that `getCurrentData` proposes, such as "2024-05-01 13:45:00", match the pattern.
    // Word characters may follow, as in "2024-05-01a". Other names are left to the pane's own
    // check.
    return moment.match(name.string()).hasMatch() || pane.isValidName(name, false, true, false);
}

void VSUtil::openBookmark(const Ref<VSBookmarkInfo>& bookmark, EVPane& pane, const Observer& observer,
                          const Ref<GetBookmarksEvent>& list)
{
    // This may run much later, after the user has answered, so it holds copies of the refs. Being
    // bound to the pane, it takes the pane itself by reference.
    const Callback<> open(&pane, [&pane, bookmark, observer, list] {
        const auto event = make<EditBookmarkEvent>(u"goto", bookmark->name, Text(), list, bookmark->owner,
                                                   bookmark->type, bookmark->readOnly);
        event->putNumber(u"propWidth", pane.getScaleWidth());
        event->putNumber(u"propHeight", pane.getScaleHeight());
        // What waits for "Apply" counts from what the bookmark replaces.
        std::vector<Text> unapplied;
        for (const Ref<VSObject>& view : pane.shownObjects()) {
            if (view->unapplied())
                unapplied.push_back(view->getName());
        }
        pane.takeBack(unapplied);
        // It brings notes of its own.
        pane.fireAssetEvent(event, settleNotes(pane, pane.currentBookmark().beginChange(bookmark, observer)));
    });
    // Without a form table there is no input to lose, so the bookmark is opened at once.
    if (!pane.hasFormTable())
        return open();
    checkForms(pane, {&pane, [&pane, open](bool wouldLose) {
                          SheetChanges* changes = pane.changes();
                          // The step is put in turn before the question is shown, not when the
                          // user answers it. Any answer but YES leaves the sheet as it is.
                          const Callback<> next = changes ? changes->inTurn(open) : Callback<>();
                          abandonFormData(wouldLose, [next](int answer) {
                              if (answer == Answer::YES)
                                  next();
                          });
                      }});
}

bool VSUtil::maySaveBookmark(const EVPane& pane)
{
    const Ref<VSBookmarkInfo>& bookmark = pane.currentBookmark().get();
    const Text user = principal().orElse(u"admin");
    // Without a login the user counts as "admin", but "anonymous" can't save. A read-only bookmark
    // of another user is refused unless its type is PRIVATE. Home passes for the others;
    // `saveBookmark` checks the permission for it.
    return bookmark && pane.currentBookmark().isSettled() && user != u"anonymous" &&
           (bookmark->name == VSBookmarkInfo::HOME || bookmark->owner == user ||
            bookmark->type == VSBookmarkInfo::PRIVATE || !bookmark->readOnly);
}

void VSUtil::saveBookmark(const VSBookmarkInfo& bookmark, EVPane& pane, const Observer& observer,
                          const Callback<int>& answered, const Ref<GetBookmarksEvent>& list)
{
    // In this case no event is sent, and the notes keep their mark. Without `answered`, YES opens
    // the dialog for a new bookmark.
    if (!mayWrite(bookmark, pane)) {
        const Callback<int> saveAsNew(&pane, [&pane](int answer) {
            if (answer == Answer::YES)
                fireBookmarkPropertyAction(pane);
        });
        return AlertManager::confirm(
            ContextManager::getString(u"viewer.viewsheet.bookmark.save.noPermission"), false,
            answered ? answered : saveAsNew);
    }

    pane.fireAssetEvent(make<EditBookmarkEvent>(u"save", bookmark.name, Text(), list, bookmark.owner,
                                                bookmark.type, bookmark.readOnly),
                        settleNotes(pane, observer));
}

void VSUtil::saveCurrentBookmark(EVPane& pane)
{
    // A known bookmark settles the matter without asking the server, even if it can't be saved.
    if (pane.currentBookmark().get()) {
        if (maySaveBookmark(pane))
            saveBookmark(*pane.currentBookmark().get(), pane);
        return;
    }
    const Callback<const Value&> listed(&pane, [&pane](const Value& data) {
        const std::optional<BookmarkReply> reply = BookmarkReply::of(ZandleConstants::DATA_MESSAGE, data);
        // The bookmark is checked again because it may have been set while the request was under
        // way; that one then takes precedence.
        if (!pane.currentBookmark().get() && reply)
            pane.currentBookmark().set(reply->opened(pane));
        // This also covers a reply that couldn't be read, as the check fails without a current
        // bookmark.
        if (maySaveBookmark(pane))
            saveBookmark(*pane.currentBookmark().get(), pane);
    });
    pane.fireAssetEvent(make<GetBookmarksEvent>(),
                        make<AnswerObserver>(ZandleConstants::DATA_MESSAGE, listed));
}

void VSUtil::fireBookmarkPropertyAction(EVPane& pane, const Value& callback)
{
    if (const Ref<AnalyzerAction> action = ActionCatalog::make(u"BookmarkPropertyAction", &pane, {callback}))
        action->actionPerformed();
}

}  // namespace fl
