/*
 * Draws the usual button look, then in selected states a strip along the bottom edge.
 */
#include "platform/control/pane/TabBarSkin.h"

#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace platform {

void TabButtonSkin::updateDisplayList(double width, double height)
{
    ButtonSkin::updateDisplayList(width, height);
    if (!isIn(look::selectedStates))
        return;
    // With a line width of 1 and a height of 40, the strip covers 38 to 40.
    const double line = 2 * lineWidth(*host());
    surface().noLine();
    surface().fill(rgb24(host()->styleNumber(u"lineColor")));
    surface().rect(0, height - line, width, line);
    surface().endFill();
}

}  // namespace platform
