#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/gui/vs/object/chart/Axis.h"
#include "fl/gui/vs/object/chart/ChartScrolling.h"
#include "fl/gui/vs/object/chart/HiddenScrollBar.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/shape/ObjUtil.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/display/Bitmap.h"
#include "tests/sheets/charts/ScriptedChart.h"
#include "tests/support/RunUntil.h"

#include <gmock/gmock.h>

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using platform::Point;
using platform::Rect;

namespace {

class ChartPicturesTest : public ScriptedChart
{
protected:
    // The boxes of the plot's tiles, in the chart's coordinates.
    std::vector<Rect> tiles()
    {
        std::vector<Rect> boxes;
        harness.findWhere([&](platform::DisplayObject& object) {
            if (platform::as<platform::Bitmap>(&object) && object.isInside(&chart().getPlot())) {
                const Point corner = container().stageToLocal(object.localToStage({}));
                boxes.push_back({corner.x, corner.y, object.width(), object.height()});
            }
            return false;
        });
        std::ranges::sort(boxes, {}, &Rect::x);
        return boxes;
    }

    void zoomTo(double scale)
    {
        pane().setZoomScale(scale);
        settle();
    }
};

}  // namespace

TEST_F(ChartPicturesTest, OpeningAsksOnceForTheTreeAndForEachTile)
{
    open({info});
    step(2000);
    EXPECT_EQ(fetched.size(), 3);
    EXPECT_THAT(fetched.filter(u"plot_area"_s).value(0).toStdString(),
                testing::ContainsRegex("operation=getAssemblyImage&vid=vs1&aid=Chart&requiredSize=400X300"
                                       "(&sessionid=[^&]*)?&aname=plot_area&index=0x0&timestamp=[0-9]+$"));
    EXPECT_EQ(fetched.filter(u"bottom_x_axis"_s).size(), 1);
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 1u);
    EXPECT_FALSE(chart().isPending());
    forgetSent();

    run({refresh(info, {{"refresh", false}})});
    EXPECT_TRUE(sent(u"GetChartAreaEvent"_s).empty());
    filter();
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 1u);
}

TEST_F(ChartPicturesTest, AZoomAsksForThePixelsOfTheScreen)
{
    show();
    zoomTo(1.0004);
    EXPECT_TRUE(sent(u"GetChartAreaEvent"_s).empty());
    zoomTo(2);
    EXPECT_EQ(keysOf(u"GetChartAreaEvent"_s), u"name=Chart maxMode=false requiredSize=800X600"_s);
    EXPECT_EQ(container().scaleX(), 0.5);
    EXPECT_TRUE(container().isVisible());
    zoomTo(1.001);
    EXPECT_EQ(last(u"GetChartAreaEvent"_s).text(u"requiredSize"_s), u"400X300"_s);
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 2u);
}

TEST_F(ChartPicturesTest, TilesLandPixelForPixelAtAnyZoom)
{
    // Stripes of one pixel turn grey when they are resampled.
    pictures = [](const QString&) {
        QImage tile(200, 280, QImage::Format_RGB32);
        for (int i = 0; i < 200 * 280; ++i)
            tile.setPixel(i % 200, i / 200, (i + i / 200) % 2 ? 0xFFFFFFFF : 0xFF000000);
        return tile;
    };
    show();
    for (const double zoom : {1.13, 1.5, 1.21}) {
        pinch(onStage({150, 100}), zoom);
        step(600);
        const QImage screen = harness.picture();
        EXPECT_NEAR(container().scaleX() * pane().zoomScale(), 1, 0.001);
        const Point corner = onStage({200, 150});
        for (const int way : {0, 41, 90}) {
            const int x = int(corner.x) + way, y = int(corner.y) + way;
            EXPECT_EQ(std::abs(qRed(screen.pixel(x, y)) - qRed(screen.pixel(x + 1, y))), 255) << zoom;
        }
    }
}

