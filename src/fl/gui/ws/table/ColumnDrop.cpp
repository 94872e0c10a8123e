/*
 * Decides what may be dropped on a worksheet's table and where, marks the place, and fires the
 * events that carry the drop out. enter accepts a payload, over looks for the target again at each
 * move and draws the mark, and drop looks once more before it acts. Both use targetAt, so the mark
 * and the drop follow the same rules. Depending on the payload, a drop moves a subtable, inserts
 * columns, joins two tables or reorders the table's own columns.
 */
#include "fl/gui/ws/table/ColumnDrop.h"

#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/control/ws/event/JoinEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "fl/util/Marks.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

ColumnDrop::ColumnDrop(WSDataTable& table) : table_(table)
{
    // The indicator lies under the pointer and would otherwise come between it and the table.
    indicator_->setTakesPointer(false);
    table.listen(on::dragOver, Handler(this, &ColumnDrop::over));
    for (const Name& type : {on::dragExit, on::dragComplete})
        table.listen(type, Handler(this, &ColumnDrop::clearIndicator));
}

bool ColumnDrop::enter(PointerEvent& event)
{
    const Ref<Transferable> payload = Transferable::dragged();
    const bool isBox = dynamic_cast<WSObjectTransferable*>(payload.get());
    // A box is checked in full here, since its answer doesn't depend on the place. Columns and
    // assets pass by their type, and targetAt checks them at each move.
    if (!payload || (isBox ? !isValidToInsert(*payload)
                           : !dynamic_cast<TableColumnTransferable*>(payload.get()) &&
                                 !dynamic_cast<AssetTransferable*>(payload.get())))
        return false;
    event.stop();
    DragManager::accept(table_);
    DragManager::setAction(isBox ? platform::DragAction::move : platform::DragAction::copy);
    // The mark is shown at once, without waiting for the next move.
    over(event);
    return true;
}

bool ColumnDrop::isJoin(const Transferable& payload) const
{
    const auto* columns = dynamic_cast<const TableColumnTransferable*>(&payload);
    // Columns of another table are joined with this one; the table's own are merely moved.
    return columns && columns->getTable() != table_.getFullName();
}

bool ColumnDrop::fitsTheSource(const AssetTransferable& payload) const
{
    const auto* bound = dynamic_cast<const BoundTableAssemblyInfo*>(&table_.tableInfo());
    const auto fits = [&](const Ref<AssetEntry>& entry) {
        const Text attribute = entry->getObjProperty(u"attribute");
        const Text source = bound->getSourceInfo()->getSource();
        const auto ref = make<AttributeRef>(entry->getObjProperty(u"entity"), attribute);
        ref->setRefType(platform::toInt32(platform::readInt(entry->getObjProperty(u"refType"))));
        ref->setCaption(entry->getObjProperty(u"caption"));
        // The sources are compared only if the table has one and the entry has an attribute. A
        // table bound to Orders then refuses a column of Customers, and also a column it already
        // has.
        return entry->isColumn() && !(source && attribute && source != entry->getObjProperty(u"source")) &&
               !bound->getPrivateColumnSelection()->containsAttribute(make<ColumnRef>(ref));
    };
    // The lambda uses the pointer unchecked, so the test for a bound table must come first. One
    // entry that doesn't fit refuses them all.
    return bound && std::all_of(payload.getAssetEntries()->begin(), payload.getAssetEntries()->end(), fits);
}

bool ColumnDrop::isValidToInsert(const Transferable& payload) const
{
    if (const auto* entries = dynamic_cast<const AssetTransferable*>(&payload))
        return fitsTheSource(*entries);
    // A box goes in only beside its sisters in the same composite table. With the parent Q, the
    // box Q/B fits, but the table itself doesn't. The slash keeps Q2/B from passing as a part of
    // Q.
    if (const auto* box = dynamic_cast<const WSObjectTransferable*>(&payload))
        return table_.isEmbedded() && box->getWSObjectName() != table_.getFullName() &&
               box->getWSObjectName().string().startsWith(table_.getParentTable().string() + u'/');
    return dynamic_cast<const TableColumnTransferable*>(&payload);
}

