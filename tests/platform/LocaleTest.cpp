#include "platform/app/Locale.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

Text iso(const QDateTime& time)
{
    return Text(time.toString(QStringLiteral("yyyy-MM-dd HH:mm:ss")));
}

// A time zone for one test.
class Zone
{
public:
    explicit Zone(const char* name) : old_(qgetenv("TZ"))
    {
        qputenv("TZ", name);
        tzset();
    }
    ~Zone()
    {
        old_.isNull() ? qunsetenv("TZ") : qputenv("TZ", old_);
        tzset();
    }

private:
    QByteArray old_;
};

}  // namespace

TEST(Locale, NamesFieldsAsItsRegionDoes)
{
    struct Case
    {
        Text name, month, weekday, hour, minute, day, meridian;
        bool has24HourClock;
    };
    const Case cases[] = {
        {u"en-US", u"March", u"Sunday", u"1", u"05", u"9", u"PM", false},
        {u"de-DE", u"M\u00e4rz", u"Sonntag", u"13", u"05", u"9", u"PM", true},
        {u"fr-CA", u"mars", u"dimanche", u"13", u"05", u"9", u"p.m.", true},
        {u"ar-EG", u"\u0645\u0627\u0631\u0633", u"\u0627\u0644\u0623\u062d\u062f", u"\u0661", u"\u0660\u0665",
         u"\u0669", u"\u0645", false},
    };
    const QDateTime date = localTime(2024, 3, 9, 13, 5);
    for (const Case& c : cases) {
        const Locale locale(c.name);
        EXPECT_EQ(locale.monthName(2), c.month) << c.name.utf8();
        EXPECT_EQ(locale.weekdayName(0), c.weekday) << c.name.utf8();
        EXPECT_EQ(locale.fieldText(DateField::hour, date), c.hour) << c.name.utf8();
        EXPECT_EQ(locale.fieldText(DateField::minute, date), c.minute) << c.name.utf8();
        EXPECT_EQ(locale.fieldText(DateField::day, date), c.day) << c.name.utf8();
        EXPECT_EQ(locale.fieldText(DateField::meridian, date), c.meridian) << c.name.utf8();
        EXPECT_EQ(locale.has24HourClock(), c.has24HourClock) << c.name.utf8();
    }
    EXPECT_EQ(Locale(u"en-US").fieldText(DateField::hour, localTime(2024, 3, 9)), u"12");
    EXPECT_EQ(Locale(u"en-US").fieldText(DateField::year, date), u"2024");
}

TEST(Locale, ReadsTypedNumbers)
{
    const struct
    {
        Text typed;
        // None when the text isn't a number.
        Text english;
        // Only set when German reads it differently.
        Text german = {};
    } cases[] = {
        {u"12", u"12"},
        {u" -12.50 ", u"-12.50"},
        {u"+.5", u".5"},
        {u"1e3", u"1e3"},
        {u"12,5", u"12.5"},
        {u"0,125", u"0.125"},
        {u"12,3456", u"12.3456"},
        {u"1,234", u"1234", u"1.234"},
        {u"1.234", u"1.234"},
        {u"1,234,567.8", u"1234567.8"},
        {u"1.234.567,8", u"1234567.8"},
        {u"12,34,567", u"1234567"},
        {u"1\u202F234,5", u"1234.5"},
        {u"1'234'567", u"1234567"},
        {u"\u0661\u0662\u066B\u0665", u"12.5"},
        {u"\u061C\u2212\u06F1\u066C\u06F2\u06F3\u06F4", u"-1234"},
        {u"\uFF11\uFF12\uFF0C\uFF15", u"12.5"},
        {u"\U0001D7D7", u"9"},
        {u"", {}},
        {u"-", {}},
        {u".", {}},
        {u"5-3", {}},
        {u"12a", {}},
        {u"1,2,3", {}},
        {u"1,234,5", {}},
        {u"1.2.3", {}},
        {u"5\u00B2", {}},
        {u"\u00BD", {}},
    };
    for (const auto& [typed, english, german] : cases) {
        EXPECT_EQ(Locale(u"en-US").numberIn(typed), english) << typed.utf8();
        EXPECT_EQ(Locale(u"de-DE").numberIn(typed), german ? german : english) << typed.utf8();
    }
}

