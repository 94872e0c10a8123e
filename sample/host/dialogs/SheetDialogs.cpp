/*
 * Makes new worksheets and viewsheets and saves open ones under a name and folder. The two dialogs
 * for new sheets post nothing: they send a change from their frame, and the listener reads the
 * choice through WorksheetTypeChoice or AssetEntryChooser. The save dialogs share SaveDialog,
 * which checks the name and the target and then lets the subclass build the event. Choices among
 * repository entries are filled when findEntries answers, so until then nothing is chosen and
 * accept does nothing.
 */
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/designer/shell/WorksheetWizardContext.h"
#include "fl/gui/designer/tree/AssetTree.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/Texts.h"
#include "fl/widget/list/ComboBox2.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/RemoteWindow.h"
#include "sample/host/Host.h"
#include "sample/host/dialogs/Dialogs.h"
#include "sample/host/dialogs/Form.h"

namespace host {

using namespace fl;
using platform::Weak;

namespace {

// The first kind of worksheet that is offered. The one before it would run a query written by the user, which
// the sample server refuses.
constexpr int kFirstKind = WorksheetTypeChoice::UPLOADED_FILE;

// The labels in fill must follow the order of the kinds from kFirstKind on, since the kind is the
// index plus kFirstKind: "Upload File" is index 0, and so UPLOADED_FILE.
class NewWorksheetDialog : public Form, public WorksheetTypeChoice
{
    CLASS_NAME(NewWorksheetDialog, Form, "quorvane.sample.NewWorksheetDialog")

    int getWorksheetType() const override { return kind_ ? kind_->selectedIndex() + kFirstKind : -1; }

    void fill() override { kind_ = addChoice(u"Start with", {u"Upload File", u"Blank Worksheet"}); }
    void accept() override
    {
        // Sent before closing, while the control can still be read by getWorksheetType.
        frame().send(platform::on::change);
        closed();
    }

    Weak<ComboBox2> kind_;
};

// A form with a choice among entries of the repository.
class EntryForm : public Form
{
    CLASS_NAME(EntryForm, Form, "quorvane.sample.EntryForm")

protected:
    // Shows an empty choice at once and fills it when the entries that pass the test arrive. The
    // test is a plain function pointer, so a lambda given here can't capture anything.
    void addEntryChoice(const Text& label, AnalyzerContext& context, bool (*test)(const AssetEntry&))
    {
        // Entries from an earlier filling must not be matched with the new, still empty choice.
        entries_.clear();
        choice_ = addChoice(label, {});
        findEntries(context, test, [this](const Entries& entries) {
            // The labels are added in the order of the entries, because chosenEntry uses the
            // selected index to look into entries_.
            entries_ = entries;
            const auto labels = make<ValueList>();
            for (const Ref<AssetEntry>& entry : entries)
                labels->add(entry->isRoot() ? entry->getDescription() : entry->getPath());
            // The answer can come after the control has gone.
            if (choice_)
                choice_->setItems(labels);
        });
    }
    // The chosen entry; none until the server has answered.
    Ref<AssetEntry> chosenEntry() const
    {
        // The cast turns -1, for no control or no selection, into the largest size_t, so one
        // comparison covers that case as well as an empty list.
        const auto place = std::size_t(choice_ ? choice_->selectedIndex() : -1);
        return place < entries_.size() ? entries_[place] : nullptr;
    }

private:
    Weak<ComboBox2> choice_;
    Entries entries_;
};

class NewViewsheetDialog : public EntryForm, public AssetEntryChooser
{
    CLASS_NAME(NewViewsheetDialog, EntryForm, "quorvane.sample.NewViewsheetDialog")

    Ref<AssetEntry> getAssetEntry() const override { return chosenEntry(); }

