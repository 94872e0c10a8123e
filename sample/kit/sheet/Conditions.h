#pragma once

#include "sample/kit/sheet/Sheet.h"

#include <QDate>

namespace sample {

// A field of an object, by its name, and one of its values.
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
// Some of an object's data: a bar, a cell and a node of a tree are each one.
using Point = QList<FieldValue>;
using Points = QList<Point>;

// As they stand in an object's state.
Points keptPoints(const Object& object, const Word& key);
void keepPoints(Object& object, const Word& key, const Points& points);

// What rows must fulfil. Empty lets all through.
struct Condition
{
    QString sql = {};
    QVariantList values = {};

    bool isEmpty() const { return sql.isEmpty(); }
    Condition& operator&=(const Condition& other);
};

// The rows of any of the points. Throws for a name that is no field of the object.
Condition among(const Object& object, const Points& points);
// What the selections on the object's table leave, without the object's own.
Condition selectedAround(const Sheet& sheet, const Object& object);
// What is brushed in the charts on the object's table.
Condition brushedAround(const Sheet& sheet, const Object& object);
// All that narrows what an object shows. Charts show brushed data within the rest; all others only that.
Condition conditionOf(const Sheet& sheet, const Object& object);

// SELECT the fields FROM the object's table WHERE the condition holds; the first `groups` fields group the
// rows.
Query select(const Sheet& sheet, const Object& object, const Fields& fields, const Condition& condition,
             qsizetype groups = 0);
// The one value of an object's field "value".
QVariant valueOf(const Sheet& sheet, const Object& object);

// The ends of a meter's scale; without a line "range" they are round, and hold the value of all rows.
std::pair<double, double> scaleOf(const Sheet& sheet, const Object& meter);

// The first and the last day of one of a calendar's "d2024-2-15", "w2024-2-3", "m2024-2" and "y2024". Months
// count from 0, weeks are the rows of a month from Sunday on. Throws for anything else.
std::pair<QDate, QDate> daysOf(const QString& token);
// The same for all that is selected in a calendar.
QList<std::pair<QDate, QDate>> periodsOf(const Object& calendar);

}  // namespace sample
