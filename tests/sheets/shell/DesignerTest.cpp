/*
 * Tests the designer, the viewer and the wizard as whole programs through a Studio, which stands
 * for the page, the server and the user at once. A test prepares how the server answers an event,
 * opens sheets and acts on them by keys, clicks or direct calls, then reads the tab titles, the
 * events sent and the commands given to the page. rest lets what is pending run first, while hold
 * keeps an answer back until release. A DialogRecorder collects questions, so that a test can
 * answer one after other things have happened.
 */
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/shell/CloseTabAction.h"
#include "fl/gui/designer/shell/WorksheetWizardContext.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/widget/tab/TabBar2.h"
#include "fl/widget/tab/TabbedPane.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/window/PopUps.h"
#include "platform/store/SharedStore.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/Studio.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using namespace mobile::script;
using testing::ElementsAre;

// Lets the next refresh of the viewsheet in front bring these texts.
void tell(Studio& studio, const sample::Pairs& texts)
{
    studio.on(u"VSRefreshEvent"_s, [texts](const Sent&, sample::Answer& answer) {
        // None of the sheets here has an element of this name, so the answer holds a command but
        // leaves their content alone.
        answer.add(mobile::script::remove("Nothing"));
        answer.setTexts(texts);
    });
    studio.analyzer().fireRefreshEvent();
    studio.rest();
    // Takes the place of the answer above, so that later refreshes don't bring the same texts
    // again.
    studio.answer(u"VSRefreshEvent"_s, {});
}

// Tells where a sheet stands among its undo points: points(5, 3, 2) is at 3 but was saved at 2, so
// it has a change, while points(5, 3, 3) has none.
sample::Pairs points(int count, int current, int saved)
{
    return {
        {u"point.count"_s, Word(count)}, {u"point.current"_s, Word(current)}, {u"point.save"_s, Word(saved)}};
}

// Empty when no sheet is open, which is how tests tell that the last one has closed.
QString frontID(const Studio& studio)
{
    const IRef<GridContext> sheet = studio.analyzer().getCurrentContext();
    return sheet ? sheet->getID().string() : QString();
}

// The buttons share a style name, so the right one is told by the tab it lies in. The point holds
// only until the tabs move: ask again after one has closed.
platform::Point closeButtonOf(Studio& studio, int tab)
{
    const platform::DisplayObject* button = studio.harness.findWhere([&](platform::DisplayObject& object) {
        const auto* control = dynamic_cast<platform::Component*>(&object);
        return control && control->styleName() == u"closeTabButton" &&
               platform::findAncestor<TabButton>(&object) == studio.host->tabs()->getTabAt(tab);
    });
    return button ? button->localToStage({5, 5}) : platform::Point();
}

// Only adds the layout to those of the pane; the designer doesn't edit it before setLayout is
// called with it.
Ref<ViewsheetLayout> addPhoneLayout(Studio& studio)
{
    const auto layout = make<ViewsheetLayout>();
    layout->setID(u"L1");
    layout->setName(u"Phone");
    const auto layouts = make<LayoutInfo>();
    layouts->addViewsheetLayout(layout);
    studio.pane().setLayoutInfo(layouts);
    return layout;
}

TEST(DesignerTest, SheetsOpenInTabsAndTheOneInFrontIsCurrent)
{
    Studio studio;
    studio.openViewsheet({infoAt("Text", "Title", {10, 10, 200, 30}).addTexts({{"text", "Sales"}})});
    studio.openWorksheet();
    studio.harness.save(u"shell-worksheet"_s);
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1", u"Orders"));

    studio.click(u"Q1"_s);
    studio.harness.save(u"shell-viewsheet"_s);
    EXPECT_EQ(studio.analyzer().getCurrentContext()->getID(), u"vs1");
    EXPECT_FALSE(studio.pane().isPreviewPane());
    // A single refresh is expected, the one for coming back to Q1; opening the sheet must not send
    // another.
    EXPECT_THAT(studio.sentNames(), ElementsAre(u"SetWSTreeModelEvent", u"VSRefreshEvent"));
    EXPECT_EQ(studio.last(u"VSRefreshEvent"_s).text("_isEV_"), u"false");
}

