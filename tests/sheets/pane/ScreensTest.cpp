/*
 * Checks how dashboards open, wait, close, zoom and fill the screen on a touch device, against a
 * server whose answers are scripted in each test. A handler such as the one from serveByPath() has
 * to be in place first; ask() then sends a path through openViewsheet and lets the program settle,
 * and the handler answers with a sheet named after that path. Requests are held, lost or delayed
 * before the call that sends them, and the clock is moved by hand. The outcome is read from the
 * texts shown, from the navigator's depth, which is 1 when no sheet is open, and from the events
 * the server has received, which forgetSent() clears.
 */
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/RepositoryEntry.h"
#include "fl/gui/vs/LoadingButton.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/util/ItemMap.h"
#include "fl/widget/window/AlertManager.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/action/MobileAnalyzerAction.h"
#include "mobile/util/OpenViewsheet.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "mobile/views/sheet/MobileMaxModeView.h"
#include "platform/base/Census.h"
#include "platform/control/pane/Scroller.h"
#include "platform/navigation/Navigator.h"
#include "tests/sheets/pane/Sheets.h"
#include "tests/sheets/support/Overtaken.h"
#include "tests/support/RunUntil.h"
#include "tests/support/TouchScreen.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using testing::ElementsAre;

namespace {

// Asks for a sheet the way a link or the list does, in the context of the scripted sheet. With a
// held request it returns while the sheet still waits. Parameters left out stay a null value, and
// then the open event has no such key; an empty map does send one.
void ask(ScriptedSheet& sheet, const Text& path, const Text& owner = {}, const Value& parameters = {})
{
    openViewsheet(recordOf({{u"entry", make<fl::ViewsheetEntry>(path, fl::RepositoryEntry::VIEWSHEET, owner)},
                            {u"parameters", parameters},
                            {u"context", sheet.context}}));
    sheet.settle();
}

// Each sheet opens under its own name, with one text that says so.
void serveByPath(ScriptedSheet& sheet)
{
    sheet.on(u"OpenViewsheetEvent"_s, [&sheet](const Sent& event, sample::Answer& answer) {
        const QString path = event.object("entry").child(u"path").text;
        // The path serves as the sheet's id as well as its text, so tests can compare getID() and
        // "__ID__" with the path they asked for.
        for (const Element& command : sheet.opening(path, {text(path)}))
            answer.add(command);
    });
}

// The sheet of that id asks for a year.
Element question(const Word& id)
{
    return command("CollectParameters", {{"__ID__", id}})
        .add(element("infos").add(element(
            "variableInfo", {{"name", "Year"}, {"alias", "Year"}, {"style", 0}, {"type", "string"}})));
}

// Joins the labels in the order of the bar, so one comparison covers which actions there are,
// their order and that there are no others.
QString barOf(ScriptedSheet& sheet)
{
    QStringList labels;
    for (const auto& action : sheet.host().getActions())
        labels << action->getLabel().string();
    return labels.join(u' ');
}

// The pane must already sit inside a scroller, since the result is dereferenced at once.
platform::Scroller& scrollerOf(ScriptedSheet& sheet)
{
    return *platform::findAncestor<platform::Scroller>(&sheet.pane());
}

// Records the object's max mode before the view is asked for. It doesn't settle, so a caller can
// act before the new screen is there, or has to settle itself when it needs that screen.
void maximise(ScriptedSheet& sheet, const QString& name)
{
    sheet.pane().maxModes().record(Text(name), true)->setMaxMode(true);
    sheet.pane().showMaxModeView(sheet.view(name).getAssemblyInfo());
}

}  // namespace

// ---- Opening and leaving.

TEST(ScreensTest, TheOpenEventDescribesTheDevice)
{
    ScriptedSheet sheet(480, 800, 320);
    ask(sheet, u"My Reports/Sales/Q1", u"ann");
    const Sent own = sheet.last(u"OpenViewsheetEvent"_s);
    // The height is 800 less 120. That is 60 units on a screen with two pixels to the unit (320 /
    // 160), the same 60 that the test of a turned screen takes off.
    EXPECT_TRUE(says(own, {{"propWidth", 480},
                           {"propHeight", 680},
                           {"_device_pixel_density", 320},
                           {"_device_mobile", true},
                           {"viewer", true}}));
    EXPECT_FALSE(own.keys().contains(u"_device_user_agent") || own.keys().contains(u"parameters"));
    EXPECT_EQ(own.object("entry").attribute(u"scope"), u"4");
    // The leading "My Reports/" is taken off the path, and the owner goes along as a text of its
    // own.
    EXPECT_THAT(own.object("entry").texts(), testing::IsSupersetOf({u"Sales/Q1"_s, u"ann"_s}));

    // A screen of 140 dots per inch on which the user sees everything twice as large.
    sheet.harness.stage().setDensity(0);
    // At a scale of 1 the screen's own 140 is sent. At a scale of 2 it is 320, which is 2 * 160
    // and not 2 * 140 = 280.
    for (const auto& [scale, density] : {std::pair(1, 140), {2, 320}}) {
        sheet.harness.stage().setScreen(140, scale);
        ask(sheet, u"My Reports/Sales/Q1", u"ann");
        EXPECT_TRUE(says(sheet.last(u"OpenViewsheetEvent"_s), {{"_device_pixel_density", density}}));
    }

    sheet.context->cssWidth = u"240";
    // A folder whose name merely begins with "My Reports" is no private one, so this path has to
    // arrive whole. The empty map is there to show that parameters are sent even when there are
    // none in it.
    ask(sheet, u"My Reports 2024/Q1", {}, make<fl::ItemMap>());
    const Sent shared = sheet.last(u"OpenViewsheetEvent"_s);
    EXPECT_TRUE(says(shared, {{"_device_display_width", 240}}));
    EXPECT_TRUE(shared.keys().contains(u"parameters"));
    EXPECT_EQ(shared.object("entry").child(u"path").text, u"My Reports 2024/Q1");
}

