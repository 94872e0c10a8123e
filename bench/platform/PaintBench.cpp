/*
 * Measures how long 1,200 text fields take to paint through the renderer. Cells builds the display
 * objects on a stage and paints them once, so that later paints find them laid out. BareCells
 * draws the same texts and borders straight with a QPainter, as the yardstick. One benchmark
 * compares a full repaint with that, the other compares the repaint after one changed text with a
 * full repaint.
 */
#include "bench/BareText.h"
#include "bench/Ratio.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/text/TextField.h"

using namespace platform;

namespace {

// 30 columns of 68 and 40 rows of 38 take 2040 by 1520 pixels, so all 1,200 cells lie within the
// picture.
constexpr int kWidth = 2048;
constexpr int kHeight = 1536;
constexpr int kColumns = 30;
constexpr int kRows = 40;
constexpr int kCellWidth = 68;
constexpr int kCellHeight = 38;
constexpr double kFontSize = 12;
constexpr std::uint32_t kInk = 0x1F2933;
constexpr std::uint32_t kLines = 0xC0C8D0;

Text cellText(int number)
{
    // Number 615 gives 5305.15, from 1000 + 615 * 7 and 615 % 100.
    return Text(QString::asprintf("%d.%02d", 1000 + number * 7, number % 100));
}

// A table's worth of light fields with borders, laid out and painted once.
class Cells
{
public:
    Cells()
    {
        stage->resize(kWidth, kHeight);
        TextFormat format;
        format.size = kFontSize;
        format.colour = kInk;
        for (int i = 0; i < kColumns * kRows; ++i) {
            const auto cell = make<TextField>();
            cell->setFormat(format);
            cell->setText(cellText(i));
            // The index runs along the rows: cell 615 is in column 15 of row 20, at x 1020 and y
            // 760.
            cell->move(i % kColumns * kCellWidth, i / kColumns * kCellHeight);
            cell->setActualSize(kCellWidth, kCellHeight);
            drawBorder(*cell);
            stage->application().addChild(cell);
            cells.push_back(cell);
        }
        stage->renderer().paint();
    }

    static void drawBorder(DisplayObject& cell)
    {
        Surface& surface = cell.surface();
        surface.lineStyle({.colour = kLines, .snapped = true});
        surface.moveTo(0, 0);
        surface.lineTo(kCellWidth, 0);
        surface.lineTo(kCellWidth, kCellHeight);
        surface.lineTo(0, kCellHeight);
        surface.lineTo(0, 0);
    }

    Ref<Stage> stage = make<Stage>();
    std::vector<Ref<TextField>> cells;
};

// The same glyphs and lines, ready to be drawn by a painter and nothing else.
class BareCells
{
public:
    BareCells()
    {
        for (int i = 0; i < kColumns * kRows; ++i)
            texts.emplace_back(cellText(i), kFontSize);
    }

    void paint()
    {
        picture.fill(Qt::white);
        QPainter painter(&picture);
        painter.setPen(QColor::fromRgb(kInk));
        // BareText lays its glyphs out kUnits times enlarged, so the painter is scaled back by as
        // much. The borders are given in whole pixels, hence the reset before them.
        painter.scale(1 / BareText::kUnits, 1 / BareText::kUnits);
        for (int i = 0; i < kColumns * kRows; ++i)
            texts[std::size_t(i)].paint(painter, i % kColumns * kCellWidth + 2,
                                        i / kColumns * kCellHeight + 2);
        painter.resetTransform();
        const QColor colour = QColor::fromRgb(kLines);
        for (int i = 0; i < kColumns * kRows; ++i) {
            const int x = i % kColumns * kCellWidth, y = i / kColumns * kCellHeight;
            painter.fillRect(x, y, kCellWidth, 1, colour);
            painter.fillRect(x + kCellWidth, y, 1, kCellHeight, colour);
            painter.fillRect(x, y + kCellHeight, kCellWidth, 1, colour);
            painter.fillRect(x, y, 1, kCellHeight, colour);
        }
    }

private:
    QImage picture{kWidth, kHeight, QImage::Format_RGB32};
    std::vector<BareText> texts;
};

}  // namespace

BENCH(paintsCells)
{
    Cells cells;
    BareCells bare;
    bench::compare(
        "all 1,200 cells, to a bare painter", 2,
        [&] {
            // The damage is marked outside the returned lambda, which does nothing but paint.
            Renderer::damage(*cells.stage);
            return [&] { cells.stage->renderer().paint(); };
        },
        [&] { return [&] { bare.paint(); }; });
}

BENCH(paintsOneCell)
{
    Cells cells;
    int changes = 0;
    bench::compare(
        "one changed cell, to all 1,200", 0.02,
        [&] {
            // The counter goes up first, so each round sets another text and something has to be
            // redrawn: the cell starts with 5305.15, then shows 1007.01, 1014.02 and so on.
            cells.cells[615]->setText(cellText(++changes));
            return [&] { cells.stage->renderer().paint(); };
        },
        [&] {
            Renderer::damage(*cells.stage);
            return [&] { cells.stage->renderer().paint(); };
        });
}
