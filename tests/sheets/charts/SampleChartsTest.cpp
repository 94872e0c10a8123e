/*
 * Drives the charts of a sample server by taps, presses and the labels of actions, and checks what
 * then stands on the stage, what was asked of the server and, in one test, the server's own data.
 * A test opens a sheet with its own Explorer, works out the stage point of a bar, axis label or
 * legend entry, touches it and chooses an action. touch() and choose() come to rest by themselves;
 * a test that uses the harness directly has to rest itself, or leaves that out to let two steps
 * overlap.
 */
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/chart/Axis.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/Legend.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/DataTipView.h"
#include "fl/widget/tip/ToolTip2.h"
#include "mobile/components/MiniToolbar.h"
#include "platform/control/pane/Scroller.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/support/ScriptedSheet.h"
#include "tests/support/TouchScreen.h"

using namespace Qt::StringLiterals;

namespace mobile {

using fl::VSChartObj;
using platform::Point;

namespace {

// The charts of the sample server are used by touch alone.
class Explorer : public SampleClient
{
public:
    using SampleClient::SampleClient;

    VSChartObj& chart(const QString& name) const { return view<VSChartObj>(name); }
    VSChartObj* maximised()
    {
        // The first cast keeps objects of other classes from being asked for their mode.
        return platform::as<VSChartObj>(harness.findWhere([](platform::DisplayObject& object) {
            return platform::as<VSChartObj>(&object) && platform::as<VSChartObj>(&object)->isInMaxMode();
        }));
    }

    static fl::AreaList barsOf(const VSChartObj& chart)
    {
        return chart.getChartArea()->getPlotArea()->getAllAreas();
    }
    static QString tipOf(const VSChartObj& chart, int bar)
    {
        return platform::as<fl::InteractiveArea>(barsOf(chart).at(std::size_t(bar)))->getToolTip().string();
    }
    // Areas have their bounds in the coordinates of their part, while taps need stage points,
    // hence localToStage(). The point is right until the chart is scrolled or laid out anew, so
    // work it out just before use.
    static Point middleOf(const fl::ChartUIComponent& part, std::size_t index)
    {
        const auto all = platform::as<fl::ContainerArea>(part.getDataArea())->getAllAreas();
        const platform::Rect box = all.at(index)->getBounds();
        return part.localToStage({box.x + box.width / 2, box.y + box.height / 2});
    }

