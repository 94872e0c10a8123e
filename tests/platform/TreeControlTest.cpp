/*
 * Checks Tree with taps, keys and clicks: opening branches, selecting, editing labels, and keeping
 * its state when the model is replaced. show() prepares a tree with a hidden root and writes its
 * open and close events to log, and rows() gives the labels on show as one string. Rows are 20
 * pixels high, so a place like (100, 70) means row 3. Changes to the tree take effect when the
 * harness settles, which rows() does before it reads.
 */
#include "platform/control/input/EditEvent.h"
#include "platform/control/input/InPlaceEditor.h"
#include "platform/control/list/Tree.h"
#include "platform/control/list/TreeRow.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// A tree that recognises its items by their attribute `data`.
class KeyedTree : public Tree
{
    CLASS_NAME(KeyedTree, Tree, "quorvane.test.KeyedTree")
protected:
    // Two elements with the same key count as the same item, even when they come from different
    // models.
    Text keyOf(const Xml& item) const override { return item.attribute("data"); }
};

// Each call parses anew, so two models share no elements. Only the label of b can change, while
// its `data` stays, which lets a tree with keys recognise it. The name goes into the markup as it
// is and must not contain a quote or other markup.
Xml model(const Text& nameOfB = u"b")
{
    const Xml root =
        Xml::parse(Text(u"<n><n label='a' data='a'><n label='a1' data='a1'><n label='a11' data='a11'/></n>"
                        u"<n label='a2' data='a2'/></n><n label='" +
                        nameOfB + u"' data='b'/><n label='c' data='c' isBranch='true'/></n>"));
    return root;
}

class TreeControlTest : public testing::Test
{
protected:
    // A test may call this twice; the later tree takes the place of the earlier one in `tree`, and
    // rows() and tapSign() then use the new one.
    void show(const Ref<Tree>& shown)
    {
        tree = shown;
        tree->setShowsRoot(false);
        tree->setRoot(model());
        tree->setExplicitSize(200, 200);
        for (const Name type : {on::itemOpen, on::itemClose})
            tree->listen(type, Handler(tree.get(), u"log", [this](Event& event) {
                             log = log + event.type.text() + u" " +
                                   dynamic_cast<TreeEvent&>(event).item.attribute("label") + u" ";
                         }));
        h.show(tree);
    }
    Text rows()
    {
        h.settle();
        Text rows = u"";
        // A tree may have no item list yet, which counts as no rows.
        for (int i = 0; i < (tree->items() ? tree->items()->size() : 0); ++i)
            rows = rows + textOf(tree->items()->at(i)) + u" ";
        return rows;
    }
    // Taps the sign that opens a row.
    void tapSign(int index)
    {
        // The row must be in view, since the cast result is used without a check. The sign stands
        // behind the indent, so its place depends on the depth of the row.
        const auto* row = dynamic_cast<TreeRow*>(tree->rowAt(index));
        const Point place = row->localToStage({row->indent() + 8, 10});
        h.tap(place.x, place.y);
    }

    Harness h;
    Ref<Tree> tree;
    Text log = u"";
};

}  // namespace

TEST_F(TreeControlTest, BranchesOpenUnderAFingerAndSilentlyByCode)
{
    show(make<Tree>());
    EXPECT_EQ(rows(), u"a b c ");
    tapSign(0);
    EXPECT_EQ(rows(), u"a a1 a2 b c ");
    // Tapping the sign opens the branch without selecting its row.
    EXPECT_EQ(tree->selectedIndex(), -1);
    EXPECT_EQ(log, u"itemOpen a ");
    tree->setOpen(tree->itemAt(1), true);
    EXPECT_EQ(rows(), u"a a1 a11 a2 b c ");
    // The selection moves with its items.
    h.tap(100, 70);
    EXPECT_EQ(tree->selectedNode().attribute("label"), u"a2");
    tree->setOpen(tree->itemAt(1), false);
    EXPECT_EQ(tree->selectedIndex(), 2);
    EXPECT_EQ(log, u"itemOpen a ");

    tree->setFocus();
    log = u"";
    // From a2 the first left goes up to a and the second closes it. The first right opens a again,
    // the next steps down to a1 and the last opens that. Steps between rows log nothing, so five
    // keys leave three events.
    for (const int code : {key::left, key::left, key::right, key::right, key::right})
        h.key(code);
    EXPECT_EQ(log, u"itemClose a itemOpen a itemOpen a1 ");
    EXPECT_EQ(tree->selectedNode().attribute("label"), u"a1");
    tree->setAllOpen(tree->root(), false);
    EXPECT_EQ(rows(), u"a b c ");
    // Its item is hidden once a is closed, so the selection is dropped.
    EXPECT_FALSE(tree->selectedNode());
}

TEST_F(TreeControlTest, OpenRowsAndThePlaceSurviveANewModel)
{
    show(make<KeyedTree>());
    tree->setAllOpen(tree->root(), true);
    tree->setExplicitSize(200, 60);
    // Settling first gives the scroller its range: six rows of 20 in a height of 60 allow up to
    // 60, so 40 is a valid position.
    rows();
    tree->scroller().setPosition({0, 40});
    tree->setRoot(model(u"B"));
    EXPECT_EQ(rows(), u"a a1 a11 a2 B c ");
    EXPECT_EQ(tree->scroller().position().y, 40);
    EXPECT_EQ(tree->openItems().size(), 3u);

    // Without keys, an element is only the same as itself.
    show(make<Tree>());
    tree->setAllOpen(tree->root(), true);
    tree->setRoot(model(u"B"));
    EXPECT_EQ(rows(), u"a B c ");
}

