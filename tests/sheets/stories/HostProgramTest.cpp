#include "tests/sheets/stories/Author.h"
#include "tests/support/Places.h"
#include "tests/support/RunUntil.h"

#include <QProcess>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

namespace host {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The built program itself, without a screen, as another user starts it.
TEST(HostProgram, ShowsTheRepositoryAndRunsADashboard)
{
    Sample server;
    QTemporaryDir home;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert(u"QT_QPA_PLATFORM"_s, u"offscreen"_s);
    // The key store of whoever runs the tests is out of its reach.
    environment.insert(u"DBUS_SESSION_BUS_ADDRESS"_s, u"disabled:"_s);
    for (const QString& name : {u"HOME"_s, u"XDG_RUNTIME_DIR"_s, u"XDG_DATA_HOME"_s, u"XDG_CONFIG_HOME"_s})
        environment.insert(name, home.path());

    QProcess program;
    program.setProcessEnvironment(environment);
    program.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    program.start(test::builtFile(u"sample/designerhost"),
                  {u"--server"_s, server.address(), u"--open"_s, u"Company Overview"_s});
    const auto asksForPictures = [&] { return !server.asked.filter(u"getAssemblyImage"_s).isEmpty(); };
    EXPECT_TRUE(test::runUntil(asksForPictures)) << qPrintable(server.asked.join(u'\n'));
    EXPECT_TRUE(server.asked.contains(u"RefreshTreeEvent"_s));
    EXPECT_THAT(server.asked.filter(u"adhoc"_s) + server.errors, IsEmpty());
    EXPECT_EQ(program.state(), QProcess::Running);
    program.kill();
    program.waitForFinished();
}

TEST(DesktopViewer, OpensTheSampleDashboards)
{
    Sample server;
    for (const QString& path : {u"Company Overview"_s, u"Orrin Vale Foods/Sales/Sales Explorer"_s,
                                u"Orrin Vale Foods/Sales/Store Ranking"_s, u"Tamsin Energy/Grid Load"_s,
                                u"Quenby Freight/Warehouse/Stock Orders"_s}) {
        Author viewer(server, {.kind = Host::Kind::viewer, .viewsheet = Text(path)});
        viewer.rest();
        viewer.harness.save(u"viewer-"_s + path.section(u'/', -1));
        EXPECT_THAT(viewer.tabTitles(), ElementsAre(path.section(u'/', -1)));
        EXPECT_GT(viewer.pane().getObjects().size(), 3u);
        const auto reachesAcross = [](const Ref<fl::VSObject>& view) {
            return view->getPixelBounds().right() > 1400;
        };
        EXPECT_TRUE(std::ranges::any_of(viewer.pane().getObjects(), reachesAcross));
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST(DesktopViewer, AsksForVariablesAndClosesWithoutThem)
{
    Sample server;
    const Host::Options options{.kind = Host::Kind::viewer,
                                .viewsheet = u"Quenby Freight/Fleet/On-Time Delivery"};
    {
        Author viewer(server, options);
        viewer.step(1000);
        viewer.click(u"Cancel"_s);
        EXPECT_THAT(viewer.tabTitles(), IsEmpty());
    }
    Author viewer(server, options);
    viewer.step(1000);
    viewer.harness.save(u"viewer-variables"_s);
    EXPECT_THAT(viewer.pane().getObjects(), IsEmpty());
    viewer.click(u"OK"_s);
    viewer.harness.save(u"viewer-answered"_s);
    EXPECT_FALSE(viewer.shows(u"Cancel"_s));
    EXPECT_GT(viewer.pane().getObjects().size(), 3u);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST(Wizard, SaysThatTheSampleServerRunsNoQueries)
{
    Sample server;
    Author wizard(server, {.kind = Host::Kind::wizard});
    wizard.harness.save(u"wizard"_s);
    wizard.click(u"OK"_s);
    EXPECT_TRUE(wizard.shows(
        u"The sample server does not serve NewWorksheetEvent for queries and uploaded files."_s));
}

}  // namespace
}  // namespace host