TEST(ScreensTest, EachSheetOpensInTheScreenThatAskedForIt)
{
    ScriptedSheet sheet;
    serveByPath(sheet);
    // Held before either sheet is asked for, so that both openings are under way at once and the
    // answers arrive when B is already in front.
    sheet.hold(u"OpenViewsheetEvent"_s);
    ask(sheet, u"A");
    ask(sheet, u"B");
    sheet.release();
    EXPECT_EQ(sheet.pane().getID(), u"B");
    EXPECT_TRUE(sheet.shows(u"Text of B"_s));
    EXPECT_FALSE(sheet.shows(u"Text of A"_s));

    // The server hears only of the sheet in front; the other ends without a word.
    sheet.forgetSent();
    sheet.tap(u"Back"_s);
    // Over two minutes pass, so that a sheet which was still alive somewhere would have time to
    // send something. The list below then has to hold the one close event and nothing else.
    sheet.step(130000);
    ASSERT_THAT(sheet.sentNames(), ElementsAre(u"CloseViewsheetEvent"));
    EXPECT_TRUE(says(sheet.sent()[0], {{"__ID__", "B"}}));
    EXPECT_TRUE(sheet.context->getContexts().empty());
}

TEST(ScreensTest, ASheetThatWasLeftWhileItOpenedCanBeOpenedAgainAtOnce)
{
    ScriptedSheet sheet;
    serveByPath(sheet);
    sheet.hold(u"OpenViewsheetEvent"_s);
    ask(sheet, u"A");
    // Going back twice in one moment counts once.
    sheet.harness.stage().pressButton(platform::Stage::Button::back);
    sheet.harness.back();
    EXPECT_EQ(sheet.navigator->depth(), 1);
    ask(sheet, u"A");
    sheet.release();
    // Asked for twice, the sheet counts as one open event here, and the opening that was given up
    // doesn't keep the second from showing its text.
    EXPECT_EQ(sheet.sent(u"OpenViewsheetEvent"_s).size(), 1u);
    EXPECT_TRUE(sheet.shows(u"Text of A"_s));
}

TEST(ScreensTest, ALinkedSheetThatNeverOpensLeadsBackToTheOneBefore)
{
    ScriptedSheet sheet;
    serveByPath(sheet);
    ask(sheet, u"A");
    // Kept so that the handler below can pass requests on to it, and so that it can be put back
    // for the second attempt.
    const auto serve = sheet.server.otherwise;
    sheet.server.otherwise = [&](const test::ReceivedRequest& request) {
        test::Answer answer = serve(request);
        // Every open request loses its answer while this handler is in place, so trying again
        // doesn't help. Other requests, such as those of sheet A, are answered as usual.
        if (request.document().contains("OpenViewsheetEvent"))
            answer.drop = test::Answer::Drop::read;
        return answer;
    };
    ask(sheet, u"B");
    EXPECT_TRUE(sheet.shows(u"Text of A"_s) && sheet.shows(u"A"_s));
    EXPECT_FALSE(sheet.shows(u"B"_s));
    EXPECT_EQ(sheet.pane().getID(), u"A");

    sheet.server.otherwise = serve;
    ask(sheet, u"B");
    EXPECT_TRUE(sheet.shows(u"Text of B"_s));
}

TEST(ScreensTest, ADashboardThatNeverOpensLeadsBackToTheList)
{
    ScriptedSheet sheet;
    serveByPath(sheet);
    // The loss covers the first opening only: the second one further down gets through without
    // anything being reset.
    sheet.lose(u"OpenViewsheetEvent"_s);
    ask(sheet, u"A");
    sheet.tap(u"OK"_s);
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 1);
    ask(sheet, u"A");
    EXPECT_TRUE(sheet.shows(u"Text of A"_s));
}

