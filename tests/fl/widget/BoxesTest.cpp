#include "fl/widget/base/Box2.h"
#include "fl/widget/base/Groups.h"
#include "platform/control/pane/Scroller.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

Ref<platform::Component> block(double width, double height)
{
    const Ref<platform::Component> block = make<platform::Component>();
    block->setExplicitSize(width, height);
    return block;
}

class BoxesTest : public testing::Test
{
protected:
    platform::Harness harness;
};

}  // namespace

TEST_F(BoxesTest, ABoxLaysOutByItsDirectionAndForgetsItsGapsWithIt)
{
    const Ref<HBox2> box = make<HBox2>();
    const Ref<platform::Component> first = block(30, 10), second = block(30, 10);
    box->addElement(first);
    box->addElement(second);
    box->setHorizontalGap(4);
    box->setVerticalGap(50);
    box->setPaddingLeft(7);
    harness.show(box);
    EXPECT_EQ(second->bounds(), (platform::Rect{41, 0, 30, 10}));
    EXPECT_EQ(box->width(), 71);

    box->setDirection(u"vertical");
    box->setVerticalGap(0);
    harness.settle();
    EXPECT_EQ(second->bounds(), (platform::Rect{0, 10, 30, 10}));
    box->setDirection(u"absolute");
    box->setPaddingLeft(7);
    second->move(3, 3);
    harness.settle();
    EXPECT_EQ(second->x(), 3);
}

TEST_F(BoxesTest, ABorderMakesTheBoxTwoPixelsLarger)
{
    const Ref<VBox2> box = make<VBox2>();
    box->setStyle(u"borderVisible", true);
    box->addElement(block(30, 10));
    harness.show(box);
    EXPECT_EQ(box->width(), 32);
    EXPECT_EQ(box->height(), 12);
}

TEST_F(BoxesTest, ScrollPositionsWaitForTheScroller)
{
    const Ref<VBox2> box = make<VBox2>();
    box->addElement(block(30, 500));
    box->setExplicitSize(60, 100);
    box->setVerticalScrollPosition(120);
    EXPECT_EQ(box->verticalScrollPosition(), 120);
    harness.show(box);
    EXPECT_EQ(harness.find<platform::Scroller>()->position().y, 120);
    EXPECT_EQ(box->verticalScrollPosition(), 120);
    EXPECT_EQ(box->maxVerticalScrollPosition(), 400);
    EXPECT_TRUE(harness.find<platform::Scroller>()->clips());

    // A box without bars cuts nothing off.
    box->setVerticalScrollPolicy(u"off");
    harness.settle();
    EXPECT_FALSE(harness.find<platform::Scroller>()->clips());
}

TEST_F(BoxesTest, ElementsAlignInTheWholeBox)
{
    const Ref<VBox2> box = make<VBox2>();
    const Ref<platform::Component> element = block(20, 20);
    box->addElement(element);
    box->setHorizontalAlign(platform::Align::end);
    box->setExplicitSize(100, 60);
    harness.show(box);
    EXPECT_EQ(element->localToStage({}), (platform::Point{80, 0}));
    // A box whose content fits doesn't cut off a handle or a ring around an element.
    EXPECT_FALSE(harness.find<platform::Scroller>()->clips());
}

TEST_F(BoxesTest, GroupsTakePaddingsFromTheirStyles)
{
    const Ref<HGroup2> group = make<HGroup2>();
    group->row().padding.right = 9;
    group->setStyle(u"paddingLeft", 0);
    group->setStyle(u"paddingTop", 4);
    group->setStyle(u"backgroundColor", 0xFF0000);
    group->addElement(block(20, 20));
    harness.show(group);
    EXPECT_EQ(group->width(), 29);
    EXPECT_EQ(group->height(), 24);
    EXPECT_EQ(harness.picture().pixel(5, 5) & 0xFFFFFF, 0xFF0000u);
}
