/*
 * Runs the frame with which a selected box is dragged and resized, and reports the result to the
 * pane as asset events in whole cells. While a box is dragged alone, each step looks for a table
 * that it touches edge to edge, and setMatch() keeps that table together with the kind of
 * composition. The end of the drag reads this match to choose between a plain move and a
 * composition. The match must therefore last until the event is made, and is dropped right after.
 */
#include "fl/gui/ws/box/WSResizeBox.h"

#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSObject.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/Icon.h"

namespace fl {

namespace {

std::optional<Position> cellAt(const GridContext& sheet, double x, double y, platform::Point shift)
{
    // The coordinates are those of the visible part, so the scroll offset is added to get a place
    // on the sheet.
    return sheet.locateCell(x + sheet.getOffset().x, y + sheet.getOffset().y, shift.x, shift.y);
}

// Whether, on one axis, one span ends where the other begins.
bool meet(double start, double length, double otherStart, double otherLength)
{
    // These are whole cells, so an exact comparison will do: a start of 2 and a length of 3 meet a
    // start of 5, but not one of 4 or 6.
    return start + length == otherStart || otherStart + otherLength == start;
}

}  // namespace

WSResizeBox::WSResizeBox(WSObject* box) : GridResizeBox(box), icon_(make<platform::Icon>()) {}

void WSResizeBox::createChildren()
{
    GridResizeBox::createChildren();
    icon_->setStyleName(u"dropOperation");
    icon_->setVisible(false);
    icon_->setTakesPointer(false);
    addChild(icon_);
    listen(OBJECT_MOVE, Handler(this, &WSResizeBox::moved));
    listen(OBJECT_RESIZE, Handler(this, &WSResizeBox::resized));
    listen(MOVE_COMPLETE, Handler(this, &WSResizeBox::completed));
}

void WSResizeBox::clear()
{
    // Switches off the other box's outline, which would otherwise stay visible without a frame to
    // reset it.
    setMatch(NONE_OPERATION, nullptr);
    GridResizeBox::clear();
}

WSObject& WSResizeBox::box() const
{
    // The cast relies on the constructor, which takes nothing but a WSObject. The component must
    // not be null here.
    return static_cast<WSObject&>(*component());
}

void WSResizeBox::updateDisplayList(double width, double height)
{
    GridResizeBox::updateDisplayList(width, height);
    icon_->setActualSize(icon_->preferredWidth(), icon_->preferredHeight());
    icon_->move((width - icon_->width()) / 2, (height - icon_->height()) / 2);
}

std::optional<Position> WSResizeBox::firstCellOf(const platform::Rect& pixels) const
{
    // A frame pulled out past the left edge counts as beginning at that edge; y is passed on
    // unchanged.
    return cellAt(*getContext(), std::max(pixels.x, 0.0), pixels.y, WSGrid::kStartShift);
}

std::optional<Dimension> WSResizeBox::cellsOf(const platform::Rect& pixels) const
{
    const std::optional<Position> first = cellAt(*getContext(), pixels.x, pixels.y, WSGrid::kStartShift);
    const std::optional<Position> last =
        cellAt(*getContext(), pixels.right(), pixels.bottom(), WSGrid::kEndShift);
    if (!first || !last)
        return {};
    // The first and the last cell both count: columns 2 to 4 are 3 columns.
    return Dimension(last->x - first->x + 1, last->y - first->y + 1);
}

// The icon in the title drags the box to the repository; the box itself stays where it is.
bool WSResizeBox::checkMouse(const platform::PointerEvent& event) const
{
    return GridResizeBox::checkMouse(event) && !box().getTitlePane().isOnDragBtn(event);
}

// ---- What it is held against.

void WSResizeBox::startMoveResize(bool isMove, const platform::PointerEvent* press)
{
    setMatch(NONE_OPERATION, nullptr);
    GridResizeBox::startMoveResize(isMove, press);
}

void WSResizeBox::processMoving()
{
    GridResizeBox::processMoving();
    // A group can't be composed, so only a box that is selected alone looks for a match. The first
    // hit in the pane's order wins, and without one the old match is dropped.
    if (getContext() && box().getContext()->getOnlySelected().get() == &box()) {
        for (const Ref<WSObject>& other : box().getContext()->getObjects()) {
            if (const int operation = findMatchedOperation(*other))
                return setMatch(operation, other.get());
        }
    }
    setMatch(NONE_OPERATION, nullptr);
}

int WSResizeBox::findMatchedOperation(const WSObject& other) const
{
    const std::optional<Position> cell = firstCellOf(bounds());
    const std::optional<Dimension> size = cellsOf(bounds());
    if (&other == &box() || !cell || !size || other.getType() != AssetConstants::TABLE_ASSET)
        return NONE_OPERATION;

    // A table 3 columns wide, held at column 2 and row 4, is joined with one that begins at column
    // 5 and row 4. In the same column, directly above or below, it is concatenated. A condition
    // matches side by side only.
    const WSObject::Cells its = other.cells();
    const bool isBeside = cell->y == its.row && meet(cell->x, size->width, its.col, its.cols);
    const bool isStacked = cell->x == its.col && meet(cell->y, size->height, its.row, its.rows);
    if (box().getType() == AssetConstants::TABLE_ASSET)
        return isBeside ? JOIN_OPERATION : isStacked ? CONCATENATION_OPERATION : NONE_OPERATION;
    return isBeside && box().getType() == AssetConstants::CONDITION_ASSET ? CONDITION_OPERATION
                                                                          : NONE_OPERATION;
}

void WSResizeBox::setMatch(int operation, WSObject* other)
{
    // Dragging calls this at every step, so an unchanged match returns before anything is switched
    // or laid out again.
    if (operation_ == operation && matched_ == other)
        return;
    // The old box is switched off before the new one is stored, so going straight from one table
    // to another leaves a single outline. The reference is weak, and the old box may be gone by
    // now.
    if (matched_)
        matched_->setMatched(false);
    operation_ = operation;
    matched_ = other;
    icon_->setVisible(other);
    if (!other)
        return;
    other->setMatched(true);
    icon_->setSource(style(operation == JOIN_OPERATION        ? Name(u"join")
                           : operation == CONDITION_OPERATION ? Name(u"condition")
                                                              : Name(u"concatenation")));
    // The icon lies above the pale picture of the box.
    GUITool::activate(*icon_);
    requestLayout();
}

// ---- The end of a drag.

void WSResizeBox::moved(Event& event)
{
    WSPane& pane = *box().getContext();
    // The selection is read first, because copying takes it away.
    const std::vector<Ref<GridObject>> carried = pane.getSelectedObjects();
    const platform::Rect region = getRectangle();
    if (dynamic_cast<ResizeBoxMoveEvent&>(event).ctrlKey()) {
        std::optional<Position> cell = cellAt(pane, region.x, region.y, WSGrid::kStartShift);
        // The copies lie around this one as the originals do.
        Position beyond;
        // Finds how far the carried boxes reach to the left of this one and above it. If this box
        // stands at column 5 and another at column 2, that is 3, so a drop at column 8 pastes at
        // column 5.
        for (const Ref<GridObject>& object : carried)
            beyond = {std::max(beyond.x, box().getGridPosition().x - object->getGridPosition().x),
                      std::max(beyond.y, box().getGridPosition().y - object->getGridPosition().y)};
        // Near the edge of the sheet the group starts at 0 instead of a negative cell.
        if (cell)
            cell = Position(std::max(0.0, cell->x - beyond.x), std::max(0.0, cell->y - beyond.y));
        pane.copyObjects();
        pane.pasteObjects(cell);
    } else if (const std::optional<Position> cell = firstCellOf(region)) {
        pane.fireAssetEvent(createMoveEvent(*cell));
    }
    // Must follow createMoveEvent(), which still reads the match that this drops.
    completed();
    // completed() refreshes this box's frame only, so those of the other carried boxes are
    // refreshed here.
    for (const Ref<GridObject>& object : carried)
        object->refreshResizeBox();
}

// A plain move names a distance, not a target, since it applies to all selected boxes: from column
// 5 to column 8 is 3.
Ref<AssetEvent> WSResizeBox::createMoveEvent(const Position& cell) const
{
    const Text own = box().getName();
    // The drag is a plain move, too, when the server took the other box away meanwhile.
    if (!matched_ || !matched_->getContext())
        return make<MoveAssemblyEvent>(box().getContext()->getSelectedNames(),
                                       Position(cell.x - box().cells().col, cell.y - box().cells().row));
    const Text other = matched_->getName();
    if (operation_ == CONDITION_OPERATION)
        return make<MergeConditionEvent>(own, other);

    // The left or upper table comes first. Matched tables share their first row or their first
    // column, so only the other axis can differ.
    const bool isFirst = cell.x < matched_->cells().col || cell.y < matched_->cells().row;
    const Text& first = isFirst ? own : other;
    const Text& second = isFirst ? other : own;
    if (operation_ == JOIN_OPERATION)
        return make<MergeCrossEvent>(first, second, own);
    return make<ConcatenateTableEvent>(first, second, Operator::UNION);
}

void WSResizeBox::resized()
{
    // No event is sent when a corner of the frame lies outside the grid.
    if (const std::optional<Dimension> size = cellsOf(getRectangle()))
        getContext()->fireAssetEvent(make<ResizeAssemblyEvent>(box().getName(), *size));
}

// This runs after Escape, too. The box itself moves when the server says so.
void WSResizeBox::completed()
{
    setMatch(NONE_OPERATION, nullptr);
    refresh();
}

}  // namespace fl
