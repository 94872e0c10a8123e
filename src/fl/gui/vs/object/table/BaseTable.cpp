#include "fl/gui/vs/object/table/BaseTable.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/action/table/TableViewActions.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/shape/ObjUtil.h"
#include "fl/gui/vs/object/table/CellTouches.h"
#include "fl/gui/vs/object/table/ColumnPuller.h"
#include "fl/gui/vs/object/table/cell/TableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Sources.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "fl/util/DeferredCalls.h"
#include "fl/util/EventQueue.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/DragManager.h"
#include "platform/control/Label.h"
#include "platform/display/Keyboard.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

#include <numeric>

namespace fl {

using platform::numberText;

namespace {

// Limits a width or a height from the server.
double believable(double length)
{
    constexpr double kLongest = 100'000;
    return std::isnan(length) ? 0 : std::clamp(length, 0., kLongest);
}

}  // namespace

TableDataVSAssemblyInfo* BaseTable::tableInfo() const
{
    return infoAs<TableDataVSAssemblyInfo>();
}

// ---- Setting up and clearing.

void BaseTable::constructed()
{
    VSCompositeObj::constructed();
    cells_ = make<CellGrid>([this](int row) { return createTableCell(row); });
    addChild(cells_);
    scroller_ = make<TableScroller>(*this, Callback<const TableScroller::Axis&>(this, &BaseTable::scrolled));
    resizer_ = make<ColumnPuller>(*this);
    touches_ = make<CellTouches>(*this);
}

void BaseTable::createChildren()
{
    VSCompositeObj::createChildren();
    listen(on::press, Handler(this, &BaseTable::pressed));
    listen(on::keyDown, Handler(this, &BaseTable::keyPressed));
    listen(on::focusIn, Handler(this, &BaseTable::focusChanged));
    listen(on::focusOut, Handler(this, &BaseTable::focusChanged));
}

void BaseTable::setVSContext(EVPane* pane)
{
    if (EVPane* former = getVSContext())
        former->unlisten(ZandleConstants::SCROLL_PANE, Handler(this, &BaseTable::sheetScrolled));
    if (pane)
        pane->listen(ZandleConstants::SCROLL_PANE, Handler(this, &BaseTable::sheetScrolled));
    VSCompositeObj::setVSContext(pane);
}

void BaseTable::processInfoChanged()
{
    // A table that shrinks to its content takes its size from the columns, so they come first.
    updateColumnWidths();
    VSCompositeObj::processInfoChanged();
    invalidate();
}

void BaseTable::refresh()
{
    VSCompositeObj::refresh();
    processInfoOnUpdate();
}

void BaseTable::updateDisplayList(double width, double height)
{
    VSCompositeObj::updateDisplayList(width, height);
    if (!tableInfo() || !getVSContext())
        return;
    if (std::exchange(paintedSize_, {width, height}) != platform::Size{width, height})
        painted_.reset();
    if (!painted_) {
        updateColumnWidths();
        resetScrollBars();
        showHint();
    }
    if (!painted_ || !waitsForPause_)
        paintData();
}

void BaseTable::clear()
{
    if (model_)
        std::exchange(model_, {})->clear();
    if (EVPane* pane = getVSContext())
        pane->unlisten(ZandleConstants::SCROLL_PANE, Handler(this, &BaseTable::sheetScrolled));
    lastBlock_.reset();
    tipTimer_.reset();
    cells_->clear();
    formats_.reset({});
    VSCompositeObj::clear();
}

void BaseTable::later(const Text& what, double delay, Callback<> call)
{
    EventQueue::getEventQueue().addEvent(what, std::move(call), delay);
}

// ---- Rows.

void BaseTable::createModel(int mode, int rowOffset)
{
    picturedRows_ = model_ && showsPictures_ ? model_->loadedTexts() : RowTexts();
    if (model_)
        model_->clear();
    model_ = make<ViewsheetTableModel>(getVSContext(), getName(), mode);
    model_->setRowOffset(rowOffset);
    model_->addListener(this);
    markedRows_.clear();
    lastBlock_.reset();
    dataCompleted_ = false;
    loadTS_ = -1;
    later(u"_RefreshAnnotation", 1500, {this, &BaseTable::refreshAnnotations});
}

void BaseTable::storeBlock(const Ref<VSTableLens>& lens, int start, int count, bool completed)
{
    if (lens->getRowCount() > 0) {
        lastBlock_ = lens;
        model_->setData(lens, start, count, completed);
    }
    dropOldPictures();
    knownCount_ = model_->getRowCount();
    if (start == 0 && !completed)
        loadTableLensCount(false);
    getVSObject().processInfoOnUpdate();
}

bool BaseTable::beginsAnew() const
{
    const SheetChanges* account = getVSContext() ? getVSContext()->changes() : nullptr;
    const bool isFiltered = account && account->isOfFilter(getName());
    // The first block of a long table says nothing of the rows further down.
    return isFiltered || (model_->isCompleted() && getDataIndex() > model_->getRowCount());
}

// Until its next picture comes, a cell keeps the old one only if the row is still the same.
void BaseTable::dropOldPictures()
{
    RowTexts before = std::exchange(picturedRows_, {});
    if (before.empty())
        return;
    RowTexts now = model_->loadedTexts();
    for (TableCell* cell : cells_->inUse()) {
        if (before[cell->place().row] != now[cell->place().row])
            cell->loadImage({});
    }
}

void BaseTable::change(const Text& name, const Value&)
{
    EVPane* pane = getVSContext();
    if (!pane || !tableInfo())
        return;

    if (name == AssetTableModel::SET_DATA) {
        invalidate();
        if (!tableInfo()->getAnnotations()->isEmpty() && isPermitted(VIEW)) {
            const auto event = make<RefreshAnnotationEvent>(u"refreshTableData");
            event->putObject(u"name", getName());
            pane->fireAssetEvent(event);
        }
    } else {
        const int count = model_->getRowCount();
        const int former = std::exchange(knownCount_, count);
        // The rows in sight have changed, or the height of the table has.
        if (count != former && getDataIndex() + rowsInSight() >= std::min(count, former))
            getVSObject().processInfoOnUpdate();
        resetScrollBars();
    }
    pane->refreshStatus();
}

bool BaseTable::isCountComplete() const
{
    return dataCompleted_ || (model_ && model_->isCompleted());
}

void BaseTable::loadTableLensCount(bool completed)
{
    EVPane* pane = getVSContext();
    dataCompleted_ = completed;
    if (!pane)
        return;

    if (completed) {
        resetScrollBars();
        showPosition();
    } else if (loadTS_ < pane->getDataTimestamp() || isFloating()) {
        loadTS_ = pane->getDataTimestamp();
        pane->fireAssetEvent(make<LoadTableLensCountEvent>(getName()),
                             model_ ? model_->countObserver() : Observer());
    }
}

double BaseTable::getRowHeight(int row) const
{
    const double own = tableInfo() && getVSContext() ? tableInfo()->getRowHeight(row - 1) : kNaN;
    return believable(std::isnan(own) ? VSCompositeObj::getRowHeight(row)
                                      : own * getVSContext()->getRScaleFont());
}

bool BaseTable::shrinks() const
{
    return model_ && tableInfo() && tableInfo()->isShrink() && !tableInfo()->getLayoutSize() &&
           getVSContext() && getVSContext()->isPreviewPane();
}

// ---- Columns.

double BaseTable::totalWidth() const
{
    return std::accumulate(widths_.begin(), widths_.end(), 0.);
}

bool BaseTable::isUserWidth() const
{
    return isUserWidth_ || (tableInfo() && tableInfo()->isExplicitTableWidth());
}

void BaseTable::measureColumns()
{
    const TableDataVSAssemblyInfo& info = *tableInfo();
    const int count = getColumnCount();
    widths_.clear();
    isUserWidth_ = !isInPlace() && count != 0 && count != getGridSize().width;
    for (int col = 0; col < count; ++col) {
        const double own = info.getColumnWidth(col) * getVSContext()->getRScaleFont();
        const double grid = getColWidth(col);
        isUserWidth_ |= own >= 0 && (!isInPlace() || own != grid);
        widths_.push_back(believable(own >= 0 ? own : grid));
    }
}

void BaseTable::updateColumnWidths()
{
    if (!tableInfo() || !getVSContext())
        return;
    measureColumns();
    const double room = std::trunc(fullSize().width);
    if (isInPlace() && model_ && totalWidth() != room) {
        const int had = int(widths_.size());
        if (const int count = fillWithColumns(widths_, room, model_->getColumnCount()); count != had)
            setColumnCountInInfo(count);
    }
    columns_ = layOutColumns();
}

void BaseTable::resizeColumn(int col, double width, bool withFollowing)
{
    TableDataVSAssemblyInfo* info = tableInfo();
    if (!info || !model_ || col >= std::ssize(widths_))
        return;
    std::fill(widths_.begin() + col, withFollowing ? widths_.end() : widths_.begin() + col + 1,
              std::max(width, MIN_WIDTH));
    if (isInPlace())
        setColumnCountInInfo(
            fillWithColumns(widths_, std::trunc(fullSize().width), model_->getColumnCount()));

    for (int i = 0; i < std::ssize(widths_); ++i) {
        if (std::isnan(info->getRColumnWidth(i)))
            info->setColumnWidthValue(i, widths_[std::size_t(i)] / getVSContext()->getRScaleFont());
    }
    getVSObject().processInfoOnUpdate();
    fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext()));
}