// The steps build on one another. The mark set by (5, 3, 2) stays at (1, 0, 0), although current
// and saved agree there, and goes at (5, 3, 3). Opening what was saved automatically sets it
// again, "null" as the time of the last change keeps it, and a real time, 17, clears it.
TEST(DesignerTest, TheTitleTellsWhatIsNotSaved)
{
    Studio studio;
    studio.openViewsheet();
    const std::pair<sample::Pairs, QString> steps[] = {{points(5, 3, 2), u"Q1*"_s},
                                                       {points(1, 0, 0), u"Q1*"_s},
                                                       {points(5, 3, 3), u"Q1"_s},
                                                       {{{u"openAutoSaved"_s, u"true"_s}}, u"Q1*"_s},
                                                       {{{u"lastModified"_s, u"null"_s}}, u"Q1*"_s},
                                                       {{{u"lastModified"_s, u"17"_s}}, u"Q1"_s}};
    for (const auto& [texts, title] : steps) {
        tell(studio, texts);
        EXPECT_THAT(studio.tabTitles(), ElementsAre(title)) << qPrintable(texts.front().first);
    }
}

TEST(DesignerTest, AnEditedLayoutStaysAChangeUntilItIsSaved)
{
    Studio studio;
    studio.openViewsheet();
    // Comes before the editor is fetched, as the editor is expected to be the selected pane from
    // here on. Merely opening it is no change yet.
    studio.designer().setLayout(addPhoneLayout(studio));
    const Ref<LayoutPane> editor = as<VSPane>(&studio.pane())->getLayoutPane();
    EXPECT_EQ(studio.designer().getSelectedPane(), editor.get());
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1"));

    editor->send(LayoutPane::LAYOUT_CHANGE);
    // These points call the sheet itself saved. The mark has to stay all the same, because edits
    // of a layout have a count of their own.
    tell(studio, points(5, 3, 3));
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1*"));
    EXPECT_EQ(studio.designer().getLayoutUndoPoint(), 1);

    // The keys are those of the tab in front.
    studio.openViewsheet({}, u"Other"_s);
    studio.key('Z', {.ctrl = true});
    // The one trace tells of a key whose action is disabled.
    EXPECT_EQ(studio.takeTraces().size(), 1u);
    studio.click(u"Q1*"_s);
    // Still 1, since the key pressed over Other didn't reach this layout. The same key with Q1 in
    // front takes it to 0.
    EXPECT_EQ(studio.designer().getLayoutUndoPoint(), 1);
    studio.key('Z', {.ctrl = true});
    EXPECT_EQ(studio.designer().getLayoutUndoPoint(), 0);

    // An edit during a save is not a part of what is saved.
    studio.pane().setEditable(true);
    studio.on(u"SaveViewsheetEvent"_s, [](const Sent&, sample::Answer& answer) {
        answer.setTexts({{u"lastModified"_s, u"17"_s}});
    });
    // Keeps the answer back so that the edit below falls between the request and its answer. The
    // time of the save then arrives, but may not clear the mark.
    studio.hold(u"SaveViewsheetEvent"_s);
    studio.key('S', {.ctrl = true});
    editor->send(LayoutPane::LAYOUT_CHANGE);
    studio.release();
    studio.rest();
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1*", u"Other"));

    // This save has no edit in between, so it clears the mark, and leaving the layout afterwards
    // doesn't bring it back.
    studio.key('S', {.ctrl = true});
    studio.designer().setLayout({});
    EXPECT_EQ(studio.designer().getSelectedPane(), &studio.pane());
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1", u"Other"));
}

