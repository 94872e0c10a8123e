/*
 * Checks how TextLayout breaks, aligns, paints and measures text, and how FormattedText keeps its
 * runs when text is replaced. Places are indexes into UTF-16 text: caret() and boxes() turn them
 * into pixels, while placeAt() and characterAt() lead back from a point. Two helpers, painted()
 * and inked(), draw a layout on white and find the extent of the ink. Many expectations come from
 * a second layout or from measureText(), so they hold without fixed numbers for the fonts.
 */
#include "platform/display/Canvas.h"
#include "platform/text/Emoji.h"
#include "platform/text/TextLayout.h"

#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <QImage>

using namespace platform;

namespace {

// Everything but the size keeps its default, so two formats from here differ in size alone.
TextFormat sized(double size)
{
    TextFormat format;
    format.size = size;
    return format;
}

// A new QImage holds arbitrary pixels, so it is filled before the canvas draws on it. The layout
// starts at (4, 4), which leaves a margin for ink that reaches past its origin; tests that compare
// pixels with caret places have to add these 4. Ink beyond the picture is lost, so large text
// needs a larger width and height.
QImage painted(const TextLayout& layout, int width = 200, int height = 60)
{
    QImage picture(width, height, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::white);
    Canvas canvas(picture);
    layout.paint(canvas, {4, 4});
    return picture;
}

// The box around everything that isn't white.
QRect inked(const QImage& picture)
{
    QRegion ink;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            // The value is opaque white as 0xAARRGGBB, so even the palest pixel at a smoothed edge
            // counts as ink. Without ink the region stays empty and the box has width 0.
            if (picture.pixel(x, y) != 0xFFFFFFFF)
                ink += QRect(x, y, 1, 1);
        }
    }
    return ink.boundingRect();
}

}  // namespace

// The second layout gets a width limit of 1000, far more than these short lines need. Nothing has
// to wrap, so the limit may not change a single pixel.
TEST(TextLayoutTest, PlainLineLooksAsItDoesShapedWhole)
{
    for (const Text& family : {Text(u"SansSerif"), Text(u"Arial")}) {
        for (const Text& text : {Text(u"AVATAR To Wye, f"), Text(u"-\u20AC1,117.71 (11%)"),
                                 Text(u"office 1/2"), Text(u" \u00C4rger: \"T.\" Y-7")}) {
            TextFormat format = sized(13.3);
            format.family = family;
            // Only the sample that ends in f is set in italics, where a last letter can lean out
            // past its own width.
            format.italic = text.view().endsWith(u'f');
            const TextLayout plain({text, {}}, format), shaped({text, {}}, format, 1000);
            EXPECT_EQ(plain.width(), shaped.width()) << text.utf8();
            EXPECT_EQ(plain.height(), shaped.height());
            EXPECT_EQ(painted(plain), painted(shaped)) << text.utf8();
            // Equal total widths don't prove equal spacing, so a place inside the line is compared
            // too.
            EXPECT_EQ(plain.caret(5).x, shaped.caret(5).x);
        }
    }
}

// 8.25 / 11 is 0.75. A layout that rounded 8.25 to 8 would give about 0.727 and miss the tolerance
// of 0.0075, which is one percent of the ratio.
TEST(TextLayoutTest, SizesAreRealPixels)
{
    const Text text = u"Revenue by region";
    const double large = measureText(text, sized(11)).width;
    EXPECT_GT(large, 50);
    EXPECT_NEAR(measureText(text, sized(8.25)).width / large, 0.75, 0.0075);

    const QRect ink = inked(painted(TextLayout({text, {}}, sized(11))));
    // Ink and measured width differ by the blank edges of the first and last letter, hence the 2
    // pixels.
    EXPECT_NEAR(ink.width(), large, 2);
    EXPECT_NEAR(inked(painted(TextLayout({text, {}}, sized(8.25)))).width(), ink.width() * 0.75, 2);
}