// A link opens the other sheet above the first, which stays as it was when nothing comes of that.
TEST(ScreensTest, OnlyTheSheetThatDoesNotOpenGivesWay)
{
    ScriptedSheet sheet;
    serveByPath(sheet);
    // The check moves the clock by 400 ms before it looks, so that B's screen has time to go. A
    // depth of 2 means the list and the screen of A.
    const auto backAtTheFirst = [&] {
        sheet.step(400);
        return sheet.shows(u"Text of A"_s) && !sheet.shows(u"Text of B"_s) && sheet.pane().getID() == u"A" &&
               sheet.navigator->depth() == 2;
    };
    ask(sheet, u"A");

    sheet.hold(u"OpenViewsheetEvent"_s);
    ask(sheet, u"B");
    // Cancel is offered only once a wait has lasted three seconds, so the clock has to pass that
    // point before the tap.
    sheet.step(3100);
    sheet.tap(u"Cancel"_s);
    EXPECT_TRUE(backAtTheFirst());
    // B's answer is let through only now that its screen is gone, and it must not bring the sheet
    // back.
    sheet.release();
    // Its own requests were cancelled, too.
    EXPECT_EQ(sheet.last(u"VSRefreshEvent"_s).text("__ID__"), u"A");

    // Takes the place of the handler for this event, so B is now refused by the server instead of
    // being given up by the user.
    sheet.answer(u"OpenViewsheetEvent"_s,
                 {sample::message(sample::Level::Error, "It is gone.", {{"sheetnotfound", true}})});
    ask(sheet, u"B");
    sheet.tap(u"OK"_s);
    EXPECT_TRUE(backAtTheFirst());

    // Here B does open but asks for a parameter straight away. Because the server knows the sheet
    // by then, giving up the question has to close it there, whether that is done with the button
    // or with the back key.
    sheet.on(u"OpenViewsheetEvent"_s, [&sheet](const Sent&, sample::Answer& answer) {
        for (const Element& command : sheet.opening(u"B"_s, {text("B")}))
            answer.add(command);
        answer.add(question("B"));
    });
    for (const bool byKey : {false, true}) {
        ask(sheet, u"B");
        ASSERT_TRUE(sheet.shows(u"Year"_s));
        // Without this, the close event found below could be the one from the round before.
        sheet.forgetSent();
        // Both branches of the conditional need the same type, hence the cast on the result of
        // back().
        byKey ? void(sheet.harness.back()) : sheet.tap(u"Cancel"_s);
        EXPECT_TRUE(backAtTheFirst());
        EXPECT_EQ(sheet.last(u"CloseViewsheetEvent"_s).text("__ID__"), u"B");
    }
}

TEST(ScreensTest, ASheetThatTheServerHasNoMoreIsLeftWhenItIsInFront)
{
    ScriptedSheet sheet;
    const Commands gone = {sample::message(sample::Level::Error, "It is gone.", {{"sheetnotfound", true}})};
    sheet.answer(u"OpenViewsheetEvent"_s, gone);
    ask(sheet, u"A");
    sheet.tap(u"OK"_s);
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 1);

    // Sheets open normally again from here on, and it is a refresh that finds the sheet gone.
    serveByPath(sheet);
    sheet.answer(u"VSRefreshEvent"_s, gone);
    // Takes the pane as an argument because one of the sheets refreshed below isn't the one in
    // front.
    const auto refresh = [&](fl::EVPane& pane) {
        pane.fireAssetEvent(make<fl::VSRefreshEvent>());
        sheet.settle();
        sheet.tap(u"OK"_s);
        sheet.step(400);
    };
    // It may be covered.
    for (const bool isMaximised : {false, true}) {
        ask(sheet, u"A");
        if (isMaximised)
            maximise(sheet, u"A"_s);
        refresh(sheet.pane());
        EXPECT_EQ(sheet.navigator->depth(), 1);
    }

    ask(sheet, u"A");
    // Once B is asked for, sheet.pane() no longer leads to A, so A's pane is held here. A learns
    // that it is gone while B waits above it, and is not left, as it isn't in front. When B goes
    // too, together with its maximised view, A shows again at depth 2, and only the refresh it
    // then gets in front takes the depth to 1.
    const Ref<fl::EVPane> first = &sheet.pane();
    sheet.hold(u"OpenViewsheetEvent"_s);
    ask(sheet, u"B");
    refresh(*first);
    sheet.release();
    EXPECT_TRUE(sheet.shows(u"Text of B"_s));
    maximise(sheet, u"B"_s);
    refresh(sheet.pane());
    EXPECT_TRUE(sheet.shows(u"Text of A"_s));
    EXPECT_EQ(sheet.navigator->depth(), 2);
    refresh(sheet.pane());
    EXPECT_EQ(sheet.navigator->depth(), 1);
}

TEST(ScreensTest, ASheetThatIsGoneTakesNoOtherOneAlong)
{
    ScriptedSheet sheet;
    const Element gone = sample::message(sample::Level::Error, "It is gone.", {{"sheetnotfound", true}});
    int late = 0;
    sheet.on(u"OpenViewsheetEvent"_s, [&](const Sent& event, sample::Answer& answer) {
        const QString path = event.object("entry").child(u"path").text;
        // Notes the server's count while A's request is being answered, so that this one answer
        // can be released by its number while B's stays held.
        if (path == u"A")
            late = sheet.server.count();
        for (const Element& command : path == u"A" ? Commands{gone} : sheet.opening(path, {text(path)}))
            answer.add(command);
        if (path == u"C")
            answer.add(question("C"));
    });
    sheet.hold(u"OpenViewsheetEvent"_s);
    ask(sheet, u"A");
    ask(sheet, u"B");
    sheet.server.release(late);
    // Each look moves the clock by 16 ms, so the message is waited for step by step while B's
    // opening is still held. The assertion ends the test if it never comes.
    const auto isTold = [&] {
        sheet.harness.step(16);
        return sheet.shows(u"It is gone."_s);
    };
    ASSERT_TRUE(test::runUntil(isTold));
    sheet.tap(u"OK"_s);
    sheet.release();
    EXPECT_TRUE(sheet.shows(u"Text of B"_s));

    // One that is covered tells it once.
    ask(sheet, u"C");
    // C still waits for its year, so B lives on beneath it and keeps sending touches. Only those
    // of B are answered with the error.
    sheet.on(u"TouchAssetEvent"_s, [&](const Sent& event, sample::Answer& answer) {
        if (event.text("__ID__") == u"B")
            answer.add(gone);
    });
    // Two rounds of three minutes: B's message appears in the first and is closed, and in the
    // second it must not appear again, although the server still gives the same answer.
    for (const bool tells : {true, false}) {
        sheet.step(180000);
        EXPECT_EQ(sheet.shows(u"It is gone."_s), tells);
        if (tells)
            sheet.tap(u"OK"_s);
    }
    EXPECT_TRUE(sheet.shows(u"Year"_s));
}

