/*
 * Drives an embedded table inside a scripted worksheet with pointer, keys and menus, and compares
 * the events that reach the scripted server with expected texts. Events can be held, answered,
 * lost or released, so a test decides what comes first: the user's next step, the answer or the
 * rows. Rows arrive apart from the answers, through ws.fill or through setData on the table. In
 * the expected texts an edit counts rows from 1 and columns from 0, so x=0 y=1 is the first cell,
 * while insertions and removals count from 0.
 */
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/data/ExpressionRef.h"
#include "fl/gui/vs/LoadingButton.h"
#include "fl/gui/ws/table/DataCells.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSEmbeddedTable.h"
#include "fl/widget/text/HistoryPopupList.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Keyboard.h"
#include "tests/sheets/boxes/Composer.h"
#include "tests/sheets/support/DialogRecorder.h"

using namespace Qt::StringLiterals;

namespace fl {
namespace {

using platform::Point;
using testing::ElementsAre;
using testing::IsEmpty;
namespace key = platform::key;

// The table is made through ws, so ws has to be declared before it; the constructor body fills E
// once both exist. cell() counts from the top of the view, not of the data. Columns are 70 wide,
// rows 18 high, and the cells begin two row heights down, so cell(2, 1) is (120, 81). With the
// view scrolled to 40, cell(3, 0) lies in row 43.
class EmbeddedTableTest : public testing::Test
{
protected:
    EmbeddedTableTest() { ws.fill(u"E"); }

    // The place of a cell among the four rows in sight.
    Point cell(int row, int col) const { return table.localToStage({70.0 * col + 50, 18.0 * (row + 2) + 9}); }
    // Types into whatever has the keys, then presses the key that ends the edit. An empty text
    // merely moves the editor on and sends no edit.
    void type(const char* text, int end)
    {
        ws.harness.type(QString::fromUtf8(text));
        ws.key(end);
    }

    // Rows whose first cells hold their numbers.
    void load(int start, int rows)
    {
        // The first cell holds the row's number in the whole table, not in the block: load(100,
        // 50) gives the texts 100 to 149. That way a row can be told by its text wherever it is
        // shown.
        const auto block = make<XEmbeddedTable>();
        block->setDimension(rows, 3);
        for (int row = 0; row < rows; ++row)
            block->setObject(row, 0, textOf(start + row));
        table.setData(block, start, rows, false, AssetConstants::DESIGN_MODE);
    }

    // Chooses that in row 121, which is on its way again by then.
    void removeLateRow()
    {
        load(0, 100);
        // The block brought 100 rows, but the count says 150, so rows 100 to 149 are known to
        // exist and are still to come.
        table.setCount(150);
        table.refresh();
        ws.settle();
        table.scrollBar().userMove(120);
        load(100, 50);
        ws.rest();
        // With the view at 120, its second row is row 121.
        ws.rightClick(cell(1, 0));
        // From here on requests for rows stay unanswered, and the second block comes when a test
        // calls load(100, 50). Loading the first block again puts row 121 back among those still
        // to come, while its menu is open.
        ws.ScriptedServer::hold(u"LoadTableDataEvent"_s);
        load(0, 100);
        table.setCount(150);
        ws.rest();
        ws.click(u"Remove Row"_s);
    }

    // The verdict in an answer. These tests use level 0 where a change stands, and 4 or 5 with a
    // text for the alert where it is refused.
    static sample::Element message(int level, const char* text = "")
    {
        return sample::baseCommand("Message", {{"message", text}, {"level", level}});
    }

    Composer ws;
    WSEmbeddedTable& table = ws.add<WSEmbeddedTable>(
        ScriptedWorksheet::tableInfo<EmbeddedTableAssemblyInfo>(u"E", {1, 1}, 3, u"x.EmbeddedTableAssembly"));
};

TEST_F(EmbeddedTableTest, EnterAndTabGoOnPastExpressionsAndAroundTheEnd)
{
    // A column with an expression takes no typing, so "never" sends nothing.
    table.getColumnInfo()[1]->setColumnRef(make<ColumnRef>(make<ExpressionRef>()));
    ws.click(cell(0, 1));
    type("never", key::enter);
    ws.click(cell(2, 0));
    ws.harness.save(u"embedded-editing"_s);
    // From column 0, Tab passes over column 1 to x=2, and the next Tab wraps to x=0 in row 4.
    // Enter there is at the bottom, so it goes on at the top of the next column that can be
    // edited, x=2 y=1. The empty entry moves down once more, and "d" lands in x=2 y=2.
    type("a", key::tab);
    type("b", key::tab);
    type("c", key::enter);
    type("", key::enter);
    type("d", key::enter);
    EXPECT_THAT(
        ws.taken(),
        ElementsAre("EditTableDataOver tname=E data=a x=0 y=3", "EditTableDataOver tname=E data=b x=2 y=3",
                    "EditTableDataOver tname=E data=c x=0 y=4", "EditTableDataOver tname=E data=d x=2 y=2"));
    EXPECT_TRUE(ws.shows(u"c"_s));
}

TEST_F(EmbeddedTableTest, ANumberMayBeTypedWithACommaAndInEveryScript)
{
    // Column 0 alone becomes a number column: there 12,5 goes out as 12.5, while column 1 keeps
    // the comma as plain text. The empty entry in column 2 sends nothing and wraps to the second
    // row, where Arabic-Indic digits with their own decimal separator give 12.5 again.
    table.getColumnInfo()[0]->getColumnRef()->setDataType(u"double");
    ws.click(cell(0, 0));
    type("12,5", key::tab);
    type("12,5", key::tab);
    type("", key::tab);
    type("\u0661\u0662\u066B\u0665", key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=12.5 x=0 y=1",
                                        "EditTableDataOver tname=E data=12,5 x=1 y=1",
                                        "EditTableDataOver tname=E data=12.5 x=0 y=2"));
}

TEST_F(EmbeddedTableTest, ANumberThatCanBeReadAsTwoIsRefused)
{
    // German groups thousands with a point, so 10.000 may mean ten thousand or ten.
    QLocale::setDefault(QLocale(u"de-DE"_s));
    table.getColumnInfo()[0]->getColumnRef()->setDataType(u"double");
    ws.click(cell(0, 0));
    type("10.000", key::enter);
    // The default locale belongs to the whole process. It is put back before the checks, or later
    // tests would read numbers the German way.
    QLocale::setDefault(QLocale::c());
    EXPECT_TRUE(ws.shows(u"Input data is not valid"_s));
    EXPECT_THAT(ws.taken(), IsEmpty());
}

TEST_F(EmbeddedTableTest, TabGoesOnFromTheLastColumnThatTheBoxHasRoomFor)
{
    // There are four columns now, but Tab from x=2 wraps to x=0 of the next row instead of going
    // on to x=3.
    ws.fill(u"E", 4);
    ws.click(cell(0, 2));
    type("a", key::tab);
    type("b", key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=a x=2 y=1",
                                        "EditTableDataOver tname=E data=b x=0 y=2"));
}

