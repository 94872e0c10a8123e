#pragma once

#include "platform/display/Component.h"
#include "platform/display/Filter.h"

namespace platform {

class Skin;

// The styles `paddingLeft`, `paddingTop`, `paddingRight` and `paddingBottom`.
Edges paddingOf(const Component& component);

// Shows or hides a part; a hidden one takes no room either. `part` may be null.
void showPart(DisplayObject* part, bool shows);

// The names of one colour in the states of a control.
struct StateColours
{
    Name normal;
    Name over;
    Name down;
    Name selected;
};
// The host's colour for the state that the skin is in; NaN where it has none.
double colourOf(const Skin& skin, const StateColours& names);

// Draws a box in the host's `fillColor` with a border in its `borderColor`, each as it is in the skin's
// state; either may be missing. The corners have the `cornerRadius`, those at the left the `leftRadius` where
// it is set. While the box takes text, its border has the `focusColor`.
void drawBox(Skin& skin, double width, double height, bool takesText = false, double alpha = 1);

// The style `disabledOpacity`. Children inherit it, so a part of something that is dimmed as a whole must not
// be dimmed again.
double disabledOpacity(const Component& component);

// The shadow of a sheet that lies above the rest.
Filter paperShadow();

// Makes a small component easier to hit: draws a transparent box that is at least `least` pixels wide and
// high.
void drawHitArea(Component& component, double width, double height, double least);

// The style `lineWidth` in whole pixels, at least one.
double lineWidth(const Component& component);

}  // namespace platform
