#include "fl/gui/ws/table/WSDataTable.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/data/ws/XEmbeddedTable.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/MiniToolbar.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/action/BoxActions.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/gui/ws/table/ColumnDrop.h"
#include "fl/gui/ws/table/ColumnResizer.h"
#include "fl/gui/ws/table/DataCells.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/ViewModeMenu.h"
#include "fl/gui/ws/table/WSCompositeTable.h"
#include "fl/widget/base/SwipeScroll.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/Icon.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::ScrollBar;

namespace {

// The room that a button of the title takes.
constexpr double DEFAULT_WIDTH = 17;
constexpr double kPixelsPerRow = 10;
constexpr double kTriggerSide = 9;
// The opacity of the scroll bar while the pointer is elsewhere.
constexpr double kIdleOpacity = 0.45;
constexpr double kHeldOpacity = 0.5;

bool isBoundCube(const TableAssemblyInfo* info)
{
    return dynamic_cast<const BoundTableAssemblyInfo*>(info) &&
           info->getClassName().view().contains(u"CubeTable");
}

}  // namespace

WSDataTable::WSDataTable() : bar_(make<ScrollBar>()), scrollTrigger_(make<platform::Icon>()) {}

void WSDataTable::constructed()
{
    WSObject::constructed();
    cells_ = make<DataCells>([this](int row, int col) { return createCellComponent(row, col); });
    addChild(cells_);
    bar_->setStyleName(u"boxScrollBar");
    bar_->setVisible(false);
    bar_->listen(on::change, Handler(this, &WSDataTable::scrolled));
    bar_->setOpacity(kIdleOpacity);
    for (const Name& type : {on::enter, on::leave, on::press, on::release})
        bar_->listen(type, Handler(this, &WSDataTable::fadeScrollBar));
    addChild(bar_);
    scrollTrigger_->setExplicitSize(kTriggerSide, kTriggerSide);
    scrollTrigger_->setVisible(false);
    addChild(scrollTrigger_);
    listen(on::wheel, Handler(this, &WSDataTable::wheelTurned));

    resizer_ = make<ColumnResizer>(*this);
    dropper_ = make<ColumnDrop>(*this);
    modes_ = make<ViewModeMenu>(*this);
    swipe_ = make<SwipeScroll>(*this);
    swipe_->registerVScrollBar(bar_, kPixelsPerRow);
    swipe_->setConsumeMouseMovements(false);
}

void WSDataTable::clear()
{
    modes_->close();
    if (model_)
        std::exchange(model_, {})->clear();
    WSObject::clear();
    cells_->clear();
    columns_.clear();
    headers_.clear();
    selected_.clear();
}

// ---- What it is.

TableAssemblyInfo& WSDataTable::tableInfo() const
{
    return dynamic_cast<TableAssemblyInfo&>(*getAssemblyInfo());
}

void WSDataTable::setAssemblyInfo(const Ref<WSAssemblyInfo>& info)
{
    if (!dynamic_cast<TableAssemblyInfo*>(info.get()))
        return;
    WSObject::setAssemblyInfo(info);
    if (!keepsScrollPos_ && !awaitsState())
        bar_->setValue(0);
}

int WSDataTable::getType() const
{
    return AssetConstants::TABLE_ASSET;
}

bool WSDataTable::isCube() const
{
    const auto* composed = dynamic_cast<const ComposedTableAssemblyInfo*>(&tableInfo());
    if (!composed || !composed->getTableAssemblyInfos())
        return isBoundCube(&tableInfo());
    const auto& members = *composed->getTableAssemblyInfos();
    return std::any_of(members.begin(), members.end(),
                       [](const auto& member) { return isBoundCube(member.get()); });
}

bool WSDataTable::isIconized() const
{
    if (!isEmbedded())
        return WSObject::isIconized();
    const auto* outer = dynamic_cast<const WSDataTable*>(parent());
    const auto* composed =
        outer ? dynamic_cast<const ComposedTableAssemblyInfo*>(&outer->tableInfo()) : nullptr;
    return composed && composed->isSubIconized(getName());
}

void WSDataTable::iconize(bool iconized)
{
    if (isEmbedded())
        fireAssetEvent(make<IconizeAssemblyEvent>(getName(), parentTable_, iconized));
    else
        WSObject::iconize(iconized);
}