TEST_F(EmbeddedTableTest, KeysOfTheEditorAreNotThoseOfTheBoxAndEscapeSendsNothing)
{
    ws.click(cell(0, 0));
    // The editor has the keys, so Delete must not remove a row and the arrows must not move a
    // selection of the box; either could send an event or leave the cell.
    for (const int code : {key::left, key::right, key::up, key::del})
        ws.key(code);
    type("x", key::escape);
    // A click elsewhere ends an open edit and sends it. After Escape there is none left, and the
    // old text is back.
    ws.click(ws.shifted(cell(0, 0), 6, 0));
    EXPECT_THAT(ws.taken(), IsEmpty());
    EXPECT_TRUE(ws.shows(u"0.0"_s));
}

TEST_F(EmbeddedTableTest, WhatIsTypedGoesOnAfterAMessage)
{
    // The alert takes the keys in the middle of a word. Once it is closed, "3" has to follow "12"
    // in the same editor, without a new click, to give 123.
    const auto typeAround = [&] {
        ws.harness.type(u"12"_s);
        AlertManager::alert(u"Busy");
        ws.step(600);
        ws.click(u"OK"_s);
        type("3", key::enter);
    };
    ws.click(cell(0, 0));
    typeAround();
    // Taking the events also empties the record, so the next check lists just what was sent after
    // this one.
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=123 x=0 y=1"));
    ws.doubleClick(table.getHeaders()[1]->localToStage({12, 9}));
    typeAround();
    EXPECT_THAT(ws.taken(), ElementsAre("RenameColumn tname=E alias=123 IsPreviewTable=false"));
}

TEST_F(EmbeddedTableTest, AnEditStaysWithItsRowWhileTheTableScrolls)
{
    ws.fill(u"E", 3, 60);
    table.scrollBar().userMove(40);
    // The view shows rows 40 to 43, so this is row 43, sent as y=44. Enter moves the editor to row
    // 44, which is out of sight, and the view follows by one row to 41.
    ws.click(cell(3, 0));
    type("a", key::enter);
    EXPECT_EQ(table.current(), 41);
    ws.harness.type(u"b"_s);
    // The answer to the first edit comes.
    ws.fill(u"E", 3, 60);
    ws.harness.type(u"c"_s);
    // "b" was typed before the rows came and "c" after. Scrolling away must still send both as one
    // edit for y=45, the row where the typing began.
    ws.harness.wheel(cell(0, 0).x, cell(0, 0).y, -3);
    ws.rest();
    EXPECT_GT(table.current(), 41);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=a x=0 y=44",
                                        "EditTableDataOver tname=E data=bc x=0 y=45"));

    table.scrollBar().userMove(10);
    ws.mobile::ScriptedServer::hold(u"InsertDataEvent"_s);
    // The fourth row in sight from 10 is row 13. Appending sends that row with insert=false, where
    // inserting sends insert=true.
    ws.choose(cell(3, 1), u"Append Row"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("InsertData name=E type=row index=13 insert=false"));
    // The rows that come with the answer leave those in sight where they are.
    ws.fill(u"E", 3, 61);
    EXPECT_EQ(table.current(), 10);
    ws.release();
}

// On a slow line, the rows come long after the answer that tells of them.
TEST_F(EmbeddedTableTest, ALongTableStaysWhereItIsUntilItsRowsHaveCome)
{
    // Both changes are answered with InitTableData and no rows, so the place in the table has to
    // be remembered until the fill that comes later.
    const std::pair<QString, std::function<void()>> changes[] = {
        {u"DeleteDataEvent"_s, [&] { ws.choose(cell(3, 1), u"Remove Row"_s); }},
        {u"EditTableDataOverEvent"_s,
         [&] {
             ws.click(cell(1, 0));
             ws.harness.type(u"a"_s);
             ws.click(ws.shifted(cell(0, 0), 6, 20));
         }},
    };
    ws.fill(u"E", 3, 60);
    for (const auto& [event, change] : changes) {
        SCOPED_TRACE(event.toStdString());
        ws.answer(event,
                  {message(0), sample::baseCommand("InitTableData", {{"__ID__", "ws1"}, {"name", "E"}})});
        table.scrollBar().userMove(10);
        change();
        ws.rest();
        ws.fill(u"E", 3, 60);
        EXPECT_EQ(table.current(), 10);
    }

    // The second change has no answer yet when the rows of the first come.
    table.scrollBar().userMove(10);
    ws.mobile::ScriptedServer::hold(u"DeleteDataEvent"_s);
    ws.choose(cell(3, 1), u"Remove Row"_s);
    // The number of the first removal's held request. Releasing that one alone leaves the second
    // removal unanswered.
    const int first = ws.server.count() - 1;
    ws.choose(cell(2, 1), u"Remove Row"_s);
    ws.server.release(first);
    ws.rest();
    // Rows come twice while the second removal is still held. The first arrival must not use up
    // the remembered place, or the second would show the table from its top.
    for (int answer = 0; answer < 2; ++answer) {
        ws.fill(u"E", 3, 60);
        ws.rest();
        EXPECT_EQ(table.current(), 10) << answer;
    }
    ws.release();
}

