/*
 * Builds the SQL for the rows of a worksheet's tables, and sets up tables that are made of others.
 * The query of a table wraps the rows below it, and these contain the queries of its parts in
 * turn. Inside, columns go by their ids; the names to show are in the fields of a listing. Values
 * are bound by position, so they are collected in the order of their places in the text. The
 * origins recorded by join, stack and rotate are what the queries later look up.
 */
#include "sample/kit/compose/TableQuery.h"

#include "sample/kit/compose/Formula.h"
#include "sample/kit/wire/Fault.h"

#include <QUuid>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// These rows give the names of a rotated table's columns, and one column precedes them, so it has
// 50 at most.
constexpr int kMostRotatedRows = 49;

// Declared ahead because the functions for joined, stacked and rotated rows call it for their
// parts, and it calls them through rowsBelow.
Query queryOf(const Tables& tables, const Table& table);

// The alias is the position among the parts, as joinedRows gives it out: with the parts A and B,
// c3 of B is t1.c3.
QString columnOf(const Table& joined, const Origin& origin)
{
    return u"t%1."_s.arg(joined.parts.indexOf(origin.table)) + origin.column;
}

// The typed rows of an embedded table. The database has them as a table of its own.
Query typedRows(const Table& table)
{
    QStringList cells;
    for (const Column& column : table.columns) {
        if (column.isComputed)
            continue;
        const Field field{column.name, {}, column.format};
        // An empty cell is a missing value.
        const QString cell = u"nullif(?%1, '')"_s.arg(column.key + 1);
        // A number with the key 2 gives CAST(nullif(?3, '') AS REAL) AS c2, since parameters count
        // from 1 and keys from 0.
        cells << (field.isNumber() ? u"CAST(%1 AS REAL)"_s.arg(cell) : cell) + u" AS "_s + column.id();
    }
    const QString row = u"SELECT "_s + cells.join(u", "_s);
    // The database keeps these rows, so no others get their address meanwhile.
    const QString name = u"typed_%1_%2"_s.arg(quintptr(table.typed.constData())).arg(qHash(row));
    // The SQL is just the name. The rows, and the statement that reads one of them, travel as a
    // value that has no place of its own in the text. When a column turns from text to number, row
    // changes, and with it the name.
    return {name, {QVariant::fromValue(TypedTable{name, row, table.typed})}};
}

// Joins the parts from left to right. The link at i - 1 belongs to part i, and the first part gets
// a default one that isn't used. A table with a single part is just that part as t0.
Query joinedRows(const Tables& tables, const Table& table)
{
    static const QHash<int, QString> joins = {{Link::Inner, u"INNER"_s}, {Link::Left, u"LEFT"_s},
                                              {Link::Right, u"RIGHT"_s}, {Link::Full, u"FULL"_s},
                                              {Link::Merge, u"FULL"_s},  {Link::Cross, u"CROSS"_s}};
    Query all;
    QStringList numbers;
    for (qsizetype i = 0; i < table.parts.size(); ++i) {
        const Table& source = tableOf(tables, table.parts[i]);
        const Query part = queryOf(tables, source);
        const Link link = table.links.value(i - 1);
        if (i > 0)
            all.sql += u" %1 JOIN "_s.arg(joins[link.operation]);
        // A merge puts rows next to each other by their position, as they are sorted.
        const bool isNumbered = table.links.value(0).operation == Link::Merge;
        const QString order =
            source.sortedBy < 0
                ? QString()
                : u"ORDER BY c%1 %2"_s.arg(source.sortedBy).arg(source.isDescending ? u"DESC"_s : u"ASC"_s);
        all.sql += isNumbered ? u"(SELECT *, row_number() OVER (%1) AS n FROM (%2)) t%3"_s.arg(
                                    order, part.sql, Word(i))
                              : u"(%1) t%2"_s.arg(part.sql, Word(i));
        all.values += part.values;
        // An earlier part may have run out of rows, so the positions so far are compared through
        // coalesce. With 2, 3 and 3 rows, the third row has no t0.n, but its t1.n is 3 and finds
        // t2.n. The NULL is there because coalesce needs two arguments, even for the second part.
        if (i > 0 && link.hasColumns())
            all.sql += u" ON %1 = %2"_s.arg(columnOf(table, link.left), columnOf(table, link.right));
        else if (i > 0 && isNumbered)
            all.sql += u" ON coalesce(%1, NULL) = t%2.n"_s.arg(numbers.join(u", "_s), Word(i));
        numbers << u"t%1.n"_s.arg(i);
    }
    return all;
}