void BaseTable::resetColumnWidth()
{
    if (!tableInfo())
        return;
    tableInfo()->resetColumnWidth();
    fireAssetEvent(make<EditPropertyOverEvent>(getAssemblyInfo(), getVSContext()));
}

bool BaseTable::isAtResizePosition() const
{
    return resizer_->isArmed();
}

bool BaseTable::isResizing() const
{
    return resizer_->isResizing();
}

std::vector<double> BaseTable::getXBoundaries() const
{
    const double left = const_cast<BaseTable*>(this)->getVSObject().x();
    std::vector<double> edges = {left};
    for (int col = columns_.first(); col <= columns_.last(); ++col)
        edges.push_back(left + columns_.x(col + 1));
    return edges;
}

// ---- Scrolling.

void BaseTable::resetScrollBars()
{
    if (!tableInfo() || !getVSContext())
        return;
    const Rect body = resetScrollRanges();
    TableScroller::Axis& rows = scroller_->vertical;
    TableScroller::Axis& across = scroller_->horizontal;
    const CellPlace before = {rows.value(), across.value()};
    // Until all rows are counted, the kept position may lie beyond those that are known, so it isn't
    // corrected yet. Neither is it while somebody types in a row, since its editor would close.
    if (isCountComplete() && !hasOpenEditor())
        rows.moveTo(rows.value());
    if (model_)
        across.moveTo(across.value());
    if (before != CellPlace{rows.value(), across.value()})
        requestLayout();
    scroller_->setSwipeSteps(isInPlace() ? 30 * platform::densityScale() : 1, getDataRowHeight());
    scroller_->place(visiblePart(body), markScaleOf(*this), getVSObject().getMiniToolbar() != nullptr);
}