// A second answer would begin at the first row.
TEST_F(EmbeddedTableTest, AClickAsksAgainOnlyForRowsThatAreLost)
{
    ws.answer(u"DeleteDataEvent"_s,
              {message(0), sample::baseCommand("InitTableData", {{"__ID__", "ws1"}, {"name", "E"}})});
    ws.mobile::ScriptedServer::hold(u"LoadTableDataEvent"_s);
    ws.choose(cell(3, 1), u"Remove Row"_s);
    ws.rest();
    // The rows have been asked for and the request is still held, so this click must not ask a
    // second time.
    ws.click(cell(1, 0));
    EXPECT_THAT(ws.taken(),
                ElementsAre("DeleteData name=E type=row index=3", testing::StartsWith("LoadTableData ")));

    // The answer holds none.
    ws.release();
    ws.rest();
    // The request has been answered without rows, so nothing is on its way any more and the click
    // has to ask anew. Otherwise the table would stay without its rows.
    ws.click(cell(1, 0));
    EXPECT_THAT(ws.taken(), testing::Contains(testing::StartsWith("LoadTableData ")));
}

TEST_F(EmbeddedTableTest, NothingTypedIsLostOrOvertaken)
{
    // Clicks and types through the harness with a short step of 20, so that the next edit begins
    // before the one before has gone out.
    const auto typeInto = [&](Point at, const QString& text) {
        ws.harness.click(at.x, at.y);
        ws.harness.step(20);
        ws.harness.type(text);
    };
    // Two edits come within the delay, and a third is still being typed.
    typeInto(cell(0, 0), u"a"_s);
    typeInto(cell(1, 1), u"b"_s);
    typeInto(cell(2, 2), u"c"_s);
    // The menu ends the third edit as well. The removal has to go last: sent earlier, it would
    // move the rows up, and y=2 and y=3 would mean other rows.
    ws.choose(cell(0, 1), u"Remove Row"_s);
    EXPECT_THAT(
        ws.taken(),
        ElementsAre("EditTableDataOver tname=E data=a x=0 y=1", "EditTableDataOver tname=E data=b x=1 y=2",
                    "EditTableDataOver tname=E data=c x=2 y=3", "DeleteData name=E type=row index=0"));
    EXPECT_TRUE(ws.worksheet().isChanged());

    typeInto(cell(3, 0), u"d"_s);
    ws.choose(table.getHeaders()[0]->localToStage({10, 9}), u"Insert Column"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=d x=0 y=4",
                                        "InsertData name=E type=column index=0 insert=true"));

    typeInto(cell(3, 1), u"e"_s);
    // Taking the table off the sheet while "e" is in the editor must send the edit first.
    ws.worksheet().removeObject(u"E", false);
    ws.settle();
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=e x=1 y=4"));
}

TEST_F(EmbeddedTableTest, AMenuIsForItsRowWhereverThatIsByThen)
{
    // The first row goes while the menu of the second is open, and while what was chosen there waits.
    ws.rightClick(cell(1, 0));
    // The row whose menu is open moves from index 1 to 0, and the removal chosen there has to name
    // index 0.
    ws.fill(u"E", 3, 3, {0, 1});
    ws.click(u"Remove Row"_s);
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteData name=E type=row index=0"));
    ws.fill(u"E", 3, 3);

    ws.mobile::ScriptedServer::hold(u"DeleteDataEvent"_s);
    ws.choose(cell(0, 0), u"Remove Row"_s);
    ws.choose(cell(1, 0), u"Remove Row"_s);
    // The second removal isn't sent while the first has no answer, since its index depends on what
    // becomes of the first. When it goes, its row has moved from 1 to 0.
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteData name=E type=row index=0"));
    ws.fill(u"E", 3, 2, {0, 2});
    ws.release();
    ws.rest();
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteData name=E type=row index=0"));
}

// On a slow line, changes wait for others that turn out otherwise.
TEST_F(EmbeddedTableTest, ARowIsChangedWhereItWasClickedWhateverBecomesOfTheChangesBefore)
{
    ws.answer(u"InsertDataEvent"_s, {message(5, "No room")});
    ws.mobile::ScriptedServer::hold(u"InsertDataEvent"_s);
    ws.choose(cell(2, 0), u"Insert Row"_s);
    // These rows are chosen while the insertion is unanswered. It is refused, so it shifts
    // nothing: row 1 goes as 1, row 0 as 0, and row 2 as 0, because two rows above it have gone by
    // then. Had the insertion counted, the last index would be 1.
    for (const int row : {1, 0, 2})
        ws.choose(cell(row, 0), u"Remove Row"_s);
    ws.release();
    ws.rest();
    EXPECT_THAT(
        ws.taken(),
        ElementsAre("InsertData name=E type=row index=2 insert=true", "DeleteData name=E type=row index=1",
                    "DeleteData name=E type=row index=0", "DeleteData name=E type=row index=0"));
    ws.key(key::enter);

    // Nobody knows yet which row this will be.
    ws.fill(u"E");
    ws.mobile::ScriptedServer::hold(u"InsertDataEvent"_s);
    ws.choose(cell(0, 0), u"Insert Row"_s);
    const Point header = table.getHeaders()[0]->localToStage({35, 9});
    ws.harness.hover(header.x, header.y);
    ws.rest();
    ws.click(u"sortIcon"_s);
    // This removal is chosen behind an insertion and a sort that are both unanswered. A sort can
    // put the row anywhere, so no index can be worked out for it, and the removal is dropped
    // rather than sent for another row.
    ws.choose(cell(2, 0), u"Remove Row"_s);
    ws.release();
    ws.rest();
    EXPECT_THAT(ws.sentNames(), ElementsAre(u"InsertDataEvent", u"SortColumnEvent"));
}

