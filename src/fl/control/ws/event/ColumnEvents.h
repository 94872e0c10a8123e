/*
 * Packs changes to a table's columns and cells into events that name the table and what is to
 * change in it. Single facts become keyed values in the constructor. The events that take several
 * columns or entries keep them in a member and override writeContents and parseContents to carry
 * them as child elements. The table goes under `name` in InsertColumnsEvent, InsertDataEvent and
 * DeleteDataEvent, and under `tname` in the others. Some events also override movesRows or
 * isDataEvent, so a new event needs a decision on both.
 */
#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/util/Geometry.h"

namespace fl {

class AssetEntry;
class ColumnInfoItemList;

// What changes the columns of a worksheet's table, and the cells of one that holds its data itself.

class InsertColumnsEvent : public WorksheetEvent
{
    CLASS_NAME(InsertColumnsEvent, WorksheetEvent, "quorvane.fl.control.ws.event.InsertColumnsEvent",
               "quorvane.report.composition.event.InsertColumnsEvent")
public:
    // `index` is NaN unless given, so a place left open differs from a real index such as 0.
    explicit InsertColumnsEvent(const Text& table = {}, const List<Ref<AssetEntry>>& entries = {},
                                double index = kNaN)
        : entries_(entries)
    {
        putObject(u"name", table);
        putNumber(u"index", index);
    }

    // True although the event is about columns. The events that delete, reorder or drag columns
    // give the same answer.
    bool movesRows() const override { return true; }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Written under `list` if it isn't null, and replaced as a whole when the event is parsed.
    List<Ref<AssetEntry>> entries_;
};

class DeleteColumnEvent : public WorksheetEvent
{
    CLASS_NAME(DeleteColumnEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DeleteColumnEvent",
               "quorvane.report.composition.event.DeleteColumnEvent")
public:
    // The columns are passed as full column infos, not as names, and go out in a child element.
    // Just the table is a keyed value.
    explicit DeleteColumnEvent(const Text& table = {}, const Ref<ColumnInfoItemList>& columns = {})
        : columns_(columns)
    {
        putObject(u"tname", table);
    }

    bool movesRows() const override { return true; }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    Ref<ColumnInfoItemList> columns_;
};

class RenameColumnEvent : public WorksheetEvent
{
    CLASS_NAME(RenameColumnEvent, WorksheetEvent, "quorvane.fl.control.ws.event.RenameColumnEvent",
               "quorvane.report.composition.event.RenameColumnEvent")
public:
    // The column's key is `cinfo` here. Resizing and changing the type use `info`, and the
    // expression and range events use `column`, so the key has to be matched to the event.
    explicit RenameColumnEvent(const Text& table = {}, const Value& column = {}, const Text& alias = {})
    {
        putObject(u"tname", table);
        putObject(u"cinfo", column);
        putObject(u"alias", alias);
    }
};

// The width is in columns of the grid.
class ResizeColumnEvent : public WorksheetEvent
{
    CLASS_NAME(ResizeColumnEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ResizeColumnEvent",
               "quorvane.report.composition.event.ResizeColumnEvent")
public:
    // NaN stands for a width that wasn't given, which keeps it apart from a width of 0.
    explicit ResizeColumnEvent(const Text& table = {}, const Value& column = {}, double width = kNaN)
    {
        putObject(u"tname", table);
        putObject(u"info", column);
        putNumber(u"width", width);
    }
};

class SetColumnIndexEvent : public WorksheetEvent
{
    CLASS_NAME(SetColumnIndexEvent, WorksheetEvent, "quorvane.fl.control.ws.event.SetColumnIndexEvent",
               "quorvane.report.composition.event.SetColumnIndexEvent")
public:
    // `oindex` is where the column stands and `index` where it goes: a move from 4 to 1 is sent as
    // `oindex` 4 and `index` 1.
    explicit SetColumnIndexEvent(const Text& table = {}, double from = kNaN, double to = kNaN)
    {
        putObject(u"tname", table);
        putNumber(u"oindex", from);
        putNumber(u"index", to);
    }

    bool movesRows() const override { return true; }
};

// Drops columns on a free cell. The server makes a new table of them.
class DragColumnsEvent : public WorksheetEvent
{
    CLASS_NAME(DragColumnsEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DragColumnsEvent",
               "quorvane.report.composition.event.DragColumnsEvent")
public:
    // `tname` is the table the columns are taken from. `x` and `y` are a cell of the worksheet's
    // grid, whereas in EditTableDataOverEvent they are a cell inside the table.
    explicit DragColumnsEvent(const Text& table = {}, const Ref<ColumnInfoItemList>& columns = {},
                              const Position& cell = {})
        : columns_(columns)
    {
        putObject(u"tname", table);
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
    }

