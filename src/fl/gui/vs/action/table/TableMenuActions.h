#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/vs/object/table/CellPlace.h"

// Actions in the menus of tables, mostly for authors. Touch screens have no such menus.

namespace fl {

class BaseTable;
class ColumnSelection;
class FormRef;
struct SeenCell;

// The base of these actions. It is only enabled while the table is part of a sheet.
class TableAction : public ActionOn<BaseTable>
{
public:
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) final;

protected:
    TableAction(BaseTable* table, const Text& label, const Text& iconStyle = u"icon");

    virtual void perform(BaseTable& table) = 0;
};

class ExportVSTableAction : public TableAction
{
    CLASS_NAME(ExportVSTableAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ExportVSTableAction")
public:
    explicit ExportVSTableAction(BaseTable* table) : TableAction(table, u"Export") {}

protected:
    void perform(BaseTable& table) override;
};

class ConvertToCalcTableAction : public TableAction
{
    CLASS_NAME(ConvertToCalcTableAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ConvertToCalcTableAction")
public:
    explicit ConvertToCalcTableAction(BaseTable* table) : TableAction(table, u"Convert to Freehand Table") {}
    bool isEnabled() const override;

protected:
    void perform(BaseTable& table) override;
};

class ResetColumnWidthAction : public TableAction
{
    CLASS_NAME(ResetColumnWidthAction, AnalyzerAction, "quorvane.fl.gui.vs.action.ResetColumnWidthAction")
public:
    explicit ResetColumnWidthAction(BaseTable* table) : TableAction(table, u"Reset Table Layout") {}
    bool isEnabled() const override;

protected:
    void perform(BaseTable& table) override;
};

// Deletes the column whose menu it is in, and those that are selected with it.
class DeleteVSColumnAction : public TableAction
{
    CLASS_NAME(DeleteVSColumnAction, AnalyzerAction, "quorvane.fl.gui.vs.action.DeleteVSColumnAction")
public:
    DeleteVSColumnAction(BaseTable* table, CellPlace header);

protected:
    void perform(BaseTable& table) override;

private:
    const Ref<SeenCell> header_;
};

class TableColumnOptionAction : public TableAction
{
    CLASS_NAME(TableColumnOptionAction, AnalyzerAction, "quorvane.fl.gui.vs.action.TableColumnOptionAction")
public:
    TableColumnOptionAction(BaseTable* table, const Ref<FormRef>& column);

protected:
    void perform(BaseTable& table) override;

private:
    Ref<FormRef> column_;
};

// Adds a column to a crosstab by dividing one in two.
class CrosstabInsertAction : public TableAction
{
    CLASS_NAME(CrosstabInsertAction, AnalyzerAction, "quorvane.fl.gui.vs.action.CrosstabInsertAction")
public:
    CrosstabInsertAction(BaseTable* crosstab, int col) : TableAction(crosstab, u"Split Column"), col_(col) {}

protected:
    void perform(BaseTable& table) override;

private:
    int col_;
};

// Asks the server for the columns of the table's source, and then opens a dialog with them.
class ColumnsDialogAction : public TableAction, public WSObserver
{
public:
    bool isEnabled() const override;
    void notify(const Text& name, const Value& body) final;

protected:
    ColumnsDialogAction(BaseTable* table, const Text& label);

    void perform(BaseTable& table) final;
    virtual void showDialog(BaseTable& table, const Ref<ColumnSelection>& columns) = 0;
};

class EditVSSortingAction : public ColumnsDialogAction
{
    CLASS_NAME(EditVSSortingAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditVSSortingAction")
public:
    explicit EditVSSortingAction(BaseTable* table) : ColumnsDialogAction(table, u"Sorting") {}
    bool isEnabled() const override;

protected:
    void showDialog(BaseTable& table, const Ref<ColumnSelection>& columns) override;
};

class HideTableColumnsAction : public ColumnsDialogAction
{
    CLASS_NAME(HideTableColumnsAction, AnalyzerAction, "quorvane.fl.gui.vs.action.HideTableColumnsAction")
public:
    explicit HideTableColumnsAction(BaseTable* table) : ColumnsDialogAction(table, u"Hide Columns") {}
    bool isEnabled() const override;

protected:
    void showDialog(BaseTable& table, const Ref<ColumnSelection>& columns) override;
};

}  // namespace fl
