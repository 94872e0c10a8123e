/*
 * Reads tables on a stage into short strings that a test can compare, touches them, and builds the
 * elements and row blocks that a scripted server sends. The readers walk the cells in use and join
 * the visible texts with "|". The builders start from tableInfo() and blockOf(); load() packs a
 * block into a LoadTableLens command, and serveRows() makes such a command for each request, so
 * that a table fetches its rows step by step.
 */
#include "tests/sheets/tables/Tables.h"

#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/crosstab/Crosstable.h"
#include "fl/gui/vs/object/crosstab/VSCrosstabObj.h"
#include "sample/kit/objects/Infos.h"

namespace tables {

namespace {

QString nameOf(int col)
{
    return QChar(u'A' + col);
}

template <class Test>
QStringList textsWhere(const BaseTable& table, Test test)
{
    QStringList texts;
    // Cells in use but invisible are left out, and the texts keep the order in which inUse() gives
    // the cells.
    for (const TableCell* cell : table.cells().inUse()) {
        if (cell->isVisible() && test(cell->place()))
            texts << cell->getText().string();
    }
    return texts;
}

}  // namespace

BaseTable& gridOf(fl::VSObject& view)
{
    auto* crosstab = as<fl::VSCrosstabObj>(&view);
    // The cast is to a reference, so a view that is neither a crosstab nor a table throws
    // std::bad_cast here.
    return crosstab ? crosstab->getCrossTab() : dynamic_cast<BaseTable&>(view);
}

TableCell& cellAt(const BaseTable& table, CellPlace place)
{
    return *Ref(table.cells().find(place));
}

QStringList rowTexts(const BaseTable& table, int row)
{
    return textsWhere(table, [&](CellPlace place) { return place.row == row; });
}

QStringList columnTexts(const BaseTable& table, int col)
{
    return textsWhere(table, [&](CellPlace place) { return place.col == col; });
}

std::string rowText(const BaseTable& table, int row)
{
    return rowTexts(table, row).join(u'|').toStdString();
}

std::string columnText(const BaseTable& table, int col)
{
    return columnTexts(table, col).join(u'|').toStdString();
}

std::string valuesOf(const Sent& event, std::initializer_list<const char*> keys)
{
    QStringList values;
    for (const char* key : keys)
        values << event.text(key);
    return values.join(u'|').toStdString();
}

std::string offered(const BaseTable& table)
{
    QStringList labels;
    const fl::ObjectToolbar& toolbar = *table.getMiniToolbar();
    // An empty result can therefore mean that the toolbar is hidden or belongs to another object,
    // not just that it has no actions.
    if (toolbar.parentObj() == &table && toolbar.isShowing()) {
        for (const Ref<fl::AnalyzerAction>& action : *toolbar.getActions())
            labels << action->getLabel().string();
    }
    return labels.join(u'|').toStdString();
}

void tapAction(Harness& harness, const QString& label)
{
    harness.settle();
    // A label that is not in sight is looked for behind "More", which gets 500 to open.
    if (!harness.find(label) && harness.find(u"More"_s)) {
        harness.tapText(u"More"_s);
        harness.step(500);
    }
    // A failed ASSERT leaves this function alone; the calling test goes on.
    ASSERT_TRUE(harness.find(label)) << qPrintable(label);
    harness.tapText(label);
    harness.settle();
}

void swipe(Harness& harness, const BaseTable& table, platform::Point way)
{
    const platform::Point from = table.localToStage({table.width() / 2 + 5, table.height() / 2});
    harness.drag(from, from + way);
    harness.release();
}

Element tableInfo(const Word& kind, int columns, const platform::Rect& cells, const Word& name)
{
    Element selection = element("ColumnSelection");
    for (int col = 0; col < columns; ++col)
        selection.add(sample::columnRefOf({.name = nameOf(col)}));
    return info(kind, name, cells)
        .add(selection)
        .add(element("sourceInfo", {{"type", 7}}).addTexts({{"prefix", ""}, {"source", "Orders"}}));
}

Element option(const Word& kind)
{
    return element("ColumnOption",
                   {{"class", u"quorvane.uql.viewsheet.%1ColumnOption"_s.arg(kind)}, {"form", true}});
}

Element formInfo(const std::vector<Element>& options, const Word& kind)
{
    Element form = tableInfo(kind, int(options.size()));
    // This refers into form itself, so the loop below changes the element that is returned. The
    // nth option goes to the nth column, which exists because tableInfo() got the number of
    // options as its columns.
    std::vector<Element>& columns =
        std::ranges::find(form.children, u"ColumnSelection"_s, &Element::name)->children;
    for (std::size_t col = 0; col < options.size(); ++col)
        columns[col].set({{"class", "quorvane.uql.viewsheet.FormRef"}}).add(options[col]);
    return form.setDesigned({{"form", true}, {"insert", true}, {"del", true}, {"edit", true}});
}

sample::Block blockOf(int columns, int start, int rows)
{
    sample::Block block{.start = start};
    for (int col = 0; col < columns; ++col)
        block.names << nameOf(col);
    for (int row = start; row < start + rows; ++row) {
        std::vector<sample::Cell>& cells = block.cells.emplace_back();
        for (const QString& name : block.names) {
            // blockOf(2, 0, 2) gives "A", "B" and then "A1", "B1"; a block that starts at 100 has
            // no header and begins with "A100".
            cells.push_back({row == 0 ? name : name + QString::number(row),
                             sample::cellLookOf({}),
                             {row == 0 ? sample::Path::Header : sample::Path::Detail, name}});
        }
    }
    return block;
}

Element load(const sample::Block& block, bool completed, const Word& name)
{
    sample::Bytes bytes;
    block.write(bytes, 1);
    return command("LoadTableLens", {{"name", name},
                                     {"mode", 2},
                                     {"start", block.start},
                                     {"num", std::ssize(block.cells)},
                                     {"completed", completed}})
        .addTexts({{"embedded", QString::fromLatin1(bytes.data.toHex().toUpper())}});
}

Element count(int rows, bool completed)
{
    return command("LoadTableLensCount", {{"name", "T"}, {"count", rows}, {"completed", completed}});
}

void serveRows(ScriptedSheet& sheet, int columns, int rows)
{
    // The numbers are captured by value, because the handler runs after this function has
    // returned.
    sheet.on(u"LoadTableLensEvent"_s, [=](const Sent& event, sample::Answer& answer) {
        const int start = event.text("start").toInt();
        // Of 250 rows, a request from row 200 gets the last 50. A start past the end makes the
        // number negative, and blockOf() then returns no rows.
        const sample::Block block = blockOf(columns, start, std::min(100, rows - start));
        const Element made = load(block);
        sample::Bytes bytes;
        block.write(bytes, 1);
        answer.add(made, sample::binaryKeys(made).present().raw(bytes.data));
    });
}

}  // namespace tables
