/*
 * Plays whole sessions of the program against a sample server that is slow, drops answers, ends
 * sessions or has another version, and against a device whose store or key fails. A test usually
 * makes the server known, starts the client and waits for a text with shows before it disturbs
 * anything, so that the trouble meets a known screen. The server writes the requests it gets into
 * a list, from which some tests read what was asked and how often. Time passes through
 * harness.step, which lets long waits be tried quickly.
 */
#include "mobile/components/MessageDialog.h"
#include "mobile/data/ServerManager.h"
#include "mobile/util/MobileTool.h"
#include "mobile/util/StoredSettings.h"
#include "mobile/views/View2.h"
#include "platform/control/Progress.h"
#include "platform/store/SecureStore.h"
#include "tests/mobile/Client.h"
#include "tests/support/Places.h"

#include <gmock/gmock.h>
#include <random>

#include <QCoreApplication>
#include <QStringList>

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

// Tests of what goes wrong around the program, and what users do all the same.
class TroubleTest : public testing::Test
{
protected:
    void SetUp() override
    {
        // Set before the server listens, so that the very first request is already written down.
        server.log = [this](const QString& line) { asked << line; };
        ASSERT_TRUE(server.listen());
    }
    // A device that knows a server.
    void know(const QString& address) { ServerManager::getManager()->addServer(u"Work", Text(address)); }
    // Adds a dump of the screen to the failure, because the missing text alone does not tell what
    // was shown instead.
    testing::AssertionResult shows(const QString& text)
    {
        return client.shows(text) ? testing::AssertionSuccess()
                                  : testing::AssertionFailure() << "in\n"
                                                                << qPrintable(client.harness.dump());
    }

    Client client;
    sample::SampleServer server{test::sampleFolder()};
    QStringList asked;
};

}  // namespace

TEST_F(TroubleTest, WhatCannotBeSavedIsSaidOnce)
{
    // A file stands where the folder belongs.
    ASSERT_TRUE(QFile(client.device.folder()).open(QIODevice::WriteOnly));
    const QString told =
        u"Servers and settings cannot be saved on this device now. They last until the program ends."_s;
    know(server.address());
    client.start();
    ASSERT_TRUE(shows(told));
    client.tap(u"OK"_s);
    ASSERT_TRUE(shows(u"My Reports"_s));
    // Another server means another attempt to save. It fails like the first, but the message must
    // not come back.
    ServerManager::getManager()->addServer(u"Home", u"http://127.0.0.1:1/");
    client.harness.settle();
    EXPECT_FALSE(client.harness.find(told));
}

TEST_F(TroubleTest, WhatCannotBeReadIsSaidAtTheStart)
{
    know(server.address());
    // Takes the place of the device's key while it lives and gives it back in its destructor. An
    // empty key stands for one that can't be had at the moment.
    struct LockedKey : platform::SecureKey
    {
        LockedKey() { replace(this); }
        ~LockedKey() override { replace(nullptr); }
        QByteArray get() override { return {}; }
    } locked;
    // The server was stored with the usual key, so the restart meets data that exists but can't be
    // read.
    client.restart();
    EXPECT_TRUE(
        shows(u"The servers and settings on this device cannot be read now. They are not lost: unlock "
              u"the key store of the device and start again."_s));
}

TEST_F(TroubleTest, AServerThatIsAwayIsNamedAndAnotherOneCanBeChosen)
{
    know(u"http://127.0.0.1:1/"_s);
    client.start();
    ASSERT_TRUE(shows(u"Can not communicate with server!\nPlease check the URL and version information."_s));
    client.tap(u"OK"_s);
    client.tap(u"Server Settings"_s);
    // One tap opens the form here, because "Work" became the selected server when it was added.
    client.tap(u"Work"_s);
    client.enter(u"http://127.0.0.1:1/"_s, server.address());
    client.tap(u"OK"_s);
    // The first tap leaves the settings with the corrected server, the second is the one on the
    // login screen.
    client.tap(u"Log In"_s);
    client.tap(u"Log In"_s);
    EXPECT_TRUE(shows(u"Company Overview"_s));
}

