#include "platform/display/Separator.h"

#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

namespace platform {

Spacer::Spacer(double width, double height)
{
    setTakesPointer(false);
    setExplicitSize(width, height);
}

Separator::Separator(Direction direction) : direction_(direction)
{
    setTakesPointer(false);
    if (direction == Direction::horizontal)
        setPercentWidth(100);
    else
        setPercentHeight(100);
}

double Separator::thickness() const
{
    return styleNumber(u"thickness", 1);
}

void Separator::measure()
{
    if (direction_ == Direction::horizontal)
        setMeasured(0, thickness());
    else
        setMeasured(thickness(), 0);
}

void Separator::updateDisplayList(double width, double height)
{
    surface().clear();
    surface().fill(rgb24(styleNumber(u"lineColor", 0)), styleNumber(u"lineAlpha", 1));
    surface().rect(0, 0, width, height);
    surface().endFill();
}

}  // namespace platform
