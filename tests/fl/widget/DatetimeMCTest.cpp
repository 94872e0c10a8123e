/*
 * Types, taps and tabs through date and time fields in a window and checks the text they show, the
 * value they give and the events they send. newField() logs a "c" for each change event, and
 * logged() returns the log and empties it, so each check covers what happened since the last call.
 * The calendar is opened by the icon or by a key, and much of the testing is about what closes it
 * and whether the date then stays or goes back.
 */
#include "fl/util/Boxed.h"
#include "fl/util/XSchema.h"
#include "fl/widget/date/DatetimeMC.h"
#include "fl/widget/date/TimeMC.h"
#include "fl/widget/image/Image2.h"
#include "fl/widget/text/TextInput2.h"
#include "platform/control/input/MonthCalendar.h"
#include "platform/display/FocusManager.h"
#include "tests/fl/widget/ControlWindow.h"

using namespace fl;

namespace on = platform::on;
namespace key = platform::key;

namespace {

class DatetimeMCTest : public ControlTest
{
protected:
    Ref<DatetimeMC> newField(const Text& type)
    {
        const Ref<DatetimeMC> field = make<DatetimeMC>();
        field->setType(type);
        // Listening starts before the field is placed, so a change sent while it enters the window
        // would show up in the log as well.
        note(*field, on::change, u'c');
        return place(field, 0, 0);
    }
    void tapIcon() { harness.tap(*harness.find<Image2>()); }
    // Types into the field that has the focus, one character after the other.
    void type(const QString& text)
    {
        // The field corrects its text after each character. A text that arrives in one piece is a
        // different case, tested with the input method below.
        for (const QChar c : text)
            harness.type(c);
    }
};

}  // namespace

TEST_F(DatetimeMCTest, ADateTakesShapeWhileItIsTyped)
{
    const Ref<DatetimeMC> field = newField(XSchema::DATE);
    // Typed text, shown text and the date read from it. In the third case the year takes four
    // digits and refuses the 5, the month refuses the 3 that would make 13, and the day takes 2
    // and 3 but neither the hyphens nor the last 2. A year outside the range refuses its hyphen. A
    // year of three digits is read as 1900-01-01, and February 31 is kept as typed.
    const std::tuple<Text, Text, Text> cases[] = {
        {u"1899-", u"1899", {}},
        {u"9001-1", u"9001", {}},
        {u"20245-13-2-32-", u"2024-1-23", u"2024-01-23"},
        {u"2024-0-", u"2024--", {}},
        {u"202-1-1", u"202-1-1", u"1900-01-01"},
        {u"2024-2-31", u"2024-2-31", u"2024-02-31"},
        {u"2024-5", u"2024-5", {}},
    };
    for (const auto& [typed, shown, read] : cases) {
        field->setFocus();
        // Selecting the whole text and deleting it gives each case an empty field.
        harness.key('A', {.ctrl = true});
        harness.key(key::del);
        type(typed.string());
        EXPECT_EQ(field->getDatelist(), shown);
        const Value value = field->getValue();
        const auto* date = unboxed<ZandleDate>(value);
        EXPECT_EQ(date ? date->toString2() : Text(), read) << typed.utf8();
    }
    // Neither typing nor deleting sends a change event.
    EXPECT_EQ(logged(), u"");
    // An unfinished value stays in the field when the field is told to show none.
    field->setData({});
    EXPECT_EQ(field->getDatelist(), u"2024-5");
    // A value that is set shows as the day that it stands for.
    harness.key('A', {.ctrl = true});
    type(QStringLiteral("2024-2-31"));
    field->setData(field->getValue());
    // February 2024 has 29 days, so the 31st is two days into March.
    EXPECT_EQ(field->getDatelist(), u"2024-3-2");
}

