/*
 * Lets a designer drop columns into a table, move, replace, remove and rename them, and keeps
 * their widths in step. A drag event enters through dnd(), which turns the pointer position into a
 * drop target, and a drop goes on through dropColumns() to processDrop(). There the table info is
 * changed at once and an event is sent, while the screen may still show the old columns. Column
 * numbers from the screen therefore pass through placeInInfo() before they index the info. Widths
 * are read by name before the columns change and put back by syncSize() afterwards.
 */
#include "fl/ContextManager.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/ws/SortInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/object/base/ObjectMenu.h"
#include "fl/gui/vs/object/table/BindingPane.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/util/Marks.h"
#include "fl/util/Texts.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::DragAction;

// ---- Widths that follow their columns.

Map<double> VSTableObj::getColumnWidthMap(const VSAssemblyInfo& info) const
{
    const auto widths = make<MapObject<double>>();
    if (const auto* table = dynamic_cast<const TableVSAssemblyInfo*>(&info)) {
        const ColumnSelection& columns = *table->getColumnSelection();
        for (int col = 0; col < columns.getAttributeCount(); ++col)
            widths->put(columns.getAttribute(col)->getName(), table->getColumnWidth(col));
    }
    return widths;
}

// Puts each positive width from the map under the present number of its column. For any other
// column the info keeps what it has under that number. `delta` is the change in the number of
// columns, negative after a removal.
void VSTableObj::syncSize(TableVSAssemblyInfo& info, const Map<double>& widths, int delta) const
{
    const ColumnSelection& columns = *info.getColumnSelection();
    double gridColumns = 0;
    for (int col = 0; col < columns.getAttributeCount(); ++col) {
        const Ref<DataRef> ref = columns.getAttribute(col);
        gridColumns += as<ColumnRef>(ref) ? as<ColumnRef>(ref)->getWidth() : 1;
        if (const double width = widths->get(ref->getName().view()); width > 0)
            info.setColumnWidthValue(col, width);
    }

    const Dimension size = info.getSize();
    // The grid size stays where VIEW is permitted. Elsewhere a user's width gives way only when
    // added columns no longer fit. With a size of 3 and 2 columns added to 3, all of width 1, 5 >
    // 3 holds and the new size is max(1, 5, 3 + 2) = 5.
    const bool outgrows = delta > 0 && columns.getAttributeCount() > size.width;
    if (!isPermitted(VIEW) && (!isUserWidth() || outgrows))
        info.setSize({std::max({1., gridColumns, size.width + delta}), size.height});
}

void VSTableObj::resetColumnWidth()
{
    // The grid gets one unit for each column before the base class resets the widths. Without
    // columns it keeps its size.
    if (getColumnCount() > 0)
        setGridSize(Dimension(getColumnCount(), getGridSize().height));
    BaseTable::resetColumnWidth();
}

// ---- Columns that are dragged.

bool VSTableObj::isDragAccepted(const Ref<Transferable>& payload)
{
    // A payload of another type leaves the list empty and is refused. Only the first column is
    // examined, so it decides for all that are dragged with it.
    const auto* columns = as<DataColumnTransferable>(payload);
    const DataColumns dragged = columns ? columns->getDataColumns() : DataColumns();
    if (dragged.empty() || !dragged.front().getDataRef() ||
        dragged.front().getDataRef()->getRefType() & AbstractDataRef::CUBE || isCalculateField(payload, true))
        return false;
    // Where VIEW is permitted without ad hoc changes, only a drag that started at this table
    // itself is accepted.
    return !isPermitted(VIEW) || isEnableAdhoc() ||
           DragManager::payload(Transferable::FROM_ASSEMBLY).text() == getName();
}

void VSTableObj::dnd(platform::DragEvent& event, bool)
{
    const Ref<Transferable> payload = Transferable::dragged();
    // The marker goes at each event and is drawn again only at the end, so leaving, refusing and
    // dropping need no cleanup of their own.
    dropMarker().clear();
    if (event.type == on::dragExit)
        return;
    if (!getTableInfo() || !isEnabled() || !isDragAccepted(payload))
        return DragManager::setAction(DragAction::none);

    DragManager::setAction(DragAction::copy);
    setOverlap(false);
    const DropTarget target = dropTargetAt(stageToLocal(event.stage));
    if (event.type == on::dragDrop)
        return dropColumns(payload, target);
    DragManager::accept(*this);
    showDropTarget(target);
}

