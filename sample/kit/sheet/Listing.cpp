#include "sample/kit/sheet/Listing.h"

#include "sample/kit/wire/Fault.h"

using namespace Qt::StringLiterals;

namespace sample {

void Listing::sortNext(qsizetype column)
{
    const bool wasSorted = column == sortedBy;
    sortedBy = wasSorted && isDescending ? -1 : column;
    isDescending = wasSorted && !isDescending;
}

qsizetype Listing::count(Database& data) const
{
    return data.valueOf({u"SELECT COUNT(*) FROM (%1)"_s.arg(query.sql), query.values, query.variables})
        .toLongLong();
}

Rows Listing::rows(Database& data, qsizetype start, qsizetype count) const
{
    // Rows that are equal so far need an order too, or one could stand in two blocks.
    const QString direction = isDescending ? u" DESC"_s : QString();
    QStringList order;
    if (sortedBy >= 0)
        order << QString::number(sortedBy + 1) + direction;
    for (qsizetype group = 1; group <= groups; ++group)
        order << QString::number(group);
    if (groups == 0)
        order << u"rowid"_s + direction;
    return data.run({u"%1 ORDER BY %2 LIMIT ? OFFSET ?"_s.arg(query.sql, order.join(u", "_s)),
                     query.values + QVariantList{count, start}, query.variables});
}

Listing listingOf(const Sheet& sheet, const Object& object)
{
    Fields groups = object.fields("column");
    if (object.is("chart"))
        groups = levelsOf(object, "x") + object.fields("colour");
    else if (object.is("crosstab"))
        groups = levelsOf(object, "row") + levelsOf(object, "column");
    if (groups.isEmpty())
        throw Fault{u"%1 needs a line \"column\"."_s.arg(object.name)};
    const Fields measures = object.fields("measure") + object.fields("across");

    Listing listing{groups + measures, {}, measures.isEmpty() ? 0 : groups.size()};
    listing.query = select(sheet, object, listing.fields, conditionOf(sheet, object), listing.groups);
    const QStringList sort = object.state.value(u"sort"_s, partsOf(object.get("sort")));
    listing.sortedBy = indexOf(listing.fields, sort.value(0));
    listing.isDescending = listing.sortedBy >= 0 && sort.value(1) == u"descending";
    return listing;
}

Listing detailsOf(const Sheet& sheet, const Object& object, const Points& points)
{
    Listing listing;
    // The types that the table's file declares are formats.
    for (const QVariantList& column :
         sheet.data.run({u"SELECT name, lower(type) FROM pragma_table_info(?)"_s, {object.get("from")}}))
        listing.fields << Field{column[0].toString(), quoted(column[0].toString()), column[1].toString()};
    if (listing.fields.isEmpty())
        throw Fault{u"There are no rows behind %1."_s.arg(object.name)};
    Condition condition = conditionOf(sheet, object);
    condition &= among(object, points);
    listing.query = select(sheet, object, listing.fields, condition);
    return listing;
}

Fields levelsOf(const Object& object, const Word& key)
{
    return Fields{object.field(key)} + object.fields(key).mid(1, object.keptText(key + u" depth"_s).toInt());
}

Point pointOf(const Fields& fields, const QVariantList& row, qsizetype count)
{
    Point point;
    for (qsizetype i = 0; i < count; ++i)
        point << fields[i].name << row[i].toString();
    return point;
}

}  // namespace sample
