#include "fl/gui/ws/WSGrid.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/data/AssetConstants.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/ws/DependencyConnector.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSObject.h"
#include "fl/widget/menu/MenuItems.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

WSGrid::WSGrid(WSPane* pane, bool gridEnabled) : SGrid(pane, gridEnabled) {}

WSPane* WSGrid::sheet() const
{
    return static_cast<WSPane*>(pane());
}

void WSGrid::createChildren()
{
    SGrid::createChildren();
    if (!gridEnabled())
        return;
    for (const Ref<platform::Shape>& shape : {connectors_, region_}) {
        shape->setTakesPointer(false);
        componentsPane().addChild(shape);
    }
    // The connectors take a press ahead of the rubber band.
    componentsPane().listen(on::press, Handler(this, &WSGrid::pressed), {.priority = 1});
    for (const Name& type : {on::over, on::out})
        componentsPane().listen(type, Handler(this, &WSGrid::hovered));
    for (const Name& type : {on::keyDown, on::keyUp})
        listen(type, Handler(this, &WSGrid::keyHeard));
    for (const Name& type : {on::dragEnter, on::dragDrop})
        listen(type, Handler(this, &WSGrid::dragHeard));

    const auto menu = make<ContextMenu>();
    menu->listen(ContextMenu::MENU_SELECT, Handler(this, &WSGrid::fillMenu));
    setContextMenu(menu);
}

void WSGrid::clear()
{
    SGrid::clear();
    connectors_->surface().clear();
    region_->surface().clear();
    regionStart_.reset();
}

std::optional<Position> WSGrid::cellAt(platform::Point onStage, platform::Point shift) const
{
    const platform::Point at = stageToLocal(onStage);
    return locateCell(at.x, at.y, shift.x, shift.y);
}

void WSGrid::repaint()
{
    SGrid::repaint();
    connectors_->surface().clear();
    if (!sheet())
        return;
    for (const Ref<DependencyConnector>& connector : sheet()->connectors())
        connector->paint(connectors_->surface());
}

void WSGrid::fireResizeEvent(const Text& type, const Ref<ValueList>& indexes, double size)
{
    sheet()->fireAssetEvent(make<ResizeWorksheetEvent>(type, indexes, size));
}

void WSGrid::resetSelectedObjects(const platform::Rect& band)
{
    sheet()->clearSelectedObjects();
    for (const Ref<WSObject>& box : sheet()->getObjects()) {
        if (intersects(band, *box))
            sheet()->setSelectedObject(box, true);
    }
}

// ---- The empty cells.

bool WSGrid::isPlacingTable() const
{
    const Ref<AnalyzerContext> context = sheet() ? sheet()->getAnalyzerContext() : nullptr;
    return context && context->isNewEmbeddedTable();
}

void WSGrid::pressed(PointerEvent& event)
{
    if (event.target.get() != &componentsPane() || !sheet())
        return;
    pickConnector(event);
    sheet()->clearSelectedObjects();
    if (isPlacingTable()) {
        regionStart_ = cellAt(event.stage, kStartShift);
        event.stopNow();
        stage()->pointer().follow(componentsPane(), {this, &WSGrid::moved}, {this, &WSGrid::released});
    }
}

void WSGrid::pickConnector(PointerEvent& event)
{
    const Ref<DependencyConnector> before = current_.lock();
    current_ = nullptr;
    for (const Ref<DependencyConnector>& connector : sheet()->connectors()) {
        if (!current_ && connector->checkSelection(componentsPane().stageToLocal(event.stage)))
            current_ = connector;
        else
            connector->setSelected(false);
    }
    if (!current_)
        return;
    event.stopNow();
    // Selecting the tables takes away their marks for copying.
    if (current_.lock() != before) {
        for (const Text& name : {current_->source(), current_->destination()})
            sheet()->getObject(name)->setSelected(true);
    }
}

void WSGrid::moved(PointerEvent& event)
{
    if (!isPlacingTable())
        regionStart_.reset();
    paintRegion(regionStart_ ? cellAt(event.stage, kEndShift) : std::nullopt);
}

