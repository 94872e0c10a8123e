/*
 * Shows a frame with handles around a component, follows the pointer while one of its parts is
 * dragged, and reports the result as events instead of altering the component. A press in
 * pressed() settles which part is held, and startMoveResize() records the starting places and
 * begins to watch the stage. From then on thisMouseMove() goes either straight to drawResizeArea()
 * for a handle or through followMove(), which shifts the frame itself. Both read the object's
 * place from getRegion(), which takes the frame's margin off again. The release or Escape sends
 * the closing events first and calls endDrag() last, because the events are worked out from the
 * state that endDrag() wipes.
 */
#include "fl/gui/resize/ResizeBox.h"

#include "fl/control/Contexts.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/resize/DragFeedback.h"
#include "fl/gui/resize/ResizeHandler.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/util/Marks.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/control/Icon.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Component;

namespace {

// A pointer that goes a shorter way moves nothing.
constexpr double kMoveReach = 2;
// A guide runs this far both ways from the left or top of the region, but starts no lower than 0.
constexpr double kGuideLength = 2000;
constexpr std::uint32_t kGuideColour = 0xB0B0B0;
constexpr double kTipHeight = 18;

Value cursorStyle(Name name)
{
    return platform::StyleSheet::declared(u".Cursors", name);
}

// The loop includes count() itself, so three columns give four lines, the last being where a
// fourth would start. Without a grid the list is empty, which nearestOf() takes as nothing to snap
// to.
std::vector<double> gridLines(const SGrid* grid, bool isX)
{
    std::vector<double> lines;
    if (!grid)
        return lines;
    const GridAxis& axis = isX ? grid->cols() : grid->rows();
    for (int i = 0; i <= axis.count(); ++i)
        lines.push_back(axis.start(i));
    return lines;
}

std::vector<Ref<GridObject>> objectsOf(GridContext* sheet)
{
    const AbstractGridPane* pane = AbstractGridPane::of(sheet);
    return pane ? pane->getObjects() : std::vector<Ref<GridObject>>();
}

// The component and its parent are passed over, since the neighbours may hold them and a dragged
// object would otherwise be found aligned with its own old edges. A grid that is not enabled goes
// in as null and adds no lines.
std::vector<double> boundariesFor(Component* component, const std::vector<Ref<GridObject>>& neighbours,
                                  bool isX)
{
    const auto* grid = platform::findAncestor<SGrid>(component);
    std::vector<double> lines = gridLines(grid && grid->gridEnabled() ? grid : nullptr, isX);
    for (const Ref<GridObject>& other : neighbours) {
        if (other.get() == component || other.get() == component->parent())
            continue;
        const std::vector<double> more = isX ? other->getXBoundaries() : other->getYBoundaries();
        lines.insert(lines.end(), more.begin(), more.end());
    }
    return lines;
}

// Of two lines that are equally near, the earlier one counts.
double nearestOf(const std::vector<double>& lines, double place)
{
    const auto nearest = std::min_element(lines.begin(), lines.end(), [place](double a, double b) {
        return std::abs(a - place) < std::abs(b - place);
    });
    // An empty list gives the place back unchanged, so without a grid snapping has no effect.
    return nearest == lines.end() ? place : *nearest;
}

// Moves one edge to a line; the other stays.
void snapEdge(const std::vector<double>& lines, bool atStart, bool atEnd, double& start, double& length)
{
    // The end is taken before the start changes, so that the far edge holds still. With lines at
    // 0, 50 and 100, a start of 40 and a length of 45, snapping the start gives 50 and 35, while
    // snapping the end (85) gives 40 and 60.
    const double end = start + length;
    if (atStart)
        start = nearestOf(lines, start);
    length = (atEnd && !atStart ? nearestOf(lines, end) : end) - start;
}

// The least length limits the pull, and the start then moves only by what the length has really
// lost, so the far edge stays put. Start 10, length 100 and a way of 30 at the start give 40 and
// 70; with a least length of 80 they give 30 and 80, and the end is 110 both times. The start must
// be changed before the length is overwritten. With neither edge held nothing changes.
void pullEdge(bool atStart, bool atEnd, double way, double least, double& start, double& length)
{
    const double pulled = std::max(atStart ? length - way : length + way, least);
    if (atStart)
        start += length - pulled;
    if (atStart || atEnd)
        length = pulled;
}

Text sizeText(const Rect& box)
{
    return textOf(std::trunc(box.width)) + u"x" + textOf(std::trunc(box.height));
}

}  // namespace

