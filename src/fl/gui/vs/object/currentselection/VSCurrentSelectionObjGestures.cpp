// What the pointer does in a current-selection container: it reorders children, drops fields, and moves the
// divider of the titles and the lower edges of children.

#include "fl/ContextManager.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/DataRef.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/currentselection/VSCurrentSelectionObj.h"
#include "fl/gui/vs/object/selection/FilterTools.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/util/Marks.h"
#include "fl/widget/base/SwipeScroll.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// Distance at scale 1 within which the pointer catches the divider.
constexpr double kDividerReach = 3;
constexpr double kLeastRows = 3;

// The view or the row whose title is being dragged; none when something else is dragged.
platform::Component* draggedObject(const Ref<Transferable>& payload)
{
    const auto* selection = as<VSSelectionTransferable>(payload);
    return selection ? selection->getObject().get() : nullptr;
}

// The visible part of a child that is cut off by scrolling, so that the drop frame does not reach
// beyond the container.
double shownHeightOf(const VSObject& child)
{
    return child.scrollWindow() ? child.scrollWindow()->height : child.height();
}

// Describes a dragged column as an asset entry, for payloads that bring no entry of their own. The
// path joins table, entity and attribute: Orders, Sales and Price give Orders^Sales^Price. The
// column must have a data reference.
Ref<AssetEntry> entryOf(const DataColumn& column)
{
    const DataRef& ref = *column.getDataRef();
    const auto entry =
        make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::COLUMN,
                         column.getTable() + u"^" + textOf(ref.getEntity()) + u"^" + ref.getAttribute());
    entry->setObjProperty(u"entity", ref.getEntity());
    entry->setObjProperty(u"attribute", ref.getAttribute());
    entry->setObjProperty(u"dtype", ref.getDataType());
    entry->setObjProperty(u"refType", textOf(ref.getRefType()));
    entry->setObjProperty(u"table", column.getTable());
    entry->setObjProperty(u"alias", ref.getName());
    return entry;
}

}  // namespace

platform::Point VSCurrentSelectionObj::pointer() const
{
    return platform::Stage::current()->pointer().placeIn(*this);
}

// Returns the first match. With boundaries 20, 50, 100 and 200 and a tolerance of 4, y 53 finds
// index 1 and y 54 finds none. The test for equality is there for a tolerance of 0, where the
// distance alone could not match.
std::optional<int> VSCurrentSelectionObj::boundaryUnderPointer(double tolerance) const
{
    const auto found = std::ranges::find_if(boundaries_, [y = pointer().y, tolerance](double boundary) {
        return boundary == y || std::abs(boundary - y) < tolerance;
    });
    return found == boundaries_.end() ? std::nullopt : std::optional(int(found - boundaries_.begin()));
}

// ---- Where a drop would land.

bool VSCurrentSelectionObj::supportsDnd() const
{
    // Without the right to edit, a user who may view can still rearrange if the info allows ad hoc
    // changes.
    return getAssemblyInfo() && isEnabled() &&
           (isPermitted(EDIT) || (isPermitted(VIEW) && getCSInfo().isAdhocEnabled()));
}

void VSCurrentSelectionObj::notifyObjectSelect(Object&)
{
    getVSContext()->freeze();
    // The button may be released anywhere on the stage, so this view cannot wait for a release of
    // its own.
    stage()->pointer().whenLetGo(*this, {this, &VSCurrentSelectionObj::endDrag});
}

void VSCurrentSelectionObj::endDrag()
{
    if (getVSContext() && DragManager::isDragging())
        getVSContext()->design().getDropIndicator().surface().clear();
}

void VSCurrentSelectionObj::setDndObject(const Ref<Transferable>& payload)
{
    const auto* view = as<VSObject>(draggedObject(payload));
    // A view from another parent cannot be inserted here. Rows and fields are no views and leave
    // inserting allowed.
    supportInsert_ = !view || view->getParentVS() == getParentVS();
}

bool VSCurrentSelectionObj::isDragAccepted(const Ref<Transferable>& payload)
{
    platform::Component* object = draggedObject(payload);
    // There are three kinds of payload. A view must share the parent of this container, a row must
    // be one of this container's own, and anything else has to carry exactly one column.
    if (const auto* view = as<VSObject>(object))
        return view->getParentVS() == getParentVS();
    if (object)
        return object->parent() == outContainer_.get();
    return columnsOf(payload).size() == 1 && VSCompositeObj::isDragAccepted(payload);
}

