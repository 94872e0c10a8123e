/*
 * Turns the tables of a worksheet into the XML commands from which a client draws its boxes.
 * infoOf describes one table, and if the table shows its parts, it goes on to describe these as
 * well. showBoxes compares the tables sent last, which it keeps in sheet.sent, with the present
 * ones and sends what differs. Whoever changes a worksheet has to call it afterwards, or the
 * client goes on showing the old state. rowsOf prepares the rows of one box, and offerJoin reuses
 * the description of a link for the join editor.
 */
#include "sample/kit/compose/Boxes.h"

#include "sample/kit/compose/Formula.h"
#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/objects/Infos.h"
#include "sample/kit/store/Assets.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kDesignMode = 1;
constexpr QSize kGrid{60, 200};
constexpr QSize kCell{96, 22};

// The client's names for a kind of table: its info, its class, and its type in the tree.
struct ClientKind
{
    const char* info;
    const char* assembly;
    int type;
};

ClientKind kindOf(const Table& table)
{
    // The kind of a table is the index into this array, so the entries have to stay in the order
    // in which Table declares its kinds.
    static const ClientKind kinds[] = {{"Bound", "PhysicalBound", 1},
                                       {"Embedded", "Embedded", 256},
                                       {"Composite", "RelationalJoin", 1024},
                                       {"Composite", "Concatenated", 8},
                                       {"Mirror", "Mirror", 64},
                                       {"Rotated", "Rotated", 128}};
    // Operations with a type of their own. The others fall back on the type of the kind. The first
    // link speaks for the whole table, so a stack that starts with Minus gets 16 whatever its
    // later links are.
    static const QHash<int, int> types = {
        {Link::Merge, 2}, {Link::Cross, 4}, {Link::Intersect, 32}, {Link::Minus, 16}};
    ClientKind kind = kinds[table.kind];
    if (!table.links.isEmpty())
        kind.type = types.value(table.links.front().operation, kind.type);
    return kind;
}

// The width of a box, in columns of the grid. A stack has one more column, for its links.
int widthOf(const Tables& tables, const Table& table)
{
    if (!table.showsParts())
        return table.width();
    // Side by side, the parts need the sum of their widths; in a stack, just the widest one
    // counts. Parts of 3 and 5 columns give 8 in a join and 5 + 1 = 6 in a stack.
    int sum = 0;
    int widest = 0;
    for (const QString& part : table.parts) {
        sum += tableOf(tables, part).width();
        widest = std::max(widest, tableOf(tables, part).width());
    }
    return table.kind == Table::Stacked ? widest + 1 : sum;
}

Element infoOf(const Tables& tables, const Table& table);

// The link at an index joins the parts at index and index + 1, so a table has one part more than
// it has links.
Element linkOf(const Tables& tables, const Table& table, qsizetype index)
{
    const QString& before = table.parts[index];
    const QString& after = table.parts[index + 1];
    const Link& link = table.links[index];
    Element operation = element("operator", {{"operation", int(link.operation)},
                                             {"distinct", link.isDistinct},
                                             {"leftTable", before},
                                             {"rightTable", after}});
    // An origin holds the id of a column, but the client knows columns by name. The column has to
    // exist, since the result of the search is used as it is.
    const auto columnOf = [&](const Origin& origin) {
        const QList<Column>& columns = tableOf(tables, origin.table).columns;
        const Column& column = *std::ranges::find(columns, origin.column, &Column::id);
        return columnRefOf({column.name, {}, column.format});
    };
    if (link.hasColumns())
        operation.add(element("leftColumn").add(columnOf(link.left)))
            .add(element("rightColumn").add(columnOf(link.right)));
    return element("pairOperator")
        .add(element("pair").addTexts({{"leftTableAssembly", before}, {"rightTableAssembly", after}}))
        .add(element("tableAssemblyOperator").add(operation));
}

void addParts(Element& info, const Tables& tables, const Table& table)
{
    Element parts = element("subTableInfos");
    for (const QString& part : table.parts)
        parts.add(infoOf(tables, tableOf(tables, part)));
    Element links = element("operators");
    for (qsizetype i = 0; i < table.links.size(); ++i)
        links.add(linkOf(tables, table, i));
    info.add(parts).add(links).addList("iconized", "table", table.iconizedParts);
}