TEST(ScreensTest, ASheetThatStillOpensIsNotLeftWithTheOneAboveItThatIsGone)
{
    Overtaken<ScriptedSheet> sheet;
    serveByPath(sheet);
    // B's answer is kept back so that A's, which is asked for later, comes first.
    sheet.delay("OpenViewsheetEvent");
    ask(sheet, u"B");
    // Set only after B was asked for, so that the error meets A alone and B can still open with
    // its text.
    sheet.answer(u"OpenViewsheetEvent"_s,
                 {sample::message(sample::Level::Error, "It is gone.", {{"sheetnotfound", true}})});
    ask(sheet, u"A");
    sheet.tap(u"OK"_s);
    sheet.step(400);
    // Only the name can show at this point; the text follows once the delayed answer has arrived.
    EXPECT_TRUE(sheet.shows(u"B"_s));
    sheet.arrive();
    EXPECT_TRUE(sheet.shows(u"Text of B"_s));
    EXPECT_FALSE(sheet.shows(u"A"_s));
}

TEST(ScreensTest, CancelLeavesNoEmptyScreenWhenTheSheetBelowStillOpensToo)
{
    for (const bool isOneOpen : {false, true}) {
        ScriptedSheet sheet;
        serveByPath(sheet);
        if (isOneOpen)
            ask(sheet, u"C");
        sheet.hold(u"OpenViewsheetEvent"_s);
        ask(sheet, u"B");
        ask(sheet, u"A");
        sheet.step(3100);
        sheet.tap(u"Cancel"_s);
        sheet.step(400);
        // Cancelling A must take B along, as neither has anything to show. What remains is the
        // list and the screen of C when C was open, which makes 2, or the list alone, which makes
        // 1.
        EXPECT_EQ(sheet.navigator->depth(), isOneOpen ? 2 : 1);
        EXPECT_EQ(sheet.shows(u"Text of C"_s), isOneOpen);
    }
}

TEST(ScreensTest, ALinkOnAScreenThatCoversTheSheetOpensItsDashboard)
{
    ScriptedSheet sheet;
    serveByPath(sheet);
    ask(sheet, u"A");
    maximise(sheet, u"A"_s);
    sheet.settle();
    // The list, the sheet and the maximised object. The link below is followed from the pane that
    // lies covered under that last screen.
    ASSERT_EQ(sheet.navigator->depth(), 3);
    fl::VSUtil::showHyperlink(u"__HYPERLINK_BEGIN_1^128^__NULL__^B__HYPERLINK_END_", &sheet.pane());
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 2);
    EXPECT_TRUE(sheet.shows(u"Text of B"_s));
    // One event for A and one for B: A isn't opened a second time on the way.
    EXPECT_EQ(sheet.sent(u"OpenViewsheetEvent"_s).size(), 2u);
}

TEST(ScreensTest, ScreensAboveTheHostLeaveItsSheetOpen)
{
    ScriptedSheet sheet;
    serveByPath(sheet);
    ask(sheet, u"A");
    sheet.navigator->push({&platform::Screen::kClass});
    sheet.settle();
    ask(sheet, u"B");
    // The list, the screen of A, the plain one on top of it and a new one for B. As A's screen is
    // covered, B doesn't open inside it.
    EXPECT_EQ(sheet.navigator->depth(), 4);
    sheet.forgetSent();
    // The first step back leaves B and the second the plain screen. The one close event is thus
    // B's, and A is still open beneath.
    sheet.harness.back();
    sheet.harness.back();
    sheet.settle();
    EXPECT_THAT(sheet.sentNames(), ElementsAre(u"CloseViewsheetEvent"));
    EXPECT_EQ(sheet.pane().getID(), u"A");
    EXPECT_TRUE(sheet.shows(u"Text of A"_s));
}

TEST(ScreensTest, ASheetThatTheServerClosesWithAnEntryOpensAnew)
{
    ScriptedSheet sheet;
    sheet.open({text("A")});
    maximise(sheet, u"A"_s);
    sheet.settle();
    // The server ends the sheet and names the entry that is to take its place. The sheet is
    // maximised at that moment, so the extra screen has to go as well.
    Element close = command("CloseViewsheet");
    sample::put(
        close, "entry",
        element("assetEntry", {{"class", "quorvane.uql.asset.AssetEntry"}, {"scope", 4}, {"type", 128}})
            .addTexts({{"path", "Mine"}, {"user", "ann"}}));
    sheet.run({close});
    EXPECT_EQ(sheet.sent(u"CloseViewsheetEvent"_s).size(), 1u);
    EXPECT_EQ(sheet.last(u"OpenViewsheetEvent"_s).object("entry").child(u"path").text, u"Mine");
    EXPECT_EQ(sheet.navigator->depth(), 2);
    // A new id shows that a second sheet was opened and the first not simply kept.
    EXPECT_EQ(sheet.pane().getID(), u"vs2");
}

