
#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/gui/vs/object/table/FormChanges.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/object/table/cell/FormTableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/control/input/TextControl.h"
#include "platform/display/Frames.h"
#include "platform/text/TextField.h"

#include <numeric>

namespace fl {

bool VSTableObj::isFormMode() const
{
    return getVSContext() && getVSContext()->getMode() == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE &&
           getTableInfo() && getTableInfo()->isForm();
}

Ref<ColumnOption> VSTableObj::getColumnOption(int col) const
{
    const auto* column =
        getTableInfo() ? as<FormRef>(getTableInfo()->getColumnSelection()->getAttribute(col)) : nullptr;
    return column && column->getOption() ? column->getOption() : make<TextColumnOption>();
}

bool VSTableObj::isFormColumn(int col) const
{
    return getTableInfo()->isForm() && getColumnOption(col)->isForm();
}

// ---- Editors.

void VSTableObj::prepareFormCell(FormTableCell& cell, bool isEditable)
{
    const Ref<ColumnOption> option = getColumnOption(cell.place().col);
    cell.setCellEditable(isEditable || (getTableInfo()->isEdit() && option->isForm()));
    cell.setColumnOption(option);
}

Text VSTableObj::getEditValue(CellPlace place) const
{
    if (const FormChanges::Typed* typed = changes_->typedAt(place))
        return typed->data;
    return getModel() ? getModel()->loadedRow(place.row).cell(place.col).value.orElse(u"") : u"";
}

bool VSTableObj::isBeingEdited() const
{
    // A cell with a check box always shows its editor, but there is nothing in it that could be lost.
    return std::ranges::any_of(
        cells().inUse(), [](const TableCell* cell) { return cell->isEditing() && cell->keepsPresses(); });
}

void VSTableObj::setPending(bool pending)
{
    const SheetChanges* changes = usesRowNumbers() ? getVSContext()->changes() : nullptr;
    BaseTable::setPending(pending || (changes && changes->awaitsRows()));
}

// Scrolls until a column is in sight as a whole, as far as there is room for it.
void VSTableObj::showColumn(int col)
{
    const std::vector<double>& widths = columnWidths();
    if (col < 0 || col >= int(widths.size()))
        return;
    const double left = std::accumulate(widths.begin(), widths.begin() + col, 0.0);
    const double right = left + widths[std::size_t(col)];
    TableScroller::Axis& across = scroller().horizontal;
    const int before = across.value();
    if (right > before + width())
        across.moveTo(platform::toInt32(platform::up(right - width())));
    if (left < across.value())
        across.moveTo(platform::toInt32(left));
    if (across.value() != before)
        paintData();
}

bool VSTableObj::canEditCells() const
{
    const auto* info = infoAs<TableVSAssemblyInfo>();
    return isEmbeddedTable() || (isFormMode() && info && info->isEdit());
}

void VSTableObj::startEditing(CellPlace place)
{
    showColumn(place.col);
    TableCell* cell = cells().find(place);
    if (cell && cell->isVisible() && !isPending() && isInteractiveEnabled() && !isPaintFormat())
        cell->startEditing();
}

// ---- Other rows, or the same in another order.

VSTableObj::RowValues VSTableObj::valuesAt(int row) const
{
    RowValues values;
    for (int col = 0; col < getColumnCount(); ++col)
        values.push_back(getModel()->getText(row, col));
    return values;
}

std::optional<int> VSTableObj::findRow(const RowValues& values) const
{
    std::optional<int> found;
    for (int row = 0; row < getRowCount() && getModel()->isRowLoaded(row + 1); ++row) {
        if (valuesAt(row) != values)
            continue;
        if (found)
            return {};
        found = row;
    }
    return found;
}

void VSTableObj::beforeNewRows()
{
    selectedRows_.clear();
    openEdit_.reset();
    for (const TableCell* cell : selectedCells()) {
        if (const int row = cell->place().row; row >= 0)
            selectedRows_[row] = valuesAt(row);
    }
    for (const TableCell* cell : cells().inUse()) {
        if (const platform::TextControl* input = cell->openInput())
            openEdit_ = {cell->place(), valuesAt(cell->place().row), input->text()};
    }
}

// Edits and actions belong to the record that the user has seen. When it has moved, an open editor follows
// it, and selected cells are deselected.
void VSTableObj::afterNewRows()
{
    const auto isElsewhere = [this](const auto& row) { return valuesAt(row.first) != row.second; };
    if (std::ranges::any_of(std::exchange(selectedRows_, {}), isElsewhere))
        clearSelectedCells0();

    const std::optional<OpenEdit> edit = std::exchange(openEdit_, {});
    if (edit && valuesAt(edit->place.row) == edit->values)
        return;
    clearEditors(false);
    const std::optional<int> row = edit ? findRow(edit->values) : std::nullopt;
    if (!row)
        return;
    platform::nextFrame({this, [this, place = CellPlace{*row, edit->place.col}, typed = edit->typed] {
                             startEditing(place);
                             const TableCell* cell = cells().find(place);
                             platform::TextControl* input = cell ? cell->openInput() : nullptr;
                             if (!input)
                                 return;
                             input->setText(typed);
                             input->field().select(typed.length(), typed.length());
                         }});
}

void VSTableObj::editNext(TableCell& cell, int dx, int dy)
{
    const int rows = std::min(rowsInSight(), getRowCount());
    const int count = getColumnCount();
    int row = cell.place().row - getDataIndex() + dy;
    int col = cell.place().col + dx;
    keepStateOverReload();
    cell.clearEditor(true);

    TableScroller::Axis& down = scroller().vertical;
    if (col >= count) {
        col = 0;
        row = row + 1 < rows ? row + 1 : 0;
    } else if (row >= rows && !down.isAtEnd()) {
        down.moveTo(down.value() + 1);
        --row;
    } else if (row >= rows) {
        down.moveTo(0);
        row = 0;
        col = (col + 1) % count;
    }
    paintData();
    platform::nextFrame({this, [this, next = CellPlace{down.value() + row, col}] { startEditing(next); }});
}

void VSTableObj::clearEditors(bool commit, const Event* tap, bool commitForms)
{
    if (tap) {
        auto* pressed = as<platform::DisplayObject>(tap->target);
        // A tap on another object also ends the editing, since that object may be the button that saves the
        // form.
        const bool isBeside = pressed && pressed->isInside(getVSContext()) && !pressed->isInside(this);
        if (!isBeside && !commitForms)
            return;
    }
    // Only forms and embedded tables have editors.
    if (!hasFormCells_ && !isEmbeddedTable())
        return;
    for (TableCell* cell : std::vector(cells().inUse()))
        cell->clearEditor(commit || commitForms || tap);
}

bool VSTableObj::checkFormDataValid()
{
    return std::ranges::all_of(cells().inUse(), [](TableCell* cell) {
        auto* formCell = as<FormTableCell>(cell);
        return !formCell || formCell->validate();
    });
}

bool VSTableObj::commitForm()
{
    if (!isFormMode())
        return true;
    if (!checkFormDataValid())
        return false;
    clearEditors(true, nullptr, true);
    return true;
}

// ---- Changes. The server counts the header as a row.

void VSTableObj::discardRows()
{
    if (!getVSContext())
        return;
    createModel(getVSContext()->getMode(), 1);
    changes_->rowsReplaced({});
    invalidate();
}

void VSTableObj::formCellChanged(CellPlace place, const Text& text, const Text& data)
{
    keepStateOverReload();
    changes_->add({.isEdit = true, .row = place.row + 1., .col = double(place.col), .val = text}, data);
}

void VSTableObj::addRow(int row, bool append)
{
    // While the table is veiled, the toolbar still offers this action.
    if (isPending())
        return;
    changes_->add({.isAdd = true, .isAppend = append, .row = row + 1.});
    invalidate();
}

void VSTableObj::deleteRow(int row)
{
    if (isPending())
        return;
    std::set<int> rows;
    for (const TableCell* cell : selectedCells()) {
        if (cell->place().row >= 0)
            rows.insert(cell->place().row);
    }
    if (rows.empty())
        rows.insert(row);

    // The server deletes the rows one by one, so each number takes into account the rows that are gone by
    // then.
    const auto deleted = make<ListObject<int>>();
    for (const int one : rows)
        deleted->add(one - deleted->size() + 1);
    changes_->add({.isDelete = true, .row = row + 1., .rows = deleted});
    clearSelectedCells0();
    invalidate();
}

void VSTableObj::editCell(int row, int col, const Text& text)
{
    if (!getModel())
        return;
    getModel()->setValueAt(row, col, text);
    if (TableCell* cell = cells().find({row - 1, col}))
        cell->setText(text);
}

}  // namespace fl
