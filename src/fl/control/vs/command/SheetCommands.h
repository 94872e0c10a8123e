#pragma once

#include "fl/control/vs/ViewsheetCommand.h"

namespace fl {

// With an "entry" that sheet opens in its place.
class CloseViewsheetCommand : public ViewsheetCommand
{
    CLASS_NAME(CloseViewsheetCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.CloseViewsheetCommand",
               "quorvane.analytic.composition.command.CloseViewsheetCommand")
public:
    void execute(VSContext& sheet) override;
};

class SetLayoutInfoCommand : public ViewsheetCommand
{
    CLASS_NAME(SetLayoutInfoCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetLayoutInfoCommand",
               "quorvane.analytic.composition.command.SetLayoutInfoCommand")
public:
    void execute(VSContext& sheet) override;
};

// Tells the sheet in which this one is embedded the ids of its children.
class SetVSEmbedCommand : public ViewsheetCommand
{
    CLASS_NAME(SetVSEmbedCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetVSEmbedCommand",
               "quorvane.analytic.composition.command.SetVSEmbedCommand")
public:
    void execute(VSContext& sheet) override;
};

// Warns, once for a sheet, that its queries missed the materialised views.
class CheckNotHitMVCommand : public AssetCommand
{
    CLASS_NAME(CheckNotHitMVCommand, AssetCommand, "quorvane.fl.control.vs.command.CheckNotHitMVCommand",
               "quorvane.analytic.composition.command.CheckNotHitMVCommand")
public:
    void execute(AnalyzerContext& context) override;
};

// Tells whether edits in forms still wait to be written back.
class GetWritebackPendingCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(GetWritebackPendingCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.GetWritebackPendingCommand",
               "quorvane.analytic.composition.command.GetWritebackPendingCommand")
public:
    Value getData() const override { return getFlag(u"Value"); }
};

class RefreshVSDateRangeCommand : public ViewsheetCommand
{
    CLASS_NAME(RefreshVSDateRangeCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshVSDateRangeCommand",
               "quorvane.analytic.composition.command.RefreshVSDateRangeCommand")
public:
    void execute(VSContext& sheet) override;
};

class ResizeDetailPaneCommand : public ViewsheetCommand
{
    CLASS_NAME(ResizeDetailPaneCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.ResizeDetailPaneCommand",
               "quorvane.analytic.composition.command.ResizeDetailPaneCommand")
public:
    void execute(VSContext& sheet) override;
};

class ResizeVSGridCommand : public ViewsheetCommand
{
    CLASS_NAME(ResizeVSGridCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.ResizeVSGridCommand",
               "quorvane.analytic.composition.command.ResizeVSGridCommand")
public:
    void execute(VSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    Ref<ValueList> nodes_;
};

// Its data is a record of `devices`, a list of `DeviceInfo`, and the flag `readOnly`.
class SetDevicesCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(SetDevicesCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.SetDevicesCommand",
               "quorvane.analytic.composition.command.SetDevicesCommand")
public:
    Value getData() const override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    Ref<ValueList> devices_ = make<ValueList>();
};

class SimpleVSCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(SimpleVSCommand, AssetCommand, "quorvane.fl.control.vs.command.SimpleVSCommand",
               "quorvane.analytic.composition.command.SimpleVSCommand")
public:
    Value getData() const override { return getObject(u"data"); }
};

// Asks for the values of variables, but for those that the sheet doesn't want asked.
class CollectParametersCommand : public ViewsheetCommand
{
    CLASS_NAME(CollectParametersCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.CollectParametersCommand",
               "quorvane.analytic.composition.command.CollectParametersCommand")
public:
    void execute(VSContext& sheet) override;

    const Ref<ValueList>& getInfos() const { return infos_; }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Each is a `VariableInfo`.
    Ref<ValueList> infos_ = make<ValueList>();
};

// Asks for the parameters of a data source. Its data is the list of their aliases.
class CollectConnectionParamsCommand : public CollectParametersCommand, public DataCommand
{
    CLASS_NAME(CollectConnectionParamsCommand, CollectParametersCommand,
               "quorvane.fl.control.vs.command.CollectConnectionParamsCommand",
               "quorvane.analytic.composition.command.CollectConnectionParamsCommand")
public:
    void execute(VSContext& sheet) override;
    Value getData() const override;
};

}  // namespace fl
