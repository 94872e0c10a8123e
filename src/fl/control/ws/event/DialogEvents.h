/*
 * Carries what the worksheet dialogs and the server tell each other, one small class to a message.
 * Constructors put plain arguments under named keys; conditions, joins, sort columns and the like
 * stay in fields that writeContents puts out, and most classes with such fields read them back in
 * parseContents. An asking event leads to a dialog, the dialog may ask more while it is open, and
 * its Over event brings the result. Every constructor argument has a default, so an event can also
 * be made empty and filled from XML.
 */
#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/control/ws/TableConditions.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/util/ItemList.h"

namespace fl {

class AssetEntry;
class AssetVariable;
class ColumnInfo;
class ColumnRef;

// ---- These ask for a dialog, which the answer opens. Without a name it is for something new.

class EditConditionEvent : public WorksheetEvent, public QuestionEvent
{
    // The first string is the class name on this side, the second the one the server knows. They
    // differ in their package, so a renamed class must not drag the second string along.
    CLASS_NAME(EditConditionEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditConditionEvent",
               "quorvane.report.composition.event.EditConditionEvent")
public:
    explicit EditConditionEvent(const Text& name = {}, const Value& source = {})
    {
        putObject(u"name", name);
        // EditConditionOverEvent puts its source under this same key, so the question and its
        // answer name it alike.
        putObject(u"sourceInfo", source);
    }
};

class EditGroupingEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(EditGroupingEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditGroupingEvent",
               "quorvane.report.composition.event.EditGroupingEvent")
public:
    explicit EditGroupingEvent(const Text& name = {}) { putObject(u"name", name); }
};

// Question and answer both put the table under "tname" here. The sort answer below uses "name" for
// its table instead, so keys can't be copied from one pair to another.
class EditAggregateEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(EditAggregateEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditAggregateEvent",
               "quorvane.report.composition.event.EditAggregateEvent")
public:
    explicit EditAggregateEvent(const Text& table = {}) { putObject(u"tname", table); }
};

// Differs from its neighbours in having more than keyed values: its columns are a field and travel
// through the two overrides.
class EditSortInfoEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(EditSortInfoEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditSortInfoEvent",
               "quorvane.report.composition.event.EditSortInfoEvent")
public:
    explicit EditSortInfoEvent(const Text& table = {}, const List<Ref<ColumnInfo>>& columns = {});

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Holds ColumnRef although the constructor is given ColumnInfo, so the constructor has to turn
    // one into the other. What is written and parsed is this list, not the one passed in.
    List<Ref<ColumnRef>> columns_;
};

class EditVariableEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(EditVariableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditVariableEvent",
               "quorvane.report.composition.event.EditVariableEvent")
public:
    // The key is "variablename" here but plain "name" in EditVariableOverEvent.
    explicit EditVariableEvent(const Text& name = {}) { putObject(u"variablename", name); }
};

class EditSQLQueryEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(EditSQLQueryEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditSQLQueryEvent",
               "quorvane.report.composition.event.EditSQLQueryEvent")
public:
    explicit EditSQLQueryEvent(const Text& name = {}) { putObject(u"queryname", name); }
};

class EditDateRangeEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(EditDateRangeEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditDateRangeEvent",
               "quorvane.report.composition.event.EditDateRangeEvent")
public:
    explicit EditDateRangeEvent(const Text& name = {}) { putObject(u"name", name); }
};

// Marked as a QueryEvent, where the other events of this group are each a QuestionEvent.
class ShowPlanEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(ShowPlanEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ShowPlanEvent",
               "quorvane.report.composition.event.ShowPlanEvent")
public:
    explicit ShowPlanEvent(const Text& table = {}) { putObject(u"tname", table); }
};

// ---- What the dialogs send when they are done.

class EditConditionOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditConditionOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditConditionOverEvent",
               "quorvane.report.composition.event.EditConditionOverEvent")
public:
    explicit EditConditionOverEvent(const Text& name = {}, const Text& newName = {}, const Value& source = {},
                                    const TableConditions& conditions = {})
        : conditions(conditions)
    {
        // The name before and after the dialog. Changing c1 to c2 sends "name" as c1 and "nname"
        // as c2; a new condition has no first name to send.
        putObject(u"name", name);
        putObject(u"nname", newName);
        putObject(u"sourceInfo", source);
    }

    // Held by value, so there is no null to test for, only a list that may have nothing in it. It
    // is a field and not a keyed value, so only the two overrides below carry it over XML.
    TableConditions conditions;