TEST_F(TroubleTest, ASessionThatEndsLeadsToTheLogin)
{
    know(server.address());
    client.start();
    ASSERT_TRUE(shows(u"Company Overview"_s));
    // The client does not learn of this by itself. Only the request for the folder below meets the
    // ended session.
    server.endSessions();
    client.tap(u"Tamsin Energy"_s);
    ASSERT_TRUE(shows(u"Your session has ended. Please log in again."_s));
    client.tap(u"OK"_s);
    ASSERT_TRUE(shows(u"Log In"_s));

    // Nobody is at work now: a link must not open anything over the login.
    client.invoke(u"quorvanemobile://viewsheet=/Company+Overview");
    client.harness.settle();
    EXPECT_FALSE(client.harness.find(u"MobileExploreView"_s));
    client.tap(u"Log In"_s);
    EXPECT_TRUE(shows(u"Company Overview"_s));
}

TEST_F(TroubleTest, AServerOfAnotherVersionIsRefused)
{
    // Builds the folder for a server of version 11.0: both files are copied with "12.1" replaced,
    // and the rest of the sample is left out.
    QTemporaryDir folder;
    for (const QString& name : {u"users.txt"_s, u"server.txt"_s}) {
        QFile original(test::sampleFolder() + u'/' + name), copy(folder.filePath(name));
        ASSERT_TRUE(original.open(QIODevice::ReadOnly) && copy.open(QIODevice::WriteOnly));
        copy.write(original.readAll().replace("12.1", "11.0"));
    }
    // The login empties the catalogue.
    QFile texts(folder.filePath(u"texts/English.txt"_s));
    // The order counts, as the file can only be opened once its folder exists.
    ASSERT_TRUE(QDir(folder.path()).mkdir(u"texts"_s) && texts.open(QIODevice::WriteOnly));
    // Gives the refusal a wording that only this catalogue has. "This version" in the message
    // below shows that the texts were fetched again after the login had emptied them.
    texts.write("The current mobile application version = This version");
    // Writes the buffered text to the disk before a server is set up on this folder.
    texts.close();
    sample::SampleServer old(folder.path());
    old.askForLogin(true);
    ASSERT_TRUE(old.listen());

    know(old.address());
    client.start();
    client.enter(u"Name"_s, u"anna"_s);
    client.enter(u"Password"_s, u"harbour"_s);
    client.tap(u"Log In"_s);
    ASSERT_TRUE(
        shows(u"This version: 12.1 is incompatible with the detected Quorvane Server version: 11.0"_s));
    client.tap(u"OK"_s);
    EXPECT_TRUE(shows(u"Create New Server"_s));
    // The login itself went through, so the name has to be forgotten when the version is refused.
    EXPECT_FALSE(MobileTool::getUserName());
}

TEST_F(TroubleTest, AStoreThatCantBeWrittenStopsNobody)
{
    // /dev/null is no folder, so nothing can be created below it, whatever rights the tests run
    // with.
    platform::StoreFile::setFolder(u"/dev/null/nowhere");
    know(server.address());
    client.start();
    EXPECT_TRUE(shows(u"Company Overview"_s));
}

