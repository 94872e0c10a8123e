#include "fl/gui/grid/AbstractGridPane.h"

#include "fl/control/AssetCommand.h"
#include "fl/control/ws/DateRangeProvider.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/gui/grid/GridObject.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/PaneParts.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/ExploreViewContext.h"
#include "platform/control/Label.h"
#include "platform/control/pane/DividedBox.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Keyboard.h"

namespace fl {

AbstractGridPane::AbstractGridPane()
    : undoPoints_(make<RedoUndoManager>()),
      dateRanges_(make<DateRangeProvider>()),
      heartbeat_(make<Timer>(getInterval(), 0, Callback<>(this, &AbstractGridPane::heartbeat)))
{
    listen(platform::on::creationComplete, Handler(this, &AbstractGridPane::creationComplete));
    listenToDrags();
}

void AbstractGridPane::constructed()
{
    Container2::constructed();
    resetInterval();
}

void AbstractGridPane::clear()
{
    stopHeartbeat();
    heartbeat_.reset();
    stopAutoScroll();
    removeAllChildren();
    if (holder_)
        std::exchange(holder_, {})->removeAllElements();
    if (grid_)
        std::exchange(grid_, {})->clear();
    if (scrollPane_)
        std::exchange(scrollPane_, {})->clear();
    statusBar_.reset();
    startMsg_.reset();
    context_ = nullptr;
    entry_.reset();
    rows_.reset();
    cols_.reset();
    dateRanges_.reset();
}

// ---- Commands and events.

void AbstractGridPane::execute(GridCommand& command)
{
    command.execute(*this);
    repaintGrid();
}

bool AbstractGridPane::isRegistered() const
{
    return context_ && context_->getContext(id_);
}

SheetChanges* AbstractGridPane::changes() const
{
    auto* context = as<ExploreViewContext>(getAnalyzerContext());
    return context && isRegistered() ? &context->changesOf(id_) : nullptr;
}

void AbstractGridPane::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (!isRegistered())
        return;
    if (auto* sheetEvent = as<GridEvent>(event); sheetEvent && !sheetEvent->getID())
        sheetEvent->setID(id_);
    context_->fireAssetEvent(event, observer);
}

void AbstractGridPane::resetInterval()
{
    if (heartbeat_)
        heartbeat_->restart();
}

void AbstractGridPane::stopHeartbeat()
{
    if (heartbeat_)
        heartbeat_->stop();
}

bool AbstractGridPane::hasHeartbeat() const
{
    return heartbeat_ && heartbeat_->isRunning();
}

Ref<GridEvent> AbstractGridPane::makeHeartbeat(int index) const
{
    const bool isViewer = !context_ || context_->isViewer();
    const auto event = make<TouchAssetEvent>(!isViewer, changed_, index);
    event->setID(isViewer && context_ ? context_->getReportID() : id_);
    return event;
}

void AbstractGridPane::heartbeat()
{
    const Ref<GridEvent> event = makeHeartbeat(heartbeatIndex_++);
    setEventProperties(*event);
    fireAssetEvent(event);
}

// ---- Its parts.

SGrid* AbstractGridPane::getGrid() const
{
    return grid_.get();
}

GridScrollpane* AbstractGridPane::getScrollPane() const
{
    return scrollPane_.get();
}

platform::DividedBox* AbstractGridPane::holder() const
{
    return holder_.get();
}

Ref<SGrid> AbstractGridPane::makeGrid()
{
    return make<SGrid>(this);
}

void AbstractGridPane::createGrid()
{
    if (grid_)
        return;
    grid_ = makeGrid();
    grid_->setTabIndex(99);
    grid_->initGrid(rows_, cols_);
}