TEST(DesignerTest, APreviewFollowsItsViewsheetAndItsLayout)
{
    Studio studio;
    studio.openViewsheet();
    const Ref<ViewsheetLayout> layout = addPhoneLayout(studio);
    const QString id = u"__PREVIEW_VIEWSHEET__1"_s;
    const Element low = infoAt("Text", "Low", {10, 900, 200, 30});
    studio.run(studio.opening(id, {low}));
    EXPECT_TRUE(studio.pane().isPreviewPane());
    // Goes to the viewsheet in tab 0, edits there, returns to the preview in tab 1 and counts the
    // refreshes that the return sends. What was sent is forgotten after the edit, so that its own
    // events aren't counted.
    const auto visit = [&](const std::function<void()>& edit) {
        studio.host->tabs()->setSelectedIndex(0);
        studio.step(1000);
        edit();
        studio.forgetSent();
        studio.host->tabs()->setSelectedIndex(1);
        studio.rest();
        return studio.sent(u"RefreshViewsheetEvent"_s).size();
    };
    // Coming back without an edit sends nothing, which gives the counts of 1 below their meaning.
    EXPECT_EQ(visit([] {}), 0u);
    EXPECT_EQ(visit([&] { tell(studio, {{u"autorefresh.value"_s, u"true"_s}}); }), 1u);
    EXPECT_EQ(visit([&] { studio.designer().setLayout(layout); }), 1u);
    // The count alone doesn't say what the refresh was for; the layout key and the new title do.
    EXPECT_TRUE(studio.last(u"RefreshViewsheetEvent"_s).keys().contains(u"layout"));
    EXPECT_EQ(studio.tabTitles()[1], u"Q1 Layout^Phone");
    EXPECT_EQ(visit([&] { studio.designer().setLayout({}); }), 1u);
    EXPECT_EQ(studio.tabTitles()[1], u"Q1");

    // What the layout leaves out needs no room.
    EXPECT_GT(studio.pane().getGrid()->getComponentBounds().bottom(), 900);
    // Low ends at 900 + 30 = 930. Once the answer marks it as not visible it must not count, and
    // the bounds end above 100.
    const Element hidden = element("visible2", {{"value", false}});
    studio.gridKeys = {{u"initing"_s, u"false"_s}};
    studio.answer(u"RefreshViewsheetEvent"_s, studio.opening(id, {Element(low).add(hidden)}));
    visit([&] { studio.designer().setLayout(layout); });
    EXPECT_LT(studio.pane().getGrid()->getComponentBounds().bottom(), 100);
}

// Two calls of closeTab bring one question. Other comes to the front before it is answered, and
// NO, which closes without saving, must still close Q1.
TEST(DesignerTest, TheQuestionBeforeClosingIsAboutTheSheetThatWasToClose)
{
    Studio studio;
    DialogRecorder dialogs;
    studio.openViewsheet();
    tell(studio, points(5, 3, 2));
    studio.analyzer().closeTab();
    studio.analyzer().closeTab();
    studio.openViewsheet({}, u"Other"_s);
    ASSERT_EQ(dialogs.said.size(), 1u);
    dialogs.answer(Answer::NO);
    studio.rest();
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Other"));
    EXPECT_EQ(studio.last(u"CloseViewsheetEvent"_s).text("clearCache"), u"true");
    EXPECT_EQ(frontID(studio), u"vs2");
}

// While the answer to the removal is held back, nothing from the server tells of a change yet.
// Closing must ask all the same, and the sheet stays until it is answered.
TEST(DesignerTest, AChangeThatIsNotAnsweredYetIsAskedAbout)
{
    Studio studio;
    DialogRecorder dialogs;
    studio.openViewsheet({infoAt("Text", "Title", {10, 10, 200, 30})});
    studio.hold(u"RemoveVSAssemblyEvent"_s);
    studio.analyzer().fireAssetEvent(make<RemoveVSAssemblyEvent>());
    studio.key('W', {.ctrl = true});
    EXPECT_EQ(dialogs.said.size(), 1u);
    EXPECT_EQ(frontID(studio), u"vs1");

    // A refresh is no change that has to be waited for.
    studio.release();
    studio.rest();
    studio.hold(u"VSRefreshEvent"_s);
    studio.analyzer().fireRefreshEvent();
    studio.key('W', {.ctrl = true});
    // Empty, because the sheet closed although the answer to its refresh was still held back.
    EXPECT_EQ(frontID(studio), u"");
}

