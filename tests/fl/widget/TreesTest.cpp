/*
 * Checks how a tree answers to presses, keys, hovering and changes of size. The fixture shows a
 * tree of three closed branches with its root hidden, 50 pixels high, so that two and a half rows
 * of 20 are in view. Each test gets its own harness and tree, and moves the harness's clock with
 * step where the outcome depends on the time between two inputs.
 */
#include "fl/widget/list/Tree2.h"
#include "platform/control/input/InPlaceEditor.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

class TreesTest : public testing::Test
{
protected:
    TreesTest()
    {
        // Without the root, index 0 is Apples, 1 is Bread and 2 is Cheese, as long as nothing is
        // open.
        tree->setShowsRoot(false);
        tree->setRoot(
            Xml::parse(Text(u"<n><n label='Apples'><n label='Green'/><n label='Red'/></n>"
                            u"<n label='Bread'><n label='Dark'/></n><n label='Cheese'/></n>")));
        tree->setExplicitSize(200, 50);
        harness.show(tree);
    }
    bool isOpen(int index) { return tree->isOpen(tree->itemAt(index)); }

    platform::Harness harness;
    const Ref<Tree2> tree = make<Tree2>();
};

}  // namespace

TEST_F(TreesTest, GesturesThatFollowTooFastCountOnce)
{
    const Event gesture(on::press);
    const auto toggle = [&](const Event* cause) {
        // Asks for the opposite of the present state, so a call that was ignored shows as an
        // unchanged isOpen.
        tree->expandItem(tree->itemAt(0), !isOpen(0), true, cause);
    };
    const auto afterwards = [&](double time, const Event* cause) {
        harness.step(time);
        toggle(cause);
        return isOpen(0);
    };
    EXPECT_TRUE(afterwards(1000, &gesture));
    // Only 50 after the gesture that opened the row, so this one is dropped. The next, 150 after
    // the first, counts again.
    EXPECT_TRUE(afterwards(50, &gesture));
    EXPECT_FALSE(afterwards(100, &gesture));
    EXPECT_TRUE(afterwards(10, nullptr));
    // A call without a cause is carried out at once and doesn't hold up the gesture after it,
    // which counts although the last gesture was only 20 ago.
    EXPECT_FALSE(afterwards(10, &gesture));
}

TEST_F(TreesTest, ASecondPressOnTheSelectedRowOpensIt)
{
    harness.tap(100, 10);
    harness.step(600);
    harness.tap(100, 10);
    // 600 lie between the two taps, too many for a pair; the 300 before the next tap are few
    // enough.
    EXPECT_FALSE(isOpen(0));
    harness.step(300);
    harness.tap(100, 10);
    EXPECT_TRUE(isOpen(0));
    // A tap on another row doesn't count as the second one, nor does one on several selected rows.
    harness.step(300);
    // Apples is open now, so the row at 30 is its child Green.
    harness.tap(100, 30);
    EXPECT_EQ(tree->selectedIndex(), 1);
    tree->setMultiple(true);
    tree->setSelectedIndices({0, 1});
    harness.press(100, 10);
    EXPECT_TRUE(isOpen(0));
    harness.release();
    tree->setSelectedIndices({0});
    tree->setEnabled(false);
    harness.tap(100, 10);
    harness.tap(100, 10);
    EXPECT_TRUE(isOpen(0));
}

TEST_F(TreesTest, TheBarCoversNoLabel)
{
    tree->scroller().setHorizontalAxis(platform::Scroller::Axis::automatic);
    tree->setExplicitSize(50, 50);
    harness.settle();
    const double range = tree->scroller().maximum().x;
    EXPECT_GT(range, 0);
    tree->edit(0);
    // Three rows need 60 pixels and 50 are there, so a vertical bar takes 16 from the width and
    // the editor ends at 34.
    EXPECT_EQ(tree->editor().x() + tree->editor().width(), 50 - 16);
    tree->setExplicitSize(50, 100);
    harness.settle();
    // At a height of 100 all rows fit and the bar goes, and with it the 16 pixels of extra range
    // that let labels scroll clear of it.
    EXPECT_EQ(tree->scroller().maximum().x, range - 16);
}

TEST_F(TreesTest, ATapOnACutRowScrollsOn)
{
    harness.tap(100, 45);
    harness.settle();
    EXPECT_EQ(tree->selectedIndex(), 2);
    // Row 2 reaches from 40 to 60, so 10 more pixels bring it into view whole. Row 0 is still half
    // visible and stays the top one.
    EXPECT_EQ(tree->scroller().position().y, 10);
    EXPECT_EQ(tree->currentRenderer(), tree->rowAt(2));
    EXPECT_EQ(tree->topIndex(), 0);
}

TEST_F(TreesTest, LettersFindItems)
{
    tree->setFocus();
    harness.key('C');
    EXPECT_EQ(tree->selectedIndex(), 2);
    EXPECT_GT(tree->moment(), 0);
    const double moment = tree->moment();
    harness.key('B', {.ctrl = true});
    EXPECT_EQ(tree->selectedIndex(), 2);
    // With Ctrl held the key isn't a search: neither the selection nor the moment of the last
    // letter changes.
    EXPECT_EQ(tree->moment(), moment);
    harness.key(key::space);
    EXPECT_EQ(tree->moment(), -1);
    harness.step(2000);
    harness.key('B');
    harness.key('X');
    // B finds Bread; the X after it finds nothing, which keeps the selection but ends the search,
    // so the moment is -1 again.
    EXPECT_EQ(tree->selectedIndex(), 1);
    EXPECT_EQ(tree->moment(), -1);
}

TEST_F(TreesTest, TipsOfRowsStayOnTheStage)
{
    const Ref<platform::ToolTips> tips = make<platform::ToolTips>(harness.stage());
    tree->setTipFunction([](const Xml& item) { return item.attribute("label") + u" of this year"; });
    harness.settle();
    harness.hover(100, 30);
    harness.step(600);
    ASSERT_TRUE(harness.find<ToolTip2>());
    EXPECT_GT(harness.find<ToolTip2>()->x(), tree->width());

    // Takes the pointer off the tree, so that the next hover enters a row anew.
    harness.hover(100, 300);
    tree->setRowFactory([] { return make<TreeItemRenderer2>(); });
    tree->setExplicitSize(900, 100);
    harness.settle();
    harness.hover(100, 30);
    harness.step(600);
    const auto* tip = harness.find<ToolTip2>();
    ASSERT_TRUE(tip);
    EXPECT_EQ(tip->text(), u"Bread of this year");
    EXPECT_EQ(tip->x(), 600);
    EXPECT_EQ(tip->y(), 30);

    harness.hover(100, 300);
    tree->move(300, 760);
    harness.settle();
    harness.hover(400, 775);
    harness.step(600);
    // Looked up again, because the pointer from before belongs to the earlier tip.
    tip = harness.find<ToolTip2>();
    ASSERT_TRUE(tip);
    // Beside a row this far down the tip would not fit, so it is pushed back until it ends at 990
    // and 790.
    EXPECT_EQ(tip->x() + tip->width(), 990);
    EXPECT_EQ(tip->y() + tip->height(), 790);
}
