/*
 * Checks how pictures and GIF animations are addressed, loaded, laid out and played, and how an
 * icon takes taps and long presses. Layout tests hand a bitmap to the image and read single pixels
 * back from the rendered stage. Loading tests prepare an answer on a local server, set the source
 * and wait for the image to report completion or for a trace. Time moves when a test steps the
 * harness, so frames and tips come at exact moments.
 */
#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/image/GIFImage.h"
#include "fl/widget/image/Image2.h"
#include "fl/widget/image/ImageManager.h"
#include "platform/text/TextField.h"
#include "tests/support/Harness.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

#include <gtest/gtest.h>

#include <QPainter>

using namespace fl;

namespace on = platform::on;
using platform::Rect;

namespace {

constexpr QRgb kRed = 0xFFFF0000;
constexpr QRgb kBlue = 0xFF0000FF;

// A red picture of 40 x 40 pixels with a blue frame of 10.
QImage framed()
{
    QImage image(40, 40, QImage::Format_RGB32);
    image.fill(kBlue);
    QPainter(&image).fillRect(10, 10, 20, 20, QColor::fromRgb(kRed));
    return image;
}

// An animation of 2 x 1 pixels: red for 50 ms, then blue.
QByteArray blinking()
{
    // The explicit lengths are needed because the data holds zero bytes, at which a QByteArray
    // built from a plain C string would end.
    const auto frame = [](const char* pixels) {
        return QByteArray("\x21\xF9\x04\0\x05\0\0\0\x2C\0\0\0\0\x02\0\x01\0\0\x02\x02", 20) + pixels +
               QByteArray("\0", 1);
    };
    return QByteArray("GIF89a\x02\0\x01\0\x80\0\0\xFF\0\0\0\0\xFF", 19) + frame("\x04\x0A") +
           frame("\x4C\x0A") + "\x3B";
}

class ImagesTest : public testing::Test
{
protected:
    ImagesTest()
    {
        image->listen(on::complete, Handler(image.get(), u"count", [this] { ++completed; }));
        harness.show(image);
    }
    void load(const Text& name, const QByteArray& bytes)
    {
        server.prepare({.body = bytes});
        // The count is taken before the request, so that a second load in the same test waits for
        // its own completion and not for an earlier one.
        const int before = completed;
        image->setSource(Text(server.address()) + u"?op=getImage&imageName=" + name + u"&timestamp=1");
        // A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(test::runUntil([&] { return completed > before; }));
    }
    QRgb at(int x, int y)
    {
        harness.settle();
        return harness.picture().pixel(x, y);
    }

    platform::Harness harness{400, 300};
    test::RecordingServer server;
    const Ref<GIFImage> image = make<GIFImage>();
    int completed = 0;
};

}  // namespace

TEST_F(ImagesTest, TheAddressOfAnImageNamesAllThatTheServerNeeds)
{
    ContextManager::setUri(u"http://h/s");
    const Text base = u"http://h/s?op=viewsheetweb&operation=getImage&vid=Sales 1&imageName=";
    const Text logo = Text(QStringLiteral("my logo/é&1.gif"));
    // The object's name gives two parts of the address: "VS1.Image1" yields the path VS1. In the
    // image name, slash, é and ampersand become their hex codes in brackets, while the space
    // stays.
    const Text url = ImageManager::getImageURL(u"VS1.Image1", logo, u"Sales 1", u"Image1", 120, 80.5);
    EXPECT_EQ(url, base + u"my logo[2f][e9][26]1.gif&aid=Image1&width=120&height=80.5&absolutePath=VS1");
    EXPECT_TRUE(GIFImage::isGif(url));
    // Nothing stands before the dot, so the path is left out. A width of 0 drops both sizes, even
    // though the height is 10.
    EXPECT_EQ(ImageManager::getImageURL(u".Image1", u"a", u"Sales 1", u"Image1", 0, 10),
              base + u"a&aid=Image1");
    for (const Text& none : {Text(), Text(u"")})
        EXPECT_FALSE(ImageManager::getImageURL(u"Image1", none, u"Sales 1", u"Image1"));
    // The address is static state and would otherwise outlast this test.
    ContextManager::setUri({});

    for (const Text& gif : {Text(u"http://h?a&imageName=Logo.GIF&x=1"), Text(u"http://h/a.gif")})
        EXPECT_TRUE(GIFImage::isGif(gif)) << gif.utf8();
    // The imageName parameter decides when there is one: logo.png is no GIF although the address
    // ends in .gif. A bare "gif" without a dot doesn't count either.
    for (const Text& other : {Text(u"http://h?a&imageName=logo.png&x=1.gif"), Text(u"gif"), Text()})
        EXPECT_FALSE(GIFImage::isGif(other)) << other.utf8();
}

