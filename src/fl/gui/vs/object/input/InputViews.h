#pragma once

#include "fl/Platform.h"

// What the views of inputs share.

namespace fl {

class VSObject;
struct FormatChange;

// Makes them known, with their texts.
void addInputViews();

// Tells the server the new values of an input: at once, or with the next tap on a submit button, as its info
// says. A default is one that the view chose by itself.
void sendInputValues(VSObject& input, const Ref<ValueList>& values, bool isDefault = false);

// A control that draws its own ground can't show through: where the author takes the ground away, it is
// white.
void keepGround(const FormatChange& change);

// For a screen reader: the text of that key as a sentence.
Text sentence(const Text& key);

}  // namespace fl
