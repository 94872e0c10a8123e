/*
 * Checks how a sheet keeps, queues, repeats or takes back changes when answers come late, fail or
 * get lost. A test typically opens a sheet made of scripted elements, tells the scripted server to
 * hold, lose, fail or answer an event by its name, and then acts through taps or fireAssetEvent. A
 * held event counts as sent, but its answer waits for release, so a hold has to be set before the
 * action that it is to catch. Results are read from the shown texts, the rows of the list L and
 * the events that were sent.
 */
#include "fl/control/TimerContext.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "mobile/action/SharingActions.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/navigation/Navigator.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/inputs/Inputs.h"
#include "tests/sheets/support/Studio.h"

// These tests are about what the user did while the line is slow, or gone.
namespace mobile {
namespace {

class ChangesTest : public InputsTest
{
protected:
    const QString kApply = u"ApplySelectionListEvent"_s;
    const QString kValue = u"SetInputObjectValueEvent"_s;
    const QString kQuestion = u"The server can't be reached. Try again?"_s;

    static Element field(const Word& value)
    {
        return infoAt("TextInput", "In", {10, 200, 200, 30}).addTexts({{"value", value}}).add(option("Text"));
    }
    // Choices in this list wait for Apply, because submitOnChange is off. In the words for the
    // rows, a plus marks a chosen row and a minus an excluded one.
    static Element unapplied(const char* words)
    {
        return list("L", values(Word(words))).setDesigned({{"submitOnChange", false}});
    }
    static Element follower(const QString& text)
    {
        return infoAt("Text", "Fly", {300, 10, 160, 30}).addTexts({{"text", text}});
    }
    // Opens a table whose marked row a text follows.
    void openFollower(std::vector<Element> more = {})
    {
        // Naming Fly in flyoverViews is what ties the text to the mark in the table.
        more.push_back(infoAt("Table", "Table", {300, 200, 200, 100})
                           .addList("flyoverViews", "flyoverView", {u"Fly"_s}));
        more.push_back(follower(u"first"_s));
        sheet.open(more);
    }
    QString rows() { return rowsOf(sheet.view(u"L"_s)); }
    // Opens a sheet that refuses a change once that is released.
    void openRefusing()
    {
        // Failing and holding the same event keeps the sort under way until release, and its
        // failure arrives only then. Tests use the time between to queue other events behind it.
        sheet.open();
        sheet.fail(u"SortVSColumnEvent"_s);
        sheet.hold(u"SortVSColumnEvent"_s);
    }
    static std::vector<Element> values(const Word& words) { return script::values(words); }
};

TEST_F(ChangesTest, NothingReplacesWhatIsBeingTyped)
{
    sheet.open({field("old"), submitButton()});
    sheet.tap(u"In"_s);
    retype(u"hel"_s);
    // This refresh brings a new value for the field in the middle of the edit. If it reached the
    // editor, hel and lo would not join to hello.
    sheet.run({refresh(field("from the server"))});
    sheet.harness.type(u"lo"_s);
    sheet.harness.key(key::enter);
    EXPECT_EQ(InputsTest::values(), "In=hello");

    // When the user gives the edit up, the answer that had to wait is asked for again.
    sheet.tap(u"In"_s);
    retype(u"x"_s);
    sheet.run({refresh(field("later"))});
    sheet.answer(u"VSRefreshEvent"_s, {refresh(field("later"))});
    sheet.harness.key(key::escape);
    sheet.tap(u"Go"_s);
    EXPECT_TRUE(sheet.shows(u"later"_s));
}

TEST_F(ChangesTest, WhatWaitsForAButtonShowsOverEachNewInfo)
{
    sheet.open({waiting(field("old")), submitButton(), unapplied("A B C")});
    enter(u"In"_s, u"mine"_s);
    sheet.tap(u"B"_s);
    // The pending choice replaces the server's marks as a whole and isn't merged with them: A
    // comes marked from the server but shows unmarked, since only B was chosen here.
    sheet.run({refresh(waiting(field("server's"))), refresh(unapplied("A+ B C"))});
    EXPECT_TRUE(sheet.shows(u"mine"_s));
    EXPECT_EQ(rows(), u"A B+ C");

    // What another filter excludes is excluded all the same.
    sheet.run({refresh(unapplied("A B C-"))});
    EXPECT_EQ(rows(), u"A B+ Others...");

    // As after turns: the sheet is laid out anew, once without these.
    const Element anew = sheet.initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s);
    // The first of these layouts has neither the field nor the list. What waits must outlive the
    // absence of its objects, or the second layout would show the old text and no mark.
    sheet.run({anew, add(submitButton())});
    sheet.run({anew, add(waiting(field("old"))), add(submitButton()), add(unapplied("A B C"))});
    EXPECT_TRUE(sheet.shows(u"mine"_s));
    EXPECT_EQ(rows(), u"A B+ C");
    EXPECT_EQ(submitted(), "In=mine");
}

TEST_F(ChangesTest, WhatWaitsInAPopUpIsStillThereWhenItOpensAgain)
{
    // The list is hidden in the sheet itself and opens through Sign, whose popComponent names it.
    // The answer to GetTipViewEvent then places it at 300, 200.
    const Element box =
        unapplied("A B C").add(sample::textElement("visible", "hide").set({{"value", false}}));
    sheet.open({infoAt("Text", "Sign", {300, 10, 160, 30})
                    .set({{"popOption", 1}})
                    .addTexts({{"text", "Filter"}, {"popComponent", "L"}}),
                box});
    sheet.answer(u"GetTipViewEvent"_s,
                 {command("ShowDataTip")
                      .add(element("info").add(Element(box).set({{"pixelX", 300}, {"pixelY", 200}})))});
    sheet.tap(u"Sign"_s);
    sheet.step(300);
    sheet.tap(u"B"_s);
    EXPECT_EQ(rows(), u"A B+ C");
    sheet.harness.tap(800, 600);
    // The zoom closes all such windows.
    sheet.pinch({500, 500}, 1.5);
    // The second factor undoes the first, so the sheet is back at its former zoom before the taps
    // that follow.
    sheet.pinch({500, 500}, 1 / 1.5);
    sheet.harness.back();
    sheet.step(400);
    // Going back asks first, because the choice of B still waits for Apply. No keeps the user in
    // the sheet.
    sheet.tap(u"No"_s);
    sheet.run({refresh(box)});
    sheet.tap(u"Sign"_s);
    sheet.step(300);
    EXPECT_EQ(rows(), u"A B+ C");
    sheet.tap(u"C"_s);
    sheet.tap(u"Apply"_s);
    EXPECT_EQ(selectedIn(sheet.last(kApply)), u"B C");
    // After Apply nothing waits any more, so the same way back leads out without a question.
    sheet.harness.tap(800, 600);
    sheet.harness.back();
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 1);
}

