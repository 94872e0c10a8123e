#include "platform/text/TextField.h"
#include "tests/mobile/Client.h"
#include "tests/support/Places.h"

#include <QDateTime>
#include <QStringList>

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

struct Screen
{
    const char* name;
    double width;
    double height;
    int density;
};

// All screens but the first are there to be looked at.
std::vector<Screen> screens()
{
    if (!qEnvironmentVariableIsSet("PICTURES"))
        return {{"phone", 360, 640, 160}};
    return {{"phone", 360, 640, 160},          {"phone-turned", 640, 360, 160}, {"dense", 1080, 1920, 480},
            {"dense-turned", 1920, 1080, 480}, {"desktop", 1024, 768, 160},     {"tablet", 1536, 2048, 320},
            {"tablet-turned", 2048, 1536, 320}};
}

class RoadTest : public testing::TestWithParam<Screen>
{
protected:
    RoadTest() : client(GetParam().width, GetParam().height, GetParam().density), server(test::sampleFolder())
    {
        server.askForLogin(true);
        server.log = [this](const QString& line) { asked << line; };
        EXPECT_TRUE(server.listen());
    }

    // Saves a picture of each step, to be looked at.
    void save(const char* step)
    {
        client.harness.save(QString::fromLatin1(GetParam().name) + u'-' +
                            QString::number(++steps_).rightJustified(2, u'0') + u'-' +
                            QString::fromLatin1(step));
    }
    testing::AssertionResult shows(const QString& text)
    {
        return client.shows(text) ? testing::AssertionSuccess()
                                  : testing::AssertionFailure() << "in\n"
                                                                << qPrintable(client.harness.dump());
    }
    // The field is found by its mask, as its text never shows.
    void enterPassword(const QString& password)
    {
        const auto* field = client.harness.findWhere([](platform::DisplayObject& object) {
            const auto* field = dynamic_cast<const platform::TextField*>(&object);
            return field && field->isMasked();
        });
        ASSERT_TRUE(field);
        client.harness.tap(*field);
        client.replaceText(password);
    }
    void logIn(const QString& name, const QString& password)
    {
        client.enter(u"Name"_s, name);
        enterPassword(password);
        client.tap(u"Log In"_s);
    }
    // The button stands at the right end of the bar.
    void tapSettings()
    {
        const double scale = GetParam().density / 160.0;
        client.harness.tap(GetParam().width - 27 * scale, 24 * scale);
    }
    void pullDown()
    {
        const double scale = GetParam().density / 160.0;
        const platform::Point from{GetParam().width / 2, 100 * scale};
        client.harness.drag(from, {from.x, from.y + 170 * scale});
        client.harness.step(300);
        save("pulled");
        client.harness.release();
        client.harness.step(300);
    }

    Client client;
    sample::SampleServer server;
    QStringList asked;

private:
    int steps_ = 0;
};

}  // namespace

