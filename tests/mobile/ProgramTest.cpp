#include "sample/kit/SampleServer.h"
#include "tests/support/Places.h"
#include "tests/support/RunUntil.h"

#include <gtest/gtest.h>

#include <QProcess>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace {

constexpr int kPatience = 30000;

// The built program itself, without a screen, as another user starts it.
class ProgramTest : public testing::Test
{
protected:
    void SetUp() override
    {
        server.log = [this](const QString& line) { asked << line; };
        ASSERT_TRUE(server.listen());
        environment.insert(u"QT_QPA_PLATFORM"_s, u"offscreen"_s);
        // The key store of whoever runs the tests is out of its reach.
        environment.insert(u"DBUS_SESSION_BUS_ADDRESS"_s, u"disabled:"_s);
        for (const QString& name :
             {u"HOME"_s, u"XDG_RUNTIME_DIR"_s, u"XDG_DATA_HOME"_s, u"XDG_CONFIG_HOME"_s})
            environment.insert(name, home.path());
    }
    void start(QProcess& program, const QStringList& arguments)
    {
        program.setProcessEnvironment(environment);
        program.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        program.start(test::builtFile(u"touchclient"), arguments);
        ASSERT_TRUE(program.waitForStarted());
    }

    QTemporaryDir home;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    sample::SampleServer server{test::sampleFolder()};
    QStringList asked;
};

}  // namespace

TEST_F(ProgramTest, OfStartsAtTheSameMomentOneRuns)
{
    std::array<QProcess, 3> programs;
    for (QProcess& program : programs)
        start(program, {u"--server"_s, u"Sample="_s + server.address()});
    const auto running = [&] {
        return std::count_if(programs.begin(), programs.end(),
                             [](const QProcess& program) { return program.state() == QProcess::Running; });
    };
    EXPECT_TRUE(
        test::runUntil([&] { return running() == 1 && asked.contains(u"GetPortalListEvent"_s); }, kPatience));
    for (QProcess& program : programs) {
        program.kill();
        program.waitForFinished();
    }
}

TEST_F(ProgramTest, OpensThePortalOfTheServerItIsOffered)
{
    QProcess program;
    start(program, {u"--server"_s, u"Sample="_s + server.address()});
    EXPECT_TRUE(test::runUntil([&] { return asked.contains(u"GetPortalListEvent"_s); }, kPatience))
        << qPrintable(asked.join(u'\n'));
    for (const QString& event : {u"LoadFaceIDsEvent"_s, u"RefreshEmailEvent"_s, u"GetBuildInCalcsEvent"_s})
        EXPECT_TRUE(asked.contains(event)) << qPrintable(event);

    // A second start hands its link to the first and ends.
    QProcess second;
    start(second, {u"quorvanemobile://_sessionId_=S1"_s});
    EXPECT_TRUE(test::runUntil([&] { return second.state() == QProcess::NotRunning; }, kPatience));
    EXPECT_EQ(second.exitCode(), 0);
    EXPECT_EQ(program.state(), QProcess::Running);

    program.kill();
    program.waitForFinished();
}

TEST_F(ProgramTest, OpensTheDashboardThatALinkNames)
{
    QProcess program;
    start(program, {u"--server"_s, u"Sample="_s + server.address(),
                    u"quorvanemobile://viewsheet=/Tamsin+Energy/Grid+Load"_s});
    const auto asksForPictures = [&] { return !asked.filter(u"getAssemblyImage"_s).isEmpty(); };
    EXPECT_TRUE(test::runUntil(asksForPictures, kPatience)) << qPrintable(asked.join(u'\n'));
    EXPECT_TRUE(asked.filter(u"adhoc"_s).isEmpty()) << qPrintable(asked.join(u'\n'));
    // Everybody can read the arguments.
    QFile arguments(u"/proc/%1/cmdline"_s.arg(program.processId()));
    ASSERT_TRUE(arguments.open(QFile::ReadOnly));
    EXPECT_FALSE(arguments.readAll().contains("quorvanemobile"));
    program.kill();
    program.waitForFinished();
}