TEST_F(ChangesTest, WhatFollowsAMarkKeepsNothingOfOneThatIsTakenOffBesideASlowFilter)
{
    openFollower({list("L", values(u"A B"_s))});
    fl::VSObject& table = sheet.view(u"Table"_s);
    sheet.answer(u"GetTipViewEvent"_s, {refresh(follower(u"all"_s))});
    sheet.answer(kApply, {refresh(follower(u"first"_s))});
    // The pointer may also come beside it, or leave.
    const std::function<void()> changes[] = {[&] { fl::TipUtil::refreshFlyover(&table, u""); },
                                             [&] { fl::TipUtil::followPointer(&table, u"1X0"); },
                                             [&] { fl::TipUtil::followPointer(&table, u""); }};
    // The mark is taken off while the filter's answer is held, and that answer still carries the
    // text first. Whichever of the three ways took the mark off, the text for no mark has to win
    // once both answers are in.
    for (const std::function<void()>& change : changes) {
        sheet.hold(kApply);
        sheet.tap(u"B"_s);
        change();
        sheet.step(200);
        sheet.release();
        sheet.step(200);
        // The difference of the pointers is the index of the case, so a failure tells which of the
        // three it was.
        EXPECT_TRUE(sheet.shows(u"all"_s)) << &change - changes;
    }
}

