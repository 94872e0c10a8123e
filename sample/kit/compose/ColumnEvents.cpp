/*
 * Carries out what users do to the columns of a table and to the cells of an embedded one. A
 * handler takes the table by the name in the event, finds the column, and changes the worksheet in
 * place. Typed cells lie at the key of their column, which stays the same when columns move.
 * Single rows are named by the places at which they show, so keepShownOrder has to run before one
 * is changed. Some checks follow the change that they test, and the handlers themselves take
 * nothing back when they throw a Fault.
 */
#include "sample/kit/compose/Editing.h"
#include "sample/kit/compose/Formula.h"
#include "sample/kit/compose/Reading.h"
#include "sample/kit/compose/TableQuery.h"
#include "sample/kit/events/Authoring.h"
#include "sample/kit/store/Assets.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

constexpr int kMostWidth = 20;

// The column that is described by an info of the client.
Column& columnOf(Table& table, const Element& info)
{
    // The reference points into the table's own list. It holds until a column is added, removed or
    // moved.
    return table.columns[table.indexOf(columnNameIn(info.child(u"dataRef")))];
}

void rename(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    const QString name = checkedName(x.event.text("alias"));
    Column& renamed = columnOf(table, x.event.object("cinfo"));
    // The column itself is passed over by its address, so its name may change in case alone, such
    // as from total to Total.
    for (const Column& column : std::as_const(table.columns)) {
        if (&column != &renamed && column.name.compare(name, Qt::CaseInsensitive) == 0)
            throw Fault{u"%1 has a column %2 already."_s.arg(table.name, name)};
    }
    renamed.name = name;
}

void setVisible(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    if (x.event.isOn("showAll")) {
        for (Column& column : table.columns)
            column.isHidden = false;
        return;
    }
    Column& column = columnOf(table, x.event.object("info"));
    column.isHidden = !column.isHidden;
    if (table.shownColumns().isEmpty())
        throw Fault{u"One column of %1 has to stay."_s.arg(table.name)};
}

// Switches from ascending to descending order, and then to none.
void sort(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    const int key = columnOf(table, x.event.object("info")).key;
    const bool wasSorted = table.sortedBy == key;
    // The old isDescending is needed here, so it is changed after sortedBy. Three calls for the
    // key 2 give 2 ascending, 2 descending and then -1, which means unsorted.
    table.sortedBy = wasSorted && table.isDescending ? -1 : key;
    table.isDescending = wasSorted && !table.isDescending;
}

void move(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    const int from = x.event.number("oindex", -1);
    const int to = x.event.number("index", -1);
    if (std::min(from, to) < 0 || std::max(from, to) >= table.columns.size())
        throw Fault{u"There is no such column."_s};
    // Only the places change. Formulas, sorting and typed cells go by the key or id of a column
    // and still fit.
    table.columns.move(from, to);
}

void resize(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname").section(u'/', -1));
    columnOf(table, x.event.object("info")).width = std::clamp(x.event.number("width"), 1, kMostWidth);
}

void removeColumns(const Worksheet& sheet, Table& table, const QSet<int>& keys)
{
    if (isUsed(sheet.tables, table))
        throw Fault{u"Another table is made of %1. Hide its columns instead."_s.arg(table.name)};
    // The columns go first and the formulas of the others are tested afterwards, so a computed
    // column can go together with the one it is computed from. The word boundaries keep c1 from
    // matching c12.
    table.columns.removeIf([&](const Column& column) { return keys.contains(column.key); });
    for (const Column& column : std::as_const(table.columns)) {
        for (const int key : keys) {
            if (column.formula.contains(QRegularExpression(u"\\bc%1\\b"_s.arg(key))))
                throw Fault{u"%1 is computed from this column."_s.arg(column.name)};
        }
    }
    if (table.shownColumns().isEmpty())
        throw Fault{u"One column of %1 has to stay."_s.arg(table.name)};
}

void remove(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    QSet<int> keys;
    for (const Element& info : x.event.xml.child(u"infos").firstChild().children)
        keys << columnOf(table, info).key;
    removeColumns(sheet, table, keys);
}

