/*
 * Measures a tablet sheet of up to 500 text cards, ten in a row: opening it, refreshing a single
 * card, and panning. Cards reach the sheet as server commands, through the same Sheet::carryOut
 * for an opening as for a refresh. Panning is compared with paintBare, which draws the same cards
 * at the same offset with plain rectangles and prepared texts. The constants for the card layout
 * serve both sides, so a change to them changes both pictures.
 */
#include "bench/BareText.h"
#include "bench/Ratio.h"
#include "bench/mobile/Sheet.h"
#include "sample/kit/wire/Look.h"

using namespace Qt::StringLiterals;
using namespace platform;
using bench::Sheet;
using sample::Element;

// A sheet of cards, each a text with a ground and a border, on a tablet.

namespace {

constexpr int kColumns = 10;
constexpr int kCardWidth = 200;
constexpr int kCardHeight = 80;
// From one card to the next.
constexpr int kAcross = 204;
constexpr int kDown = 90;
constexpr int kFontSize = 28;

QString cardText(int number)
{
    return QString::asprintf("%d.%02d", 1000 + number * 7, number % 100);
}

Element card(int number, const QString& text)
{
    // Places are worked out in pixels and then split into a grid cell and an offset within it.
    // Card 55 lies at 1020, 450, which is column 14 with 40 pixels over, and row 25 with none.
    const int x = number % kColumns * kAcross, y = number / kColumns * kDown;
    const QString name = u"Card%1"_s.arg(number);
    const sample::Look look{
        .size = kFontSize, .ground = sample::colour::kGround, .lines = sample::Look::Around};
    return sample::element("assemblyInfo", {{"class", "quorvane.uql.viewsheet.internal.TextVSAssemblyInfo"},
                                            {"x", x / 70},
                                            {"y", y / 18},
                                            {"width", 3},
                                            {"height", 5},
                                            {"pixelOffX", x % 70},
                                            {"pixelOffY", y % 18},
                                            {"pixelWidth", kCardWidth},
                                            {"pixelHeight", kCardHeight}})
        .addTexts({{"name", name}, {"absoluteName", name}, {"text", text}})
        .add(sample::element("formatInfo", {{"class", "quorvane.uql.viewsheet.FormatInfo"}})
                 .add(sample::element("aFormat")
                          .add(sample::Path{sample::Path::Whole}.toXml())
                          .add(look.toXml(1))));
}

QByteArray opening(int cards)
{
    sample::Answer answer(false);
    for (int i = 0; i < cards; ++i)
        Sheet::addCommand(answer, "AddVSObject", card(i, cardText(i)));
    return answer.toReply();
}

auto opensWith(int cards)
{
    return [answer = opening(cards), cards] {
        // The empty sheet is built with the closure, so that a call covers the commands and their
        // frame but not the setup.
        return [answer, cards, sheet = std::make_shared<Sheet>()] {
            sheet->carryOut(answer);
            // Checks that each command made an object, since a sheet that dropped some would look
            // fast.
            if (std::ssize(sheet->pane->getVSObjects()) != cards)
                std::abort();
        };
    };
}

void paintBare(QImage& picture, const std::vector<BareText>& texts, int top)
{
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.setPen(QColor::fromRgb(sample::colour::kInk));
    const QColor ground = QColor::fromRgb(sample::colour::kGround),
                 line = QColor::fromRgb(sample::colour::kLine);
    // Starts with the first row that is still partly in sight and stops at the first that begins
    // below the picture. At a top of 100 that start is card 10, drawn at y = -10.
    for (int i = top / kDown * kColumns; i < std::ssize(texts) && i / kColumns * kDown < top + Sheet::kHeight;
         ++i) {
        const int x = i % kColumns * kAcross, y = i / kColumns * kDown - top;
        // Undoes the scale that the previous card's text needed; the rectangles are in whole
        // pixels.
        painter.resetTransform();
        painter.fillRect(x, y, kCardWidth, kCardHeight, ground);
        // The four lines lie inside the card's own 200 by 80 pixels, over its ground.
        painter.fillRect(x, y, kCardWidth, 1, line);
        painter.fillRect(x, y + kCardHeight - 1, kCardWidth, 1, line);
        painter.fillRect(x, y, 1, kCardHeight, line);
        painter.fillRect(x + kCardWidth - 1, y, 1, kCardHeight, line);
        painter.scale(1 / BareText::kUnits, 1 / BareText::kUnits);
        texts[std::size_t(i)].paint(painter, x + 2, y + 24);
    }
}

}  // namespace

BENCH(opensSheet)
{
    bench::compare("opening 500 objects, to 50", 12, opensWith(500), opensWith(50));
}

BENCH(refreshesOneObject)
{
    int changes = 0;
    bench::compare(
        "refreshing one of 500 objects, to opening them", 0.02,
        [&, all = opening(500)] {
            // Opening the 500 cards belongs to the preparation. The extra frame after it leaves
            // nothing over for the refresh to pay.
            const auto sheet = std::make_shared<Sheet>();
            sheet->carryOut(all);
            sheet->finishFrame();
            sample::Answer one(false);
            // The count goes up with each closure, so the card gets another text than its last:
            // "1007.01" first, in place of "1385.55".
            Sheet::addCommand(one, "RefreshVSObject", card(55, cardText(++changes)));
            return [sheet, answer = one.toReply()] { sheet->carryOut(answer); };
        },
        opensWith(500));
}

BENCH(pansSheet)
{
    Sheet sheet;
    sheet.carryOut(opening(500));
    std::vector<BareText> texts;
    for (int i = 0; i < 500; ++i)
        texts.emplace_back(Text(cardText(i)), kFontSize);
    QImage picture(Sheet::kWidth, Sheet::kHeight, QImage::Format_RGB32);

    // Both closures use it: the sheet's moves it on, and the bare painter draws at wherever it
    // then stands.
    int top = 0;
    bench::compare(
        "a frame of panning, to a bare painter", 2,
        [&] {
            return [&] {
                // 37 pixels is no multiple of the 90 between cards, so they are cut at changing
                // heights. The grid's 4680 pixels less the 1536 in sight leave 3144 to pan, enough
                // for 84 steps.
                sheet.scroller->setPosition({0, double(top += 37)});
                sheet.finishFrame();
            };
        },
        [&] { return [&] { paintBare(picture, texts, top); }; });
    // A scroller that had stopped at its end would have been measured standing still.
    if (sheet.scroller->position().y != top)
        std::abort();
}