TEST(ScreensTest, AHundredOpeningsLeaveNothingBehind)
{
    ScriptedSheet sheet(400, 300);
    // Opens a sheet, selects something in it, leaves it and returns how many objects are alive
    // afterwards.
    const auto visit = [&] {
        sheet.open({text("A"), infoAt("Oval", "B", {200, 10, 50, 50}),
                    container("GroupContainer", "G", {u"A"_s, u"B"_s})});
        sheet.tap(u"A"_s);
        sheet.forgetSent();
        // That the sheet was left is told again when the first attempt is lost.
        sheet.lose(u"CloseViewsheetEvent"_s, 1);
        sheet.harness.back();
        sheet.step(1000);
        EXPECT_FALSE(sheet.sent(u"CloseViewsheetEvent"_s).empty());
        return platform::objectsAlive();
    };
    // The first visit sets the measure, as whatever is made once and kept is already counted in
    // it. With the 98 in the loop and the one in the last line that makes a hundred, and the last
    // may not end with more objects than the first.
    const long first = visit();
    for (int i = 0; i < 98; ++i)
        visit();
    EXPECT_LE(visit(), first);
}

TEST(ScreensTest, ASheetThatHasOpenedEndsThoseBelowIt)
{
    ScriptedSheet sheet;
    // With this interval an open sheet sends one touch within a second. That is what the end of
    // the test relies on: a sheet still alive below would add a touch of its own.
    sheet.viewsheetInfo.set({{"updateFlag", true}, {"touchInterval", 1}});
    serveByPath(sheet);
    const auto alive = [&](const Text& path) {
        ask(sheet, path);
        sheet.step(1000);
        return platform::objectsAlive();
    };
    alive(u"A");
    // Measured with the second sheet, when there already is one below it. Five more openings
    // follow, and together they may add fewer than 100 objects.
    const long first = alive(u"B");
    for (const Text& path : {Text(u"A"), Text(u"B"), Text(u"A"), Text(u"B")})
        alive(path);
    // Of each remains how it was opened.
    EXPECT_LT(alive(u"B"), first + 100);
    EXPECT_EQ(sheet.context->getContexts().size(), 1u);
    sheet.forgetSent();
    sheet.step(1000);
    EXPECT_EQ(sheet.sentNames(), QStringList(u"TouchAssetEvent"_s));
}

// ---- The loading indicator.

TEST(ScreensTest, AWaitShowsAfterASecondAndCanBeCancelledAfterThree)
{
    ScriptedSheet sheet(1080, 1920, 480);
    sheet.hold(u"OpenViewsheetEvent"_s);
    serveByPath(sheet);
    ask(sheet, u"A");
    // The looks come at about 950, 2950 and 3050 ms: before the indicator is due, with the
    // indicator but no Cancel yet, and with both.
    sheet.harness.step(950);
    EXPECT_FALSE(sheet.harness.find<fl::LoadingButton>());
    sheet.harness.step(2000);
    EXPECT_TRUE(sheet.harness.find<fl::LoadingButton>());
    EXPECT_FALSE(sheet.shows(u"Cancel"_s));
    sheet.harness.step(100);
    sheet.harness.save(u"loading"_s);

    // A sheet can be left before it has opened, and opened again.
    sheet.tap(u"Cancel"_s);
    sheet.release();
    EXPECT_EQ(sheet.navigator->depth(), 1);
    // The server isn't told to stop loading a sheet that never opened. Further down, where an open
    // sheet's refresh is cancelled, it is told.
    EXPECT_TRUE(sheet.sent(u"LoadingMetaDataEvent"_s).empty());
    ask(sheet, u"A");
    EXPECT_TRUE(sheet.shows(u"Text of A"_s));

    sheet.hold(u"VSRefreshEvent"_s);
    sheet.context->fireRefreshEvent();
    sheet.step(3100);
    sheet.tap(u"Cancel"_s);
    EXPECT_TRUE(says(sheet.last(u"LoadingMetaDataEvent"_s),
                     {{"__ID__", "A"}, {"isViewer", true}, {"preview", true}}));
    // The refresh is still held here, so the indicator has to stay away although no answer has
    // come.
    sheet.step(2000);
    EXPECT_FALSE(sheet.harness.find<fl::LoadingButton>());
    sheet.release();

    // The failure is held back for a second and a half, long enough for the indicator to appear,
    // which then has to go even though the request didn't succeed.
    sheet.fail(u"VSRefreshEvent"_s);
    sheet.hold(u"VSRefreshEvent"_s);
    sheet.context->fireRefreshEvent();
    sheet.step(1500);
    sheet.release();
    EXPECT_FALSE(sheet.harness.find<fl::LoadingButton>());
}

TEST(ScreensTest, TheFirstSheetShowsItsWaitAsSoonAsLaterOnes)
{
    ScriptedSheet sheet;
    // What is held here is the request for the texts and not the opening. The indicator must not
    // have to wait for them.
    sheet.hold(u"texts"_s);
    serveByPath(sheet);
    ask(sheet, u"A");
    sheet.harness.step(1050);
    EXPECT_TRUE(sheet.harness.find<fl::LoadingButton>());
    sheet.release();
    EXPECT_TRUE(sheet.shows(u"Text of A"_s));
    EXPECT_FALSE(sheet.harness.find<fl::LoadingButton>());
}

