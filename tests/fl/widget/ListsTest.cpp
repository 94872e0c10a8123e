/*
 * Drives a list of three rows by code, finger, mouse and keyboard, and checks its selection,
 * scrolling, tips, in-place editing and drop marks. The list is 60 pixels high, so a row takes 20
 * and a touch at y = 30 meets the middle one. Listeners write the names of events into a log,
 * which tests read to see what was fired and in which order. Settings made before the list is
 * shown are part of what is tested, so each test shows it at its own moment.
 */
#include "fl/widget/list/ItemEditEvent.h"
#include "fl/widget/list/List2.h"
#include "fl/widget/list/ListItemRenderer2.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/control/DragManager.h"
#include "platform/control/Label.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/InPlaceEditor.h"
#include "platform/text/Markup.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

class ListsTest : public testing::Test
{
protected:
    ListsTest()
    {
        list->setItems(listOf<Value>({u"North", u"South", u"West"}));
        list->setExplicitSize(200, 60);
        for (const Name type :
             {on::change, ItemClickEvent::ITEM_CLICK, ItemEditEvent::EDIT_BEGIN, ItemEditEvent::EDIT_END})
            list->listen(type, Handler(list.get(), u"log",
                                       [this](Event& event) { log += event.type.text().string() + u' '; }));
    }
    void show() { harness.show(list); }
    ListItemRenderer2& row(int index) { return dynamic_cast<ListItemRenderer2&>(*list->rowAt(index)); }
    void doubleTap(double x, double y)
    {
        harness.tap(x, y);
        harness.tap(x, y);
        harness.settle();
        // Drops the clicks and the start of an edit, so that the log then holds just what follows.
        log.clear();
    }
    // Hands over the log and empties it in one step.
    QString logged() { return std::exchange(log, {}); }

    platform::Harness harness;
    const Ref<List2> list = make<List2>();
    QString log;
};

}  // namespace

TEST_F(ListsTest, IndexAndItemGoTogetherAndCodeIsSilent)
{
    show();
    list->setSelectedIndex(1);
    EXPECT_EQ(list->selectedItem(), Value(u"South"));
    // The selection follows its item: with East in front, South moves from 1 to 2. Removing North
    // brings it back to 1, where the new item takes over the selection.
    list->addItemAt(u"East", 0);
    EXPECT_EQ(list->selectedIndex(), 2);
    EXPECT_EQ(list->removeItemAt(1), Value(u"North"));
    list->setItemAt(u"Far south", 1);
    EXPECT_EQ(list->selectedItem(), Value(u"Far south"));
    list->removeItemAt(1);
    // Removing the selected item leaves nothing selected, and no neighbour takes its place.
    EXPECT_EQ(list->selectedItem(), Value());
    list->setSelectedItems({u"West", u"East"});
    EXPECT_TRUE(list->isItemSelected(u"East"));
    // An index past the end clears the selection.
    list->setSelectedIndex(5);
    EXPECT_EQ(list->selectedItem(), Value());
    // When two items are alike, the selected one stays selected.
    list->setItems(listOf<Value>({u"North", u"South", u"North"}));
    list->setSelectedIndex(2);
    list->setSelectedItem(u"North");
    EXPECT_EQ(list->selectedIndex(), 2);
    EXPECT_EQ(logged(), u"");

    harness.settle();
    harness.tap(100, 30);
    // The click is reported before the change that it causes.
    EXPECT_EQ(logged(), u"itemClick change ");
    list->setItems({});
    // Without a collection there is nowhere to put an item, so it is dropped.
    list->addItem(u"lost");
    EXPECT_EQ(list->length(), 0);
}

