/*
 * Shows a table whose cells are laid out by hand on the grid of a crosstab. Counts of headers and
 * columns come from the info, limited by what the grid and the model can give. Merged cells are
 * traced back to their top left cell, and a cell's path leads to its binding in the layout. Drops
 * don't change a binding here; they go to the editing pane, which createEditAction() opens if
 * editing is allowed.
 */
#include "fl/gui/vs/object/crosstab/VSCalcTableObj.h"

#include "fl/data/AssetEntry.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/adhoc/TableCellBinding.h"
#include "fl/data/vs/table/CalcTableVSAssemblyInfo.h"
#include "fl/data/vs/table/TableLayout.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::DragAction;

namespace {

// Looks for two neighbours with different tables: A, A, B finds the second pair, while A, A finds
// none. Payloads that aren't assets, and lists with fewer than two entries, give false.
bool isOfSeveralTables(const Ref<Transferable>& payload)
{
    const auto* assets = as<AssetTransferable>(payload);
    const auto tableOf = [](const Ref<AssetEntry>& entry) { return entry->getObjProperty(u"assembly"); };
    return assets && std::ranges::adjacent_find(*assets->getAssetEntries(), std::not_equal_to(), tableOf) !=
                         assets->getAssetEntries()->end();
}

}  // namespace

void VSCalcTableObj::constructed()
{
    Crosstable::constructed();
    pane_ = make<BindingPane>(*this, u"/quorvane/fl/gui/vs/calcTable/CalcTableEditPane",
                              platform::Size{600, 400});
}

CalcTableVSAssemblyInfo* VSCalcTableObj::getCalcTableInfo() const
{
    return infoAs<CalcTableVSAssemblyInfo>();
}

// ---- Rows, columns and cells.

int VSCalcTableObj::getHeaderRowCount() const
{
    // The clamp keeps negative counts out and holds the headers to the rows that can be in sight.
    return getCalcTableInfo() ? std::clamp(getCalcTableInfo()->getHeaderRowCount(), 0, kMostRowsInSight) : 0;
}

int VSCalcTableObj::wantedHeaderColCount() const
{
    return getCalcTableInfo() ? std::max(getCalcTableInfo()->getHeaderColCount(), 0) : 0;
}

int VSCalcTableObj::getColumnCount() const
{
    if (!getModel() || !getCalcTableInfo())
        return 0;
    // A count of 0 or less in the info means that none was set, and the grid's count is used. With
    // 0 in the info, 6 in the grid and 4 in the model the result is 4.
    const int named = getCalcTableInfo()->getColumnCount();
    return std::min(named > 0 ? named : gridColumns(), getModel()->getColumnCount());
}

void VSCalcTableObj::setColumnCountInInfo(int count)
{
    if (getCalcTableInfo())
        getCalcTableInfo()->setColumnCount(count);
}

Ref<TableCell> VSCalcTableObj::createTableCell(int)
{
    // Plain cells, as nothing here drills. Code in Crosstable that needs a CrosstabCell therefore
    // skips them.
    return make<TableCell>(this);
}

// When only a part of a merged cell is in sight, that part shows the text of the whole cell.
void VSCalcTableObj::setUpCell(TableCell& cell, const ViewsheetTableModel::Row&)
{
    // A cell with a text of its own is left alone. An anchor that holds an image gives no text.
    if (cell.getText().isFilled())
        return;
    const CellPlace anchor = anchorOf(cell.place());
    const VSTableLens::Cell& data = getModel()->loadedRow(anchor.row).cell(anchor.col);
    if (!data.img)
        cell.setText(data.obj.orElse(u""), data.html);
}

// Goes left and then up as long as the next cell's span still covers the place. This relies on
// covered cells holding the span that remains from them. For a cell at row 4, column 1 that is 2
// high and 3 wide, the place (5, 3) goes over (5, 2) to (5, 1), then up to (4, 1); (3, 1) ends too
// early and stops it.
CellPlace VSCalcTableObj::anchorOf(CellPlace place) const
{
    const auto reaches = [&](CellPlace from) {
        const VSTableLens::Cell& data = getModel()->loadedRow(from.row).cell(from.col);
        return from.row >= 0 && from.row + data.spanHeight > place.row &&
               from.col + data.spanWidth > place.col;
    };
    CellPlace anchor = place;
    while (reaches({anchor.row, anchor.col - 1}))
        --anchor.col;
    while (reaches({anchor.row - 1, anchor.col}))
        --anchor.row;
    return anchor;
}