ResizeBox::ResizeBox(Component* component) : component_(component), moveHandle_(make<UIComponent2>())
{
    setTakesRoom(false);
    const Ref<platform::Icon> icon = make<platform::Icon>(cursorStyle(u"moveIcon"));
    icon->setStyle(u"iconSize", MOVE_HANDLE_WIDTH);
    // The picture lets the pointer through, so that the handle around it gets the press and the
    // click.
    icon->setTakesPointer(false);
    moveHandle_->setExplicitSize(MOVE_HANDLE_WIDTH, MOVE_HANDLE_WIDTH);
    moveHandle_->addChild(icon);
    moveHandle_->listen(on::click, Handler(this, &ResizeBox::handleClicked));
    addChild(moveHandle_);

    std::vector<Ref<ResizeHandler>> handlers;
    for (const int direction : DIRECTIONS)
        handlers.push_back(make<ResizeHandler>(direction, *this));
    setHandlers(std::move(handlers));
    feedback_ = std::make_unique<DragFeedback>(*this);
}

ResizeBox::~ResizeBox()
{
    // Takes away just the cursor this box added last, whereas removeCursor() clears those of
    // others too.
    Cursors::remove(cursorID_);
}

void ResizeBox::constructed()
{
    UIComponent2::constructed();
    // The constructor has stored the component without listening to it. The field is emptied
    // first, because setComponent() returns at once when it is given the component it already has,
    // and then neither the listeners nor attach() would follow.
    setComponent(std::exchange(component_, nullptr).get());
}

void ResizeBox::createChildren()
{
    UIComponent2::createChildren();
    listen(on::press, Handler(this, &ResizeBox::pressed));
    // Listeners go to the parts that exist at this moment; one that getMoveObject() returns only
    // later is not listened to by this loop.
    for (Component* part : getMoveObject())
        part->listen(on::press, Handler(this, &ResizeBox::pressed));
}

// ---- Its component.

void ResizeBox::setComponent(Component* component)
{
    if (component_ == component)
        return;
    const Handler added(this, &ResizeBox::attach);
    // Both handlers are built anew in every call, so the lambda carries a name by which it can be
    // matched with the one added earlier. The target is checked so that the removal of some other
    // component does not take the box away.
    const Handler removed(this, u"removed", [this](Event& event) {
        if (event.target.get() == component_.get())
            removeSelf();
    });
    if (component_) {
        component_->unlisten(on::added, added);
        component_->unlisten(on::removed, removed);
    }
    component_ = component;
    if (!component)
        return;
    component->listen(on::added, added);
    component->listen(on::removed, removed);
    attach();
}

// Does nothing when both already share a parent, which includes the case that neither has one yet;
// the added event then calls this again.
void ResizeBox::attach()
{
    if (component_ && component_->parent() != parent())
        GUITool::addElement(component_->parent(), this);
}

void ResizeBox::removeSelf()
{
    GUITool::removeElement(parent(), this);
}

// The drag is ended and the box taken off while it still has its component and handles. Afterwards
// no handles are left, and a box that is to be used again needs setHandlers() and setComponent().
void ResizeBox::clear()
{
    watchStage(false);
    endDrag();
    setVisible(false);
    removeSelf();
    setComponent(nullptr);
    setHandlers({});
}

// Null for a component that is not a GridObject; getMovedAlong() is then empty and hasGuides()
// false.
GridContext* ResizeBox::getComponentContext() const
{
    const auto* object = as<GridObject>(component());
    return object ? object->getGridContext() : nullptr;
}

