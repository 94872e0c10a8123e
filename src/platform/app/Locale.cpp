#include "platform/app/Locale.h"

#include <algorithm>

#include <QRegularExpression>

namespace platform {

namespace {

// The pattern without its quoted words.
QString fieldsOf(QString pattern)
{
    bool isQuoted = false;
    for (QChar& c : pattern) {
        const bool isQuote = c == u'\'';
        isQuoted ^= isQuote;
        if (isQuoted || isQuote)
            c = u' ';
    }
    return pattern;
}

// Replaces the digits and marks of any script by "0-9 - . , ' '", and drops characters that only change the
// direction of the text.
QString withPlainMarks(const Text& typed)
{
    static const QString kMarks =
        QStringLiteral("\u2212\uFF0D\u066B\uFF0E\u060C\uFF0C\u066C\u00A0\u2009\u202F\u2019'");
    static const QString kPlain = QStringLiteral("--..,,      ");
    QString plain;
    for (const char32_t c : typed.string().trimmed().toUcs4()) {
        const qsizetype mark = c < 0x10000 ? kMarks.indexOf(QChar(char16_t(c))) : -1;
        if (QChar::category(c) == QChar::Number_DecimalDigit)
            plain += QChar(u'0' + QChar::digitValue(c));
        else if (QChar::category(c) != QChar::Other_Format)
            plain += mark < 0 ? QString::fromUcs4(&c, 1) : QString(kPlain[mark]);
    }
    return plain;
}

// Qt counts from Monday 1 to Sunday 7.
int qtWeekday(int weekday)
{
    return weekday == 0 ? 7 : weekday;
}

}  // namespace

Locale::Locale(const Text& name) : locale_(name.isFilled() ? QLocale(name.string()) : QLocale())
{
    locale_.setNumberOptions(QLocale::OmitGroupSeparator);
}

Text Locale::monthName(int month) const
{
    return Text(locale_.standaloneMonthName(month + 1));
}

Text Locale::weekdayName(int weekday) const
{
    return Text(locale_.standaloneDayName(qtWeekday(weekday)));
}

Text Locale::weekdayInitial(int weekday) const
{
    return Text(locale_.standaloneDayName(qtWeekday(weekday), QLocale::NarrowFormat));
}

bool Locale::has24HourClock() const
{
    return !fieldsOf(locale_.timeFormat(QLocale::ShortFormat)).contains(u'a', Qt::CaseInsensitive);
}

Text Locale::fieldText(DateField field, const QDateTime& date) const
{
    switch (field) {
        case DateField::year:
            return digits(date.date().year());
        case DateField::month:
            return monthName(date.date().month() - 1);
        case DateField::day:
            return digits(date.date().day());
        case DateField::hour:
            return has24HourClock() ? Text(locale_.toString(date.time(), QStringLiteral("HH")))
                                    : digits((date.time().hour() + 11) % 12 + 1);
        case DateField::minute:
            return Text(locale_.toString(date.time(), QStringLiteral("mm")));
        case DateField::second:
            return Text(locale_.toString(date.time(), QStringLiteral("ss")));
        case DateField::meridian:
            return date.time().hour() < 12 ? morning() : afternoon();
    }
    return {};
}

Text Locale::digits(int number) const
{
    return Text(locale_.toString(number));
}

Text Locale::numberIn(const Text& typed) const
{
    static const QRegularExpression grouped(
        QStringLiteral("^[-+]?[1-9]\\d{0,2}([., ])(?:\\d{2,3}\\1)*\\d{3}(?!\\1)([.,]\\d*)?$"));
    static const QRegularExpression plain(
        QStringLiteral("^\\+?(-?(?:\\d+\\.?\\d*|\\.\\d+)(?:[eE][-+]?\\d+)?)$"));

    QString number = withPlainMarks(typed);
    if (const QRegularExpressionMatch groups = grouped.match(number); groups.hasMatch()) {
        const QString mark = groups.captured(1);
        // "1.234" and "1,234" may hold a group or a fraction. The system itself always writes the decimal
        // point as ".".
        const bool isEither = number.count(mark) == 1 && groups.capturedLength(2) == 0;
        const bool isPoint = isEither && (mark == u"." || (mark == u"," && locale_.groupSeparator() != u","));
        if (!isPoint)
            number.remove(mark);
    }
    const QRegularExpressionMatch match = plain.match(number.replace(u',', u'.'));
    return match.hasMatch() ? Text(match.captured(1)) : Text();
}

Text Locale::wholeNumberIn(const Text& typed) const
{
    static const QRegularExpression group(QStringLiteral("^[-+]?[1-9]\\d{0,2}([.,])\\d{3}$"));
    static const QRegularExpression whole(QStringLiteral("^-?\\d+$"));
    QString number = withPlainMarks(typed);
    if (const auto mark = group.match(number).captured(1); mark == locale_.groupSeparator())
        number.remove(mark);
    const Text read = numberIn(Text(number));
    return whole.match(read.string()).hasMatch() ? read : Text();
}

Text Locale::soleNumberIn(const Text& typed) const
{
    const Text number = numberIn(typed), whole = wholeNumberIn(typed);
    return !whole || whole == number ? number : Text();
}

int Locale::placeOf(DateField field, const Text& pattern)
{
    static const char* const letters[] = {"y", "ML", "d", "hHkK", "m", "s", "a"};
    const QString fields = fieldsOf(pattern.string());
    const QLatin1String wanted(letters[int(field)]);
    const auto found =
        std::find_if(fields.begin(), fields.end(), [&](QChar c) { return wanted.contains(c); });
    return found == fields.end() ? -1 : int(found - fields.begin());
}

QDateTime localTime(int year, int month, int day, int hour, int minute, int second)
{
    const qint64 seconds = hour * 3600LL + minute * 60LL + second;
    const qint64 extraDays = std::floor(double(seconds) / 86400);
    // Months out of range become years here, since QDate has no year 0 to roll over from.
    const int months = month - 1;
    const int extraYears = int(std::floor(months / 12.0));
    const QDate date = QDate(year + extraYears, months - extraYears * 12 + 1, 1).addDays(day - 1 + extraDays);
    const qint64 ofDay = (seconds - extraDays * 86400) * 1000;

    const QDateTime time(date, QTime::fromMSecsSinceStartOfDay(int(ofDay)));
    return time.isValid() ? time : date.startOfDay().addMSecs(ofDay);
}

QDateTime readLocalTime(const Text& text)
{
    static const QRegularExpression form(QStringLiteral(
        "^\\s*(\\d{1,6})/(\\d{1,2})/(\\d{1,2})(?:\\s+(\\d{1,2}):(\\d{1,2})(?::(\\d{1,2}))?)?\\s*$"));
    const QRegularExpressionMatch match = form.match(text.string());
    const auto part = [&](int group) { return match.capturedView(group).toInt(); };
    const bool isDate = match.hasMatch() && part(2) >= 1 && part(2) <= 12 && part(3) >= 1 && part(3) <= 31;
    if (!isDate || part(4) > 23 || part(5) > 59 || part(6) > 59)
        return {};
    return localTime(part(1), part(2), part(3), part(4), part(5), part(6));
}

}  // namespace platform