protected:
    // Must put out what parseContents reads. A change to one of the two needs the same change in
    // the other, or the conditions are lost on the way.
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;
};

class EditGroupingOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditGroupingOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditGroupingOverEvent",
               "quorvane.report.composition.event.EditGroupingOverEvent")
public:
    // Five of the six arguments become keyed values. The column is the exception and goes into a
    // field, to be written as contents.
    explicit EditGroupingOverEvent(const Text& name = {}, const Text& newName = {}, const Text& dataType = {},
                                   const Value& source = {}, const Ref<DataRef>& column = {},
                                   const Value& groups = {})
        : column_(column)
    {
        putObject(u"name", name);
        putObject(u"nname", newName);
        putObject(u"groupInfo", groups);
        putObject(u"dataType", dataType);
        putObject(u"sourceInfo", source);
    }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Null unless a column was given, as the constructor's default is an empty reference.
    Ref<DataRef> column_;
};

class EditAggregateOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditAggregateOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditAggregateOverEvent",
               "quorvane.report.composition.event.EditAggregateOverEvent")
public:
    explicit EditAggregateOverEvent(const Text& table = {}, const Value& groups = {})
    {
        putObject(u"tname", table);
        // Spelled with a small i, unlike "groupInfo" in EditGroupingOverEvent. The two are
        // different keys.
        putObject(u"groupinfo", groups);
    }
};

class EditSortInfoOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditSortInfoOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditSortInfoOverEvent",
               "quorvane.report.composition.event.EditSortInfoOverEvent")
public:
    explicit EditSortInfoOverEvent(const Text& table = {}, const Value& sorting = {})
    {
        putObject(u"name", table);
        putObject(u"sortinfo", sorting);
    }

    // Sorting can put every row in another place, so row positions from before the event can't be
    // relied on afterwards.
    bool movesRows() const override { return true; }
};

class EditVariableOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditVariableOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditVariableOverEvent",
               "quorvane.report.composition.event.EditVariableOverEvent")
public:
    explicit EditVariableOverEvent(const Text& name = {}, const Text& newName = {},
                                   const Ref<AssetVariable>& variable = {})
        : variable_(variable)
    {
        putObject(u"name", name);
        putObject(u"nname", newName);
    }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // The variable itself, while "name" and "nname" only say which one was edited and what it is
    // now called. Null by default.
    Ref<AssetVariable> variable_;
};

class EditSQLQueryOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditSQLQueryOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditSQLQueryOverEvent",
               "quorvane.report.composition.event.EditSQLQueryOverEvent")
public:
    // Takes the query both as text and in parts: tables, columns, joins and conditions. The
    // sqlEdited flag is true unless the caller says otherwise, so an event made from just a name
    // and a text counts as edited by hand.
    explicit EditSQLQueryOverEvent(const Text& name = {}, const Text& sql = {}, const Text& dataSource = {},
                                   bool sqlEdited = true, const List<Ref<AssetEntry>>& tables = {},
                                   const Value& columns = {},
                                   const std::optional<std::vector<JoinItem>>& joins = {},
                                   const Ref<ConditionList>& conditions = {})
        : tables_(tables), joins_(joins), conditions_(conditions)
    {
        putObject(u"queryname", name);
        putObject(u"sql", sql);
        putObject(u"dataSource", dataSource);
        putFlag(u"sqlEdited", sqlEdited);
        putObject(u"columns", columns);
    }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    List<Ref<AssetEntry>> tables_;
    // Tells no joins given from a list without joins: std::nullopt is the first, an empty vector
    // the second. An argument written as {} makes std::nullopt, so an empty list must be passed as
    // a vector.
    std::optional<std::vector<JoinItem>> joins_;
    Ref<ConditionList> conditions_;
};

class EditTablePropertyOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditTablePropertyOverEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.EditTablePropertyOverEvent",
               "quorvane.report.composition.event.EditTablePropertyOverEvent")
public:
    explicit EditTablePropertyOverEvent(const Text& newName = {}, const Value& table = {})
    {
        putObject(u"tableInfo", table);
        putObject(u"nname", newName);
    }

    // There is none for a dialog in which nothing was changed.
    bool leavesPoint() const override { return !isKnown; }
    // The opposite of leavesPoint, so exactly one of the two holds at a time. With isKnown false
    // the event leaves a point and can't be repeated; with true it is the other way round.
    bool isRepeatable() const override { return isKnown; }

    // The constructor doesn't take this, so whoever makes the event has to set it before
    // leavesPoint or isRepeatable is asked.
    bool isKnown = false;
};

