/*
 * Builds small scenes on a stage of its own, has the renderer paint them and reads single pixels
 * back. Changes to objects only mark damage; the picture is brought up to date by paint, which
 * returns the region it has painted, so a test must call it before it looks at a pixel. The last
 * tests compare snapshot, which paints an object into an image of its own, with the picture on the
 * stage.
 */
#include "platform/display/Bitmap.h"
#include "platform/display/Canvas.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

constexpr QRgb kWhite = 0xFFFFFFFF;
constexpr QRgb kRed = 0xFFFF0000;
constexpr QRgb kBlue = 0xFF0000FF;

// Shows a bitmap at its own size, and notes how often and in how much room it is painted.
class Slide : public DisplayObject
{
    CLASS_NAME(Slide, DisplayObject, "quorvane.test.Slide")
public:
    explicit Slide(QImage image = {}) : image(std::move(image)) {}
    void paintContent(Canvas& canvas) override
    {
        ++paintings;
        // Kept from the latest painting only, so it tells about the stage or a snapshot, whichever
        // came last.
        room = canvas.clip().size();
        canvas.painter().drawImage(0, 0, image);
    }
    Rect contentBounds() const override { return {0, 0, double(image.width()), double(image.height())}; }

    QImage image;
    int paintings = 0;
    QSize room;
};

class RendererTest : public testing::Test
{
protected:
    RendererTest() { stage->resize(100, 80); }

    Ref<Component> group(double x, double y, Component& parent)
    {
        const auto component = make<Component>();
        component->move(x, y);
        parent.addChild(component);
        return component;
    }
    Ref<DisplayObject> box(const Rect& rect, std::uint32_t colour, Component& parent, double alpha = 1)
    {
        const auto shape = make<DisplayObject>();
        // The shape is drawn from its own origin and then moved, so a later move or setX shifts
        // the whole rectangle.
        shape->move(rect.x, rect.y);
        shape->surface().fill(colour, alpha);
        shape->surface().rect(0, 0, rect.width, rect.height);
        shape->surface().endFill();
        parent.addChild(shape);
        return shape;
    }
    QRegion paint() { return stage->renderer().paint(); }
    QRgb at(int x, int y) const { return stage->renderer().picture().pixel(x, y); }

    // Must stay before root, which is taken from it during initialization.
    const Ref<Stage> stage = make<Stage>();
    Component& root = stage->application();
};

}  // namespace

TEST_F(RendererTest, OnlyWhatAChangeTouchedIsPaintedAgain)
{
    const auto left = box({2, 2, 10, 10}, 0xFF0000, root);
    const auto right = box({80, 60, 10, 10}, 0x0000FF, root);
    const auto slide = make<Slide>(QImage(5, 5, QImage::Format_RGB32));
    slide->move(50, 30);
    root.addChild(slide);
    EXPECT_EQ(paint().boundingRect(), QRect(0, 0, 100, 80));
    EXPECT_EQ(slide->paintings, 1);
    EXPECT_FALSE(stage->renderer().isDamaged());
    // Nothing has changed since, so there is nothing to paint.
    EXPECT_TRUE(paint().isEmpty());

    left->setX(5);
    right->setVisible(false);
    const QRegion changed = paint();
    // The box has moved from 2..11 to 5..14, and both its old and its new place need painting,
    // which makes 13 columns.
    EXPECT_TRUE(changed.contains(QRect(2, 2, 13, 10)));
    EXPECT_TRUE(changed.contains(QRect(80, 60, 10, 10)));
    // The old and the new place overlap and come as one rectangle, with a second one for the
    // hidden box.
    EXPECT_LT(changed.rectCount(), 3);
    EXPECT_FALSE(changed.contains(QPoint(50, 30)));
    EXPECT_EQ(slide->paintings, 1);
    EXPECT_EQ(at(3, 3), kWhite);
    EXPECT_EQ(at(14, 3), kRed);
    EXPECT_EQ(at(85, 65), kWhite);

    // A removed object can't be asked for its place any more, so the renderer has to know where it
    // was last painted.
    root.removeChild(left.get());
    paint();
    EXPECT_EQ(at(14, 3), kWhite);
}

