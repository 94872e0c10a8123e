#include "fl/gui/ws/table/ColumnResizer.h"

#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/gui/ws/WSGrid.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kReachAcross = 8;
constexpr double kReachDown = 2;
constexpr double kLeastWidth = 2;

}  // namespace

ColumnResizer::ColumnResizer(WSDataTable& table) : table_(table)
{
    line_->setVisible(false);
    line_->setTakesPointer(false);
    for (const Name& type : {on::move, on::leave})
        table.listen(type, Handler(this, &ColumnResizer::hovered));
    table.listen(on::press, Handler(this, &ColumnResizer::pressed), {.priority = 1});
}

ColumnResizer::~ColumnResizer()
{
    Cursors::remove(cursor_);
}

// A finger's press is preceded by a made-up move, so this runs for fingers, too.
void ColumnResizer::hovered(PointerEvent& event)
{
    if (event.buttonDown || isResizing() || table_.isEmbedded() || !table_.isInteractive() ||
        platform::DragManager::isDragging())
        return;
    const platform::Point at = table_.stageToLocal(event.stage);
    const auto& headers = table_.getHeaders();
    const auto near = std::find_if(headers.begin(), headers.end(), [&](const auto& header) {
        const platform::Rect box = header->bounds();
        return std::abs(at.x - (box.x + box.width)) < kReachAcross && at.y > box.y - kReachDown &&
               at.y < box.y + box.height + kReachDown;
    });
    setColumn(event.type == on::leave || near == headers.end() ? -1 : (*near)->getIndex());
}

void ColumnResizer::setColumn(int column)
{
    if (std::exchange(column_, column) == column)
        return;
    Cursors::remove(std::exchange(cursor_, 0));
    if (isInZone())
        cursor_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", u"HMouse"),
                               Cursors::Priority::medium, {-8, -10});
}

void ColumnResizer::pressed(PointerEvent& event)
{
    if (!isInZone())
        return;
    event.stopNow();
    pressX_ = event.stage.x;
    line_->surface().clear();
    line_->setVisible(true);
    table_.addChild(line_);
    table_.stage()->pointer().follow(table_, {this, &ColumnResizer::dragged},
                                     {this, &ColumnResizer::released});
}

void ColumnResizer::dragged(PointerEvent& event)
{
    const double x = event.local().x;
    line_->surface().clear();
    line_->surface().lineStyle({.colour = 0x707070, .snapped = true});
    line_->surface().moveTo(x, 1);
    line_->surface().lineTo(x, table_.height() - 1);
}

void ColumnResizer::released(PointerEvent& event)
{
    const int column = column_;
    setColumn(-1);
    // The header hears this release, too. The line still shows then, which tells it that this was no click.
    platform::Stage::current()->pointer().afterRelease({this, [this] { line_->setVisible(false); }});
    // A tap doesn't resize: it is for the button that stands at the edge.
    if (!event.cancelledTouch && event.stage.x != pressX_ && column < int(table_.getHeaders().size()))
        resize(column, event.stage);
}

void ColumnResizer::resize(int column, platform::Point onStage)
{
    WSPane& pane = *table_.getContext();
    if (table_.isDetailPane()) {
        const double width = table_.getHeaders()[std::size_t(column)]->stageToLocal(onStage).x;
        return pane.getGrid()->fireResizeEvent(AssetEvent::GRID_COL_RESIZE,
                                               listOf<Value>({table_.cells().col + column}),
                                               std::max(width, kLeastWidth));
    }
    const std::optional<Position> cell = pane.getGrid()->cellAt(onStage, {-10, 0});
    if (!cell)
        return;
    const Ref<ColumnInfo>& info = table_.getColumnInfo()[std::size_t(column)];
    const double passed = cell->x - table_.gridColumnOf(column);
    pane.fireAssetEvent(make<ResizeColumnEvent>(
        table_.getFullName(), info, std::max(passed < info->getWidth() ? passed : passed + 1, 1.0)));
}

}  // namespace fl
