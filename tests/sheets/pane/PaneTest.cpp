/*
 * Drives the pane of a sheet from outside, as a viewer's, a designer's and a desktop's preview. A
 * test scripts what the server answers, opens the sheet, and then runs commands, taps or lets time
 * pass. It reads the outcome from the views, their stacking, the messages shown or the requests
 * that went out. An answer has to be scripted before the step that asks for it. Tests of late
 * answers use a sheet that keeps answers back until arrive(), so that a newer request can go out
 * first.
 */
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/control/vs/event/LayoutEvents.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/vslayout/AbstractLayout.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/pane/DataTipView.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModeView.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/vs/pane/MobileDevices.h"
#include "fl/gui/vs/pane/SheetDesign.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "fl/widget/base/Application2.h"
#include "fl/widget/window/RemoteWindow.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/components/MiniToolbar.h"
#include "platform/store/SharedStore.h"
#include "sample/kit/wire/Reply.h"
#include "tests/sheets/pane/Sheets.h"
#include "tests/sheets/support/DialogRecorder.h"
#include "tests/sheets/support/Overtaken.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using testing::ElementsAre;

namespace {

// Each name serves as the kind of an info, as the name of its object and, with "VSAssemblyInfo"
// added, as the name of its class. A kind that is added here has to fit all three.
QStringList allKinds()
{
    return u"Text Image Gauge Thermometer Line Rectangle Oval Slider Spinner CheckBox RadioButton ComboBox "
           "TextInput Submit Upload Tab GroupContainer Viewsheet Annotation AnnotationLine "
           "AnnotationRectangle SelectionList SelectionTree CurrentSelection Calendar TimeSlider Table "
           "EmbeddedTable Crosstab CalcTable Chart"_s.split(u' ');
}

class PaneTest : public testing::Test
{
protected:
    // The names of the views, from back to front.
    QString stack()
    {
        QStringList names;
        // The order of the children is the order of drawing. Children that are no views of objects
        // are passed over.
        for (const auto& child : sheet.pane().getGrid()->componentsPane().children()) {
            if (const auto* view = as<fl::VSObject>(child))
                names << view->getName().string();
        }
        return names.join(u' ');
    }
    // Joins one value of each sent event of that name in the order of sending, so "1 2" proves
    // both the number and the order. Nothing sent gives an empty string.
    QString valuesOf(const QString& event, const Word& key)
    {
        QStringList values;
        for (const Sent& sent : sheet.sent(event))
            values << sent.text(key);
        return values.join(u' ');
    }

    ScriptedSheet sheet;
};

}  // namespace

// ---- Views.

TEST_F(PaneTest, ViewsComeChangeAndGo)
{
    sheet.open({text("A"), text("B", {200, 10, 100, 30})});
    EXPECT_EQ(sheet.view(u"A"_s).bounds(), (platform::Rect{10, 10, 120, 30}));
    // A weak reference, since a strong one would keep the view alive and the check that it is
    // freed could not succeed.
    const Weak<fl::VSObject> first = &sheet.view(u"A"_s);

    // Adding an object whose name and kind are there already changes its view in place. Commands
    // for a name that nobody has do nothing.
    sheet.run({add(text("A", {10, 50, 120, 30}, "Again")), refresh(text("Nobody")), remove("Nobody")});
    EXPECT_EQ(first, &sheet.view(u"A"_s));
    EXPECT_TRUE(sheet.shows(u"Again"_s));

    // An object of another kind gets another view, and both views that go in a row are freed.
    sheet.run({add(infoAt("Oval", "A", {10, 10, 50, 50})), remove("A"), add(text("A"))});
    sheet.pane().renameObject(u"B", u"C");
    // The first view has left the sheet but still lives, and is freed only in the time that
    // follows. A view that is no longer found by its name may therefore still exist for a while.
    EXPECT_TRUE(first);
    sheet.step(300);
    EXPECT_FALSE(first);
    EXPECT_EQ(stack(), u"A C");
    EXPECT_FALSE(sheet.pane().getObject(u"B"));
}

TEST_F(PaneTest, ALateAnswerLeavesAnObjectOfAnotherKindAlone)
{
    std::vector<Element> infos;
    for (const QString& kind : allKinds())
        infos.push_back(info(kind, kind));
    sheet.open(infos);

    for (const QString& late : allKinds()) {
        SCOPED_TRACE(qPrintable(late));
        for (const Word& message : {"RefreshVSObject", "LoadTableLens"}) {
            Commands answers;
            for (const QString& kind : allKinds()) {
                if (kind == late)
                    continue;
                // The command names an object that exists, but its info is of the kind of another.
                // With Text as the late kind, the Gauge gets an info of a text. Taking it over
                // would leave a view with data of a class that it does not expect.
                answers.push_back(command(message, {{"name", kind}, {"start", 0}, {"num", 0}}));
                sample::put(answers.back(), "info", info(late, kind));
            }
            sheet.run(answers);
        }
    }
    for (const QString& kind : allKinds())
        EXPECT_TRUE(sheet.view(kind).getAssemblyInfo()->classInfo().bareName() ==
                    kind.toStdString() + "VSAssemblyInfo");
}

