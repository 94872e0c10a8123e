#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/MiniToolbar.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSCompositeTable.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "platform/control/pane/ScrollBar.h"
#include "tests/sheets/stories/Author.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using platform::Point;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;
using testing::UnorderedElementsAreArray;
namespace key = platform::key;

struct ComposerStory : testing::Test
{
    WSDataTable& box(const Text& name) { return *author.worksheet().getTable(name); }
    Point titleOf(const Text& name) { return box(name).localToStage({60, 11}); }

    std::vector<Text> boxes()
    {
        std::vector<Text> names;
        for (const Ref<WSObject>& each : author.worksheet().getObjects())
            names.push_back(each->getName());
        return names;
    }
    QStringList headersOf(const Text& name)
    {
        QStringList headers;
        for (const Ref<ColumnInfo>& column : box(name).getColumnInfo())
            headers << column->getHeader().string();
        return headers;
    }
    // The values of these columns in each row, separated by bars.
    QStringList rowsOf(const Text& name, const std::vector<int>& columns)
    {
        QStringList rows;
        for (int row = 0; row < box(name).getRowCount(); ++row) {
            QStringList cells;
            for (const int column : columns)
                cells << box(name).getModel()->getValueAt(row, column).string();
            rows << cells.join(u'|');
        }
        return rows;
    }
    QStringList query(const QString& sql)
    {
        QStringList rows;
        for (const QVariantList& row : server.query(sql))
            rows << row.front().toString();
        return rows;
    }

    // A button of a column's header, or of the title before the first one.
    void press(const Text& table, int column, const Text& icon)
    {
        if (column < 0)
            author.press(box(table).getTitlePane(), icon);
        else
            author.press(*box(table).getHeaders()[std::size_t(column)], icon);
    }
    void view(const Text& table, const QString& mode)
    {
        author.press(box(table).getTitlePane(), u"Change View");
        author.click(mode);
    }

    void dropOrdersAndBudgets()
    {
        author.click(u"New Worksheet"_s);
        author.unfold({u"Data Source"_s, u"Samples"_s});
        author.drag(author.onRow(u"orders"_s), author.inCell(0, 1));
        author.drag(author.onRow(u"budgets"_s), author.inCell(8, 1));
    }
    void saveAs(const QString& name)
    {
        author.click(u"Save"_s);
        author.write(name);
        author.harness.save(u"composer-saving"_s);
        author.click(u"OK"_s);
    }

    Sample server;
    Author author{server};
};

