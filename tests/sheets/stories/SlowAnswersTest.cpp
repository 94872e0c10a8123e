/*
 * Lets an author go on working while the answers of the server are held back, cut off or dropped,
 * and checks that each edit still takes effect once and in the right place. The usual course is to
 * prepare a sheet, call holdAnswers, make several gestures on a screen that is out of date, and
 * call calmDown before reading the views. Where it matters how often something was sent, the tests
 * count event names in the list that the fixture fills from the server's callback. That list runs
 * on through a whole test, so it is cleared right before the gesture that is to be counted.
 */
#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "tests/sheets/stories/Author.h"
#include "tests/support/RunUntil.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using testing::ElementsAre;
using testing::IsEmpty;
namespace key = platform::key;

// An author who works on while the answers of the server are late.
struct SlowAnswers : testing::Test
{
    void SetUp() override
    {
        // The callback runs for what the server hears, so an event that is sent twice and arrives
        // twice is in the list twice.
        server.heard = [this](const sample::Event& event) { heard << event.name(); };
    }

    void newViewsheet()
    {
        author.click(u"New Viewsheet"_s);
        author.choose(u"Data"_s, u"Samples/orders"_s);
        author.click(u"OK"_s);
    }
    void openProperties(const QString& object)
    {
        author.chooseAt(author.middleOf(object), u"Properties..."_s);
    }
    // Letting the answers go is not enough: the author has to rest afterwards, so that the views
    // have taken them in before a test reads them.
    void calmDown()
    {
        server.calmDown();
        author.rest();
    }

    // Declared before the server, whose callback writes to it, so that it is destroyed after the
    // server.
    QStringList heard;
    Sample server;
    Author author{server};
};

