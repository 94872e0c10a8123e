/*
 * Draws a white pane with a thin grey outline over its whole size, then makes all of it
 * translucent so that what lies below still shows.
 */
#include "fl/widget/window/GlassPane.h"

#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr std::uint32_t kPane = 0xFFFFFF;
constexpr std::uint32_t kEdge = 0xE0E0E0;
constexpr double kOpacity = 0.6;

}  // namespace

void GlassPane::paint()
{
    surface().clear();
    surface().fill(kPane);
    surface().rect(0, 0, width(), height());
    surface().endFill();
    surface().lineStyle({.colour = kEdge, .snapped = true});
    // One less each way, which keeps the right and bottom lines inside the pane.
    surface().rect(0, 0, width() - 1, height() - 1);
    setOpacity(kOpacity);
}

}  // namespace fl
