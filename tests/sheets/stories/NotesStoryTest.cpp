/*
 * Writes, edits, removes and bookmarks notes on objects, cells and chart points, mostly in a
 * desktop viewer and once in a designer's preview. The Notes fixture opens one dashboard before
 * each of its tests, and its write() goes through the menu and the dialog as a user would. The
 * last two tests hold the server's answers back, so that a note is begun on a sheet that a filter
 * is about to change, and then compare the row that the note was given.
 */
#include "fl/data/vs/output/AnnotationVSAssemblyInfo.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "tests/sheets/stories/Author.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using platform::Point;
using testing::ElementsAre;
using testing::IsEmpty;

// Somebody writes on a dashboard in the desktop viewer.
struct Notes : testing::Test
{
    // The dashboard has to be there before a test asks for the places of its objects.
    Notes() { viewer.step(1000); }

    Point onBar(int bar)
    {
        // The anchor is a point in the grid's components pane, not in the chart, so that pane
        // turns it into stage coordinates.
        const auto place =
            viewer.view<fl::VSChartObj>(u"Categories"_s).getAnnotationAnchor(bar, -1, u"Profit");
        return viewer.pane().getGrid()->componentsPane().localToStage(
            {place.value().point.x, place.value().point.y});
    }
    // The item decides what the note is about: the component, the cell or the point under the
    // click. The final rest() lets the server's answer arrive before a test looks for the text.
    void write(Point at, const QString& item, const QString& text)
    {
        viewer.chooseAt(at, item);
        viewer.write(text);
        viewer.harness.save(u"notes-writing"_s);
        viewer.click(u"OK"_s);
        viewer.rest();
    }

