/*
 * Ties a resize box to the sheet its object lies on, and lets one kind of box jump between cells.
 * The sheet has to be set first: without it a press leaves the selection alone and a cell box
 * doesn't follow the pointer. A press settles the selection in startMoveResize(), where a
 * GridResizeBox also notes its cell. Each step of a move then compares the cell under the pointer
 * with that one, and refreshes the box only when it differs.
 */
#include "fl/gui/resize/AbstractResizeBox.h"

#include "fl/gui/resize/ResizeHandler.h"
#include "fl/gui/vs/object/base/TableCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::toInt32;

namespace {

// How far an edge has to come into a cell to take it, or to leave it to give it up.
constexpr double kCellSlack = 10;
// The frame starts getPixelOff() before its first cell, so a lookup of its corners without slack
// could land one cell off.
constexpr double kCornerSlack = 5;
// How far a finger reaches, in pixels of a screen of the lowest density.
constexpr double kFingerReach = 14;

}  // namespace

bool isHeld(const AbstractGridObject& object)
{
    // An object that is on no stage is never held.
    platform::Component* pressed = object.stage() ? object.stage()->pointer().pressed() : nullptr;
    if (!pressed || pressed->isInside(&object))
        return pressed;
    // The press is outside the object. It still counts when it is on a resize box, whichever
    // object that belongs to, or in another selected object, since a drag carries all that are
    // selected.
    const auto* held = platform::findAncestor<AbstractGridObject>(pressed);
    return object.isResizeBoxVisible() &&
           (platform::findAncestor<ResizeBox>(pressed) || (held && held->isSelected()));
}

GridContext* AbstractResizeBox::getContext() const
{
    return as<GridContext>(context_.get());
}

void AbstractResizeBox::setContext(GridContext* context)
{
    // Held weakly, so the box doesn't keep the sheet alive, and as an Object, which getContext()
    // casts back.
    context_ = as<Object>(context);
    const EVPane* pane = EVPane::of(context);
    // Only a pane with a mini toolbar gets a reach for fingers. At a density scale of 2 it is 28.
    setReach(pane && pane->getMiniToolbar() ? kFingerReach * platform::densityScale() : 0);
}

GridObject* AbstractResizeBox::object() const
{
    return as<GridObject>(component());
}

void AbstractResizeBox::clear()
{
    ResizeBox::clear();
    context_ = nullptr;
}

std::vector<Ref<GridObject>> AbstractResizeBox::getSelectedObjects() const
{
    if (!getContext())
        return {};
    std::vector<Ref<GridObject>> selected = getContext()->getSelectedObjects();
    // An object whose container is selected too goes with that container. Left in the list, it
    // would be carried twice.
    std::erase_if(selected, [](const Ref<GridObject>& object) {
        const auto* view = as<VSObject>(object);
        return view && view->getContainer() && view->getContainer()->isSelected();
    });
    return selected;
}

Text AbstractResizeBox::getSelectedNames() const
{
    Text names;
    for (const Ref<GridObject>& object : getSelectedObjects())
        names = names ? names + u"/" + object->getName() : object->getName();
    return names.orElse(u"");
}

void AbstractResizeBox::startMoveResize(bool isMove, const PointerEvent* press)
{
    ResizeBox::startMoveResize(isMove, press);
    GridContext* sheet = getContext();
    if (!sheet)
        return;
    const auto* view = as<VSObject>(component());
    // A plain press on an unselected object selects it alone. One that is selected already keeps
    // the others, so that a drag can carry them all. A start without a press counts as a plain
    // one.
    if (!(press && (press->ctrl || press->shift)) && object() && !object()->isSelected() &&
        !(view && view->getContainer())) {
        sheet->clearSelectedObjects();
        object()->setSelected(true);
    }
    if (EVPane* pane = EVPane::of(sheet); pane && press)
        pane->freeze();
    sheet->refreshStatus();
}

void AbstractResizeBox::selectComponent(const PointerEvent& click)
{
    GridContext* sheet = getContext();
    if (!sheet || !object())
        return;
    // With ctrl a click toggles. Without it this is true even for a selected object, which has to
    // be selected again after the clearing below.
    const bool selects = !click.ctrl || !object()->isSelected();
    const Ref<AnalyzerContext> application = sheet->getAnalyzerContext();
    if (!click.ctrl && !click.shift && !(application && application->isPaintFormat())) {
        sheet->clearFormatProviders();
        sheet->clearSelectedObjects();
    }
    object()->setSelected(selects);
}

std::vector<platform::Component*> AbstractResizeBox::getMoveObject() const
{
    const auto* view = as<VSObject>(component());
    // An embedded view, or one that is permitted VIEW, carries nothing. An annotation rectangle is
    // exempt from both tests.
    const bool isFixed = view && !as<const VSAnnotationRectangle>(view) &&
                         (view->isEmbedded() || view->isPermitted(GridObject::VIEW));
    return object() && !isFixed ? object()->getMoveObject() : std::vector<platform::Component*>();
}