std::vector<Ref<GridObject>> ResizeBox::getNeighbours() const
{
    return objectsOf(getComponentContext());
}

std::vector<Ref<GridObject>> ResizeBox::getMovedAlong() const
{
    const GridContext* sheet = getComponentContext();
    return sheet ? sheet->getSelectedObjects() : std::vector<Ref<GridObject>>();
}

bool ResizeBox::hasGuides() const
{
    const GridContext* sheet = getComponentContext();
    return sheet && !as<const WSContext>(sheet);
}

// The parent's coordinates are also those of x() and y(), so pointer and frame can be subtracted
// directly. Off the stage the place of the press is returned, which reads as a pointer that has
// not moved.
Position ResizeBox::pointerPlace() const
{
    if (!stage())
        return pressPlace_;
    const platform::Point place = stage()->pointer().placeIn(*parent());
    return {place.x, place.y};
}

// ---- Its parts and its look.

void ResizeBox::setHandlers(std::vector<Ref<ResizeHandler>> handlers)
{
    for (const Ref<ResizeHandler>& handler : handlers_)
        removeChild(handler.get());
    handlers_ = std::move(handlers);
    for (const Ref<ResizeHandler>& handler : handlers_) {
        // The same method serves hovering over a handle and, through watchStage(), the drag
        // itself; part_ tells it which of the two is going on.
        handler->listen(on::move, Handler(this, &ResizeBox::thisMouseMove));
        handler->listen(on::out, Handler(this, &ResizeBox::thisMouseOut));
        addChild(handler);
    }
}

ResizeHandler* ResizeBox::heldHandler() const
{
    return held_.get();
}

void ResizeBox::setColor(std::uint32_t colour)
{
    color_ = colour;
    requestLayout();
}

void ResizeBox::setMoveable(bool moveable)
{
    moveHandle_->setVisible(moveable);
    placeMoveHandle(true);
}

// A handle hidden by setResizable() still exists but counts as not resizable, and so does a
// direction for which there is no handle.
bool ResizeBox::isResizable(int direction) const
{
    return std::any_of(handlers_.begin(), handlers_.end(), [&](const auto& handler) {
        return handler->type() == direction && handler->isVisible();
    });
}

void ResizeBox::setResizable(int direction, bool resizable)
{
    for (const Ref<ResizeHandler>& handler : handlers_) {
        if (handler->type() == direction)
            handler->setVisible(resizable);
    }
}

// Leaving the mode hides the whole box and brings the move handle back. A call that changes
// nothing returns early, so it does not disturb a visibility set elsewhere.
void ResizeBox::setAnchorMode(bool on)
{
    if (isAnchor_ == on)
        return;
    isAnchor_ = on;
    setVisible(on);
    setMoveable(!on);
    requestLayout();
}

void ResizeBox::setVisible(bool visible)
{
    UIComponent2::setVisible(visible);
    if (visible)
        GUITool::activate(*this);
}

// By default this also drops a drag under way, as clearAll() resets the held part; pass false for
// clear to keep it.
void ResizeBox::refresh(const std::optional<Rect>& box, bool clear)
{
    refresh0(box, true);
    if (clear)
        clearAll();
}

// A given box wins over the component's bounds. With a margin of 3, a component at 50,40 of 100x60
// gets a frame at 47,37 of 106x66; without a component there is no margin. The handles are placed
// last because they go by the new size.
void ResizeBox::refresh0(const std::optional<Rect>& box, bool initial)
{
    if (!box && !component_)
        return;
    const Rect inner = box ? *box : component_->bounds();
    const double off = component_ ? getPixelOff() : 0;
    move(inner.x - off, inner.y - off);
    setExplicitSize(inner.width + 2 * off, inner.height + 2 * off);
    for (const Ref<ResizeHandler>& handler : handlers_)
        handler->resetPosition(width(), height());
    placeMoveHandle(initial);
}

