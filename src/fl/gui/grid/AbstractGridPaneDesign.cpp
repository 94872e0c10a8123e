// What a pane does with copies, with drags, and with a pointer that is held near one of its edges.

#include "fl/ContextManager.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/gui/grid/GridObject.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kWaitTime = 600;
constexpr double kStepTime = 200;
constexpr double kBand = 15;
constexpr double kBarRoom = 20;

Text captionOf(const Ref<DataRef>& ref)
{
    const auto* column = as<ColumnRef>(ref);
    const auto* inner = column ? as<AttributeRef>(column->getDataRef()) : nullptr;
    return inner ? inner->getCaption().orElse(inner->getAttribute()) : ref->getAttribute();
}

Ref<AssetEntry> entryOf(const DataColumn& column)
{
    const Ref<DataRef>& ref = column.getDataRef();
    const Text path =
        textOf(column.getTable()) + u"^" + textOf(ref->getEntity()) + u"^" + textOf(ref->getAttribute());
    const auto entry = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::COLUMN, path);
    entry->setObjProperty(u"entity", ref->getEntity());
    entry->setObjProperty(u"attribute", ref->getAttribute());
    entry->setObjProperty(u"dtype", ref->getDataType());
    entry->setObjProperty(u"refType", textOf(ref->getRefType()));
    entry->setObjProperty(u"table", column.getTable());
    entry->setObjProperty(u"alias", ref->getName());
    entry->setObjProperty(u"caption", captionOf(ref));
    return entry;
}

}  // namespace

// ---- Copy, cut and paste.

// The one pane whose objects are marked to be pasted. Worksheets and viewsheets have one each.
Weak<AbstractGridPane>& AbstractGridPane::copyPane() const
{
    static auto& panes = *new std::array<Weak<AbstractGridPane>, 2>;
    return panes[dynamic_cast<const VSContext*>(this) ? 1 : 0];
}

void AbstractGridPane::markSelected(int mark)
{
    // Marking the objects deselects them, so they are listed first.
    const std::vector<Ref<GridObject>> selected = getSelectedObjects();
    if (const Ref<AbstractGridPane> before = copyPane().lock())
        before->clearMarks(CUT_COPY);
    copyPane() = this;
    for (const Ref<GridObject>& object : selected)
        mark == CUT ? object->setCutSource(true) : object->setCopySource(true);
    resetActions();
}

List<Text> AbstractGridPane::markedNames(int marks) const
{
    const List<Text> names = listOf<Text>({});
    for (const Ref<GridObject>& object : getObjects()) {
        if ((marks & CUT && object->cutSource()) || (marks & COPY && object->copySource()))
            names->add(object->getName());
    }
    return names;
}

void AbstractGridPane::clearMarks(int marks)
{
    if (copyPane() != this)
        return;
    for (const Ref<GridObject>& object : getObjects()) {
        if (marks & CUT)
            object->setCutSource(false);
        if (marks & COPY)
            object->setCopySource(false);
    }
    if (markedNames(CUT_COPY)->isEmpty())
        copyPane() = nullptr;
    resetActions();
}

void AbstractGridPane::clearTransaction(bool keep)
{
    if (!keep)
        clearMarks(CUT_COPY);
}

bool AbstractGridPane::supportsPaste() const
{
    return copyPane() && !copyPane()->markedNames(CUT_COPY)->isEmpty();
}

void AbstractGridPane::pasteObjects(const std::optional<Position>& position)
{
    if (!supportsPaste() || isPreviewPane())
        return;
    std::optional<Position> cell = position ? position : selectedPosition_;
    if (!cell && grid_)
        cell = grid_->getCurrentPos();

    const Ref<AbstractGridPane> source = copyPane().lock();
    const bool isCut = !source->markedNames(CUT)->isEmpty();
    paste(*source, source->markedNames(isCut ? CUT : COPY), cell.value_or(Position(5, 10)), isCut);
    source->clearMarks(CUT);
}

void AbstractGridPane::listenToDrags()
{
    for (const Name type : {on::dragEnter, on::dragOver, on::dragExit, on::dragDrop})
        listen(type, Handler(this, &AbstractGridPane::dnd));
    listen(on::press, Handler(this, &AbstractGridPane::pressed));
}

// ---- Scrolling by itself.

void AbstractGridPane::pressed(platform::PointerEvent& event)
{
    const auto* target = as<platform::DisplayObject>(event.target);
    const bool isOnStatus = statusBar_ && target && target->isInside(statusBar_.get());
    if (grid_ && !isOnStatus && !grid_->isResizingGrid())
        startAutoScroll();
}

