/*
 * Makes new tables out of those on a worksheet, and changes how a table is made of its parts. For
 * a new table, the parts are looked up, the table gets a free name and a cell, its columns are
 * mostly filled in by join, stack or rotate, and sheet.place puts it on the worksheet. New and
 * changed joins also have their rows counted by checkRows. A link stands between two neighbours in
 * the list of parts, so code that removes or moves a part has to keep the links in step.
 */
#include "sample/kit/compose/Editing.h"
#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/wire/Coding.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kUsualHeight = 8;
// The height that a stack needs to show one of its tables.
constexpr int kStackedHeight = 5;
constexpr int kMostRows = 1000;
constexpr int kMostJoinedRows = 1'000'000;

// The tables that an event names, either in a list or one by one under separate keys.
Tables chosenTables(const Exchange& x, const Worksheet& sheet, const Word& list, const QList<Word>& keys)
{
    QStringList names;
    // In a list the names are escaped, under single keys they aren't. The keys count only when the
    // list is empty.
    for (const QString& name : x.event.object(list).texts())
        names << unescaped(name);
    for (const Word& key : names.isEmpty() ? keys : QList<Word>())
        names << x.event.text(key);
    Tables tables;
    for (const QString& name : std::as_const(names))
        tables << tableOf(sheet.tables, name.section(u'/', -1));
    if (tables.size() < 2 || QSet<QString>(names.begin(), names.end()).size() != names.size())
        throw Fault{u"This takes two tables or more."_s};
    return tables;
}

// A new table that is made of others. It is placed below them.
Table combination(const Worksheet& sheet, const QString& name, const Tables& parts)
{
    Table table{Table::Joined, sheet.freeName(name), {}, parts.front().cell, kUsualHeight};
    // The cell becomes the upper left corner of the parts: those at (2, 5) and (4, 3) give (2, 3).
    for (const Table& part : parts)
        table.cell = {std::min(table.cell.x(), part.cell.x()), std::min(table.cell.y(), part.cell.y())};
    return table;
}

// Everybody would wait whenever such a join is sorted, scrolled or saved.
void checkRows(const Exchange& x, const Worksheet& sheet, const Table& joined)
{
    Listing rows = listingOf(sheet.tables, joined);
    // One more tells enough.
    rows.query.sql += u" LIMIT %1"_s.arg(kMostJoinedRows + 1);
    // The limit lets the database stop early: 1,000,001 rows are enough to refuse, and exactly a
    // million pass.
    if (rows.count(x.store.data) > kMostJoinedRows)
        throw Fault{u"This join has more than a million rows. Use fewer rows, or join by other columns."_s};
}

void addJoin(const Exchange& x, Worksheet& sheet, const Tables& parts, const Link& link)
{
    Table table = combination(sheet, u"Join"_s, parts);
    join(table, parts, QList<Link>(parts.size() - 1, link));
    // The rows are counted before the table is placed, so a refused join doesn't reach the
    // worksheet.
    checkRows(x, sheet, table);
    sheet.place(table);
}

Origin originOf(const Table& table, const Element& columnRef)
{
    // The id of the column is kept and not its name, so a link still holds after the column is
    // renamed.
    return {table.name, table.columns[table.indexOf(columnNameIn(columnRef))].id()};
}

void joinByDrag(const Exchange& x, Worksheet& sheet)
{
    const Tables parts = chosenTables(x, sheet, "", {"lname", "rname"});
    addJoin(x, sheet, parts,
            {.left = originOf(parts[0], x.event.object("linfo")),
             .right = originOf(parts[1], x.event.object("rinfo"))});
}

// The link between two tables. The dialog offers a single pair of equal columns.
Link conditionOf(const Exchange& x, const Tables& parts, const Element& condition)
{
    const int operation = wholeNumber(condition.attribute(u"operation"));
    // The number comes from the client, so it is tested before it becomes an Operation.
    if (!QList<int>{Link::Inner, Link::Left, Link::Right, Link::Full}.contains(operation))
        refuse(x, u"anything but equal columns"_s);
    // The left column is looked up in the first part and the right one in the second, so callers
    // have to pass the parts in that order.
    return {.operation = Link::Operation(operation),
            .left = originOf(parts[0], condition.child(u"leftColumn").firstChild()),
            .right = originOf(parts[1], condition.child(u"rightColumn").firstChild())};
}