// The indexes are where lines begin. \r\n is one break, so the b of "a\r\nb" begins a line at 3,
// but \n\r is two, which puts an empty line at 2. A break at the end opens an empty last line, and
// empty text still has one line.
TEST(TextLayoutTest, EachKindOfBreakEndsOneLineAndKeepsTheIndexes)
{
    const struct
    {
        Text text;
        std::vector<int> begins;
    } cases[] = {
        {u"", {0}},          {u"ab", {0}},           {u"a\nb", {0, 2}}, {u"a\rb", {0, 2}},
        {u"a\r\nb", {0, 3}}, {u"a\n\rb", {0, 2, 3}}, {u"a\n", {0, 2}},  {u"\r\n\r\n", {0, 2, 4}},
    };
    for (const auto& example : cases) {
        const TextLayout layout({example.text, {}}, sized(12));
        std::vector<int> begins;
        for (const TextLayout::Line& line : layout.lines())
            begins.push_back(line.begin);
        EXPECT_EQ(begins, example.begins) << example.text.utf8();
        // Empty lines are as high as the others.
        EXPECT_DOUBLE_EQ(layout.height(), layout.lines().front().height * double(begins.size()));
    }
    // A break adds no width and is no character that can be hit.
    EXPECT_EQ(measureText(u"a\r\nb", sized(12)).width, measureText(u"b\na", sized(12)).width);
    const TextLayout pair({u"a\r\nb", {}}, sized(12));
    // In "a\r\nb" the place 1 is before the break and 3 behind it; 2 would split \r from \n and is
    // passed over both ways. A point far below the text gives its end, 4.
    EXPECT_EQ(pair.placeAt({100, 0}), 1);
    EXPECT_EQ(pair.placeAt({100, 1000}), 4);
    EXPECT_EQ(pair.placeAfter(1), 3);
    EXPECT_EQ(pair.placeBefore(3), 1);
    EXPECT_EQ(pair.characterAt({1, 1}), 0);
    EXPECT_EQ(pair.characterAt({100, 1}), -1);
}

TEST(TextLayoutTest, WrapsAtWordsAndInsideWordsThatAreTooLong)
{
    const Text text = u"one two three incomprehensibilities";
    const TextLayout layout({text, {}}, sized(12), 60);
    // Uncut, the long word would make three lines: "one two", "three" and itself. A fourth line
    // shows that it was divided.
    ASSERT_GT(layout.lines().size(), 3u);
    EXPECT_EQ(layout.lines()[1].begin, 8);
    EXPECT_LE(layout.width(), 60);
    // The end of a wrapped line still stands on it.
    const int end = layout.lineEnd(0);
    // The space at 7 belongs to the first line, but lineEnd() stops before it, and the next line
    // begins at 8. Place 7 therefore has to count as the first line, also for a point at its right
    // edge.
    EXPECT_EQ(end, 7);
    EXPECT_EQ(layout.lineOf(end), 0);
    EXPECT_EQ(layout.placeAt({59, 1}), 7);
}

TEST(TextLayoutTest, AlignsEachLineByItsOwnFormat)
{
    FormattedText content{u"left\nmiddle\nright", {}};
    TextFormat format;
    format.align = TextAlign::center;
    // Ranges exclude their end: "middle" is 5 to 11 with its break at 11, and "right" is 12 to 17.
    content.format(5, 11, format);
    format.align = TextAlign::right;
    content.format(12, 17, format);
    TextLayout layout(content, sized(12));
    layout.alignIn(100);
    EXPECT_EQ(layout.lines()[0].x, 0);
    // A centred line has equal space on both sides, so twice its x plus its width fills the 100.
    EXPECT_DOUBLE_EQ(layout.lines()[1].x * 2 + layout.lines()[1].width, 100);
    EXPECT_DOUBLE_EQ(layout.lines()[2].x + layout.lines()[2].width, 100);
    EXPECT_DOUBLE_EQ(layout.caret(17).x, 100);
    EXPECT_EQ(layout.characterAt({99, layout.lines()[2].y + 1}), 16);

    // The line is wider than 10, so aligning it right would give a negative x. It stays at 0
    // instead, which keeps its beginning in reach.
    layout.alignIn(10);
    EXPECT_EQ(layout.lines()[2].x, 0);
}

