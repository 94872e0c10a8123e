#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/window/Alert2.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/NativeAlertManager.h"
#include "platform/control/pane/Scroller.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace key = platform::key;

namespace {

class AlertsTest : public testing::Test
{
protected:
    Callback<int> answered()
    {
        return [this](int answer) { answers.push_back(answer); };
    }
    void tapButton(const QString& label)
    {
        harness.step(500);
        harness.tapText(label);
    }
    void show(int flags, int defaultButton = Answer::OK)
    {
        Alert2::show({.text = u"Message", .flags = flags, .defaultButton = defaultButton}, nullptr,
                     answered());
        harness.settle();
    }
    // Once it was read.
    void key(int code)
    {
        harness.step(500);
        harness.key(code);
    }
    int lastAnswer()
    {
        const int answer = answers.empty() ? -1 : answers.back();
        answers.clear();
        return answer;
    }

    platform::Harness harness{800, 600};
    std::vector<int> answers;
};

}  // namespace

TEST_F(AlertsTest, ATapAnswersOnceItWasSeen)
{
    int below = 0;
    const Ref<platform::Component> field = make<platform::Component>();
    field->setExplicitSize(800, 600);
    field->setHitWhole(true);
    field->listen(platform::on::tap, Handler(field.get(), u"tap", [&] { ++below; }));
    harness.show(field);

    show(Answer::YES | Answer::NO);
    // This tap is still a part of the gesture that opened the alert.
    const platform::Point yes = harness.find(QStringLiteral("Yes"))->localToStage({5, 5});
    for (const platform::Point at : {yes, {1, 1}}) {
        harness.press(at.x, at.y);
        harness.release();
    }
    EXPECT_TRUE(answers.empty());
    harness.tapText(QStringLiteral("Yes"));
    EXPECT_EQ(lastAnswer(), Answer::YES);
    EXPECT_FALSE(harness.find<Alert2>());
    EXPECT_EQ(below, 0);
    harness.tap(400, 300);
    EXPECT_EQ(below, 1);
}

TEST_F(AlertsTest, ATurnedDeviceLeavesItsButtonsInReach)
{
    show(Answer::YES | Answer::NO);
    auto* alert = harness.find<Alert2>();
    alert->move(550, 100);
    harness.rotate();
    EXPECT_EQ(alert->x() + alert->width(), 600);
    EXPECT_EQ(alert->y(), 100);
    alert->removeAlert(u"NO");
}

TEST_F(AlertsTest, AWindowThatWasSmallForAMomentLeavesNoTrace)
{
    const Ref<platform::Component> page = make<platform::Component>();
    page->setPercentWidth(100);
    page->setPercentHeight(100);
    harness.show(page);
    Alert2::show({.text = u"Message", .flags = Answer::YES | Answer::NO}, page.get(), answered());
    harness.settle();
    auto* alert = harness.find<Alert2>();
    const platform::Rect before = alert->bounds();
    const platform::Size stage{harness.stage().width(), harness.stage().height()};
    for (const platform::Size size : {platform::Size{120, 90}, stage}) {
        harness.stage().resize(size.width, size.height);
        harness.settle();
    }
    EXPECT_EQ(alert->bounds(), before);
    alert->removeAlert(u"NO");
}

TEST_F(AlertsTest, LongAnswersAreInReachOnANarrowPhone)
{
    ContextManager::putString(u"Undo", u"Undo the whole change of this dashboard");
    harness.stage().resize(320, 480);
    TrapAlert::show(answered());
    harness.settle();
    harness.step(500);
    for (const char* label : {"Undo the whole change of this dashboard", "Keep and Continue"}) {
        const platform::DisplayObject* button = harness.find(QString::fromLatin1(label));
        ASSERT_TRUE(button);
        EXPECT_GE(button->localToStage({}).x, 0);
        EXPECT_LE(button->localToStage({button->width(), 0}).x, 320);
    }
    harness.tapText(QStringLiteral("Keep and Continue"));
    EXPECT_EQ(lastAnswer(), Answer::KEEP_AND_CONTINUE);
    ContextManager::clearStringProcessed();
}

TEST_F(AlertsTest, KeysAnswer)
{
    const std::tuple<int, int, int, int> cases[] = {
        // The buttons, the default one, and the answers of Escape and of Enter.
        {Answer::YES | Answer::NO, Answer::OK, Answer::NO, Answer::YES},
        {Answer::OK, Answer::OK, Answer::CANCEL, Answer::OK},
        {Answer::CANCEL | Answer::BACKGROUND, Answer::CANCEL, Answer::CANCEL, Answer::CANCEL},
        {Answer::BACKGROUND, Answer::OK, Answer::BACKGROUND, Answer::BACKGROUND},
        {0, Answer::OK, Answer::CANCEL, Answer::OK},
    };
    for (const auto& [flags, defaultButton, escape, enter] : cases) {
        show(flags, defaultButton);
        key(key::escape);
        EXPECT_EQ(lastAnswer(), escape) << flags;
        show(flags, defaultButton);
        key(key::enter);
        EXPECT_EQ(lastAnswer(), enter) << flags;
    }
    show(Answer::YES | Answer::NO);
    key('N');
    EXPECT_EQ(lastAnswer(), Answer::NO);
}