TEST_F(EmbeddedTableTest, ANewRowTakesThePlaceOfOneThatIsBeingRemoved)
{
    // The row that was clicked is gone when the insertion is sent, so its neighbour gives the
    // place. Row 0 has none above, so the new row is inserted before index 0; for row 2 it is
    // appended behind row 1, hence index=1 insert=false.
    for (const int row : {0, 2}) {
        ws.mobile::ScriptedServer::hold(u"DeleteDataEvent"_s);
        ws.choose(cell(row, 0), u"Remove Row"_s);
        ws.choose(cell(row, 0), u"Insert Row"_s);
        ws.release();
        ws.rest();
        ws.fill(u"E");
    }
    EXPECT_THAT(
        ws.taken(),
        ElementsAre("DeleteData name=E type=row index=0", "InsertData name=E type=row index=0 insert=true",
                    "DeleteData name=E type=row index=2", "InsertData name=E type=row index=1 insert=false"));
}

TEST_F(EmbeddedTableTest, ACellThatIsClickedWhileItsRowsComeIsTypedInto)
{
    platform::Pointer& pointer = ws.harness.stage().pointer();
    pointer.moveTo(cell(2, 1), Composer::kMouse);
    // The rows are replaced between press and release. The two must still count as one click on
    // the cell and open its editor.
    pointer.press(cell(2, 1), Composer::kMouse);
    ScriptedWorksheet::fill(ws.worksheet(), u"E", 3, 4);
    pointer.release(cell(2, 1), Composer::kMouse);
    ws.rest();
    type("b", key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=b x=1 y=3"));
}

TEST_F(EmbeddedTableTest, NoSignLiesOverTheCellsWhileEditsAreOnTheirWay)
{
    ws.mobile::ScriptedServer::hold(u"EditTableDataOverEvent"_s);
    ws.click(cell(0, 0));
    type("a", key::enter);
    // A long wait with the edit unanswered, so that a sign that comes after a delay would have
    // shown up too.
    ws.harness.step(5000);
    EXPECT_FALSE(ws.harness.find<LoadingButton>());
    ws.release();
}

TEST_F(EmbeddedTableTest, ARowIsRemovedThoughItsRowsAreOnTheirWayAgain)
{
    removeLateRow();
    // Other events may have gone out, such as requests for rows, so the check is for the removal
    // alone. It waits until row 121 has come.
    EXPECT_THAT(ws.taken(), testing::Not(testing::Contains(testing::HasSubstr("DeleteData"))));
    load(100, 50);
    ws.rest();
    EXPECT_THAT(ws.taken(), testing::Contains("DeleteData name=E type=row index=121"));

    // An undo takes it back, and no earlier change.
    table.scrollBar().userMove(120);
    ws.rest();
    ws.rightClick(cell(2, 0));
    load(0, 100);
    table.setCount(150);
    ws.rest();
    ws.click(u"Remove Row"_s);
    ws.answer(u"UndoEvent"_s, {message(0)});
    ws.forgetSent();
    // The undo is asked for while the removal still waits for its row. It has to queue behind it,
    // so the removal goes out first and the undo second.
    ws.worksheet().fireAssetEvent(make<UndoEvent>());
    load(100, 50);
    ws.rest();
    EXPECT_THAT(ws.taken(), ElementsAre("DeleteData name=E type=row index=121", "Undo"));
}

TEST_F(EmbeddedTableTest, ARowThatIsStillToComeIsRemovedOnceNobodyTypes)
{
    removeLateRow();
    table.scrollBar().userMove(0);
    ws.click(cell(0, 0));
    ws.harness.type(u"a"_s);
    // The awaited row comes while "a" is in the editor. The removal holds back until the typing is
    // over, and the rows are gone again before that.
    load(100, 50);
    ws.rest();
    ws.harness.type(u"b"_s);
    ws.harness.key(key::tab);
    ws.rest();
    ws.harness.type(u"c"_s);
    // The answer to an edit brings the first rows alone.
    load(0, 100);
    table.setCount(150);
    ws.rest();
    ws.forgetSent();
    // Saving ends the typing and sets the order: the open edit goes first, then a request for the
    // rows still missing, with start=101 counted from 1, then the removal that needed them, and
    // the save last, so that it includes the others.
    ws.key('S', {.ctrl = true});
    load(100, 50);
    ws.rest();
    EXPECT_THAT(ws.taken(),
                ElementsAre("EditTableDataOver tname=E data=c x=1 y=1",
                            "LoadTableData name=E mode=1 start=101 num=100",
                            "DeleteData name=E type=row index=121", testing::StartsWith("SaveWorksheet")));
}

TEST_F(EmbeddedTableTest, ASaveWaitsForNoRowsThatAreLost)
{
    // The rows fail to come in two ways: the request is lost, with an alert to close, or it is
    // answered without rows. In both the waiting removal must not hold up the save for good.
    for (const bool isLost : {true, false}) {
        removeLateRow();
        if (isLost) {
            ws.lose(u"LoadTableDataEvent"_s);
            load(0, 100);
            table.setCount(150);
            ws.rest();
            ws.click(u"OK"_s);
        }
        // The answer holds no rows.
        ws.release();
        ws.key('S', {.ctrl = true});
        ws.rest();
        EXPECT_THAT(ws.taken(), testing::Contains(testing::StartsWith("SaveWorksheet"))) << isLost;
    }
}

TEST_F(EmbeddedTableTest, TheEditorGetsTheTextOfItsCellWhenThatComesLater)
{
    load(0, 100);
    table.setCount(150);
    table.refresh();
    ws.settle();
    table.scrollBar().userMove(120);
    // Row 121 has no text yet when its editor opens.
    ws.click(cell(1, 0));
    load(100, 50);
    ws.rest();
    // End puts the caret behind the text that has come meanwhile. 121x shows that the editor took
    // over the late text 121 and that "x" was added to it.
    ws.key(key::end);
    type("x", key::enter);
    EXPECT_THAT(ws.taken(), testing::Contains("EditTableDataOver tname=E data=121x x=0 y=122"));
}

TEST_F(EmbeddedTableTest, AnUndoLeavesTheRowsInSightWhereTheyAre)
{
    const auto moved = sample::baseCommand("InitTableData", {{"__ID__", "ws1"}, {"name", "E"}});
    ws.fill(u"E", 3, 60);
    for (const bool isUndo : {true, false}) {
        table.scrollBar().userMove(40);
        // Both branches need one common type, so the first is converted to Ref<AssetEvent> by
        // hand.
        const Ref<AssetEvent> event = isUndo ? Ref<AssetEvent>(make<UndoEvent>()) : make<RedoEvent>();
        ws.answer(isUndo ? u"UndoEvent"_s : u"RedoEvent"_s, {moved});
        ws.worksheet().fireAssetEvent(event);
        ws.rest();
        ws.fill(u"E", 3, 60);
        EXPECT_EQ(table.current(), 40);
    }
    // Other rows begin at the top.
    ws.fill(u"E", 3, 60);
    // No undo or redo came before this fill, which shows that the remembered place is used once
    // and then given up.
    EXPECT_EQ(table.current(), 0);
}

TEST_F(EmbeddedTableTest, WhoTypesFasterThanTheEditorMovesLosesNoKey)
{
    ws.click(cell(0, 0));
    ws.harness.type(u"a"_s);
    ws.harness.key(key::tab);
    // These letters also open the panes beside the sheet.
    for (const int code : {int('C'), int('A'), key::tab})
        ws.harness.key(code);
    ws.harness.key(key::enter);
    ws.harness.key(key::del);
    type("d", key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=a x=0 y=1",
                                        "EditTableDataOver tname=E data=ca x=1 y=1",
                                        "EditTableDataOver tname=E data=d x=2 y=2"));
}