TEST_F(DatetimeMCTest, OnlyADateReplacesTheOneThatAnInputMethodComposesOver)
{
    const Ref<DatetimeMC> field = newField(XSchema::DATE);
    // The second and third texts differ just in their separators: one is refused and the field
    // shows the old date again, the other is taken over with its zeros.
    const std::pair<QString, Text> cases[] = {
        {QStringLiteral("\u3042"), u"2024-3-5"},
        {QStringLiteral("\uFF12\uFF10\uFF12\uFF17\uFF0F\uFF10\uFF11\uFF0F\uFF13\uFF10"), u"2024-3-5"},
        {QStringLiteral("\uFF12\uFF10\uFF12\uFF17\uFF0D\uFF10\uFF11\uFF0D\uFF13\uFF10"), u"2027-01-30"},
        {QStringLiteral("2027\u221201\u30FC30"), u"2027-01-30"},
    };
    for (const auto& [composed, shown] : cases) {
        field->setData(boxed(ZandleDate(2024, 3, 5)));
        field->setFocus();
        harness.key('A', {.ctrl = true});
        // The whole text comes at once and replaces the selection, as composed input does.
        harness.type(composed);
        EXPECT_EQ(field->getDatelist(), shown) << composed.toStdString();
    }
}

TEST_F(DatetimeMCTest, ADayIsPickedInTheCalendar)
{
    const Ref<DatetimeMC> field = newField(XSchema::DATE);
    field->setData(boxed(ZandleDate(2024, 3, 5)));
    tapIcon();
    EXPECT_TRUE(field->dateChooserPopped());
    harness.settle();
    harness.tapText(QStringLiteral("17"));
    EXPECT_FALSE(field->dateChooserPopped());
    EXPECT_EQ(field->getDatelist(), u"2024-3-17");
    EXPECT_EQ(logged(), u"c");
    EXPECT_TRUE(field->hasFocus());

    // Four ways to close: the icon again, the back key, a tap far outside and a tap on the field
    // itself.
    const std::function<void()> ways[] = {[&] { tapIcon(); }, [&] { harness.back(); },
                                          [&] { harness.tap(390, 290); }, [&] { harness.tap(5, 10); }};
    for (const auto& close : ways) {
        tapIcon();
        EXPECT_TRUE(field->dateChooserPopped());
        close();
        EXPECT_FALSE(field->dateChooserPopped());
    }
    // A tap on the icon is no touch of what lies around it either.
    for (const Name type : {on::press, on::release, on::click})
        note(*window, type, u'w');
    tapIcon();
    harness.back();
    // The log was last emptied after the pick, so this also shows that opening and closing four
    // times sent no change.
    EXPECT_EQ(logged(), u"");
    field->setEnabled(false);
    harness.step(500);
    tapIcon();
    EXPECT_FALSE(field->dateChooserPopped());
}

TEST_F(DatetimeMCTest, TheCalendarShowsWhatStandsInTheFieldAndNoDateThatWasRefused)
{
    const Ref<DatetimeMC> field = newField(XSchema::DATE);
    // Run once with no stored value and once with a real date. What the field shows after
    // setData() is taken as the reference, so that opening and closing the calendar is all that
    // could alter it.
    for (const Value& stored : {Value(), boxed(ZandleDate(2024, 3, 5))}) {
        field->setFocus();
        harness.key('A', {.ctrl = true});
        type(QStringLiteral("2024-2-31"));
        field->setData(stored);
        const Text shown = field->getDatelist();
        logged();
        for (const int code : {key::escape, key::enter}) {
            // This is F4, which opens the calendar from the keyboard.
            harness.key(key::f1 + 3);
            ASSERT_TRUE(field->dateChooserPopped());
            harness.key(code);
            EXPECT_EQ(field->getDatelist(), shown);
        }
    }
}