TEST_F(ChangesTest, WhatFollowsAMarkDoesSoThoughAnAnswerAboutItGotLost)
{
    openFollower();
    for (const int losses : {1, 3}) {
        const QString store = u"store %1"_s.arg(losses);
        // What the lost answer told isn't told again, unless all is asked for.
        sheet.answer(u"VSRefreshEvent"_s, {refresh(follower(store))});
        // One loss is made up for without a word, by a refresh that brings the text. After three
        // the user is asked, hence the tap on Yes below.
        sheet.lose(u"GetTipViewEvent"_s, losses);
        fl::TipUtil::refreshFlyover(&sheet.view(u"Table"_s), Text(store));
        sheet.step(500);
        if (losses > 1)
            sheet.tap(u"Yes"_s);
        EXPECT_TRUE(sheet.shows(store));
    }
}

TEST_F(ChangesTest, ALostChangeIsAskedAboutOnceAndGoesAgainOrBack)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.lose(kApply);
    sheet.tap(u"B"_s);
    // The choice stays visible while the question is open. Yes sends it again, No takes it off the
    // list.
    EXPECT_EQ(rows(), u"A B+ C");
    sheet.tap(u"Yes"_s);
    EXPECT_EQ(selectedIn(sheet.last(kApply)), u"B");
    EXPECT_FALSE(sheet.shows(kQuestion));

    sheet.lose(kApply);
    sheet.tap(u"C"_s);
    ASSERT_TRUE(sheet.shows(kQuestion));
    // Emptying the record here lets the last check prove that No sends nothing.
    sheet.forgetSent();
    sheet.tap(u"No"_s);
    EXPECT_EQ(rows(), u"A B C");
    EXPECT_TRUE(sheet.sent(kApply).empty());
}

TEST_F(ChangesTest, ARefusedFilterGoesBackAndCanBeTriedAgain)
{
    sheet.open({list("L", values(u"A+ B"_s)).setDesigned({{"singleSelection", true}})});
    sheet.fail(kApply);
    sheet.tap(u"B"_s);
    sheet.tap(u"OK"_s);
    EXPECT_EQ(rows(), u"A+ B");
    sheet.forgetSent();
    sheet.answer(kApply, {});
    // The refused choice must leave nothing behind in the list, so that the same tap sends B once
    // more.
    sheet.tap(u"B"_s);
    EXPECT_EQ(selectedIn(sheet.last(kApply)), u"B");
}

TEST_F(ChangesTest, NobodyLeavesBeforeTheServerHasWhatIsTyped)
{
    sheet.open({field("old")});
    sheet.hold(kValue);
    sheet.tap(u"In"_s);
    retype(u"new"_s);
    // Going back ends the edit and sends the value, yet the sheet stays active as long as the
    // answer is held. Depth 1 is reached only after the release.
    sheet.harness.back();
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->active(), &sheet.host());
    EXPECT_EQ(InputsTest::values(), "In=new");
    sheet.release();
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 1);
}

TEST_F(ChangesTest, ThoseWhoLeaveDontWaitForAFilter)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.hold(kApply);
    sheet.tap(u"B"_s);
    sheet.harness.back();
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 1);
    // Nobody is asked about it any more.
    sheet.harness.step(130'000);
    sheet.release();
    EXPECT_FALSE(sheet.shows(kQuestion));
}

TEST_F(ChangesTest, FiltersCanBeChosenBeforeTheLayoutForANewSizeIsAskedFor)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.hold(kApply);
    sheet.tap(u"A"_s);
    // The request for the new width has to wait behind the held filter. B is tapped after it but
    // still goes out before it, and since A was sent first, the second filter event carries A and
    // B.
    const auto size = make<fl::VSRefreshEvent>();
    size->putNumber(u"propWidth", 500);
    sheet.pane().fireAssetEvent(size);
    sheet.tap(u"B"_s);
    sheet.release();
    EXPECT_EQ(sheet.sentNames().join(u' '),
              u"ApplySelectionListEvent ApplySelectionListEvent VSRefreshEvent");
    EXPECT_EQ(selectedIn(sheet.last(kApply)), u"A B");
}