    bool movesRows() const override { return true; }

protected:
    void writeContents(Xml element) const override;
    bool parseContents(const Xml& element) override;

private:
    // Null after parsing if `cinfos` has no child element.
    Ref<ColumnInfoItemList> columns_;
};

class NewExpressionEvent : public WorksheetEvent
{
    CLASS_NAME(NewExpressionEvent, WorksheetEvent, "quorvane.fl.control.ws.event.NewExpressionEvent",
               "quorvane.report.composition.event.NewExpressionEvent")
public:
    // `name` is the name of the expression here. In InsertColumnsEvent the same key holds the
    // table.
    explicit NewExpressionEvent(const Text& table = {}, const Text& name = {})
    {
        putObject(u"tname", table);
        putObject(u"name", name);
    }
};

// It carries the table alone and is a QueryEvent too, unlike the events that create or edit an
// expression.
class ShowExpressionEvent : public WorksheetEvent, public QueryEvent
{
    CLASS_NAME(ShowExpressionEvent, WorksheetEvent, "quorvane.fl.control.ws.event.ShowExpressionEvent",
               "quorvane.report.composition.event.ShowExpressionEvent")
public:
    explicit ShowExpressionEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class EditExpressionOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditExpressionOverEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.EditExpressionOverEvent",
               "quorvane.report.composition.event.EditExpressionOverEvent")
public:
    // There is no separate value for the expression's text: the event holds the table and the
    // column value and nothing else.
    explicit EditExpressionOverEvent(const Text& table = {}, const Value& column = {})
    {
        putObject(u"tname", table);
        putObject(u"column", column);
    }
};

// Its one value is that of ShowExpressionEvent, but it is a QuestionEvent and not a QueryEvent, so
// the two aren't interchangeable.
class CheckMergeableEvent : public WorksheetEvent, public QuestionEvent
{
    CLASS_NAME(CheckMergeableEvent, WorksheetEvent, "quorvane.fl.control.ws.event.CheckMergeableEvent",
               "quorvane.report.composition.event.CheckMergeableEvent")
public:
    explicit CheckMergeableEvent(const Text& table = {}) { putObject(u"tname", table); }
};

class NewValueRangeEvent : public WorksheetEvent
{
    CLASS_NAME(NewValueRangeEvent, WorksheetEvent, "quorvane.fl.control.ws.event.NewValueRangeEvent",
               "quorvane.report.composition.event.NewValueRangeEvent")
public:
    // Three keys are needed because the new name, the table and the column are separate facts:
    // `name` is never the table here.
    explicit NewValueRangeEvent(const Text& table = {}, const Text& name = {}, const Value& column = {})
    {
        putObject(u"tname", table);
        putObject(u"name", name);
        putObject(u"column", column);
    }
};

class EditTableDataOptionEvent : public WorksheetEvent
{
    CLASS_NAME(EditTableDataOptionEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.EditTableDataOptionEvent",
               "quorvane.report.composition.event.EditTableDataOptionEvent")
public:
    // The range has its own key, `rangeref`, beside the column.
    explicit EditTableDataOptionEvent(const Text& table = {}, const Value& column = {},
                                      const Value& range = {})
    {
        putObject(u"tname", table);
        putObject(u"column", column);
        putObject(u"rangeref", range);
    }
};

class EditColumnTypeOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditColumnTypeOverEvent, WorksheetEvent,
               "quorvane.fl.control.ws.event.EditColumnTypeOverEvent",
               "quorvane.report.composition.event.EditColumnTypeOverEvent")
public:
    // Type and format are two texts, and the format's key is `format_spec`, not `format`.
    explicit EditColumnTypeOverEvent(const Text& table = {}, const Value& column = {}, const Text& type = {},
                                     const Text& format = {})
    {
        putObject(u"tname", table);
        putObject(u"info", column);
        putObject(u"type", type);
        putObject(u"format_spec", format);
    }
};

// The header is row 0.
class EditTableDataOverEvent : public WorksheetEvent
{
    CLASS_NAME(EditTableDataOverEvent, WorksheetEvent, "quorvane.fl.control.ws.event.EditTableDataOverEvent",
               "quorvane.report.composition.event.EditTableDataOverEvent")
public:
    // `x` is the column and `y` the row. Since the header takes row 0, the first row of data is
    // `y` 1 and the third is `y` 3. The data is sent as text whatever the column's type is.
    explicit EditTableDataOverEvent(const Text& table = {}, const Text& data = {}, const Position& cell = {})
    {
        putObject(u"tname", table);
        putObject(u"data", data);
        putNumber(u"x", cell.x);
        putNumber(u"y", cell.y);
    }

    // What is typed shows already. A sign would lie over the next cells.
    bool isDataEvent() const override { return false; }
};

// `type` is "row" or "column"; without `insert` the new one stands behind the index.
class InsertDataEvent : public WorksheetEvent
{
    CLASS_NAME(InsertDataEvent, WorksheetEvent, "quorvane.fl.control.ws.event.InsertDataEvent",
               "quorvane.report.composition.event.InsertDataEvent")
public:
    // With index 2 and `insert` false the new row or column comes at 3, so one can also be added
    // after the last.
    explicit InsertDataEvent(const Text& table = {}, const Text& type = {}, double index = kNaN,
                             bool insert = true)
    {
        putObject(u"name", table);
        putObject(u"type", type);
        putNumber(u"index", index);
        putFlag(u"insert", insert);
    }

    bool movesRows() const override { return true; }
};

class DeleteDataEvent : public WorksheetEvent
{
    CLASS_NAME(DeleteDataEvent, WorksheetEvent, "quorvane.fl.control.ws.event.DeleteDataEvent",
               "quorvane.report.composition.event.DeleteDataEvent")
public:
    // Takes one row or column at a time. Deleting 2 makes the old 3 the new 2, so several
    // deletions should go from the highest index down, or have their indexes worked out again
    // after each.
    explicit DeleteDataEvent(const Text& table = {}, const Text& type = {}, double index = kNaN)
    {
        putObject(u"name", table);
        putObject(u"type", type);
        putNumber(u"index", index);
    }

    bool movesRows() const override { return true; }
};

}  // namespace fl
