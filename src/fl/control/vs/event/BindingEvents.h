/*
 * Events that ask for the trees, columns and tables a sheet can be bound to, and events that
 * change calculated fields, aggregates and table columns. A constructor stores its arguments under
 * text keys with putObject, putFlag and putNumber, and those keys are what the receiver has to
 * look up, so a renamed key must change on both sides. The requests for trees, columns and tables
 * also derive from QueryEvent; the events that modify fields do not. Where isUserEvent is
 * overridden here, isDataEvent is too, and both give false; a class without an override takes the
 * answer of its base.
 */
#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

namespace fl {

// Naming these types is enough here because they are used only through Ref. Code that calls their
// members needs the full headers, as BindingEvents.cpp does.
class AggregateInfo;
class RepositoryEntry;
class SourceInfo;

// What a designer's objects can be bound to, and changes of the fields behind them.

// Asks for the tree of the worksheet that the sheet is bound to.
class SetWSTreeModelEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(SetWSTreeModelEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SetWSTreeModelEvent",
               "quorvane.analytic.composition.event.SetWSTreeModelEvent")
public:
    // Takes no arguments: the one value it puts, `layoutMode`, is read from ContextManager at
    // construction.
    explicit SetWSTreeModelEvent();
};

// Puts no values of its own, so its class name is the whole request. It leaves isUserEvent to the
// base, unlike GetVSTreeModelEvent.
class GetVSTreeGrayFieldsEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetVSTreeGrayFieldsEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetVSTreeGrayFieldsEvent",
               "quorvane.analytic.composition.event.GetVSTreeGrayFieldsEvent")
public:
    bool isDataEvent() const override { return false; }
};

class GetVSTreeModelEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetVSTreeModelEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetVSTreeModelEvent",
               "quorvane.analytic.composition.event.GetVSTreeModelEvent")
public:
    // By default only `showDimensions` is true. GetVSTreeModelEvent(true) sends `showMeasures` and
    // `showDimensions` as true and `onlyCube` as false, and leaves out `prefix` and `source`
    // because the source is null. The source parameter stands between the flags, so it must be
    // passed to reach `showDimensions`.
    explicit GetVSTreeModelEvent(bool showMeasures = false, const Ref<SourceInfo>& source = {},
                                 bool showDimensions = true, bool onlyCube = false);

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

class GetCrosstabTreeModelEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetCrosstabTreeModelEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetCrosstabTreeModelEvent",
               "quorvane.analytic.composition.event.GetCrosstabTreeModelEvent")
public:
    // The source is stored whole under `sourceInfo`, where GetVSTreeModelEvent takes a SourceInfo
    // apart into `prefix` and `source`. The receiver therefore cannot read both requests in the
    // same way.
    explicit GetCrosstabTreeModelEvent(const Text& objectID = {}, const Value& sourceInfo = {},
                                       bool includeCalc = false)
    {
        putObject(u"objectID", objectID);
        putObject(u"sourceInfo", sourceInfo);
        putFlag(u"includeCalc", includeCalc);
    }

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Also a BinaryEvent, like SetWSTreeModelEvent. Neither of the two overrides isUserEvent or
// isDataEvent.
class RefreshTableTreeEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(RefreshTableTreeEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.RefreshTableTreeEvent",
               "quorvane.analytic.composition.event.RefreshTableTreeEvent")
public:
    explicit RefreshTableTreeEvent(const Text& name = {}) { putObject(u"name", name); }
};

// Puts no keys of its own; only the class name and the two overrides set it apart.
class GetImageTreeModelEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetImageTreeModelEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetImageTreeModelEvent",
               "quorvane.analytic.composition.event.GetImageTreeModelEvent")
public:
    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Carries a list of entries beside its keyed values. The list is a plain field and not a key,
// which is why this class has to write and parse it itself.
class RefreshRepositoryTreeEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(RefreshRepositoryTreeEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.RefreshRepositoryTreeEvent",
               "quorvane.analytic.composition.event.RefreshRepositoryTreeEvent")
public:
    // `selector` is a double so that NaN can stand for none, which an integer could not do. The
    // constructor also adds a `SingleMode` flag that no argument controls.
    explicit RefreshRepositoryTreeEvent(const List<Ref<RepositoryEntry>>& entries = {},
                                        double selector = kNaN, const Text& detailType = u"",
                                        const Text& permission = {});

    // May be set after construction, as it is read only when the event is written. A null list
    // writes no node; parsing replaces whatever is here.
    List<Ref<RepositoryEntry>> entries;

protected:
    // These two must stay a pair: a part added to one needs its counterpart in the other.
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

class GetColumnSelectionEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetColumnSelectionEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetColumnSelectionEvent",
               "quorvane.analytic.composition.event.GetColumnSelectionEvent")
