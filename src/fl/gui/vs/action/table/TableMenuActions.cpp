/*
 * Carries out the menu commands of tables, such as export, conversion, deleting or splitting
 * columns and opening dialogs. A press goes through TableAction::actionPerformed, which asks
 * isEnabled and then calls perform, so perform can rely on the table having an info and a sheet.
 * Deleting and splitting change the local table first and then send an event. The dialogs for
 * sorting and hiding columns take two steps: perform requests the columns, and notify opens the
 * dialog when they arrive.
 */
#include "fl/gui/vs/action/table/TableMenuActions.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/BindingEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/table/CalcTableVSAssemblyInfo.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/gui/vs/util/UnappliedWork.h"
#include "fl/util/Codings.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

namespace {

// Needs a table with an info, so TableAction::isEnabled has to be checked first. A table without a
// source gives an empty text.
Text sourceOf(const BaseTable& table)
{
    const Ref<SourceInfo> source = table.tableInfo()->getSourceInfo();
    return source ? source->getSource() : Text();
}

// Serves as a test and as access to the info: null means that the table is of another kind or
// isn't a form.
const TableVSAssemblyInfo* formOf(const BaseTable& table)
{
    const auto* info = table.infoAs<TableVSAssemblyInfo>();
    return info && info->isForm() ? info : nullptr;
}

}  // namespace

TableAction::TableAction(BaseTable* table, const Text& label, const Text& iconStyle)
    : ActionOn(table, label, {}, false, {}, iconStyle)
{}

bool TableAction::isEnabled() const
{
    return subject() && subject()->tableInfo() && subject()->getVSContext();
}

void TableAction::actionPerformed(Event*)
{
    // The call is virtual, so the conditions of the subclass are checked again at the press, when
    // the table may have changed since the menu was shown.
    if (isEnabled())
        perform(*subject());
}

void ExportVSTableAction::perform(BaseTable& table)
{
    EVPane& pane = *table.getVSContext();
    const QString path = pane.getEntry() ? pane.getEntry()->getPath().string() : QString();
    // The last part of the path and the table's name make up the file name: "Sales/Region" and
    // "Table1" give "Region_Table1". Without an entry it is "_Table1".
    const Text file = Text(path.section(u'/', -1)) + u"_" + table.getName();
    const Text address = ContextManager::getUri() +
                         u"?op=viewsheetweb&operation=exportVSTable&format=xls&tname=" +
                         Tool::byteEncode(table.getName()) + u"&vid=" + Tool::byteEncode(pane.getID()) +
                         u"&fname=" + Tool::byteEncode(file);
    // The export is made by the server from its own state, so it waits until pending changes have
    // arrived and is dropped if one failed. The address is complete by then, and the table isn't
    // needed any more.
    VSUtil::whenServerHasAll(pane, {&pane, [address](bool allGotThrough) {
                                        if (allGotThrough)
                                            GUITool::runCommand(u"export", address);
                                    }});
}

bool ConvertToCalcTableAction::isEnabled() const
{
    // Forms and tables on a cube source can't be converted. The base check comes first because the
    // other two use the subject and its info.
    return TableAction::isEnabled() && !formOf(*subject()) &&
           !sourceOf(*subject()).view().contains(AbstractAssembly::CUBE_VS);
}

void ConvertToCalcTableAction::perform(BaseTable& table)
{
    const auto* crosstab = table.infoAs<CrosstabVSAssemblyInfo>();
    // The message only informs. The conversion is requested in either case.
    if (crosstab && crosstab->getVSCrosstabInfo() && crosstab->getVSCrosstabInfo()->isFillBlankWithZero())
        AlertManager::alert(ContextManager::getString(u"vs.crosstab.convert.unsupport.fillblank"), u"Warning",
                            u"info");
    table.getVSContext()->fireAssetEvent(make<ConvertToCalcTableEvent>(table.getAssemblyInfo()));
}

bool ResetColumnWidthAction::isEnabled() const
{
    return TableAction::isEnabled() && subject()->isUserWidth();
}

void ResetColumnWidthAction::perform(BaseTable& table)
{
    table.resetColumnWidth();
}

DeleteVSColumnAction::DeleteVSColumnAction(BaseTable* table, CellPlace header)
    : TableAction(table, u"Delete Column(s)", u"DeleteColumnIcon"), header_(table->see(header))
{
    setDescription(getLabel());
}

void DeleteVSColumnAction::perform(BaseTable& table)
{
    // The header is looked up again, since its cell may have moved or gone since the menu opened.
    TableCell* header = header_->place ? table.cells().find(*header_->place) : nullptr;
    if (!header)
        return;
    // The column of the menu must be part of the selection, because the selection decides what is
    // deleted.
    if (!header->isSelected())
        table.tapCell(*header, false, false);
    const auto* detail = as<VSTable>(&table);
    // Collected before any cell is removed, as the event needs them afterwards. A table that isn't
    // a VSTable yields none, and nothing is deleted.
    const std::vector<Ref<DataRef>> columns =
        detail ? detail->getSelectedColumns() : std::vector<Ref<DataRef>>();
    if (columns.empty())
        return;
    // The next edit mustn't bring them back, which may come before the answer to this one.
    const Dimension size = table.getGridSize();
    for (const TableCell* cell : table.selectedCells()) {
        // Only header cells count, so that a selected cell in the body doesn't take its column
        // along.
        if (cell->place().row == VSTableObj::HEADER_ROW)
            table.removeColumn(*cell);
    }
    // Removing columns mustn't leave the table with another size, so the earlier one is put back.
    table.setGridSize(size);
    table.getVSContext()->fireAssetEvent(
        make<DeleteVSColumnEvent>(table.getName(), std::vector<Value>(columns.begin(), columns.end())));
}

