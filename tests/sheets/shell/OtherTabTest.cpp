/*
 * Opens several sheets as tabs of one Studio, lets a server answer or a pushed command arrive
 * while another tab is in front, and then looks at which sheet changed. Where the timing of an
 * answer matters, the order of calls does too: the answer is scripted with on() or answer(), held
 * back with hold() or delay(), the request is sent, the tab changes, and only then release() or
 * arrive() lets the answer in. The ids vs1, vs2 and ws1, ws2 follow the order in which a test
 * opens its sheets. pane() and worksheet() mean the sheet in front at the moment of the call.
 */
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/gui/designer/binding/EditPaneActions.h"
#include "fl/gui/vs/object/base/VSChart.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModeView.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/widget/menu/VSMenu.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/text/TextInput2.h"
#include "fl/widget/window/RemoteWindow.h"
#include "sample/kit/store/Assets.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/Overtaken.h"
#include "tests/sheets/support/Studio.h"

using namespace Qt::StringLiterals;

// An answer goes to the sheet that asked, also when another tab is in front by then.

namespace host {
namespace {

using namespace fl;
using namespace mobile::script;
using testing::ElementsAre;

// Holds the path Sales/Other, under which the link test opens its first sheet, so the link leads
// to a tab that is there already.
constexpr char16_t kLink[] = u"__HYPERLINK_BEGIN_1^128^__NULL__^Sales/Other__HYPERLINK_END_";

Element text(const Word& name, const Word& shown)
{
    return infoAt("Text", name, {10, 10, 200, 30}).addTexts({{"text", shown}});
}

// The name serves as alias too, so a test can look for the same word on the screen and in the XML
// that is sent back.
Element parameterOf(const QString& sheet, const QString& name)
{
    const Element variable =
        element("variableInfo", {{"name", name}, {"alias", name}, {"style", 0}, {"type", "string"}});
    return sample::sheetCommand("CollectParameters", {{"__ID__", sheet}, {"close", true}})
        .add(element("infos").add(variable));
}

// Both questions come in one batch while vs2 is in front. They have to show one after the other,
// each with the tab's name in its title, and each reply has to carry the id of its own sheet.
TEST(OtherTabTest, ParametersGoToTheDashboardThatAskedForThem)
{
    Studio studio({.kind = Host::Kind::viewer});
    studio.openViewsheet();
    studio.openViewsheet({}, u"Other"_s);
    studio.answer(u"CollectParametersOverEvent"_s, {sample::message(sample::Level::Ok)});
    studio.run({parameterOf(u"vs1"_s, u"Year"_s), parameterOf(u"vs2"_s, u"Month"_s)});
    for (const auto& [sheet, name, title] : {std::tuple(u"vs1"_s, u"Year"_s, u"Parameter - Q1"_s),
                                             {u"vs2"_s, u"Month"_s, u"Parameter - Other"_s}}) {
        // The first round expects Year and the title of Q1, although Other is the tab in front.
        // The second dialog may come only after the first was confirmed, hence the rest at the
        // start of each round.
        studio.rest();
        ASSERT_TRUE(studio.shows(name) && studio.shows(title));
        studio.click(u"OK"_s);
        EXPECT_EQ(studio.last(u"CollectParametersOverEvent"_s).text("__ID__"), sheet);
        EXPECT_TRUE(studio.last(u"CollectParametersOverEvent"_s).xml.toXml().contains(name));
    }
    studio.rest();
    EXPECT_FALSE(studio.harness.find<RemoteWindow>());

    // A sheet that is closed asks for nothing more.
    studio.run({parameterOf(u"vs1"_s, u"Year"_s), parameterOf(u"vs1"_s, u"Month"_s)});
    studio.rest();
    // Cancelling the first question closes vs1, which leaves Other as the only tab. The question
    // for Month, queued for the same sheet, has to vanish with it instead of opening a window for
    // a sheet that is gone.
    studio.click(u"Cancel"_s);
    studio.rest();
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Other"));
    EXPECT_FALSE(studio.harness.find<RemoteWindow>());
}

// Both sheets have an object called Title, so a removal that went to the tab in front would
// succeed there without notice. Only the two lookups at the end tell the cases apart.
TEST(OtherTabTest, ARefusedChangeIsTakenBackOnItsOwnSheet)
{
    Studio studio;
    studio.openViewsheet({text("Title", "First")});
    studio.on(u"OnClickEvent"_s, [](const Sent&, sample::Answer& answer) {
        // The trap wraps further commands, here the removal of Title, which take effect when the
        // user refuses the change.
        Element trap = sample::sheetCommand("VSTrapMessage");
        trap.add(element("commands").add(mobile::script::remove("Title")));
        answer.add(trap);
    });
    // Has to come before the event is fired, or the answer would be in before the second sheet
    // opens.
    studio.hold(u"OnClickEvent"_s);
    studio.pane().fireAssetEvent(make<OnClickEvent>());
    studio.openViewsheet({text("Title", "Second")}, u"Other"_s);
    studio.release();
    // Refuses the change from the keyboard while vs2 is in front, which is when the wrapped
    // removal runs.
    studio.key('N');
    // Goes through the context of the named sheet and not through pane(), which would give the
    // sheet in front for either id.
    const auto hasTitle = [&](const Text& sheet) {
        return bool(EVPane::of(studio.analyzer().getContext(sheet).get())->getObject(u"Title"));
    };
    EXPECT_FALSE(hasTitle(u"vs1"));
    EXPECT_TRUE(hasTitle(u"vs2"));
}

// Both sheets have a chart of the same name, and both are being edited. Neither the name nor the
// editing state can tell which one the trap means, so its id has to.
TEST(OtherTabTest, AChartsChangeIsTakenBackOnItsOwnSheet)
{
    Studio studio;
    const auto chart = [](double width) { return infoAt("Chart", "Chart", {10, 10, width, 200}); };
    const auto edited = [&](const Text& sheet) {
        return EVPane::of(studio.analyzer().getContext(sheet).get())->getObject(u"Chart");
    };
    for (const auto& [sheet, path] : {std::pair(u"vs1"_s, u"Sales/Q1"_s), {u"vs2"_s, u"Sales/Other"_s}}) {
        studio.openViewsheet({chart(300)}, path);
        as<VSChart>(edited(Text(sheet)))->setEditing(true);
        studio.rest();
    }
    // The trap names vs1 and brings the chart as it was, 200 wide. Undo therefore takes the chart
    // of vs1 from 300 to 200, while that of vs2, which is in front, stays at 300.
    Element trap = command("VSChartTrap", {{"__ID__", "vs1"}});
    sample::put(trap, "info", chart(200));
    studio.run({trap});
    studio.click(u"Undo"_s);
    EXPECT_EQ(edited(u"vs1")->getPixelSize().width, 200);
    EXPECT_EQ(edited(u"vs2")->getPixelSize().width, 300);
}

// The same question within one sheet: the trap is about A, but B is the chart under edit when it
// arrives.
TEST(OtherTabTest, AChartsChangeIsTakenBackThoughAnotherChartIsEditedByThen)
{
    Studio studio;
    studio.openViewsheet(
        {infoAt("Chart", "A", {10, 10, 300, 200}), infoAt("Chart", "B", {400, 10, 250, 200})});
    const Ref<VSObject> first = studio.pane().getObject(u"A"), second = studio.pane().getObject(u"B");
    make<EditChartAction>(second.get())->run();
    studio.rest();
    Element trap = command("VSChartTrap", {{"__ID__", "vs1"}});
    // If this were applied to the chart being edited, B would take over the name A and the width
    // 200. That is why both the name and the width of B are checked below, besides the new width
    // of A.
    sample::put(trap, "info", infoAt("Chart", "A", {10, 10, 200, 200}));
    studio.run({trap});
    studio.click(u"Undo"_s);
    EXPECT_EQ(first->getPixelSize().width, 200);
    EXPECT_EQ(second->getName(), u"B");
    EXPECT_EQ(second->getPixelSize().width, 250);
}

// An update for a sheet behind must not lay its enlarged object over the tab in front, yet it must
// not be lost either: the new text has to be there once the user comes back.
TEST(OtherTabTest, AMaximisedObjectWaitsUntilItsTabIsInFront)
{
    Studio studio({.kind = Host::Kind::viewer});
    studio.openViewsheet({text("Title", "First")});
    studio.pane().maxModes().record(u"Title", true)->setMaxMode(true);
    studio.pane().showMaxModeView(studio.view(u"Title"_s).getAssemblyInfo());
    studio.rest();
    ASSERT_TRUE(studio.harness.find<MaxModeView>());
    studio.openViewsheet({}, u"Other"_s);
    // Goes to vs1 while Other is in front. No enlarged view may show until Q1 is clicked, and then
    // it shows New in place of First.
    Element update = sample::sheetCommand("RefreshVSObject", {{"__ID__", "vs1"}});
    sample::put(update, "info", text("Title", "New"));
    studio.run({update});
    EXPECT_FALSE(studio.harness.find<MaxModeView>());
    studio.click(u"Q1"_s);
    ASSERT_TRUE(studio.harness.find<MaxModeView>());
    EXPECT_TRUE(studio.shows(u"New"_s));
}

// The answer for ws1 is overtaken by that for ws2 and arrives last. It must not replace the tree
// of the tab that is in front by then.
TEST(OtherTabTest, TheTreeIsThatOfTheTabInFront)
{
    mobile::Overtaken<Studio> studio;
    studio.openWorksheet();
    studio.openWorksheet(u"Sales/Other"_s);
    studio.on(u"RefreshAssemblyTreeEvent"_s, [](const Sent& event, sample::Answer& answer) {
        // The row is named after the id in the request, so the screen tells whose answer it shows:
        // "of ws1" or "of ws2".
        const QString name = u"of "_s + event.text("__ID__");
        const Element table =
            element("TableAssemblyEntry", {{"type", 1}}).addTexts({{"name", name}, {"path", u'/' + name}});
        const Element root =
            sample::treeNode(element("TableAssemblyEntry", {{"type", 0}}), {sample::treeNode(table)});
        answer.add(
            sample::baseCommand("RefreshAssemblyTree")
                .add(element("model").add(element("AssemblyTreeModel").add(element("rootNode").add(root)))));
    });
    // Holds back only the request that clicking the first tab causes; the one for ws2 is answered
    // at once and overtakes it.
    studio.delay("RefreshAssemblyTreeEvent", "ws1");
    studio.click(u"Orders"_s);
    studio.click(u"Other"_s);
    ASSERT_TRUE(studio.shows(u"of ws2"_s));
    studio.arrive();
    EXPECT_TRUE(studio.shows(u"of ws2"_s));
    EXPECT_FALSE(studio.shows(u"of ws1"_s));
}

// The button starts a refresh that comes later by itself. It has to ask for vs1, where the button
// was pressed, though the user has moved on to vs2.
TEST(OtherTabTest, AButtonRefreshesItsOwnSheet)
{
    Studio studio({.kind = Host::Kind::viewer});
    studio.openViewsheet();
    studio.openViewsheet({}, u"Other"_s);
    studio.host->tabs()->setSelectedIndex(0);
    studio.rest();
    const auto click = make<OnClickEvent>();
    click->putFlag(u"autoRefresh", true);
    studio.pane().fireAssetEvent(click);
    studio.settle();
    studio.host->tabs()->setSelectedIndex(1);
    studio.settle();
    // Drops what opening, clicking and switching have sent, so that after the step of 400 the list
    // holds the delayed refresh alone.
    studio.forgetSent();
    studio.step(400);
    ASSERT_THAT(studio.sentNames(), ElementsAre(u"VSRefreshEvent"));
    EXPECT_EQ(studio.last(u"VSRefreshEvent"_s).text("__ID__"), u"vs1");
}

// Undo is pressed twice while the answers are held, and Q1 comes to the front before they arrive.
// Two events must have gone out in the end, so neither press may get lost with the change of tab.
TEST(OtherTabTest, EachUndoCountsWhateverTabIsInFrontAtItsAnswer)
{
    Studio studio;
    studio.openViewsheet();
    studio.openViewsheet({}, u"Other"_s);
    studio.on(u"VSRefreshEvent"_s, [](const Sent&, sample::Answer& answer) {
        answer.add(mobile::script::remove("Nothing"));
        answer.setPoints(3, 2, 0);
    });
    // The scripted answer to this refresh sets the points of the sheet, so it has to be in before
    // the undo keys are pressed.
    studio.analyzer().fireRefreshEvent();
    studio.rest();
    studio.hold(u"VSUndoEvent"_s);
    for (int i = 0; i < 2; ++i)
        studio.key('Z', {.ctrl = true});
    studio.click(u"Q1"_s);
    studio.release();
    studio.rest();
    EXPECT_EQ(studio.sent(u"VSUndoEvent"_s).size(), 2u);
}

// A request of another tab stays without an answer during the whole check. The worksheet may
// refuse the pointer only for its own undo.
TEST(OtherTabTest, AWorksheetWaitsForNoOtherTabAfterAnUndo)
{
    Studio studio;
    studio.openViewsheet();
    // Taken before the worksheet opens, because afterwards pane() would no longer stand for this
    // sheet in front.
    const Ref<EVPane> other = &studio.pane();
    studio.openWorksheet();
    studio.hold(u"VSRefreshEvent"_s);
    other->fireAssetEvent(make<VSRefreshEvent>());
    studio.worksheet().fireAssetEvent(make<UndoEvent>());
    EXPECT_FALSE(studio.worksheet().takesPointer());
    // Brings the answer to the undo, but not the held refresh. If the worksheet counted requests
    // of all tabs, it would still refuse the pointer on the next line.
    studio.rest();
    EXPECT_TRUE(studio.worksheet().takesPointer());
    studio.release();
}

// Other is opened first and so is vs1, the sheet that reports pending input. The link is followed
// from Q1, and nothing may close before the user has agreed.
TEST(OtherTabTest, ALinkToADashboardThatIsOpenAsksAboutWhatItWouldLose)
{
    Studio studio({.kind = Host::Kind::viewer});
    DialogRecorder dialogs;
    studio.openViewsheet({infoAt("Table", "Form", {10, 10, 200, 100})}, u"Sales/Other"_s);
    studio.openViewsheet();
    studio.answer(u"GetWritebackPendingEvent"_s,
                  {command("GetWritebackPending", {{"__ID__", "vs1"}, {"Value", "true"}})});

    // The window's own button asks, too, and its "No" is no answer for the link.
    studio.host->tabs()->setSelectedIndex(0);
    studio.rest();
    studio.analyzer().closeEA();
    studio.rest();
    ASSERT_EQ(dialogs.said.size(), 1u);
    dialogs.answer(Answer::NO);
    studio.host->tabs()->setSelectedIndex(1);
    studio.rest();
    studio.forgetSent();

    // The earlier "No" must not count here, so a second question is due: two in all. Until it is
    // answered both tabs stay, Other is brought to the front and no close event goes out.
    VSUtil::showHyperlink(kLink, &studio.pane());
    studio.rest();
    ASSERT_EQ(dialogs.said.size(), 2u);
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Other", u"Q1"));
    EXPECT_EQ(studio.host->tabs()->selectedIndex(), 0);
    EXPECT_TRUE(studio.sent(u"CloseViewsheetEvent"_s).empty());

    dialogs.answer(Answer::YES);
    studio.rest();
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1"));
    // Counts from forgetSent(), so this is the one opening that the link caused after the old tab
    // had closed.
    EXPECT_EQ(studio.sent(u"OpenViewsheetEvent"_s).size(), 1u);
    EXPECT_TRUE(studio.pageCommands.isEmpty());
}

// The toolbox shows the columns of the sheet in front. When vs1 closes behind it, the columns of
// vs2 have to stay.
TEST(OtherTabTest, ASheetThatClosesBehindTakesNoColumnsFromTheToolbox)
{
    Studio studio;
    studio.on(u"SetWSTreeModelEvent"_s, [](const Sent& event, sample::Answer& answer) {
        const QString name = u"of "_s + event.text("__ID__");
        answer.add(sample::sheetCommand("SetWSTreeModel")
                       .add(sample::assetTree({sample::treeNode(
                           sample::assetEntry(sample::Scope::Query, sample::Asset::Table,
                                              u"/baseWorksheet/"_s + name, {{"assembly", name}}))})));
    });
    studio.openViewsheet();
    studio.openViewsheet({}, u"Sales/Other"_s);
    studio.rest();
    ASSERT_TRUE(studio.shows(u"of vs2"_s));
    studio.run({sample::sheetCommand("CloseViewsheet", {{"__ID__", "vs1"}})});
    studio.rest();
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Other"));
    EXPECT_TRUE(studio.shows(u"of vs2"_s));
}

// The sheet in the middle closes while the user is typing in the last one. Tab, focus and the text
// so far have to survive that.
TEST(OtherTabTest, ASheetThatClosesLateLeavesTheUserWhereHeIs)
{
    Studio studio({.kind = Host::Kind::viewer});
    studio.openViewsheet();
    // Set for the second sheet only and taken back before the third opens, so Part is the one
    // sheet opened with vs1 as its pid.
    studio.gridKeys = {{u"pid"_s, u"vs1"_s}};
    studio.openViewsheet({}, u"Sales/Part"_s);
    studio.gridKeys = {};
    studio.openViewsheet({infoAt("TextInput", "Name", {10, 10, 200, 30})}, u"Sales/Other"_s);
    studio.click(u"Name"_s);
    studio.harness.type(u"An"_s);
    studio.run({sample::sheetCommand("CloseViewsheet", {{"__ID__", "vs2"}})});
    studio.rest();
    // No click comes before this, so the field must have kept the focus: "An" and "na" make
    // "Anna". The selected index falls from 2 to 1 only because Part is gone from before it.
    studio.harness.type(u"na"_s);
    EXPECT_TRUE(studio.shows(u"Anna"_s));
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1", u"Other"));
    EXPECT_EQ(studio.host->tabs()->selectedIndex(), 1);
}

// The tip is asked for on the first sheet and told once the second is in front, where it must not
// show.
TEST(OtherTabTest, ATipShowsOnNoOtherSheet)
{
    Studio studio({.kind = Host::Kind::viewer});
    studio.openViewsheet({text("Sign", "Asks"), text("Tip", "Hidden")});
    studio.answer(u"GetTipViewEvent"_s,
                  {command("ShowDataTip").add(element("info").add(text("Tip", "Told")))});
    studio.hold(u"GetTipViewEvent"_s);
    studio.pane().tips().request(studio.view(u"Sign"_s), u"Tip", u"row", platform::Point{10, 10});
    studio.openViewsheet({}, u"Other"_s);
    studio.release();
    EXPECT_FALSE(studio.shows(u"Told"_s));
}

TEST(OtherTabTest, AMenuGoesWithItsSheetOrWhenAnotherOneOpens)
{
    Studio studio({.kind = Host::Kind::viewer});
    studio.openViewsheet({text("Title", "First")});
    studio.rightClick({300, 300});
    // Keeps the first menu alive after it has closed, so that popped() can still be asked once the
    // second click has replaced it.
    const Ref<VSMenu> first(studio.harness.find<VSMenu>());
    ASSERT_TRUE(first);
    studio.rightClick({500, 500});
    EXPECT_FALSE(first->popped());
    ASSERT_TRUE(studio.harness.find<VSMenu>());
    studio.openViewsheet({}, u"Other"_s);
    EXPECT_FALSE(studio.harness.find<VSMenu>());
}

}  // namespace
}  // namespace host
