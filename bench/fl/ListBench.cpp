/*
 * Scrolls a list of 100,000 rows by one and a half rows a frame and compares that with drawing 51
 * prepared labels into an image. Both sides take their texts from labelOfRow. After the scrolling
 * it also reports how many rows the list has created, against the 50 that fill its height.
 */
#include "bench/BareText.h"
#include "bench/Ratio.h"
#include "fl/widget/list/List2.h"
#include "platform/display/Frames.h"
#include "platform/display/Stage.h"

using namespace platform;

namespace {

constexpr int kWidth = 600;
constexpr int kHeight = 1000;
constexpr int kItems = 100'000;
constexpr int kRowHeight = 20;
constexpr int kShown = kHeight / kRowHeight;
constexpr double kFontSize = 12;
// A finger that moves quickly, in one frame.
constexpr int kWay = 30;

Text labelOfRow(int index)
{
    return Text(QString::asprintf("Order %d of the north region", index));
}

// The rows that one frame shows, as a painter would draw them that knows their glyphs already.
class BareRows
{
public:
    BareRows()
    {
        // One row more than fits: at an offset of 30 pixels row 1 is cut in half, and so is row 51
        // at the bottom.
        for (int i = 0; i <= kShown; ++i)
            rows.emplace_back(labelOfRow(i), kFontSize);
    }

    void paint()
    {
        picture.fill(Qt::white);
        QPainter painter(&picture);
        painter.scale(1 / BareText::kUnits, 1 / BareText::kUnits);
        for (std::size_t i = 0; i < rows.size(); ++i)
            rows[i].paint(painter, 2, double(i) * kRowHeight);
    }

private:
    QImage picture{kWidth, kHeight, QImage::Format_RGB32};
    std::vector<BareText> rows;
};

}  // namespace

BENCH(scrollsList)
{
    const Ref<Stage> stage = make<Stage>();
    stage->resize(kWidth, kHeight);
    const Ref<ValueList> items = make<ValueList>();
    for (int i = 0; i < kItems; ++i)
        items->add(labelOfRow(i));
    const Ref<fl::List2> list = make<fl::List2>();
    list->setRowHeight(kRowHeight);
    list->setStyle(u"fontSize", kFontSize);
    list->setItems(items);
    list->setExplicitSize(kWidth, kHeight);
    stage->application().addElement(list);
    // Runs the first frame here, so that the frames compared below start from a list already in
    // place.
    Frames::run();

    BareRows bare;
    // Declared outside the closures so that each call moves the list on, to 30, 60, 90, rather
    // than back to the same place.
    double place = 0;
    bench::compare(
        "a frame of a scrolled list, to a bare painter", 2,
        [&] {
            return [&] {
                list->scroller().setPosition({0, place += kWay});
                Frames::run();
            };
        },
        [&] { return [&] { bare.paint(); }; }, 201);
    // Read after the scrolling, so that rows created on the way count too. The last argument is 51
    // / 50, or 1.02.
    bench::report("rows of a list of 100,000, to those in sight", double(list->createdRowCount()) / kShown,
                  1 + 1.0 / kShown);
}
