#pragma once

#include "fl/gui/action/ToolbarPane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "tests/sheets/binding/Desk.h"
#include "tests/sheets/pane/Sheets.h"

namespace fl {

using platform::Point;
using platform::Rect;
using sample::Format;
namespace key = platform::key;

// A text in one of the sheet's columns, with what its author has chosen for it.
inline Element formatted(const Word& name, int column, const Format& chosen = {}, double fontScale = 1)
{
    return withLook(infoAt("Text", name, {70.0 + 140 * column, 180, 120, 36}), {.chosen = chosen},
                    {sample::Path::Whole}, fontScale)
        .addTexts({{"text", u"Text of "_s + name}});
}

// The designer's toolbar over a sheet, and the formats that it sends.
class Formatter : public Desk
{
public:
    using Desk::Desk;

    // Selects the first object by a plain click, the others with Ctrl.
    void select(const QStringList& names)
    {
        click(inCell(12, 30));
        for (const QString& name : names)
            click(name, {.ctrl = name != names.front()});
        forgetSent();
    }
    // Shows these objects in place of those of the same names, all of them selected.
    void start(const std::vector<Element>& infos, const QStringList& names)
    {
        for (const Element& info : infos)
            run({refresh(info)});
        select(names);
    }
    Point inCell(int col, int row) const
    {
        return pane().getGrid()->componentsPane().localToStage(
            {pane().getCellX(col) + 10, pane().getCellY(row) + 4});
    }
    AnalyzerAction& action(const Text& label) const
    {
        for (const Ref<ToolbarPane>& toolbar : designer().getToolbars()) {
            for (const Ref<AnalyzerAction>& each : toolbar->getActions()) {
                if (toolbar->isVisible() && each->getLabel() == label)
                    return *each;
            }
        }
        throw std::runtime_error("no such action");
    }

    // The author's layers that went out since the last call.
    std::vector<Element> takeLayers()
    {
        std::vector<Element> layers;
        for (const Sent& change : sent(u"ChangeFormatEvent"_s))
            layers.push_back(change.object("format").child(u"userFormat").firstChild());
        forgetSent();
        return layers;
    }
    // One property of each.
    template <class T>
    std::vector<T> take(T Format::*property)
    {
        std::vector<T> values;
        for (const Element& layer : takeLayers())
            values.push_back(Format::read(layer).*property);
        return values;
    }
};

}  // namespace fl