    void touch(Point place, int times = 1)
    {
        // Several taps follow each other without a rest, so that two count as a double tap; the
        // rest afterwards keeps the next touch apart from them.
        for (int i = 0; i < times; ++i)
            harness.tap(place.x, place.y);
        rest();
    }
    void choose(const QString& action)
    {
        // An action that isn't in sight is looked for in the full list of the mini toolbar, which
        // needs a rest before its label can be tapped.
        if (!harness.find(action)) {
            harness.find<MiniToolbar>()->showAllActions();
            rest();
        }
        harness.tapText(action);
        rest();
    }
    void rest()
    {
        settle();
        // What becomes due within this step may need settling too, so settle() is called on both
        // sides of it.
        harness.step(600);
        settle();
    }
    // The numbers of trees and tiles that were asked for since the last call.
    std::pair<int, int> takeRequests()
    {
        // Taking the list also empties it, so a call whose result is dropped sets the count back
        // to nothing.
        const QStringList all = std::exchange(asked, {});
        return {all.filter(u"GetChartAreaEvent"_s).size(), all.filter(u"getAssemblyImage"_s).size()};
    }
};

const QString kOverview = u"Company Overview"_s;

}  // namespace

TEST(SampleChartsTest, ATipTellsWhatTheDataSays)
{
    Explorer client(2048, 1536, 320);
    client.open(kOverview);
    const fl::Plot& plot = client.chart(u"Categories"_s).getPlot();
    const Point bar = client.middleOf(plot, 2);
    client.harness.press(bar.x, bar.y);
    // Held for 1300, which is enough for the tooltip; the tests of the tip view hold for 1700.
    client.harness.step(1300);
    client.harness.release();
    client.rest();
    client.harness.save(u"tablet-tip"_s);
    // The finger has only read.
    EXPECT_TRUE(plot.getSelectedAreas().empty());

    // The expected number comes from the server's own table and is then written as the tip has it,
    // rounded and with English grouping: 12345.6 would be 12,346.
    const double profit =
        client.server.query(u"SELECT SUM(Profit) FROM sales WHERE Category = 'Drinks'"_s)[0][0].toDouble();
    const QString tip = client.harness.find<fl::ToolTip2>()->text().string();
    EXPECT_TRUE(tip.contains(u"Drinks"_s)) << tip.toStdString();
    EXPECT_TRUE(tip.contains(QLocale(QLocale::English).toString(qRound(profit)))) << tip.toStdString();
}

TEST(SampleChartsTest, BrushingOneChartChangesTheOther)
{
    Explorer client;
    client.open(kOverview);
    // This picture serves twice: the chart must differ from it under the brush, and match it pixel
    // for pixel once the brush is cleared.
    const QImage plain = client.harness.picture(client.chart(u"Trend"_s));
    client.touch(client.middleOf(client.chart(u"Categories"_s).getPlot(), 2), 2);
    client.harness.save(u"brushed"_s);
    EXPECT_NE(client.harness.picture(client.chart(u"Trend"_s)), plain);
    client.choose(u"Clear Brush"_s);
    EXPECT_EQ(client.harness.picture(client.chart(u"Trend"_s)), plain);
}

TEST(SampleChartsTest, ZoomExcludeAndDrillAreUndone)
{
    Explorer client(1024, 1100);
    client.open(kOverview);
    VSChartObj& chart = client.chart(u"Categories"_s);
    // Both rounds start from the second of four bars, Dairy. Zoom keeps that one and Exclude Data
    // the other three, so the first bar left tells of Dairy just in the first round.
    for (const auto& [action, left] : {std::pair{u"Zoom"_s, 1u}, {u"Exclude Data"_s, 3u}}) {
        client.touch(client.middleOf(chart.getPlot(), 1));
        client.choose(action);
        EXPECT_EQ(client.barsOf(chart).size(), left);
        EXPECT_EQ(client.tipOf(chart, 0).contains(u"Dairy"_s), left == 1);
        client.choose(u"Clear Zoom"_s);
        EXPECT_EQ(client.barsOf(chart).size(), 4u);
    }

    const fl::Axis& axis = *chart.getChartContainer().getAxes()[1];
    client.touch(client.middleOf(axis, 0));
    client.choose(u"Drill Down"_s);
    EXPECT_GT(client.barsOf(chart).size(), 4u);
    client.touch(client.middleOf(axis, 0));
    client.harness.save(u"drilled"_s);
    client.choose(u"Drill Up"_s);
    EXPECT_EQ(client.barsOf(chart).size(), 4u);

    client.touch(client.middleOf(*chart.getChartContainer().getAxes()[2], 0));
    client.choose(u"Sort"_s);
    EXPECT_TRUE(client.tipOf(chart, 2).contains(u"Drinks"_s));
    // Sorting moves the boxes but not their order in the list: Drinks is still at index 2, now to
    // the left of index 0.
    EXPECT_LT(client.barsOf(chart)[2]->getBounds().x, client.barsOf(chart)[0]->getBounds().x);
}

TEST(SampleChartsTest, TheMaximisedChartWorksAsTheSmallOneDoes)
{
    Explorer client(1080, 1920, 480);
    client.open(u"Orrin Vale Foods/Sales/Sales Explorer"_s);
    client.touch(client.middleOf(client.chart(u"Stack"_s).getPlot(), 1));
    client.harness.save(u"phone-selected"_s);
    // Drops the count of what opening the sheet and selecting asked for.
    client.takeRequests();
    client.choose(u"Maximize"_s);
    VSChartObj* copy = client.maximised();
    ASSERT_TRUE(copy);
    // The chart ends where the mini toolbar hides no more than its margin.
    EXPECT_NEAR(copy->localToStage({0, copy->getChartContainer().getChartSize().height}).y, 1920 - 156, 2);
    EXPECT_EQ(client.takeRequests().first, 1);
    EXPECT_FALSE(copy->hasSelectedAreas());

    const std::size_t all = client.barsOf(*copy).size();
    client.touch(client.middleOf(*copy->getChartContainer().getLegends().at(0), 1));
    client.harness.save(u"phone-maximised"_s);
    client.choose(u"Exclude Data"_s);
    // One entry of the legend takes a quarter of the bars with it. The product comes first, since
    // 3 / 4 alone is 0 in whole numbers.
    EXPECT_EQ(client.barsOf(*client.maximised()).size(), all * 3 / 4);

    client.harness.stage().resize(1920, 1080);
    client.rest();
    EXPECT_EQ(client.maximised()->getChartContainer().getChartSize().width, 1920);

    client.harness.back();
    client.rest();
    const VSChartObj& small = client.chart(u"Stack"_s);
    EXPECT_TRUE(small.isShown());
    EXPECT_EQ(client.barsOf(small).size(), all * 3 / 4);
    EXPECT_EQ(small.getChartContainer().getChartSize().height, small.height());
    // The sheet's toolbar knows what was done to the copy.
    client.choose(u"Clear Zoom"_s);
    EXPECT_EQ(client.barsOf(small).size(), all);
}

TEST(SampleChartsTest, WhatStillWaitsInAMaximisedChartIsDoneWhenThatIsClosed)
{
    Explorer client(1080, 1920, 480);
    client.open(u"Orrin Vale Foods/Sales/Sales Explorer"_s);
    const std::size_t all = client.barsOf(client.chart(u"Stack"_s)).size();
    client.touch(client.middleOf(client.chart(u"Stack"_s).getPlot(), 1));
    client.choose(u"Maximize"_s);
    client.touch(client.middleOf(*client.maximised()->getChartContainer().getLegends().at(0), 1));
    // Its answer may bring other areas.
    client.pane().fireAssetEvent(make<fl::BrushEvent>(u"Regions"));
    // Tapped on the harness, since choose() would rest first and let the brush finish. Closing
    // follows without a rest as well, so the exclusion may still be waiting at that point.
    client.harness.tapText(u"Exclude Data"_s);
    client.harness.back();
    client.rest();
    EXPECT_EQ(client.barsOf(client.chart(u"Stack"_s)).size(), all * 3 / 4);
}

TEST(SampleChartsTest, ALongPressShowsTheTipView)
{
    Explorer client(2048, 1536, 320);
    client.open(u"Orrin Vale Foods/Sales/Sales Explorer"_s);
    const Point bar = client.middleOf(client.chart(u"Regions"_s).getPlot(), 1);
    client.harness.press(bar.x, bar.y);
    client.harness.step(1700);
    client.rest();
    client.harness.release();
    client.rest();
    client.harness.save(u"tablet-tip-view"_s);
    // Held by a Ref, so the view can still be asked after it has closed.
    const Ref<fl::DataTipView> tip = client.chart(u"Regions"_s).getDataTip();
    ASSERT_TRUE(tip && tip->isPopped());

    // The tip doesn't stay beside another bar, whose numbers it would seem to tell.
    client.touch(client.middleOf(client.chart(u"Regions"_s).getPlot(), 0));
    client.harness.save(u"tablet-selected"_s);
    EXPECT_FALSE(tip->isPopped());
}

TEST(SampleChartsTest, AMaximisedChartShowsItsTipViewToo)
{
    for (const int density : {160, 480}) {
        SCOPED_TRACE(density);
        const double dp = density / 160.0;
        Explorer client(360 * dp, 640 * dp, density);
        client.open(u"Orrin Vale Foods/Sales/Sales Explorer"_s);
        VSChartObj& chart = client.chart(u"Regions"_s);
        auto& sheet = *platform::findAncestor<platform::Scroller>(&client.pane());
        // Brings the chart's top to 100 dp below the top of the sheet's view. At density 480 one
        // dp is 3 pixels, so that is 300.
        sheet.setPosition({0, chart.y() - 100 * dp});
        client.rest();
        platform::TouchScreen glass(client.harness);
        const Point bar = client.middleOf(chart.getPlot(), 1);
        glass.swipe(bar, {bar.x + 3 * dp, bar.y}, 70);  // a tap, only a little unsteady
        client.rest();
        EXPECT_EQ(chart.getPlot().getSelectedAreas().size(), 1u);
        client.choose(u"Maximize"_s);

        glass.press(client.middleOf(client.maximised()->getPlot(), 1));
        glass.rest(1700);
        client.rest();
        glass.lift();
        client.rest();
        client.harness.save(u"maximised-tip-view-%1"_s.arg(density));
        // The tip is asked of the small chart, though its maximised copy was pressed.
        const Ref<fl::DataTipView> tip = chart.getDataTip();
        ASSERT_TRUE(tip && tip->isPopped());
        EXPECT_TRUE(client.harness.find(u"Sold here"_s));
        EXPECT_TRUE(client.maximised()->getPlot().getSelectedAreas().empty());

        client.harness.back();
        client.rest();
        EXPECT_FALSE(tip->isPopped());
    }
}

TEST(SampleChartsTest, EachStepAsksOnceForWhatItChanges)
{
    using Requests = std::pair<int, int>;
    Explorer client;
    client.open(kOverview);
    client.rest();
    // There are two charts, each with a title, two axes and a plot.
    EXPECT_EQ(client.takeRequests(), Requests(2, 8));

    client.harness.tapText(u"East"_s);
    client.rest();
    EXPECT_EQ(client.takeRequests(), Requests(2, 8));

    client.touch(client.middleOf(client.chart(u"Categories"_s).getPlot(), 0));
    // Selecting asks for neither trees nor tiles. Maximising then loads one chart with its four
    // tiles, and closing loads the small one again.
    EXPECT_EQ(client.takeRequests(), Requests(0, 0));
    client.choose(u"Maximize"_s);
    EXPECT_EQ(client.takeRequests(), Requests(1, 4));
    client.harness.back();
    client.rest();
    EXPECT_EQ(client.takeRequests(), Requests(1, 4));

    pinch(client.harness, {500, 300}, 1.25);
    client.rest();
    client.harness.save(u"pinched"_s);
    // The pinch asks for both charts again: 2 trees and 2 * 4 tiles.
    EXPECT_EQ(client.takeRequests(), Requests(2, 8));
}

}  // namespace mobile