public:
    // The flags are plain bools, so swapped ones still compile. GetColumnSelectionEvent(t, false,
    // true) sets `includeCalc` alone. `assembly` stands between `includeAggregate` and
    // `excludeAggregateCalc`, so the last flag cannot be given without it.
    explicit GetColumnSelectionEvent(const Text& table = {}, bool measureOnly = false,
                                     bool includeCalc = false, bool includeAggregate = false,
                                     const Text& assembly = {}, bool excludeAggregateCalc = false)
    {
        // The table goes through textOf, while `assembly` below is put just as it was passed.
        putObject(u"table", textOf(table));
        putFlag(u"measureOnly", measureOnly);
        putFlag(u"includeCalc", includeCalc);
        putFlag(u"includeAggregate", includeAggregate);
        putFlag(u"excludeAggregateCalc", excludeAggregateCalc);
        putObject(u"assembly", assembly);
    }

    bool isDataEvent() const override { return false; }
};

// Has no constructor of its own, so it takes neither a table nor flags; GetColumnSelectionEvent is
// the request that does.
class GetColumnsEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetColumnsEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetColumnsEvent",
               "quorvane.analytic.composition.event.GetColumnsEvent")
public:
    bool isDataEvent() const override { return false; }
};

class GetTablesEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetTablesEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetTablesEvent",
               "quorvane.analytic.composition.event.GetTablesEvent")
public:
    // The second flag is sent under the shorter key `onlyvars`. GetTablesEvent(false, true) sends
    // `embedded` as false and `onlyvars` as true.
    explicit GetTablesEvent(bool embedded = false, bool onlyVariables = false)
    {
        putFlag(u"embedded", embedded);
        putFlag(u"onlyvars", onlyVariables);
    }

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Takes no flags, unlike GetTablesEvent; the class name is what tells the two requests apart.
class GetOutputTablesEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetOutputTablesEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetOutputTablesEvent",
               "quorvane.analytic.composition.event.GetOutputTablesEvent")
public:
    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Puts no keys of its own, and answers both questions below as GetOutputTablesEvent does.
class GetTableStyleEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetTableStyleEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetTableStyleEvent",
               "quorvane.analytic.composition.event.GetTableStyleEvent")
public:
    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

class GetXEmbeddedTableEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetXEmbeddedTableEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetXEmbeddedTableEvent",
               "quorvane.analytic.composition.event.GetXEmbeddedTableEvent")
public:
    // Both arguments are texts, so swapping them compiles; the table comes first.
    explicit GetXEmbeddedTableEvent(const Text& table = {}, const Text& column = {})
    {
        putObject(u"table", table);
        putObject(u"column", column);
    }

    bool isUserEvent() const override { return false; }
    bool isDataEvent() const override { return false; }
};

// Sends the same two keys as GetXEmbeddedTableEvent, but leaves isUserEvent to the base, so the
// two are not interchangeable.
class GetRowSelectionEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetRowSelectionEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetRowSelectionEvent",
               "quorvane.analytic.composition.event.GetRowSelectionEvent")
public:
    explicit GetRowSelectionEvent(const Text& table = {}, const Text& column = {})
    {
        putObject(u"table", table);
        putObject(u"column", column);
    }

    bool isDataEvent() const override { return false; }
};

// Leaves isDataEvent to the base, unlike GetRowSelectionEvent. The dimension travels under the
// short key `dim`.
class BrowseDimensionDataEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(BrowseDimensionDataEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.BrowseDimensionDataEvent",
               "quorvane.analytic.composition.event.BrowseDimensionDataEvent")
public:
    explicit BrowseDimensionDataEvent(const Text& assembly = {}, const Value& dimension = {})
    {
        putObject(u"assembly", assembly);
        putObject(u"dim", dimension);
    }
};

// `kind` is "true" for a dimension, "false" for a measure, or none.
class ModifyCalculateFieldEvent : public ViewsheetEvent
{
    CLASS_NAME(ModifyCalculateFieldEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.ModifyCalculateFieldEvent",
               "quorvane.analytic.composition.event.ModifyCalculateFieldEvent")
public:
    // `remove` and `create` are independent and `create` starts as true, so
    // ModifyCalculateFieldEvent(t, f, true) goes out with both flags set; pass false as the fourth
    // argument to send a removal alone. `checkTrap` is false unless the caller asks for it.
    explicit ModifyCalculateFieldEvent(const Text& table = {}, const Value& field = {}, bool remove = false,
                                       bool create = true, const Text& refName = {},
                                       const Text& assemblyName = {}, bool checkTrap = false,
                                       const Text& kind = {})
    {
        putObject(u"tname", table);
        putObject(u"cref", field);
        putFlag(u"remove", remove);
        putFlag(u"create", create);
        putFlag(u"checkTrap", checkTrap);
        // Text and not a flag, since there are three states to tell apart: dimension, measure and
        // none.
        putObject(u"dimtype", textOf(kind));
        putObject(u"refname", refName);
        putObject(u"assemblyName", assemblyName);
    }

