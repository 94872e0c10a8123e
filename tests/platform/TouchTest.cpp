/*
 * Plays fingers on a simulated screen against scrollers, wheels, fields and plain components, once
 * for each of four densities. Tests give places in dp and dp() turns them into pixels, so the same
 * gesture must have the same result at each density. TouchScreen feeds the harness's stage with
 * presses, rests and lifts, and countTaps() records what arrives as a tap.
 */
#include "platform/control/input/Wheel.h"
#include "platform/control/pane/Scroller.h"
#include "platform/text/TextField.h"
#include "tests/support/TouchScreen.h"

#include <gtest/gtest.h>

#include <QGuiApplication>
#include <QResizeEvent>

using namespace platform;

namespace {

// It has no looks of its own, so setHitWhole() makes the whole area take touches.
Ref<Component> sheet(double width, double height)
{
    const auto sheet = make<Component>();
    sheet->setExplicitSize(width, height);
    sheet->setHitWhole(true);
    return sheet;
}

// Real fingers on screens of every density; places are in dp.
class TouchTest : public testing::TestWithParam<int>
{
protected:
    // At density 480 one dp is three pixels: dp(10) is 30, and the stage of 400 by 700 dp has 1200
    // by 2100.
    double dp(double value) const { return value * GetParam() / 160; }
    Point dp(double x, double y) const { return {dp(x), dp(y)}; }

    Ref<Scroller> showScroller(const Ref<Component>& content)
    {
        const auto scroller = make<Scroller>();
        scroller->setExplicitSize(h.stage().width(), h.stage().height());
        scroller->setContent(content);
        h.show(scroller);
        return scroller;
    }
    int& countTaps(Component& component)
    {
        // A std::map leaves its entries where they are when others are added, so the reference
        // held by the handler and the caller stays valid while more components are counted.
        int& taps = taps_[&component];
        component.listen(on::tap, Handler(&component, u"count", [&taps] { ++taps; }));
        return taps;
    }

    // glass is built from h, so h has to be declared first.
    Harness h{dp(400), dp(700), GetParam()};
    TouchScreen glass{h};

private:
    std::map<Component*, int> taps_;
};

INSTANTIATE_TEST_SUITE_P(Densities, TouchTest, testing::Values(160, 320, 480, 640));

}  // namespace

// A busy device reports events late and together, and some devices report a finger four times as often as
// others.
TEST_P(TouchTest, AThrowGoesAsFarOnEveryDevice)
{
    const auto scroller = showScroller(sheet(dp(400), dp(20000)));
    const auto wheel = make<Wheel>();
    wheel->setItems(listOf<Value>({u"0", u"1", u"2", u"3", u"4", u"5", u"6", u"7", u"8", u"9"}));
    h.show(wheel);
    // Rows and places are measured in pixels after the wheel is shown, then divided by dp(1),
    // because dp() multiplies them again in the swipes.
    const double row = wheel->height() / Wheel::kRows / dp(1);
    const double middle = wheel->height() / 2 / dp(1);

    for (const int samples : {60, 120, 240}) {
        for (const double stall : {0.0, 70.0}) {
            SCOPED_TRACE(std::to_string(samples) + " a second, late by " + std::to_string(stall));
            glass.samplesPerSecond = samples;
            glass.stall = stall;
            scroller->setPosition({});
            glass.swipe(dp(200, 600), dp(200, 300), 150);
            // Read just after the finger has left, so the difference below is the throw alone,
            // without the 300 dp that the finger dragged.
            const double left = scroller->position().y;
            h.step(5000);
            EXPECT_NEAR((scroller->position().y - left) / dp(1), 780, 80);

            wheel->setSelectedIndex(0);
            glass.swipe(dp(10, middle), dp(10, middle - row), 150);
            h.step(1500);
            // The finger moves one row and the throw has to carry the wheel on to the third,
            // whatever the sampling rate or delay.
            EXPECT_EQ(wheel->selectedIndex(), 3);
        }
    }
}

