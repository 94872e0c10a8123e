/*
 * Declares the dialogs that make a sheet or save one. Those for a new sheet implement an interface
 * through which the opener reads the choice after a change is sent. Those that save derive from
 * SaveDialog, which leaves the building of the event to them. Both the source of a new viewsheet
 * and the target folder of a save are picked with EntryForm.
 */
#pragma once

#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/gui/designer/file/FileActions.h"
#include "sample/host/dialogs/Form.h"

namespace fl {
class TextInput2;
}

// Making a sheet, and saving it under a name.
namespace host {

class NewWorksheetDialog : public Form, public fl::WorksheetTypeChoice
{
    CLASS_NAME(NewWorksheetDialog, Form, "quorvane.sample.NewWorksheetDialog")

public:
    // Gives -1 once the control is gone.
    int getWorksheetType() const override;

protected:
    void fill() override;
    void accept() override;

private:
    platform::Weak<fl::ComboBox2> kind_;
};

// A form with a choice among entries of the repository.
class EntryForm : public Form
{
    CLASS_NAME(EntryForm, Form, "quorvane.sample.EntryForm")

protected:
    void addEntryChoice(const Text& label, fl::AnalyzerContext& context, bool (*test)(const fl::AssetEntry&));
    // None until the server has answered.
    Ref<fl::AssetEntry> chosenEntry() const;

private:
    platform::Weak<fl::ComboBox2> choice_;
    // Matches the items of choice_ index by index, so the two must be changed together.
    Entries entries_;
};

class NewViewsheetDialog : public EntryForm, public fl::AssetEntryChooser
{
    CLASS_NAME(NewViewsheetDialog, EntryForm, "quorvane.sample.NewViewsheetDialog")

public:
    // None until an entry is chosen, and accept sends no change before that.
    Ref<fl::AssetEntry> getAssetEntry() const override;

protected:
    void fill() override;
    void accept() override;
};

class SaveDialog : public EntryForm
{
    CLASS_NAME(SaveDialog, EntryForm, "quorvane.sample.SaveDialog")

protected:
    // To be called from fill: without it accept finds no sheet and does nothing.
    void addNameAndFolder(fl::GridContext& sheet, bool (*isFolder)(const fl::AssetEntry&));
    // The name comes trimmed and checked, and the folder holds an AssetEntry.
    virtual Ref<fl::AssetEvent> saveEvent(fl::GridContext& sheet, const Text& name,
                                          const Value& folder) const = 0;
    void accept() override;

private:
    // Weak, so an open dialog does not keep a closed sheet alive.
    platform::Weak<platform::Object> sheet_;
    platform::Weak<fl::TextInput2> name_;
};

class SaveWorksheetDialog : public SaveDialog
{
    CLASS_NAME(SaveWorksheetDialog, SaveDialog, "quorvane.sample.SaveWorksheetDialog")

protected:
    void fill() override;
    Ref<fl::AssetEvent> saveEvent(fl::GridContext& sheet, const Text& name,
                                  const Value& folder) const override;
};

class SaveViewsheetDialog : public SaveDialog
{
    CLASS_NAME(SaveViewsheetDialog, SaveDialog, "quorvane.sample.SaveViewsheetDialog")

protected:
    void fill() override;
    Ref<fl::AssetEvent> saveEvent(fl::GridContext& sheet, const Text& name,
                                  const Value& folder) const override;
};

}  // namespace host
