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

// A text and the formats of its parts. Runs are in order and never overlap; what lies between them has the
// format of the whole.
struct FormattedText
{
    Text text;
    std::vector<TextRun> runs;

    // Lays a format over a part; members that it leaves unset stay as they are there.
    void format(int begin, int end, const TextFormat& format);
    // Puts other text in the place of a part. It looks like what it replaces, or like the character before.
    void replace(int begin, int end, QStringView with);
    // Of the character at an index, without the format of the whole.
    TextFormat formatAt(int index) const;
    // The first run that reaches beyond an index.
    std::vector<TextRun>::const_iterator runFrom(int index) const;
};

}  // namespace platform