TEST_F(ChangesTest, OfSeveralNewSizesTheLastOneIsLaidOutLast)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.hold(kApply);
    sheet.tap(u"A"_s);
    for (const double width : {500, 300}) {
        const auto size = make<fl::VSRefreshEvent>();
        size->putNumber(u"propWidth", width);
        sheet.pane().fireAssetEvent(size);
    }
    sheet.release();
    // Both sizes wait behind the filter. The check looks at the last refresh alone, which must
    // carry 300, and leaves open whether 500 is sent at all.
    EXPECT_EQ(sheet.last(u"VSRefreshEvent"_s).text("propWidth"), u"300"_s);
}

TEST_F(ChangesTest, ASubmitRefreshesWhateverElseIsLoading)
{
    sheet.open({submitButton()});
    // This held event keeps the sheet loading while the click goes out. The click's autoRefresh
    // flag must bring a refresh all the same.
    sheet.hold(u"GetSelectionNodesEvent"_s);
    sheet.pane().fireAssetEvent(make<fl::GetSelectionNodesEvent>(u"T"));
    const auto click = make<fl::OnClickEvent>(u"Go");
    click->putFlag(u"autoRefresh", true);
    sheet.pane().fireAssetEvent(click);
    sheet.step(400);
    EXPECT_TRUE(sheet.sentNames().contains(u"VSRefreshEvent"_s));
}

TEST_F(ChangesTest, WhatALoginPageHasStoppedIsSentAgain)
{
    sheet.open();
    // In HTTP these are a redirect, a proxy that wants a login and a network that wants one. The
    // click meets all three in turn, none of them counts as an answer, and the user is asked.
    // After Yes it arrives exactly once.
    for (const int status : {302, 407, 511})
        sheet.server.prepare({.status = status});
    sheet.pane().fireAssetEvent(make<fl::OnClickEvent>(u"Go"));
    sheet.settle();
    EXPECT_TRUE(sheet.sent(u"OnClickEvent"_s).empty());
    sheet.tap(u"Yes"_s);
    EXPECT_EQ(sheet.sent(u"OnClickEvent"_s).size(), 1u);
}

TEST_F(ChangesTest, ALostChangeOfASheetThatHasEndedIsntAskedAbout)
{
    sheet.open();
    // After the loss the sheet turns to the server with a refresh and learns that it has ended.
    // That message has to take the place of the question, since trying again would be pointless.
    sheet.answer(u"VSRefreshEvent"_s, {sample::message(sample::Level::Error, u"The sheet has ended."_s)});
    sheet.lose(u"OnClickEvent"_s, 1);
    sheet.pane().fireAssetEvent(make<fl::OnClickEvent>(u"Go"));
    sheet.settle();
    EXPECT_TRUE(sheet.shows(u"The sheet has ended."_s));
    sheet.tap(u"OK"_s);
    sheet.step(500);
    EXPECT_FALSE(sheet.shows(kQuestion));
}

TEST_F(ChangesTest, EditsOfAFormAreAskedAboutBeforeTheyAreLost)
{
    sheet.sheetKeys.emplace_back(u"formTable"_s, u"true"_s);
    sheet.open({field("old")});
    // The server says that edits are pending, so going back raises a question, and No keeps the
    // sheet open at depth 2.
    sheet.answer(u"GetWritebackPendingEvent"_s, {command("GetWritebackPending", {{"Value", true}})});
    sheet.harness.back();
    sheet.settle();
    sheet.tap(u"No"_s);
    EXPECT_EQ(sheet.navigator->depth(), 2);
    // When no answer comes, the user still decides.
    sheet.lose(u"GetWritebackPendingEvent"_s);
    sheet.harness.back();
    sheet.settle();
    // This No declines to try the lost request again. The Yes after it answers the question
    // whether to leave.
    sheet.tap(u"No"_s);
    sheet.tap(u"Yes"_s);
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 1);
}

