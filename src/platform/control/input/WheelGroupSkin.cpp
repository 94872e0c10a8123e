#include "platform/control/input/WheelGroupSkin.h"

#include "platform/control/Look.h"
#include "platform/control/input/Wheel.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

namespace platform {

void WheelGroupSkin::createChildren()
{
    const Ref<Container> wheels = make<Container>();
    wheels->setConstraints({.left = 0, .top = 0, .right = 0, .bottom = 0});
    addElement(wheels);
    setPart(u"contentGroup", wheels);
}

void WheelGroupSkin::updateDisplayList(double width, double height)
{
    Skin::updateDisplayList(width, height);
    surface().clear();
    drawGround(surface(), width, height);
}

void WheelGroupSkin::drawGround(Surface& surface, double width, double height)
{
    const Component& host = *this->host();
    const double corner = 2 * host.styleNumber(u"cornerRadius", 0);
    surface.fill(rgb24(host.styleNumber(u"fillColor", 0xFFFFFF)));
    surface.roundRect(0, 0, width, height, corner, corner);
    surface.endFill();
    const double band = height / Wheel::kRows;
    surface.fill(rgb24(host.styleNumber(u"bandColor", 0xEEEEEE)));
    surface.rect(0, nearest(2 * band), width, nearest(band));
    surface.endFill();
}

}  // namespace platform
