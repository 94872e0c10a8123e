/*
 * Drives the viewsheet viewer with clicks, keys and hovering, and compares what it sends to the
 * server and what it shows afterwards. In the first group the answers are scripted: a test
 * prepares what the sheet carries, calls openViewsheet(), acts, and reads the recorded events with
 * last(), sent() or valuesOf(). Where timing matters, hold() keeps an answer back until release(),
 * so that the state in between can be looked at. The SampleViewer group runs a desk against a
 * listening sample server instead and lets time pass with step().
 */
#include "fl/ContextManager.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/graph/region/DataAreas.h"
#include "fl/graph/region/PlotArea.h"
#include "fl/gui/designer/viewer/BookmarkPane.h"
#include "fl/gui/designer/viewer/ObjectButtons.h"
#include "fl/gui/designer/viewer/VSPreviewBar.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/pane/CurrentBookmark.h"
#include "fl/gui/vs/pane/MaxModeInfo.h"
#include "fl/gui/vs/pane/MaxModeView.h"
#include "fl/gui/vs/pane/MaxModes.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "platform/control/input/MonthCalendar.h"
#include "platform/control/list/DropDown.h"
#include "platform/display/FocusManager.h"
#include "platform/store/Files.h"
#include "sample/kit/wire/Reply.h"
#include "tests/sheets/binding/Desk.h"
#include "tests/support/Places.h"

#include <QTemporaryDir>

using namespace fl;

namespace {

// A new Desk with its window, harness and recorded events is made for each TEST_F, so answers and
// keys that one test sets don't reach the next.
class Viewer : public testing::Test, public Desk
{
protected:
    // Bookmarks in the tests belong to this same name or to another. Own ones are clicked by their
    // bare name, as North, and ann's as South(ann).
    Viewer() : Desk({.kind = Host::Kind::viewer}) { ContextManager::put(u"principal", u"me"); }

    // Joins the labels in the order of the toolbar, so one comparison covers both which buttons
    // are there and how they are arranged.
    std::string buttons() const
    {
        QStringList labels;
        for (const Ref<AnalyzerAction>& action : VSPreviewBar::of(&pane())->getActions())
            labels << action->getLabel().string();
        return labels.join(u',').toStdString();
    }

    // Each bookmark is a name and an owner.
    Element serveBookmarks(const std::vector<std::pair<Text, Text>>& others, int preferred = -1)
    {
        // The home bookmark goes in first, so others[0] is the second entry of the list. The
        // finished command is also returned, because a test may need the same list in the answer
        // to another event.
        Element all = sample::itemList({});
        // Each entry says readOnly, one's own as well. A save of Q1, owned by me, is still
        // expected further down, so this mark alone doesn't forbid saving.
        const auto add = [&](const Text& name, const Text& owner) {
            all.add(element("bookmarkInfo", {{"class", "quorvane.uql.viewsheet.VSBookmarkInfo"}})
                        .addTexts({{"name", name.string()},
                                   {"type", 1},
                                   {"owner", owner.string()},
                                   {"readOnly", true}}));
        };
        add(VSBookmarkInfo::HOME, u"admin");
        for (const auto& [name, owner] : others)
            add(name, owner);
        Element list = sample::sheetCommand("GetBookmarks");
        sample::put(list, "bookmarks", all);
        // The index counts in others, without the home bookmark: 0 with North in front gives the
        // pair North, me. It has to be below others.size(), as it isn't checked. The default of -1
        // leaves the element out.
        if (preferred >= 0)
            sample::put(
                list, "defaultBookmark",
                sample::textList({others[preferred].first.string(), others[preferred].second.string()}));
        answer(u"GetBookmarksEvent"_s, {list});
        return list;
    }
    Text current() const { return pane().currentBookmark().get()->name; }
};

// The field is 200 wide. It must not have the focus right after opening; the click at 20 gives it,
// and the one at 186, which is 14 pixels from its right end, brings up the calendar.
TEST_F(Viewer, ADateInputTakesNoKeysUnasked)
{
    openViewsheet(
        {infoAt("TextInput", "In", {10, 10, 200, 30})
             .add(element("ColumnOption", {{"class", "quorvane.uql.viewsheet.DateColumnOption"}}))});
    EXPECT_FALSE(view(u"In"_s).hasFocus());
    harness.save(u"viewer-date"_s);
    click(view(u"In"_s).localToStage({20, 15}));
    EXPECT_TRUE(view(u"In"_s).hasFocus());
    click(view(u"In"_s).localToStage({186, 15}));
    harness.save(u"viewer-date-open"_s);
    const auto* calendar = harness.find<platform::MonthCalendar>();
    // Without a calendar the pointer is null, and its width is read below, so the test has to stop
    // here.
    ASSERT_TRUE(calendar);
    // There is only a small margin around the calendar.
    EXPECT_NEAR(harness.find<platform::DropDown>()->width(), calendar->width(), 8);
}

// The request has to name the size before a pane for Sales/Q2 exists. What it promised is compared
// with the scale size of the pane that comes up afterwards.
TEST_F(Viewer, ASheetIsLaidOutForTheRoomThatItWillHave)
{
    openViewsheet();
    analyzer().fireAssetEvent(make<OpenViewsheetEvent>(
        make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"Sales/Q2")));
    settle();
    // Taken before openViewsheet() is called, because last() gives the latest request of that name
    // and the helper may send one too.
    const Sent open = last(u"OpenViewsheetEvent"_s);
    openViewsheet({}, u"Sales/Q2"_s);
    EXPECT_EQ(open.text("propWidth").toDouble(), pane().getScaleWidth());
    EXPECT_EQ(open.text("propHeight").toDouble(), pane().getScaleHeight());
}