TEST_F(ChartPicturesTest, TheOldPictureStaysUntilTheNewOneHasCome)
{
    tileColour = Qt::red;
    show();
    for (const double zoom : {1.0, 2.0}) {
        const QRgb old = tileColour.rgb() & 0xFFFFFF;
        const Point place = onStage({110, 10});
        tileColour = zoom == 1 ? Qt::green : Qt::blue;
        hold(u"GetChartAreaEvent"_s);
        zoom == 1 ? filter() : zoomTo(zoom);
        // The screen is looked at when the first tile is asked for.
        std::optional<QRgb> meanwhile;
        const auto paint = std::exchange(pictures, {});
        pictures = [&](const QString& address) {
            if (!meanwhile)
                meanwhile = harness.picture().pixel(int(place.x), int(place.y)) & 0xFFFFFF;
            return paint(address);
        };
        release();
        pictures = paint;
        EXPECT_EQ(meanwhile, old) << zoom;
        EXPECT_EQ(pixelAt(110, 10), tileColour.rgb() & 0xFFFFFF);
    }
}

TEST_F(ChartPicturesTest, ThePartsOfAChartShowNewDataTogether)
{
    // The axis is at the bottom, below the plot.
    const Point inPlot{110, 10}, inAxis{110, 290};
    tileColour = Qt::red;
    show();
    for (const int losses : {1, 2}) {
        fetched.clear();
        tileColour = losses == 1 ? Qt::green : Qt::blue;
        std::vector<QRgb> meanwhile;
        const auto paint = pictures;
        pictures = [&](const QString& address) {
            if (address.contains(u"&aname="_s))
                meanwhile.push_back(pixelAt(inPlot.x, inPlot.y));
            const bool isLost =
                address.contains(u"bottom_x_axis"_s) && fetched.filter(u"bottom_x_axis"_s).size() <= losses;
            return isLost || address.contains(u"getErrorMessage"_s) ? QImage() : paint(address);
        };
        filter();
        pictures = paint;
        // The plot waits until the axis has come, or is given up.
        EXPECT_THAT(meanwhile, testing::Each(losses == 1 ? 0xFF0000u : 0x00FF00u));
        EXPECT_EQ(fetched.filter(u"bottom_x_axis"_s).size(), 2);
        EXPECT_EQ(shows(u"The chart could not be loaded."_s), losses == 2);
        if (losses == 1) {
            EXPECT_EQ(pixelAt(inPlot.x, inPlot.y), 0x00FF00u);
            EXPECT_EQ(pixelAt(inAxis.x, inAxis.y), 0x00FF00u);
        }
    }
    harness.save(u"axis-not-loaded"_s);
    takeTraces();
    filter();
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
}

TEST_F(ChartPicturesTest, AnOlderTreeNeverReplacesANewerOne)
{
    show();
    hold(u"GetChartAreaEvent"_s);
    tree.size = {800, 600};
    zoomTo(2);
    const int slow = server.count() - 1;
    tree.size = {1200, 900};
    zoomTo(3);
    server.release(server.count() - 1);
    test::runUntil([&] { return container().getChartSize().width == 1200; });
    server.release(slow);
    // `settle` still counts both as held, and would leave two requests under way.
    do {
        ASSERT_TRUE(test::runUntil([] { return mobile::requestsUnderWay() == 0; }));
        settle();
    } while (mobile::requestsUnderWay() > 0);
    EXPECT_EQ(container().getChartSize().width, 1200);
    EXPECT_FALSE(chart().isPending());
}

TEST_F(ChartPicturesTest, DataThatChangesWhileTheSameSizeIsAskedForIsAskedForAgain)
{
    show();
    hold(u"GetChartAreaEvent"_s);
    filter();
    tree.bars = {{{10, 10, 20, 20}}};
    filter();
    release();
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 2u);
    EXPECT_EQ(chart().getChartArea()->getPlotArea()->getAllAreas().size(), 1u);
}