TEST_F(ListsTest, ScrollSettingsWaitForTheScroller)
{
    list->setVerticalScrollPolicy(u"off");
    list->setVerticalScrollPosition(40);
    list->setExplicitSize(200, 20);
    // Until the list is shown, the getters give an empty policy and -1, but the values set are
    // kept and applied later.
    EXPECT_EQ(list->verticalScrollPolicy(), u"");
    EXPECT_EQ(list->verticalScrollPosition(), -1);
    show();
    EXPECT_EQ(list->verticalScrollPolicy(), u"off");
    // With a height of 20, one row fits. Position 40 is therefore the start of the third row.
    EXPECT_EQ(list->verticalScrollPosition(), 40);
    EXPECT_EQ(list->rowAt(2)->item(), Value(u"West"));
    // A finger doesn't move the list.
    harness.drag({100, 10}, {100, 60});
    harness.release();
    harness.step(500);
    EXPECT_EQ(list->scroller().position().y, 40);
}

TEST_F(ListsTest, RowsShowIconsAndTips)
{
    list->setShowDataTips(true);
    // An empty answer makes the row fall back to its label, so West shows its own name.
    list->setDataTipFunction([](const Value& item) { return item == Value(u"West") ? Value() : u"A tip"; });
    show();
    EXPECT_EQ(row(0).toolTip(), u"A tip");
    EXPECT_EQ(row(2).toolTip(), u"West");
    auto* label = dynamic_cast<platform::Label*>(harness.find(QStringLiteral("North")));
    EXPECT_EQ(label->x(), 3);
    // The room for an icon stays when an item has none.
    list->setIconFunction([](const Value&) { return Value(); });
    harness.settle();
    EXPECT_EQ(label->x(), 6);

    // Has to be held while the mouse hovers, as it is what brings up the tips here.
    const Ref<platform::ToolTips> tips = make<platform::ToolTips>(harness.stage());
    list->setItemAt(u"<b>West", 2);
    list->setDataTipFunction({});
    harness.settle();
    harness.hover(100, 50);
    harness.step(600);
    ASSERT_TRUE(harness.find<ToolTip2>());
    // The tip's text is read as markup, so the label must be escaped for its tag to show as plain
    // characters.
    EXPECT_EQ(platform::readMarkup(harness.find<ToolTip2>()->text()).text, u"<b>West");
}

TEST_F(ListsTest, ALabelIsChangedInPlace)
{
    show();
    doubleTap(50, 30);
    EXPECT_FALSE(harness.find<platform::InPlaceEditor>());

    list->setEditable(true);
    doubleTap(50, 30);
    platform::InPlaceEditor& editor = row(1).editor();
    ASSERT_TRUE(editor.isOpen());
    // Enter without a change closes the editor, reports no end of the edit and gives the focus
    // back to the list.
    harness.key(key::enter);
    EXPECT_FALSE(editor.isOpen());
    EXPECT_EQ(logged(), u"");
    EXPECT_TRUE(list->hasFocus());

    // Typed letters stay in the editor.
    doubleTap(50, 30);
    // If the letter reached the list, it would select West.
    harness.type(QStringLiteral("w"));
    harness.key(key::escape);
    EXPECT_EQ(logged(), u"");
    EXPECT_EQ(list->selectedIndex(), 1);
    EXPECT_EQ(editor.text(), u"South");

    // Cancelling the end event keeps the editor open with the typed text. The handler is kept in a
    // variable because the same one is needed to remove it.
    const Handler refuse(list.get(), u"refuse", [](Event& event) { event.cancel(); });
    list->listen(ItemEditEvent::EDIT_END, refuse);
    doubleTap(50, 30);
    harness.type(QStringLiteral("Way down"));
    harness.key(key::enter);
    EXPECT_EQ(logged(), u"edit_over ");
    EXPECT_TRUE(editor.isOpen());
    EXPECT_EQ(editor.text(), u"Way down");
    list->unlisten(ItemEditEvent::EDIT_END, refuse);
    // A touch elsewhere ends the edit, too, as it takes the focus.
    harness.tap(50, 10);
    EXPECT_FALSE(editor.isOpen());
    EXPECT_TRUE(harness.find(QStringLiteral("Way down")));
    // The row shows the new text, but the list doesn't write it into the item. That is left to a
    // listener.
    EXPECT_EQ(list->getItemAt(1), Value(u"South"));
}

