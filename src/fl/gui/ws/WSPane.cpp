#include "fl/gui/ws/WSPane.h"

#include "fl/Class2.h"
#include "fl/ContextManager.h"
#include "fl/control/ws/SheetMessages.h"
#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/LoadTableDataEvent.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/WorksheetInfo.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/PaneParts.h"
#include "fl/gui/grid/SheetRoom.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/DependencyConnector.h"
#include "fl/gui/ws/StatusBar.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/command/InitPreviewCommand.h"
#include "fl/gui/ws/table/WSCompositeTable.h"
#include "fl/gui/ws/table/WSJoinTable.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "fl/widget/button/TitleButton.h"
#include "platform/display/FocusManager.h"

namespace fl {

namespace {

// The result is the name of the class that shows an object, and nothing for an object of an unknown kind.
const char* viewOf(const WSAssemblyInfo& info, int mode)
{
    const QString& kind = info.getClassName().string();
    const auto has = [&](QStringView word) { return kind.contains(word); };
    const auto hasLater = [&](QStringView word) { return kind.indexOf(word) > 0; };
    const auto* table = dynamic_cast<const TableAssemblyInfo*>(&info);
    const auto* composed = dynamic_cast<const ComposedTableAssemblyInfo*>(&info);
    const bool showsParts =
        mode == AssetConstants::DESIGN_MODE && composed && composed->isHierarchical() && !info.isIconized();

    if (table && (mode == AssetConstants::RUNTIME_MODE || has(u"WSPreviewTable")))
        return "WSPreviewTable";
    if (hasLater(u"DateRange"))
        return "WSDateRange";
    if (hasLater(u"Condition"))
        return "WSCondition";
    if (hasLater(u"NamedGroup"))
        return "WSGrouping";
    if (hasLater(u"Variable"))
        return "WSVariable";
    if (!table)
        return nullptr;
    if (has(u"BoundTable") || has(u"CubeTable"))
        return "WSDataTable";
    if (hasLater(u"EmbeddedTable")) {
        const bool isSummary = table->isAggregate() && table->isAggregateDefined();
        return isSummary || hasLater(u"SnapshotEmbeddedTable") ? "WSDataTable" : "WSEmbeddedTable";
    }
    if (has(u"RotatedTable") || has(u"UnpivotTable"))
        return "WSDataTable";
    if (has(u"MirrorTable"))
        return showsParts ? "WSMirrorTable" : "WSDataTable";
    if (hasLater(u"JoinTable"))
        return showsParts ? "WSJoinTable" : "WSDataTable";
    if (hasLater(u"ConcatenatedTable"))
        return showsParts ? "WSConcatenatedTable" : "WSDataTable";
    return nullptr;
}

}  // namespace

WSPane::WSPane()
{
    setType(WSMODE);
}

void WSPane::addClasses()
{
    for (const platform::ClassInfo* type : {&WSPane::kClass, &StatusBar::kClass, &WSDataTable::kClass,
                                            &WSPreviewTable::kClass, &WSJoinTable::kClass})
        PaneParts::add(*type);
    registerDetailMessages();
    Class2::addClass<InitPreviewCommand>();
}

WSPane* WSPane::current(const AnalyzerContext& context)
{
    return dynamic_cast<WSPane*>(context.getCurrentWSContext().get());
}

void WSPane::clear()
{
    removeObjects();
    AbstractGridPane::clear();
    info_.reset();
}

bool WSPane::isPreviewPane() const
{
    return getID().view().startsWith(AssetConstants::PREVIEW_WORKSHEET);
}

Ref<WorksheetInfo> WSPane::getWorksheetInfo() const
{
    return info_;
}

void WSPane::setWorksheetInfo(const Ref<WorksheetInfo>& info)
{
    info_ = info;
    resetInterval();
    setStartMsg(boxes_.empty() ? ContextManager::getString(u"composer.ws.start") : Text());
}

WSGrid* WSPane::getGrid() const
{
    return static_cast<WSGrid*>(AbstractGridPane::getGrid());
}

StatusBar* WSPane::getStatusBar() const
{
    return dynamic_cast<StatusBar*>(statusBar());
}

Ref<SGrid> WSPane::makeGrid()
{
    return make<WSGrid>(this, getType() != DETAIL_MODE);
}

void WSPane::creationComplete()
{
    selectionChanged();
}

void WSPane::updateDisplayList(double width, double height)
{
    AbstractGridPane::updateDisplayList(width, height);
    for (const Ref<WSObject>& box : boxes_) {
        if (auto* preview = dynamic_cast<WSPreviewTable*>(box.get()))
            preview->autoSize();
    }
    placeStartButtons();
}

// ---- Its boxes.

Ref<WSObject> WSPane::getObject(const Text& name) const
{
    const auto found = byName_.find(name);
    return found == byName_.end() ? nullptr : found->second;
}

Ref<WSDataTable> WSPane::getTable(const Text& name) const
{
    return Ref<WSDataTable>(dynamic_cast<WSDataTable*>(getObject(name).get()));
}

Ref<GridObject> WSPane::gridObject(const Text& name) const
{
    return getObject(name);
}

std::vector<Ref<GridObject>> WSPane::gridObjects() const
{
    return {boxes_.begin(), boxes_.end()};
}

void WSPane::addObject(const Ref<WSAssemblyInfo>& info, int mode)
{
    if (getObject(info->getName()) || !hasRoomBeside(*this, boxes_.size()))
        return;
    const char* view = viewOf(*info, mode);
    const auto box = view ? PaneParts::make<WSObject>(std::string("quorvane.fl.gui.ws.") + view) : nullptr;
    if (!box)
        return trace(u"Unsupported class found: " + textOf(info->getClassName()));

    createGrid();
    box->setContext(this);
    box->setAssemblyInfo(info);
    getGrid()->componentsPane().addChild(box);
    boxes_.push_back(box);
    byName_[info->getName()] = box;
    setStartMsg({});
    resetActions();
}

void WSPane::refreshObject(const Ref<WSAssemblyInfo>& info, const Ref<ValueList>& dependencies,
                           const Text& name)
{
    if (const Ref<WSObject> box = info ? getObject(info->getName()) : nullptr)
        box->setAssemblyInfo(info);
    setConnectors(info ? info->getName() : name, dependencies);
}

void WSPane::setConnectors(const Text& source, const Ref<ValueList>& destinations)
{
    std::erase_if(connectors_, [&](const auto& connector) { return connector->source() == source; });
    for (int i = 0; destinations && i < destinations->size(); ++i)
        connectors_.push_back(make<DependencyConnector>(source, destinations->at(i).text(), this));
    gridChanged();
}

void WSPane::removeBox(WSObject& box)
{
    // The keys that bring it back are for the pane.
    const platform::Component* focused = platform::FocusManager::focused();
    if (focused && focused->isInside(&box) && getGrid())
        getGrid()->setFocus();
    box.clear();
    if (platform::Component* layer = box.parent())
        layer->removeChild(&box);
}

void WSPane::removeObject(const Text& name, bool)
{
    const Ref<WSObject> box = getObject(name);
    if (!box)
        return;
    removeBox(*box);
    std::erase(boxes_, box);
    byName_.erase(name);
    setConnectors(name, {});
}

void WSPane::removeObjects()
{
    byName_.clear();
    connectors_.clear();
    for (const Ref<WSObject>& box : std::exchange(boxes_, {}))
        removeBox(*box);
    gridChanged();
}

void WSPane::renameObject(const Text& from, const Text& to)
{
    const Ref<WSObject> box = getObject(from);
    if (!box || getObject(to))
        return;
    box->setName(to);
    byName_.erase(from);
    byName_[to] = box;
    std::erase(boxes_, box);
    boxes_.push_back(box);
    refreshStatus();
    gridChanged();
}

void WSPane::moveObject(const Text& name, int col, int row)
{
    const Ref<WSObject> box = getObject(name);
    if (!box)
        return;
    box->setGridPosition({double(col), double(row)});
    box->refresh();
    gridChanged();
}

void WSPane::showObjectInCurrentView(const Ref<GridObject>& object)
{
    constexpr double kLeastInSight = 12;
    const Ref<WSObject> box = object ? getObject(object->getName()) : nullptr;
    GridScrollpane* view = getScrollPane();
    if (!box || !view)
        return;
    const platform::Rect place = box->getGridBounds();
    const double x = place.x + getOffset().x - view->horizontalScrollPosition();
    const double y = place.y + getOffset().y - view->verticalScrollPosition();
    if (x >= 0 && x < width() - kLeastInSight && y >= 0 && y < height() - kLeastInSight)
        return;
    view->setHorizontalScrollPosition(view->horizontalScrollPosition() + x - (width() - place.width) / 2);
    view->setVerticalScrollPosition(view->verticalScrollPosition() + y - place.height / 2);
}

// ---- Rows of its tables.

// Rows and columns that a change has moved come with an answer of their own.
void WSPane::fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer)
{
    if (as<LoadTableDataEvent>(event) && !(event->getNumber(u"start") > 1)) {
        for (const Ref<WSDataTable>& table : tablesCalled(event->getText(u"name")))
            table->rowsAsked(event, changes() && changes()->awaitsRows());
    } else if (auto* edit = as<EditTablePropertyOverEvent>(event)) {
        const auto info = event->getObject(u"tableInfo").object<TableAssemblyInfo>();
        const Ref<WSDataTable> table = info ? getTable(info->getName()) : nullptr;
        edit->isKnown = table && event->getText(u"nname") == info->getName() &&
                        info->equals(cloneOf(Ref(&table->tableInfo())));
    }
    AbstractGridPane::fireAssetEvent(event, observer);
}

