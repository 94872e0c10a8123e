#include "sample/kit/compose/Worksheet.h"

#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// In SQL the columns go by their places, "c0", "c1" ..., so that no name that a user gives gets there.
Query selecting(const QStringList& columns, const QString& from, const QVariantList& values = {})
{
    QStringList named;
    for (const QString& column : columns)
        named << column + u" AS c"_s + QString::number(named.size());
    return {u"SELECT %1 FROM %2"_s.arg(named.join(u", "_s), from), values};
}

QStringList numbered(const QString& prefix, qsizetype first, qsizetype count)
{
    QStringList names;
    for (qsizetype i = 0; i < count; ++i)
        names << prefix + QString::number(first + i);
    return names;
}

Query typedRows(const Table& table)
{
    const QString row = u"(%1)"_s.arg(QStringList(table.columns.size(), u"?"_s).join(u','));
    QVariantList values;
    for (const QStringList& cells : table.typed)
        values << QVariantList(cells.begin(), cells.end());
    return selecting(numbered(u"column"_s, 1, table.columns.size()),
                     u"(VALUES %1)"_s.arg(QStringList(table.typed.size(), row).join(u',')), values);
}

Query queryOf(const Tables& tables, const Table& table)
{
    if (table.kind == Table::Embedded)
        return typedRows(table);
    if (table.kind == Table::Bound) {
        QStringList columns;
        for (const Column& column : table.columns)
            columns << quoted(column.origin);
        return selecting(columns, quoted(table.source));
    }

    static const QHash<int, QString> joins = {{Match::Inner, u"INNER"_s},
                                              {Match::Left, u"LEFT"_s},
                                              {Match::Right, u"RIGHT"_s},
                                              {Match::Full, u"FULL"_s}};
    const Table& left = tableOf(tables, table.parts[0]);
    const Table& right = tableOf(tables, table.parts[1]);
    const Query l = queryOf(tables, left);
    const Query r = queryOf(tables, right);
    return selecting(
        numbered(u"l.c"_s, 0, left.columns.size()) + numbered(u"r.c"_s, 0, right.columns.size()),
        u"(%1) l %2 JOIN (%3) r ON l.c%4 = r.c%5"_s.arg(l.sql, joins[table.match.operation], r.sql,
                                                        Word(table.match.left), Word(table.match.right)),
        l.values + r.values);
}

}  // namespace

qsizetype Table::indexOf(const QString& column) const
{
    const auto found = std::ranges::find(columns, column, &Column::name);
    if (found == columns.end())
        throw Fault{u"%1 has no column \"%2\"."_s.arg(name, column)};
    return found - columns.begin();
}

const Table& tableOf(const Tables& tables, const QString& name)
{
    const auto found = std::ranges::find(tables, name, &Table::name);
    if (found == tables.end())
        throw Fault{u"The worksheet has no table \"%1\"."_s.arg(name)};
    return *found;
}

Listing listingOf(const Tables& tables, const Table& table)
{
    Listing listing{{}, queryOf(tables, table), Listing::kAsTheyCome};
    for (const Column& column : table.columns)
        listing.fields << Field{column.name, quoted(column.name), column.format};
    return listing;
}

Source stored(Database& data, const Tables& tables, const Table& table, const QString& as)
{
    const Listing listing = listingOf(tables, table);
    QStringList declared;
    for (const Field& field : listing.fields)
        declared << field.sql + u' ' + field.format;
    data.runAll({{u"CREATE TABLE %1 (%2)"_s.arg(as, declared.join(u", "_s))},
                 {u"INSERT INTO %1 %2"_s.arg(as, listing.query.sql), listing.query.values}});
    return {table.name, as, listing.fields};
}

QString Worksheet::freeName(const QString& name) const
{
    QString free = name;
    for (int number = 2; std::ranges::count(tables, free, &Table::name) > 0; ++number)
        free = name + QString::number(number);
    return free;
}

void Worksheet::remember()
{
    if (tables == history[point])
        return;
    if (savedPoint > point)
        savedPoint = -1;
    history.resize(++point);
    history << tables;
}

void Worksheet::step(int steps)
{
    point = std::clamp<qsizetype>(point + steps, 0, history.size() - 1);
    tables = history[point];
}

}  // namespace sample
