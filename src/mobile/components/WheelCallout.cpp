/*
 * Holds one group of wheels and closes the callout by key or by a tap on the selected row. Both
 * ways go through close(), which settles the wheels before the base closes.
 */
#include "mobile/components/WheelCallout.h"

#include "mobile/skins/InputSpinnerListContainerSkin.h"
#include "platform/control/input/Wheel.h"

namespace mobile {

using platform::Wheel;
using platform::WheelGroup;

WheelCallout::WheelCallout()
{
    setStyle(u"glassAlpha", 0);
    listen(on::keyDown, Handler(this, &WheelCallout::wheelKeyPressed));
}

void WheelCallout::setWheels(const Ref<WheelGroup>& wheels)
{
    // The former group has to go first, or both would be shown.
    if (wheels_)
        removeElement(wheels_.get());
    wheels_ = wheels;
    wheels_->setPercentWidth(100);
    wheels_->setPercentHeight(100);
    wheels_->listen(on::click, Handler(this, &WheelCallout::wheelsClicked));
    addElement(wheels_);
}

WheelGroup* WheelCallout::wheels() const
{
    return wheels_.get();
}

Ref<WheelGroup> WheelCallout::makeGroup()
{
    const Ref<WheelGroup> group = make<WheelGroup>();
    group->setStyleName(u"spinnerWheels");
    group->setStyle(u"skinClass", platform::ClassToken{&InputSpinnerListContainerSkin::kClass});
    return group;
}

void WheelCallout::close(bool commit, const Value& data)
{
    // Must come before the base's close(), so that the owner reads settled values. A callout that
    // isn't open has nothing to settle.
    if (isOpen() && wheels_)
        wheels_->finish();
    GlassyCallout::close(commit, data);
}

// Enter and Space confirm the selected rows. The wheels themselves only handle the arrow keys.
void WheelCallout::wheelKeyPressed(platform::KeyEvent& event)
{
    if (event.code != platform::key::enter && event.code != platform::key::space)
        return;
    event.take(*this);
    close();
}

void WheelCallout::wheelsClicked(platform::PointerEvent& event)
{
    // The selected row is the third from the top. If five rows filled a height of 200, it would
    // reach from 80 up to, but not including, 120.
    const double row = wheels_->height() / Wheel::kRows;
    const double y = event.local().y;
    if (y >= 2 * row && y < 3 * row)
        selectedRowTapped();
}

}  // namespace mobile
