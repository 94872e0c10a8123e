#pragma once

#include "platform/text/FormattedText.h"

namespace platform {

// Reads the small markup of notes and tips: b, i, u, br, p (align), span (textDecoration), font (face, size,
// color) and a (href). Other tags are skipped and their content stays; what is no proper tag is text. It
// never fails, and loads nothing.
//
// Each break, whether by LF, br or the end of a paragraph, is one CR in the text.
FormattedText readMarkup(const Text& markup);

enum class References { all, decimal };
// The text with the characters that its references stand for: "&lt;", "&#xE9;", or the decimal "&#233;"
// alone. What is no such reference stays.
QString readReferences(QStringView text, References known = References::all);

}  // namespace platform