Query stackedRows(const Tables& tables, const Table& table)
{
    static const QHash<int, QString> operations = {
        {Link::Union, u"UNION"_s}, {Link::Intersect, u"INTERSECT"_s}, {Link::Minus, u"EXCEPT"_s}};
    Query all;
    for (qsizetype i = 0; i < table.parts.size(); ++i) {
        const Table& source = tableOf(tables, table.parts[i]);
        const Query part = queryOf(tables, source);
        QStringList columns;
        for (const Column& column : table.columns) {
            if (column.isComputed)
                continue;
            // The origins are in the order of the parts, which stack sees to.
            const QString origin = column.origins[i].column;
            const Column& held = *std::ranges::find(source.columns, origin, &Column::id);
            // Among texts, a number is its text.
            const bool isWritten = column.format == u"text" && Field{{}, {}, held.format}.isNumber();
            columns << (isWritten ? u"nullif(text(%1), '')"_s.arg(origin) : origin) + u" AS "_s + column.id();
        }
        const Link link = table.links.value(i - 1);
        // ALL keeps duplicates and is written for unions alone, as SQLite doesn't have it for
        // INTERSECT and EXCEPT. It works through the chain from left to right, so A UNION B EXCEPT
        // C takes C away from both.
        if (i > 0)
            all.sql += u' ' + operations[link.operation] +
                       (link.isDistinct || link.operation != Link::Union ? u" "_s : u" ALL "_s);
        all.sql += u"SELECT %1 FROM (%2)"_s.arg(columns.join(u", "_s), part.sql);
        all.values += part.values;
    }
    return {u'(' + all.sql + u')', all.values};
}

// Turns the shown columns after the first into rows. From Month and Sales with the rows (Jan, 10)
// and (Feb, 20) comes one row, where r0 is Sales, r1 is 10 and r2 is 20.
Query rotatedRows(const Tables& tables, const Table& table)
{
    const Table& source = tableOf(tables, table.parts.front());
    const Query rows = queryOf(tables, source);
    QStringList selections;
    // The source's query comes first in the text, so its values precede the names bound as r0.
    QVariantList values = rows.values;
    for (const Column& column : source.shownColumns().mid(1)) {
        QStringList cells = {u"? AS r0"_s};
        values << column.name;
        // The position n matches in one row, so max picks that cell from among NULLs.
        for (qsizetype row = 1; row < table.columns.size(); ++row)
            cells << u"max(CASE n WHEN %1 THEN %2 END) AS r%1"_s.arg(Word(row), column.id());
        selections << u"SELECT %1 FROM numbered"_s.arg(cells.join(u", "_s));
    }
    // The rows are numbered once for all selections. Without an order, a second run could number
    // them differently and mix up the cells.
    return {u"(WITH numbered AS MATERIALIZED (SELECT *, row_number() OVER () AS n FROM (%1)) %2)"_s.arg(
                rows.sql, selections.join(u" UNION ALL "_s)),
            values};
}

// What stands after FROM for a table, still without its computed columns, which queryOf adds
// around it.
Query rowsBelow(const Tables& tables, const Table& table)
{
    switch (table.kind) {
        case Table::Bound:
            return {quoted(table.source)};
        case Table::Embedded:
            return typedRows(table);
        case Table::Joined:
        case Table::Mirror:
            return joinedRows(tables, table);
        case Table::Stacked:
            return stackedRows(tables, table);
        case Table::Rotated:
            return rotatedRows(tables, table);
    }
    return {};
}

