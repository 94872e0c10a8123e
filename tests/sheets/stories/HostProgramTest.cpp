/*
 * Plays user stories against a sample server: first the built program in a process of its own,
 * then hosts inside the test that an Author drives with clicks, keys and text. A story sets up the
 * Sample, hands it to an Author, lets the host settle with rest() or step(), and then reads tabs,
 * objects and shown texts back. The server keeps the requests it was asked and the errors it met,
 * and most stories end by expecting no errors, so one that looks right on the screen still fails
 * if the server complained.
 */
#include "fl/control/vs/event/SessionEvents.h"
#include "tests/sheets/stories/Author.h"
#include "tests/support/Places.h"
#include "tests/support/RunUntil.h"

#include <QNetworkAccessManager>
#include <QNetworkReply>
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
    // Qt's offscreen platform draws into memory, so the program starts on a machine without a
    // display.
    environment.insert(u"QT_QPA_PLATFORM"_s, u"offscreen"_s);
    // The key store of whoever runs the tests is out of its reach.
    environment.insert(u"DBUS_SESSION_BUS_ADDRESS"_s, u"disabled:"_s);
    // One fresh directory stands in for the home, data, settings and runtime directories, so
    // nothing of the real user's is read or changed. Both processes below get this environment and
    // so look in the same places.
    for (const QString& name : {u"HOME"_s, u"XDG_RUNTIME_DIR"_s, u"XDG_DATA_HOME"_s, u"XDG_CONFIG_HOME"_s})
        environment.insert(name, home.path());

    QProcess program;
    program.setProcessEnvironment(environment);
    // What the program writes to its error channel appears among the test's own output, which
    // helps when it fails to start.
    program.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    program.start(test::builtFile(u"sample/designerhost"),
                  {u"--server"_s, server.address(), u"--open"_s, u"Company Overview"_s});
    // The list is read anew at each call while runUntil() waits. If no picture is asked for in
    // time, the failure prints the requests that did come.
    const auto asksForPictures = [&] { return !server.asked.filter(u"getAssemblyImage"_s).isEmpty(); };
    EXPECT_TRUE(test::runUntil(asksForPictures)) << qPrintable(server.asked.join(u'\n'));
    EXPECT_TRUE(server.asked.contains(u"RefreshTreeEvent"_s));
    // Both lists are joined, so that one failure shows the unwanted requests and the errors
    // together.
    EXPECT_THAT(server.asked.filter(u"adhoc"_s) + server.errors, IsEmpty());
    // The program may have ended after its last request, which the checks above wouldn't notice.
    EXPECT_EQ(program.state(), QProcess::Running);

    // A second start opens its viewsheet in the first.
    QProcess second;
    second.setProcessEnvironment(environment);
    // The first program has opened a viewsheet too, and its OpenViewsheetEvent would end the wait
    // below at once if it stayed in the list.
    server.asked.clear();
    second.start(test::builtFile(u"sample/designerhost"), {u"--open"_s, u"Tamsin Energy/Grid Load"_s});
    EXPECT_TRUE(test::runUntil([&] { return server.asked.contains(u"OpenViewsheetEvent"_s); }));
    // The second process has to end by itself after handing its viewsheet over. If it stayed,
    // there would be two programs instead of one.
    EXPECT_TRUE(test::runUntil([&] { return second.state() == QProcess::NotRunning; }));
    // kill() returns at once, so the wait makes sure that the process is gone before its home
    // directory is removed.
    program.kill();
    program.waitForFinished();
}

// Each path gets a viewer of its own on the same server, and the errors of all five are checked
// once at the end. section(u'/', -1) takes the last part of a path: "Orrin Vale Foods/Sales/Store
// Ranking" gives "Store Ranking", and "Company Overview", which has no slash, stays whole.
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
        // A viewer asks for a width of 1440, as the next test shows, so an object that ends beyond
        // 1400 proves that the dashboard fills the window and isn't left in a corner.
        const auto reachesAcross = [](const Ref<fl::VSObject>& view) {
            return view->getPixelBounds().right() > 1400;
        };
        EXPECT_TRUE(std::ranges::any_of(viewer.pane().getObjects(), reachesAcross));
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

