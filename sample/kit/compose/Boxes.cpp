#include "sample/kit/compose/Boxes.h"

#include "sample/kit/objects/Infos.h"
#include "sample/kit/store/Assets.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kDesignMode = 1;
constexpr QSize kGrid{60, 200};
constexpr QSize kCell{96, 22};

// What the client calls a kind of table: its info, its class, and its type in the tree.
struct Kind
{
    const char* info;
    const char* assembly;
    int type;
};

const Kind kKinds[] = {
    {"Bound", "PhysicalBound", 1}, {"Embedded", "Embedded", 256}, {"Composite", "RelationalJoin", 1024}};

Element infoOf(const Table& table)
{
    const Kind& kind = kKinds[table.kind];
    Element columns = element("ColumnSelection");
    for (const Column& column : table.columns)
        columns.add(columnRefOf({column.name, {}, column.format}));
    Element info = element(
        "assemblyInfo",
        {{"class", u"quorvane.uql.asset.internal.%1TableAssemblyInfo"_s.arg(QLatin1String(kind.info))},
         {"x", table.cell.x()},
         {"y", table.cell.y()},
         {"width", table.columns.size()},
         {"height", table.height},
         {"live", true},
         {"hierarchical", false},
         {"count", table.typed.size()}});
    info.addTexts({{"name", table.name},
                   {"class", u"quorvane.uql.asset.%1TableAssembly"_s.arg(QLatin1String(kind.assembly))}});
    info.add(element("normalColumnSelection").add(columns))
        .add(element("crosstabColumnSelection").add(columns));
    if (table.kind == Table::Bound)
        info.add(element("source").add(element("sourceInfo", {{"type", 4}})
                                           .addTexts({{"prefix", kDataSource}, {"source", table.source}})));
    return info;
}

Element nodeOf(const Tables& tables, const Table& table, const QString& above)
{
    const QString path = above + u'/' + table.name;
    Element tip = element("ToolTipContainer");
    if (table.kind == Table::Bound)
        tip.addTexts({{"source", kDataSource + u'.' + table.source}});
    if (table.kind == Table::Joined) {
        const auto side = [&](int part, qsizetype column) {
            return table.parts[part] + u'.' + tableOf(tables, table.parts[part]).columns[column].name;
        };
        tip.addTexts({{"join", side(0, table.match.left) + u" = "_s + side(1, table.match.right)}});
    }
    std::vector<Element> parts;
    for (const QString& part : table.parts)
        parts.push_back(nodeOf(tables, tableOf(tables, part), path));
    return treeNode(element("TableAssemblyEntry", {{"type", kKinds[table.kind].type}})
                        .addTexts({{"name", table.name}, {"path", path}})
                        .add(tip),
                    parts);
}

bool isUsed(const Tables& tables, const Table& table)
{
    return std::ranges::any_of(tables, [&](const Table& other) { return other.parts.contains(table.name); });
}

}  // namespace

Element entryOf(const Worksheet& sheet)
{
    return assetEntry(sheet.isNamed ? Scope::Global : Scope::Temporary, Asset::Worksheet, sheet.path);
}

void showGrid(Answer& answer, const Worksheet& sheet)
{
    Element grid = baseCommand(
        "InitGrid", {{"initing", true}, {"editable", sheet.isNamed}, {"__permission__", kNoQueries}});
    put(grid, "entry", entryOf(sheet));
    answer.add(withGrid(grid, sheet.id, kGrid, kCell));

    Element options = baseCommand("SetWorksheetInfo", {{"__ID__", sheet.id}});
    put(options, "info", element("worksheetInfo", {{"class", "quorvane.uql.asset.WorksheetInfo"}}));
    answer.add(options);
}

void showBoxes(Answer& answer, Worksheet& sheet, const QString& name)
{
    const Tables before = std::exchange(sheet.sent, sheet.tables);
    for (const Table& table : before) {
        if (std::ranges::count(sheet.tables, table.name, &Table::name) == 0)
            answer.add(baseCommand("RemoveWSObject", {{"__ID__", sheet.id}, {"name", table.name}}));
    }
    for (const Table& table : std::as_const(sheet.tables)) {
        const auto old = std::ranges::find(before, table.name, &Table::name);
        const bool isNew = old == before.end();
        const bool hasOtherRows =
            isNew || table.name == name || old->columns != table.columns ||
            listingOf(before, *old).query.key() != listingOf(sheet.tables, table).query.key();
        if (!hasOtherRows && *old == table)
            continue;

        if (isNew) {
            Element added = baseCommand("AddWSObject", {{"__ID__", sheet.id}, {"mode", kDesignMode}});
            put(added, "info", infoOf(table));
            answer.add(added);
        }
        // Only this brings the lines to what it is made of.
        Element refreshed = baseCommand("RefreshWSObject", {{"__ID__", sheet.id}});
        put(refreshed, "info", infoOf(table));
        answer.add(refreshed.addList("destinations", "destination", table.parts));
        if (hasOtherRows)
            answer.add(baseCommand("InitTableData", {{"__ID__", sheet.id}, {"name", table.name}}));
    }
    showTableTree(answer, sheet.tables);
    answer.setPoints(sheet.history.size(), sheet.point, sheet.savedPoint);
}

BoxRows rowsOf(const Worksheet& sheet, const QString& name)
{
    return {sheet.id, name, kDesignMode, listingOf(sheet.tables, tableOf(sheet.tables, name))};
}

// What a join is made of stands below it.
void showTableTree(Answer& answer, const Tables& tables)
{
    std::vector<Element> nodes;
    for (const Table& table : tables) {
        if (!isUsed(tables, table))
            nodes.push_back(nodeOf(tables, table, {}));
    }
    const Element root = treeNode(element("TableAssemblyEntry", {{"type", 0}}), nodes);
    answer.add(
        baseCommand("RefreshAssemblyTree")
            .add(element("model").add(element("AssemblyTreeModel").add(element("rootNode").add(root)))));
}

}  // namespace sample
