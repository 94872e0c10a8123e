#include "fl/gui/vs/object/table/TableScroller.h"

#include "fl/widget/base/SwipeScroll.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/DragManager.h"
#include "platform/control/Icon.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::ScrollBar;
using platform::toInt32;

namespace {

constexpr double kMarkSize = 12;
constexpr double kShortestBar = 32;
constexpr double kIdleOpacity = 0.35;
// Well below the values at which a number of pixels no longer fits into an integer.
constexpr double kLongestRange = 1 << 30;

}  // namespace

int TableScroller::Axis::value() const
{
    return toInt32(bar_->value());
}

int TableScroller::Axis::maximum() const
{
    return toInt32(bar_->maximum());
}

int TableScroller::Axis::pageSize() const
{
    return toInt32(bar_->pageSize());
}

void TableScroller::Axis::setRange(double maximum, double pageSize)
{
    bar_->setMaximum(std::clamp(std::ceil(maximum), 0., kLongestRange));
    bar_->setPageSize(pageSize);
    isScrollable_ = maximum > 0;
}

bool TableScroller::Axis::isUnderPointer() const
{
    constexpr double kMargin = 2;
    const platform::Rect box = {-kMargin, -kMargin, bar_->width() + 2 * kMargin,
                                bar_->height() + 2 * kMargin};
    return isScrollable_ && bar_->stage() && box.contains(bar_->stage()->pointer().placeIn(*bar_));
}

TableScroller::TableScroller(platform::Component& table, Callback<const Axis&> scrolled)
    : table_(&table), scrolled_(std::move(scrolled)), swipe_(make<SwipeScroll>(table))
{
    makeBar(vertical, ScrollBar::Direction::vertical);
    makeBar(horizontal, ScrollBar::Direction::horizontal);
    table.listen(on::move, Handler(this, &TableScroller::moved), {.priority = 1});
    table.listen(on::leave, Handler(this, &TableScroller::left));
    table.listen(on::wheel, Handler(this, &TableScroller::wheelTurned));
}

void TableScroller::makeBar(Axis& axis, ScrollBar::Direction direction)
{
    axis.bar_ = make<ScrollBar>(direction);
    axis.bar_->setVisible(false);
    axis.bar_->listen(on::change, Handler(this, &TableScroller::changed));
    ToolTip2::attach(*axis.bar_);

    axis.mark_ = make<platform::Icon>(table_->style(u"scrollTrigger"));
    axis.mark_->setStyleName(u"tableMark");
    axis.mark_->setRotation(direction == ScrollBar::Direction::horizontal ? 270 : 0);
    axis.mark_->setTakesPointer(false);
    axis.mark_->setChildrenTakePointer(false);
    axis.mark_->setVisible(false);
    table_->addChild(axis.mark_);
    table_->addChild(axis.bar_);
}

void TableScroller::setSwipeSteps(double across, double down)
{
    // A swipe multiplies its steps by the density, which the sheet has already taken into account.
    swipe_->registerHScrollBar(horizontal.bar_, across / platform::densityScale());
    swipe_->registerVScrollBar(vertical.bar_, std::max(down, 1.) / platform::densityScale());
}

void TableScroller::setSwipeEnabled(bool enabled)
{
    swipe_->setEnabled(enabled);
}

void TableScroller::place(const platform::Rect& body, double markScale, bool isOnTouchScreen)
{
    // The thumb is thinner than its bar, and lies on the far side of it. On a touch screen, the bar is moved
    // inwards so that the thumb touches the table.
    const double thumb = vertical.bar_->styleNumber(u"thumbWidth", 4) + 2;
    const double tuck = isOnTouchScreen ? std::max(0.0, ScrollBar::kThickness - thumb) : 0;
    vertical.bar_->move(body.right() + 1 - tuck, body.y);
    vertical.bar_->setActualSize(ScrollBar::kThickness, std::max(body.height + 1, kShortestBar));
    horizontal.bar_->move(body.x,
                          isOnTouchScreen ? body.bottom() - ScrollBar::kThickness : body.bottom() + 1);
    // There the bars lie over the last row and column, whose cells take the taps.
    vertical.bar_->setTakesPointer(!isOnTouchScreen);
    horizontal.bar_->setTakesPointer(!isOnTouchScreen);
    horizontal.bar_->setActualSize(std::max(body.width, kShortestBar), ScrollBar::kThickness);

    // The marks stand beside the table, where they don't cover the last row. When both show, they are moved
    // apart. The mark for the horizontal direction is rotated around its lower left corner.
    const double size = kMarkSize * markScale;
    const double apart = vertical.isScrollable_ && horizontal.isScrollable_ ? size * 2 / 3 : 0;
    for (const Axis* axis : {&vertical, &horizontal}) {
        axis->mark_->setStyle(u"iconSize", size);
        axis->mark_->setActualSize(size, size);
    }
    vertical.mark_->move(body.right(), body.bottom() - size - apart);
    horizontal.mark_->move(body.right(), body.bottom());
    showBars();
}

void TableScroller::showBars()
{
    const bool shows = isActive_ || platform::mouseIn(*table_.get()) || vertical.isUnderPointer() ||
                       horizontal.isUnderPointer();
    for (const Axis* axis : {&vertical, &horizontal}) {
        axis->bar_->setVisible(shows && axis->isScrollable_);
        axis->bar_->setOpacity(isActive_ || axis->isUnderPointer() ? 1 : kIdleOpacity);
        axis->mark_->setVisible(!shows && axis->isScrollable_);
    }
}

bool TableScroller::isScrolling() const
{
    const auto isTouched = [](const Axis& axis) {
        return axis.bar_->takesPointer() && axis.bar_->isVisible() && axis.isUnderPointer();
    };
    return isActive_ || isTouched(vertical) || isTouched(horizontal);
}

bool TableScroller::isOnThumb(platform::Point onStage) const
{
    return swipe_->isOnThumb(onStage);
}

void TableScroller::changed(Event& event)
{
    isActive_ = true;
    showBars();
    scrolled_(event.current == vertical.bar_ ? vertical : horizontal);
}

void TableScroller::moved(PointerEvent& event)
{
    if (event.buttonDown || platform::DragManager::isDragging())
        return;
    isActive_ = false;
    showBars();
}

void TableScroller::left(PointerEvent& event)
{
    if (!event.buttonDown)
        isActive_ = false;
    showBars();
}

void TableScroller::wheelTurned(PointerEvent& event)
{
    Axis& axis = vertical.bar_->isVisible() ? vertical : horizontal;
    if (!axis.bar_->isVisible())
        return;
    event.stop();
    if (event.lines == 0)
        return;
    axis.moveTo(axis.value() - event.lines);
    scrolled_(axis);
}

}  // namespace fl