void VSCurrentSelectionObj::dnd(platform::DragEvent& event, bool replace)
{
    VSCompositeObj::dnd(event, replace);
    const Ref<Transferable> payload = Transferable::dragged();
    supportInsert_ = isDragAccepted(payload);
    // Comes after the base call, as calcIndex needs the drop indicator. The pointer serves as a
    // flag: a dragged view or row is inserted, whereas a column may also replace a child.
    if (supportInsert_)
        calcIndex(draggedObject(payload));
}

// Follows the indicator of a child, so that a drag over a child also marks the container.
void VSCurrentSelectionObj::paintDndIndicator(VSObject& child)
{
    setDropIndicator(child.isDropIndicator());
    calcIndex(false);
}

void VSCurrentSelectionObj::setDropIndicator(bool shows)
{
    // The indicator stays on while a child still shows its own; otherwise moving from the
    // container onto a child would wipe the mark.
    if (shows == isDropIndicator() || (!shows && std::ranges::any_of(getChildren(), [](const auto& child) {
            return child->isDropIndicator();
        })))
        return;
    VSCompositeObj::setDropIndicator(shows);
    if (!shows)
        getVSContext()->design().getDropIndicator().surface().clear();
}

// Finds where a drop would go. The result is kept after the indicator has disappeared, which happens just
// before the drop.
void VSCurrentSelectionObj::calcIndex(bool insertsAlways)
{
    if (!isDropIndicator() || !DragManager::isDragging())
        return;
    const int count = int(getChildren().size());
    // If nothing can be inserted, the lines between children get no reach, which leaves the whole
    // child as a target for replacing.
    const std::optional<int> boundary = boundaryUnderPointer(supportInsert_ ? GAP * markScaleOf(*this) : 0);
    // The last boundary at or above the pointer. With two children and boundaries 20, 50, 100 and
    // 200, y 70 gives 1, the second child. That means replacing it, or inserting at 2 if
    // insertsAlways is set. y 150 gives 2, which is behind the children and inserts at the end,
    // and y 10 gives -1, which inserts at 0.
    const int under = int(std::ranges::upper_bound(boundaries_, pointer().y) - boundaries_.begin()) - 1;

    DropMark mark;
    // For a row, the index counts rows and not children; dropObject and insertLineY make the same
    // distinction.
    if (as<VSTitleCell>(draggedObject(Transferable::dragged())))
        mark.insert = getChildInsertPos();
    else if (boundary || under < 0 || under >= count)
        mark.insert = std::clamp(boundary.value_or(under), 0, count);
    else if (insertsAlways)
        mark.insert = under + 1;
    else
        mark.replace = under;
    // Turns an insert that is not allowed into replacing the child behind that place. Behind the
    // last child there is none, so nothing is marked.
    if (!supportInsert_ && mark.insert)
        mark = {.insert = {}, .replace = *mark.insert < count ? mark.insert : std::nullopt};

    if (std::exchange(mark_, mark) != mark)
        paintIndicator();
}

// The index behind the row under the pointer. Over the title, it is that of the first row in sight.
int VSCurrentSelectionObj::getChildInsertPos() const
{
    const double y = pointer().y - getTitleRowHeight();
    int index = 0;
    for (const Ref<VSTitleCell>& row : outsels_) {
        // With rows at 0, 18 and 36, a pointer at 20 has two rows starting above it, giving 2.
        // Over the title, the rows that are scrolled out entirely are counted instead.
        if (row->isVisible() && (y > 0 ? row->y() < y : row->bounds().bottom() < 0))
            ++index;
    }
    return index;
}