TEST_F(AlertsTest, WhoTypesOnAnswersNothing)
{
    show(Answer::YES | Answer::NO);
    for (const int typed : {int('Y'), key::space, key::enter, key::escape}) {
        harness.step(400);
        harness.key(typed);
    }
    EXPECT_TRUE(answers.empty());
    key(key::enter);
    EXPECT_EQ(lastAnswer(), Answer::YES);
}

TEST_F(AlertsTest, KeysAnswerOneMessageAfterTheOther)
{
    Alert2::show({.text = u"First"}, nullptr, answered());
    show(Answer::YES | Answer::NO);
    key(key::enter);
    EXPECT_EQ(lastAnswer(), Answer::YES);
    key(key::enter);
    EXPECT_EQ(lastAnswer(), Answer::OK);
}

TEST_F(AlertsTest, AMessageBelowAnotherIsReadBeforeItIsAnswered)
{
    const std::function<void()> ways[] = {
        [&] { harness.key(key::enter); },
        [&] {
            const platform::Point ok = harness.find(QStringLiteral("OK"))->localToStage({5, 5});
            platform::Pointer& pointer = harness.stage().pointer();
            pointer.press(ok, platform::Pointer::Source::mouse);
            pointer.release(ok, platform::Pointer::Source::mouse);
        }};
    for (const auto& answer : ways) {
        for (int i = 0; i < 2; ++i)
            show(Answer::OK);
        harness.step(500);
        for (int i = 0; i < 2; ++i) {
            answer();
            harness.step(100);
        }
        EXPECT_EQ(answers.size(), 1u);
        harness.step(500);
        answer();
        EXPECT_EQ(answers.size(), 2u);
        answers.clear();
    }
}

TEST_F(AlertsTest, AMessageThatGoesFromBelowLeavesTheFrontOneToBeAnswered)
{
    const Ref<Alert2> below[] = {Alert2::show({}), Alert2::show({})};
    show(Answer::YES | Answer::NO);
    harness.step(500);
    below[1]->removeAlert(u"OK");
    const platform::Point yes = harness.find(QStringLiteral("Yes"))->localToStage({5, 5});
    harness.press(yes.x, yes.y);
    harness.release();
    EXPECT_EQ(lastAnswer(), Answer::YES);
    below[0]->removeAlert(u"OK");
}

TEST_F(AlertsTest, OnlyAQuestionWithoutCancelCantBeClosed)
{
    const std::pair<int, bool> cases[] = {{Answer::YES | Answer::NO, false},
                                          {Answer::YES | Answer::NO | Answer::CANCEL, true},
                                          {Answer::OK, true}};
    for (const auto& [flags, hasCloseBox] : cases) {
        const Ref<Alert2> alert = Alert2::show({.flags = flags}, nullptr, answered());
        EXPECT_EQ(alert->showsCloseButton(), hasCloseBox) << flags;
        alert->removeAlert(u"YES");
        EXPECT_EQ(lastAnswer(), Answer::YES);
        alert->removeAlert(u"YES");
        EXPECT_TRUE(answers.empty());
    }
}

TEST_F(AlertsTest, ALongMessageScrolls)
{
    QString text;
    for (int i = 0; i < 100; ++i)
        text += QStringLiteral("A line of many\n");
    const Ref<Alert2> alert =
        Alert2::show({.text = Text(text), .flags = Answer::YES | Answer::NO | Answer::CANCEL});
    harness.settle();
    const auto* form =
        dynamic_cast<platform::Scroller*>(harness.findWhere([](platform::DisplayObject& object) {
            const auto* scroller = dynamic_cast<platform::Scroller*>(&object);
            return scroller && scroller->showsVerticalBar();
        }));
    ASSERT_TRUE(form);
    EXPECT_LE(form->height(), 180);
    EXPECT_GT(form->height(), 160);
    EXPECT_GT(form->maximum().y, 1000);
    // The scroll bar stands at the alert's edge, above the last answer.
    EXPECT_EQ(form->localToStage({form->width(), 0}).x, alert->x() + alert->width() - 16);
}

TEST_F(AlertsTest, AShortMessageHasRoomForTwoAnswers)
{
    const Ref<Alert2> alert = Alert2::show({.text = u"Hi"});
    EXPECT_EQ(alert->width(), 16 + 80 + 8 + 80 + 16);
    alert->removeAlert(u"OK");
}

