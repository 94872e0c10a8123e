/*
 * Takes the client through a complete session with a sample server: fetching texts, logging in,
 * loading faces, opening a dashboard, answering its question and losing the session. The server
 * works from files that the test writes into a temporary folder. The steps build on each other:
 * the address must be set before the first request, and the session ID from the login before the
 * first event. Two small classes stand in for the event and the command that load the faces.
 */
#include "fl/control/AssetCommand.h"
#include "fl/control/CatalogHandler.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/ws/SheetMessages.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/data/AssetEntry.h"
#include "fl/data/DataClasses.h"
#include "fl/util/Elements.h"
#include "fl/util/ItemMap.h"
#include "sample/kit/SampleServer.h"
#include "tests/fl/ClientDouble.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

using namespace fl;
using test::runUntil;

namespace {

class FacesEvent : public AssetEvent, public BinaryEvent
{
    CLASS_NAME(FacesEvent, AssetEvent, "quorvane.test.FacesEvent",
               "quorvane.analytic.composition.event.LoadFaceIDsEvent")
};

class FacesCommand : public AssetCommand
{
    CLASS_NAME(FacesCommand, AssetCommand, "quorvane.test.FacesCommand",
               "quorvane.analytic.composition.command.LoadFaceIDsCommand")
public:
    // Stores the value of the key 300, which faces.txt sets to Serif, where the test can look it
    // up after the exchange.
    void execute(AnalyzerContext&) override { ContextManager::put(u"faces", getObject(u"300")); }
};

}  // namespace

// The client against a server that shares no code with it.
TEST(SampleSessionTest, FromTheFirstTextToTheEndOfTheSession)
{
    // Replies name the classes of what they contain, so these have to be registered before the
    // first one is read.
    registerSheetMessages();
    registerDataClasses();
    Class2::addClass<OpenViewsheetEvent>();
    Class2::addClass<FacesCommand>();
    const QTemporaryDir folder;
    const auto write = [&](const QString& name, const QByteArray& content) {
        const QString path = folder.filePath(name);
        // Creates the folders on the way, as a file can't be opened in one that doesn't exist.
        QDir().mkpath(path.section(u'/', 0, -2));
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(content);
    };
    write(QStringLiteral("dashboards/Überblick/dashboard.txt"), "question = Really?\n");
    write(QStringLiteral("texts/English.txt"), "_LogIn = Log In\n");
    write(QStringLiteral("faces.txt"), "300 = Serif\n");
    sample::SampleServer server(folder.path());
    ASSERT_TRUE(server.listen());
    ClientDouble client;
    ContextManager::setUri(Text(server.address()));

    bool isOver = false;
    // Notes success only. A request that ends in another state leaves isOver false, and the wait
    // for it fails.
    const auto over = [&](XMLWebHandler& request) { isOver = request.getState() == 0; };
    const auto texts = make<CatalogHandler>();
    texts->setAction(u"initMobile");
    texts->put(u"_LogIn");
    texts->executeCommunication(over);
    ASSERT_TRUE(runUntil([&] { return isOver; }));
    EXPECT_EQ(ContextManager::getString(u"_LogIn"), u"Log In");

    // Still true from the texts; without this the next wait would be over at once.
    isOver = false;
    const auto login = make<XMLWebHandler>();
    login->setHandler(u"mobile");
    login->setOperation(u"login");
    login->executeCommunication(over);
    ASSERT_TRUE(runUntil([&] { return isOver; }));
    // The reply to the login holds a map, and its sessionId is what the events below are sent
    // with.
    const auto session = make<ItemMap>();
    session->parseXML(login->getResBody().child("map"));
    ContextManager::setSessionId(session->map.get(u"sessionId").text());

    const auto context = make<ContextDouble>();
    const auto settle = [&] { EXPECT_TRUE(runUntil([&] { return !context->isEventPending(); })); };
    context->fireAssetEvent(make<FacesEvent>());
    settle();
    EXPECT_EQ(ContextManager::get(u"faces"), Value(u"Serif"));

    // The question comes back with the event in it, which goes out again with the answer.
    const auto entry = make<AssetEntry>(AssetEntry::GLOBAL_SCOPE, AssetEntry::VIEWSHEET, u"Überblick");
    context->fireAssetEvent(make<OpenViewsheetEvent>(entry));
    settle();
    EXPECT_EQ(client.shown, std::vector<Text>{u"Really??"});
    // Loses the next two requests, so the answer gets through only because it is sent again.
    server.dropNext(2);
    client.answer(Answer::YES);
    settle();
    ASSERT_EQ(client.shown.size(), 2u);
    EXPECT_TRUE(client.shown[1].view().startsWith(u"This dashboard")) << client.shown[1].utf8();

    server.endSessions();
    // The session is gone by now; the event serves to let the client find out and log out.
    context->fireAssetEvent(make<TouchAssetEvent>());
    ASSERT_TRUE(runUntil([&] { return client.wasLoggedOut; }));
    EXPECT_EQ(ClientDouble::traces, std::vector<Text>());
    // The value would outlive this test in ContextManager.
    ContextManager::remove(u"faces");
}
