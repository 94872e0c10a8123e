#include "fl/control/Alerts.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/util/MobileAlertManager.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/ServerSettingView.h"
#include "platform/control/button/Button.h"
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
        h.findWhere([&](platform::DisplayObject& object) {
            if (auto* button = dynamic_cast<platform::Button*>(&object))
                labels.append(button->label().string());
            return false;
        });
        return labels;
    }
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
            c.ask(answer());
            h.settle();
            h.tapText(label);
            EXPECT_FALSE(h.find<MessageDialog>());
        }
        EXPECT_EQ(answers, c.answers);
    }
}

TEST_F(AlertsTest, OneDialogShowsTheLatestMessage)
{
    // Who asked learns from the end of the handler that no answer will come.
    const auto asked = std::make_shared<int>();
    Alerts::confirm(u"First", false, [asked, call = answer()](int code) { call(code); });
    h.settle();
    Alerts::alert(u"Second", [this](int) { Alerts::alert(u"Third", answer()); });
    h.settle();
    EXPECT_EQ(asked.use_count(), 1);
    EXPECT_FALSE(h.find(u"First"_s));
    h.tapText(u"OK"_s);
    ASSERT_TRUE(h.find(u"Third"_s));
    EXPECT_TRUE(h.back());
    h.tap(5, 5);
    ASSERT_TRUE(h.find(u"Third"_s));
    h.tapText(u"OK"_s);
    EXPECT_FALSE(h.find<MessageDialog>());
    EXPECT_EQ(answers, std::vector{Answer::OK});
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
    EXPECT_EQ(buttons(), QStringList({u"Retry"_s, u"Server Settings"_s, u"Exit App"_s}));
    h.tapText(u"Retry"_s);
    EXPECT_EQ(retries, 1);

    show();
    h.tapText(u"Server Settings"_s);
    ASSERT_TRUE(dynamic_cast<ServerSettingView*>(navigator->active()));
    EXPECT_EQ(navigator->active()->data()->get(u"backLabel"), Value(u"OK"));
    EXPECT_EQ(navigator->active()->data()->get(u"skipCommunication"), Value(true));

    show();
    h.tapText(u"Exit App"_s);
    h.step(100);
    EXPECT_EQ(exits.count, 0);
    h.tapText(u"Yes"_s);
    EXPECT_EQ(exits.count, 1);
}

TEST_F(AlertsTest, AnswersCanBeReadWhole)
{
    const auto place = [&](const char16_t* label) {
        const platform::DisplayObject& shown = *h.find(QString::fromUtf16(label));
        EXPECT_FALSE(dynamic_cast<const platform::TextField&>(shown).isCut());
        return shown.localToStage({});
    };
    Alerts::alertWithOptions(u"Silent", u"Retry");
    h.settle();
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

    Alerts::alert(Text(QStringLiteral("The server gives many reasons for this. ").repeated(80)));
    h.settle();
    EXPECT_EQ(dialog->width(), 300);
    EXPECT_EQ(dialog->height(), 640);
    h.save(u"alert-long"_s);
    h.rotate();
    EXPECT_EQ(dialog->width(), 300);
    EXPECT_EQ(dialog->height(), 360);
    EXPECT_EQ(dialog->x(), 170);
    h.tapText(u"OK"_s);
    EXPECT_FALSE(h.find<MessageDialog>());
}