void AbstractGridPane::createChildren()
{
    Container2::createChildren();
    createGrid();
    scrollPane_ = make<GridScrollpane>(grid_);
    scrollPane_->setPercentWidth(100);
    scrollPane_->setPercentHeight(100);
    holder_ = make<platform::DividedBox>();
    holder_->setStyle(u"dividerThickness", style(u"dividerThickness"));
    holder_->setStyle(u"gap", style(u"dividerHeight"));
    holder_->addElement(scrollPane_);
    addChild(holder_, 0);
    createStatusBar();
}

void AbstractGridPane::createStatusBar()
{
    statusBar_ = PaneParts::make<platform::Component>("quorvane.fl.gui.ws.StatusBar");
    if (statusBar_)
        addChild(statusBar_);
}

void AbstractGridPane::setShowStatus(bool shows)
{
    if (std::exchange(showsStatus_, shows) != shows)
        requestLayout();
}

void AbstractGridPane::setStartMsg(const Text& text)
{
    if (!startMsg_ && !text.isFilled())
        return;
    if (!startMsg_) {
        startMsg_ = make<platform::Label>();
        startMsg_->setStyleName(u"startMessage");
        startMsg_->setTakesPointer(false);
        addChild(startMsg_);
    }
    if (text)
        startMsg_->setText(text);
    startMsg_->setVisible(bool(text));
}

void AbstractGridPane::setFocusIndex(int index)
{
    setTabIndex(index);
}

bool AbstractGridPane::layoutDependsOn(const platform::DisplayObject& child) const
{
    return platform::Component::layoutDependsOn(child);
}

void AbstractGridPane::commitProperties()
{
    Container2::commitProperties();
    if (std::exchange(isGridChanged_, false))
        repaintGrid();
    if (!std::exchange(isScrollToProcess_, false))
        return;
    for (const Ref<GridObject>& object : getObjects())
        platform::guarded([&] { object->layoutActions(); });
}

void AbstractGridPane::measure()
{
    if (holder_)
        setMeasured(scrollPane_->measuredWidth(), scrollPane_->measuredHeight());
}

void AbstractGridPane::updateDisplayList(double width, double height)
{
    if (!holder_)
        return;
    const double status = statusBar_ && isShowStatus() ? TF_HEIGHT : 0;
    holder_->setActualSize(width, std::max(0.0, height - status));
    if (statusBar_) {
        statusBar_->setVisible(status > 0);
        statusBar_->move(0, holder_->height());
        statusBar_->setActualSize(width, TF_HEIGHT);
    }
    if (startMsg_) {
        startMsg_->setActualSize(startMsg_->preferredWidth() + 9, startMsg_->preferredHeight() + 9);
        startMsg_->move(std::round((width - startMsg_->width()) / 2),
                        std::round((height - startMsg_->height()) / 2));
    }
}

// ---- The grid.

void AbstractGridPane::setGrid(const List<double>& rows, const List<double>& cols)
{
    rows_ = rows;
    cols_ = cols;
}

bool AbstractGridPane::hasGrid(const List<double>& rows, const List<double>& cols) const
{
    return rows_ && cols_ && rows_->items() == rows->items() && cols_->items() == cols->items();
}

bool AbstractGridPane::gridEnabled() const
{
    return grid_ && grid_->gridEnabled();
}

int AbstractGridPane::getRowCount() const
{
    return grid_ ? grid_->rows().count() : 0;
}

int AbstractGridPane::getColCount() const
{
    return grid_ ? grid_->cols().count() : 0;
}

double AbstractGridPane::getRowHeight(int row) const
{
    return grid_ ? grid_->rows().size(row) : 0;
}

double AbstractGridPane::getColWidth(int col) const
{
    return grid_ ? grid_->cols().size(col) : 0;
}

double AbstractGridPane::getCellX(int col) const
{
    return grid_ ? grid_->cols().start(col) : 0;
}

double AbstractGridPane::getCellY(int row) const
{
    if (row < 0)
        return row * SGrid::DEFAULT_ROW_HEIGHT;
    return grid_ ? grid_->rows().start(row) : 0;
}

