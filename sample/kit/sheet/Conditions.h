#pragma once

#include "sample/kit/sheet/Sheet.h"

#include <QDate>

namespace sample {

// A field of an object, and one of its values.
struct FieldValue
{
    QString field;
    QString value;

    bool operator==(const FieldValue&) const = default;
    friend size_t qHash(const FieldValue& key, size_t seed = 0)
    {
        return qHashMulti(seed, key.field, key.value);
    }
};
// A piece of an object's data, such as a bar, a cell or a node of a tree.
using Point = QList<FieldValue>;
using Points = QList<Point>;

// Reads and writes the points in an object's state.
Points keptPoints(const Object& object, const Word& key);
void keepPoints(Object& object, const Word& key, const Points& points);

// A condition that rows must meet. An empty one is always met.
struct Condition
{
    QString sql = {};
    QVariantList values = {};

    bool isEmpty() const { return sql.isEmpty(); }
    Condition& operator&=(const Condition& other);
};

// Selects the rows that belong to any of the points. Throws when the object has no field of that name.
Condition among(const Object& object, const Points& points);
// What remains after all selections on the same table, except that of the object itself.
Condition selectedAround(const Sheet& sheet, const Object& object);
// The data that is brushed in charts on the same table.
Condition brushedAround(const Sheet& sheet, const Object& object);
// Everything that limits what an object shows. Charts show brushed data among the rest, while all other
// objects only show brushed data.
Condition conditionOf(const Sheet& sheet, const Object& object);

// Selects the fields from the object's table where the condition is met. The rows are grouped by the first
// `groups` fields.
Query select(const Sheet& sheet, const Object& object, const Fields& fields, const Condition& condition,
             qsizetype groups = 0);
// The single value of an object's field "value".
QVariant valueOf(const Sheet& sheet, const Object& object);

// The ends of the scale of a meter. Without a line "range", they are round numbers between which the value of
// all rows lies, and the present one.
std::pair<double, double> scaleOf(const Sheet& sheet, const Object& meter);

// The first and last day of a period in a calendar: "d2024-2-15", "w2024-2-3", "m2024-2" or "y2024". Months
// are counted from 0. A week is a row of the month, beginning on Sunday. Throws for anything else.
std::pair<QDate, QDate> daysOf(const QString& token);
// The periods that are selected in a calendar.
QList<std::pair<QDate, QDate>> periodsOf(const Object& calendar);

}  // namespace sample
