#pragma once

#include "fl/widget/base/DisplayNames.h"

// Functions that the views of inputs share.

namespace fl {

class VSObject;
struct FormatChange;

// The margin on the left of the text, for a font of the default size.
inline constexpr double kFieldPadding = 4;

// Registers the views of inputs with their texts.
void addInputViews();

// Sends the new values of an input. This happens at once or with the next tap on a submit button, as the info
// says. A default value is one that the view has chosen by itself.
void sendInputValues(VSObject& input, const Ref<ValueList>& values, bool isDefault = false);

// Makes the background white when the author removes it, since a field always has one.
void ensureBackground(const FormatChange& change);

// The scale for the icons and margins of a field, which follows its font.
double fieldScaleOf(const VSObject& input);
// Whether the author has set a frame for the field.
bool hasOwnBorders(const VSObject& input);
// Applies the author's format to the control of an input. If the format has a background or borders, these
// are painted by the view, and the control doesn't show its own.
void dressField(platform::Component& control, const VSObject& input);

// The text of a key as a sentence, for a screen reader.
Text sentence(const Text& key);

}  // namespace fl
