/*
 * Drives the server list and the server form with taps and typed text on a simulated phone, then
 * compares ServerManager, the screen and the requests that recording servers received. A test
 * shows a view with phone.show, acts through the harness and reads the outcome from the same
 * fixture. Views opened with skipCommunication set to true are tried without an answer prepared
 * for them. The others need the URI and the prepared answer in place before the view is shown,
 * because showing it is what sends the request.
 */
#include "fl/control/XMLWebHandler.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/data/ServerManager.h"
#include "mobile/views/ServerEditView.h"
#include "mobile/views/ServerSettingView.h"
#include "tests/mobile/Device.h"
#include "tests/mobile/Phone.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

// The fixture starts with two servers, of which "Two" is selected because it was added last.
class ServerScreensTest : public testing::Test
{
protected:
    void SetUp() override
    {
        servers->addServer(u"One", u"http://one/");
        servers->addServer(u"Two", u"http://two/");
        // Adding a server also moves the URI to it. Clearing it here leaves the selection alone,
        // and a test that wants a request to go out sets the URI itself.
        fl::ContextManager::setUri({});
    }
    platform::Harness& h() { return phone.harness; }
    // Taps the sign at the end of the server's row.
    void tapSign(const QString& name)
    {
        // The name must be on the screen, since the label found is used at once. Only the height
        // comes from the label: its middle is turned into stage coordinates, while 330 is a fixed
        // place near the right edge.
        const platform::DisplayObject* label = h().find(name);
        h().tap(330, label->localToStage({0, label->height() / 2}).y);
    }
    // Gives the name of the server in the open form. It is empty when another view is active or
    // the form holds no server, so a false result covers both.
    Text edited()
    {
        const auto* view = dynamic_cast<ServerEditView*>(phone.navigator->active());
        const Ref<Server> server = view ? view->data()->get(u"server").object<Server>() : nullptr;
        return server ? server->name : Text();
    }

    Phone phone;
    Device device;
    // Declared last, so the manager is fetched after the phone and the device exist and let go
    // before they are destroyed.
    Ref<ServerManager> servers = ServerManager::getManager();
};

}  // namespace

TEST_F(ServerScreensTest, TheFirstTapChoosesAndTheNextOneOpens)
{
    phone.show<ServerSettingView>(recordOf({{u"skipCommunication", true}}));
    h().tapText(u"One"_s);
    // "Two" is the selected server, so this tap only moves the choice in the list to "One" and no
    // form opens.
    EXPECT_FALSE(edited());
    h().tapText(u"One"_s);
    EXPECT_EQ(edited(), u"One");
    EXPECT_TRUE(servers->isSelected(u"Two"));  // until it is confirmed

    h().tapText(u"Cancel"_s);
    tapSign(u"One"_s);
    EXPECT_EQ(edited(), u"One");
    h().tapText(u"Delete Server"_s);
    // Deleting in the form has to reach the manager as well as the list that is shown again.
    EXPECT_FALSE(servers->getServer(u"One"));
    EXPECT_FALSE(h().find(u"One"_s));
}

TEST_F(ServerScreensTest, AFirstServerIsAskedFor)
{
    for (const char16_t* name : {u"One", u"Two"})
        servers->removeServer(Text(name));
    phone.show<ServerSettingView>(recordOf({{u"skipCommunication", true}, {u"backLabel", u"Log In"}}));
    h().tapText(u"Log In"_s);
    // With no server left to log in to, the button leads to the form for a new one.
    EXPECT_TRUE(dynamic_cast<ServerEditView*>(phone.navigator->active()));
    EXPECT_EQ(phone.server.count(), 0);
}

TEST_F(ServerScreensTest, ARefusedCertificateIsNamed)
{
    test::RecordingServer untrusted(test::RecordingServer::Security::badCertificate);
    // The new server is selected by being added, so the button below goes to it without a tap in
    // the list.
    servers->addServer(u"Three", Text(untrusted.address()));
    phone.show<ServerSettingView>(recordOf({{u"skipCommunication", true}, {u"backLabel", u"Log In"}}));
    h().tapText(u"Log In"_s);
    // The connection fails some time after the tap, so the screen is settled again and again until
    // a dialog stands there.
    ASSERT_TRUE(test::runUntil([&] {
        h().settle();
        return h().find<MessageDialog>() != nullptr;
    }));
    EXPECT_TRUE(h().dump().contains(u"certificate"_s)) << qPrintable(h().dump());
}

