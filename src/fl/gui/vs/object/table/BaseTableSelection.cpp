#include "fl/data/vs/VSAssemblyInfo.h"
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

std::vector<TableCell*> selectedOf(const CellGrid& grid, const CellSelection& selection)
{
    std::vector<TableCell*> cells;
    if (selection.isEmpty())
        return cells;
    std::ranges::copy_if(grid.inUse(), std::back_inserter(cells),
                         [&](const TableCell* cell) { return selection.contains(cell->place()); });
    std::ranges::stable_sort(cells, {}, [](const TableCell* cell) {
        return std::pair(cell->place().row >= 0, cell->place().col);
    });
    return cells;
}

CellPlaces placesOf(const std::vector<TableCell*>& cells)
{
    CellPlaces places;
    std::ranges::transform(cells, std::back_inserter(places), &TableCell::place);
    return places;
}

}  // namespace

std::vector<TableCell*> BaseTable::selectedCells() const
{
    return selectedOf(*cells_, selection_);
}

CellPlaces BaseTable::selectedPlaces() const
{
    return placesOf(selectedCells());
}

std::vector<Ref<Object>> BaseTable::getSelectedCells() const
{
    const std::vector<TableCell*> cells = selectedCells();
    return {cells.begin(), cells.end()};
}

Ref<ValueList> BaseTable::getSelectedDataCells() const
{
    const auto cells = make<ValueList>();
    for (const CellPlace place : selectedPlaces()) {
        if (place.row >= 0)
            cells->add(recordOf({{u"table", getName()}, {u"row", place.row}, {u"col", place.col}}));
    }
    return cells;
}

Text BaseTable::flyoverConditions(const CellSelection& selection) const
{
    return TableCell::getFlyoverConditions(selectedOf(*cells_, selection));
}

void BaseTable::tapCell(TableCell& cell, bool ctrl, bool shift)
{
    setCursor(cell.place(), false);
    if (!isSelectable(cell) || !getVSContext() || !getVSContext()->isVisible())
        return;
    if (isPaintFormat())
        paintFormat(formatFor(cell), getTableDataPath(cell));
    // A cell that can be dragged keeps its press, so the table doesn't hear the click that would deselect
    // other objects.
    if (!ctrl && !shift && isPermitted(LAYOUT) && !isEmbedded())
        getVSContext()->clearSelectedObjects(this);

    CellSelection next = selection_;
    if (ctrl || isMultiSelect_) {
        next.toggle(cell.place());
    } else if (shift) {
        next.selectRangeTo(cell.place(), placesOf(cells_->inUse()));
    } else if (!isInPlace() && (cell.isSelected() || isPaintFormat())) {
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
    if (!model_ || (range.width <= 1 && range.height <= 1))
        return cancelRangeSelection();

    const platform::Rect box = {range.x, range.y - cells_->y(), range.width, range.height};
    CellSelection next = selection_;
    next.clear();
    for (const TableCell* cell : cells_->inUse()) {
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
    cancelRangeSelection0();
    selectRange(range());
}

void BaseTable::clearSelectedCells()
{
    if (needsFormCheck() && !selectedCells().empty())
        select({}, u"clearSelectedCells");
    else
        clearSelectedCells0();
}

void BaseTable::clearSelectedCells0()
{
    VSCompositeObj::clearSelectedCells();
    const bool hadAny = !selectedCells().empty();
    selection_.clear();
    if (!hadAny)
        return;
    showSelection();
    refreshFormatProviders();
    TipUtil::refreshFlyover(&getVSObject(), u"");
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
    const auto proceed = [this, selection, action] {
        cancelRangeSelection();
        action == u"clearSelectedCells" ? clearSelectedCells0() : applySelection(selection);
    };
    if (!needsFormCheck())
        return proceed();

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
        cell->setCursor(showsCursor_ && cell->place() == cursor_);
    }
}

void BaseTable::cellSelectionChanged()
{
    if (showDetails_ && showDetails_->isShowing())
        showDetails_->actionPerformed();
    if (ObjectToolbar* toolbar = getMiniToolbar())
        toolbar->setParentObj(this);
    resetActions();
    refreshFormatProviders();
    TipUtil::refreshFlyover(&getVSObject(), flyoverConditions(selection_));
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
    TableCell* cell = event.code == platform::key::space && cursor_ ? cells_->find(*cursor_) : nullptr;
    if (!cell && !GUITool::isNavigateKey(event))
        return;
    const std::optional<CellPlace> place = cell ? cursor_ : placeAfter(event.code);
    if (place)
        event.take(*this);
    if (cell && !event.repeats)
        tapCell(*cell, event.ctrl, event.shift);
    setCursor(place, place.has_value());
    paintData();
    provideAccessibility();
}

void BaseTable::changeMultiSelect()
{
    isMultiSelect_ = !isMultiSelect_;
    scroller_->setSwipeEnabled(!isMultiSelect_);
}

}  // namespace fl
