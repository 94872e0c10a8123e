#include "platform/control/input/DateWheels.h"
#include "platform/control/list/Items.h"
#include "platform/control/pane/Scroller.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// Counts how often an item was asked for.
class Numbers : public AnyList
{
    CLASS_NAME(Numbers, AnyList, "quorvane.test.Numbers")
public:
    explicit Numbers(int count = 0) : count_(count) {}

    int size() const override { return count_; }
    Value valueAt(int index) const override
    {
        ++asked;
        return textOf(index);
    }
    mutable int asked = 0;

private:
    int count_;
};

void note(Component& control, QString& log)
{
    for (const Name type : {on::change, on::valueCommit})
        control.listen(type, Handler(&control, type, [&log, type] { log += type.text().string() + u' '; }));
}

class WheelTest : public testing::Test
{
protected:
    void SetUp() override
    {
        wheel->setItems(items);
        h.show(wheel);
        rowHeight = wheel->height() / Wheel::kRows;
        note(*wheel, log);
    }
    QString taken() { return std::exchange(log, {}).trimmed(); }
    // Turns the wheel. The finger rests before it lifts, so that nothing is thrown.
    void turn(double rows)
    {
        const double y = wheel->height() / 2;
        h.drag({10, y}, {10, y - rows * rowHeight - (rows > 0 ? 10 : -10)});
        h.step(100);
        h.release();
        h.step(1500);
    }

    Harness h;
    Ref<Numbers> items = make<Numbers>(10000);
    Ref<Wheel> wheel = make<Wheel>();
    double rowHeight = 0;
    QString log;
};

}  // namespace

TEST_F(WheelTest, AGlideIsNoChangeAndATurnIsOne)
{
    wheel->setSelectedIndex(3);
    EXPECT_EQ(taken(), u"");
    wheel->animateTo(7);
    h.step(280);
    EXPECT_EQ(wheel->selectedIndex(), 3);
    EXPECT_EQ(taken(), u"");
    h.step(50);
    EXPECT_EQ(wheel->selectedIndex(), 7);
    EXPECT_EQ(taken(), u"valueCommit");

    turn(2);
    EXPECT_EQ(wheel->selectedItem(), Value(u"9"));
    EXPECT_EQ(taken(), u"change valueCommit");
    // The row above the middle one.
    h.tap(10, 1.5 * rowHeight);
    h.step(300);
    EXPECT_EQ(wheel->selectedIndex(), 8);
    EXPECT_EQ(taken(), u"change valueCommit");
    EXPECT_FALSE(h.stage().hasListener(on::frame));
}

TEST_F(WheelTest, ItWrapsAndAThrowGoesOn)
{
    turn(-1);
    EXPECT_EQ(wheel->selectedIndex(), 9999);
    wheel->setSelectedIndex(0);
    h.drag({10, 150}, {10, 50}, 5);
    h.release();
    EXPECT_TRUE(wheel->isCoasting());
    h.step(1500);
    EXPECT_FALSE(wheel->isCoasting());
    EXPECT_GT(wheel->selectedIndex(), 5);
    EXPECT_LT(items->asked, 400);

    wheel->setWraps(false);
    wheel->setSelectedIndex(0);
    taken();
    turn(-1);
    EXPECT_EQ(wheel->selectedIndex(), 0);
    EXPECT_EQ(taken(), u"valueCommit");
}

TEST_F(WheelTest, ATouchPadTurnsItByItsSmallTurns)
{
    for (const auto& [turns, index] : {std::pair(29, 0), {1, 9999}, {30, 9998}}) {
        for (int i = 0; i < turns; ++i)
            h.wheel(10, 10, 0.1);
        h.step(500);
        EXPECT_EQ(wheel->selectedIndex(), index);
    }
}

TEST_F(WheelTest, AScrollerAroundItLeavesItTheFinger)
{
    h.application().removeAllChildren();
    const auto sheet = make<Container>();
    sheet->setExplicitSize(200, 2000);
    sheet->addElement(wheel);
    const auto scroller = make<Scroller>();
    scroller->setExplicitSize(200, 400);
    scroller->setContent(sheet);
    h.show(scroller);
    turn(1);
    EXPECT_EQ(wheel->selectedIndex(), 1);
    EXPECT_EQ(scroller->position(), (Point{0, 0}));
}

namespace {

class DateWheelsTest : public testing::Test
{
protected:
    void SetUp() override
    {
        wheels->setStyle(u"locale", u"en-US");
        wheels->setSelectedDate(localTime(2024, 1, 31, 0, 30));
        h.show(wheels);
        note(*wheels, log);
    }
    Text date() { return Text(wheels->selectedDate().toString(QStringLiteral("yyyy-MM-dd HH:mm"))); }
    QString taken() { return std::exchange(log, {}).trimmed(); }
    void turn(DateField field, int rows)
    {
        Wheel& wheel = *wheels->wheel(field);
        wheel.setFocus();
        for (int i = 0; i < std::abs(rows); ++i)
            h.key(rows > 0 ? key::down : key::up);
        h.step(250);
    }
    bool isEnabled(DateField field, int index)
    {
        return isItemEnabled(wheels->wheel(field)->items()->valueAt(index));
    }

    Harness h;
    Ref<DateWheels> wheels = make<DateWheels>();
    QString log;
};

}  // namespace

