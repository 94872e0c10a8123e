/*
 * Sets a worksheet pane on the screen of a scripted touch client and fills its tables from the
 * test's side. An info describes a table's place and columns, the pane makes the table from it,
 * and `fill` then loads a block of cells whose texts tell their own row and column. The server
 * sends none of these cells, but it still records the events that gestures on the pane cause, and
 * `keysOf` turns such an event into one comparable line.
 */
#pragma once

#include "fl/data/AssetConstants.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/data/ws/XEmbeddedTable.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "mobile/MobileExploreViewContext.h"
#include "tests/sheets/support/ScriptedSheet.h"

namespace fl {

// A worksheet with the id "ws1" that fills the screen, as in a composer.
class ScriptedWorksheet : public mobile::ScriptedSheet
{
public:
    explicit ScriptedWorksheet(const Text& id = u"ws1")
    {
        // Opens an empty viewsheet first, which takes the id "vs1" and leaves the context running
        // before the worksheet is added to it.
        open();
        const auto sizes = [](std::size_t count, double size) {
            return make<ListObject<double>>(std::vector<double>(count, size));
        };
        // 60 rows of 18 and 30 columns of 70 make a grid of 2100 by 1080, larger than the pane of
        // 1024 by 768.
        context->editWorksheet(
            {.id = id, .entry = make<AssetEntry>(), .rows = sizes(60, 18), .cols = sizes(30, 70)});
        sheet = Value(context->getContext(id).object()).object<WSPane>();
        sheet->setExplicitSize(1024, 768);
        harness.show(sheet);
    }

    template <class Info = BoundTableAssemblyInfo>
    static Ref<Info> tableInfo(const Text& name, const Position& cell, int columns = 3,
                               const Text& kind = u"x.BoundTableAssembly")
    {
        const auto info = make<Info>();
        info->setName(name);
        info->setClassName(kind);
        info->setPosition(cell);
        info->setSize({double(columns), 6});
        for (int col = 0; col < columns; ++col)
            info->getPrivateColumnSelection()->addAttribute(column(name, col));
        return info;
    }
    // "c0", "c1" ...
    static Ref<ColumnRef> column(const Text& table, int index)
    {
        return make<ColumnRef>(make<AttributeRef>(table, u"c" + textOf(index)));
    }
    // Cells that say "row.column". The path of a table inside another one is "parent/own".
    void fill(const Text& path, int columns = 3, int rows = 10)
    {
        // The static overload just loads the block and doesn't settle, so its callers have to do
        // that themselves.
        fill(*sheet, path, columns, rows);
        settle();
    }
    // The same for a table from which the columns and rows before `first` are gone, or that has further rows.
    static void fill(WSPane& pane, const Text& path, int columns, int rows, const Position& first = {},
                     bool isComplete = true)
    {
        const Text name(path.string().section(u'/', -1));
        const auto block = make<XEmbeddedTable>();
        block->setDimension(rows, columns);
        const auto infos = make<ColumnInfoItemList>();
        // The block counts from 0 while names and texts count from `first`: with {2, 5}, 3 columns
        // and 10 rows, the columns are "c2" to "c4" and the cells run from "5.2" to "14.4".
        for (int col = 0; col < columns; ++col) {
            const int number = int(first.x) + col;
            infos->addItem(make<ColumnInfo>(column(name, number), nullptr, nullptr, nullptr, name,
                                            u"c" + textOf(number)));
            for (int row = 0; row < rows; ++row)
                block->setObject(row, col, textOf(int(first.y) + row) + u"." + textOf(number));
        }
        pane.loadTableData(path, AssetConstants::DESIGN_MODE, 1, rows, isComplete, block, infos);
    }
    WSDataTable& addTable(const Text& name, const Position& cell, int columns = 3)
    {
        sheet->addObject(tableInfo(name, cell, columns), AssetConstants::DESIGN_MODE);
        fill(name, columns);
        return *sheet->getTable(name);
    }

    void drag(platform::Point from, platform::Point to)
    {
        harness.hover(from.x, from.y);
        harness.drag(from, to);
        harness.release();
        settle();
    }
    // The keys of the last such event, but for those that every event has.
    QString keysOf(const QString& event) const { return keysOf(last(event)); }
    // Keys that start with an underscore or have no text are left out: "__ID__", name "T1" and an
    // empty "col" give "name=T1". An empty value therefore looks the same as a missing one.
    static QString keysOf(const mobile::script::Sent& sent)
    {
        QStringList pairs;
        for (const QString& key : sent.keys()) {
            if (!key.startsWith(u'_') && !sent.text(key).isEmpty())
                pairs << key + u'=' + sent.text(key);
        }
        return pairs.join(u' ');
    }

    Ref<WSPane> sheet;
};

}  // namespace fl