// Inserts a column behind the one with the given index.
void insert(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("name"));
    // An index of -1 gives the place 0, at the front. The place then moves on with each column, so
    // they keep the order of the list.
    qsizetype place = std::clamp<qsizetype>(x.event.number("index") + 1, 0, table.columns.size());
    for (const Element& entry : x.event.xml.child(u"list").children) {
        const Source source = sourceOf(x.store, entry);
        const qsizetype field = indexOf(source.fields, propertyOf(entry, u"attribute"));
        if (table.kind != Table::Bound || source.table != table.source || field < 0)
            throw Fault{u"%1 can't take this column."_s.arg(table.name)};
        table.addColumn(source.fields[field].name, source.fields[field].format,
                        {{table.source, source.fields[field].sql}});
        table.columns.move(table.columns.size() - 1, place++);
    }
}

// ---- Computed columns.

void addComputed(Table& table, const QString& name, const QString& formula)
{
    table.addColumn(checkedName(name), u"number"_s, {});
    table.columns.back().isComputed = true;
    table.columns.back().formula = formula;
}

// Adds an empty computed column. The client then asks the user for its formula.
void beginExpression(const Exchange& x)
{
    // The column is added as an edit of its own. The worksheet is then read again, and the new
    // column is the last one there, since addColumn appends.
    editing<[](const Exchange& x, Worksheet& sheet) {
        addComputed(sheet.table(x.event.text("tname")), x.event.text("name"), {});
    }>(x);
    const Table& table = tableOf(worksheetOf(x, x.id).tables, x.event.text("tname"));
    Element command = baseCommand("EditExpression", {{"__ID__", x.id}, {"tname", table.name}});
    put(command, "info",
        element("columnInfo", {{"class", "quorvane.uql.asset.internal.ColumnInfo"},
                               {"assembly", table.name},
                               {"header", table.columns.back().name}})
            .add(refOf(table, table.columns.back())));
    x.answer.add(command);
}

void setExpression(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    const Element& ref = x.event.object("column");
    Column& column = table.columns[table.indexOf(columnNameIn(ref))];
    if (!column.isComputed)
        throw Fault{u"%1 isn't computed."_s.arg(column.name)};
    // The formula is read before the column takes its new name, while its text still matches the
    // names in the table.
    column.formula = formulaOf(table, ref.child(u"dataRef").text.trimmed());
    if (const QString name = x.event.text("newName"); !name.isEmpty())
        column.name = checkedName(name);
    // The row itself isn't used. Reading it makes the database run the formula at once, so that
    // one it can't compute fails here and not later in the box.
    listingOf(sheet.tables, table).rows(x.store.data, 0, 1);
}

// Adds a column that groups dates by their years, or numbers into about ten ranges.
void addRange(const Exchange& x, Worksheet& sheet)
{
    Table& table = sheet.table(x.event.text("tname"));
    const Column column = table.columns[table.indexOf(columnNameIn(x.event.object("column")))];
    if (column.format == u"date")
        return addComputed(table, x.event.text("name"), u"year(%1)"_s.arg(column.id()));
    const Listing listing = boxListingOf(sheet.tables, table);
    const double most = x.store.data
                            .valueOf({u"SELECT max(abs(%1)) FROM (%2)"_s.arg(column.id(), listing.query.sql),
                                      listing.query.values})
                            .toDouble();
    // The step is the power of ten at or below the largest absolute value, but at least 1. For
    // 4500 it is 1000, so 4321 falls into the range 4000. The format 'f' below keeps a million
    // from being written as 1e+06.
    const double step = std::pow(10, std::max(0.0, std::floor(std::log10(std::max(most, 1.0)))));
    addComputed(table, x.event.text("name"),
                u"floor(%1 / %2) * %2"_s.arg(column.id(), QString::number(step, 'f', 0)));
}

// Tells the client that queries written by users can't be merged here.
void checkMergeable(const Exchange& x)
{
    x.answer.add(baseCommand("CheckMergeable", {{"__ID__", x.id}, {"data", "query_mergeable^false"}}));
}

// ---- The cells of an embedded table.

Table& embeddedTable(Worksheet& sheet, const QString& name)
{
    Table& table = sheet.table(name);
    if (table.kind != Table::Embedded)
        throw Fault{u"Nothing can be typed into %1."_s.arg(name)};
    return table;
}