// There is no target where the dragged columns can't go.
std::optional<ColumnDrop::Target> ColumnDrop::targetAt(platform::Point onStage) const
{
    const Ref<Transferable> payload = Transferable::dragged();
    if (!payload || !isValidToInsert(*payload))
        return {};
    const platform::Point at = table_.stageToLocal(onStage);
    const bool isColumns = dynamic_cast<TableColumnTransferable*>(payload.get());
    const bool isBox = dynamic_cast<WSObjectTransferable*>(payload.get());
    // While the table waits for cells, its columns can't be moved and none inserted, but joins and
    // boxes don't depend on them.
    if (!isBox && !isJoin(*payload) && table_.awaitsCells())
        return {};
    // The column -1 stands for the title. Dragged columns don't get it, so joining and moving may
    // use the column as an index without a check. A box counts by the halves of the table wherever
    // it is: in a width of 200, an x of 60 is left.
    if (isBox || (!isColumns && at.y < table_.titleHeight()))
        return Target{-1, at.x < table_.width() / 2};
    // A join is refused in the preview pane, and other changes of columns on a table bound by SQL.
    if (isJoin(*payload) ? table_.isInPreviewPane()
                         : bool(dynamic_cast<SQLBoundTableAssemblyInfo*>(&table_.tableInfo())))
        return {};
    const auto& headers = table_.getHeaders();
    // The search runs from the right and stops at the first header that begins at or before the
    // pointer. With headers 80 wide at 0, 80 and 160, an x of 100 finds column 1, and 20 into it
    // is its left half. Beyond the last header, the right half of that one is meant; before the
    // first, there is no target.
    const auto header =
        std::find_if(headers.rbegin(), headers.rend(), [&](const auto& each) { return each->x() <= at.x; });
    if (header == headers.rend())
        return {};
    return Target{(*header)->getIndex(), at.x - (*header)->x() < (*header)->width() / 2};
}

void ColumnDrop::over(PointerEvent& event)
{
    event.stop();
    // The old cursor has to be removed before cursor_ takes the number of a new one, or it could
    // no longer be found.
    clearIndicator();
    const std::optional<Target> target = targetAt(event.stage);
    if (!target)
        return;
    const bool joins = isJoin(*Transferable::dragged());
    cursor_ =
        Cursors::add(table_.style(joins ? Name(u"JoinpsdIcon") : Name(u"MoveIcon")), Cursors::Priority::high);
    showIndicator(*target, joins);
}

void ColumnDrop::showIndicator(const Target& target, bool isJoin)
{
    table_.addChild(indicator_);
    platform::Surface& surface = indicator_->surface();
    surface.lineStyle({1.5, marks::kTarget});
    const bool isTitle = target.column < 0;
    const platform::Rect box = isTitle ? platform::Rect{0, 0, table_.width(), table_.titleHeight()}
                                       : table_.getHeaders()[std::size_t(target.column)]->bounds();
    // A join has no left or right side, so the whole header is framed. The remainder leads the
    // fourth line back to the first corner.
    if (isJoin) {
        const Position corners[] = {{box.x + 2, box.y + 2},
                                    {box.x + box.width - 1, box.y + 2},
                                    {box.x + box.width - 1, box.y + box.height - 1},
                                    {box.x + 2, box.y + box.height - 1}};
        for (std::size_t i = 0; i < 4; ++i)
            GUITool::drawDashLine(surface, corners[i], corners[(i + 1) % 4], 3, 3);
        return;
    }
    const double top = isTitle ? 1 : table_.titleHeight();
    surface.fill(0xEEFFFF);
    // The bar is 4 wide and centred on the edge. For the right side of a column at 80 that is 80
    // wide, it runs from 158 to 162. Below the title it reaches down to 1 above the table's
    // bottom.
    surface.rect(box.x + (target.isLeft ? 0 : box.width) - 2, top, 4,
                 (isTitle ? box.height : table_.height() - 1) - top);
}

void ColumnDrop::clearIndicator()
{
    indicator_->surface().clear();
    // The number is replaced by 0, so a second call doesn't remove the same cursor again.
    Cursors::remove(std::exchange(cursor_, 0));
}

