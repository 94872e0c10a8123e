#include "platform/display/Filter.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

QImage square(int size, int from, int to, QRgb colour)
{
    QImage image(size, size, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    for (int y = from; y < to; ++y) {
        for (int x = from; x < to; ++x)
            image.setPixel(x, y, colour);
    }
    return image;
}

int alphaSum(const QImage& image)
{
    int sum = 0;
    for (int y = 0; y < image.height(); ++y) {
        for (int x = 0; x < image.width(); ++x)
            sum += qAlpha(image.pixel(x, y));
    }
    return sum;
}

}  // namespace

TEST(FilterTest, GreyKeepsTheBrightnessOfAColour)
{
    QImage image(1, 1, QImage::Format_ARGB32);
    image.setPixel(0, 0, qRgba(200, 100, 50, 255));
    applyTo(image, ColourMatrix::grey());
    const QRgb pixel = image.convertToFormat(QImage::Format_ARGB32).pixel(0, 0);
    const double grey = 0.3086 * 200 + 0.6094 * 100 + 0.082 * 50;
    EXPECT_NEAR(qRed(pixel), grey, 1);
    EXPECT_EQ(qRed(pixel), qBlue(pixel));
    EXPECT_NEAR(qAlpha(pixel), 255 * 0.7, 1);
}

TEST(FilterTest, ABlurSpreadsEvenlyAndLosesNothing)
{
    for (const double size : {1.0, 2.0, 5.0, 7.5}) {
        QImage image = square(41, 20, 21, 0xFFFFFFFF);
        applyTo(image, Blur{.x = size, .y = 0, .passes = 1});
        EXPECT_NEAR(alphaSum(image), 255, size) << size;
        for (int away = 1; away < 10; ++away)
            EXPECT_EQ(image.pixel(20 - away, 20), image.pixel(20 + away, 20)) << size;
        EXPECT_GT(qAlpha(image.pixel(21, 20)), 0);
        EXPECT_EQ(qAlpha(image.pixel(21 + int(reach(Blur{.x = size, .y = 0})), 20)), 0) << size;
        EXPECT_EQ(qAlpha(image.pixel(20, 21)), 0);
    }
    // The inside of a picture stays as it was.
    QImage full = square(30, 0, 30, 0xFF204080);
    applyTo(full, Blur{.x = 4, .y = 4, .passes = 3});
    EXPECT_EQ(full.pixel(15, 15), 0xFF204080);
}

TEST(FilterTest, AShadowLiesBelowAtItsAngle)
{
    QImage image = square(30, 5, 15, 0xFFFF0000);
    applyTo(image,
            DropShadow{.distance = 6, .angle = 90, .colour = 0x0000FF, .alpha = 0.5, .blurX = 0, .blurY = 0});
    EXPECT_EQ(image.pixel(10, 14), 0xFFFF0000);
    EXPECT_EQ(image.pixel(10, 18), qPremultiply(qRgba(0, 0, 255, 128)));
    EXPECT_EQ(qAlpha(image.pixel(18, 10)), 0);
}

TEST(FilterTest, ABevelLightsOneEdgeInsideThePicture)
{
    QImage image = square(40, 10, 30, 0xFF808080);
    applyTo(image, Bevel{.distance = 2, .blurX = 2, .blurY = 2});
    EXPECT_GT(qRed(image.pixel(10, 10)), 0x90);
    EXPECT_LT(qRed(image.pixel(29, 29)), 0x70);
    EXPECT_EQ(qRed(image.pixel(20, 20)), 0x80);
    EXPECT_EQ(qAlpha(image.pixel(9, 9)), 0);
}
