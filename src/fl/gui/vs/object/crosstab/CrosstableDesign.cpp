/*
 * Lets a crosstab be changed in place, through cell menus, header texts and dropped fields. A grid
 * that sits inside a host passes questions about formats, properties and menus to that host. A
 * drag runs through dnd(), where dropAt() turns the pointer into a zone, an index and a choice
 * between inserting and replacing. While the drag moves, that result is drawn as a box and a
 * sketch; on the drop it is applied to the info, which is then sent off with an event.
 */
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/vs/action/chart/GroupAction.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/crosstab/CrosstabCell.h"
#include "fl/gui/vs/object/crosstab/Crosstable.h"
#include "fl/util/Marks.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::DragAction;
using Zone = CrosstabDrop::Zone;

namespace {

// Draws a small sketch of the three zones, in which the one under the pointer is filled.
void drawSketch(platform::Surface& surface, platform::Point at, Zone zone)
{
    // One unit of the sketch, which is four units wide and four high. The unit at the top left
    // stays blank, so the measures span x from 24 to 96 and y from 50 to 95 relative to the
    // pointer.
    constexpr double kWidth = 24, kHeight = 15;
    surface.lineStyle({.width = 2, .colour = 0x888888});
    const auto part = [&](Zone own, double col, double row, double columns, double rows) {
        // Zones other than the current one get a fill with alpha 0, so their outline still shows.
        surface.fill(marks::kTarget, own == zone ? 1 : 0);
        surface.rect(at.x + col * kWidth, at.y + 35 + row * kHeight, columns * kWidth, rows * kHeight);
        surface.endFill();
    };
    part(Zone::headerRows, 1, 0, 3, 1);
    part(Zone::headerColumns, 0, 1, 1, 3);
    part(Zone::measures, 1, 1, 3, 3);
}

}  // namespace

// ---- It stands in for its host.

bool Crosstable::formatTarget() const
{
    return host_ ? host_->formatTarget() : BaseTable::formatTarget();
}

Ref<AnalyzerAction> Crosstable::createPropertyAction()
{
    return host_ ? host_->createPropertyAction() : BaseTable::createPropertyAction();
}

std::vector<platform::Component*> Crosstable::getMoveObject()
{
    // Empty for a hosted grid, so that it can't be moved away from its host. The host gets the
    // real list by calling VSCompositeObj's version on the grid, which bypasses this override.
    return host_ ? std::vector<platform::Component*>() : BaseTable::getMoveObject();
}

void Crosstable::createMenu(ObjectMenu& menu)
{
    host_ ? host_->fillMenu(menu) : BaseTable::createMenu(menu);
}

// ---- Cells.

void Crosstable::fillCellMenu(ObjectMenu& menu, const TableCell& cell)
{
    const int col = cell.place().col;
    // Inserting is offered while the info counts fewer columns than the model has. A header column
    // is passed by its own number, a data column less getColumnIndex(): with an index of 3, column
    // 5 becomes 2.
    if (isPermitted(EDIT) && crosstabInfo()->getColumnCount() < getModel()->getColumnCount())
        menu.add(make<CrosstabInsertAction>(this, col < getHeaderColCount() ? col : col - getColumnIndex()));
    if (binding() && mayBind() && !isEmbedded())
        addGroupActions(menu, cell);
}

// Offers to group all selected values of the dimension, or the one that was pointed at.
void Crosstable::addGroupActions(ObjectMenu& menu, const TableCell& cell)
{
    // The cell holds a runtime header, while grouping has to change the design binding, hence the
    // lookup. Without a match there is nothing to group.
    const auto* shown = as<VSDimensionRef>(cell.getDataRef());
    const Ref<VSDimensionRef> dimension = shown ? designed(*shown) : nullptr;
    if (!dimension)
        return;
    // The cell that was pointed at comes first. Selected cells add their text if they have the
    // same data path and the text is new, so "East" with a selection of East, West, East gives
    // East, West. If the cell itself isn't selected, the selection is ignored.
    std::vector<Text> values{cell.getText()};
    const auto pathOf = [&](CellPlace place) { return getModel()->getTableDataPath(place.row, place.col); };
    for (const CellPlace place : cell.isSelected() ? selection().places() : CellPlaces()) {
        const Text value = getModel()->getText(place.row, place.col);
        if (pathOf(cell.place())->equals(pathOf(place)) && !std::ranges::count(values, value))
            values.push_back(value);
    }
    for (const Ref<AnalyzerAction>& action : GroupAction::offered(&getVSObject(), {values, dimension}, true))
        menu.add(action);
}

// The header of the design binding from which the server has made this runtime header.
Ref<VSDimensionRef> Crosstable::designed(const VSDimensionRef& header) const
{
    // Row headers are searched first, so a name that occurs in both lists gives the row header.
    // The binding must exist, which fillCellMenu() checks before it comes here.
    for (const VSCrosstabInfo::Headers& headers : {binding()->getRowHeaders(), binding()->getColHeaders()}) {
        for (const Ref<VSDimensionRef>& own : *headers) {
            if (own->getFullName() == header.getFullName())
                return own;
        }
    }
    return {};
}

void Crosstable::editHeader(TableCell& cell)
{
    const Ref<TableDataPath> path = getTableDataPath(cell);
    // Only headers, group headers and grand totals have a text that can be edited here; the path
    // type tells them from data cells.
    if (!crosstabInfo() || !path ||
        (path->type != TableDataPath::HEADER && path->type != TableDataPath::GROUP_HEADER &&
         path->type != TableDataPath::GRAND_TOTAL))
        return;
    // Keeps the path rather than the cell, so that the event names the right header even if the
    // cell shows something else by the time the text is committed.
    const auto edited = [this, path](const Text& text) {
        const auto event =
            make<ChangeFormatEvent>(getName(), make<VSCompositeFormat>(), path, getVSContext());
        // An emptied text doesn't set an empty format but asks for the present one to be cleared.
        if (text.isFilled())
            event->putObject(u"messageFormat", text);
        else
            event->putFlag(u"clearMessageFormat", true);
        fireAssetEvent(event);
    };
    cell.VSCell::startEditing({.valueChanged = {this, edited}});
}