TEST_F(TreeControlTest, WhatAHookDidToARowNeverShowsOnAnother)
{
    show(make<Tree>());
    tree->setAllOpen(tree->root(), true);
    tree->setExplicitSize(200, 40);
    int made = 0;
    tree->setRowHook([&](ListRow&) { ++made; });
    tree->redraw();
    // The height of 40 holds two rows, and the hook runs once for each.
    EXPECT_EQ(made, 2);
    // A weak reference doesn't keep the row alive, so it shows whether the tree destroyed the row
    // once it scrolled away.
    const Weak<ListRow> first = tree->rowAt(0);
    tree->scroller().setPosition({0, 40});
    h.settle();
    EXPECT_FALSE(first);
    tree->scroller().setPosition({});
    h.settle();
    // Two rows at first, two after scrolling down and two after scrolling back: with a hook set,
    // rows are made anew instead of being reused.
    EXPECT_EQ(made, 6);
    EXPECT_EQ(tree->createdRowCount(), 2);
}

TEST_F(TreeControlTest, ALabelIsEditedByASecondTap)
{
    show(make<Tree>());
    tree->setEditable(true);
    // The first tap selects the row. The second one edits it, and a second between them shows that
    // it needn't be a double tap.
    h.tap(100, 30);
    EXPECT_FALSE(tree->isEditing());
    h.step(1000);
    h.tap(30, 30);
    ASSERT_TRUE(tree->isEditing());
    // Typing replaces the old label as a whole, since the result is "beta" and not "bbeta".
    h.type(QStringLiteral("beta"));
    // The tree ignores taps in the editor.
    h.tap(30, 30);
    h.tap(30, 30);
    EXPECT_EQ(tree->editor().text(), u"beta");
    EXPECT_TRUE(tree->isEditing());
    h.key(key::enter);
    EXPECT_EQ(rows(), u"a beta c ");
    EXPECT_TRUE(h.find(QStringLiteral("beta")));

    // A listener that cancels the end of the edit has to keep the text itself.
    Text heard;
    tree->listen(on::editEnd, Handler(tree.get(), u"end", [&](Event& event) {
                     heard = dynamic_cast<EditEvent&>(event).text;
                     event.cancel();
                 }));
    // The edit can also be started by code, without a tap and without a selection.
    tree->edit(0);
    EXPECT_EQ(tree->editor().text(), u"a");
    h.type(QStringLiteral("x"));
    // Three rows end at 60, so this tap hits the empty part of the tree and ends the edit. The
    // listener hears "x", but as it cancels the event the label stays "a".
    h.tap(100, 150);
    EXPECT_EQ(heard, u"x");
    EXPECT_FALSE(tree->isEditing());
    EXPECT_EQ(rows(), u"a beta c ");

    tree->listen(on::editBeginning, Handler(tree.get(), u"no", [](Event& event) { event.cancel(); }));
    h.tap(30, 10);
    h.step(1000);
    h.tap(30, 10);
    EXPECT_FALSE(tree->isEditing());
}

TEST_F(TreeControlTest, LongLabelsScrollAcross)
{
    show(make<Tree>());
    tree->scroller().setHorizontalAxis(Scroller::Axis::automatic);
    tree->setExplicitSize(60, 200);
    h.settle();
    // The short labels fit, so there is nothing to scroll sideways yet.
    EXPECT_EQ(tree->scroller().maximum().x, 0);
    Xml item = tree->itemAt(1);
    // The handle refers to the tree's own element, so the change is made in the model itself;
    // elementsChanged() has the tree take it up.
    item.setAttribute("label", u"A name that is much wider than this tree");
    tree->elementsChanged();
    h.settle();
    EXPECT_GT(tree->scroller().maximum().x, 100);
}

TEST_F(TreeControlTest, ManyRowsAreSelectedWithCtrlAndShift)
{
    show(make<Tree>());
    tree->setMultiple(true);
    tree->setAllOpen(tree->root(), true);
    rows();
    const auto click = [&](int row, ModifierKeys keys) {
        const Point place{100, row * 20.0 + 10};
        // The harness is bypassed here because the press and the release need the mouse as their
        // source and the modifier keys.
        h.stage().pointer().press(place, Pointer::Source::mouse, keys);
        h.stage().pointer().release(place, Pointer::Source::mouse, keys);
        h.settle();
    };
    click(1, {});
    // Shift takes in everything from the row clicked before, 1, up to 3. Ctrl then flips single
    // rows: 5 is added and 2 is taken out, which leaves 1, 3 and 5. A click without keys drops
    // them for row 4.
    click(3, {.shift = true});
    EXPECT_EQ(tree->selectedIndices(), (std::vector{1, 2, 3}));
    click(5, {.ctrl = true});
    click(2, {.ctrl = true});
    EXPECT_EQ(tree->selectedIndices(), (std::vector{1, 3, 5}));
    click(4, {});
    EXPECT_EQ(tree->selectedIndices(), (std::vector{4}));
}

TEST_F(TreeControlTest, ThePressSelectsAndLeavesASelectionWholeUntilItIsATap)
{
    show(make<Tree>());
    const double row = tree->rowHeight();
    // One and a half row heights is the middle of row 1. It is selected while the pointer is still
    // down.
    h.press(100, 1.5 * row);
    EXPECT_EQ(tree->selectedIndices(), std::vector{1});
    h.release();

    tree->setSelectedIndices({0, 1});
    // Row 0 already belongs to the selection, so the press changes nothing. Only the release,
    // which makes it a tap, reduces the selection to this row.
    h.press(100, 0.5 * row);
    EXPECT_EQ(tree->selectedIndices(), (std::vector{0, 1}));
    h.release();
    EXPECT_EQ(tree->selectedIndices(), std::vector{0});
}