TEST_F(EmbeddedTableTest, ASaveThatIsAnsweredLateTakesNothingFromWhoTypesOn)
{
    ws.worksheet().setEditable(true);
    ws.on(u"SaveWorksheetEvent"_s, [](const mobile::script::Sent&, sample::Answer& answer) {
        answer.setTexts({{u"lastModified"_s, u"17"_s}});
    });
    // Starts a save whose answer waits for release(), so that typing can go on around the moment
    // it arrives. Saving also ends an edit that is open at that time.
    const auto save = [&] {
        ws.ScriptedServer::hold(u"SaveWorksheetEvent"_s);
        ws.key('S', {.ctrl = true});
    };
    save();
    ws.click(cell(0, 0));
    ws.harness.type(u"no"_s);
    ws.release();
    // The answer came after "no". If it closed the editor or took the keys, these letters would be
    // lost and the edit would not read "north".
    ws.harness.type(u"rth"_s);
    save();
    ws.click(cell(1, 0));
    ws.harness.type(u"east"_s);
    // This answer comes before the next cell has an editor.
    ws.harness.key(key::tab);
    ws.release();
    ws.harness.key('A');
    save();
    QStringList typed;
    for (const mobile::script::Sent& edit : ws.sent(u"EditTableDataOverEvent"_s))
        typed << edit.text("data");
    EXPECT_THAT(typed, ElementsAre(u"north", u"east", u"a"));

    // Nobody types any more when this last answer comes, so now it may clear the selection, which
    // it left alone before.
    EXPECT_TRUE(table.isSelected());
    ws.release();
    EXPECT_FALSE(table.isSelected());

    save();
    // The name of a column has an editor of its own, and the late answer must leave that alone as
    // well.
    ws.doubleClick(table.getHeaders()[0]->localToStage({10, 9}));
    ws.harness.type(u"To"_s);
    ws.release();
    ws.harness.type(u"wn"_s);
    ws.key(key::enter);
    EXPECT_EQ(ws.last(u"RenameColumnEvent"_s).text("alias"), u"Town");
}

TEST_F(EmbeddedTableTest, ANameThatIsBeingTypedGoesAheadOfAButtonAndGivesTheKeysBack)
{
    const auto rename = [&](const QString& name) {
        ws.doubleClick(table.getHeaders()[0]->localToStage({10, 9}));
        ws.harness.type(name);
    };
    ws.worksheet().setEditable(true);
    rename(u"Town"_s);
    // The click has to send the new name before the layout event.
    ws.click(u"Layout"_s);
    EXPECT_TRUE(ws.worksheet().isChanged());
    rename(u"City"_s);
    ws.key(key::enter);
    // The shortcut reaches the worksheet only if the editor of the name has given the keys back
    // after Enter.
    ws.key('S', {.ctrl = true});
    EXPECT_THAT(ws.sentNames(), ElementsAre(u"RenameColumnEvent", u"LayoutEvent", u"RenameColumnEvent",
                                            u"SaveWorksheetEvent"));
}

