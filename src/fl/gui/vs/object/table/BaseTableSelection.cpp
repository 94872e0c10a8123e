/*
 * Keeps the selected cells and the key cursor of a table, and moves both along when its rows
 * change. Clicks, keys and dragged rectangles each change a copy of selection_ and pass it to
 * select(), which may first ask about form edits; applySelection() then stores it. After that,
 * showSelection() marks the cells in use, and cellSelectionChanged() updates actions, format
 * providers and flyover views. followSelection() compares the former texts of the rows with the
 * present ones to find the new places. marked() and restoreMarked() carry selection, texts and
 * scroll position to another view.
 */
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/RowsWait.h"
#include "fl/gui/vs/action/table/TableViewActions.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/gui/vs/util/TipUtil.h"

namespace fl {

namespace {

// What names the rows and the columns of a table: for the rows, the columns from `first` up to `end`.
struct Labels
{
    // With one header row and the label columns 0 to 1 (exclusive), row 0 "State", "Sales" and row
    // 1 "NJ", "5" give columns 0 "State" and 1 "Sales", and row 1 "NJ". The 5 names nothing.
    Labels(const RowTexts& texts, int headerRows, int first, int end)
    {
        for (const auto& [row, cells] : texts) {
            for (int col = 0; col < std::ssize(cells); ++col) {
                // The lookup creates the entry even if no name is added. So a row without label
                // columns is still known, with an empty list.
                std::vector<Text>& names = row < headerRows ? columns[col] : rows[row];
                if (row < headerRows || (col >= first && col < end))
                    names.push_back(cells[std::size_t(col)]);
            }
        }
    }