TEST_F(PaneTest, ContainersGiveTheirRankToWhatTheyHold)
{
    // Child has 9 of its own but takes the 3 of its group, so it lies below Top with 5. Sub.Other
    // keeps its 7 although the group names it.
    sheet.open({text("Top").set({{"zIndex", 5}}), text("Child").set({{"zIndex", 9}}),
                text("Low").set({{"zIndex", 1}}),
                container("GroupContainer", "Group", {u"Child"_s, u"Sub.Other"_s}).set({{"zIndex", 3}}),
                text("Sub.Other").set({{"zIndex", 7}})});
    EXPECT_EQ(stack(), u"Low Group Child Top Sub.Other");
    EXPECT_EQ(sheet.pane().getVSObjects().size(), 4u);
    EXPECT_EQ(sheet.pane().getVSObjects(false, false).size(), 5u);

    // The group now holds Low and has 6. Child is free at once and has its own 9 again, which puts
    // it on top, while Low rises from 1 to the rank of the group. The views are stacked anew only
    // in the time that follows, so the order is read after a step.
    sheet.run({refresh(container("GroupContainer", "Group", {u"Low"_s}).set({{"zIndex", 6}}))});
    EXPECT_FALSE(sheet.pane().getContainer(u"Child"));
    sheet.step(200);
    EXPECT_EQ(stack(), u"Top Group Low Sub.Other Child");
}

TEST_F(PaneTest, BadObjectsLeaveTheRestWorking)
{
    Element stray = add(text("Stray"));
    stray.children.front().children.back().text = u"gone"_s;
    // Self holds itself, Ping and Pong hold each other, and Loop is a sheet within itself. A walk
    // along containers that does not look out for circles would never end on these.
    std::vector<Element> infos{
        text("Good", {10, 300, 120, 30}),
        info("Unheard", "Unknown"),
        info("RangeOutput", "Abstract"),
        element("assemblyInfo", {{"class", "quorvane.uql.viewsheet.internal.TextVSAssemblyInfo"}}),
        container("GroupContainer", "Self", {u"Self"_s}),
        container("Tab", "Ping", {u"Pong"_s, u"Ping"_s}),
        container("GroupContainer", "Pong", {u"Ping"_s}),
        info("Viewsheet", "Loop").addList("childAssemblies", "childAssembly", {u"Loop"_s})};
    for (const QString& kind : allKinds()) {
        // Each kind gets no size, a size that is no number, and sizes far too large in both
        // directions. The same text is used as its rank.
        for (const char* size : {"0", "NaN", "1000000000", "-1000000000"}) {
            infos.push_back(info(kind, kind + QString::fromLatin1(size))
                                .set({{"x", 6}, {"width", size}, {"height", size}, {"zIndex", size}})
                                .set({{"pixelWidth", size}, {"pixelHeight", size}}));
        }
        infos.push_back(info(kind, kind + u"Lost"_s).set({{"x", "NaN"}, {"y", 1e9}, {"pixelOffX", "NaN"}}));
    }
    sheet.open(infos);
    sheet.run(
        {stray, remove("Loop"), remove("Ping"), refresh(text("Good", {10, 300, 120, 30}, "Still here"))});
    sheet.step(1000);

    EXPECT_TRUE(sheet.shows(u"Still here"_s));
    EXPECT_FALSE(sheet.pane().getObject(u"Stray") || sheet.pane().getObject(u"Abstract"));
    // Some objects ask for a width of 1000000000. The pane must not grow with them beyond this
    // bound.
    EXPECT_LE(sheet.pane().width(), 1'000'000);
    EXPECT_FALSE(sheet.harness.picture().isNull());
    // One trace is for the class that nobody knows, one for the class without a view.
    EXPECT_THAT(sheet.takeTraces(), testing::SizeIs(2));
}

TEST_F(PaneTest, OneThousandObjectsAreShownAndMoreAreRefusedWithAWord)
{
    // Stands before the sheet is opened, because the message appears while the objects are being
    // added.
    fl::DialogRecorder dialogs;
    std::vector<Element> infos;
    for (int i = 0; i < 1005; ++i)
        infos.push_back(info("Line", u"L%1"_s.arg(i)));
    sheet.open(infos);
    EXPECT_EQ(sheet.pane().getObjects().size(), 1000u);
    // Five objects are refused, but the user is told once and not five times.
    EXPECT_EQ(dialogs.said, std::vector<Text>{u"This sheet has more objects than can be shown."});
    // There is room again when other objects go.
    sheet.run({remove("L0"), add(text("Last"))});
    EXPECT_TRUE(sheet.pane().getObject(u"Last"));
}

TEST_F(PaneTest, AnswersThatBringTheirOwnRequestsAreSentInPace)
{
    // The message carries a request, and the answer to that request is the same message. The chain
    // has no end, so nothing but the pace at which requests are sent keeps it from running at full
    // speed.
    const Element working =
        sample::baseCommand("Message", {{"message", "Working"}, {"level", 7}})
            .add(element("events").add(
                element("assetContainer", {{"class", "quorvane.analytic.composition.event.CheckMVEvent"}})));
    sheet.open();
    sheet.answer(u"CheckMVEvent"_s, {working});
    sheet.run({working});
    const auto count = [&] { return sheet.sent(u"CheckMVEvent"_s).size(); };
    // The first burst is at most 11 requests. The two seconds after it may bring up to 9 more but
    // must bring some, for the chain is slowed down and not cut.
    const std::size_t first = count();
    EXPECT_LE(first, 11u);
    sheet.step(2000);
    EXPECT_GT(count(), first);
    EXPECT_LE(count(), first + 9);

    // Each answer brings two more requests. Those that have to wait are only these, and a sheet that is
    // worked on goes on.
    sheet.answer(u"CheckMVEvent"_s, {working, working});
    // With two requests for each answer, the number doubles from round to round, 1, 2, 4, 8, and a
    // queue has built up by now.
    sheet.step(5000);
    sheet.forgetSent();
    sheet.run({sample::baseCommand("Continue", {{"eid", "7"}, {"__ID__", kSheet}})});
    // What the user's own work needs goes out at once, although the requests from the messages are
    // still waiting: none of them is sent before it.
    EXPECT_EQ(sheet.sent(u"ContinueEvent"_s).size(), 1u);
    EXPECT_EQ(count(), 0u);
}