Text WSDataTable::getFullName() const
{
    return isEmbedded() ? parentTable_ + u"/" + getName() : getName();
}

Text WSDataTable::getStatus() const
{
    Text status = WSObject::getStatus();
    if (const auto* bound = dynamic_cast<const BoundTableAssemblyInfo*>(&tableInfo()))
        status = status + u"[" + bound->getSourceInfo()->toView() + u"]";
    status = status + getRecordsInfo();
    return exceeded_ && !isInPreviewPane() ? status + u", " + exceeded_ : status;
}

Text WSDataTable::getRecordsInfo() const
{
    if (!model_)
        return u"";
    return u": " + textOf(current() + 1) + u"-" + textOf(current() + getVisibleRowCount()) + u", " +
           textOf(getRowCount()) + u" " + ContextManager::getString(u"record(s)");
}

Text WSDataTable::getAdvancedStatus() const
{
    return tableInfo().getEstimatedTime().orElse(u"");
}

// ---- Its rows.

void WSDataTable::setData(const Ref<XEmbeddedTable>& block, int start, int num, bool completed, int mode)
{
    const int before = getRowCount();
    const bool keepsPlace = keepsScrollPos_ || isUndone_;
    if (!model_ || start == 0) {
        if (model_)
            model_->clear();
        model_ = make<AssetTableModel>(getContext(), getFullName(), mode);
        model_->addListener(Ref<WSDataTable>(this));
    }
    if (start == 0 && !keepsPlace)
        bar_->setValue(0);
    if (block && block->getRowCount() > 0)
        model_->setData(block, start, num, completed);
    if (start != 0)
        return;
    haveCellsMoved_ = areRowsDue_ = isUndone_ = false;
    // While rows still come, the old count stays, because the rows in sight may lie beyond the first block.
    hasOldCount_ = keepsPlace && !completed;
    if (hasOldCount_)
        model_->setCount(before);
    if (!completed)
        getContext()->loadTableDataCount(getName(), false);
}

void WSDataTable::setColumnInfo(const Ref<ItemList>& infos)
{
    if (infos) {
        columns_.clear();
        for (const Value& item : *infos->toArray()) {
            if (const auto column = item.object<ColumnInfo>(); column && column->getColumnRef())
                columns_.push_back(column);
        }
    }
    refresh();
}

void WSDataTable::setCount(int rows)
{
    if (model_)
        model_->setCount(rows, std::exchange(hasOldCount_, false));
}

void WSDataTable::rowsAsked(const Ref<AssetEvent>& request, bool haveCellsMoved)
{
    request_ = request;
    areRowsDue_ = true;
    haveCellsMoved_ = haveCellsMoved_ || haveCellsMoved;
    isUndone_ = isUndone_ || awaitsState();
}

bool WSDataTable::awaitsState() const
{
    const SheetChanges* changes = getContext() ? getContext()->changes() : nullptr;
    return changes && changes->awaitsState();
}

bool WSDataTable::awaitsCells() const
{
    const SheetChanges* changes = getContext() ? getContext()->changes() : nullptr;
    return haveCellsMoved_ || (changes && changes->awaitsRows());
}

void WSDataTable::askForLostCells()
{
    if (haveCellsMoved_ && !request_ && !getContext()->changes()->awaitsRows())
        getContext()->fireAssetEvent(make<LoadTableDataEvent>(getName()));
}

void WSDataTable::change(const Text&, const Value&)
{
    resetScrollBar();
    paintData();
}

AssetTableModel* WSDataTable::getModel() const
{
    return model_.get();
}

int WSDataTable::getRowCount() const
{
    return model_ ? model_->getRowCount() : 0;
}

int WSDataTable::getVisibleRowCount() const
{
    return std::max(0, cells().rows - getContentPosition().second - 1);
}

int WSDataTable::current() const
{
    return int(std::clamp<double>(bar_->value(), 0, std::max(0, getRowCount() - getVisibleRowCount())));
}

DataCells& WSDataTable::dataCells() const
{
    return *cells_;
}

Ref<platform::Component> WSDataTable::createCellComponent(int, int)
{
    return make<LightDataCellComponent>();
}

