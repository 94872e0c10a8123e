#pragma once

#include "fl/Platform.h"

// What a context tells the page that holds it.
namespace fl::page {

// The id under which the page reports back; none when it names none.
Text windowId();
// Lets the page load its own address again, with the window id, "=close" and `more` behind it.
void closeWindow(const Text& more = u"");

}  // namespace fl::page