TEST(TextLayoutTest, PaintsRunsInTheirFormats)
{
    FormattedText content{u"plain red", {}};
    TextFormat red;
    red.colour = 0xFF0000;
    red.underline = true;
    content.format(6, 9, red);
    const TextLayout layout(content, sized(16));
    const QImage picture = painted(layout);

    // One row under the red word is red without a gap, and begins where the word does.
    const double wordBegin = 4 + layout.caret(6).x;
    int fullRows = 0;
    for (int y = 0; y < picture.height(); ++y) {
        int redPixels = 0;
        for (int x = 0; x < picture.width(); ++x) {
            // Smoothed edges are blends with white and don't match; the flat underline and the
            // solid insides of letters do.
            if (picture.pixel(x, y) == 0xFFFF0000) {
                EXPECT_GE(x, wordBegin - 1);
                ++redPixels;
            }
        }
        // The comparison adds 1 for a row that is red across the whole word. Rows through letters
        // have gaps, so the single full row is the underline. One pixel may be missing where the
        // word ends on a fraction.
        fullRows += redPixels >= int(layout.width() - layout.caret(6).x) - 1;
    }
    EXPECT_EQ(fullRows, 1);
}

TEST(TextLayoutTest, ColoursAndStrokesFollowTheirLettersInBothDirections)
{
    // The Hebrew letters are seen in reverse.
    for (const Text& text : {Text(u"iii\tWWWW"), Text(u"iii \u05D0\u05D1\u05D2 W")}) {
        FormattedText content{text, {}};
        TextFormat red;
        red.colour = 0xFF0000;
        red.underline = true;
        // Letters 4 and 5 are red and 6 is blue. In the Latin text red ends where blue begins; the
        // Hebrew letters run leftwards, so there blue ends where red begins.
        content.format(4, 6, red);
        // The copy keeps the underline, which fills the full width of its letters. Without it the
        // extents would measure letter shapes, which are narrower.
        TextFormat blue = red;
        blue.colour = 0x0000FF;
        content.format(6, 7, blue);
        const QImage picture = painted(TextLayout(content, sized(32)));

        // Where a colour begins and ends.
        const auto extentOf = [&](QRgb colour) {
            // The limits start crossed over, so a colour that doesn't occur gives 0 - 200 = -200
            // and fails the width checks.
            int left = picture.width(), right = 0;
            for (int y = 0; y < picture.height(); ++y) {
                for (int x = 0; x < picture.width(); ++x) {
                    if (picture.pixel(x, y) == colour) {
                        left = std::min(left, x);
                        right = std::max(right, x + 1);
                    }
                }
            }
            return std::pair(left, right);
        };
        const auto widthOf = [&](int begin, int length) {
            return measureText(Text(text.view().mid(begin, length)), sized(32)).width;
        };
        const auto [redLeft, redRight] = extentOf(0xFFFF0000);
        const auto [blueLeft, blueRight] = extentOf(0xFF0000FF);
        EXPECT_NEAR(redRight - redLeft, widthOf(4, 2), 2) << text.utf8();
        EXPECT_NEAR(blueRight - blueLeft, widthOf(6, 1), 2) << text.utf8();
        const bool isHebrew = text.view()[4] != u'W';
        EXPECT_NEAR(isHebrew ? blueRight : redRight, isHebrew ? redLeft : blueLeft, 1) << text.utf8();
    }
}

TEST(TextLayoutTest, LettersOfOtherFontsStandOnTheSameLine)
{
    const TextLayout latin({u"Abc", {}}, sized(100));
    // The program's sans-serif has no Hebrew, so it comes from another font.
    for (const Text& text :
         {Text(u"\u05D0\u05D1\u05D2"), Text(u"Abc \u05D0\u05D1\u05D2"), Text(u"\u05E7\u05B8")}) {
        const TextLayout layout({text, {}}, sized(100));
        // A fallback font brings its own ascent and descent. If they entered the line, lines with
        // Hebrew would differ in height from their neighbours.
        EXPECT_DOUBLE_EQ(layout.height(), latin.height()) << text.utf8();
        EXPECT_DOUBLE_EQ(layout.lines()[0].ascent, latin.lines()[0].ascent) << text.utf8();
        const QRect ink = inked(painted(layout, 400, 200)), box = inked(painted(latin, 400, 200));
        // "Abc" has nothing that hangs below the baseline, so its lowest ink marks it. Other
        // letters may reach lower, as the vowel sign in the third sample does, but may not float
        // more than a few pixels above.
        EXPECT_GT(ink.bottom(), box.bottom() - 4) << text.utf8();
        EXPECT_NEAR(layout.boxes(0, int(text.length())).at(0).height, latin.height(), 0.01);
    }
}

