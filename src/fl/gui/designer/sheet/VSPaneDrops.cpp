// Drops on the designer's pane: entries of the trees, and filters that leave their container.

#include "fl/control/vs/EventArray.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/designer/sheet/LayoutOptionDialog.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/resize/ResizeBox.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/SelectionCapabilities.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "platform/control/DragManager.h"

namespace fl {

namespace {

// In pixels. If the pointer is this close to the next cell, that one is used.
constexpr double kSlack = 5;

bool isDroppable(const AssetEntry& entry)
{
    // A viewsheet entry passes only if it is no snapshot, while components and shapes are
    // recognised by their type alone.
    return entry.isColumn() || entry.isTable() || entry.isVariable() ||
           (entry.isViewsheet() && !entry.isVSSnapshot()) || entry.getType() == AssetEntry::COMPONENT ||
           entry.getType() == AssetEntry::SHAPE;
}

// Only the first entry is tested, so a drag of several is judged by the one in front. The empty
// check has to come first, because front() needs an element.
bool canBePlaced(const std::vector<Ref<AssetEntry>>& entries)
{
    return !entries.empty() && !entries.front()->isWorksheet() && !entries.front()->isVSSnapshot();
}

// Works in grid cells, not pixels: a view at column 2, row 3 that is 4 wide and 3 high covers cell
// (4, 4).
bool covers(const VSObject& view, const Position& cell)
{
    const Position first = view.getGridPosition();
    const Dimension size = view.getGridSize();
    return platform::Rect{first.x, first.y, size.width, size.height}.contains({cell.x, cell.y});
}

}  // namespace

bool VSPane::isAssetAccepted(const Ref<AssetEntry>& entry) const
{
    return entry && EVPane::isAssetAccepted(entry) && isDroppable(*entry);
}

std::optional<Position> VSPane::dropCell(const platform::PointerEvent& event) const
{
    if (!getGrid())
        return {};
    const platform::Point at = getGrid()->stageToLocal(event.stage);
    return locateCell(at.x, at.y, kSlack, kSlack);
}

// Returns the first view that covers the cell, or null if the entry is a shape or can't be
// dropped. Without an entry, as for filters that leave a container, neither the entry's type nor
// the view's own acceptance counts.
Ref<VSObject> VSPane::overlapTarget(const Position& cell, const Ref<AssetEntry>& entry) const
{
    if (entry && (!isDroppable(*entry) || entry->getType() == AssetEntry::SHAPE))
        return {};
    for (Ref<VSObject> view : getObjects()) {
        if (as<VSShape>(view) || view->isEmbedded())
            continue;
        // A view in a container stands for that container, whose larger area is then tested. A
        // child of a tab stays the target itself. The loop variable is a copy, so the list of
        // objects isn't changed.
        if (VSObject* container = view->getContainer(); container && !as<VSTab>(container))
            view = container;
        // A view that accepts the dragged entry handles the drop itself, so it is passed over and
        // the search goes on.
        if (covers(*view, cell) && !(entry && view->isDragAccepted(Transferable::dragged())))
            return view;
    }
    return {};
}

void VSPane::markOverlap(bool isDragging, const VSObject* target) const
{
    for (const Ref<VSObject>& view : getObjects()) {
        view->setHighlightBorder(isDragging);
        view->setOverlap(view == target);
    }
}

void VSPane::dnd(platform::DragEvent& event)
{
    // When a view has accepted the drag, it also handles the drop.
    if (isPreviewPane() || (event.type != on::dragEnter && event.target.get() != this))
        return;
    if (event.type == on::dragOver) {
        const Ref<Transferable> payload = Transferable::dragged();
        const std::vector<Ref<AssetEntry>> entries = getDragEntries(payload);
        const std::optional<Position> cell = dropCell(event);
        Ref<VSObject> target;
        if (as<VSSelectionTransferable>(payload)) {
            target = cell ? overlapTarget(*cell) : nullptr;
        } else if (canBePlaced(entries)) {
            // Off the cells, the marks stay as they were and the base class doesn't get this
            // event.
            if (!cell)
                return;
            target = overlapTarget(*cell, entries.front());
        }
        markOverlap(true, target.get());
    } else if (event.type != on::dragEnter) {
        // Reached when the drag leaves or ends, so that no border or overlap mark stays behind.
        markOverlap(false);
    }
    EVPane::dnd(event);
}

void VSPane::dropTreeEntries(const std::vector<Ref<AssetEntry>>& entries, platform::DragEvent& event)
{
    const std::optional<Position> cell = dropCell(event);
    if (!cell || !canBePlaced(entries))
        return;
    const auto drop = make<DragVSAssetEvent>(make<ListObject<Ref<AssetEntry>>>(entries), cell);
    Ref<VSObject> target = overlapTarget(*cell, entries.front());
    if (!target)
        return fireAssetEvent(drop);

    // Must be read before the next step replaces a tab's child by the tab, since it concerns the
    // view that was hit.
    const bool sharesTab = (target->supportsTab() || as<VSTab>(target)) && !target->isEmbedded();
    if (VSObject* container = target->getContainer())
        target = container;
    // The pointer's place within the cell: at 130, with the cell at 100 and an offset of 10, this
    // gives 20. Because of kSlack it can be negative, if the next cell was chosen. It is worked
    // out now, since the answer comes later.
    const platform::Point at = getGrid()->stageToLocal(event.stage);
    const Position inCell(at.x - getCellX(platform::toInt32(cell->x)) - getOffset().x,
                          at.y - getCellY(platform::toInt32(cell->y)) - getOffset().y);

    // Runs when the dialog is left. An empty option sends nothing, so the drop has no effect.
    const auto answered = [this, drop, inCell, name = target->getName()](const Text& option) {
        if (!option)
            return;
        drop->putObject(u"option", option);
        drop->putObject(u"target", name);
        if (option == LayoutOptionDialog::MOVE) {
            drop->putNumber(u"pixelX", std::floor(inCell.x));
            drop->putNumber(u"pixelY", std::floor(inCell.y));
        }
        fireAssetEvent(drop);
    };
    LayoutOptionDialog::createDialog(*this, *entries.front(), *target, sharesTab)->whenLeft({this, answered});
}

void VSPane::dropCSComponent(const Ref<Object>& object, platform::PointerEvent& event)
{
    auto* view = as<VSObject>(object);
    const std::optional<Position> cell = dropCell(event);
    if (!view || !cell)
        return;
    // Dropped on another view, the filter is laid out with that target. The return keeps the plain
    // move below from being sent as well.
    if (const Ref<VSObject> target = overlapTarget(*cell)) {
        const auto move = make<ResizeBoxMoveEvent>(ResizeBox::OBJECT_MOVE, false, true, &event);
        view->layoutObjects(*view, {target}, *move, make<EventArray>(this));
        return;
    }
    if (as<VSTimeSlider>(view))
        clearFormatProviders();
    // The move is relative and counted in cells: from (2, 3) to (5, 1) it is (3, -2).
    const Position offset(cell->x - view->getGridPosition().x, cell->y - view->getGridPosition().y);
    fireAssetEvent(
        make<VSLayoutEvent>(view->getName(), Text(), VSLayoutEvent::MOVE, offset, false, -1, this));
}

}  // namespace fl
