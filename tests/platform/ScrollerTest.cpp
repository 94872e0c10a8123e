/*
 * Drives scrollers and scroll bars with simulated presses, moves, taps and keys and compares the
 * resulting positions. The fixture owns a Harness, whose stage receives the input; `scroller`
 * builds a Scroller around some content and shows it there. A test then drags or throws it, lets
 * time pass with `step`, and reads `position` or `value`. Several expected numbers rest on the
 * first 10 pixels of a drag being used up before the content moves.
 */
#include "platform/control/FocusRing.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Surface.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

Ref<Component> sheet(double width, double height)
{
    const auto sheet = make<Component>();
    sheet->setExplicitSize(width, height);
    sheet->setHitWhole(true);
    return sheet;
}

class ScrollerTest : public testing::Test
{
protected:
    Ref<Scroller> scroller(const Ref<Component>& content, double width = 400, double height = 400)
    {
        const auto scroller = make<Scroller>();
        scroller->setExplicitSize(width, height);
        scroller->setContent(content);
        h.show(scroller);
        return scroller;
    }

    Harness h;
};

}  // namespace

TEST_F(ScrollerTest, TakesTheFingerWhenOthersLeaveIt)
{
    for (const double zoom : {1.0, 2.0}) {
        const auto content = sheet(400, 2000);
        content->setScale(zoom);
        const auto scroller = this->scroller(content);
        int stopped = 0;
        // The handler runs on the way down from the stage, so it hears a move before the scroller
        // does. It stops the first four moves, those at 10 to 40 pixels; the scroller first hears
        // of the finger at 50.
        const Handler table(&h.stage(), u"table", [&](Event& event) {
            if (++stopped <= 4)
                event.stopNow();
        });
        h.press(200, 300);
        h.stage().listen(on::move, table, {.capture = true});
        std::vector<double> positions;
        for (int way = 10; way <= 100; way += 10) {
            h.moveTo(200, 300 - way);
            // The position is counted in the content's own units, so at zoom 2 a finger moving 10
            // pixels shifts it by 5.
            positions.push_back(scroller->position().y * zoom);
        }
        // Of the way, 60 pixels are lost: 50 until the scroller gets its first move, and 10 more
        // until it takes over. The move to 70 thus gives 10, and the move to 100 gives 40.
        EXPECT_EQ(positions, (std::vector<double>{0, 0, 0, 0, 0, 0, 10, 20, 30, 40}));
        h.release();
        h.stage().unlisten(on::move, table, true);
        h.application().removeAllChildren();
    }
}

TEST_F(ScrollerTest, PulledPastItsEndItSpringsBack)
{
    const auto content = sheet(400, 2000);
    const auto row = sheet(400, 100);
    content->addChild(row);
    const auto scroller = this->scroller(content);
    int rowReleases = 0, listReleases = 0, steps = 0;
    row->listen(on::release, Handler(row.get(), u"r", [&] { ++rowReleases; }));
    scroller->listen(on::release, Handler(row.get(), u"l", [&] { ++listReleases; }));
    scroller->listen(on::propertyChange, Handler(row.get(), u"p", [&] { ++steps; }));

    h.drag({200, 20}, {200, 180}, 16);
    // Sixteen moves of 10 pixels make 160. The first 10 are used up, and beyond the end the
    // content follows at half speed, so 150 becomes 75.
    EXPECT_EQ(scroller->position().y, -75);
    h.release();
    EXPECT_EQ(rowReleases, 0);
    EXPECT_EQ(listReleases, 1);
    steps = 0;
    h.step(250);
    EXPECT_EQ(scroller->position().y, 0);
    EXPECT_GT(steps, 5);

    // It also comes to rest when it is touched on its way.
    h.drag({200, 20}, {200, 180}, 16);
    h.release();
    h.step(50);
    h.tap(200, 200);
    h.step(250);
    EXPECT_EQ(scroller->position().y, 0);
    h.settle();
}