// Q1 lies behind Other when its button is clicked, and the question about its change keeps it
// open. The tree asked for last has to be that of Q1, vs1, and not that of Other.
TEST(DesignerTest, ATabThatStaysOpenAfterItsButtonGetsItsOwnTree)
{
    Studio studio;
    DialogRecorder dialogs;
    studio.openViewsheet();
    tell(studio, points(5, 3, 2));
    studio.openViewsheet({}, u"Other"_s);
    studio.click(closeButtonOf(studio, 0));
    studio.rest();
    EXPECT_EQ(dialogs.said.size(), 1u);
    EXPECT_EQ(studio.last(u"SetWSTreeModelEvent"_s).text("__ID__"), u"vs1");
}

// Without a DialogRecorder the question is a real window, so it can be counted among the pop-ups
// and answered by the key N. The page may get its "ok" only after that answer, however often the
// button is pressed.
TEST(DesignerTest, TheButtonOfTheWindowAsksOnce)
{
    Studio studio;
    studio.openViewsheet();
    tell(studio, points(5, 3, 2));
    for (int press = 0; press < 2; ++press) {
        EXPECT_TRUE(studio.harness.stage().pressButton(platform::Stage::Button::close));
        studio.rest();
    }
    EXPECT_EQ(platform::PopUps::all().size(), 1u);
    EXPECT_TRUE(studio.pageCommands.isEmpty());

    studio.key('N');
    EXPECT_THAT(studio.pageCommands, ElementsAre(u"ok"));
}

TEST(DesignerTest, TheDesignerClosesTabByTabUnlessItsUserStops)
{
    // The window's id has a quote in it on purpose: it ends up inside a quoted string of the
    // script that the page is given.
    Studio studio({.parameters = {{u"ostrel", u"true"}, {u"windowId", u"a'b"}}});
    DialogRecorder dialogs;
    studio.openWorksheet();
    studio.openWorksheet(u"Second"_s);
    studio.openViewsheet();
    tell(studio, points(5, 3, 2));
    studio.openWorksheet(u"Last"_s);

    // Cancel is no answer for all tabs: closing one later must not close them all.
    studio.analyzer().closeEA();
    studio.rest();
    // Closing goes from the last tab backwards: Last has no change and is gone, and the question
    // about Q1 stops the rest.
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Orders", u"Second", u"Q1*"));
    studio.analyzer().closeTab();
    studio.rest();
    dialogs.answer(Answer::NO);
    // NO closes Q1 alone. If the earlier attempt to close everything were still under way, Orders
    // and Second would go too and the page would get its command.
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Orders", u"Second"));
    EXPECT_TRUE(studio.pageCommands.isEmpty());

    studio.analyzer().closeEA();
    studio.rest();
    EXPECT_EQ(frontID(studio), u"");
    // The page hears of the closing only when no tab is left. The quote arrives with a backslash
    // before it; a bare one would end the string early.
    EXPECT_THAT(studio.pageCommands,
                ElementsAre(u"evclose window.location = window.location + '&a\\'b=close'"));
}

TEST(DesignerTest, TheButtonOfATabClosesThatTabOnce)
{
    Studio studio;
    for (const QString& name : {u"A"_s, u"B"_s, u"C"_s, u"D"_s})
        studio.openWorksheet(name);
    // The next tab moves under the second click, which must not close it.
    studio.doubleClick(closeButtonOf(studio, 0));
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"B", u"C", u"D"));

    // Asked for anew, since B has moved to the place where A was.
    const platform::Point button = closeButtonOf(studio, 0);
    // The button and the key come one right after the other and both mean B. Only B may go, not C
    // with it.
    studio.harness.tap(button.x, button.y);
    studio.key('W', {.ctrl = true});
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"C", u"D"));

    // The same with the key twice: of two tabs one is left.
    studio.harness.key('W', {.ctrl = true});
    studio.key('W', {.ctrl = true});
    EXPECT_EQ(studio.tabTitles().size(), 1);
}