// The name that a column has in the result of rowsBelow. Embedded and stacked rows are named by id
// there already. Joined ones need the alias, since two parts may both have a c1.
QString sqlOf(const Table& table, const Column& column)
{
    if (table.kind == Table::Joined || table.kind == Table::Mirror)
        return columnOf(table, column.origins.front());
    return table.kind == Table::Embedded || table.kind == Table::Stacked ? column.id()
                                                                         : column.origins.front().column;
}

// A query for all columns of a table, named by their ids.
Query queryOf(const Tables& tables, const Table& table)
{
    // The inner selection gives the held columns their ids, so that the formulas in the outer one
    // can refer to them.
    QStringList held;
    QStringList all;
    QVariantList values;
    for (const Column& column : table.columns) {
        if (!column.isComputed)
            held << sqlOf(table, column) + u" AS "_s + column.id();
        // Two rows are equal when they don't differ in anything that is shown.
        const bool counts = !table.isDistinct || !column.isHidden;
        const Query value = !counts             ? Query{u"NULL"_s}
                            : column.isComputed ? valueOf(table.columns, column.formula)
                                                : Query{column.id()};
        // A hidden column that doesn't count is still there as NULL, because boxListingOf asks for
        // hidden columns, too.
        all << value.sql + u" AS "_s + column.id();
        values << value.values;
    }
    const Query below = rowsBelow(tables, table);
    // The values of the formulas come first, since the outer selection stands before FROM.
    return {u"SELECT %1 %2 FROM (SELECT %3 FROM %4)"_s.arg(table.isDistinct ? u"DISTINCT"_s : u"ALL"_s,
                                                           all.join(u", "_s), held.join(u", "_s), below.sql),
            values + below.values};
}

Listing select(const Tables& tables, const Table& table, const QList<Column>& columns)
{
    Listing listing{{}, queryOf(tables, table), Listing::kAsTheyCome};
    QStringList ids;
    for (const Column& column : columns) {
        // A listing is sorted by the position of a field, not by a key: for c4 and c2 with the key
        // 2, it is 1. When the sorting column isn't among the given ones, no position is set.
        if (column.key == table.sortedBy)
            listing.sortedBy = ids.size();
        ids << column.id();
        listing.fields << Field{column.name, quoted(column.name), column.format};
    }
    listing.isDescending = table.isDescending;
    listing.query.sql = u"SELECT %1 FROM (%2)"_s.arg(ids.join(u", "_s), listing.query.sql);
    return listing;
}

// A single row that has a value of the right kind in each column.
Query exampleOf(const Fields& fields)
{
    QStringList places;
    QVariantList values;
    for (const Field& field : fields) {
        places << u"?"_s;
        values << (field.isNumber() ? QVariant(999) : field.format == u"date" ? u"2000-12-31"_s : u"xxxxx"_s);
    }
    return {u"SELECT "_s + places.join(u", "_s), values};
}

}  // namespace

Listing listingOf(const Tables& tables, const Table& table)
{
    return select(tables, table, table.shownColumns());
}

Listing boxListingOf(const Tables& tables, const Table& table)
{
    Listing listing = select(tables, table, table.columns);
    // These boxes get one made-up row, with 999 for a number, in place of the query for the
    // table's own rows. The fields stay as they are.
    if (table.view == Table::Plain && table.kind != Table::Embedded)
        listing.query = exampleOf(listing.fields);
    return listing;
}

