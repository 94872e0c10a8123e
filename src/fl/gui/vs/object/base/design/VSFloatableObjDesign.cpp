// Moving and resizing by pixels.
#include "fl/ContextManager.h"
#include "fl/control/vs/EventArray.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/VSFloatableObj.h"
#include "fl/gui/vs/object/base/design/ObjectMover.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

namespace {

// The number of rows or columns that a length reaches into.
template <class SizeOf>
double cellsFor(double length, int most, SizeOf sizeOf)
{
    int count = 0;
    double end = 0;
    // With columns of 20, a length of 50 gets past two of them and gives 3, while exactly 40 gives
    // 2. A length of 0 still gives 1. The test of end against length stops at an exact fit;
    // without it, columns of size 0 right behind the end would be counted, too.
    while (count < most && end + sizeOf(count) <= length && end < length)
        end += sizeOf(count++);
    return end == length && count > 0 ? count : count + 1;
}

Ref<AssetEvent> changeOf(const Ref<VSAssemblyInfo>& info, std::initializer_list<Text> flags)
{
    const Ref<AssetEvent> event = make<EditPropertyOverEvent>(info);
    for (const Text& flag : flags)
        event->putFlag(flag, true);
    return event;
}

}  // namespace

Text VSFloatableObj::getStatus() const
{
    const AbstractResizeBox* box = getResizeBox();
    // While the box is dragged, a hint about the grid replaces the usual status.
    return box && (box->resizing() || box->moving())
               ? ContextManager::getString(u"viewer.viewsheet.snapToGrid")
               : VSObjectObj::getStatus();
}

Ref<AbstractResizeBox> VSFloatableObj::createResizeBox()
{
    const Ref<AbstractResizeBox> box = make<AbstractResizeBox>(this);
    box->setSupportsShift(true);
    return box;
}

void VSFloatableObj::setPixelPosition(const Position& position)
{
    const Dimension size = getPixelSize();
    // On false the info is unchanged, so neither a layout nor an event is needed.
    if (!setResizeInfo({position.x, position.y, size.width, size.height}))
        return;
    layoutVSObject();
    fireAssetEvent(changeOf(getAssemblyInfo(), {u"move_only"}));
}

void VSFloatableObj::setPixelSize(const Dimension& size)
{
    if (auto* info = infoAs<FloatableVSAssemblyInfo>()) {
        info->setPixelSize(size);
        layoutVSObject();
        fireAssetEvent(changeOf(getAssemblyInfo(), {u"move_resize"}));
    }
}

// Returns true only if new values were stored, which tells the callers to lay out the object and
// send an event.
bool VSFloatableObj::setResizeInfo(const Rect& box, bool leftTab)
{
    const EVPane* pane = getVSContext();
    auto* info = infoAs<FloatableVSAssemblyInfo>();
    if (!pane || !info)
        return false;
    const Position header = pane->getOffset();
    // A child that stays in its tab keeps its cell, and only its offset and size can change.
    // Otherwise the cell is looked up from the corner, which is held at 0 when the box sticks out
    // at the top or left.
    const std::optional<Position> cell =
        !leftTab && as<VSTab>(getContainer())
            ? getGridPosition()
            : pane->locateCell(std::max(box.x, 0.0) + header.x, std::max(box.y, 0.0) + header.y, 1, 1);
    if (!cell) {
        refreshResizeBox();
        return false;
    }
    // Events carry whole pixels, but on a zoomed sheet a finger moves by fractions.
    const Position away(platform::nearest(box.x - pane->getCellX(platform::toInt32(cell->x))),
                        platform::nearest(box.y - pane->getCellY(platform::toInt32(cell->y))));
    // With a corner at 47.6 and a column that starts at 40, the offset is 8. A negative one is
    // stored as 0.
    const Position offset(std::max(away.x, 0.0), std::max(away.y, 0.0));
    const Dimension size(platform::nearest(box.width), platform::nearest(box.height));
    // A drop that changes nothing after rounding ends here.
    if (*cell == getGridPosition() && offset == info->getPixelOffset() && size == info->getPixelSize()) {
        refreshResizeBox();
        return false;
    }
    setGridPosition(*cell);
    info->setPixelOffset(offset);
    info->setPixelSize(size);
    // The offset adds to the length: 8 pixels of offset and a width of 33 reach 41 pixels, which
    // takes 3 columns of 20.
    setGridSize(
        {cellsFor(away.x + size.width, pane->getColCount(), [this](int n) { return getColWidth(n); }),
         cellsFor(away.y + size.height, pane->getRowCount(), [this](int n) { return getRowHeight(n); })});
    return true;
}

std::vector<Ref<VSObject>> VSFloatableObj::getCoLocatedTargets()
{
    std::vector<Ref<VSObject>> targets;
    if (!getResizeBox() || as<VSShape>(this))
        return targets;
    for (const Ref<VSObject>& other : ObjectMover::of(*this).viewsUnderBox()) {
        if (!other->isVisible() || as<VSShape>(other) || other == this || other->getContainer() == this ||
            other->isEmbedded() || other->isSelected() || other->isInCurrentSelection() ||
            other->isInGroupContainer())
            continue;
        const Rect covered = coveredBounds(*other);
        // An object that already overlaps the present bounds isn't a new target, so moving within
        // an overlap raises no question about it.
        if (colocated(getResizeBox()->getRectangle(), covered) && !getPixelBounds().intersects(covered))
            targets.push_back(other);
    }
    return targets;
}

void VSFloatableObj::processResize(ResizeBoxMoveEvent& event, bool, const Ref<EventArray>& events)
{
    const std::vector<Ref<VSObject>> targets = event.resized() ? ObjectMover::Views() : getCoLocatedTargets();
    if (!targets.empty()) {
        // Once the question is open, the answer does the rest. Without a question, a child of a
        // tab leaves the tab before the plain move.
        if (layoutObjects(*this, targets, event, events))
            return;
        if (as<VSTab>(getContainer()))
            getVSContext()->moveOutTab(this, true, events);
    }
    processResize0(event, events);
}

void VSFloatableObj::processResize0(ResizeBoxMoveEvent& event, const Ref<EventArray>& events)
{
    if (event.resized())
        processMoveResize(false, {}, event, events);
    else
        processMoved(event, {}, events);
}

void VSFloatableObj::processMoveResize(bool leftTab, const std::optional<Position>& cell,
                                       ResizeBoxMoveEvent& event, const Ref<EventArray>& events)
{
    if (as<VSAnnotationLine>(this) || !getResizeBox())
        return;
    // In a current-selection container only the cell counts, and without a new one nothing is
    // sent. Elsewhere the box in pixels decides, and the cell argument isn't used.
    if (isInCurrentSelection()) {
        if (!cell || *cell == getGridPosition())
            return;
        setGridPosition(*cell);
    } else if (!setResizeInfo(getResizeBox()->getRectangle(), leftTab)) {
        return;
    }
    layoutVSObject();
    events->push(event.resized() ? changeOf(getAssemblyInfo(), {u"move_resize"})
                                 : changeOf(getAssemblyInfo(), {u"move_only", u"move_resize"}));
    // This is a clone, so later changes to the info don't alter the state that was kept with the
    // event.
    sentInfo_ = cloneOf(getAssemblyInfo());
}

}  // namespace fl
