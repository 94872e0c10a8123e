/*
 * Decides whether the cells of a column are numbers or dates, and rewrites them in one stored
 * form. A reading is all or nothing: one filled cell that doesn't fit gives no result, while empty
 * cells stay empty. The answer of haveDecimalCommas is meant for numbersIn, which still falls back
 * to points. Dates are first tried in one form for the whole column, then cell by cell.
 */
#include "sample/kit/compose/Reading.h"

#include <QDate>
#include <QRegularExpression>
#include <QVariant>

using namespace Qt::StringLiterals;

namespace sample {

namespace {

// A number can't keep more than 15 digits, so longer ones are texts.
const QRegularExpression kWithPoint(u"^-?(0|[1-9]\\d{0,14}|(?=\\.))(\\.\\d+)?([eE][-+]?\\d+)?%?$"_s);
// Points must separate groups of three here, so 1.234,5 fits and 1.23 doesn't. One group and four
// more make 15 digits at most, as above. The lookahead lets a number begin with its comma.
const QRegularExpression kWithComma(
    u"^-?(0|[1-9]\\d{0,14}|[1-9]\\d{0,2}(\\.\\d{3}){1,4}|(?=,))(,\\d+)?%?$"_s);

// Nothing when it is larger than any number can be.
std::optional<QString> numberIn(QString cell, bool hasComma)
{
    // The points have to go first: 1.234,5 becomes 1234,5 and then 1234.5.
    if (hasComma)
        cell.remove(u'.').replace(u',', u'.');
    const bool isShare = cell.endsWith(u'%');
    bool isNumber = false;
    const double number = QStringView(cell).chopped(isShare).toDouble(&isNumber);
    if (!isNumber || !std::isfinite(number))
        return {};
    // 12.5% is stored as 0.125. Other numbers keep their digits as written.
    return isShare ? QVariant(number / 100).toString() : cell;
}

std::optional<QStringList> read(const QStringList& cells, bool haveCommas)
{
    QStringList numbers;
    for (const QString& cell : cells) {
        const bool isOne = (haveCommas ? kWithComma : kWithPoint).match(cell).hasMatch();
        const std::optional<QString> number = isOne ? numberIn(cell, haveCommas) : std::nullopt;
        if (!number && !cell.isEmpty())
            return {};
        numbers << number.value_or(cell);
    }
    return numbers;
}

}  // namespace

bool haveDecimalCommas(const QStringList& cells)
{
    // The comma of 1,234 could separate thousands.
    static const QRegularExpression unclear(u"^-?[1-9]\\d{0,2},\\d{3}%?$"_s);
    const auto isNumber = [](const QString& cell) { return kWithComma.match(cell).hasMatch(); };
    const auto isClear = [&](const QString& cell) {
        return cell.contains(u',') && isNumber(cell) && !unclear.match(cell).hasMatch();
    };
    // More than half of the filled cells must be numbers: 1,5 and 2 and x are enough with two of
    // three, 1,5 and x are not.
    const qsizetype filled = cells.size() - cells.count(u""_s);
    return std::ranges::any_of(cells, isClear) && 2 * std::ranges::count_if(cells, isNumber) > filled;
}

std::optional<QStringList> numbersIn(const QStringList& cells, bool haveCommas)
{
    // With 1.234 and 0.5 in a column, 0.5 has no reading with commas, so both are read with points
    // and the first isn't 1234.
    const std::optional<QStringList> numbers = haveCommas ? read(cells, true) : std::nullopt;
    return numbers ? numbers : read(cells, false);
}

std::optional<QStringList> datesIn(const QStringList& cells)
{
    static const QString forms[] = {u"yyyy-M-d"_s,    u"yyyy/M/d"_s,    u"d.M.yyyy"_s,     u"d/M/yyyy"_s,
                                    u"M/d/yyyy"_s,    u"d-M-yyyy"_s,    u"M-d-yyyy"_s,     u"MMM d yyyy"_s,
                                    u"MMM d, yyyy"_s, u"MMMM d yyyy"_s, u"MMMM d, yyyy"_s, u"d MMM yyyy"_s,
                                    u"d MMMM yyyy"_s, u"d-MMM-yyyy"_s};
    static const QRegularExpression parts(u"^(.+?)([ T]\\d\\d:\\d\\d(:\\d\\d)?)?$"_s);
    std::optional<QStringList> found;
    for (const QString& form : forms) {
        QStringList dates;
        for (const QString& cell : cells) {
            const QRegularExpressionMatch match = parts.match(cell);
            const QDate day = QDate::fromString(match.captured(1), form);
            if (!day.isValid() && !cell.isEmpty())
                break;
            dates << day.toString(Qt::ISODate) + match.captured(2).replace(u'T', u' ');
        }
        // Forms that agree leave no doubt: 3/3/2024 is the same day in either order. But 1/2/2024
        // gives two days, which ends the search with nothing.
        if (dates.size() < cells.size() || dates == found)
            continue;
        if (found)
            return {};
        found = dates;
    }
    // A single cell ends here, so the call for one cell below can't go on calling itself.
    if (found || cells.size() < 2)
        return found;
    QStringList dates;
    // Reading takes its time, and most days occur often, though at other times.
    QHash<QString, QString> known;
    for (const QString& cell : cells) {
        const QRegularExpressionMatch match = parts.match(cell);
        const QString day = cell.chopped(match.capturedLength(2));
        if (!known.contains(day)) {
            const auto date = datesIn({cell});
            if (!date)
                return {};
            known[day] = date->front().left(10);
        }
        dates << known[day] + match.captured(2).replace(u'T', u' ');
    }
    return dates;
}

}  // namespace sample
