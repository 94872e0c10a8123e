/*
 * Checks when leaving a sheet brings up the question about unsaved changes, and what follows from
 * each answer. The tests pair kinds of work that could be lost, such as ticks, days, typed values
 * and form edits, with ways out such as going back, following a link, or closing a tab or the
 * window. leaveWhateverIsSaid() holds one table of server answers and runs it on a mobile sheet or
 * a desktop studio through the callbacks of WayOut. "No" has to keep both the sheet and the
 * pending work, and the tests rely on that to try several ways out in a row.
 */
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/PortalView.h"
#include "platform/control/window/PopUps.h"
#include "platform/navigation/Navigator.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/inputs/Inputs.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/support/Studio.h"

// What waits for a button when its user leaves the sheet.
namespace mobile {
namespace {

const QString kQuestion = u"Some changes aren't saved. Close all the same?"_s;

// A way out of a sheet with a form.
struct WayOut
{
    // `open` must end with the sheet open, as isOpen() is asserted next. `leave` only starts the
    // way out, which may stop at a message or at the question until `press` answers it.
    std::function<void()> open, leave;
    std::function<bool()> isOpen;
    std::function<void(const QString& button)> press;
};

// The server is asked whether the form has unsaved rows, and may say anything.
void leaveWhateverIsSaid(ScriptedServer& server, const WayOut& way)
{
    // A row sets isPending or level or neither, and neither means an empty answer. Only a plain
    // "no" or an ended sheet lets the user go unasked; an answer that leaves the matter open
    // counts like "yes".
    const struct
    {
        const char* what;
        std::optional<bool> isPending;
        std::optional<int> level;
        bool hasEnded, isTold, isAsked;
    } cases[] = {
        {"no", false, {}, false, false, false},     {"yes", true, {}, false, false, true},
        {"nothing", {}, {}, false, false, true},    {"OK", {}, 0, false, false, true},
        {"a warning", {}, 4, false, true, true},    {"an error", {}, 5, false, true, true},
        {"it has ended", {}, 4, true, true, false},
    };
    for (const auto& [what, isPending, level, hasEnded, isTold, isAsked] : cases) {
        SCOPED_TRACE(what);
        way.open();
        // This makes the form count as edited. Without it the server's answer would play no part,
        // as the end of this function shows.
        server.pane().fireAssetEvent(make<fl::EditFormTableEvent>());
        server.settle();
        server.forgetSent();
        // Read after open(), since the answer has to name the pane of this round.
        const QString id = server.pane().getID().string();
        Commands answer;
        if (isPending)
            answer = {sample::sheetCommand("GetWritebackPending", {{"__ID__", id}, {"Value", *isPending}})};
        // When `expired` names this pane, the message is still shown, but the sheet then closes
        // without the question.
        if (level)
            answer = {sample::baseCommand(
                "Message", {{"message", "Busy"}, {"level", *level}, {"expired", hasEnded ? id : QString()}})};
        server.answer(u"GetWritebackPendingEvent"_s, answer);
        // Where the question is due, "No" comes first and the sheet must still be open for the
        // second pass, which ends with "Yes". Otherwise there is one pass, and its empty reply is
        // never pressed.
        for (const QString& reply : isAsked ? QStringList{u"No"_s, u"Yes"_s} : QStringList{QString()}) {
            // A failure here ends only this function; the calling test goes on with its next way
            // out.
            ASSERT_TRUE(way.isOpen());
            way.leave();
            EXPECT_EQ(server.shows(u"Busy"_s), isTold);
            // The message has to be put away first; the question is looked for after it.
            if (isTold)
                way.press(u"OK"_s);
            EXPECT_EQ(server.shows(kQuestion), isAsked);
            if (isAsked)
                way.press(reply);
        }
        EXPECT_FALSE(way.isOpen());
        // A refused way out must send nothing, so "No" followed by "Yes" still makes one closing
        // event.
        EXPECT_EQ(server.sent(u"CloseViewsheetEvent"_s).size(), 1u);
    }
    // Who has edited nothing isn't asked.
    way.open();
    // After an edit the same empty answer led to the question, in the row "nothing". Here the
    // sheet must close at once.
    server.answer(u"GetWritebackPendingEvent"_s, {});
    way.leave();
    EXPECT_FALSE(way.isOpen());
}

class LeavingTest : public InputsTest
{
protected:
    // A list, a calendar and a field, none of which is sent by itself.
    std::vector<Element> objects()
    {
        // The false has to win over the true that filter() has set; otherwise a tap would be sent
        // at once and nothing would be left to ask about.
        return {list("L", script::values(u"A B C"_s)).setDesigned({{"submitOnChange", false}}),
                calendar("Days", {}, {3, 0, 4, 10}).setDesigned({{"submitOnChange", false}}),
                waiting(infoAt("TextInput", "In", {10, 300, 200, 30})
                            .addTexts({{"value", "old"}})
                            .add(option("Text"))),
                submitButton()};
    }
    void tapDay(const QString& day) { sheet.harness.tap(partOf(sheet.harness, sheet.view(u"Days"_s), day)); }