TEST_F(Viewer, PermissionsAndTheAuthorTakeButtonsAway)
{
    const struct
    {
        // Both permission and hidden list what is taken away, the first split by commas, the
        // second by ^. In the second case PageNavigation removes Previous and Next; Edit,
        // AllBookmark and ImportXLS remove one button each; the empty exports removes Export, and
        // hidden removes Print. That leaves five of twelve. Bookmark alone, in the first case,
        // leaves the Bookmark button in place.
        const char *permission, *exports, *hidden, *shown;
    } cases[] = {
        {"Bookmark", "PDF", "",
         "Previous,Next,Edit,Refresh,Email,Schedule,Print,Export,Import,Bookmark,Full Screen,Close"},
        {"PageNavigation,Edit,AllBookmark,ImportXLS", "", "Print",
         "Refresh,Email,Schedule,Full Screen,Close"},
        {"Refresh,Email,Schedule,PrintVS,ExportVS", "PDF", "Close^Next",
         "Previous,Edit,Import,Bookmark,Full Screen"},
    };
    // Each round builds ownInfo from this one. Adding to the ownInfo of the round before would
    // bring its actionNames along.
    const Element plain = ownInfo;
    for (const auto& each : cases) {
        gridKeys = {{u"__permission__"_s, Word(each.permission)},
                    {u"__vsexporttype__"_s, Word(each.exports)}};
        ownInfo = Element(plain).addTexts({{"actionNames", each.hidden}});
        openViewsheet();
        EXPECT_EQ(buttons(), each.shown);
    }
}

// The dialog has to belong to the pane in front. That pane is looked up anew in each round,
// because nextTab() changes what pane() returns.
TEST_F(Viewer, ShortcutsActOnTheTabInFront)
{
    lend(u"EmailDialog");
    openViewsheet();
    openViewsheet({}, u"Sales/Q2"_s);
    for (int i = 0; i < 2; ++i) {
        key('M', {.ctrl = true});
        EXPECT_EQ(window().getProperty(u"__context__").object(), &pane());
        // Closed before the tab changes, so that the next round looks at a window that its own key
        // has opened.
        window().popDown();
        analyzer().nextTab();
        rest();
    }
}