TEST_F(ScrollerTest, ThrownItCoastsUntilAPressThatIsNoTap)
{
    const auto content = sheet(400, 20000);
    const auto scroller = this->scroller(content);
    int taps = 0, presses = 0;
    content->listen(on::tap, Handler(content.get(), u"t", [&] { ++taps; }));
    content->listen(on::press, Handler(content.get(), u"p", [&] { ++presses; }));
    h.drag({200, 390}, {200, 90}, 6);
    const double left = scroller->position().y;
    h.release();
    h.step(200);
    EXPECT_GT(scroller->position().y, left + 100);
    h.press(200, 200);
    const double caught = scroller->position().y;
    h.release();
    h.step(200);
    EXPECT_EQ(scroller->position().y, caught);
    EXPECT_EQ(taps, 0);
    // The one press is that of the drag. The press that caught the moving content was used up by
    // the scroller, so the content heard neither a press nor a tap from it.
    EXPECT_EQ(presses, 1);
    h.tap(200, 200);
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollerTest, TakenAwayUnderTheFingerItWorksWhenItIsBack)
{
    const auto content = sheet(400, 2000);
    const auto scroller = this->scroller(content);
    int taps = 0;
    content->listen(on::tap, Handler(content.get(), u"t", [&] { ++taps; }));
    h.drag({200, 20}, {200, 180}, 16);
    // The scroller leaves the stage while it is pulled past its end and misses the release. It has
    // to drop the unfinished drag and the pull by itself.
    h.application().removeChild(scroller.get());
    h.release();
    h.show(scroller);
    EXPECT_EQ(scroller->position().y, 0);
    h.tap(200, 200);
    EXPECT_EQ(taps, 1);
}

TEST_F(ScrollerTest, WhoeverHearsThePressFirstMayTakeItAway)
{
    const auto scroller = this->scroller(sheet(400, 2000));
    const Handler close(&h.stage(), u"close", [&] { h.application().removeAllChildren(); });
    h.stage().listen(on::press, close, {.capture = true});
    h.drag({200, 300}, {200, 100}, 16);
    h.release();
    EXPECT_EQ(scroller->position().y, 0);
}

TEST_F(ScrollerTest, TheInnermostThatHasRoomTakesTheDrag)
{
    const auto page = sheet(400, 2000);
    const auto inner = make<Scroller>();
    inner->setExplicitSize(400, 200);
    inner->setContent(sheet(400, 260));
    page->addChild(inner);
    const auto outer = scroller(page);
    h.settle();
    inner->setExplicitSize(400, 200);
    validateNow(*inner);

    h.drag({200, 150}, {200, 90}, 6);
    h.release();
    h.step(400);
    // The drag itself gives 50; the coasting after the release covers the last 10 and ends at the
    // limit, 260 - 200.
    EXPECT_EQ(inner->position().y, 60);
    EXPECT_EQ(outer->position().y, 0);
    h.drag({200, 150}, {200, 90}, 6);
    EXPECT_EQ(inner->position().y, 60);
    EXPECT_EQ(outer->position().y, 50);
    h.release();
}

TEST_F(ScrollerTest, AThinBarIsHitBesideItself)
{
    // `reach` is the last pixel column, counted from the bar's left edge, that still hits. The bar
    // of 10 is hit up to column 38, well beside itself; the bar of 50 ends at 49, its own last
    // column.
    for (const auto& [width, reach] : {std::pair(10, 38), std::pair(50, 49)}) {
        const auto bar = make<ScrollBar>();
        bar->setMaximum(1000);
        bar->setPageSize(10);
        bar->setExplicitSize(width, 200);
        h.show(bar, 100, 100);
        h.tap(101 + reach, 290);
        EXPECT_EQ(bar->value(), 0);
        h.tap(100 + reach, 290);
        EXPECT_EQ(bar->value(), 10);
        h.application().removeChild(bar.get());
    }
}