TableColumnOptionAction::TableColumnOptionAction(BaseTable* table, const Ref<FormRef>& column)
    : TableAction(table, u"Column Option"), column_(column)
{
    setShowDialog(true);
}

void TableColumnOptionAction::perform(BaseTable& table)
{
    table.getVSContext()->showDialog({
        .name = u"ColumnOptionDialog",
        .title = getLabel(),
        .info = table.getAssemblyInfo(),
        .properties = recordOf(
            {{u"option", column_->getOption()}, {u"ref", column_}, {u"info", table.getAssemblyInfo()}}),
        .hasHelpButton = true,
        .helpId = u"TableColumnOption",
        .retitle = true,
    });
}

void CrosstabInsertAction::perform(BaseTable& table)
{
    auto* info = table.infoAs<CrosstabVSAssemblyInfo>();
    if (!info)
        return;
    // The server names the count, but no crosstab has more columns than its data.
    const int count =
        std::clamp(info->getColumnCount(), 0, table.getModel() ? table.getModel()->getColumnCount() : 0);
    // The new column gets the index `count`, which is why the next loop includes it.
    info->setColumnCount(count + 1);
    for (int col = 0; col <= count; ++col) {
        // A width that isn't set reads as NaN and would stay NaN when halved, so it gets a number
        // first. The qualified call takes the width from VSObject and bypasses overrides in the
        // table classes.
        if (std::isnan(info->getColumnWidth(col)))
            info->setColumnWidthValue(col, table.VSObject::getColWidth(col));
    }
    // Moves the widths right of the split by one, from the last to the first, so that none is
    // overwritten before it is copied. Splitting column 1 of 60, 80, 100 gives 60, 40, 40, 100.
    for (int col = count - 1; col > col_; --col)
        info->setColumnWidthValue(col + 1, info->getColumnWidth(col));
    const double half = info->getColumnWidth(col_) / 2;
    info->setColumnWidthValue(col_, half);
    info->setColumnWidthValue(col_ + 1, half);
    table.getVSContext()->fireAssetEvent(make<EditPropertyOverEvent>(table.getAssemblyInfo()));
}

ColumnsDialogAction::ColumnsDialogAction(BaseTable* table, const Text& label) : TableAction(table, label)
{
    setShowDialog(true);
}

bool ColumnsDialogAction::isEnabled() const
{
    return TableAction::isEnabled() && sourceOf(*subject()).isFilled();
}

void ColumnsDialogAction::perform(BaseTable& table)
{
    EVPane& pane = *table.getVSContext();
    // Passes this action as the observer, so the answer comes back to notify.
    pane.fireAssetEvent(
        make<GetColumnSelectionEvent>(sourceOf(table), false, true, false, pane.getID(), true), this);
}

void ColumnsDialogAction::notify(const Text& name, const Value& body)
{
    // The table may have changed or gone while the request was under way, so isEnabled is asked
    // again before the subject is used.
    if (name == ZandleConstants::DATA_MESSAGE && isEnabled())
        showDialog(*subject(), as<ColumnSelection>(body.object()));
}

bool EditVSSortingAction::isEnabled() const
{
    // Limited to tables with a CalcTableVSAssemblyInfo that have a source to ask for columns.
    return ColumnsDialogAction::isEnabled() && subject()->infoAs<CalcTableVSAssemblyInfo>();
}

void EditVSSortingAction::showDialog(BaseTable& table, const Ref<ColumnSelection>& columns)
{
    SheetDialogs::showVSSortingDialog(*table.getVSContext(), table.getAssemblyInfo(), columns);
}

bool HideTableColumnsAction::isEnabled() const
{
    // The base check guards the access to the subject. The form's own selection decides whether
    // the action is enabled, but the dialog shows the columns from the answer.
    const TableVSAssemblyInfo* form = ColumnsDialogAction::isEnabled() ? formOf(*subject()) : nullptr;
    return form && !form->getColumnSelection()->isEmpty();
}

void HideTableColumnsAction::showDialog(BaseTable& table, const Ref<ColumnSelection>& columns)
{
    table.getVSContext()->showDialog({
        .name = u"HideColumnsDialog",
        .title = getLabel(),
        .info = table.getAssemblyInfo(),
        .properties = recordOf({{u"columns", columns}}),
        .hasHelpButton = true,
        .helpId = u"HidingTableColumns",
    });
}

}  // namespace fl
