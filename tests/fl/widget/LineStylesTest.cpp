/*
 * Checks the drawing of borders, lines, rectangles and strike-throughs pixel by pixel, along with
 * the geometry and path helpers beside them. Tests draw on one shared surface and compare it with
 * rows of text in which a dot is an empty pixel, # is black, and r and b are red and blue. What
 * was drawn stays until the surface is cleared, so a test that draws several pictures clears it in
 * between.
 */
#include "fl/ZandleConstants.h"
#include "fl/util/ZandleFont.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/display/Component.h"
#include "tests/support/Printers.h"
#include "tests/support/SurfacePicture.h"

#include <gtest/gtest.h>
#include <numbers>

using namespace fl;

namespace {

using Constants = ZandleConstants;
using platform::Surface;

// Insets serve for colours as well as styles, one value for each side, and the default colour is
// black.
constexpr Insets kBlack;

class LineStylesTest : public testing::Test, protected platform::SurfacePicture
{
protected:
    Insets all(int style) const { return Insets(style, style, style, style); }

    // The visible parts of a level border, in one row.
    std::string row(int style, double from, double to)
    {
        surface.clear();
        GUITool::drawHBorder(surface, 0, from, to, style, 0);
        // Shows columns 0 to 11 of the top row, so anything further right would go unseen.
        return painted(12, 1).front();
    }
};

}  // namespace

TEST_F(LineStylesTest, WidthsAreWholePixels)
{
    // Hairlines are widened to a full pixel, and a double line counts its gap: 1 + 1 + 1 = 3. A
    // style that is no number has no width.
    const std::pair<double, int> widths[] = {{Constants::THIN_THIN_LINE, 1},
                                             {Constants::ULTRA_THIN_LINE, 1},
                                             {Constants::NO_BORDER, 0},
                                             {Constants::DOUBLE_LINE, 3},
                                             {Constants::LARGE_DASH, 1},
                                             {kNaN, 0},
                                             {-1, 16}};
    for (const auto& [style, width] : widths)
        EXPECT_EQ(GUITool::getLineWidth(style), width) << style;
}

TEST_F(LineStylesTest, DashesAreOnePixelShorterThanTheirGaps)
{
    EXPECT_EQ(row(Constants::DOT_LINE, 0, 10), "#..#..#..#..");
    EXPECT_EQ(row(Constants::DASH_LINE, 0, 5), "###.........");
    // The ends may come in either order, and the pattern starts at the smaller one: a dash in
    // columns 1 to 3, a gap of 4, then a dash from 8 that the end at 9 cuts to one pixel.
    EXPECT_EQ(row(Constants::DASH_LINE, 9, 1), ".###....#...");
    EXPECT_EQ(row(Constants::ARROW_LINE_1, 0, 10), "............");
}

TEST_F(LineStylesTest, BordersStandAroundTheirBox)
{
    // The right line lies at 1 + 4 = 5 and the bottom line at 1 + 3 = 4, so a box of 4 x 3 covers
    // 5 x 4 pixels.
    GUITool::drawBorders(surface, 1, 1, 4, 3, all(Constants::THIN_LINE), kBlack);
    EXPECT_EQ(painted(7, 6), (Rows{".......", ".#####.", ".#...#.", ".#...#.", ".#####.", "......."}));

    surface.clear();
    Insets colours;
    colours.top = 0xFF0000;
    // The bottom edge is at y = 5, and its three pixels lie around it in rows 4 to 6.
    GUITool::drawBorders(surface, 1, 1, 4, 4, Insets(Constants::MEDIUM_LINE, 0, Constants::THICK_LINE, 0),
                         colours);
    EXPECT_EQ(painted(7, 8),
              (Rows{".......", ".rrrr..", ".rrrr..", ".......", ".####..", ".####..", ".####..", "......."}));
}

TEST_F(LineStylesTest, InnerLinesOfADoubleBorderEndAtTheirNeighbours)
{
    // The outer lines run along the box and the inner ones two pixels further in, where they meet
    // in corners at columns 2 and 10.
    for (const int style : {Constants::DOUBLE_LINE, Constants::RAISED_3D, Constants::DOUBLE_3D_LOWERED}) {
        surface.clear();
        GUITool::drawBorders(surface, 0, 0, 12, 8, all(style), kBlack);
        EXPECT_EQ(painted(13, 9),
                  (Rows{"#############", "#...........#", "#.#########.#", "#.#.......#.#", "#.#.......#.#",
                        "#.#.......#.#", "#.#########.#", "#...........#", "#############"}))
            << style;
    }
    surface.clear();
    // A border drawn alone has no neighbours, so both of its lines have the full length.
    GUITool::drawHBorder(surface, 0, 0, 3, Constants::RAISED_3D, 0);
    EXPECT_EQ(painted(4, 4), (Rows{"###.", "....", "###.", "...."}));
}

