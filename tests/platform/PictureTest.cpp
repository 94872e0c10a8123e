#include "platform/display/Bitmap.h"
#include "platform/display/Drawing.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QPainter>

using namespace platform;

namespace {

constexpr QRgb kRed = 0xFFFF0000;
constexpr QRgb kBlue = 0xFF0000FF;

// Red, with a blue frame of so many pixels.
QImage framed(int side, int frame)
{
    QImage image(side, side, QImage::Format_RGB32);
    image.fill(kBlue);
    QPainter(&image).fillRect(frame, frame, side - 2 * frame, side - 2 * frame, QColor::fromRgb(kRed));
    return image;
}

class PictureTest : public testing::Test
{
protected:
    QRgb at(int x, int y)
    {
        harness.settle();
        return harness.picture().pixel(x, y);
    }

    Harness harness{200, 200};
};

}  // namespace

TEST_F(PictureTest, NinePartsKeepTheCornersOfAnImage)
{
    const auto bitmap = make<Bitmap>(framed(40, 10));
    bitmap->setActualSize(100, 60);
    harness.application().addChild(bitmap);
    EXPECT_EQ(at(20, 30), kBlue);
    bitmap->setNineParts(Edges{10, 10, 10, 10});
    EXPECT_EQ(at(9, 30), kBlue);
    EXPECT_EQ(at(10, 30), kRed);
    EXPECT_EQ(at(89, 49), kRed);
    EXPECT_EQ(at(90, 49), kBlue);
    // Insets larger than the image: stretched whole.
    bitmap->setNineParts(Edges{30, 0, 20, 0});
    EXPECT_EQ(at(20, 30), kBlue);
    EXPECT_EQ(at(26, 30), kRed);
}

TEST_F(PictureTest, ABitmapTakesTheSizeOfItsImageUntilItGetsAnother)
{
    const auto bitmap = make<Bitmap>(framed(40, 10));
    bitmap->setImage(framed(20, 5));
    EXPECT_EQ(bitmap->width(), 20);
    bitmap->setWidth(50);
    bitmap->setImage(framed(30, 5));
    EXPECT_EQ(bitmap->width(), 50);
    EXPECT_TRUE(bitmap->hits({49, 10}));
}

TEST_F(PictureTest, DrawingsAreSharpAtTheSizeTheyHaveOnTheScreen)
{
    const auto drawing = make<Drawing>(
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10"><path d="M1 1h8v8h-8z"/></svg>)");
    ASSERT_TRUE(drawing->isValid());
    const auto view = make<DrawingView>(drawing, 0x0000FF);
    EXPECT_EQ(view->width(), 10);
    const auto group = make<Component>();
    group->setScale(10);
    group->addChild(view);
    harness.application().addChild(group);
    EXPECT_EQ(at(9, 50), 0xFFFFFFFF);
    EXPECT_EQ(at(10, 50), kBlue);
    EXPECT_EQ(at(89, 50), kBlue);
    EXPECT_EQ(at(90, 50), 0xFFFFFFFF);
    view->setTint(0xFF0000);
    EXPECT_EQ(at(50, 50), kRed);

    EXPECT_FALSE(Drawing::named(u":/missing.svg"));
    EXPECT_EQ(harness.traces().size(), 1u);
}
