#pragma once

#include "fl/Platform.h"

#include <optional>

#include <QDate>

// Calendar values in local time. Making one never fails: a part that can't be read or is out of range is
// replaced, in a date by today's, in a time by 0. Each value has a plain text, and the same between a marker
// and "'}", which is how it is sent in messages.

namespace fl {

// A day. It may lie beyond the end of its month. As a text it is 2012-05-17 or {d '2012-05-17'}.
class ZandleDate
{
public:
    ZandleDate(double year, double month, double day);
    static ZandleDate toZandleDate(const QDate& date);

    // Only reads the form with the marker; `parseDateString` reads the plain one.
    static std::optional<ZandleDate> parseString(const Text& text);
    static std::optional<ZandleDate> parseDateString(const Text& text);

    int getFullYear() const { return year_; }
    int getMonth() const { return month_; }
    int getDay() const { return day_; }
    // A day beyond the end of its month carries into the next one.
    QDate toDate() const;

    Text toString() const;
    Text toString2() const;

    friend bool operator==(const ZandleDate&, const ZandleDate&) = default;

private:
    int year_;
    int month_;
    int day_;
};

// A time of day. As a text it is 14:05:00 or {t '14:05:00'}.
class ZandleTime
{
public:
    ZandleTime(double hour, double minute, double second);

    static std::optional<ZandleTime> parseString(const Text& text);
    static std::optional<ZandleTime> parseTimeString(const Text& text);

    int getHour() const { return hour_; }
    int getMinute() const { return minute_; }
    int getSecond() const { return second_; }

    Text toString() const;
    Text toString2() const;

    friend bool operator==(const ZandleTime&, const ZandleTime&) = default;

private:
    int hour_;
    int minute_;
    int second_;
};

// A date and time. As a text it is 2012-05-17 14:05:00 or {ts '2012-05-17 14:05:00'}.
class ZandleDateTime
{
public:
    // Missing parts are those of today at 00:00:00.
    explicit ZandleDateTime(double year = kNaN, double month = kNaN, double day = kNaN, double hour = kNaN,
                            double minute = kNaN, double second = kNaN);
    // Without a time it is midnight.
    static ZandleDateTime toZandleDateTime(const ZandleDate& date,
                                           const std::optional<ZandleTime>& time = {});
    // In milliseconds since 1970-01-01 UTC, which is how typed properties hold a date.
    static ZandleDateTime fromMilliseconds(double milliseconds);
    double toMilliseconds() const;

    static std::optional<ZandleDateTime> parseString(const Text& text);
    // Also reads a date alone, which gets the current time, and a time alone, which gets today's date.
    static std::optional<ZandleDateTime> parseDateTimeString(const Text& text);

    int getFullYear() const { return date_.getFullYear(); }
    int getMonth() const { return date_.getMonth(); }
    int getDate() const { return date_.getDay(); }
    int getHour() const { return time_.getHour(); }
    int getMinute() const { return time_.getMinute(); }
    int getSecond() const { return time_.getSecond(); }
    const ZandleDate& getZandleDate() const { return date_; }
    const ZandleTime& getZandleTime() const { return time_; }

    Text toString() const;
    Text toString2() const;
    Text getDateTimeString() const { return toString2(); }
    Text getDateString() const { return date_.toString2(); }
    Text getTimeString() const { return time_.toString2(); }

    friend bool operator==(const ZandleDateTime&, const ZandleDateTime&) = default;

private:
    ZandleDate date_;
    ZandleTime time_;
};

}  // namespace fl