TEST_F(ComposerStory, FromANewWorksheetToOneThatIsOpenedAgain)
{
    dropOrdersAndBudgets();
    author.harness.save(u"composer-1-dropped"_s);
    ASSERT_THAT(boxes(), ElementsAre(u"orders", u"budgets"));
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Untitled-1*"));

    author.click(titleOf(u"orders"));
    author.click(titleOf(u"budgets"), {.ctrl = true});
    author.choose(u"Join Table"_s, u"Inner Join"_s);
    author.harness.save(u"composer-2-joining"_s);
    author.click(u"OK"_s);
    ASSERT_THAT(boxes(), ElementsAre(u"orders", u"budgets", u"Join"));
    EXPECT_TRUE(author.hasRow(u"Join"_s));

    author.click(titleOf(u"Join"));
    author.harness.save(u"composer-3-joined"_s);
    author.click(u"Preview"_s);
    author.harness.save(u"composer-4-preview"_s);
    ASSERT_THAT(author.tabTitles(), ElementsAre(u"Untitled-1*", u"Preview Join"));
    const QStringList joined = query(
        u"SELECT Article || '|' || Quantity || '|' || Supplier || '|' || "
        "printf('€%,d', Budget) FROM orders JOIN budgets USING (Supplier)"_s);
    EXPECT_EQ(joined.size(), 5);
    EXPECT_THAT(rowsOf(u"Join", {0, 2, 7, 8}), UnorderedElementsAreArray(joined));
    platform::FilesRecorder files;
    author.click(titleOf(u"Join"));
    const MiniToolbar& tools = box(u"Join").getTitlePane().getMiniToolbar();
    // At the edge of the window a press would scroll.
    author.click(tools.localToStage({4, tools.height() / 2}));
    EXPECT_TRUE(files.folders[u"/documents"][u"Join.xlsx"].startsWith("PK"));
    author.answerAlert(u"OK"_s);
    author.closeTab();

    author.click(u"New Object"_s);
    author.harness.save(u"composer-5-objects"_s);
    EXPECT_FALSE(author.shows(u"Database\nQuery"_s));
    author.click(u"Embedded\nTable"_s);
    author.drag(author.inCell(1, 21), author.inCell(2, 24));
    author.click(author.inCell(1, 23));
    for (const QString& text : {u"Packwell"_s, u"Mr O'Neil [ä]"_s, u"Inkline"_s}) {
        author.harness.type(text);
        author.key(key::tab);
    }
    author.harness.save(u"composer-5-typing"_s);
    author.click(author.inCell(6, 26));
    ASSERT_EQ(boxes().size(), 4u);
    const QStringList typed = {u"Packwell|Mr O'Neil [ä]"_s, u"Inkline|"_s};
    EXPECT_EQ(rowsOf(u"Data", {0, 1}), typed);

    author.doubleClick(box(u"Data").getHeaders().back()->localToStage({20, 10}));
    author.write(u"Contact"_s);
    author.key(key::enter);
    author.click(author.inCell(6, 26));
    EXPECT_THAT(headersOf(u"Data"), ElementsAre(u"Column1", u"Contact"));

    author.click(u"Undo"_s);
    EXPECT_THAT(headersOf(u"Data"), ElementsAre(u"Column1", u"Column2"));
    author.key('Z', {.ctrl = true});
    EXPECT_EQ(rowsOf(u"Data", {0}).back(), u"");
    author.click(u"Redo"_s);
    author.key('Y', {.ctrl = true});
    author.harness.save(u"composer-6-redone"_s);

    saveAs(u"Purchases"_s);
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Purchases"));
    author.closeTab();
    EXPECT_THAT(author.tabTitles(), IsEmpty());

    author.unfold({u"Global Worksheet"_s});
    author.doubleClick(author.onRow(u"Purchases"_s));
    author.harness.save(u"composer-7-again"_s);
    ASSERT_THAT(author.tabTitles(), ElementsAre(u"Purchases"));
    EXPECT_THAT(boxes(), UnorderedElementsAre(u"orders", u"budgets", u"Join", u"Data"));
    EXPECT_THAT(headersOf(u"Data"), ElementsAre(u"Column1", u"Contact"));
    EXPECT_EQ(rowsOf(u"Data", {0, 1}), typed);
    EXPECT_THAT(rowsOf(u"Join", {0, 2, 7, 8}), UnorderedElementsAreArray(joined));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(ComposerStory, WhatIsRefusedChangesNothingAndOnlyWhatIsSavedLosesItsStar)
{
    dropOrdersAndBudgets();
    author.drag(box(u"orders").getHeaders()[1]->localToStage({20, 10}),
                box(u"budgets").getHeaders()[0]->localToStage({20, 10}));
    ASSERT_EQ(rowsOf(u"Join", {0}).size(), 5);
    saveAs(u"Purchases"_s);

    author.click(titleOf(u"budgets"));
    author.key(key::del);
    author.harness.save(u"composer-refused"_s);
    ASSERT_THAT(server.errors, ElementsAre(u"error: budgets can't be removed: Join is made of it."));
    author.answerAlert(u"OK"_s);
    EXPECT_EQ(boxes().size(), 3u);
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Purchases"));

    const Point title = titleOf(u"budgets");
    author.drag(title, {title.x + 96, title.y + 44});
    EXPECT_EQ(box(u"budgets").getGridPosition(), Position(9, 3));
    author.click(u"Save"_s);
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Purchases"));

    // A sheet isn't saved when another change takes the place of the saved one.
    author.click(u"Undo"_s);
    author.click(titleOf(u"Join"));
    author.key(key::del);
    EXPECT_THAT(boxes(), UnorderedElementsAre(u"orders", u"budgets"));
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Purchases*"));

    // A name that is taken is replaced only when the author says so.
    author.closeTab();
    author.answerAlert(u"No"_s);
    author.click(u"New Worksheet"_s);
    saveAs(u"Purchases"_s);
    author.answerAlert(u"No"_s);
    EXPECT_THAT(author.tabTitles(), ElementsAre(u"Untitled-2"));
    author.click(u"OK"_s);
    author.answerAlert(u"Yes"_s);
    EXPECT_FALSE(author.shows(u"Folder"_s));
}

TEST_F(ComposerStory, ColumnsAreHiddenRenamedSortedAndMoved)
{
    dropOrdersAndBudgets();
    press(u"orders", 5, u"visibleIcon");
    press(u"orders", 2, u"sortIcon");
    press(u"orders", 2, u"sortAscendingIcon");
    author.harness.save(u"columns-1-hidden-and-sorted"_s);
    EXPECT_THAT(rowsOf(u"orders", {2}), ElementsAre(u"900", u"120", u"75", u"60", u"40"));

    author.doubleClick(box(u"budgets").getHeaders().back()->localToStage({20, 10}));
    author.write(u"Limit"_s);
    author.key(key::enter);
    const auto& headers = box(u"orders").getHeaders();
    author.drag(headers[0]->localToStage({20, 10}), headers[3]->localToStage({80, 10}));
    author.harness.save(u"columns-2-moved"_s);
    EXPECT_THAT(headersOf(u"orders"),
                ElementsAre(u"Supplier", u"Quantity", u"Price", u"Article", u"Due", u"Urgent", u"Code"));

    author.drag(box(u"orders").getHeaders()[0]->localToStage({20, 10}),
                box(u"budgets").getHeaders()[0]->localToStage({20, 10}));
    // The columns of a join are known by what they are, not by their names or places.
    author.doubleClick(box(u"orders").getHeaders()[0]->localToStage({20, 10}));
    author.write(u"Maker"_s);
    author.key(key::enter);
    author.click(titleOf(u"Join"));
    author.click(u"Preview"_s);
    author.harness.save(u"columns-3-preview"_s);
    EXPECT_THAT(headersOf(u"Join"), ElementsAre(u"Supplier", u"Quantity", u"Price", u"Article", u"Due",
                                                u"Code", u"Supplier2", u"Limit"));
    EXPECT_EQ(rowsOf(u"Join", {0}).size(), 5);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(ComposerStory, ATableShowsItsRowsOrMadeUpOnes)
{
    dropOrdersAndBudgets();
    const QStringList live = rowsOf(u"budgets", {0, 1});
    for (const auto& [item, rows] :
         {std::pair(u"Show Meta Data"_s, QStringList{u"xxxxx|€999"_s}), {u"Show Live Data"_s, live}}) {
        author.click(titleOf(u"budgets"));
        author.chooseAt(titleOf(u"budgets"), item);
        author.harness.save(u"data-"_s + item);
        EXPECT_EQ(rowsOf(u"budgets", {0, 1}), rows);
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(ComposerStory, RowsThatLookEqualCountOnce)
{
    author.click(u"New Worksheet"_s);
    author.unfold({u"Data Source"_s, u"Samples"_s});
    author.drag(author.onRow(u"outages"_s), author.inCell(0, 1));
    for (const int column : {0, 3, 4})
        press(u"outages", column, u"visibleIcon");
    EXPECT_EQ(QString::number(box(u"outages").getRowCount()), query(u"SELECT COUNT(*) FROM outages"_s)[0]);
    author.click(titleOf(u"outages"));
    author.chooseAt(titleOf(u"outages"), u"Properties..."_s);
    author.click(u"Show them once"_s);
    author.click(u"OK"_s);
    EXPECT_EQ(QString::number(box(u"outages").getRowCount()),
              query(u"SELECT COUNT(DISTINCT District || Cause) FROM outages"_s)[0]);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(ComposerStory, ColumnsAreComputed)
{
    author.click(u"New Worksheet"_s);
    author.unfold({u"Data Source"_s, u"Samples"_s});
    author.drag(author.onRow(u"orders"_s), author.inCell(0, 1));
    const auto compute = [&](const QString& name, const QString& formula) {
        author.click(titleOf(u"orders"));
        press(u"orders", -1, u"Create Expression");
        author.write(name);
        author.harness.save(u"computed-1-name"_s);
        author.key(key::enter);
        author.rest();
        author.write(formula);
        author.harness.save(u"computed-2-formula"_s);
        author.click(u"OK"_s);
        author.harness.save(u"computed-3"_s);
    };
    compute(u"Sum"_s, u"Quantity * Price / 2"_s);
    EXPECT_THAT(rowsOf(u"orders", {7}), ElementsAre(u"870", u"246", u"495", u"240", u"240"));

    author.chooseAt(box(u"orders").getHeaders()[2]->localToStage({20, 10}), u"New Range Column..."_s);
    author.write(u"Size"_s);
    author.key(key::enter);
    EXPECT_THAT(rowsOf(u"orders", {8}), ElementsAre(u"100", u"0", u"900", u"0", u"0"));
    compute(u"Rest"_s, u"1000 - Sum"_s);
    EXPECT_THAT(rowsOf(u"orders", {9}), ElementsAre(u"130", u"754", u"505", u"760", u"760"));
    EXPECT_THAT(server.errors, IsEmpty());
    compute(u"Loop"_s, u"Loop + 1"_s);
    EXPECT_THAT(server.errors, ElementsAre(u"error: A column can't be computed from itself."));
}

TEST_F(ComposerStory, TablesAreStackedMirroredRotatedAndCopied)
{
    dropOrdersAndBudgets();
    author.click(titleOf(u"budgets"));
    author.key('C', {.ctrl = true});
    author.click(author.inCell(8, 12));
    author.key('V', {.ctrl = true});
    ASSERT_THAT(boxes(), ElementsAre(u"orders", u"budgets", u"budgets2"));

    author.click(titleOf(u"budgets"));
    author.click(titleOf(u"budgets2"), {.ctrl = true});
    author.choose(u"Concatenate Table"_s, u"Union"_s);
    ASSERT_EQ(boxes().back(), u"Union");
    EXPECT_EQ(rowsOf(u"Union", {0}).size(), 3);
    view(u"Union", u"Composition"_s);
    author.harness.save(u"stacks-1-composition"_s);
    author.click(titleOf(u"budgets"));
    author.chooseAt(titleOf(u"budgets"), u"Rotate"_s);
    author.click(titleOf(u"budgets"));
    author.chooseAt(titleOf(u"budgets"), u"Mirror"_s);
    author.harness.save(u"stacks-2-derived"_s);
    EXPECT_THAT(headersOf(u"budgets Rotated"),
                ElementsAre(u"Supplier", u"Holt Timber", u"Inkline", u"Packwell"));
    EXPECT_THAT(rowsOf(u"budgets Rotated", {1, 2}), ElementsAre(u"€4,000|€1,000"));

    // Tables that are pasted into another worksheet bring what they are made of.
    author.click(titleOf(u"Union"));
    author.key('C', {.ctrl = true});
    author.click(u"New Worksheet"_s);
    author.key('V', {.ctrl = true});
    author.harness.save(u"stacks-3-pasted"_s);
    EXPECT_THAT(boxes(), UnorderedElementsAre(u"budgets", u"budgets2", u"Union"));
    EXPECT_THAT(server.errors, IsEmpty());
}

// A rotated table has names that were typed into cells.
TEST_F(ComposerStory, WhatACellSaysNeverBecomesSql)
{
    author.click(u"New Worksheet"_s);
    author.click(u"New Object"_s);
    author.click(u"Embedded\nTable"_s);
    author.drag(author.inCell(0, 2), author.inCell(1, 4));
    author.click(author.inCell(0, 4));
    for (const QString& text : {u"Rail | 40 + 2"_s, u"Seven"_s}) {
        author.harness.type(text);
        author.key(key::tab);
    }
    author.click(author.inCell(6, 20));
    author.click(titleOf(u"Data"));
    author.chooseAt(titleOf(u"Data"), u"Rotate"_s);
    saveAs(u"Ways"_s);
    author.closeTab();

    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, u"Ways"_s);
    author.click(u"OK"_s);
    author.drag(author.onRow(u"Data Rotated"_s), author.inCell(0, 1));
    EXPECT_TRUE(author.shows(u"Seven"_s));
    EXPECT_FALSE(author.shows(u"42"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

// An input method composes nothing while no field has the focus.
TEST_F(ComposerStory, TheNextCellOfAnEmbeddedTableIsReadyForTheNextKey)
{
    author.click(u"New Worksheet"_s);
    author.click(u"New Object"_s);
    author.click(u"Embedded\nTable"_s);
    author.drag(author.inCell(0, 2), author.inCell(1, 4));
    author.click(author.inCell(0, 4));
    author.harness.type(u"Rail"_s);
    author.harness.key(key::tab);
    author.harness.step(50);
    EXPECT_TRUE(platform::Keyboard::receiver());
}

TEST_F(ComposerStory, AColumnThatIsRenamedAgainBeforeTheAnswerGetsItsLastName)
{
    author.click(u"New Worksheet"_s);
    author.click(u"New Object"_s);
    author.click(u"Embedded\nTable"_s);
    author.drag(author.inCell(1, 2), author.inCell(2, 6));
    author.click(author.inCell(6, 20));
    server.holdAnswers();
    for (const QString& name : {u"Town"_s, u"City"_s, u"Place"_s}) {
        author.doubleClick(box(u"Data").getHeaders()[0]->localToStage({20, 10}));
        author.write(name);
        author.key(key::enter);
    }
    press(u"Data", 0, u"sortIcon");
    server.calmDown();
    author.rest();
    EXPECT_THAT(server.errors, IsEmpty());
    EXPECT_THAT(headersOf(u"Data"), ElementsAre(u"Place", u"Column2"));
    EXPECT_NE(box(u"Data").getColumnInfo()[0]->getSortType(), XConstants::SORT_NONE);
}

TEST_F(ComposerStory, WhatIsTypedAfterADoubleClickOnAHeaderReplacesItsWholeName)
{
    dropOrdersAndBudgets();
    for (const QString& name : {u"Worldwide Gross"_s, u"World"_s}) {
        author.doubleClick(box(u"budgets").getHeaders()[0]->localToStage({20, 10}));
        author.harness.type(name);
        author.key(key::enter);
        author.rest();
        EXPECT_EQ(headersOf(u"budgets")[0], Text(name));
    }
}

// The sort would name the column as the undone edit did.
TEST_F(ComposerStory, NothingIsEditedWhileAnUndoIsUnanswered)
{
    dropOrdersAndBudgets();
    author.doubleClick(box(u"budgets").getHeaders()[0]->localToStage({20, 10}));
    author.write(u"Firm"_s);
    author.key(key::enter);
    author.rest();
    ASSERT_EQ(headersOf(u"budgets")[0], u"Firm");
    server.holdAnswers();
    author.key('Z', {.ctrl = true});
    press(u"budgets", 0, u"sortIcon");
    server.calmDown();
    author.rest();
    EXPECT_EQ(headersOf(u"budgets")[0], u"Supplier");
    EXPECT_EQ(box(u"budgets").getColumnInfo()[0]->getSortType(), XConstants::SORT_NONE);
    press(u"budgets", 0, u"sortIcon");
    EXPECT_NE(box(u"budgets").getColumnInfo()[0]->getSortType(), XConstants::SORT_NONE);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(ComposerStory, KeysAfterAnUndoActOnWhatItBringsAndOnNothingElse)
{
    dropOrdersAndBudgets();
    const Point header = box(u"budgets").getHeaders()[0]->localToStage({20, 10});
    author.doubleClick(header);
    author.write(u"Firm"_s);
    author.key(key::enter);
    author.rest();
    author.click(header);
    // The columns come with the rows, in an answer of their own.
    const auto answerUndo = [&] {
        author.rest();
        server.releaseAnswer(0);
        author.rest();
        server.calmDown();
        author.rest();
    };
    server.holdAnswers();
    author.key('Z', {.ctrl = true});
    author.key(key::del);
    answerUndo();
    EXPECT_THAT(headersOf(u"budgets"), ElementsAre(u"Budget"));

    author.click(titleOf(u"orders"));
    author.key(key::down);
    author.rest();
    server.holdAnswers();
    author.key('Z', {.ctrl = true});
    author.click(titleOf(u"budgets"));
    author.key(key::del);
    answerUndo();
    EXPECT_THAT(boxes(), ElementsAre(u"orders", u"budgets"));
    EXPECT_THAT(server.errors, IsEmpty());
}

// Done twice, each of them would do something else, or be refused.
TEST_F(ComposerStory, AnEditWhoseAnswerIsLostIsMadeOnce)
{
    dropOrdersAndBudgets();
    const auto written = [&] {
        QStringList lines;
        for (const Text& name : boxes()) {
            const Position cell = box(name).getGridPosition();
            lines << u"%1 %2 %3 %4"_s.arg(name.string(), headersOf(name).join(u'|')).arg(cell.x).arg(cell.y);
            for (const Ref<ColumnInfo>& column : box(name).getColumnInfo())
                lines.back() +=
                    u" %1 %2"_s.arg(column->getSortType()).arg(column->getColumnRef()->isVisible());
        }
        lines.sort();
        return lines.join(u'\n').toStdString();
    };
    const auto header = [&](int column) {
        return box(u"budgets").getHeaders()[std::size_t(column)]->localToStage({20, 10});
    };
    const std::pair<const char*, std::function<void()>> edits[] = {
        {"a column gets another name",
         [&] {
             author.doubleClick(header(1));
             author.write(u"Limit"_s);
             author.key(key::enter);
         }},
        {"a column is sorted", [&] { press(u"budgets", 0, u"Sort"); }},
        {"a column is hidden", [&] { press(u"orders", 1, u"visibleIcon"); }},
        {"a box is moved by a key",
         [&] {
             author.click(titleOf(u"budgets"));
             author.key(key::down);
         }},
        {"a box is copied",
         [&] {
             author.click(titleOf(u"budgets"));
             author.key('C', {.ctrl = true});
             author.click(author.inCell(1, 16));
             author.key('V', {.ctrl = true});
         }},
        {"two tables are joined",
         [&] {
             author.drag(box(u"orders").getHeaders()[1]->localToStage({20, 10}), header(0));
         }},
        {"a box is removed",
         [&] {
             author.click(titleOf(u"budgets2"));
             author.key(key::del);
         }},
    };
    std::string before, after;
    for (const auto& [what, edit] : edits) {
        SCOPED_TRACE(what);
        before = written();
        edit();
        after = written();
        EXPECT_NE(after, before);
        author.key('Z', {.ctrl = true});
        ASSERT_EQ(written(), before);
        server.cutNext();
        edit();
        author.rest();
        EXPECT_EQ(written(), after);
        EXPECT_THAT(server.errors, IsEmpty());
    }
    for (const auto& [key, shown] : {std::pair('Z', before), {'Y', after}}) {
        server.cutNext();
        author.key(key, {.ctrl = true});
        author.rest();
        EXPECT_EQ(written(), shown) << key;
    }
    // A save leaves no undo point, but the next edit is looked for by those all the same.
    saveAs(u"Lists"_s);
    author.click(titleOf(u"orders"));
    author.key(key::down);
    author.key('S', {.ctrl = true});
    author.rest();
    author.click(titleOf(u"orders"));
    server.dropNext();
    author.key(key::down);
    author.rest();
    EXPECT_FALSE(author.shows(u"OK"_s));
}

// Of two suppliers that somebody types, one has a budget.
struct Combining : ComposerStory
{
    Combining()
    {
        author.click(u"New Worksheet"_s);
        author.unfold({u"Data Source"_s, u"Samples"_s});
        author.drag(author.onRow(u"budgets"_s), author.inCell(0, 1));
        author.click(u"New Object"_s);
        author.click(u"Embedded\nTable"_s);
        author.drag(author.inCell(4, 1), author.inCell(5, 4));
        author.click(author.inCell(4, 3));
        for (const QString& supplier : {u"Packwell"_s, u"Ashgate"_s}) {
            author.harness.type(supplier);
            author.key(key::tab);
            author.key(key::tab);
        }
        author.click(author.inCell(8, 20));
        press(u"Data", 1, u"visibleIcon");
    }
    void chooseBoth()
    {
        author.click(author.inCell(8, 20));
        author.click(titleOf(u"budgets"));
        author.click(titleOf(u"Data"), {.ctrl = true});
    }
    QStringList rows() { return rowsOf(boxes().back(), {0, int(headersOf(boxes().back()).size()) - 1}); }
};

TEST_F(Combining, JoinsKeepTheRowsThatTheyPromise)
{
    const std::pair<QString, QStringList> cases[] = {
        {u"Those that match"_s, {u"Packwell|Packwell"_s}},
        {u"All of budgets"_s, {u"Holt Timber|"_s, u"Inkline|"_s, u"Packwell|Packwell"_s}},
        {u"All of Data"_s, {u"Packwell|Packwell"_s, u"|Ashgate"_s}},
        {u"All of both"_s, {u"Holt Timber|"_s, u"Inkline|"_s, u"Packwell|Packwell"_s, u"|Ashgate"_s}}};
    for (const auto& [kept, expected] : cases) {
        SCOPED_TRACE(qPrintable(kept));
        chooseBoth();
        author.choose(u"Join Table"_s, u"Inner Join"_s);
        author.choose(u"Rows"_s, kept);
        author.harness.save(u"joins-"_s + kept);
        author.click(u"OK"_s);
        EXPECT_THAT(rows(), UnorderedElementsAreArray(expected));
        author.click(u"Undo"_s);
    }
    chooseBoth();
    author.choose(u"Join Table"_s, u"Merge Join"_s);
    author.harness.save(u"joins-merged"_s);
    EXPECT_THAT(rows(), ElementsAre(u"Holt Timber|Packwell", u"Inkline|Ashgate", u"Packwell|"));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Combining, StacksIntersectAndSubtract)
{
    press(u"budgets", 1, u"visibleIcon");
    const std::pair<QString, QStringList> cases[] = {{u"Intersect"_s, {u"Packwell"_s}},
                                                     {u"Minus"_s, {u"Holt Timber"_s, u"Inkline"_s}}};
    for (const auto& [operation, expected] : cases) {
        chooseBoth();
        author.choose(u"Concatenate Table"_s, operation);
        author.harness.save(u"stacks-"_s + operation);
        EXPECT_EQ(rowsOf(boxes().back(), {0}), expected) << qPrintable(operation);
        author.click(u"Undo"_s);
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(ComposerStory, ATableInsideABoxHasAllItsRows)
{
    author.click(u"New Worksheet"_s);
    author.unfold({u"Data Source"_s, u"Samples"_s});
    author.drag(author.onRow(u"meters"_s), author.inCell(0, 1));
    author.drag(author.onRow(u"budgets"_s), author.inCell(8, 1));
    author.click(titleOf(u"meters"));
    author.click(titleOf(u"budgets"), {.ctrl = true});
    author.choose(u"Join Table"_s, u"Cross Join"_s);
    EXPECT_EQ(box(u"Join").getRowCount(), 3000);
    view(u"Join", u"Composition"_s);
    author.step(1000);
    const auto& join = dynamic_cast<WSCompositeTable&>(box(u"Join"));
    ASSERT_EQ(join.getSubTables().size(), 2u);
    EXPECT_EQ(join.getSubTables().front()->getRowCount(), 1000);
    join.getSubTables().front()->scrollBar().userMove(990);
    author.step(1000);
    author.harness.save(u"composition-scrolled"_s);
    EXPECT_EQ(join.getSubTables().front()->getModel()->getValueAt(999, 0), u"M-1000");
    EXPECT_THAT(server.errors, IsEmpty());
}

}  // namespace
}  // namespace host
