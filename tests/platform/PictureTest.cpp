#include "platform/data/PictureDecoder.h"
#include "platform/data/PictureMemory.h"
#include "platform/display/AnimatedImage.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Drawing.h"
#include "platform/display/Picture.h"
#include "tests/support/Harness.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

#include <gtest/gtest.h>

#include <QPainter>

using namespace platform;

namespace {

constexpr QRgb kRed = 0xFFFF0000;
constexpr QRgb kBlue = 0xFF0000FF;

// A red picture with a blue frame of `frame` pixels.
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
    // Logs the events that an object sends.
    void follow(Object& object)
    {
        for (const Name type : {on::complete, on::failed, on::unreadable})
            object.listen(
                type, Handler(&object, u"log", [this](Event& event) {
                    log.push_back(event.type.text() + (event.data.isText() ? u" " + event.data.text() : u""));
                }));
    }
    QRgb at(int x, int y)
    {
        harness.settle();
        return harness.picture().pixel(x, y);
    }

    Harness harness{200, 200};
    std::vector<Text> log;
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
    // With insets larger than the image, it is stretched as a whole.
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

TEST_F(PictureTest, OnlyTheLatestSourceCompletes)
{
    test::RecordingServer server;
    server.prepare({.body = test::png(framed(10, 0)), .isHeld = true});
    server.prepare({.body = test::png(framed(20, 2))});
    server.prepare({.body = "no picture"});
    const Text address(server.address());

    const auto picture = make<Picture>();
    follow(*picture);
    picture->setVisible(false);
    harness.show(picture);
    picture->setSource(address + u"?1");
    ASSERT_TRUE(test::runUntil([&] { return server.count() == 1; }));
    picture->setSource(address + u"?2");
    ASSERT_TRUE(test::runUntil([&] { return !log.empty(); }));
    server.release(0);
    harness.settle();
    EXPECT_EQ(log, (std::vector<Text>{u"complete"}));
    EXPECT_EQ(picture->width(), 20);

    picture->setSource(address + u"?3");
    ASSERT_TRUE(test::runUntil([&] { return log.size() > 1; }));
    EXPECT_EQ(log.back(), u"failed " + address + u"?3");
    EXPECT_EQ(picture->contentSize(), (Size{20, 20}));

    picture->setBitmap(framed(5, 1));
    EXPECT_EQ(log.size(), 2u);
    picture->setSource(nullptr);
    EXPECT_FALSE(picture->content());
}

TEST_F(PictureTest, ContentFollowsTheSizeOfThePicture)
{
    const auto picture = make<Picture>();
    picture->setBitmap(framed(20, 2));
    picture->setWidth(40);
    harness.show(picture);
    harness.settle();
    EXPECT_EQ(picture->height(), 40);
    EXPECT_EQ(at(3, 20), kBlue);
    EXPECT_EQ(at(4, 20), kRed);

    picture->setHeight(20);
    harness.settle();
    EXPECT_EQ(picture->content()->width(), 20);
    picture->setKeepsRatio(false);
    harness.settle();
    EXPECT_EQ(picture->content()->width(), 40);
    picture->setScalesContent(false);
    harness.settle();
    EXPECT_EQ(picture->content()->width(), 20);
}

TEST_F(PictureTest, AnAnimationPlaysByTheClock)
{
    const auto animation = make<AnimatedImage>();
    follow(*animation);
    harness.application().addChild(animation);
    EXPECT_TRUE(animation->read(test::blinkingGif(1), {}));
    EXPECT_EQ(log, (std::vector<Text>{u"complete"}));
    EXPECT_EQ(animation->frameCount(), 2);
    EXPECT_EQ(animation->width(), 2);
    EXPECT_EQ(at(1, 0), kRed);
    // One frame passes after the first picture.
    harness.step(10);
    EXPECT_EQ(animation->currentFrame(), 1);
    harness.step(40);
    EXPECT_EQ(animation->currentFrame(), 2);
    EXPECT_EQ(animation->delay(), 100);
    EXPECT_EQ(at(1, 0), kBlue);

    // The animation rests while it can't be seen.
    animation->setVisible(false);
    harness.step(100);
    EXPECT_EQ(animation->currentFrame(), 1);
    harness.settle();
    harness.picture();
    harness.step(1000);
    EXPECT_EQ(animation->currentFrame(), 1);
    animation->setVisible(true);
    EXPECT_EQ(at(1, 0), kRed);
    harness.step(50);

    // That was the second run, and the animation ends with its last frame.
    EXPECT_EQ(at(1, 0), kBlue);
    harness.step(1000);
    EXPECT_EQ(animation->currentFrame(), 2);
    EXPECT_FALSE(animation->isPlaying());

    animation->restart();
    animation->stop();
    harness.step(1000);
    EXPECT_EQ(animation->currentFrame(), 1);

    EXPECT_FALSE(animation->read("GIF89a, hardly", {}));
    EXPECT_EQ(log.back(), u"unreadable");
    EXPECT_EQ(animation->frameCount(), 0);
}

TEST_F(PictureTest, AnAnimationThatHasNoRoomBesideOtherPicturesStandsStill)
{
    const qsizetype before = PictureMemory::allowance();
    const auto animation = make<AnimatedImage>();
    const QByteArray gif = test::blinkingGif(1);
    {
        const PictureMemory others(8 * before - 8 * 64);
        EXPECT_TRUE(animation->read(gif, decodePicture(gif)));
        EXPECT_EQ(animation->frameCount(), 1);
        EXPECT_FALSE(animation->isPlaying());
    }
    EXPECT_TRUE(animation->read(gif, {}));
    EXPECT_EQ(animation->frameCount(), 2);
    EXPECT_LT(PictureMemory::allowance(), before);
    animation->release();
    EXPECT_EQ(PictureMemory::allowance(), before);
}