void joinByDialog(const Exchange& x, Worksheet& sheet)
{
    const Tables parts = chosenTables(x, sheet, "names", {"lname", "rname"});
    const Element& conditions = x.event.object("operator");
    if (parts.size() != 2 || conditions.children.size() != 1)
        refuse(x, u"more than one pair of columns"_s);
    addJoin(x, sheet, parts, conditionOf(x, parts, conditions.firstChild()));
}

void editJoin(const Exchange& x)
{
    const Worksheet& sheet = worksheetOf(x, x.id);
    const Table& table = tableOf(sheet.tables, x.event.text("tname"));
    if (table.links.isEmpty() || !table.links.front().hasColumns())
        refuse(x, u"tables without joined columns"_s);
    offerJoin(x.answer, sheet, table.name);
}

void changeJoin(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("joinTable"));
    const std::vector<Element>& conditions = x.event.xml.child(u"operator").children;
    if (table.parts.size() != 2 || conditions.size() != 1)
        refuse(x, u"more than one pair of columns"_s);
    // The parts keep their order, and just the link between them is replaced. The join can have
    // more rows than before, so they are counted again.
    table.links = {conditionOf(x,
                               {tableOf(sheet.tables, table.parts[0]), tableOf(sheet.tables, table.parts[1])},
                               conditions.front())};
    checkRows(x, sheet, table);
}

void cross(const Exchange& x, Worksheet& sheet)
{
    addJoin(x, sheet, chosenTables(x, sheet, "assemblies", {"from", "to"}), {Link::Cross});
}

void merge(const Exchange& x, Worksheet& sheet)
{
    addJoin(x, sheet, chosenTables(x, sheet, "assemblies", {"src", "dest"}), {Link::Merge});
}

Link::Operation stackingOf(const Exchange& x, int operation)
{
    if (!QList<int>{Link::Union, Link::Intersect, Link::Minus}.contains(operation))
        refuse(x, u"this operation"_s);
    return Link::Operation(operation);
}

void concatenate(const Exchange& x, Worksheet& sheet)
{
    const Tables parts = chosenTables(x, sheet, "assemblies", {"left", "right"});
    const Link link{stackingOf(x, x.event.number("op"))};
    Table table = combination(sheet,
                              link.operation == Link::Union       ? u"Union"_s
                              : link.operation == Link::Intersect ? u"Intersect"_s
                                                                  : u"Minus"_s,
                              parts);
    table.kind = Table::Stacked;
    // Two tables need 1 + 5 * 2 = 11 rows of the grid, and three need 16.
    table.height = std::max<int>(kUsualHeight, 1 + kStackedHeight * int(parts.size()));
    // The rows aren't counted as for a join: whether united, intersected or subtracted, they are
    // at most those of the parts together.
    stack(table, parts, QList<Link>(parts.size() - 1, link));
    sheet.place(table);
}

void changeStack(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    const Element& operation = x.event.object("operator");
    // A missing attribute counts as distinct, since only false turns it off.
    const Link link{stackingOf(x, wholeNumber(operation.attribute(u"operation"))),
                    operation.attribute(u"distinct") != u"false"};
    // The link at an index follows the part at the same index. In a stack of A, B and C, the name
    // B thus changes the link between B and C.
    for (qsizetype i = 0; i < table.links.size(); ++i) {
        if (x.event.isOn("all") || table.parts[i] == x.event.text("lname"))
            table.links[i] = link;
    }
}

// ---- The tables in a box.