TEST_F(LineStylesTest, WhatIsNoNumberIsNotDrawn)
{
    // Nothing is cleared between these calls, so the one check at the end covers them together.
    GUITool::drawBorders(surface, kNaN, 0, 4, 4, all(Constants::THIN_LINE), kBlack);
    GUITool::drawBorders(surface, 0, 0, 4, 4, {}, kBlack);
    GUITool::drawHBorder(surface, 0, 0, 4, kNaN, 0);
    GUITool::drawHBorder(surface, 0, 0, 4, Constants::THIN_LINE, kNaN);
    GUITool::drawLine(surface, 0, 0, kNaN, 4, Constants::DASH_LINE, 0);
    GUITool::drawLine(surface, 0, 0, HUGE_VAL, 4, Constants::DASH_LINE, 0);
    GUITool::drawRect(surface, 0, 0, HUGE_VAL, 4, 0, Constants::DASH_LINE, 0);
    GUITool::drawBackground(surface, 0, 0, 4, 4, kNaN);
    EXPECT_TRUE(surface.isEmpty());
}

TEST_F(LineStylesTest, StraightLinesAreSharpAndCentred)
{
    GUITool::drawLine(surface, 1, 2, 8, 2, Constants::THICK_LINE, 0);
    // Unlike a border, a line starts its pattern at its first point: from 9 leftwards, a dash in
    // columns 8 to 6, a gap of 4, then column 1.
    GUITool::drawLine(surface, 9, 5, 1, 5, Constants::DASH_LINE, 0xFF0000);
    // The two strands stand on either side of x = 9 and leave out a pixel at each end: rows 2 to 4
    // for a line from 1 to 6.
    GUITool::drawLine(surface, 9, 1, 9, 6, Constants::DOUBLE_LINE, 0xFF);
    EXPECT_EQ(painted(12, 7), (Rows{"............", ".#######....", ".#######b.b.", ".#######b.b.",
                                    "........b.b.", ".r....rrr...", "............"}));
}

TEST_F(LineStylesTest, LongDashedLinesGetLongerDashes)
{
    // The dashes are drawn in the surface's current line style, so it is set before each call.
    // From length 12 to 1000 the dash grows from 5 to 8 pixels, while the gap stays 2.
    surface.lineStyle({.snapped = true});
    GUITool::drawDashLine(surface, {0, 0}, {12, 0});
    EXPECT_EQ(painted(13, 1).front(), "#####..#####.");
    surface.clear();
    surface.lineStyle({.snapped = true});
    GUITool::drawDashLine(surface, {0, 0}, {1000, 0});
    EXPECT_EQ(painted(23, 1).front(), "########..########..###");
}

TEST_F(LineStylesTest, DashesGoOnAroundCorners)
{
    // Dots come every 3 pixels along the outline, clockwise from the top left. After 9 on the top
    // edge, the one at 12 is 2 down the right side, as the top takes 10. The one at 15 is 1 past
    // the next corner, in column 8 of the bottom.
    GUITool::drawRect(surface, 0, 0, 10, 4, 0, Constants::DOT_LINE, 0);
    EXPECT_EQ(painted(11, 5),
              (Rows{"#..#..#..#.", "...........", "..........#", "#..........", "..#..#..#.."}));
    surface.clear();
    GUITool::drawRect(surface, 0, 0, 10, 4, 0, Constants::DASH_LINE, 0);
    EXPECT_EQ(painted(11, 5),
              (Rows{"###....###.", "...........", "...........", "...........", "###....###."}));
}

TEST_F(LineStylesTest, ARectangleWithoutACornerSizeIsSquare)
{
    for (const int style : {Constants::THIN_LINE, Constants::DOT_LINE}) {
        surface.clear();
        GUITool::drawRect(surface, 0, 0, 10, 4, 0, style, 0);
        const Rows square = painted(11, 5);
        surface.clear();
        GUITool::drawRect(surface, 0, 0, 10, 4, kNaN, style, 0);
        EXPECT_EQ(painted(11, 5), square) << style;
    }
}