TEST(Locale, ReadsOneGroupWhereItCanBeNothingElse)
{
    const struct
    {
        Text language, typed, whole, sole;
    } cases[] = {
        {u"de-DE", u"10.000", u"10000", {}},
        {u"de-DE", u"-1.234", u"-1234", {}},
        {u"de-DE", u"1,234", {}, u"1.234"},
        {u"de-DE", u"0.125", {}, u"0.125"},
        {u"de-DE", u"1.2345", {}, u"1.2345"},
        {u"de-DE", u"1.234.567", u"1234567", u"1234567"},
        {u"de-DE", u"12", u"12", u"12"},
        {u"en-US", u"10.000", {}, u"10.000"},
        {u"en-US", u"10,000", u"10000", u"10000"},
        {u"en-US", u"1e3", {}, u"1e3"},
        {u"en-US", u"ten", {}, {}},
    };
    for (const auto& [language, typed, whole, sole] : cases) {
        EXPECT_EQ(Locale(language).wholeNumberIn(typed), whole) << language.utf8() << " " << typed.utf8();
        EXPECT_EQ(Locale(language).soleNumberIn(typed), sole) << language.utf8() << " " << typed.utf8();
    }
}

TEST(Locale, FindsFieldsInAPattern)
{
    const Text pattern = u"d 'de' MMMM 'y' yyyy";
    EXPECT_EQ(Locale::placeOf(DateField::day, pattern), 0);
    EXPECT_EQ(Locale::placeOf(DateField::month, pattern), 7);
    EXPECT_EQ(Locale::placeOf(DateField::year, pattern), 16);
    EXPECT_EQ(Locale::placeOf(DateField::hour, pattern), -1);
    EXPECT_EQ(Locale::placeOf(DateField::meridian, u"yyyy MMMM dd, h:mm:ss a"), 22);
}

TEST(Calendar, RollsOver)
{
    const std::pair<QDateTime, Text> cases[] = {
        {localTime(2012, 2, 30), u"2012-03-01 00:00:00"},
        {localTime(2024, 13, 1), u"2025-01-01 00:00:00"},
        {localTime(2024, 0, 0), u"2023-11-30 00:00:00"},
        {localTime(2024, 1, 1, -1), u"2023-12-31 23:00:00"},
        {localTime(2024, 2, 28, 24, 60, 60), u"2024-02-29 01:01:00"},
    };
    for (const auto& [date, expected] : cases)
        EXPECT_EQ(iso(date), expected);
}

TEST(Calendar, DaysStartWhenTheClocksSaySo)
{
    // On that day the clocks went from 0:00 to 1:00, and in the other place from 2:00 to 3:00.
    {
        const Zone zone("America/Sao_Paulo");
        EXPECT_EQ(iso(localTime(2018, 11, 4)), u"2018-11-04 01:00:00");
        EXPECT_EQ(iso(localTime(2018, 11, 5)), u"2018-11-05 00:00:00");
    }
    const Zone zone("Europe/Berlin");
    EXPECT_EQ(iso(localTime(2024, 3, 31, 2, 30)), u"2024-03-31 03:30:00");
}

TEST(Calendar, ReadsDatesLeniently)
{
    const std::pair<Text, Text> cases[] = {
        {u"2024/3/5", u"2024-03-05 00:00:00"},
        {u" 2024/03/05 10:20 ", u"2024-03-05 10:20:00"},
        {u"2024/3/5 1:2:3", u"2024-03-05 01:02:03"},
        {u"2023/2/31", u"2023-03-03 00:00:00"},
        {u"2024/13/1", u""},
        {u"2024/3", u""},
        {u"2024-3-5", u""},
        {u"2024/3/5 25:00", u""},
        {u"", u""},
        {Text(), u""},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(iso(readLocalTime(text)), expected) << text.utf8();
}