TEST_F(ImagesTest, AnUnscaledImageStandsWhereItsAlignmentSays)
{
    using Constants = ZandleConstants;
    image->setBitmap(framed());
    // The picture is 40 x 40. In the first case, centre wins over right: x = 5 + (101 - 40) / 2 =
    // 35.5, and the bottom gives y = 5 + 60 - 40 = 25. In the last case, centring gives x = 1 - 10
    // = -9, which falls back to 1, but y = 30 - 10 = 20, which stands.
    const struct
    {
        Rect box;
        int alignment;
        platform::Point place;
    } cases[] = {
        {{5, 5, 101, 60}, Constants::H_CENTER | Constants::H_RIGHT | Constants::V_BOTTOM, {35.5, 25}},
        {{5, 5, 100, 60}, Constants::H_RIGHT | Constants::V_CENTER, {65, 15}},
        {{5, 5, 100, 60}, Constants::H_LEFT, {5, 5}},
        // The image is larger than the object: where centring would lead off the object, the image starts at
        // the box.
        {{1, 30, 20, 20}, Constants::H_CENTER | Constants::V_CENTER, {1, 20}},
    };
    for (const auto& c : cases) {
        ImageManager::layoutImage(*image, c.box, {.alignment = c.alignment});
        EXPECT_EQ(image->bounds(), (Rect{c.place.x, c.place.y, c.box.width, c.box.height}));
    }
    // The last box is 20 x 20, yet the far corner of the picture is painted: an unscaled bitmap
    // isn't cut to its box.
    EXPECT_EQ(at(1 + 39, 20 + 39), kBlue);
}

TEST_F(ImagesTest, AScaledImageFillsItsBox)
{
    const Rect box{0, 0, 100, 60};
    image->setBitmap(framed());
    image->setKeepsRatio(false);
    // The corners keep their size, and a second layout starts from the picture itself.
    for (const Rect& size : {Rect{0, 0, 300, 200}, box})
        ImageManager::layoutImage(*image, size, {.scale = true, .scale9 = Insets(10, 10, 10, 10)});
    // With corners kept at 10, red covers x from 10 to 89 and y from 10 to 49.
    EXPECT_EQ(at(9, 9), kBlue);
    EXPECT_EQ(at(10, 10), kRed);
    EXPECT_EQ(at(89, 49), kRed);
    EXPECT_EQ(at(95, 55), kBlue);

    // With insets that don't fit, the picture is stretched as a whole.
    ImageManager::layoutImage(*image, box, {.scale = true, .scale9 = Insets(0, 25, 0, 20)});
    // Left and right insets add up to 45, more than the picture's 40. Stretching by 100 / 40 = 2.5
    // moves the edge of the frame from 10 to 25.
    EXPECT_EQ(at(24, 30), kBlue);
    EXPECT_EQ(at(26, 30), kRed);

    image->setKeepsRatio(true);
    ImageManager::layoutImage(*image, box,
                              {.scale = true, .fixedRatio = true, .scale9 = Insets(10, 10, 10, 10)});
    // The ratio allows a factor of 60 / 40 = 1.5, so the picture is 60 wide and its frame 15. The
    // insets have no effect here, or x = 14 would be red.
    EXPECT_EQ(at(14, 30), kBlue);
    EXPECT_EQ(at(16, 30), kRed);
    EXPECT_EQ(at(59, 30), kBlue);
    EXPECT_EQ(at(61, 30), 0xFFFFFFFF);
    // A bitmap that is set directly reports no completion.
    EXPECT_EQ(completed, 0);
}