// Uses the same three keys as GetCSVPreviewEvent, so the options that made a preview can be sent
// unchanged for the import.
class ImportCSVOverEvent : public WorksheetEvent
{
    CLASS_NAME(ImportCSVOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ImportCSVOverEvent",
               "quorvane.report.composition.event.ImportCSVOverEvent")
public:
    explicit ImportCSVOverEvent(const Text& table = {}, const Text& vid = {}, const Value& options = {})
    {
        putObject(u"tableName", table);
        putObject(u"vid", vid);
        putObject(u"CSVInfo", options);
    }

    bool movesRows() const override { return true; }
};

// ---- What the dialogs ask while they are open.

class NameConditionEvent : public WorksheetEvent
{
    CLASS_NAME(NameConditionEvent, WorksheetEvent, "quorvane.fl.control.ws.event.NameConditionEvent",
               "quorvane.report.composition.event.NameConditionEvent")
public:
    explicit NameConditionEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class GetGroupingAttributesEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(GetGroupingAttributesEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.GetGroupingAttributesEvent",
               "quorvane.report.composition.event.GetGroupingAttributesEvent")
public:
    // The key is "source", not the "sourceInfo" of the events that open and close the grouping
    // dialog.
    explicit GetGroupingAttributesEvent(const Value& source = {}) { putObject(u"source", source); }
};

class CheckModelTrapEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(CheckModelTrapEvent, WorksheetEvent, "quorvane.fl.control.ws.event.CheckModelTrapEvent",
               "quorvane.report.composition.event.CheckModelTrapEvent")
public:
    explicit CheckModelTrapEvent(const Text& action = {}, const Text& table = {}, const Value& before = {},
                                 const Value& after = {})
    {
        // The aggregate goes out twice: "oagg" is the one before the change and "agg" the one
        // after it.
        putObject(u"action", action);
        putObject(u"tname", table);
        putObject(u"oagg", before);
        putObject(u"agg", after);
    }

    // Asked while a dialog is already open, so it does not count as loading.
    bool isLoadingEvent() const override { return false; }
};

class GetSQLStringEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(GetSQLStringEvent, WorksheetEvent, "quorvane.fl.control.ws.event.GetSQLStringEvent",
               "quorvane.report.composition.event.GetSQLStringEvent")
public:
    // The parts of a query as EditSQLQueryOverEvent has them, but with tables and columns as keyed
    // values. Only joins and conditions need fields here.
    explicit GetSQLStringEvent(const Text& dataSource = {}, const Ref<ItemList>& tables = {},
                               const Ref<ItemList>& columns = {},
                               const std::optional<std::vector<JoinItem>>& joins = {},
                               const Ref<ConditionList>& conditions = {})
        : joins_(joins), conditions_(conditions)
    {
        putObject(u"dataSource", dataSource);
        putObject(u"tables", tables ? tables : make<ItemList>());
        putObject(u"columns", columns ? columns : make<ItemList>());
    }

protected:
    // There is no parseContents beside it, so this class itself does not read joins_ and
    // conditions_ back from XML.
    void writeContents(Xml element) const override;

private:
    std::optional<std::vector<JoinItem>> joins_;
    Ref<ConditionList> conditions_;
};

class GetCSVInfoEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(GetCSVInfoEvent, WorksheetEvent, "quorvane.fl.control.ws.event.GetCSVInfoEvent",
               "quorvane.report.composition.event.GetCSVInfoEvent")
public:
    explicit GetCSVInfoEvent(const Text& vid = {}, const Text& onlyEncode = {})
    {
        putObject(u"vid", vid);
        // A text and not a flag, although it sounds like one: it goes through putObject, so
        // callers pass words rather than a bool.
        putObject(u"onlyEncode", onlyEncode);
    }
};

class GetCSVPreviewEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(GetCSVPreviewEvent, WorksheetEvent, "quorvane.fl.control.ws.event.GetCSVPreviewEvent",
               "quorvane.report.composition.event.GetCSVPreviewEvent")
public:
    explicit GetCSVPreviewEvent(const Text& table = {}, const Text& vid = {}, const Value& options = {})
    {
        putObject(u"tableName", table);
        putObject(u"vid", vid);
        putObject(u"CSVInfo", options);
    }
};

}  // namespace fl
