/*
 * Declares the commands that make a worksheet show an editor or a query plan. Data moves from the
 * message through parseContents into the private fields, and from there, together with named
 * values of the base command, through execute to WSContext. Classes without fields need no parsing
 * of their own. Fields that are created with the object are emptied and refilled on parsing, while
 * the others are replaced and may be null.
 */
#pragma once

#include "fl/control/ws/TableConditions.h"
#include "fl/control/ws/WorksheetCommand.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class AggregateInfo;
class AssetVariable;
class ColumnRef;
class ColumnSelection;

// Each of these opens a dialog of the worksheet, and brings what the dialog is to edit.

class EditVariableCommand : public WorksheetCommand
{
    CLASS_NAME(EditVariableCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditVariableCommand",
               "quorvane.report.composition.command.EditVariableCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Null when the message names no existing variable to edit; the dialog is opened all the same.
    Ref<AssetVariable> variable_;
};

// Hands over the info object of a table directly, not inside a record.
class EditTablePropertyCommand : public WorksheetCommand
{
    CLASS_NAME(EditTablePropertyCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.EditTablePropertyCommand",
               "quorvane.report.composition.command.EditTablePropertyCommand")
public:
    void execute(WSContext& sheet) override;
};

class EditSQLQueryCommand : public WorksheetCommand
{
    CLASS_NAME(EditSQLQueryCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditSQLQueryCommand",
               "quorvane.report.composition.command.EditSQLQueryCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    bool parseContents(const Xml& element) override;

private:
    // The contents of its elements, by the names that the dialog uses.
    Record parts_;
};

// Needs the table's name and the column info, which go to the sheet as two arguments.
class EditExpressionCommand : public WorksheetCommand
{
    CLASS_NAME(EditExpressionCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.EditExpressionCommand",
               "quorvane.report.composition.command.EditExpressionCommand")
public:
    void execute(WSContext& sheet) override;
};

// Brings both sides of a choice: the columns on offer and those already selected, with the sort
// info and the aliases.
class EditSortInfoCommand : public WorksheetCommand
{
    CLASS_NAME(EditSortInfoCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditSortInfoCommand",
               "quorvane.report.composition.command.EditSortInfoCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Both lists may be null, and a null list is not written. They are read from elements with the
    // names "availableColumns" and "selectedColumns".
    List<Ref<ColumnRef>> available_;
    List<Ref<ColumnRef>> selected_;
    // Exists from construction on, since reading and writing dereference it without a check.
    Ref<SimpleMap> aliases_ = make<SimpleMap>();
};

// Its map of groups is nested, with a list inside each entry, so it writes and reads that part by
// hand; the aliases use the same format as in EditSortInfoCommand.
class EditAggregateCommand : public WorksheetCommand
{
    CLASS_NAME(EditAggregateCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditAggregateCommand",
               "quorvane.report.composition.command.EditAggregateCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // For each column the names of its groups.
    Ref<SimpleMap> groups_ = make<SimpleMap>();
    // Must not be null, for the same reason as the map above: parsing clears and fills it in
    // place.
    Ref<SimpleMap> aliases_ = make<SimpleMap>();
};

// Opens one of two dialogs or none, depending on what kind of range the column refers to.
class EditRangeColumnCommand : public WorksheetCommand
{
    CLASS_NAME(EditRangeColumnCommand, WorksheetCommand,
               "quorvane.fl.control.ws.command.EditRangeColumnCommand",
               "quorvane.report.composition.command.EditRangeColumnCommand")
public:
    void execute(WSContext& sheet) override;
};

// Passes name and condition on unchanged, in a record.
class EditDateRangeCommand : public WorksheetCommand
{
    CLASS_NAME(EditDateRangeCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditDateRangeCommand",
               "quorvane.report.composition.command.EditDateRangeCommand")
public:
    void execute(WSContext& sheet) override;
};

// Describes a grouping through named values and two fields, one for the available columns and one
// for the grouped column.
class EditGroupingCommand : public WorksheetCommand
{
    CLASS_NAME(EditGroupingCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditGroupingCommand",
               "quorvane.report.composition.command.EditGroupingCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Kept in the element "dataRefs"; null means that the element is not written.
    List<Ref<ColumnRef>> columns_;
    // Kept in "theDataRef", apart from the list.
    Ref<ColumnRef> grouped_;
};

// Combines pairs of tables, from a named value, with their operators, from child elements. It
// opens nothing if the pairs or the table name are missing.
class EditJoinTypeCommand : public WorksheetCommand
{
    CLASS_NAME(EditJoinTypeCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditJoinTypeCommand",
               "quorvane.report.composition.command.EditJoinTypeCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    bool parseContents(const Xml& element) override;

private:
    // A list of operators for each join.
    Ref<ValueList> operators_ = make<ValueList>();
};

// Shows a plan rather than editing anything; it needs a table name and the root object of the
// plan.
class ShowPlanCommand : public WorksheetCommand
{
    CLASS_NAME(ShowPlanCommand, WorksheetCommand, "quorvane.fl.control.ws.command.ShowPlanCommand",
               "quorvane.report.composition.command.ShowPlanCommand")
public:
    void execute(WSContext& sheet) override;
};

// Serves two dialogs with the same data. The presence of "tableName" selects between them.
class EditConditionCommand : public WorksheetCommand
{
    CLASS_NAME(EditConditionCommand, WorksheetCommand, "quorvane.fl.control.ws.command.EditConditionCommand",
               "quorvane.report.composition.command.EditConditionCommand")
public:
    void execute(WSContext& sheet) override;

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    Ref<ColumnSelection> selection_;
    // Held by value, so it is there without parsing; it reads and writes its own elements and
    // supplies "preconds", "postconds" and "topns" of the record.
    TableConditions conditions_;
    // Travels as "ginfo", both in the message and in the record for the dialog.
    Ref<AggregateInfo> groups_;
};

}  // namespace fl
