#pragma once

#include "sample/kit/sheet/Conditions.h"

namespace sample {

// Sorted rows, which are only loaded as far as they are needed.
struct Listing
{
    // Used instead of a number of groups when the rows have no order of their own, as in the result of a
    // query.
    static constexpr qsizetype kAsTheyCome = -1;

    Fields fields;
    // A query for the fields, without an order.
    Query query;
    // How many of the first fields identify a row; 0 when the rows are those of the table itself.
    qsizetype groups = 0;
    // The sorted field; -1 for the order of the groups, or of the table.
    qsizetype sortedBy = -1;
    bool isDescending = false;
    // Where the query has each field, once a user has moved or hidden one.
    QList<qsizetype> places = {};

    // Switches from ascending to descending order, and then to none.
    void sortNext(qsizetype column);
    void move(qsizetype from, qsizetype to);
    // One that doesn't sort them.
    void remove(qsizetype column);
    // The complete query, including its order.
    Query ordered() const;
    qsizetype count(Database& data) const;
    Rows rows(Database& data, qsizetype start = 0, qsizetype count = -1) const;

private:
    void findPlaces();
};

// What a table, crosstab or chart shows, before it is laid out.
Listing listingOf(const Sheet& sheet, const Object& object);
// The rows of the object's table that some of its data is made of, with all of their columns.
Listing detailsOf(const Sheet& sheet, const Object& object, const Points& points);
// The levels that are open under a key. There is at least one.
Fields levelsOf(const Object& object, const Word& key);
// The data that is identified by the first `count` fields of a row.
Point pointOf(const Fields& fields, const QVariantList& row, qsizetype count);

}  // namespace sample
