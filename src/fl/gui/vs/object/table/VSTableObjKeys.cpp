// What keys do in a detail table: they move a cursor over its data rows, which are then read aloud.

#include "fl/ContextManager.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"

namespace fl {

using platform::numberText;

void VSTableObj::navigateKeyDown(platform::KeyEvent& event)
{
    if (event.code != key::enter || !cursor() || cursor()->row == HEADER_ROW || !canEditCells())
        return BaseTable::navigateKeyDown(event);
    event.stop();
    startEditing(*cursor());
}

// At the edge the cursor stays in place, and the table scrolls instead.
std::optional<CellPlace> VSTableObj::placeAfter(int code)
{
    TableScroller::Axis& down = scroller().vertical;
    TableScroller::Axis& across = scroller().horizontal;
    const int top = down.value();
    // Wrapped rows are higher than others, and the last one may be cut.
    const TableCell* last = cells().inUse().empty() ? nullptr : cells().inUse().back();
    const bool isCut = last && last->bounds().bottom() > cells().height() + 1;
    const int rows = std::max(last ? last->place().row - top + 1 - isCut : 0, 1);
    const int count = std::max(getColumnCount(), 1);
    const int by = code == key::up || code == key::left ? -1 : 1;
    CellPlace at = cursor().value_or(CellPlace{HEADER_ROW, -1});
    at.row = std::clamp(at.row - top, -1, rows);
    const auto isInside = [](int place, int places) { return place >= 0 && place < places; };

    if (code == key::up && top <= 0 && at.row <= 0)
        return {};
    if (code == key::home || code == key::end) {
        down.moveTo(code == key::home ? 0 : down.maximum());
    } else if (code == key::pageUp && top > 0) {
        at.row = 0;
        down.moveTo(top - rows);
    } else if (code == key::pageDown && !down.isAtEnd()) {
        at.row = rows - 1;
        down.moveTo(top + rows);
    } else if (code == key::up || code == key::down) {
        if (isInside(at.row + by, rows))
            at.row += by;
        else
            down.moveTo(top + by);
    } else if (code == key::left || code == key::right) {
        if (isInside(at.col + by, count))
            showColumn(at.col += by);
        else
            across.moveTo(across.value() + by);
    }
    return CellPlace{std::clamp(at.row, 0, rows - 1) + down.value(), std::clamp(at.col, 0, count - 1)};
}

void VSTableObj::provideAccessibility()
{
    if (!isAccessibilityEnabled() || !getModel())
        return;
    const TableCell* cell = cursor() ? cells().find(*cursor()) : nullptr;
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