bool Crosstable::removeColumn(const TableCell& cell)
{
    // False for a cell that isn't a CrosstabCell, such as the plain cells of VSCalcTableObj, and
    // when there is no binding.
    const auto* own = as<const CrosstabCell>(&cell);
    return own && binding() && CrosstabDrop::remove(*binding(), own->boundRef());
}

// ---- Fields that are dropped on it.

void Crosstable::dnd(platform::DragEvent& event, bool)
{
    // Comes before all exits, so that a drag that leaves or is refused takes its old box and
    // sketch with it.
    dropMarker().clear();
    if (event.type == platform::on::dragExit || !crosstabInfo() || !isEnabled() || isScrolling())
        return;
    const Ref<Transferable> payload = Transferable::dragged();
    const platform::Point point = stageToLocal(event.stage);
    const CrosstabDrop drop = dropAt(point);
    if (!drop.accepts(payload))
        return DragManager::setAction(DragAction::none);

    DragManager::setAction(DragAction::copy);
    getVSObject().setOverlap(false);
    if (event.type != platform::on::dragDrop) {
        DragManager::accept(*this);
        showDropTarget(drop);
        return drawSketch(dropMarker(), point, drop.zone);
    }

    // Anything but the text "false" counts as coming from the tree.
    const bool isFromTree = DragManager::payload(Transferable::FROM_TREE).text() != u"false";
    // Holds copies of the drop and the payload, so it doesn't need the drag event any more. With a
    // new source the old fields are removed before the new one is applied; in the reverse order
    // the new one would go too. The info is asked for again, and the event is fired only if
    // apply() reports a change.
    const auto confirmed = [this, drop, payload, isFromTree](bool isNewSource) {
        if (isNewSource && binding())
            CrosstabDrop::removeAll(*binding());
        if (crosstabInfo() && drop.apply(*crosstabInfo(), payload, isFromTree))
            fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(getAssemblyInfo(), true));
    };
    // The dereference relies on accepts() having turned away payloads without data columns.
    confirmSource(*as<DataColumnTransferable>(payload), {this, confirmed});
}

// Where a field would be dropped: near the line before a row or column it is inserted there, elsewhere it
// replaces what is under the pointer.
CrosstabDrop Crosstable::dropAt(platform::Point point) const
{
    // A row must be higher than 8 and a column wider than 40 before its middle can be hit for a
    // replacement; in smaller ones every point is within reach of an edge.
    constexpr double kRowReach = 4, kColumnReach = 20;
    const double top = getTitleRowHeight();
    const double body = top + headerHeight();
    const auto walk = [](Zone zone, int count, double at, double reach, const auto& edgeOf) -> CrosstabDrop {
        for (int i = 0; i <= count; ++i) {
            if (std::abs(edgeOf(i) - at) <= reach)
                return {zone, i, true};
            if (at < edgeOf(i + 1) - reach)
                return {zone, i, false};
        }
        return {zone, 0, true};
    };

    if (point.y <= top - kRowReach)
        return {};
    if (point.y <= body)
        return walk(Zone::headerRows, getHeaderRowCount(), point.y, kRowReach,
                    [&](int i) { return top + heightOfLines(0, i); });
    // At least 10 wide, so that a first row header can be dropped at the left edge while there are
    // none.
    if (point.x <= std::max(headerWidth(), 10.))
        return walk(Zone::headerColumns, getHeaderColCount(), point.x, kColumnReach,
                    [&](int i) { return columns().x(i); });
    return walk(Zone::measures, rowsInSight(), point.y, kRowReach,
                [&](int i) { return body + i * getDataRowHeight(); });
}

void Crosstable::showDropTarget(const CrosstabDrop& drop)
{
    const VSCrosstabInfo* info = binding();
    const double body = getTitleRowHeight() + headerHeight();
    // When the headers take up the whole width, the box starts at the left edge instead, as
    // nothing would be left of it otherwise.
    const double left = headerWidth() < width() - 2 ? headerWidth() : 1;
    Rect box;
    // A zone without fields has no line to mark, so it gets no box, and the sketch alone shows the
    // target.
    if (info && drop.zone == Zone::headerRows && !info->getColHeaders()->isEmpty())
        box = {left, getTitleRowHeight() + heightOfLines(0, drop.index), width() - 1 - left,
               heightOfLines(drop.index, 1)};
    else if (info && drop.zone == Zone::headerColumns && !info->getRowHeaders()->isEmpty())
        box = {columns().x(drop.index), body, columns().width(drop.index), height() - 1 - body};
    else if (info && drop.zone == Zone::measures && !info->getRuntimeAggregates()->isEmpty())
        box = {left, body + drop.index * getDataRowHeight(), width() - 1 - left, getDataRowHeight()};
    else
        return;

    // A replacement frames the whole line. An insertion is a bar 4 thick, laid 2 to either side of
    // the edge before the line.
    if (!drop.inserts)
        drawDropBox(box);
    else if (drop.zone == Zone::headerColumns)
        drawDropBox({box.x - 2, box.y, 4, box.height}, marks::kInsertion, 1);
    else
        drawDropBox({box.x, box.y - 2, box.width, 4},
                    drop.zone == Zone::measures ? 0xFFFFFF : marks::kInsertion, 1);
}

}  // namespace fl
