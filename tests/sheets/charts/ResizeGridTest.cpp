/*
 * Checks what dragging the handles of a chart's resize grid does to the chart's own info and
 * descriptors. A drag builds a new grid from the tree as it then is, takes the first handle under
 * the start point and moves it once to the end point. Drags change the descriptors but not the
 * tree, so a test that goes on from a new layout sets that by hand.
 */
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/graph/ResizeGrid.h"
#include "tests/sheets/charts/ScriptedChart.h"

using namespace Qt::StringLiterals;

namespace mobile {

using fl::Dimension;
using fl::LegendsDescriptor;
using platform::Point;

namespace {

class ResizeGridTest : public ScriptedChart
{
protected:
    ResizeGridTest()
    {
        tree.size = {500, 400};
        tree.content = {0, 0, 400, 400};
        tree.legend = {400, 0, 100, 80};
        tree.legendItems = 2;
        show();
    }

    LegendsDescriptor& legends() const { return *chart().getChartDescriptor()->getLegendsDescriptor(); }
    fl::ResizeGrid grid() const
    {
        return {chart().getChartInfo(), tree.read(), legends().getOption(), chart().getChartDescriptor(),
                scale};
    }
    double scale = 1;
    // Released before any move is heard.
    bool drag(Point from, Point way) const
    {
        const Ref<fl::Indicator> handle = grid().getIndicators(from.x, from.y).at(0);
        handle->setStartPoint(from);
        return handle->updateInfos(from.x + way.x, from.y + way.y);
    }
};

}  // namespace

TEST_F(ResizeGridTest, ALegendIsPlacedFreelyResizedAndDockedAgain)
{
    EXPECT_FALSE(drag({450, 10}, {0, 0}));
    EXPECT_FALSE(drag({450, 10}, {20, 5}));
    ASSERT_TRUE(drag({450, 10}, {-200, 40}));
    const fl::LegendDescriptor& legend = *legends().getColorLegendDescriptor();
    EXPECT_EQ(legends().getOption(), LegendsDescriptor::IN_PLACE);
    // These are shares of the whole chart of 500 by 400. The box lands at 400 - 200 = 200 and 0 +
    // 40 = 40, which gives 0.4 and 0.1; its 100 by 80 gives 0.2 by 0.2.
    EXPECT_EQ(legend.getPosition(), fl::Position(0.4, 0.1));
    EXPECT_EQ(legend.getPreferredSize(), Dimension(0.2, 0.2));

    // The right edge is dragged, and stops at the content's.
    tree.legend = {200, 40, 100, 80};
    ASSERT_TRUE(drag({300, 80}, {999, 30}));
    // From 200 to the content's edge at 400 are 200 of 500; the 30 downwards don't count for a
    // right edge.
    EXPECT_EQ(legend.getPreferredSize(), Dimension(0.4, 0.2));

    // The last two moves take the box past both the left and the bottom edge: by 10 and 40 for the
    // bottom dock, by 40 and 10 for the left one.
    const std::pair<Point, int> docks[] = {{{150, 0}, LegendsDescriptor::RIGHT},
                                           {{-210, 320}, LegendsDescriptor::BOTTOM},
                                           {{-240, 290}, LegendsDescriptor::LEFT}};
    for (const auto& [way, side] : docks) {
        legends().setOption(LegendsDescriptor::IN_PLACE);
        legends().setPreferredSize(Dimension(0.5, 0.5));
        ASSERT_TRUE(drag({250, 50}, way));
        EXPECT_EQ(legends().getOption(), side);
        EXPECT_FALSE(legends().getPreferredSize());
    }
}

TEST_F(ResizeGridTest, TheDividerKeepsItsLimits)
{
    // The content would be 249 or 451 wide here; 250, half of the 500, is still allowed below.
    EXPECT_FALSE(drag({400, 50}, {-151, 0}));
    EXPECT_FALSE(drag({400, 50}, {51, 0}));
    ASSERT_TRUE(drag({400, 50}, {-150, 0}));
    EXPECT_EQ(chart().getChartDescriptor()->getPreferredSize(), Dimension(250, 400));
    EXPECT_EQ(legends().getPreferredSize(), Dimension(0.5, 0.2));
}

TEST_F(ResizeGridTest, AxesAndFacetsTakeTheirSizes)
{
    const fl::VSChartInfo& binding = *chart().getChartInfo();
    const auto region = platform::as<fl::ChartRef>(binding.getXField(0))->getAxisDescriptor();
    ASSERT_TRUE(drag({150, 280}, {0, -10}));
    // The axis is 20 high in the tree and grows upwards: 20 + 10. The next drag starts from 20
    // again and would leave less than nothing, so it stops at 1.
    EXPECT_EQ(region->getAxisHeight(), 30);
    ASSERT_TRUE(drag({150, 280}, {0, 99}));
    EXPECT_EQ(region->getAxisHeight(), 1);
    ASSERT_TRUE(drag({100, 100}, {15, 0}));
    EXPECT_EQ(platform::as<fl::ChartRef>(binding.getYField(0))->getAxisDescriptor()->getAxisWidth(), 55);
    // On a sheet that is zoomed to 200 %.
    scale = 0.5;
    ASSERT_TRUE(drag({150, 280}, {0, -10}));
    // (20 + 10) * 0.5.
    EXPECT_EQ(region->getAxisHeight(), 15);

    tree.facets = {100, 200, 300};
    ASSERT_TRUE(drag({198, 100}, {50, 0}));
    // The facets are 100 wide, so 50 more make 1.5 of one; the scale of 0.5 doesn't change a
    // ratio.
    EXPECT_EQ(binding.getUnitWidthRatio(), 1.5);
    EXPECT_TRUE(binding.isWidthResized());
    fl::ResizeGrid scrolled = grid();
    scrolled.scrolled(30, 0);
    EXPECT_TRUE(scrolled.getIndicators(198, 100).empty());
    EXPECT_EQ(scrolled.getIndicators(168, 100).size(), 1u);

    tree.isScripted = true;
    EXPECT_TRUE(grid().getIndicators(198, 100).empty());
}

}  // namespace mobile