    RowTexts rows;
    // Keyed by the column number here, with the header texts from top to bottom.
    RowTexts columns;
};

// What goes over to the next view of a table.
struct Marks : Object
{
    CellSelection selection;
    // Those in which it was made.
    RowTexts rows;
    CellPlace top;
};

CellPlaces placesOf(const std::vector<TableCell*>& cells)
{
    CellPlaces places;
    std::ranges::transform(cells, std::back_inserter(places), &TableCell::place);
    return places;
}

}  // namespace

Ref<Object> BaseTable::marked() const
{
    const auto marks = make<Marks>();
    marks->selection = selection_;
    // Texts serve only to find selected rows again, so none are kept for an empty selection.
    marks->rows = selection_.isEmpty() ? RowTexts() : selectedRows();
    marks->top = {scroller_->vertical.value(), scroller_->horizontal.value()};
    return marks;
}

void BaseTable::restoreMarked(const Ref<Object>& marked)
{
    const Ref<Object> none = make<Marks>();
    // Null is replaced by empty marks and so resets the table, while an object of another type
    // changes nothing.
    const auto* marks = as<Marks>(marked ? marked : none);
    if (!marks)
        return;
    // Set directly, not through select(): no form check is made and no flyover view is refreshed
    // here.
    selection_ = marks->selection;
    markedRows_ = marks->rows;
    scroller_->vertical.setValue(marks->top.row);
    scroller_->horizontal.setValue(marks->top.col);
    // The indexes have to match the scroll values just set, or the cells would show other rows and
    // columns than the scroller.
    resetDataIndex(marks->top.row);
    resetColumnIndex(marks->top.col);
    invalidate();
}

RowTexts BaseTable::selectedRows() const
{
    // Texts that came over with the selection take precedence over the loaded ones, because its
    // places refer to them.
    return markedRows_.empty() && model_ ? model_->loadedTexts() : markedRows_;
}

std::vector<TableCell*> BaseTable::selectedCells() const
{
    std::vector<TableCell*> cells;
    if (selection_.isEmpty())
        return cells;
    // Only cells in use are returned. A selected place that has no cell at the moment is missing,
    // though selection_ still contains it.
    std::ranges::copy_if(cells_->inUse(), std::back_inserter(cells),
                         [&](const TableCell* cell) { return selection_.contains(cell->place()); });
    // Negative rows go first, then the order is by column. The (row, column) places (2, 1), (-1,
    // 3), (0, 0) become (-1, 3), (0, 0), (2, 1). Within a column the order of cells_ is kept.
    std::ranges::stable_sort(cells, {}, [](const TableCell* cell) {
        return std::pair(cell->place().row >= 0, cell->place().col);
    });
    return cells;
}

Ref<SeenCell> BaseTable::see(CellPlace place) const
{
    // The list holds weak references, so a seen cell lives only as long as its receiver keeps it.
    // Until then followSelection() can correct its place. Expired ones are dropped here to keep
    // the list short.
    std::erase_if(seen_, [](const Weak<SeenCell>& cell) { return !cell; });
    const auto cell = make<SeenCell>();
    cell->place = place;
    seen_.emplace_back(cell);
    return cell;
}

Ref<ValueList> BaseTable::getSelectedDataCells() const
{
    const auto cells = make<ValueList>();
    for (const CellPlace place : selection_.places()) {
        if (place.row >= 0)
            cells->add(recordOf({{u"table", getName()}, {u"cell", see(place)}}));
    }
    return cells;
}

Text BaseTable::flyoverConditions(const CellSelection& selection) const
{
    // Takes the selection as an argument because select() needs the conditions of one that isn't
    // stored yet.
    CellPlaces filters = selection.places();
    std::erase_if(filters, [this](CellPlace place) { return !isFilter(place); });
    return TableCell::getFlyoverConditions(filters);
}

void BaseTable::tapCell(TableCell& cell, bool ctrl, bool shift)
{
    // The cursor moves even to a cell that can't be selected, but stays hidden until a key is
    // used.
    setCursor(cell.place(), false);
    if (!isSelectable(cell) || !getVSContext() || !getVSContext()->isVisible())
        return;
    if (isPaintFormat())
        paintFormat(formatFor(cell), getTableDataPath(cell));
    // A cell that can be dragged keeps its press, so the table doesn't hear the click that would deselect
    // other objects.
    if (!ctrl && !shift && isPermitted(LAYOUT) && !isEmbedded())
        getVSContext()->clearSelectedObjects(this);

    // A copy, since the user may still decline the change in select().
    CellSelection next = selection_;
    if (ctrl || isMultiSelect_) {
        next.toggle(cell.place());
    } else if (shift) {
        // Only an in-place table passes the places of its cells in use for the range.
        next.selectRangeTo(cell.place(), isInPlace() ? placesOf(cells_->inUse()) : CellPlaces());
    } else if (!isInPlace() && (cell.isSelected() || isPaintFormat())) {
        // A click on one of several selected cells keeps the others. In an in-place table it
        // selects that cell alone.
        next.include(cell.place());
    } else {
        if (!isPaintFormat())
            getVSContext()->clearFormatProviders();
        VSCompositeObj::clearSelectedCells();
        next.select(cell.place());
    }
    select(next, u"selectCell");
}

void BaseTable::selectRange(const platform::Rect& range)
{
    // A rectangle of at most 1 by 1 is a mere click and leaves the selection alone.
    if (!model_ || (range.width <= 1 && range.height <= 1))
        return cancelRangeSelection();

    // The bounds of the cells are relative to cells_, so its y is taken off: with cells_ at 20, a
    // range from 50 starts at 30.
    const platform::Rect box = {range.x, range.y - cells_->y(), range.width, range.height};
    CellSelection next = selection_;
    next.clear();
    for (const TableCell* cell : cells_->inUse()) {
        // The last test leaves out a cell that encloses the whole rectangle. One of 10 by 5 within
        // a cell of 80 by 20 therefore selects nothing.
        if (cell->isVisible() && cell->bounds().intersects(box) && cell->bounds().intersected(box) != box)
            next.add(cell->place());
    }
    select(next, u"selectRange");
}

// The rectangle stays visible until the selection has been accepted.
void BaseTable::rangeReleased(platform::PointerEvent& event)
{
    if (!startPoint() || event.cancelledTouch)
        return cancelRangeSelection();
    // range() is read after this call, which therefore must not reset the rectangle.
    cancelRangeSelection0();
    selectRange(range());
}

void BaseTable::clearSelectedCells()
{
    // select() recognises the action by its name and comes back to clearSelectedCells0() once the
    // edits are dealt with.
    if (needsFormCheck() && !selection_.isEmpty())
        select({}, u"clearSelectedCells");
    else
        clearSelectedCells0();
}

void BaseTable::clearSelectedCells0(bool isOfUpdate)
{
    VSCompositeObj::clearSelectedCells();
    const bool hadAny = !selection_.isEmpty();
    // Cleared before the calls below, because they read selection_. If nothing was selected, they
    // are skipped.
    selection_.clear();
    if (!hadAny)
        return;
    showSelection();
    refreshFormatProviders();
    TipUtil::refreshFlyover(&getVSObject(), u"", isOfUpdate);
    // The actions for a cell mustn't stay when it is no longer selected.
    resetActions();
}

bool BaseTable::needsFormCheck() const
{
    return hasFormTable() && VSUtil::needRefreshFlyover(getAssemblyInfo().get(), getVSContext());
}

// The selection may filter a form, which would then lose its edits. So the user is asked first if there are
// any.
void BaseTable::select(const CellSelection& selection, const Text& action)
{
    // Captures copies, as it may run only after the delay and the answer of the user. Until then
    // selection_ keeps its old value.
    const auto proceed = [this, selection, action] {
        cancelRangeSelection();
        action == u"clearSelectedCells" ? clearSelectedCells0() : applySelection(selection);
    };
    if (!needsFormCheck())
        return proceed();

    // The conditions are those of the new selection, not of the one still shown.
    const Ref<Record> keys = recordOf(
        {{u"action", action}, {u"checkCondition", u"true"}, {u"conds", flyoverConditions(selection)}});
    const auto ask = [this, proceed, keys] {
        VSUtil::checkFormData(*this, {this, proceed}, {this, &BaseTable::cancelRangeSelection}, keys);
    };
    later(u"_select", 100, {this, ask});
}

void BaseTable::applySelection(const CellSelection& selection)
{
    selection_ = selection;
    // The position in the toolbar may be outdated or belong to another table. It is set again when the table
    // is painted.
    if (ObjectToolbar* toolbar = getMiniToolbar())
        toolbar->setStatus(u"");
    showSelection();
    getVSObject().setSelected(isPartSelected(), true);
    cellSelectionChanged();
}

void BaseTable::showSelection()
{
    for (TableCell* cell : cells_->inUse()) {
        cell->setSelected(selection_.contains(cell->place()));
        // An empty cursor_ equals no place, so then no cell shows a cursor.
        cell->setCursor(showsCursor_ && cell->place() == cursor_);
    }
}

void BaseTable::cellSelectionChanged(bool isOfUpdate)
{
    if (showDetails_ && showDetails_->isShowing())
        showDetails_->actionPerformed();
    if (ObjectToolbar* toolbar = getMiniToolbar())
        toolbar->setParentObj(this);
    resetActions();
    refreshFormatProviders();
    // The conditions are worked out when this runs, not now, so they fit the selection as it is
    // once the rows are known.
    const auto refreshFlyover = [this, isOfUpdate] {
        TipUtil::refreshFlyover(&getVSObject(), flyoverConditions(selection_), isOfUpdate);
    };
    // A save waits for that, and later changes would pass it.
    if (TipUtil::hasFlyoverViews(&getVSObject()))
        RowsWait::whenKnown(getVSContext(), {this, refreshFlyover}, getVSObject().getName());
}

void BaseTable::followSelection(const RowTexts& before, const RowTexts& now, bool areSameRecords)
{
    if (before == now || !isFollowing())
        return;
    // Must come before areSameRecords is widened below: only the caller's own statement allows a
    // search by cell text.
    const bool isList = areSameRecords && !usesRowNumbers();
    // An author's formats change the texts of all rows.
    areSameRecords |= isPermitted(EDIT);
    const int headers = getHeaderRowCount();
    const Labels then(before, headers, 0, labelColumns()), present(now, headers, 0, labelColumns());
    const auto rows = std::make_shared<RowTexts>(then.rows),
               columns = std::make_shared<RowTexts>(then.columns);
    // True if a row number known before and now has other names, for example row 4 with "NJ"
    // before and "NY" now.
    const bool haveMoved = std::ranges::any_of(present.rows, [&](const auto& row) {
        const auto former = then.rows.find(row.first);
        return former != then.rows.end() && former->second != row.second;
    });
    // The texts of a record change, too. The selected one still names it if no other record had it.
    const auto rowNamed = [&](CellPlace place, int col) -> std::optional<int> {
        const auto record = before.find(place.row);
        if (isFigure(place.col) || record == before.end() || place.col >= std::ssize(record->second))
            return {};
        const auto isNamedIn = [&, &name = record->second[std::size_t(place.col)]](int column) {
            return [&, column](const auto& row) {
                return row.first >= headers && column < std::ssize(row.second) &&
                       row.second[std::size_t(column)] == name;
            };
        };
        // A text that two records had can't tell which of them was selected, so it must occur
        // exactly once.
        if (std::ranges::count_if(before, isNamedIn(place.col)) != 1)
            return {};
        // The old row wins if it still has the text. If rows 2 and 5 both show it now and the
        // record was in row 5, it stays there.
        const auto there = now.find(place.row);
        const bool isThere = there != now.end() && isNamedIn(col)(*there);
        const auto found = isThere ? there : std::ranges::find_if(now, isNamedIn(col));
        return found != now.end() ? std::optional(found->first) : std::nullopt;
    };
    const auto placeOf = [&](CellPlace place) -> std::optional<CellPlace> {
        // What hasn't come yet stays where it was if all others do.
        const bool stays = !haveMoved && !getModel()->isCompleted() && !present.rows.contains(place.row);
        const SeenRow seen{place.row, rows};
        // Header rows keep their number. Others are first looked up by their names, then in a list
        // by the text of the cell, and last with the wider areSameRecords.
        std::optional<int> row = place.row < headers || stays ? place.row : seen.findIn(present.rows, false);
        const std::optional<int> col = SeenRow{place.col, columns}.findIn(present.columns, true);
        // Needs the new column, because the text has to be searched where that column is now.
        if (!row && isList && col)
            row = rowNamed(place, *col);
        if (!row)
            row = seen.findIn(present.rows, areSameRecords);
        return row && col ? std::optional(CellPlace{*row, *col}) : std::nullopt;
    };
    // A cursor whose record or column can't be found disappears.
    cursor_ = cursor_ ? placeOf(*cursor_) : std::nullopt;
    for (const Weak<SeenCell>& cell : seen_) {
        if (cell && cell->place)
            cell->place = placeOf(*cell->place);
    }
    CellSelection next = selection_;
    next.follow([&](CellPlace place) {
        const std::optional<CellPlace> now = placeOf(place);
        // What follows the selection knows a record by its former texts.
        const auto former = then.rows.find(place.row);
        const auto there = now ? present.rows.find(now->row) : present.rows.end();
        // Also set if the place is unchanged but the names of its row differ. It is only ever
        // raised here, never reset.
        hasMoved_ |=
            former != then.rows.end() && there != present.rows.end() && former->second != there->second;
        return now;
    });
    // selection_ still has the old places at this point, so clearSelectedCells0() sees that there
    // was something to clear.
    if (next.isEmpty())
        return clearSelectedCells0(true);
    hasMoved_ |= next.places() != selection_.places();
    selection_ = next;
}

// ---- The cursor of the keys. Space selects its cell, as a click does.

void BaseTable::setCursor(std::optional<CellPlace> place, bool shows)
{
    cursor_ = place;
    showsCursor_ = shows;
    showSelection();
}

void BaseTable::navigateKeyDown(platform::KeyEvent& event)
{
    // Space counts only if the cell of the cursor is in use. Otherwise the key has to be one for
    // navigation.
    TableCell* cell = event.code == platform::key::space && cursor_ ? cells_->find(*cursor_) : nullptr;
    if (!cell && !GUITool::isNavigateKey(event))
        return;
    const std::optional<CellPlace> place = cell ? cursor_ : placeAfter(event.code);
    // Without a next place the event isn't taken and stays available to others.
    if (place)
        event.take(*this);
    // A held space bar must not tap again, since with ctrl the cell would be toggled on and off.
    if (cell && !event.repeats)
        tapCell(*cell, event.ctrl, event.shift);
    // Has to follow tapCell(), which hides the cursor.
    setCursor(place, place.has_value());
    paintData();
    provideAccessibility();
}

void BaseTable::changeMultiSelect()
{
    isMultiSelect_ = !isMultiSelect_;
    // Swiping is off as long as several cells can be selected by single taps.
    scroller_->setSwipeEnabled(!isMultiSelect_);
}

}  // namespace fl
