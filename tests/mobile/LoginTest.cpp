#include "fl/AppHost.h"
#include "fl/control/CatalogHandler.h"
#include "mobile/util/LoginHandler.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/SecurityCheck.h"
#include "tests/mobile/Device.h"
#include "tests/support/RecordingServer.h"
#include "tests/support/RunUntil.h"

#include <gtest/gtest.h>

namespace mobile {

using fl::ContextManager;
using fl::XMLWebHandler;
using MobileTool::SecurityResult;

namespace {

class LoginTest : public testing::Test, public fl::AppHost
{
protected:
    void SetUp() override
    {
        fl::AppHost::install(this);
        ContextManager::setUri(Text(server.address()));
    }
    void TearDown() override
    {
        MobileTool::setSessionId({});
        fl::AppHost::install(nullptr);
    }
    Text sessionId() const override { return MobileTool::sessionId(); }
    bool isInvalidateRequest(const Text& address) const override
    {
        return MobileTool::isInvalidateRequest(address);
    }

    static QByteArray map(std::initializer_list<std::pair<const char*, const char*>> items)
    {
        QByteArray text = "<map>";
        for (const auto& [key, value] : items)
            text += QByteArray("<item><key>") + key + "</key><value>" + value + "</value></item>";
        return test::reply(text + "</map>");
    }

    SecurityResult check()
    {
        std::optional<SecurityResult> result;
        MobileTool::checkHasSecurity([&](SecurityResult found, const Text& said) {
            result = found;
            message = said;
        });
        EXPECT_TRUE(test::runUntil([&] { return result.has_value(); }));
        return result.value_or(MobileTool::ERROR);
    }

    int logIn(const Ref<LoginHandler>& login)
    {
        std::optional<int> state;
        login->executeCommunication([&](XMLWebHandler& over) { state = over.getState(); });
        EXPECT_TRUE(test::runUntil([&] { return state.has_value(); }));
        return state.value_or(1);
    }