// Writes the shown rows of the tables into stored copies. First the sources follow their tables to
// new names, then tables without a source get one, and then the copies are made anew. Tables are
// recognised by their serial, since the name may be what has changed. A source whose table is gone
// is passed over.
void publish(Database& data, const Tables& tables, const Tables& before, QList<Source>& sources)
{
    for (Source& source : sources) {
        const auto old = std::ranges::find(before, source.name, &Table::name);
        const auto same =
            old == before.end() ? tables.end() : std::ranges::find(tables, old->serial, &Table::serial);
        if (same != tables.end())
            source.name = same->name;
    }
    for (const Table& table : tables) {
        if (std::ranges::count(sources, table.name, &Source::name) == 0)
            sources << Source{table.name, u"copy_"_s + QUuid::createUuid().toString(QUuid::Id128), {}};
    }
    for (Source& source : sources) {
        const auto found = std::ranges::find(tables, source.name, &Table::name);
        if (found == tables.end())
            continue;
        const Table& table = *found;
        const auto same = std::ranges::find(before, table.serial, &Table::serial);
        const QList<Column> old = same == before.end() ? QList<Column>() : same->columns;
        const QList<Column> columns = table.shownColumns();
        const Listing listing = listingOf(tables, table);
        const Query rows = listing.ordered();
        // This has to be read before the stored table is dropped below, as it tells which columns
        // the copy has had so far.
        const Fields known = fieldsOf(data, source.table);
        const Fields former = std::exchange(source.fields, {});
        QStringList names, filled, values, declared;
        for (const Field& field : listing.fields) {
            names << field.sql;
            source.fields << known.value(indexOf(known, field.name), field);
        }
        for (const Field& field : known) {
            // Columns that the copy has had stay in it, even when the table has no such name any
            // more. The former field is preferred because its sql may already follow an earlier
            // renaming. Case is ignored, since SQL takes Price and price for one column.
            if (!names.contains(field.sql, Qt::CaseInsensitive))
                source.fields << former.value(indexOf(former, field.name), field);
        }
        for (Field& field : source.fields) {
            const auto isIt = [&](const QString& name) { return quoted(name) == field.sql; };
            auto column = std::ranges::find_if(columns, isIt, &Column::name);
            // When Price has been renamed to Cost, the field Price finds no column by name, but
            // the old column leads to Cost by its serial. So the copy has both, filled with the
            // same values, and the field's sql becomes Cost, from which the next renaming can be
            // followed.
            if (column == columns.end()) {
                const auto saved = std::ranges::find_if(old, isIt, &Column::name);
                if (saved != old.end())
                    column = std::ranges::find(columns, saved->serial, &Column::serial);
            }
            if (column != columns.end()) {
                field.sql = quoted(column->name);
                // A field that was text takes the column's present format, while another keeps the
                // one it has.
                field.format = field.format == u"text" ? column->format : field.format;
                filled << quoted(field.name);
                values << field.sql;
            }
            // A field without a column is declared, but not filled, so it holds NULL.
            declared << quoted(field.name) + u' ' + field.format;
        }
        // The rows come with ids as names, and the list after now renames them by position. So
        // names must keep the order of the listing's fields.
        data.runAll(
            {{u"DROP TABLE IF EXISTS "_s + source.table},
             {u"CREATE TABLE saved.%1 (%2)"_s.arg(source.table, declared.join(u", "_s))},
             {u"INSERT INTO %1 (%2) WITH now (%3) AS (%4) SELECT %5 FROM now"_s.arg(
                  source.table, filled.join(u", "_s), names.join(u", "_s), rows.sql, values.join(u", "_s)),
              rows.values}});
    }
}

// Expects a table without columns. Hidden columns of the parts are left out, and the origins keep
// the part of each column, from which its alias is found later.
void join(Table& joined, const Tables& parts, const QList<Link>& links)
{
    joined.links = links;
    for (const Table& part : parts) {
        joined.parts << part.name;
        for (const Column& column : part.shownColumns())
            joined.addColumn(column.name, column.format, {{part.name, column.id()}});
    }
}

