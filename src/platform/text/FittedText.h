#pragma once

#include "platform/text/TextLayout.h"

namespace platform {

// The room of a text that can't be scrolled.
struct TextRoom
{
    double width;
    double height = std::numeric_limits<double>::infinity();
    bool wraps = false;

    friend bool operator==(const TextRoom&, const TextRoom&) = default;
};

// A text in its room. Whatever is left out is replaced by "...": the end of a line that is too wide, and all
// lines below the edge. A number or date stands on one line, or is cut: its first half alone would be another
// one.
struct FittedText
{
    TextRoom room;
    TextLayout layout;
    // The size of the whole text.
    Size whole;
    // What shows of it.
    Text text;
    bool isCut = false;

    FittedText(const FormattedText& content, const TextFormat& format, const TextRoom& room);
    // The same, for texts that may have been laid out recently: cells repeat their values, and a table that
    // is scrolled by a row hands each text on to another cell.
    static FittedText cached(const FormattedText& content, const TextFormat& format, const TextRoom& room);
};

}  // namespace platform
