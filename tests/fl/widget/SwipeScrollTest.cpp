#include "fl/widget/base/SwipeScroll.h"
#include "platform/control/pane/Scroller.h"
#include "tests/support/TouchScreen.h"

#include <gtest/gtest.h>

using namespace fl;

using platform::Point;
using platform::ScrollBar;

namespace {

// A table of 200 by 200 with its bars, on a sheet larger than the window.
class SwipeScrollTest : public testing::Test
{
protected:
    void show(int density = 160, double zoom = 1)
    {
        harness = std::make_unique<platform::Harness>(400, 300, density);
        scroller->setExplicitSize(400, 300);
        const Ref<platform::Component> sheet = make<platform::Component>();
        sheet->setExplicitSize(1000, 1000);
        sheet->setScale(zoom);
        table->setExplicitSize(200, 200);
        table->setHitWhole(true);
        sheet->addChild(table);
        scroller->setContent(sheet);
        harness->show(scroller);
        for (const Ref<ScrollBar>& bar : {across, down})
            bar->setMaximum(100);
    }
    // Each drag starts from the middle of the table.
    void drag(double x, double y) { harness->drag({100, 100}, {100 + x, 100 + y}); }

    std::unique_ptr<platform::Harness> harness;
    const Ref<platform::Scroller> scroller = make<platform::Scroller>();
    const Ref<platform::Component> table = make<platform::Component>();
    const Ref<ScrollBar> across = make<ScrollBar>(ScrollBar::Direction::horizontal);
    const Ref<ScrollBar> down = make<ScrollBar>();
    const Ref<SwipeScroll> swipe = make<SwipeScroll>(*table);
};

}  // namespace

TEST_F(SwipeScrollTest, AFingerMovesWholeStepsAlongItsWay)
{
    struct Case
    {
        int density;
        double perStep;
        Point way;
        Point steps;
    };
    const Case cases[] = {
        {320, 1, {-30, -10}, {15, 0}},  {320, 60, {-21, 0}, {1, 0}}, {160, 20, {0, -21}, {0, 2}},
        {160, 1, {-30, -20}, {30, 20}}, {160, 1, {10, 30}, {0, -5}},
    };
    for (const Case& c : cases) {
        show(c.density);
        swipe->registerHScrollBar(across, c.perStep);
        swipe->registerVScrollBar(down, c.perStep);
        // Both bars have room for five steps back.
        across->setValue(5);
        down->setValue(5);
        drag(c.way.x, c.way.y);
        harness->release();
        EXPECT_EQ(across->value() - 5, c.steps.x) << c.way.x;
        EXPECT_EQ(down->value() - 5, c.steps.y) << c.way.y;
    }
}

TEST_F(SwipeScrollTest, TheSheetMovesOnceTheTableIsAtItsEnd)
{
    for (const double zoom : {1.0, 2.0}) {
        show(160, zoom);
        swipe->registerVScrollBar(down, 1);
        down->setValue(0);
        scroller->setPosition({});
        drag(0, -60);
        EXPECT_EQ(down->value(), 60 / zoom);
        EXPECT_EQ(scroller->position().y, 0);
        harness->release();

        down->setValue(100);
        drag(0, -60);
        EXPECT_EQ(scroller->position().y, 50 / zoom);
        harness->release();
    }
}

// A wide table has nothing to move up or down.
TEST_F(SwipeScrollTest, AFingerThatDriftsStillMovesTheSheet)
{
    for (const int density : {160, 480}) {
        for (const double drift : {-2, 2}) {
            show(density);
            swipe->registerHScrollBar(across);
            across->setValue(50);
            scroller->setPosition({});
            platform::TouchScreen glass(*harness);
            glass.press({100, 190});
            const double scale = density / 160.0;
            glass.moveTo({100 + drift * scale, 190 - 60 * scale}, 200);
            EXPECT_GT(scroller->position().y, 40 * scale) << drift;
            glass.lift();
        }
    }
}

// The thumb is 38 dp long, and a bar of that length plus 100 dp lies at the table's right edge.
TEST_F(SwipeScrollTest, AFingerOnTheThumbOfALongBarPullsIt)
{
    struct Case
    {
        double value;
        double maximum;
        Point from;  // in dp
        Point way;
        double now;
    };
    const Case cases[] = {
        {500, 1000, {185, 70}, {0, 20}, 700},   {500, 1000, {185, 70}, {0, -100}, 0},
        {500, 1000, {170, 70}, {0, 20}, 480},   {500, 1000, {185, 20}, {0, 20}, 480},
        {500, 1000, {185, 70}, {50, 20}, 500},  {0, 1000, {185, 20}, {0, -20}, 20},
        {1000, 1000, {185, 120}, {0, 20}, 980}, {50, 100, {185, 70}, {0, 20}, 30},
    };
    for (const int density : {320, 160}) {
        show(density);
        const double dp = density / 160.0;
        table->setExplicitSize(200 * dp, 200 * dp);
        table->addChild(down);
        down->move(200 * dp - 8, 0);
        down->setActualSize(8, 138 * dp);
        down->setPageSize(10);
        down->setTakesPointer(false);
        swipe->registerVScrollBar(down);
        for (const Case& c : cases) {
            down->setMaximum(c.maximum);
            down->setValue(c.value);
            const Point from{c.from.x * dp, c.from.y * dp};
            harness->drag(from, {from.x + c.way.x * dp, from.y + c.way.y * dp});
            EXPECT_NEAR(down->value(), c.now, 10) << c.from.x << " " << c.way.y << " " << density;
            // It goes on to the sheet where it went across.
            EXPECT_EQ(scroller->position().y == 0, c.now != c.value);
            harness->release();
            harness->step(1000);
        }
    }

    // A bar over values that are tapped is pulled only where it lies.
    down->setStyleName(u"filterScrollBar");
    for (const auto& [beside, now] : {std::pair(4, 670), {20, 480}}) {
        down->setMaximum(1000);
        down->setValue(500);
        harness->drag({200. - beside, 70}, {200. - beside, 90});
        EXPECT_NEAR(down->value(), now, 10) << beside;
        harness->release();
        harness->step(1000);
    }
}

TEST_F(SwipeScrollTest, APinchEndsTheDragAndOffMeansOffForTheWholeGesture)
{
    show();
    swipe->registerVScrollBar(down, 1);
    drag(0, -10);
    EXPECT_EQ(down->value(), 10);
    harness->secondFinger(200, 100);
    harness->secondFinger(250, 100);
    harness->moveTo(100, 50);
    EXPECT_EQ(down->value(), 10);
    harness->liftSecondFinger();
    harness->release();
    drag(0, -10);
    EXPECT_EQ(down->value(), 20);
    harness->release();

    swipe->setEnabled(false);
    harness->press(100, 100);
    swipe->setEnabled(true);
    harness->moveTo(100, 50);
    harness->release();
    // The sheet has moved instead. The next press would only stop it.
    harness->step(3000);
    EXPECT_EQ(down->value(), 20);

    // A bar that is registered again in mid-drag goes on from where it was.
    swipe->setEnabled(true);
    drag(0, -10);
    swipe->registerVScrollBar(down, 1);
    harness->moveTo(100, 80);
    EXPECT_EQ(down->value(), 40);
    harness->release();
    down->setValue(20);

    // The sheet below hears of the moves when the table lets them pass.
    swipe->setConsumeMouseMovements(false);
    drag(0, -40);
    EXPECT_EQ(down->value(), 60);
    EXPECT_GT(scroller->position().y, 0);
}