TEST_F(Viewer, ThePageIsAskedToPrintAndTheServerToRunAScript)
{
    DialogRecorder said;
    // Has to be added before the sheet is opened, as the Go button comes from the data of the
    // sheet.
    viewsheetInfo.add(element("actions").add(
        element("VSCustomizedAction").addTexts({{"label", "Go"}, {"script", "go()"}})));
    openViewsheet();
    click(u"Go"_s);
    EXPECT_EQ(last(u"RunScriptEvent"_s).text("script"), u"go()");
    click(u"Print"_s);
    EXPECT_THAT(said.said, testing::IsEmpty());

    struct Page : platform::HostPage
    {
        // Echoes the function and its second argument, so that the dialog shows both:
        // printViewsheet with vs1 as arguments[1] becomes "printViewsheet vs1". With fewer than
        // two arguments at() throws.
        std::optional<Text> ask(const Text& function, const std::vector<Value>& arguments) override
        {
            return function + u" " + arguments.at(1).text();
        }
    } page;
    platform::HostPage::set(&page);
    // While a selection is unanswered, Print has to wait, or the page would be printed without it.
    // Nothing is said until release() lets the answer through.
    hold(u"ApplySelectionListEvent"_s);
    pane().fireAssetEvent(make<ApplySelectionListEvent>(u"L"));
    click(u"Print"_s);
    EXPECT_THAT(said.said, testing::IsEmpty());
    release();
    rest();
    EXPECT_EQ(said.last(), u"printViewsheet vs1");
    // The page is a local object of this test, so the pointer to it mustn't outlast it.
    platform::HostPage::set(nullptr);
}

// The export waits for the answer to the selection. The count stays 0 while that is held, although
// OK was pressed, and is exactly 1 after release(), so the export is neither lost nor fetched
// twice.
TEST_F(Viewer, AnExportHasWhatWasChosenJustBefore)
{
    // An empty list of export types takes Export away, as the cases for the toolbar show, so one
    // type is given here.
    gridKeys = {{u"__vsexporttype__"_s, u"PDF"_s}};
    openViewsheet();
    hold(u"ApplySelectionListEvent"_s);
    pane().fireAssetEvent(make<ApplySelectionListEvent>(u"L"));
    key('E', {.ctrl = true});
    click(u"OK"_s);
    const auto exports = [&] { return fetched.filter(u"exportViewsheet"_s).size(); };
    EXPECT_EQ(exports(), 0);
    release();
    rest();
    EXPECT_EQ(exports(), 1);
}

TEST_F(Viewer, AWorkbookIsChosenAndSentUp)
{
    struct Documents : platform::Files
    {
        // Leads to a temporary folder, which QTemporaryDir removes when files goes out of scope,
        // so the chooser lists just what the test has put there.
        Text documentsFolder() const override { return Text(folder.path()); }
        QTemporaryDir folder;
    } files;
    platform::Files* before = &platform::Files::current();
    platform::Files::replace(&files);
    files.createFile(files.documentsFolder(), u"plan.v2.xlsx", "cells");
    files.createFile(files.documentsFolder(), u"notes.txt", "words");
    openViewsheet();
    click(u"Import"_s);
    // Put back as soon as the chooser is up, so that no pointer to a local object stays behind.
    // The object itself lives until the end of the test, so what the chooser took from it remains
    // valid.
    platform::Files::replace(before);
    harness.save(u"chooser"_s);
    EXPECT_FALSE(shows(u"notes.txt"_s));
    // An answer takes a button away, and with it the toolbar is made anew.
    pane().setPermission(u"Email");
    // The button that opened the chooser goes away with the old toolbar. The import must go on all
    // the same.
    pane().resetActions();
    click(u"plan.v2.xlsx"_s);
    click(u"Open"_s);
    // The type is what follows the last dot: plan.v2.xlsx gives xlsx and not v2.xlsx.
    EXPECT_EQ(valuesOf(u"ImportXLSOverEvent"_s, {"vid", "type"}), "vs1|xlsx");
    EXPECT_FALSE(shows(u"Uploading file"_s));
}

