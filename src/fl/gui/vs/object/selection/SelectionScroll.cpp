#include "fl/gui/vs/object/selection/SelectionScroll.h"

#include "fl/widget/base/SwipeScroll.h"
#include "fl/widget/tools/DisplayTools.h"
#include "platform/control/Icon.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kTriggerSize = 9;
constexpr double kRestingOpacity = 0.35;

}  // namespace

SelectionScroll::SelectionScroll(platform::Component& body, Callback<> scrolled)
    : body_(&body), scrolled_(std::move(scrolled)), swipe_(make<SwipeScroll>(body))
{}

int SelectionScroll::row() const
{
    return bar_ ? platform::toInt32(platform::nearest(bar_->value())) : 0;
}

void SelectionScroll::setRow(int row)
{
    if (bar_)
        bar_->setValue(std::clamp(double(row), 0.0, bar_->maximum()));
}

void SelectionScroll::makeBar()
{
    bar_ = make<platform::ScrollBar>();
    bar_->setStyleName(u"filterScrollBar");
    bar_->setOpacity(kRestingOpacity);
    bar_->listen(platform::on::change, Handler(this, u"scrolled", [this] { scrolled_(); }));
    trigger_ = make<platform::Icon>(bar_->style(u"scrollTrigger"));
    body_->addChild(bar_);
    body_->addChild(trigger_);
}

void SelectionScroll::reset(int rows, int rowsInSight, double rowHeight, double scale, bool isOnTouchScreen)
{
    if (!bar_ && rows <= rowsInSight)
        return;
    if (!bar_)
        makeBar();
    const double width = bar_->styleNumber(u"scrollWidth", platform::ScrollBar::kThickness);
    bar_->setTakesPointer(!isOnTouchScreen);
    bar_->setScale(scale);
    bar_->move(body_->width() - width * scale, 0);
    bar_->setActualSize(width, body_->height() / scale);
    bar_->setPageSize(rowsInSight);
    bar_->setMaximum(std::max(rows - std::max(rowsInSight, 1), 0));
    setRow(row());
    trigger_->move(body_->width() - (kTriggerSize + 1) * scale, body_->height() - (kTriggerSize + 2) * scale);
    trigger_->setActualSize(kTriggerSize * scale, kTriggerSize * scale);
    GUITool::activate(*bar_);
    GUITool::activate(*trigger_);
    // The rows keep up with the finger on screens of any density.
    swipe_->registerVScrollBar(bar_, rowHeight / platform::densityScale());
    showParts();
}

void SelectionScroll::showParts()
{
    if (!bar_)
        return;
    bar_->setVisible(bar_->maximum() > 0 && isPointerOver_);
    trigger_->setVisible(bar_->maximum() > 0 && !isPointerOver_);
}

void SelectionScroll::setPointerOver(bool isOver)
{
    isPointerOver_ = isOver;
    showParts();
}

void SelectionScroll::pointerMoved(bool isInTheWay)
{
    if (!bar_)
        return;
    showParts();
    bar_->setOpacity(platform::mouseIn(*bar_) ? 1 : kRestingOpacity);
    if (isInTheWay)
        bar_->setVisible(false);
}

void SelectionScroll::wheel(platform::PointerEvent& event)
{
    if (!bar_ || !bar_->isShown())
        return;
    bar_->userMove(bar_->value() - event.delta);
    event.stop();
}

}  // namespace fl