TEST_F(ListsTest, AnEditedRowGoesOnWithItsItem)
{
    list->setEditable(true);
    list->setShowDataTips(true);
    show();
    const auto edit = [this](const QString& text) {
        doubleTap(50, 30);
        harness.type(text);
        harness.key(key::enter);
    };
    edit(QStringLiteral("Down"));
    EXPECT_EQ(row(1).toolTip(), u"Down");
    // A new item replaces the text typed into the row, so the next edit starts from East.
    list->setItemAt(u"East", 1);
    harness.settle();
    doubleTap(50, 30);
    EXPECT_EQ(row(1).editor().text(), u"East");
    harness.key(key::escape);

    // A listener that keeps the text has to show the item anew.
    list->listen(ItemEditEvent::EDIT_END, Handler(list.get(), u"keep", [this] {
                     // Writing into the array directly tells the list nothing, hence the call that
                     // follows.
                     list->items()->items()[1] = row(1).editor().text();
                     list->itemChanged(1);
                 }));
    edit(QStringLiteral("Right"));
    EXPECT_TRUE(harness.find(QStringLiteral("Right")));
}

TEST_F(ListsTest, KeysReachTheListAndPassADisabledOne)
{
    const Ref<platform::Button> next = make<platform::Button>(u"Next");
    show();
    harness.show(next, 0, 100);
    // Brings the focus to the list, so that the letter reaches it and selects the item that starts
    // with it.
    list->actionPerformed();
    harness.key('W');
    EXPECT_EQ(list->selectedIndex(), 2);
    harness.key('X');
    EXPECT_EQ(list->selectedIndex(), 2);
    // Disabling the list while it has the focus passes the focus on to the next control.
    list->setEnabled(false);
    EXPECT_TRUE(next->hasFocus());
    EXPECT_EQ(list->calculateDropIndex(), 0);
    list->setFocus();
    EXPECT_TRUE(next->hasFocus());

    list->setEditable(true);
    logged();
    // Two single taps are used because the helper for double taps would clear the log before it is
    // read.
    harness.tap(50, 30);
    EXPECT_EQ(logged(), u"");
    harness.tap(50, 30);
    EXPECT_FALSE(harness.find<platform::InPlaceEditor>());
}

TEST_F(ListsTest, ADropIsMarkedBetweenTheRows)
{
    show();
    const Ref<platform::DragEvent> drag = make<platform::DragEvent>(on::dragOver);
    drag->stage = {50, 29};
    // The middle of the second row is at 30. Above it the drop goes before the row, and below it
    // after.
    EXPECT_EQ(list->calculateDropIndex(drag.get()), 1);
    drag->stage = {50, 31};
    EXPECT_EQ(list->calculateDropIndex(drag.get()), 2);
    const QImage before = harness.picture();
    list->showDropFeedback(*drag);
    harness.settle();
    // The mark for index 2 lies on the border between the second and third rows, at 2 * 20 = 40.
    EXPECT_NE(harness.picture().pixel(50, 40), before.pixel(50, 40));
    list->hideDropFeedback();
    harness.settle();
    EXPECT_EQ(harness.picture(), before);
}

TEST_F(ListsTest, ADragLabelIsAsLargeAsItsText)
{
    const Ref<DragLabel> label = make<DragLabel>(u"Total sales");
    // The picture can be taken without showing the label, which has to measure itself for it.
    const QImage picture = label->picture();
    EXPECT_FALSE(label->isOnStage());
    EXPECT_GT(label->width(), 25 + 10 + 30);
    EXPECT_GT(picture.width(), label->width());
    harness.show(label);
    EXPECT_EQ(harness.find(QStringLiteral("Total sales"))->localToStage({}).x, 26);
}
