#include "bench/BareText.h"
#include "bench/Ratio.h"
#include "fl/control/AssetCommand.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "mobile/MobileEVPane.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/MobileInitalizer.h"
#include "platform/control/Scroller.h"
#include "platform/display/Frames.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "sample/kit/wire/Answer.h"
#include "sample/kit/wire/Look.h"

using namespace Qt::StringLiterals;
using namespace platform;
using sample::Element;

// A sheet of cards, each a text with a ground and a border, on a tablet.

namespace {

constexpr int kWidth = 2048;
constexpr int kHeight = 1536;
constexpr int kColumns = 10;
constexpr int kCardWidth = 200;
constexpr int kCardHeight = 80;
// From one card to the next.
constexpr int kAcross = 204;
constexpr int kDown = 90;
constexpr int kFontSize = 28;
constexpr char kSheet[] = "sheet";

QString cardText(int number)
{
    return QString::asprintf("%d.%02d", 1000 + number * 7, number % 100);
}

Element card(int number, const QString& text)
{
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

void addCommand(sample::Answer& answer, const char* name, Element info)
{
    Element command = sample::sheetCommand(name, {{"__ID__", kSheet}, {"mode", 2}});
    sample::put(command, "info", std::move(info));
    answer.add(std::move(command));
}

QByteArray opening(int cards)
{
    sample::Answer answer(false);
    for (int i = 0; i < cards; ++i)
        addCommand(answer, "AddVSObject", card(i, cardText(i)));
    return answer.toReply();
}

// An empty sheet on a stage of its own.
class Sheet
{
public:
    Sheet()
    {
        mobile::MobileInitalizer::init();
        stage->resize(kWidth, kHeight);
        pane->setAnalyzerContext(context);
        pane->setID(Text::fromUtf8(kSheet));
        pane->setEntry(
            make<fl::AssetEntry>(fl::AssetEntry::GLOBAL_SCOPE, fl::AssetEntry::VIEWSHEET, u"Cards"));
        pane->setGrid(listOf(std::vector<double>(260, 18)), listOf(std::vector<double>(30, 70)));
        pane->setMode(fl::ViewsheetConstants::VIEWSHEET_RUNTIME_MODE);
        context->setContext(pane->getID(), pane);
        scroller->setContent(pane);
        scroller->setExplicitSize(kWidth, kHeight);
        stage->application().addElement(scroller);
        finishFrame();
    }
    ~Sheet()
    {
        context->removeContext(pane->getID());
        pane->clear();
    }

    void carryOut(const QByteArray& answer)
    {
        const auto root = make<fl::AssetCommand>();
        root->setCallback(
            [&](const Ref<fl::AssetCommand>& command) { context->executeCommand(command, {}); });
        root->parseXML(fl::Xml::parse(inflate(answer)).child("body").firstElement());
        finishFrame();
    }
    void finishFrame()
    {
        Frames::run();
        stage->renderer().paint();
    }

    const Ref<Stage> stage = make<Stage>();
    const Ref<mobile::MobileExploreViewContext> context = make<mobile::MobileExploreViewContext>();
    const Ref<mobile::MobileEVPane> pane = make<mobile::MobileEVPane>();
    const Ref<Scroller> scroller = make<Scroller>();
};

auto opensWith(int cards)
{
    return [answer = opening(cards), cards] {
        return [answer, cards, sheet = std::make_shared<Sheet>()] {
            sheet->carryOut(answer);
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
    for (int i = top / kDown * kColumns; i < std::ssize(texts) && i / kColumns * kDown < top + kHeight; ++i) {
        const int x = i % kColumns * kAcross, y = i / kColumns * kDown - top;
        painter.resetTransform();
        painter.fillRect(x, y, kCardWidth, kCardHeight, ground);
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
            const auto sheet = std::make_shared<Sheet>();
            sheet->carryOut(all);
            sheet->finishFrame();
            sample::Answer one(false);
            addCommand(one, "RefreshVSObject", card(55, cardText(++changes)));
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
    QImage picture(kWidth, kHeight, QImage::Format_RGB32);

    int top = 0;
    bench::compare(
        "a frame of panning, to a bare painter", 1.5,
        [&] {
            return [&] {
                sheet.scroller->setPosition({0, double(top += 37)});
                sheet.finishFrame();
            };
        },
        [&] { return [&] { paintBare(picture, texts, top); }; });
    if (sheet.scroller->position().y != top)
        std::abort();
}