TEST(TextLayoutTest, EachParagraphRunsInItsOwnDirection)
{
    const Text hebrew = u"\u05D0\u05D1 (\u05D2).", english = u"Two (\u05D0\u05D1), so.", number = u"12 %";
    const Text text = hebrew + u"\r\n" + english + u"\n" + number + u"\n\n" + english + u"\n" + hebrew;
    const TextLayout layout({text, {}}, sized(20));
    ASSERT_EQ(layout.lines().size(), 6u);
    const std::vector<Text> paragraphs = {hebrew, english, number, u"", english, hebrew};
    for (std::size_t i = 0; i < paragraphs.size(); ++i) {
        const TextLayout::Line& line = layout.lines()[i];
        const TextLayout alone({paragraphs[i], {}}, sized(20));
        // lineEnd() leaves out the break, so the slice is the bare paragraph, whether \r\n or \n
        // follows it.
        EXPECT_EQ(Text(text.view().sliced(line.begin, layout.lineEnd(int(i)) - line.begin)), paragraphs[i]);
        EXPECT_NEAR(line.width, alone.width(), 0.01);
        // The number alone would run from the left.
        for (int place = 0; place <= paragraphs[i].length() && i != 2; ++place)
            EXPECT_NEAR(layout.caret(line.begin + place).x, alone.caret(place).x, 0.1) << i << " " << place;
        if (i != 2)
            EXPECT_EQ(layout.placeAt({1, line.y + 1}) - line.begin, alone.placeAt({1, 1})) << i;
    }
    // The caret passes each character once, both ways.
    std::vector<int> there = {0}, back = {int(text.length())};
    // The loops end only because placeAfter() and placeBefore() move on at each call until they
    // reach the ends of the text.
    while (there.back() < text.length())
        there.push_back(layout.placeAfter(there.back()));
    while (back.back() > 0)
        back.push_back(layout.placeBefore(back.back()));
    std::ranges::reverse(back);
    EXPECT_EQ(there, back);
    // The paragraphs have 44 units and the breaks 6, so 50 in all with 51 places around them. The
    // place inside \r\n is skipped, which leaves 50.
    EXPECT_EQ(there.size(), std::size_t(text.length()));
}

TEST(TextLayoutTest, AnEmojiIsOneCharacterBesideAnyScript)
{
    const Text family = u"\U0001F469\u200D\U0001F469\u200D\U0001F467",
               flag = u"\U0001F3F3\uFE0F\u200D\U0001F308", thumb = u"\U0001F44D\U0001F3FD",
               heart = u"\u2764\uFE0F", key = u"1\uFE0F\u20E3";
    for (const Text& word : {Text(u""), Text(u"a "), Text(u"\u0915\u093E\u0930\u094D\u092F "),
                             Text(u"\u0E17\u0E35\u0E48"), Text(u"\u0639\u062F\u062F ")}) {
        for (const Text& one : {family, flag, thumb, heart, key}) {
            // The digit behind must stay out of the emoji. With "a " in front, the family takes 8
            // UTF-16 units, two for each of three people and one for each of two joiners, so its
            // part is 2 to 10.
            const Text text = word + one + u"2";
            const int begin = int(word.length()), end = begin + int(one.length());
            const std::vector<Emoji::Part> parts = {{begin, end}};
            EXPECT_EQ(Emoji(text.view()).parts(), parts) << text.utf8();
            const TextLayout layout({text, {}}, sized(12));
            EXPECT_EQ(layout.placeAfter(begin), end) << text.utf8();
            EXPECT_EQ(layout.placeBefore(end), begin) << text.utf8();
        }
    }
    // Signs that aren't asked to be emoji, and one that is asked to be text.
    EXPECT_TRUE(Emoji(u"12 # \u2764 \u260E \u0915\u094D\u200D \U0001F321\uFE0E").parts().empty());
}

