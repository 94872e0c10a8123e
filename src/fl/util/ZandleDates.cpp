/*
 * Turns numbers, texts and clock times into calendar values and back. The constructors of the date
 * and the time check the parts, so the parsers hand over what they read, NaN included. Texts with
 * a marker are unwrapped by length and then go to the plain parsers. Replacements for a date come
 * from the clock, so the same incomplete input can give another value on another day.
 */
#include "fl/util/ZandleDates.h"

#include "platform/app/Locale.h"

namespace fl {

namespace {

QDateTime readClock(double milliseconds)
{
    return QDateTime::fromMSecsSinceEpoch(qint64(milliseconds));
}

QDateTime now()
{
    return readClock(platform::Clock::wall());
}

bool isWithin(double part, double least, double most)
{
    // NaN fails these comparisons, so a missing or unreadable part counts as out of range.
    return part >= least && part <= most;
}

int timePart(double part, double most)
{
    return isWithin(part, 0, most) ? int(part) : 0;
}

// The number at a fixed place in a text; NaN beyond its end.
double partAt(const Text& text, int from, int length = 2)
{
    return platform::readInt(Text(text.view().mid(from, length)));
}

// The text inside a marker, whatever the marker is.
Text unwrapped(const Text& text, int markerLength)
{
    // {d '2012-05-17'} has 16 characters: without 4 in front and 2 at the end, the 10 of the date
    // remain.
    constexpr int kEndLength = 2;
    const qsizetype length = text.length() - markerLength - kEndLength;
    return length > 0 ? Text(text.view().mid(markerLength, length)) : Text();
}

QString padded(int number, int width = 2)
{
    return platform::numberText(number).string().rightJustified(width, u'0');
}

}  // namespace

// Ranges are checked before the casts, since NaN or too large a number has no defined `int` value.
// Parts are replaced one by one: 2012, 13, 40 keeps the year and takes month and day from today.
ZandleDate::ZandleDate(double year, double month, double day)
    : year_(isWithin(year, 0, std::numeric_limits<int>::max()) ? int(year) : now().date().year()),
      month_(isWithin(month, 1, 12) ? int(month) : now().date().month()),
      day_(isWithin(day, 1, 31) ? int(day) : now().date().day())
{}

ZandleDate ZandleDate::toZandleDate(const QDate& date)
{
    return ZandleDate(date.year(), date.month(), date.day());
}

std::optional<ZandleDate> ZandleDate::parseString(const Text& text)
{
    const Text bare = unwrapped(text, 4);
    return bare.length() == 10 ? parseDateString(bare) : std::nullopt;
}

std::optional<ZandleDate> ZandleDate::parseDateString(const Text& text)
{
    const QStringList parts = text.string().split(u'-', Qt::SkipEmptyParts);
    if (parts.size() != 3)
        return {};
    return ZandleDate(platform::readInt(Text(parts[0])), platform::readInt(Text(parts[1])),
                      platform::readInt(Text(parts[2])));
}

QDate ZandleDate::toDate() const
{
    return platform::localTime(year_, month_, day_).date();
}

Text ZandleDate::toString() const
{
    return u"{d '" + toString2() + u"'}";
}

Text ZandleDate::toString2() const
{
    const int year = year_ > 9999 ? now().date().year() : year_;
    return Text(padded(year, 4) + u'-' + padded(month_) + u'-' + padded(day_));
}

ZandleTime::ZandleTime(double hour, double minute, double second)
    : hour_(timePart(hour, 23)), minute_(timePart(minute, 59)), second_(timePart(second, 59))
{}

std::optional<ZandleTime> ZandleTime::parseString(const Text& text)
{
    return parseTimeString(unwrapped(text, 4));
}

std::optional<ZandleTime> ZandleTime::parseTimeString(const Text& text)
{
    // The parts are taken from fixed places, 0, 3 and 6, so the length must fit.
    if (text.length() != 8)
        return {};
    return ZandleTime(partAt(text, 0), partAt(text, 3), partAt(text, 6));
}

Text ZandleTime::toString() const
{
    return u"{t '" + toString2() + u"'}";
}

Text ZandleTime::toString2() const
{
    return Text(padded(hour_) + u':' + padded(minute_) + u':' + padded(second_));
}

ZandleDateTime::ZandleDateTime(double year, double month, double day, double hour, double minute,
                               double second)
    : date_(year, month, day), time_(hour, minute, second)
{}

ZandleDateTime ZandleDateTime::toZandleDateTime(const ZandleDate& date, const std::optional<ZandleTime>& time)
{
    // Starts as today at 00:00:00. The date is replaced at once, and midnight stays when no time
    // is given.
    ZandleDateTime both;
    both.date_ = date;
    if (time)
        both.time_ = *time;
    return both;
}

ZandleDateTime ZandleDateTime::fromMilliseconds(double milliseconds)
{
    // The range of calendars: 100,000,000 days each way.
    constexpr double kFarthest = 8.64e15;
    // NaN and values outside the range give today at midnight. They must be caught before
    // `readClock` casts to `qint64`.
    if (!isWithin(milliseconds, -kFarthest, kFarthest))
        return ZandleDateTime();

    const QDateTime local = readClock(milliseconds);
    const QTime time = local.time();
    // Milliseconds within the second are dropped, so 1,999 comes back from `toMilliseconds` as
    // 1,000.
    return toZandleDateTime(ZandleDate::toZandleDate(local.date()),
                            ZandleTime(time.hour(), time.minute(), time.second()));
}

double ZandleDateTime::toMilliseconds() const
{
    const QDateTime local =
        platform::localTime(getFullYear(), getMonth(), getDate(), getHour(), getMinute(), getSecond());
    return double(local.toMSecsSinceEpoch());
}

Text ZandleDateTime::toString() const
{
    return u"{ts '" + toString2() + u"'}";
}

Text ZandleDateTime::toString2() const
{
    return getDateString() + u" " + getTimeString();
}

std::optional<ZandleDateTime> ZandleDateTime::parseString(const Text& text)
{
    const Text bare = unwrapped(text, 5);
    return bare.length() == 19 ? parseDateTimeString(bare) : std::nullopt;
}

std::optional<ZandleDateTime> ZandleDateTime::parseDateTimeString(const Text& text)
{
    if (!text || text == u"null" || text.length() > 19)
        return {};

    // A shorter text without a dash is a time alone: 14:05 gives today at 14:05:00, as the missing
    // second becomes 0.
    const bool hasDate = text.length() == 19 || text.view().contains(u'-');
    if (!hasDate)
        return ZandleDateTime(kNaN, kNaN, kNaN, partAt(text, 0), partAt(text, 3), partAt(text, 6));

    const ZandleDate date(partAt(text, 0, 4), partAt(text, 5), partAt(text, 8));
    const double hour = partAt(text, 11);
    // 2012-05-17 has nothing at place 11, so the hour is NaN and the current time is used. In
    // 2012-05-17 14:05 the hour is there, and just the second becomes 0. At the full 19 characters
    // an unreadable hour becomes 0 instead.
    const bool isBareDate = text.length() < 19 && std::isnan(hour);
    const ZandleTime time = isBareDate ? fromMilliseconds(platform::Clock::wall()).time_
                                       : ZandleTime(hour, partAt(text, 14), partAt(text, 17));
    return toZandleDateTime(date, time);
}

}  // namespace fl