// The user is told in the server's own words, and a refresh that failed must not cost the sheet
// its tab.
TEST(DesignerTest, AFailureIsSaidAndTheSheetsStay)
{
    Studio studio;
    DialogRecorder dialogs;
    studio.openViewsheet();
    studio.fail(u"VSRefreshEvent"_s);
    studio.analyzer().fireRefreshEvent();
    studio.rest();
    EXPECT_EQ(dialogs.last(), u"Transaction failed: The server failed.");
    EXPECT_EQ(frontID(studio), u"vs1");
}

// Both requests are made before a window is up. The windows must come in that order, the second
// once the first is closed, and the event property tells which request a window belongs to. None
// may be left at the end.
TEST(DesignerTest, ConnectionsAskForTheirVariablesOneAfterTheOther)
{
    Studio studio;
    const Ref<AssetEvent> events[] = {make<VSRefreshEvent>(), make<VSRefreshEvent>()};
    for (const Ref<AssetEvent>& event : events)
        studio.analyzer().showConnectionVariableInputDialog(make<ValueList>(), event);
    for (const Ref<AssetEvent>& event : events) {
        studio.rest();
        auto* window = studio.harness.find<RemoteWindow>();
        ASSERT_TRUE(window);
        EXPECT_EQ(window->getProperty(u"event").object(), event.get());
        window->popDown();
    }
    studio.rest();
    EXPECT_TRUE(platform::PopUps::all().empty());
}

// Here YES leaves the sheet and NO stays on it, unlike the designer's question about saving, where
// NO closes. That is why the first NO keeps vs1 in front.
TEST(ViewerTest, AnnotationsAndFormsAreAskedAboutInTurn)
{
    Studio studio({.kind = Host::Kind::viewer});
    DialogRecorder dialogs;
    studio.openViewsheet({infoAt("Table", "Form", {10, 10, 200, 100})});
    // With a single sheet the viewer has no use for tabs and hides their bar.
    EXPECT_FALSE(studio.host->tabs()->tabBarVisible());
    studio.pane().setAnnotationChanged(true);
    studio.key('W', {.ctrl = true});
    dialogs.answer(Answer::NO);
    EXPECT_EQ(frontID(studio), u"vs1");

    studio.answer(u"GetWritebackPendingEvent"_s, {command("GetWritebackPending", {{"Value", "true"}})});
    studio.key('W', {.ctrl = true});
    // The answers are not about a sheet that has opened meanwhile.
    studio.openViewsheet({}, u"Other"_s);
    dialogs.answer(Answer::YES);
    studio.rest();
    EXPECT_EQ(studio.last(u"GetWritebackPendingEvent"_s).text("assembly"), u"Form");
    // One YES is not enough: it settles the annotations, and the entries that the server reports
    // as pending for Form are a question of their own. Q1 goes with the second YES, and Other,
    // though opened last, stays.
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Q1", u"Other"));
    dialogs.answer(Answer::YES);
    EXPECT_THAT(studio.tabTitles(), ElementsAre(u"Other"));
}