// The position of the line that marks where a drop would go, in this object's coordinates.
double VSCurrentSelectionObj::insertLineY(int index) const
{
    const double top = getTitleRowHeight();
    if (as<VSTitleCell>(draggedObject(Transferable::dragged()))) {
        // The line runs below the row in front of the index, so index 0 has no such row and uses
        // the lower edge of the title.
        const bool isFirst = index <= 0 || index > int(outsels_.size());
        // The inner maximum keeps the range valid when the view is lower than its title.
        return isFirst ? top
                       : std::clamp(top + outsels_[std::size_t(index - 1)]->bounds().bottom(), top,
                                    std::max(top, height()));
    }
    if (boundaries_.empty())
        return std::min(top + outRowCount() * getDataRowHeight(), height());
    // The cap matters when the last child reaches the bottom: boundaries_ then has no separate
    // entry for its lower end, and the bottom of the view takes its place.
    return boundaries_[std::min(std::size_t(index), boundaries_.size() - 1)];
}

void VSCurrentSelectionObj::paintIndicator()
{
    if (!isDropIndicator() || !getVSContext())
        return;
    // The shape belongs to the sheet and is shared, so the lines are offset by x() and y(). The
    // children lie on the sheet as well, so their coordinates are used without an offset.
    platform::Shape& shape = getVSContext()->design().getDropIndicator();
    platform::Surface& surface = shape.surface();
    GUITool::activate(shape);
    surface.clear();
    surface.lineStyle({.width = 2, .colour = marks::kTarget});
    const std::vector<Ref<VSObject>> children = getChildren();
    // The mark may be older than the present children, so its index is checked again.
    if (mark_.replace && *mark_.replace < int(children.size())) {
        const VSObject& child = *children[std::size_t(*mark_.replace)];
        surface.rect(child.x(), child.y(), child.width(), shownHeightOf(child));
    } else if (mark_.insert) {
        surface.moveTo(x(), y() + insertLineY(*mark_.insert));
        surface.lineTo(x() + width(), y() + insertLineY(*mark_.insert));
    }
}

// ---- Drops.

void VSCurrentSelectionObj::drop(const Ref<Transferable>& payload, bool)
{
    if (const auto* selection = as<VSSelectionTransferable>(payload)) {
        DragManager::setAction(platform::DragAction::move);
        dropObject(*selection);
    } else if (columnsOf(payload).size() == 1) {
        dropColumn(payload);
    }
}

void VSCurrentSelectionObj::dropColumn(const Ref<Transferable>& payload)
{
    const auto* assets = as<AssetTransferable>(payload);
    // An asset payload brings its entry; for other columns one is built.
    const Ref<AssetEntry> entry =
        assets ? assets->getAssetEntries()->at(0) : entryOf(columnsOf(payload).front());
    // A sheet must not be put into itself, so this drop ends with a message and sends nothing.
    if (looseEquals(entry, getVSContext()->getEntry()))
        return AlertManager::alert(ContextManager::getString(u"common.composition.selfUseForbidden"));
    getVSContext()->fireAssetEvent(
        make<DragVSAssetEvent>(listOf({entry}), getGridPosition(), getName(), mark_.insert.value_or(0)));
}

void VSCurrentSelectionObj::dropObject(const VSSelectionTransferable& payload)
{
    EVPane& pane = *getVSContext();
    auto* view = as<VSObject>(payload.getObject());
    if (view && view->getContainer() != this) {
        // Noted before the event goes out, so that processInfoChanged can open the view when it
        // arrives.
        expandChild_ = view;
        return pane.fireAssetEvent(
            make<VSLayoutEvent>(view->getName(), getName(), VSLayoutEvent::GROUP, std::nullopt, false,
                                mark_.insert.value_or(mark_.replace.value_or(-1)), &pane, !isInsert()));
    }

    // The server counts all names of the info, including those that have no view.
    const List<Text> names = getCSInfo().getAbsoluteAssemblies();
    const std::vector<Ref<VSObject>> children = getChildren();
    const int from =
        view ? names->indexOf(view->getName()) : outContainer_->childIndex(payload.getObject().get());
    // Moving within the container needs a place to insert. Dropping a child on another one changes
    // nothing.
    if (from < 0 || !mark_.insert)
        return;
    const std::size_t before = std::size_t(*mark_.insert);
    // Translates from views to names. If the info names A, B and C but B has no view, inserting at
    // 1 means in front of C, which is index 2 for the server. Behind the last view it is the
    // number of names. Rows need no translation.
    const int to = !view                      ? *mark_.insert
                   : before < children.size() ? names->indexOf(children[before]->getName())
                                              : names->size();
    // In front of itself or in front of its successor, the moved item would stay where it is: for
    // index 1 these are 1 and 2.
    if (to != from && to != from + 1)
        pane.fireAssetEvent(make<UpdateCurrentSelectionEvent>(getName(), from, to, !view));
}

