#pragma once

#include "fl/control/AssetCommand.h"
#include "fl/control/ws/WorksheetCommand.h"

namespace fl {

class AssemblyTreeModel;
class AssetTreeModel;

// Whether a tree of what a sheet holds is that of the sheet in front. Any other sheet asks again when it
// comes to the front.
bool isForFront(const AnalyzerContext& context, const AssetCommand& tree);

// Brings the repository's tree, and may name an entry to select.
class RefreshTreeCommand : public AssetCommand
{
    CLASS_NAME(RefreshTreeCommand, AssetCommand, "quorvane.fl.control.ws.command.RefreshTreeCommand",
               "quorvane.report.composition.command.RefreshTreeCommand")
public:
    void execute(AnalyzerContext& context) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;

    Ref<AssetTreeModel> model_;
};

// Brings the same tree to whoever asked for it.
class RefreshTreeCommand2 : public RefreshTreeCommand, public DataCommand
{
    CLASS_NAME(RefreshTreeCommand2, RefreshTreeCommand, "quorvane.fl.control.ws.command.RefreshTreeCommand2",
               "quorvane.report.composition.command.RefreshTreeCommand2")
public:
    void execute(AnalyzerContext& context) override {}
    Value getData() const override;
};

class SearchTreeCommand : public AssetCommand
{
    CLASS_NAME(SearchTreeCommand, AssetCommand, "quorvane.fl.control.ws.command.SearchTreeCommand",
               "quorvane.report.composition.command.SearchTreeCommand")
public:
    void execute(AnalyzerContext& context) override;
};

// Brings the tables of a worksheet.
class RefreshAssemblyTreeCommand : public AssetCommand
{
    CLASS_NAME(RefreshAssemblyTreeCommand, AssetCommand,
               "quorvane.fl.control.ws.command.RefreshAssemblyTreeCommand",
               "quorvane.report.composition.command.RefreshAssemblyTreeCommand")
public:
    void execute(AnalyzerContext& context) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    Ref<AssemblyTreeModel> model_;
};

class PropertyCommand : public AssetCommand
{
    CLASS_NAME(PropertyCommand, AssetCommand, "quorvane.fl.control.ws.command.PropertyCommand",
               "quorvane.report.composition.command.PropertyCommand")
public:
    Value getPropertyName() const { return getObject(u"key"); }
    Value getPropertyValue() const { return getObject(u"value"); }
};

// The distinct values of a column.
class BrowseDataCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(BrowseDataCommand, WorksheetCommand, "quorvane.fl.control.ws.command.BrowseDataCommand",
               "quorvane.report.composition.command.BrowseDataCommand")
public:
    // An `ItemList`.
    Value getData() const override;
};

// The columns of a table.
class GetTableColumnsCommand : public WorksheetCommand, public DataCommand
{
    CLASS_NAME(GetTableColumnsCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.GetTableColumnsCommand",
               "quorvane.report.composition.command.GetTableColumnsCommand")
public:
    // A record with `tableEntry` and `columns`, a list.
    Value getData() const override;
};

// Asks for the values of a worksheet's variables.
class CollectVariablesCommand : public WorksheetCommand
{
    CLASS_NAME(CollectVariablesCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.CollectVariablesCommand",
               "quorvane.report.composition.command.CollectVariablesCommand")
public:
    using WorksheetCommand::execute;
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Each is a `VariableInfo`.
    Ref<ValueList> infos_;
};

// Asks for the parameters of a data source, without which an event can't go on.
class CollectConnectionVariablesCommand : public AssetCommand
{
    CLASS_NAME(CollectConnectionVariablesCommand, AssetCommand,
               "quorvane.fl.control.ws.command.CollectConnectionVariablesCommand",
               "quorvane.report.composition.command.CollectConnectionVariablesCommand")
public:
    void execute(AnalyzerContext& context) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;

private:
    // Each is a `VariableInfo`.
    Ref<ValueList> infos_;
};

}  // namespace fl