TEST_F(TroubleTest, ASilentServerKeepsNobodyWaiting)
{
    know(server.address());
    client.start();
    ASSERT_TRUE(shows(u"Company Overview"_s));
    // Longer than the steps below taken together, so no answer comes while the waiting is tried.
    server.setDelay(60000);
    client.harness.tap(client.harness.stage().width() - 66, 24);  // refresh
    client.harness.step(10000);
    EXPECT_TRUE(client.harness.find(u"Waiting for the server ..."_s));
    // Closing the message goes on waiting. After another 10000 the question returns, and "Ask
    // Again" sends a new request while the old list stays in view.
    client.tap(u"OK"_s);
    client.harness.step(10000);
    client.tap(u"Ask Again"_s);
    EXPECT_TRUE(client.harness.find(u"Company Overview"_s));

    // Who has left the list is not bothered about it any more.
    ASSERT_TRUE(test::runUntil([&] { return asked.count(u"GetPortalListEvent"_s) == 3; }));
    server.setDelay(0);
    client.harness.tap(client.harness.stage().width() - 27, 24);  // settings
    ASSERT_TRUE(client.waitFor([] { return fl::ContextManager::isStringProcessed(u"About"); }));
    // Twice the time after which the message came before, so a timer left over from the list would
    // show itself here.
    client.harness.step(20000);
    EXPECT_FALSE(client.harness.find<MessageDialog>());
    client.tap(u"OK"_s);

    server.setDelay(60000);
    client.harness.back();
    client.tap(u"Yes"_s);
    client.harness.step(800);
    // The goodbye to the server gets no answer. The program still waits at 800 and has ended at
    // 1000, so a silent server delays the exit only briefly.
    EXPECT_EQ(client.exits.count, 0);
    client.harness.step(200);
    EXPECT_EQ(client.exits.count, 1);
}

TEST_F(TroubleTest, AFolderThatNeverComesCanBeLeft)
{
    know(server.address());
    client.start();
    ASSERT_TRUE(shows(u"Company Overview"_s));
    server.setDelay(60000);
    client.tap(u"Quenby Freight"_s);
    client.harness.settle();
    server.setDelay(0);
    // The folder's list is still awaited. True means that the program handled the button itself
    // and went back.
    EXPECT_TRUE(client.harness.back());
    EXPECT_TRUE(shows(u"Company Overview"_s));
    EXPECT_FALSE(client.harness.find<MessageDialog>());
}

// What was read before stays.
TEST_F(TroubleTest, AListThatIsLostOnTheLineDoesNotLoadForEver)
{
    const QString told = u"The server can't be reached. Check your connection and try again."_s;
    know(server.address());
    client.start();
    ASSERT_TRUE(shows(u"Company Overview"_s));
    // Closes the one message and lets 25000 pass. Neither the spinner nor a second message may be
    // there afterwards, or the list would still be loading or complaining.
    const auto goOnWithoutLine = [&] {
        ASSERT_TRUE(shows(told));
        client.tap(u"OK"_s);
        client.harness.step(25000);
        EXPECT_FALSE(client.harness.find<platform::BusySpinner>());
        EXPECT_FALSE(client.harness.find<MessageDialog>());
    };
    const auto refresh = [&] { client.harness.tap(client.harness.stage().width() - 66, 24); };
    // Far more than one request and its retries use up, so the line stays dead until calmDown is
    // called.
    server.dropNext(1000);
    refresh();
    goOnWithoutLine();
    EXPECT_TRUE(client.harness.find(u"Company Overview"_s));

    client.tap(u"Quenby Freight"_s);
    goOnWithoutLine();
    server.calmDown();
    // The folder opened without its list, and a refresh inside it is enough to fill it once the
    // line is back.
    refresh();
    EXPECT_TRUE(shows(u"Warehouse"_s));
}

// When the texts of a folder never came, the next one asks for them again before it asks for its list.
TEST_F(TroubleTest, AFolderThatWaitsForItsTextsShowsThatAndAnswersBack)
{
    know(server.address());
    client.start();
    client.tap(u"Quenby Freight"_s);
    ASSERT_TRUE(shows(u"Warehouse"_s));
    // Marks the texts as not fetched, so the screen reached by going back has to ask for them
    // again.
    fl::ContextManager::clearStringProcessed();
    server.setDelay(400);
    EXPECT_TRUE(client.harness.back());
    // 300 is less than the delay of 400, so the texts are still on their way when the spinner is
    // looked for and the button is pressed again.
    client.harness.step(300);
    EXPECT_TRUE(client.harness.find<platform::BusySpinner>());
    EXPECT_TRUE(client.harness.back());
    EXPECT_TRUE(shows(u"Company Overview"_s));
    EXPECT_FALSE(client.harness.find<platform::BusySpinner>());
    EXPECT_FALSE(client.harness.find<MessageDialog>());
    EXPECT_THAT(client.harness.traces(), testing::IsEmpty());
}

