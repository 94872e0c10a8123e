/*
 * Drives a designer's field pane through simulated drags and clicks, then checks what the tables
 * show. Expected figures are not written down: they are queried from the same server and formatted
 * as the table would print them, so the checks follow the data. Each test starts with begin(),
 * places its tables and opens the pane with Edit before dragging fields. Steps within a test build
 * on one another, so their order matters.
 */
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/widget/window/PopUpable.h"
#include "tests/sheets/stories/Elements.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using testing::IsEmpty;

struct FieldPanes : Elements
{
    // As a crosstab shows it.
    QString valueOf(const QString& formula, const QString& condition)
    {
        // Only the first cell of the first row is read, so the condition must select the intended
        // row unless the formula aggregates.
        const double value =
            server.query(u"SELECT %1 FROM orders WHERE %2"_s.arg(formula, condition))[0][0].toDouble();
        // The text must match the screen exactly: English grouping, one decimal for averages and
        // none otherwise. An average of 1234.56 becomes "1,234.6", a sum of 1234 becomes "1,234".
        return QLocale(QLocale::English).toString(value, 'f', formula.startsWith(u"AVG") ? 1 : 0);
    }
};

TEST_F(FieldPanes, ACrosstabTakesMovesAndGivesBackFields)
{
    begin();
    author.drag(author.onRow(u"Crosstab"_s), author.inCell(1, 1));
    author.pressBeside(u"Crosstab1"_s, u"Edit"_s);
    author.harness.save(u"fields-1-list"_s);
    author.drag(author.onRow(u"Supplier"_s), within(u"Crosstab1"_s, 6, 100));
    author.harness.save(u"fields-2-row"_s);
    author.drag(author.onRow(u"Quantity"_s), within(u"Crosstab1"_s, -30, 100));
    author.harness.save(u"fields-3-value"_s);
    author.drag(author.onRow(u"Urgent"_s), within(u"Crosstab1"_s, -30, 50));
    author.harness.save(u"fields-4-column"_s);
    const QString packwell = u"Supplier = 'Packwell'"_s;
    // Urgent already splits the columns, but the condition names only the supplier, so this looks
    // for the sum across all Urgent values. No formula has been chosen yet, so a sum is the
    // expected default.
    EXPECT_TRUE(author.shows(valueOf(u"SUM(Quantity)"_s, packwell)));

    author.choose(u"Formula"_s, u"Average"_s);
    author.harness.save(u"fields-5-average"_s);
    EXPECT_TRUE(author.shows(valueOf(u"AVG(Quantity)"_s, packwell)));

    // From the columns to the rows.
    author.drag(author.onRow(u"Urgent"_s), within(u"Crosstab1"_s, 6, 100));
    author.harness.save(u"fields-6-moved"_s);
    EXPECT_TRUE(author.shows(u"Row: Urgent"_s));
    // As a row field, Urgent narrows the average to one of its values within the supplier.
    EXPECT_TRUE(author.shows(valueOf(u"AVG(Quantity)"_s, packwell + u" AND Urgent = 'true'"_s)));
    author.click(u"Row: Urgent"_s);
    author.click(u"Remove"_s);
    author.harness.save(u"fields-7-removed"_s);
    EXPECT_FALSE(author.shows(u"Row: Urgent"_s));
    EXPECT_TRUE(author.shows(valueOf(u"AVG(Quantity)"_s, packwell)));

    // A smaller y is higher up. Positions are looked up at each call, so the same check works
    // before and after sorting.
    const auto isFirst = [&](const QString& supplier) {
        return author.middleOf(supplier).y < author.middleOf(u"Inkline"_s).y;
    };
    EXPECT_TRUE(isFirst(u"Holt Timber"_s));
    author.click(u"Packwell"_s);
    author.pressBeside(u"Crosstab1"_s, u"Sort Column"_s);
    author.harness.save(u"fields-8-sorted"_s);
    // Alphabetical order would keep Packwell below Inkline, so this holds only if the rows were
    // really reordered.
    EXPECT_TRUE(isFirst(u"Packwell"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(FieldPanes, HaveTheirOwnSizeAtEveryZoomAndArePulledByTheirEdges)
{
    begin();
    author.drag(author.onRow(u"Freehand Table"_s), author.inCell(0, 1));
    author.drag(author.onRow(u"Crosstab"_s), author.inCell(6, 1));
    author.pane().setZoomScale(1.5);
    author.rest();
    for (const QString& table : {u"FreehandTable1"_s, u"Crosstab1"_s}) {
        SCOPED_TRACE(table.toStdString());
        author.pressBeside(table, u"Edit"_s);
        author.harness.save(u"fields-zoomed-"_s + table);
        const Ref<fl::PopUpable> frame(author.harness.find<fl::PopUpable>());
        ASSERT_TRUE(frame);
        const double width = frame->width();
        const platform::Point edge = frame->localToStage({width - 2, frame->height() / 2});
        // The pane must ignore the 1.5 zoom. With a width of 200 the distance is 198; a scaled
        // pane would give 297.
        EXPECT_EQ(edge.x - frame->localToStage({}).x, width - 2);
        author.drag(edge, edge + platform::Point{60, 0});
        EXPECT_EQ(frame->width(), width + 60);
        // Closed before the next pass, since the frame is looked up by type alone.
        author.click(u"Close"_s);
    }
}

// In a preview, where a user may try other columns.
TEST_F(FieldPanes, APlainTableTakesAndGivesBackFields)
{
    begin();
    author.drag(author.onRow(u"Table"_s), author.inCell(1, 1));
    author.unfold({u"orders"_s});
    author.drag(author.onRow(u"Article"_s), within(u"Table1"_s, -40, 18));
    author.click(u"Preview"_s);
    author.pressBeside(u"Table1"_s, u"Edit"_s);
    author.harness.save(u"plain-1-list"_s);
    const QString quantity = valueOf(u"Quantity"_s, u"Article = 'Pallets'"_s);
    author.drag(author.onRow(u"Quantity"_s), within(u"Table1"_s, -2, 18));
    author.harness.save(u"plain-2-bound"_s);
    EXPECT_TRUE(author.shows(quantity) && author.shows(u"Pallets"_s));
    author.drag(within(u"Table1"_s, -40, 54), author.onRow(u"Price"_s));
    author.harness.save(u"plain-3-given-back"_s);
    // Pallets must remain, which tells removing one column from emptying the table.
    EXPECT_TRUE(!author.shows(quantity) && author.shows(u"Pallets"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

}  // namespace
}  // namespace host