TEST_P(TouchTest, TheLiftedPictureStaysUnderTheFinger)
{
    const auto field = make<TextField>();
    field->setEditable(true);
    field->setActualSize(dp(100), dp(20));
    field->move(dp(10), dp(650));
    const auto button = sheet(dp(100), dp(40));
    button->setCanFocus(true);
    button->move(dp(200), dp(600));
    int& taps = countTaps(*button);
    h.stage().application().addChild(field);
    h.stage().application().addChild(button);
    h.settle();

    field->setFocus();
    // The keyboard now covers everything below 400 dp, where the field with the focus stands at
    // 650, so the picture moves up.
    glass.window().coverFrom(dp(400));
    h.settle();
    // The button lies at 600 to 640 dp, so a tap at 350 can reach it only if the picture is lifted
    // by 250 to 290 dp and the touch is converted to match.
    glass.tap(dp(250, 350));
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(field->hasFocus());
    // The picture is no longer moved up, so the button lies lower now.
    glass.tap(dp(250, 620));
    EXPECT_EQ(taps, 2);
}
TEST_P(TouchTest, AFieldIsScrolledIntoSightWhenTheKeyboardTakesItsRoom)
{
    const auto page = sheet(dp(400), dp(2000));
    const auto field = make<TextField>();
    field->setEditable(true);
    field->setActualSize(dp(100), dp(20));
    field->move(dp(10), dp(650));
    page->addChild(field);
    const auto scroller = showScroller(page);
    // An explicit size would keep the scroller as high as the old window. Without one, the
    // percentages let it shrink with the window, which leaves the field out of sight until it
    // scrolls.
    scroller->setExplicitSize(kNaN, kNaN);
    scroller->setPercentWidth(100);
    scroller->setPercentHeight(100);
    h.settle();

    // The tap gives the field the focus before its room is taken. Unlike the test above, the
    // window itself becomes smaller here, from 700 to 350 dp.
    glass.tap(dp(50, 660));
    const QSize size(int(dp(400)), int(dp(350)));
    QResizeEvent event(size, {int(dp(400)), int(dp(700))});
    QGuiApplication::sendEvent(&glass.window(), &event);
    h.settle();
    EXPECT_GT(scroller->position().y, 0);
    EXPECT_LE(field->localToStage({0, field->caretRect().bottom()}).y, dp(350));
}

TEST_P(TouchTest, AThumbThatRestsAtTheEdgeDisturbsNobody)
{
    const auto page = sheet(dp(400), dp(700));
    const auto button = sheet(dp(100), dp(40));
    button->move(dp(200), dp(200));
    page->addChild(button);
    int& taps = countTaps(*button);
    int pinches = 0;
    h.show(page);
    h.stage().listen(on::pinch, Handler(page.get(), u"p", [&] { ++pinches; }));

    // Finger 1 stays down through both taps, so two fingers touch the glass at once, yet that may
    // neither start a pinch nor swallow a tap.
    glass.press(dp(5, 500), 1);
    glass.rest(700);
    glass.tap(dp(250, 220));
    glass.tap(dp(250, 220));
    glass.lift(1);
    EXPECT_EQ(taps, 2);
    EXPECT_EQ(pinches, 0);
}

TEST_P(TouchTest, TwoThumbsInQuickTurnTapBoth)
{
    const auto page = sheet(dp(400), dp(700));
    const auto left = sheet(dp(100), dp(40)), right = sheet(dp(100), dp(40));
    left->move(dp(20), dp(600));
    right->move(dp(250), dp(600));
    page->addChild(left);
    page->addChild(right);
    int& leftTaps = countTaps(*left);
    int& rightTaps = countTaps(*right);
    int pinches = 0;
    h.show(page);
    h.stage().listen(on::pinch, Handler(page.get(), u"p", [&] { ++pinches; }));

    // The first thumb is down from 0 to 80 ms and the second from 50 to 120, so they overlap for
    // 30 ms. Both must count as taps, although the second lands before the first has left.
    glass.press(dp(70, 620), 0);
    glass.rest(50);
    glass.press(dp(300, 620), 1);
    glass.rest(30);
    glass.lift(0);
    glass.rest(40);
    glass.lift(1);
    EXPECT_EQ(leftTaps, 1);
    EXPECT_EQ(rightTaps, 1);
    EXPECT_EQ(pinches, 0);
}
