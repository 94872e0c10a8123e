#pragma once

#include "platform/base/Text.h"

#include <QDateTime>
#include <QLocale>

namespace platform {

enum class DateField { year, month, day, hour, minute, second, meridian };

// How dates and numbers read in a language and region.
class Locale
{
public:
    // The earliest year that its texts are made for.
    static constexpr int kFirstYear = 1601;

    // A name such as "de-DE"; without one it is the device's own locale.
    explicit Locale(const Text& name = {});

    Text monthName(int month) const;         // 0 to 11
    Text weekdayName(int weekday) const;     // 0 (Sunday) to 6
    Text weekdayInitial(int weekday) const;  // the same, for a narrow column
    Text morning() const { return Text(locale_.amText()); }
    Text afternoon() const { return Text(locale_.pmText()); }
    bool has24HourClock() const;

    // One field alone, in the digits of the language. The hour follows the language's clock.
    Text fieldText(DateField field, const QDateTime& date) const;
    // A whole number without group marks.
    Text digits(int number) const;

    // The number that a user typed, in the form "-1234.5". It may be typed in the digits of any script, with
    // or without group marks. A comma is read as the decimal point, unless it could be a group mark and the
    // language uses it as one. None when the text as a whole isn't a number.
    Text numberIn(const Text& typed) const;
    // The same where only whole numbers are possible, so that a German "10.000" is ten thousand.
    Text wholeNumberIn(const Text& typed) const;
    // The same, but none for a text like "10.000", which is ten thousand in German and ten for the server.
    Text soleNumberIn(const Text& typed) const;

    // Where a field stands in a pattern such as "yyyy MMMM dd, h:mm:ss a"; -1 when it doesn't.
    static int placeOf(DateField field, const Text& pattern);

private:
    QLocale locale_;
};

// A local date and time. Parts out of range roll over: month 13 is the next January, day 0 the last day of
// the month before. A time that a clock change leaves out becomes the one that the clocks show then.
QDateTime localTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

// Reads "2024/3/5", also with a time "10:20" or "10:20:30" behind it; an invalid value for any other text.
QDateTime readLocalTime(const Text& text);

}  // namespace platform