TEST_F(ChangesTest, ChangesGoOneAfterTheOtherAndOfTwoChoicesTheLast)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.hold(kApply);
    for (const QString& choice : {u"A"_s, u"B"_s, u"C"_s})
        sheet.tap(choice);
    // Only one filter event is under way at a time: A goes out at once while B and C wait. What
    // waits is combined, so the release sends A B C and no separate A B.
    EXPECT_EQ(sheet.sent(kApply).size(), 1u);
    sheet.release();
    QStringList chosen;
    for (const auto& event : sheet.sent(kApply))
        chosen << selectedIn(event);
    EXPECT_EQ(chosen.join(u", "), u"A, A B C");
}

TEST_F(ChangesTest, NothingIsChosenWhileAnotherStateOfTheSheetIsDue)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.hold(u"VSUndoEvent"_s);
    sheet.pane().fireAssetEvent(make<fl::VSUndoEvent>());
    // Chooses once by keyboard and once by a tap, as both ways must be shut while the undo is
    // held. Afterwards the same steps send two events.
    const auto choose = [&] {
        sheet.view(u"L"_s).setFocus();
        for (const int code : {key::down, key::space})
            sheet.harness.key(code);
        sheet.tap(u"B"_s);
    };
    choose();
    sheet.release();
    EXPECT_TRUE(sheet.sent(kApply).empty());
    choose();
    EXPECT_EQ(sheet.sent(kApply).size(), 2u);
}

// Beside a form, each value is asked about before it waits for the button.
TEST_F(ChangesTest, ASubmitTakesTheValueThatIsStillBeingAskedAbout)
{
    sheet.sheetKeys.emplace_back(u"formTable"_s, u"true"_s);
    sheet.answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataNoChanged"}})});
    sheet.open({waiting(listInput("RadioButton", "Shift", {10, 10, 180, 90}, {u"Late"_s, u"Night"_s})),
                submitButton()});
    // A server that has the times measured keeps the events alive.
    fl::TimerContext::setTurnOn(true);
    fl::TimerContext::getTimerContext().startTimeCase();
    // Go is tapped while the check of the new value is still held, so the click has to wait and
    // take that value along. The second round picks the other value, which shows that nothing is
    // left over from the first.
    sheet.hold(u"CheckFormDataEvent"_s);
    for (const QString& shift : {u"Night"_s, u"Late"_s}) {
        sheet.tap(shift);
        sheet.tap(u"Go"_s);
        sheet.release();
        sheet.step(600);
    }
    // The switch is static, so leaving it on would carry over to tests that run later in the same
    // process.
    fl::TimerContext::setTurnOn(false);
    fl::TimerContext::getTimerContext().disposeTimeCase();
    QStringList sent;
    // The values travel as children of the click's events element, not as events of their own.
    for (const Sent& click : sheet.sent(u"OnClickEvent"_s)) {
        for (const Element& event : click.xml.child(u"events").children)
            sent << assignment(event);
    }
    EXPECT_EQ(sent.join(u' '), u"Shift=night Shift=late");
}

TEST_F(ChangesTest, AnExportHasWhatWasChosenJustBefore)
{
    sheet.open({list("L", values(u"A B"_s))});
    sheet.hold(kApply);
    sheet.tap(u"B"_s);
    make<MobileExportVSAction>(&sheet.pane())->run();
    sheet.step(500);
    sheet.tap(u"OK"_s);
    const auto exports = [&] { return sheet.fetched.filter(u"exportViewsheet"_s).size(); };
    // The dialog is confirmed, but the file may not be fetched before the filter's answer, or it
    // would lack the choice of B.
    EXPECT_EQ(exports(), 0);
    sheet.release();
    EXPECT_EQ(exports(), 1);
}