void WSDataTable::resetContent()
{
    if (!model_)
        return;
    initColumnHeaders();
    initDataPane();
    resetScrollBar();
    paintData();
}

void WSDataTable::initDataPane()
{
    if (isIconized())
        return cells_->clear();
    std::vector<double> rows;
    for (int row = 0; row <= getVisibleRowCount(); ++row)
        rows.push_back(getHeight(cells().row, headerRow() + 1 + row));
    cells_->setEdges(columnEdges(), std::move(rows));
    cells_->render(visibleRight());
}

void WSDataTable::paintData()
{
    if (!model_ || !getContext())
        return;
    const int first = current();
    const int filled = std::min(cells_->rowCount(), getRowCount() - first);
    const int columns = std::min(cells_->renderedColumns(), getColumnCount());
    std::vector<int> aligns;
    for (int col = 0; col < columns; ++col) {
        const Text type = columns_[std::size_t(col)]->getColumnRef()->getDataType();
        aligns.push_back(HeaderCellComponent::isAssignableFrom(type) ? WSCell::H_RIGHT : WSCell::H_LEFT);
    }

    // Only the first block that is missing is asked for, so that a fast swipe doesn't ask for all.
    bool isWaiting = false;
    for (int row = 0; row < cells_->rowCount(); ++row) {
        if (row < filled && !isWaiting && !model_->isRowLoaded(first + row)) {
            model_->getValueAt(first + row, 0);
            isWaiting = true;
        }
        for (int col = 0; col < columns; ++col) {
            WSCell::Look look{.align = aligns[std::size_t(col)], .bordered = row < filled};
            if (look.bordered && !isWaiting) {
                look.text = model_->getValueAt(first + row, col);
                decorate(look, first + row, col);
            }
            cells_->at(row, col)->show(look);
        }
    }
    cells_->setFilledRows(filled);
    getContext()->refreshStatus();
}

void WSDataTable::paintWSObject()
{
    WSObject::paintWSObject();
    if (!isIconized())
        return;
    surface().noLine();
    surface().fill(0x999999, 0.2);
    surface().rect(1, titleHeight(), width() - 2, height() - titleHeight() - 1);
    surface().endFill();
}

// ---- Scrolling.

ScrollBar& WSDataTable::scrollBar() const
{
    return *bar_;
}

void WSDataTable::resetScrollBar()
{
    const int inSight = getVisibleRowCount();
    bar_->setMaximum(std::max(0, getRowCount() - inSight));
    bar_->setPageSize(inSight);
    bar_->setVisible(getRowCount() > inSight && inSight > 0 && !isIconized() && !columns_.empty());
    scrollTrigger_->setVisible(false);
    GUITool::activate(*bar_);
    placeScrollBar();
    tellScrollStatus();
}

// The bar stands beside the last column, or at the edge of what is in sight.
void WSDataTable::placeScrollBar()
{
    const double right = std::min(width(), getWidth(cells().col, gridColumnOf(getColumnCount())));
    const double top = getHeight(cells().row, headerRow() + 1);
    // Another table stands right behind an embedded one and leaves no gap for the bar.
    const double beside = isEmbedded() ? right - ScrollBar::kThickness : right + 1;
    bar_->move(std::min(beside, visibleRight() - ScrollBar::kThickness), top);
    bar_->setActualSize(ScrollBar::kThickness, std::max(0.0, height() - top));
    scrollTrigger_->move(std::min(right, bar_->x()) - kTriggerSide - 1, height() - kTriggerSide - 2);
}

void WSDataTable::fadeScrollBar(PointerEvent& event)
{
    bar_->setOpacity(event.type == on::leave ? kIdleOpacity : event.type == on::press ? kHeldOpacity : 1);
}

void WSDataTable::scrolled()
{
    paintData();
    tellScrollStatus();
}

void WSDataTable::wheelTurned(PointerEvent& event)
{
    if (!bar_->isVisible())
        return;
    event.stop();
    bar_->userMove(bar_->value() - event.lines);
}

