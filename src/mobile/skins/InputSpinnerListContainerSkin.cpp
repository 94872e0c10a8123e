#include "mobile/skins/InputSpinnerListContainerSkin.h"

#include "platform/control/Look.h"
#include "platform/control/input/Wheel.h"
#include "platform/data/Numbers.h"
#include "platform/display/Surface.h"

namespace mobile {

void InputSpinnerListContainerSkin::drawGround(platform::Surface& surface, double width, double height)
{
    const platform::Component& host = *this->host();
    const std::uint32_t fill = platform::rgb24(host.styleNumber(u"fillColor", 0xFFFFFF));
    const std::uint32_t rim = platform::rgb24(host.styleNumber(u"rimColor", 0xD2D2D2));
    const double row = height / platform::Wheel::kRows;
    const double top = platform::nearest(2 * row), bottom = platform::nearest(3 * row);
    surface.fillGradient({{0, rim}, {1, fill}}, 90);
    surface.rect(0, 0, width, top);
    surface.fill(fill);
    surface.rect(0, top, width, bottom - top);
    surface.fillGradient({{0, fill}, {1, rim}}, 90);
    surface.rect(0, bottom, width, height - bottom);

    const double line = platform::lineWidth(host);
    surface.fill(platform::rgb24(host.styleNumber(u"lineColor", 0xC0C0C0)));
    surface.rect(0, top, width, line);
    surface.rect(0, bottom - line, width, line);
    surface.endFill();
}

}  // namespace mobile