TEST_F(ChangesTest, AnExportAfterALostMarkBeginsOnceTheServerCanBeReached)
{
    sheet.open(
        {infoAt("Table", "Table", {300, 200, 200, 100}).addList("flyoverViews", "flyoverView", {u"Fly"_s})});
    bool isMade = false;
    // Each round loses the tip's answer as well as the refresh that should make up for it, and the
    // user declines to try again. With isBack the server can be reached before whenSettled is
    // called, and the wait then ends by itself. Otherwise the question comes up once more and the
    // callback has to wait for Yes.
    for (const bool isBack : {true, false}) {
        sheet.lose(u"GetTipViewEvent"_s);
        sheet.lose(u"VSRefreshEvent"_s, 100);
        fl::TipUtil::refreshFlyover(&sheet.view(u"Table"_s), isBack ? u"1X0" : u"2X0");
        sheet.step(500);
        sheet.tap(u"No"_s);
        if (isBack)
            sheet.lose(u"VSRefreshEvent"_s, 0);
        isMade = false;
        sheet.pane().changes()->whenSettled(
            {&sheet.pane(), [&](bool allGotThrough) { isMade = allGotThrough; }});
        sheet.step(500);
        EXPECT_EQ(isMade, isBack);
        EXPECT_EQ(sheet.shows(kQuestion), !isBack);
        // A count of 0 ends the losses, so in the second round Yes finds the server and the
        // callback gets true.
        sheet.lose(u"VSRefreshEvent"_s, 0);
        if (!isBack)
            sheet.tap(u"Yes"_s);
        sheet.step(500);
        EXPECT_TRUE(isMade);
    }
}

TEST_F(ChangesTest, AClickBehindOneThatFailedIsNamed)
{
    const auto button = [](const Word& name, const Word& label, double y) {
        return infoAt("Submit", name, {10, y, 80, 30})
            .set({{"scriptEnabled", true}})
            .addTexts({{"labelName", label}, {"onClick", "go()"}});
    };
    sheet.open({button("A", "Save all", 10), button("B", "Book it", 60)});
    sheet.fail(u"OnClickEvent"_s);
    sheet.hold(u"OnClickEvent"_s);
    for (const QString& label : {u"Save all"_s, u"Book it"_s})
        sheet.tap(label);
    sheet.release();
    // The second click waited behind the first and is given up when that fails. The message names
    // it by its label, Book it, as the user doesn't know the name B.
    EXPECT_EQ(sheet.sent(u"OnClickEvent"_s).size(), 1u);
    sheet.tap(u"OK"_s);
    sheet.step(500);
    EXPECT_TRUE(sheet.shows(u"This was not sent: Book it"_s));
}

// It would take back the change before that one.
TEST_F(ChangesTest, AnUndoThatWaitedForAChangeThatFailedIsntSent)
{
    openRefusing();
    for (const bool isBehindRows : {false, true}) {
        sheet.pane().fireAssetEvent(make<fl::SortVSColumnEvent>());
        // In the second round a wait for rows stands between the sort and the undo events. They
        // must be dropped behind it just the same.
        if (isBehindRows)
            fl::RowsWait::whenKnown(&sheet.pane(), {});
        sheet.pane().fireAssetEvent(make<fl::VSUndoEvent>());
        sheet.pane().fireAssetEvent(make<fl::UndoEvent>());
        sheet.release();
        sheet.settle();
        EXPECT_EQ(sheet.sentNames().join(u' '), u"SortVSColumnEvent VSRefreshEvent") << isBehindRows;
        // Dropped events must not keep the queue busy, or later changes would wait for them
        // forever.
        EXPECT_FALSE(sheet.pane().changes()->isUnderWay());
        sheet.tap(u"OK"_s);
        sheet.step(500);
        sheet.forgetSent();
    }
    sheet.takeTraces();
}

TEST_F(ChangesTest, AConversionIsMadeThoughTheChangeBeforeItHasFailed)
{
    openRefusing();
    sheet.pane().fireAssetEvent(make<fl::SortVSColumnEvent>());
    // Unlike the undo events, a conversion stays in the queue when the change ahead of it fails.
    sheet.pane().fireAssetEvent(make<fl::ConvertCSComponentEvent>(u"L"));
    sheet.release();
    sheet.settle();
    EXPECT_TRUE(sheet.sentNames().contains(u"ConvertCSComponentEvent"));
    sheet.takeTraces();
}

