#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/ws/AssetTableModel.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "tests/sheets/stories/Elements.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

// The rows behind a chart's bar.
struct Details : Elements
{
    fl::WSDataTable& rows()
    {
        return *platform::as<fl::WSPane>(author.pane().getDetailPane().object())->getTable(u"Chart1");
    }
    platform::Point header(std::size_t column) { return rows().getHeaders()[column]->localToStage({20, 10}); }
    // A text for each row.
    QStringList shown()
    {
        fl::AssetTableModel& model = *rows().getModel();
        QStringList all;
        for (int row = 0; row < model.getRowCount(); ++row) {
            QStringList cells;
            for (int column = 0; column < model.getColumnCount(); ++column)
                cells << model.getValueAt(row, column).string();
            all << cells.join(u'|');
        }
        return all;
    }
};

TEST_F(Details, ColumnsAreHiddenAndShownAgain)
{
    const auto stored = [&](const QStringList& columns) {
        QStringList all;
        for (const QVariantList& row :
             server.query(u"SELECT %1 FROM orders WHERE Supplier = 'Packwell' ORDER BY Quantity DESC"_s.arg(
                 columns.join(u" || '|' || "_s))))
            all << row.front().toString();
        return all;
    };
    const QStringList some = {u"Article"_s, u"Supplier"_s, u"Price"_s,
                              u"Due"_s,     u"Urgent"_s,   u"IFNULL(Code, '')"_s};
    QStringList all = some;
    all.insert(2, u"Quantity"_s);
    begin();
    dropBoundChart();
    author.click(within(u"Chart1"_s, 348, 200));
    author.pressBeside(u"Chart1"_s, u"Show Details"_s);
    for (const QString& button : {u"sortIcon"_s, u"sortAscendingIcon"_s})
        author.press(*rows().getHeaders()[2], Text(button));
    EXPECT_EQ(shown(), stored(all));
    author.harness.save(u"details-1-sorted"_s);

    // Where they don't fit, they have a scroll bar.
    const auto beyond = [&] { return rows().getContext()->getScrollPane()->maxScrollPosition().x; };
    EXPECT_EQ(beyond(), 0);
    const fl::HeaderCellComponent& first = *rows().getHeaders()[0];
    const platform::Point edge = first.localToStage({first.width() - 1, 10});
    author.drag(edge, {edge.x + 800, edge.y});
    author.harness.save(u"details-1-wide"_s);
    EXPECT_GT(beyond(), 0);
    author.drag(first.localToStage({first.width() - 1, 10}), edge);
    EXPECT_EQ(beyond(), 0);

    author.chooseAt(header(2), u"Hide Column"_s);
    author.harness.save(u"details-2-hidden"_s);
    EXPECT_EQ(shown(), stored(some));
    author.chooseAt(header(0), u"Show All Columns"_s);
    EXPECT_EQ(shown(), stored(all));
    author.chooseAt(header(2), u"Hide Column"_s);

    // They stay hidden when the rows are opened again.
    author.pressBeside(u"Chart1"_s, u"Show Details"_s);
    author.pressBeside(u"Chart1"_s, u"Show Details"_s);
    author.harness.save(u"details-3-again"_s);
    EXPECT_EQ(rows().getModel()->getColumnCount(), 6);
    author.chooseAt(header(0), u"Show All Columns"_s);
    author.harness.save(u"details-4-all"_s);
    EXPECT_EQ(rows().getModel()->getColumnCount(), 7);
    EXPECT_THAT(server.errors, testing::IsEmpty());
}

}  // namespace
}  // namespace host