VSTableObj::DropTarget VSTableObj::dropTargetAt(platform::Point point) const
{
    if (point.y <= getTitleRowHeight() || columns().count() == 0)
        return {getColumnCount(), getColumnCount() > 0};

    for (int col = columns().first(); col <= columns().last(); ++col) {
        // The part that is scrolled off on the left doesn't count, so a column that is cut off
        // still has a left zone to drop in.
        const double left = std::max(columns().x(col), 0.);
        const double right = columns().x(col + 1);
        if (point.x < left || point.x > right)
            continue;
        // The zones at both edges insert and the middle replaces. For a column from 100 to 160 the
        // zone is min(20, 10) = 10: 105 inserts in front of it, 130 replaces it and 155 inserts
        // behind it. A narrow column of 20 has zones of 6, which leaves 8 in the middle.
        const double zone = std::trunc(std::min((right - left) / 3, 10.));
        return point.x > right - zone ? DropTarget{col + 1, true} : DropTarget{col, point.x <= left + zone};
    }
    return {columns().last() + 1, true};
}

void VSTableObj::showDropTarget(DropTarget target)
{
    const double top = getTitleRowHeight();
    const double left = std::clamp(columns().x(target.index), 0., width());
    // processDrop() decides by the same permissions whether a column is replaced. Change both
    // together, or the marker will announce something other than what the drop does.
    if (target.inserts || !(isEnableAdhoc() || isPermitted(EDIT)))
        return drawDropBox({left - 3, top, 4, height() - top}, marks::kInsertion, 1);
    const double right = columns().count() > 0 ? columns().x(target.index + 1) : width();
    drawDropBox({left, top, right - left, height() - top});
}

void VSTableObj::dropColumns(const Ref<Transferable>& payload, DropTarget target)
{
    // The lambda holds its own reference to the payload. This has to be a DataColumnTransferable,
    // which isDragAccepted() has ensured in dnd(). For a new source the old columns are dropped
    // first, and the empty selection makes processDrop() set the source from the dragged columns.
    const auto confirmed = [this, payload, target](bool isNewSource) {
        if (isNewSource)
            getTableInfo()->setColumnSelection(make<ColumnSelection>());
        processDrop(*as<DataColumnTransferable>(payload), target);
    };
    confirmSource(*as<DataColumnTransferable>(payload), {this, confirmed});
}

// The info already has the columns that were dropped just now and lacks those that were taken out, and the
// screen doesn't.
int VSTableObj::placeInInfo(int col) const
{
    // If the screen shows A, B, C and the info already has C, A, B, then column 0 has place 1.
    const ColumnSelection& columns = *getTableInfo()->getColumnSelection();
    const int place = columns.indexOfAttribute(getColumnRef(col));
    return place >= 0 ? place : columns.getAttributeCount();
}

bool VSTableObj::awaitsColumns() const
{
    // Only columns on the screen are compared, so one that was merely added behind them moves none
    // and doesn't count.
    bool isMoved = false;
    for (int col = 0; col < getColumnCount(); ++col)
        isMoved |= placeInInfo(col) != col;
    return isMoved && getVSContext()->isChanging(getName());
}