TEST_F(EmbeddedTableTest, ClosingTheWindowAsksAboutWhatIsBeingTyped)
{
    DialogRecorder dialogs;
    const auto closeWindow = [&] {
        // pressButton tells whether the window stays open: true while the question is pending,
        // false once closing may go ahead.
        const bool stays = ws.harness.stage().pressButton(platform::Stage::Button::close);
        ws.rest();
        return stays;
    };
    ws.click(cell(0, 0));
    ws.harness.type(u"a"_s);
    EXPECT_TRUE(closeWindow());
    // The text in the editor is sent before the question is asked, so it counts as a change that
    // could be lost.
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=a x=0 y=1"));
    ASSERT_EQ(dialogs.said.size(), 1u);
    dialogs.answer(Answer::NO);
    ws.rest();
    EXPECT_THAT(ws.pageCommands, ElementsAre(u"ok"));
    EXPECT_FALSE(closeWindow());
}

TEST_F(EmbeddedTableTest, KeysThatComeAheadOfTheEditorGoIntoItsNextCell)
{
    ws.click(cell(0, 0));
    // These go to x=0 y=1 ("a"), then x=1 y=1, where Delete clears before "b", then past x=1 y=2
    // without an edit to x=2 y=2 ("c"). Keys that overtake the editor have to be kept in this
    // order, the ones that move it included.
    for (const int code : std::initializer_list<int>{'A', key::tab, key::del, 'B', key::enter, key::tab, 'C'})
        ws.harness.key(code);
    // These keys come within one frame, right behind an answer.
    ws.harness.key(key::enter);
    ScriptedWorksheet::fill(ws.worksheet(), u"E", 3, 4);
    platform::Keyboard::press('D', u'd', {});
    ws.harness.key(key::enter);
    ws.harness.key('E');
    ws.key(key::enter);
    EXPECT_THAT(
        ws.taken(),
        ElementsAre("EditTableDataOver tname=E data=a x=0 y=1", "EditTableDataOver tname=E data=b x=1 y=1",
                    "EditTableDataOver tname=E data=c x=2 y=2", "EditTableDataOver tname=E data=d x=2 y=3",
                    "EditTableDataOver tname=E data=e x=2 y=4"));
}

TEST_F(EmbeddedTableTest, AnEscapeThatClosesTheEarlierEntriesKeepsTheText)
{
    ws.click(cell(0, 0));
    type("north", key::enter);
    // "no" matches the earlier entry "north", so a list is open. The first Escape closes that list
    // and not the editor, and Enter still sends "no".
    type("no", key::escape);
    ws.key(key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=north x=0 y=1",
                                        "EditTableDataOver tname=E data=no x=0 y=2"));
}

TEST_F(EmbeddedTableTest, AnEarlierEntryIsTakenByAClick)
{
    ws.click(cell(0, 0));
    type("Lange", key::enter);
    ws.harness.type(u"La"_s);
    ws.settle();
    const auto* list = ws.harness.find<HistoryPopupList>();
    // The list is used through its pointer below, so the test has to stop here without one.
    ASSERT_TRUE(list);
    // "Lange" is the single earlier entry, so the middle of the list hits it.
    ws.click(list->localToStage({20, list->height() / 2}));
    ws.key(key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=Lange x=0 y=1",
                                        "EditTableDataOver tname=E data=Lange x=0 y=2"));
}

TEST_F(EmbeddedTableTest, RowsThatComeLateAndUncountedLeaveTheEditorWhereItIs)
{
    ws.answer(u"EditTableDataOverEvent"_s, {message(0)});
    ws.fill(u"E", 3, 150);
    table.scrollBar().userMove(120);
    ws.click(cell(0, 0));
    type("a", key::enter);
    // Enter has moved the editor from row 120 to row 121, so this text belongs to y=122.
    ws.harness.type(u"b"_s);
    ws.step(1000);
    const auto firstBlock = make<XEmbeddedTable>();
    firstBlock->setDimension(100, 3);
    // Just the first 100 rows come, and no count with them. Taken as the whole table, they would
    // end it above the row in the editor and pull the view away from 120.
    table.setData(firstBlock, 0, 100, false, AssetConstants::DESIGN_MODE);
    table.refresh();
    ws.settle();
    type("c", key::enter);
    EXPECT_EQ(table.current(), 120);
    EXPECT_THAT(ws.taken(), testing::Contains("EditTableDataOver tname=E data=bc x=0 y=122"));
    // A count that is really given still applies, even when it is smaller than the one before.
    table.setCount(149);
    EXPECT_EQ(table.getRowCount(), 149);

    // Once the typing is over, new rows begin at the top.
    ws.key(key::escape);
    ws.fill(u"E", 3, 150);
    EXPECT_EQ(table.current(), 0);
}