TEST_F(DatetimeMCTest, TheKeysOfTheCalendarDontReachTheDialog)
{
    const Ref<DatetimeMC> field = newField(XSchema::DATE);
    field->setData(boxed(ZandleDate(2024, 3, 5)));
    for (const Name type : {on::keyDown, on::keyUp})
        note(*window, type, u'w');
    field->setFocus();
    harness.key(key::f1 + 3);
    harness.key(key::right);
    EXPECT_EQ(field->getDatelist(), u"2024-3-6");
    logged();
    // The arrow has already put the 6th into the field. Escape brings back the 5th, which is a
    // change too, and no "w" may appear because the window must not see the key.
    harness.key(key::escape);
    EXPECT_EQ(logged(), u"c");
    EXPECT_EQ(field->getDatelist(), u"2024-3-5");
    harness.key(key::f1 + 3);
    // Down goes one week on, from the 5th to the 12th, and Enter keeps it.
    harness.key(key::down);
    logged();
    harness.key(key::enter);
    EXPECT_FALSE(field->dateChooserPopped());
    EXPECT_EQ(logged(), u"c");
    EXPECT_EQ(field->getDatelist(), u"2024-3-12");
    EXPECT_TRUE(field->hasFocus());
}

TEST_F(DatetimeMCTest, ItIsOneStopForTabAndItsCalendarClosesWhenTheFocusLeaves)
{
    const Ref<TextInput2> before = place(make<TextInput2>(), 0, 100);
    const Ref<DatetimeMC> field = newField(XSchema::TIME_INSTANT);
    const auto focusIsIn = [&](const char* name) {
        return platform::FocusManager::focused()->isInside(harness.find(QString::fromLatin1(name)));
    };
    before->setName(u"before");
    // The window can take the focus itself and would otherwise be a stop of its own in the round.
    window->setTabStop(false);
    before->setFocus();
    for (const char* name : {"datelist", "hour", "minute", "second"}) {
        harness.key(key::tab);
        EXPECT_TRUE(focusIsIn(name)) << name;
    }
    // One more stop follows the seconds, so it takes two tabs to come round.
    harness.key(key::tab);
    harness.key(key::tab);
    EXPECT_TRUE(focusIsIn("before"));
    // Going backwards enters at the date, not at the last part: from outside, the field is a
    // single stop.
    harness.key(key::tab, {.shift = true});
    EXPECT_TRUE(focusIsIn("datelist"));

    tapIcon();
    ASSERT_TRUE(field->dateChooserPopped());
    // The calendar must close without drawing the focus back to its field.
    before->setFocus();
    EXPECT_FALSE(field->dateChooserPopped());
    EXPECT_TRUE(focusIsIn("before"));

    field->setCanFocus(false);
    harness.key(key::tab);
    EXPECT_TRUE(focusIsIn("before"));
}

TEST_F(DatetimeMCTest, AWheelPutsTheCalendarAwayUnlessItTurnsThere)
{
    const Ref<DatetimeMC> field = newField(XSchema::DATE);
    // The point where the calendar stays has to come last, as the next tap on the icon would close
    // it instead of opening it.
    for (const auto& [at, stays] :
         {std::pair{platform::Point{5, 5}, false}, {{300, 300}, false}, {{40, 80}, true}}) {
        tapIcon();
        ASSERT_TRUE(field->dateChooserPopped());
        harness.wheel(at.x, at.y, 3);
        harness.settle();
        EXPECT_EQ(field->dateChooserPopped(), stays);
    }
}

TEST_F(DatetimeMCTest, TheStylesOfItsBorderReachItsParts)
{
    const Ref<DatetimeMC> field = newField(XSchema::TIME_INSTANT);
    // The styles are set once the field is in the window, so they have to reach parts that exist
    // already.
    field->setStyle(u"borderVisible", false);
    field->setStyle(u"borderColor", 0x123456);
    for (const char* name : {"datelist", "hour", "second"}) {
        const auto& part = dynamic_cast<platform::Component&>(*harness.find(QString::fromLatin1(name)));
        EXPECT_FALSE(part.styleFlag(u"borderVisible")) << name;
        EXPECT_EQ(part.styleNumber(u"borderColor"), 0x123456) << name;
    }
}