TEST_F(Viewer, AnObjectUnderThePointerOffersItsActionsAndItsWindowFitsTheScreen)
{
    openViewsheet({infoAt("Text", "T", {600, 60, 200, 30}), info("Chart", "C", {0, 3, 5, 10})});
    // Rests on the middle of an object and returns the buttons that are found then, or null.
    // Without rest() they might not have come or gone yet.
    const auto hover = [&](const QString& name) {
        harness.hover(middleOf(name).x, middleOf(name).y);
        rest();
        return harness.find<ObjectButtons>();
    };
    ASSERT_TRUE(hover(u"C"_s));
    EXPECT_TRUE(std::ranges::any_of(harness.find<ObjectButtons>()->getActions(), [](const auto& action) {
        return action->classInfo().bareName() == "MaxModeAction";
    }));
    // The way to the buttons may lead across another object.
    const platform::Point button = harness.find<ObjectButtons>()->localToStage({5, 5});
    // The pointer is on T for a step of 200 only and then goes on to the buttons, so those of C
    // must still be there. Resting on T, as hover() does afterwards, makes them go.
    harness.hover(middleOf(u"T"_s).x, middleOf(u"T"_s).y);
    step(200);
    harness.hover(button.x, button.y);
    rest();
    EXPECT_TRUE(harness.find<ObjectButtons>());
    EXPECT_FALSE(hover(u"T"_s));

    // The recorded size is far larger than the 1440 by 900 that the edges are checked against, so
    // the window can't simply take it over.
    pane().maxModes().record(u"C", true)->setSize(Dimension(5000, 5000));
    pane().showMaxModeView(view(u"C"_s).getAssemblyInfo());
    rest();
    const platform::Rect window = harness.find<MaxModeView>()->bounds();
    EXPECT_LE(window.x + window.width, 1440);
    EXPECT_LE(window.y + window.height, 900);
}

TEST_F(Viewer, UpLeadsFromTheObjectWithTheFocusToItsButtons)
{
    openViewsheet({info("Chart", "C", {0, 3, 5, 10})});
    click(u"C"_s);
    // Takes the pointer away from C, so that the buttons are there for the focus and not for the
    // hovering.
    harness.hover(1400, 880);
    rest();
    const auto* buttons = harness.find<ObjectButtons>();
    ASSERT_TRUE(buttons);
    // The place of this button decides how often right is pressed: if it is the third, two presses
    // follow the up key. The loop below compares iterators from separate calls of getActions(),
    // which works only while that returns the same list and not a copy.
    const auto maximise = std::ranges::find_if(buttons->getActions(), [](const auto& action) {
        return action->classInfo().bareName() == "MaxModeAction";
    });
    key(platform::key::up);
    for (auto i = buttons->getActions().begin(); i != maximise; ++i)
        key(platform::key::right);
    harness.save(u"buttons-by-keys"_s);
    key(platform::key::enter);
    EXPECT_TRUE(harness.find<MaxModeView>());
    // Closing has to give the focus back to C, so that work by keys can go on where it was.
    harness.find<MaxModeView>()->send(platform::on::close);
    rest();
    EXPECT_TRUE(view(u"C"_s).hasFocus());
}

TEST_F(Viewer, TheMenuOfTheSheetRefreshesAndZooms)
{
    openViewsheet({infoAt("Text", "T", {10, 10, 200, 30})});
    // This point is clear of T, which ends at x 210 and y 40, so the menu is the one of the sheet.
    choose({700, 500}, u"Refresh"_s);
    EXPECT_EQ(last(u"VSRefreshEvent"_s).text("userRefresh"), u"true");
    choose({700, 500}, u"Zoom In"_s);
    // The horizontal factor of the transform to the stage. One step in makes 1.2 of 1, and one
    // step out has to lead back to 1.
    EXPECT_DOUBLE_EQ(view(u"T"_s).toStage().m11(), 1.2);
    choose({700, 500}, u"Zoom Out"_s);
    EXPECT_DOUBLE_EQ(view(u"T"_s).toStage().m11(), 1);
}