TEST_F(EmbeddedTableTest, NewRowsTakeNothingOutOfTheHand)
{
    ws.click(cell(2, 0));
    ws.harness.type(u"123"_s);
    // The answer to an earlier change comes.
    ws.fill(u"E");
    ws.harness.type(u"456"_s);
    ws.key(key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=123456 x=0 y=3"));
}

TEST_F(EmbeddedTableTest, WhatIsTypedAfterADoubleClickReplacesTheText)
{
    ws.doubleClick(cell(1, 0));
    // No key clears the cell first: the old text has to be selected after the double click, or "5"
    // would be added to it.
    type("5", key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=5 x=0 y=2"));
}

TEST_F(EmbeddedTableTest, ARefusedEditShowsTheOldTextAndItsAlertKeepsTheKeys)
{
    ws.answer(u"EditTableDataOverEvent"_s, {message(4, "No number")});
    ws.click(cell(0, 0));
    type("wrong", key::enter);
    ws.step(600);
    ws.harness.save(u"embedded-refused"_s);
    EXPECT_TRUE(ws.shows(u"No number"_s));
    EXPECT_FALSE(ws.shows(u"wrong"_s));
    EXPECT_TRUE(ws.shows(u"0.0"_s));
    // The alert must own the keys. Otherwise the Enter below would go to the table instead of
    // closing it.
    EXPECT_FALSE(platform::FocusManager::focused()->isInside(&table));

    ws.key(key::enter);
    ws.forgetSent();
    ws.answer(u"EditTableDataOverEvent"_s, {message(0)});
    // With the alert closed, the keys are back in the cell that Enter had moved to, x=0 y=2,
    // though the refused edit was in the row above.
    for (const int code : std::initializer_list<int>{key::del, 'A', key::enter})
        ws.key(code);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=a x=0 y=2"));
}

TEST_F(EmbeddedTableTest, TheButtonOfAColumnComesBehindTheEdit)
{
    for (const char* icon : {"sortIcon", "visibleIcon"}) {
        ws.click(cell(0, 0));
        ws.harness.type(u"a"_s + QLatin1String(icon));
        const Point header = table.getHeaders()[0]->localToStage({35, 9});
        // The pointer has to rest on the header before its icon is clicked.
        ws.harness.hover(header.x, header.y);
        ws.rest();
        ws.click(QLatin1String(icon));
        const std::vector<std::string> events = ws.taken();
        // The list must hold two events before front() is read: the edit, then the one of the
        // button. Sent the other way round, a sort could put another row at y=1.
        ASSERT_EQ(events.size(), 2u) << icon;
        EXPECT_THAT(events.front(), testing::StartsWith("EditTableDataOver")) << icon;
    }
}

TEST_F(EmbeddedTableTest, NoCellIsTypedIntoWhileItsPlaceIsAboutToChange)
{
    for (const char* icon : {"sortIcon", "visibleIcon"}) {
        SCOPED_TRACE(icon);
        // Both events are held, whichever icon is clicked, so the new order of rows or columns
        // stays unknown while "early" is typed.
        for (const QString& event : {u"SortColumnEvent"_s, u"SetColumnVisibleEvent"_s})
            ws.Studio::hold(event);
        const Point header = table.getHeaders()[0]->localToStage({35, 9});
        ws.harness.hover(header.x, header.y);
        ws.rest();
        ws.click(QLatin1String(icon));
        ws.forgetSent();
        ws.click(cell(0, 0));
        type("early", key::enter);
        // The typing is refused altogether and not kept for later, since the cell may be another
        // one after the answer.
        EXPECT_THAT(ws.taken(), IsEmpty());

        ws.release();
        ws.rest();
        ws.click(cell(0, 0));
        type(icon, key::enter);
        EXPECT_THAT(
            ws.taken(),
            ElementsAre(
                u"EditTableDataOver tname=E data=%1 x=0 y=1"_s.arg(QLatin1String(icon)).toStdString()));
    }
}

TEST_F(EmbeddedTableTest, CellsAreTypedIntoAfterARefusedSort)
{
    ws.answer(u"SortColumnEvent"_s, {message(5, "Not this column")});
    const Point header = table.getHeaders()[0]->localToStage({35, 9});
    ws.harness.hover(header.x, header.y);
    ws.rest();
    ws.click(u"sortIcon"_s);
    ws.rest();
    EXPECT_TRUE(ws.shows(u"Not this column"_s));
    ws.key(key::enter);
    ws.forgetSent();
    // A refused sort has moved nothing, so the block on typing must end with the refusal and not
    // wait for new rows.
    ws.click(cell(0, 0));
    type("a", key::enter);
    EXPECT_THAT(ws.taken(), ElementsAre("EditTableDataOver tname=E data=a x=0 y=1"));
}

TEST_F(EmbeddedTableTest, ARefusedEditLeavesTheOthers)
{
    ws.answer(u"EditTableDataOverEvent"_s, {message(0)});
    ws.click(cell(0, 0));
    type("first", key::enter);
    // The answer changes between the two edits: the first stands and the second is refused. Taking
    // back the second restores 1.0 in its own cell and leaves "first" in place.
    ws.answer(u"EditTableDataOverEvent"_s, {message(5, "No number")});
    type("second", key::enter);
    ws.step(600);
    EXPECT_TRUE(ws.shows(u"first"_s));
    EXPECT_FALSE(ws.shows(u"second"_s));
    EXPECT_TRUE(ws.shows(u"1.0"_s));
}

TEST_F(EmbeddedTableTest, TheLastRowStays)
{
    // With a single row, choosing the removal sends nothing.
    ws.fill(u"E", 3, 1);
    ws.choose(cell(0, 0), u"Remove Row"_s);
    EXPECT_THAT(ws.taken(), IsEmpty());
}

// A cell and the name of a column, each put away in every way and going on after every arrival.
TEST_F(EmbeddedTableTest, AnEditIsMadeWhicheverWayItEndsAndWhateverArrives)
{
    // One sort of editor: how to start typing in it, and the event its text has to lead to. Each
    // sort is tried with each way of ending and each arrival.
    struct Kind
    {
        const char* what;
        std::function<void()> type;
        const char* made;
    };
    const Kind kinds[] = {{"a cell",
                           [&] {
                               ws.doubleClick(cell(1, 0));
                               ws.harness.type(u"new"_s);
                           },
                           "EditTableDataOver tname=E data=new x=0 y=2"},
                          {"a name",
                           [&] {
                               ws.doubleClick(table.getHeaders()[1]->localToStage({10, 9}));
                               ws.harness.type(u"new"_s);
                           },
                           "RenameColumn tname=E alias=new IsPreviewTable=false"}};
    ws.answer(u"EditTableDataOverEvent"_s, {message(0)});
    ws.openWorksheet(u"Sales/Other"_s);
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"a click elsewhere", [&] { ws.click(ws.shifted(cell(0, 0), 6, 20)); }},
        {"Enter", [&] { ws.key(key::enter); }},
        {"Tab", [&] { ws.key(key::tab); }},
        {"the wheel", [&] { ws.harness.wheel(cell(0, 0).x, cell(0, 0).y, -3); }},
        {"a menu", [&] { ws.choose(cell(3, 1), u"Insert Row"_s); }},
        {"another name",
         [&] {
             ws.click(table.getHeaders()[2]->localToStage({10, 9}));
         }},
        {"a button", [&] { ws.click(u"Layout"_s); }},
        {"saving", [&] { ws.key('S', {.ctrl = true}); }},
        {"undoing", [&] { ws.click(u"Undo"_s); }},
        {"another tab", [&] { ws.click(u"Other"_s); }},
    };
    const std::pair<const char*, std::function<void()>> arrivals[] = {
        {"rows", [&] { ws.fill(u"E", 3, 20); }},
        {"the info", [&] { ws.worksheet().refreshObject(Ref(&table)->getAssemblyInfo(), {}, u"E"); }},
    };
    for (const Kind& kind : kinds) {
        // Every round starts alike: back on the first tab, which the last way leaves, editable,
        // with fresh rows and an empty record.
        const auto begin = [&] {
            ws.click(ws.tabTitles().front());
            ws.worksheet().setEditable(true);
            ws.fill(u"E", 3, 20);
            ws.forgetSent();
            kind.type();
        };
        for (const auto& [way, take] : ways) {
            SCOPED_TRACE(std::string(kind.what) + " x " + way);
            begin();
            take();
            ws.rest();
            // Ends an edit that the way before may have left open.
            ws.click(ws.shifted(cell(0, 0), 6, 20));
            const std::vector<std::string> events = ws.taken();
            // The edit has to come first; events of the way itself, such as a save, may follow.
            // The check for an empty list is needed because front() must not be called on one.
            EXPECT_EQ(events.empty() ? "" : events.front(), kind.made) << testing::PrintToString(events);
        }
        for (const auto& [what, arrive] : arrivals) {
            SCOPED_TRACE(std::string(kind.what) + " x " + what);
            begin();
            // "new" loses its last letter, the arrival comes, and "w" is typed again. The result
            // is "new" only if text and caret both outlast the arrival; a fresh editor would give
            // something else.
            ws.harness.key(key::backspace);
            arrive();
            ws.harness.type(u"w"_s);
            ws.click(ws.shifted(cell(0, 0), 6, 20));
            EXPECT_THAT(ws.taken(), testing::Contains(kind.made));
        }
    }
}

