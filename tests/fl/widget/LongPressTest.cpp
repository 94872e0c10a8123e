/*
 * Checks when a long press counts and where its tip stands. The first test steps the clock to
 * either side of one second, with the finger wandering by different distances. The second opens a
 * tip while a finger is down and follows it through the release to the next touch.
 */
#include "fl/widget/tools/LongPress.h"
#include "platform/display/Surface.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;
using platform::Harness;

namespace {

class Tip : public platform::Component, public TipField
{
    CLASS_NAME(Tip, platform::Component, "quorvane.test.Tip")
public:
    void setTip(const Text& tip) override
    {
        text = tip;
        requestMeasure();
    }
    // Makes the size predictable: ten pixels for each character.
    void measure() override { setMeasured(text.length() * 10, 20); }
    Text text = u"";
};

}  // namespace

TEST(LongPressTest, CallsAfterASecondWithinEightPixels)
{
    struct Case
    {
        double wander;
        int calls;
    };
    // The limit holds for each axis: 7 across and 7 up is almost 10 away, yet it still counts.
    for (const Case& c : {Case{7, 1}, Case{8, 0}}) {
        Harness harness;
        const auto object = make<platform::Component>();
        object->setExplicitSize(100, 100);
        object->setHitWhole(true);
        harness.show(object);
        int calls = 0;
        Tool::addLongPressListener(*object, [&] { ++calls; });

        harness.press(50, 50);
        harness.moveTo(50 + c.wander, 50 - c.wander);
        harness.step(999);
        EXPECT_EQ(calls, 0);
        harness.step(1);
        EXPECT_EQ(calls, c.calls);
        harness.release();
        harness.press(50, 50);
        // Letting go after half a second must stop the clock, or the following second would add a
        // call.
        harness.step(500);
        harness.release();
        harness.step(1000);
        EXPECT_EQ(calls, c.calls);
    }
}

TEST(LongPressTest, TheTipStandsAtTheFingerUntilTheNextTouch)
{
    Harness harness;
    const auto owner = make<platform::Component>();
    owner->setExplicitSize(400, 400);
    owner->setHitWhole(true);
    const auto tip = make<Tip>();
    tip->setVisible(false);
    owner->addChild(tip);
    owner->addChild(make<platform::Component>());
    harness.show(owner, 10, 10);

    int taps = 0;
    owner->listen(platform::on::tap, Handler(owner.get(), u"tapped", [&] { ++taps; }));
    harness.press(210, 110);
    Tool::showToolTipInMobile(u"12345", *owner, *tip);
    EXPECT_TRUE(tip->isVisible());
    // The tip moves from index 0 to the front, above its sibling.
    EXPECT_EQ(owner->childIndex(tip.get()), 1);
    // The finger is at 200, 100 within the owner. Five characters make the tip 50 x 20, so its
    // lower right corner is at the finger: 150 + 50 and 80 + 20.
    EXPECT_EQ(tip->bounds(), (platform::Rect{150, 80, 50, 20}));
    harness.release();
    // The release after a tip doesn't count as a tap.
    EXPECT_EQ(taps, 0);
    EXPECT_TRUE(tip->isVisible());
    harness.press(300, 300);
    EXPECT_FALSE(tip->isVisible());
}