Element infoOf(const Tables& tables, const Table& table)
{
    const ClientKind kind = kindOf(table);
    Element all = element("ColumnSelection");
    Element shown = element("ColumnSelection");
    for (const Column& column : table.columns) {
        const Element ref = refOf(table, column);
        all.add(ref);
        if (!column.isHidden)
            shown.add(ref);
    }
    Element info = element(
        "assemblyInfo",
        {{"class", u"quorvane.uql.asset.internal.%1TableAssemblyInfo"_s.arg(QLatin1String(kind.info))},
         {"x", table.cell.x()},
         {"y", table.cell.y()},
         {"width", widthOf(tables, table)},
         {"height", table.height},
         {"live", table.view == Table::Live},
         {"hierarchical", table.view == Table::Parts},
         {"distinct", table.isDistinct},
         {"iconized", table.isIconized},
         {"count", table.typed.size()}});
    info.addTexts({{"name", table.name},
                   {"class", u"quorvane.uql.asset.%1TableAssembly"_s.arg(QLatin1String(kind.assembly))}});
    info.add(element("normalColumnSelection").add(all)).add(element("crosstabColumnSelection").add(shown));
    if (table.kind == Table::Bound)
        info.add(element("source").add(element("sourceInfo", {{"type", 4}})
                                           .addTexts({{"prefix", kDataSource}, {"source", table.source}})));
    // The parts are nested in full. A change to a part thus changes the XML of the box around it,
    // and showBoxes sends that box again.
    if (table.view == Table::Parts)
        addParts(info, tables, table);
    return info;
}

// A part gets a node below its table, and the path grows along the way: Orders in a table Join has
// the path /Join/Orders. A table that is part of two others appears below both.
Element nodeOf(const Tables& tables, const Table& table, const QString& above)
{
    const QString path = above + u'/' + table.name;
    Element tip = element("ToolTipContainer");
    if (table.kind == Table::Bound)
        tip.addTexts({{"source", kDataSource + u'.' + table.source}});
    if (table.kind == Table::Joined && table.links.front().hasColumns()) {
        const auto side = [&](const Origin& origin) {
            const QList<Column>& columns = tableOf(tables, origin.table).columns;
            return origin.table + u'.' + std::ranges::find(columns, origin.column, &Column::id)->name;
        };
        tip.addTexts({{"join", side(table.links.front().left) + u" = "_s + side(table.links.front().right)}});
    }
    std::vector<Element> parts;
    for (const QString& part : table.parts)
        parts.push_back(nodeOf(tables, tableOf(tables, part), path));
    return treeNode(element("TableAssemblyEntry", {{"type", kindOf(table).type}})
                        .addTexts({{"name", table.name}, {"path", path}})
                        .add(tip),
                    parts);
}

// A description of what a table shows. It is equal for two tables with the same rows under the same headers.
QString contentOf(const Tables& tables, const QString& name)
{
    const auto table = std::ranges::find(tables, name, &Table::name);
    // A table can be missing, for instance from the state before it was added. Its empty text
    // differs from that of a table with columns.
    if (table == tables.end())
        return {};
    // The key of the listing stands for the rows. The lines for the columns make a new width,
    // header or formula count as a change, too.
    QString content = boxListingOf(tables, *table).ordered().key();
    for (const Column& column : table->columns)
        content +=
            u"\n%1 %2 %3 %4"_s.arg(Word(column.isHidden), Word(column.width), column.formula, column.name);
    return content;
}

}  // namespace

Element refOf(const Table& table, const Column& column)
{
    Element ref = columnRefOf({column.name, {}, column.format})
                      .set({{"visible", !column.isHidden}, {"width", column.width}});
    if (column.isComputed) {
        // This is a reference into ref, so the assignment replaces the plain column inside it. The
        // text is the formula as a user types it, not the stored form with column ids.
        Element& inner = ref.children.front();
        inner = element("dataRef",
                        {{"class", "quorvane.uql.erm.ExpressionRef"}, {"name", column.name}, {"refType", 0}});
        inner.text = typedOf(table, column.formula);
    }
    return ref;
}

Element entryOf(const Worksheet& sheet)
{
    return assetEntry(sheet.isNamed() ? Scope::Global : Scope::Temporary, Asset::Worksheet, sheet.path);
}

void showGrid(Answer& answer, const Worksheet& sheet, bool asksForFile)
{
    Element grid = baseCommand("InitGrid", {{"initing", true},
                                            {"editable", sheet.isNamed()},
                                            {"uploadFile", asksForFile},
                                            {"__permission__", kNoQueries}});
    put(grid, "entry", entryOf(sheet));
    answer.add(withGrid(grid, sheet.id, kGrid, kCell));

    Element options = baseCommand("SetWorksheetInfo", {{"__ID__", sheet.id}});
    put(options, "info", element("worksheetInfo", {{"class", "quorvane.uql.asset.WorksheetInfo"}}));
    answer.add(options);
}