void VSTableObj::processDrop(const DataColumnTransferable& payload, DropTarget target)
{
    TableVSAssemblyInfo& info = *getTableInfo();
    // The work is done on a copy, because the old selection is still needed below to detect a drop
    // without effect and to count the added columns.
    const Ref<ColumnSelection> columns = cloneOf(info.getColumnSelection());
    const Map<double> widths = getColumnWidthMap(info);
    int at = placeInInfo(target.index);

    const bool replaces =
        !target.inserts && (isEnableAdhoc() || isPermitted(EDIT)) && columns->getAttribute(at);
    if (replaces) {
        // The sort has to go while the column can still be looked up at `at`.
        if (const Ref<SortInfo> sorts = info.getSortInfo())
            sorts->removeSort(columns->getAttribute(at));
        columns->removeAttribute(at);
        // The negative width tells the server which column has been removed.
        if (isPermitted(VIEW))
            info.setColumnWidthValue(at, -this->columns().width(target.index));
    }

    // In front of a column that is gone is in front of the next one.
    for (int next = target.index;
         !replaces && at == columns->getAttributeCount() && ++next < getColumnCount();)
        at = placeInInfo(next);

    for (const DataColumn& dragged : payload.getDataColumns()) {
        // An empty table takes its source from the dragged column. Columns of any other table are
        // then skipped below.
        if (columns->isEmpty())
            setSource(dragged.getTable(), u"");
        Ref<DataRef> ref = dragged.getDataRef();
        if (!ref || !hasSource() || dragged.getTable() != info.getSourceInfo()->getSource())
            continue;
        // A column that the table already has is moved, not added twice, and the existing
        // reference is kept instead of the dragged one.
        if (const int from = columns->indexOfAttribute(ref); from >= 0) {
            ref = columns->getAttribute(from);
            columns->removeAttribute(from);
            // Taking out a column in front of the target shifts the target. Moving A in front of D
            // in A, B, C, D starts with `at` = 3; without A it is 2, which gives B, C, A, D.
            at -= from < at;
        } else if (auto* column = info.isForm() ? as<ColumnRef>(ref) : nullptr) {
            ref = FormRef::toFormRef(column);
        }
        columns->addAttribute(ref, at++);
    }
    // A column dropped where it already was sends nothing. After a replacement the event is needed
    // even for equal columns, as the sort and the width may have changed.
    if (!replaces && columns->equals(info.getColumnSelection()))
        return;

    // Must be counted before the new selection is set. It can be negative: dropping A of this
    // table onto B removes both and adds one, which gives -1.
    const int more = columns->getAttributeCount() - info.getColumnSelection()->getAttributeCount();
    info.setColumnSelection(columns);
    syncSize(info, widths, more);
    fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(getAssemblyInfo(), true));
}

bool VSTableObj::removeColumn(const TableCell& cell)
{
    TableVSAssemblyInfo& info = *getTableInfo();
    const int index = info.getColumnSelection()->indexOfAttribute(cell.getDataRef());
    if (index < 0)
        return false;
    // The removal shifts the numbers of the later columns, so the widths are read first. This
    // method changes the info in place and sends no event itself.
    const Map<double> widths = getColumnWidthMap(info);
    info.getColumnSelection()->removeAttribute(index);
    syncSize(info, widths, -1);
    if (info.getColumnSelection()->isEmpty() && !isPermitted(VIEW))
        info.setSourceInfo({});
    return true;
}

// ---- Names of columns.

void VSTableObj::editHeader(TableCell& cell)
{
    const int col = cell.place().col;
    if (cell.place().row != HEADER_ROW)
        return;
    // Tab goes on to the next header and from the last one to the first: with 4 columns, (3 + 1) %
    // 4 = 0. It ends if that header has no cell in use.
    const auto ended = [this, col](Event& event) {
        const auto* key = as<platform::KeyEvent>(&event);
        if (!key || key->code != platform::key::tab || getColumnCount() == 0)
            return;
        if (TableCell* next = cells().find({HEADER_ROW, (col + 1) % getColumnCount()}))
            editHeader(*next);
    };
    // The new name goes to the place that `seen` holds when the value arrives, not to `col`, and
    // is dropped if there is none by then.
    cell.VSCell::startEditing({.valueChanged = {this,
                                                [this, seen = see(cell.place())](const Text& alias) {
                                                    if (seen->place)
                                                        setColumnAlias(seen->place->col, alias);
                                                }},
                               .processEvent = {this, ended}});
}