TEST(TextLayoutTest, ASelectionCoversItsLettersInBothDirections)
{
    // It shows as "ab CBA de", where capitals stand for Hebrew letters.
    const Text text = u"ab \u05D0\u05D1\u05D2 de";
    const TextLayout layout({text, {}}, sized(32));
    const double before = measureText(u"ab ", sized(32)).width;
    const double hebrew = measureText(u"\u05D0\u05D1\u05D2", sized(32)).width;
    const double first = measureText(u"\u05D0", sized(32)).width;

    // Places 1 to 4 hold "b", the space and the first Hebrew letter, which stands at the right end
    // of its word. The two letters that aren't selected lie between, so there are two boxes.
    const std::vector<Rect> across = layout.boxes(1, 4);
    ASSERT_EQ(across.size(), 2u);
    EXPECT_NEAR(across[0].right(), before, 1);
    EXPECT_NEAR(across[1].x, before + hebrew - first, 1);
    EXPECT_NEAR(across[1].right(), before + hebrew, 1);
    // Without a gap the pieces of both directions join into one box.
    EXPECT_EQ(layout.boxes(0, int(text.length())).size(), 1u);

    const TextLayout lines({u"one\ntwo\nthree", {}}, sized(12));
    EXPECT_EQ(lines.boxes(1, 12).size(), 3u);
    // The last two arguments limit the height: half of three lines is 1.5 lines, which touches the
    // first two.
    EXPECT_EQ(lines.boxes(1, 12, 0, lines.height() / 2).size(), 2u);
}

TEST(TextLayoutTest, FormatsFollowTheTextThatTheyBelongTo)
{
    TextFormat bold;
    bold.bold = true;
    TextFormat large;
    large.size = 20;
    TextFormat both = bold;
    both.size = 20;

    FormattedText content{u"0123456789", {}};
    content.format(2, 6, bold);
    content.format(4, 8, large);
    // The second format sets a size and leaves bold alone, so where the ranges overlap, 4 to 6,
    // both hold.
    const std::vector<TextRun> runs = {{2, 4, bold}, {4, 6, both}, {6, 8, large}};
    EXPECT_EQ(content.runs, runs);

    // New text takes the format of the character before it: "x" put in at 4, on a border,
    // lengthens the bold run to 5. When "x" replaces 3 to 7, bold keeps index 2 and gains the x,
    // the middle run vanishes, and the large character at 7 moves by 1 - 4 = -3 to 4. Runs left
    // without characters are dropped.
    const struct
    {
        int begin;
        int end;
        Text with;
        std::vector<TextRun> runs;
    } cases[] = {
        {0, 0, u"xy", {{4, 6, bold}, {6, 8, both}, {8, 10, large}}},
        {3, 3, u"xy", {{2, 6, bold}, {6, 8, both}, {8, 10, large}}},
        {4, 4, u"x", {{2, 5, bold}, {5, 7, both}, {7, 9, large}}},
        {3, 7, u"x", {{2, 4, bold}, {4, 5, large}}},
        {2, 8, u"", {}},
        {0, 10, u"new", {}},
        {8, 10, u"", {{2, 4, bold}, {4, 6, both}, {6, 8, large}}},
    };
    for (const auto& example : cases) {
        FormattedText changed = content;
        changed.replace(example.begin, example.end, example.with.view());
        EXPECT_EQ(changed.runs, example.runs) << example.begin << " to " << example.end;
    }
}

TEST(TextLayoutTest, NoTextTakesLongToLayOut)
{
    // These are one word of a million letters, a million short words and a million breaks. Work
    // that grew with the square of the length would run far past the 20 seconds.
    for (const char16_t* piece : {u"a", u"a ", u"\n"}) {
        QElapsedTimer watch;
        watch.start();
        const Text text(QStringView(piece).toString().repeated(1'000'000));
        const TextLayout layout({text, {}}, {}, 60);
        EXPECT_LE(layout.width(), 60);
        EXPECT_GT(layout.lines().size(), 1000u);
        EXPECT_EQ(layout.lineOf(int(text.length())), int(layout.lines().size()) - 1);
        EXPECT_LT(watch.elapsed(), 20'000);
    }
}

TEST(TextLayoutTest, FacesAreThoseOfTheProgram)
{
    const auto width = [](const Text& family) {
        // At size 1000 a pixel equals one unit of the published widths, which count thousandths of
        // the size. The sum is 7837.
        return measureText(u"Wim 0123456789", {.family = family, .size = 1000}).width;
    };
    // From the published widths: W 944, i 222, m 833, blank 278, digits 556. A pair may be kerned.
    EXPECT_NEAR(width(u"Arial"), 944 + 222 + 833 + 278 + 5560, 20);
    EXPECT_EQ(width(u"No Such Face"), width(u"SansSerif"));
    // If Arial were missing and fell back as the unknown face does, the two widths would be equal.
    EXPECT_NE(width(u"Arial"), width(u"SansSerif"));
}
