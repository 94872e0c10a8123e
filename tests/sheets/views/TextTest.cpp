/*
 * Checks how text objects answer to taps, drags, fresh infos and editing. A test opens element
 * descriptions on a ProbedSheet, acts on the views by name, then reads what the sheet recorded,
 * such as events sent, pages opened and images fetched. Those records gather over the whole test,
 * so an empty one is checked before the step that should fill it.
 */
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/object/cell/VSCell.h"
#include "fl/gui/vs/object/output/VSTextObj.h"
#include "tests/sheets/views/Probe.h"

namespace fl {
namespace {

// A label of North gives the tip To North, but Plain gets a single blank as its tip, so a test can
// see that blank tips are left out of a joined one.
Element linked(Element info, const QStringList& labels)
{
    Element links = element("hyperlinks");
    for (const QString& label : labels) {
        links.add(element("hyperlink")
                      .addTexts({{"name", label},
                                 {"value", QStringLiteral("f(\"www.example.com/%1\",\"_blank\")").arg(label)},
                                 {"tooltip", label == u"Plain" ? u" "_s : u"To "_s + label}}));
    }
    return info.add(links);
}

TEST(Text, ItsOnlyLinkIsFollowedByATapAndNotByAScroll)
{
    ProbedSheet sheet;
    sheet.open({withLook(linked(text("A", {10, 10, 200, 60}), {u"one"_s}), {.lines = sample::Look::Around})});
    sheet.drag(sheet.view(u"A"_s), {50, 30}, {0, 80});
    EXPECT_TRUE(sheet.browser.opened.empty());
    EXPECT_TRUE(sheet.sent(u"OnClickEvent"_s).empty());

    sheet.step(2000);
    sheet.tap(sheet.view(u"A"_s), {10, 12});
    EXPECT_EQ(sheet.browser.opened.size(), 1u);
    const Sent click = sheet.last(u"OnClickEvent"_s);
    EXPECT_EQ(click.text("name"), u"A"_s);
    // The tap at 10, 12 arrives as 9, 11, since the lines around the object take one unit on each
    // side.
    EXPECT_EQ(click.text("x"), u"9"_s);
    EXPECT_EQ(click.text("y"), u"11"_s);
    EXPECT_EQ(click.text("isClickable"), u"true"_s);
    EXPECT_EQ(click.text("autoRefresh"), u"false"_s);
}

TEST(Text, SeveralLinksAreOfferedAndTheirTipsJoined)
{
    const platform::Rect place{10, 10, 200, 60};
    for (const Element& info : {text("A", place), infoAt("Image", "A", place)}) {
        ProbedSheet sheet;
        sheet.open({linked(info, {u"North"_s, u"Plain"_s, u"South"_s})});
        // Three links give two tips, because the blank one adds neither text nor a slash.
        EXPECT_EQ(sheet.view(u"A"_s).toolTip(), u"To North/To South");
        sheet.tap(sheet.view(u"A"_s), {50, 30});
        EXPECT_TRUE(sheet.browser.opened.empty());
        sheet.tap(u"South"_s);
        EXPECT_EQ(sheet.browser.opened.size(), 1u);
    }
}

TEST(Text, OneThatIsNotClickableSendsNothing)
{
    ProbedSheet sheet;
    sheet.open({text("A", {10, 10, 200, 60})});
    sheet.tap(u"A"_s);
    EXPECT_TRUE(sheet.sent().empty());
}

TEST(Text, PopsUpAnotherObject)
{
    ProbedSheet sheet;
    sheet.open({text("A", {10, 10, 200, 60}).set({{"popOption", 1}}).addTexts({{"popComponent", "B"}}),
                flagged(text("B", {300, 10, 100, 30}, "More"), "visible", false)});
    sheet.tap(u"A"_s);
    // The list fixes the order too: the click goes out before the request for the tip view, which
    // names the tapped A and not the hidden B.
    EXPECT_EQ(sheet.sentNames(), QStringList({u"OnClickEvent"_s, u"GetTipViewEvent"_s}));
    EXPECT_EQ(sheet.last(u"GetTipViewEvent"_s).text("objName"), u"A"_s);
}

TEST(Text, GrowsWithItsWordsAndShowsItsHighlight)
{
    // Keeps the name A in each info, so the refresh changes the same view instead of adding
    // another.
    const auto note = [](const Word& words) {
        return withLook(
            text("A", {10, 10, 100, 200}, words).set({{"autoSize", true}, {"highlightBg", 0xFF0000}}),
            {.ground = 0x00FF00, .wraps = true});
    };
    ProbedSheet sheet;
    sheet.open({note("One")});
    const double oneLine = sheet.view(u"A"_s).height();
    EXPECT_LT(oneLine, 30);
    sheet.run({refresh(note("One line and then another and a third of them"))});
    EXPECT_GT(sheet.view(u"A"_s).height(), 2 * oneLine);
    EXPECT_EQ(sheet.view(u"A"_s).width(), 100);
    EXPECT_EQ(sheet.harness.picture(sheet.view(u"A"_s)).pixel(98, 1), 0xFFFF0000u);
}

TEST(Text, APresenterIsFetchedOnceForEachInfo)
{
    ProbedSheet sheet;
    sheet.open({withLook(text("Sub.A", {10, 10, 100, 40}), {.lines = sample::Look::Around})});
    EXPECT_TRUE(sheet.fetched.empty());

    VSObject& view = sheet.view(u"Sub.A"_s);
    view.getFormat()->getUserDefinedFormat()->setPresenter(make<PresenterRef>());
    // Setting the info the view already holds counts as a new info and starts the fetch; the
    // layout after it must not start a second.
    view.setAssemblyInfo(view.getAssemblyInfo());
    sheet.step(100);
    view.requestLayout();
    sheet.step(100);
    ASSERT_EQ(sheet.fetched.size(), 1);
    // The size of 98 by 38 is the 100 by 40 object less its lines on both sides.
    EXPECT_THAT(
        sheet.fetched[0].toStdString(),
        testing::ContainsRegex("getAssemblyImage&vid=vs1&aid=Sub.*A&width=98&height=38&timestamp=[0-9]+"
                               "&absolutePath=Sub"));
}

TEST(Text, AnAuthorEditsItWithASecondClick)
{
    ProbedSheet sheet;
    sheet.openDesign({text("A", {80, 40, 200, 30})});
    sheet.tap(u"A"_s);
    // The pause of 800 parts the first two taps, so they make no pair; the third comes right after
    // the second and opens the editor.
    sheet.step(800);
    sheet.tap(u"A"_s);
    EXPECT_FALSE(sheet.harness.find<VSCell>()->isEditing());
    sheet.tap(u"A"_s);
    EXPECT_TRUE(sheet.harness.find<VSCell>()->isEditing());
    // A third tap leaves all of the text selected.
    sheet.tap(u"A"_s);
    sheet.harness.type(u"Profit"_s);
    sheet.harness.key(platform::key::enter);
    sheet.settle();
    EXPECT_EQ(sheet.last(u"EditPropertyOverEvent"_s).object("info").child(u"textValue").text, u"Profit"_s);
}

}  // namespace
}  // namespace fl