// The column that a cell is bound to. The cell's path names its place in the layout, as in "Cell [2,3]".
Text VSCalcTableObj::getCellDataRef(const TableCell& cell) const
{
    const Ref<TableDataPath> path = getTableDataPath(cell);
    const Ref<TableLayout> layout = getCalcTableInfo() ? getCalcTableInfo()->getTableLayout() : nullptr;
    if (!layout || !path || !path->path || path->path->isEmpty())
        return {};
    const QString name = path->path->at(0).string();
    // For "Cell [2,3]" the brackets are at 5 and 9, which leaves "2,3" and so the binding at 2, 3.
    // A name without brackets, with nothing before them or without exactly two parts gives an
    // empty text.
    const qsizetype open = name.lastIndexOf(u'['), close = name.indexOf(u']');
    const QStringList parts =
        open > 0 && close > open ? name.sliced(open + 1, close - open - 1).split(u',') : QStringList();
    if (parts.size() != 2)
        return {};
    const auto number = [](const QString& part) { return platform::toInt32(platform::readInt(Text(part))); };
    const Ref<TableCellBinding> binding = layout->getCellBinding(number(parts[0]), number(parts[1]));
    // Bindings of other types, such as fixed texts or formulas, don't name a column.
    return binding && binding->getType() == TableCellBinding::BIND_COLUMN ? binding->getValue() : Text();
}

// ---- Actions and menus.

Ref<AnalyzerAction> VSCalcTableObj::createEditAction()
{
    // Null tells callers that editing isn't possible: getActions() passes it on in its list, and
    // dnd() takes another way.
    const bool isOffered = isPermitted(EDIT) && isInteractiveEnabled() && !isEmbedded() &&
                           !getAssemblyInfo()->getPixelPosition();
    return isOffered ? ActionCatalog::make(u"EditCalcTableAction", this) : nullptr;
}

Actions VSCalcTableObj::getActions()
{
    if (!isInteractiveEnabled(false, false))
        return {};
    return checkActionVisible({selection().isEmpty() ? nullptr : showDetailsAction(),
                               make<ExportVSTableAction>(this), createEditAction()});
}

void VSCalcTableObj::fillCellMenu(ObjectMenu& menu, const TableCell& cell)
{
    // Offers just a filter, on the column bound in the layout. The crosstab's insert and group
    // entries would need fields that own whole rows or columns.
    addFilter(menu, cell, getCellDataRef(cell));
}

// ---- In a designer.

void VSCalcTableObj::setEditing(bool editing)
{
    pane_->setEditing(editing);
}

Dimension VSCalcTableObj::getTableDisplaySize() const
{
    // Reports at least one row, even when none is in sight.
    return Dimension(gridColumns(), std::max(rowsInSight(), 1));
}

Text VSCalcTableObj::getAdvancedStatus() const
{
    const Text source = hasSource() ? Crosstable::getAdvancedStatus() : Text(u"");
    const Text links = getSelectionStatus();
    // The dash goes in only when both parts have a text, so neither is left with a stray one.
    return source + (source.isFilled() && links.isFilled() ? Text(u"-") : Text()) + links;
}

void VSCalcTableObj::createOwnMenu(ObjectMenu& menu)
{
    if (isEmbedded())
        return;
    menu.addSeparator();
    menu.add(make<EditVSSortingAction>(this));
}

// A field that is dropped on a cell is handed to the pane in which the layout is edited.
void VSCalcTableObj::dnd(platform::DragEvent& event, bool)
{
    dropMarker().clear();
    const Ref<Transferable> payload = Transferable::dragged();
    const auto* columns = as<DataColumnTransferable>(payload);
    // Expressions are turned away here, as are drags without columns. These exits leave the drag
    // action as it is, unlike the refusal below.
    if (event.type == platform::on::dragExit || !columns || as<ExpressionTransferable>(payload) ||
        !getVSContext())
        return;
    // Fields of a cube, or from more than one table, can't be dropped.
    if (columns->getTable().view().contains(AbstractAssembly::CUBE_VS) || isOfSeveralTables(payload))
        return DragManager::setAction(DragAction::none);

    // A payload that names no table gets no target cell, so no box is drawn for it.
    const TableCell* cell = columns->getTable() ? cells().cellAt(cells().stageToLocal(event.stage)) : nullptr;
    if (event.type != platform::on::dragDrop) {
        setOverlap(false);
        DragManager::setAction(DragAction::copy);
        DragManager::accept(*this);
        // Cell positions are relative to the cell area, so its y is added to get the marker into
        // the table's own coordinates.
        if (cell)
            drawDropBox({cell->x(), cells().y() + cell->y(), cell->width(), cell->height()});
    } else if (!isPaneVisible()) {
        // If the table can't be edited or the payload has no table, the drop goes to the context
        // as a copy of the event. A drop while the pane is already open does nothing here.
        const Ref<AnalyzerAction> edit = columns->getTable() ? createEditAction() : nullptr;
        if (!edit)
            return void(getVSContext()->send(event.copy()));
        // The pane gets the field and the target path before the action runs, so that they are
        // there when editing starts. Without a cell under the pointer the path is null.
        pane_->dropCell(payload, cell ? getTableDataPath(*cell) : nullptr);
        edit->run();
    }
}

}  // namespace fl
