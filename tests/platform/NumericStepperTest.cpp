#include "platform/control/input/NumericStepper.h"
#include "platform/text/TextField.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

#include <QLocale>

using namespace platform;

namespace {

class NumericStepperTest : public testing::Test
{
protected:
    void SetUp() override
    {
        h.show(stepper);
        stepper->listen(on::change, Handler(stepper.get(), u"change", [this] { ++changes; }));
    }
    Text shown() { return stepper->part<TextField>(u"textDisplay")->text(); }
    void enter(const QString& text)
    {
        stepper->setFocus();
        stepper->part<TextField>(u"textDisplay")->selectAll();
        h.type(text);
        h.key(key::enter);
    }

    Harness h;
    Ref<NumericStepper> stepper = make<NumericStepper>();
    int changes = 0;
};

}  // namespace

TEST_F(NumericStepperTest, WhatTheUserEntersIsHeldInTheRangeAndOnAStep)
{
    stepper->setMaximum(5);
    stepper->setStepSize(0.25);
    stepper->setValue(12);
    EXPECT_EQ(shown(), u"12");
    EXPECT_EQ(changes, 0);

    const std::pair<QString, Text> cases[] = {
        {QStringLiteral("1.3"), u"1.25"}, {QStringLiteral("99"), u"5"},    {QStringLiteral("-4"), u"0"},
        {QStringLiteral("-"), u"0"},      {QStringLiteral("2,5"), u"2.5"}, {QStringLiteral("5-3"), u"2.5"},
        {QStringLiteral("5x"), u"2.5"}};
    for (const auto& [typed, expected] : cases) {
        enter(typed);
        EXPECT_EQ(shown(), expected) << typed.toStdString();
    }
    EXPECT_EQ(changes, 4);
}

TEST_F(NumericStepperTest, AGroupMarkIsReadOnlyWhereNothingElseIsPossible)
{
    QLocale::setDefault(QLocale(QStringLiteral("de-DE")));
    stepper->setMaximum(20000);
    stepper->setStepSize(0.5);
    enter(QStringLiteral("10.000"));
    EXPECT_EQ(stepper->value(), 0);
    stepper->setStepSize(1);
    enter(QStringLiteral("10.000"));
    EXPECT_EQ(stepper->value(), 10000);
    QLocale::setDefault(QLocale::c());
}

TEST_F(NumericStepperTest, ButtonsAndKeysStep)
{
    stepper->setMaximum(1);
    stepper->setStepSize(0.1);
    const auto* more = stepper->part<Component>(u"incrementButton");
    for (int i = 0; i < 3; ++i)
        h.tap(*more);
    EXPECT_EQ(stepper->value(), 0.3);
    stepper->setFocus();
    h.key(key::down);
    EXPECT_EQ(stepper->value(), 0.2);
    EXPECT_EQ(changes, 4);

    const Point at = more->localToStage({5, 5});
    h.press(at.x, at.y);
    h.step(2000);
    h.release();
    EXPECT_EQ(stepper->value(), 1);
    EXPECT_EQ(changes, 12);
    stepper->setEnabled(false);
    h.tap(*stepper->part<Component>(u"decrementButton"));
    EXPECT_EQ(stepper->value(), 1);
}

TEST(NumberTextsTest, ListsTheValuesWithTheDecimalsOfTheStep)
{
    const auto quarter = make<NumberTexts>(0, 1, 0.25);
    ASSERT_EQ(quarter->size(), 5);
    EXPECT_EQ(quarter->valueAt(2), Value(u"0.50"));
    EXPECT_EQ(make<NumberTexts>(0, 1, 0.1)->size(), 11);
    EXPECT_EQ(make<NumberTexts>(1, 0, 1)->size(), 0);
    EXPECT_EQ(make<NumberTexts>(0, 1e300, 1)->valueAt(7), Value(u"7"));
}
