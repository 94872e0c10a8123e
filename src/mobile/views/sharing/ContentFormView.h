#pragma once

#include "fl/control/Contexts.h"
#include "mobile/views/sharing/FileTypeView.h"

namespace fl {
class FileFormatInfo;
}

namespace mobile {

class ChoiceList;

// The base of the screens on which the user says what goes into the file: the sheet as it is now, its
// bookmarks, or both.
//
// Data, once it was covered: `current`, `match` and the `selectedItems`.
class ContentFormView : public FileFormView, public fl::WSObserver
{
    CLASS_NAME(ContentFormView, FileFormView, "quorvane.mobile.views.ContentFormView")
public:
    List<Text> getIDs() const override;
    // Asks for the bookmarks.
    void populate() override;
    void notify(const Text& name, const Value& body) override;

protected:
    using FileFormView::FileFormView;

    // The format with the switches, and the bookmarks.
    std::vector<Ref<platform::Container>> addContent(const Ref<StyleLabel>& furtherSwitch = {});
    // Says so when nothing is chosen.
    bool hasContent() const;
    Ref<fl::FileFormatInfo> options() const;
    void saveEdit() override;

private:
    std::vector<Text> selectedBookmarks() const;

    Ref<StyleLabel> currentViewSwitch_;
    Ref<StyleLabel> expandTablesSwitch_;
    Ref<ChoiceList> bookmarkList_;
    bool hasBookmarks_ = false;
};

}  // namespace mobile