TEST_F(DatetimeMCTest, ATimeIsShownOnAClockOfTwelveHours)
{
    const Ref<TimeMC> field = place(make<TimeMC>(), 0, 0);
    field->localize();
    // Joins the three numbers as shown with the spoken value. The latter counts 24 hours and so
    // tells 1 at night from 1 in the afternoon.
    const auto shown = [&] {
        QString all;
        for (const Text& name : {Text(u"hour"), Text(u"minute"), Text(u"second")})
            all += dynamic_cast<TextInput2*>(harness.find(name.string()))->text().string() + u' ';
        return all + field->getAccessibilityProperties().value.string();
    };
    const std::tuple<int, int, int, QString> cases[] = {
        {0, 0, 0, QStringLiteral("12 0 0 00:00:00")},
        {9, 5, 0, QStringLiteral("9 5 0 09:05:00")},
        {12, 30, 1, QStringLiteral("12 30 1 12:30:01")},
        {13, 5, 9, QStringLiteral("1 5 9 13:05:09")},
    };
    for (const auto& [hour, minute, second, text] : cases) {
        field->setTime(ZandleTime(hour, minute, second));
        EXPECT_EQ(shown(), text);
    }
    field->setTime({});
    EXPECT_FALSE(field->time());

    // The time is still in the afternoon.
    note(*field, TimeMC::TIME_CHANGED, u't');
    field->initFocus();
    type(QStringLiteral("13"));
    // The 1 is taken as one in the afternoon, and the 3 is refused because 13 is no hour on this
    // clock. Empty minutes and seconds count as 0 here, but the value is not valid yet.
    EXPECT_EQ(*field->time(), ZandleTime(13, 0, 0));
    EXPECT_FALSE(field->isValidValue());
    harness.key(key::tab);
    type(QStringLiteral("60"));
    harness.key(key::tab);
    type(QStringLiteral("59"));
    // Of 60 the minutes keep the 6, since the 0 would go past 59.
    EXPECT_EQ(*field->time(), ZandleTime(13, 6, 59));
    EXPECT_EQ(logged(), u"");
    // Typing and tabbing sent nothing; Enter reports the new time.
    harness.key(key::enter);
    EXPECT_EQ(logged(), u"t");

    // A finger on a field is there to enter another number.
    harness.tap(*harness.find(QStringLiteral("minute")));
    type(QStringLiteral("7"));
    // The tap selects the old 6, so the 7 replaces it.
    EXPECT_EQ(*field->time(), ZandleTime(13, 7, 59));
}

TEST_F(DatetimeMCTest, BothTogetherAreOneMoment)
{
    const Ref<DatetimeMC> field = newField(XSchema::TIME_INSTANT);
    EXPECT_EQ(field->width(), 216);
    const ZandleDateTime moment(2024, 12, 31, 23, 5, 59);
    field->setData(boxed(moment));
    EXPECT_TRUE(looseEquals(field->getValue(), boxed(moment)));
    // A value of another kind is ignored.
    field->setData(boxed(ZandleDate(2000, 1, 1)));
    EXPECT_TRUE(looseEquals(field->getValue(), boxed(moment)));
    EXPECT_EQ(field->getAccessibilityProperties().value, u"Value: 2024-12-31. 23:05:59. ");
    field->setFocus();
    EXPECT_EQ(field->getAccessibilityProperties().name, u"Date Input. ");
    harness.key(key::tab);
    // The name follows the part that has the focus, with the hour as shown, 11 for 23. The value
    // speaks for the whole field.
    EXPECT_EQ(field->getAccessibilityProperties().name, u"Hour. Value: 11");
    harness.key(key::tab, {.shift = true});
    EXPECT_EQ(field->getAccessibilityProperties().name, u"Date Input. ");
    // Changing the type drops the date from the value but keeps the time.
    field->setType(XSchema::TIME);
    EXPECT_EQ(field->getAccessibilityProperties().value, u"Value: 23:05:59. ");
}
