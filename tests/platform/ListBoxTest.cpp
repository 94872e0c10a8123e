#include "platform/control/list/ListBox.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Surface.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// A row with an icon at its left end.
class IconRow : public ListRow
{
    CLASS_NAME(IconRow, ListRow, "quorvane.test.IconRow")
public:
    void createChildren() override
    {
        icon = make<Component>();
        icon->setHitWhole(true);
        icon->setActualSize(20, 20);
        addChild(icon);
    }
    Ref<Component> icon;
};

class ListBoxTest : public testing::Test
{
protected:
    void SetUp() override
    {
        const auto items = make<ValueList>();
        for (int i = 0; i < 1000; ++i)
            items->add(i);
        list = make<ListBox>();
        list->setRowFactory([] { return make<IconRow>(); });
        list->setItems(items);
        list->setExplicitSize(200, 100);
        h.show(list);
        list->listen(on::change, Handler(list.get(), u"c", [this] { log += QStringLiteral("change "); }));
    }

    Harness h;
    Ref<ListBox> list;
    QString log;
};

}  // namespace

TEST_F(ListBoxTest, ATapSelectsBeforeTheRowsOwnHandlersRun)
{
    list->setSelectedIndex(1);
    auto* row = dynamic_cast<IconRow*>(list->rowAt(2));
    ASSERT_TRUE(row);
    row->icon->listen(on::tap,
                      Handler(row, u"i", [this] { log += QString::number(list->selectedIndex()) + u' '; }));
    h.tap(*row->icon);
    EXPECT_EQ(log, u"2 change ");
    EXPECT_TRUE(row->isSelected());

    list->setSelectedIndex(3);
    EXPECT_FALSE(row->isSelected());
    h.tap(100, 70);
    EXPECT_EQ(log, u"2 change ");
    list->listen(on::changing, Handler(list.get(), u"no", [](Event& event) { event.cancel(); }));
    h.tap(100, 10);
    EXPECT_EQ(list->selectedIndex(), 3);
}

TEST_F(ListBoxTest, NewItemsThatWaitForAFingerTakeNothingFromItsTap)
{
    Value chosen;
    list->listen(on::change, Handler(list.get(), u"chosen", [&] { chosen = list->selectedItem(); }));
    h.press(100, 50);
    list->whenLetGo({list.get(), [this] { list->setItems(listOf<Value>({7, 8, 9})); }});
    h.release();
    EXPECT_EQ(chosen, Value(2));
    h.settle();
    EXPECT_EQ(list->items()->size(), 3);
}

TEST_F(ListBoxTest, DraggedItHoldsNoMoreRowsThanItShows)
{
    h.drag({100, 90}, {100, 10}, 8);
    h.release();
    h.step(2000);
    EXPECT_GE(list->scroller().position().y, 70);
    EXPECT_EQ(list->selectedIndex(), -1);
    list->scrollToRow(999);
    h.settle();
    EXPECT_EQ(list->rowAt(999)->item(), Value(999));
    EXPECT_LE(list->createdRowCount(), 6);
    EXPECT_EQ(log, u"");
}

TEST_F(ListBoxTest, SelectionIsKeptInTheOrderOfTheTaps)
{
    list->setMultiple(true);
    for (const double y : {50, 10, 30, 10})
        h.tap(100, y);
    EXPECT_EQ(list->selectedIndices(), (std::vector{2, 1}));
    EXPECT_EQ(log, u"change change change change ");
    list->setItems(listOf<Value>({u"a", u"b"}));
    EXPECT_EQ(list->selectedIndex(), -1);
    list->setSelectedIndex(7);
    EXPECT_EQ(list->selectedItem(), Value());
    list->setSelectedItem(u"b");
    EXPECT_EQ(list->selectedIndex(), 1);
}

TEST_F(ListBoxTest, KeysMoveTheSelection)
{
    list->setFocus();
    for (const int code : {key::down, key::down, key::pageDown, key::up})
        h.key(code);
    EXPECT_EQ(list->selectedIndex(), 4);
    h.key(key::end);
    EXPECT_EQ(list->selectedIndex(), 999);
    EXPECT_TRUE(list->rowAt(999));
}

TEST_F(ListBoxTest, EnteredByAKeyItShowsWhereEnterLeads)
{
    list->setTapsByKeys(true);
    h.key(key::tab);
    ASSERT_TRUE(list->hasFocus());
    h.key(key::enter);
    EXPECT_EQ(list->selectedIndex(), 0);
}

TEST_F(ListBoxTest, WhereATapDoesSomethingArrowsOnlyLeadToARow)
{
    for (const bool marksSeveral : {false, true}) {
        list->setMultiple(marksSeveral);
        list->setTapsByKeys(!marksSeveral);
        list->setSelectedIndex(-1);
        list->setFocus();
        for (const int code : {key::down, key::down, key::down, key::up})
            h.key(code);
        EXPECT_EQ(log, u"");
        h.key(key::enter);
        EXPECT_EQ(list->selectedIndex(), 1);
        h.key(key::down);
        h.key(key::space);
        EXPECT_EQ(list->selectedIndices(), marksSeveral ? std::vector({1, 2}) : std::vector{2});
        EXPECT_EQ(std::exchange(log, {}), u"change change ");
        FocusManager::clearFocus();
    }
}
