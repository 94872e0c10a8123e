/*
 * Reads tables, forms, crosstabs and freehand tables as blocks of cells, describes their columns
 * to the client, and stores what the user changes in them. The kinds share one numbering in which
 * row 0 is the header, so a block can begin anywhere. Plain blocks are built first, and the
 * author's formats are laid over them afterwards, which lets the descriptions send the initial
 * looks separately. Changes to widths, column order and sorting are kept in the table object
 * rather than in its data.
 */
#include "sample/kit/objects/Tables.h"

#include "sample/kit/objects/Crosstab.h"
#include "sample/kit/objects/Forms.h"
#include "sample/kit/objects/Inputs.h"
#include "sample/kit/objects/Links.h"
#include "sample/kit/wire/Event.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// Writes the widths of the columns. Those that fit fill the table exactly, and the others can be scrolled to.
// Widths that were changed by the user stay.
void describeGrid(Info& info, const Fields& columns)
{
    // The box is in pixels, while the least widths are unscaled, so the room is converted first.
    const double room = info.object.box.width() / info.sheet.screen.scale;
    double taken = 0;
    for (const Field& column : columns) {
        // The first column is counted even if it is wider than the table, so `taken` is above zero
        // whenever there are columns to divide by.
        if (taken > 0 && taken + column.leastWidth() > room)
            break;
        taken += column.leastWidth();
    }
    const QStringList dragged = info.object.kept("widths");
    // Edges lie on whole pixels. The client widens the last column if needed, but a column that is only a
    // little too wide would make it scroll.
    const auto edgeAt = [&](double least) {
        // Stretches the counted columns over the box. With a box of 300 at scale 1 and three
        // columns of 120, two fit and take 240, so the edges lie at 150, 300 and 450, and the
        // third is reached by scrolling.
        return std::round(least * info.object.box.width() / taken) / info.sheet.screen.scale;
    };
    double before = 0;
    for (qsizetype i = 0; i < columns.size(); ++i) {
        // Widths are differences between rounded edges, so rounding errors don't add up along the
        // row. The last column is made one unit narrower.
        const double width =
            edgeAt(before + columns[i].leastWidth()) - edgeAt(before) - (i + 1 == columns.size());
        before += columns[i].leastWidth();
        // An empty entry stands for a column that the user hasn't dragged.
        info.add(
            element("colWidth",
                    {{"column", i}, {"width", dragged.value(i).isEmpty() ? Word(width) : Word(dragged[i])}}));
    }
    info.set({{"explicitTableWidth", true}, {"colCount", columns.size()}});
    Element links = element("tableHyperlinkAttr");
    for (const Field& column : columns) {
        if (const Element link = hyperlinkOn(info.sheet, info.object, column.name); !link.name.isEmpty())
            links.add(element("aHyperlink").add(Path{Path::Detail, column.name}.toXml()).add(link));
    }
    info.add(element("hyperlinkAttr").add(links));
    info.bind();
    info.dressAsCard();
}

std::vector<Cell> headerOf(const Fields& fields)
{
    std::vector<Cell> cells;
    for (const Field& field : fields)
        cells.push_back({field.name, headerLookOf(field), {Path::Header, field.name}});
    return cells;
}

std::vector<Cell> cellsOf(const Sheet& sheet, const Object& table, const Listing& listing,
                          const QVariantList& row)
{
    // The cells of a row share one point. Without groups, it holds the values of all columns, and
    // with groups only those of the group columns.
    Point point;
    for (qsizetype i = 0; i < row.size(); ++i) {
        // Columns may be in another order than the groups were defined in. With one group and the
        // places 1 and 0, the second column is the group. Without an entry, the column's own
        // position counts.
        if (listing.groups == 0 || listing.places.value(i, i) < listing.groups)
            point << FieldValue{listing.fields[i].name, row[i].toString()};
    }
    std::vector<Cell> cells;
    for (const Field& field : listing.fields) {
        // The number of finished cells is the index of the current column. This holds as long as
        // each field adds exactly one cell.
        const QVariant& value = row[std::ssize(cells)];
        Cell cell{field.show(value), cellLookOf(field), {Path::Detail, field.name}, point};
        // Only a field that is a plain quoted column has a column name here. One that starts with
        // a function gives an empty text.
        const QString column = field.sql.startsWith(u'"') ? QString(field.sql).remove(u'"') : QString();
        cell.links = linksOn(sheet, table, field.name, {field.name, value.toString()}, column);
        if (!cell.links.empty())
            cell.look.ink = colour::kAccent;
        // A null has no number, so format() leaves its text alone.
        if (field.isNumber() && !value.isNull())
            cell.number = value.toDouble();
        cells.push_back(std::move(cell));
    }
    return cells;
}