void WSPane::loadTableData(const Text& name, int mode, double start, double count, bool completed,
                           const Ref<XEmbeddedTable>& block, const Ref<ItemList>& columns)
{
    const QList<QStringView> path = name.view().split(u'/');
    const Ref<WSDataTable> table = getTable(Text(path.front()));
    if (!table || !(start >= 1 && start <= std::numeric_limits<int>::max() / 2))
        return;
    const int first = int(start) - 1;
    if (first == 0 && changes() && changes()->isAnswerOld())
        return fireAssetEvent(make<LoadTableDataEvent>(name));
    const int rows = std::max(0, platform::toInt32(count));
    if (path.size() == 1) {
        table->setData(block, first, rows, completed, mode);
        if (first == 0)
            table->setColumnInfo(columns);
    } else if (auto* composite = dynamic_cast<WSCompositeTable*>(table.get())) {
        composite->setSubTableData(Text(path[1]), block, first, rows, completed, mode);
        if (first == 0)
            composite->setSubTableColumnInfo(Text(path[1]), columns);
    }
}

void WSPane::setTableDataCount(const Text& name, double count)
{
    for (const Ref<WSDataTable>& table : tablesCalled(name)) {
        if (count >= 0)
            table->setCount(int(std::min<double>(count, std::numeric_limits<int>::max() / 2)));
    }
}

