/*
 * Turns a line of text into a column and writes that column's values for people to read. The
 * format that parse finds steers show, on which fitted and label build, while showBriefly shortens
 * numbers through abridged. Which formats count as numbers is decided in isNumber alone; the dash
 * for a missing number, the default width and the data type depend on it.
 */
#include "sample/kit/sheet/Field.h"

#include "sample/kit/store/Database.h"

#include <QDate>
#include <QLocale>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

const QLocale kEnglish(QLocale::English, QLocale::UnitedStates);

// Writes 1,234,567 as "1.23M".
QString abridged(double value, int digits = 3)
{
    if (std::abs(value) < 1000)
        return kEnglish.toString(value, 'g', digits + 1);
    QStringView units = u"kMBT";
    // The limit is 999.5 because three digits would round anything above it to 1000 and switch to
    // an exponent. So 999,700 becomes 999.7, then 0.9997, and is written as "1M".
    for (value /= 1000; std::abs(value) >= 999.5 && units.size() > 1; value /= 1000)
        units = units.sliced(1);
    return kEnglish.toString(value, 'g', digits) + units.front();
}

}  // namespace

Field Field::parse(const QString& line)
{
    const QStringList parts = partsOf(line);
    // Splitting an empty text still gives one empty part, so front() has something to return when
    // the format is missing. Exactly one space may stand before the width; with two, the width is
    // read as 0.
    const QStringList format = parts.value(2).split(u' ');
    const QString sql = parts.value(1).isEmpty() ? quoted(parts.value(0)) : parts[1];
    return {parts.value(0), sql, format.front(), format.value(1).toInt(), parts.value(3)};
}

bool Field::isNumber() const
{
    return QStringList{u"number"_s, u"integer"_s, u"decimal"_s, u"money"_s, u"short"_s, u"percent"_s}
        .contains(format);
}

QString Field::show(const QVariant& value) const
{
    // Null and empty text are treated alike, and before any format is looked at.
    if (value.toString().isEmpty())
        return isNumber() ? u"–"_s : QString();
    bool isWritten = false;
    const double number = value.toDouble(&isWritten);
    // A column of numbers may hold a remark, such as "n/a".
    if (isNumber() && !isWritten)
        return value.toString();
    // Sums of fractions are a little off in their last digits.
    if (format == u"number")
        return QString::number(number, 'g', number == std::round(number) ? 15 : 12);
    if (format == u"integer")
        return kEnglish.toString(number, 'f', 0);
    if (format == u"decimal")
        return std::abs(number) < 1000 ? decimalText(number) : kEnglish.toString(number, 'f', 1);
    if (format == u"money")
        return u'€' + kEnglish.toString(number, 'f', 0);
    if (format == u"short")
        return u'€' + abridged(number);
    // The value is a fraction: 0.256 becomes "25.6%".
    if (format == u"percent")
        return kEnglish.toString(number * 100, 'f', 1) + u'%';
    if (format == u"month")
        return kEnglish.toString(QDate::fromString(value.toString(), u"yyyy-MM"_s), u"MMM yy");
    // Takes the last two characters and the third and fourth: "2024-Q3" becomes "Q3 24".
    if (format == u"quarter")
        return value.toString().right(2) + u' ' + value.toString().mid(2, 2);
    // The mask has a fixed length, so it doesn't tell how long the value is.
    if (format == u"secret")
        return u"••••"_s;
    return value.toString();
}

QString Field::fitted(const QVariant& value) const
{
    constexpr qsizetype kLongest = 8;
    const QString text = show(value);
    bool isWritten = false;
    const double number = value.toDouble(&isWritten);
    // 1,234,567 takes nine characters and becomes "1.23M", while 123,456 stays. Remarks stay
    // whole, however long.
    return text.size() > kLongest && isNumber() && isWritten ? showBriefly(number) : text;
}

QString Field::label(const QVariant& value) const
{
    const QString text = show(value);
    return text.isEmpty() ? u"–"_s : text;
}

QString Field::showBriefly(double value, int digits) const
{
    if (format == u"percent")
        return abridged(value * 100, digits) + u'%';
    return (format == u"money" || format == u"short" ? u"€"_s : QString()) + abridged(value, digits);
}

int Field::leastWidth() const
{
    if (width > 0)
        return width;
    return format == u"money" ? 96 : isNumber() ? 76 : 108;
}

QString Field::dataType() const
{
    if (format == u"integer" || format == u"date")
        return format;
    return isNumber() ? u"double"_s : u"string"_s;
}

qsizetype indexOf(const Fields& fields, const QString& name)
{
    const auto found = std::ranges::find(fields, name, &Field::name);
    // Of several fields with the same name, the first is found.
    return found == fields.end() ? -1 : found - fields.begin();
}

QString sqlOf(const Fields& fields)
{
    QStringList columns;
    for (const Field& field : fields)
        columns << field.sql;
    return columns.join(u", "_s);
}

QStringList partsOf(const QString& line)
{
    // Two bars in a row are an operator in SQL.
    static const QRegularExpression bar(u"(?<!\\|)\\|(?!\\|)"_s);
    // "a || b | c" gives "a || b" and "c". An empty line still gives one empty part.
    QStringList parts = line.split(bar);
    for (QString& part : parts)
        part = part.trimmed();
    return parts;
}

}  // namespace sample