// Puts the handle off the top left corner, but never outside the sheet.
void ResizeBox::placeMoveHandle(bool initial)
{
    // A frame at x 8 has less than the handle's 11 to its left, so the handle goes to the right
    // edge instead. Later calls keep the side, read from the sign of the handle's place, and
    // merely fit it to the new size; during a drag a change of side would change the corner that
    // isAtLeft() reports.
    const bool atLeft = initial ? x() >= MOVE_HANDLE_WIDTH : moveHandle_->x() < 0;
    const bool atTop = initial ? y() >= MOVE_HANDLE_WIDTH : moveHandle_->y() < 0;
    moveHandle_->move(atLeft ? -MOVE_HANDLE_WIDTH : width(), atTop ? -MOVE_HANDLE_WIDTH : height());
}

// The right edge counts only when the visible move handle is held and sits there. A drag by the
// object itself is measured from the left.
bool ResizeBox::isAtLeft() const
{
    return part_ != Part::moveHandle || !moveHandle_->isVisible() || moveHandle_->x() < 0;
}

bool ResizeBox::isAtTop() const
{
    return part_ != Part::moveHandle || !moveHandle_->isVisible() || moveHandle_->y() < 0;
}

// A frame that draws its line takes the pointer only on that line, so that presses inside reach the object.
void ResizeBox::paint()
{
    setHitWhole(!drawBorder_);
    surface().clear();
    if (drawBorder_ && !isAnchor_) {
        surface().lineStyle({.width = 3, .colour = color_, .alpha = 0.4});
        surface().rect(0, 0, width(), height());
    }
    repaintHandles();
}

void ResizeBox::repaintHandles()
{
    for (const Ref<ResizeHandler>& handler : handlers_)
        handler->repaint();
}

// ---- The start of a drag.

bool ResizeBox::checkMouse(const PointerEvent& event) const
{
    if (DragManager::isDragging() || (getResizeType() == NONE && Cursors::current() != 0))
        return false;
    return !(event.buttonDown && (event.type == on::move || event.type == on::out));
}

void ResizeBox::pressed(PointerEvent& event)
{
    // The box, the object's parts and outside callers can all hand in the same press; the first
    // one counts.
    if (part_ != Part::none)
        return;
    // Under the format painter nothing may be dragged, but the handle can still be clicked.
    pressOnStage_ = event.stage;

    const auto* view = as<VSObject>(component());
    if (!isVisible() || !stage() || !checkMouse(event) || (view && view->isLockedObj()))
        return;
    removeCursor();

    auto* target = as<DisplayObject>(event.target);
    const std::vector<Component*> parts = getMoveObject();
    // This is set before it is known whose handle it is. For a handle of another box, the branches
    // below empty it again, either as a move or through clearAll().
    held_ = as<ResizeHandler>(target);
    if (held_ && target->parent() == this)
        part_ = Part::handler;
    else if (target->isInside(moveHandle_.get()))
        part_ = Part::moveHandle;
    else if (std::any_of(parts.begin(), parts.end(), [&](const Component* part) {
                 // A press on the frame itself stands for the component, provided that the
                 // component is among its draggable parts.
                 return target->isInside(part) || (target == this && part == component());
             }))
        part_ = Part::moveObject;
    else
        return clearAll();

    // Remembers what was pressed, since startMoveResize() can write part_ itself.
    const Part part = part_;
    moving_ = part != Part::handler;
    if (moving_)
        held_ = nullptr;
    else
        held_->startResize();
    startMoveResize(moving_, &event);

    // The tip goes above the object if there is room for it, otherwise below: at y 30 its offset
    // is -20, at y 10 with a height of 60 it is 68.
    if (part == Part::moveHandle && component_) {
        const Rect box = component_->bounds();
        feedback_->showTip(
            textOf(std::trunc(box.x)) + u"," + textOf(std::trunc(box.y)) + u" " + sizeText(box),
            {1, box.y >= kTipHeight - 2 ? -kTipHeight - 2 : box.height + 8});
    }
    if (part != Part::handler) {
        for (const Ref<GridObject>& other : getMovedAlong()) {
            if (other.get() != component())
                other->startMove();
        }
    }
    // Sent last, so that listeners find the starting places and the boundaries already set.
    send(START_MOVE_RESIZE);
}