// ---- Resizing.

Ref<AssetEvent> VSCurrentSelectionObj::createResizeEvent(const Text& name, const Dimension& size,
                                                         const Position& cell)
{
    // Keeps the container at three rows or more, whatever height is asked for; the width is passed
    // on unchanged.
    return VSCompositeObj::createResizeEvent(name, {size.width, std::max(size.height, kLeastRows)}, cell);
}

// Watches the pointer on the whole stage, since it mostly moves over the children and not over the container
// itself.
void VSCurrentSelectionObj::trackPointer(bool tracks)
{
    platform::Stage* stage = platform::Stage::current();
    if (stage && tracks)
        stage->listen(on::move, Handler(this, &VSCurrentSelectionObj::mouseMove), {.capture = true});
    else if (stage)
        stage->unlisten(on::move, Handler(this, &VSCurrentSelectionObj::mouseMove), true);
}

void VSCurrentSelectionObj::mouseMove(platform::PointerEvent& event)
{
    if (resizing_) {
        // Else a short way would tap what lies below.
        platform::Stage::current()->pointer().dropTap();
        return paintResizeLine();
    }
    // With a button held, the grip is left as it was, so a press that began elsewhere does not
    // turn into a resize.
    if (event.buttonDown || !isShown() || isEmbedded() || !isEnabled() || DragManager::isDragging())
        return;
    const Grip before = std::exchange(grip_, mouseIn() ? gripUnderPointer() : Grip());
    // The grip itself has been renewed with its start and child; just the cursor can stay when the
    // kind is the same.
    if (grip_.kind == before.kind || isPaintFormat())
        return;
    Cursors::removeAll();
    if (isResize()) {
        const Name cursor = grip_.kind == Grip::Kind::divider ? Name(u"HMouse") : Name(u"VMouse");
        Cursors::add(platform::StyleSheet::declared(u".Cursors", cursor), Cursors::Priority::medium,
                     {-8, -10});
    }
}

VSCurrentSelectionObj::Grip VSCurrentSelectionObj::gripUnderPointer() const
{
    const double fromDivider = pointer().x - width() * getTitleRatio();
    // The divider is tested first and wins where it crosses an edge. At a width of 400 and a ratio
    // of 0.25 it lies at 100, so a pointer at 102 is caught with a start of 2.
    if (std::abs(fromDivider) < kDividerReach * markScaleOf(*this) && isInTitleResize())
        return {Grip::Kind::divider, fromDivider};

    const std::vector<Ref<VSObject>> children = getChildren();
    // Boundary i is the upper edge of child i, so the child to resize is i - 1. No boundary and
    // the first one both give -1. If the last child ends above the bottom of the view, the
    // boundary of that bottom gives an index past the children. Both cases are refused below.
    const int above = isPermitted(LAYOUT) ? boundaryUnderPointer(GAP).value_or(0) - 1 : -1;
    if (above < 0 || above >= int(children.size()))
        return {};
    const auto* child = as<CurrentSelectionComponent>(children[std::size_t(above)]);
    // A closed child shows just its title and has no height to change.
    return child && child->isDropDownVisible()
               ? Grip{Grip::Kind::childEdge, pointer().y, children[std::size_t(above)]}
               : Grip();
}

// Whether the pointer may move the divider, which runs through rows and titles but not through the bodies of
// children.
bool VSCurrentSelectionObj::isInTitleResize() const
{
    return pointer().y >= getTitleRowHeight() &&
           std::ranges::none_of(getChildren(), [&](const Ref<VSObject>& child) {
               const auto* list = as<VSCompositeObj>(child);
               const double y = stage()->pointer().placeIn(*child).y;
               // The pointer is in the body if it is below the first row and still within the
               // child. A child whose title, or for other kinds a part, is selected does not block
               // the divider.
               return y > getRowHeight(1) && y < child->height() &&
                      !(list ? list->isTitleSelected() : child->isPartSelected());
           });
}

