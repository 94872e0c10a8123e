/*
 * Switches between a scroll bar and a small trigger picture, so that at most one of them is in
 * sight. The owner adds both, gives them a place and a range, and calls followPointer() as the
 * pointer moves; show() and hide() flip the two. With a maximum of 0, neither is shown. A press
 * makes the bar faint, and once the pointer is let go, followPointer() chooses its state anew.
 */
#include "fl/gui/vs/object/chart/HiddenScrollBar.h"

#include "platform/display/Picture.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

// The opacity while the pointer is near the bar but not on it, and while the bar is dragged across the data.
constexpr double kFaint = 0.35;

}  // namespace

HiddenScrollBar::HiddenScrollBar(Direction direction)
    : ScrollBar(direction), trigger_(make<platform::Picture>())
{
    setStyleName(direction == Direction::vertical ? Name(u"ChartVScrollBar") : Name(u"ChartHScrollBar"));
}

void HiddenScrollBar::constructed()
{
    ScrollBar::constructed();
    trigger_->setSource(style(u"trigger"));
    trigger_->setTakesPointer(false);
    trigger_->setChildrenTakePointer(false);
    hide();

    for (const Name& type : {on::press, on::move, on::release, on::click})
        listen(type, Handler(this, u"stop", [](Event& event) { event.stop(); }));
    listen(on::press, Handler(this, &HiddenScrollBar::pressed));
    listen(on::enter, Handler(this, u"enter", [this](Event& event) {
               // With a button down, the pointer may be dragging, so the opacity stays until it is
               // let go.
               if (!static_cast<PointerEvent&>(event).buttonDown)
                   show(1);
           }));
    listen(on::leave, Handler(this, u"leave", [this](Event& event) {
               if (!static_cast<PointerEvent&>(event).buttonDown)
                   followPointer();
           }));
}

void HiddenScrollBar::addTo(platform::Component& owner)
{
    owner.addChild(trigger_);
    owner.addChild(this);
}

void HiddenScrollBar::place(const platform::Rect& box, const platform::Rect& trigger)
{
    move(box.x, box.y);
    setActualSize(box.width, box.height);
    trigger_->move(trigger.x, trigger.y);
    trigger_->setExplicitSize(trigger.width, trigger.height);
}

void HiddenScrollBar::setRange(double most, double page)
{
    // NaN, infinite and negative maxima count as 0, which means that nothing scrolls.
    if (!std::isfinite(most) || most < 0)
        most = 0;
    if (most != maximum())
        setValue(0);
    setMaximum(most);
    setPageSize(page);
    // Calling hide() on a hidden bar isn't idle: the trigger appears or goes with the new maximum.
    if (!isNeeded() || !isVisible())
        hide();
}

void HiddenScrollBar::followPointer()
{
    if (platform::mouseIn(*this))
        show(1);
    else if (isNeeded() && isOnStage() && isWanted())
        show(kFaint);
    else
        hide();
}

void HiddenScrollBar::show(double opacity)
{
    if (!isNeeded())
        return;
    setOpacity(opacity);
    setVisible(true);
    trigger_->setVisible(false);
}

void HiddenScrollBar::hide()
{
    setVisible(false);
    trigger_->setVisible(isNeeded());
}

bool HiddenScrollBar::wheel(double lines)
{
    // A positive count moves towards the start: from a value of 5, 2 lines ask for 3.
    if (isVisible())
        userMove(value() - lines);
    return isVisible();
}

void HiddenScrollBar::pressed()
{
    setOpacity(kFaint);
    stage()->pointer().whenLetGo(*this, {this, &HiddenScrollBar::followPointer});
}

}  // namespace fl