void VSTableObj::setColumnAlias(int col, const Text& alias)
{
    TableVSAssemblyInfo* info = getTableInfo();
    const int place = info ? placeInInfo(col) : -1;
    auto* column = info ? as<ColumnRef>(info->getColumnSelection()->getAttribute(place)) : nullptr;
    if (!column)
        return;
    // Without an alias, a column has the name of its field.
    const auto nameFrom = [](const Text& given, const ColumnRef& ref) {
        return given.isFilled() ? given : ref.getAttribute();
    };
    // Names are compared as they show, so an alias "Total" also collides with a column without an
    // alias whose field is Total. Clearing an alias can collide in the same way.
    const auto hasName = [&, name = nameFrom(Tool::trimString(alias), *column)](const Ref<DataRef>& ref) {
        const auto* other = as<ColumnRef>(ref);
        return other && other != column && nameFrom(other->getAlias(), *other) == name;
    };
    if (std::ranges::any_of(*info->getColumnSelection()->getAttributes(), hasName)) {
        // Makes the header show its old text again.
        cells().clear();
        invalidate();
        return AlertManager::alert(ContextManager::getString(u"vs.table.duplicateAlias"));
    }
    VSUtil::syncTableVSAssemblyInfo(*info, place, alias);
    // The next format of a cell may be chosen before the rows come with the new name.
    for (const TableCell* cell : cells().inUse()) {
        const Ref<TableDataPath> path = cell->place().col == col ? getTableDataPath(*cell) : nullptr;
        if (path)
            std::ranges::replace(*path->path, column->getName(), nameFrom(alias, *column));
    }
    // Has to follow the loop, which finds the entries to replace by the column's old name.
    column->setAlias(alias);
    fireAssetEvent(make<ApplyVSAssemblyInfoEvent>(getAssemblyInfo()));
}

// ---- Panes, menus and status.

void VSTableObj::setEditing(bool editing)
{
    const Ref<AnalyzerContext> context = getVSContext() ? getVSContext()->getAnalyzerContext() : nullptr;
    // The flag is stored even without a context; only the pane is then left alone.
    if (std::exchange(isEditing_, editing) == editing || !context)
        return;
    if (auto* pane = as<FieldPane>(context->getPlainTableEditPane()))
        pane->setVSObject(this);
    context->setPlainTableEditPaneVisible(editing);
}

Ref<AnalyzerAction> VSTableObj::createPropertyAction()
{
    return ActionCatalog::make(u"TableViewPropertyAction", this);
}

void VSTableObj::createOwnMenu(ObjectMenu& menu)
{
    BaseTable::createOwnMenu(menu);
    if (getTableInfo()->isForm()) {
        menu.addSeparator();
        menu.add(make<HideTableColumnsAction>(this));
    }
}

void VSTableObj::fillCellMenu(ObjectMenu& menu, const TableCell& cell)
{
    if (isFormMode() && isInteractiveEnabled()) {
        for (const Ref<AnalyzerAction>& action : rowActions(cell.place()))
            menu.add(action);
    }
    if (!as<VSEmbeddedTable>(this))
        addFilter(menu, cell, cell.getDataRef());
    // What follows changes the column itself, so it is offered only on its header and where LAYOUT
    // is permitted.
    if (cell.place().row != HEADER_ROW || !isPermitted(LAYOUT))
        return;
    menu.add(make<DeleteVSColumnAction>(this, cell.place()));
    if (auto* column = getTableInfo()->isForm() ? as<FormRef>(cell.getDataRef()) : nullptr)
        menu.add(make<TableColumnOptionAction>(this, column));
}

Ref<AssetEvent> VSTableObj::createResizeEvent(const Text& name, const Dimension& size, const Position& cell)
{
    const Ref<AssetEvent> event =
        BaseTable::createResizeEvent(name, {std::max(size.width, 1.), size.height}, cell);
    // The base class may return no event, and null is then passed on.
    if (event)
        event->putNumber(u"start", getDataIndex());
    return event;
}

Text VSTableObj::getAdvancedStatus() const
{
    const Text links = getSelectionStatus();
    return BaseTable::getAdvancedStatus() + (links.isFilled() ? u"-" + links : Text());
}

}  // namespace fl
