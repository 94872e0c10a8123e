#include "fl/gui/vs/object/table/ColumnPuller.h"

#include "fl/gui/resize/ResizeBox.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/control/Label.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

ColumnPuller::ColumnPuller(BaseTable& table) : table_(&table)
{
    table.listen(on::move, Handler(this, &ColumnPuller::moved));
    table.listen(on::leave, Handler(this, &ColumnPuller::left));
    // Handled before the swipe, which mustn't hear of a press that resizes a column.
    table.listen(on::press, Handler(this, &ColumnPuller::pressed), {.priority = 1});
}

ColumnPuller::~ColumnPuller()
{
    Cursors::remove(cursor_);
}

void ColumnPuller::arm(int column)
{
    const bool wasArmed = isArmed();
    column_ = column;
    if (wasArmed && !isArmed())
        Cursors::remove(std::exchange(cursor_, 0));
    else if (!wasArmed && isArmed())
        cursor_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", u"HMouse"),
                               Cursors::Priority::medium, {-8, -10});
}

void ColumnPuller::moved(PointerEvent& event)
{
    if (event.buttonDown || platform::DragManager::isDragging())
        return;
    const BaseTable& table = *table_.get();
    const platform::Point at = table.stageToLocal(event.stage);
    const double top = table.getTitleRowHeight();
    const bool isOnRows = at.y > top && at.y <= top + table.getDisplayRowHeightTotal();
    const bool isFree = table.isInteractiveEnabled() && !table.isScrolling() && Cursors::current() == cursor_;
    // A finger, which sees no cursor, scrolls from here too.
    arm(isOnRows && isFree && !event.madeUp ? table.columns().edgeAt(at.x, 3 * markScaleOf(table)) : -1);
}

void ColumnPuller::left(PointerEvent& event)
{
    if (!isResizing())
        arm(-1);
}

void ColumnPuller::pressed(PointerEvent& event)
{
    if (!isArmed() || isResizing() || !table_->isInteractiveEnabled())
        return;
    event.stopNow();
    if (table_->awaitsColumns())
        return;
    pressX_ = table_->stageToLocal(event.stage).x;
    boundaries_ = ResizeBox::getResizeBoundaries(&table_->getVSObject(), u"x");

    guide_ = make<platform::Shape>();
    guide_->setTakesPointer(false);
    tip_ = make<platform::Label>();
    tip_->setStyleName(u"columnResizeTip");
    tip_->setExplicitSize(35 * markScaleOf(*table_.get()), 18 * markScaleOf(*table_.get()));
    tip_->setTakesPointer(false);
    table_->addChild(guide_);
    table_->addChild(tip_);
    showGuide(event);

    table_->stage()->pointer().follow(*table_.get(), {this, &ColumnPuller::dragged},
                                      {this, &ColumnPuller::released});
}

double ColumnPuller::changeAt(const PointerEvent& event) const
{
    return std::trunc(table_->stageToLocal(event.stage).x - pressX_);
}

void ColumnPuller::showGuide(const PointerEvent& event)
{
    constexpr double kGuideEnd = 1000;
    const double change = changeAt(event);
    const double x = table_->columns().x(column_ + 1) + change;
    const VSObject& object = table_->getVSObject();

    platform::Surface& surface = guide_->surface();
    surface.clear();
    const bool isAligned = ResizeBox::checkBoundary(surface, x + object.x(), boundaries_, 0xA0A0A0);
    surface.moveTo(x, -object.y());
    surface.lineTo(x, kGuideEnd);
    if (!isAligned) {
        surface.lineStyle({.colour = 0x666666});
        surface.moveTo(x, 1);
        surface.lineTo(x, table_->height());
    }
    tip_->move(pressX_ + change + 1, 2);
    tip_->setText((change >= 0 ? Text(u"+") : Text()) + platform::numberText(change));
}

void ColumnPuller::dragged(PointerEvent& event)
{
    event.stopNow();
    showGuide(event);
    if (column_ == table_->columns().last())
        table_->scroller().hideVerticalBar();
}

void ColumnPuller::released(PointerEvent& event)
{
    table_->removeChild(std::exchange(guide_, {}).get());
    table_->removeChild(std::exchange(tip_, {}).get());
    if (const double change = changeAt(event); change != 0 && !event.cancelledTouch)
        table_->resizeColumn(column_, table_->columns().width(column_) + change, event.shift);
    arm(-1);
}

}  // namespace fl