void WSGrid::paintRegion(const std::optional<Position>& end)
{
    platform::Surface& surface = region_->surface();
    surface.clear();
    if (!end)
        return;
    const auto [left, right] = std::minmax(regionStart_->x, end->x);
    const auto [top, bottom] = std::minmax(regionStart_->y, end->y);
    const double x = sheet()->getCellX(int(left));
    const double y = sheet()->getCellY(int(top));
    surface.lineStyle({.snapped = true});
    surface.fill(0, 0.34);
    surface.rect(x, y, sheet()->getCellX(int(right) + 1) - x, sheet()->getCellY(int(bottom) + 1) - y);
}

void WSGrid::released(PointerEvent& event)
{
    const std::optional<Position> start = std::exchange(regionStart_, {});
    if (!start)
        return;
    Cursors::removeAll();
    paintRegion({});
    const std::optional<Position> end = cellAt(event.stage, kEndShift);
    const platform::Component* under = platform::Stage::current()->pointer().over();
    const bool isElsewhere = !under || !under->isInside(&componentsPane());
    if (event.cancelledTouch || isElsewhere || !end || !isPlacingTable())
        return;
    sheet()->fireAssetEvent(make<NewEmbeddedTableEvent>(
        Position(std::min(start->x, end->x), std::min(start->y, end->y)),
        Dimension(std::abs(start->x - end->x) + 1, std::abs(start->y - end->y) + 1)));
    sheet()->getAnalyzerContext()->clearTransaction();
}

void WSGrid::hovered(Event& event)
{
    Cursors::remove(std::exchange(cursor_, 0));
    if (event.type == on::over && isPlacingTable())
        cursor_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", u"CrossHairCursor"),
                               Cursors::Priority::medium, {-10, -10});
}

void WSGrid::keyHeard(platform::KeyEvent& event)
{
    if (!sheet())
        return;
    if (event.code == key::escape)
        return paintRegion({});
    if (event.code == key::ctrl)
        return setScrollPosition(event.type == on::keyDown);
    const Position way((event.code == key::right) - (event.code == key::left),
                       (event.code == key::down) - (event.code == key::up));
    const std::vector<Text> names = sheet()->getSelectedNames();
    if (event.type != on::keyDown || way == Position() || names.empty() || sheet()->isPreviewPane())
        return;
    sheet()->fireAssetEvent(make<MoveAssemblyEvent>(names, way));
    event.stop();
}

// Columns that are dropped beside all boxes become a table.
void WSGrid::dragHeard(PointerEvent& event)
{
    const auto* dragged = dynamic_cast<const TableColumnTransferable*>(Transferable::dragged().get());
    if (!dragged ||
        platform::findAncestor<WSObject>(dynamic_cast<platform::DisplayObject*>(event.target.get())))
        return;
    if (event.type == on::dragEnter) {
        DragManager::accept(*this);
        DragManager::setAction(platform::DragAction::copy);
    } else if (!sheet()->isPreviewPane()) {
        const auto columns = make<ColumnInfoItemList>();
        for (const Ref<ColumnInfo>& column : *dragged->getColumnInfos())
            columns->addItem(column);
        sheet()->fireAssetEvent(make<DragColumnsEvent>(
            dragged->getTable(), columns, cellAt(event.stage, kStartShift).value_or(Position())));
    }
}

void WSGrid::fillMenu()
{
    ContextMenu& menu = *getContextMenu();
    menu.customItems.clear();
    const platform::Point at = stage()->pointer().place();
    if (!sheet() || platform::findAncestor<WSObject>(stage()->pointer().target(at)))
        return;
    sheet()->setSelectedPosition(cellAt(at, kStartShift));
    if (sheet()->isPreviewPane())
        return;
    if (!current_)
        sheet()->clearSelectedObjects();
    if (const Ref<AnalyzerAction> paste =
            ActionCatalog::make(u"PasteWSObjectAction", sheet()->getAnalyzerContext().get()))
        GUITool::createComponent(menu, paste, sheet()->supportsPaste());

    const Ref<WSObject> target = current_ ? sheet()->getObject(current_->destination()) : nullptr;
    const auto remove = [this] {
        if (current_)
            sheet()->fireAssetEvent(make<DeleteDependencyEvent>(current_->source(), current_->destination()));
    };
    addMenuItem(menu, u"Remove Link", {this, remove},
                target && target->getType() == AssetConstants::CONDITION_ASSET);
}

}  // namespace fl