TEST_F(ServerScreensTest, AServerCanBeChosenWhileTheOldOneIsSilent)
{
    // This view does communicate, and the URI sends its request for texts to the phone's own
    // server.
    fl::ContextManager::setUri(Text(phone.server.address()));
    phone.server.prepare(
        {.body =
             test::reply("<map><item><key>Create New Server</key><value>Neuer Server</value></item></map>"),
         .isHeld = true});
    phone.show<ServerSettingView>(recordOf({{u"backLabel", u"Log In"}}));
    ASSERT_TRUE(phone.waitFor(1));
    // The request has arrived but its answer is held back, so this choice falls into the time of
    // waiting.
    h().tapText(u"One"_s);
    phone.server.release(0);
    // The translated entry proves that the late answer was taken in. The choice of "One" has to
    // outlive that change of the list.
    ASSERT_TRUE(test::runUntil([&] {
        h().settle();
        return h().find(u"Neuer Server"_s) != nullptr;
    }));
    h().tapText(u"Log In"_s);
    EXPECT_TRUE(servers->isSelected(u"One"));
}

TEST_F(ServerScreensTest, AnotherServerEndsTheSessionOnTheFormerOne)
{
    test::RecordingServer next;
    next.prepare({.body = test::reply("<map><item><key>hasSecurity</key><value>true</value></item></map>")});
    servers->addServer(u"Next", Text(next.address()));
    // Added last and therefore selected: the phone's server plays the one whose session is to end,
    // and "Next" is only chosen by the tap.
    servers->addServer(u"Former", Text(phone.server.address()));
    phone.show<ServerSettingView>(
        recordOf({{u"skipCommunication", true}, {u"appSetting", true}, {u"backLabel", u"OK"}}));
    h().tapText(u"Next"_s);
    h().tapText(u"OK"_s);
    ASSERT_TRUE(phone.waitFor(1));
    // The logout has to go to the former address, although the URI already names the next server
    // when the test ends.
    EXPECT_TRUE(phone.server.requests()[0].address.contains("op=Logout"));
    EXPECT_EQ(fl::ContextManager::getUri(), Text(next.address()));
}

TEST_F(ServerScreensTest, AWrongAddressIsCorrectedUndisturbed)
{
    fl::ContextManager::setUri(Text(phone.server.address()));
    // Each attempt up to the limit is dropped, so no retry can succeed and the failure becomes
    // final.
    for (int i = 0; i < fl::XMLWebHandler::RETRY_LIMIT; ++i)
        phone.server.prepare({.drop = test::Answer::Drop::read});
    const auto& view = phone.show<ServerEditView>();
    // A state other than 0 shows that the request is over. Looking for a dialog earlier would
    // prove nothing.
    ASSERT_TRUE(test::runUntil([&] { return view.handlerState() != 0; }));
    h().settle();
    EXPECT_FALSE(h().find<MessageDialog>());
}

TEST_F(ServerScreensTest, TextsThatComeLateTakeNothingAwayThatWasTyped)
{
    fl::ContextManager::setUri(Text(phone.server.address()));
    phone.server.prepare(
        {.body = test::reply("<map><item><key>Name</key><value>Bezeichnung</value></item></map>"),
         .isHeld = true});
    phone.show<ServerEditView>();
    ASSERT_TRUE(phone.waitFor(1));
    // "Default" is the name the form begins with. Selecting it whole makes the typed "Home"
    // replace it instead of being added to it.
    h().tapText(u"Default"_s);
    h().key('A', {.ctrl = true});
    h().type(u"Home"_s);
    phone.server.release(0);
    ASSERT_TRUE(test::runUntil([&] {
        h().settle();
        return h().find(u"Bezeichnung"_s) != nullptr;
    }));
    // The label has changed to the late text, but the field keeps what was typed while the answer
    // was held.
    EXPECT_TRUE(h().find(u"Home"_s));
}

TEST_F(ServerScreensTest, AnAddressIsOneOfTheWeb)
{
    const std::tuple<const char16_t*, Text> cases[] = {{u"ftp://x", {}},
                                                       {u" http://x ", u"http://x"},
                                                       {u"", {}},
                                                       {u"http://", {}},
                                                       {u"HTTPS://x", u"HTTPS://x"},
                                                       {u"http://httpd", u"http://httpd"},
                                                       // Pasted behind what stands there at first.
                                                       {u"http://https://x", u"https://x"}};
    for (const auto& [address, taken] : cases) {
        auto& view = phone.show<ServerEditView>(recordOf({{u"skipCommunication", true}}));
        h().tapText(u"http://"_s);
        h().key('A', {.ctrl = true});
        h().key(platform::key::del);
        h().type(QString::fromUtf16(address));
        h().tapText(u"OK"_s);
        const Ref<Server> made = servers->getServer(u"Default");
        EXPECT_EQ(made ? made->url : Text(), taken) << QString::fromUtf16(address).toStdString();
        // An accepted address closes the form, a refused one keeps it open for correction.
        EXPECT_EQ(phone.navigator->active() == &view, !taken);
        // No server has sent a text for that.
        EXPECT_EQ(bool(h().find(u"Enter a whole address, such as http://example.com/."_s)), !taken);
        if (!taken)
            h().tapText(u"OK"_s);  // of the message
        // The next round uses the name "Default" again, which would be refused as a duplicate if
        // this server stayed.
        servers->removeServer(u"Default");
    }
}

}  // namespace mobile