// A sheet that is designed has a size of its own.
TEST(Host, OpensItsFirstViewsheetInTheSizeOfTheTabs)
{
    Sample server;
    QStringList asked;
    // Each opening overwrites the list, so a check sees the values of the latest one.
    server.heard = [&](const sample::Event& event) {
        if (event.name() == u"OpenViewsheetEvent")
            asked = {event.text("viewer"), event.text("propWidth"), event.text("propHeight")};
    };
    {
        // The viewer ends with this block, so that no event of its own can overwrite what the
        // designer sends.
        Author viewer(server, {.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"});
        viewer.rest();
        // The height is compared with what the pane itself scales to, because it depends on the
        // room that is left for the sheet.
        EXPECT_THAT(asked, ElementsAre(u"true", u"1440", QString::number(viewer.pane().getScaleHeight())));
    }
    Author designer(server, {.viewsheet = u"Company Overview"});
    designer.rest();
    designer.harness.save(u"designer-running"_s);
    // The designer sends both sizes empty, which leaves the sheet in its own size.
    EXPECT_THAT(asked, ElementsAre(u"false", u"", u""));
}

// The same sheet is opened twice: "Cancel" must leave no tab behind, and "OK" must bring the
// objects.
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
    // As long as the variables aren't answered, the pane stays empty. The same check after "OK"
    // finds more than three objects.
    EXPECT_THAT(viewer.pane().getObjects(), IsEmpty());
    viewer.click(u"OK"_s);
    viewer.harness.save(u"viewer-answered"_s);
    // A "Cancel" that is no longer shown tells that the dialog has closed.
    EXPECT_FALSE(viewer.shows(u"Cancel"_s));
    EXPECT_GT(viewer.pane().getObjects().size(), 3u);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST(DesktopViewer, OpensAFilterWhereAChartShowsItsColumn)
{
    Sample server;
    Author viewer(server,
                  {.kind = Host::Kind::viewer, .viewsheet = u"Orrin Vale Foods/Sales/Sales Explorer"});
    viewer.step(1000);
    // This reference is used in both rounds, so the chart's view has to outlive the opening and
    // closing of the filter.
    const fl::VSObject& chart = viewer.view(u"Regions"_s);
    for (int time = 0; time < 2; ++time) {
        // The point lies 14 above the lower edge whatever the chart's height is, and it is turned
        // into stage coordinates because chooseAt() works on the window.
        viewer.chooseAt(chart.localToStage({140, chart.height() - 14}), u"Filter"_s);
        viewer.harness.save(u"viewer-filter"_s);
        // An open filter stands free on the sheet and has no container. A click elsewhere puts it
        // into one. The second round opens it from there again, and it must still be called
        // Filter1.
        EXPECT_FALSE(viewer.view(u"Filter1"_s).getContainer());
        viewer.click(platform::Point{1200, 800});
        viewer.harness.save(u"viewer-filter-closed"_s);
        EXPECT_TRUE(viewer.view(u"Filter1"_s).getContainer());
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST(DesktopViewer, ExportsMailsSchedulesBookmarksAndPrints)
{
    Sample server;
    Author viewer(server, {.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"});
    // The recorders collect the files that are written and the addresses that are opened, and the
    // checks below read them.
    platform::FilesRecorder files;
    platform::BrowserRecorder browser;
    viewer.rest();

    viewer.key('E', {.ctrl = true});
    viewer.harness.save(u"viewer-export"_s);
    viewer.choose(u"Format"_s, u"PDF"_s);
    viewer.click(u"OK"_s);
    viewer.step(1000);
    // Each folder maps names to contents, and the first file in it is looked at. The test for an
    // empty folder has to come first, as begin() of an empty map can't be read.
    const auto isExport = [](const auto& folder) {
        return !folder.second.empty() && folder.second.begin()->second.startsWith("%PDF");
    };
    EXPECT_TRUE(std::ranges::any_of(files.folders, isExport));
    EXPECT_TRUE(viewer.harness.dump().contains(u"Company Overview.pdf was downloaded."_s));

    viewer.key('M', {.ctrl = true});
    viewer.write(u"anna, bruno@example.com"_s);
    viewer.harness.save(u"viewer-mail"_s);
    viewer.click(u"OK"_s);
    viewer.key('U', {.ctrl = true});
    viewer.write(u"anna"_s);
    viewer.choose(u"Period"_s, u"Every Monday"_s);
    viewer.harness.save(u"viewer-schedule"_s);
    viewer.click(u"OK"_s);
    // One mail and one schedule must have arrived. This is an ASSERT because the next lines read
    // entries 0 and 1.
    ASSERT_EQ(server.received().size(), 2);
    EXPECT_EQ(server.received()[0].texts[u"to"_s], u"anna, bruno@example.com");
    EXPECT_EQ(server.received()[1].texts[u"dashboard"_s], u"Company Overview");
    viewer.answerAlert(u"OK"_s);

    viewer.click(u"Bookmark"_s);
    viewer.harness.save(u"viewer-bookmarks"_s);
    viewer.click(u"Save As New Bookmark"_s);
    viewer.write(u"Morning"_s);
    viewer.harness.save(u"viewer-bookmark"_s);
    viewer.click(u"OK"_s);
    // The list is opened a second time to see that it now has the new bookmark. Escape then leaves
    // it without choosing one, before the next key is pressed.
    viewer.click(u"Bookmark"_s);
    EXPECT_TRUE(viewer.shows(u"Morning"_s));
    viewer.key(platform::key::escape);

    viewer.key('P', {.ctrl = true});
    ASSERT_EQ(browser.opened.size(), 1u);
    // The browser has no cookie of this program's.
    QNetworkAccessManager elsewhere;
    // The caller owns the reply that get() returns. It is declared after its manager and therefore
    // deleted before it.
    const std::unique_ptr<QNetworkReply> printed(
        elsewhere.get(QNetworkRequest(QUrl(browser.opened[0].string()))));
    EXPECT_TRUE(test::runUntil([&] { return printed->isFinished(); }));
    // "inline" makes a browser show the document, where "attachment" would make it save a file.
    EXPECT_TRUE(printed->rawHeader("Content-Disposition").startsWith("inline"));
    const QByteArray document = printed->readAll();
    // Looking at both ends finds a document that was cut off on its way. A line break may follow
    // the end mark, hence trimmed().
    EXPECT_TRUE(document.startsWith("%PDF") && document.trimmed().endsWith("%%EOF"));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST(Wizard, MakesADashboardOfAFile)
{
    Sample server;
    QTemporaryDir documents;
    QFile file(documents.filePath(u"Costs.csv"_s));
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write("Depot,Cost\nAshgate,12.5\nFenwick,7\n");
    // Closing writes out what is still buffered, so the wizard finds the whole file.
    file.close();
    platform::FilesRecorder files;
    // The wizard's file dialog is expected to list Costs.csv without any change of folder, so the
    // recorder's documents folder is the one that holds it.
    files.documents = Text(documents.path());

    // Whoever doesn't want to replace what is there is asked for another name.
    for (const QString& name : {u"Costs"_s, u"Costs of May"_s}) {
        Author wizard(server, {.kind = Host::Kind::wizard});
        wizard.harness.save(u"wizard-1"_s);
        wizard.key(platform::key::enter);
        wizard.harness.save(u"wizard-2-file"_s);
        wizard.click(u"Choose ..."_s);
        wizard.click(u"Costs.csv"_s);
        wizard.harness.save(u"wizard-3-choosing"_s);
        wizard.click(u"Open"_s);
        wizard.click(u"OK"_s);
        wizard.harness.save(u"wizard-4-saving"_s);
        wizard.key(platform::key::enter);
        // Nothing is typed in the first round: Enter takes the proposed name, "Costs". The second
        // round is offered the same name, which is now in use on the server, so it answers "No"
        // and types "Costs of May".
        if (name != u"Costs") {
            wizard.answerAlert(u"No"_s);
            wizard.step(500);
            wizard.harness.save(u"wizard-4-saving-again"_s);
            wizard.write(name);
            wizard.key(platform::key::enter);
        }
        wizard.step(1000);
        wizard.harness.save(u"wizard-5-dashboard"_s);
        // Stops here if no dashboard was opened, since the checks of its rows would say nothing
        // then.
        ASSERT_EQ(wizard.tabTitles().size(), 1);
        EXPECT_TRUE(wizard.hasRow(u"Cost"_s));
        // The data are expected as a worksheet under the name that was finally given, so the
        // second round must not show up under "Costs".
        EXPECT_TRUE(wizard.shows(u"Global Worksheet/"_s + name));
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST(Host, LogsInAgainAfterTheServerHasForgottenIt)
{
    Sample server;
    Author author(server);
    author.click(u"New Worksheet"_s);
    server.endSessions();
    // The first click proved that the session worked. This one meets a server that no longer knows
    // it, which brings up the alert.
    author.click(u"New Worksheet"_s);
    author.harness.save(u"session-ended"_s);
    author.answerAlert(u"OK"_s);
    author.click(u"Log In Again"_s);
    author.rest();
    author.harness.save(u"session-begun"_s);
    // The worksheet from the old session doesn't come back, unlike the sheets of a viewer in the
    // next test.
    EXPECT_THAT(author.tabTitles(), IsEmpty());
    author.click(u"New Worksheet"_s);
    EXPECT_EQ(author.tabTitles().size(), 1);
}

TEST(Host, AViewerOpensItsSheetsAgainInANewSession)
{
    Sample server;
    Author viewer(server, {.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"});
    viewer.step(1000);
    const QStringList tabs = viewer.tabTitles();
    ASSERT_EQ(tabs.size(), 1);
    // The right edge of the outermost object stands for the size of the sheet. With objects from 0
    // to 300 and from 400 to 600 it is 600.
    const auto widthOfTheSheet = [&] {
        double right = 0;
        for (const auto& view : viewer.pane().getObjects())
            right = std::max(right, view->x() + view->width());
        return right;
    };
    const double width = widthOfTheSheet();
    // The second round shows that a host which has recovered once can do so again.
    for (int round = 0; round < 2; ++round) {
        server.endSessions();
        // The viewer isn't told that its session is over. It takes an event to the server to find
        // out.
        viewer.analyzer().fireAssetEvent(fl::make<fl::RefreshEmailEvent>());
        viewer.rest();
        viewer.answerAlert(u"OK"_s);
        viewer.step(1000);
        EXPECT_EQ(viewer.tabTitles(), tabs);
        // The widths are compared exactly: a sheet that is opened again must be scaled just as
        // before, not nearly so.
        EXPECT_EQ(widthOfTheSheet(), width);
    }
}

TEST(Host, AsksBeforeItDropsWhatIsNotSaved)
{
    Sample server;
    Author author(server);
    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, u"Samples/orders"_s);
    author.click(u"OK"_s);
    // The dropped text is a change that hasn't been saved, and so gives the host a reason to ask.
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    // "No" has to come first, because it keeps the tab that "Yes" then drops.
    for (const QString& answer : {u"No"_s, u"Yes"_s}) {
        author.click(u"Log In Again"_s);
        author.harness.save(u"session-unsaved"_s);
        author.answerAlert(answer);
        author.rest();
        // The comparison counts as a number: one tab is left after "No" (true is 1), and none
        // after "Yes" (false is 0).
        EXPECT_EQ(author.tabTitles().size(), answer == u"No");
    }
}

}  // namespace
}  // namespace host