Dimension AbstractResizeBox::getMinSize() const
{
    const auto* floatable = as<VSFloatable>(component());
    if (!floatable)
        return {};
    const Dimension least = floatable->getMinSize();
    // The box stands out by getPixelOff() on each side: an object at least 50 wide, with 4 pixels
    // off, needs a box of 58.
    return {least.width + 2 * getPixelOff(), least.height + 2 * getPixelOff()};
}

// ---- From cell to cell.

void GridResizeBox::startMoveResize(bool isMove, const PointerEvent* press)
{
    AbstractResizeBox::startMoveResize(isMove, press);
    // The first steps that stay within this cell then refresh nothing.
    if (object())
        cell_ = object()->getGridPosition();
}

void GridResizeBox::processMoving()
{
    if (getContext() && object())
        jumpToPointer(*getContext(), *object());
    // Sent with each step, even when the cell stays the same.
    send(BOX_MOVING);
}

void GridResizeBox::jumpToPointer(GridContext& sheet, const GridObject& object)
{
    const Position header = sheet.getOffset(), pointer = pointerPlace();
    const Dimension cells = object.getGridSize();
    const bool atLeft = isAtLeft(), atTop = isAtTop();
    // The mouse offset leads from the pointer to the dragged corner, and the header is added
    // because locateCell() counts from before it. The slack changes sign with the side of the box
    // that corner is on.
    const std::optional<Position> found =
        sheet.locateCell(pointer.x + getMouseOffset().x + header.x, pointer.y + getMouseOffset().y + header.y,
                         atLeft ? kCellSlack : -kCellSlack, atTop ? kCellSlack : -kCellSlack);
    if (!found)
        return;
    // The lower bound is applied last, so an object wider than the sheet starts at 0. For a right
    // edge in column 7 and a width of 3 cells, the first column is 5.
    const auto onGrid = [](double first, double most) { return std::max(0.0, std::min(first, most)); };
    Position cell(onGrid(found->x - (atLeft ? 0 : cells.width - 1), sheet.getColCount() - cells.width),
                  onGrid(found->y - (atTop ? 0 : cells.height - 1), sheet.getRowCount() - cells.height));

    const auto cornerOf = [&](const Position& at) {
        return Position(sheet.getCellX(toInt32(at.x)), sheet.getCellY(toInt32(at.y)));
    };
    const Position frame(cornerOf(cell).x - getPixelOff(), cornerOf(cell).y - getPixelOff());
    // getMovedPosition() may shift the frame. The cell is then looked up again from the shifted
    // place, and the old cell stays if there is none.
    if (const Position locked = getMovedPosition(frame.x, frame.y); locked != frame)
        cell = sheet.locateCell(locked.x + header.x, locked.y + header.y, kCellSlack, kCellSlack)
                   .value_or(cell_);
    if (cell == cell_)
        return;

    cell_ = cell;
    const Position first = cornerOf(cell), end = cornerOf({cell.x + cells.width, cell.y + cells.height});
    // Columns and rows differ in size, so most objects take the size of the cells they would
    // cover. These two kinds keep their own pixels.
    const bool keepsSize = as<const ViewsheetObject>(&object) || as<const VSFloatable>(&object);
    refresh0(platform::Rect{first.x, first.y, keepsSize ? object.width() : end.x - first.x,
                            keepsSize ? object.height() : end.y - first.y},
             false);
}

// The smallest size keeps the row and the column at the edges that stay.
Dimension GridResizeBox::getMinSize() const
{
    const GridContext* sheet = getContext();
    if (!sheet)
        return {};
    const Position header = sheet->getOffset();
    const auto cellAt = [&](double x, double y) {
        return sheet->locateCell(x + header.x, y + header.y, kCornerSlack, kCornerSlack)
            .value_or(Position(sheet->getColCount(), sheet->getRowCount()));
    };
    const Position first = cellAt(x(), y()), beyond = cellAt(x() + width(), y() + height());
    const int edges = heldHandler() ? heldHandler()->type() : SOUTH_EAST;
    // A drag to the east keeps the left edge, so the first column counts. A drag to the west keeps
    // the right one: for columns 2 to 4, beyond.x is 5 and column 4 counts. A direction that isn't
    // dragged keeps its present size.
    return {
        edges & (EAST | WEST) ? sheet->getColWidth(toInt32(edges & EAST ? first.x : beyond.x - 1)) : width(),
        edges & (NORTH | SOUTH) ? sheet->getRowHeight(toInt32(edges & SOUTH ? first.y : beyond.y - 1))
                                : height()};
}

bool GridResizeBox::isSnapToGrid() const
{
    return as<VSComposite>(component()) || as<VSCrosstab>(component()) || AbstractResizeBox::isSnapToGrid();
}

}  // namespace fl
