/*
 * Measures selection lists and trees of up to 100,000 values on a tablet sheet, both when they are
 * first shown and when the wheel scrolls them. The values are packed once into a server answer,
 * which a new Sheet carries out for each closure. show() insists on exactly 40 cells, so a list
 * that made cells for values out of sight would end the program. Small and large inputs show
 * equally many cells, which leaves the number of values as the difference.
 */
#include "bench/Ratio.h"
#include "bench/mobile/Sheet.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "platform/display/Pointer.h"
#include "sample/kit/objects/Selections.h"

using namespace Qt::StringLiterals;
using namespace platform;
using bench::Sheet;
using sample::Element;

namespace {

constexpr int kRowsInSight = 40;
constexpr int kChildren = 99;

// In a tree, each hundredth value is a node that holds the others.
Element valuesOf(int count, bool isTree)
{
    sample::Choices all;
    for (int i = 0; i < count; ++i) {
        const QString label = QString::asprintf("Meter %06d", i);
        // Value 0 always starts a node, so back() is valid by the time the first child comes. With
        // 100,000 values there are 1000 nodes of 99 children, and each child's point extends that
        // of its node.
        if (isTree && i % (kChildren + 1) != 0)
            all.values.back().children.push_back(
                {all.values.back().point + sample::Point{{u"Meter"_s, label}}, label});
        else
            all.values.push_back({sample::Point{{u"Group"_s, label}}, label});
    }
    return all.toXml(1);
}

QByteArray adding(int count, bool isTree)
{
    const QString kind = isTree ? u"Tree"_s : u"List"_s;
    Element info = sample::element(
        "assemblyInfo", {{"class", u"quorvane.uql.viewsheet.internal.Selection%1VSAssemblyInfo"_s.arg(kind)},
                         {"x", 0},
                         {"y", 0},
                         {"width", 4},
                         {"height", kRowsInSight + 1},
                         {"ncolumn", 1},
                         {"mode", 1}});
    info.addTexts({{"name", "Meters"}, {"absoluteName", "Meters"}, {"expandAll", true}});
    if (isTree)
        info.add(sample::element("VSValue",
                                 {{"class", "quorvane.uql.viewsheet.CompositeSelectionValue"}, {"level", -1}})
                     .add(valuesOf(count, true)));
    else
        info.add(valuesOf(count, false));
    sample::Answer answer(false);
    Sheet::addCommand(answer, "AddVSObject", std::move(info));
    return answer.toReply();
}

int cellsIn(const Component& part)
{
    int count = dynamic_cast<const fl::SelectionListCell*>(&part) ? 1 : 0;
    for (const Ref<DisplayObject>& child : part.children()) {
        // A child that is no component is skipped along with what it holds.
        if (const Component* component = componentOf(child.get()))
            count += cellsIn(*component);
    }
    return count;
}

// The returned list belongs to the sheet's pane. A caller that needs it for longer takes a Ref, as
// scrolls() does.
fl::VSSelectionListObj& show(Sheet& sheet, const QByteArray& answer)
{
    sheet.carryOut(answer);
    auto& list = dynamic_cast<fl::VSSelectionListObj&>(*sheet.pane->getObject(u"Meters"));
    if (cellsIn(list) != kRowsInSight)
        std::abort();
    return list;
}

auto shows(int count, bool isTree)
{
    return [answer = adding(count, isTree)] {
        // The sheet is made with the closure, before the call, which leaves the answer's parsing
        // and the first frame to be measured.
        return [answer, sheet = std::make_shared<Sheet>()] { show(*sheet, answer); };
    };
}

// Twenty frames, each three rows on.
auto scrolls(int count)
{
    return [answer = adding(count, false)] {
        const auto sheet = std::make_shared<Sheet>();
        const Ref<fl::VSSelectionListObj> list = &show(*sheet, answer);
        const Point over{100, 100};
        // The pointer arrives and gets its frame beforehand, so that the first wheel step doesn't
        // pay for the hover.
        sheet->stage->pointer().moveTo(over, Pointer::Source::mouse);
        sheet->finishFrame();
        return [sheet, list, over] {
            for (int i = 0; i < 20; ++i) {
                sheet->stage->pointer().wheel(over, -3);
                sheet->finishFrame();
            }
            // Twenty steps of three rows end at row 60, which is also the last possible top row
            // for 100 values with 40 in sight. A second call on the long list would end at 120, so
            // a closure is good for one call.
            if (list->getDataIndex() != 60)
                std::abort();
        };
    };
}

}  // namespace

BENCH(scrollsSelectionList)
{
    bench::compare("scrolling a list of 100,000 values, to one of 100", 1.1, scrolls(100'000), scrolls(100));
}

BENCH(showsSelections)
{
    // Ten times the values cost about ten times as much where the work grows in step with their
    // number.
    bench::compare("showing a list of 100,000 values, to one of 10,000", 12, shows(100'000, false),
                   shows(10'000, false), 5);
    bench::compare("showing an open tree of 100,000 values, to one of 10,000", 12, shows(100'000, true),
                   shows(10'000, true), 5);
}
