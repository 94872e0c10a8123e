#include "fl/widget/button/AccordionHeader2.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace on = platform::on;
using platform::Component;
using platform::Container;

namespace {

// Each copy makes a button of its own.
class CloseAction : public Object, public ITabAction
{
    CLASS_NAME(CloseAction, Object, "quorvane.test.CloseAction")
public:
    CloseAction() : components_{make<Button2>()}
    {
        components_.front()->setExplicitSize(12, 12);
        components_.front()->setName(u"close");
    }
    Ref<Object> clone() const override { return make<CloseAction>(); }
    const std::vector<Ref<Component>>& components() const override { return components_; }

private:
    std::vector<Ref<Component>> components_;
};

class TabsTest : public testing::Test
{
protected:
    TabsTest()
    {
        pane->setExplicitSize(400, 200);
        pane->listen(on::change, Handler(pane.get(), u"count", [this] { ++changes; }));
        harness.show(pane);
    }
    Ref<Container> add(const TabbedPane::Tab& tab)
    {
        const Ref<Container> page = make<Container>();
        pane->addTab(page, tab);
        harness.settle();
        return page;
    }
    TabButton& tab(int index) { return *pane->getTabAt(index); }

    platform::Harness harness{600, 400};
    const Ref<TabbedPane> pane = make<TabbedPane>();
    int changes = 0;
};

}  // namespace

TEST_F(TabsTest, TabsShowTheirPagesAndAreFoundByTheirIds)
{
    const Ref<Container> orders = add({.title = u"Orders", .id = u"1"});
    const Ref<Container> stock = add({.title = u"Stock", .mnemonic = u"x"});
    EXPECT_EQ(pane->selectedIndex(), 0);
    const Ref<Container> prices = add({.title = u"Prices", .id = u"3", .icon = pane->style(u"tableIcon")});
    EXPECT_EQ(pane->selectedIndex(), 2);
    EXPECT_TRUE(tab(2).isSelected());

    // A tab without an id is found by its label, as that shows.
    EXPECT_EQ(pane->indexOfTab(u"Stock(X)"), 1);
    EXPECT_EQ(pane->indexOfTab(u"Stock"), -1);
    changes = 0;
    harness.tap(tab(1));
    EXPECT_TRUE(stock->isVisible());
    EXPECT_EQ(changes, 1);
    pane->setSelectedID(u"nothing");
    pane->setSelectedID(u"1");
    harness.settle();
    EXPECT_TRUE(orders->isVisible());
    EXPECT_TRUE(tab(0).isSelected());

    // The new id stays when another tab comes.
    pane->setID(0, u"new");
    pane->setTitle(0, u"All orders");
    add({.title = u"Costs"});
    EXPECT_EQ(pane->indexOfTab(u"new"), 0);
    EXPECT_EQ(tab(0).label(), u"All orders");
    EXPECT_EQ(pane->getTitle(9), Text());

    EXPECT_EQ(pane->mnemonics(), u" x  ");
    EXPECT_TRUE(pane->removeTabAt(1));
    EXPECT_FALSE(pane->removeTabAt(3));
    harness.settle();
    EXPECT_EQ(pane->getID(1), u"3");
    EXPECT_EQ(pane->mnemonics(), u"   ");
    pane->removeAll();
    harness.settle();
    EXPECT_EQ(pane->getTabCount(), 0);
    EXPECT_EQ(pane->selectedID(), Text());
}

TEST_F(TabsTest, EachTabHasACloseButtonOfItsOwn)
{
    pane->setActions({Ref<CloseAction>(make<CloseAction>())});
    add({.title = u"Orders"});
    add({.title = u"Stock"});
    pane->setActions({});
    add({.title = u"Prices"});
    const auto closeButton = [&](int index) {
        return tab(index).getActions().empty() ? nullptr
                                               : tab(index).getActions().front()->components().front().get();
    };
    ASSERT_TRUE(closeButton(1));
    EXPECT_NE(closeButton(0), closeButton(1));
    EXPECT_FALSE(closeButton(2));

    // A tap that closes a tab doesn't select it.
    int closed = 0;
    closeButton(1)->listen(on::tap, Handler(pane.get(), u"close", [&] { ++closed; }));
    harness.tap(*closeButton(1));
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(pane->selectedIndex(), 0);
}

