#pragma once

#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "tests/sheets/support/ScriptedWorksheet.h"
#include "tests/sheets/support/Studio.h"

namespace fl {

// The host with an open worksheet, on which the test puts boxes.
class Composer : public host::Studio
{
public:
    static constexpr auto kMouse = platform::Pointer::Source::mouse;

    Composer() { openWorksheet(); }

    template <class Box = WSObject>
    Box& add(const Ref<WSAssemblyInfo>& info)
    {
        worksheet().addObject(info, AssetConstants::DESIGN_MODE);
        settle();
        return dynamic_cast<Box&>(*worksheet().getObject(info->getName()));
    }
    void fill(const Text& path, int columns = 3, int rows = 4, const Position& first = {})
    {
        ScriptedWorksheet::fill(worksheet(), path, columns, rows, first);
        settle();
    }
    // Adds a table that is six rows high.
    WSDataTable& addTable(const Text& name, const Position& cell, int columns = 3)
    {
        auto& table = add<WSDataTable>(ScriptedWorksheet::tableInfo(name, cell, columns));
        fill(name, columns);
        return table;
    }
    // Adds a box that is one column wide and three rows high.
    template <class Info = WSAssemblyInfo>
    static Ref<Info> namedInfo(const Text& name, const Text& kind, const Position& cell)
    {
        const auto info = make<Info>();
        info->setName(name);
        info->setClassName(u"x.Default" + kind + u"Assembly");
        info->setMessage(u"is one of 3");
        info->setPosition(cell);
        info->setSize({1, 3});
        return info;
    }

    static platform::Point titleOf(const WSObject& box) { return box.localToStage({30, 9}); }
    // The place that lies this many cells further on.
    static platform::Point shifted(platform::Point at, int cols, int rows)
    {
        return {at.x + 70 * cols, at.y + 18 * rows};
    }
    // Drags without letting the button go.
    void hold(platform::Point from, platform::Point to)
    {
        platform::Pointer& pointer = harness.stage().pointer();
        pointer.moveTo(from, kMouse);
        pointer.press(from, kMouse);
        pointer.moveTo({(from.x + to.x) / 2, (from.y + to.y) / 2}, kMouse);
        pointer.moveTo(to, kMouse);
        settle();
    }
    void choose(platform::Point at, const QString& item)
    {
        rightClick(at);
        const platform::DisplayObject* row = harness.find(item);
        ASSERT_TRUE(row) << qPrintable(item);
        click(row->localToStage({10, row->height() / 2}));
    }

    // The events that were sent since the last call: "MoveAssembly name=A x=1 y=0".
    std::vector<std::string> taken()
    {
        std::vector<std::string> events;
        for (const mobile::script::Sent& event : sent())
            events.push_back(
                (event.name().chopped(5) + u' ' + ScriptedWorksheet::keysOf(event)).trimmed().toStdString());
        forgetSent();
        return events;
    }
};

}  // namespace fl