// The server only tells that there are other rows or columns. They come with the next answer.
TEST_F(EmbeddedTableTest, NothingGoesByANumberThatMeansAnotherRowOrColumnByThen)
{
    ws.worksheet().setEditable(true);
    const auto header = [&](int col) { return table.getHeaders()[std::size_t(col)]->localToStage({10, 9}); };
    // Tries what depends on numbers of rows or columns: editing a cell, dragging a column onto
    // another, and inserting a column. The names of the events it caused come back.
    const auto tryAll = [&] {
        ws.forgetSent();
        ws.click(cell(1, 0));
        ws.key(key::del);
        type("early", key::enter);
        ws.drag(header(2), header(0));
        ws.choose(header(1), u"Insert Column"_s);
        return ws.sentNames();
    };
    const auto moved = sample::baseCommand("InitTableData", {{"__ID__", "ws1"}, {"name", "E"}});
    // The first event changes what the row numbers mean, the second what the column numbers mean.
    for (const QString& event : {u"InsertDataEvent"_s, u"DeleteColumnEvent"_s}) {
        SCOPED_TRACE(event.toStdString());
        ws.answer(event, {moved});
        ws.mobile::ScriptedServer::hold(event);
        if (event == u"InsertDataEvent"_s) {
            ws.choose(cell(0, 0), u"Insert Row"_s);
        } else {
            ws.click(header(0));
            ws.key(key::del);
        }
        EXPECT_EQ(ws.sentNames(), QStringList(event));
        // The answer is held, so the old numbers can't be relied on and the new ones aren't known.
        // Nothing may be sent, not even a request for rows.
        EXPECT_THAT(tryAll(), IsEmpty());
        ws.release();
        // They haven't come, so the table asks again.
        ws.click(ws.shifted(cell(0, 0), 6, 20));
        ws.forgetSent();
        ws.drag(header(2), header(0));
        EXPECT_THAT(ws.sentNames(), ElementsAre(u"LoadTableDataEvent"));
        QStringList asked = tryAll();
        // Several of the attempts may ask for the rows, and how often doesn't matter here, just
        // that nothing else is sent.
        asked.removeDuplicates();
        EXPECT_THAT(asked, ElementsAre(u"LoadTableDataEvent"));
        ws.fill(u"E");
        ws.forgetSent();
        ws.click(cell(1, 0));
        // The temporary bytes live until the call ends, so passing them as a plain pointer holds.
        // With the rows there, the same cell takes an edit again.
        type(event.toUtf8(), key::enter);
        EXPECT_EQ(ws.sentNames(), QStringList(u"EditTableDataOverEvent"_s));
        ws.forgetSent();
        ws.choose(header(1), u"Insert Column"_s);
        EXPECT_THAT(ws.taken(), testing::Contains("InsertData name=E type=column index=1 insert=true"));
        ws.fill(u"E");
    }
}

}  // namespace
}  // namespace fl
