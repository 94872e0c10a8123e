/*
 * Makes a scheduled task that mails the viewsheet, and checks the recipients of such mail. The
 * form keeps its state in its data, so that it survives a visit to the screens for format,
 * recipients and period. Applying takes two requests: `askForBookmarks` adds a bookmark if needed
 * and gets the list, which `notify` stores in `bookmarks_`, and `sendTask` then sends the task
 * with the bookmark found there. The data's `added` remembers a name whose addition was requested,
 * so that a second try doesn't add it twice.
 */
#include "mobile/views/sharing/ScheduleView.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/SchedulePieces.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/util/Boxed.h"
#include "fl/util/Codings.h"
#include "fl/util/Texts.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/components/TimeSpinnerCallout.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/RecentFiles.h"
#include "mobile/views/sharing/EmailBurst.h"
#include "mobile/views/sharing/PeriodView.h"
#include "platform/control/Look.h"
#include "platform/store/SharedStore.h"

#include <QLocale>
#include <QRegularExpression>

namespace mobile {

using fl::ContextManager;
using fl::VSBookmarkInfo;
using fl::ZandleConstants;
using fl::Tool::trimString;

namespace {

const Text kNoRecipients = u"em.scheduler.actions.emailEmpty";
const Text kBadName = u"The name is invalid!";
const Text kBadAddress = u"viewer.mailto.invalidRecipients";
const Text kNeverSaved = u"common.viewsheet.saveViewsheetDependence";

// Users are chosen from the server's own list, which knows what names they may have.
Text faultOfUser(QStringView name)
{
    return name == u"anonymous" ? ContextManager::getString(kBadName) + u" " + Text(name) : Text();
}

Text faultOfAddress(QStringView typed)
{
    // The whole text must fit. The domain needs a dot and at least two characters after the last
    // one, so "b.co" passes, but "b" and "b.c" don't.
    static const QRegularExpression form(QStringLiteral(R"(\A[\w.-]+@([A-Za-z0-9-]+\.)+[A-Za-z0-9]{2,}\z)"));
    const Text address = trimString(Text(typed));
    // A blank address is no fault here; `faultOfRecipients` refuses a list that is blank as a
    // whole.
    return !address.isFilled() || address.view().contains(form)
               ? Text()
               : ContextManager::getString(kBadAddress) + u" " + address;
}

QDateTime now()
{
    // The result is in the device's local time, from which `longText` takes the offset.
    return QDateTime::fromMSecsSinceEpoch(qint64(platform::Clock::wall()));
}

// "Wed Apr 12 15:30:17 GMT-0700 2006"
Text longText(const QDateTime& moment)
{
    // The sign is added separately, so the division works on a positive number. An offset of
    // -25200 seconds gives 420 minutes, thus 7 hours and 0 minutes; 19800 seconds give 330, thus 5
    // and 30.
    const int minutes = std::abs(moment.offsetFromUtc()) / 60;
    return Text(QLocale::c().toString(moment, u"ddd MMM d HH:mm:ss")) + u" GMT" +
           (moment.offsetFromUtc() < 0 ? u"-" : u"+") + MobileTool::formatString(minutes / 60) +
           MobileTool::formatString(minutes % 60) + u" " + textOf(moment.date().year());
}

}  // namespace

// Returns the first fault as localised text, or an empty text when there is none. Semicolons count
// as commas.
Text faultOfRecipients(const Text& recipients)
{
    if (!trimString(recipients).isFilled())
        return ContextManager::getString(kNoRecipients);
    const Text list = fl::Tool::replaceStr(trimString(recipients), u";", u",");
    for (const QStringView item : list.view().split(u',')) {
        const auto parts = item.split(u':');
        for (qsizetype i = 0; i < parts.size(); ++i) {
            // In an item of two parts, the second must be an address even without an "@", so
            // "ann:bob" is a fault. In other items the "@" decides, and "bob" alone is a user.
            const bool isAddress = parts.size() == 2 ? i == 1 : parts[i].contains(u'@');
            if (const Text fault = isAddress ? faultOfAddress(parts[i]) : faultOfUser(parts[i]))
                return fault;
        }
    }
    return {};
}

List<Text> ScheduleView::getIDs() const
{
    const List<Text> own = keys({kNoRecipients, kBadName, kBadAddress, kNeverSaved, VSBookmarkInfo::HOME,
                                 u"viewer.viewsheet.bookmark.emptyName"},
                                FileFormView::getIDs());
    // `applyHandler` shows faults of the recipients through the alert manager, so its keys are
    // needed too.
    for (const Text& key : *fl::AlertManager::ids())
        own->add(key);
    return own;
}

// ---- The form.

void ScheduleView::build()
{
    // What another screen has returned goes into the data first, because the code below and
    // `recipients` read it from there.
    for (const Text& key : {Text(u"emailAddress"), Text(u"period")}) {
        if (const Value choice = chosen(key))
            data()->put(key, choice);
    }
    const auto* period = fl::unboxed<Period>(data()->get(u"period"));
    // A period in the data, chosen or saved, goes before the one remembered from the last
    // schedule.
    period_ = period ? *period : Period::lastUsed(ContextManager::getShared().get());

    addBookmarkRows();
    const Ref<StyleLabel> emails = linkRow(u"Emails", [this] {
        choose(EmailBurst::kClass, recordOf({{u"emailType", u"to"}, {u"address", recipients()}}));
    });
    emails->setValue(recipients());
    // The switch is the opposite of `matchLayout`. Only a stored false turns it on, so it is off
    // in a new form.
    expandTablesSwitch_ = switchRow(u"Expand Tables and Charts", data()->get(u"matchLayout") == false);
    addSection({}, {formatRow(), expandTablesSwitch_, emails});

    periodChooseBtn_ = linkRow(u"Period", [this] {
        choose(PeriodView::kClass, recordOf({{u"period", fl::boxed(period_)}}));
    });
    editTimeGroup_ = linkRow(u"Start Time", [this] { editStartTime(); });
    addSection({}, std::vector{periodChooseBtn_, editTimeGroup_});
}

void ScheduleView::addBookmarkRows()
{
    newBookmark_ = choiceRow(u"Create New Bookmark", [this] { useCurrentBookmark(false); });
    nameRow_ = inputRow({}, {});
    nameRow_->setStyleName(u"indentedRow");
    currentBookmark_ = choiceRow(u"Use Current Bookmark", [this] { useCurrentBookmark(true); });
    addSection(u"Choose Bookmark", {newBookmark_, nameRow_, currentBookmark_});

    // A new bookmark needs a user who is logged in and not anonymous, and a permission text that
    // doesn't mention "Bookmark". Otherwise its row is disabled and the current bookmark is used,
    // whatever the data says.
    const bool mayAdd = fl::principal() && fl::principal() != u"anonymous" &&
                        !pane()->getPermission().view().contains(u"Bookmark");
    newBookmark_->setDisable(!mayAdd);
    useCurrentBookmark(!mayAdd || data()->get(u"currentBookmark").flag());
    // This must follow `useCurrentBookmark`, which overwrites the text of the name row.
    if (const Text name = data()->get(u"bookmarkName").text())
        nameRow_->setText(name);
}

// Keeps the two rows exclusive. Each switch to a new bookmark fills in the suggested name again,
// in place of what was typed before.
void ScheduleView::useCurrentBookmark(bool uses)
{
    currentBookmark_->setSelected(uses);
    newBookmark_->setSelected(!uses);
    // The name stands right below, as if it were part of this row.
    newBookmark_->setUnderlined(uses);
    nameRow_->setText(uses ? Text(u"") : fl::VSUtil::getCurrentData());
    platform::showPart(nameRow_.get(), !uses);
}

void ScheduleView::editStartTime()
{
    // The date doesn't matter, but it must be a day without a clock change, which has every hour.
    const auto callout =
        make<TimeSpinnerCallout>(u"time", QDateTime(QDate(2001, 1, 1), QTime(period_.hour, period_.minute)));
    callout->listen(on::close, Handler(this, u"picked", [this, callout = callout.get()] {
                        // Only the hour and minute are taken over, and the date is dropped.
                        period_.hour = callout->getTime().time().hour();
                        period_.minute = callout->getTime().time().minute();
                        showPeriod();
                    }));
    callout->open(editTimeGroup_.get(), platform::PopUps::Mode::modal);
}

void ScheduleView::localize()
{
    FileFormView::localize();
    showPeriod();
}

// These values are put together from localised texts, so `localize` has to set them again as well
// as each change of the time.
void ScheduleView::showPeriod()
{
    periodChooseBtn_->setValue(period_.toString());
    editTimeGroup_->setValue(period_.timeLabel());
}

// Stores what `build` reads back, with the switch inverted in both places. The recipients and the
// format are missing here because they are in the data already.
void ScheduleView::saveEdit()
{
    data()->put(u"currentBookmark", currentBookmark_->isSelected());
    data()->put(u"bookmarkName", nameRow_->text());
    data()->put(u"matchLayout", !expandTablesSwitch_->isSelected());
    data()->put(u"period", fl::boxed(period_));
}

Text ScheduleView::recipients() const
{
    return data()->get(u"emailAddress").text().orElse(u"");
}

// The check, the request and the search in the reply all use this trimmed name, so they compare
// the same text.
Text ScheduleView::newBookmarkName() const
{
    return trimString(nameRow_->text());
}

// ---- The task.

void ScheduleView::applyHandler(platform::PointerEvent&)
{
    // The first problem ends the tap, and nothing is sent until all checks have passed. The later
    // steps rely on this check for an entry.
    const Ref<fl::AssetEntry> entry = pane()->getEntry();
    if (const Text fault = faultOfRecipients(recipients()))
        fl::AlertManager::alert(fault);
    else if (!entry ||
             (currentBookmark_->isSelected() && entry->getScope() == fl::AssetEntry::TEMPORARY_SCOPE))
        alert(kNeverSaved);
    else if (currentBookmark_->isSelected() || fl::VSUtil::isValidBookmarkName(newBookmarkName(), *pane()))
        askForBookmarks();
}

void ScheduleView::askForBookmarks()
{
    const auto list = make<fl::GetBookmarksEvent>();
    list->putFlag(u"schedule", true);
    // `notify` takes a reply only while this is empty, so an old list would block the new one.
    bookmarks_.reset();
    Ref<fl::AssetEvent> question = list;
    // One whose answer was lost may be there, and then only the task is still missing.
    const bool adds = !currentBookmark_->isSelected() && data()->get(u"added") != newBookmarkName();
    if (adds) {
        // Noted before the request goes out, so that it is known even if the answer gets lost.
        data()->put(u"added", newBookmarkName());
        // The event carries the request for the list, so adding and listing are a single
        // submission.
        question = make<fl::EditBookmarkEvent>(u"add", newBookmarkName(), Text(), list,
                                               MobileTool::getPricipal(), VSBookmarkInfo::PRIVATE, true);
    }
    // Without a list, or when the view is over, no task is sent.
    submit(question, this, [this, adds] {
        if (!bookmarks_ || isOver())
            return;
        if (adds || currentBookmark_->isSelected() || chosenBookmark(*bookmarks_))
            return sendTask();
        // The name was noted as added, but the list doesn't have it. With the note cleared, the
        // next round adds it, and as `adds` is then true, it can't come here a third time. Say "A"
        // was requested and the answer lost: the next tap only lists, and if "A" is missing, it is
        // requested once more.
        data()->put(u"added", {});
        askForBookmarks();
    });
}

// Keeps the first message that gives a bookmark reply, for the callback in `askForBookmarks`. A
// warning or an error clears `added`, so the next tap requests the bookmark again.
void ScheduleView::notify(const Text& name, const Value& body)
{
    if (!bookmarks_)
        bookmarks_ = fl::BookmarkReply::of(name, body);
    // The new one may have been refused.
    if (body == ZandleConstants::WARNING || body == ZandleConstants::ERROR)
        data()->put(u"added", {});
}

void ScheduleView::sendTask()
{
    // The period is remembered before the server has answered, so the next form starts with it
    // even if this task fails.
    if (const Ref<platform::SharedStore> store = ContextManager::getShared())
        period_.remember(*store);
    submit(make<fl::SaveScheduleEvent>(bookmarks_->taskName, makeAction(chosenBookmark(*bookmarks_)),
                                       period_.toCondition()),
           {}, [this] { finish(); });
}

// Prefers the pane's own bookmark unless a new one is wanted. Otherwise it searches the reply by
// name, and returns null when no bookmark has that name.
Ref<VSBookmarkInfo> ScheduleView::chosenBookmark(const fl::BookmarkReply& reply) const
{
    const bool isNew = !currentBookmark_->isSelected();
    if (!isNew && pane()->currentBookmark().get())
        return pane()->currentBookmark().get();

    // Other users may share bookmarks of the same name.
    const Text name = isNew ? newBookmarkName() : reply.defaultName.orElse(VSBookmarkInfo::HOME);
    const Text owner = isNew ? MobileTool::getPricipal() : reply.defaultOwner;
    Ref<VSBookmarkInfo> found;
    for (const Ref<VSBookmarkInfo>& bookmark : reply.bookmarks) {
        // The first bookmark of that name is taken for the time being, and a later one replaces it
        // only if the owner fits. With the owners X, Y and Z and Y wanted, X is found first, then
        // Y, and Z is passed over.
        if (bookmark->name == name && (!found || bookmark->owner == owner))
            found = bookmark;
    }
    return found;
}

// The pane must have an entry, which `applyHandler` has checked. A null bookmark is allowed, and
// then the action names none.
Ref<fl::ViewsheetAction> ScheduleView::makeAction(const Ref<VSBookmarkInfo>& bookmark) const
{
    const Ref<fl::AssetEntry> entry = pane()->getEntry();
    const Text name = fl::Tool::byteEncode(entry->getName());
    const Text subject = name + u" generated at " + longText(now());

    const auto email = make<fl::EmailInfo>();
    email->setEmails(trimString(recipients()));
    email->setFileFormat(MobileTool::getFileTypeDisplay(fileType()));
    email->setAttachmentName(name);
    email->setSubject(subject);
    email->setMessage(subject);
    // Inverted as in `saveEdit`: expanded tables mean that the layout isn't matched.
    email->setMatchLayout(!expandTablesSwitch_->isSelected());
    if (const Ref<platform::SharedStore> store = ContextManager::getShared())
        email->setFrom(store->get(u"fromMail").text());

    const auto action = make<fl::ViewsheetAction>();
    action->setViewsheet(entry->toIdentifier());
    action->setEmail(email);
    if (bookmark) {
        action->setBookMarkName(labelOf(*bookmark, bookmark->owner));
        action->setBookMarkUser(bookmark->owner);
        action->setBookMarkType(bookmark->type);
    }
    return action;
}

}  // namespace mobile