TEST_F(ChartPicturesTest, AreasThatWereAskedForInAFormerLayoutLeaveTheChartInItsPlace)
{
    show();
    hold(u"GetChartAreaEvent"_s);
    filter();
    const auto layOut = make<fl::VSRefreshEvent>();
    layOut->putNumber(u"propWidth", 500);
    pane().fireAssetEvent(layOut);
    settle();
    info.set({{"pixelOffX", 600}});
    release();
    EXPECT_EQ(chart().x(), 0);
}

// Its areas tell where its notes are, and that is sent.
TEST_F(ChartPicturesTest, TheReportOfANoteMakesNoAreasOld)
{
    show();
    hold(u"GetChartAreaEvent"_s);
    filter();
    fl::ObjUtil::annotationChanged(pane(), u"Note", true);
    step(500);
    release();
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 1u);
}

TEST_F(ChartPicturesTest, ACutTreeAndAFailedRequestLeaveTheOldChart)
{
    tree.bars = {{{10, 10, 20, 20}, 3}};
    show();
    block = tree.bytes().left(100);
    filter();
    EXPECT_EQ(takeTraces().size(), 1u);
    EXPECT_FALSE(chart().isPending());
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
    tapAt(115, 15);
    EXPECT_EQ(selected(), u"Sales^INDEX:3"_s);

    block.reset();
    fail(u"BrushEvent"_s);
    perform(u"Brush"_s);
    EXPECT_FALSE(chart().isPending());
}

TEST_F(ChartPicturesTest, AChartWhoseAreasAreLostSaysSoUntilTheyCome)
{
    show();
    lose(u"GetChartAreaEvent"_s);
    filter();
    EXPECT_TRUE(shows(u"The chart could not be loaded."_s));
    tap(u"OK"_s);
    run({refresh(info)});
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
}

TEST_F(ChartPicturesTest, LostAreasAreAskedForAgainWithoutAWordAndEachTimeLater)
{
    viewsheetInfo.set({{"warningIfNotHitMV", true}});
    show();
    // Each request is tried three times. The next ones follow after 5, 15 and 35 seconds.
    lose(u"GetChartAreaEvent"_s, 9);
    lose(u"CheckNotHitMVEvent"_s, 100);
    filter();
    tap(u"OK"_s);
    // The check that follows the filter.
    step(3000);
    tap(u"OK"_s);
    step(31'000);
    EXPECT_FALSE(shows(u"OK"_s));
    EXPECT_TRUE(sent(u"GetChartAreaEvent"_s).empty());
    EXPECT_TRUE(shows(u"The chart could not be loaded."_s));
    step(2000);
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 1u);
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
}

TEST_F(ChartPicturesTest, LostAreasComeSoonAfterTheConnectionAndRefusedOnesAreAskedForOnce)
{
    show();
    lose(u"GetChartAreaEvent"_s, 1000);
    filter();
    tap(u"OK"_s);
    step(3'600'000);
    lose(u"GetChartAreaEvent"_s, 0);
    step(61'000);
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));

    fail(u"GetChartAreaEvent"_s);
    for (const int losses : {0, 3}) {
        forgetSent();
        lose(u"GetChartAreaEvent"_s, losses);
        filter();
        if (losses > 0) {
            tap(u"OK"_s);
            step(6000);
        }
        EXPECT_TRUE(shows(u"The server failed."_s));
        tap(u"OK"_s);
        chart().fireAndWait(make<fl::BrushEvent>());
        step(3'600'000);
        EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 1u);
    }
}

TEST_F(ChartPicturesTest, AGatewaysPageInPlaceOfTheAreasIsNoRefusal)
{
    show();
    int requests = 0;
    server.otherwise = [&, serve = server.otherwise](const test::ReceivedRequest& request) {
        return ++requests == 2 ? test::Answer{.body = "<html>Back soon</html>"} : serve(request);
    };
    filter();
    EXPECT_EQ(takeTraces().size(), 1u);
    EXPECT_TRUE(shows(u"The chart could not be loaded."_s));
    step(6000);
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
}