void AbstractGridPane::startAutoScroll()
{
    if (autoScroll_ || !stage() || isScrolledByHost())
        return;
    autoScrollStart_ = stage()->pointer().placeIn(*this);
    autoScroll_ = make<Timer>(kWaitTime, 0, Callback<>(this, &AbstractGridPane::autoScroll));
    autoScroll_->start();
    stage()->pointer().whenLetGo(*this, {this, &AbstractGridPane::stopAutoScroll});
}

void AbstractGridPane::stopAutoScroll()
{
    autoScroll_.reset();
}

void AbstractGridPane::autoScroll()
{
    if (!stage() || !scrollPane_ || !autoScroll_)
        return;
    const platform::Point at = stage()->pointer().placeIn(*this);
    if (at == autoScrollStart_ || scrollPane_->isScrolling())
        return;

    platform::Point step;
    if (at.x < kBand + SGrid::HEADER_COL_WIDTH)
        step.x = -20;
    else if (at.x > width() - kBand - kBarRoom)
        step.x = 20;
    else if (at.y < kBand + SGrid::DEFAULT_ROW_HEIGHT)
        step.y = -SGrid::DEFAULT_ROW_HEIGHT;
    else if (at.y > height() - (statusBar_ ? TF_HEIGHT : 0) - kBand - kBarRoom)
        step.y = SGrid::DEFAULT_ROW_HEIGHT;

    autoScroll_->setDelay(step == platform::Point() ? kWaitTime : kStepTime);
    scrollPane_->setHorizontalScrollPosition(scrollPane_->horizontalScrollPosition() + step.x);
    scrollPane_->setVerticalScrollPosition(scrollPane_->verticalScrollPosition() + step.y);
}

// ---- Drags.

void AbstractGridPane::dnd(platform::DragEvent& event)
{
    if (isPreviewPane())
        return;
    const Value payload = Transferable::dragged();
    if (event.type == on::dragExit || event.type == on::dragDrop) {
        stopAutoScroll();
        if (event.type == on::dragDrop)
            dropped(payload, event);
        return;
    }
    if (event.type == on::dragEnter) {
        startAutoScroll();
        if (!acceptsDrag(payload))
            return;
        DragManager::accept(*this);
    }
    if (as<DataColumnTransferable>(payload.object()))
        DragManager::setAction(platform::DragAction::copy);
}

bool AbstractGridPane::acceptsDrag(const Value& payload) const
{
    if (const auto selection = payload.object<VSSelectionTransferable>()) {
        const auto* view = as<VSObject>(selection->getObject());
        return view && !view->isEmbedded();
    }
    const std::vector<Ref<AssetEntry>> entries = getDragEntries(payload);
    return !entries.empty() && isAssetAccepted(entries.front());
}

void AbstractGridPane::dropped(const Value& payload, platform::DragEvent& event)
{
    if (const auto selection = payload.object<VSSelectionTransferable>())
        return dropCSComponent(selection->getObject(), event);
    const std::vector<Ref<AssetEntry>> entries = getDragEntries(payload);
    if (std::any_of(entries.begin(), entries.end(), [&](const auto& entry) { return entry->equals(entry_); }))
        AlertManager::alert(ContextManager::getString(u"common.composition.selfUseForbidden"));
    else
        dropTreeEntries(entries, event);
}

std::vector<Ref<AssetEntry>> AbstractGridPane::getDragEntries(const Value& payload) const
{
    if (const auto assets = payload.object<AssetTransferable>())
        return assets->getAssetEntries()->items();
    std::vector<Ref<AssetEntry>> entries;
    if (const auto* columns = as<DataColumnTransferable>(payload.object())) {
        for (const DataColumn& column : columns->getDataColumns())
            entries.push_back(entryOf(column));
    }
    return entries;
}

bool AbstractGridPane::isAssetAccepted(const Ref<AssetEntry>& entry) const
{
    const auto says = [&](const Text& key, const Text& value) { return entry->getObjProperty(key) == value; };
    if (entry->isTable())
        return !says(u"CUBE_TABLE", u"true");
    if (entry->isFolder())
        return entry->isQuery() || entry->isPhysicalTable() || says(u"DIMENSION_FOLDER", u"true");
    if (!entry->isColumn())
        return true;
    if (says(u"isCalc", u"true") && says(u"basedOnDetail", u"false"))
        return false;
    const Text refType = entry->getObjProperty(u"refType");
    return getType() != VSMODE || !(VSUtil::isCubeMeasure(refType) || VSUtil::isAggrCalcType(refType));
}

}  // namespace fl
