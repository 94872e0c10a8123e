/*
 * Checks the static helpers of GUITool on small components: child handling, tab order, scroll bar
 * hits, marks on list rows and menu captions. Tests that depend on a place or on the pointer show
 * their components on a harness first, while the others call the helpers directly.
 */
#include "fl/ContextManager.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/control/list/LabelRow.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/text/TextField.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

using platform::Component;
using platform::Container;

namespace {

// Reports whatever a test puts into bound. A change to it shows once the rows are built anew,
// hence the call to itemsChanged() in the test.
class FieldList : public platform::ListBox, public HasSelectedEntries
{
    CLASS_NAME(FieldList, platform::ListBox, "quorvane.test.FieldList")
public:
    std::vector<Text> selectedEntries() const override { return bound; }

    std::vector<Text> bound;
};

// A component whose number says what it stands in front of.
class Layered : public Component, public HasZIndex
{
    CLASS_NAME(Layered, Component, "quorvane.test.Layered")
public:
    double getZIndex() const override { return 3; }
};

}  // namespace

TEST(DisplayToolsTest, BothKindsOfContainersAreOne)
{
    // A plain component and a Container keep their children through different classes, and the
    // helpers have to treat both alike.
    for (const Ref<Component>& parent : {make<Component>(), Ref<Component>(make<Container>())}) {
        const Ref<Component> a = make<Component>(), b = make<Component>(), inner = make<Component>();
        GUITool::addElement(parent.get(), a);
        GUITool::addElement(parent.get(), b);
        GUITool::activate(*a);
        // Activating moves the child behind its sibling in the order, to index 1, and deactivating
        // moves it back to 0.
        EXPECT_EQ(GUITool::getElementIndex(parent.get(), a.get()), 1);
        GUITool::deactivate(*a);
        EXPECT_EQ(GUITool::getElementIndex(parent.get(), a.get()), 0);
        inner->setId(u"x");
        b->addChild(inner);
        EXPECT_EQ(GUITool::getChildByName(parent.get(), u"x"), inner);
        GUITool::clearAll(*parent);
        EXPECT_EQ(GUITool::getNumElements(parent.get()), 0);
    }
    // A null parent is accepted: adding does nothing, and count and index are 0.
    GUITool::addElement(nullptr, make<Component>());
    EXPECT_EQ(GUITool::getNumElements(nullptr), 0);
    EXPECT_EQ(GUITool::getElementIndex(nullptr, nullptr), 0);
}

TEST(DisplayToolsTest, TheTabOrderFollowsThePlaceOnTheStage)
{
    platform::Harness harness;
    const Ref<Component> plain = make<Component>();
    const Ref<Layered> layered = make<Layered>();
    harness.show(plain, 10, 20);
    harness.show(layered, -5, 20);
    // For the plain one this is 100 + 2000 + 50 = 2150, with the row weighing far more than the
    // column. The layered one gets 2103: its z-index is added, and its x of -5 takes nothing off.
    EXPECT_EQ(GUITool::getTabIndex(*plain), 100 + 20 * 100 + 10 * 5);
    EXPECT_EQ(GUITool::getTabIndex(*layered), 100 + 20 * 100 + 3);
}

TEST(DisplayToolsTest, APressOnAScrollBarIsTold)
{
    platform::Harness harness;
    const Ref<platform::Scroller> scroller = make<platform::Scroller>();
    const Ref<Component> content = make<Component>();
    // Ten times the height of the scroller, so that there is a bar at its right edge, where x = 95
    // hits it and x = 50 does not.
    content->setExplicitSize(100, 1000);
    content->setHitWhole(true);
    scroller->setContent(content);
    scroller->setExplicitSize(100, 100);
    harness.show(scroller);
    harness.hover(95, 10);
    EXPECT_TRUE(GUITool::isOnScrollBar(scroller.get()));
    harness.hover(50, 50);
    EXPECT_FALSE(GUITool::isOnScrollBar(scroller.get()));
    EXPECT_FALSE(GUITool::isOnScrollBar(nullptr));
}

TEST(DisplayToolsTest, FieldsAreGreyOrMarkedWithoutAChangeToTheirLabels)
{
    platform::Harness harness;
    const Ref<FieldList> list = make<FieldList>();
    const auto field = [](const Text& label, const Text& data) {
        return Value(recordOf({{u"label", label}, {u"data", data}}));
    };
    list->setRowFactory([] { return make<platform::LabelRow>(); });
    // The first label has a star of its own, which must survive when the mark is added and taken
    // away. The second item writes its name with "^", yet has to match "Orders.Total".
    list->setItems(listOf<Value>({field(u"Price *2", u"a"), field(u"Total", u"Orders^Total")}));
    list->setExplicitSize(200, 100);
    list->bound = {u"a"};
    list->setRowHook(GUITool::createItemRendererFunc(*list, {u"Orders.Total"}));
    harness.show(list);
    EXPECT_TRUE(harness.find(QStringLiteral("Price *2 *")));
    list->setSelectedIndex(1);
    auto* total = dynamic_cast<platform::Component*>(harness.find(QStringLiteral("Total")));
    ASSERT_TRUE(total);
    // Still grey although the row is selected.
    EXPECT_EQ(total->styleNumber(u"color"), 0x888888);
    EXPECT_EQ(list->rowAt(0)->styleText(u"fontWeight"), u"bold");

    list->bound.clear();
    // Runs the row hook again, which must also undo the bold type and the star on a row that had
    // them.
    list->itemsChanged();
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("Price *2")));
    EXPECT_EQ(list->rowAt(0)->styleText(u"fontWeight"), u"normal");
}

TEST(DisplayToolsTest, ShortcutsStandAtTheRightEdgeOfAMenu)
{
    EXPECT_EQ(GUITool::layoutMenu(u"Copy", u"Ctrl+C"), u"Copy\tCtrl+C");
    EXPECT_EQ(GUITool::layoutMenu(u"Copy", u""), u"Copy");
    // This browser shows no tabs in its menus.
    ContextManager::put(u"browserType", u"Chrome");
    const Text padded = GUITool::layoutMenu(u"Copy", u"Ctrl+C");
    // The setting is shared by the whole program and would change the menus of later tests.
    ContextManager::remove(u"browserType");
    // Spaces fill the gap up to a width of about 210. They come in whole steps, hence the
    // tolerance.
    EXPECT_NEAR(platform::measureText(padded, {}).width, 210, 5);
    EXPECT_TRUE(padded.view().startsWith(u"Copy  ") && padded.view().endsWith(u"  Ctrl+C"));

    EXPECT_EQ(GUITool::dataIndexOf(12, GUITool::getFontSizes()), 6);
    // 13 is not among the sizes, and the nearest one is not taken instead.
    EXPECT_EQ(GUITool::dataIndexOf(13, GUITool::getFontSizes()), -1);
}
