#pragma once

#include "platform/text/FormattedText.h"

namespace platform {

// Reads the simple markup of notes and tips: b, i, u, br, p (align), span (textDecoration), font (face, size,
// color) and a (href). Other tags are skipped but their content is kept, and anything that isn't a proper tag
// is text. Reading never fails and never loads anything.
//
// Each line break, whether from LF, br or the end of a paragraph, becomes one CR in the text.
FormattedText readMarkup(const Text& markup);

enum class References { all, decimal };
// Replaces character references by their characters: "&lt;", "&#xE9;" and "&#233;", or only decimal ones like
// the last. Unknown references stay as they are.
QString readReferences(QStringView text, References known = References::all);

}  // namespace platform