// The part of a box that is in sight. When the pane itself scrolls, the scroll bars stay within that part.
Rect BaseTable::visiblePart(const Rect& box) const
{
    const EVPane& pane = *getVSContext();
    const GridScrollpane* window = pane.getScrollPane();
    if (pane.isScrolledByHost() || !window || !isInside(window))
        return box;
    const platform::Size bars = window->barRoom();
    const platform::Point from = stageToLocal(window->localToStage({}));
    const platform::Point to =
        stageToLocal(window->localToStage({window->width() - bars.width, window->height() - bars.height}));
    const Rect part = box.intersected({from.x, from.y, to.x - from.x, to.y - from.y});
    return part.isEmpty() ? box : part;
}

void BaseTable::sheetScrolled()
{
    later(u"_grid_scrolled", 200, {this, &BaseTable::resetScrollBars});
}

void BaseTable::scrolled(const TableScroller::Axis& axis)
{
    if (!model_)
        return;
    const bool isVertical = &axis == &scroller_->vertical;
    if (isVertical && axis.isAtEnd() && !isCountComplete()) {
        loadTS_ = -1;
        loadTableLensCount(false);
    }

    // Rows that are already loaded follow the finger at once. Missing rows and pictures are only fetched when
    // the scroll pauses.
    waitsForPause_ =
        showsPictures_ || !model_->areRowsLoaded(getHeaderRowCount() + getDataIndex(), rowsInSight());
    if (!waitsForPause_)
        requestLayout();
    later(isVertical ? Text(u"V_Scroll_Event") : Text(u"H_Scroll_Event"),
          isVertical || isInPlace() ? 200 : 50, {this, &BaseTable::paintData});

    if (ObjectToolbar* toolbar = getMiniToolbar()) {
        toolbar->setStatus(scroller_->vertical.isScrollable() ? positionText(scroller_->vertical) : u"");
        showMobileMinibar();
    }
}