TEST_F(DateWheelsTest, ADayThatTheMonthLacksGlidesToItsLast)
{
    turn(DateField::month, 1);
    EXPECT_EQ(taken(), u"");
    h.step(350);
    EXPECT_EQ(date(), u"2024-02-29 00:30");
    EXPECT_EQ(wheels->wheel(DateField::day)->selectedIndex(), 28);
    EXPECT_EQ(taken(), u"change valueCommit");
    EXPECT_TRUE(isEnabled(DateField::day, 28));
    EXPECT_FALSE(isEnabled(DateField::day, 29));

    // The 30th of February is no date: the wheel doesn't stay there.
    turn(DateField::day, 1);
    h.step(350);
    EXPECT_EQ(date(), u"2024-02-29 00:30");
    EXPECT_EQ(wheels->wheel(DateField::day)->selectedIndex(), 28);
}

TEST_F(DateWheelsTest, TheDateStaysInItsRange)
{
    wheels->setMinDate(localTime(2024, 3, 10));
    wheels->setMaxDate(localTime(2024, 3, 20));
    h.settle();
    EXPECT_EQ(date(), u"2024-03-10 00:00");
    EXPECT_EQ(taken(), u"valueCommit");
    EXPECT_EQ(wheels->wheel(DateField::year)->items()->size(), 1);
    EXPECT_FALSE(isEnabled(DateField::month, 1));
    EXPECT_TRUE(isEnabled(DateField::month, 2));
    EXPECT_FALSE(isEnabled(DateField::day, 8));
    EXPECT_FALSE(isEnabled(DateField::day, 20));

    // If both bounds conflict, the one that was set last is moved.
    wheels->setMaxDate(localTime(2024, 3, 1));
    h.settle();
    EXPECT_EQ(wheels->maxDate(), localTime(2024, 3, 11));
    wheels->setMaxDate({});
    EXPECT_EQ(wheels->maxDate().date().year(), 9999);
}

TEST_F(DateWheelsTest, TimesFollowTheClockOfTheRegion)
{
    wheels->setDisplayMode(u"time");
    h.settle();
    EXPECT_EQ(wheels->wheel(DateField::year), nullptr);
    const auto shown = [this] {
        QString text;
        for (const DateField field : {DateField::hour, DateField::minute, DateField::meridian}) {
            if (const Wheel* wheel = wheels->wheel(field))
                text += labelOf(wheel->selectedItem()).string() + u' ';
        }
        return text.trimmed();
    };
    EXPECT_EQ(shown(), u"12 30 AM");
    turn(DateField::meridian, 1);
    EXPECT_EQ(date(), u"2024-01-31 12:30");
    wheels->setStyle(u"locale", u"de-DE");
    h.settle();
    EXPECT_EQ(shown(), u"12 30");

    wheels->setMinuteStep(7);
    EXPECT_EQ(wheels->minuteStep(), 1);
    wheels->setSelectedDate(localTime(2024, 1, 31, 10, 53));
    wheels->setMinuteStep(15);
    h.settle();
    EXPECT_EQ(date(), u"2024-01-31 11:00");
    EXPECT_EQ(wheels->wheel(DateField::minute)->items()->size(), 4);
}

TEST_F(DateWheelsTest, ATouchPadTurnsTheOneUnderThePointer)
{
    const Wheel& month = *wheels->wheel(DateField::month);
    const Point middle = month.localToStage({month.width() / 2, month.height() / 2});
    for (int i = 0; i < 60; ++i)
        h.wheel(middle.x, middle.y, -0.1);
    h.step(1000);
    EXPECT_EQ(date(), u"2024-03-31 00:30");
}

TEST_F(DateWheelsTest, TheDateIsTheOneThatShows)
{
    const auto shown = [this] {
        QString text;
        for (const DateField field : {DateField::year, DateField::month, DateField::day})
            text += labelOf(wheels->wheel(field)->selectedItem()).string() + u' ';
        return text.trimmed();
    };
    const auto push = [this](DateField field) {
        const Wheel& wheel = *wheels->wheel(field);
        const Point middle = wheel.localToStage({wheel.width() / 2, wheel.height() / 2});
        h.drag(middle, middle + Point{0, 12}, 1);
        h.step(250);
        h.release();
        h.step(1000);
    };
    // A finger stops the day while it glides to the end of February, and it falls back.
    wheels->wheel(DateField::month)->setFocus();
    h.key(key::down);
    h.step(190);
    push(DateField::day);
    EXPECT_EQ(shown(), u"2024 February 29");
    EXPECT_EQ(date(), u"2024-02-29 00:30");

    // The month is turned while the day is still gliding.
    wheels->setSelectedDate(localTime(2024, 1, 31, 0, 30));
    h.settle();
    taken();
    turn(DateField::month, 1);
    turn(DateField::month, 1);
    h.step(1000);
    EXPECT_EQ(shown(), u"2024 March 31");
    EXPECT_EQ(date(), u"2024-03-31 00:30");
    EXPECT_EQ(taken(), u"change valueCommit");

    // The year settles while a finger holds the month, which then falls back.
    wheels->wheel(DateField::year)->setFocus();
    h.key(key::down);
    push(DateField::month);
    EXPECT_EQ(shown(), u"2025 March 31");
    EXPECT_EQ(date(), u"2025-03-31 00:30");
    EXPECT_EQ(taken(), u"change valueCommit");
}