// Matches the columns of the parts by position, whatever they are called; the names are those of
// the first part.
void stack(Table& stacked, const Tables& parts, const QList<Link>& links)
{
    stacked.links = links;
    for (const Column& column : parts.front().shownColumns())
        stacked.addColumn(column.name, column.format, {});
    for (const Table& part : parts) {
        const QList<Column> columns = part.shownColumns();
        if (columns.size() != stacked.columns.size())
            throw Fault{u"%1 and %2 differ in their number of columns."_s.arg(parts.front().name, part.name)};
        stacked.parts << part.name;
        for (qsizetype i = 0; i < columns.size(); ++i)
            stacked.columns[i].origins << Origin{part.name, columns[i].id()};
    }
    // This comes last, since it compares the formats of the origins collected above.
    takeFormats(stacked, parts);
}

void rotate(Table& rotated, const Tables& tables, const Table& table, Database& data)
{
    Listing listing = listingOf(tables, table);
    // Sorting is dropped because rotatedRows numbers the rows without it, and the names must be in
    // the same order as the cells.
    listing.sortedBy = -1;
    // One row more than allowed is asked for, so that 50 rows show that there are too many.
    const Rows rows = listing.rows(data, 0, kMostRotatedRows + 1);
    if (listing.fields.size() < 2 || rows.size() > kMostRotatedRows)
        throw Fault{u"Only a table of two columns or more, and of %1 rows at most, can be rotated."_s.arg(
            kMostRotatedRows)};
    rotated.parts = {table.name};
    rotated.addColumn(listing.fields.front().name, u"text"_s, {{table.name, u"r0"_s}});
    for (qsizetype row = 0; row < rows.size(); ++row)
        rotated.addColumn(listing.fields.front().show(rows[row].front()), u"text"_s,
                          {{table.name, u"r%1"_s.arg(row + 1)}});
    takeFormats(rotated, tables);
}

// Refuses an edit that would change the texts that rotate has taken as names of columns. It runs
// after the edit and compares the sources before and after it. A rotated table that is new has
// nothing to compare and is passed over.
void checkHeaders(const Tables& before, const Tables& tables, Database& data)
{
    const auto headersOf = [](const Tables& all, const Table& rotated) {
        const Table& source = tableOf(all, rotated.parts.front());
        Listing headers = select(all, source, source.shownColumns().mid(0, 1));
        headers.sortedBy = -1;
        return headers;
    };
    const auto textsOf = [&](const Listing& headers) {
        QStringList texts;
        // The additional row makes a 50th one count as a change as well.
        for (const QVariantList& row : headers.rows(data, 0, kMostRotatedRows + 1))
            texts << headers.fields.front().show(row.front());
        return texts;
    };
    for (const Table& table : tables) {
        const auto old = std::ranges::find(before, table.serial, &Table::serial);
        if (table.kind != Table::Rotated || old == before.end())
            continue;
        const Listing was = headersOf(before, *old), now = headersOf(tables, table);
        // Rows are read only if the queries differ, since equal ones can't have changed the names.
        if (was.query.key() != now.query.key() && textsOf(was) != textsOf(now))
            throw Fault{u"The first column of %1 names the columns of %2, so it stays as it is."_s.arg(
                table.parts.front(), table.name)};
    }
}

// Gives the columns of a made table the format of what they come from. Equal formats are kept,
// different ones that are all numeric become number, and number with date becomes text. Where no
// origin is found, as for r0 of a rotated table, the format stays.
void takeFormats(Table& made, const Tables& tables)
{
    for (Column& column : made.columns) {
        QStringList formats;
        for (const Origin& origin : std::as_const(column.origins)) {
            const Table& part = tableOf(tables, origin.table);
            // A row of a rotated table has a cell of each column but the first.
            const bool isRow = made.kind == Table::Rotated && column.key > 0;
            for (const Column& each : isRow ? part.shownColumns().mid(1) : part.columns) {
                if (isRow || each.id() == origin.column)
                    formats << each.format;
            }
        }
        const auto isNumber = [](const QString& format) { return Field{{}, {}, format}.isNumber(); };
        if (formats.count(formats.value(0)) < formats.size())
            column.format = std::ranges::all_of(formats, isNumber) ? u"number"_s : u"text"_s;
        else if (!formats.isEmpty())
            column.format = formats.front();
    }
}

}  // namespace sample