TEST_F(LineStylesTest, DashesKeepTheirWidthAfterACorner)
{
    GUITool::drawRect(surface, 2, 2, 31, 20, 10, Constants::STRONG_DOT_LINE, 0);
    const Rows rows = painted(40, 30);
    // Two empty rows would be equal as well, so the dark pixels are counted to prove that dots
    // were drawn.
    int dark = 0;
    for (int x = 8; x < 28; ++x) {
        EXPECT_EQ(rows[2][x], rows[3][x]) << x;
        EXPECT_EQ(rows[22][x], rows[23][x]) << x;
        dark += rows[22][x] == '#';
    }
    EXPECT_GT(dark, 5);
}

TEST_F(LineStylesTest, PointsOfAnEllipse)
{
    // The ellipse has its centre at 30, 20 and half axes of 20 and 10. The angle is that of the
    // ray from the centre, so at 45 degrees both distances are equal, about 8.94.
    const auto at = [](double angle) { return GUITool::getOvalPoint(10, 10, 40, 20, angle); };
    EXPECT_NEAR(at(0).x, 50, 1e-9);
    EXPECT_NEAR(at(0).y, 20, 1e-9);
    EXPECT_NEAR(at(std::numbers::pi / 2).x, 30, 1e-9);
    EXPECT_NEAR(at(std::numbers::pi / 2).y, 30, 1e-9);
    const Position diagonal = at(std::numbers::pi / 4);
    EXPECT_NEAR(diagonal.x - 30, diagonal.y - 20, 1e-9);
    EXPECT_NEAR(std::pow((diagonal.x - 30) / 20, 2) + std::pow((diagonal.y - 20) / 10, 2), 1, 1e-9);
}

TEST_F(LineStylesTest, AnglesRunClockwise)
{
    // The y axis points down, so straight down is a quarter turn.
    EXPECT_DOUBLE_EQ(GUITool::getAngle({0, 0}, {0, 5}), std::numbers::pi / 2);
    EXPECT_DOUBLE_EQ(GUITool::getAngle({0, 0}, {-5, 0}), std::numbers::pi);
    // Two equal points have no direction, and the result is fixed at three quarters of a turn.
    EXPECT_DOUBLE_EQ(GUITool::getAngle({3, 3}, {3, 3}), 1.5 * std::numbers::pi);
}

TEST_F(LineStylesTest, PathsAreScaledAndCutToHundredths)
{
    EXPECT_EQ(GUITool::scalePath(u"M 10 0 L 5 5", 1.5), u"M 15 0 L 7.5 7.5");
    // Digits past the hundredths are cut, not rounded: 0.29 * 100 is slightly below 29 in floating
    // point, which leaves 0.28. Letters and double spaces stay as they are.
    EXPECT_EQ(GUITool::scalePath(u"M  0.29 Z", 1), u"M  0.28 Z");
    EXPECT_EQ(GUITool::scalePath(u"9.2", 2), u"18.39");
}

TEST_F(LineStylesTest, FontsBecomeStylesAndStrikeTheirTextThrough)
{
    const Ref<platform::Component> text = make<platform::Component>();
    GUITool::setFont(*text, ZandleFont(u"Arial", 11, ZandleFont::BOLD | ZandleFont::STRIKETHROUGH, -1,
                                       Constants::THIN_LINE));
    EXPECT_EQ(text->styleText(u"fontWeight"), u"bold");
    EXPECT_EQ(text->styleNumber(u"fontSize"), 11);

    text->setActualSize(100, 20);
    text->setStyle(u"textAlign", u"right");
    GUITool::drawStrikeThrough(*text, 100, 40);
    // Right alignment moves the line for a text 40 wide to the right end of the 100, and it runs
    // near the middle of the height of 20.
    EXPECT_EQ(text->surface().bounds(), (platform::Rect{61, 9, 41, 1}));

    // A font without a strike line has to replace the earlier setting, or the old line would be
    // drawn again.
    GUITool::setFont(*text, ZandleFont(u"Arial", 11));
    text->surface().clear();
    GUITool::drawStrikeThrough(*text, 100, 40);
    EXPECT_TRUE(text->surface().isEmpty());
}
