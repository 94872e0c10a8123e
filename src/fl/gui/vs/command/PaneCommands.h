#pragma once

#include "fl/control/Contexts.h"
#include "fl/control/vs/ViewsheetCommand.h"

namespace fl {

class VSAssemblyInfo;

// Commands that reach the views or the dialogs of a pane.

// Sets the infos of the sheet as a whole, and whether it shows annotations and has a form table.
class SetViewsheetInfoCommand : public ViewsheetCommand
{
    CLASS_NAME(SetViewsheetInfoCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetViewsheetInfoCommand",
               "quorvane.analytic.composition.command.SetViewsheetInfoCommand")
public:
    void execute(VSContext& sheet) override;
};

// Adds or replaces an object. In a designer, the object may also be selected, or its binding edited.
class AddVSObjectCommand : public ViewsheetCommand
{
    CLASS_NAME(AddVSObjectCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.AddVSObjectCommand",
               "quorvane.analytic.composition.command.AddVSObjectCommand")
public:
    void execute(VSContext& sheet) override;
};

// Shows an object, and the objects inside it, as a data tip.
class ShowDataTipCommand : public ViewsheetCommand
{
    CLASS_NAME(ShowDataTipCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.ShowDataTipCommand",
               "quorvane.analytic.composition.command.ShowDataTipCommand")
public:
    void execute(VSContext& sheet) override;

protected:
    bool parseContents(const Xml& element) override;

private:
    Ref<VSAssemblyInfo> info_;
    Ref<ValueList> children_;
};

class ChangeLockCommand : public ViewsheetCommand
{
    CLASS_NAME(ChangeLockCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.ChangeLockCommand",
               "quorvane.analytic.composition.command.ChangeLockCommand")
public:
    void execute(VSContext& sheet) override;
};

class SetLayerIndexCommand : public ViewsheetCommand
{
    CLASS_NAME(SetLayerIndexCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetLayerIndexCommand",
               "quorvane.analytic.composition.command.SetLayerIndexCommand")
public:
    void execute(VSContext& sheet) override;
};

// Opens the dialog for the highlights of an object or a cell.
class HighlightCommand : public ViewsheetCommand
{
    CLASS_NAME(HighlightCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.HighlightCommand",
               "quorvane.analytic.composition.command.HighlightCommand")
public:
    void execute(VSContext& sheet) override;
};

// Gives the address of an exported file. Only an `ExportedFile` handles it, so that a server can't open
// anything by itself. It also exists for worksheets.
class ExportVSCommand : public GridCommand, public DataCommand
{
    CLASS_NAME(ExportVSCommand, GridCommand, "quorvane.fl.control.vs.command.ExportVSCommand",
               "quorvane.analytic.composition.command.ExportVSCommand")
public:
    Value getData() const override;
};

// Waits for the answer to an `ExportVSEvent`, and hands the address of the file to the host of the program,
// once.
class ExportedFile : public Object, public WSObserver
{
    CLASS_NAME(ExportedFile, Object, "quorvane.fl.control.vs.command.ExportedFile")
public:
    // `purpose` says what the file is for: "export" or "previewPrintLayout".
    explicit ExportedFile(const Text& purpose) : purpose_(purpose) {}
    void notify(const Text& name, const Value& body) override;

private:
    // Empty once the file has arrived.
    Text purpose_;
};

}  // namespace fl