void ResizeBox::handleClicked(PointerEvent& event)
{
    // A click that ends at another point than its press was a drag, and must not select anything.
    if (event.stage != pressOnStage_)
        return;
    selectComponent(event);
    event.stop();
}

// When called without a press, part_ is still none and becomes moveHandle, so that thisMouseMove()
// treats what follows as a move. As moving_ is left alone, such a box draws no guides and sends no
// events on a normal release.
void ResizeBox::startMoveResize(bool isMove, const PointerEvent*)
{
    if (!stage())
        return;
    watchStage(true);
    pressPlace_ = pointerPlace();
    if (isMove) {
        if (part_ != Part::moveObject)
            part_ = Part::moveHandle;
        // The way from the pointer to the held corner, so part_ must be settled before isAtLeft()
        // is asked. For a frame at x 100, 80 wide and held at its right, a pointer at 185 gives
        // -5.
        gap_ = {x() - pressPlace_.x + (isAtLeft() ? 0 : width()),
                y() - pressPlace_.y + (isAtTop() ? 0 : height())};
        startPlace_ = Position(x(), y());
    } else {
        resizing_ = true;
    }
    // Collected once for the whole drag; neighbours that change meanwhile are not noticed.
    const std::vector<Ref<GridObject>> neighbours = getNeighbours();
    xBoundaries_ = boundariesFor(component(), neighbours, true);
    yBoundaries_ = boundariesFor(component(), neighbours, false);
}

void ResizeBox::watchStage(bool watches)
{
    // The current stage is used instead of the box's own, so that the watching can still be ended
    // once the box has been taken off its parent.
    platform::Stage* stage = platform::Stage::current();
    if (!stage)
        return;
    if (watches)
        stage->pointer().follow(*this, {this, &ResizeBox::thisMouseMove}, {this, &ResizeBox::thisMouseUp});
    else
        stage->pointer().unfollow(*this);
    const Handler keys(this, &ResizeBox::keyHeard);
    for (const Name& type : {on::keyDown, on::keyUp})
        watches ? stage->listen(type, keys, {.capture = true}) : stage->unlisten(type, keys, true);
}

// ---- Its steps.

void ResizeBox::thisMouseMove(PointerEvent& event)
{
    // The modifiers are stored before any return, because getRegion() and getMovedPosition() read
    // them later without an event at hand.
    shiftPressed_ = event.shift;
    altPressed_ = event.alt;
    if (DragManager::isDragging())
        return;
    if (part_ == Part::handler)
        return drawResizeArea();
    if (part_ != Part::none)
        return followMove(event);
    if (!checkMouse(event))
        return;
    if (const auto* handler = as<ResizeHandler>(event.target); !handler)
        removeCursor();
    else if (getResizeType() == NONE || Cursors::current() != cursorID_)
        setCursor(handler->type());
}

void ResizeBox::thisMouseOut(PointerEvent& event)
{
    // With the button down the pointer may leave the handle it drags, and the cursor has to stay.
    if (!event.buttonDown)
        removeCursor();
}

void ResizeBox::followMove(PointerEvent& event)
{
    const Position pointer = pointerPlace();
    // At exactly 2 from the press nothing happens yet, at 3 the frame jumps by the full 3. Once it
    // has moved, every step counts, so that the frame can also be brought back close to its start.
    if (isObjectMoved() || std::abs(pointer.x - pressPlace_.x) > kMoveReach ||
        std::abs(pointer.y - pressPlace_.y) > kMoveReach) {
        processMoving();
        setCursor(event.ctrl ? DRAGCOPY : MOVE);
    }
    if (component_) {
        const Rect part = getBitmapBounds();
        // The frame begins one margin outside the component, so the picture is set in by that
        // margin to lie where the component would be.
        feedback_->showGhost(*component(), part, {getPixelOff() + part.x, getPixelOff() + part.y});
    }
    region_ = getRegion(isSnapToGrid());
    drawResizeArea();
}