TEST(ScreensTest, AMessageCanBeAnsweredWhileSomethingLoads)
{
    ScriptedSheet sheet;
    sheet.open();
    sheet.hold(u"VSRefreshEvent"_s);
    sheet.context->fireRefreshEvent();
    fl::AlertManager::alert(u"Busy");
    sheet.step(1500);
    ASSERT_TRUE(sheet.harness.find<fl::LoadingButton>());
    // The tap has to reach the message although the loading indicator is up at the same time.
    sheet.tap(u"OK"_s);
    EXPECT_FALSE(sheet.shows(u"OK"_s));
    sheet.release();
}

// ---- The bar.

TEST(ScreensTest, TheBarOffersWhatTheSheetPermits)
{
    // What the sheet allows, and the labels expected on the bar before and after More is tapped.
    struct Case
    {
        const char *permission, *exports, *hidden, *shortBar, *fullBar;
    };
    // The permissions listed take actions away. The first case loses nothing. In the second,
    // "PageNavigation" removes Previous and Next, and "ExportVS" removes Export although there is
    // a type to export to. In the third, Email and Bookmark go by permission, Export for want of a
    // type, and Previous and Schedule because they are named as hidden, with ^ between the names.
    for (const Case& c :
         {Case{"Export", "PDF", "", "Previous Next More",
               "Previous Next Refresh Export Schedule Email Annotation Bookmark More"},
          {"PageNavigation,ExportVS", "Excel", "", "More", "Refresh Schedule Email Annotation Bookmark More"},
          {"NoEmails,AllBookmark", "", "Previous^Schedule", "Next More", "Next Refresh Annotation More"}}) {
        ScriptedSheet sheet(1080, 1920, 480);
        sheet.gridKeys = {{u"__permission__"_s, Word(c.permission)},
                          {u"__vsexporttype__"_s, Word(c.exports)}};
        sheet.sheetKeys = {{u"__annotated__"_s, u"true"_s}};
        sheet.ownInfo.addTexts({{"actionNames", c.hidden}});
        sheet.open();
        EXPECT_EQ(barOf(sheet), Word(c.shortBar));
        sheet.tap(u"More"_s);
        EXPECT_EQ(barOf(sheet), Word(c.fullBar));
        EXPECT_FALSE(sheet.shows(u"Q1"_s) || sheet.shows(u"Home"_s));
        sheet.harness.save(u"bar-%1"_s.arg(sheet.host().getActions().size()));
    }
}

TEST(ScreensTest, TheBarStepsRefreshesAndShowsAnnotations)
{
    ScriptedSheet sheet;
    sheet.sheetKeys = {{u"__annotated__"_s, u"true"_s}, {u"__annotation__"_s, u"true"_s}};
    sheet.open({text("A")});
    sheet.tap(u"Previous"_s);
    EXPECT_TRUE(sheet.sent().empty());

    // After this answer there are steps ahead of the sheet but none behind it, so Next has
    // something to do and Previous has not.
    sheet.on(u"VSRefreshEvent"_s, [](const Sent&, sample::Answer& answer) {
        answer.add(refresh(text("A")));
        answer.setPoints(3, 0, 0);
    });
    // Five taps but three events: More only widens the bar, and Previous sends nothing when there
    // is no step to go back to.
    for (const char* action : {"More", "Refresh", "Previous", "Next", "Annotation"})
        sheet.tap(Word(action));
    ASSERT_THAT(sheet.sentNames(),
                ElementsAre(u"VSRefreshEvent", u"VSRedoEvent", u"SaveAnnotationStatusEvent"));
    EXPECT_TRUE(says(sheet.sent()[0], {{"userRefresh", true}, {"initing", false}, {"__ID__", kSheet}}));
    // The annotations were showing at the start, so the tap turns them off.
    EXPECT_TRUE(says(sheet.sent()[2], {{"status", false}}));
}

TEST(ScreensTest, RecentFilesLeadToTheSheetsBefore)
{
    ScriptedSheet sheet(1080, 1920, 480);
    serveByPath(sheet);
    ask(sheet, u"Orrin Vale Foods/Sales/Store Ranking");
    EXPECT_FALSE(sheet.shows(u"Recent"_s));
    ask(sheet, u"Outages");
    ask(sheet, u"Fuel");
    sheet.tap(u"Recent"_s);
    sheet.harness.save(u"recent"_s);

    // Looked up by its ending, so that the test doesn't depend on how much of the long path the
    // row shows. Objects without a text are passed over.
    const auto* ranking = sheet.harness.findWhere([](platform::DisplayObject& object) {
        const Text shown = object.shownText();
        return shown && shown.view().endsWith(u"/Store Ranking");
    });
    ASSERT_TRUE(ranking);
    const platform::Point row = ranking->localToStage({20, 20});
    // A finger that stays down for more than a second brings up the tip and doesn't open the
    // sheet.
    sheet.harness.press(row.x, row.y);
    sheet.step(1100);
    sheet.harness.release();
    sheet.settle();
    EXPECT_TRUE(sheet.shows(u"ToolTip2"_s));
    sheet.harness.save(u"recent-path"_s);

    sheet.tap(u"Outages"_s);
    EXPECT_FALSE(sheet.shows(u"ToolTip2"_s) || sheet.shows(u"RecentOpenFileCallout"_s));
    EXPECT_EQ(sheet.pane().getID(), u"Outages");
    EXPECT_TRUE(sheet.shows(u"Text of Outages"_s));
}

