#pragma once

#include <QList>
#include <QString>
#include <QVariant>

namespace sample {

// A column of what an object shows, written "Name | SQL | format width | editor". Only the name is needed:
// without SQL it is the table's column of that name.
struct Field
{
    static Field parse(const QString& line);

    QString name;
    QString sql;
    // "number" as it is, "integer", "decimal", "money", "short", "percent", "month", "quarter", "date",
    // "secret"; anything else is a text.
    QString format = {};
    // At least so wide in a table; 0 leaves it to the format.
    int width = 0;
    QString editor = {};
    // A text behind a number would touch it.
    bool isCentred = false;

    bool isNumber() const;
    QString show(const QVariant& value) const;
    // For an axis, where there is little room.
    QString showBriefly(double value) const;
    int leastWidth() const;
    // As the client names data types.
    QString dataType() const;
};
using Fields = QList<Field>;

// -1 when there is none.
qsizetype indexOf(const Fields& fields, const QString& name);
QString sqlOf(const Fields& fields);
// "a | b" as its trimmed parts.
QStringList partsOf(const QString& line);

}  // namespace sample