    // Whether the user is asked after that. Then they stay.
    bool isAsked(const std::function<void()>& way)
    {
        way();
        // Time passes before the look, so that a question that takes a moment to appear isn't
        // missed.
        sheet.step(400);
        const bool asks = sheet.shows(kQuestion);
        if (asks)
            sheet.tap(u"No"_s);
        // If nothing was asked, the way out has been taken, and the sheet may be gone when this
        // returns false.
        return asks;
    }
    void followLink()
    {
        sheet.context->openLinkViewsheet(
            make<fl::AssetEntry>(fl::AssetEntry::GLOBAL_SCOPE, fl::AssetEntry::VIEWSHEET, u"Sales/Q2"),
            make<fl::OpenViewsheetEvent>());
    }
};

TEST_F(LeavingTest, IsAskedAboutOnlyWhileSomethingWouldBeLost)
{
    // Each undo brings back what the sheet was opened with, so the next case starts with nothing
    // pending and its questions come from its own work alone.
    const struct
    {
        const char* what;
        std::function<void()> work, undo;
    } cases[] = {
        {"a tick", [&] { sheet.tap(u"B"_s); }, [&] { sheet.tap(u"B"_s); }},
        {"a day", [&] { tapDay(u"14"_s); }, [&] { tapDay(u"14"_s); }},
        {"a value", [&] { enter(u"In"_s, u"mine"_s); }, [&] { enter(u"In"_s, u"old"_s); }},
    };
    sheet.open(objects());
    for (const auto& [what, work, undo] : cases) {
        SCOPED_TRACE(what);
        work();
        EXPECT_TRUE(isAsked([&] { sheet.harness.back(); }));
        EXPECT_TRUE(isAsked([&] { sheet.tap(u"Home"_s); }));
        EXPECT_TRUE(isAsked([&] { followLink(); }));
        // As after a turn: the sheet is laid out anew.
        std::vector<Element> again{sheet.initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s)};
        // These infos carry the state from before the work, such as "old" in the field. The
        // question that follows shows that pending work outlives the new layout.
        for (const Element& object : objects())
            again.push_back(add(object));
        sheet.run(again);
        EXPECT_TRUE(isAsked([&] { sheet.harness.back(); }));
        undo();
    }
    // A message waits for the answer to the question.
    sheet.tap(u"B"_s);
    sheet.harness.back();
    // Raised while the question is open. "No" is tapped before "OK", which would fail if the alert
    // took the place of the question.
    fl::AlertManager::alert(u"The server is busy.");
    sheet.tap(u"No"_s);
    sheet.tap(u"OK"_s);
    // The second tap takes the tick away again, so going back now meets no question.
    sheet.tap(u"B"_s);
    EXPECT_FALSE(isAsked([&] { sheet.harness.back(); }));
    // An open sheet makes the depth 2, so 1 means that it has really been left.
    EXPECT_EQ(sheet.navigator->depth(), 1);
}

TEST_F(LeavingTest, WhatWaitsForApplyGoesWithTheOpeningOfABookmark)
{
    sheet.open(objects());
    const auto waits = [&] { return bool(sheet.view(u"L"_s).unapplied()); };
    sheet.tap(u"B"_s);
    EXPECT_TRUE(waits());
    fl::VSUtil::openBookmark(make<fl::VSBookmarkInfo>(), sheet.pane());
    // The refreshed list must come without the tick, whereas a new layout after a turn keeps it.
    sheet.run({refresh(objects()[0])});
    EXPECT_FALSE(waits());
}

TEST_F(LeavingTest, AFormIsLeftWhateverTheServerSays)
{
    sheet.sheetKeys.emplace_back(u"formTable"_s, u"true"_s);
    for (const QString& button : {u"Back"_s, u"Home"_s}) {
        leaveWhateverIsSaid(sheet, {.open =
                                        [&] {
                                            // The one that is there after "Home" has a context of its own.
                                            sheet.context = MobileTool::exploreViewContext();
                                            // No table is needed on the sheet, as
                                            // leaveWhateverIsSaid() fires the edit on the pane
                                            // itself.
                                            sheet.open({submitButton()});
                                            sheet.step(600);
                                        },
                                    .leave = [&] { sheet.tap(button); },
                                    .isOpen = [&] { return sheet.navigator->depth() == 2; },
                                    .press = [&](const QString& answer) { sheet.tap(answer); }});
    }
}

TEST(SampleLeavingTest, WhoOnlyLookedIsNotAsked)
{
    SampleClient client;
    for (const QString& sheet :
         {u"Company Overview"_s, u"Orrin Vale Foods/Sales/Sales Explorer"_s, u"Tamsin Energy/Grid Load"_s,
          u"Tamsin Energy/Meter Readings"_s, u"Quenby Freight/Warehouse/Stock Orders"_s}) {
        client.open(sheet);
        client.harness.back();
        client.settle();
        // Both checks are needed: a question left over the portal could pass the first, and a
        // sheet that silently stayed open could pass the second.
        EXPECT_TRUE(as<PortalView>(MobileTool::getNavigator()->active())) << qPrintable(sheet);
        EXPECT_TRUE(platform::PopUps::all().empty()) << qPrintable(sheet);
    }
}

TEST(SampleLeavingTest, TheWindowAndLinksFromOutsideAskToo)
{
    SampleClient client;
    client.open(u"Quenby Freight/Warehouse/Stock Orders"_s);
    const auto closeWindow = [&] { client.harness.stage().pressButton(platform::Stage::Button::close); };
    const auto followLink = [&] { client.invoke(u"quorvanemobile://viewsheet=/Tamsin+Energy/Outages"); };
    client.harness.tap(client.view(u"Remark"_s));
    client.harness.type(u"Ring twice"_s);
    // The turn comes while the remark is still unsaved, so the text has to survive it before any
    // way out is tried.
    client.harness.rotate();
    client.settle();
    // Two lambdas never share a type, so the first entry is spelled out as a std::function and
    // gives the list its element type.
    for (const std::function<void()>& way : {std::function<void()>(closeWindow), {followLink}}) {
        way();
        client.settle();
        EXPECT_TRUE(client.harness.find(kQuestion));
        client.harness.tapText(u"No"_s);
        client.settle();
        // It isn't enough that the sheet stays; the typed text must still be in it.
        EXPECT_TRUE(client.harness.find(u"Ring twice"_s));
    }
    client.harness.tap(client.view(u"Save"_s));
    closeWindow();
    client.settle();
    // Saving leaves nothing to ask about, so this closing goes through. A count of one also means
    // that the refused closing above didn't count as an exit.
    EXPECT_EQ(client.exits.count, 1);
    EXPECT_EQ(client.server.query(u"SELECT Remark FROM dispatch"_s)[0][0].toString(), u"Ring twice");
}

// The tabs of a desktop, and its window.
class TabLeavingTest : public testing::TestWithParam<host::Host::Kind>
{
protected:
    TabLeavingTest() : studio({.kind = GetParam()}) {}

