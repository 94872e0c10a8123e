#pragma once

#include "fl/control/vs/ViewsheetEvent.h"

#include <vector>

namespace fl {

// Asks for a block of rows, counted from 0.
class LoadTableLensEvent : public ViewsheetEvent, public BinaryEvent, public QueryEvent
{
    CLASS_NAME(LoadTableLensEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.LoadTableLensEvent",
               "quorvane.analytic.composition.event.LoadTableLensEvent")
public:
    static constexpr int BLOCK = 100;

    explicit LoadTableLensEvent(const Text& name = {}, double mode = kNaN, double start = kNaN,
                                double count = kNaN)
    {
        putObject(u"name", name);
        putNumber(u"mode", mode);
        putNumber(u"start", start);
        putNumber(u"num", count);
    }

    bool isDataEvent() const override { return false; }
};

class LoadTableLensCountEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(LoadTableLensCountEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.LoadTableLensCountEvent",
               "quorvane.analytic.composition.event.LoadTableLensCountEvent")
public:
    explicit LoadTableLensCountEvent(const Text& name = {}) { putObject(u"name", name); }

    bool isDataEvent() const override { return false; }
};

// With `multi` the column joins those that are sorted already.
class SortVSColumnEvent : public ViewsheetEvent
{
    CLASS_NAME(SortVSColumnEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.SortVSColumnEvent",
               "quorvane.analytic.composition.event.SortVSColumnEvent")
public:
    explicit SortVSColumnEvent(const Text& table = {}, const Value& column = {}, bool multi = false)
    {
        putObject(u"tableName", table);
        putObject(u"column", column);
        putFlag(u"multi", multi);
    }
};

// One change of a form table: the first kind that is set counts. Rows are counted with the header.
struct FormEdit
{
    bool isAdd = false;
    // Adds after the row, not before it.
    bool isAppend = false;
    bool isDelete = false;
    bool isEdit = false;
    double row = kNaN;
    List<int> rows;
    double col = kNaN;
    Text val;
    // The first row in sight.
    double start = kNaN;
};

class EditFormTableEvent : public ViewsheetEvent
{
    CLASS_NAME(EditFormTableEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.EditFormTableEvent",
               "quorvane.analytic.composition.event.EditFormTableEvent")
public:
    EditFormTableEvent() = default;
    EditFormTableEvent(const Text& name, const FormEdit& edit);

    bool movesRows() const override;
    bool namesRows() const override { return true; }
};

// Asks whether one of the tables still has edits to write back, before the user leaves the state of the
// sheet.
class GetWritebackPendingEvent : public ViewsheetEvent, public QuestionEvent
{
    CLASS_NAME(GetWritebackPendingEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.GetWritebackPendingEvent",
               "quorvane.analytic.composition.event.GetWritebackPendingEvent")
public:
    explicit GetWritebackPendingEvent(const List<Text>& tables = {});

    // Nothing is entered any more that its answer wouldn't know.
    bool movesRows() const override { return true; }
    bool replacesState() const override { return true; }
};

// `cells` are `CellRef`s, and `values` the new text of each. Without cells the table is reset.
class EditEmbeddedTableEvent : public ViewsheetEvent
{
    CLASS_NAME(EditEmbeddedTableEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.EditEmbeddedTableEvent",
               "quorvane.analytic.composition.event.EditEmbeddedTableEvent")
public:
    explicit EditEmbeddedTableEvent(const Text& table = {}, const std::vector<Value>& cells = {},
                                    const std::vector<Text>& values = {});

    bool movesRows() const override { return false; }
    bool namesRows() const override { return true; }
};

// `columns` are data refs.
class DeleteVSColumnEvent : public ViewsheetEvent
{
    CLASS_NAME(DeleteVSColumnEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.DeleteVSColumnEvent",
               "quorvane.analytic.composition.event.DeleteVSColumnEvent")
public:
    explicit DeleteVSColumnEvent(const Text& table = {}, const std::vector<Value>& columns = {});
};

class ConvertToCalcTableEvent : public ViewsheetEvent
{
    CLASS_NAME(ConvertToCalcTableEvent, ViewsheetEvent,
               "quorvane.fl.control.vs.event.ConvertToCalcTableEvent",
               "quorvane.analytic.composition.event.ConvertToCalcTableEvent")
public:
    explicit ConvertToCalcTableEvent(const Value& info = {}) { putObject(u"info", info); }

    // What is edited next would belong to the table that it was.
    bool replacesState() const override { return true; }
};

// Asks whether a cell of a freehand table lies in a group of rows or columns.
class CheckRowColGroupEvent : public ViewsheetEvent, public QueryEvent
{
    CLASS_NAME(CheckRowColGroupEvent, ViewsheetEvent, "quorvane.fl.control.vs.event.CheckRowColGroupEvent",
               "quorvane.analytic.composition.event.CheckRowColGroupEvent")
public:
    CheckRowColGroupEvent() = default;
    CheckRowColGroupEvent(const Text& calcName, const Text& cellValue, double row, double col,
                          const Value& info)
    {
        putObject(u"calcName", textOf(calcName));
        putObject(u"cellValue", textOf(cellValue));
        putNumber(u"row", row);
        putNumber(u"col", col);
        putObject(u"info", info);
    }
};

}  // namespace fl