// A save would else leave without what it was to take along.
TEST_F(ChangesTest, ASaveGoesBehindWhatWaitsForRowsAlsoWhenTheseAreLost)
{
    openRefusing();
    sheet.pane().fireAssetEvent(make<fl::SortVSColumnEvent>());
    // The zoom is fired only when the rows are known, so it isn't queued yet when the save comes.
    // The save must wait for the rows too, or it would overtake the zoom.
    fl::RowsWait::whenKnown(&sheet.pane(),
                            {&sheet.pane(), [&] { sheet.pane().fireAssetEvent(make<fl::ZoomEvent>()); }});
    sheet.lose(u"VSRefreshEvent"_s, 100);
    sheet.release();
    sheet.tap(u"OK"_s);
    sheet.pane().fireAssetEvent(make<fl::EditBookmarkEvent>(u"save", u"Mine"));
    sheet.step(500);
    EXPECT_EQ(sheet.sentNames().join(u' '), u"SortVSColumnEvent");
    sheet.lose(u"VSRefreshEvent"_s, 0);
    sheet.tap(u"Yes"_s);
    sheet.step(500);
    QStringList sent = sheet.sentNames();
    // How often the refresh was tried doesn't matter here, only the order of the other events.
    sent.removeAll(u"VSRefreshEvent"_s);
    EXPECT_EQ(sent.join(u' '), u"SortVSColumnEvent ZoomEvent EditBookmarkEvent");
    sheet.takeTraces();
}

// A choice that changes nothing leaves no undo point. The next one is looked for by those all the same.
TEST_F(ChangesTest, ALostEditBehindAChoiceThatChangedNothingIsMadeOnce)
{
    // The count starts at 2 and is reported with each of the answers below. The choice leaves it
    // at 2, while the sort adds 1, so one sort makes it 3.
    int points = 2;
    const auto answer = [&](const QString& event, int made) {
        sheet.on(event, [&points, made](const Sent&, sample::Answer& answer) {
            points += made;
            answer.add(script::remove("Nothing"));
            answer.setPoints(points, points - 1, 0);
        });
    };
    answer(u"VSRefreshEvent"_s, 0);
    answer(kValue, 0);
    answer(u"SortVSColumnEvent"_s, 1);
    sheet.open({listInput("RadioButton", "Shift", {10, 10, 180, 90}, {u"Late"_s, u"Night"_s})
                    .addTexts({{"selectedObject", "late"}})});
    sheet.analyzer().fireRefreshEvent();
    sheet.settle();
    sheet.tap(u"Late"_s);
    EXPECT_EQ(sheet.sent(kValue).size(), 1u);
    // The sheet has to find out by itself what became of the sort. Neither a second sort nor an
    // alert may come of it.
    sheet.lose(u"SortVSColumnEvent"_s, 1);
    sheet.pane().fireAssetEvent(make<fl::SortVSColumnEvent>());
    sheet.settle();
    EXPECT_EQ(sheet.sent(u"SortVSColumnEvent"_s).size(), 1u);
    EXPECT_FALSE(sheet.shows(u"OK"_s));
}

TEST_F(ChangesTest, QueriesThatFailForAFilterAreToldOnceAndNotRepeated)
{
    sheet.open({list("L", values(u"A B C"_s))});
    const Commands failures{sample::message(sample::Level::Error, u"No chart."_s),
                            sample::message(sample::Level::Error, u"No figure."_s)};
    sheet.answer(kApply, failures);
    sheet.answer(u"VSRefreshEvent"_s, failures);
    sheet.tap(u"B"_s);
    int alerts = 0;
    // Both the filter and the refresh bring the same two messages, and each may be shown once. The
    // limit of 10 ends the loop should alerts keep coming.
    for (; sheet.shows(u"OK"_s) && alerts < 10; ++alerts) {
        sheet.tap(u"OK"_s);
        sheet.step(1000);
    }
    EXPECT_EQ(alerts, 2);
    EXPECT_LE(sheet.sent(u"VSRefreshEvent"_s).size(), 2u);
}

