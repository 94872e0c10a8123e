#pragma once

#include "fl/control/Contexts.h"
#include "mobile/views/sharing/FileTypeView.h"

namespace fl {
class FileFormatInfo;
}

namespace mobile {

class ChoiceList;

// The base of screens on which the user chooses what goes into a file: the sheet as it is now, its bookmarks,
// or both.
//
// While another screen covers it, its data keeps `current`, `match` and the `selectedItems`.
class ContentFormView : public FileFormView, public fl::WSObserver
{
    CLASS_NAME(ContentFormView, FileFormView, "quorvane.mobile.views.ContentFormView")
public:
    List<Text> getIDs() const override;
    // Asks the server for the bookmarks.
    void populate() override;
    void notify(const Text& name, const Value& body) override;

protected:
    using FileFormView::FileFormView;

    // Adds two blocks: the format with the switches, and the bookmarks.
    std::vector<Ref<platform::Container>> addContent(const Ref<StyleLabel>& furtherSwitch = {});
    // Whether anything is chosen. If not, it tells the user.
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
