/*
 * Measures how the time of a frame grows with the number of cards on a design pane while one of
 * them is dragged. frameOfDrag builds a stage and a pane, fills it with cards parsed from XML,
 * grabs Card6 by its resize box and times a hundred mouse moves, each with its layout and
 * painting. The bench divides the time for 500 cards by that for 50, and reports the middle one of
 * seven such ratios.
 */
#include "bench/Ratio.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/vs/ViewsheetConstants.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "mobile/MobileInitalizer.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "sample/kit/wire/Element.h"

using namespace Qt::StringLiterals;
using namespace platform;

namespace {

constexpr auto kMouse = Pointer::Source::mouse;
constexpr int kSteps = 100;

// Fifty cards fill the window; the others lie below them.
Ref<fl::VSAssemblyInfo> card(int number)
{
    const QString name = u"Card%1"_s.arg(number);
    // Five cards make a row, each three columns wide and five grid rows below the last: card 6
    // sits at 4, 6. Cards 45 to 49 begin at row 46 and end at row 50, which is 900 pixels at 18
    // each, the height of the stage.
    const sample::Element xml = sample::element("assemblyInfo", {{"x", 1 + number % 5 * 3},
                                                                 {"y", 1 + number / 5 * 5},
                                                                 {"width", 3},
                                                                 {"height", 4},
                                                                 {"pixelWidth", 200},
                                                                 {"pixelHeight", 72}})
                                    .addTexts({{"name", name}, {"absoluteName", name}, {"text", name}});
    const auto info = make<fl::TextVSAssemblyInfo>();
    info->parseXML(fl::Xml::parse(xml.toXml().toUtf8()));
    return info;
}

// The middle time of a frame while one card is dragged across the others.
double frameOfDrag(int cards)
{
    mobile::MobileInitalizer::init();
    const Ref<Stage> stage = make<Stage>();
    stage->resize(1440, 900);
    const auto pane = make<fl::VSPane>();
    pane->setEntry(make<fl::AssetEntry>(fl::AssetEntry::GLOBAL_SCOPE, fl::AssetEntry::VIEWSHEET, u"Cards"));
    // The last of 500 cards begins at row 496 and is four high, so 510 rows have room for it.
    pane->setGrid(make<ListObject<double>>(std::vector<double>(510, 18)),
                  make<ListObject<double>>(std::vector<double>(30, 70)));
    pane->setMode(fl::ViewsheetConstants::VIEWSHEET_DESIGN_MODE);
    pane->setExplicitSize(1440, 900);
    stage->application().addElement(pane);
    for (int i = 0; i < cards; ++i)
        pane->addObject(card(i), pane->getMode());
    const auto finishFrame = [&] {
        Frames::run();
        stage->renderer().paint();
    };
    finishFrame();

    const Ref<fl::VSObject> dragged = pane->getObject(u"Card6");
    dragged->setSelected(true);
    // The selection gets a frame of its own before the resize box is asked for its place.
    finishFrame();
    // Five pixels up and left of the box's own origin, so the press takes hold of its edge and not
    // of the card's content.
    Point at = dragged->getResizeBox()->localToStage({-5, -5});
    stage->pointer().moveTo(at, kMouse);
    stage->pointer().press(at, kMouse);
    std::vector<double> frames;
    for (int i = 0; i < kSteps; ++i) {
        // A hundred steps add up to 700 by 500 pixels. From its start near 280, 108 the card thus
        // stays within the stage throughout.
        at = at + Point{7, 5};
        frames.push_back(bench::secondsOf([&] {
            stage->pointer().moveTo(at, kMouse);
            finishFrame();
        }));
    }
    // Had the press missed its hold, the frames would have timed a mouse that merely passes over
    // the cards. The button is still down here.
    if (!dragged->getResizeBox()->isObjectMoved())
        std::abort();
    pane->clear();
    return bench::medianOf(std::move(frames));
}

}  // namespace

BENCH(dragsObject)
{
    std::vector<double> ratios;
    // Both sizes are measured anew for each ratio, close together in time, so a machine that slows
    // down for a while affects both halves.
    for (int i = 0; i < 7; ++i)
        ratios.push_back(frameOfDrag(500) / frameOfDrag(50));
    bench::report("a frame of dragging among 500 objects, to 50", bench::medianOf(std::move(ratios)), 1.5);
}