std::optional<Position> AbstractGridPane::locateCell(double x, double y, double dx, double dy,
                                                     bool insideOnly) const
{
    return grid_ ? grid_->locateCell(x, y, dx, dy, false, insideOnly) : std::nullopt;
}

Position AbstractGridPane::getOffset() const
{
    return grid_ ? grid_->offset() : Position();
}

void AbstractGridPane::resetGrid(const List<double>& rows, const List<double>& cols)
{
    removeObjects();
    setGrid(rows, cols);
    if (grid_)
        grid_->initGrid(rows, cols);
    repaintGrid();
}

void AbstractGridPane::resizeGrid(const Text& type, const Ref<ValueList>& nodes, double length)
{
    if (!grid_ || !nodes)
        return;
    if (type == AssetEvent::GRID_COL_RESIZE)
        grid_->resizeCols(*nodes, length);
    else
        grid_->resizeRows(*nodes, length);
    for (const Ref<GridObject>& object : getObjects())
        object->refresh();
    repaintGrid();
    send(PANE_RESIZED);
}

void AbstractGridPane::repaintGrid()
{
    if (grid_)
        grid_->repaint();
    isGridChanged_ = false;
}

void AbstractGridPane::gridChanged()
{
    isGridChanged_ = true;
    requestProperties();
}

void AbstractGridPane::setSelectedPosition(const std::optional<Position>& position)
{
    if (grid_ && !isPreviewPane())
        grid_->repaintSelectedPosition(selectedPosition_, position);
    selectedPosition_ = position;
}

// ---- Its objects.

void AbstractGridPane::processScroll()
{
    isScrollToProcess_ = true;
    requestProperties();
}

std::vector<Ref<GridObject>> AbstractGridPane::getAllSelectedObjects(bool withoutContainers) const
{
    return getSelectedObjects(withoutContainers);
}

void AbstractGridPane::resetActions()
{
    if (context_)
        context_->resetActions();
}

// ---- The sheet.

void AbstractGridPane::resetSheet(const Ref<AssetEntry>& entry, bool editable)
{
    entry_ = entry;
    editable_ = editable;
    if (!context_)
        return;
    if (entry) {
        const Text localised = entry->getObjProperty(u"localStr");
        context_->resetTitle(id_, localised.isFilled() ? localised : entry->getName());
    }
    refreshStatus();
    context_->resetActions();
}

void AbstractGridPane::refreshDateRangeProvider(const Ref<ValueList>& conditions,
                                                const Ref<ValueList>& ranges)
{
    if (!dateRanges_)
        return;
    dateRanges_->setBuiltinDateConditions(conditions);
    dateRanges_->setDateRangeAssemblies(ranges);
    dateRanges_->fireEvent();
}

bool AbstractGridPane::isValidName(const Text& name, bool strict, bool alert, bool blank) const
{
    return context_ && context_->isValidName(name, strict, alert, blank);
}

void AbstractGridPane::setChanged(bool changed)
{
    if (std::exchange(changed_, changed) != changed && context_)
        context_->resetAnalyzerTitle();
}

void AbstractGridPane::setLastModified(const Text& time)
{
    if (!time)
        return;
    lastModified_ = time;
    changed_ = false;
    // Whoever types again stays in his cell.
    const bool isTyping = platform::Keyboard::receiver() && platform::FocusManager::focused()->isInside(this);
    if (!isTyping && std::ranges::none_of(getObjects(), &GridObject::awaitsKeys))
        clearSelectedObjects();
}

double AbstractGridPane::getLastChanged() const
{
    if (std::isnan(lastChanged_))
        lastChanged_ = platform::Clock::wall();
    return lastChanged_;
}

void AbstractGridPane::setLastChanged(double time)
{
    lastChanged_ = time >= lastChanged_ ? time : platform::Clock::wall();
}

}  // namespace fl