void removePart(Table& table, const QString& part)
{
    const qsizetype index = table.parts.indexOf(part);
    if (index < 0 || table.parts.size() < 3)
        throw Fault{u"%1 is made of two tables at least."_s.arg(table.name)};
    table.parts.removeAt(index);
    // The link ahead of the part goes with it, or for the first part the one behind. When B leaves
    // A, B and C, the link A-B goes, and the former B-C then stands between A and C.
    table.links.removeAt(std::max<qsizetype>(index - 1, 0));
    // A column of a stack lives on as long as another part feeds it; one that came from this part
    // alone is dropped.
    for (Column& column : table.columns)
        column.origins.removeIf([&](const Origin& origin) { return origin.table == part; });
    table.columns.removeIf([](const Column& column) { return column.origins.isEmpty(); });
}

void removeSubTable(const Exchange& x, Worksheet& sheet)
{
    removePart(sheet.table(x.event.text("tname")), x.event.text("subtable"));
}

// Removes a link, and the part of the join that depended on it.
void removeLink(const Exchange& x, Worksheet& sheet)
{
    removePart(sheet.table(x.event.text("tname")), x.event.text("rtable"));
}

void moveSubTable(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("parent"));
    const QString moved = x.event.text("from").section(u'/', -1);
    const QString target = x.event.text("table");
    // Moving a table next to itself is refused, since the target couldn't be found once it has
    // been taken out.
    if (moved == target || !table.parts.contains(moved) || !table.parts.contains(target))
        throw Fault{u"%1 has no such table."_s.arg(table.name)};
    const QStringList before = table.parts;
    table.parts.removeOne(moved);
    // The target is looked up after the moved table is out, as its index may have shifted. If A
    // goes behind C in A, B, C, then C has the index 1 by now, and A goes in at 2.
    table.parts.insert(table.parts.indexOf(target) + !x.event.isOn("before"), moved);
    // A stack needs the origins of a column in the order of its parts, so they are sorted again.
    // The links stay at their places.
    for (Column& column : table.columns) {
        if (table.kind == Table::Stacked)
            std::ranges::sort(column.origins, {},
                              [&](const Origin& origin) { return table.parts.indexOf(origin.table); });
    }
    if (!table.links.front().hasColumns() || table.parts == before)
        return;
    // The two tables have changed sides.
    Link& link = table.links.front();
    // A left join of A and B gives the same rows as a right join of B and A, so the columns and
    // the operation change together.
    std::swap(link.left, link.right);
    if (link.operation == Link::Left || link.operation == Link::Right)
        link.operation = link.operation == Link::Left ? Link::Right : Link::Left;
}

// ---- New tables of one.

void mirror(const Exchange& x, Worksheet& sheet)
{
    const Table part = tableOf(sheet.tables, x.event.text("name"));
    Table table{Table::Mirror, sheet.freeName(part.name + u" Mirror"_s), {}, cellOf(x.event), part.height};
    join(table, {part}, {});
    sheet.place(table);
}

void dragColumns(const Exchange& x, Worksheet& sheet)
{
    Table part = tableOf(sheet.tables, x.event.text("tname").section(u'/', -1));
    QStringList dragged;
    for (const Element& info : x.event.xml.child(u"cinfos").firstChild().children)
        dragged << originOf(part, info.child(u"dataRef")).column;
    // This is a copy, so the table on the worksheet keeps its columns. The new table has them in
    // the order of the old one, not of the drag.
    part.columns.removeIf([&](const Column& column) { return !dragged.contains(column.id()); });
    Table table{Table::Mirror, sheet.freeName(part.name + u" Columns"_s), {}, cellOf(x.event), part.height};
    join(table, {part}, {});
    if (table.columns.isEmpty())
        throw Fault{u"A hidden column makes no table."_s};
    sheet.place(table);
}

void rotateTable(const Exchange& x, Worksheet& sheet)
{
    const Table part = tableOf(sheet.tables, x.event.text("name"));
    Table table{Table::Rotated, sheet.freeName(part.name + u" Rotated"_s), {}, cellOf(x.event), kUsualHeight};
    rotate(table, sheet.tables, part, x.store.data);
    sheet.place(table);
}