std::vector<Cell> totalOf(const Sheet& sheet, const Object& table, const Listing& listing)
{
    // The total has its own query, since a page holds only some of the rows and figures such as
    // averages can't be added up. If there is no row, the measures are shown from empty values.
    const QVariantList row =
        sheet.data.run(select(sheet, table, listing.fields, conditionOf(sheet, table))).value(0);
    std::vector<Cell> cells;
    for (const Field& field : listing.fields) {
        const qsizetype column = std::ssize(cells);
        // Relies on the groups being the first columns. With two groups, the row reads "Total", an
        // empty cell, and then the measures.
        const QString text = column >= listing.groups ? field.show(row.value(column))
                             : column == 0            ? u"Total"_s
                                                      : QString();
        cells.push_back({text, totalLookOf(field), {Path::Total, field.name}});
    }
    return cells;
}

Block pageOf(const QStringList& names, const Cells& all, qsizetype start, qsizetype count)
{
    // The size includes the header. Both ends are limited to it, so a page beyond the last row is
    // empty: of 50 rows, a page of 20 from row 40 holds the last ten.
    const qsizetype size = std::ssize(all);
    return {names,
            {all.begin() + std::min(start, size), all.begin() + std::min(start + count, size)},
            start,
            size};
}

QStringList namesOf(const Fields& fields)
{
    QStringList names;
    for (const Field& field : fields)
        names << field.name;
    return names;
}

// Applies the format that an author has chosen.
void format(Cell& cell, const Object& table)
{
    cell.look = table.formatted(cell.look, cell.path);
    // The format of the whole table is combined with that of the cell's own part. If the result
    // can't show the number, the earlier text stays.
    if (cell.number)
        cell.text = table.formatOf({Path::Whole})
                        .take(table.formatOf(cell.path))
                        .show(*cell.number)
                        .value_or(cell.text);
}

Block plainBlockOf(const Sheet& sheet, const Object& table, qsizetype start, qsizetype count)
{
    // The author hasn't bound the table yet.
    if (sheet.isDesigned && !table.has("source"))
        return {};
    // A crosstab is computed as a whole and then cut, as its cells already include the headers.
    if (table.is(Kind::Crosstab)) {
        const Crosstab crosstab(sheet, table);
        return pageOf(namesOf(crosstab.columns()), crosstab.cells(), start, count);
    }
    const Listing listing = listingOf(sheet, table);
    Block block{namesOf(listing.fields), {}, start};
    if (listing.fields.isEmpty())
        return block;
    if (start == 0)
        block.cells.push_back(headerOf(listing.fields));
    // The rows of a form come from formCellsOf() instead of the listing. The header is put in
    // front so that row 0 means the same as elsewhere.
    if (table.is(Kind::Form, Kind::Embedded)) {
        Cells all = formCellsOf(sheet, table);
        all.insert(all.begin(), headerOf(listing.fields));
        return pageOf(block.names, all, start, count);
    }
    // The header takes one place in the numbering. A block of 20 from row 0 has the header and 19
    // rows of data, and the next block from row 20 begins with data row 19.
    for (const QVariantList& row :
         listing.rows(sheet.data, std::max<qsizetype>(start - 1, 0), count - (start == 0)))
        block.cells.push_back(cellsOf(sheet, table, listing, row));
    const bool hasTotal = table.is(Kind::Freehand) && listing.groups > 0;
    block.rowCount = 1 + listing.count(sheet.data) + hasTotal;
    // The total is the last row. With 30 rows of data there are 32 in all, so a block of 20 from
    // row 20 reaches it, while one of 31 from row 0 ends just before it.
    if (hasTotal && start < block.rowCount && start + count >= block.rowCount)
        block.cells.push_back(totalOf(sheet, table, listing));
    return block;
}