void showBoxes(Answer& answer, Worksheet& sheet, const QString& name)
{
    // From here on, sheet.sent is the present state, and before is what the client still shows. If
    // before is empty, each table counts as new.
    const Tables before = std::exchange(sheet.sent, sheet.tables);
    // The class names are compared as pointers, which works because both come from the static
    // array in kindOf. A join that merely gets another operation keeps its class and its box.
    const auto isKept = [&](const Table& old, const Table& table) {
        return old.name == table.name && kindOf(old).assembly == kindOf(table).assembly &&
               old.showsParts() == table.showsParts();
    };
    // For the client, a table of another kind, or one that now shows its parts, is a new box.
    for (const Table& old : before) {
        // A box that changed its kind is removed here and added again below under the same name,
        // so the removals have to go first.
        if (std::ranges::none_of(sheet.tables, std::bind_front(isKept, old)))
            answer.add(baseCommand("RemoveWSObject", {{"__ID__", sheet.id}, {"name", old.name}}));
    }
    for (const Table& table : std::as_const(sheet.tables)) {
        const auto old = std::ranges::find_if(before, [&](const Table& old) { return isKept(old, table); });
        const bool isNew = old == before.end();
        // The old info is made from the old tables, since parts may have changed or gone. A new
        // box has no old table, so isNew is tested first.
        const Element info = infoOf(sheet.tables, table);
        if (isNew) {
            Element added = baseCommand("AddWSObject", {{"__ID__", sheet.id}, {"mode", kDesignMode}});
            put(added, "info", info);
            answer.add(added);
        }
        // Only this command makes the client draw the lines to the parts of a table.
        if (isNew || table.name == name || info.toXml() != infoOf(before, *old).toXml()) {
            Element refreshed = baseCommand("RefreshWSObject", {{"__ID__", sheet.id}});
            put(refreshed, "info", info);
            answer.add(refreshed.addList("destinations", "destination", table.parts));
        }
        // A box that shows its parts has rows for each of them, under names such as Join/Orders.
        // Other boxes have one set under their own name.
        for (const QString& part : table.showsParts() ? table.parts : QStringList{table.name}) {
            if (isNew || table.name == name || part == name ||
                contentOf(before, part) != contentOf(sheet.tables, part))
                answer.add(baseCommand(
                    "InitTableData",
                    {{"__ID__", sheet.id}, {"name", part == table.name ? part : table.name + u'/' + part}}));
        }
    }
    showTableTree(answer, sheet.tables);
    answer.setPoints(sheet.history.size(), sheet.point, sheet.savedPoint);
}

BoxRows rowsOf(const Worksheet& sheet, const QString& name)
{
    // Join/Orders leads to the rows of Orders, but the full name stays in the result, since it
    // tells to which box they belong.
    const Table& table = tableOf(sheet.tables, name.section(u'/', -1));
    BoxRows rows{sheet.id, name, kDesignMode, boxListingOf(sheet.tables, table), table.columns};
    // These columns are a copy, so turning their formulas into typed text leaves the worksheet as
    // it is.
    for (Column& column : rows.columns)
        column.formula = typedOf(table, column.formula);
    return rows;
}

void askForFile(Answer& answer, const Worksheet& sheet, const QString& name)
{
    Element command = baseCommand("RefreshWSObject", {{"__ID__", sheet.id}, {"uploadFile", true}});
    put(command, "info", infoOf(sheet.tables, tableOf(sheet.tables, name)));
    answer.add(command);
}

void offerJoin(Answer& answer, const Worksheet& sheet, const QString& name)
{
    const Table& table = tableOf(sheet.tables, name);
    Element command = baseCommand("EditJoinType", {{"__ID__", sheet.id}, {"tname", name}});
    put(command, "tables", itemList({textList(table.parts)}));
    put(command, "alltables", textList(table.parts));
    // Just the first link is offered, so the table has to have one. editJoin checks that before it
    // calls this.
    const Element link = linkOf(sheet.tables, table, 0);
    answer.add(command.add(
        element("operators").add(element("join").add(link.child(u"tableAssemblyOperator").firstChild()))));
}

// The parts of a join are its children in the tree.
void showTableTree(Answer& answer, const Tables& tables)
{
    std::vector<Element> nodes;
    for (const Table& table : tables) {
        // A table that others are made of has no node at the top, since nodeOf puts it below them.
        if (!isUsed(tables, table))
            nodes.push_back(nodeOf(tables, table, {}));
    }
    const Element root = treeNode(element("TableAssemblyEntry", {{"type", 0}}), nodes);
    answer.add(
        baseCommand("RefreshAssemblyTree")
            .add(element("model").add(element("AssemblyTreeModel").add(element("rootNode").add(root)))));
}

}  // namespace sample