TEST_F(ScrollerTest, AFingerThatSwipesOverTheBarScrollsAsAnywhere)
{
    const auto scroller = this->scroller(sheet(400, 20000));
    for (const double start : {5000, 15000}) {
        scroller->setPosition({0, start});
        h.drag({395, 200}, {395, 280}, 8);
        EXPECT_EQ(scroller->position().y, start - 70);
        h.release();
        h.step(3000);
    }
}

TEST_F(ScrollerTest, ABarNeverClampsWhatCodeSets)
{
    const auto bar = make<ScrollBar>();
    int changes = 0;
    bar->listen(on::change, Handler(bar.get(), u"c", [&] { ++changes; }));
    bar->setMaximum(1000);
    bar->setValue(500);
    bar->setMaximum(80);
    EXPECT_EQ(bar->value(), 500);
    EXPECT_EQ(changes, 0);
    // A step by the user brings the value into range, from 500 to 80, and reports it. The second
    // step finds it at the limit and reports nothing.
    bar->userStep(1);
    EXPECT_EQ(bar->value(), 80);
    bar->userStep(1);
    EXPECT_EQ(changes, 1);
    bar->setValue(kNaN);
    EXPECT_EQ(bar->value(), 0);
}

TEST(ScrollBarTest, ItsThumbIsAFifthOfAnInchLongAtEveryDensity)
{
    for (const int density : {160, 480}) {
        Harness h(1000, 800, density);
        const auto bar = make<ScrollBar>();
        // The page is so small a part of the range that a thumb in proportion would be far below
        // one pixel: 600 * 10 / 1000000 = 0.006. What is drawn is thus the least length.
        bar->setMaximum(1e6);
        bar->setPageSize(10);
        bar->setExplicitSize(40, 600);
        h.show(bar);
        const QImage picture = h.picture();
        QRect thumb;
        for (int i = 0; i < 40 * 600; ++i) {
            if (picture.pixel(i % 40, i / 40) != picture.pixel(500, 500))
                thumb |= QRect(i % 40, i / 40, 1, 1);
        }
        EXPECT_EQ(thumb.size(), QSize(density / 40, density / 5));
    }
}

TEST_F(ScrollerTest, WhatAKeyLeadsToComesIntoSight)
{
    const auto inner = sheet(300, 900), outer = sheet(400, 2000);
    const auto list = make<Scroller>();
    list->setExplicitSize(300, 200);
    list->move(0, 1000);
    list->setContent(inner);
    outer->addChild(list);
    const auto around = scroller(outer);
    Ref<Component> stops[3];
    for (int i = 0; i < 3; ++i) {
        stops[i] = sheet(100, 40);
        // In the outer content the stops lie at 20, 1400 and 1800, as the list begins at 1000.
        // Both scrollers have to move to show the last two.
        stops[i]->move(20, i == 0 ? 20 : i * 400);
        stops[i]->setCanFocus(true);
        FocusRing::showOnKeyFocus(*stops[i]);
        (i == 0 ? outer : inner)->addChild(stops[i]);
    }
    std::vector<Rect> rings;
    for (const int stop : {0, 1, 2, 1, 0}) {
        // No key but tab is sent, so the way back from stop 2 to stop 1 leads round through stop
        // 0.
        while (!stops[stop]->hasFocus())
            h.key(key::tab);
        const Rect place = mapped(stops[stop]->toStage(), {0, 0, 100, 40});
        EXPECT_EQ(place.intersected({0, 0, 400, 400}), place) << stop;
        if (stop > 0) {
            const Rect window = mapped(list->toStage(), {0, 0, 300, 200});
            EXPECT_EQ(place.intersected(window), place) << stop;
        }
        h.settle();
        rings.push_back(stops[stop]->children().back()->surface().bounds());
        EXPECT_EQ(rings.back(), rings.front()) << stop;
    }
    // Only a key that moves the focus scrolls.
    around->setPosition({0, 500});
    stops[0]->setFocus();
    EXPECT_EQ(around->position().y, 500);
}
