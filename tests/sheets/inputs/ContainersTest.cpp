#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/container/VSTabBar.h"
#include "fl/widget/button/TitleButton.h"
#include "tests/sheets/inputs/Inputs.h"

namespace mobile {
namespace {

using fl::TabWindow;

TEST(TabWindowTest, HoldsAsManyTabsAsFitBesideAnArrow)
{
    const std::tuple<double, int, bool, TabWindow> cases[] = {
        {240, 0, false, {0, 3}}, {200, 0, false, {0, 2}}, {200, 1, true, {1, 3}}, {200, 2, true, {2, 3}},
        {200, 2, false, {1, 3}}, {170, 0, false, {0, 1}}, {10, 1, true, {1, 2}},  {200, 9, true, {2, 3}}};
    for (const auto& [room, first, moved, expected] : cases)
        EXPECT_EQ(fl::tabWindow({80, 80, 80}, room, 21, first, moved), expected) << room << " from " << first;
    EXPECT_EQ(fl::tabWindow({}, 100, 21, 0, false), TabWindow());
}

Element tabs(const Word& name, const QStringList& children, double top = 0)
{
    QStringList labels;
    for (const QString& child : children)
        labels << u"Page of "_s + child;
    return infoAt("Tab", name, {0, top, 210, 18})
        .addList("assemblies", "assembly", children)
        .addList("labels", "label", labels)
        .addTexts({{"selected", children.value(0)}});
}

Element page(const Word& name, double top = 36)
{
    return infoAt("Text", name, {0, top, 210, 36}).addTexts({{"text", "Words"}});
}

class ContainersTest : public InputsTest
{
protected:
    std::string showing(const QString& names)
    {
        QStringList all = names.split(u' ');
        all.removeIf([&](const QString& name) { return !sheet.view(name).isVisible(); });
        return all.join(u' ').toStdString();
    }
    static Element embedded(const QStringList& children, int objects)
    {
        return infoAt("Viewsheet", "Inner", {70, 36, 210, 90})
            .set({{"primaryCount", children.size()}, {"assemblyCount", objects}})
            .add(element("viewsheetEntry")
                     .add(element("assetEntry",
                                  {{"class", "quorvane.uql.asset.AssetEntry"}, {"scope", 1}, {"type", 128}})
                              .addTexts({{"path", "Sales/Inner"}})))
            .addList("childAssemblies", "childAssembly", children);
    }
};

TEST_F(ContainersTest, APickedTabShowsItsChildBeforeTheServerHasAnswered)
{
    sheet.open({page("A"), page("B"), tabs("Tabs", {u"A"_s, u"B"_s})});
    EXPECT_EQ(showing(u"A B"_s), "A");
    sheet.hold(u"ChangeTabStateEvent"_s);
    sheet.tap(u"Page of B"_s);
    EXPECT_EQ(showing(u"A B"_s), "B");
    EXPECT_EQ(sheet.last(u"ChangeTabStateEvent"_s).text("compName"), u"B");
    sheet.release();

    sheet.view(u"Tabs"_s).setFocus();
    sheet.harness.key(key::pageUp);
    EXPECT_EQ(showing(u"A B"_s), "A");
}

TEST_F(ContainersTest, OfThousandsOfTabsEachCanBeReached)
{
    QStringList many;
    for (int i = 0; i < 2000; ++i)
        many << u"T%1"_s.arg(i);
    Element strip = tabs("Tabs", many);
    strip.children.back().text = u"T1500"_s;
    sheet.open({strip});
    sheet.view(u"Tabs"_s).setFocus();
    sheet.harness.key(key::pageDown);
    sheet.settle();
    EXPECT_EQ(sheet.last(u"ChangeTabStateEvent"_s).text("compName"), u"T1501");
    EXPECT_TRUE(sheet.shows(u"Page of T1501"_s));
    EXPECT_FALSE(sheet.shows(u"Page of T0"_s));
    sheet.tap(u"Page of T1501"_s);
    sheet.harness.key(key::pageUp);
    sheet.settle();
    EXPECT_EQ(sheet.last(u"ChangeTabStateEvent"_s).text("compName"), u"T1500");
    EXPECT_TRUE(sheet.shows(u"Page of T1500"_s));
}

TEST_F(ContainersTest, AChildShowsAndHidesWithAllThatItHolds)
{
    sheet.open(
        {page("A"), page("B"), page("C"), page("D"),
         infoAt("GroupContainer", "Group", {0, 36, 210, 36}).addList("assemblies", "assembly", {u"D"_s}),
         tabs("Inner", {u"B"_s, u"Group"_s}, 18), tabs("Outer", {u"A"_s, u"Inner"_s})});
    const QString all = u"A Inner B Group D"_s;
    EXPECT_EQ(showing(all), "A");
    sheet.tap(u"Page of Inner"_s);
    EXPECT_EQ(showing(all), "Inner B");
    sheet.tap(u"Page of Group"_s);
    EXPECT_EQ(showing(all), "Inner Group D");
    sheet.tap(u"Page of A"_s);
    EXPECT_EQ(showing(all), "A");
}

TEST_F(ContainersTest, TabsThatHoldThemselvesOrWhatIsMissingDoNoHarm)
{
    sheet.open(
        {page("A"), tabs("Tabs", {u"A"_s, u"Gone"_s}), tabs("Own", {u"Own"_s}, 90), tabs("Empty", {}, 180)});
    sheet.tap(u"Page of Gone"_s);
    EXPECT_EQ(sheet.last(u"ChangeTabStateEvent"_s).text("compName"), u"Gone");
    EXPECT_EQ(showing(u"A Tabs Empty"_s), "Tabs Empty");
    sheet.tap(u"Page of A"_s);
    EXPECT_EQ(showing(u"A"_s), "A");
}

TEST_F(ContainersTest, ArrowsBringTheTabsIntoSightThatDoNotFit)
{
    sheet.open(
        {page("Alpha"), page("Beta"), page("Gamma"), tabs("Tabs", {u"Alpha"_s, u"Beta"_s, u"Gamma"_s})});
    EXPECT_FALSE(sheet.shows(u"Page of Gamma"_s));
    sheet.tap(sheet.view(u"Tabs"_s), {200, 9});
    EXPECT_FALSE(sheet.shows(u"Page of Alpha"_s));
    sheet.harness.save(u"tab-arrows"_s);
    sheet.tap(sheet.view(u"Tabs"_s), {200, 9});
    EXPECT_TRUE(sheet.sent(u"ChangeTabStateEvent"_s).empty());
    sheet.tap(u"Page of Gamma"_s);
    EXPECT_EQ(showing(u"Alpha Beta Gamma"_s), "Gamma");

    // With the next info, earlier tabs take the room behind the last one.
    EXPECT_FALSE(sheet.shows(u"Page of Beta"_s));
    sheet.run({refresh(tabs("Tabs", {u"Alpha"_s, u"Beta"_s, u"Gamma"_s}).set({{"pixelWidth", 260}}))});
    EXPECT_TRUE(sheet.shows(u"Page of Beta"_s));
    EXPECT_FALSE(sheet.shows(u"Page of Alpha"_s));
}

TEST_F(ContainersTest, AnAuthorChangesOnlyTheWidthOfTabs)
{
    sheet.openDesign({page("A", 108), tabs("Tabs", {u"A"_s}, 90)});
    sheet.tap(sheet.view(u"Tabs"_s), {180, 8});
    const Ref box(sheet.view(u"Tabs"_s).getResizeBox());
    ASSERT_TRUE(box);
    const auto pull = [&](platform::Point edge, platform::Point way) {
        sheet.forgetSent();
        sheet.harness.drag(box->localToStage(edge), box->localToStage(edge) + way);
        sheet.harness.release();
        sheet.step(500);
    };
    pull({box->width(), box->height() / 2}, {70, 0});
    ASSERT_EQ(sheet.sent().size(), 1u);
    const Element info = sheet.sent().front().object("info");
    EXPECT_EQ(info.attribute(u"pixelWidth"), u"280");
    EXPECT_EQ(info.attribute(u"pixelHeight"), u"18");

    pull({box->width() / 2, box->height()}, {0, 36});
    EXPECT_EQ(sheet.view(u"Tabs"_s).height(), 18);
}

TEST_F(ContainersTest, TabsOfAnEmbeddedSheetGoByAbsoluteNames)
{
    sheet.open({embedded({u"Inner.A"_s, u"Inner.B"_s, u"Inner.Tabs"_s}, 3), page("Inner.A"), page("Inner.B"),
                tabs("Inner.Tabs", {u"A"_s, u"B"_s})});
    sheet.tap(u"Page of B"_s);
    EXPECT_EQ(showing(u"Inner.A Inner.B"_s), "Inner.B");
    EXPECT_EQ(sheet.last(u"ChangeTabStateEvent"_s).text("tabName"), u"Inner.Tabs");
    EXPECT_EQ(sheet.last(u"ChangeTabStateEvent"_s).text("compName"), u"Inner.B");
}

TEST_F(ContainersTest, AnEmbeddedSheetThatHasMoreOffersToOpenByItself)
{
    sheet.open({embedded({u"Inner.A"_s}, 1), page("Inner.A")});
    sheet.tap(u"Inner.A"_s);
    EXPECT_FALSE(sheet.harness.find<fl::TitleButton>());

    sheet.run({refresh(embedded({u"Inner.A"_s}, 2))});
    sheet.tap(sheet.pane(), {600, 400});
    // The tap hits a place where the sheet has no object.
    sheet.tap(sheet.view(u"Inner"_s), {200, 80});
    sheet.harness.save(u"embedded"_s);
    const auto* icon = sheet.harness.find<fl::TitleButton>();
    ASSERT_TRUE(icon);
    sheet.tap(*icon, {8, 8});
    EXPECT_THAT(sheet.last(u"OpenViewsheetEvent"_s).xml.toXml().toStdString(), testing::HasSubstr("Inner"));
}

}  // namespace
}  // namespace mobile
