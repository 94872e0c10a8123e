/*
 * Builds the query behind a table, chart or crosstab, and loads its rows block by block. listingOf
 * and detailsOf create a listing whose query has no order. Sorting, moving and removing columns
 * never touch the query's text; they change the fields, the sorted field and the places, and
 * ordered and rows translate these back into the query's own columns.
 */
#include "sample/kit/sheet/Listing.h"

#include "sample/kit/sheet/Source.h"
#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

void Listing::sortNext(qsizetype column)
{
    // Another column always starts in ascending order. The third call for the same column gives
    // -1.
    const bool wasSorted = column == sortedBy;
    sortedBy = wasSorted && isDescending ? -1 : column;
    isDescending = wasSorted && !isDescending;
}

void Listing::move(qsizetype from, qsizetype to)
{
    findPlaces();
    // Remembers the sorted column by its place in the query, which moving doesn't change. With A,
    // B and C sorted by B, moving C to the front makes the places 2, 0, 1, and B is found again at
    // index 2.
    const qsizetype sorted = places.value(sortedBy, -1);
    fields.move(from, to);
    places.move(from, to);
    sortedBy = places.indexOf(sorted);
}

void Listing::remove(qsizetype column)
{
    findPlaces();
    const qsizetype sorted = places.value(sortedBy, -1);
    // The query still selects the column, so the numbers in its order stay valid.
    fields.removeAt(column);
    places.removeAt(column);
    sortedBy = places.indexOf(sorted);
}

void Listing::findPlaces()
{
    // Starts with 0, 1, 2 and so on. Later calls add nothing, because fields and places shrink
    // together.
    while (places.size() < fields.size())
        places << places.size();
}

qsizetype Listing::count(Database& data) const
{
    if (fields.isEmpty())
        return 0;
    return data.valueOf({u"SELECT COUNT(*) FROM (%1)"_s.arg(query.sql), query.values, query.variables})
        .toLongLong();
}

Query Listing::ordered() const
{
    // Rows that are equal in the sorted column need a fixed order, too. Otherwise the same row could be part
    // of two blocks.
    const QString direction = isDescending ? u" DESC"_s : QString();
    QStringList order;
    // SQL counts columns from 1. With two groups, sorting by the third field downwards gives
    // "ORDER BY 3 DESC, 1, 2".
    if (sortedBy >= 0)
        order << QString::number(places.value(sortedBy, sortedBy) + 1) + direction;
    for (qsizetype group = 1; group <= groups; ++group)
        order << QString::number(group);
    // Rows of a table have their rowid to settle ties. With kAsTheyCome, neither this nor the loop
    // adds anything.
    if (groups == 0)
        order << u"rowid"_s + direction;
    return {order.isEmpty() ? query.sql : u"%1 ORDER BY %2"_s.arg(query.sql, order.join(u", "_s)),
            query.values, query.variables};
}

Rows Listing::rows(Database& data, qsizetype start, qsizetype count) const
{
    if (fields.isEmpty())
        return {};
    Query block = ordered();
    block.sql += u" LIMIT ? OFFSET ?"_s;
    // The two values come last, like their question marks. A count of -1 means no limit in SQLite.
    block.values << count << start;
    Rows rows = data.run(block);
    for (QVariantList& row : rows) {
        const QVariantList selected = row;
        // After a removal, rows keep their full length, so only as many values count as there are
        // fields.
        for (qsizetype i = 0; i < places.size(); ++i)
            row[i] = selected[places[i]];
    }
    return rows;
}

Listing listingOf(const Sheet& sheet, const Object& object)
{
    Fields groups = object.fields("column");
    if (object.is(Kind::Chart))
        groups = levelsOf(object, "x") + object.fields("colour");
    else if (object.is(Kind::Crosstab))
        groups = levelsOf(object, "row") + levelsOf(object, "column");
    // The author hasn't added any columns yet.
    if (groups.isEmpty() && sheet.isDesigned)
        return {};
    if (groups.isEmpty())
        throw Fault{u"%1 needs a line \"column\"."_s.arg(object.name)};
    const Fields measures = object.fields("measure") + object.fields("across");

    Listing listing{groups + measures, {}, measures.isEmpty() ? 0 : groups.size()};
    listing.query = select(sheet, object, listing.fields, conditionOf(sheet, object), listing.groups);
    // What is kept in the state goes before the line in the file.
    const QStringList sort = object.state.value(u"sort"_s, partsOf(object.get("sort")));
    listing.sortedBy = indexOf(listing.fields, sort.value(0));
    listing.isDescending = listing.sortedBy >= 0 && sort.value(1) == u"descending";
    // Kept columns go to the front one after another, and names that are gone are skipped: A, B, C
    // with "C", "A" kept becomes C, A, B. The sorted field has to be known by now, as move carries
    // it along.
    qsizetype place = 0;
    for (const QString& moved : object.kept("columns")) {
        if (const qsizetype from = indexOf(listing.fields, moved); from >= 0)
            listing.move(from, place++);
    }
    return listing;
}

Listing detailsOf(const Sheet& sheet, const Object& object, const Points& points)
{
    // Without groups, the rows are those of the table, and ordered settles ties by rowid.
    Listing listing{fieldsOf(sheet.data, object.get("from")), {}};
    if (listing.fields.isEmpty())
        throw Fault{u"There are no rows behind %1."_s.arg(object.name)};
    Condition condition = conditionOf(sheet, object);
    condition &= among(object, points);
    listing.query = select(sheet, object, listing.fields, condition);
    return listing;
}

Fields levelsOf(const Object& object, const Word& key)
{
    // The first level is required, and field throws without it. A kept depth of 2 adds the second
    // and third line.
    return Fields{object.field(key)} + object.fields(key).mid(1, object.keptText(key + u" depth"_s).toInt());
}

Point pointOf(const Fields& fields, const QVariantList& row, qsizetype count)
{
    Point point;
    for (qsizetype i = 0; i < count; ++i)
        point << FieldValue{fields[i].name, row[i].toString()};
    return point;
}

}  // namespace sample