TEST_F(Viewer, TheSheetAndItsObjectsAreAnnotated)
{
    lend(u"RichTextDialog");
    openViewsheet({infoAt("Text", "T", {10, 10, 200, 30})});
    choose(middleOf(u"T"_s), u"Annotate Component..."_s);
    // Two properties tell the dialog what is annotated: 1 with an __info__ for an object, 0
    // without one for the sheet. Cells and points of a chart, further down, give 2.
    EXPECT_EQ(window().getProperty(u"type"), 1);
    EXPECT_TRUE(window().getProperty(u"__info__"));
    window().popDown();
    choose({700, 500}, u"Annotate..."_s);
    EXPECT_EQ(window().getProperty(u"type"), 0);
    EXPECT_FALSE(window().getProperty(u"__info__"));
}

TEST_F(Viewer, AButtonTellsItsNameAndKeysToAMouseThatRests)
{
    openViewsheet();
    const platform::Point at = middleOf(u"Email"_s);
    harness.hover(at.x, at.y);
    EXPECT_FALSE(shows(u"Email (Ctrl+M)"_s));
    // The hint waits for the pointer to rest: nothing is shown on arrival, and it has to be there
    // after a step of 600.
    step(600);
    EXPECT_TRUE(shows(u"Email (Ctrl+M)"_s));
}

TEST(SampleViewer, ASheetWithTablesClosesWhenTheServerHasNothingUnsaved)
{
    // Declared before the desk and so destroyed after it, because the desk is given its address.
    // The other tests with a server keep the same order.
    sample::SampleServer server(test::sampleFolder());
    ASSERT_TRUE(server.listen());
    Desk desk({.kind = Host::Kind::viewer, .viewsheet = u"Quenby Freight/Warehouse/Stock Orders"}, &server);
    desk.step(2000);
    desk.click(u"Close"_s);
    desk.step(1000);
    EXPECT_FALSE(desk.analyzer().getCurrentContext());
}

TEST(SampleViewer, WhatAnObjectOffersIsReachedByKeys)
{
    sample::SampleServer server(test::sampleFolder());
    ASSERT_TRUE(server.listen());
    QStringList heard;
    // Gathers the names from all three cases without being emptied in between. That works because
    // each case waits for a different event.
    server.heard = [&](const sample::Event& event) { heard << event.name(); };
    struct Case
    {
        Text sheet;
        QString object;
        Text button;
        QString event;
    };
    for (const Case& one :
         {Case{u"Quenby Freight/Warehouse/Stock Orders", u"Orders"_s, u"Insert Row", u"EditFormTableEvent"_s},
          {u"Company Overview", u"Summary"_s, u"Show Details", u"ShowDetailEvent"_s},
          {u"Orrin Vale Foods/Sales/Sales Explorer", u"Period"_s, u"Clear Selection",
           u"ApplySelectionListEvent"_s}}) {
        Desk desk({.kind = Host::Kind::viewer, .viewsheet = one.sheet}, &server);
        desk.step(2000);
        // Tab may stop at a part of the object, so it is enough that the focus is inside. The
        // first check covers the time when nothing has the focus.
        const auto hasFocus = [&] {
            const Ref<platform::Component> focused = platform::FocusManager::focused();
            return focused && focused->isInside(&desk.view(one.object));
        };
        // Ends after forty tabs, so that an object that Tab doesn't reach fails at the assertion
        // and the loop doesn't run forever.
        for (int i = 0; i < 40 && !hasFocus(); ++i)
            desk.key(platform::key::tab);
        ASSERT_TRUE(hasFocus());
        using namespace platform::key;
        // Moves about in the object and presses space there, then goes up once more than it went
        // down, which leads past the top to the buttons.
        for (const int code : {down, down, down, right, space, up, up, up, up})
            desk.key(code);
        const auto* buttons = desk.harness.find<ObjectButtons>();
        ASSERT_TRUE(buttons);
        // Right is pressed once for each button in front of the wanted one, so not at all if it is
        // the first.
        for (const Ref<AnalyzerAction>& action : buttons->getActions()) {
            if (action->getLabel() == one.button)
                break;
            desk.key(right);
        }
        desk.harness.save(one.object + u"-by-keys"_s);
        desk.key(enter);
        desk.step(1000);
        EXPECT_THAT(heard, testing::Contains(one.event));
    }
}

