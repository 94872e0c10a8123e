/*
 * Lets a user export, mail, schedule or bookmark an open viewsheet. In each dialog fill builds the
 * rows and accept reads them; a dialog that needs the server's reply also overrides notify.
 * Export, mail and schedule get the format choice and the sheet from FileForm. Scheduling takes
 * two requests, since the task's name has to arrive before the task can be saved.
 * addSharingDialogs registers the dialogs under the names by which they are asked for.
 */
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
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/Codings.h"
#include "fl/util/Texts.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/util/Download.h"
#include "mobile/views/sharing/Period.h"
#include "platform/store/SharedStore.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;
using platform::Weak;

namespace {

// In the order of the labels in addFormat, since the selected index picks from here.
constexpr int kFormats[] = {FileFormatInfo::EXPORT_TYPE_EXCEL, FileFormatInfo::EXPORT_TYPE_PDF};
// In the order of the labels of Access Control in BookmarkDialog, which uses this array to turn a
// type into an index and back.
constexpr int kAccesses[] = {VSBookmarkInfo::PRIVATE, VSBookmarkInfo::ALLSHARE, VSBookmarkInfo::GROUPSHARE};

// The text without the blanks around it. A control that is gone counts as empty, so callers need
// no check of their own.
Text typed(const Weak<TextInput2>& input)
{
    return input ? Tool::trimString(input->text()) : Text(u"");
}

// Empty when there is no shared store or it holds no address.
Text ownAddress()
{
    const Ref<platform::SharedStore> store = ContextManager::getShared();
    return store ? store->get(u"fromMail").text().orElse(u"") : Text(u"");
}

// The base of the dialogs that export or mail an open viewsheet. The sample server exports to Excel and PDF.
class FileForm : public Form
{
    CLASS_NAME(FileForm, Form, "quorvane.sample.FileForm")

protected:
    void addFormat() { format_ = addChoice(u"Format", {u"Excel", u"PDF"}); }
    Ref<FileFormatInfo> format() const
    {
        const auto info = make<FileFormatInfo>();
        // The condition is a bool used as an index: false is 0, Excel, and true is 1, PDF. A
        // missing control or an index of -1 therefore gives Excel.
        info->setFormat(kFormats[format_ && format_->selectedIndex() > 0]);
        return info;
    }
    // The viewsheet; none once it has been closed.
    Ref<EVPane> sheet() const { return property(u"__context__").object<EVPane>(); }

private:
    Weak<ComboBox2> format_;
};

class ExportDialog : public FileForm
{
    CLASS_NAME(ExportDialog, FileForm, "quorvane.sample.ExportDialog")

    void fill() override { addFormat(); }
    void accept() override
    {
        if (!sheet())
            return;
        // Worked out now and copied into the callback, because the dialog and its format choice
        // may be gone when the callback runs.
        const Text address = exportAddress(*sheet(), platform::toInt32(format()->getFormat()));
        const auto save = [address](bool allGotThrough) {
            if (allGotThrough)
                mobile::download(address, {});
        };
        // The file is fetched from the callback, so that it is not asked for before the server has
        // the sheet's pending work. If not all of that got through, nothing is downloaded,
        // although the dialog has closed.
        VSUtil::whenServerHasAll(*sheet(), {sheet().get(), save});
        closed();
    }
};

class EmailDialog : public FileForm
{
    CLASS_NAME(EmailDialog, FileForm, "quorvane.sample.EmailDialog")

    void fill() override
    {
        to_ = addRow<TextInput2>(u"Mail To");
        from_ = addRow<TextInput2>(u"From");
        // A proposal that the user may change; accept sends what the row holds by then.
        from_->setText(ownAddress());
        subject_ = addRow<TextInput2>(u"Subject");
        message_ = addRow<TextInput2>(u"Message");
        addFormat();
    }
    void accept() override
    {
        if (!sheet())
            return;
        if (!typed(to_).isFilled())
            return AlertManager::alert(ContextManager::getString(u"viewer.mailto.norecipients"));
        post(make<EmailEvent>(typed(to_), Text(), typed(from_), typed(subject_), typed(message_), false,
                              format()));
    }

    Weak<TextInput2> to_;
    Weak<TextInput2> from_;
    Weak<TextInput2> subject_;
    Weak<TextInput2> message_;
};

// Mails the viewsheet every day, or every Monday, at a given hour.
class ScheduleDialog : public FileForm
{
    CLASS_NAME(ScheduleDialog, FileForm, "quorvane.sample.ScheduleDialog")

