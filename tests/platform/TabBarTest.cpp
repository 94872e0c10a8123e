#include "platform/control/Label.h"
#include "platform/control/pane/TabBar.h"
#include "platform/control/window/ActionBar.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(TabBarTest, HiddenTabsKeepTheirIndexAndTakeNoRoom)
{
    Harness h;
    const auto bar = make<TabBar>();
    const auto items = listOf<Value>({u"Overview", u"Orders", u"Stock"});
    bar->setItems(items);
    bar->setSelectedIndex(1);
    validateNow(*bar);
    ASSERT_TRUE(bar->buttonAt(2));
    bar->buttonAt(0)->setVisible(false);
    h.show(bar);
    EXPECT_EQ(bar->buttonAt(1)->x(), 0);
    EXPECT_EQ(bar->buttonAt(2)->x(), bar->buttonAt(1)->width());

    int changes = 0;
    bar->listen(on::change, Handler(bar.get(), u"change", [&] { ++changes; }));
    h.tapText(QStringLiteral("Stock"));
    h.tapText(QStringLiteral("Stock"));
    EXPECT_EQ(bar->selectedIndex(), 2);
    EXPECT_TRUE(bar->buttonAt(2)->isSelected());
    EXPECT_FALSE(bar->buttonAt(1)->isSelected());
    // A click that is sent by code selects like a finger.
    bar->buttonAt(1)->activate();
    EXPECT_EQ(changes, 2);
    bar->buttonAt(1)->setFocus();
    h.key(key::left);  // nothing there
    h.key(key::right);
    EXPECT_EQ(bar->selectedIndex(), 2);
    EXPECT_EQ(changes, 3);

    items->removeAt(2);
    items->at(0) = u"All";
    bar->itemsChanged();
    h.settle();
    EXPECT_EQ(bar->elementCount(), 2);
    EXPECT_EQ(bar->selectedIndex(), 1);
    EXPECT_EQ(bar->buttonAt(0)->label(), u"All");
}

TEST(ActionBarTest, ItsTitleStandsInTheMiddleWhileTheSidesLetIt)
{
    Harness h(400, 300);
    const auto bar = make<ActionBar>();
    const auto back = make<Component>();
    back->setExplicitSize(100, 40);
    bar->left().addElement(back);
    bar->setTitle(u"Sales");
    h.show(bar);
    EXPECT_EQ(bar->width(), 400);
    EXPECT_EQ(bar->middle().x(), 100);
    EXPECT_EQ(bar->middle().width(), 200);
    bar->setTitle(u"Sales of all regions and products");
    h.settle();
    EXPECT_EQ(bar->middle().x(), 100);
    EXPECT_EQ(bar->middle().width(), 300);
}

TEST(ActionBarTest, ALongTitleTakesTwoLinesBeforeItIsCut)
{
    Harness h(100, 300);
    const auto bar = make<ActionBar>();
    h.show(bar);
    const auto shown = [&](const Text& title) {
        bar->setTitle(title);
        h.settle();
        const auto& label = *h.find<Label>();
        EXPECT_LE(label.localToStage({0, label.height()}).y, bar->height());
        return std::pair(label.lines().size(), label.isCut() || label.text() != title);
    };
    EXPECT_EQ(shown(u"Company Overview"), std::pair(2ul, false));
    EXPECT_EQ(shown(u"Sales of all regions and all products"), std::pair(2ul, true));
    EXPECT_EQ(shown(u"Sales"), std::pair(1ul, false));
}
