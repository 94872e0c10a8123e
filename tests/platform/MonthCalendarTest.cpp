#include "platform/base/StepClock.h"
#include "platform/control/input/MonthCalendar.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(MonthCalendarTest, TapsAndKeysChooseADayOfTheRange)
{
    Harness h;
    const auto calendar = make<MonthCalendar>();
    calendar->setSelectedDate({2024, 2, 27});
    calendar->setRange({2024, 2, 5}, {2024, 3, 10});
    calendar->setMonthNames({u"Jan", u"Feb", u"Mar"});
    h.show(calendar);
    EXPECT_TRUE(h.find(QStringLiteral("Feb 2024")));

    QString log;
    calendar->listen(on::change, Handler(calendar.get(), u"change", [&](Event& event) {
                         log += calendar->selectedDate().toString(QStringLiteral("M-d"));
                         log += dynamic_cast<ChoiceEvent&>(event).byKey ? QStringLiteral(" key ")
                                                                        : QStringLiteral(" tap ");
                     }));
    h.tapText(QStringLiteral("14"));
    h.tapText(QStringLiteral("4"));  // too early
    calendar->setFocus();
    for (const int code : {key::left, key::down, key::pageDown})
        h.key(code);
    EXPECT_EQ(log, u"2-14 tap 2-13 key 2-20 key ");
    h.key(key::down);
    h.key(key::down);
    EXPECT_EQ(calendar->month(), QDate(2024, 3, 1));
    EXPECT_EQ(calendar->selectedDate(), QDate(2024, 3, 5));

    // Going to another month selects no day.
    log.clear();
    h.tap(20, 20);
    h.tap(60, 20);
    EXPECT_EQ(calendar->month(), QDate(2023, 2, 1));
    EXPECT_EQ(log, u"");
}

TEST(MonthCalendarTest, WhenItShowsAgainItMarksTheDayThatItIsByThen)
{
    Harness h;
    const auto showOn = [&](int day, const Ref<MonthCalendar>& calendar) {
        StepClock::setWall(double(QDateTime({2024, 2, day}, {12, 0}).toMSecsSinceEpoch()));
        calendar->setMonth({2024, 2, 1});
        h.show(calendar);
        const QImage picture = h.picture(*calendar);
        h.stage().application().removeElement(calendar.get());
        return picture;
    };
    const auto calendar = make<MonthCalendar>();
    showOn(14, calendar);
    EXPECT_EQ(showOn(15, calendar), showOn(15, make<MonthCalendar>()));
}