void WSDataTable::tellScrollStatus()
{
    const Text text = textOf(current() + 1) + u" (" + textOf(getRowCount()) + u")";
    const bool isCutOff = isTruncated_ && !isInPreviewPane() && bar_->value() >= bar_->maximum();
    bar_->setToolTip(
        isCutOff ? text + u"\n" +
                       ContextManager::getString(u"common.composition.limited.rows", {textOf(getRowCount())})
                 : text);
    const auto event = make<Event>(SCROLL_STATUS, true);
    event->data = text;
    send(event);
}

void WSDataTable::layoutActions()
{
    WSObject::layoutActions();
    if (!model_ || !getContext())
        return;
    placeScrollBar();
    if (cells_->render(visibleRight()))
        paintData();
}

// ---- Its title.

Name WSDataTable::getTitleIcon() const
{
    if (isEmbedded())
        return isIconized() ? Name(u"expandBtn") : Name(u"collapseBtn");
    return dynamic_cast<SQLBoundTableAssemblyInfo*>(&tableInfo()) ? Name(u"objectSQLTableIcon")
                                                                  : Name(u"objectTableIcon");
}

Actions WSDataTable::getActions()
{
    const TableAssemblyInfo& info = tableInfo();
    Actions actions;
    if (!info.isEmbedded())
        addAction(actions, u"ConditionAction",
                  {info.isConditionDefined() ? Text(u"hasCondtionIcon") : Text(u"icon")});
    addAction(actions, u"WSAggregateAction");
    addAction(actions, u"WSSortColumnAction");
    if (!info.isAggregate())
        addAction(actions, u"ExpressionAction");
    if (const Ref<AnalyzerAction> update = getAutoUpdateAction())
        actions.push_back(update);
    if (dynamic_cast<const SQLBoundTableAssemblyInfo*>(&info))
        addAction(actions, u"EditSQLQueryAction");
    return actions;
}

Ref<AnalyzerAction> WSDataTable::createPropertyAction()
{
    return ActionCatalog::make(u"TablePropertyAction", this);
}

void WSDataTable::fillMenu(ContextMenu& menu)
{
    if (isEmbedded())
        return addItem(menu, ActionCatalog::make(u"DeleteSubTableAction", this, {parentTable_}));

    const TableAssemblyInfo& info = tableInfo();
    const auto add = [&](const Text& name) { addItem(menu, ActionCatalog::make(name, this)); };
    addItem(menu, createPropertyAction());
    addItem(menu, ActionCatalog::make(u"PreviewAction", getContext()->getAnalyzerContext().get()));
    if (!info.isEmbedded())
        add(u"ShowPlanAction");
    addDefaultItems(menu);

    const Text mode = info.isLiveData() ? Text(u"Show Meta Data") : Text(u"Show Live Data");
    addItem(menu, make<TableDataModeAction>(getContext(), getName(), mode), true);
    add(u"TableRotateAction");
    add(u"TableUnpivotAction");
    add(u"TableMirrorAction");
    if (!info.isEmbedded() && info.isLiveData() && !as<WSCompositeTable>(this) && !isIconized())
        add(u"TableConvertAction");
}

void WSDataTable::refreshTitle(bool)
{
    WSObject::refreshTitle(true);
    if (!isInPreviewPane() && getTitlePane().hasToolbar())
        getTitlePane().getMiniToolbar().addTitleButton(modes_->createButton());
}

void WSDataTable::fitToolbar()
{
    MiniToolbar& toolbar = getTitlePane().getMiniToolbar();
    const double needed = toolbar.measuredWidth();
    if (needed > width())
        toolbar.invisibleButtons(int(std::ceil((needed - width()) / DEFAULT_WIDTH)));
    getTitlePane().setDragBtnVisible(!toolbar.isVisible() || width() > needed + DEFAULT_WIDTH);
}

void WSDataTable::thisRollOver(PointerEvent& event)
{
    WSObject::thisRollOver(event);
    fitToolbar();
    scrollTrigger_->setVisible(false);
}

void WSDataTable::thisRollOut(PointerEvent& event)
{
    if (!modes_->isOpen())
        WSObject::thisRollOut(event);
    getTitlePane().setDragBtnVisible(true);
    if (event.buttonDown || isInPreviewPane() || !bar_->isVisible())
        return;
    scrollTrigger_->setSource(style(u"scrollTrigger"));
    scrollTrigger_->setVisible(true);
    GUITool::activate(*scrollTrigger_);
}

}  // namespace fl