void WSPane::loadTableDataCount(const Text& name, bool known)
{
    const std::vector<Ref<WSDataTable>> tables = tablesCalled(name);
    AssetTableModel* rows = tables.empty() ? nullptr : tables.front()->getModel();
    if (!known)
        fireAssetEvent(make<LoadTableDataCountEvent>(name), rows ? rows->countObserver() : Observer());
}

void WSPane::setTableRowsExceeded(const Text& name, const Text& message)
{
    for (const Ref<WSDataTable>& table : tablesCalled(name))
        table->setRowsExceededMax(message);
}

void WSPane::setTableRowsTruncated(const Text& name, bool truncated)
{
    for (const Ref<WSDataTable>& table : tablesCalled(name))
        table->setRowTruncated(truncated);
}

// A table in another one's box asks by its own name, and rows come for its full one.
std::vector<Ref<WSDataTable>> WSPane::tablesCalled(const Text& name) const
{
    std::vector<Ref<WSDataTable>> tables;
    const auto collect = [&](const Ref<WSDataTable>& table) {
        if (table && (table->getName() == name || table->getFullName() == name))
            tables.push_back(table);
    };
    for (const Ref<WSObject>& box : boxes_) {
        collect(Ref(as<WSDataTable>(box)));
        if (const auto* composite = as<WSCompositeTable>(box))
            std::ranges::for_each(composite->getSubTables(), collect);
    }
    return tables;
}

// ---- The selection.

void WSPane::setSelectedObject(const Ref<GridObject>& object, bool add, bool selected)
{
    if (object && add) {
        object->setSelected(selected);
    } else if (object) {
        const platform::DisplayObject* outermost = object.get();
        while (dynamic_cast<WSDataTable*>(outermost->parent()))
            outermost = outermost->parent();
        for (const Ref<WSObject>& box : boxes_) {
            if (box.get() != outermost)
                box->setSelected(false);
        }
        object->setSelected(true);
        refreshStatus();
    }
    resetActions();
    gridChanged();
}

std::vector<Ref<GridObject>> WSPane::getSelectedObjects(bool) const
{
    std::vector<Ref<WSObject>> selected;
    std::copy_if(boxes_.begin(), boxes_.end(), std::back_inserter(selected),
                 [](const auto& box) { return box->isSelected(); });
    std::sort(selected.begin(), selected.end(),
              [](const auto& a, const auto& b) { return a->getSelectedMoment() < b->getSelectedMoment(); });
    return {selected.begin(), selected.end()};
}

std::vector<Text> WSPane::getSelectedNames() const
{
    std::vector<Text> names;
    for (const Ref<GridObject>& box : getSelectedObjects())
        names.push_back(box->getName());
    return names;
}

Ref<WSObject> WSPane::getOnlySelected() const
{
    const std::vector<Text> names = getSelectedNames();
    return names.size() == 1 ? getObject(names.front()) : nullptr;
}

void WSPane::clearSelectedObjects(const Ref<GridObject>& except)
{
    for (const Ref<WSObject>& box : boxes_) {
        if (box.get() != except.get())
            box->setSelected(false);
    }
    selectionChanged();
    gridChanged();
}

void WSPane::selectionChanged()
{
    refreshStatus();
    resetActions();
}

void WSPane::refreshStatus()
{
    StatusBar* bar = getStatusBar();
    if (!bar)
        return;
    const auto first =
        std::find_if(boxes_.begin(), boxes_.end(), [](const auto& box) { return box->isSelected(); });
    if (first != boxes_.end()) {
        bar->setStatusText((*first)->getStatus());
        bar->setStatus2Text((*first)->getAdvancedStatus());
    } else {
        bar->setStatusText((getEntry() ? getEntry()->getDescription() : Text(u"")) + u" " +
                           getLastModified().orElse(u""));
        bar->setStatus2Text(u" ");
    }
}

}  // namespace fl
