#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "mobile/views/sharing/FileTypeView.h"
#include "mobile/views/sharing/Period.h"

namespace fl {
class VSBookmarkInfo;
class ViewsheetAction;
}  // namespace fl

namespace mobile {

// Says, for the user to read, what is wrong with the recipients of a task; none when nothing is. Recipients
// are names of users, addresses, or "name:address", separated by "," or ";".
Text faultOfRecipients(const Text& recipients);

// Schedules a task for the open viewsheet: the server mails it regularly, as one of its bookmarks shows it.
// The task's name comes with the list of bookmarks, so the screen asks for that list first; if there is to be
// a new bookmark, it adds that before.
//
// While another screen covers it, its data keeps `currentBookmark`, `bookmarkName`, `matchLayout`,
// `emailAddress` and `period`.
class ScheduleView : public FileFormView, public fl::WSObserver
{
    CLASS_NAME(ScheduleView, FileFormView, "quorvane.mobile.views.ScheduleView")
public:
    ScheduleView() : FileFormView(u"Schedule", Period::keys()) {}

    List<Text> getIDs() const override;
    void localize() override;
    void notify(const Text& name, const Value& body) override;

protected:
    void build() override;
    void saveEdit() override;
    void applyHandler(platform::PointerEvent& event) override;

private:
    void addBookmarkRows();
    void useCurrentBookmark(bool uses);
    void editStartTime();
    void showPeriod();
    Text recipients() const;
    Text newBookmarkName() const;

    void askForBookmarks();
    void sendTask();
    Ref<fl::VSBookmarkInfo> chosenBookmark(const fl::BookmarkReply& reply) const;
    Ref<fl::ViewsheetAction> makeAction(const Ref<fl::VSBookmarkInfo>& bookmark) const;

    Period period_;
    Ref<StyleLabel> newBookmark_;
    Ref<StyleLabel> nameRow_;
    Ref<StyleLabel> currentBookmark_;
    Ref<StyleLabel> expandTablesSwitch_;
    Ref<StyleLabel> periodChooseBtn_;
    Ref<StyleLabel> editTimeGroup_;
    // What has come since OK.
    std::optional<fl::BookmarkReply> bookmarks_;
};

}  // namespace mobile