    void openPreview(const QString& path)
    {
        // The path is part of the id, so previews of different paths get tabs of their own.
        const QString id = u"__PREVIEW_VIEWSHEET__"_s + path;
        studio.run(studio.opening(
            id, {list("L", script::values(u"A B C"_s)).setDesigned({{"submitOnChange", false}})}, path));
    }

    host::Studio studio;
};
INSTANTIATE_TEST_SUITE_P(, TabLeavingTest,
                         testing::Values(host::Host::Kind::viewer, host::Host::Kind::designer));

TEST_P(TabLeavingTest, ATickThatWaitsIsAskedAboutByTheTabAndByTheWindow)
{
    openPreview(u"First"_s);
    openPreview(u"Second"_s);
    // Only the second preview, which was opened last, gets a tick; the first has nothing to lose.
    studio.click(u"B"_s);
    const auto closeTab = [&] { studio.key('W', {.ctrl = true}); };
    const auto closeWindow = [&] {
        // True is expected whether the window then stays for the question or goes.
        EXPECT_TRUE(studio.harness.stage().pressButton(platform::Stage::Button::close));
        studio.rest();
    };
    for (const std::function<void()>& close : {std::function<void()>(closeTab), {closeWindow}}) {
        close();
        EXPECT_TRUE(studio.shows(kQuestion));
        studio.key('N');
        EXPECT_EQ(studio.tabTitles().size(), 2);
    }
    // A tab that is closed later doesn't take the others along.
    closeTab();
    studio.key('Y');
    EXPECT_EQ(studio.tabTitles().size(), 1);
    // Had the refused closing of the window still been pending, the "Y" meant for the tab could
    // have closed the window too and left a command here.
    EXPECT_THAT(studio.pageCommands, testing::IsEmpty());
    openPreview(u"Third"_s);
    // Neither "First" nor "Third" has a tick, so the window closes both without a question and
    // sends its single "ok".
    closeWindow();
    EXPECT_THAT(studio.tabTitles(), testing::IsEmpty());
    EXPECT_THAT(studio.pageCommands, testing::ElementsAre(u"ok"_s));
}

TEST(ViewerLeavingTest, AFormIsLeftWhateverTheServerSays)
{
    host::Studio studio({.kind = host::Host::Kind::viewer});
    // Here the sheet counts as open while there is a tab title at all, so no other tab may be
    // around.
    leaveWhateverIsSaid(studio, {.open =
                                     [&] {
                                         studio.openViewsheet({infoAt("Table", "Form", {10, 10, 200, 100})});
                                     },
                                 .leave = [&] { studio.key('W', {.ctrl = true}); },
                                 .isOpen = [&] { return !studio.tabTitles().isEmpty(); },
                                 .press =
                                     [&](const QString& answer) {
                                         // The pop-up gets time to appear before its button is
                                         // clicked.
                                         studio.step(500);
                                         studio.click(answer);
                                     }});
}

}  // namespace
}  // namespace mobile
