/*
 * Lets the user choose the format and contents of an exported file, and gathers the choices for
 * derived screens. addContent builds the controls, populate asks the server for bookmarks, and
 * notify fills the list when they arrive. Until then selectedBookmarks answers from the saved
 * data, so options, hasContent and saveEdit work at any time after addContent.
 */
#include "mobile/views/sharing/ContentFormView.h"

#include "fl/control/vs/event/SharingEvents.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/BookmarkReply.h"
#include "mobile/components/ChoiceList.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/RecentFiles.h"

namespace mobile {

using Texts = platform::ListObject<Text>;

List<Text> ContentFormView::getIDs() const
{
    return keys({fl::VSBookmarkInfo::HOME, u"common.fileformatPane.notvoid"}, FileFormView::getIDs());
}

std::vector<Ref<platform::Container>> ContentFormView::addContent(const Ref<StyleLabel>& furtherSwitch)
{
    // On unless the data says false. The next switch is the reverse of `match`: expanding tables
    // means not matching the layout, so it is on only when `match` is false.
    currentViewSwitch_ = switchRow(u"Current View", data()->get(u"current") != false);
    expandTablesSwitch_ = switchRow(u"Expand Tables and Charts", data()->get(u"match") == false);
    bookmarkList_ = make<ChoiceList>();

    std::vector rows{formatRow(), currentViewSwitch_, expandTablesSwitch_};
    if (furtherSwitch)
        rows.push_back(furtherSwitch);
    return {addSection({}, rows), addSection(u"Bookmark", bookmarkList_)};
}

void ContentFormView::populate()
{
    const auto event = make<fl::GetBookmarksEvent>();
    event->putFlag(u"mobile", true);
    pane()->fireAssetEvent(event, this);
}

void ContentFormView::notify(const Text& name, const Value& body)
{
    const std::optional<fl::BookmarkReply> reply = fl::BookmarkReply::of(name, body);
    if (!reply)
        return;
    std::vector<Text> labels;
    for (const Ref<fl::VSBookmarkInfo>& bookmark : reply->bookmarks)
        labels.push_back(labelOf(*bookmark, MobileTool::getPricipal()));
    // Read before the new labels replace the old ones and before hasBookmarks_ is set. Afterwards
    // the saved selection would no longer be consulted, and the first reply would lose it.
    const std::vector<Text> selected = selectedBookmarks();
    bookmarkList_->setLabels(labels);
    bookmarkList_->mark(selected);
    hasBookmarks_ = true;
}

// Until the list has come again, those count that were selected before the screen was covered.
std::vector<Text> ContentFormView::selectedBookmarks() const
{
    // An empty list after the reply is a real choice by the user, so a flag tells the two cases
    // apart rather than the list being empty.
    if (hasBookmarks_)
        return bookmarkList_->markedLabels();
    const auto saved = data()->get(u"selectedItems").object<Texts>();
    return saved ? saved->items() : std::vector<Text>();
}

bool ContentFormView::hasContent() const
{
    if (currentViewSwitch_->isSelected() || !selectedBookmarks().empty())
        return true;
    alert(u"common.fileformatPane.notvoid");
    return false;
}

Ref<fl::FileFormatInfo> ContentFormView::options() const
{
    const auto info = make<fl::FileFormatInfo>();
    info->setFormat(fileType());
    info->setIncludingCurrent(currentViewSwitch_->isSelected());
    info->setMatchLayout(!expandTablesSwitch_->isSelected());
    info->setSelectedBookmarks(make<Texts>(selectedBookmarks()));
    return info;
}

void ContentFormView::saveEdit()
{
    // Goes through options, so what is saved and what is sent are read from the controls in the
    // same way.
    const Ref<fl::FileFormatInfo> info = options();
    data()->put(u"current", info->isIncludingCurrent());
    data()->put(u"match", info->isMatchLayout());
    data()->put(u"selectedItems", info->getSelectedBookmarks());
}

}  // namespace mobile
