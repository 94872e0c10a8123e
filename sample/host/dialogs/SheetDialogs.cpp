#include "sample/host/dialogs/SheetDialogs.h"

#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/gui/designer/shell/WorksheetWizardContext.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Texts.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "sample/host/Host.h"

namespace host {

using namespace fl;

namespace {

// The sample server runs no query that somebody writes, so the kind before it isn't offered.
constexpr int kFirstKind = WorksheetTypeChoice::UPLOADED_FILE;

}  // namespace

int NewWorksheetDialog::getWorksheetType() const
{
    return kind_ ? kind_->selectedIndex() + kFirstKind : -1;
}

void NewWorksheetDialog::fill()
{
    kind_ = addChoice(u"Start with", {u"Upload File", u"Blank Worksheet"});
}

void NewWorksheetDialog::accept()
{
    frame().send(platform::on::change);
    closed();
}

void EntryForm::addEntryChoice(const Text& label, AnalyzerContext& context, bool (*test)(const AssetEntry&))
{
    entries_.clear();
    choice_ = addChoice(label, {});
    findEntries(context, test, [this](const Entries& entries) {
        entries_ = entries;
        const auto labels = make<ValueList>();
        for (const Ref<AssetEntry>& entry : entries)
            labels->add(entry->isRoot() ? entry->getDescription() : entry->getPath());
        if (choice_)
            choice_->setItems(labels);
    });
}

Ref<AssetEntry> EntryForm::chosenEntry() const
{
    const auto place = std::size_t(choice_ ? choice_->selectedIndex() : -1);
    return place < entries_.size() ? entries_[place] : nullptr;
}

Ref<AssetEntry> NewViewsheetDialog::getAssetEntry() const
{
    return chosenEntry();
}

void NewViewsheetDialog::fill()
{
    addEntryChoice(u"Data", *property(u"context").object<AnalyzerContext>(),
                   [](const AssetEntry& entry) { return entry.isWorksheet() || entry.isPhysicalTable(); });
}

void NewViewsheetDialog::accept()
{
    if (!chosenEntry())
        return;
    frame().send(platform::on::change);
    closed();
}

void SaveDialog::addNameAndFolder(GridContext& sheet, bool (*isFolder)(const AssetEntry&))
{
    sheet_ = dynamic_cast<Object*>(&sheet);
    name_ = addRow<TextInput2>(u"Name");
    name_->setText(sheet.getEntry()->getName());
    addEntryChoice(u"Folder", *sheet.getAnalyzerContext(), isFolder);
}

void SaveDialog::accept()
{
    auto* sheet = as<GridContext>(sheet_.get());
    if (!sheet || !name_ || !chosenEntry())
        return;
    const Text name = Tool::trimString(name_->text());
    if (AlertManager::isValidIdentifier(name, false, true, true, AlertManager::SHEET_NAME))
        sheet->fireAssetEvent(saveEvent(*sheet, name, chosenEntry()), this);
}

void SaveWorksheetDialog::fill()
{
    if (const IRef<WSContext> sheet = property(u"context").object<AnalyzerContext>()->getCurrentWSContext()) {
        addNameAndFolder(*sheet, [](const AssetEntry& entry) {
            return entry.getType() == AssetEntry::FOLDER && entry.getScope() != AssetEntry::QUERY_SCOPE;
        });
    }
}

Ref<AssetEvent> SaveWorksheetDialog::saveEvent(GridContext& sheet, const Text& name,
                                               const Value& folder) const
{
    if (as<WorksheetWizardContext>(sheet.getAnalyzerContext())) {
        const Text above = folder.object<AssetEntry>()->getPath();
        dynamic_cast<Host&>(AppHost::get())
            .setWizardsWorksheet(make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::WORKSHEET,
                                                  above == u"/" ? name : above + u"/" + name));
    }
    return make<SaveWorksheetEvent>(name, folder, property(u"closeWS").flag(), property(u"openWS").flag(),
                                    false, refreshOfTree(*sheet.getAnalyzerContext()));
}

void SaveViewsheetDialog::fill()
{
    addNameAndFolder(*property(u"__context__").object<EVPane>(),
                     [](const AssetEntry& entry) { return entry.isRepositoryFolder(); });
}

Ref<AssetEvent> SaveViewsheetDialog::saveEvent(GridContext& sheet, const Text& name,
                                               const Value& folder) const
{
    const auto save =
        make<SaveViewsheetEvent>(name, folder, property(u"_closevs_").flag(), property(u"_openvs_").flag(),
                                 nullptr, refreshOfTree(*sheet.getAnalyzerContext()));
    save->putObject(u"layoutInfo", EVPane::of(&sheet)->getLayoutInfo());
    return save;
}

}  // namespace host
