/*
 * Rests a mouse on a component and lets the harness's time run to see when a tip appears, changes
 * and goes.
 */
#include "platform/control/window/ToolTips.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(ToolTipsTest, ShownWhereAMouseRestsAndNeverForAFinger)
{
    Harness h;
    const auto tips = make<ToolTips>(h.stage());
    const auto button = make<Component>();
    button->setExplicitSize(100, 40);
    button->setHitWhole(true);
    button->setToolTip(u"Opens the list");
    h.show(button, 900, 700);

    h.press(950, 720);
    h.release();
    h.step(1000);
    EXPECT_FALSE(tips->shown());

    // A move starts the wait afresh: 800 ms have passed at the first check, but just 400 since the
    // last move. Another 100 make it long enough.
    h.hover(951, 720);
    h.step(400);
    h.hover(952, 720);
    h.step(400);
    EXPECT_FALSE(tips->shown());
    h.step(100);
    ASSERT_TRUE(tips->shown());
    EXPECT_EQ(tips->shown()->shownText(), u"Opens the list");
    EXPECT_LE(tips->shown()->x() + tips->shown()->width(), 1000);
    button->setToolTip(u"Closes it");
    // An open tip takes the new text at the next move, without another wait.
    h.hover(953, 721);
    ASSERT_TRUE(tips->shown());
    EXPECT_EQ(tips->shown()->shownText(), u"Closes it");
    h.hover(10, 10);
    EXPECT_FALSE(tips->shown());
    // There is no tip over the menu of the second button either.
    h.hover(950, 720);
    h.stage().pointer().contextMenu({950, 720});
    h.step(600);
    EXPECT_FALSE(tips->shown());

    // The listener stays on the button and suppresses its tips from here on, so this check has to
    // come last.
    button->listen(on::tipCreate, Handler(button.get(), u"none", [](Event& event) { event.cancel(); }));
    h.hover(950, 720);
    h.step(600);
    EXPECT_FALSE(tips->shown());
}
