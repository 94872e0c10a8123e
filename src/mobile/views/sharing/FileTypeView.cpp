/*
 * Lets the user pick an export format, and passes the choice between two screens as the number
 * `fileType`. A form with a format row opens the chooser with its present type, and the chooser
 * marks a row and hands back the type in its data. The form then puts that into its own data,
 * where `fileType` and the row's text find it.
 */
#include "mobile/views/sharing/FileTypeView.h"

#include "fl/ContextManager.h"
#include "fl/data/vs/FileFormatInfo.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/util/MobileTool.h"

namespace mobile {

using fl::FileFormatInfo;

void FileTypeView::build()
{
    leadBack(u"Back");
    const auto allowed = pane()->getVSExportTypes().view().split(u',');
    std::vector<Ref<StyleLabel>> rows;
    // The display name is both the row's label and what the sheet's comma-separated list must
    // contain as a whole item.
    for (const int type : {FileFormatInfo::EXPORT_TYPE_EXCEL, FileFormatInfo::EXPORT_TYPE_POWERPOINT,
                           FileFormatInfo::EXPORT_TYPE_PDF}) {
        const Text name = MobileTool::getFileTypeDisplay(type);
        if (!allowed.contains(name.view()))
            continue;
        rows.push_back(choiceRow(name, [this, type] { mark(type); }));
        items_.emplace_back(type, rows.back());
    }
    addSection({}, rows);
    mark(platform::toInt32(data()->get(u"fileType").number()));
}

void FileTypeView::mark(int chosen)
{
    // `result` reads the type from the data, so it must change together with the marks. A type
    // without a row marks none.
    data()->put(u"fileType", chosen);
    for (const auto& [type, row] : items_)
        row->setSelected(type == chosen);
}

Value FileTypeView::result() const
{
    return recordOf({{u"fileType", data()->get(u"fileType")}});
}

Ref<StyleLabel> FileFormView::formatRow()
{
    if (const Value type = chosen(u"fileType"))
        data()->put(u"fileType", type);
    else if (!data()->has(u"fileType"))
        data()->put(u"fileType", MobileTool::getDefalutFileType(pane()->getVSExportTypes()));
    formatChooseBtn_ = linkRow(u"Format", [this] { chooseFormat(); });
    return formatChooseBtn_;
}

void FileFormView::chooseFormat()
{
    choose(FileTypeView::kClass, recordOf({{u"fileType", fileType()}}));
}

int FileFormView::fileType() const
{
    return platform::toInt32(data()->get(u"fileType").number());
}

List<Text> FileFormView::getIDs() const
{
    return keys({MobileTool::getFileTypeDisplay(fileType())}, FormView::getIDs());
}

// `formatRow` must have run before this, as it makes the row whose value is set here.
void FileFormView::localize()
{
    FormView::localize();
    formatChooseBtn_->setValue(fl::ContextManager::getString(MobileTool::getFileTypeDisplay(fileType())));
}

}  // namespace mobile
