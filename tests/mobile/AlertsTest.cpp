/*
 * Tests the alerts of MobileAlertManager on a harness the size of a phone, through what a user
 * sees and taps. The tests raise alerts, let the harness settle, tap buttons by their text and
 * then compare the answers that came back. They cover which buttons a question has, the order of
 * waiting messages, the focus of a field below, the way out when a server is silent, and the size
 * of the dialog. The fixture gives each test a new harness and an empty list of answers.
 */
#include "fl/control/Alerts.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/util/MobileAlertManager.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/ServerSettingView.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/TextInput.h"
#include "platform/navigation/Navigator.h"
#include "platform/text/TextField.h"
#include "tests/mobile/Device.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;
using namespace mobile;
using fl::Answer;
using Alerts = MobileAlertManager;

namespace {

class AlertsTest : public testing::Test
{
protected:
    // The labels of the buttons that show, from left to right.
    QStringList buttons()
    {
        QStringList labels;
        // Uses the search as a walk: the callback never reports a match, so the search does not
        // stop at the first button.
        h.findWhere([&](platform::DisplayObject& object) {
            if (auto* button = dynamic_cast<platform::Button*>(&object))
                labels.append(button->label().string());
            return false;
        });
        return labels;
    }
    // Makes a callback that appends its code to answers, so the list keeps the order in which the
    // alerts were answered.
    Callback<int> answer()
    {
        return [this](int code) { answers.push_back(code); };
    }

    platform::Harness h{360, 640};
    std::vector<int> answers;
};

}  // namespace

TEST_F(AlertsTest, EachQuestionHasItsAnswers)
{
    const struct
    {
        std::function<void(const Callback<int>&)> ask;
        const char* buttons;
        // Holds what reaches the callback, which can be fewer than the buttons: Cancel closes the
        // dialog without an answer.
        std::vector<int> answers;
    } cases[] = {
        {[](auto& call) { Alerts::alert(u"?", call); }, "OK", {Answer::OK}},
        {[](auto& call) { Alerts::confirm(u"?", false, call); }, "No Yes", {Answer::NO, Answer::YES}},
        {[](auto& call) { Alerts::confirm(u"?", true, call, 6); },
         "Cancel No Yes",
         {Answer::NO, Answer::YES}},
        {[](auto& call) { Alerts::confirm(u"?", false, call, 8); },
         "Cancel Refresh Override",
         {Answer::REFRESH, Answer::OVERRIDE}},
    };
    for (const auto& c : cases) {
        answers.clear();
        c.ask(answer());
        h.settle();
        const QStringList labels = buttons();
        EXPECT_EQ(labels.join(u' ').toStdString(), c.buttons);
        for (const QString& label : labels) {
            h.tapText(label);
            EXPECT_FALSE(h.find<MessageDialog>());
            // A tap closes the dialog, so the question is asked again for the next button, but not
            // after the last. For "Cancel No Yes" it is asked three times in all and gives NO and
            // YES.
            if (label != labels.last())
                c.ask(answer());
            h.settle();
        }
        EXPECT_EQ(answers, c.answers);
    }
}

TEST_F(AlertsTest, EachMessageWaitsUntilTheOneBeforeItWasRead)
{
    Alerts::confirm(u"First", false, answer());
    // Third is raised only when Second is answered. By then Lost is already waiting, so Third
    // comes after it.
    Alerts::alert(u"Second", [this](int) { Alerts::alert(u"Third", answer()); });
    for (int i = 0; i < 3; ++i)
        Alerts::alert(u"Lost");
    h.settle();
    EXPECT_FALSE(h.find(u"Second"_s));
    // A point just inside the button. It is pressed by hand as soon as the dialog shows, and such
    // an early tap must not count.
    const platform::Point yes = h.find(u"Yes"_s)->localToStage({5, 5});
    h.press(yes.x, yes.y);
    h.release();
    EXPECT_TRUE(h.find(u"First"_s)) << "a tap that was meant for what lay there before";
    h.tapText(u"Yes"_s);
    ASSERT_TRUE(h.find(u"Second"_s));
    // Neither the back key nor a tap beside the dialog may close Second. If one did, the next OK
    // would answer Lost, and the search for it below would fail.
    EXPECT_TRUE(h.back());
    h.tap(5, 5);
    h.tapText(u"OK"_s);
    ASSERT_TRUE(h.find(u"Lost"_s));
    h.tapText(u"OK"_s);
    ASSERT_TRUE(h.find(u"Third"_s)) << "what is the same is told once";
    h.tapText(u"OK"_s);
    EXPECT_FALSE(h.find<MessageDialog>());
    // Only First and Third were given a callback that records.
    EXPECT_EQ(answers, (std::vector{Answer::YES, Answer::OK}));
}

// What was being typed goes on when the message was read.
TEST_F(AlertsTest, AMessageOnlyBorrowsTheFocus)
{
    const Ref<platform::TextInput> field = make<platform::TextInput>();
    field->setWidth(200);
    h.show(field);
    int losses = 0;
    field->listen(platform::on::focusOut, platform::Handler(field.get(), u"lost", [&] { ++losses; }));
    h.tap(*field);
    h.type(u"ab"_s);
    Alerts::alert(u"Saved.");
    h.settle();
    // Typed while the message is up, so it must not reach the field. The c after the message does,
    // without another tap on the field, which gives "abc".
    h.type(u"x"_s);
    h.tapText(u"OK"_s);
    h.type(u"c"_s);
    EXPECT_EQ(field->text(), u"abc");
    EXPECT_EQ(losses, 0);

    Alerts::alert(u"Gone.");
    // The field goes away while the message still holds its focus. It can no longer get it back,
    // so the loss is reported now, and once.
    h.application().removeChild(field.get());
    EXPECT_EQ(losses, 1);
}

