/*
 * Carries the requests that join, merge, concatenate and take apart tables of a worksheet. Each
 * constructor stores its arguments under fixed keys, and for most events that is all there is to
 * send. EditJoinTypeOverEvent alone also has fields, which its writeContents and parseContents
 * move to and from XML. The keys differ between events even for the same idea, so check them one
 * event at a time. A join is edited in two steps: EditJoinTypeEvent asks for the dialog and
 * EditJoinTypeOverEvent brings its result.
 */
#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/util/ItemList.h"

namespace fl {

// What combines tables. Where an event takes a list of tables, that stands in place of the single names.

class JoinTableEvent : public WorksheetEvent
{
    CLASS_NAME(JoinTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.JoinTableEvent",
               "quorvane.report.composition.event.JoinTableEvent")
public:
    // Names the two tables and the column on each side. All four keys are put even when an
    // argument was left out.
    explicit JoinTableEvent(const Text& left = {}, const Text& right = {}, const Value& leftColumn = {},
                            const Value& rightColumn = {})
    {
        putObject(u"lname", left);
        putObject(u"rname", right);
        putObject(u"linfo", leftColumn);
        putObject(u"rinfo", rightColumn);
    }
};

class MergejoinTableEvent : public WorksheetEvent
{
    CLASS_NAME(MergejoinTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.MergejoinTableEvent",
               "quorvane.report.composition.event.MergejoinTableEvent")
public:
    explicit MergejoinTableEvent(const Text& source = {}, const Text& destination = {},
                                 const Ref<ItemList>& tables = {})
    {
        // Only the presence of the list is tested. An empty list still takes this branch, and then
        // "src" and "dest" are not put at all, even if names were passed.
        if (tables) {
            putObject(u"assemblies", tables);
        } else {
            putObject(u"src", source);
            putObject(u"dest", destination);
        }
    }
};

class MergeCrossEvent : public WorksheetEvent
{
    CLASS_NAME(MergeCrossEvent, WorksheetEvent, "quorvane.fl.control.ws.event.MergeCrossEvent",
               "quorvane.report.composition.event.MergeCrossEvent")
public:
    // The third name, moved, belongs to the form with single names. Given together with a list of
    // tables it is dropped like the other two.
    explicit MergeCrossEvent(const Text& from = {}, const Text& to = {}, const Text& moved = {},
                             const Ref<ItemList>& tables = {})
    {
        if (tables) {
            putObject(u"assemblies", tables);
        } else {
            putObject(u"from", from);
            putObject(u"to", to);
            putObject(u"moved", moved);
        }
    }
};

class ConcatenateTableEvent : public WorksheetEvent
{
    CLASS_NAME(ConcatenateTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ConcatenateTableEvent",
               "quorvane.report.composition.event.ConcatenateTableEvent")
public:
    explicit ConcatenateTableEvent(const Text& left = {}, const Text& right = {}, double operation = kNaN,
                                   const Ref<ItemList>& tables = {})
    {
        if (tables) {
            putObject(u"assemblies", tables);
        } else {
            putObject(u"left", left);
            putObject(u"right", right);
        }
        // Outside the branches because the operation is needed in both forms. It is a number here,
        // kNaN when the caller gives none.
        putNumber(u"op", operation);
    }
};

class MergeConditionEvent : public WorksheetEvent
{
    CLASS_NAME(MergeConditionEvent, WorksheetEvent, "quorvane.fl.control.ws.event.MergeConditionEvent",
               "quorvane.report.composition.event.MergeConditionEvent")
public:
    // The same "from" and "to" as MergeCrossEvent, but with no form that takes a list.
    explicit MergeConditionEvent(const Text& from = {}, const Text& to = {})
    {
        putObject(u"from", from);
        putObject(u"to", to);
    }
};

// Asks for the dialog that changes a join.
class EditJoinTypeEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(EditJoinTypeEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditJoinTypeEvent",
               "quorvane.report.composition.event.EditJoinTypeEvent")
public:
    explicit EditJoinTypeEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class EditJoinTypeOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditJoinTypeOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditJoinTypeOverEvent",
               "quorvane.report.composition.event.EditJoinTypeOverEvent")