TEST_F(ChangesTest, WhoWaitsForAllChangesIsToldOfAFailureThatCameBeforeAnotherBeganToWait)
{
    sheet.open();
    sheet.fail(u"SortVSColumnEvent"_s);
    sheet.hold(kValue);
    sheet.pane().fireAssetEvent(make<fl::SortVSColumnEvent>());
    sheet.pane().fireAssetEvent(make<fl::SetInputObjectValueEvent>(u"In", listOf<Value>({u"x"})));
    QString told;
    const Callback<bool> settled(&sheet.pane(),
                                 [&](bool allGotThrough) { told += allGotThrough ? u'1' : u'0'; });
    // The first wait begins while the sort is under way and so covers its failure, which gives 0.
    // The second begins after that failure and covers only the held value, which gives 1. Both end
    // at the release, in the order in which they began.
    sheet.pane().changes()->whenSettled(settled);
    sheet.settle();
    sheet.pane().changes()->whenSettled(settled);
    sheet.release();
    EXPECT_EQ(told, u"01"_s);
    sheet.takeTraces();
}

TEST_F(ChangesTest, ARefreshThatFailsTwiceSaysSoTwice)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.fail(kApply);
    sheet.answer(u"VSRefreshEvent"_s, {sample::message(sample::Level::Error, u"No chart."_s)});
    for (int round = 0; round < 2; ++round) {
        sheet.tap(u"B"_s);
        sheet.step(1000);
        int told = 0;
        // Closes whatever messages the round brings and counts those that say No chart. In the
        // second round it must be told anew, but again only once.
        for (; sheet.shows(u"OK"_s); sheet.step(1000)) {
            told += sheet.shows(u"No chart."_s);
            sheet.tap(u"OK"_s);
        }
        EXPECT_EQ(told, 1) << round;
    }
    sheet.takeTraces();
}

TEST(RepeatedErrorsTest, WhatFailsAgainAndAgainLeavesOneMessage)
{
    // Two different messages arrive three times each, and two taps on OK must be enough to clear
    // all six. Taking a ScriptedServer lets the same steps run on a sheet and on the studio.
    const auto failAgain = [](ScriptedServer& client) {
        for (int tick = 0; tick < 3; ++tick) {
            client.run({sample::message(sample::Level::Error, u"No data."_s),
                        sample::message(sample::Level::Error, u"No map."_s)});
        }
        for (int message = 0; message < 2; ++message) {
            client.step(1000);
            client.harness.tapText(u"OK"_s);
        }
        client.step(1000);
        EXPECT_FALSE(client.shows(u"OK"_s));
    };
    // Once they are read, they are told again.
    {
        ScriptedSheet sheet;
        sheet.open();
        failAgain(sheet);
        failAgain(sheet);
    }
    host::Studio studio({.kind = host::Host::Kind::viewer});
    studio.openViewsheet();
    failAgain(studio);
    failAgain(studio);
}

TEST_F(ChangesTest, ARefreshThatTheServerAnswersBeforeAChangeShowsNothingOld)
{
    sheet.open({list("L", values(u"A B C"_s))});
    sheet.hold(kApply);
    sheet.tap(u"B"_s);
    sheet.hold(u"VSRefreshEvent"_s);
    sheet.answer(u"VSRefreshEvent"_s, {refresh(list("L", values(u"A B C"_s)))});
    // The refresh is asked for while the filter is under way, and its answer still has B unmarked.
    // Applied after the filter's answer, it would take the mark off again.
    sheet.pane().getAnalyzerContext()->fireRefreshEvent();
    sheet.settle();
    // The change's answer arrives first.
    sheet.answer(u"VSRefreshEvent"_s, {refresh(list("L", values(u"A B+ C"_s)))});
    sheet.release();
    sheet.settle();
    EXPECT_EQ(rows(), u"A B+ C");
}

}  // namespace
}  // namespace mobile
