#pragma once

#include "platform/text/TextFormat.h"

#include <vector>

namespace platform {

// A stretch of a text that looks different from the rest.
struct TextRun
{
    int begin;
    int end;
    TextFormat format;

    friend bool operator==(const TextRun&, const TextRun&) = default;
};

// A text and the formats of its parts. The runs are in order and never overlap. Text outside them has the
// format of the whole.
struct FormattedText
{
    Text text;
    std::vector<TextRun> runs;

    // Applies a format to a part. Members that are unset there leave the part as it is.
    void format(int begin, int end, const TextFormat& format);
    // Replaces a part of the text. The new text looks like the part that it replaces, or like the character
    // before it.
    void replace(int begin, int end, QStringView with);
    FormattedText part(int begin, int end) const;
    // The format of the character at an index, without that of the whole text.
    TextFormat formatAt(int index) const;
    // The first run that ends after an index.
    std::vector<TextRun>::const_iterator runFrom(int index) const;
};

}  // namespace platform