TEST_F(RendererTest, ALargeGroundLiesUnderAllThatComesAfterIt)
{
    stage->resize(300, 300);
    box({0, 0, 300, 280}, 0x0000FF, root);
    // Each of these is painted in another way, and further down than all before it.
    box({10, 10, 10, 10}, 0xFF0000, root);
    const auto slide = make<Slide>(QImage(10, 10, QImage::Format_RGB32));
    slide->image.fill(kRed);
    slide->move(10, 50);
    root.addChild(slide);
    // An opacity just below one takes another way of painting, but is too close to one to change
    // the colour.
    box({10, 90, 10, 10}, 0xFF0000, root)->setOpacity(0.999);
    box({50, 60, 220, 200}, 0xFF0000, root);
    paint();
    // These are the last rows of the three small objects. The row after each must show the blue
    // ground again.
    for (const int lastRow : {19, 59, 99}) {
        EXPECT_EQ(at(15, lastRow), kRed) << lastRow;
        EXPECT_EQ(at(15, lastRow + 1), 0xFF0000FF) << lastRow;
    }
    EXPECT_EQ(at(100, 259), kRed);
    EXPECT_EQ(at(100, 279), 0xFF0000FF);
    EXPECT_EQ(at(100, 280), kWhite);
}

TEST_F(RendererTest, WhatMovesInsideAMovedGroupIsFound)
{
    const auto outer = group(10, 10, root);
    const auto inner = group(5, 5, *outer);
    const auto shape = box({0, 0, 4, 4}, 0xFF0000, *inner);
    paint();
    EXPECT_EQ(at(15, 15), kRed);

    outer->setVisible(false);
    paint();
    EXPECT_EQ(at(15, 15), kWhite);
    // A move inside a hidden group damages nothing. The new place has to be found when the group
    // is shown again.
    shape->move(10, 0);
    EXPECT_TRUE(paint().isEmpty());
    outer->setVisible(true);
    paint();
    EXPECT_EQ(at(15, 15), kWhite);
    EXPECT_EQ(at(25, 15), kRed);

    // Now the group is visible, and the move alone must clear the old place at 10 + 5 + 10 = 25.
    shape->move(20, 0);
    paint();
    EXPECT_EQ(at(25, 15), kWhite);
    EXPECT_EQ(at(35, 15), kRed);
}

TEST_F(RendererTest, PicturesAtAComposedScaleOfOneStayAsTheyAre)
{
    QImage picture(30, 30, QImage::Format_RGB32);
    for (int y = 0; y < 30; ++y) {
        // Neighbouring pixels differ, so any smoothing or shift would show in the comparison.
        for (int x = 0; x < 30; ++x)
            picture.setPixel(x, y, qRgb(x * 8, y * 8, (x * y) % 256));
    }
    const auto outer = group(4, 6, root);
    outer->setScale(2);
    const auto inner = group(3, 0, *outer);
    // 2 x 0.5 makes a scale of one, and the picture starts at 4 + 2 x 3 = 10.
    inner->setScale(0.5);
    const auto bitmap = make<Bitmap>(picture);
    inner->addChild(bitmap);
    paint();
    EXPECT_EQ(stage->renderer().picture().copy(10, 6, 30, 30), picture);
    // It would be less than a pixel larger, so it isn't scaled.
    bitmap->setActualSize(30.9, 30.9);
    paint();
    EXPECT_EQ(stage->renderer().picture().copy(10, 6, 30, 30), picture);
}

TEST_F(RendererTest, OpacityWorksOnTheFinishedPicture)
{
    const auto holder = group(0, 0, root);
    box({0, 0, 10, 10}, 0xFF0000, *holder);
    box({0, 0, 10, 10}, 0x0000FF, *holder);
    holder->setOpacity(0.5);
    paint();
    // The red box doesn't show through the blue one.
    EXPECT_EQ(qBlue(at(5, 5)), 255);
    // Faded one by one over white, the boxes would give about 128, 64, 191. Fading the finished
    // group gives 128, 128, 255, so red and green must be equal.
    EXPECT_EQ(qRed(at(5, 5)), qGreen(at(5, 5)));
    EXPECT_NEAR(qRed(at(5, 5)), 128, 1);
}

TEST_F(RendererTest, ClipsAndScrollWindowsCut)
{
    const auto clip = group(10, 10, root);
    clip->setExplicitSize(10, 10);
    clip->setActualSize(10, 10);
    clip->setClips(true);
    box({-5, -5, 30, 30}, 0xFF0000, *clip);
    const auto scrolled = group(40, 10, root);
    box({0, 0, 100, 100}, 0x0000FF, *scrolled);
    box({20, 20, 5, 5}, 0xFF0000, *scrolled);
    // The window shows the content from 18 on at the group's own place, so the red box at 20
    // appears at 40 + 2 = 42 and ends before 45. The group is cut after 10 pixels.
    scrolled->setScrollWindow(Rect{18, 18, 10, 10});
    paint();
    EXPECT_EQ(at(9, 12), kWhite);
    EXPECT_EQ(at(10, 10), kRed);
    EXPECT_EQ(at(19, 19), kRed);
    EXPECT_EQ(at(20, 12), kWhite);
    EXPECT_EQ(at(39, 15), kWhite);
    EXPECT_EQ(at(40, 10), kBlue);
    EXPECT_EQ(at(42, 12), kRed);
    EXPECT_EQ(at(47, 12), kBlue);
    EXPECT_EQ(at(50, 12), kWhite);
}

