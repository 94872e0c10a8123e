#pragma once

#include "fl/Platform.h"

// What the views of inputs share.

namespace platform {
class Component;
}

namespace fl {

class VSObject;
struct FormatChange;

// The room before the text of a field whose font has the default size.
inline constexpr double kFieldPadding = 4;

// Makes the views of inputs known, with their texts.
void addInputViews();

// Tells the server the new values of an input: at once, or with the next tap on a submit button, as its info
// says. A default is one that the view chose by itself.
void sendInputValues(VSObject& input, const Ref<ValueList>& values, bool isDefault = false);

// A field always has a background: where the author takes it away, it is white.
void ensureBackground(const FormatChange& change);

// The icons and margins of a field grow with its font.
double fieldScaleOf(const VSObject& input);
// Whether the author has drawn the frame of the field.
bool hasOwnBorders(const VSObject& input);
// Gives the control of an input the author's format. Where that has a background or borders, the view paints
// them and the control leaves out its own.
void dressField(platform::Component& control, const VSObject& input);

// For a screen reader: the text of that key as a sentence.
Text sentence(const Text& key);

}  // namespace fl