    // The key has to be the one that the constructor puts. The table under `tname` is not reported
    // as changed.
    std::vector<Text> changedObjects() const override { return namesUnder({u"assemblyName"}); }
};

class ModifyAggregateFieldEvent : public ViewsheetEvent
{
    CLASS_NAME(ModifyAggregateFieldEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.ModifyAggregateFieldEvent",
               "quorvane.analytic.composition.event.ModifyAggregateFieldEvent")
public:
    // The new field comes before the old one. Both are of type Value, so swapped arguments compile
    // and would send the old field as `nref` and the new one as `oref`.
    explicit ModifyAggregateFieldEvent(const Text& table = {}, const Value& after = {},
                                       const Value& before = {}, const Text& assembly = {})
    {
        putObject(u"tname", table);
        putObject(u"nref", after);
        putObject(u"oref", before);
        putObject(u"assembly", assembly);
    }

    // The key is `assembly` here, not `assemblyName` as in ModifyCalculateFieldEvent; each
    // override follows its own constructor.
    std::vector<Text> changedObjects() const override { return namesUnder({u"assembly"}); }
};

class CreateExpressionMeasureEvent : public ViewsheetEvent
{
    CLASS_NAME(CreateExpressionMeasureEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.CreateExpressionMeasureEvent",
               "quorvane.analytic.composition.event.CreateExpressionMeasureEvent")
public:
    // `ainfo` is put whatever the aggregates hold, whereas ConvertTableRefEvent leaves the key out
    // for empty ones.
    explicit CreateExpressionMeasureEvent(const Text& name = {}, const Value& aggregates = {})
    {
        putObject(u"name", name);
        putObject(u"ainfo", aggregates);
    }

    // States outright that no object changes, and so replaces the answer of the base class.
    std::vector<Text> changedObjects() const override { return {}; }
};

class ConvertTableRefEvent : public ViewsheetEvent
{
    CLASS_NAME(ConvertTableRefEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.ConvertTableRefEvent",
               "quorvane.analytic.composition.event.ConvertTableRefEvent")
public:
    // Values for the `type` argument of the constructor, sent as `convertType`. They are part of
    // what the receiver reads, so they must keep their numbers.
    static constexpr int TO_MEASURE = 1;
    static constexpr int TO_DIMENSION = 2;

    // `type` is a double so that its default, NaN, can mean that no type is sent. The int
    // constants convert exactly: TO_DIMENSION arrives as 2.0.
    explicit ConvertTableRefEvent(const Text& name = {}, double type = kNaN, const Text& refName = {},
                                  const Value& source = {}, const Ref<AggregateInfo>& aggregates = {});
};

class DeleteUploadedImageEvent : public ViewsheetEvent
{
    CLASS_NAME(DeleteUploadedImageEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.DeleteUploadedImageEvent",
               "quorvane.analytic.composition.event.DeleteUploadedImageEvent")
public:
    explicit DeleteUploadedImageEvent(const Text& name = {}) { putObject(u"name", textOf(name)); }

    // An empty list, as for CreateExpressionMeasureEvent: deleting an image names no changed
    // object.
    std::vector<Text> changedObjects() const override { return {}; }
};

class GetVSScriptableEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(GetVSScriptableEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.GetVSScriptableEvent",
               "quorvane.analytic.composition.event.GetVSScriptableEvent")
public:
    // Three texts come in a row and only their order tells them apart: the assembly, the
    // viewsheet, then the table, which is sent as `tname`.
    explicit GetVSScriptableEvent(const Text& assemblyName = {}, const Text& vsName = {},
                                  const Text& table = {}, bool isCondition = false)
    {
        putObject(u"assemblyName", assemblyName);
        putObject(u"vsName", vsName);
        putObject(u"tname", table);
        putFlag(u"isCondition", isCondition);
    }

    bool isDataEvent() const override { return false; }
};

// Carries the text of the script itself and the assembly's name. Unlike GetVSScriptableEvent, it
// leaves isDataEvent to the base.
class CheckVSScriptEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(CheckVSScriptEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CheckVSScriptEvent",
               "quorvane.analytic.composition.event.CheckVSScriptEvent")
public:
    explicit CheckVSScriptEvent(const Text& script = {}, const Text& assemblyName = {})
    {
        putObject(u"script", script);
        putObject(u"assemblyName", assemblyName);
    }
};

// Not a QueryEvent, although it overrides isDataEvent as many of the queries above do. `op` is
// passed on unchecked.
class PresenterEvent : public ViewsheetEvent
{
    CLASS_NAME(PresenterEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.PresenterEvent",
               "quorvane.analytic.composition.event.PresenterEvent")
public:
    explicit PresenterEvent(const Text& op = {}) { putObject(u"op", op); }

    bool isDataEvent() const override { return false; }
};

}  // namespace fl