    // The name of the task is proposed once the bookmarks have arrived.
    void notify(const Text& name, const Value& body) override
    {
        const std::optional<BookmarkReply> reply = BookmarkReply::of(name, body);
        // The flag is cleared as soon as a bookmark reply is seen, so one press of accept saves
        // one task. Bookmark replies that this dialog did not ask for, and other messages, go on
        // to the base class.
        if (!reply || !std::exchange(isAsking_, false) || !sheet())
            return FileForm::notify(name, body);

        // The sheet's name serves as subject, message and attachment name, as the form has no rows
        // for these. The controls are read here, on the reply, and not in accept.
        const Text title = sheet()->getEntry()->getName();
        const auto email = make<EmailInfo>();
        email->setEmails(typed(to_));
        email->setFrom(ownAddress());
        email->setSubject(title);
        email->setMessage(title);
        email->setAttachmentName(title);
        // The mail takes the format as a word, while export and EmailDialog use the number in
        // FileFormatInfo.
        email->setFileFormat(format()->getFormat() == FileFormatInfo::EXPORT_TYPE_PDF ? Text(u"PDF")
                                                                                      : Text(u"Excel"));
        const auto action = make<ViewsheetAction>();
        action->setViewsheet(sheet()->getEntry()->toIdentifier());
        action->setEmail(email);

        mobile::Period period;
        // Index 1 is "Every Monday", and day 1 of dayWeeks is Monday. For "Every day" the period
        // keeps the type it was made with.
        if (days_->selectedIndex() == 1) {
            period.type = mobile::Period::Type::weekly;
            period.dayWeeks[1] = true;
        }
        // The hours are listed from 0 to 23, so the index is the hour itself: "7:00" is at index
        // 7.
        period.hour = hour_->selectedIndex();
        period.minute = 0;
        post(make<SaveScheduleEvent>(reply->taskName, action, period.toCondition()));
    }

    void fill() override
    {
        // A form that is just being filled has asked for nothing yet.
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
    void accept() override
    {
        if (!sheet())
            return;
        if (!typed(to_).isFilled())
            return AlertManager::alert(ContextManager::getString(u"viewer.mailto.norecipients"));
        const auto list = make<GetBookmarksEvent>();
        list->putFlag(u"schedule", true);
        // Set before the request goes out, so that notify recognises the reply. The task itself is
        // posted from there.
        isAsking_ = true;
        sheet()->fireAssetEvent(list, this);
    }

    Weak<TextInput2> to_;
    Weak<ComboBox2> days_;
    Weak<ComboBox2> hour_;
    bool isAsking_ = false;
};

class BookmarkDialog : public Form
{
    CLASS_NAME(BookmarkDialog, Form, "quorvane.sample.BookmarkDialog")

    // The reply is the list of bookmarks, which includes the new one.
    void notify(const Text& name, const Value& body) override
    {
        if (name != ZandleConstants::DATA_MESSAGE || !body.list())
            return Form::notify(name, body);
        // The callback is optional. It gets the message name, the list and the bookmark as edited,
        // in that order, before the dialog closes.
        if (const auto saved = property(u"callback").object<platform::Call>())
            (*saved)(listOf<Value>({name, body, edited_}));
        closed();
    }

    void fill() override
    {
        const Ref<VSBookmarkInfo> old = original();
        name_ = addRow<TextInput2>(u"Name");
        name_->setText(old ? old->name : VSUtil::getCurrentData());
        access_ = addChoice(u"Access Control", {u"Private", u"All Users", u"Same Groups"});
        // The place of the type in kAccesses is also its place in the choice: GROUPSHARE is found
        // at 2, "Same Groups". A new bookmark starts as private.
        access_->setSelectedIndex(old ? int(std::ranges::find(kAccesses, old->type) - kAccesses) : 0);
    }
    void accept() override
    {
        const auto sheet = property(u"__context__").object<EVPane>();
        if (!sheet || !access_ || !VSUtil::isValidBookmarkName(typed(name_), *sheet))
            return;
        const Ref<VSBookmarkInfo> old = original();
        // Kept in a field because notify hands it to the callback later. An edited bookmark keeps
        // its owner and its readOnly flag; a new one belongs to the current principal and is
        // read-only. No selection, -1, is raised to 0, private.
        edited_ = make<VSBookmarkInfo>(typed(name_), kAccesses[std::max(access_->selectedIndex(), 0)],
                                       !old || old->readOnly, old ? old->owner : fl::principal());
        // The old name goes along with the new one, so that a renamed bookmark can still be found.
        // It is empty when one is added.
        post(make<EditBookmarkEvent>(old ? Text(u"edit") : Text(u"add"), edited_->name,
                                     old ? old->name : Text(), make<GetBookmarksEvent>(), edited_->owner,
                                     edited_->type, edited_->readOnly));
    }

    // None when a new bookmark is being made; fill and accept tell adding from editing by this.
    Ref<VSBookmarkInfo> original() const { return property(u"bookmarkinfo").object<VSBookmarkInfo>(); }

    Ref<VSBookmarkInfo> edited_;
    Weak<TextInput2> name_;
    Weak<ComboBox2> access_;
};

}  // namespace

Text exportAddress(const EVPane& sheet, int format)
{
    // The query starts here, so getUri must not bring one of its own. The id is encoded because it
    // may hold characters that mean something in an address.
    return ContextManager::getUri() +
           u"?op=viewsheetweb&operation=exportViewsheet&current=true&match=true&format=" + textOf(format) +
           u"&vid=" + Tool::byteEncode(sheet.getID());
}

void addSharingDialogs()
{
    // The keys have to match what callers ask for, not the class names: BookmarkDialog is
    // registered as "BookmarkPropertyDialog".
    DialogModules::add(kDesignerDialogs + u"ExportDialog", ExportDialog::kClass);
    DialogModules::add(kDesignerDialogs + u"EmailDialog", EmailDialog::kClass);
    DialogModules::add(kDesignerDialogs + u"ScheduleDialog", ScheduleDialog::kClass);
    DialogModules::add(kDesignerDialogs + u"BookmarkPropertyDialog", BookmarkDialog::kClass);
}

}  // namespace host
