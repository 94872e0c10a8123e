/*
 * Plays taps and drags of a finger on a 1000 by 2000 sheet inside a 600 by 600 scroller, once for
 * each pair of density and zoom. A test puts controls on the sheet with add, turns a point in a
 * control's own pixels into a place on the stage with at, and hands that to tap or drag. A place
 * holds only until something scrolls, so it is asked for anew before each gesture.
 */
#include "fl/widget/button/TitleButton.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/list/Tree2.h"
#include "fl/widget/tab/TabBar2.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
using platform::Point;

namespace {

struct Screen
{
    int density;
    double zoom;
};

// Controls on a sheet that is larger than the screen, zoomed or not.
class TouchTest : public testing::TestWithParam<Screen>
{
protected:
    TouchTest()
    {
        sheet->setExplicitSize(1000, 2000);
        sheet->setScale(GetParam().zoom);
        scroller->setContent(sheet);
        scroller->setExplicitSize(600, 600);
        harness.show(scroller);
    }
    template <class T>
    Ref<T> add(const Ref<T>& control, double y)
    {
        control->move(20, y);
        sheet->addChild(control);
        // Lets the layout finish, so that at can be asked about the control right away.
        harness.settle();
        return control;
    }
    // The place on the stage of a point in a control's own pixels.
    Point at(const platform::Component& control, double x, double y) { return control.localToStage({x, y}); }
    void tap(Point place) { harness.tap(std::round(place.x), std::round(place.y)); }
    // Drags a finger this way, in pixels of the screen.
    void drag(Point from, double way)
    {
        harness.drag(from, {from.x, from.y + way});
        // The finger rests before it lifts, and time passes afterwards, so that a position read
        // next is one at rest.
        harness.step(200);
        harness.release();
        harness.step(500);
    }
    static Ref<ValueList> numbers(int count)
    {
        const Ref<ValueList> items = make<ValueList>();
        for (int i = 0; i < count; ++i)
            items->add(platform::numberText(i));
        return items;
    }

    platform::Harness harness{600, 600, GetParam().density};
    const Ref<platform::Component> sheet = make<platform::Component>();
    const Ref<platform::Scroller> scroller = make<platform::Scroller>();
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Screens, TouchTest,
                         testing::Values(Screen{160, 1}, Screen{320, 1}, Screen{160, 2}, Screen{320, 2}),
                         [](const auto& info) {
                             // The zoom is cut to a whole number. Zooms of 1 and 1.5 at one
                             // density would get the same name, which GoogleTest refuses.
                             return "density" + std::to_string(info.param.density) + "zoom" +
                                    std::to_string(int(info.param.zoom));
                         });

TEST_P(TouchTest, AListTakesTheFingerUntilItsEndAndThenTheSheetDoes)
{
    const Ref<List2> list = make<List2>();
    list->setItems(numbers(20));
    list->setExplicitSize(100, 100);
    add(list, 100);
    tap(at(*list, 50, 50));
    EXPECT_EQ(list->selectedIndex(), 2);

    drag(at(*list, 50, 90), -100);
    const double place = list->scroller().position().y;
    // The start of a drag doesn't scroll: 10 pixels at density 160, 20 at 320. Of the 100 pixels
    // 90 or 80 are left, and at zoom 2 they move the content by 45 or 40 of its own pixels.
    const double threshold = 10 * GetParam().density / 160.0;
    EXPECT_NEAR(place, (100 - threshold) / GetParam().zoom, 2);
    EXPECT_EQ(scroller->position().y, 0);
    EXPECT_EQ(list->selectedIndex(), 2);

    list->scrollToIndex(19);
    harness.settle();
    drag(at(*list, 50, 90), -100);
    // Twenty rows of 20 pixels less the 100 in view make 300, the end of the list. It can't go
    // further, so the same drag now moves the sheet.
    EXPECT_EQ(list->scroller().position().y, 300);
    EXPECT_NEAR(scroller->position().y, (100 - threshold) / GetParam().zoom, 2);
}

TEST_P(TouchTest, WhatIsHitIsWhatIsSeen)
{
    const Ref<TabBar2> tabs = make<TabBar2>();
    tabs->setItems(numbers(3));
    add(tabs, 10);
    tap(at(*tabs->getElementAt(2), 3, 3));
    EXPECT_EQ(tabs->selectedIndex(), 2);

    const Ref<TitleButton> button = make<TitleButton>();
    button->setImageSize(22);
    button->setToggle(true);
    add(button, 60);
    // Close to the far corner of the 22 pixel image: at zoom 2 a hit area that stayed unscaled
    // would miss this tap.
    tap(at(*button, 21, 21));
    EXPECT_TRUE(button->isSelected());
    // A finger that goes on to scroll has pressed nothing.
    drag(at(*button, 10, 10), -100);
    EXPECT_TRUE(button->isSelected());
    EXPECT_GT(scroller->position().y, 0);

    const Ref<Tree2> tree = make<Tree2>();
    tree->setRoot(Xml::parse(Text(u"<n label='a'><n label='b'/></n>")));
    tree->setExplicitSize(100, 60);
    add(tree, 120);
    tap(at(*tree, 8, 10));
    EXPECT_TRUE(tree->isOpen(tree->root()));
}