TEST_F(ChartPicturesTest, LostPicturesAreAskedForAgainUntilTheServerAnswers)
{
    show();
    bool areLost = true, sendsNothing = false;
    QByteArray reason;
    server.otherwise = [&, serve = server.otherwise](const test::ReceivedRequest& request) {
        if (request.address.contains("getErrorMessage"))
            return test::Answer{.body = reason};
        if (sendsNothing && request.address.contains("getAssemblyImage"))
            return test::Answer();
        if (!areLost || !request.address.contains("getAssemblyImage"))
            return serve(request);
        // The line breaks before an answer, and then in the middle of one.
        return sent(u"GetChartAreaEvent"_s).size() == 1 ? test::Answer{.drop = test::Answer::Drop::read}
                                                        : test::Answer{.body = "12345", .cutAfter = 2};
    };
    filter();
    step(4000);
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 1u);
    // The next ones follow after 5 and 15 seconds.
    step(2000);
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 2u);
    EXPECT_TRUE(shows(u"The chart could not be loaded."_s));
    areLost = false;
    step(8000);
    EXPECT_TRUE(shows(u"The chart could not be loaded."_s));
    step(2000);
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
    EXPECT_FALSE(shows(u"OK"_s));

    // One that the server can't draw would only fail again, whether it says so or sends nothing.
    tileColour = QColor();
    for (const bool saysSo : {true, false}) {
        sendsNothing = !saysSo;
        filter();
        forgetSent();
        step(60'000);
        takeTraces();
        EXPECT_TRUE(shows(u"The chart could not be loaded."_s));
        EXPECT_TRUE(sent(u"GetChartAreaEvent"_s).empty());
    }

    // So would one that it can explain.
    areLost = true;
    sendsNothing = false;
    reason = "Out of memory";
    filter();
    forgetSent();
    tap(u"OK"_s);
    step(60'000);
    EXPECT_FALSE(shows(u"OK"_s));
    EXPECT_TRUE(sent(u"GetChartAreaEvent"_s).empty());
}

TEST_F(ChartPicturesTest, AFailedTileLeavesAChartThatCanBeTouched)
{
    tree.bars = {{{10, 10, 20, 20}, 3}};
    show();
    tileColour = QColor();
    zoomTo(2);
    EXPECT_EQ(fetched.filter(u"getErrorMessage"_s).size(), 3);
    EXPECT_EQ(takeTraces().size(), 3u);
    EXPECT_FALSE(chart().getPlot().isLoaded());
    EXPECT_TRUE(shows(u"The chart could not be loaded."_s));
    harness.save(u"chart-not-loaded"_s);
    tapAt(115, 15);
    EXPECT_TRUE(offered().contains(u"Brush"_s));

    tileColour = Qt::white;
    zoomTo(1);
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
}

TEST_F(ChartPicturesTest, ADragScrollsTilesAndMarksAndSelectsNothing)
{
    tree.whole = {1500, 280};
    tree.bars = {{{0, 0, 240, 280}, 0}, {{250, 10, 20, 20}, 1}};
    show();
    dragOver({290, 100}, {90, 100});
    EXPECT_EQ(selected(), u""_s);
    EXPECT_EQ(tiles(), (std::vector<Rect>{{-100, 0, 1024, 280}, {924, 0, 476, 280}}));

    tapAt(160, 20);
    EXPECT_EQ(selected(), u"Sales^INDEX:1"_s);
    EXPECT_EQ(pixelAt(150, 20), 0x0B6373u);

    // A plot that is as wide as before stays where it was scrolled to. Any other starts over.
    filter();
    EXPECT_EQ(chart().getScrollPositions().x, 200);
    EXPECT_EQ(pixelAt(150, 20), 0x0B6373u);
    tree.whole = {1400, 280};
    filter();
    EXPECT_EQ(tiles().at(0).x, 100);
}

TEST_F(ChartPicturesTest, ACornerOfTheFacetsKnowsWhetherTheyAreScrolled)
{
    tree.whole = {500, 280};
    tree.corner = {60, 280, 40, 20};
    show();
    EXPECT_EQ(fetched.filter(u"&scrolling=false"_s).size(), 4);
    fetched.clear();
    dragOver({290, 100}, {240, 100});
    dragOver({290, 100}, {240, 100});
    ASSERT_EQ(fetched.size(), 1);
    EXPECT_TRUE(fetched[0].contains(u"&aname=facetBL&scrolling=true&"_s));

    // Without its picture, the chart can still be read.
    tileColour = QColor();
    dragOver({140, 100}, {290, 100});
    EXPECT_EQ(takeTraces().size(), 1u);
    EXPECT_FALSE(shows(u"The chart could not be loaded."_s));
}

TEST_F(ChartPicturesTest, AChartThatIsOutOfUseCanStillBeScrolled)
{
    tree.whole = {200, 600};
    tree.content = {0, 0, 380, 300};
    info.add(element("enabled", {{"value", false}}));
    show();
    ASSERT_FALSE(chart().isEnabled());
    const Point plot = onStage({200, 100}), bar = onStage({388, 200});
    harness.hover(plot.x, plot.y);
    harness.hover(bar.x, bar.y);
    tapAt(388, 200);
    EXPECT_GT(chart().getScrollPositions().y, 0);
}

TEST_F(ChartPicturesTest, ANoteHoldsOnToItsElementWhereverThatIsShown)
{
    tree.whole = {1000, 280};
    tree.bars = {{.box = {30, 30, 60, 90}, .row = 4, .isTriangle = true}};
    show();
    const auto anchor = [this] { return chart().getAnnotationAnchor(4, -1, u"Sales").value(); };
    const Point origin{chart().x() + container().x(), chart().y() + container().y()};
    EXPECT_EQ(anchor().point, fl::Position(origin.x + 160, origin.y + 75));
    zoomTo(2);
    EXPECT_EQ(anchor().point, fl::Position(origin.x + 80, origin.y + 37.5));
    // A country is marked at its centre of gravity.
    chart().getChartInfo()->setRTChartType(fl::GraphTypes::CHART_MAP);
    EXPECT_EQ(anchor().point, fl::Position(origin.x + 75, origin.y + 45));
    EXPECT_FALSE(chart().getAnnotationAnchor(5, -1, u"Sales"));
}

TEST_F(ChartPicturesTest, APixelTooMuchIsNoReasonToScroll)
{
    tree.leftAxisWidth = 0;
    tree.whole = {201, 282};
    show();
    EXPECT_EQ(container().scrolling().getHScroll().maximum(), 0);
    EXPECT_EQ(container().scrolling().getVScroll().maximum(), 2);
    EXPECT_EQ(container().getAxes()[2]->bounds(), (Rect{97, 0, 3, 280}));
}

TEST_F(ChartPicturesTest, InManualModeAChartWaitsUnderACover)
{
    show();
    chart().setAutoRefresh(false);
    filter();
    EXPECT_EQ(keysOf(u"CancelEvent"_s), u"name=Chart"_s);
    EXPECT_TRUE(chart().isDirty());
    EXPECT_TRUE(sent(u"GetChartAreaEvent"_s).empty());

    chart().refreshChart(true, true);
    settle();
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 1u);
    EXPECT_FALSE(chart().isDirty());
    filter();
    chart().setAutoRefresh(true);
    settle();
    EXPECT_EQ(sent(u"GetChartAreaEvent"_s).size(), 2u);
    EXPECT_FALSE(chart().isDirty());
}

}  // namespace mobile