// A text such as "41 (250)", with a star while the server is still counting.
Text BaseTable::positionText(const TableScroller::Axis& axis) const
{
    const bool isVertical = &axis == &scroller_->vertical;
    const bool isPixels = !isVertical && !isInPlace();
    const int first = isPixels ? columns_.first() : axis.value();
    const int count = isPixels ? getColumnCount() : axis.maximum() + axis.pageSize();
    return numberText(first + 1) + u" (" + numberText(count) +
           (isVertical && !isCountComplete() ? u"*)" : Text(u")"));
}

void BaseTable::showPosition()
{
    for (TableScroller::Axis* axis : {&scroller_->vertical, &scroller_->horizontal})
        axis->setTip(positionText(*axis));
    ObjectToolbar* toolbar = getMiniToolbar();
    if (toolbar && toolbar->parentObj() == this)
        toolbar->setStatus(scroller_->vertical.isScrollable() ? positionText(scroller_->vertical) : u"");
}

// ---- Painting.

void BaseTable::invalidate()
{
    painted_.reset();
    requestLayout();
}

void BaseTable::paintData()
{
    waitsForPause_ = false;
    const CellPlace position = {scroller_->vertical.value(), scroller_->horizontal.value()};
    if (!model_ || !tableInfo() || !getVSContext() || painted_ == position)
        return;

    const bool isFresh = !std::exchange(painted_, position);
    if (isFresh)
        formats_.reset(getFormat());
    const std::size_t inSight = selectedCells().size();
    showsPictures_ = false;
    columns_ = layOutColumns();
    cells_->beginPainting();
    rowsHeight_ = paintCells();
    cells_->endPainting();

    showSelection();
    if (std::exchange(hasMoved_, false)) {
        // The same place may hold another record now, or other texts of it.
        TipUtil::reset();
        cellSelectionChanged(true);
    } else if (selectedCells().size() != inSight || (isFresh && !selection_.isEmpty()))
        resetActions();
    showPosition();
}

void BaseTable::fillCell(TableCell& cell, const ViewsheetTableModel::Row& row, CellFormats::Place place)
{
    const CellPlace at = cell.place();
    if (place.isBottom && lastBlock_ && at.col < std::ssize(lastBlock_->getBottomBorders()))
        place.lastLine = &lastBlock_->getBottomBorders()[std::size_t(at.col)];
    if (const Ref<VSCompositeFormat>& format = formats_.of(row.format(at.col), place);
        format != cell.getFormat())
        cell.setFormat(format);

    const bool isPicture = row.cell(at.col).img;
    showsPictures_ |= isPicture;
    cell.setImage(isPicture);

    // A hidden annotation shows as a mark with a tip.
    const VSAssemblyInfo& info = *getAssemblyInfo();
    const int noteRow = at.row + model_->getRowOffset();
    const bool hasNotes = !static_cast<const DataVSAssemblyInfo&>(info).getAnnotations()->isEmpty();
    const bool hasNote =
        hasNotes && showsNote(cell) &&
        ObjUtil::needShowToolTip(getVSContext(), info, AnnotationVSAssemblyInfo::DATA, noteRow, at.col);
    cell.setNote(hasNote ? ObjUtil::getAnnotationContent(getVSContext(), info, noteRow, at.col).orElse(u"")
                         : Text());
}