// Writes the initial formats of all kinds of cells.
void dressCells(Info& info)
{
    // A sample of the first rows is enough to meet the parts that need a look, and larger tables
    // aren't read for this.
    constexpr int kEnough = 20;
    QList<Path> dressed;
    // Takes the block before the author's formats, since the initial looks are wanted. Without a
    // design, nothing is read.
    for (const std::vector<Cell>& row :
         info.sheet.isDesigned ? plainBlockOf(info.sheet, info.object, 0, kEnough).cells : Cells()) {
        for (const Cell& cell : row) {
            // Cells with the same path share a look, so the first one decides.
            if (dressed.contains(cell.path))
                continue;
            info.dress(cell.look, cell.path);
            dressed << cell.path;
        }
    }
}

}  // namespace

void describeTable(Info& info)
{
    const Object& table = info.object;
    const Listing listing = listingOf(info.sheet, table);
    describeGrid(info, listing.fields);
    const bool isForm = table.is(Kind::Form);
    info.set({{"summary", listing.groups > 0}, {"embedded", table.is(Kind::Embedded)}});
    dressCells(info);
    info.setDesigned({{"form", isForm},
                      {"insert", isForm},
                      {"del", isForm},
                      {"edit", isForm},
                      {"submitOnChange", !table.isOn("waits")},
                      // A preview lets its user try other columns.
                      {"enableAdhoc", !info.sheet.previewed.isEmpty()}});

    Element columns = element("ColumnSelection");
    // In a form, the reference also carries the editor of its column.
    for (const Field& field : listing.fields) {
        Element ref = columnRefOf(field);
        if (isForm)
            ref.set({{"class", "quorvane.uql.viewsheet.FormRef"}})
                .add(columnOptionOf(info.sheet, table, field.editor));
        columns.add(ref);
    }
    Element sorts = element("sortInfo");
    // A negative index means that the table isn't sorted, and then the element stays empty.
    if (listing.sortedBy >= 0)
        sorts.add(element("dataRef",
                          {{"class", "quorvane.uql.asset.SortRef"}, {"order", listing.isDescending ? 2 : 1}})
                      .add(columnRefOf(listing.fields[listing.sortedBy])));
    info.add(columns).add(element("ColumnSelection")).add(sorts);
}

void describeCrosstab(Info& info)
{
    // The columns depend on the data, so the crosstab is computed before the grid can be
    // described.
    const Crosstab crosstab(info.sheet, info.object);
    describeGrid(info, crosstab.columns());
    info.set({{"sortAggregate", true}, {"sortDimension", true}}).add(crosstab.binding());
    dressCells(info);
}

void describeFreehand(Info& info)
{
    const Listing listing = listingOf(info.sheet, info.object);
    describeGrid(info, listing.fields);
    // The total row is announced under the same condition as plainBlockOf() adds it: when there
    // are groups.
    info.set({{"hrow", 1}, {"hcol", 1}, {"trow", int(listing.groups > 0)}, {"tcol", 0}});
    // Lists the fields in the form that the client's editor for crosstabs expects.
    const auto refsOf = [&](const Word& name, const Word& kind, const Word& key) {
        Element refs = element(name);
        for (const Field& field : info.object.fields(key))
            refs.add(
                element("dataRef", {{"class", u"quorvane.uql.asset."_s + kind}}).add(columnRefOf(field)));
        return refs;
    };
    info.add(element("ainfo").add(element("groupInfo")
                                      .add(refsOf("groups", "GroupRef", "column"))
                                      .add(refsOf("aggregates", "AggregateRef", "measure"))));
    dressCells(info);
}

Block blockOf(const Sheet& sheet, const Object& table, qsizetype start, qsizetype count)
{
    if (!table.isTable())
        throw Fault{u"%1 has no rows."_s.arg(table.name)};
    // Formats apply only to a designed sheet, and they are laid over a finished block, so the
    // kinds of tables don't have to deal with them.
    Block block = plainBlockOf(sheet, table, start, count);
    if (!sheet.isDesigned)
        return block;
    for (std::vector<Cell>& row : block.cells) {
        for (Cell& cell : row)
            format(cell, table);
    }
    return block;
}

