#include "platform/text/FittedText.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

const TextFormat format = [] {
    TextFormat format;
    format.size = 12;
    return format;
}();

double widthOf(const Text& text)
{
    return measureText(text, format).width;
}

}  // namespace

TEST(FittedTextTest, WhateverIsLeftOutIsReplacedByDots)
{
    const double line = measureText(u"0", format).height;
    struct Case
    {
        Text text;
        Text widest;  // the width of the room
        int lines;
        bool wraps;
        Text shown;
    };
    for (const auto& [text, widest, lines, wraps, shown] : {
             Case{u"A title", u"A title", 1, false, u"A title"},
             {u"A title", u"A ti...", 1, false, u"A ti..."},
             {u"A title", u".", 1, false, u"..."},
             {u"first\nsecond", u"first...", 1, false, u"first..."},
             {u"first\nsecond\n", u"second", 2, false, u"first\nsecond\n"},
             {u"first one\nnext\nlast one", u"first...", 3, false, u"first...\nnext\nlast..."},
             // Blanks have no room, and nobody misses them.
             {u"Bolts     ", u"Bolts", 1, false, u"Bolts     "},
             {u"Dec 31, 2024", u"Dec 31, 20", 1, true, u"Dec 31,..."},
             {u"Dec 31, 2024", u"Dec 31, 20", 2, true, u"Dec 31, 2024"},
             // A number is never continued on the next line.
             {u"1,234,567.89", u"1,234,56", 3, true, u"1,234,..."},
             {u"2024-12-31 10:30", u"2024-12", 2, true, u"2024-... 10:30"},
             {u"Store2024", u"Store20", 2, true, u"Store2024"},
         }) {
        const FittedText fitted({text, {}}, format, {widthOf(widest), lines * line, wraps});
        EXPECT_EQ(fitted.text, shown);
        EXPECT_EQ(fitted.isCut, shown != text) << text.utf8();
        EXPECT_LE(int(fitted.layout.lines().size()), lines + text.view().endsWith(u'\n')) << text.utf8();
    }

    const FittedText broken({u"Store2024", {}}, format, {widthOf(u"Store20"), 2 * line, true});
    EXPECT_EQ(broken.layout.lines()[1].begin, 5);
}

TEST(FittedTextTest, TheBeginningOfATextStaysInSightInEveryScript)
{
    for (const Text& text : {
             Text(u"Revenue of the northern region"),
             Text(u"\u05D4\u05DB\u05E0\u05E1\u05D5\u05EA \u05D4\u05D0\u05D6\u05D5\u05E8 "
                  u"\u05D4\u05E6\u05E4\u05D5\u05E0\u05D9"),
             Text(u"\u0625\u064A\u0631\u0627\u062F\u0627\u062A \u0627\u0644\u0645\u0646\u0637\u0642\u0629 "
                  u"2024"),
             Text(u"Sales \u05DE\u05DB\u05D9\u05E8\u05D5\u05EA 2024 \u05E6\u05E4\u05D5\u05DF East"),
             Text(u"\u05DE\u05DB\u05D9\u05E8\u05D5\u05EA Sales 2024 \u05E6\u05E4\u05D5\u05DF"),
             Text(u"e\u0301e\u0301e\u0301e\u0301e\u0301 \U0001F600\U0001F600\U0001F600\U0001F600\U0001F600"),
         }) {
        const double width = measureText(text, format).width;
        for (const double room : {width - 1, width * 0.7, width * 0.4}) {
            const Text cut = FittedText({text, {}}, format, {room}).text;
            ASSERT_TRUE(cut.view().endsWith(u"...")) << cut.utf8();
            const int kept = int(cut.length()) - 3;
            EXPECT_EQ(text.view().left(kept), cut.view().left(kept)) << cut.utf8();
            EXPECT_LE(measureText(cut, format).width, room) << cut.utf8();
            // Another character wouldn't have fitted, and no character is split.
            const TextLayout whole({text, {}}, format);
            const int next = whole.placeAfter(kept);
            EXPECT_EQ(whole.placeBefore(next), kept) << cut.utf8();
            EXPECT_GT(measureText(Text(text.view().left(next)) + u"...", format).width, room - 3)
                << cut.utf8();
        }
        // A text that is only clipped starts inside the box.
        TextLayout clipped({text, {}}, format);
        clipped.alignIn(20);
        const Rect first = clipped.boxes(0, clipped.placeAfter(0)).front();
        EXPECT_GE(first.x, -0.1) << text.utf8();
        EXPECT_LE(first.right(), 20.1) << text.utf8();
    }
}
