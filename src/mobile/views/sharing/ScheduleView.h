#pragma once

#include "fl/control/Contexts.h"
#include "mobile/views/sharing/FileTypeView.h"
#include "mobile/views/sharing/Period.h"

namespace fl {
struct BookmarkReply;
class VSBookmarkInfo;
class ViewsheetAction;
}  // namespace fl

namespace mobile {

// What is wrong with the recipients of a task, for the user to read; none when nothing is. They are names of
// users, addresses, or "name:address", parted by "," or ";".
Text faultOfRecipients(const Text& recipients);

// Makes a task of the open viewsheet: the server mails it again and again, as a bookmark shows it. Its name
// comes with the list of bookmarks, so that is asked for first, behind the new bookmark if there is to be
// one.
//
// Data, once it was covered: `currentBookmark`, `bookmarkName`, `matchLayout`, `emailAddress` and `period`.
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
    Ref<fl::VSBookmarkInfo> chosenBookmark(const fl::BookmarkReply& reply) const;
    Ref<fl::ViewsheetAction> makeAction(const Ref<fl::VSBookmarkInfo>& bookmark) const;

    Period period_;
    Ref<StyleLabel> newBookmark_;
    Ref<StyleLabel> nameRow_;
    Ref<StyleLabel> currentBookmark_;
    Ref<StyleLabel> expandTablesSwitch_;
    Ref<StyleLabel> periodChooseBtn_;
    Ref<StyleLabel> editTimeGroup_;
    // From OK until the task is sent, or the server has refused its bookmark.
    bool isAsking_ = false;
};

}  // namespace mobile