void ColumnDrop::drop(PointerEvent& event)
{
    event.stop();
    clearIndicator();
    const std::optional<Target> target = targetAt(event.stage);
    if (!target)
        return table_.askForLostCells();
    WSPane& pane = *table_.getContext();
    const Ref<Transferable> payload = Transferable::dragged();
    // targetAt has let through just these three kinds of payload, which is why the last branch may
    // cast by reference.
    if (const auto* box = dynamic_cast<const WSObjectTransferable*>(payload.get())) {
        pane.fireAssetEvent(make<MoveSubTableEvent>(table_.getName(), box->getWSObjectName(),
                                                    table_.getParentTable(), target->isLeft));
    } else if (const auto* entries = dynamic_cast<const AssetTransferable*>(payload.get())) {
        const int atTitle = target->isLeft ? 0 : table_.getColumnCount();
        pane.fireAssetEvent(
            make<InsertColumnsEvent>(table_.getName(), entries->getAssetEntries(),
                                     target->column < 0 ? atTitle : target->column - target->isLeft));
    } else if (const auto& columns = dynamic_cast<const TableColumnTransferable&>(*payload);
               isJoin(columns)) {
        // Of several columns, it is the one that was grabbed.
        const auto* drag = dynamic_cast<const platform::DragEvent*>(&event);
        // A drag that didn't start at a header falls back on the first of the dragged columns.
        const auto* header = drag ? dynamic_cast<HeaderCellComponent*>(drag->source.get()) : nullptr;
        const Ref<ColumnInfo>& joined = header ? header->columnInfo() : columns.getColumnInfos()->at(0);
        pane.setSelectedObject(Ref<GridObject>(&table_), false);
        pane.fireAssetEvent(
            make<JoinTableEvent>(columns.getTable(), table_.getFullName(), joined->getColumnRef(),
                                 table_.getColumnInfo()[std::size_t(target->column)]->getColumnRef()));
    } else {
        moveColumns(columns, *target);
    }
}

// The columns move one after the other, each behind the one before it.
void ColumnDrop::moveColumns(const TableColumnTransferable& payload, const Target& target)
{
    // The list holds the original index of the column at each place and follows the moves, because
    // each event names places as the events before it have left them.
    std::vector<int> order(std::size_t(table_.getColumnCount()));
    std::iota(order.begin(), order.end(), 0);
    const auto placeOf = [&](int column) { return int(std::ranges::find(order, column) - order.begin()); };

    int before = target.column;
    bool isLeft = target.isLeft;
    for (const Ref<ColumnInfo>& column : *payload.getColumnInfos()) {
        // A column this table doesn't have is passed over, and the next one still goes behind the
        // last that was found.
        const int moved = table_.indexOf(column);
        if (moved < 0)
            continue;
        // The target column itself keeps its place, and the columns after it in the payload line
        // up behind it.
        if (moved != target.column) {
            const int from = placeOf(moved);
            // The column is taken out before its new place is counted. When columns 0 and 1 of
            // four go to the right of 3, the first moves from 0 to 3 and leaves 1 2 3 0. The
            // second then also moves from 0 to 3, which gives 2 3 0 1.
            order.erase(order.begin() + from);
            const int to = placeOf(before) + !isLeft;
            order.insert(order.begin() + to, moved);
            if (from != to)
                table_.getContext()->fireAssetEvent(make<SetColumnIndexEvent>(table_.getName(), from, to));
        }
        before = moved;
        isLeft = false;
    }
    // The widths come last, when the final order is known. If nothing has moved, no width differs
    // and no event is fired.
    carryWidths(order);
}

void ColumnDrop::carryWidths(const std::vector<int>& order)
{
    WSPane& pane = *table_.getContext();
    const int first = table_.cells().col;
    for (int place = 0; place < std::ssize(order); ++place) {
        // Widths belong to the columns of the grid and don't move with the table's columns. With
        // widths of 50, 80 and 100 and the order 1 2 0, the places need 80, 100 and 50. The
        // table's first grid column is added to get from its places to the grid's.
        const double width = pane.getColWidth(first + order[std::size_t(place)]);
        if (pane.getColWidth(first + place) != width)
            pane.getGrid()->fireResizeEvent(AssetEvent::GRID_COL_RESIZE, listOf<Value>({first + place}),
                                            width);
    }
}

}  // namespace fl
