#pragma once

#include "platform/display/Component.h"
#include "platform/display/Filter.h"

namespace platform {

class Skin;

// The styles `paddingLeft`, `paddingTop`, `paddingRight` and `paddingBottom`.
Edges paddingOf(const Component& component);

// Hidden it takes no room either. There may be no such part.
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

// A box with the host's `cornerRadius`, at the left maybe its `leftRadius`, in its `fillColor` and with a
// border in its `borderColor`, as they are in the skin's state. Either may be missing. While it takes text,
// the border has the `focusColor`.
void drawBox(Skin& skin, double width, double height, bool takesText = false, double alpha = 1);

// The style `disabledOpacity`, which children inherit: what is dimmed as a whole dims no part of it again.
double disabledOpacity(const Component& component);

// Below paper that lies above the rest.
Filter paperShadow();

// Makes a small component easier to hit: a clear box in its surface, at least so large each way.
void drawHitArea(Component& component, double width, double height, double least);

// The style `lineWidth` in whole pixels, at least one.
double lineWidth(const Component& component);

}  // namespace platform