bool hasHeaderAbove(const Object& table)
{
    // For these two kinds, the client's row numbers already include the header. For the others,
    // pointAt() has to add it.
    return !table.is(Kind::Crosstab, Kind::Freehand);
}

Point pointAt(const Sheet& sheet, const Object& table, int row, int column)
{
    // Row 0 of a plain table is row 1 of its blocks, while a crosstab's row stays as it is.
    row += hasHeaderAbove(table);
    const Block block = blockOf(sheet, table, std::max(row, 0), 1);
    // A row past the end gives a block without cells, so both coordinates are checked before the
    // cell is read.
    if (block.cells.empty() || column < 0 || column >= block.names.size())
        throw Fault{u"%1 has no such cell."_s.arg(table.name)};
    return block.cells.front()[column].point;
}

void applyTableInfo(Object& table, const Element& info)
{
    // Limits how far a column number from the client can lengthen the list.
    constexpr int kMostColumns = 200;
    QStringList widths;
    for (const Element& child : info.children) {
        const int column = wholeNumber(child.attribute(u"column"), -1);
        if (child.name != u"colWidth" || column < 0 || column >= kMostColumns)
            continue;
        // Skipped columns get empty entries, which describeGrid() takes as not dragged. If column
        // 2 alone is sent with 150, the list has two empty entries and then 150.
        widths.resize(std::max<qsizetype>(widths.size(), column + 1));
        widths[column] = Word(std::clamp(wholeNumber(child.attribute(u"width")), 8, 2000));
    }
    // Sorting a crosstab also sends its column widths. They aren't stored, since they must keep following the
    // screen.
    if (!table.is(Kind::Crosstab) || !applyCrosstabOrder(table, info.child(u"VSCrosstabInfo")))
        table.keep("widths", widths);
}

void moveColumns(Sheet& sheet, Object& table, const Element& info)
{
    QStringList order;
    for (const Element& ref : info.child(u"ColumnSelection").children)
        order << nameIn(ref);
    // Must be read before the new order is kept, since the notes below are still numbered by the
    // old one.
    const QStringList now = namesOf(listingOf(sheet, table).fields);
    // The names are compared as sets, because only their sequence may differ. This comes before
    // the check of the kind, so an unchanged order is accepted for every table.
    if (order == now || QSet(order.begin(), order.end()) != QSet(now.begin(), now.end()))
        return;
    if (!table.is(Kind::Table))
        throw Fault{u"The columns of %1 stay where they are."_s.arg(table.get("title", table.name))};
    table.keep("columns", order);
    for (Object& note : sheet.objects) {
        // Notes refer to a column by its number, so the number is translated through the name. If
        // A, B, C becomes C, A, B, a note on 0 belongs to A and moves to 1. A note without a
        // column has -1, finds no name and stays.
        const qsizetype column = order.indexOf(now.value(note.keptText("column", -1).toInt()));
        if (note.get("on") == table.name && column >= 0)
            note.keepText("column", column);
    }
}

void sortTable(const Sheet& sheet, Object& table, const QString& column)
{
    Listing listing = listingOf(sheet, table);
    const qsizetype index = indexOf(listing.fields, column);
    if (index < 0)
        throw Fault{u"%1 has no column \"%2\"."_s.arg(table.name, column)};
    listing.sortNext(index);
    // If the file of the dashboard sorts this column downwards, the next step is the opposite order.
    if (listing.sortedBy < 0 && table.has("sort"))
        listing.sortNext(index);
    // An empty list means that the user has chosen no order.
    table.keep("sort", listing.sortedBy < 0
                           ? QStringList()
                           : QStringList{column, listing.isDescending ? u"descending"_s : u"ascending"_s});
    // Without an index, each block would sort the whole table again.
    if (table.isOn("large")) {
        // The index is named after the table and the column, so sorting the same column again
        // finds it in place and creates nothing.
        const QString name = listing.fields[index].name;
        sheet.data.run({u"CREATE INDEX IF NOT EXISTS %1 ON %2 (%3)"_s.arg(
            quoted(table.get("from") + u' ' + name), table.get("from"), listing.fields[index].sql)});
    }
    // A form doesn't take its rows from the listing, so its draft has to be sorted as well.
    if (table.is(Kind::Form))
        sortDraft(table, index, listing.isDescending);
}

}  // namespace sample
