#include "mobile/components/LastingSpinner.h"
#include "mobile/components/StyleLabel.h"
#include "mobile/data/ServerManager.h"
#include "mobile/util/MobileConstants.h"
#include "mobile/util/StoredSettings.h"
#include "mobile/views/LoginView.h"
#include "platform/display/Keyboard.h"
#include "tests/mobile/Device.h"
#include "tests/mobile/Phone.h"

#include <gtest/gtest.h>

#include <QVariant>

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

class LoginViewTest : public testing::Test
{
protected:
    void SetUp() override
    {
        servers->addServer(u"Work", Text(phone.server.address()));
        phone.server.otherwise = [](const test::ReceivedRequest& request) {
            return test::Answer{.body = test::reply("<map><item><key>locales.list</key><value>Deutsch</value>"
                                                    "</item><item><key>locales.list.values</key><value>de"
                                                    "</value></item></map>"),
                                .isHeld = request.address.contains("checkSecurity") ||
                                          request.address.contains("&password=")};
        };
    }
    long timesAsked(const char* part) const
    {
        const auto& requests = phone.server.requests();
        return std::count_if(requests.begin(), requests.end(),
                             [=](const auto& request) { return request.address.contains(part); });
    }

    Phone phone;
    Device device;
    Ref<ServerManager> servers = ServerManager::getManager();
};

}  // namespace

TEST_F(LoginViewTest, TheLanguageIsRememberedForWhoTypesBeforeTheTextsCome)
{
    MobileTool::storeObjectValue(MobileConstants::LOCALE,
                                 recordOf({{u"label", u"Deutsch"}, {u"value", u"de"}}));
    phone.server.prepare({.body = test::reply("<map/>"), .isHeld = true});
    phone.show<LoginView>();
    ASSERT_TRUE(phone.waitFor(1));
    phone.harness.tapText(u"Name"_s);
    phone.harness.type(u"anna"_s);
    phone.server.release(0);
    ASSERT_TRUE(phone.waitFor(3));
    EXPECT_TRUE(timesAsked("&refresh_locale=de&"));
    EXPECT_TRUE(phone.harness.find(u"anna"_s));
}

TEST_F(LoginViewTest, ASoftKeyboardNeitherCorrectsANameNorBeginsItWithACapital)
{
    phone.show<LoginView>();
    phone.harness.tapText(u"Name"_s);
    ASSERT_TRUE(platform::Keyboard::receiver());
    const int hints = platform::Keyboard::receiver()->inputAnswer(Qt::ImHints).toInt();
    EXPECT_TRUE(hints & Qt::ImhNoPredictiveText);
    EXPECT_TRUE(hints & Qt::ImhNoAutoUppercase);
}

TEST_F(LoginViewTest, WithoutLanguagesThePasswordEndsTheBlock)
{
    phone.server.otherwise = [](const auto&) { return test::Answer{.body = test::reply("<map/>")}; };
    phone.show<LoginView>();
    ASSERT_TRUE(test::runUntil([&] {
        phone.harness.settle();
        return phone.harness.find(u"Language"_s) == nullptr;
    }));
    const auto* password = dynamic_cast<StyleLabel*>(phone.harness.findWhere([](auto& object) {
        const auto* row = dynamic_cast<const StyleLabel*>(&object);
        return row && row->displayAsPassword();
    }));
    ASSERT_TRUE(password);
    EXPECT_EQ(password->style(u"bottomRadius"), Value(6));
    EXPECT_FALSE(password->isUnderlined());
    phone.harness.save(u"login-without-languages"_s);
}

TEST_F(LoginViewTest, TheBusySignStaysUntilTheLoginIsAnsweredAndASecondTapSendsNothing)
{
    phone.show<LoginView>();
    ASSERT_TRUE(phone.waitFor(3));
    for (const char* step : {"checkSecurity", "&password="}) {
        phone.harness.tapText(u"Log In"_s);
        ASSERT_TRUE(test::runUntil([&] { return timesAsked(step); })) << step;
        phone.harness.step(2000);
        EXPECT_TRUE(phone.harness.find<LastingSpinner>());
        phone.server.release(phone.server.count() - 1);
    }
    ASSERT_TRUE(test::runUntil([&] {
        phone.harness.step(100);
        return !phone.harness.find<LastingSpinner>();
    }));
    EXPECT_EQ(timesAsked("checkSecurity"), 1);
    EXPECT_EQ(timesAsked("&password="), 1);
}

}  // namespace mobile
