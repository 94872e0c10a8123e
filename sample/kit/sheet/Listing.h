#pragma once

#include "sample/kit/sheet/Conditions.h"

namespace sample {

// Rows in an order, of which only those are fetched that somebody looks at.
struct Listing
{
    // In place of a number of groups, for a query that is no table of its own.
    static constexpr qsizetype kAsTheyCome = -1;

    Fields fields;
    // Selects the fields, in no order.
    Query query;
    // So many of the first fields tell one row from another; none where the rows are the table's own.
    qsizetype groups = 0;
    // -1 for the order of the groups, or of the table.
    qsizetype sortedBy = -1;
    bool isDescending = false;
    // Where the query has each field, once a user has moved or hidden one.
    QList<qsizetype> places = {};

    // Ascending, then descending, then as it was.
    void sortNext(qsizetype column);
    void move(qsizetype from, qsizetype to);
    // One that doesn't sort them.
    void remove(qsizetype column);
    // The whole query, with its order.
    Query ordered() const;
    qsizetype count(Database& data) const;
    Rows rows(Database& data, qsizetype start = 0, qsizetype count = -1) const;

private:
    void findPlaces();
};

// What a table, a crosstab or a chart shows, before it is laid out.
Listing listingOf(const Sheet& sheet, const Object& object);
// The rows of the object's table behind some of that, with all their columns.
Listing detailsOf(const Sheet& sheet, const Object& object, const Points& points);
// The levels under a key that a user has drilled down to; at least the first.
Fields levelsOf(const Object& object, const Word& key);
// The point that the first `count` fields of a row stand for.
Point pointOf(const Fields& fields, const QVariantList& row, qsizetype count);

}  // namespace sample
