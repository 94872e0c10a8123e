/*
 * Measures a chart of 50,000 scattered points in three ways: reading it from bytes, finding the
 * area under a touch, and drawing the frame after a tap. Each is set against a plainer job:
 * skimming the same bytes, searching 500 points, or painting two tiles. Points and touches both
 * take their places from placeOf, so a touch made from a point's number falls inside that point's
 * shape.
 */
#include "bench/Ratio.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "tests/sheets/charts/Trees.h"

#include <random>

#include <QPainter>

using namespace fl;
using platform::Point;

namespace {

constexpr int kSide = 1024;
constexpr int kWidth = 2 * kSide;

// Spreads the points by multiples of two primes, modulo the room there is: point 1 lands at 1802,
// 184. The 9 taken off keeps a shape of 6 by 6 within the plot, and the long long factors keep
// 50,000 * 104729 from overflowing an int.
Point placeOf(int point)
{
    return {double(point * 7919LL % (kWidth - 9)), double(point * 104729LL % (kSide - 9))};
}

// A plot of two tiles, with about eight points in each cell of its grid.
trees::Tree scatter(int points)
{
    trees::Tree tree{
        .size = {kWidth, kSide}, .content = {0, 0, kWidth, kSide}, .plot = {0, 0, kWidth, kSide}};
    tree.whole = tree.size;
    // For 50,000 points this is the root of 6250, cut to 79; for 500 it is 7.
    tree.cells = int(std::sqrt(points / 8.0));
    for (int i = 0; i < points; ++i)
        tree.bars.push_back({{placeOf(i).x, placeOf(i).y, 6, 6}, i});
    return tree;
}

// The same fields through the byte reader, with nothing kept.
void skim(const QByteArray& block, int points)
{
    ByteReader bytes(block);
    const auto head = [&bytes] {
        bytes.readInt32();
        bytes.readText();
        bytes.readText();
        for (int i = 0; i < 4; ++i)
            bytes.readFloat32();
        bytes.readInt32();
    };
    const auto ints = [&bytes](int count) {
        for (int i = 0; i < count; ++i)
            bytes.readInt32();
    };
    const auto twoFlags = [&bytes] { bytes.readFlag(), bytes.readFlag(); };
    // The first readText of the loop has to begin two bytes before this tag, so the block must
    // contain it.
    bytes.setPosition(int(block.indexOf("QGRV")) - 2);
    for (int i = 0; i < points; ++i) {
        bytes.readText();
        head();
        ints(3), twoFlags(), ints(2), twoFlags(), ints(5), twoFlags(), ints(1);
    }
    // Read in a statement of its own, because C++ doesn't fix the order of two reads within one
    // product.
    const int rows = bytes.readInt32();
    for (int left = rows * bytes.readInt32(); left > 0; --left) {
        head();
        ints(bytes.readInt32());
    }
}

// Touches on points from all over the chart, in no order that the processor could learn.
auto finding(const Ref<ChartArea>& chart, int points)
{
    std::vector<Point> touches;
    // The default seed gives the same touches in each run of the program.
    std::minstd_rand chance;
    for (int i = 0; i < 5000; ++i)
        touches.push_back(placeOf(int(chance() % unsigned(points))) + Point{2, 2});
    return [=] {
        for (const Point touch : touches)
            benchmark::DoNotOptimize(chart->getPlotArea()->getAreas(touch));
    };
}

}  // namespace

BENCH(readsAChartsAreas)
{
    const QByteArray block = scatter(50'000).bytes();
    // The closure holds the chart, so what a call has read isn't freed before that call ends.
    bench::compare(
        "50,000 points read / their bytes read", 5,
        [&] { return [&, chart = Ref<ChartArea>()]() mutable { chart = trees::read(block); }; },
        [&] { return [&] { skim(block, 50'000); }; });
}

BENCH(findsAPoint)
{
    const Ref<ChartArea> many = scatter(50'000).read(), few = scatter(500).read();
    bench::compare(
        "a point found among 50,000 / among 500", 3, [&] { return finding(many, 50'000); },
        [&] { return finding(few, 500); });
}

BENCH(changesAChartsSelection)
{
    QImage tile(kSide, kSide, QImage::Format_RGB32);
    tile.fill(Qt::white);
    const auto stage = make<platform::Stage>();
    stage->resize(kWidth, kSide);
    // Without a server the tiles lie behind the chart, where they cost the same.
    for (const int x : {0, kSide}) {
        const auto bitmap = make<platform::Bitmap>(tile);
        bitmap->move(x, 0);
        stage->application().addChild(bitmap);
    }
    const auto chart = make<VSChartObj>();
    stage->application().addChild(chart);
    chart->getChartContainer().setChartArea(scatter(50'000).read());
    // The chart's first frame is done here, before the taps begin.
    platform::Frames::run();

    int tapped = 0;
    const auto tap = [&] {
        // Going on by 977 points takes each tap to another shape than the one before; the first
        // lands at 899, 115. The count is captured by reference, so copies of the closure share
        // it.
        const Point place = placeOf(tapped += 977) + Point{2, 2};
        stage->pointer().press(place, platform::Pointer::Source::touch);
        stage->pointer().release(place, platform::Pointer::Source::touch);
        platform::Frames::run();
        // Without a selection the frame would have had no change to show.
        if (!chart->hasSelectedAreas())
            std::abort();
    };
    QImage screen(kWidth, kSide, QImage::Format_RGB32);
    const auto paintTiles = [&] {
        QPainter painter(&screen);
        painter.drawImage(0, 0, tile);
        painter.drawImage(kSide, 0, tile);
    };
    bench::compare(
        "a tap and its frame / the tiles painted", 1.5, [&] { return tap; }, [&] { return paintTiles; });
}
