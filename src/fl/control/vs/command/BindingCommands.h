#pragma once

#include "fl/control/vs/ViewsheetCommand.h"
#include "fl/control/vs/command/CommandData.h"

namespace fl {

// Answers to what a designer asks about its data.

// A context that shows a tree of what objects can be bound to.
class ComponentTreeHost
{
public:
    // `refs` are the data refs of the columns that can't be used now.
    virtual void setGrayedOutFields(const Ref<ValueList>& refs) = 0;

protected:
    ~ComponentTreeHost() = default;
};

// The tree of the sheet's worksheet, and its grey fields. One with a "name" is for the editor of that object
// alone.
class SetWSTreeModelCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(SetWSTreeModelCommand, AssetCommand, "quorvane.fl.control.vs.command.SetWSTreeModelCommand",
               "quorvane.analytic.composition.command.SetWSTreeModelCommand")
public:
    void execute(AnalyzerContext& context) override;
    Value getData() const override { return listOfKeys(*this, {u"model", u"gfields"}); }

protected:
    bool parseContents(const Xml& element) override;
    bool parseContents2(ByteReader& bytes) override;
};

class SetVSTreeGrayFieldsCommand : public ViewsheetCommand
{
    CLASS_NAME(SetVSTreeGrayFieldsCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.SetVSTreeGrayFieldsCommand",
               "quorvane.analytic.composition.command.SetVSTreeGrayFieldsCommand")
public:
    void execute(VSContext& sheet) override;
};

// An `AssetTreeModel`, whose worksheets at the top are folders.
class GetVSTreeModelCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(GetVSTreeModelCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.GetVSTreeModelCommand",
               "quorvane.analytic.composition.command.GetVSTreeModelCommand")
public:
    Value getData() const override;
};

// Its data is a list of two: the dimensions and the measures, each a list of refs.
class GetCrosstabTreeModelCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(GetCrosstabTreeModelCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.GetCrosstabTreeModelCommand",
               "quorvane.analytic.composition.command.GetCrosstabTreeModelCommand")
public:
    Value getData() const override { return listOf<Value>({dimensions_, measures_}); }

    explicit GetCrosstabTreeModelCommand(const Ref<ValueList>& dimensions = {},
                                         const Ref<ValueList>& measures = {})
        : dimensions_(dimensions), measures_(measures)
    {}

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    Ref<ValueList> dimensions_;
    Ref<ValueList> measures_;
};

class GetImageTreeModelCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetImageTreeModelCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetImageTreeModelCommand",
               "quorvane.analytic.composition.command.GetImageTreeModelCommand")
public:
    Value getData() const override { return getObject(u"model"); }
};

class RefreshRepositoryTreeCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(RefreshRepositoryTreeCommand, AssetCommand,
               "quorvane.fl.control.vs.command.RefreshRepositoryTreeCommand",
               "quorvane.analytic.composition.command.RefreshRepositoryTreeCommand")
public:
    Value getData() const override { return getObject(u"entries"); }
};

// A `ColumnSelection`; where the server says whether the data changed, a list of it and that flag.
class GetColumnSelectionCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetColumnSelectionCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetColumnSelectionCommand",
               "quorvane.analytic.composition.command.GetColumnSelectionCommand")
public:
    Value getData() const override;
};

class GetColumnsCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetColumnsCommand, AssetCommand, "quorvane.fl.control.vs.command.GetColumnsCommand",
               "quorvane.analytic.composition.command.GetColumnsCommand")
public:
    Value getData() const override { return getObject(u"columns"); }
};

class GetTablesCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetTablesCommand, AssetCommand, "quorvane.fl.control.vs.command.GetTablesCommand",
               "quorvane.analytic.composition.command.GetTablesCommand")
public:
    Value getData() const override { return getObject(u"tables"); }
};

class GetOutputTablesCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetOutputTablesCommand, AssetCommand, "quorvane.fl.control.vs.command.GetOutputTablesCommand",
               "quorvane.analytic.composition.command.GetOutputTablesCommand")
public:
    Value getData() const override { return getObject(u"tables"); }
};

class GetTableStyleCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetTableStyleCommand, AssetCommand, "quorvane.fl.control.vs.command.GetTableStyleCommand",
               "quorvane.analytic.composition.command.GetTableStyleCommand")
public:
    Value getData() const override { return getObject(u"styles"); }
};

class GetXEmbeddedTableCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetXEmbeddedTableCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetXEmbeddedTableCommand",
               "quorvane.analytic.composition.command.GetXEmbeddedTableCommand")
public:
    Value getData() const override { return getObject(u"xembeddedtable"); }
};

class GetRowSelectionCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetRowSelectionCommand, AssetCommand, "quorvane.fl.control.vs.command.GetRowSelectionCommand",
               "quorvane.analytic.composition.command.GetRowSelectionCommand")
public:
    Value getData() const override { return getObject(u"rows"); }
};

class BrowseDimensionDataCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(BrowseDimensionDataCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.BrowseDimensionDataCommand",
               "quorvane.analytic.composition.command.BrowseDimensionDataCommand")
public:
    Value getData() const override { return getObject(u"values"); }
};

// A list of `AssetNamedGroupInfo`.
class GetPredefinedNamedGroupCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(GetPredefinedNamedGroupCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.GetPredefinedNamedGroupCommand",
               "quorvane.analytic.composition.command.GetPredefinedNamedGroupCommand")
public:
    Value getData() const override { return groups_; }

protected:
    bool parseContents(const Xml& element) override;

private:
    Ref<ValueList> groups_ = make<ValueList>();
};

class RefreshAggregateInfoCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(RefreshAggregateInfoCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.RefreshAggregateInfoCommand",
               "quorvane.analytic.composition.command.RefreshAggregateInfoCommand")
public:
    Value getData() const override;
};

// A `SimpleMap` from the name of an object to the text of what depends on it.
class GetDependingVSAssemblyCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetDependingVSAssemblyCommand, AssetCommand,
               "quorvane.fl.control.vs.command.GetDependingVSAssemblyCommand",
               "quorvane.analytic.composition.command.GetDependingVSAssemblyCommand")
public:
    Value getData() const override;
};

class GetVSScriptableCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(GetVSScriptableCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.GetVSScriptableCommand",
               "quorvane.analytic.composition.command.GetVSScriptableCommand")
public:
    Value getData() const override { return getText(u"data"); }
};

class CheckVSScriptCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(CheckVSScriptCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.CheckVSScriptCommand",
               "quorvane.analytic.composition.command.CheckVSScriptCommand")
public:
    Value getData() const override { return recordOf({{u"checkScript", getText(u"data")}}); }
};

class PresenterCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(PresenterCommand, ViewsheetCommand, "quorvane.fl.control.vs.command.PresenterCommand",
               "quorvane.analytic.composition.command.PresenterCommand")
public:
    Value getData() const override { return getObject(u"result"); }
};

// A record of infos by the names of the toolbox's elements.
class LoadInfoDictionaryCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(LoadInfoDictionaryCommand, AssetCommand,
               "quorvane.fl.control.vs.command.LoadInfoDictionaryCommand",
               "quorvane.analytic.composition.command.LoadInfoDictionaryCommand")
public:
    Value getData() const override { return map.copy(); }
};

class GetComponentCommand : public AssetCommand, public DataCommand
{
    CLASS_NAME(GetComponentCommand, AssetCommand, "quorvane.fl.control.vs.command.GetComponentCommand",
               "quorvane.analytic.composition.command.GetComponentCommand")
public:
    Value getData() const override { return getText(u"data"); }
};

class CheckRowColGroupCommand : public ViewsheetCommand, public DataCommand
{
    CLASS_NAME(CheckRowColGroupCommand, ViewsheetCommand,
               "quorvane.fl.control.vs.command.CheckRowColGroupCommand",
               "quorvane.analytic.composition.command.CheckRowColGroupCommand")
public:
    Value getData() const override
    {
        return listOf<Value>({getText(u"hasRowGroup"), getText(u"hasColGroup")});
    }
};

}  // namespace fl