    // Declared before the viewer, which is built with it and must be gone before it.
    Sample server;
    Author viewer{server, {.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"}};
};

TEST_F(Notes, StandOnObjectsCellsAndPoints)
{
    write(viewer.middleOf(u"Revenue"_s), u"Annotate Component..."_s, u"As reported"_s);
    // The angle brackets must come back as they were typed, and not be taken for markup.
    write(viewer.middleOf(u"Summary"_s), u"Annotate Cell..."_s, u"A <good> cell"_s);
    write(onBar(2), u"Annotate Point..."_s, u"The best one"_s);
    viewer.harness.save(u"notes-1-written"_s);
    for (const QString& text : {u"As reported"_s, u"A <good> cell"_s, u"The best one"_s})
        EXPECT_TRUE(viewer.shows(text)) << qPrintable(text);
    // A note is changed, goes with what it is about, and is hidden with the others.
    write(viewer.middleOf(u"As reported"_s), u"Edit..."_s, u"As audited"_s);
    EXPECT_TRUE(viewer.shows(u"As audited"_s) && !viewer.shows(u"As reported"_s));
    viewer.chooseAt(viewer.middleOf(u"As audited"_s), u"Remove"_s);
    viewer.rest();
    viewer.harness.save(u"notes-2-changed"_s);
    EXPECT_FALSE(viewer.shows(u"As audited"_s));
    EXPECT_TRUE(viewer.shows(u"The best one"_s));
    // "Previous" takes the removal back, so the note returns with its edited text and not with its
    // first one.
    viewer.click(u"Previous"_s);
    EXPECT_TRUE(viewer.shows(u"As audited"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Notes, ReplaceTheTextThatIsProposed)
{
    // The list is complete before the first round, so both places are taken while the dashboard
    // has no notes yet.
    for (const auto& [at, item, text] :
         {std::tuple(viewer.middleOf(u"Summary"_s), u"Annotate Cell..."_s, u"One"_s),
          {onBar(2), u"Annotate Point..."_s, u"Two"_s}}) {
        viewer.chooseAt(at, item);
        // Typing starts right after the dialog has opened, and the text must take the place of the
        // proposed one without anything being deleted first.
        viewer.harness.type(text);
        viewer.click(u"OK"_s);
        viewer.rest();
        EXPECT_TRUE(viewer.shows(text)) << qPrintable(text);
    }
}

TEST_F(Notes, AreWrittenOnceAlsoWhenTheAnswerIsCut)
{
    // This must come before the note is sent, as it concerns the next answer. The viewer has to
    // show the note and cause no error although that answer doesn't arrive whole.
    server.cutNext();
    write(viewer.middleOf(u"Revenue"_s), u"Annotate Component..."_s, u"As reported"_s);
    viewer.rest();
    viewer.harness.save(u"notes-cut"_s);
    EXPECT_TRUE(viewer.shows(u"As reported"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Notes, AreRemovedWithAllSelectedOnes)
{
    write(viewer.middleOf(u"Revenue"_s), u"Annotate Component..."_s, u"One"_s);
    write(viewer.middleOf(u"Summary"_s), u"Annotate Cell..."_s, u"Two"_s);
    write(onBar(2), u"Annotate Point..."_s, u"Three"_s);
    viewer.click(u"One"_s);
    // Ctrl adds the third note to the selection. "Remove" is then chosen on one of the two and
    // must take both, but leave the unselected "Two".
    viewer.click(u"Three"_s, {.ctrl = true});
    viewer.chooseAt(viewer.middleOf(u"Three"_s), u"Remove"_s);
    viewer.rest();
    EXPECT_TRUE(viewer.shows(u"Two"_s));
    EXPECT_FALSE(viewer.shows(u"One"_s) || viewer.shows(u"Three"_s));
}

TEST_F(Notes, HaveMoreThanOneLine)
{
    viewer.chooseAt(viewer.middleOf(u"Revenue"_s), u"Annotate Component..."_s);
    viewer.write(u"First"_s);
    // Shift+Enter breaks the line, and the text goes on from there. The break is a "\r" in what is
    // shown.
    viewer.key(platform::key::enter, {.shift = true});
    viewer.harness.type(u"Second"_s);
    viewer.harness.save(u"notes-lines"_s);
    // The dialog is still open.
    viewer.click(u"OK"_s);
    viewer.rest();
    viewer.harness.save(u"notes-lines-written"_s);
    EXPECT_TRUE(viewer.shows(u"First\rSecond"_s));
}

TEST_F(Notes, AreKeptInABookmark)
{
    write(viewer.middleOf(u"Summary"_s), u"Annotate Cell..."_s, u"Ask Anna"_s);
    EXPECT_TRUE(viewer.pane().isAnnotationChanged());
    viewer.click(u"Bookmark"_s);
    viewer.click(u"Save As New Bookmark"_s);
    viewer.write(u"Morning"_s);
    viewer.click(u"OK"_s);
    viewer.rest();
    // Saving the bookmark settles the change that writing the note had caused.
    EXPECT_FALSE(viewer.pane().isAnnotationChanged());

    // Another viewer on the same server first sees the dashboard without the note. The note comes
    // with the bookmark and goes again with "(Home)", so it belongs to the bookmark and not to the
    // sheet.
    Author later(server, {.kind = Host::Kind::viewer, .viewsheet = u"Company Overview"});
    later.step(1000);
    EXPECT_FALSE(later.shows(u"Ask Anna"_s));
    later.click(u"Bookmark"_s);
    later.click(u"Morning"_s);
    later.rest();
    EXPECT_TRUE(later.shows(u"Ask Anna"_s));
    later.click(u"Bookmark"_s);
    later.click(u"(Home)"_s);
    later.rest();
    EXPECT_FALSE(later.shows(u"Ask Anna"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

// A designer's preview takes notes, too.
TEST_F(Notes, AreWrittenInAPreview)
{
    // A second host beside the fixture's viewer, which stays unused in this test.
    Author author(server);
    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, u"Samples/orders"_s);
    author.click(u"OK"_s);
    author.drag(author.onRow(u"Text"_s), author.inCell(2, 2));
    author.click(u"Preview"_s);
    author.chooseAt(author.middleOf(u"Text1"_s), u"Annotate Component..."_s);
    author.write(u"Too short"_s);
    author.click(u"OK"_s);
    author.rest();
    author.harness.save(u"notes-3-preview"_s);
    EXPECT_TRUE(author.shows(u"Too short"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

// The rows that the notes on a sheet are about, as the server counts them.
std::vector<double> rowsOfNotes(Author& viewer)
{
    std::vector<double> rows;
    for (const Ref<fl::VSObject>& view : viewer.pane().getObjects()) {
        // infoAs() gives null for an object that isn't a note, so a sheet with one note gives one
        // row, however many objects it has.
        if (const auto* note = view->infoAs<fl::AnnotationVSAssemblyInfo>())
            rows.push_back(note->getRow());
    }
    return rows;
}

TEST(NotesOnRows, StandOnTheRecordThatWasClickedWhileAFilterIsUnderWay)
{
    Sample server;
    Author viewer{server, {.kind = Host::Kind::viewer, .viewsheet = u"Orrin Vale Foods/Sales/Store Ranking"}};
    viewer.step(1000);
    // The filter's answer waits from here on, so the click on the store meets the unfiltered
    // table.
    server.holdAnswers();
    viewer.click(u"South"_s);
    // It is the sixth store, and the first one in the South.
    viewer.chooseAt(viewer.middleOf(u"Corvale"_s), u"Annotate Cell..."_s);
    server.calmDown();
    viewer.rest();
    viewer.write(u"The best one"_s);
    viewer.click(u"OK"_s);
    viewer.rest();
    // The note must follow the store to its place in the filtered table, which is 1. A note that
    // kept the clicked row would have 6.
    EXPECT_THAT(rowsOfNotes(viewer), ElementsAre(1));
}

TEST(NotesOnRows, StandOnTheBarThatWasClickedWhileAFilterIsUnderWay)
{
    Sample server;
    Author viewer{server,
                  {.kind = Host::Kind::viewer, .viewsheet = u"Orrin Vale Foods/Sales/Sales Explorer"}};
    viewer.step(1000);
    const auto& chart = viewer.view<fl::VSChartObj>(u"Stack"_s);
    // Dairy in the second quarter.
    const auto place = chart.getAnnotationAnchor(5, -1, u"Revenue");
    // The point is worked out before the filter is clicked, while the chart still has its old
    // bars.
    const Point bar = viewer.pane().getGrid()->componentsPane().localToStage(
        {place.value().point.x, place.value().point.y});
    server.holdAnswers();
    viewer.click(u"Dairy"_s);
    viewer.chooseAt(bar, u"Annotate Point..."_s);
    server.calmDown();
    viewer.rest();
    viewer.write(u"The best one"_s);
    viewer.click(u"OK"_s);
    viewer.rest();
    viewer.harness.save(u"notes-filtered"_s);
    // Among the bars of Dairy alone the second quarter has row 1, although its anchor was number 5
    // when it was clicked.
    EXPECT_THAT(rowsOfNotes(viewer), ElementsAre(1));
}

}  // namespace
}  // namespace host