TEST_F(AlertsTest, ATrapIsUndoneOrKept)
{
    ContextManager::putString(u"designer.binding.continueTrap", u"Go on?");
    TrapAlert::show(answered());
    harness.settle();
    tapButton(QStringLiteral("Keep and Continue"));
    EXPECT_EQ(lastAnswer(), Answer::KEEP_AND_CONTINUE);
    TrapAlert::show(answered());
    harness.settle();
    key(key::enter);
    EXPECT_EQ(lastAnswer(), Answer::KEEP_AND_CONTINUE);
    TrapAlert::show(answered());
    harness.settle();
    key(key::escape);
    EXPECT_EQ(lastAnswer(), Answer::UNDO);

    const Ref<TrapAlert> last = TrapAlert::show(answered(), false, u"Many rows");
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("Go on?\nMany rows")));
    last->removeAlert(u"help");
    EXPECT_TRUE(last->isOnStage());
    key(key::enter);
    EXPECT_EQ(lastAnswer(), Answer::NO);
    ContextManager::clearStringProcessed();
}

TEST_F(AlertsTest, ProgressShowsOnceAndEndsWithoutAnAnswer)
{
    NativeAlertManager::progress(u"Loading", answered());
    NativeAlertManager::progress(u"Still loading", answered());
    harness.step(100);
    EXPECT_TRUE(NativeAlertManager::isProgressing());
    EXPECT_TRUE(harness.find(QStringLiteral("Loading")));
    EXPECT_FALSE(harness.find(QStringLiteral("Still loading")));
    NativeAlertManager::progress({});
    EXPECT_FALSE(NativeAlertManager::isProgressing());
    EXPECT_EQ(lastAnswer(), Answer::UNKNOWN);
}

TEST_F(AlertsTest, QuestionsOfTheServerOfferToOverride)
{
    AlertManager::listenForServerMessages();
    Alerts::get().confirm(u"Changed meanwhile", answered(), ZandleConstants::OVERRIDE);
    harness.settle();
    tapButton(QStringLiteral("Refresh"));
    EXPECT_EQ(lastAnswer(), Answer::REFRESH);
    Alerts::install(nullptr);
}

TEST_F(AlertsTest, NamesFollowTheRulesOfTheirKind)
{
    const Text sheet = AlertManager::SHEET_NAME, column = AlertManager::COLUMN_NAME;
    struct Case
    {
        Text name;
        bool strict;
        bool blank;
        Text kind;
        Text complaint;  // none for a valid name
    };
    const Case cases[] = {
        {u"", false, false, {}, u"designer.property.emptyNullError"},
        {u"a]]>b", false, true, sheet, u"designer.property.charSequenceError"},
        {u"1abc", false, false, {}, {}},
        {u"1abc", true, false, {}, u"designer.property.startCharError"},
        {u"sales 2024", false, false, {}, {}},
        {u"sales 2024", true, false, {}, u"designer.property.anyCharError"},
        {u"sales 2024", true, true, {}, {}},
        {u"a.b", false, false, column, u"designer.property.invalidNameChar"},
        {u"a.b", false, false, sheet, {}},
        {u"a%b", false, false, sheet, u"designer.property.invalidNameChar"},
        {u"%rate", false, false, column, {}},
        {u"%rate", false, false, sheet, u"designer.property.startCharDigitError"},
        {u"+rate", true, false, column, u"designer.property.colTabStartCharError"},
        {u"_a", true, false, {}, {}},
        {u"$a", true, false, sheet, {}},
        {u"a:b", false, false, {}, u"designer.property.anyCharError"},
        {u"a:b", false, false, sheet, {}},
    };
    for (const Case& each : cases) {
        const bool isValid =
            AlertManager::isValidIdentifier(each.name, each.strict, true, each.blank, each.kind);
        EXPECT_EQ(isValid, each.complaint.isNone()) << each.name.utf8();
        harness.settle();
        auto* alert = harness.find<Alert2>();
        EXPECT_EQ(alert != nullptr, !isValid) << each.name.utf8();
        if (!alert)
            continue;
        EXPECT_TRUE(harness.find(each.complaint.string())) << each.name.utf8();
        alert->removeAlert(u"OK");
    }
    EXPECT_FALSE(AlertManager::isValidIdentifier(u"", false, false));
    EXPECT_FALSE(harness.find<Alert2>());
    EXPECT_TRUE(AlertManager::isValidName(u"a:b", false));
    EXPECT_FALSE(AlertManager::isValidName(u"a:b", true));
    EXPECT_FALSE(AlertManager::isValidName(u"a b", false));
}