void BaseTable::clipCells(bool pastLeft, bool pastRight, bool pastBottom)
{
    const Insets borders = getFormat() ? getFormat()->getBorders().value_or(Insets()) : Insets();
    const auto beyond = [](bool isPast, double style) {
        const int line = GUITool::getLineWidth(style);
        return isPast ? std::min(1 - line, 0) : line;
    };
    const double left = pastLeft ? GUITool::getLineWidth(borders.left) : 0;
    const double top = getTitleRowHeight();
    const Rect window = {left, 0, width() + beyond(pastRight, borders.right) - left,
                         std::max(height() - top + beyond(pastBottom, borders.bottom), 0.)};
    cells_->move(left, top);
    cells_->setActualSize(window.right(), window.height);
    cells_->setScrollWindow(window);
}

void BaseTable::showHint()
{
    const bool shows = isHintVisible();
    if (shows && !hint_) {
        hint_ = make<platform::Label>(ContextManager::getString(u"Drag a column here"));
        hint_->setStyleName(u"tableHint");
        hint_->setTakesPointer(false);
        addChild(hint_);
    }
    if (!hint_)
        return;
    const double line = 1.5 * GRID_HEIGHT * markScaleOf(*this);
    hint_->setVisible(shows);
    hint_->setActualSize(width(), line);
    hint_->move(0, (getTitleRowHeight() + height() - line) / 2);
}

// ---- Cells.

Ref<TableDataPath> BaseTable::getTableDataPath(const Object& part) const
{
    const auto* cell = dynamic_cast<const TableCell*>(&part);
    return cell && model_ ? model_->getTableDataPath(cell->place().row, cell->place().col) : nullptr;
}

Text BaseTable::getCellTip(const TableCell& cell) const
{
    return getTooltip(cell.hyperlinks());
}

std::optional<VSAnnotatable::Anchor> BaseTable::getAnnotationAnchor(int row, int col, const Text&) const
{
    if (!model_ || row < 0 || col < 0)
        return {};
    row -= model_->getRowOffset();
    const VSTableLens::Cell& data = model_->loadedRow(row).cell(col);
    const int rows = isInPlace() ? std::max<int>(data.spanHeight, 1) : 1;
    const int columns = isInPlace() ? std::max<int>(data.spanWidth, 1) : 1;

    for (const TableCell* cell : cells_->inUse()) {
        const CellPlace at = cell->place();
        if (cell->isVisible() && at.row >= row && at.row - row < rows && at.col >= col &&
            at.col - col < columns)
            return Anchor{cell->getAnnotationPosition()};
    }
    return {};
}

// A cell with a check box always shows its editor, but there is nothing in it that could be lost.
bool BaseTable::hasOpenEditor() const
{
    return std::ranges::any_of(
        cells_->inUse(), [](const TableCell* cell) { return cell->isEditing() && cell->keepsPresses(); });
}

void BaseTable::refreshAnnotations()
{
    if (getVSContext())
        ObjUtil::refreshDataAnnotation(getVSObject());
}

void BaseTable::showDataTip(const Text& conditions, const std::optional<Position>&)
{
    EVPane* pane = getVSContext();
    if (!pane || !tableInfo())
        return;
    if (TipUtil::hasFlyoverViews(this) && !TipUtil::hasAnchoredFlyout(pane, tableInfo()))
        TipUtil::followPointer(&getVSObject(), conditions);
    if (isDataTipView() && pane->isPreviewPane())
        tipTimer_ =
            Tool::invokeLater2({this, [this, conditions] { VSCompositeObj::showDataTip(conditions); }}, 200);
}

void BaseTable::hideDataTip(bool atOnce)
{
    EVPane* pane = getVSContext();
    if (pane && TipUtil::hasFlyoverViews(this) && !TipUtil::hasAnchoredFlyout(pane, tableInfo()))
        TipUtil::followPointer(&getVSObject(), u"");
    if (tipTimer_)
        std::exchange(tipTimer_, {})->stop();
    VSCompositeObj::hideDataTip(atOnce);
}

// ---- Touches and keys.

// The thumb of its scroll bar lies just outside.
bool BaseTable::hits(platform::Point local) const
{
    return VSCompositeObj::hits(local) || scroller_->isOnThumb(localToStage(local));
}

