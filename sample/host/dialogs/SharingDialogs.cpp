#include "sample/host/dialogs/SharingDialogs.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/data/vs/SchedulePieces.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "fl/util/Codings.h"
#include "fl/util/Texts.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/util/Download.h"
#include "mobile/views/sharing/Period.h"
#include "platform/store/SharedStore.h"

namespace host {

using namespace fl;

namespace {

constexpr int kFormats[] = {FileFormatInfo::EXPORT_TYPE_EXCEL, FileFormatInfo::EXPORT_TYPE_PDF};
constexpr int kAccesses[] = {VSBookmarkInfo::PRIVATE, VSBookmarkInfo::ALLSHARE, VSBookmarkInfo::GROUPSHARE};

Text typed(const platform::Weak<TextInput2>& input)
{
    return input ? Tool::trimString(input->text()) : Text(u"");
}

Text ownAddress()
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    return store ? store->get(u"fromMail").text().orElse(u"") : Text(u"");
}

}  // namespace

// ---- A file of the viewsheet.

void FileForm::addFormat()
{
    format_ = addChoice(u"Format", {u"Excel", u"PDF"});
}

Ref<FileFormatInfo> FileForm::format() const
{
    const auto info = make<FileFormatInfo>();
    info->setFormat(kFormats[format_ && format_->selectedIndex() > 0]);
    return info;
}

Ref<EVPane> FileForm::sheet() const
{
    return property(u"__context__").object<EVPane>();
}

void ExportDialog::accept()
{
    if (!sheet())
        return;
    const Text address = exportAddress(*sheet(), platform::toInt32(format()->getFormat()));
    closed();
    mobile::download(address, {});
}

Text exportAddress(const EVPane& sheet, int format)
{
    return ContextManager::getUri() +
           u"?op=viewsheetweb&operation=exportViewsheet&current=true&match=true&format=" + textOf(format) +
           u"&vid=" + Tool::byteEncode(sheet.getID());
}

// ---- Mails.

void EmailDialog::fill()
{
    to_ = addRow<TextInput2>(u"Mail To");
    from_ = addRow<TextInput2>(u"From");
    from_->setText(ownAddress());
    subject_ = addRow<TextInput2>(u"Subject");
    message_ = addRow<TextInput2>(u"Message");
    addFormat();
}

void EmailDialog::accept()
{
    if (!sheet())
        return;
    if (!typed(to_).isFilled())
        return AlertManager::alert(ContextManager::getString(u"viewer.mailto.norecipients"));
    sheet()->fireAssetEvent(
        make<EmailEvent>(typed(to_), Text(), typed(from_), typed(subject_), typed(message_), false, format()),
        this);
}

// ---- Tasks.

void ScheduleDialog::fill()
{
    isAsking_ = false;
    to_ = addRow<TextInput2>(u"Mail To");
    addFormat();
    days_ = addChoice(u"Period", {u"Every day", u"Every Monday"});
    std::vector<Text> hours;
    for (int hour = 0; hour < 24; ++hour)
        hours.push_back(textOf(hour) + u":00");
    hour_ = addChoice(u"Start Time", hours);
    hour_->setSelectedIndex(7);
}

void ScheduleDialog::accept()
{
    if (!sheet())
        return;
    if (!typed(to_).isFilled())
        return AlertManager::alert(ContextManager::getString(u"viewer.mailto.norecipients"));
    const auto list = make<GetBookmarksEvent>();
    list->putFlag(u"schedule", true);
    isAsking_ = true;
    sheet()->fireAssetEvent(list, this);
}

void ScheduleDialog::notify(const Text& name, const Value& body)
{
    const std::optional<fl::BookmarkReply> reply = fl::BookmarkReply::of(name, body);
    if (!reply || !std::exchange(isAsking_, false) || !sheet())
        return FileForm::notify(name, body);

    const Text title = sheet()->getEntry()->getName();
    const auto email = make<EmailInfo>();
    email->setEmails(typed(to_));
    email->setFrom(ownAddress());
    email->setSubject(title);
    email->setMessage(title);
    email->setAttachmentName(title);
    email->setFileFormat(format()->getFormat() == FileFormatInfo::EXPORT_TYPE_PDF ? Text(u"PDF")
                                                                                  : Text(u"Excel"));
    const auto action = make<ViewsheetAction>();
    action->setViewsheet(sheet()->getEntry()->toIdentifier());
    action->setEmail(email);

    mobile::Period period;
    if (days_->selectedIndex() == 1) {
        period.type = mobile::Period::Type::weekly;
        period.dayWeeks[1] = true;
    }
    period.hour = hour_->selectedIndex();
    period.minute = 0;
    sheet()->fireAssetEvent(make<SaveScheduleEvent>(reply->taskName, action, period.toCondition()));
    closed();
}

// ---- Bookmarks.

Ref<VSBookmarkInfo> BookmarkDialog::original() const
{
    return property(u"bookmarkinfo").object<VSBookmarkInfo>();
}

void BookmarkDialog::fill()
{
    const Ref<VSBookmarkInfo> old = original();
    name_ = addRow<TextInput2>(u"Name");
    name_->setText(old ? old->name : VSUtil::getCurrentData());
    access_ = addChoice(u"Access Control", {u"Private", u"All Users", u"Same Groups"});
    access_->setSelectedIndex(old ? int(std::ranges::find(kAccesses, old->type) - kAccesses) : 0);
}

void BookmarkDialog::accept()
{
    const auto sheet = property(u"__context__").object<EVPane>();
    if (!sheet || !access_ || !VSUtil::isValidBookmarkName(typed(name_), *sheet))
        return;
    const Ref<VSBookmarkInfo> old = original();
    edited_ = make<VSBookmarkInfo>(typed(name_), kAccesses[std::max(access_->selectedIndex(), 0)],
                                   !old || old->readOnly, old ? old->owner : fl::principal());
    sheet->fireAssetEvent(
        make<EditBookmarkEvent>(old ? Text(u"edit") : Text(u"add"), edited_->name, old ? old->name : Text(),
                                make<GetBookmarksEvent>(), edited_->owner, edited_->type, edited_->readOnly),
        this);
}

// The list with the new one in it.
void BookmarkDialog::notify(const Text& name, const Value& body)
{
    if (name != ZandleConstants::DATA_MESSAGE || !body.list())
        return Form::notify(name, body);
    if (const auto saved = property(u"callback").object<platform::Call>())
        (*saved)(listOf<Value>({name, body, edited_}));
    closed();
}

}  // namespace host
