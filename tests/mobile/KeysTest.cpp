#include "mobile/components/StyleLabel.h"
#include "mobile/data/ServerManager.h"
#include "platform/control/FocusRing.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Keyboard.h"
#include "tests/mobile/Client.h"
#include "tests/support/Places.h"

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

namespace key = platform::key;
using platform::FocusManager;

// The device is a tablet with a keyboard, and nobody touches it.
class KeysTest : public testing::Test
{
protected:
    KeysTest() : server(test::sampleFolder())
    {
        server.askForLogin(true);
        server.log = [this](const QString& line) { asked << line; };
        EXPECT_TRUE(server.listen());
    }

    // Presses Tab until the focus is on the control that shows the text or has the name. Each stop on the way
    // must show itself.
    testing::AssertionResult leadTo(const QString& what)
    {
        if (!client.shows(what))
            return testing::AssertionFailure() << "nothing shows " << qPrintable(what) << "\n"
                                               << qPrintable(client.harness.dump());
        QString stops;
        for (int i = 0; i < 40; ++i) {
            const platform::DisplayObject* target = client.harness.find(what);
            const platform::Component* focused = FocusManager::focused();
            // A row names what it holds.
            const auto* row = platform::findAncestor<StyleLabel>(FocusManager::focused());
            if (focused && target && target->isInside(row ? row : focused))
                return testing::AssertionSuccess();
            client.harness.key(key::tab);
            client.harness.settle();
            focused = FocusManager::focused();
            if (!focused || !isSeen(*focused))
                return testing::AssertionFailure() << "unseen after " << qPrintable(stops) << "\n"
                                                   << qPrintable(client.harness.dump());
            stops += focused->name().string() + u' ';
        }
        return testing::AssertionFailure() << "no way to " << qPrintable(what) << ": " << qPrintable(stops);
    }
    void enter(const QString& what)
    {
        ASSERT_TRUE(leadTo(what));
        client.harness.save(u"keys-%1-%2"_s.arg(++steps_, 2, 10, QChar(u'0')).arg(what));
        client.harness.key(key::enter);
    }

    Client client;
    sample::SampleServer server;
    QStringList asked;

private:
    // Whether the focused control has a caret or a ring, and lies on the screen, at least in part.
    bool isSeen(const platform::Component& focused)
    {
        const auto isRing = [](const Ref<platform::DisplayObject>& child) {
            return isExactly<platform::FocusRing>(*child);
        };
        const platform::Point middle = focused.localToStage({focused.width() / 2, focused.height() / 2});
        return (dynamic_cast<const platform::TextReceiver*>(&focused) ||
                std::ranges::any_of(focused.children(), isRing)) &&
               platform::Rect{0, 0, 360, 640}.contains(middle);
    }

    int steps_ = 0;
};

}  // namespace

TEST_F(KeysTest, FromTheFirstStartIntoAFolderWithoutAFinger)
{
    client.start();
    ASSERT_TRUE(leadTo(u"Create New Server"_s));
    client.harness.key(key::end);
    client.harness.key(key::enter);
    ASSERT_TRUE(leadTo(u"http://"_s));
    client.replaceText(server.address());
    enter(u"OK"_s);
    ASSERT_TRUE(client.shows(u"Default"_s));
    enter(u"OK"_s);

    // A refused login leads to its alert, and back to the button.
    ASSERT_TRUE(client.waitFor([&] { return asked.contains(u"mobile refreshCatalog"_s); }));
    ASSERT_TRUE(leadTo(u"Name"_s));
    client.harness.type(u"anna"_s);
    client.harness.key(key::tab);
    client.harness.type(u"wrong"_s);
    enter(u"Log In"_s);
    ASSERT_TRUE(client.shows(u"The name or the password is wrong."_s));
    client.harness.save(u"keys-alert"_s);
    client.harness.step(500);  // it is read
    client.harness.key(key::enter);
    EXPECT_FALSE(client.harness.find(u"The name or the password is wrong."_s));
    EXPECT_TRUE(leadTo(u"Log In"_s));

    // Escape leaves the list as it is.
    enter(u"Language"_s);
    client.harness.step(300);
    client.harness.save(u"keys-languages"_s);
    ASSERT_TRUE(client.shows(u"English"_s));
    client.harness.key(key::escape);
    EXPECT_FALSE(client.harness.find(u"English"_s));
    client.harness.key(key::enter);
    client.harness.key(key::end);
    client.harness.key(key::enter);
    EXPECT_TRUE(client.shows(u"English"_s));
    client.harness.save(u"keys-english"_s);

    client.harness.key(key::tab, {.shift = true});
    client.replaceText(u"harbour"_s);
    enter(u"Log In"_s);
    ASSERT_TRUE(leadTo(u"Company Overview"_s));
    client.harness.key(key::home);
    client.harness.key(key::down);
    client.harness.save(u"keys-list"_s);
    client.harness.key(key::space);
    EXPECT_TRUE(client.shows(u"Sales"_s));
}

TEST_F(KeysTest, ThroughADashboardToItsFormsAndBack)
{
    server.askForLogin(false);
    ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
    client.start(u"quorvanemobile://viewsheet=/Company+Overview");
    enter(u"More"_s);
    enter(u"Email"_s);
    ASSERT_TRUE(leadTo(u"Subject"_s));
    client.replaceText(u"Sales"_s);
    enter(u"Content"_s);
    enter(u"Cancel"_s);
    enter(u"Schedule"_s);
    client.shows(u"Cancel"_s);
    enter(u"Cancel"_s);
    enter(u"Bookmark"_s);
    client.harness.step(300);
    client.harness.save(u"keys-bookmarks"_s);
    client.harness.key(key::escape);
    enter(u"Back"_s);
}

}  // namespace mobile
