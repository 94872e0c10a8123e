#include "fl/util/Geometry.h"
#include "fl/util/ZandleFont.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(ZandleFontTest, WritesAndReadsItsText)
{
    struct Case
    {
        Text read;
        ZandleFont font;
        Text written;
    };
    using F = ZandleFont;
    const Case cases[] = {
        {u"SansSerif-BOLDITALIC-10", F(u"SansSerif", 10, F::BOLD | F::ITALIC), u"SansSerif-BOLDITALIC-10"},
        {u"Sans/Serif-UNDERLINE-12-1-0", F(u"Sans-Serif", 12, F::UNDERLINE, 1, 0),
         u"Sans/Serif-UNDERLINE-12-1-0"},
        {u"Arial-SHADOW-11--1--1", F(u"Arial", 11, F::SHADOW, -1, -1), u"Arial-SHADOW-11--1--1"},
        // Order and unknown words don't matter, nor what follows the size of a plain font.
        {u"Arial-xITALICyBOLD-11-7-7", F(u"Arial", 11, F::BOLD | F::ITALIC), u"Arial-BOLDITALIC-11"},
        {u"Arial-SMALLCAPS-11-1-1", F(u"Arial", 11, F::SMALLCAPS, 1, 1), u"Arial-SMALLCAPS-11-1-1"},
        {u"Arial-SMALLCAPSALLCAPS-11-1-1", F(u"Arial", 11, F::SMALLCAPS | F::ALLCAPS, 1, 1),
         u"Arial-SMALLCAPSALLCAPS-11-1-1"},
        {u"Arial-ALLCAPS-11", F(u"Arial", 11, F::ALLCAPS, 0, 0), u"Arial-ALLCAPS-11-0-0"},
        {u"Arial-PLAIN-10.5", F(u"Arial", 10), u"Arial-PLAIN-10"},
        {u"Arial-PLAIN--1", F(u"Arial", -1), u"Arial-PLAIN--1"},
        {u"Arial", F(u"Arial"), u"Arial-PLAIN-NaN"},
    };
    for (const Case& c : cases) {
        const std::optional<ZandleFont> font = ZandleFont::parseString(c.read);
        ASSERT_TRUE(font);
        EXPECT_EQ(*font, c.font) << c.read.utf8();
        EXPECT_EQ(font->toString(), c.written) << c.read.utf8();
    }
    EXPECT_FALSE(ZandleFont::parseString({}));
    EXPECT_EQ(ZandleFont(u"Arial", 10.5).toString(), u"Arial-PLAIN-10.5");
}

TEST(ZandleFontTest, LineStylesCountOnlyWithAnExtendedStyle)
{
    EXPECT_EQ(ZandleFont(u"A", 1, ZandleFont::BOLD, 1, 1), ZandleFont(u"A", 1, ZandleFont::BOLD));
    EXPECT_FALSE(ZandleFont(u"A", 1, ZandleFont::SHADOW, 1, 1) == ZandleFont(u"A", 1, ZandleFont::SHADOW));
}

TEST(GeometryTest, ReadsWhatIsThere)
{
    EXPECT_EQ(Dimension::parse(u"8.5x11"), Dimension(8.5, 11));
    EXPECT_EQ(Dimension::parse(u"NaNx3x4"), Dimension(kNaN, 3));
    EXPECT_EQ(Dimension::parse(u"7"), Dimension(7, kNaN));
    EXPECT_EQ(Position::parse(u"1.5,-2"), Position(1.5, -2));
    EXPECT_EQ(Position::parse(Position(3, 4).toString()), Position(kNaN, 4));
    EXPECT_EQ(Insets::parse(u"1,,3.9"), Insets(1, 0, 3, 0));
    EXPECT_EQ(Insets(kNaN, 1.9, -1.9, 4097), Insets(0, 1, -1, 4097));
    EXPECT_EQ(Dimension(kNaN, 11).toString(), u"NaNx11");
    EXPECT_EQ(Insets(1, 2, 3, 4).toString(), u"Insets[1,2,3,4]");
}
