#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/window/Alert2.h"
#include "platform/control/pane/Scroller.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

using platform::Rect;

// The screen is dense, and the sheet is zoomed and scrolls.
TEST(ScaledTest, OwnControlsWorkInAZoomedSheet)
{
    platform::Harness harness(800, 600, 320);
    const Ref<platform::Scroller> scroller = make<platform::Scroller>();
    const Ref<platform::Container> sheet = make<platform::Container>();
    sheet->setExplicitSize(2000, 2000);
    sheet->setScale(2);
    scroller->setContent(sheet);
    scroller->setExplicitSize(800, 600);
    const Ref<UIComponent2> control = make<UIComponent2>();
    control->setExplicitSize(50, 20);
    control->move(200, 200);
    sheet->addElement(control);
    int taps = 0;
    control->listen(platform::on::tap, Handler(control.get(), u"tap", [&] { ++taps; }));
    harness.show(scroller);

    scroller->setPosition({100, 100});
    harness.settle();
    harness.tap(210, 210);
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(control->mouseIn());
    EXPECT_EQ(control->tabIndex(), 100 + 200 * 100 + 200 * 5);
    harness.drag({210, 210}, {210, 150});
    harness.release();
    harness.step(1000);
    EXPECT_EQ(taps, 1);
    EXPECT_GT(scroller->position().y, 100);

    // A pop-up that opens from there has the sheet's scale, and stands beside its owner.
    scroller->setPosition({100, 100});
    const Ref<platform::Component> content = make<platform::Component>();
    content->setExplicitSize(60, 30);
    const Ref<PopUpable2> popUp = make<PopUpable2>(content);
    popUp->popUp(control.get());
    popUp->alignWith(control.get());
    EXPECT_EQ(platform::mapped(popUp->toStage(), {0, 0, popUp->width(), popUp->height()}),
              (Rect{200, 240, 120, 60}));
    popUp->popDown();

    const Ref<Alert2> alert = Alert2::show({.text = u"Message"}, control.get());
    harness.settle();
    EXPECT_EQ(alert->scaleX(), 1);
    const auto* button = harness.find<AlertButton>();
    ASSERT_TRUE(button);
    EXPECT_GE(button->height(), 80);
}
