/*
 * Declares the actions that insert and delete cells in the grid. All of them keep a pane and a
 * position in a common base. Two ask in a dialog which way the objects go, and two for the headers
 * take that from the sign of the position.
 */
#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/util/Geometry.h"

// Cells, rows and columns come and go, which shifts the objects behind them.
namespace fl {

class EVPane;

class GridCellAction : public ActionOn<EVPane>
{
protected:
    GridCellAction(EVPane* pane, const Position& pos, const Text& label);

    // Asks which way the objects go.
    void showDialog(const Text& dialog, bool inserts);
    // In the header of the rows the column is negative, and in that of the columns the row.
    const Position pos_;
};

class InsertCellAction : public GridCellAction
{
    CLASS_NAME(InsertCellAction, AnalyzerAction, "quorvane.fl.gui.vs.action.InsertCellAction")
public:
    explicit InsertCellAction(EVPane* pane = nullptr, const Position& pos = {})
        : GridCellAction(pane, pos, u"Insert Cell(s)")
    {
        // Marks an action that asks before it acts, which the header actions don't.
        setShowDialog(true);
    }

    // The flag selects the words that are understood in the dialog's answer as well as the
    // directions.
    void actionPerformed(Event* = nullptr) override { showDialog(u"InsertCellDialog", true); }
};

class DeleteCellAction : public GridCellAction
{
    CLASS_NAME(DeleteCellAction, AnalyzerAction, "quorvane.fl.gui.vs.action.DeleteCellAction")
public:
    explicit DeleteCellAction(EVPane* pane = nullptr, const Position& pos = {})
        : GridCellAction(pane, pos, u"Delete Cell(s)")
    {
        setShowDialog(true);
    }

    // With false, row and column pull the objects up or to the left.
    void actionPerformed(Event* = nullptr) override { showDialog(u"DeleteCellDialog", false); }
};

class HeaderInsertCellAction : public GridCellAction
{
    CLASS_NAME(HeaderInsertCellAction, AnalyzerAction, "quorvane.fl.gui.vs.action.HeaderInsertCellAction")
public:
    // The label is fixed here by the same test on x with which the move is chosen later, so (-1,
    // 2) reads Insert Row and moves rows.
    explicit HeaderInsertCellAction(EVPane* pane = nullptr, const Position& pos = {})
        : GridCellAction(pane, pos, pos.x < 0 ? Text(u"Insert Row") : Text(u"Insert Column"))
    {}

    void actionPerformed(Event* event = nullptr) override;
};

class HeaderDeleteCellAction : public GridCellAction
{
    CLASS_NAME(HeaderDeleteCellAction, AnalyzerAction, "quorvane.fl.gui.vs.action.HeaderDeleteCellAction")
public:
    explicit HeaderDeleteCellAction(EVPane* pane = nullptr, const Position& pos = {})
        : GridCellAction(pane, pos, pos.x < 0 ? Text(u"Delete Row") : Text(u"Delete Column"))
    {}

    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
