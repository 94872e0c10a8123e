#pragma once

#include "fl/gui/vs/object/crosstab/Crosstable.h"
#include "fl/gui/vs/object/table/BindingPane.h"

namespace fl {

class CalcTableVSAssemblyInfo;

// A freehand table. Its grid is that of a crosstab, but the number of headers is set by the info, and its
// cells don't belong to fields.
class VSCalcTableObj : public BoundTable<Crosstable, VSCalcTable>
{
    CLASS_NAME(VSCalcTableObj, Crosstable, "quorvane.fl.gui.vs.object.VSCalcTableObj")
public:
    CalcTableVSAssemblyInfo* getCalcTableInfo() const;
    int getHeaderRowCount() const override;
    int getHeaderColCount() const override { return wantedHeaderColCount(); }
    int getColumnCount() const override;
    Text getCellTip(const TableCell&) const override { return {}; }
    // The column that the layout binds to a cell; empty for other cells.
    Text getCellDataRef(const TableCell& cell) const;

    // ---- In a designer.

    void setEditing(bool editing) override;
    // The number of columns and rows.
    Dimension getTableDisplaySize() const;
    Text getAdvancedStatus() const override;
    void createOwnMenu(ObjectMenu& menu) override;
    void dnd(platform::DragEvent& event, bool replace = false) override;

protected:
    void constructed() override;
    Actions getActions() override;
    bool isCubeMeasureAccepted() const override { return false; }

    Ref<TableCell> createTableCell(int gridRow) override;
    void setColumnCountInInfo(int count) override;
    bool isHintVisible() const override { return false; }
    void fillCellMenu(ObjectMenu& menu, const TableCell& cell) override;
    void setUpCell(TableCell& cell, const ViewsheetTableModel::Row& data) override;
    int wantedHeaderColCount() const override;
    Text kindName() const override { return u"Formula Table"; }

private:
    // The top left cell of a merged cell.
    CellPlace anchorOf(CellPlace place) const;
    // Null when the table can't be edited.
    Ref<AnalyzerAction> createEditAction();
};

}  // namespace fl