void BaseTable::pressed(PointerEvent& event)
{
    if (event.target != this || !isInteractiveEnabled() || isScrolling() || scroller_->isOnThumb(event.stage))
        return;
    clearSelectedCells();
    cellSelectionChanged();
    titleCell().setToolbarVisible(true);
}

void BaseTable::thisRollOver(PointerEvent& event)
{
    if (platform::DragManager::isDragging())
        return;
    VSCompositeObj::thisRollOver(event);
    scroller_->showBars();
    // Selecting the title shows the handle for painting the table as a whole. Nothing is painted by merely
    // passing over it.
    if (isPaintFormat() && !isSelected() && getVSContext()) {
        getVSContext()->clearSelectedObjects();
        setSelected(true, true, false);
    }
}

void BaseTable::keyPressed(platform::KeyEvent& event)
{
    // Keys that are pressed in an editor belong to the editor. A text that is only selected for copying has
    // no use for most of them.
    const auto* field = as<platform::TextReceiver>(event.target);
    const bool isCopying = field && !field->isEditable() && !event.ctrl && !event.shift;
    const bool isTyping =
        !isCopying && platform::findAncestor<TableCell>(as<platform::DisplayObject>(event.target));
    if (!isTyping && model_ && isInteractiveEnabled() &&
        VSUtil::isRuntime(getAssemblyInfo().get(), getVSContext()))
        navigateKeyDown(event);
}

void BaseTable::focusChanged(platform::FocusEvent& event)
{
    if (!getAssemblyInfo())
        return;
    const bool hasFocus = event.type == on::focusIn;
    titleCell().forceToolbarVisible(hasFocus || getAssemblyInfo()->isActionVisible(u"Toolbar:fixed"));
    // It has kept its place for an editor, and keeps it for a press that ends the edit.
    if (!hasFocus && stage() && scroller_->vertical.value() > scroller_->vertical.maximum())
        stage()->pointer().whenLetGo(*this, Handler(this, &BaseTable::invalidate));
    // A message takes the focus only for a while.
    if (!hasFocus && !(event.other && event.other->isInside(this)))
        setCursor(event.other ? std::nullopt : cursor_, false);
}

// ---- Actions.

Ref<AnalyzerAction> BaseTable::showDetailsAction()
{
    if (!showDetails_)
        showDetails_ = make<ShowDetailsAction>(&getVSObject());
    return showDetails_;
}

void BaseTable::showDetails(const Value& format, const Value& column)
{
    make<ShowDetailsAction>(&getVSObject(), format, column)->actionPerformed();
}

void BaseTable::resetShowDetail()
{
    if (showDetails_)
        showDetails_->setShowing(false);
}

Actions BaseTable::getMobileActions()
{
    Actions actions = getActions();
    std::erase_if(actions, [](const Ref<AnalyzerAction>& action) {
        return as<ExportVSTableAction>(action) ||
               action->classInfo().bareName() == "SwitchCrosstabPaneAction";
    });
    return actions;
}

// The position stands beside the buttons. It comes with them, as it would move them away later.
void BaseTable::refreshMobileActions()
{
    VSCompositeObj::refreshMobileActions();
    const ObjectToolbar* toolbar = getMiniToolbar();
    if (toolbar && toolbar->getActions() && !toolbar->getActions()->empty())
        showPosition();
}

void BaseTable::resetActions()
{
    ObjectToolbar* toolbar = getMiniToolbar();
    if (!toolbar || toolbar->parentObj() != this)
        return;
    // The status is kept, since an empty toolbar without a status hides. During a scroll, that would also
    // remove the selection.
    const Text status = toolbar->getStatus();
    const bool wasShowing = toolbar->isShowing();
    refreshMobileActions();
    if (toolbar->getActions() && toolbar->getActions()->empty())
        toolbar->setStatus(scroller_->vertical.value() > 0 ? status : Text(u""));
    // What is selected stays so, though the toolbar has nothing to show and hides.
    if (isPartSelected())
        toolbar->setParentObj(nullptr);
    if (wasShowing || isPartSelected())
        showMobileMinibar();
    toolbar->setParentObj(this);
}

}  // namespace fl
