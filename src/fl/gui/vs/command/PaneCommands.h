#pragma once

#include "fl/control/Contexts.h"
#include "fl/control/vs/ViewsheetCommand.h"

namespace fl {

class VSAssemblyInfo;

// Commands that reach the views or the dialogs of a pane.

// Brings the infos of the sheet as a whole, and whether it shows annotations and has a form table.
class SetViewsheetInfoCommand : public ViewsheetCommand
{
    CLASS_NAME(SetViewsheetInfoCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetViewsheetInfoCommand",
               "quorvane.analytic.composition.command.SetViewsheetInfoCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

// Adds or replaces a view. A designer may be told to select it, or to edit its binding.
class AddVSObjectCommand : public ViewsheetCommand
{
    CLASS_NAME(AddVSObjectCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.AddVSObjectCommand",
               "quorvane.analytic.composition.command.AddVSObjectCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

// Brings the object that a data tip shows, and those inside it.
class ShowDataTipCommand : public ViewsheetCommand
{
    CLASS_NAME(ShowDataTipCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.ShowDataTipCommand",
               "quorvane.analytic.composition.command.ShowDataTipCommand")
public:
    using ViewsheetCommand::execute;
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
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

class SetLayerIndexCommand : public ViewsheetCommand
{
    CLASS_NAME(SetLayerIndexCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetLayerIndexCommand",
               "quorvane.analytic.composition.command.SetLayerIndexCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

// Opens the dialog for the highlights of an object or a cell.
class HighlightCommand : public ViewsheetCommand
{
    CLASS_NAME(HighlightCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.HighlightCommand",
               "quorvane.analytic.composition.command.HighlightCommand")
public:
    using ViewsheetCommand::execute;
    void execute(VSContext& sheet) override;
};

// Brings the address of an exported file. Only an `ExportedFile` does something with it, so that a server
// opens nothing unasked. It may come for a worksheet too.
class ExportVSCommand : public GridCommand, public DataCommand
{
    CLASS_NAME(ExportVSCommand, GridCommand, "quorvane.fl.control.vs.command.ExportVSCommand",
               "quorvane.analytic.composition.command.ExportVSCommand")
public:
    Value getData() const override;
};

// Waits for the file of an `ExportVSEvent`, and hands its address to what surrounds the program, once.
class ExportedFile : public Object, public WSObserver
{
    CLASS_NAME(ExportedFile, Object, "quorvane.fl.control.vs.command.ExportedFile")
public:
    // `purpose` says what becomes of the file: "export" or "previewPrintLayout".
    explicit ExportedFile(const Text& purpose) : purpose_(purpose) {}
    void notify(const Text& name, const Value& body) override;

private:
    // None once the file has come.
    Text purpose_;
};

}  // namespace fl
