// What keys do in a detail table: they move a cursor over its data rows, which are then read aloud.

#include "fl/ContextManager.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

using platform::numberText;
namespace key = platform::key;

void VSTableObj::hideCursor()
{
    cursor_.reset();
    showsCursor_ = false;
    showCursor();
}

void VSTableObj::focusMoved(platform::FocusEvent& event)
{
    if (!event.other || !event.other->isInside(this))
        hideCursor();
}

// Selects the cell, as a click does.
void VSTableObj::chooseCell(platform::KeyEvent& event)
{
    event.take(*this);
    const CellPlace at = *cursor_;
    if (TableCell* cell = cells().find({getDataIndex() + at.row, at.col}); cell && !event.repeats)
        tapCell(*cell, event.ctrl, event.shift);
    showsCursor_ = true;
    showCursor();
}

void VSTableObj::navigateKeyDown(platform::KeyEvent& event)
{
    if (event.code == key::enter && cursor_ && canEditCells()) {
        event.stop();
        return startEditing({getDataIndex() + cursor_->row, cursor_->col});
    }
    if (event.code == key::space && cursor_)
        return chooseCell(event);
    if (!GUITool::isNavigateKey(event))
        return;
    if (event.code == key::up && getDataIndex() <= 0 && (!cursor_ || cursor_->row <= 0))
        return hideCursor();
    event.stop();
    moveCursor(event.code);
    showsCursor_ = true;
    paintData();
    showCursor();
    provideAccessibility();
}

// At the edge the cursor stays in place, and the table scrolls instead.
void VSTableObj::moveCursor(int code)
{
    TableScroller::Axis& down = scroller().vertical;
    TableScroller::Axis& across = scroller().horizontal;
    const int rows = std::max(std::min(getRowCount(), rowsInSight()), 1);
    const int count = std::max(getColumnCount(), 1);
    CellPlace at = cursor_.value_or(CellPlace{-1, -1});
    const auto step = [](int& place, int by, int places, TableScroller::Axis& axis) {
        if (by < 0 ? place > 0 : place < places - 1)
            place += by;
        else
            axis.moveTo(axis.value() + by);
    };

    if (code == key::home || code == key::end) {
        down.moveTo(code == key::home ? 0 : down.maximum());
    } else if (code == key::pageUp && down.value() > 0) {
        at.row = 0;
        down.moveTo(down.value() - rows);
    } else if (code == key::pageDown && !down.isAtEnd()) {
        at.row = rows - 1;
        down.moveTo(down.value() + rows);
    } else if (code == key::up || code == key::down) {
        step(at.row, code == key::up ? -1 : 1, rows, down);
    } else if (code == key::left || code == key::right) {
        step(at.col, code == key::left ? -1 : 1, count, across);
    }
    cursor_ = CellPlace{std::clamp(at.row, 0, rows - 1), std::clamp(at.col, 0, count - 1)};
}

void VSTableObj::showCursor()
{
    for (TableCell* cell : cells().inUse())
        cell->setCursor(showsCursor_ &&
                        cursor_ == CellPlace{cell->place().row - getDataIndex(), cell->place().col});
}

void VSTableObj::provideAccessibility()
{
    if (!isAccessibilityEnabled() || !getModel())
        return;
    const TableCell* cell = cursor_ ? cells().find({getDataIndex() + cursor_->row, cursor_->col}) : nullptr;
    const Text hint = canEditCells() ? Text(u" selected. Press Enter to Edit. ") : Text(u" selected. ");
    screenRead(cell ? cell->getText() + hint : getTitleText() + u" table",
               u"Table has " + numberText(getColumnCount()) + u" columns. " + describeContent());
}

Text VSTableObj::describeContent() const
{
    const auto word = [](const Text& key) { return ContextManager::getString(key); };
    const int count = getColumnCount();
    const auto after = [count](int col) -> Text { return col + 1 < count ? u", " : u". "; };

    Text text = word(u"Headers") + u". ";
    for (int col = 0; col < count; ++col) {
        const Text header = getModel()->getText(HEADER_ROW, col);
        text = text + word(u"Column") + u" " + numberText(col) +
               (header.isFilled() ? u", " + header : word(u"viewer.viewsheet.acc.tableNoHeader")) +
               after(col);
    }
    for (int row = getDataIndex(); row < std::min(getDataIndex() + rowsInSight(), getRowCount()); ++row) {
        text = text + word(u"Row") + u" " + numberText(row) + u". ";
        for (int col = 0; col < count; ++col) {
            // Reads what the cell shows instead of its value, which may be a password.
            const TableCell* cell = cells().find({row, col});
            text = text + (cell ? cell->getText() : word(u"null")) + after(col);
        }
    }
    return text;
}

}  // namespace fl
