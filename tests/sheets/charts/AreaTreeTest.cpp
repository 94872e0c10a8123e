#include "fl/graph/ChartDataPath.h"
#include "tests/sheets/charts/Trees.h"
#include "tests/support/Printers.h"

#include <gtest/gtest.h>

namespace fl {

using platform::Point;
using platform::Rect;
using trees::Tree;

namespace {

const QByteArray kOnePoint = QByteArray::fromHex(
    "0000000100045152495200000000000000000000439600004348000000000000000000040006526567696f6e000445617374"
    "000553616c65730005312c323334010000000101010101010101000000000100045152495200000000000000000000439600"
    "0043480000010101010000000000000000010000000100000001000451524952000000000000000000004396000043480000"
    "0000000000000001000451475256000000010004515249520000424800004270000041200000412000000000000300000002"
    "0000000200000004000000070101000000000000000000000000000400000000000000010000000200000003"
    "0001ffffffff00000001000000010000000100045152495200000000000000000000439600004348000000000000000000"
    "0100000000000000000000000000000000000000004072c00000000000406900000000000000000000000000000000000100"
    "000000");

template <class T>
Ref<T> boxOf(const Rect& box)
{
    const auto region = make<T>();
    region->setInfo(u"box", box.x, box.y, box.width, box.height);
    return region;
}

Ref<PolygonRegion> polygonOf(std::vector<double> xs, std::vector<double> ys, int count)
{
    const auto polygon = make<PolygonRegion>();
    polygon->setInfo(std::move(xs), std::move(ys), count);
    return polygon;
}

Tree full()
{
    return {.cells = 2, .bars = {{{10, 10, 150, 200}, 3}}, .legend = {300, 0, 100, 120}, .legendItems = 3};
}

}  // namespace

TEST(AreaTreeTest, APointTellsItsTipAndItsRows)
{
    const Ref<ChartArea> chart = trees::read(kOnePoint);
    EXPECT_EQ(chart->getBounds(), (Rect{0, 0, 300, 200}));
    EXPECT_FALSE(chart->getBottomXAxisArea() || chart->getLegendsArea());
    const AreaList under = chart->getPlotArea()->getVisualObjects({55, 65});
    ASSERT_EQ(under.size(), 1u);
    EXPECT_EQ(as<VisualObjectArea>(under[0])->getToolTip(), u"Region: East\nSales: 1,234");
    EXPECT_EQ(under[0]->getBrushPrefix(), u"Sales^INDEX:4``Sales^INDEX:7");
    EXPECT_TRUE(chart->getPlotArea()->getAreas({60, 65}).empty());
}

TEST(AreaTreeTest, APolygonIsHitByItsShapeNotByItsBox)
{
    const Ref<ChartArea> chart = Tree{.bars = {{.box = {0, 0, 90, 90}, .isTriangle = true}}}.read();
    EXPECT_EQ(chart->getPlotArea()->getAreas({10, 80}).size(), 1u);
    EXPECT_TRUE(chart->getPlotArea()->getAreas({80, 10}).empty());
}

TEST(AreaTreeTest, AxesAndLegendsNameWhatLiesUnderAPoint)
{
    const Ref<ChartArea> chart = full().read();
    const Ref<DefaultArea> label = chart->getBottomXAxisArea()->getBrushingArea({60, 999});
    EXPECT_EQ(label->getBrushPrefix(), u"Region^VALUE:West");
    EXPECT_EQ(label->getChartDataPath()->getID(), u"axisLabel,x,Region,null,West");
    EXPECT_EQ(chart->getBottomXAxisArea()->getSelectedLabelAreas({60, 0}).size(), 2u);
    EXPECT_FALSE(ChartArea::supportBrush(chart->getLeftYAxisArea()->getArea({0, 10}).get()));

    // The block says its height first, a legend its width.
    const LegendArea& legend = *chart->getLegendsArea()->getLegendAreas().at(0);
    EXPECT_EQ(chart->getLegendsArea()->getMinSize(), Dimension(50, 10));
    EXPECT_EQ(legend.getMinSize(), Dimension(10, 50));
    EXPECT_EQ(legend.getArea({5, 5})->getLabel(), u"Kind");
    const Ref<DefaultArea> item = legend.getArea({5, 45});
    EXPECT_EQ(item->getBrushPrefix(), u"Kind^VALUE:K1");
    EXPECT_EQ(as<SelectableArea>(item)->getSelectionType(), u"LegendItemArea_Color false Kind");
    EXPECT_FALSE(legend.getArea({5, 110}));
}

TEST(AreaTreeTest, ARangeFindsEachAreaOnceWhereverItsCornersLie)
{
    const Ref<ChartArea> chart = full().read();
    EXPECT_EQ(chart->getPlotArea()->getRangeAreas({0, 0, 199, 279}).size(), 1u);
    EXPECT_EQ(chart->getPlotArea()->getRangeAreas({-10, -10, 500, 500}).size(), 1u);
    EXPECT_TRUE(chart->getPlotArea()->getRangeAreas({160, 0, 30, 279}).empty());
}

TEST(AreaTreeTest, SortedAreasAreFoundInWholePixels)
{
    Tree tree{.bars = {{{0, 0, 100, 5}}, {{110, 0, 90, 5}}, {{210, 0, 90, 5}}}};
    const SortedAreaLocator locator(tree.read()->getPlotArea()->getAllAreas(), u"Horizontal");
    for (const auto& [x, index] : {std::pair{-0.5, 0}, {100.9, 0}, {101, -1}, {110, 1}, {300, 2}, {301, -1}})
        EXPECT_EQ(locator.getAreaIndex({x, 999}), index) << x;
    using Indexes = std::vector<int>;
    EXPECT_EQ(locator.getRangeAreaIndexes({50, 0, 100, 1}), (Indexes{0, 1}));
    EXPECT_EQ(locator.getRangeAreaIndexes({50, 0, 300, 1}), (Indexes{0, 1, 2}));
    EXPECT_EQ(locator.getRangeAreaIndexes({105, 0, 245, 1}), Indexes());
}

TEST(AreaTreeTest, RegionsHoldTheirLeftAndTopEdgesOnly)
{
    const auto rectangle = boxOf<RectangleRegion>({10, 10, 20, 20});
    const auto ellipse = boxOf<EllipseRegion>({0, 0, 100, 100});
    const auto square = polygonOf({0, 10, 10, 0, 0}, {0, 0, 10, 10, 0}, 5);
    const auto triangle = polygonOf({0, 100, 0, 0}, {0, 0, 100, 0}, 99);
    const std::tuple<Ref<Region>, Point, bool> points[] = {{rectangle, {10, 10}, true},
                                                           {rectangle, {30, 10}, false},
                                                           {ellipse, {1, 1}, true},
                                                           {square, {0, 5}, true},
                                                           {square, {10, 5}, false},
                                                           {square, {5, 10}, false},
                                                           {triangle, {40, 40}, true},
                                                           {triangle, {60, 60}, false},
                                                           {polygonOf({0, 9}, {0, 9}, 2), {1, 1}, false}};
    for (const auto& [region, point, isInside] : points)
        EXPECT_EQ(region->contains(point.x, point.y), isInside)
            << region->toString().utf8() << " at " << point.x;

    const std::tuple<Ref<Region>, Rect, bool> ranges[] = {
        {rectangle, {30, 10, 5, 5}, false}, {rectangle, {29.5, 29.5, 1, 1}, true},
        {rectangle, {15, 15, 0, 5}, false}, {ellipse, {0, 0, 10, 10}, false},
        {ellipse, {0, 45, 10, 10}, true},   {triangle, {60, 60, 20, 20}, false},
        {triangle, {-5, 40, 200, 2}, true}, {triangle, {-5, -5, 200, 200}, true}};
    for (const auto& [region, range, meets] : ranges)
        EXPECT_EQ(region->intersects(range), meets) << region->toString().utf8() << " from " << range.x;

    for (const Ref<Region>& region : {Ref<Region>(ellipse), Ref<Region>(square)})
        EXPECT_TRUE(region->equals(region->clone()));
    EXPECT_FALSE(ellipse->equals(boxOf<RectangleRegion>({0, 0, 100, 100})));
}

TEST(AreaTreeTest, ATreeThatIsCutAnywhereIsRefused)
{
    const QByteArray whole = full().bytes();
    EXPECT_FALSE(trees::read({}));
    EXPECT_TRUE(trees::read(whole + "more"));
    // Only the lines at the very end may be missing.
    for (int length = 1; length < whole.size(); ++length) {
        if (length != whole.size() - 4) {
            EXPECT_THROW(trees::read(whole.left(length)), ReadError) << length;
        }
    }
}

TEST(AreaTreeTest, NoCountIsBelieved)
{
    const QByteArray whole = full().bytes();
    int refused = 0;
    for (const char* lie : {"7fffffff", "80000000", "7ff80000"}) {
        for (int place = 0; place + 4 <= whole.size(); ++place) {
            try {
                const Ref<ChartArea> chart =
                    trees::read(QByteArray(whole).replace(place, 4, QByteArray::fromHex(lie)));
                if (const PlotArea* plot = chart->getPlotArea()) {
                    EXPECT_LE(plot->getRows() * plot->getCols(), 1024);
                    EXPECT_LE(plot->getRangeAreas({0, 0, 999, 999}).size(), 1u);
                }
            } catch (const ReadError&) {
                ++refused;
            }
        }
    }
    EXPECT_GT(refused, whole.size());
}

TEST(AreaTreeTest, ContainersCantNestWithoutEnd)
{
    const QByteArray name = "quorvane.report.composition.region.SortedContainerArea";
    const QByteArray holdsOne = QByteArray::fromHex("000000000000000000000001");
    const QByteArray nested = (holdsOne + '\0' + char(name.size()) + name).repeated(100'000);
    EXPECT_THROW(trees::read(QByteArray(13, '\0') + nested), ReadError);
}

}  // namespace fl