// Whoever changes rows names them by the places at which they show. So they stay there, and a table that was
// sorted has its rows in that order from then on.
void keepShownOrder(const Exchange& x, const Worksheet& sheet, Table& table)
{
    if (table.isDistinct)
        throw Fault{u"%1 shows equal rows once. Show all of them to change one."_s.arg(table.name)};
    if (table.sortedBy < 0)
        return;
    checkIsNotRotated(sheet.tables, table);
    // The copy gets one more column with the place of each typed row. It is sorted like the box,
    // so the last value of a listed row tells which typed row shows there. Typed rows b, a, c come
    // back with 1, 0, 2 and are put down as a, b, c.
    Table numbered = table;
    numbered.addColumn({}, u"number"_s, {});
    for (qsizetype row = 0; row < table.typed.size(); ++row) {
        numbered.typed[row].resize(numbered.columns.back().key + 1);
        numbered.typed[row].back() = QString::number(row);
    }
    const QList<QStringList> before = std::exchange(table.typed, {});
    for (const QVariantList& row : boxListingOf({numbered}, numbered).rows(x.store.data))
        table.typed << before[row.back().toInt()];
    table.sortedBy = -1;
}

// What is typed has the numbers of the client's language.
QString checkedCell(const Column& column, const QString& text)
{
    // Commas between groups of three digits are dropped, so 1,234.5 becomes 1234.5. A text such as
    // 12,34 or 0,123 doesn't match, keeps its comma and is refused as a number.
    static const QRegularExpression grouped(u"^-?[1-9]\\d{0,2}(,\\d{3})+(\\.\\d+)?$"_s);
    const Field field{column.name, {}, column.format};
    if (text.isEmpty() || !(field.isNumber() || field.format == u"date"))
        return text;
    if (!field.isNumber()) {
        if (const auto dates = datesIn({text}))
            return dates->front();
        throw Fault{u"%1 is to hold dates such as 2024-12-31, and \"%2\" is none."_s.arg(column.name, text)};
    }
    const QString number = grouped.match(text).hasMatch() ? QString(text).remove(u',') : text;
    bool isNumber = false;
    if (!std::isfinite(number.toDouble(&isNumber)) || !isNumber)
        throw Fault{u"%1 is to hold numbers, and \"%2\" is none."_s.arg(column.name, text)};
    return number;
}

// Whatever is made of a table takes its columns for what they hold.
void followTypes(Worksheet& sheet, const Table& table)
{
    for (const Column& computed : table.columns)
        formulaOf(table, typedOf(table, computed.formula));
    // A table takes the formats of its parts first, and then whatever is made of it follows. This
    // ends as long as no table is made of itself, even by way of others.
    for (Table& other : sheet.tables) {
        if (!other.parts.contains(table.name))
            continue;
        takeFormats(other, sheet.tables);
        followTypes(sheet, other);
    }
}

void setType(const Exchange& x, Worksheet& sheet)
{
    Table& table = embeddedTable(sheet, x.event.text("tname"));
    Column& column = columnOf(table, x.event.object("info"));
    if (column.isComputed)
        throw Fault{u"%1 is computed."_s.arg(column.name)};
    const QString type = x.event.text("type");
    // The format is set before the cells are read, since checkedCell goes by it. Unknown types
    // count as text.
    column.format = type == u"double" ? u"number"_s : type == u"date" ? type : u"text"_s;
    QStringList cells;
    for (const QStringList& row : std::as_const(table.typed))
        cells << row[column.key];
    // A whole column tells more than its cells do.
    const bool haveCommas = column.format == u"number" && haveDecimalCommas(cells);
    const auto read = column.format == u"number" ? numbersIn(cells, haveCommas)
                      : column.format == u"date" ? datesIn(cells)
                                                 : std::nullopt;
    // What is named is the cell in the way, and not the first one with a comma.
    for (const QString& cell : std::as_const(cells)) {
        // checkedCell refuses 3,5 even in a column with decimal commas. So it gets just the cells
        // that numbersIn can't read: with 3,5 and x, the message names x.
        if (haveCommas && !numbersIn({cell}, haveCommas))
            checkedCell(column, cell);
    }
    // Cells that were read together go in as read. Otherwise checkedCell takes text as it is, and
    // names the first cell that doesn't fit a number or a date.
    for (qsizetype row = 0; row < cells.size(); ++row)
        table.typed[row][column.key] = read ? (*read)[row] : checkedCell(column, cells[row]);
    followTypes(sheet, table);
}