TEST(SampleViewer, KeysScrollTheRowsBehindAnObject)
{
    sample::SampleServer server(test::sampleFolder());
    ASSERT_TRUE(server.listen());
    Desk desk({.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"}, &server);
    desk.step(2000);
    for (const Ref<AnalyzerAction>& action : desk.view<VSObjectObj>(u"Trend"_s).getOfferedActions()) {
        if (action->getLabel() == u"Show Data")
            action->run();
    }
    desk.step(1000);
    auto* rows = desk.harness.find<WSDataTable>();
    ASSERT_TRUE(rows);
    rows->setFocus();
    // The steps build on each other: down leads from row 0 to row 1, and home has to undo that.
    // Home alone would prove nothing, as it would end where it began.
    for (const auto& [code, first] : {std::pair(platform::key::down, 1), {platform::key::home, 0}}) {
        desk.key(code);
        EXPECT_EQ(rows->current(), first);
    }
}

TEST(SampleViewer, ACellIsAnnotatedAndHighlighted)
{
    sample::SampleServer server(test::sampleFolder());
    ASSERT_TRUE(server.listen());
    Desk desk({.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"}, &server);
    desk.step(2000);
    desk.key(platform::key::escape);
    desk.lend(u"RichTextDialog");
    desk.rightClick(desk.middleOf(u"Summary"_s));
    EXPECT_TRUE(desk.shows(u"Highlight..."_s));
    EXPECT_FALSE(desk.shows(u"Hyperlink..."_s));
    desk.click(u"Annotate Cell..."_s);
    EXPECT_EQ(desk.window().getProperty(u"type"), 2);
    // The middle of Summary is a cell below the header, so the row can't be 0.
    EXPECT_GT(desk.window().getProperty(u"row").number(), 0);
    EXPECT_EQ(desk.window().getProperty(u"__info__").object<VSAssemblyInfo>()->getName(), u"Summary");
}

TEST(SampleViewer, APointOfAChartIsAnnotatedWhenNothingElseMayBeChanged)
{
    sample::SampleServer server(test::sampleFolder());
    ASSERT_TRUE(server.listen());
    Desk desk({.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"}, &server);
    desk.step(2000);
    desk.key(platform::key::escape);
    desk.lend(u"RichTextDialog");
    VSChartObj& chart = desk.view<VSChartObj>(u"Categories"_s);
    // With this off, Plot Properties... must be gone from the menu, while annotating a point must
    // remain.
    chart.getChartInfo()->setAdhocEnabled(false);
    const VisualObjectArea* point = nullptr;
    for (const Ref<DefaultArea>& area : chart.getPlot().getPlotArea()->getAllAreas()) {
        // The cast gives null for areas of another kind, and the check of point keeps the first
        // one that fits.
        if (const auto* each = as<VisualObjectArea>(area); each && !point)
            point = each;
    }
    ASSERT_TRUE(point);
    // The click goes to the middle of the first region, so there has to be at least one. A bar
    // that starts at x 40 and is 20 wide is hit at 50, counted in the plot and then turned into a
    // place on the stage.
    const platform::Rect bar = point->getRegions()[0]->getBounds();
    desk.rightClick(chart.getPlot().localToStage({bar.x + bar.width / 2, bar.y + bar.height / 2}));
    desk.harness.save(u"annotate-point"_s);
    EXPECT_FALSE(desk.shows(u"Plot Properties..."_s));
    desk.click(u"Annotate Point..."_s);
    EXPECT_EQ(desk.window().getProperty(u"type"), 2);
    EXPECT_EQ(desk.window().getProperty(u"row"), point->getRowIndex());
    EXPECT_EQ(desk.window().getProperty(u"measureName"), point->getMeasureName());
}

TEST_F(Viewer, TheDefaultBookmarkIsCurrentUntilAnotherIsChosen)
{
    openViewsheet();
    // The 0 makes North the default, so it is current although nobody has chosen it.
    serveBookmarks({{u"North", u"me"}, {u"South", u"ann"}}, 0);
    click(u"Bookmark"_s);
    harness.save(u"bookmarks"_s);
    EXPECT_EQ(current(), u"North");
    click(u"South(ann)"_s);
    EXPECT_FALSE(harness.find<BookmarkPane>());
    EXPECT_EQ(valuesOf(u"EditBookmarkEvent"_s, {"action", "name", "owner"}), "goto|South|ann");

    // The chosen bookmark is another user's, and read only. One that was added before it doesn't take its
    // place.
    serveBookmarks({{u"East", u"me"}, {u"North", u"me"}, {u"South", u"ann"}});
    // Drops the goto event from above, which the check for an empty list would find otherwise.
    forgetSent();
    click(u"Bookmark"_s);
    EXPECT_EQ(pane().getEntry()->getObjProperty(u"bookmarkIndex"), u"2");
    click(u"Save Current Bookmark"_s);
    EXPECT_THAT(sent(u"EditBookmarkEvent"_s), IsEmpty());
    // A save that isn't sent leaves the menu open, so this click closes it. Had the menu gone, the
    // click would have opened it again.
    click(u"Bookmark"_s);
    EXPECT_FALSE(harness.find<BookmarkPane>());

    // South is no longer in the list, so the home bookmark has to become current.
    serveBookmarks({{u"East", u"me"}});
    click(u"Bookmark"_s);
    EXPECT_EQ(current(), VSBookmarkInfo::HOME);
    click(platform::Point{300, 500});
    EXPECT_FALSE(harness.find<BookmarkPane>());
}

TEST_F(Viewer, TheMenuOfBookmarksWorksByKeys)
{
    openViewsheet();
    serveBookmarks({{u"North", u"me"}, {u"South", u"ann"}});
    click(u"Bookmark"_s);
    key(platform::key::escape);
    EXPECT_FALSE(harness.find<BookmarkPane>());
    click(u"Bookmark"_s);
    for (const int code : {platform::key::tab, platform::key::tab, platform::key::tab, platform::key::down})
        key(code);
    harness.save(u"bookmarks-by-keys"_s);
    key(platform::key::enter);
    EXPECT_FALSE(harness.find<BookmarkPane>());
    EXPECT_EQ(valuesOf(u"EditBookmarkEvent"_s, {"action", "name", "owner"}), "goto|South|ann");
}

// With its owner added, Q1 would read Q1(me), which is the whole name of the other bookmark. A
// name cut out of such a label could delete the wrong one, so the event has to carry the full
// name.
TEST_F(Viewer, ABookmarkWithBracketsInItsNameIsTheOneThatIsDeleted)
{
    DialogRecorder said;
    openViewsheet();
    serveBookmarks({{u"Q1", u"me"}, {u"Q1(me)", u"me"}});
    answer(u"EditBookmarkEvent"_s, {sample::message(sample::Level::Ok)});
    // Keeps the list back after the click on Bookmark, so that the note falls into the gap before
    // it comes.
    hold(u"GetBookmarksEvent"_s);
    click(u"Bookmark"_s);
    // A note is added before the list has come, and still to be saved after all this.
    pane().setAnnotationChanged(true);
    release();
    choose(middleOf(u"Q1(me)"_s), u"Remove"_s);
    EXPECT_THAT(sent(u"EditBookmarkEvent"_s), IsEmpty());
    said.answer(Answer::YES);
    rest();
    EXPECT_EQ(valuesOf(u"EditBookmarkEvent"_s, {"action", "name", "owner"}), "delete|Q1(me)|me");
    // Neither the late list nor the deletion may clear the mark of the note.
    EXPECT_TRUE(pane().isAnnotationChanged());
}

TEST_F(Viewer, ANoteThatIsAddedAfterASaveIsStillToBeSaved)
{
    DialogRecorder said;
    openViewsheet();
    serveBookmarks({{u"Q1", u"me"}, {u"Q2", u"me"}}, 0);
    answer(u"EditBookmarkEvent"_s, {sample::message(sample::Level::Ok)});
    // The save is on its way when the note is added, so it can't contain it. If its answer simply
    // cleared the mark, the note would no longer count as unsaved.
    hold(u"EditBookmarkEvent"_s);
    click(u"Bookmark"_s);
    click(u"Save Current Bookmark"_s);
    pane().setAnnotationChanged(true);
    release();
    EXPECT_EQ(valuesOf(u"EditBookmarkEvent"_s, {"action", "name"}), "save|Q1");
    EXPECT_TRUE(pane().isAnnotationChanged());
    // Another bookmark brings notes of its own, and one may be added to them before they have come.
    for (const bool addsNote : {true, false}) {
        // A note is unsaved in both rounds when Q2 is clicked, so there is a question to answer:
        // the first round starts with the mark from above and leaves one for the second. With
        // false in front, the second would have no question.
        hold(u"EditBookmarkEvent"_s);
        click(u"Bookmark"_s);
        click(u"Q2"_s);
        said.answer(Answer::YES);
        rest();
        if (addsNote)
            pane().fireAssetEvent(make<AddAnnotationEvent>());
        release();
        EXPECT_EQ(pane().isAnnotationChanged(), addsNote);
    }
}

TEST_F(Viewer, ABookmarkIsNotLeftUnaskedOrByAFailure)
{
    DialogRecorder said;
    openViewsheet();
    serveBookmarks({{u"North", u"me"}});
    fail(u"EditBookmarkEvent"_s);
    pane().setAnnotationChanged(true);
    for (const int reply : {Answer::NO, Answer::YES}) {
        click(u"Bookmark"_s);
        click(u"North"_s);
        said.answer(reply);
        rest();
        // The comparison counts as 0 or 1: nothing is sent after NO, and one event after YES. That
        // event fails, so the home bookmark has to stay current in both rounds.
        EXPECT_EQ(sent(u"EditBookmarkEvent"_s).size(), reply == Answer::YES);
        EXPECT_EQ(current(), VSBookmarkInfo::HOME);
    }
}

TEST_F(Viewer, ANewBookmarkWhoseNameIsTakenIsNotCurrent)
{
    openViewsheet();
    const Element after = serveBookmarks({{u"North", u"me"}, {u"South", u"me"}});
    // Built second, so that the list served last for GetBookmarksEvent lacks South. The first call
    // matters for the command that it returns.
    const Element before = serveBookmarks({{u"North", u"me"}});
    const auto save = [&](const QString& name, const Commands& reply) {
        answer(u"EditBookmarkEvent"_s, reply);
        click(u"Bookmark"_s);
        click(u"Save As New Bookmark"_s);
        // Selects what stands in the field, so that typing replaces it.
        harness.key('A', {.ctrl = true});
        harness.type(name);
        click(u"OK"_s);
    };
    const Element refusal = sample::baseCommand("Message", {{"message", "It is taken."}, {"level", 4}});
    // The returned list does contain North, so finding the name there isn't enough to make it
    // current: the refusal that comes first has to count.
    save(u"North"_s, {refusal, before});
    EXPECT_EQ(current(), VSBookmarkInfo::HOME);
    click(u"OK"_s);
    save(u"South"_s, {after});
    EXPECT_EQ(current(), u"South");
}

TEST_F(Viewer, ABookmarkTakesNoUnsavedRowsOfAFormAlongUnasked)
{
    sheetKeys.emplace_back(u"formTable"_s, u"true"_s);
    openViewsheet();
    serveBookmarks({{u"North", u"me"}});
    for (const bool isPending : {true, false}) {
        answer(u"GetWritebackPendingEvent"_s, {command("GetWritebackPending", {{"Value", isPending}})});
        // A pending change is tried with N and then with Y: no event before the key, none after N,
        // one after Y. Without one the event goes out at once, and the key - only lets the body
        // run a single time.
        for (const char answer : isPending ? std::string("NY") : std::string("-")) {
            click(u"Bookmark"_s);
            click(u"North"_s);
            EXPECT_EQ(sent(u"EditBookmarkEvent"_s).size(), isPending ? 0u : 1u);
            key(answer);
            EXPECT_EQ(sent(u"EditBookmarkEvent"_s).size(), answer == 'N' ? 0u : 1u);
        }
        forgetSent();
    }
}

}  // namespace