// Needs a component; followMove() checks for one first. For a component that scrolls, the height
// is that of its scroll window, not of its whole content.
Rect ResizeBox::getBitmapBounds() const
{
    return component_->scrollWindow() ? Rect{0, 0, component_->width(), component_->scrollWindow()->height}
                                      : Rect{0, 0, component_->width() + 1, component_->height() + 1};
}

void ResizeBox::processMoving()
{
    const Position pointer = pointerPlace();
    // Undoes the sum in startMoveResize(): with a gap of -5 and a width of 80, a pointer that went
    // from 185 to 205 puts x at 120, which is 20 further than before.
    const Position place = getMovedPosition(pointer.x + gap_.x - (isAtLeft() ? 0 : width()),
                                            pointer.y + gap_.y - (isAtTop() ? 0 : height()));
    move(place.x, place.y);
    send(BOX_MOVING);
}

Position ResizeBox::getMovedPosition(double x, double y) const
{
    if (!shiftPressed_ || !startPlace_)
        return {x, y};
    // The longer way wins: from 100,100 a move to 130,110 ends at 130,100. When both are equal,
    // the move goes up or down.
    return std::abs(x - startPlace_->x) > std::abs(y - startPlace_->y) ? Position(x, startPlace_->y)
                                                                       : Position(startPlace_->x, y);
}

// Compares places, not the way travelled: a frame brought back exactly to its start has not moved.
bool ResizeBox::isObjectMoved() const
{
    return startPlace_ && *startPlace_ != Position(x(), y());
}

// During a resize the frame stays where it is and the pulled one is computed from the handle,
// while in a move the frame itself has already been shifted. Shift cuts both sides to the shorter
// one and leaves x and y as pulled. Taking the margin off turns a frame of 47,37 and 106x66 into
// an object of 50,40 and 100x60.
Rect ResizeBox::getRegion(bool snap) const
{
    Rect frame = held_ ? getRegion0(*held_.get()) : bounds();
    if (held_ && supportsShift_ && shiftPressed_)
        frame.width = frame.height = std::min(frame.width, frame.height);
    const double off = getPixelOff();
    const Rect region{frame.x + off, frame.y + off, frame.width - 2 * off, frame.height - 2 * off};
    return snap ? snapToGrid(region) : region;
}

Rect ResizeBox::getRegion0(const ResizeHandler& handler) const
{
    const Dimension least = getMinSize();
    const int edges = handler.type();
    Rect frame = bounds();
    // A corner carries the bits of two edges, so NORTH_EAST, which is 3, pulls the right edge here
    // and the top one below. An axis without a bit keeps its place and length.
    pullEdge(edges & WEST, edges & EAST, handler.getXOffset(), least.width, frame.x, frame.width);
    pullEdge(edges & NORTH, edges & SOUTH, handler.getYOffset(), least.height, frame.y, frame.height);
    return frame;
}

Rect ResizeBox::snapToGrid(const Rect& region) const
{
    const auto* grid = platform::findAncestor<SGrid>(component());
    const std::vector<double> columns = gridLines(grid, true), rows = gridLines(grid, false);
    // A move snaps the top left corner and keeps the size; a resize below snaps just the edges
    // named by direction_.
    if (moving_)
        return {nearestOf(columns, region.x), nearestOf(rows, region.y), region.width, region.height};
    Rect snapped = region;
    snapEdge(columns, direction_ & WEST, direction_ & EAST, snapped.x, snapped.width);
    snapEdge(rows, direction_ & NORTH, direction_ & SOUTH, snapped.y, snapped.height);
    return snapped;
}

// ---- What shows meanwhile.