TEST_F(RendererTest, ATurnedClipHoldsForWhatIsTurnedBackInside)
{
    const auto turned = group(50, 10, root);
    turned->setActualSize(20, 20);
    turned->setClips(true);
    // The clip becomes a diamond with its top corner at 50, 10. The inner clip is upright again
    // and starts at the same corner, so only the right half of the diamond stays visible.
    turned->setRotation(45);
    const auto upright = group(0, 0, *turned);
    upright->setRotation(-45);
    upright->setActualSize(50, 50);
    upright->setClips(true);
    box({-50, -50, 200, 200}, 0xFF0000, *upright);
    paint();
    EXPECT_EQ(at(52, 20), kRed);
    // Inside the diamond, but left of the inner clip.
    EXPECT_EQ(at(48, 20), kWhite);
    // This point lies inside the inner clip, but outside the outer one.
    EXPECT_EQ(at(60, 11), kWhite);
    EXPECT_EQ(at(80, 40), kWhite);
}

TEST_F(RendererTest, AShadowIsPaintedWithWhatThrowsIt)
{
    const auto holder = group(10, 10, root);
    const auto shape = box({0, 0, 20, 20}, 0xFF0000, *holder);
    // At an angle of 0 the shadow falls 6 to the right, from 16 to 35, and the box covers it up to
    // 29.
    holder->setFilters({DropShadow{.distance = 6, .angle = 0, .blurX = 0, .blurY = 0}});
    paint();
    EXPECT_EQ(at(29, 15), kRed);
    EXPECT_EQ(at(33, 15), qRgb(0, 0, 0));
    EXPECT_EQ(at(37, 15), kWhite);

    // Only the child changes, but the filter belongs to its parent, so the shadow must be made
    // anew and the rest of the old one wiped away.
    shape->surface().clear();
    shape->surface().fill(0x0000FF);
    shape->surface().rect(0, 0, 10, 20);
    paint();
    EXPECT_EQ(at(15, 15), kBlue);
    EXPECT_EQ(at(24, 15), qRgb(0, 0, 0));
    EXPECT_EQ(at(33, 15), kWhite);
}

TEST_F(RendererTest, ASnapshotShowsFaintObjectsAsTheStageDoesInNoMoreRoomThanTheyNeed)
{
    // A snapshot starts out transparent, so this white ground is needed to make it comparable with
    // the stage.
    box({0, 0, 100, 80}, 0xFFFFFF, root);
    const auto faint = group(20, 20, root);
    faint->setOpacity(0.5);
    const auto turned = group(20, 5, *faint);
    turned->setRotation(30);
    turned->setFilters({DropShadow{.distance = 6, .angle = 0, .blurX = 4, .blurY = 4}});
    const auto slide = make<Slide>(QImage(10, 10, QImage::Format_RGB32));
    slide->image.fill(kRed);
    turned->addChild(slide);
    paint();
    EXPECT_EQ(snapshot(root).convertToFormat(QImage::Format_RGB32), stage->renderer().picture());
    // The slide was last painted for the snapshot, so this is the room used there, well below the
    // 100 x 80 of the stage.
    EXPECT_LT(slide->room.width(), 50);
    EXPECT_LT(slide->room.height(), 50);
}

TEST_F(RendererTest, ASnapshotShowsTheObjectAlone)
{
    box({0, 0, 100, 80}, 0x0000FF, root);
    const auto holder = group(30, 30, root);
    holder->setScale(2);
    holder->setOpacity(0.3);
    holder->setActualSize(10, 5000);
    box({2, 0, 3, 3}, 0xFF0000, *holder);
    const QImage shot = snapshot(*holder);
    // The height is cut off at 2880, and the size is the object's own, without its scale.
    EXPECT_EQ(shot.size(), QSize(10, 2880));
    // The blue ground behind the object is left out.
    EXPECT_EQ(shot.pixel(0, 0), 0u);
    // Full red at 2 shows that neither the opacity nor the scale of the object counts. Scaled by
    // 2, the box would start at 4.
    EXPECT_EQ(shot.pixel(2, 0), kRed);

    const auto unset = make<DisplayObject>();
    // Without a size there is still a small picture, but a size that isn't a number gives a null
    // one.
    EXPECT_EQ(snapshot(*unset).size(), QSize(2, 2));
    unset->setActualSize(kNaN, 10);
    EXPECT_TRUE(snapshot(*unset).isNull());
}
