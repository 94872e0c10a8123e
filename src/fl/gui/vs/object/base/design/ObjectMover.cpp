/*
 * Carries the drag of an object's resize box from its first step to the events that are sent for
 * it. While the box moves, the mover marks the objects that it would cover. On a drop it hands the
 * event back to the view, whose processResize chooses between a delayed resize, a question about
 * the layout and a plain move. The mover and the view call each other in turn, so VSFloatableObj
 * can step in with its own versions of the view's methods. The list of places lasts from the first
 * step of a drag until endMove.
 */
#include "fl/gui/vs/object/base/design/ObjectMover.h"

#include "fl/control/vs/EventArray.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectMarks.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSFloatableObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/util/EventQueue.h"

namespace fl {

namespace {

// In pixels. A corner that is this close to a cell counts as inside it. A square of this size is used to pick
// among targets.
constexpr double GAP = 5;
constexpr double kResizeDelay = 200;

Rect cellsAt(const Position& corner, const VSObject& view)
{
    return {corner.x, corner.y, view.getGridSize().width, view.getGridSize().height};
}

// Whether a container is always moved together with its children.
bool bindsChildren(const VSObject* container)
{
    return as<const VSGroupContainer>(container) || as<const VSCurrentSelection>(container);
}

// The first cell of all of them, of which one begins at `corner`.
Position cornerOf(const std::vector<Ref<VSObject>>& views, Position corner)
{
    // Views at (3, 7) and (5, 2) with a corner of (4, 4) give (3, 2), a cell in which none of them
    // has to begin. Without views the corner comes back unchanged.
    for (const Ref<VSObject>& view : views)
        corner = {std::min(corner.x, view->getGridPosition().x),
                  std::min(corner.y, view->getGridPosition().y)};
    return corner;
}

void append(Text& names, const Text& name)
{
    names = names.isFilled() ? names + u"/" + name : name;
}

}  // namespace

bool colocated(const Rect& a, const Rect& b)
{
    // Both boxes lose a margin on each side, so that a shared edge or a slight overlap doesn't
    // count. It is an eighth of the height, held between 1 and 5: a box of 80 by 20 loses 2 on
    // each side and becomes 76 by 16.
    const auto shrunk = [](const Rect& box) {
        const double inset = std::clamp(std::floor(box.height / 8), 1.0, 5.0);
        return Rect{box.x + inset, box.y + inset, box.width - 2 * inset, box.height - 2 * inset};
    };
    // A box of one cell would shrink to a width of -1, so boxes this small are compared as they
    // are. This lets the same test serve for grid cells and for pixels.
    const auto isTooSmall = [](const Rect& box) { return box.width < 0 || box.height < 0; };
    return isTooSmall(shrunk(a)) || isTooSmall(shrunk(b)) ? a.intersects(b) : shrunk(a).intersects(shrunk(b));
}

Rect coveredBounds(const VSObject& view)
{
    const auto* sheet = as<const ViewsheetObject>(&view);
    return sheet ? sheet->getChildrenBound() : view.getPixelBounds();
}

// ---- The box.

ObjectMover& ObjectMover::of(VSObjectObj& view)
{
    return view.mover();
}

EVPane& ObjectMover::pane() const
{
    return *Ref<EVPane>(view_.getVSContext());
}

Rect ObjectMover::box() const
{
    // A view that has no resize box yet is measured by its own bounds.
    return view_.getResizeBox() ? view_.getResizeBox()->getRectangle() : view_.bounds();
}

std::optional<Position> ObjectMover::boxCell() const
{
    const Position offset = pane().getOffset();
    return pane().locateCell(box().x + offset.x, box().y + offset.y, GAP, GAP);
}

void ObjectMover::listenTo(AbstractResizeBox& box)
{
    // Three of the four events come to the mover. The end of the drag goes to the view, because it
    // can concern the boxes of other objects, too; moveComplete then calls endMove.
    box.listen(ResizeBox::OBJECT_MOVE, Handler(this, &ObjectMover::boxMoved));
    box.listen(ResizeBox::BOX_MOVING, Handler(this, &ObjectMover::boxMoving));
    box.listen(ResizeBox::OBJECT_RESIZE, Handler(this, &ObjectMover::boxResized));
    box.listen(ResizeBox::MOVE_COMPLETE, Handler(&view_, &VSObjectObj::moveComplete));
}

void ObjectMover::boxMoved(ResizeBoxMoveEvent& event)
{
    // A member takes its group along, which has been selected before it.
    if (view_.isInGroupContainer() && !view_.getContainer()->isSelected())
        return;
    // The places kept from the drag go first, so the target of the drop is searched among the
    // pane's current objects. The marks are also gone before a question about the layout can
    // appear.
    endMove();
    boxResized(event);
}

void ObjectMover::boxResized(ResizeBoxMoveEvent& event)
{
    // Each drop gets its own event array, which the following steps fill. The true lets the view
    // pass the drop on to a selected object of the other kind if its own cell stays the same.
    view_.processResize(event, true, make<EventArray>(&pane()));
}

void ObjectMover::boxMoving()
{
    if (!view_.getResizeBox()->moving())
        return;
    if (!places_)
        places_ = findPlaces();
    markOverlap(view_.getCoLocatedTargets());
}

void ObjectMover::endMove()
{
    places_.reset();
    markOverlap({});
    pane().refreshStatus();
}

void ObjectMover::refreshSelectedBoxes() const
{
    for (const Ref<VSObject>& selected : pane().getSelectedViews())
        selected->refreshResizeBox();
}

// ---- Plain moves and resizes.

void ObjectMover::resize()
{
    const Position offset = pane().getOffset();
    const std::optional<Position> first = boxCell();
    const std::optional<Position> last =
        pane().locateCell(box().right() + offset.x, box().bottom() + offset.y, -2 * GAP, -GAP);
    if (!first || !last)
        return view_.refreshResizeBox();

    // Both corner cells belong to the object, hence the 1: from cell (2, 3) to cell (4, 3) it is 3
    // columns wide and 1 row high.
    const Dimension size(last->x - first->x + 1, last->y - first->y + 1);
    // Size and cell are captured by value, as the box may have changed by the time the queue runs
    // this.
    const auto send = [this, size, cell = *first] {
        if (const Ref<AssetEvent> event = view_.createResizeEvent(view_.getName(), size, cell))
            pane().fireAssetEvent(event);
    };
    EventQueue::getEventQueue().addEvent(u"resize", {this, send}, kResizeDelay);
}

void ObjectMover::moveSelected(ResizeBoxMoveEvent& event, const std::optional<Position>& place,
                               const Ref<EventArray>& events)
{
    const bool isStacked = view_.isInCurrentSelection();
    // The place given by the caller counts only inside a current-selection container. Everywhere
    // else the cell comes from the corner of the box.
    const std::optional<Position> cell = isStacked && place ? place : boxCell();
    if (event.ctrlKey()) {
        const Views selected = pane().getSelectedViews();
        // The copies lie around the dragged one as the originals do.
        const Position own = view_.getGridPosition(), first = cornerOf(selected, own);
        // With the dragged view at (5, 4), the first cell of the selection at (3, 4) and a drop at
        // (8, 6), the copies begin at (6, 6). Neither coordinate goes below 0, and a drop outside
        // the grid passes on no position.
        const std::optional<Position> dropped = boxCell();
        pane().copyObjects();
        pane().pasteObjects(dropped ? Position(std::max(0.0, dropped->x + first.x - own.x),
                                               std::max(0.0, dropped->y + first.y - own.y))
                                    : dropped);
        for (const Ref<VSObject>& view : selected)
            view->refreshResizeBox();
        return;
    }
    const Views selected = isStacked ? Views{&view_} : pane().getSelectedViews();
    if (isStacked)
        refreshSelectedBoxes();
    if (selected.empty() || !view_.getResizeBox())
        return view_.refreshResizeBox();

    bool leftTab = false;
    // The call has to stand before the ||. The other way round, the first object that leaves a tab
    // would keep the rest from being moved out.
    for (const Ref<VSObject>& view : selected)
        leftTab = pane().moveOutTab(view, true, events) || leftTab;
    if (!cell)
        return refreshSelectedBoxes();

    // One offset serves all names in the event, so these objects keep their distances from each
    // other: a drag from (2, 3) to (5, 1) gives (3, -2).
    const Position offset(cell->x - view_.getGridPosition().x, cell->y - view_.getGridPosition().y);
    Text names;
    for (const Ref<GridObject>& object :
         isStacked ? std::vector<Ref<GridObject>>{&view_} : view_.getResizeBox()->getSelectedObjects()) {
        // Floatable objects work out their own pixel position and push their own events. Only the
        // others are collected for the common event, which isn't sent if there are none.
        if (auto* floatable = as<VSFloatableObj>(object))
            floatable->processMoveResize(leftTab, place, event, events);
        else
            append(names, object->getName());
    }
    if (names)
        events->push(make<MoveVSAssemblyEvent>(names, offset));
}

// ---- Onto another object.

std::vector<ObjectMover::Place> ObjectMover::findPlaces() const
{
    std::vector<Place> places;
    // The pixel box joins both kinds of bounds, because the exact tests that follow use one or the
    // other.
    for (const Ref<VSObject>& view : pane().getObjects())
        places.push_back({view, coveredBounds(*view).united(view->getPixelBounds()),
                          cellsAt(view->getGridPosition(), *view)});
    return places;
}

ObjectMover::Views ObjectMover::viewsUnderBox() const
{
    if (!places_)
        return pane().getObjects();
    const std::optional<Position> cell = boxCell();
    const Rect pixels = box(), cells = cell ? cellsAt(*cell, view_) : Rect();
    Views views;
    // This is a rough choice by plain intersection, in pixels or in cells; findTarget and
    // getCoLocatedTargets test again with colocated. Objects that are gone since the drag began
    // are left out.
    for (const Place& place : *places_) {
        if ((place.pixels.intersects(pixels) || place.cells.intersects(cells)) && place.view)
            views.push_back(place.view.lock());
    }
    return views;
}

Ref<VSObject> ObjectMover::findTarget(const Position& cell) const
{
    if (as<VSShape>(&view_))
        return {};
    const VSObject* own = view_.getContainer();
    for (const Ref<VSObject>& other : viewsUnderBox()) {
        const VSObject* container = other->getContainer();
        if (other == &view_ || other->isEmbedded() || other->isSelected() || bindsChildren(container) ||
            as<VSShape>(other) || other->intersects(view_))
            continue;
        // Floatable objects are compared by pixels, the others by the cells they would share with
        // the view.
        const bool meets = as<VSFloatable>(other)
                               ? colocated(box(), other->getPixelBounds())
                               : colocated(cellsAt(cell, view_), cellsAt(other->getGridPosition(), *other));
        // Objects in the same container are passed over and the search goes on. The view's own
        // container or child, in contrast, ends it without a target, even if a later object would
        // match.
        if (!meets || (container && container == own))
            continue;
        // An object is never laid out beside its own container or its own children.
        return container == &view_ || other == own ? nullptr : other;
    }
    return {};
}

void ObjectMover::markOverlap(const Views& targets)
{
    if (!view_.isPermitted(GridObject::LAYOUT))
        return;
    // Only objects that are no longer covered lose their mark, so one that stays covered isn't
    // repainted at every step.
    for (const Weak<VSObject>& before : std::exchange(marked_, {targets.begin(), targets.end()})) {
        if (before && std::ranges::find(targets, before.lock()) == targets.end())
            before->setOverlap(false);
    }
    for (const Ref<VSObject>& target : targets) {
        // The border flag comes first, since setHighlightBorder doesn't repaint and setOverlap
        // does.
        target->setHighlightBorder(true);
        target->setOverlap(true);
    }
}

// What applyOption needs. It holds references of its own, because the answer may come after
// askForLayout has returned.
struct ObjectMover::Drop
{
    Ref<VSObject> moved;
    Ref<VSObject> target;
    // The cell under the pointer.
    Position cell;
    Ref<ResizeBoxMoveEvent> event;
    Ref<EventArray> events;
};

// True means that the question is open and its answer does the rest, so the caller must not move
// anything. On false the caller goes on with a plain move.
bool ObjectMover::askForLayout(VSObject& moved, const Views& targets, ResizeBoxMoveEvent& event,
                               const Ref<EventArray>& events)
{
    if (targets.empty() || moved.isInGroupContainer())
        return false;
    Drop drop{&moved, targets.front(), {}, &event, events ? events : make<EventArray>(&pane())};
    // A selected tab is dragged as a whole and takes the place of its child.
    if (VSObject* tab = moved.getContainer(); as<VSTab>(tab) && tab->isSelected())
        drop.moved = tab;
    // The last target that overlaps the small square at the corner of the box wins; without one it
    // stays the first in the list. In colocated the square of 5 pixels loses 1 on each side, which
    // leaves 3 by 3.
    for (const Ref<VSObject>& target : targets) {
        if (colocated({box().x, box().y, GAP, GAP}, coveredBounds(*target)))
            drop.target = target;
    }
    if (VSObject* container = drop.target->getContainer())
        drop.target = container;
    if ((as<VSFloatable>(drop.moved) || as<VSFloatable>(drop.target)) &&
        drop.target == drop.moved->getContainer()) {
        refreshSelectedBoxes();
        return false;
    }
    // Without a cell under the pointer the cell of the box is used, and without that the default
    // position.
    drop.cell = pane().getGrid()->getCurrentPos().value_or(boxCell().value_or(Position()));

    const auto answered = [this, drop](const Text& option) {
        if (option)
            applyOption(option, drop);
        refreshSelectedBoxes();
        drop.events->block(false);
    };
    const bool sharesTab =
        drop.moved->supportsTab() && drop.target->supportsTab() && !drop.target->isEmbedded();
    // The block must be set before the question, as an answer given at once already lifts it. If
    // nobody is asked, it is lifted here, since the caller goes on with the same array.
    drop.events->block(true);
    const bool isAsked =
        LayoutOptions::get().ask(pane(), *drop.moved, *drop.target, sharesTab, {this, answered});
    if (!isAsked)
        drop.events->block(false);
    return isAsked;
}

// The distance from the corner of everything that moves to the cell to the right of the target, or below it.
Position ObjectMover::offsetBeside(const Text& side, const Drop& drop) const
{
    Position origin = drop.moved->getGridPosition();
    if (!drop.moved->isInCurrentSelection())
        origin = cornerOf(pane().getSelectedViews(), origin);
    // For a target at (4, 2) of 3 by 5 cells, an origin of (1, 1) and the pointer in row 3,
    // "right" gives (7 - 1, 3 - 1) = (6, 2). Below the target, the column comes from the pointer
    // instead.
    const Rect target = cellsAt(drop.target->getGridPosition(), *drop.target);
    return side == u"right" ? Position(target.right() - origin.x, drop.cell.y - origin.y)
                            : Position(drop.cell.x - origin.x, target.bottom() - origin.y);
}

void ObjectMover::applyOption(const Text& option, const Drop& drop)
{
    VSObject& moved = *drop.moved;
    if (option == u"move") {
        pane().moveOutTab(drop.moved, true, drop.events);
        return as<VSObjectObj>(drop.moved)->processMoved(*drop.event, drop.cell, drop.events);
    }

    Text names = moved.getName(), target = drop.target->getName();
    std::optional<Position> offset;
    if (option == u"right" || option == u"down") {
        offset = offsetBeside(option, drop);
        // The whole selection goes beside the target, which matches the corner that offsetBeside
        // measures from.
        if (!moved.isInCurrentSelection() && view_.getResizeBox())
            names = view_.getResizeBox()->getSelectedNames();
    } else if (option == u"group") {
        if (const auto* tab = as<VSTab>(drop.target))
            target = tab->getSelected();
        if (auto* stack = as<VSCurrentSelection>(drop.target)) {
            stack->setExpandChild(moved);
            if (auto* list = as<VSSelectionList>(&moved); list && !moved.isInCurrentSelection())
                list->setDropDownVisible(false);
        }
        // The names start over: only selected components and containers of a current selection are
        // grouped, and those that are in such a container already stay out.
        names = u"";
        for (const Ref<VSObject>& view : pane().getSelectedViews()) {
            if ((as<CurrentSelectionComponent>(view) || as<VSCurrentSelection>(view)) &&
                !view->isInCurrentSelection())
                append(names, view->getName());
        }
    }

    // "right" and "down" are both sent as a move with an offset. The other options keep their
    // names and have no offset.
    const Text sent = offset ? Text(VSLayoutEvent::MOVE) : option;
    if (!drop.event->ctrlKey())
        return drop.events->push(make<VSLayoutEvent>(names, target, sent, offset, false, -1, &pane()));
    // With Ctrl a copy is placed instead. The boxes are refreshed and the names gathered before
    // the selection is cleared, because both are read from it.
    refreshSelectedBoxes();
    pane().clearSelectedObjects();
    moved.setCopySource(true);
    drop.events->push(make<VSCopyAndColocateEvent>(names, pane().getID(), moved.getGridPosition(), false,
                                                   target, sent, offset, false, -1, &pane()));
}

// ---- The view's side of it.

void VSObjectObj::refreshResizeBoxVisible(bool force)
{
    // The grid inside a crosstab shares the info of the crosstab, and has no resize box of its own.
    const auto* whole = as<const VSObject>(parent());
    const bool isPart = whole && whole->getAssemblyInfo() == getAssemblyInfo();
    if (isPart || (!getResizeBox() && !force && !isSelected()))
        return;
    const VSObject* container = getContainer();
    // In a tab the object shows its own box. In another container it does so only while the
    // container is selected, too.
    const bool shows = isVisible() && isSelected() && !isMaxMode() &&
                       (!container || as<const VSTab>(container) || container->isSelected());
    if (!getResizeBox() && (shows || force) && getVSContext() && (isAnnotationObj() || isPermitted(LAYOUT))) {
        setResizeBox(createResizeBox());
        mover().listenTo(*getResizeBox());
        getResizeBox()->setContext(getVSContext());
        // All directions are switched off first, so that only those that resetResizable turns on
        // can be used.
        disableResize();
        resetResizable();
        refreshResizeBox();
    }
    // A box that was forced for an object that isn't selected stays hidden.
    if (getResizeBox())
        getResizeBox()->setVisible(shows);
}

Ref<AbstractResizeBox> VSObjectObj::createResizeBox()
{
    return make<GridResizeBox>(this);
}

void VSObjectObj::resetResizable()
{
    for (const int direction : ResizeBox::DIRECTIONS) {
        if (getResizeBox())
            getResizeBox()->setResizable(direction, true);
    }
}

void VSObjectObj::disableResize()
{
    for (const int direction : ResizeBox::DIRECTIONS) {
        if (getResizeBox())
            getResizeBox()->setResizable(direction, false);
    }
}

void VSObjectObj::setAnchorMode(bool on)
{
    // Anchors need a box even when the object isn't selected, hence the force. There may still be
    // none afterwards, for example without the permission for layout.
    if (on && !getResizeBox())
        refreshResizeBoxVisible(true);
    if (getResizeBox())
        getResizeBox()->setAnchorMode(on);
    if (!on)
        refreshResizeBoxVisible();
}

void VSObjectObj::processResize(ResizeBoxMoveEvent& event, bool checkOthers, const Ref<EventArray>& events)
{
    if (event.resized())
        return mover().resize();
    const std::optional<Position> cell = mover().boxCell();
    if (cell && *cell != getGridPosition()) {
        // For a child that is bound to its container, the question about the layout concerns the
        // container.
        VSObject& moved = bindsChildren(getContainer()) ? *getContainer() : *this;
        if (!layoutObjects(moved, getCoLocatedTargets(), event, events))
            processMoved(event, {}, events);
        // Moving this one has moved all other selected objects, too.
        return;
    }
    refreshResizeBox();
    if (!cell || !checkOthers)
        return;

    // Shapes move by pixels, even when the other selected objects stay in their cells.
    for (const Ref<VSObject>& other : getVSContext()->getSelectedViews()) {
        // The negations turn both casts into flags, which differ if exactly one of the two is a
        // shape. The false keeps that object from handing the drop back.
        if (!as<VSShape>(other) != !as<VSShape>(this))
            return as<VSObjectObj>(other)->processResize(event, false, events);
    }
}

void VSObjectObj::processMoved(ResizeBoxMoveEvent& event, const std::optional<Position>& cell,
                               const Ref<EventArray>& events)
{
    mover().moveSelected(event, cell, events);
}

void VSObjectObj::moveComplete(ResizeBoxMoveEvent& event)
{
    // endMove uses the pane without a test, so this check has to come before it.
    if (!getVSContext())
        return;
    mover().endMove();
    if (event.moved())
        return;
    for (const Ref<VSObject>& view : getVSContext()->getObjects()) {
        if (view->getResizeBox())
            view->refreshResizeBox();
    }
}

Ref<AssetEvent> VSObjectObj::createResizeEvent(const Text&, const Dimension& size, const Position& cell)
{
    return make<ResizeVSAssemblyEvent>(getName(), size, cell);
}

std::vector<Ref<VSObject>> VSObjectObj::getCoLocatedTargets()
{
    // This gives one target at most, and none while the box is outside the grid. The version in
    // VSFloatableObj can return several.
    const std::optional<Position> cell = mover().boxCell();
    const Ref<VSObject> target = cell ? mover().findTarget(*cell) : nullptr;
    return target ? ObjectMover::Views{target} : ObjectMover::Views();
}

bool VSObjectObj::layoutObjects(VSObject& moved, const std::vector<Ref<VSObject>>& targets,
                                ResizeBoxMoveEvent& event, const Ref<EventArray>& events)
{
    return mover().askForLayout(moved, targets, event, events);
}

void VSObjectObj::setOverlap(bool overlaps)
{
    // An object without marks counts as not overlapped, so clearing it neither creates marks nor
    // repaints.
    if ((marks_ && marks_->isOverlapped) == overlaps)
        return;
    marks().isOverlapped = overlaps;
    paintObject();
}

void VSObjectObj::setHighlightBorder(bool highlights)
{
    marks().highlightsOverlap = highlights;
}

}  // namespace fl