// Turns the present rows of a table into an embedded one, so that they can be edited by hand.
void embedRows(const Exchange& x, Worksheet& sheet)
{
    const Table part = tableOf(sheet.tables, x.event.text("name"));
    const Listing listing = listingOf(sheet.tables, part);
    // One row above the limit is enough to tell a table that is too long from one that just fits.
    const Rows rows = listing.rows(x.store.data, 0, kMostRows + 1);
    if (rows.size() > kMostRows || rows.isEmpty())
        throw Fault{u"Only a table of 1 to %1 rows can be embedded."_s.arg(kMostRows)};
    Table table{Table::Embedded, sheet.freeName(part.name + u" Data"_s), {}, cellOf(x.event), part.height};
    for (const Field& field : listing.fields)
        table.addColumn(field.name, field.format, {});
    // The columns were added in the order of the fields, so each value lands at the key of its
    // column.
    for (const QVariantList& row : rows) {
        QStringList& typed = table.typed.emplace_back();
        for (const QVariant& value : row)
            typed << value.toString();
    }
    sheet.place(table);
}

// ---- The clipboard.

void paste(const Exchange& x, Worksheet& sheet)
{
    Worksheet& source = worksheetOf(x, x.event.text("sourceID"));
    const bool isOther = &source != &sheet;
    const bool isCut = x.event.isOn("cut");
    // Here the slash parts the names of several tables and isn't a path.
    const QStringList names = x.event.text("name").split(u'/');
    // Another worksheet doesn't have the tables that these are made of, so they are copied, too.
    Tables pasted = isOther ? withParts(source.tables, names) : Tables();
    for (const QString& name : isOther ? QStringList() : names)
        pasted << tableOf(source.tables, name);
    // The tables are copied before they are removed, and removed before new names are sought. So a
    // table that is cut and pasted on one worksheet can keep its name.
    if (isCut)
        source.remove(names);
    QPoint corner = pasted.front().cell;
    for (const Table& table : std::as_const(pasted))
        corner = {std::min(corner.x(), table.cell.x()), std::min(corner.y(), table.cell.y())};
    // A table learns the new names of those pasted before it, so its parts have to come earlier in
    // the list. Parts that aren't pasted keep their names, and the copy is made of them, too.
    QHash<QString, QString> newNames;
    for (Table table : std::as_const(pasted)) {
        newNames[table.name] = sheet.freeName(table.name);
        table.rename(newNames);
        // The group keeps its shape: if its corner is at (1, 1) and it is pasted at (5, 5), a
        // table at (3, 2) lands at (7, 6).
        table.cell += cellOf(x.event) - corner;
        // A cut table is still the same one and keeps its serial.
        if (!isCut)
            table.serial = nextSerial();
        sheet.place(table);
    }
    // The handler was given the worksheet that takes the tables, so the one that lost them gets
    // its undo point and its new boxes here.
    if (isCut && isOther) {
        source.remember();
        showBoxes(x.answer, source);
    }
}

}  // namespace

// editJoin stands without editing, since it changes nothing and merely opens the editor.
Handlers combiningHandlers()
{
    return {{u"JoinTable"_s, editing<joinByDrag>},
            {u"EditInnerJoinOver"_s, editing<joinByDialog>},
            {u"EditJoinType"_s, editJoin},
            {u"EditJoinTypeOver"_s, editing<changeJoin>},
            {u"MergeCross"_s, editing<cross>},
            {u"MergejoinTable"_s, editing<merge>},
            {u"ConcatenateTable"_s, editing<concatenate>},
            {u"EditConcatenationTypeOver"_s, editing<changeStack>},
            {u"DeleteJoinConnector"_s, editing<removeLink>},
            {u"DeleteSubTable"_s, editing<removeSubTable>},
            {u"MoveSubTable"_s, editing<moveSubTable>},
            {u"MirrorAssembly"_s, editing<mirror>},
            {u"DragColumns"_s, editing<dragColumns>},
            {u"RotateTable"_s, editing<rotateTable>},
            {u"ConvertEmbedded"_s, editing<embedRows>},
            {u"CopyAssembly"_s, editing<paste>}};
}

}  // namespace sample
