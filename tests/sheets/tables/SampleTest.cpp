/*
 * Works through the tables of several sample sheets, from a form and an embedded table to
 * crosstabs and a million rows, and compares what they show with what the sample server holds. The
 * fixture opens no sheet, so each of its tests has to call open() before it uses a table. The
 * helpers build on one another: typeInto() goes through act(), which goes through tapCell(), and
 * each waits for the sheet to settle before the next step relies on the rows. Results are read
 * from the cells with rowTexts() and columnTexts() and from the server with asks().
 */
#include "fl/control/ws/RedoUndoManager.h"
#include "fl/gui/vs/object/cell/editor/CellEditor.h"
#include "fl/gui/vs/object/table/cell/FormTableCell.h"
#include "platform/control/pane/ScrollBar.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/tables/Tables.h"

using namespace tables;

namespace {

const QString kOrders = u"Quenby Freight/Warehouse/Stock Orders"_s;

class SampleTables : public testing::Test, public SampleClient
{
protected:
    BaseTable& table(const QString& name) const { return gridOf(view(name)); }
    void tapCell(const QString& name, CellPlace place)
    {
        harness.tap(cellAt(table(name), place));
        settle();
    }
    // The tap selects the cell and the action is taken from those offered for it. The sheet has to
    // settle in between, or the offer could still belong to the selection before.
    void act(const QString& name, CellPlace place, const QString& label)
    {
        tapCell(name, place);
        tapAction(harness, label);
        settle();
    }
    void typeInto(const QString& name, CellPlace place, const QString& text)
    {
        act(name, place, u"Edit Cell"_s);
        replaceText(text);
        harness.key(platform::key::enter);
        settle();
    }
    // Gives the first row of the result as texts. Without any row, value(0) supplies an empty one,
    // so a missing record reads as an empty list.
    QStringList asks(const QString& sql) { return QVariant(server.query(sql).value(0)).toStringList(); }
};

}  // namespace