public:
    // The defaults leave both operator lists null. An event made that way and then parsed has
    // lists in both, as parsing makes them anew.
    explicit EditJoinTypeOverEvent(const Value& leftTables = {}, const Value& rightTables = {},
                                   const Text& joinTable = {}, bool editExisting = false,
                                   const Ref<ItemList>& operators = {}, const Ref<ItemList>& before = {})
        : operators_(operators), before_(before)
    {
        // Values rather than single names, so each side of the join may stand for more than one
        // table.
        putObject(u"tables1", leftTables);
        putObject(u"tables2", rightTables);
        putObject(u"joinTable", joinTable);
        putFlag(u"editExisting", editExisting);
    }

protected:
    // Puts out both lists, so that an event handed back for confirmation can be restored by
    // parseContents and sent again.
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    Ref<ItemList> operators_;
    // The operators as they were before the dialog, written as "operatorOld". Kept apart from
    // operators_ so that the receiver can compare the two.
    Ref<ItemList> before_;
};

class EditInnerJoinOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditInnerJoinOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditInnerJoinOverEvent",
               "quorvane.report.composition.event.EditInnerJoinOverEvent")
public:
    explicit EditInnerJoinOverEvent(const Text& left = {}, const Text& right = {},
                                    const Value& operators = {}, const Ref<ItemList>& tables = {})
    {
        if (tables) {
            // The list goes under "names" here and not under "assemblies" as in the merging
            // events. The operators follow in either form.
            putObject(u"names", tables);
        } else {
            putObject(u"lname", left);
            putObject(u"rname", right);
        }
        putObject(u"operator", operators);
    }
};

class EditConcatenationTypeOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditConcatenationTypeOverEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.EditConcatenationTypeOverEvent",
               "quorvane.report.composition.event.EditConcatenationTypeOverEvent")
public:
    explicit EditConcatenationTypeOverEvent(const Text& table = {}, const Text& left = {},
                                            const Text& right = {}, const Value& operation = {},
                                            bool all = false)
    {
        putObject(u"tname", table);
        putObject(u"lname", left);
        putObject(u"rname", right);
        // The operation has the key "operator" and is a Value. ConcatenateTableEvent sends its own
        // as a number under "op", so the two can't share code that reads them.
        putObject(u"operator", operation);
        putFlag(u"all", all);
    }
};

class DeleteJoinConnectorEvent : public WorksheetEvent
{
    CLASS_NAME(DeleteJoinConnectorEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.DeleteJoinConnectorEvent",
               "quorvane.report.composition.event.DeleteJoinConnectorEvent")
public:
    // The sides are "ltable" and "rtable" here, against "lname" and "rname" in the events that
    // edit a join.
    explicit DeleteJoinConnectorEvent(const Text& table = {}, const Text& left = {}, const Text& right = {},
                                      const Value& operation = {})
    {
        putObject(u"tname", table);
        putObject(u"ltable", left);
        putObject(u"rtable", right);
        putObject(u"op", operation);
    }
};

class DeleteSubTableEvent : public WorksheetEvent
{
    CLASS_NAME(DeleteSubTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DeleteSubTableEvent",
               "quorvane.report.composition.event.DeleteSubTableEvent")
public:
    // Needs both names: the table that is built from others, and which of its parts is to go.
    explicit DeleteSubTableEvent(const Text& table = {}, const Text& subtable = {})
    {
        putObject(u"tname", table);
        putObject(u"subtable", subtable);
    }
};

class MoveSubTableEvent : public WorksheetEvent
{
    CLASS_NAME(MoveSubTableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.MoveSubTableEvent",
               "quorvane.report.composition.event.MoveSubTableEvent")
public:
    // Argument names and keys cross over here: the target goes under "table" and the moved one
    // under "from". Moving B in front of A within P sends "table" as A, "from" as B, "parent" as P
    // and "before" as true.
    explicit MoveSubTableEvent(const Text& target = {}, const Text& moved = {}, const Text& parent = {},
                               bool before = false)
    {
        putObject(u"table", target);
        putObject(u"from", moved);
        putObject(u"parent", parent);
        putFlag(u"before", before);
    }
};

}  // namespace fl