// ---- Size and zoom.

TEST(ScreensTest, ThePaneFillsTheScreenAndHoldsItsSheet)
{
    struct Case
    {
        double viewWidth, viewHeight, right;
        platform::Size pane;
    };
    // The screen is 768 by 1024, and the bar takes 48, which leaves a height of 976. A view width
    // of 1000 gives 1000 + 20. With 700 the sum is 720, less than the screen, so 768 stays, and an
    // object that ends exactly there adds nothing. Without a view size the object ending at 1500
    // decides, with 4 more for the margin.
    for (const Case& c :
         {Case{1000, 500, 100, {1020, 976}}, {700, 900, 768, {768, 976}}, {0, 0, 1500, {1504, 976}}}) {
        ScriptedSheet sheet(768, 1024);
        sheet.gridKeys = {{u"viewWidth"_s, Word(c.viewWidth)}, {u"viewHeight"_s, Word(c.viewHeight)}};
        sheet.open({text("A", {c.right - 50, 10, 50, 20})});
        EXPECT_EQ(scrollerOf(sheet).contentSize(), c.pane);
    }
}

TEST(ScreensTest, FingersPanAndZoom)
{
    ScriptedSheet sheet;
    // The second text lies far outside the screen, so that there is room to move and zoom in both
    // directions.
    sheet.open({text("A", {400, 300, 101, 50}), text("End", {2000, 2000, 50, 50})});
    const auto spot = [&] { return sheet.view(u"A"_s).localToStage({}); };
    const platform::Point before = spot();

    // The point between the fingers stays there, and the server isn't told.
    sheet.pinch(before, 1.5);
    EXPECT_EQ(sheet.pane().zoomScale(), 1.5);
    EXPECT_NEAR(spot().x, before.x, 12);
    EXPECT_NEAR(spot().y, before.y, 2);
    // 101 * 1.5 is 151.5, and the fraction is dropped; 50 * 1.5 is 75.
    EXPECT_EQ(sheet.view(u"A"_s).getRequiredSize(), fl::Dimension(151, 75));
    sheet.pinch(before, 3);
    EXPECT_EQ(sheet.pane().zoomScale(), 3);
    // A pinch this small would go well below 0.5, where the scale stops.
    sheet.pinch(before, 0.1);
    EXPECT_EQ(sheet.pane().zoomScale(), 0.5);
    EXPECT_TRUE(sheet.sent().empty());

    sheet.step(1000);
    // Two taps in quick succession bring the scale from 0.5 back to 1.
    sheet.harness.tap(600, 500);
    sheet.harness.tap(600, 500);
    EXPECT_EQ(sheet.pane().zoomScale(), 1);
    EXPECT_EQ(sheet.pane().scaleX(), 1);

    // A control that needs the finger keeps the sheet where it is, until the finger is lifted.
    const auto pan = [&](bool isFrozen) {
        const double start = spot().y;
        sheet.harness.press(900, 600);
        if (isFrozen)
            sheet.pane().freeze();
        for (int y = 580; y >= 500; y -= 20)
            sheet.harness.moveTo(900, y);
        sheet.harness.step(200);
        sheet.harness.release();
        sheet.step(600);
        return start - spot().y;
    };
    // The order matters: the second pan shows that the freeze ended when the finger of the first
    // was lifted.
    EXPECT_EQ(pan(true), 0);
    EXPECT_GT(pan(false), 50);
}

// Two fingers never keep quite the same distance.
TEST(ScreensTest, TwoFingersSideBySideMoveAZoomedSheet)
{
    for (const int density : {160, 480}) {
        // Places are given in units of 1/160 inch, so the fingers make the same movement on both
        // screens. At 480 one unit is 3 pixels and the screen is 1080 by 1920.
        const double dp = density / 160.0;
        ScriptedSheet sheet(360 * dp, 640 * dp, density);
        sheet.open({text("A", {100, 100, 50, 50}), text("End", {3000, 3000, 50, 50})});
        sheet.pinch({180 * dp, 300 * dp}, 2);
        const double zoom = sheet.pane().zoomScale();
        const auto spot = [&] { return sheet.view(u"A"_s).localToStage({}); };

        platform::TouchScreen glass(sheet.harness);
        const platform::Point before = spot();
        glass.press({150 * dp, 500 * dp}, 0);
        glass.press({200 * dp, 500 * dp}, 1);
        // While both fingers move up by 200, the distance between them grows from 50 to 54. That
        // is too little to count as a zoom, so the sheet is only moved and the scale has to stay
        // exactly the same.
        glass.moveTogether({{0, {150 * dp, 300 * dp}}, {1, {204 * dp, 300 * dp}}}, 300);
        EXPECT_NEAR(spot().y - before.y, -200 * dp, 12 * dp);
        glass.rest(200);
        glass.lift(0);
        glass.lift(1);
        EXPECT_EQ(sheet.pane().zoomScale(), zoom);

        // The fingers move apart and across, and the point between them goes along.
        sheet.step(1000);
        glass.press({100 * dp, 300 * dp}, 0);
        glass.press({150 * dp, 300 * dp}, 1);
        glass.moveTogether({{0, {90 * dp, 300 * dp}}, {1, {160 * dp, 300 * dp}}}, 100);
        // The fingers are at 90 and 160, so the middle is at 125. The point of the sheet under it
        // is remembered here, after the zoom has begun.
        const platform::Point between = sheet.pane().stageToLocal({125 * dp, 300 * dp});
        // The fingers end at 110 and 200, with the middle at 155 and 200 up the screen. The
        // remembered point has to be there too, within 3 units.
        glass.moveTogether({{0, {110 * dp, 200 * dp}}, {1, {200 * dp, 200 * dp}}}, 200);
        const platform::Point now = sheet.pane().localToStage(between);
        EXPECT_NEAR(now.x, 155 * dp, 3 * dp);
        EXPECT_NEAR(now.y, 200 * dp, 3 * dp);
        glass.lift(0);
        glass.lift(1);
    }
}