TEST(ViewerTest, ItsWindowClosesAlsoWhenTheServerIsGone)
{
    Studio studio({.kind = Host::Kind::viewer});
    DialogRecorder dialogs;
    studio.openViewsheet({infoAt("Table", "Form", {10, 10, 200, 100})});
    studio.pane().fireAssetEvent(make<EditFormTableEvent>());
    studio.rest();
    // Without an answer to this event the viewer can't learn whether entries are pending, and it
    // must reach its questions and close nevertheless.
    studio.lose(u"GetWritebackPendingEvent"_s);
    EXPECT_TRUE(studio.harness.stage().pressButton(platform::Stage::Button::close));
    studio.rest();
    // It isn't asked again, and the user leaves what isn't saved.
    for (const int answer : {Answer::NO, Answer::YES}) {
        // Each answer needs a question that is waiting, so a missing one ends the test here.
        ASSERT_TRUE(dialogs.question);
        dialogs.answer(answer);
        studio.rest();
    }
    EXPECT_THAT(studio.pageCommands, ElementsAre(u"ok"));
}

TEST(ViewerTest, TheKeysThatSaveAndCloseTakeAlongWhatIsBeingTyped)
{
    for (const char letter : {'S', 'W'}) {
        SCOPED_TRACE(letter);
        // Each letter gets a new program, as W closes the only sheet.
        Studio studio({.kind = Host::Kind::viewer});
        studio.openViewsheet({infoAt("TextInput", "In", {10, 10, 200, 30})});
        studio.click(u"In"_s);
        studio.harness.type(u"hello"_s);
        studio.key(letter, {.ctrl = true});
        // The order is the point: the typed text has to go out before the key does its work, or it
        // would be lost. After it S asks for the bookmarks and W closes the sheet. value gives an
        // empty string past the end, so a list that is too short fails the comparison and doesn't
        // crash.
        const QStringList sent = studio.sentNames();
        EXPECT_EQ(sent.value(0), u"SetInputObjectValueEvent"_s) << qPrintable(sent.join(u' '));
        EXPECT_EQ(sent.value(1), letter == 'S' ? u"GetBookmarksEvent"_s : u"CloseViewsheetEvent"_s);
        EXPECT_EQ(studio.tabTitles().size(), letter == 'S' ? 1 : 0);
    }
}

TEST(WizardTest, ItAsksForAnUploadOffersThePagesFolderAndReportsTheSave)
{
    DialogRecorder dialogs;
    Studio studio(
        {.kind = Host::Kind::wizard, .parameters = {{u"windowId", u"w"}, {u"urlPath", u"Sales/2026"}}});
    // Has to be set before the grid is opened below, as it is what makes the wizard ask for an
    // upload.
    studio.gridKeys = {{u"uploadFile"_s, u"true"_s}};
    studio.run({studio.initGrid(u"ws1"_s, AssetEntry::WORKSHEET, u"Untitled"_s)});
    const Sent upload = studio.last(u"NewEmbeddedTableEvent"_s);
    // Three texts are joined and compared at once: "8", "true" and "false".
    EXPECT_EQ(upload.text("h") + upload.text("uploadFile") + upload.text("_isEV_"), u"8truefalse");

    // The dialog itself isn't looked at. What it offers is read from the shared context, where the
    // folders are kept as a list.
    dynamic_cast<WorksheetWizardContext&>(studio.analyzer()).showSaveWorksheetDialog();
    const Ref<ValueList> folders = ContextManager::getShared()->get(u"wsentries").list();
    ASSERT_EQ(folders->size(), 3);
    // The entry is stored as XML and has to be parsed before its path can be read. The third
    // folder is the one that the page named as urlPath.
    EXPECT_EQ(
        AssetEntry::createAssetEntry(Xml::parse(folders->valueAt(2).text().string().toUtf8()))->getPath(),
        u"Sales/2026");

    // This command from the server makes the wizard close its worksheet and report to the page,
    // with created=true as the sign that a sheet was made.
    studio.run({sample::baseCommand("ResetSheet", {{"__ID__", "ws1"}})});
    EXPECT_EQ(studio.last(u"CloseWorksheetEvent"_s).text("__ID__"), u"ws1");
    EXPECT_THAT(
        studio.pageCommands,
        ElementsAre(u"evclose window.location = window.location + '&w=close&wizard=true&created=true'"));
}

}  // namespace
}  // namespace host
