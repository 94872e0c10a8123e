#pragma once

#include "fl/control/vs/ViewsheetCommand.h"
#include "fl/control/vs/command/CommandData.h"

namespace fl {

// "refresh" is "force" where views are to fetch their data again, and "false" where a chart need not.
class RefreshVSObjectCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshVSObjectCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshVSObjectCommand",
               "quorvane.analytic.composition.command.RefreshVSObjectCommand")
public:
    void execute(VSContext& sheet) override;
};

class RemoveVSObjectCommand : public ViewsheetCommand
{
    CLASS_NAME(RemoveVSObjectCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RemoveVSObjectCommand",
               "quorvane.analytic.composition.command.RemoveVSObjectCommand")
public:
    void execute(VSContext& sheet) override;
};

class RenameVSObjectCommand : public ViewsheetCommand
{
    CLASS_NAME(RenameVSObjectCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RenameVSObjectCommand",
               "quorvane.analytic.composition.command.RenameVSObjectCommand")
public:
    void execute(VSContext& sheet) override;
};

// `PendingCommand`: an object waits for its data. `CancelledCommand`: the server has stopped making it.
class PendingCommand : public ViewsheetCommand
{
    CLASS_NAME(PendingCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.PendingCommand",
               "quorvane.analytic.composition.command.PendingCommand")
public:
    void execute(VSContext& sheet) override;
};

class CancelledCommand : public ViewsheetCommand
{
    CLASS_NAME(CancelledCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.CancelledCommand",
               "quorvane.analytic.composition.command.CancelledCommand")
public:
    void execute(VSContext& sheet) override;
};

// Where a table is to stay scrolled to when its next rows come.
class ResetDataIndexCommand : public ViewsheetCommand
{
    CLASS_NAME(ResetDataIndexCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.ResetDataIndexCommand",
               "quorvane.analytic.composition.command.ResetDataIndexCommand")
public:
    void execute(VSContext& sheet) override;
};

// Its data is a list of "changed", which is "dataNoChanged" when nothing would be lost, and of "action",
// "value" and "selected" as the event had them.
class CheckFormDataCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(CheckFormDataCommand, AssetCommand, "quorvane.fl.control.vs.command.CheckFormDataCommand",
               "quorvane.analytic.composition.command.CheckFormDataCommand")
public:
    Value getData() const override
    {
        return listOfKeys(*this, {u"changed", u"action", u"value", u"selected"});
    }
};

// Is nothing but a `SelectionList`: the next values of a long list.
class GetSelectionMoreCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetSelectionMoreCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetSelectionMoreCommand",
               "quorvane.analytic.composition.command.GetSelectionMoreCommand")
public:
    Value getData() const override { return values_; }

    bool parseXML(const Xml& element) override;
    bool parseData(ByteReader& bytes) override;

private:
    Value values_;
};

// Two `ItemList`s: the places of tree nodes, and those nodes with their children.
class GetSelectionNodesCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetSelectionNodesCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetSelectionNodesCommand",
               "quorvane.analytic.composition.command.GetSelectionNodesCommand")
public:
    Value getData() const override { return recordOfKeys(*this, {u"paths", u"nodes"}); }
};

class AddAnnotationCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(AddAnnotationCommand, AssetCommand, "quorvane.fl.control.vs.command.AddAnnotationCommand",
               "quorvane.analytic.composition.command.AddAnnotationCommand")
public:
    Value getData() const override { return getObject(u"annoName"); }
};

// Its data is a list of two: the entries that a link may lead to, and the fields, as refs or texts.
class SetHyperLinkInfoCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetHyperLinkInfoCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetHyperLinkInfoCommand",
               "quorvane.analytic.composition.command.SetHyperLinkInfoCommand")
public:
    Value getData() const override { return listOf<Value>({reports_, fields_}); }

protected:
    bool parseContents(const Xml& element) override;

private:
    Ref<ValueList> reports_ = make<ValueList>();
    Ref<ValueList> fields_ = make<ValueList>();
};

// Its data is a list of one: the names of the parameters.
class GetReportParametersCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(GetReportParametersCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.GetReportParametersCommand",
               "quorvane.analytic.composition.command.GetReportParametersCommand")
public:
    Value getData() const override { return listOf<Value>({paras_}); }

protected:
    bool parseContents(const Xml& element) override;

private:
    Ref<ValueList> paras_ = make<ValueList>();
};

}  // namespace fl