TEST_F(ImagesTest, AnAnimationPlaysAndFitsWhateverSizeTheImageTakes)
{
    load(u"a.gif", blinking());
    EXPECT_FALSE(image->gifPlayer());
    EXPECT_FALSE(ImageManager::needRelayout(image.get()));

    // When the same address is loaded once more, the animation plays.
    image->setAnimateGIF(true);
    load(u"a.gif", blinking());
    ASSERT_TRUE(image->gifPlayer());
    EXPECT_EQ(ImageManager::getContentSize(*image), Dimension(2, 1));
    ImageManager::layoutImage(*image, {0, 0, 100, 100}, {.scale = true, .fixedRatio = true, .animate = true});
    // 2 x 1 pixels in a box of 100 x 100 grow by 50 to 100 x 50, which leaves the lower half
    // white.
    EXPECT_EQ(at(99, 49), kRed);
    EXPECT_EQ(at(50, 51), 0xFFFFFFFF);
    harness.step(50);
    EXPECT_EQ(at(99, 49), kBlue);

    image->setExplicitSize(200, 200);
    EXPECT_TRUE(ImageManager::needRelayout(image.get()));
    // Reading a pixel settles the stage first, and that does the pending layout. The next check
    // relies on it.
    EXPECT_EQ(at(199, 99), kBlue);
    EXPECT_FALSE(ImageManager::needRelayout(image.get()));

    // An animation that isn't scaled is cut to its box.
    ImageManager::layoutImage(*image, {0, 0, 1, 1}, {.animate = true});
    EXPECT_EQ(at(0, 0), kBlue);
    EXPECT_EQ(at(1, 0), 0xFFFFFFFF);

    image->dispose();
    EXPECT_FALSE(image->content());
    EXPECT_EQ(completed, 2);
}

TEST_F(ImagesTest, WhatIsNoAnimationIsTraced)
{
    image->setAnimateGIF(true);
    server.prepare({.body = test::png(framed())});
    // The helper for loading can't serve here: it waits for a completion, and this answer brings a
    // trace instead.
    image->setSource(Text(server.address()) + u"?op=getImage&imageName=a.gif");
    ASSERT_TRUE(test::runUntil([&] { return !harness.traces().empty(); }));
    EXPECT_EQ(harness.traces().front(), u"Parse the gif image data error.");
    EXPECT_EQ(completed, 0);
}

TEST_F(ImagesTest, AnIconAnswersBesideItselfAndShowsItsTipUnderALongPress)
{
    const Ref<UIComponent2> cell = make<UIComponent2>();
    cell->setExplicitSize(200, 100);
    const Ref<Image2> icon = make<Image2>();
    icon->setExplicitSize(10, 10);
    icon->move(100, 50);
    // The area reaches 25 to the left and 15 up and down, but not to the right: x from 75 to 110.
    // A tap at 80, 40 hits, and one at 110, 55 just misses.
    icon->setHitMargin(15, 25, 15, 0);
    icon->setToolTip(u"Drill down");
    cell->addChild(icon);
    harness.show(cell);
    int taps = 0;
    icon->listen(on::tap, Handler(icon.get(), u"t", [&] { ++taps; }));

    harness.tap(80, 40);
    EXPECT_TRUE(icon->isMouseInHitArea());
    harness.tap(110, 55);
    EXPECT_FALSE(icon->isMouseInHitArea());
    EXPECT_EQ(taps, 1);

    harness.press(105, 55);
    harness.step(1000);
    harness.release();
    auto* tip = harness.find<ToolTip2>();
    ASSERT_TRUE(tip);
    EXPECT_EQ(tip->text(), u"Drill down");
    // The tip becomes a child of the icon's parent, with its right edge at the finger.
    EXPECT_EQ(tip->parent(), cell.get());
    EXPECT_EQ(tip->x() + tip->width(), 105);
    harness.press(10, 10);
    EXPECT_FALSE(tip->isVisible());
}
