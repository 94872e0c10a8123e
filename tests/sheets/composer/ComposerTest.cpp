/*
 * Covers what surrounds the asset tree in the composer: the section with the worksheet's tables,
 * the switching between sections, and the toolbar with its save, new and timer actions. The tests
 * work on the host from Composer.h and hold back or fail chosen answers to see how the controls
 * behave while a request is pending. Dialogs that would come from the server are replaced by Form,
 * registered under the dialog's path, and read through the RemoteWindow that contains it.
 */
#include "fl/ZandleConstants.h"
#include "fl/control/TimerContext.h"
#include "fl/control/ws/AssemblyTreeModel.h"
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/control/ws/event/RepositoryEvents.h"
#include "fl/data/ToolTipContainer.h"
#include "fl/gui/designer/toolbar/ToolActions.h"
#include "fl/gui/designer/tree/AssemblyTree.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/pane/Accordion.h"
#include "tests/sheets/composer/Composer.h"
#include "tests/sheets/support/ScriptedWorksheet.h"

using namespace Qt::StringLiterals;

namespace fl {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A dialog in place of one of the server's.
class Form : public Application2, public WorksheetTypeChoice
{
    CLASS_NAME(Form, Application2, "test.Form")
public:
    // Stands for the user's choice; the event for a new worksheet turns it into uploadFile="true".
    int getWorksheetType() const override { return UPLOADED_FILE; }
};

// Builds a root with "Join1" and "Typed" and puts "Inner" below the join. The join is given an
// aggregate, a condition and tips for both, so its row shows all three markers that the test
// clicks. The tips contain a separator and markup characters to show which text is escaped.
Ref<AssemblyTreeModel> joinOfOrders()
{
    const auto table = [](const Text& name, int type) {
        const auto entry = make<TableAssemblyEntry>();
        entry->setName(name);
        entry->setPath(name);
        entry->setType(type);
        return make<AssemblyTreeNode>(entry);
    };
    const auto root = table(u"root", 0), join = table(u"Join1", TableAssemblyEntry::JOIN);
    const auto tips = make<ToolTipContainer>();
    tips->aggregate = u"a^isSource^b";
    tips->condition = u"<x> & y";
    join->getEntry()->setTipContainer(tips);
    join->getEntry()->setAggregate(true);
    join->getEntry()->setCondition(true);
    join->addNode(table(u"Inner", TableAssemblyEntry::PLAIN));
    root->addNode(join);
    root->addNode(table(u"Typed", TableAssemblyEntry::EMBEDED));
    return make<AssemblyTreeModel>(root);
}

// Looks in the first toolbar. The label must exist there, as the result of the search is used
// without a check.
AnalyzerAction& action(Composer& composer, const Text& label)
{
    const Actions& all = composer.designer().getToolbars().front()->getActions();
    return **std::ranges::find(all, label, &AnalyzerAction::getLabel);
}

TEST(SidePaneTest, ARowSelectsItsTableAndAMarkerAsksForItsDialogOnce)
{
    Composer composer;
    composer.openWorksheet();
    composer.showRepository();
    // The row needs a table of the same name in the worksheet, or there would be nothing for it to
    // select.
    composer.worksheet().addObject(ScriptedWorksheet::tableInfo(u"Join1", {1, 2}),
                                   AssetConstants::DESIGN_MODE);
    composer.designer().setAssemblyTreeModel(joinOfOrders());
    composer.rest();
    composer.forgetSent();

    const auto tip = [&](const QString& marker) {
        return as<platform::Component>(composer.harness.find(marker))->toolTip();
    };
    // The aggregate's tip is passed on as it is, whereas the condition's is escaped: "<x> & y"
    // becomes "&lt;x&gt; &amp; y".
    EXPECT_EQ(tip(u"AggregateDialog"_s), u"a^isSource^b");
    EXPECT_EQ(tip(u"ConditionDialog"_s), u"&lt;x&gt; &amp; y");

    // With its answer held back, the aggregate dialog is still awaited when its marker is clicked
    // the second time. Five clicks, two of them repeats, must lead to three events.
    composer.hold(u"EditAggregateEvent"_s);
    for (const QString& marker : {u"AggregateDialog"_s, u"ConditionDialog"_s, u"JoinTypeDialog"_s,
                                  u"JoinTypeDialog"_s, u"AggregateDialog"_s})
        composer.click(marker);
    composer.release();
    composer.click(composer.harness.find<AssemblyTree>()->rowAt(0)->localToStage({45, 8}));
    EXPECT_EQ(composer.worksheet().getSelectedObjects().size(), 1u);
    ASSERT_THAT(composer.sentNames(),
                ElementsAre(u"EditAggregateEvent", u"EditConditionEvent", u"EditJoinTypeEvent"));
    EXPECT_EQ(composer.last(u"EditJoinTypeEvent"_s).text("tname"), u"Join1");
    composer.harness.save(u"composer-worksheet"_s);
}

TEST(SidePaneTest, TheSectionsFollowTheSheetInFrontAndTheirHeaders)
{
    Composer composer;
    composer.harness.save(u"composer-start"_s);
    composer.openWorksheet();
    AssemblyTree* tables = composer.harness.find<AssemblyTree>();
    ASSERT_TRUE(tables);
    const double height = tables->height();

    // The divider is let go outside the window.
    const platform::Point grip = tables->localToStage({100, -3});
    composer.harness.press(grip.x, grip.y);
    composer.harness.release(-300, grip.y - 100);
    // A move without the button, 200 above the start. The height may have grown by the 100 of the
    // release and no more; a divider that missed the release would follow to 200.
    composer.harness.hover(grip.x, grip.y - 200);
    composer.rest();
    EXPECT_NEAR(tables->height(), height + 100, 1);

    composer.openViewsheet();
    composer.harness.save(u"composer-viewsheet"_s);
    EXPECT_EQ(composer.side().getOpened(), u"Component");
    EXPECT_FALSE(tables->isOnStage());
    const auto clickHeader = [&] {
        composer.click(composer.harness.find<platform::Accordion>()->headerAt(1)->localToStage({99, 9}));
    };
    // The header of the asset section works both ways: it opens that section, and when it is open
    // already, it gives way to the components.
    clickHeader();
    EXPECT_EQ(composer.side().getOpened(), u"Asset");
    clickHeader();
    EXPECT_EQ(composer.side().getOpened(), u"Component");

    // Goes from the viewsheet to the worksheet. The tables come back with the height they had
    // before the divider was dragged.
    composer.designer().nextTab();
    composer.rest();
    EXPECT_EQ(composer.side().getOpened(), u"Asset");
    EXPECT_NEAR(tables->height(), height, 1);
}

TEST(ComposerToolbarTest, ItsButtonsWaitForAWorksheetAndSendTheirEvents)
{
    Composer composer;
    const auto clickAll = [&] {
        for (const QString& label :
             {u"New Worksheet"_s, u"Undo"_s, u"Redo"_s, u"Layout"_s, u"Enter Parameters"_s})
            composer.click(label);
    };
    // Without a worksheet four of the five buttons must ignore the click.
    clickAll();
    EXPECT_THAT(composer.sentNames(), ElementsAre(u"NewWorksheetEvent"));

    composer.openWorksheet();
    const Ref<RedoUndoManager> history = composer.worksheet().getRedoUndoManager();
    // Two steps with the second one current: there is something to undo and nothing to redo, so
    // "Redo" is missing from the events below. The last UndoEvent there comes from Ctrl+Z.
    history->setUndoCount(2);
    history->setCurrent(1);
    history->setUndoName(u"Rename Column");
    // The history was changed directly, so the actions have to be told to read it again.
    composer.analyzer().resetActions();
    composer.rest();
    clickAll();
    composer.key('Z', {.ctrl = true});
    EXPECT_THAT(composer.sentNames(), ElementsAre(u"NewWorksheetEvent", u"UndoEvent", u"LayoutEvent",
                                                  u"ResetVariablesEvent", u"UndoEvent"));
    EXPECT_EQ(action(composer, u"Undo").getDescription(), u"Undo Rename Column");

    const platform::Point undo = composer.middleOf(u"Undo"_s);
    composer.harness.hover(undo.x, undo.y);
    composer.step(1000);
    composer.harness.save(u"composer-tip"_s);
}

TEST(ComposerToolbarTest, SaveGoesByTheLockAndByWhetherTheSheetHasAName)
{
    Composer composer;
    DialogModules::add(u"/quorvane/fl/gui/ws/dialog/SaveWorksheetDialog", Form::kClass);
    composer.openWorksheet();
    WSPane& sheet = composer.worksheet();
    // A sheet that is editable and has a name is saved at once, without a dialog, and stays open.
    sheet.setEditable(true);
    sheet.getEntry()->setObjProperty(u"description", u"All orders");
    composer.key('S', {.ctrl = true});
    const auto saved = composer.last(u"SaveWorksheetEvent"_s);
    EXPECT_EQ(saved.text("closeWS") + saved.text("openWS") + saved.text("desc"), u"falsefalseAll orders");
    EXPECT_THAT(Composer::paths(saved.object("event")), testing::Contains(u"Sales"));

    // The values of "closeWS", "openWS" and "saveAs".
    const auto flags = [&] {
        composer.rest();
        auto* window = composer.harness.find<RemoteWindow>();
        QString all;
        for (const Text& name : {Text(u"closeWS"), Text(u"openWS"), Text(u"saveAs")})
            all += !window ? u'-' : window->getProperty(name) == Value(true) ? u'1' : u'0';
        if (window)
            window->popDown();
        return all;
    };
    composer.forgetSent();
    DialogRecorder dialogs;
    // With the sheet locked by someone else, "Save" gives a message and no window, while "Save As"
    // is still allowed and sets all three flags.
    sheet.setLockOwner(u"bob");
    composer.click(u"Save"_s);
    EXPECT_EQ(flags(), u"---");
    EXPECT_EQ(dialogs.said.size(), 1u);
    composer.click(u"Save As"_s);
    EXPECT_EQ(flags(), u"111");

    sheet.setLockOwner({});
    sheet.setEditable(false);
    // A sheet in temporary scope has no name yet, so "Save" has to open the dialog, but not as a
    // "Save As".
    sheet.getEntry()->scope = AssetEntry::TEMPORARY_SCOPE;
    composer.click(u"Save"_s);
    EXPECT_EQ(flags(), u"110");
    // Closing a changed sheet asks first. After the Yes the dialog is told not to open the sheet
    // again, which makes "100" of the "110" above.
    sheet.setChanged(true);
    composer.designer().closeTab();
    composer.rest();
    dialogs.answer(Answer::YES);
    EXPECT_EQ(flags(), u"100");
    EXPECT_THAT(composer.sentNames(), IsEmpty());
}

TEST(ComposerToolbarTest, TheChoiceOfANewWorksheetIsSentOnceWhoeverAskedForIt)
{
    Composer composer;
    DialogModules::add(u"/quorvane/fl/gui/ws/dialog/NewWorksheetDialog", Form::kClass);
    // Two rounds, each with a new action. A listener left over from the first would answer the
    // second choice too, and the count would be 3 instead of 2.
    for (std::size_t round = 1; round <= 2; ++round) {
        make<NewWorksheetAction>(&composer.analyzer(), true)->actionPerformed();
        composer.rest();
        auto* window = composer.harness.find<RemoteWindow>();
        // Plays the choice made in the form; closing the window afterwards must not send it again.
        window->send(platform::on::change);
        window->popDown();
        composer.rest();
        EXPECT_EQ(composer.sent(u"NewWorksheetEvent"_s).size(), round);
    }
    EXPECT_EQ(composer.last(u"NewWorksheetEvent"_s).text("uploadFile"), u"true");
}

TEST(ComposerToolbarTest, ItsMenuHidesTheTitlesAndBringsThemBack)
{
    Composer composer;
    // Fetched before the titles are hidden and checked on both sides, which shows that the same
    // button changes and is not replaced.
    const auto* save = as<TitleButton>(action(composer, u"Save").getComponent());
    composer.rightClick(composer.middleOf(u"New Worksheet"_s));
    composer.click(u"Hide Text"_s);
    EXPECT_FALSE(save->titleVisible());
    composer.harness.save(u"composer-untitled"_s);
    composer.rightClick(composer.middleOf(u"New Worksheet"_s));
    composer.click(u"Show Text"_s);
    EXPECT_TRUE(save->titleVisible());
}

TEST(ComposerToolbarTest, TheTimerEndsOnceEachRequestIsAnsweredFailedOrDropped)
{
    Composer composer;
    composer.openWorksheet();
    // A static switch that outlasts the test, so the last line turns it off for those that follow.
    TimerContext::setTurnOn(true);
    composer.analyzer().send(ZandleConstants::ADD_TIMER);
    composer.rest();
    DialogRecorder dialogs;

    composer.click(u"Timer"_s);
    // The failed request must count as finished; otherwise the timer could never be stopped. Enter
    // then dismisses what the failure brought up.
    composer.fail(u"LayoutEvent"_s);
    composer.click(u"Layout"_s);
    composer.key(platform::key::enter);
    composer.hold(u"OpenWorksheetEvent"_s);
    // The same sheet is asked for twice while the answer is held back, so the timer has a request
    // pending and refuses to stop.
    for (int i = 0; i < 2; ++i)
        composer.designer().openSheet(make<AssetEntry>(1, AssetEntry::WORKSHEET, u"IceCubes"));
    composer.click(u"Timer"_s);
    EXPECT_EQ(dialogs.last(), u"Action is not over, retry seconds later!");
    EXPECT_TRUE(action(composer, u"Timer").isSelected());

    composer.release();
    composer.click(u"Timer"_s);
    EXPECT_FALSE(action(composer, u"Timer").isSelected());
    // One entry for the failed layout and one for each of the two openings make three.
    EXPECT_EQ(composer.last(u"AddTimeCaseEvent"_s).object("timeCase").toXml().count(u"<TimeEvent "), 3);
    TimerContext::setTurnOn(false);
}

}  // namespace
}  // namespace fl
