#include "fl/data/adhoc/TableCellBinding.h"
#include "fl/data/vs/table/TableLayout.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "tests/support/Printers.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

// A layout of six columns, whose regions have these counts of rows; a negative number hides one.
Ref<TableLayout> layoutOf(std::initializer_list<int> regions)
{
    QByteArray text = R"(<tableLayout mode="8" columns="6"><hregions>)";
    for (const int rows : regions) {
        text += R"(<layoutRegion><region visible=")" + QByteArray(rows > 0 ? "true" : "false") +
                R"(" rows=")" + QByteArray::number(std::abs(rows)) + R"("/></layoutRegion>)";
    }
    const auto layout = make<TableLayout>();
    layout->parseXML(Xml::parse(text + "</hregions></tableLayout>"));
    return layout;
}

// A layout with an area of two columns by three rows, at row 2 and column 1.
Ref<TableLayout> withArea()
{
    const Ref<TableLayout> layout = layoutOf({10});
    layout->setCellSpan(2, 1, Dimension(2, 3));
    return layout;
}

}  // namespace

TEST(TableLayout, AreasFollowRowsAndColumns)
{
    for (const auto& [row, anchor, height] : {std::tuple(2, 3, 3), {3, 2, 4}, {4, 2, 4}, {5, 2, 3}}) {
        const Ref<TableLayout> layout = withArea();
        layout->insertRow(row, false);
        EXPECT_EQ(layout->getCellSpan(anchor, 1), Dimension(2, height)) << row;
    }
    for (const int row : {2, 3, 4}) {
        const Ref<TableLayout> layout = withArea();
        layout->removeRow(row);
        EXPECT_EQ(layout->getCellSpan(2, 1), Dimension(2, 2)) << row;
    }
    for (const int col : {1, 2}) {
        const Ref<TableLayout> layout = withArea();
        layout->removeColumn(col);
        EXPECT_EQ(layout->getCellSpan(2, 1), Dimension(1, 3)) << col;
    }
}

TEST(TableLayout, AreasNeverOverlapNorLeaveTheTable)
{
    const Ref<TableLayout> layout = withArea();
    EXPECT_EQ(layout->findSpan(3, 2), (CellArea{-1, -1, 1, 2}));
    layout->setCellSpan(3, 1, Dimension(2, 2));
    EXPECT_EQ(layout->getCellSpan(2, 1), Dimension(2, 3));
    layout->setCellSpan(4, 2, Dimension(9, 2));
    EXPECT_FALSE(layout->findSpan(2, 1));
    EXPECT_EQ(layout->getCellSpan(4, 2), Dimension(4, 2));
}

TEST(TableLayout, RowsAreFoundPastHiddenRegions)
{
    const Ref<TableLayout> layout = layoutOf({2, -3, 2, 1});
    EXPECT_EQ(layout->getRowCount(), 5);
    EXPECT_EQ(layout->getRegionIndex(4)->region, layout->getHRegions()[1]);
    EXPECT_FALSE(layout->getRegionIndex(8));

    const Ref<TableLayout> plain = layoutOf({1, 2});
    plain->ensureCellBinding(2, 5);
    plain->removeRow(0);
    EXPECT_EQ(plain->getHRegions().size(), 1u);
    EXPECT_TRUE(plain->getCellBinding(1, 5));
}

TEST(CrosstabRefs, AreEqualByWhatTakesEffect)
{
    const auto a = make<VSDimensionRef>(), b = make<VSDimensionRef>();
    b->setCaption(u"Other");
    EXPECT_TRUE(a->equals(b));
    b->setSortByColValue(u"Sales");
    EXPECT_TRUE(a->mixedEquals(b));
    a->setOrder(XConstants::SORT_VALUE_ASC);
    b->setOrder(XConstants::SORT_VALUE_ASC);
    EXPECT_FALSE(a->mixedEquals(b));

    const auto sum = make<VSAggregateRef>(), none = make<VSAggregateRef>();
    sum->setFormulaValue(u"Sum");
    none->setFormulaValue(u"None");
    EXPECT_TRUE(sum->equals(none) && !sum->equalsContent(none));
    EXPECT_TRUE(sum->isAggregated() && !none->isAggregated());
}