void ResizeBox::drawResizeArea(const std::optional<Rect>& given)
{
    const Rect shown = getRegion(isSnapToGrid());
    const Rect reference = given ? *given : getRegion(false);
    // Runs over a copy, since a listener may add another one and so reallocate the list.
    for (const Callback<>& listener : std::vector(resizeListeners_))
        listener();
    showTip(shown);

    clearResizeArea();
    platform::Shape& lines = feedback_->lines();
    // The region is in the parent's coordinates but the shape lies inside the frame; this shift
    // lets the outline be drawn with the region's own numbers.
    lines.move(-x(), -y());
    if (drawBorder_) {
        lines.surface().lineStyle({.colour = color_, .alpha = 0.8});
        lines.surface().rect(shown.x, shown.y, shown.width, shown.height);
    }
    if (hasGuides() && (moving_ || resizing_))
        drawGuides(reference);
}

void ResizeBox::clearResizeArea()
{
    feedback_->clearLines();
}

void ResizeBox::showTip(const Rect& shown)
{
    // On a zoomed sheet a finger stops at any fraction, so the tip rounds.
    const auto number = [](double place) { return textOf(platform::nearest(place * 100) / 100); };
    // A move shows the place. A resize shows the edges that change the place, such as "40,25" for
    // the top left corner or "25" for the top, and the size for handles that touch neither the
    // left nor the top.
    if (moving_)
        return feedback_->showTip(number(shown.x) + u"," + number(shown.y), {5, 5});
    Text text;
    if (direction_ & WEST)
        text = number(shown.x);
    if (direction_ & NORTH)
        text = text ? text + u"," + number(shown.y) : number(shown.y);
    const Position pointer = pointerPlace();
    feedback_->showTip(text ? text : sizeText(shown), {pointer.x - x() + 10, pointer.y - y() + 15});
}

// A move shows all four guides. A resize shows only that of a held edge, and only while it lies on
// a boundary.
void ResizeBox::drawGuides(const Rect& reference)
{
    const std::pair<int, double> edges[] = {
        {WEST, reference.x}, {EAST, reference.right()}, {NORTH, reference.y}, {SOUTH, reference.bottom()}};
    for (const auto& [edge, place] : edges) {
        platform::Surface& surface = feedback_->addGuide().surface();
        surface.lineStyle({.colour = kGuideColour});
        const bool isUpright = edge == WEST || edge == EAST;
        // checkBoundary() also sets the line style, so the order matters: it overrides the grey
        // set above. While snapping it is not called at all, and the guides of a move stay grey.
        const bool isAligned =
            !isSnapToGrid() && checkBoundary(surface, place, isUpright ? xBoundaries_ : yBoundaries_);
        if (resizing_ && !(isAligned && isDrawBoundary(edge)))
            continue;
        const double along = isUpright ? reference.y : reference.x;
        const double from = std::max(0.0, along - kGuideLength), to = along + kGuideLength;
        surface.moveTo(isUpright ? place : from, isUpright ? from : place);
        surface.lineTo(isUpright ? place : to, isUpright ? to : place);
    }
}

bool ResizeBox::isDrawBoundary(int edge) const
{
    return held_ && (held_->type() & edge);
}

bool ResizeBox::checkBoundary(platform::Surface& surface, double place, const std::vector<double>& boundaries,
                              std::uint32_t colour)
{
    // The match is exact; 100.5 is not aligned with a boundary at 100.
    const bool isAligned = std::find(boundaries.begin(), boundaries.end(), place) != boundaries.end();
    surface.lineStyle({.width = isAligned ? 1.5 : 1, .colour = isAligned ? marks::kTarget : colour});
    return isAligned;
}

// An axis other than "x" is taken as "y". Being static, it asks the component's sheet directly and
// does not pass through an overridden getNeighbours().
std::vector<double> ResizeBox::getResizeBoundaries(Component* component, const Text& axis)
{
    const auto* object = as<GridObject>(component);
    return boundariesFor(component, objectsOf(object ? object->getGridContext() : nullptr), axis == u"x");
}

// ---- The end of a drag.

bool ResizeBox::isMoved(const Rect& region) const
{
    return region.x != x() || region.y != y();
}

bool ResizeBox::isResized(const Rect& region) const
{
    // The region has the object's size, so the margin comes off the frame on both sides before
    // they are compared: 106 with a margin of 3 counts as 100.
    return region.width != width() - 2 * getPixelOff() || region.height != height() - 2 * getPixelOff();
}

