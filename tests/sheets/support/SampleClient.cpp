/*
 * Runs the client against a sample server inside the test. The constructor starts the server and
 * makes it known to the client, open() follows a link to a dashboard, and settle() steps frames
 * until no request or log line has come for a while.
 */
#include "tests/sheets/support/SampleClient.h"

#include "mobile/MobileExploreViewContext.h"
#include "mobile/data/ServerManager.h"
#include "mobile/util/MobileTool.h"
#include "tests/sheets/support/ScriptedSheet.h"
#include "tests/support/Places.h"

#include <QDir>

using namespace Qt::StringLiterals;

namespace mobile {

// The text files are copies that a test may overwrite, while "texts" is a link to the shared
// folder.
OwnFolder::OwnFolder()
{
    const QDir sample(test::sampleFolder());
    for (const QString& file : sample.entryList({u"*.txt"_s}, QDir::Files))
        QFile::copy(sample.filePath(file), folder_.filePath(file));
    QFile::link(sample.filePath(u"texts"_s), folder_.filePath(u"texts"_s));
}

void OwnFolder::write(const QString& file, const QString& content) const
{
    const QString path = folder_.filePath(file);
    // Opening a file doesn't create its folders, so "dashboards/Sales" has to exist before
    // "dashboard.txt" is written there.
    QDir().mkpath(QFileInfo(path).path());
    QFile own(path);
    ASSERT_TRUE(own.open(QFile::WriteOnly));
    own.write(content.toUtf8());
}

SampleClient::SampleClient(double width, double height, int density, const QString& folder)
    : Client(width, height, density), server(folder.isEmpty() ? test::sampleFolder() : folder)
{
    // Set before the server listens, so that asked misses nothing.
    server.log = [this](const QString& line) { asked << line; };
    EXPECT_TRUE(server.listen());
    ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
}

void SampleClient::open(const QString& path)
{
    const Text link = u"quorvanemobile://viewsheet=/" + Text(path);
    if (MobileTool::getApp())
        invoke(link);
    else
        start(link);
    settle();
}

void SampleClient::settle()
{
    // A busy machine lets a test wait long for its turn.
    constexpr int kLimit = 180'000;
    // Seven quiet rounds of 50 ms make 350, which outlasts a timer of 300. Any request or new log
    // line starts the count again.
    for (int round = 0, quiet = 0; quiet < 7; ++round) {
        ASSERT_LT(round, 500) << "the client never comes to rest";
        const qsizetype before = asked.size();
        harness.step(50);
        const bool wasAsking = requestsUnderWay() > 0;
        ASSERT_TRUE(test::runUntil([] { return requestsUnderWay() == 0; }, kLimit)) << "a request never ends";
        quiet = wasAsking || asked.size() != before ? 0 : quiet + 1;
    }
}

fl::EVPane& SampleClient::pane() const
{
    return *Ref(fl::EVPane::current(*MobileTool::exploreViewContext()));
}

}  // namespace mobile