TEST_P(RoadTest, FromTheFirstTapToTheDashboardsAndBackAgain)
{
    // A first start knows no server, and asks none.
    client.start();
    client.tap(u"Create New Server"_s);
    EXPECT_TRUE(asked.isEmpty());
    save("new-server");
    client.enter(u"http://"_s, server.address());
    save("typing");
    client.tap(u"OK"_s);
    // The new server is the chosen one now, so a tap opens it.
    client.tap(u"Default"_s);
    client.enter(u"Default"_s, u"Work"_s);
    client.tap(u"OK"_s);
    ASSERT_TRUE(shows(u"Work"_s));
    save("servers");

    // This one lies where the last one was.
    client.harness.step(500);
    client.tap(u"OK"_s);
    // The login screen has asked for its languages.
    ASSERT_TRUE(client.waitFor([&] { return asked.contains(u"mobile refreshCatalog"_s); }));
    save("login");
    client.tap(u"Language"_s);
    save("languages");
    client.tap(u"English"_s);
    logIn(u"anna"_s, u"lantern"_s);
    ASSERT_TRUE(shows(u"The name or the password is wrong."_s));
    save("wrong");
    client.tap(u"OK"_s);
    enterPassword(u"harbour"_s);
    asked.clear();
    client.tap(u"Log In"_s);
    ASSERT_TRUE(shows(u"Company Overview"_s));
    save("portal");
    for (const char16_t* event : {u"LoadFaceIDsEvent", u"RefreshEmailEvent", u"GetBuildInCalcsEvent"})
        EXPECT_TRUE(asked.contains(QStringView(event)));

    // Neither the login nor the list of servers lies below the portal.
    EXPECT_TRUE(client.waitFor([] { return fl::ContextManager::hasString(u"mobile.exit.confirm"); }));
    EXPECT_TRUE(client.harness.back());
    ASSERT_TRUE(shows(u"Leave the app?"_s));
    client.tap(u"No"_s);

    // The way leads down into a folder, up with the arrow, and down again.
    client.tap(u"Orrin Vale Foods"_s);
    client.harness.step(500);
    client.tap(u"Sales"_s);
    ASSERT_TRUE(shows(u"Store Ranking"_s));
    EXPECT_TRUE(client.harness.back());
    client.harness.step(500);
    client.tap(u"Sales"_s);
    ASSERT_TRUE(shows(u"Store Ranking"_s));
    save("folder");
    // A finger that rests on a description that is cut reads all of it.
    const platform::DisplayObject& cut = *client.harness.find(u"Store Ranking"_s);
    const platform::Point finger = cut.localToStage({20, 20});
    client.harness.press(finger.x, finger.y);
    client.harness.settle();
    save("whole-description");
    client.harness.cancel();
    asked.clear();
    pullDown();
    EXPECT_TRUE(client.waitFor([&] { return asked == QStringList{u"GetPortalListEvent"_s}; }));
    client.tap(u"Store Ranking"_s);
    ASSERT_TRUE(shows(u"More"_s));
    client.tap(u"Back"_s);
    ASSERT_TRUE(shows(u"Sales Explorer"_s));

    tapSettings();
    ASSERT_TRUE(shows(u"Log Out"_s));
    save("settings");
    client.tap(u"About"_s);
    ASSERT_TRUE(shows(u"12.1"_s));
    const auto now = QDateTime::fromMSecsSinceEpoch(qint64(platform::Clock::wall()));
    EXPECT_TRUE(shows(now.toString(u"yyyy"_s)));
    save("about");
    client.tap(u"Back"_s);
    client.tap(u"Log Out"_s);
    ASSERT_TRUE(shows(u"anna"_s));
    save("logged-out");

    // The next start remembers who it was, where, and in which language.
    client.restart();
    ASSERT_TRUE(shows(u"anna"_s));
    EXPECT_TRUE(shows(u"English"_s));
    client.tap(u"Log In"_s);
    ASSERT_TRUE(shows(u"Company Overview"_s));

    // A link for somebody else is followed when the user agrees.
    const Text link = u"quorvanemobile://userid=bruno&password=lantern&viewsheet=/Company+Overview";
    const Text question = u"A link wants to log in anew. Leave your present session?";
    EXPECT_TRUE(client.waitFor([&] { return fl::ContextManager::isStringProcessed(question); }));
    client.invoke(link);
    ASSERT_TRUE(shows(u"Yes"_s));
    save("link");
    client.tap(u"No"_s);
    EXPECT_EQ(fl::ContextManager::get(u"principal"), Value(u"anna"));
    client.invoke(link);
    client.tap(u"Yes"_s);
    ASSERT_TRUE(shows(u"Profit"_s));
    EXPECT_EQ(fl::ContextManager::get(u"principal"), Value(u"bruno"));

    client.restart(link);
    ASSERT_TRUE(shows(u"Profit"_s));
    EXPECT_EQ(fl::ContextManager::get(u"principal"), Value(u"bruno"));
    client.tap(u"Back"_s);
    ASSERT_TRUE(shows(u"Tamsin Energy"_s));

    EXPECT_TRUE(client.waitFor([] { return fl::ContextManager::hasString(u"mobile.exit.confirm"); }));
    EXPECT_TRUE(client.harness.back());
    ASSERT_TRUE(shows(u"Leave the app?"_s));
    save("leave");
    asked.clear();
    client.tap(u"Yes"_s);
    EXPECT_TRUE(test::runUntil([&] { return client.exits.count == 1; }));
    EXPECT_TRUE(asked.contains(u"Logout "_s));
}

INSTANTIATE_TEST_SUITE_P(Screens, RoadTest, testing::ValuesIn(screens()), [](const auto& info) {
    return QString::fromLatin1(info.param.name).remove(u'-').toStdString();
});

}  // namespace mobile