// A handle sends OBJECT_MOVE, OBJECT_RESIZE, both or neither, and no MOVE_COMPLETE. A move closes
// with MOVE_COMPLETE even if nothing has moved, preceded by OBJECT_MOVE if something has. A
// cancelled touch sends just MOVE_COMPLETE, marked as not moved.
void ResizeBox::thisMouseUp(PointerEvent& event)
{
    watchStage(false);
    resizing_ = false;
    altPressed_ = event.alt;
    if (event.cancelledTouch || !stage()) {
        send(make<ResizeBoxMoveEvent>(MOVE_COMPLETE, false, false));
    } else if (part_ == Part::handler) {
        region_ = getRegion(isSnapToGrid());
        // A listener of the first event may put the frame elsewhere.
        const bool hasMoved = isMoved(*region_), hasResized = isResized(*region_);
        if (hasMoved)
            send(make<ResizeBoxMoveEvent>(OBJECT_MOVE, true, true, &event));
        if (hasResized)
            send(make<ResizeBoxMoveEvent>(OBJECT_RESIZE, true, false, &event));
    } else if (moving_) {
        const bool hasMoved = isObjectMoved();
        if (hasMoved) {
            region_ = getRegion(isSnapToGrid());
            send(make<ResizeBoxMoveEvent>(OBJECT_MOVE, false, true, &event));
        }
        send(make<ResizeBoxMoveEvent>(MOVE_COMPLETE, false, hasMoved));
    }
    endDrag();
}

void ResizeBox::keyHeard(platform::KeyEvent& event)
{
    const bool isDown = event.type == on::keyDown;
    // Ctrl changes the cursor as soon as it is pressed or let go, without waiting for the pointer
    // to move.
    if (event.code == key::ctrl && (direction_ == MOVE || direction_ == DRAGCOPY))
        return setCursor(isDown ? DRAGCOPY : MOVE);
    if (event.code != key::escape || !isDown)
        return;
    watchStage(false);
    resizing_ = false;
    // Escape reports that nothing was moved but leaves the frame where the drag had brought it;
    // its place is not reset here.
    send(make<ResizeBoxMoveEvent>(MOVE_COMPLETE, false, false));
    endDrag();
}

void ResizeBox::endDrag()
{
    removeCursor();
    clearAll();
    feedback_->end();
    shiftPressed_ = altPressed_ = false;
    // Without a starting place isObjectMoved() is false until the next move. The last region is
    // kept, so that getRectangle() still answers after the drag.
    startPlace_.reset();
}

void ResizeBox::clearAll()
{
    clearResizeArea();
    part_ = Part::none;
    held_ = nullptr;
    moving_ = false;
}

// ---- The cursor.

Name ResizeBox::cursorFor(int direction) const
{
    switch (direction) {
        case NORTH:
        case SOUTH:
            return u"VMouse";
        case EAST:
        case WEST:
            return u"HMouse";
        case NORTH_EAST:
        case SOUTH_WEST:
            return u"DMouse";
        case NORTH_WEST:
        case SOUTH_EAST:
            return u"CMouse";
        case DRAGCOPY:
            return u"DragCopy";
        default:
            return u"MMouse";
    }
}

void ResizeBox::setCursor(int direction)
{
    // If another cursor has come up since, the direction alone is not enough and the cursor is
    // added again. The old one is removed before its number is overwritten, as it could not be
    // found afterwards.
    if (direction == direction_ && Cursors::current() == cursorID_)
        return;
    direction_ = direction;
    Cursors::remove(cursorID_);
    cursorID_ = Cursors::add(cursorStyle(cursorFor(direction)), Cursors::Priority::medium, {-8, -10});
    repaintHandles();
}

void ResizeBox::removeCursor()
{
    // Without a direction the box shows no cursor, and returning here spares those that others
    // have set, which removeAll() would take too.
    if (direction_ == NONE)
        return;
    Cursors::removeAll();
    direction_ = NONE;
    repaintHandles();
}

}  // namespace fl
