#pragma once

#include "fl/gui/vs/object/crosstab/Crosstable.h"
#include "fl/gui/vs/object/table/BindingPane.h"
#include "fl/widget/list/CubeTree.h"

namespace fl {

class CalcTableVSAssemblyInfo;

// A freehand table: a grid like a crosstab's, whose headers are those that its info names and whose cells
// stand for no fields.
class VSCalcTableObj : public Crosstable, public IBoundObject, public virtual VSCalcTable
{
    CLASS_NAME(VSCalcTableObj, Crosstable, "quorvane.fl.gui.vs.object.VSCalcTableObj")
public:
    CalcTableVSAssemblyInfo* getCalcTableInfo() const;
    int getHeaderRowCount() const override;
    int getHeaderColCount() const override { return wantedHeaderColCount(); }
    int getColumnCount() const override;
    Text getCellTip(const TableCell&) const override { return {}; }
    // The name of the column that the layout binds a cell to; none for other cells.
    Text getCellDataRef(const TableCell& cell) const;
    void clear() override;

    // ---- In a designer.

    Text getName() const override { return Crosstable::getName(); }
    BindingPane& bindingPane() const { return *pane_; }
    bool isPaneVisible() const override;
    void setPaneVisible(bool visible) override;
    bool isEditing() const override;
    void setEditing(bool editing) override;
    bool update() override;
    // In columns and rows.
    Dimension getTableDisplaySize() const;
    Text getAdvancedStatus() const override;
    Ref<AnalyzerAction> createPropertyAction() override;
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
    void setUpCell(TableCell& cell, const Painted& painted) override;
    int wantedHeaderColCount() const override;
    Text kindName() const override { return u"Formula Table"; }

private:
    // The top left one of the cells that it is merged with.
    CellPlace anchorOf(CellPlace place) const;
    // None where the table can't be edited.
    Ref<AnalyzerAction> createEditAction();

    Ref<BindingPane> pane_;
};

}  // namespace fl