// A session that a link hands over is used at once, and by all that follows.
TEST_F(TroubleTest, ASessionThatIsHandedOverIsNotAskedForAgain)
{
    know(server.address());
    // The link brings the session ID, so the program can do without the request that would
    // otherwise ask whether a login is needed.
    client.start(u"quorvanemobile://_sessionId_=S1");
    ASSERT_TRUE(shows(u"Company Overview"_s));
    // Whole lines are compared, and the blank at the end belongs to the logged line.
    EXPECT_FALSE(asked.contains(u"checkSecurity "_s));
    EXPECT_EQ(MobileTool::sessionId(), u"S1");
}

TEST_F(TroubleTest, EveryScreenHasTheTextForAnAnswerThatCantBeRead)
{
    know(server.address());
    client.start();
    ASSERT_TRUE(shows(u"Company Overview"_s));
    // The text has to be there beforehand, since a server whose answers can't be read is no source
    // for it.
    EXPECT_EQ(fl::ContextManager::getString(u"viewer.flash.common.getCommandError"),
              u"The answer of the server can't be read.");
}

// Somebody plays with the program while answers are lost and sessions end.
TEST_F(TroubleTest, NothingThatIsTouchedAtAnyMomentDoesHarm)
{
    know(server.address());
    client.start();
    platform::Harness& h = client.harness;
    // The fixed seed makes each run roll the same numbers, so the sequence of moves can be
    // repeated after a failure.
    std::mt19937 dice(5);
    // Gives 0 to sides - 1. The plain remainder yields the same numbers with each standard
    // library, which the library's own distributions do not promise.
    const auto roll = [&](int sides) { return int(dice() % unsigned(sides)); };
    for (int i = 0; i < 500; ++i) {
        // Values in braces are evaluated from left to right, so x is rolled before y and the
        // sequence stays fixed.
        const platform::Point at{double(roll(int(h.stage().width()))), double(roll(int(h.stage().height())))};
        // Six of the 24 results are special moves. The other 18, three quarters, fall to the
        // default and tap twice on one spot.
        switch (roll(24)) {
            case 0:
                h.stage().pressButton(platform::Stage::Button::back);
                break;
            case 1:
                // Width and height change places, as when the device is turned.
                h.stage().resize(h.stage().height(), h.stage().width());
                break;
            case 2:
                h.drag(at, {at.x, at.y + 200}, 2);
                h.release();
                break;
            case 3:
                client.invoke(u"quorvanemobile://viewsheet=/Company+Overview");
                break;
            case 4:
                server.dropNext();
                break;
            case 5:
                server.endSessions();
                break;
            default:
                for (int tap = 0; tap < 2; ++tap) {
                    h.press(at.x, at.y);
                    h.release();
                }
        }
        // Either about one frame or a longer pause, so moves fall both into the middle of
        // animations and after them.
        h.step(roll(2) ? 16 : 200);
        // Lets Qt deliver waiting events, such as network answers, between two moves.
        QCoreApplication::processEvents();
    }
    // A session may end while a chart's pictures are on their way.
    for (const Text& trace : h.traces())
        EXPECT_TRUE(trace.view().startsWith(u"Image loading failed")) << trace.string().toStdString();
    // Whatever was touched, a view must still stand at the end.
    EXPECT_TRUE(h.find<View2>());
}

}  // namespace mobile
