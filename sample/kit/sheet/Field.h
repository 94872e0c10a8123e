#pragma once

#include <QList>
#include <QString>
#include <QVariant>

namespace sample {

// A column that an object shows. It is written as "Name | SQL | format width | editor". Only the name is
// required. Without SQL, it is the column of the table with that name.
struct Field
{
    static Field parse(const QString& line);

    QString name;
    QString sql;
    // "number", "integer", "decimal", "money", "short", "percent", "month", "quarter", "date" or "secret".
    // Anything else is a text.
    QString format = {};
    // The least width in a table; 0 leaves it to the format.
    int width = 0;
    QString editor = {};
    // For texts behind a column of numbers, which would otherwise touch them.
    bool isCentred = false;

    bool isNumber() const;
    QString show(const QVariant& value) const;
    // The same, but a long number is written as on an axis.
    QString fitted(const QVariant& value) const;
    // The same, but "–" for a missing value.
    QString label(const QVariant& value) const;
    // Writes a value for an axis, where there is little room.
    QString showBriefly(double value, int digits = 3) const;
    int leastWidth() const;
    // The client's name for the type of data.
    QString dataType() const;
};
using Fields = QList<Field>;

// The index of a field, or -1.
qsizetype indexOf(const Fields& fields, const QString& name);
QString sqlOf(const Fields& fields);
// Splits "a | b" into its parts, without blanks.
QStringList partsOf(const QString& line);

}  // namespace sample
