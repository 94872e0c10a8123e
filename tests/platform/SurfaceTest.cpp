#include "tests/support/SurfacePicture.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

class SurfaceTest : public testing::Test, protected SurfacePicture
{};

}  // namespace

TEST_F(SurfaceTest, SnappedLinesCoverWholePixelsAfterEveryScale)
{
    surface.lineStyle({.width = 0.25, .snapped = true});
    surface.moveTo(1, 1);
    surface.lineTo(4, 1);
    surface.lineStyle({.width = 2, .colour = 0xFF0000, .snapped = true});
    surface.moveTo(1, 3);
    surface.lineTo(4, 3);
    surface.lineTo(kNaN, 9);
    surface.lineTo(0, 0);
    EXPECT_EQ(painted(6, 6), (Rows{"......", ".###..", "......", ".rrr..", ".rrr..", "......"}));
    // At half the size, and at a fraction of a pixel, it still paints one full pixel.
    EXPECT_EQ(painted(4, 4, Matrix(0.5, 0, 0, 0.5, 0.4, 0.4)), (Rows{"....", ".#..", ".r..", "...."}));
}

TEST_F(SurfaceTest, CornersOfSnappedOutlinesArePaintedOnce)
{
    // Half transparent, so that a pixel painted twice would be darker.
    surface.lineStyle({.alpha = 0.5, .snapped = true});
    surface.rect(1, 1, 3, 2);
    const QImage image = paintedImage(6, 5);
    const QRgb grey = image.pixel(2, 1);
    EXPECT_NE(grey, qRgb(255, 255, 255));
    for (int y = 0; y < 5; ++y) {
        for (int x = 0; x < 6; ++x) {
            const bool isOnOutline =
                x >= 1 && x <= 4 && y >= 1 && y <= 3 && (x == 1 || x == 4 || y == 1 || y == 3);
            EXPECT_EQ(image.pixel(x, y), isOnOutline ? grey : qRgb(255, 255, 255)) << x << "," << y;
        }
    }
}

TEST_F(SurfaceTest, NeighbouringFillsMeetAtEveryScale)
{
    for (int i = 0; i < 10; ++i) {
        surface.fill(i % 2 ? 0xFF0000 : 0x0000FF, 0.5);
        surface.rect(i * 7, 0, 7, 4);
        surface.endFill();
    }
    for (const double scale : {0.3, 1.1, 1.37, 2.0}) {
        const QImage image = paintedImage(int(70 * scale), 1, Matrix::fromScale(scale, scale));
        for (int x = 0; x < image.width(); ++x)
            EXPECT_TRUE(image.pixel(x, 0) == qRgb(255, 127, 127) || image.pixel(x, 0) == qRgb(127, 127, 255))
                << scale << " at " << x;
    }
}

TEST_F(SurfaceTest, AnOutlineWithinAnotherIsAHole)
{
    surface.fill(0);
    surface.rect(0, 0, 5, 5);
    surface.rect(1, 1, 3, 3);
    surface.endFill();
    // An open outline is closed by its fill.
    surface.fill(0xFF0000);
    surface.moveTo(6, 0);
    surface.lineTo(9, 0);
    surface.lineTo(9, 3);
    surface.lineTo(6, 3);
    surface.endFill();
    EXPECT_EQ(painted(9, 5), (Rows{"#####.rrr", "#...#.rrr", "#...#.rrr", "#...#....", "#####...."}));
    EXPECT_TRUE(surface.hits({0, 0}));
    EXPECT_FALSE(surface.hits({2, 2}));
}

TEST_F(SurfaceTest, PathTextsDrawAsTheirStrokes)
{
    surface.fill(0);
    surface.path(u"M1,1h3v2H1Z m4 0 l2 0 0,2 -2 0z X ignored");
    surface.endFill();
    EXPECT_EQ(painted(8, 4), (Rows{"........", ".###.##.", ".###.##.", "........"}));
    surface.clear();
    surface.fill(0);
    surface.path(u"M0 0 Q 10 0 10 10 L0 10Z");
    EXPECT_TRUE(surface.hits({7, 4}));
    EXPECT_FALSE(surface.hits({9, 1}));
}

TEST_F(SurfaceTest, HitsGoByGeometryAtAnyAlpha)
{
    surface.fill(0xFFFFFF, 0);
    surface.rect(-30, 0, 130, 20);
    surface.endFill();
    EXPECT_TRUE(surface.hits({-25, 10}));
    EXPECT_FALSE(surface.hits({-35, 10}));
    EXPECT_EQ(painted(2, 1), (Rows{".."}));

    surface.clear();
    EXPECT_FALSE(surface.hits({10, 10}));
    surface.lineStyle({.width = 3, .alpha = 0});
    surface.moveTo(0, 0);
    surface.lineTo(10, 10);
    EXPECT_TRUE(surface.hits({5, 6}));
    EXPECT_FALSE(surface.hits({5, 8}));
}

TEST_F(SurfaceTest, WhatHasNoNumberDrawsNothing)
{
    surface.lineStyle({});
    surface.fill(0);
    surface.rect(kNaN, 0, 5, 5);
    surface.rect(0, 0, 0, 0);
    surface.ellipse(0, 0, HUGE_VAL, 5);
    surface.roundRect(0, 0, 5, 5, kNaN, 1);
    surface.curveTo(1, kNaN, 5, 5);
    surface.path(u"M");
    surface.endFill();
    EXPECT_EQ(painted(3, 1), (Rows{"..."}));
}

TEST_F(SurfaceTest, GradientsRunAcrossTheBoxOfTheirOutline)
{
    surface.fillGradient({{0, 0x000000}, {1, 0xFFFFFF}}, 90);
    surface.rect(0, 0, 4, 100);
    surface.endFill();
    surface.fillRadial({{0, 0x000000}, {1, 0xFFFFFF}});
    surface.rect(10, 0, 100, 50);
    surface.endFill();
    const QImage image = paintedImage(110, 100);
    EXPECT_LT(qRed(image.pixel(2, 1)), 10);
    EXPECT_NEAR(qRed(image.pixel(2, 50)), 128, 4);
    EXPECT_GT(qRed(image.pixel(2, 98)), 245);
    EXPECT_LT(qRed(image.pixel(60, 25)), 10);
    EXPECT_NEAR(qRed(image.pixel(85, 25)), qRed(image.pixel(60, 37)), 8);
}

TEST_F(SurfaceTest, BitmapsRepeatFromTheirOffset)
{
    QImage tile(2, 1, QImage::Format_RGB32);
    tile.setPixel(0, 0, 0xFFFF0000);
    tile.setPixel(1, 0, 0xFF0000FF);
    surface.fillBitmap(tile, {1, 0});
    surface.rect(0, 0, 5, 2);
    surface.endFill();
    EXPECT_EQ(painted(6, 2), (Rows{"brbrb.", "brbrb."}));
}
