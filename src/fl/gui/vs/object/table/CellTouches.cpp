#include "fl/gui/vs/object/table/CellTouches.h"

#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Style.h"

namespace fl {

namespace {

constexpr double kLeastDrag = 10;

// The cell that was hit; none when it was something inside a cell that acts by itself, such as an editor or a
// button.
TableCell* cellOf(const Event& event)
{
    return as<TableCell>(event.target);
}

}  // namespace

CellTouches::CellTouches(BaseTable& table)
    : table_(&table),
      dragTrigger_(make<platform::DragTrigger>(Callback<>(this, &CellTouches::startDrag), kLeastDrag))
{
    CellGrid& cells = table.cells();
    cells.listen(on::over, Handler(this, &CellTouches::entered));
    cells.listen(on::out, Handler(this, &CellTouches::left));
    cells.listen(on::press, Handler(this, &CellTouches::pressed));
    cells.listen(on::move, Handler(this, &CellTouches::moved));
    cells.listen(on::tap, Handler(this, &CellTouches::tapped));
    cells.listen(on::doubleTap, Handler(this, &CellTouches::doubleTapped));
}

CellTouches::~CellTouches()
{
    Cursors::remove(handCursor_);
}

void CellTouches::entered(PointerEvent& event)
{
    const TableCell* cell = cellOf(event);
    if (cell && cell->hasHyperlink() && !table_->isInPlace() && !table_->isScrolling()) {
        Cursors::remove(handCursor_);
        handCursor_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", u"HandMouse"),
                                   Cursors::Priority::low, {-5, 0});
    }
}

void CellTouches::left(PointerEvent& event)
{
    Cursors::remove(std::exchange(handCursor_, 0));
    if (TableCell* cell = cellOf(event))
        cell->hideDataTip();
}

void CellTouches::pressed(PointerEvent& event)
{
    pressed_ = cellOf(event);
    // A press in an editor, or on a cell that can be dragged, doesn't start a swipe.
    const TableCell* around = platform::findAncestor<TableCell>(as<platform::DisplayObject>(event.target));
    const bool isOwn = pressed_ ? pressed_->canBeDragged() : around && around->keepsPresses();
    if (!isOwn || table_->isAtResizePosition())
        return;
    event.stop();
    if (pressed_)
        dragTrigger_->arm(*table_.get());
}

void CellTouches::moved(PointerEvent& event)
{
    if (!event.buttonDown)
        pressed_ = nullptr;
    TableCell* cell = cellOf(event);
    if (cell && !platform::DragManager::isDragging())
        cell->showTips();
}

void CellTouches::startDrag()
{
    const Ref<TableCell> cell = std::exchange(pressed_, nullptr).lock();
    if (!cell)
        return;
    cell->hideDataTip();
    table_->cancelRangeSelection();
    cell->startDrag();
}

void CellTouches::tapped(PointerEvent& event)
{
    const Ref<TableCell> cell = std::exchange(pressed_, nullptr).lock();
    if (!cell || !table_->isEnabled() || table_->isScrolling())
        return;
    table_->tapCell(*cell, event.ctrl, event.shift);
    if (!table_->isResizing())
        followLink(*cell);
}

void CellTouches::followLink(TableCell& cell) const
{
    const List<Ref<HyperlinkEntry>> links = cell.hyperlinks();
    if (links->size() > 1)
        VSUtil::showHyperLinkMenu(VSUtil::linkItems(links, table_->getVSContext()), cell);
    // A tap on a header selects it. If the header has a link, the toolbar offers that.
    else if (links->size() == 1 && cell.place().row >= 0)
        VSUtil::showHyperlink(links->at(0)->link, table_->getVSContext());
}

void CellTouches::doubleTapped(PointerEvent& event)
{
    if (TableCell* cell = cellOf(event); cell && table_->isPermitted(GridObject::EDIT))
        table_->editHeader(*cell);
}

}  // namespace fl
