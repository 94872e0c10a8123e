/*
 * Turns the styles of a component into paddings, colours, line widths and drawn shapes for
 * controls and their skins. A colour is found in two steps: the skin's state picks one name out of
 * a `StateColours`, and the host's style of that name gives the number. `drawBox` joins these
 * pieces into the usual ground of a control. Nothing is remembered between calls, so a change of
 * state or size shows only after drawing again.
 */
#include "platform/control/Look.h"

#include "platform/data/Numbers.h"
#include "platform/display/Skin.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

const StateColours kFill{u"fillColor", u"overColor", u"downColor", u"selectedFillColor"};
const StateColours kBorder{u"borderColor", u"borderColor", u"borderColor", u"selectedBorderColor"};

}  // namespace

Edges paddingOf(const Component& component)
{
    return {component.styleNumber(u"paddingLeft", 0), component.styleNumber(u"paddingTop", 0),
            component.styleNumber(u"paddingRight", 0), component.styleNumber(u"paddingBottom", 0)};
}

void showPart(DisplayObject* part, bool shows)
{
    // A skin's parts are optional, so callers pass on what they looked up without testing it
    // first.
    if (!part)
        return;
    part->setVisible(shows);
    part->setTakesRoom(shows);
}

// Selected wins over pressed, and pressed over hovering: a selected control that is held down
// keeps its `selected` colour.
double colourOf(const Skin& skin, const StateColours& names)
{
    const Component& host = *skin.host();
    const bool isSelected = skin.isIn(look::selectedStates);
    if (skin.isIn(look::downStates) && !isSelected)
        return host.styleNumber(names.down);
    if (isSelected)
        return host.styleNumber(names.selected);
    return host.styleNumber(skin.isIn(look::overStates) ? names.over : names.normal);
}

// Adds to what the surface already holds, without clearing it. The area grows to the right and
// evenly up and down: a component of 12 by 12 with `least` 40 gets a box of 40 by 40 whose top is
// at (12 - 40) / 2 = -14.
void drawHitArea(Component& component, double width, double height, double least)
{
    if (width > least && height > least)
        return;
    const double areaHeight = std::max(least, height);
    component.surface().fill(0, 0);
    component.surface().rect(-1, (height - areaHeight) / 2, std::max(least, width), areaHeight);
    component.surface().endFill();
}

double lineWidth(const Component& component)
{
    // Rounds down before the lower limit applies, so 2.7 gives 2 and 0.4 gives 1, not 0.
    return std::max(1.0, std::floor(component.styleNumber(u"lineWidth", 1)));
}

double disabledOpacity(const Component& component)
{
    return component.styleNumber(u"disabledOpacity", 0.5);
}

Filter paperShadow()
{
    const double scale = densityScale();
    return DropShadow{.distance = 2 * scale,
                      .angle = 90,
                      .alpha = 0.25,
                      .blurX = 8 * scale,
                      .blurY = 8 * scale,
                      .passes = 2};
}

void drawBox(Skin& skin, double width, double height, bool takesText, double alpha)
{
    const double fill = colourOf(skin, kFill);
    const double border = takesText ? skin.host()->styleNumber(u"focusColor") : colourOf(skin, kBorder);
    const double right = skin.host()->styleNumber(u"cornerRadius", 0);
    // Without a `leftRadius` the left corners take the radius of the right ones.
    const double left = skin.host()->styleNumber(u"leftRadius", right);
    Surface& surface = skin.surface();
    const auto drawWithin = [&](double line) {
        // The radii shrink by half the line, down to 0 at the least: a radius of 8 with a line of
        // 2 becomes 7. `roundRect` is given the doubled value, 14, while `roundRectCorners` is
        // given the radii themselves.
        const double l = std::max(0.0, left - line / 2), r = std::max(0.0, right - line / 2);
        if (l == r)
            surface.roundRect(0, 0, width - line, height - line, 2 * l, 2 * l);
        else
            surface.roundRectCorners(0, 0, width - line, height - line, l, r, l, r);
    };
    surface.clear();
    // NaN means that the host has no such colour, so it must be tested before `rgb24` makes a
    // colour of it.
    if (!std::isnan(fill)) {
        surface.fill(rgb24(fill), alpha);
        drawWithin(0);
        surface.endFill();
    }
    if (std::isnan(border))
        return;
    const double line = (takesText ? 2 : 1) * lineWidth(*skin.host());
    surface.lineStyle({.width = line, .colour = rgb24(border), .alpha = alpha, .snapped = true});
    drawWithin(line);
}

}  // namespace platform