TEST_F(TabsTest, ATapOnTheMiddleOfANarrowTabShowsItsPage)
{
    pane->setActions({Ref<CloseAction>(make<CloseAction>())});
    for (int i = 0; i < 9; ++i)
        add({.title = u"Orders", .icon = pane->style(u"tableIcon")});
    harness.tap(tab(4));
    EXPECT_EQ(pane->selectedIndex(), 4);
}

TEST_F(TabsTest, TheBarSharesTheRoomAndGivesItBack)
{
    int told = 0;
    pane->listen(TabbedPane::TABBAR_VISIBLE_CHANGED, Handler(pane.get(), u"told", [&] { ++told; }));
    const Ref<Container> page = add({.title = u"A page with a very long name"});
    for (int i = 0; i < 3; ++i)
        add({.title = u"Page"});
    EXPECT_EQ(tab(0).width(), 100);
    EXPECT_EQ(page->bounds(), (platform::Rect{8, pane->getTabHeight() + 8, 384, 184 - pane->getTabHeight()}));

    pane->setStyle(u"tabPlacement", u"bottom");
    pane->requestLayout();
    harness.settle();
    EXPECT_EQ(page->y(), 8);
    EXPECT_EQ(pane->getTabBar()->y(), 200 - pane->getTabHeight());

    for (int i = 0; i < 2; ++i)
        pane->setTabBarVisible(false);
    harness.settle();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(page->bounds(), (platform::Rect{0, 0, 400, 200}));

    const Ref<TabbedPane> small = make<TabbedPane>();
    small->setStyle(u"horizontalGap", 2);
    for (int i = 0; i < 3; ++i)
        small->addTab(make<Container>());
    harness.show(small);
    EXPECT_EQ(small->width(), 94);
}

TEST_F(TabsTest, HiddenTabsOfAStripTakeNoRoom)
{
    const Ref<TabBar2> bar = make<TabBar2>();
    bar->setStyle(u"horizontalGap", 2);
    bar->setStyle(u"tabStyleName", u"topTab");
    bar->setItems(listOf<Value>(
        {recordOf({{u"label", u"North"}, {u"data", 1}}), u"South", recordOf({{u"label", u"West"}})}));
    harness.show(bar, 0, 300);
    EXPECT_EQ(bar->getElementAt(0)->styleName(), Name(u"topTab"));
    EXPECT_EQ(bar->getElementAt(3), nullptr);
    bar->getElementAt(0)->setVisible(false);
    harness.settle();
    EXPECT_EQ(bar->getElementAt(1)->x(), 0);
    EXPECT_EQ(bar->getElementAt(2)->x(), bar->getElementAt(1)->width() + 2);

    bar->getElementAt(2)->setForeground(0xB23B3B);
    harness.tap(*bar->getElementAt(2));
    EXPECT_EQ(bar->selectedIndex(), 2);
    EXPECT_EQ(dynamic_cast<Component&>(*bar->getElementAt(2)->part(u"labelDisplay")).styleNumber(u"color"),
              0xB23B3B);
}

TEST_F(TabsTest, AnAccordionHeaderIsOpenedByItsFirstLetter)
{
    const Ref<AccordionHeader2> header = make<AccordionHeader2>();
    header->setLabel(u"Assets <1>");
    EXPECT_EQ(header->mnemonic(), u"A");
    EXPECT_EQ(header->label(), u"Assets <1>");
    // Setting the same label again leaves another letter alone.
    header->setMnemonic(u"s");
    header->setLabel(u"Assets <1>");
    EXPECT_EQ(header->mnemonic(), u"s");
    header->setLabel(u"Angles");
    header->setLabel(u" Components");
    EXPECT_EQ(header->mnemonic(), u"A");
    EXPECT_EQ(header->label(), u" Components(A)");
}
