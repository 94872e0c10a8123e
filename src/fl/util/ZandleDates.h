#pragma once

#include "fl/Platform.h"

#include <optional>

#include <QDate>

// Calendar values in local time. They never fail: a part that is unreadable or out of range is replaced, that
// of a date by today's, that of a time by 0. Each has a bare text and the same between a marker and "'}",
// which is how it travels in messages.

namespace fl {

// A day; it may lie beyond the end of its month. As text: 2012-05-17 and {d '2012-05-17'}
class ZandleDate
{
public:
    ZandleDate(double year, double month, double day);
    static ZandleDate toZandleDate(const QDate& date);

    // Reads the form with the marker only.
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

// A time of day. As text: 14:05:00 and {t '14:05:00'}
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

// Both. As text: 2012-05-17 14:05:00 and {ts '2012-05-17 14:05:00'}
class ZandleDateTime
{
public:
    // Today at 00:00:00 where parts are left out.
    explicit ZandleDateTime(double year = kNaN, double month = kNaN, double day = kNaN, double hour = kNaN,
                            double minute = kNaN, double second = kNaN);
    // Midnight without a time.
    static ZandleDateTime toZandleDateTime(const ZandleDate& date,
                                           const std::optional<ZandleTime>& time = {});
    // Milliseconds since 1970-01-01 UTC, as typed properties carry a date.
    static ZandleDateTime fromMilliseconds(double milliseconds);
    double toMilliseconds() const;

    static std::optional<ZandleDateTime> parseString(const Text& text);
    // Also reads a date alone, at the present time of day, and a time alone, today.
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
