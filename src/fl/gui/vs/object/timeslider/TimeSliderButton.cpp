/*
 * Draws the selected range of a time slider as a bar with a grip at each end, and turns keys and
 * double taps into changes of that range. One part at a time can be focused; focused_ decides how
 * the parts look and what the arrow keys change. The range itself belongs to the owner: this class
 * computes the changes of position and length and passes them to adjustRange.
 */
#include "fl/gui/vs/object/timeslider/TimeSliderButton.h"

#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tip/Feedback.h"

namespace fl {

TimeSliderButton::TimeSliderButton(VSTimeSliderObj& owner) : UIComponent2(false, false, true), owner_(&owner)
{}

void TimeSliderButton::constructed()
{
    UIComponent2::constructed();
    // The parts have to exist before highlight, which sets the style of all three.
    addPart(Part::bar, &VSTimeSliderObj::getThumbLabel);
    addPart(Part::left, &VSTimeSliderObj::getLeftLabel);
    addPart(Part::right, &VSTimeSliderObj::getRightLabel);
    highlight(Part::none);
    // Remembered at the press, because the press itself may select the owner. released needs to
    // know how it was before.
    listen(on::press, Handler(this, u"pressed", [this] { ownerWasSelected_ = owner_->isSelected(); }));
    listen(on::release, Handler(this, &TimeSliderButton::released));
}

EmptyButton& TimeSliderButton::button(Part part) const
{
    // The parts count from 1 and the array from 0. Part::none has no button and must not be
    // passed.
    return *buttons_[std::size_t(part) - 1];
}

void TimeSliderButton::addPart(Part part, Text (VSTimeSliderObj::*label)() const)
{
    const Ref<EmptyButton> button = buttons_[std::size_t(part) - 1] = make<EmptyButton>();
    button->setCanFocus(false);
    button->listen(on::doubleTap, Handler(this, u"expand", [this, part] { expand(part); }));
    // The label is read when the tip is needed, so it follows the range. The owner is checked, as
    // the tip's function may outlive it.
    Feedback::get().attach(
        *button, [owner = owner_, label] { return owner ? Value((owner.get()->*label)()) : Value(); },
        Feedback::Moves::follow);
    addChild(button);
}

void TimeSliderButton::updateDisplayList(double width, double height)
{
    const double gripWidth = owner_->sizeOf(u"buttonwidth");
    const double barHeight = owner_->sizeOf(u"thumbheight");
    const double scale = markScaleOf(*owner_.get());
    // The wide margin is on opposite sides of the two grips. It makes them easier to hit without
    // changing their drawn size.
    button(Part::left).setHitMargin(10 * scale, 25 * scale, 10 * scale, 0);
    button(Part::right).setHitMargin(10 * scale, 0, 10 * scale, 25 * scale);
    button(Part::bar).setHitMargin(15 * scale, 0, 15 * scale, 0);
    for (const Part grip : {Part::left, Part::right}) {
        // Each grip is centred on its end of the range, so half of it lies outside this component.
        // With a width of 200 and grips of 12, they start at -6 and 194.
        button(grip).move((grip == Part::left ? 0 : width) - gripWidth / 2, 0);
        button(grip).setActualSize(gripWidth, height);
        button(grip).setStyle(u"cornerRadius", gripWidth / 2);
        button(grip).setStyle(u"lineWidth", platform::nearest(1.5 * scale));
    }
    // The bar reaches one pixel under each grip, which leaves no gap. In the same example it runs
    // from 5 to 195.
    button(Part::bar).move(gripWidth / 2 - 1, std::trunc((height - barHeight) / 2));
    button(Part::bar).setActualSize(std::max(width - gripWidth + 2, 0.0), barHeight);
}

bool TimeSliderButton::mouseInLeft() const
{
    return button(Part::left).isMouseInHitArea();
}

bool TimeSliderButton::mouseInRight() const
{
    return button(Part::right).isMouseInHitArea();
}

void TimeSliderButton::setEnabled(bool enabled)
{
    UIComponent2::setEnabled(enabled);
    // The bar's button isn't switched, so expand checks the state of the whole component itself.
    button(Part::left).setEnabled(enabled);
    button(Part::right).setEnabled(enabled);
}

bool TimeSliderButton::isViewMode() const
{
    return !owner_->isPermitted(GridObject::EDIT);
}

void TimeSliderButton::highlight(Part focused)
{
    focused_ = focused;
    for (const Part part : {Part::left, Part::bar, Part::right}) {
        if (part == Part::bar)
            button(part).setStyleName(part == focused ? Name(u"timeSliderThumbOver")
                                                      : Name(u"timeSliderThumbUp"));
        else
            button(part).setStyleName(part == focused ? Name(u"timeSliderButtonDown")
                                                      : Name(u"timeSliderButtonUp"));
        // While one part is focused, the other two are slightly faded. With Part::none all are
        // fully opaque.
        button(part).setOpacity(focused == Part::none || part == focused ? 1 : 0.9);
    }
}

void TimeSliderButton::showKeyboardFocus()
{
    // Leaves an existing focus alone. Outside view mode nothing is focused from here.
    if (focused_ == Part::none && isViewMode())
        highlight(Part::left);
}

void TimeSliderButton::released()
{
    Part under = Part::none;
    // The last match wins where the hit areas overlap, so a grip is preferred to the bar, and the
    // left grip to the right one.
    for (const Part part : {Part::bar, Part::right, Part::left})
        under = button(part).mouseIn() ? part : under;
    // Outside view mode, a press on an owner that wasn't selected yet doesn't focus a part. The
    // next one does.
    highlight(isViewMode() || ownerWasSelected_ ? under : Part::none);
}

void TimeSliderButton::keyDown(platform::KeyEvent& event)
{
    // The first key just focuses the bar in view mode, but an arrow key goes on below and already
    // moves the range. Outside view mode the focus stays at none and the key is left to others.
    if (focused_ == Part::none)
        highlight(isViewMode() ? Part::bar : Part::none);
    else if (event.code == key::down || event.code == key::up)
        highlight(Part((int(focused_) + (event.code == key::down ? 0 : 1)) % 3 + 1));
    // Relies on the four arrow codes being consecutive, with left as the lowest and down as the
    // highest.
    if (focused_ == Part::none || event.code < key::left || event.code > key::down)
        return;

    const int step = event.code == key::right ? 1 : event.code == key::left ? -1 : 0;
    // The left grip changes start and length in opposite directions, so the end stays in place.
    // For a range {2, 3}, the right arrow asks for {3, 3} with the bar, {3, 2} with the left grip
    // and {2, 4} with the right one. Up and down change nothing here, but the event is still
    // stopped.
    owner_->adjustRange(focused_ == Part::right ? 0 : step, focused_ == Part::bar    ? 0
                                                            : focused_ == Part::left ? -step
                                                                                     : step);
    event.stop();
}

// Extends the selected range. A grip extends it to the end of the track on its side, the bar to both ends.
void TimeSliderButton::expand(Part part)
{
    if (!isEnabled())
        return;
    const SliderRun run = owner_->run();
    const int first = part == Part::right ? run.position : 0;
    const int last = part == Part::left ? run.position + run.length : owner_->track().intervals;
    // The arguments are differences, not the new range. For {2, 3} on 9 intervals, the left grip
    // passes -2 and 2 for {0, 5}, the right grip 0 and 4 for {2, 7}, and the bar -2 and 6 for {0,
    // 9}.
    owner_->adjustRange(first - run.position, last - first - run.length);
    // Comes after the change, so that the new range is the one applied.
    owner_->applySelection();
}

}  // namespace fl