void VSCurrentSelectionObj::startResize()
{
    // A row keeps its presses.
    chosenRow_ = {};
    // A drag on a grip must not scroll at the same time. The next press without a grip turns
    // swiping on again.
    swipe_->setEnabled(!isResize());
    if (!isResize() || !stage())
        return;
    // From here on mouseMove draws the line and looks for no new grip, and processInfoChanged
    // leaves the grip alone.
    resizing_ = true;
    getVSContext()->freeze();
    stage()->pointer().whenLetGo(*this, {this, &VSCurrentSelectionObj::mouseUp});
    paintResizeLine();
}

void VSCurrentSelectionObj::mouseUp(platform::PointerEvent& event)
{
    resizing_ = false;
    // The state is reset before any return, so that no way out leaves a drag behind. What was held
    // lives on in the local copy.
    const Grip held = std::exchange(grip_, {});
    Cursors::removeAll();
    // thisRollOut kept the tracking on while the button was down, so it is settled here.
    trackPointer(mouseIn());
    if (!getVSContext())
        return;
    // With grip_ empty, this just erases the line.
    paintResizeLine();
    if (event.cancelledTouch)
        return;
    // The start is the offset at which the divider was grabbed; taking it off prevents a jump by
    // that amount. At an edge it is the old y, so the difference is the distance moved. A child
    // that has vanished meanwhile is skipped.
    if (held.kind == Grip::Kind::divider)
        moveDivider(pointer().x - held.start);
    else if (held.child)
        resizeChild(*held.child.get(), pointer().y - held.start);
}

// Only sends the new ratio. The divider moves when the server has answered.
void VSCurrentSelectionObj::moveDivider(double x)
{
    const double ratio = std::clamp(x / width(), 0.0, 1.0);
    // Changes of up to 0.01 units are not sent. The condition is written as a negation so that
    // NaN, which a width of 0 can produce, returns as well.
    if (!(std::abs(ratio - getTitleRatio()) * width() > 0.01))
        return;
    getCSInfo().setTitleRatio(ratio);
    fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext()));
}

void VSCurrentSelectionObj::resizeChild(VSObject& child, double by)
{
    // With rows of 18, pulling a child of 5 rows down by 36 gives 7. The cast holds because
    // gripUnderPointer takes hold of no other kind of child.
    const double rows = child.getGridSize().height +
                        platform::away(by / as<CurrentSelectionComponent>(&child)->getDataRowHeight());
    // The child must stay lower than the container in rows. A result of 1 is raised to 2, so that
    // one row remains below the title, and the list height is the grid height less that title row.
    if (rows >= 1 && rows < getGridSize().height) {
        child.setGridSize({child.getGridSize().width, std::max(rows, 2.0)});
        if (auto* list = child.infoAs<DropDownVSAssemblyInfo>())
            list->setListHeight(child.getGridSize().height - 1);
    }
    fireAssetEvent(make<EditPropertyOverEvent>(child.getAssemblyInfo(), getVSContext()));
}

void VSCurrentSelectionObj::paintResizeLine()
{
    platform::Shape& shape = getVSContext()->design().getResizeLine();
    platform::Surface& surface = shape.surface();
    // Erasing comes before the test for a grip, which lets mouseUp call this to remove the line.
    surface.clear();
    if (!isResize())
        return;
    GUITool::activate(shape);
    surface.lineStyle({.colour = 0x555555, .snapped = true});
    if (grip_.kind == Grip::Kind::divider) {
        // Taking off the start draws the line where the divider would be, not where the pointer
        // is.
        surface.moveTo(x() + pointer().x - grip_.start, y() + getTitleRowHeight());
        surface.lineTo(x() + pointer().x - grip_.start, y() + height());
    } else {
        surface.moveTo(x(), y() + pointer().y);
        surface.lineTo(x() + width() - 1, y() + pointer().y);
    }
}

void VSCurrentSelectionObj::clearResizeMark()
{
    mark_ = {};
    // Cursors are removed just if a grip was held, so that those set by others stay.
    if (std::exchange(grip_, {}).kind != Grip::Kind::none)
        Cursors::removeAll();
}

bool VSCurrentSelectionObj::needClearCursor() const
{
    // Keeps the resize cursor while the pointer is on a grip.
    return VSCompositeObj::needClearCursor() && !isResize();
}

}  // namespace fl