TEST_F(PaneTest, ANewGridBeginsTheSheetAnew)
{
    sheet.open({text("A")});
    Element grid = sample::baseCommand("InitGrid", {{"initing", false}});
    grid.add(element("id", {{"value", kSheet}, {"colCount", 2}, {"rowCount", 5}}))
        .add(element("c", {{"idx", 0}, {"w", 200}}));
    // The grid and the new object come in one run, and A goes without a command that removes it. B
    // stands in column 1, so its x is the 200 of column 0. Column 1 has no width in the command
    // and gets 70.
    sheet.run({grid, add(info("Text", "B", {1, 0, 1, 1}))});
    EXPECT_EQ(stack(), u"B");
    EXPECT_EQ(sheet.view(u"B"_s).x(), 200);
    EXPECT_THAT(sheet.pane().getColumnWidths()->items(), ElementsAre(200, 70));
    // Rows before the first are counted on with the default height, -2 * 18.
    EXPECT_EQ(sheet.pane().getCellY(-2), -36);
}

TEST_F(PaneTest, AnIdleSheetRunsNoFrame)
{
    sheet.open({text("A"), infoAt("Rectangle", "B", {0, 0, 3000, 3000})});
    sheet.step(1000);
    // Counted after a second in which the opening comes to rest. From then on not one frame may
    // run in half a minute, or a sheet that nobody touches would use up power.
    const long frames = platform::Frames::counters().frames;
    sheet.step(30000);
    EXPECT_EQ(platform::Frames::counters().frames, frames);
}

// ---- By the clock.

