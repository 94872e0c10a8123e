
#include "fl/ContextManager.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/editor/ChoiceCellEditors.h"
#include "fl/gui/vs/object/table/FormChanges.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/object/table/cell/FormTableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/input/TextControl.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Frames.h"
#include "platform/text/TextField.h"

#include <numeric>

namespace fl {

namespace {

CellEditor* editorIn(const TableCell* cell)
{
    const auto* formCell = as<const FormTableCell>(cell);
    return formCell && formCell->isEditing() ? formCell->editor() : nullptr;
}

// The list of choices that is open in a cell; null for none.
MobileComboBoxCellEditor* listIn(const TableCell* cell)
{
    CellEditor* editor = editorIn(cell);
    return editor ? as<MobileComboBoxCellEditor>(&editor->component()) : nullptr;
}

}  // namespace

bool VSTableObj::isFormMode() const
{
    return getVSContext() && getVSContext()->getMode() == ViewsheetConstants::VIEWSHEET_RUNTIME_MODE &&
           getTableInfo() && getTableInfo()->isForm();
}

Ref<ColumnOption> VSTableObj::getColumnOption(int col) const
{
    const auto* column = as<FormRef>(getColumnRef(col));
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

bool VSTableObj::isTyping() const
{
    return isResuming_ || hasOpenEditor();
}

void VSTableObj::setPending(bool pending)
{
    // What is asked for may itself wait until the user has typed.
    const bool awaitsRows =
        usesRowNumbers() && getVSContext()->awaitsRows() && !getVSContext()->isRowBeingEdited();
    BaseTable::setPending(pending || awaitsRows);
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
        across.moveTo(platform::toInt32(std::ceil(right - width())));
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
    setCursor(place, showsCursor());
    TableCell* cell = cells().find(place);
    if (cell && cell->isVisible() && !isPending() && isInteractiveEnabled() && !isPaintFormat())
        cell->startEditing();
}

// ---- Edits and actions belong to the record that the user has seen, wherever it is among newer rows.

void VSTableObj::afterNewRows(const std::shared_ptr<const RowTexts>& before, const RowTexts& now)
{
    if (before)
        formerRows_ = isPending() || mayRowsBeOthers() ? nullptr : before;
    if (before)
        followSelection(*before, now, formerRows_ && !isOfSums());

    for (const TableCell* cell : cells().inUse()) {
        const CellEditor* editor = editorIn(cell);
        const platform::TextControl* input = editor && editor->isUntouched() ? nullptr : cell->openInput();
        if (!cell->isEditing() || !cell->keepsPresses())
            continue;
        const auto [row, col] = cell->place();
        // One that still seeks its record does so among the rows that the user has seen.
        const bool isSought = openEdit_ && openEdit_->row.number == row && openEdit_->col == col;
        if (before || !openEdit_ || isSought)
            openEdit_ = {isSought ? openEdit_->row : SeenRow{row, before}, col,
                         input ? input->text() : Text()};
    }
    if (openEdit_)
        resumeEdit(now);
}

void VSTableObj::resumeEdit(const RowTexts& now)
{
    const int former = openEdit_->row.number;
    const std::optional<int> row = findRow(openEdit_->row, now);
    if (!row && !now.contains(former) && (former < getRowCount() || !getModel()->isCompleted()))
        return;
    const OpenEdit edit = *std::exchange(openEdit_, {});
    TableCell* cell = cells().find({former, edit.col});
    if (cell && cell->isEditing() && row == former)
        return;
    const MobileComboBoxCellEditor* list = listIn(cell);
    const bool hasChosen = list && !list->isUntouched();
    const int choice = hasChosen ? list->markedIndex() : -1;
    Text typed = hasChosen ? list->text() : edit.typed;
    // Whoever has just opened the cell replaces the whole text with the first letter.
    bool isWhole = false;
    if (platform::TextControl* input = cell ? cell->openInput() : nullptr) {
        input->field().finishComposing();
        isWhole = input->field().selectedText() == input->text();
        const CellEditor* editor = editorIn(cell);
        typed = editor && editor->isUntouched() ? Text() : input->text();
    }
    if (cell)
        cell->clearEditor(false);
    if (!row)
        return typed ? tellNotStored(readable(typed, edit.col)) : void();
    isResuming_ = true;
    const auto select = [isWhole](platform::TextControl& input) {
        const int end = int(input.text().length());
        input.field().select(isWhole ? 0 : end, end);
    };
    platform::nextFrame({this, [this, place = CellPlace{*row, edit.col}, typed, choice, select] {
                             isResuming_ = false;
                             startEditing(place);
                             TableCell* cell = cells().find(place);
                             // A message has the focus until it is closed.
                             const auto goOn = [cell, select] {
                                 CellEditor* editor = editorIn(cell);
                                 if (!editor || platform::FocusManager::isIn(*cell))
                                     return;
                                 editor->requestFocus();
                                 if (platform::TextControl* input = cell->openInput())
                                     select(*input);
                             };
                             if (cell)
                                 platform::PopUps::whenNoneIsModal(*cell, {cell, goOn});
                             if (!typed)
                                 return;
                             if (MobileComboBoxCellEditor* list = listIn(cell))
                                 return list->setSelectedIndex(choice);
                             platform::TextControl* input = cell ? cell->openInput() : nullptr;
                             if (!input)
                                 return tellNotStored(readable(typed, place.col));
                             input->setText(typed);
                             select(*input);
                         }});
}

void VSTableObj::tellNotStored(const Text& typed)
{
    AlertManager::alert(ContextManager::getString(u"The edited row is gone. Not stored:") + u" " + typed);
}

Text VSTableObj::readable(const Text& typed, int col) const
{
    const bool isSecret = getColumnOption(col)->getType() == ColumnOption::PASSWORD;
    return isSecret ? Text(QString(typed.length(), u'*')) : typed;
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

void VSTableObj::clearEditors(bool commit)
{
    // Only forms and embedded tables have editors.
    if (!hasFormCells_ && !isEmbeddedTable())
        return;
    for (TableCell* cell : std::vector(cells().inUse()))
        cell->clearEditor(commit);
}

// Escape does, whatever the editor itself would do with it.
void VSTableObj::callOffEdit(platform::KeyEvent& event)
{
    const auto* cell = platform::findAncestor<TableCell>(as<platform::DisplayObject>(event.target));
    if (event.code != platform::key::escape || !cell || cell->place().row == HEADER_ROW || !isTyping())
        return;
    event.take(*this);
    clearEditors(false);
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
    clearEditors();
    return true;
}

// ---- Changes. The server counts the header as a row.

void VSTableObj::discardRows(const std::shared_ptr<const RowTexts>& before)
{
    if (!getVSContext())
        return;
    createModel(getVSContext()->getMode(), 1);
    changes_->rowsReplaced();
    afterNewRows(before, {});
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
    if (isPending() || !getModel())
        return;
    const RowTexts before = getModel()->loadedTexts();
    changes_->add({.isAdd = true, .isAppend = append, .row = row + 1.});
    followSelection(before, getModel()->loadedTexts(), false);
    invalidate();
}

void VSTableObj::deleteRow(int row)
{
    if (isPending())
        return;
    std::set<int> rows;
    for (const CellPlace place : selection().places())
        rows.insert(place.row);
    // A menu may be for another row than the selected ones.
    if (!rows.contains(row))
        rows = {row};
    rows.erase(HEADER_ROW);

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