    void fill() override
    {
        // The opener has to set "context", which is used without a check.
        addEntryChoice(u"Data", *property(u"context").object<AnalyzerContext>(), [](const AssetEntry& entry) {
            return entry.isWorksheet() || entry.isPhysicalTable();
        });
    }
    void accept() override
    {
        if (!chosenEntry())
            return;
        frame().send(platform::on::change);
        closed();
    }
};

// The common part of saving. A subclass calls addNameAndFolder from fill and builds its event in
// saveEvent; accept calls that once the checks have passed.
class SaveDialog : public EntryForm
{
    CLASS_NAME(SaveDialog, EntryForm, "quorvane.sample.SaveDialog")

protected:
    void addNameAndFolder(GridContext& sheet, bool (*isFolder)(const AssetEntry&))
    {
        // GridContext is an interface, so the object behind it is what can be held weakly. accept
        // casts it back and does nothing if the sheet has closed meanwhile.
        sheet_ = dynamic_cast<Object*>(&sheet);
        name_ = addRow<TextInput2>(u"Name");
        const AssetEntry& entry = *sheet.getEntry();
        // The alias comes first, as the name that users see.
        name_->setText(entry.getAlias().isFilled() ? entry.getAlias() : entry.getName());
        addEntryChoice(u"Folder", *sheet.getAnalyzerContext(), isFolder);
    }
    virtual Ref<AssetEvent> saveEvent(GridContext& sheet, const Text& name, const Value& folder) const = 0;
    void accept() override
    {
        auto* sheet = as<GridContext>(sheet_.get());
        if (!sheet || !name_ || !chosenEntry())
            return;
        const Text name = Tool::trimString(name_->text());
        if (!AlertManager::isValidIdentifier(name, false, true, true, AlertManager::SHEET_NAME))
            return;
        const AssetEntry& folder = *chosenEntry();
        // The entry as it would be after saving, made to compare with the open sheets. "Q1" in the
        // folder "Sales" gives the path "Sales/Q1"; in the root it is "Q1" alone.
        const auto place =
            make<AssetEntry>(folder.getScope(), sheet->getEntry()->getType(),
                             folder.isRoot() ? name : folder.getPath() + u"/" + name, folder.getUser());
        // Saving a sheet over itself is allowed. Another sheet that is open in a tab may not be
        // overwritten beneath it.
        if (!place->equals(sheet->getEntry()) && sheet->getAnalyzerContext()->isAssetTreeOpened(place))
            return AlertManager::alert(u"A sheet that is open can't be replaced.");
        post(saveEvent(*sheet, name, chosenEntry()), *sheet);
    }

private:
    Weak<platform::Object> sheet_;
    Weak<TextInput2> name_;
};

class SaveWorksheetDialog : public SaveDialog
{
    CLASS_NAME(SaveWorksheetDialog, SaveDialog, "quorvane.sample.SaveWorksheetDialog")

    void fill() override
    {
        // Without a sheet no rows are added, and accept then stops at its first check.
        if (const IRef<WSContext> sheet{property(u"sheet").object()}) {
            addNameAndFolder(*sheet, [](const AssetEntry& entry) {
                return entry.getType() == AssetEntry::FOLDER && entry.getScope() != AssetEntry::QUERY_SCOPE;
            });
        }
    }
    Ref<AssetEvent> saveEvent(GridContext& sheet, const Text& name, const Value& folder) const override
    {
        // In the wizard the host must know where the worksheet will be, so it is told while the
        // event is being built, before it is posted. This needs the running AppHost to be a Host;
        // otherwise the cast throws.
        if (as<WorksheetWizardContext>(sheet.getAnalyzerContext())) {
            const Text above = folder.object<AssetEntry>()->getPath();
            dynamic_cast<Host&>(AppHost::get())
                .setWizardsWorksheet(make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::WORKSHEET,
                                                      above == u"/" ? name : above + u"/" + name));
        }
        return make<SaveWorksheetEvent>(name, folder, property(u"closeWS").flag(), property(u"openWS").flag(),
                                        false, refreshOfTree(*sheet.getAnalyzerContext()));
    }
};

class SaveViewsheetDialog : public SaveDialog
{
    CLASS_NAME(SaveViewsheetDialog, SaveDialog, "quorvane.sample.SaveViewsheetDialog")

    void fill() override
    {
        addNameAndFolder(*property(u"__context__").object<EVPane>(),
                         [](const AssetEntry& entry) { return entry.isRepositoryFolder(); });
    }
    Ref<AssetEvent> saveEvent(GridContext& sheet, const Text& name, const Value& folder) const override
    {
        const auto save = make<SaveViewsheetEvent>(name, folder, property(u"_closevs_").flag(),
                                                   property(u"_openvs_").flag(), nullptr,
                                                   refreshOfTree(*sheet.getAnalyzerContext()));
        // The layout is not an argument of the event and has to be added to it by name.
        save->putObject(u"layoutInfo", EVPane::of(&sheet)->getLayoutInfo());
        return save;
    }
};

}  // namespace

void addSheetDialogs()
{
    // Worksheet dialogs are registered under the composer's prefix and viewsheet dialogs under the
    // designer's. A key with the wrong prefix would not be found.
    DialogModules::add(kComposerDialogs + u"NewWorksheetDialog", NewWorksheetDialog::kClass);
    DialogModules::add(kComposerDialogs + u"SaveWorksheetDialog", SaveWorksheetDialog::kClass);
    DialogModules::add(kDesignerDialogs + u"NewViewsheetDialog", NewViewsheetDialog::kClass);
    DialogModules::add(kDesignerDialogs + u"SaveViewsheetDialog", SaveViewsheetDialog::kClass);
}

}  // namespace host