    Device device;
    platform::Harness harness;
    platform::BrowserRecorder browser;
    test::RecordingServer server;
    Text message;
};

}  // namespace

TEST_F(LoginTest, CheckReadsWhatTheServerAsksFor)
{
    server.prepare({.body = map({{"hasSecurity", "true"}})});
    EXPECT_EQ(check(), MobileTool::SECURITY);
    EXPECT_EQ(server.requests()[0].address, "/app?op=checkSecurity&fromMobile=true&fromMobile=true");
    EXPECT_EQ(ContextManager::get(u"hasSecurity"), Value(true));

    server.prepare({.body = map({{"hasSecurity", "true"}, {"hasSSOPrincipal", "true"}})});
    EXPECT_EQ(check(), MobileTool::NO_SECURITY);

    // A sign-on page of its own keeps the session that was handed over; any other answer ends it.
    MobileTool::setSessionId(u"S1");
    server.prepare({.body = map({{"singleLoginUrl", ""}})});
    EXPECT_EQ(check(), MobileTool::SECURITY);
    EXPECT_EQ(browser.opened, std::vector<Text>{Text(server.address() + QStringLiteral("?op=single_login"))});
    EXPECT_EQ(MobileTool::sessionId(), u"S1");

    // A session that has ended meanwhile is dropped, and the server asked again without it.
    server.prepare({.body = test::reply("session_time_out", false)});
    server.prepare({.body = map({})});
    EXPECT_EQ(check(), MobileTool::NO_SECURITY);
    EXPECT_TRUE(server.requests()[3].address.endsWith("&_sessionid_=S1"));
    EXPECT_FALSE(server.requests()[4].address.contains("_sessionid_"));

    // The answer doesn't concern a session that is handed over meanwhile.
    server.prepare({.body = map({}), .isHeld = true});
    bool isOver = false;
    MobileTool::checkHasSecurity([&](SecurityResult, const Text&) { isOver = true; });
    ASSERT_TRUE(test::runUntil([&] { return server.count() == 6; }));
    MobileTool::setSessionId(u"S2");
    server.release(5);
    ASSERT_TRUE(test::runUntil([&] { return isOver; }));
    EXPECT_EQ(MobileTool::sessionId(), u"S2");
}

TEST_F(LoginTest, ServerThatFailsIsAskedForNoTextsUntilItAnswers)
{
    const Text twoLines = u"Can not communicate with server!\nPlease check the URL and version information.";
    // The server takes the request and stays silent.
    server.prepare({.isHeld = true});
    std::optional<SecurityResult> result;
    MobileTool::checkHasSecurity([&](SecurityResult found, const Text& said) {
        result = found;
        message = said;
    });
    ASSERT_TRUE(test::runUntil([&] { return server.count() == 1; }));
    harness.step(14999);
    EXPECT_FALSE(result);
    harness.step(1);
    EXPECT_EQ(result, MobileTool::ERROR);
    EXPECT_EQ(message, twoLines);

    const auto texts = make<fl::CatalogHandler>();
    texts->put(u"Some text");
    texts->executeCommunication([](XMLWebHandler&) {});
    EXPECT_EQ(server.count(), 1);

    server.prepare({.body = test::reply("<msg>Closed on Sundays</msg>", false)});
    EXPECT_EQ(check(), MobileTool::ERROR);
    EXPECT_EQ(message, u"Closed on Sundays");
    server.prepare({.body = test::reply("")});
    EXPECT_EQ(check(), MobileTool::ERROR);
    EXPECT_EQ(message, u"The server gave an answer that this app doesn't know.");
    EXPECT_FALSE(MobileTool::isInvalidateRequest(Text(server.address())));

    const test::Answer away{.status = 301,
                            .headers = {{"Location", "https://me:secret@bi.example/sales%20/?ticket=1#2"}}};
    server.prepare(away);
    server.prepare({.body = map({})});
    EXPECT_EQ(check(), MobileTool::NO_SECURITY);
    server.otherwise = [&](const auto&) { return away; };
    EXPECT_EQ(check(), MobileTool::ERROR);
    EXPECT_EQ(message, twoLines + u"\nThe server leads to\nhttps://bi.example/sales%20/");
}

TEST_F(LoginTest, NothingThatIsTypedChangesTheRequest)
{
    server.otherwise = [](const auto&) { return test::Answer{.body = map({{"sessionId", "7"}})}; };
    const auto query = [&] { return server.requests().back().address.mid(sizeof("/app?op=mobile") - 1); };

    EXPECT_EQ(logIn(make<LoginHandler>()), XMLWebHandler::TRANSACTION_SUCCESSFUL);
    EXPECT_EQ(query(), "&fromMobile=true");
    logIn(make<LoginHandler>(Text(), u""));
    EXPECT_EQ(query(), "&password=%5Cpwd&fromMobile=true");
    logIn(make<LoginHandler>(u"a&locales_list=x#\u00e4", u"ab", u"de DE"));
    EXPECT_EQ(
        query(),
        "&userid=a%26locales_list%3Dx%23%C3%A4&password=%5Cpwd3c79&locales_list=de%20DE&fromMobile=true");
}

TEST_F(LoginTest, LoginKeepsWhatTheServerSaysAndForgetsTheTexts)
{
    ContextManager::put(u"principal", u"anna");
    ContextManager::putString(u"Yes", u"Ja");
    server.prepare({.body = map({{"sessionId", "7"}, {"serverVersion", "12.1"}})});
    EXPECT_EQ(logIn(make<LoginHandler>(u"bruno", u"lantern")), XMLWebHandler::TRANSACTION_SUCCESSFUL);
    EXPECT_EQ(ContextManager::getSessionId(), u"7");
    EXPECT_EQ(ContextManager::get(u"serverVersion"), Value(u"12.1"));
    EXPECT_EQ(ContextManager::get(u"principal"), Value(u"anna"));
    EXPECT_EQ(ContextManager::getString(u"Yes"), u"Yes");

    // A success without a session counts as a failure.
    server.prepare({.body = test::reply("")});
    EXPECT_EQ(logIn(make<LoginHandler>(u"bruno", u"lantern")), XMLWebHandler::TRANSACTION_FAILED);
    EXPECT_EQ(ContextManager::getSessionId(), u"7");
}

}  // namespace mobile
