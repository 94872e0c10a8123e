#include "fl/gui/vs/object/chart/ChartScrolling.h"

#include "fl/ZandleConstants.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/HiddenScrollBar.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/widget/base/SwipeScroll.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

using platform::ScrollBar;

namespace {

constexpr double kStep = 18;

// How far the content is larger than its room. A single pixel is only a rounding error of the server.
double overflowOf(double whole, double shown)
{
    return whole - 1 > shown && shown >= ZandleConstants::SCROLLBAR_MIN_HEIGHT ? whole - shown : 0;
}

}  // namespace

ChartScrolling::ChartScrolling(ChartContainer* container) : container_(container) {}

void ChartScrolling::constructed()
{
    Component::constructed();
    setTakesPointer(false);
    adopt(*(horizontal_ = make<HiddenScrollBar>(ScrollBar::Direction::horizontal)));
    adopt(*(vertical_ = make<HiddenScrollBar>(ScrollBar::Direction::vertical)));
    swipe_ = make<SwipeScroll>(container_->getPlot());
    swipe_->registerHScrollBar(horizontal_);
    swipe_->registerVScrollBar(vertical_);
    container_->listen(on::wheel, Handler(this, &ChartScrolling::wheeled));
}

void ChartScrolling::adopt(HiddenScrollBar& bar)
{
    bar.setStep(kStep);
    bar.isWanted = [this] {
        const Rect withEdges{content_.x, content_.y, content_.width + 1, content_.height + 1};
        return withEdges.contains(stage()->pointer().placeIn(*this));
    };
    bar.addTo(*this);
    bar.listen(on::change, Handler(this, u"changed", [this] { send(on::change); }));
    bar.listen(on::press, Handler(this, u"held", [this] {
                   stage()->pointer().whenLetGo(*this, {this, &ChartScrolling::refreshAnnotations});
               }));
    bar.listen(on::leave, Handler(this, &ChartScrolling::refreshAnnotations));
    bar.listen(on::enter, Handler(this, u"cancelCursor", [this] { container_->cancelCursor(); }));
}

HiddenScrollBar& ChartScrolling::getHScroll() const
{
    return *horizontal_;
}

HiddenScrollBar& ChartScrolling::getVScroll() const
{
    return *vertical_;
}

SwipeScroll& ChartScrolling::swipe() const
{
    return *swipe_;
}

platform::Point ChartScrolling::position() const
{
    // The position is rounded, so that the tiles and the marks on them stay sharp.
    return {platform::nearest(horizontal_->value()), platform::nearest(vertical_->value())};
}

// Places the scroll bars outside the content, and their triggers in its corner.
void ChartScrolling::layout(const ChartArea& area)
{
    takeBack();
    content_ = area.getContentArea() ? area.getContentArea()->getBounds() : Rect();
    const PlotArea* plot = area.getContentArea() ? area.getPlotArea() : nullptr;
    const Rect shown = plot ? plot->getLayoutBounds() : Rect(), whole = plot ? plot->getBounds() : Rect();
    horizontal_->setRange(overflowOf(whole.width, shown.width), shown.width);
    vertical_->setRange(overflowOf(whole.height, shown.height), shown.height);

    const double axis = area.getBottomXAxisArea() ? area.getBottomXAxisArea()->getLayoutBounds().height : 0;
    const double scale = markScaleOf(*container_->chart()), side = HiddenScrollBar::kTrigger * scale;
    const double inset = 15 * scale,
                 above = std::max(axis, inset) + (horizontal_->isNeeded() ? 3 : -6) * scale;
    horizontal_->place({shown.x, content_.bottom(), shown.width, ScrollBar::kThickness},
                       {content_.right() - inset, content_.bottom() - inset, side, side});
    vertical_->place({content_.right(), shown.y, ScrollBar::kThickness, shown.height},
                     {content_.right() - side, content_.bottom() - above, side, side});
}

void ChartScrolling::followPointer()
{
    horizontal_->followPointer();
    vertical_->followPointer();
}

void ChartScrolling::liftOnto(platform::Component& view)
{
    if (!horizontal_->isNeeded() && !vertical_->isNeeded())
        return;
    view.addChild(this);
    move(container_->x(), container_->y());
    setScale(container_->scaleX());
    horizontal_->show(1);
    vertical_->show(1);
}

void ChartScrolling::takeBack()
{
    if (container_.get() == parent())
        return;
    container_->addChild(this);
    move(0, 0);
    setScale(1);
}

void ChartScrolling::wheeled(platform::PointerEvent& event)
{
    if (vertical_->wheel(event.delta) || horizontal_->wheel(event.delta))
        event.stop();
}

void ChartScrolling::refreshAnnotations()
{
    if (VSChartObj* chart = container_ ? container_->chart() : nullptr)
        chart->refreshDataAnnotation();
}

}  // namespace fl