TEST(ScreensTest, OnlyASheetThatIsScaledToTheScreenFollowsATurn)
{
    for (const bool isScaled : {true, false}) {
        ScriptedSheet sheet;
        sheet.viewsheetInfo.set({{"scaleToScreen", isScaled}});
        sheet.open({text("A")});
        sheet.pinch({500, 400}, 2);
        // A turn arrives as several sizes in a row. With 50 ms between them nothing may be sent
        // yet; only after the size has rested is the server told once, with the last one.
        for (const double width : {900, 800, 768}) {
            sheet.harness.stage().resize(width, 1024);
            sheet.step(50);
        }
        EXPECT_TRUE(sheet.sent().empty());
        sheet.step(200);
        // The server lays a scaled sheet out anew for the screen, so the zoom starts again at 1.
        // Any other sheet keeps the zoom the user gave it.
        EXPECT_EQ(sheet.pane().zoomScale(), isScaled ? 1 : 2);
        // The pane leaves 48 for the bar, while the height told to the server is 60 less than the
        // screen's.
        EXPECT_EQ(sheet.pane().bounds().height, 1024 - 48);
        ASSERT_EQ(sheet.sent().size(), isScaled ? 1u : 0u);
        if (isScaled)
            EXPECT_TRUE(
                says(sheet.sent()[0], {{"initing", false}, {"propWidth", 768}, {"propHeight", 1024 - 60}}));
    }
}

// ---- Max mode.

TEST(ScreensTest, AMaximisedObjectHasAScreenOfItsOwn)
{
    ScriptedSheet sheet;
    sheet.open({text("A")});
    sheet.pinch({500, 400}, 2);
    maximise(sheet, u"A"_s);
    // A refresh opens no second screen, not even before the first one is there.
    sheet.pane().refreshObject(sheet.view(u"A"_s).getAssemblyInfo());
    sheet.run({refresh(text("A", {10, 10, 120, 30}, "Newer"))});
    EXPECT_EQ(sheet.navigator->depth(), 3);
    const Ref<fl::VSObject> large = sheet.harness.find<MobileMaxModeView>()->getVSObject();
    // The object takes the full width, and 768 - 100 = 668 of the height. After the turn it is 768
    // by 1024 - 100 = 924.
    EXPECT_EQ(large->bounds(), (platform::Rect{0, 0, 1024, 668}));
    EXPECT_EQ(sheet.pane().zoomScale(), 1);
    EXPECT_TRUE(sheet.shows(u"Newer"_s));
    sheet.harness.rotate();
    sheet.settle();
    EXPECT_EQ(large->getRequiredSize(), fl::Dimension(768, 924));

    sheet.tap(u"OK"_s);
    // The zoom of 2 was set aside while the object was maximised and comes back with the sheet.
    // The width of 120 is the one from the refresh that arrived meanwhile, not that of the large
    // view.
    EXPECT_EQ(sheet.pane().zoomScale(), 2);
    EXPECT_EQ(sheet.view(u"A"_s).width(), 120);
    EXPECT_TRUE(sheet.shows(u"Newer"_s));
    EXPECT_TRUE(sheet.sent(u"CloseViewsheetEvent"_s).empty());
}

TEST(ScreensTest, WhatHappensToAMaximisedObjectShowsOnTheSheetAfterwards)
{
    ScriptedSheet sheet(1080, 1920, 480);
    sheet.open({text("A")});
    maximise(sheet, u"A"_s);
    // The object is replaced by another of the same name while it is maximised. The large view has
    // to take up the new one, as the refresh that follows is meant for it.
    sheet.run({remove("A"), add(text("A")), refresh(text("A", {10, 10, 120, 30}, "Back again"))});
    EXPECT_TRUE(sheet.shows(u"Back again"_s));
    // The room for the bars grows with the density, as the bars do.
    EXPECT_EQ(sheet.harness.find<MobileMaxModeView>()->getVSObject()->height(), 1920 - 300);
    sheet.harness.back();
    sheet.settle();
    EXPECT_TRUE(sheet.shows(u"Back again"_s));

    // This time the object is removed and not added again, so nothing may be left of it on the
    // sheet after going back.
    maximise(sheet, u"A"_s);
    sheet.run({remove("A")});
    sheet.harness.back();
    EXPECT_TRUE(sheet.pane().getObjects().empty());
}

}  // namespace mobile