TEST_F(PaneTest, KeepsItsSheetAlive)
{
    sheet.open();
    Element layouts = command("SetLayoutInfo");
    sample::put(layouts, "layoutInfo",
                element("layoutInfo", {{"class", "quorvane.uql.viewsheet.vslayout.LayoutInfo"}}));
    sheet.step(89000);
    EXPECT_TRUE(
        says(sheet.last(u"TouchAssetEvent"_s), {{"index", 1}, {"design", false}, {"__ID__", kSheet}}));

    // Each new info starts a full minute.
    sheet.run({sheet.opening(Word(kSheet), {})[1], layouts});
    // The first touch went out after a minute, and the next would have been due at 120 s. The info
    // came at 89 s and starts the minute anew, so nothing is sent at 148 s and the second touch
    // goes out at 149 s.
    sheet.step(59000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1");
    sheet.step(1000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1 2");
    // The layout that the server has sent goes back to it with the touches that follow.
    EXPECT_TRUE(sheet.last(u"TouchAssetEvent"_s).keys().contains(u"layoutInfo"));

    // Leaving the sheet must stop its clock. Two minutes would otherwise bring more touches.
    sheet.harness.back();
    sheet.step(120000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1 2");
}

TEST_F(PaneTest, AsksForUpdatesButNeverFloodsTheServer)
{
    // Has to be set before the sheet is opened. An interval of 0 is taken as one second, so three
    // seconds bring three touches and not an endless row.
    sheet.viewsheetInfo.set({{"updateFlag", true}, {"touchInterval", 0}});
    sheet.open();
    sheet.step(3000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1 2 3");
    EXPECT_TRUE(says(sheet.last(u"TouchAssetEvent"_s), {{"update", true}}));
    EXPECT_TRUE(sheet.pane().isAutoRefreshMode());

    // The fourth touch goes out and gets no answer. Until one comes, no other is sent, however
    // long it takes. After the release, the fifth follows within a second.
    sheet.hold(u"TouchAssetEvent"_s);
    sheet.step(5000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1 2 3 4");
    sheet.release();
    sheet.step(1000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1 2 3 4 5");

    // Data that is newer than the areas of a chart would have it ask for those anew, and never show any.
    sheet.hold(u"GetChartAreaEvent"_s);
    // A request for the areas of a chart that is still open holds back the updates as well, so the
    // number stays at 5 until it is answered.
    sheet.pane().fireAssetEvent(make<fl::GetChartAreaEvent>(u"A", std::nullopt, false));
    sheet.step(5000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1 2 3 4 5");
    sheet.release();
    sheet.step(1000);
    EXPECT_EQ(valuesOf(u"TouchAssetEvent"_s, "index"), u"1 2 3 4 5 6");
}

TEST_F(PaneTest, WhatFailsInUpdatesIsToldOnceUntilOneSucceeds)
{
    const Element chart = infoAt("Chart", "A", {10, 10, 300, 200});
    const Commands failure = {sample::message(sample::Level::Error, "No sales.")};
    // Waits longer than the interval of one second, so that an update falls into it. A message
    // that is found is closed with OK, which makes each call tell whether a new one has come. The
    // result is kept first because the tap removes what it was read from.
    const auto isTold = [&] {
        sheet.step(1500);
        const bool isTold = sheet.shows(u"No sales."_s);
        if (isTold)
            sheet.tap(u"OK"_s);
        return isTold;
    };
    sheet.viewsheetInfo.set({{"updateFlag", true}, {"touchInterval", 1}});
    sheet.open({chart, text("B", {400, 10, 100, 30})});
    sheet.tap(u"A"_s);
    ASSERT_TRUE(sheet.toolbar().isVisible());
    // A chart asks for its own data when an update has changed it.
    for (const QString& event : {u"TouchAssetEvent"_s, u"GetChartAreaEvent"_s}) {
        // In the second round, an update succeeds and forces the chart to load anew, and the
        // chart's own request fails. In the first round, both names are the same, and the next
        // line puts the failure in place of this answer, so the order of the two matters.
        sheet.answer(u"TouchAssetEvent"_s, {refresh(chart, {{"refresh", "force"}})});
        sheet.answer(event, failure);
        EXPECT_TRUE(isTold()) << qPrintable(event);
        for (int i = 0; i < 3; ++i)
            EXPECT_FALSE(isTold()) << qPrintable(event);

        // Whoever does something that fails is told so.
        sheet.answer(u"OnClickEvent"_s, failure);
        // The failing updates are silent by now, but a click is the user's own doing and its
        // failure has to be shown.
        sheet.pane().fireAssetEvent(make<fl::OnClickEvent>(u"B"));
        EXPECT_TRUE(isTold()) << qPrintable(event);

        // An empty answer is a success. After it, the same failure counts as new and is told once
        // more. The last two lines of the round bring success again, so that the next one begins
        // without a failure that has been told already.
        sheet.answer(event, {});
        sheet.step(3000);
        sheet.answer(event, failure);
        EXPECT_TRUE(isTold()) << qPrintable(event);
        sheet.answer(event, {});
        sheet.step(3000);
    }
    // What follows a selection that an update has moved is asked for anew, and fails alike.
    for (const QString& event : {u"TouchAssetEvent"_s, u"GetTipViewEvent"_s})
        sheet.answer(event, failure);
    EXPECT_TRUE(isTold());
    for (int i = 0; i < 3; ++i) {
        const auto event = make<fl::GetTipViewEvent>(u"A", u"");
        // The cause decides whether a failure is told. The same kind of request without it, as the
        // last one here, shows its message.
        event->cause = fl::GetTipViewEvent::Cause::update;
        sheet.pane().fireAssetEvent(event);
        EXPECT_FALSE(isTold());
    }
    // What pops up is asked for by a tap.
    sheet.pane().fireAssetEvent(make<fl::GetTipViewEvent>(u"A", u"", fl::Position(20, 20)));
    EXPECT_TRUE(isTold());
    // What was selected outlasts the messages.
    EXPECT_TRUE(sheet.toolbar().isVisible());
}

// On a wall, nobody answers a message, nor need he when all is well again.
TEST_F(PaneTest, WhatAnUpdateHasToldGoesWhenOneSucceeds)
{
    sheet.viewsheetInfo.set({{"updateFlag", true}, {"touchInterval", 1}});
    sheet.open();
    sheet.answer(u"TouchAssetEvent"_s, {sample::message(sample::Level::Error, "No sales.")});
    sheet.step(3000);
    EXPECT_TRUE(sheet.shows(u"No sales."_s));
    // Nobody has tapped OK here. The message goes because an update has succeeded, not because
    // time has passed.
    sheet.answer(u"TouchAssetEvent"_s, {});
    sheet.step(4000);
    EXPECT_FALSE(sheet.shows(u"No sales."_s));
}

// ---- What waits for a submit button.

TEST_F(PaneTest, ValuesOfASubmitThatFailedWaitAgain)
{
    sheet.open();
    fl::EVPane& pane = sheet.pane();
    const auto enter = [&](const Text& name, const Text& value) {
        pane.inputs().add(make<fl::SetInputObjectValueEvent>(name, listOf<Value>({value})));
    };
    const auto waiting = [&] {
        QStringList all;
        for (const auto& event : *pane.inputs().events())
            all << (event->getName() + textOf(event->values)).string();
        return all.join(u' ');
    };
    enter(u"a", u"1");
    enter(u"b", u"1");
    // A new value of the same object takes the place of the old one and moves to the end, which
    // turns a1 b1 into b1 a2.
    enter(u"a", u"2");
    EXPECT_EQ(waiting(), u"b1 a2");

    sheet.fail(u"OnClickEvent"_s);
    // Takes all waiting values along at once, so the queue is empty while the answer is still on
    // its way. The value entered in the meantime begins a new queue.
    pane.submitInputEvents(make<fl::OnClickEvent>(u"Save"));
    EXPECT_EQ(waiting(), u"");
    enter(u"b", u"3");
    sheet.settle();
    // After the failure, b1 and a2 come back, but b3 is newer than b1 and wins. What comes back
    // stands before what was entered later.
    EXPECT_EQ(waiting(), u"a2 b3");

    sheet.answer(u"OnClickEvent"_s, {});
    pane.submitInputEvents(make<fl::OnClickEvent>(u"Save"));
    sheet.settle();
    EXPECT_EQ(waiting(), u"");
}

TEST_F(PaneTest, CtrlSSavesTheBookmarkThatTheSheetShowsOfWhoMay)
{
    Element all = sample::itemList({});
    for (const char* name : {"(Home)", "North"})
        all.add(element("bookmarkInfo", {{"class", "quorvane.uql.viewsheet.VSBookmarkInfo"}})
                    .addTexts({{"name", name}, {"type", 0}, {"owner", "admin"}, {"readOnly", true}}));
    Element list = sample::sheetCommand("GetBookmarks");
    sample::put(list, "bookmarks", all);
    // The list holds two bookmarks, and this one decides which of them the shortcut saves. Taking
    // the first of the list would save (Home).
    sample::put(list, "defaultBookmark", sample::textList({u"North"_s, u"admin"_s}));
    sheet.answer(u"GetBookmarksEvent"_s, {list});
    sheet.open();
    sheet.pane().getGrid()->setFocus();
    sheet.harness.key('S', {.ctrl = true});
    sheet.settle();
    // From here on, nobody is logged in who may save. The second Ctrl+S sends nothing, so North
    // stands only once in what was sent.
    fl::ContextManager::put(u"principal", u"anonymous");
    sheet.harness.key('S', {.ctrl = true});
    sheet.settle();
    EXPECT_EQ(valuesOf(u"EditBookmarkEvent"_s, "name"), u"North");
}

// ---- Data tips.

TEST_F(PaneTest, ATipShowsTheTextsThatItsAnswerLeavesOut)
{
    const auto hidden = [](Element info) {
        return info.add(sample::textElement("visible", "hide").set({{"value", false}}));
    };
    // The box begins at (280, 90) on the sheet and Two at (290, 130), so in the window Two has to
    // stand at (10, 40).
    const Element box = infoAt("GroupContainer", "Box", {280, 90, 210, 90})
                            .addList("assemblies", "assembly", {u"One"_s, u"Two"_s});
    const Element sign = text("Sign").set({{"popOption", 1}}).addTexts({{"popComponent", "Box"}});
    sheet.open({sign, hidden(box), hidden(text("One", {280, 90, 160, 30}, "First")),
                hidden(text("Two", {290, 130, 160, 30}, "Second"))});
    // The answer places the box at (500, 300) and brings One with its place inside the box. Two is
    // missing from it, and its text has to come from the view on the sheet.
    Element answer =
        command("ShowDataTip").add(element("info").add(Element(box).set({{"pixelX", 500}, {"pixelY", 300}})));
    answer.add(element("childInfos")
                   .add(text("One", {0, 0, 160, 30}, "Answered").set({{"pixelX", 0}, {"pixelY", 0}})));
    sheet.answer(u"GetTipViewEvent"_s, {answer});
    EXPECT_FALSE(sheet.shows(u"Second"_s));

    sheet.tap(u"Sign"_s);
    sheet.step(300);
    sheet.harness.save(u"pop-left-out"_s);
    EXPECT_TRUE(sheet.shows(u"Answered"_s));
    EXPECT_TRUE(sheet.shows(u"Second"_s));
    // In the window, the object lies where it does in the box.
    const Ref<fl::DataTipView> tip = sheet.pane().tips().window(u"Box");
    const auto placeOf = [&](const Text& name) { return sheet.pane().tips().view(name)->localToStage({}); };
    EXPECT_EQ(placeOf(u"Two"), tip->localToStage({10, 40}));

    // A change brings infos with their places on the sheet.
    const platform::Point corner = tip->localToStage({});
    // These infos give places on the sheet, such as (280, 90) for the box. They must change the
    // texts but neither move the window nor shift what lies in it.
    sheet.run({refresh(box), refresh(text("One", {280, 90, 160, 30}, "Changed")),
               refresh(text("Two", {290, 130, 160, 30}))});
    // Rows may bring one, too.
    Element rows = command("LoadTableLens", {{"name", "Two"}});
    sample::put(rows, "info", text("Two", {290, 130, 160, 30}));
    sheet.run({rows});
    EXPECT_TRUE(sheet.shows(u"Changed"_s));
    EXPECT_EQ(tip->localToStage({}), corner);
    EXPECT_EQ(placeOf(u"One"), tip->localToStage({0, 0}));
    EXPECT_EQ(placeOf(u"Two"), tip->localToStage({10, 40}));

    // What is gone has left the window, too. When it comes back, it belongs to its box, and not to the sheet.
    sheet.gridKeys = {{u"initing"_s, u"false"_s}};
    // The grid begins the sheet anew, and this run brings the sign and the box back without One
    // and Two.
    const Element grid = sheet.initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s);
    sheet.run({grid, add(sign), add(hidden(box))});
    sheet.step(500);
    sheet.harness.tap(800, 600);
    sheet.tap(u"Sign"_s);
    sheet.step(300);
    EXPECT_FALSE(sheet.pane().tips().view(u"Two"));
    sheet.harness.tap(800, 600);
    // Two comes without the mark that hides it. That it still does not show on the sheet is due
    // only to the box, which is hidden and names it as its own.
    sheet.run({grid, add(sign), add(hidden(box)), add(text("Two", {290, 130, 160, 30}, "Second"))});
    sheet.step(500);
    EXPECT_FALSE(sheet.shows(u"Second"_s));
}

TEST(LateTipTest, ATipShowsTheDataThatWasAskedForLast)
{
    Overtaken<ScriptedSheet> sheet;
    sheet.open({text("Sign"), text("Tip", {280, 90, 160, 30})});
    const auto ask = [&](const Text& condition) {
        sheet.pane().tips().request(sheet.view(u"Sign"_s), u"Tip", condition, platform::Point{10, 10});
    };
    // The text repeats the condition of its request, which shows whose answer has won in the end.
    sheet.on(u"GetTipViewEvent"_s, [](const Sent& event, sample::Answer& answer) {
        const QString condition = event.text("conds");
        answer.add(command("ShowDataTip", {{"condition", condition}})
                       .add(element("info").add(text("Tip", {280, 90, 160, 30}, u"of "_s + condition))));
    });
    sheet.delay("GetTipViewEvent");
    ask(u"first");
    sheet.settle();
    ask(u"second");
    sheet.settle();
    // Both requests are out when the delayed answer comes in. An answer to the first one must not
    // replace what belongs to the second.
    sheet.arrive();
    EXPECT_TRUE(sheet.shows(u"of second"_s));
}

TEST(LateTipTest, AFlyoverShowsWhatWasSelectedLast)
{
    const auto select = [](fl::VSObject* table, const Text& cell) {
        fl::TipUtil::refreshFlyover(table, cell);
    };
    // Another row, or another cell of the same one. It may only be under the pointer.
    const std::pair<void (*)(fl::VSObject*, const Text&), Text> cases[] = {
        {select, u"2X0"},
        {select, u"1X1"},
        {fl::TipUtil::followPointer, u"2X0"},
        {fl::TipUtil::followPointer, u"1X1"},
    };
    // Each case has a sheet and a server of its own, so that what one server has told already does
    // not carry over to the next case.
    for (const auto& [follow, last] : cases) {
        Overtaken<ScriptedSheet> sheet;
        sheet.open(
            {infoAt("Table", "Table", {10, 200, 200, 100}).addList("flyoverViews", "flyoverView", {u"Fly"_s}),
             text("Fly", {280, 90, 160, 30})});
        // The server only tells what has changed.
        sheet.on(u"GetTipViewEvent"_s, [told = QString()](const Sent& event, sample::Answer& answer) mutable {
            const QString row = event.text("conds").left(1);
            // Remembers the last row and answers nothing when it is asked for again. From 1X0 to
            // 1X1, only the first answer has the text, so it has to be taken although a newer
            // request went out. From 1X0 to 2X0, it must give way to that of row 2.
            if (std::exchange(told, row) != row)
                answer.add(refresh(text("Fly", {280, 90, 160, 30}, u"of row "_s + row)));
        });
        sheet.delay("GetTipViewEvent");
        for (const Text& cell : {Text(u"1X0"), last}) {
            follow(&sheet.view(u"Table"_s), cell);
            sheet.step(200);
        }
        sheet.arrive();
        sheet.step(200);
        EXPECT_TRUE(sheet.shows(u"of row "_s + last.string().left(1))) << qPrintable(last.string());
    }
}

// What was selected in another table is cleared then.
TEST(LateTipTest, AFlyoverGivesWayToNoneOfAnotherTable)
{
    Overtaken<ScriptedSheet> sheet;
    const auto table = [](const Word& name, double y, const QString& fly) {
        return infoAt("Table", name, {10, y, 200, 100}).addList("flyoverViews", "flyoverView", {fly});
    };
    sheet.open({table("Regions", 200, u"Other"_s), table("Towns", 320, u"Fly"_s),
                text("Fly", {280, 90, 160, 30}), text("Other", {280, 190, 160, 30})});
    sheet.on(u"GetTipViewEvent"_s, [](const Sent& event, sample::Answer& answer) {
        if (event.text("objName") == u"Towns")
            answer.add(refresh(text("Fly", {280, 90, 160, 30}, u"of "_s + event.text("conds"))));
    });
    sheet.delay("GetTipViewEvent");
    // The second request is newer but comes from another table and has no row. Dropping all
    // answers but the newest would lose the text for Fly, which only the first one brings.
    for (const auto& [name, row] : {std::pair(u"Towns"_s, Text(u"a town")), {u"Regions"_s, Text(u"")}}) {
        fl::TipUtil::refreshFlyover(&sheet.view(name), row);
        sheet.step(200);
    }
    sheet.arrive();
    EXPECT_TRUE(sheet.shows(u"of a town"_s));
}

// The pointer may pass a chart on its way.
TEST(LateTipTest, ATipTakesNothingFromAPopComponentThatWasClicked)
{
    Overtaken<ScriptedSheet> sheet;
    sheet.open({text("Sign").set({{"popOption", 1}}).addTexts({{"popComponent", "About"}}),
                text("About", {280, 90, 160, 30}), infoAt("Table", "Table", {10, 200, 200, 100}),
                text("Tip", {280, 190, 160, 30})});
    sheet.on(u"GetTipViewEvent"_s, [](const Sent& event, sample::Answer& answer) {
        const bool isPop = event.text("objName") == u"Sign";
        answer.add(command("ShowDataTip")
                       .add(element("info").add(isPop ? text("About", {280, 90, 160, 30}, "In the window")
                                                      : text("Tip", {280, 190, 160, 30}, "In the tip"))));
    });
    sheet.delay("GetTipViewEvent");
    sheet.tap(u"Sign"_s);
    // Goes out after the request for the component and concerns another view. The answer for the
    // window is still wanted when it arrives, and must not count as outdated.
    sheet.pane().tips().request(sheet.view(u"Table"_s), u"Tip", u"row", platform::Point{10, 210});
    sheet.settle();
    sheet.arrive();
    EXPECT_TRUE(sheet.shows(u"In the window"_s));
}

TEST_F(PaneTest, APopComponentShowsInAWindowOfItsOwn)
{
    const auto about = [](const Word& words) {
        return text("About", {0, 0, 160, 40}, words)
            .add(sample::textElement("visible", "hide").set({{"value", false}}));
    };
    // The transparency is set on Sign and not on About. The window takes it from the object that
    // opened it: 40 percent becomes 0.4.
    sheet.open({text("Sign").set({{"popOption", 1}}).addTexts({{"popComponent", "About"}, {"alpha", 40}}),
                about("Old")});
    Element shown = text("About", {0, 0, 160, 40}, "In the tip").set({{"pixelX", 300}, {"pixelY", 200}});
    sheet.answer(u"GetTipViewEvent"_s, {command("ShowDataTip").add(element("info").add(shown))});

    sheet.tap(u"Sign"_s);
    // Sign covers 10 to 130 by 10 to 40, so its middle is (70, 25). The point that is sent lies 5
    // further right and below, and its y has the 48 added that also goes out as yOrigin.
    EXPECT_TRUE(says(sheet.last(u"GetTipViewEvent"_s),
                     {{"objName", "Sign"}, {"tipX", 75}, {"tipY", 48 + 30}, {"yOrigin", 48}, {"w", 1024}}));
    const Ref<fl::DataTipView> tip = sheet.pane().tips().window(u"About");
    ASSERT_TRUE(tip && tip->isPopped());
    EXPECT_EQ(tip->bounds(), (platform::Rect{300, 200, 160, 40}));
    EXPECT_EQ(tip->getAlpha(), 0.4);
    EXPECT_TRUE(sheet.shows(u"In the tip"_s));
    sheet.harness.save(u"pop"_s);

    // Commands reach the view in the window.
    EXPECT_TRUE(sheet.view(u"About"_s).isPopComponentMode());
    sheet.pane().tips().hide(u"About", false);
    sheet.step(300);
    // The condition is the one that the window was filled with, so it shows again from what it
    // has. The number of requests stays at one.
    sheet.pane().tips().request(sheet.view(u"Sign"_s), u"About", tip->getCondition());
    sheet.step(500);
    EXPECT_TRUE(tip->isPopped());
    EXPECT_EQ(sheet.sent(u"GetTipViewEvent"_s).size(), 1u);

    sheet.harness.tap(800, 600);
    EXPECT_FALSE(tip->isPopped());
    // Zooming does more than close the window: the pane no longer has one for About. The reference
    // held here keeps the old one alive so that it can still be asked.
    sheet.pinch({500, 500}, 1.5);
    EXPECT_FALSE(tip->isOnStage() || sheet.pane().tips().window(u"About"));
}

// ---- A designer's pane.

TEST_F(PaneTest, CutsAndPastes)
{
    sheet.openDesign({text("A"), text("B"), text("C"), container("Tab", "Tabs", {u"B"_s, u"C"_s})});
    const Ref<fl::EVPane> first = &sheet.pane();
    EXPECT_FALSE(first->supportsPaste());
    first->setSelectedObject(first->getObject(u"A"), false);
    first->copyObjects();
    first->pasteObjects(fl::Position(2, 3));
    sheet.settle();
    EXPECT_TRUE(says(sheet.last(u"CopyVSAssemblyEvent"_s),
                     {{"sourceID", kSheet}, {"x", 2}, {"y", 3}, {"cut", false}}));

    // The object leaves its tab and moves in one step.
    first->setSelectedObject(first->getObject(u"B"), false);
    // A cut takes the place of the copy before it, so A is no longer marked as a source.
    first->cutObjects();
    EXPECT_FALSE(first->getObject(u"A")->copySource());
    first->pasteObjects(fl::Position(1, 1));
    sheet.settle();
    // B stands in a tab, so two steps travel in one event. Leaving the tab has to come first, and
    // the paste as event_1 then finds the object free.
    const Sent both = sheet.last(u"MultiEvent"_s);
    EXPECT_TRUE(says({both.object("event_0")}, {{"type", "MOVE_OUT_TAB"}, {"sourceObjName", "B"}}));
    EXPECT_TRUE(says({both.object("event_1")}, {{"cut", true}, {"x", 1}, {"y", 1}}));
    // What was cut can be pasted once, unlike a copy, since the object itself has moved.
    EXPECT_FALSE(first->supportsPaste());

    // When an object is cut into another sheet, the original goes only when the copy is there.
    sheet.openDesign();
    // By now sheet.pane() is the pane of the second sheet, while first still holds the one that
    // was opened before. The cut happens in the old pane and the paste in the new one.
    const auto move = [&] {
        sheet.forgetSent();
        first->setSelectedObject(first->getObject(u"A"), false);
        first->cutObjects();
        sheet.pane().pasteObjects(fl::Position(1, 1));
        sheet.step(400);
    };
    move();
    // The removal carries the id of the first sheet, where the original stands.
    EXPECT_TRUE(says(sheet.last(u"RemoveVSAssemblyEvent"_s), {{"names", "A"}, {"__ID__", kSheet}}));
    sheet.fail(u"CopyVSAssemblyEvent"_s);
    move();
    // The copy has failed, so no removal may follow, or the object would be lost in both sheets.
    EXPECT_THAT(sheet.sentNames(), ElementsAre(u"CopyVSAssemblyEvent", u"VSRefreshEvent"));
}

TEST_F(PaneTest, KeepsOneFormatProviderForEachPart)
{
    sheet.openDesign({text("A"), text("B")});
    fl::EVPane& pane = sheet.pane();
    // Adds the provider for one part of an object and returns how many there are then. The same
    // part again replaces its provider and leaves the number as it was.
    const auto provide = [&](const QString& object, const Text& id) {
        auto& view = sheet.view<fl::VSObjectObj>(object);
        pane.formats().add(view.makeFormatProvider(id, view.getFormat()));
        return pane.formats().all().size();
    };
    EXPECT_FALSE(pane.formats().current());
    EXPECT_EQ(provide(u"A"_s, u"A"), 1u);
    EXPECT_EQ(provide(u"B"_s, u"B"), 2u);
    EXPECT_EQ(provide(u"A"_s, u"A"), 2u);
    // The provider of B goes with its object. That leaves one, and the title of A makes it two
    // again, for it is a part of its own.
    pane.removeObject(u"B");
    EXPECT_EQ(provide(u"A"_s, u"title_A"), 2u);
    EXPECT_TRUE(as<fl::FormatContainer>(pane.formats().current()));
    // Removing by the name of the object takes the provider of its title along.
    pane.formats().remove(u"A");
    EXPECT_TRUE(pane.formats().all().empty());
}

namespace {

// The smallest dialog that can be bound to an object: it names the info in its window as the one
// it shows, and counts how often it is told to fill itself anew.
class ProbeDialog : public fl::Application2, public fl::ObjectDialog
{
    CLASS_NAME(ProbeDialog, fl::Application2, "quorvane.test.ProbeDialog")
public:
    Ref<fl::VSAssemblyInfo> shownInfo() const override
    {
        return as<fl::RemoteWindow>(window())->getProperty(u"__info__").object<fl::VSAssemblyInfo>();
    }
    void populateAfterApplied() override { ++updates; }

    int updates = 0;
};

}  // namespace

TEST_F(PaneTest, KeepsTheDevicesOfTheServerForDialogs)
{
    // Scripted before the opening, because the pane asks for the devices by itself when the sheet
    // opens, and a dialog finds them there later.
    sheet.answer(
        u"GetDevicesEvent"_s,
        {command("SetDevices", {{"readOnly", false}}).add(element("devices").add(element("deviceInfo")))});
    sheet.open();
    EXPECT_EQ(sheet.pane().design().devices().mobileDevices->size(), 1);
    EXPECT_FALSE(sheet.pane().design().devices().readOnly);
}

TEST_F(PaneTest, ADialogHasOneWindowAndFollowsItsOwnObject)
{
    // The name given to showDialog() below is the last part of this path. The class has to be
    // registered before the dialog is asked for.
    fl::DialogModules::add(u"/quorvane/fl/gui/vs/dialog/ProbeDialog", ProbeDialog::kClass);
    sheet.openDesign({text("A"), text("B")});
    const Ref<fl::VSAssemblyInfo> a = sheet.view(u"A"_s).getAssemblyInfo();
    const auto window = sheet.pane().showDialog(
        {.name = u"ProbeDialog", .title = u"Probe", .info = a, .hasHelpButton = true});
    sheet.step(200);
    EXPECT_EQ(sheet.pane().showDialog({.name = u"ProbeDialog", .info = a}), window);
    EXPECT_TRUE(window->showHelpButton());
    EXPECT_EQ(window->getProperty(u"__context__").object(), &sheet.pane());
    // The dialog works on a copy of the info, so what is changed in it does not reach the view by
    // itself.
    EXPECT_NE(window->getProperty(u"__info__").object(), a);

    // B is not the object of this dialog and is passed over. A matches although the window holds
    // only a copy of its info, which makes one update in all.
    fl::SheetDialogs::update(u"ProbeDialog", sheet.view(u"B"_s).getAssemblyInfo());
    fl::SheetDialogs::update(u"ProbeDialog", a);
    EXPECT_EQ(sheet.harness.find<ProbeDialog>()->updates, 1);
    window->popDown();
}

// ---- A desktop's preview.

TEST_F(PaneTest, ADesktopMaximisesIntoAWindowAndRemembersIt)
{
    sheet.openDesign({text("A")});
    fl::EVPane& pane = sheet.pane();
    pane.setMode(2);
    const Ref<fl::MaxModeInfo> record = pane.maxModes().record(u"A", true);
    // Place, size and state have to be in the record before the view is shown, for the window
    // opens with them.
    record->setPos(fl::Position(100, 100));
    record->setSize(fl::Dimension(300, 200));
    record->setMaxMode(true);
    pane.showMaxModeView(sheet.view(u"A"_s).getAssemblyInfo());
    sheet.run({refresh(text("A", {10, 10, 120, 30}, "Large"))});
    EXPECT_TRUE(sheet.view(u"A"_s).isInMaxMode());
    // The name now leads to the view in the window, while the one on the sheet is kept hidden as
    // the base object.
    EXPECT_FALSE(pane.getBaseObject(u"A")->isVisible());

    // The corner of the window is dragged by 70 and 40, so 300 by 200 becomes 370 by 240.
    sheet.harness.drag({428, 358}, {498, 398}, 3);
    sheet.harness.release();
    sheet.settle();
    sheet.harness.save(u"max-window"_s);
    EXPECT_EQ(record->getSize(), fl::Dimension(370, 240));
    EXPECT_EQ(sheet.view(u"A"_s).width(), 370);
    // The size is also kept in the shared store, under the path of the sheet, where it outlasts
    // the window.
    EXPECT_EQ(
        fl::ContextManager::getShared()->get(u"Sales/Q1.MAX_MODE").list()->at(0).record()->get(u"width"),
        Value(370));

    sheet.harness.find<fl::MaxModeView>()->send(on::close);
    sheet.settle();
    EXPECT_FALSE(sheet.harness.find<fl::MaxModeView>() || sheet.view(u"A"_s).isInMaxMode());
    // The text came while the object was in its window. The view on the sheet has to show it too
    // once the window is closed.
    EXPECT_TRUE(sheet.shows(u"Large"_s));
}

TEST_F(PaneTest, ADesktopShowsDetailsBelowTheSheet)
{
    fl::ContextManager::getShared()->put(u"detailPercent", u"30");
    sheet.openDesign({text("A")});
    const auto detail = make<fl::AbstractGridPane>();
    detail->setID(u"details");
    detail->setType(fl::AbstractGridPane::DETAIL_MODE);
    detail->setGrid({}, listOf<double>({70, 70}));
    // The pane of the details is known by its id, and closing it below has to take it out of here
    // again.
    sheet.context->setContext(u"details", detail);
    sheet.pane().setShowDetailObject(&sheet.view(u"A"_s), true);
    sheet.pane().addDetailPane(detail);
    sheet.settle();
    // 30 percent of the 768 of the stage are about 230, with some room for bars and borders.
    EXPECT_NEAR(detail->height(), 0.3 * 768, 15);

    // The widths are for the details, but they are sent on for A, whose details are shown, and
    // under the id of the sheet.
    sheet.run({command("ResizeDetailPane", {{"type", "GRID_COLUMN_RESIZE"}, {"lengths", "90,110"}})});
    EXPECT_TRUE(says(sheet.last(u"SetColumnWidthsEvent"_s),
                     {{"name", "A"}, {"widths", "90,110"}, {"isShowData", true}, {"__ID__", kSheet}}));

    // Closing tells the server the id of the details and not that of the sheet, which stays open.
    sheet.tap(u"Button2"_s);
    EXPECT_TRUE(says(sheet.last(u"CloseWorksheetEvent"_s), {{"__ID__", "details"}, {"clearCache", false}}));
    EXPECT_FALSE(detail->isOnStage() || sheet.context->getContext(u"details"));
}

}  // namespace mobile