TEST_F(SampleTables, LastOfAMillionRowsShowsItsValues)
{
    open(u"Tamsin Energy/Meter Readings"_s);
    BaseTable& readings = table(u"Readings"_s);
    ASSERT_EQ(readings.getModel()->getRowCount(), 1'000'000);
    swipe(harness, readings, {0, -200});
    settle();
    EXPECT_GT(readings.getDataIndex(), 3);
    harness.save(u"readings-swiped"_s);

    // The table can have two bars, and the one that is higher than wide is the vertical one.
    const auto* bar = harness.findWhere([&](platform::DisplayObject& object) {
        return as<platform::ScrollBar>(&object) && object.parent() == &readings &&
               object.height() > object.width();
    });
    ASSERT_TRUE(bar);
    // The bar lies within the card around the table.
    EXPECT_LT(bar->x() + bar->width(), readings.width() + 10);
    // A finger meets its thumb beside the table.
    const platform::Point from = readings.localToStage({readings.width() + 4, bar->y() + 10});
    // The thumb of a million rows is still near the top after one short swipe, so a place 10 below
    // the top of the bar meets it. The finger keeps its x and goes down as far as 767.
    harness.drag(from, {from.x, 767});
    harness.release();
    settle();

    const QStringList last =
        asks(u"SELECT Meter, District, Tariff FROM readings ORDER BY rowid DESC LIMIT 1"_s);
    const QStringList shown = rowTexts(readings, 999'999);
    ASSERT_EQ(shown.size(), 5);
    // The query names three columns and the table shows five, so places 1, 2 and 4 are picked out
    // in the order of the query.
    EXPECT_EQ(QStringList({shown[1], shown[2], shown[4]}), last);
    // The jump to the end must not have fetched everything it passed, so a row from the middle is
    // still not loaded.
    EXPECT_FALSE(readings.getModel()->isRowLoaded(500'000));
    harness.save(u"readings-end"_s);
}

TEST_F(SampleTables, CrosstabIsDrilledAndSorted)
{
    open(u"Company Overview"_s);
    const QString name = u"Summary"_s;
    const QStringList categories = columnTexts(table(name), 0);
    const int rows = table(name).getModel()->getRowCount();

    tapCell(name, {1, 0});
    harness.save(u"crosstab-selected"_s);
    EXPECT_EQ(offered(table(name)), "Show Details|Drill Down|Sort Column|Multi-select");
    tapAction(harness, u"Drill Down"_s);
    settle();
    harness.save(u"crosstab-drilled"_s);
    EXPECT_GT(table(name).getModel()->getRowCount(), rows);
    act(name, {1, 0}, u"Drill Up"_s);
    EXPECT_EQ(columnTexts(table(name), 0), categories);

    act(name, {1, 0}, u"Sort Column"_s);
    // Row 0 is the header and the last row keeps its place, so categories run from 1 to rows - 2.
    // With 6 rows, the category from row 4 has to come up to row 1 when the order is turned round.
    EXPECT_EQ(columnTexts(table(name), 0)[1], categories[rows - 2]);

    act(name, {1, 1}, u"Sort Column"_s);
    // The last cell is a sum of money as text. Its commas and the euro sign have to go before it
    // is a number, so that "€1,234" counts as 1234.
    const auto totalOf = [&](int row) {
        return rowTexts(table(name), row).back().remove(u',').remove(u'€').toDouble();
    };
    // Compares each pair of neighbours between the header and the last row. The total must rise
    // strictly, so two equal ones would fail too.
    for (int row = 2; row < rows - 1; ++row)
        EXPECT_LT(totalOf(row - 1), totalOf(row));

    const TableCell& year = cellAt(table(name), {0, 1});
    // The sign that opens a level stands left of the text, so the tap goes 10 to the left of where
    // the text begins. Opening a year adds a second header row.
    const platform::Point sign = year.localToStage({year.textLeft() - 10, year.height() / 2});
    harness.tap(sign.x, sign.y);
    settle();
    EXPECT_EQ(table(name).getHeaderRowCount(), 2);
    harness.save(u"crosstab-columns"_s);
}

TEST_F(SampleTables, NoOtherFigureIsSelectedWhenALevelOpensOrCloses)
{
    open(u"Company Overview"_s);
    BaseTable& sales = table(u"Summary"_s);
    // The quarters of the years, then the products of the categories.
    for (const auto& [figure, header] : {std::pair(CellPlace{2, 2}, CellPlace{0, 1}),
                                         {{2, 1}, {0, 1}},
                                         {{2, 2}, {1, 0}},
                                         {{1, 2}, {1, 0}}}) {
        // A selection goes by row and column. When a level opens or closes, another figure moves
        // to that place, and a selection that stayed would point to it. Each header comes twice in
        // the list, once to open its level and once to close it.
        tapCell(u"Summary"_s, figure);
        ASSERT_TRUE(sales.selection().contains(figure));
        const TableCell& cell = cellAt(sales, header);
        const platform::Point sign = cell.localToStage({cell.textLeft() - 10, cell.height() / 2});
        harness.tap(sign.x, sign.y);
        settle();
        EXPECT_TRUE(sales.selection().isEmpty()) << figure.row << ' ' << figure.col;
    }
}

TEST_F(SampleTables, FormTakesRowsWithEachKindOfEditor)
{
    open(kOrders);
    const QString name = u"Orders"_s;
    // This row is Stretch film, which the last check looks for in vain. The appended row then
    // takes its place as row 1, and its request is lost once on the way.
    act(name, {1, 0}, u"Delete Row"_s);
    server.dropNext();
    act(name, {0, 0}, u"Append Row"_s);

    // The angle bracket, the ampersand and the accented letter have to reach the server unchanged,
    // though they mean something else in markup.
    typeInto(name, {1, 0}, u"Rope <10 m> & \u00E9"_s);
    typeInto(name, {1, 2}, u"42"_s);
    server.dropNext();
    typeInto(name, {1, 3}, u"3.75"_s);
    // A truth value needs no editor: the tap alone sets it to true.
    tapCell(name, {1, 5});

    act(name, {1, 1}, u"Edit Cell"_s);
    harness.tap(cellAt(table(name), {1, 1}));
    harness.step(1000);
    harness.save(u"form-choices"_s);
    harness.tapText(u"Inkline"_s);
    harness.step(1000);

    act(name, {0, 4}, u"Edit Cell"_s);
    const TableCell& due = cellAt(table(name), {0, 4});
    // The calendar opens from a spot 18 from the right edge of the cell, not from its text.
    const platform::Point calendar = due.localToStage({due.width() - 18, due.height() / 2});
    harness.tap(calendar.x, calendar.y);
    harness.step(1000);
    harness.save(u"form-dates"_s);
    harness.tapText(u"13"_s);
    harness.step(1000);
    tapCell(name, {4, 0});
    harness.step(1000);
    tapCell(name, {4, 0});

    // Brings the last column, number 6, into reach.
    swipe(harness, table(name), {-300, 0});
    settle();
    act(name, {1, 6}, u"Edit Cell"_s);
    harness.type(u"secret"_s);
    harness.save(u"form-text"_s);
    harness.key(platform::key::enter);
    // The typed text must not be readable in the cell once the edit is over, although the server
    // gets it as typed.
    EXPECT_FALSE(harness.find(u"secret"_s));
    settle();

    harness.tap(view(u"Save"_s));
    settle();
    // The empty place between the two bars is the due date, which was never entered for this row.
    // The 13 was chosen in row 0, that of Pallets.
    EXPECT_EQ(asks(u"SELECT * FROM orders WHERE Quantity = 42"_s).join(u'|'),
              u"Rope <10 m> & \u00E9|Inkline|42|3.75||true|secret");
    EXPECT_EQ(asks(u"SELECT Due FROM orders WHERE Article = 'Pallets'"_s).join(u'|'), u"2026-01-13");
    EXPECT_THAT(asks(u"SELECT * FROM orders WHERE Article = 'Stretch film'"_s), IsEmpty());
}

TEST_F(SampleTables, RowsComeAndGoOnceWhetherARequestOrItsAnswerIsLost)
{
    open(kOrders);
    const QString name = u"Orders"_s;
    const QString articles = u"SELECT group_concat(Article, '|') FROM orders"_s;
    QStringList expected = asks(articles).value(0).split(u'|');
    // In the first pass the server carries out each request and its answer is lost, so the
    // repetition must not act twice. In the second the request itself is lost, so the repetition
    // has to act.
    for (const bool arrives : {true, false}) {
        arrives ? server.cutNext() : server.dropNext();
        act(name, {1, 0}, u"Delete Row"_s);
        expected.removeAt(1);
        arrives ? server.cutNext() : server.dropNext();
        act(name, {2, 0}, u"Insert Row"_s);
        arrives ? server.cutNext() : server.dropNext();
        typeInto(name, {2, 0}, u"Twine"_s);
        // The list follows the sheet step by step. From A B C D E the first pass makes A C Twine D
        // E, and the second deletes C and makes A Twine Twine D E. Both Twines have to be on the
        // server, no more and no fewer.
        expected.insert(2, u"Twine"_s);
    }
    harness.tap(view(u"Save"_s));
    settle();
    QStringList held = asks(articles).value(0).split(u'|');
    // The server's table needn't keep its records in the order of the sheet, so both lists are
    // sorted and just the articles and their number are compared.
    held.sort();
    expected.sort();
    EXPECT_EQ(held, expected);
}

TEST_F(SampleTables, EmbeddedTableChangesItsData)
{
    open(kOrders);
    typeInto(u"Budgets"_s, {1, 1}, u"999999"_s);
    harness.tapText(u"OK"_s);
    settle();
    // The budget that brought up the message must leave nothing to undo.
    EXPECT_FALSE(pane().getRedoUndoManager()->isUndoable());
    typeInto(u"Budgets"_s, {1, 1}, u"1234"_s);
    harness.step(400);
    settle();
    // Save is never tapped here, so the budget has to reach the server with the edit itself.
    EXPECT_EQ(asks(u"SELECT Budget FROM budgets WHERE Supplier = 'Inkline'"_s).value(0), u"1234");
}

TEST_F(SampleTables, DetailsOfACrosstabCellOpen)
{
    open(u"Company Overview"_s);
    act(u"Summary"_s, {1, 1}, u"Show Details"_s);
    harness.save(u"details"_s);
    // The details count as open when the title of a part of the overview can no longer be found.
    EXPECT_FALSE(harness.find(u"Revenue by month"_s));
}

TEST(TablePictures, OnPhoneAndTablet)
{
    for (const auto& [device, width, height, density] :
         {std::tuple(u"phone"_s, 1080, 1920, 480), {u"tablet"_s, 2048, 1536, 320}}) {
        // The first entry names its type and the braced ones after it take that over. With two
        // devices and three sheets this makes six rounds, each with a client of its own, so no
        // selection or scroll position carries over.
        for (const auto& [path, name] : {std::pair(kOrders, u"Orders"_s),
                                         {u"Tamsin Energy/Meter Readings"_s, u"Readings"_s},
                                         {u"Tamsin Energy/Grid Load"_s, u"Districts"_s}}) {
            SampleClient client(width, height, density);
            client.open(path);
            BaseTable& table = gridOf(client.view(name));
            EXPECT_GT(table.cells().inUse().size(), 10u);
            client.harness.tap(*table.cells().inUse().at(1));
            // Orders alone is sorted, swiped and left with an open editor; the other two show a
            // selected cell.
            if (path == kOrders) {
                tapAction(client.harness, u"Sort Column"_s);
                client.settle();
                swipe(client.harness, table, {-1000, 0});
                client.settle();
                client.harness.tap(cellAt(table, {1, 4}));
                tapAction(client.harness, u"Edit Cell"_s);
            }
            client.settle();
            client.harness.save(device + u'-' + name);
        }
    }
}

TEST_F(SampleTables, SelectedRowFiltersItsFlyover)
{
    open(u"Orrin Vale Foods/Sales/Store Ranking"_s);
    QStringList conditions;
    // Listening starts after the sheet has opened, so requests made while opening aren't counted.
    server.heard = [&](const sample::Event& event) {
        if (event.name().startsWith(u"GetTipView"))
            conditions << event.text("conds");
    };
    tapCell(u"Stores"_s, {2, 0});
    // The tapped cell is row 2, column 0, and its condition reads 2X0. A second request would add
    // a bar and another condition, so this also checks that the tap asks once.
    EXPECT_EQ(conditions.join(u'|'), u"2X0");
}