TEST_F(SlowAnswers, DroppedColumnsStandWhereTheyWereDropped)
{
    newViewsheet();
    author.drag(author.onRow(u"Table"_s), author.inCell(1, 2));
    author.unfold({u"orders"_s});
    // Looks up the view and its info anew at each call, since the answers in between may have
    // changed the columns.
    const auto names = [&] {
        std::vector<Text> names;
        const auto* info = author.view(u"Table1"_s).infoAs<TableVSAssemblyInfo>();
        for (const Ref<DataRef>& column : *info->getColumnSelection()->getAttributes())
            names.push_back(column->getName());
        return names;
    };
    // The place decides the order: x = 2 drops in front of the first column and x = -3 behind the
    // last one, as the expected names at the end show.
    const auto drop = [&](std::initializer_list<QString> columns, double x) {
        for (const QString& column : columns)
            author.drag(author.onRow(column), author.within(u"Table1"_s, x, 60));
    };
    server.holdAnswers();
    // All three are dropped before the table has shown any of them, and still have to end up in
    // the order of the drops.
    drop({u"Article"_s, u"Quantity"_s, u"Price"_s}, 30);
    calmDown();
    ASSERT_THAT(names(), ElementsAre(u"Article", u"Quantity", u"Price"));

    server.holdAnswers();
    drop({u"Supplier"_s}, 2);
    // Now the first width belongs to the new column, so no edge is pulled.
    const auto& table = dynamic_cast<const BaseTable&>(author.view(u"Table1"_s));
    // The edge is taken from the columns as the screen still shows them, without Supplier,
    // although the drop of Supplier is already on its way.
    const platform::Point edge = table.localToStage({table.columns().x(1), 60});
    author.drag(edge, edge + platform::Point{-30, 0});
    // The first column on the screen is still this one.
    author.doubleClick(author.middleOf(u"Article"_s));
    author.write(u"Goods"_s);
    author.key(key::enter);
    drop({u"Due"_s, u"Urgent"_s}, -3);
    author.harness.save(u"slow-1-columns"_s);
    calmDown();
    author.harness.save(u"slow-2-columns"_s);
    // The list was not cleared in this test, so the pull at the edge must not have sent this event
    // at any time.
    EXPECT_FALSE(heard.contains(u"EditPropertyOverEvent"_s));
    // Supplier went to the front, Goods is the renamed Article although that was no longer the
    // first column for the server, and Due and Urgent came last.
    EXPECT_THAT(names(), ElementsAre(u"Supplier", u"Goods", u"Quantity", u"Price", u"Due", u"Urgent"));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(SlowAnswers, AColumnIsAsWideAsItWasPulledBehindItsNewName)
{
    newViewsheet();
    author.drag(author.onRow(u"Table"_s), author.inCell(1, 2));
    author.unfold({u"orders"_s});
    for (const QString& column : {u"Article"_s, u"Price"_s})
        author.drag(author.onRow(column), author.within(u"Table1"_s, -3, 60));
    server.holdAnswers();
    author.doubleClick(author.middleOf(u"Article"_s));
    author.write(u"Goods"_s);
    author.key(key::enter);
    const auto& table = dynamic_cast<const BaseTable&>(author.view(u"Table1"_s));
    // Has to be read before the pull, which may move the edge at once. The edge is pulled 30 to
    // the left, so the first column should end 30 earlier than now.
    const double width = table.columns().x(1) - 30;
    const platform::Point edge = table.localToStage({table.columns().x(1), 60});
    // The new name of this column is still unanswered when its width is changed, so the width has
    // to find the column under either name.
    author.drag(edge, edge + platform::Point{-30, 0});
    calmDown();
    EXPECT_EQ(table.columns().x(1), width);
}

TEST_F(SlowAnswers, ATableThatIsDraggedStaysInTheHandWhenItsRowsCome)
{
    newViewsheet();
    author.drag(author.onRow(u"Table"_s), author.inCell(1, 2));
    author.click(author.within(u"Table1"_s, 20, 3));
    VSObject& table = author.view(u"Table1"_s);
    server.holdAnswers();
    // Moves the selected table by one column. The answer to this is what arrives later, in the
    // middle of the drag.
    author.key(key::right);
    const platform::Point from = table.getResizeBox()->localToStage({-5, -5});
    // The pointer is moved by hand here, because the answers must come between press and release,
    // which a whole drag in one call leaves no room for.
    platform::Pointer& pointer = author.harness.stage().pointer();
    pointer.moveTo(from, platform::Pointer::Source::mouse);
    pointer.press(from, platform::Pointer::Source::mouse);
    pointer.moveTo(from + platform::Point{70, 0}, platform::Pointer::Source::mouse);
    calmDown();
    pointer.moveTo(from + platform::Point{140, 0}, platform::Pointer::Source::mouse);
    pointer.release(from + platform::Point{140, 0}, platform::Pointer::Source::mouse);
    author.rest();
    // The table was dropped in column 1, the arrow key took it to 2, and the 140 pixels of the
    // drag are two columns of 70, which makes 4. The row stays 2.
    EXPECT_EQ(table.getGridPosition(), Position(4, 2));
}

TEST_F(SlowAnswers, ADialogSendsOnceAndClosesWithItsAnswer)
{
    struct Dialog
    {
        QString event;
        std::function<void()> open;
    };
    // The order matters: the worksheet that is made for the join is also the one that is saved by
    // the next dialog.
    const Dialog dialogs[] = {
        {u"AddFolderEvent"_s,
         [&] {
             author.chooseAt(author.onRow(u"Global Worksheet"_s), u"New Folder"_s);
             author.write(u"Plans"_s);
         }},
        {u"EditInnerJoinOverEvent"_s,
         [&] {
             author.click(u"New Worksheet"_s);
             author.unfold({u"Data Source"_s, u"Samples"_s});
             author.drag(author.onRow(u"orders"_s), author.inCell(0, 1));
             author.drag(author.onRow(u"budgets"_s), author.inCell(8, 1));
             author.click(author.worksheet().getTable(u"orders")->localToStage({60, 11}));
             author.click(author.worksheet().getTable(u"budgets")->localToStage({60, 11}), {.ctrl = true});
             author.choose(u"Join Table"_s, u"Inner Join"_s);
         }},
        {u"SaveWorksheetEvent"_s, [&] { author.click(u"Save"_s); }},
        {u"EditPropertyOverEvent"_s,
         [&] {
             newViewsheet();
             author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
             openProperties(u"Text1"_s);
             author.write(u"Title"_s);
         }},
    };
    for (const Dialog& dialog : dialogs) {
        SCOPED_TRACE(qPrintable(dialog.event));
        dialog.open();
        // Cleared after the dialog has been opened, so that only what is sent by confirming it
        // counts.
        heard.clear();
        server.holdAnswers();
        // Three attempts to confirm while the first is still unanswered. Only one may reach the
        // server.
        author.key(key::enter);
        author.key(key::enter);
        author.click(u"OK"_s);
        EXPECT_EQ(heard.count(dialog.event), 1);
        // The Cancel button stands for the dialog: it has to stay until the answer is there.
        EXPECT_TRUE(author.shows(u"Cancel"_s));
        author.harness.save(u"slow-waiting-"_s + dialog.event);
        calmDown();
        // Counted again, since the further attempts must not have been kept and sent once the
        // answer came.
        EXPECT_EQ(heard.count(dialog.event), 1);
        EXPECT_FALSE(author.shows(u"Cancel"_s));
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(SlowAnswers, ADoubleClickOnOKMakesOneColumn)
{
    author.click(u"New Worksheet"_s);
    author.unfold({u"Data Source"_s, u"Samples"_s});
    author.drag(author.onRow(u"orders"_s), author.inCell(0, 1));
    // The second click falls on OK while the first one is still waiting for its answer. The list
    // is cleared here, so the count belongs to this dialog alone.
    const auto confirm = [&](const QString& event) {
        heard.clear();
        server.holdAnswers();
        author.doubleClick(author.middleOf(u"OK"_s));
        calmDown();
        EXPECT_EQ(heard.count(event), 1) << qPrintable(event);
    };
    WSDataTable& table = *author.worksheet().getTable(u"orders");
    author.click(table.localToStage({60, 11}));
    author.press(table, u"Create Expression");
    author.write(u"Total"_s);
    confirm(u"NewExpressionEvent"_s);
    // The formula editor comes only after the column has been named, so the test asks repeatedly,
    // resting each time, until it shows.
    const auto isOpen = [&] {
        author.rest();
        return author.shows(u"Formula Editor"_s);
    };
    ASSERT_TRUE(test::runUntil(isOpen));
    author.step(600);
    // The field for the formula is found by its distance from OK, 60 to the left and 120 above,
    // and the click puts the focus there for the text.
    author.click(author.middleOf(u"OK"_s) + platform::Point{-60, -120});
    author.write(u"Quantity * Price"_s);
    confirm(u"EditExpressionOverEvent"_s);
    EXPECT_FALSE(author.shows(u"Cancel"_s));

    author.chooseAt(table.getHeaders()[2]->localToStage({20, 10}), u"New Range Column..."_s);
    author.write(u"Size"_s);
    confirm(u"NewValueRangeEvent"_s);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(SlowAnswers, WhatGotNoAnswerIsMadeOnce)
{
    newViewsheet();
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    openProperties(u"Text1"_s);
    author.write(u"Title"_s);
    server.cutNext();
    author.key(key::enter);
    author.rest();
    EXPECT_FALSE(author.shows(u"Cancel"_s));
    ASSERT_TRUE(author.pane().getObject(u"Title"));

    // An undo that is made twice would take back not just the new name but also the drop of the
    // text, and the object would be gone.
    server.cutNext();
    author.key('Z', {.ctrl = true});
    author.rest();
    // The object is still there: only the name was taken back.
    EXPECT_TRUE(author.pane().getObject(u"Text1"));
    EXPECT_THAT(server.errors, IsEmpty());
}

// It leaves no undo point, by which the next edit is looked for.
TEST_F(SlowAnswers, AnEditIsMadeOnceBehindADialogThatChangedNothing)
{
    newViewsheet();
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    openProperties(u"Text1"_s);
    author.click(u"OK"_s);
    author.click(u"Text1"_s);
    server.dropNext();
    heard.clear();
    author.key('B', {.ctrl = true});
    author.rest();
    // No alert is open, so the lost request was dealt with without asking the user.
    EXPECT_FALSE(author.shows(u"OK"_s));
    EXPECT_EQ(heard.count(u"ChangeFormatEvent"_s), 1);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(SlowAnswers, AnEditIsMadeOnceBehindADialogOfATableThatChangedNothing)
{
    author.click(u"New Worksheet"_s);
    author.unfold({u"Data Source"_s, u"Samples"_s});
    author.drag(author.onRow(u"budgets"_s), author.inCell(0, 1));
    const WSDataTable& table = *author.worksheet().getTable(u"budgets");
    author.chooseAt(table.localToStage({60, 11}), u"Properties..."_s);
    author.click(u"OK"_s);
    server.dropNext();
    author.chooseAt(table.localToStage({20, 40}), u"Hide Column"_s);
    EXPECT_FALSE(author.shows(u"OK"_s));
    // Nothing earlier in the test hides a column, so the list needs no clearing before this count.
    EXPECT_EQ(heard.count(u"SetColumnVisibleEvent"_s), 1);
    EXPECT_THAT(server.errors, IsEmpty());
}

// A preview is another sheet, whose requests don't wait for the changes of the first one.
TEST_F(SlowAnswers, APreviewShowsWhatWasDoneJustBefore)
{
    newViewsheet();
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    author.click(u"Preview"_s);
    // The first tab is the sheet itself, the second one its preview, which is open already when
    // the changes are made.
    author.click(author.tabTitles()[0]);
    server.holdAnswers();
    author.doubleClick(author.middleOf(u"Text1"_s));
    author.write(u"Title"_s);
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 3));
    // Goes to the preview while the new name and the second text are both unanswered. The preview
    // must show the two of them nevertheless.
    author.click(author.tabTitles()[1]);
    calmDown();
    EXPECT_TRUE(author.shows(u"Title"_s) && author.pane().getObject(u"Text2"));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(SlowAnswers, APreviewedTableHasWhatWasTypedJustBefore)
{
    author.click(u"New Worksheet"_s);
    author.click(u"New Object"_s);
    author.click(u"Embedded\nTable"_s);
    author.drag(author.inCell(1, 2), author.inCell(3, 6));
    // Each way of opening the preview types its own words, so that cells left over from the first
    // round can't satisfy the check in the second.
    const std::pair<QString, std::function<void()>> ways[] = {
        {u"first"_s, [&] { author.click(u"Preview"_s); }},
        {u"second"_s, [&] { author.click(u"Preview Data"_s); }}};
    for (const auto& [text, preview] : ways) {
        server.holdAnswers();
        author.click(author.inCell(1, 4));
        // Enter confirms a cell and goes on to the one below, so the first round leaves "first
        // row" in row 0 and "first end" in row 1.
        for (const QString& end : {u" row"_s, u" end"_s}) {
            author.write(text + end);
            author.key(key::enter);
        }
        author.click(author.worksheet().getTable(u"Data")->localToStage({60, 11}));
        preview();
        calmDown();
        EXPECT_TRUE(author.worksheet().isPreviewPane());
        for (const auto& [row, end] : {std::pair(0, u" row"_s), {1, u" end"_s}})
            EXPECT_EQ(author.worksheet().getTable(u"Data")->getModel()->getValueAt(row, 0), Text(text + end));
        // There it stays where it is.
        author.click(author.worksheet().getTable(u"Data")->localToStage({60, 11}));
        author.key(key::right);
        // Back to the tab of the worksheet, where the next round types again.
        author.click(u"Untitled-1*"_s);
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(SlowAnswers, TheEndOfASessionIsToldOnce)
{
    newViewsheet();
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    author.click(u"Text1"_s);
    server.endSessions();
    heard.clear();
    author.key('B', {.ctrl = true});
    author.rest();
    author.answerAlert(u"OK"_s);
    author.rest();
    // After the first alert has been answered no second one may follow, and the list below shows
    // that the edit wasn't sent again either.
    EXPECT_FALSE(author.shows(u"OK"_s));
    EXPECT_THAT(heard, ElementsAre(u"ChangeFormatEvent"));
}

TEST_F(SlowAnswers, ADialogCanBeTriedAgainAndIsClosedByNoOthersAnswer)
{
    newViewsheet();
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 3));
    openProperties(u"Text1"_s);
    author.write(u"Title"_s);
    // Enough losses for the request to be given up, whereupon the user is asked. Answering No
    // leaves the dialog open, so that OK can be clicked again.
    server.dropNext(4);
    author.key(key::enter);
    author.answerAlert(u"No"_s);
    server.holdAnswers();
    author.click(u"OK"_s);
    // The dialog is closed by hand while its second attempt is still under way, so that answer
    // arrives when another dialog is open.
    author.click(u"Cancel"_s);

    openProperties(u"Text2"_s);
    author.write(u"Remark"_s);
    calmDown();
    EXPECT_TRUE(author.pane().getObject(u"Title"));
    // The late answer belongs to the first dialog. The second must still be open with its text,
    // and the first change must have been made although its dialog was cancelled.
    ASSERT_TRUE(author.shows(u"Remark"_s));
    author.click(u"OK"_s);
    EXPECT_TRUE(author.pane().getObject(u"Remark"));
    EXPECT_THAT(server.errors, IsEmpty());
}

}  // namespace
}  // namespace host
