/*
 * Paints an optional background over the whole bar, then a line on top of it along the bottom
 * edge.
 */
#include "platform/control/window/ActionBarSkin.h"

#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace platform {

void ActionBarSkin::updateDisplayList(double width, double height)
{
    Skin::updateDisplayList(width, height);
    const Component& host = *this->host();
    const double line = lineWidth(host);
    surface().clear();
    // Without this style the background stays unpainted, but the line is still drawn.
    if (const Value colour = host.style(u"backgroundColor")) {
        surface().fill(rgb24(colour.number()), host.styleNumber(u"backgroundAlpha", 1));
        surface().rect(0, 0, width, height);
    }
    surface().fill(rgb24(host.styleNumber(u"lineColor")));
    // The line lies inside the bar's height, so it adds nothing to the layout.
    surface().rect(0, height - line, width, line);
    surface().endFill();
}

}  // namespace platform