void type(const Exchange& x, Worksheet& sheet)
{
    Table& table = embeddedTable(sheet, x.event.text("tname"));
    // Row 0 of the client is the header, so the typed rows start at 1.
    const QPoint cell = cellOf(x.event) - QPoint(0, 1);
    if (cell.x() < 0 || cell.x() >= table.columns.size() || cell.y() < 0 || cell.y() >= table.typed.size())
        throw Fault{u"%1 has no such cell."_s.arg(table.name)};
    const Column& column = table.columns[cell.x()];
    if (column.isComputed)
        throw Fault{u"%1 is computed."_s.arg(column.name)};
    // The place of the cell counts shown rows, so the typed rows have to be in that order first.
    // Within its row, the cell lies at the key of the column, which can differ from its place.
    keepShownOrder(x, sheet, table);
    table.typed[cell.y()][column.key] = checkedCell(column, x.event.text("data"));
}

void addColumn(Table& table, qsizetype place)
{
    table.addColumn(u"Column%1"_s.arg(table.columns.size() + 1), u"text"_s, {});
    const int key = table.columns.back().key;
    for (QStringList& row : table.typed) {
        // A row that is longer than the new key needs isn't cut. Where resize adds a cell, it
        // holds a null text, so the new cell is set to an empty one.
        row.resize(std::max<qsizetype>(row.size(), key + 1));
        row[key] = u""_s;
    }
    table.columns.move(table.columns.size() - 1, place);
}

void changeData(const Exchange& x, Worksheet& sheet)
{
    Table& table = embeddedTable(sheet, x.event.text("name"));
    const bool isRow = x.event.text("type") == u"row";
    const bool inserts = x.event.name() == u"InsertDataEvent";
    const int index = x.event.number("index", -1);
    if (index < 0 || index >= (isRow ? table.typed.size() : table.columns.size()))
        throw Fault{u"%1 has no such row or column."_s.arg(table.name)};
    if (isRow) {
        checkIsNotRotated(sheet.tables, table);
        keepShownOrder(x, sheet, table);
    }
    // With insert on, the new row or column goes before the one at the index, otherwise behind it:
    // 2 gives the place 2 or 3. A new row is as long as the one at the index, so the same keys
    // have their cells.
    if (inserts && !isRow)
        addColumn(table, index + !x.event.isOn("insert"));
    else if (!isRow)
        removeColumns(sheet, table, {table.columns[index].key});
    else if (inserts)
        table.typed.insert(index + !x.event.isOn("insert"), QStringList(table.typed[index].size(), u""_s));
    else if (table.typed.size() > 1)
        table.typed.removeAt(index);
    else
        throw Fault{u"The last row can't be removed."_s};
}

}  // namespace

// beginExpression and checkMergeable aren't wrapped in editing. The first makes its edit itself
// and adds a command afterwards, and the second changes nothing.
Handlers columnHandlers()
{
    return {{u"RenameColumn"_s, editing<rename>},    {u"SetColumnVisible"_s, editing<setVisible>},
            {u"SortColumn"_s, editing<sort>},        {u"SetColumnIndex"_s, editing<move>},
            {u"ResizeColumn"_s, editing<resize>},    {u"DeleteColumn"_s, editing<remove>},
            {u"InsertColumns"_s, editing<insert>},   {u"EditColumnTypeOver"_s, editing<setType>},
            {u"NewExpression"_s, beginExpression},   {u"EditExpressionOver"_s, editing<setExpression>},
            {u"CheckMergeable"_s, checkMergeable},   {u"NewValueRange"_s, editing<addRange>},
            {u"EditTableDataOver"_s, editing<type>}, {u"InsertData"_s, editing<changeData>},
            {u"DeleteData"_s, editing<changeData>}};
}

}  // namespace sample