TEST_F(AlertsTest, WhatAFieldSaysWhenItGetsNoFocusBackComesLast)
{
    const Ref<platform::TextInput> field = make<platform::TextInput>();
    field->setWidth(200);
    h.show(field);
    h.tap(*field);
    // The field raises an alert of its own when it loses the focus, as a check of its input might
    // do.
    field->listen(platform::on::focusOut,
                  platform::Handler(field.get(), u"lost", [] { Alerts::alert(u"Refused."); }));
    for (const Text& text : {Text(u"First"), Text(u"Second")})
        Alerts::alert(text);
    // A hidden field cannot take the focus back, so its listener runs and raises Refused. That has
    // to queue behind Second, which was already waiting.
    field->setVisible(false);
    for (const QString& text : {u"First"_s, u"Second"_s, u"Refused."_s}) {
        h.settle();
        ASSERT_TRUE(h.find(text)) << qPrintable(text);
        h.tapText(u"OK"_s);
    }
    EXPECT_FALSE(h.find<MessageDialog>());
}

TEST_F(AlertsTest, ThereIsAWayOutWhenTheServerIsSilent)
{
    platform::ExitRecorder exits;
    const Device device;
    const Ref<platform::Navigator> navigator = make<platform::Navigator>();
    h.show(navigator);
    MobileTool::setApp(navigator, navigator);
    int retries = 0;
    const auto show = [&] { Alerts::alertWithOptions(u"Silent", u"Retry", [&] { ++retries; }); };
    show();
    h.tapText(u"Exit App"_s);
    h.step(100);
    h.tapText(u"No"_s);
    h.step(100);
    // Answering No to the question about leaving brings back the first alert with all its choices,
    // and not an empty screen.
    EXPECT_EQ(buttons(), QStringList({u"Retry"_s, u"Server Settings"_s, u"Exit App"_s}));
    h.tapText(u"Retry"_s);
    EXPECT_EQ(retries, 1);

    show();
    h.tapText(u"Server Settings"_s);
    ASSERT_TRUE(dynamic_cast<ServerSettingView*>(navigator->active()));
    // The settings open with data that fits this way in: a label for going back, and a flag to
    // skip communication.
    EXPECT_EQ(navigator->active()->data()->get(u"backLabel"), Value(u"OK"));
    EXPECT_EQ(navigator->active()->data()->get(u"skipCommunication"), Value(true));

    show();
    h.tapText(u"Exit App"_s);
    h.step(100);
    // Exit App only asks. The count goes up after Yes.
    EXPECT_EQ(exits.count, 0);
    h.tapText(u"Yes"_s);
    EXPECT_EQ(exits.count, 1);
}

TEST_F(AlertsTest, AnswersCanBeReadWhole)
{
    // Gives the position of a label on the stage and checks on the way that its text is not cut.
    // The label must be showing, since the result of the search is used unchecked.
    const auto place = [&](const char16_t* label) {
        const platform::DisplayObject& shown = *h.find(QString::fromUtf16(label));
        EXPECT_FALSE(dynamic_cast<const platform::TextField&>(shown).isCut());
        return shown.localToStage({});
    };
    Alerts::alertWithOptions(u"Silent", u"Retry");
    h.settle();
    // Short labels share a line, so their heights on the stage are equal. With the long label
    // below, the buttons stand under each other and the first one is higher up.
    EXPECT_EQ(place(u"Retry").y, place(u"Server Settings").y);
    Alerts::alertWithOptions(u"Silent", u"Connect to the server again");
    h.settle();
    EXPECT_LT(place(u"Connect to the server again").y, place(u"Server Settings").y);
}

TEST_F(AlertsTest, AMessageFitsTheScreen)
{
    Alerts::alert(u"Saved.");
    h.settle();
    const auto* dialog = h.find<MessageDialog>();
    EXPECT_EQ(dialog->width(), 270);
    h.save(u"alert-short"_s);

    h.tapText(u"OK"_s);
    Alerts::alert(Text(QStringLiteral("The server gives many reasons for this. ").repeated(80)));
    h.settle();
    dialog = h.find<MessageDialog>();
    EXPECT_EQ(dialog->width(), 300);
    // The long text takes the whole height of the screen and no more.
    EXPECT_EQ(dialog->height(), 640);
    h.save(u"alert-long"_s);
    h.rotate();
    // The same dialog is measured again after the turn, so it has to adapt while it is open. The
    // screen is now 640 by 360, and a width of 300 in the middle starts at (640 - 300) / 2 = 170.
    EXPECT_EQ(dialog->width(), 300);
    EXPECT_EQ(dialog->height(), 360);
    EXPECT_EQ(dialog->x(), 170);
    // The button must still be within reach when the text is too long for the screen.
    h.tapText(u"OK"_s);
    EXPECT_FALSE(h.find<MessageDialog>());
}
