/*
 * Lays a viewsheet out for paper, prints it from the designer before and after saving, and then
 * prints it from a viewer with a selection. The steps build on each other: begin() makes the
 * sheet, layOut() places its objects and remembers where they are, save() stores it, and
 * openAgain() compares the stored layout with what was remembered. What is printed is fetched from
 * the address that the browser was given, and judged by its number of pages.
 */
#include "fl/gui/designer/layout/LayoutCanvas.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "tests/sheets/stories/Author.h"
#include "tests/support/RunUntil.h"

#include <QFile>
#include <QNetworkAccessManager>
#include <QNetworkReply>

using namespace Qt::StringLiterals;

namespace host {
namespace {

struct Pages : testing::Test
{
    void begin(Author& author);
    void layOut(Author& author);
    void save(Author& author);
    void openAgain(Author& author);
    // "Table1 10X10 280X216", for each object of the region that is edited.
    static QStringList placesOf(Author& author)
    {
        QStringList places;
        // The objects are listed in the canvas's own order, so two lists are equal just when
        // names, order, places and sizes are.
        for (const Ref<fl::LayoutObject>& object : author.harness.find<fl::LayoutCanvas>()->objects()) {
            const platform::Rect box = object->entryBounds();
            places << u"%1 %2X%3 %4X%5"_s.arg(object->getName().string())
                          .arg(box.x)
                          .arg(box.y)
                          .arg(box.width)
                          .arg(box.height);
        }
        return places;
    }
    // How many pages the system's browser gets.
    static qsizetype printed(const platform::BrowserRecorder& browser, const QString& picture)
    {
        // Without an opened address the count is 0, and the test fails on the number instead of
        // reading back() of an empty list.
        if (browser.opened.empty())
            return 0;
        // A manager of its own has none of the host's cookies, so the address must work by itself,
        // as it has to in a browser.
        QNetworkAccessManager elsewhere;
        const std::unique_ptr<QNetworkReply> reply(
            elsewhere.get(QNetworkRequest(QUrl(browser.opened.back().string()))));
        EXPECT_TRUE(test::runUntil([&] { return reply->isFinished(); }));
        const QByteArray document = reply->readAll();
        // The document is kept for a look at it if PICTURES names a directory. Otherwise open()
        // isn't even tried.
        QFile file(qEnvironmentVariable("PICTURES") + u'/' + picture);
        if (qEnvironmentVariableIsSet("PICTURES") && file.open(QFile::WriteOnly))
            file.write(document);
        // The line break belongs to the search: it leaves out "/Type /Pages", the node that holds
        // the pages. A document of three pages gives 3 and not 4.
        return document.count("/Type /Page\n");
    }

    Sample server;
    // Filled by layOut() and compared by openAgain(), so they have to survive from one step to the
    // next.
    QStringList body, header;
};

void Pages::begin(Author& author)
{
    author.click(u"New Viewsheet"_s);
    author.choose(u"Data"_s, u"Samples/outages"_s);
    author.click(u"OK"_s);
    for (const auto& [tool, column] : {std::pair(u"Chart"_s, 0), {u"Table"_s, 7}, {u"Selection List"_s, 12}})
        author.drag(author.onRow(tool), author.inCell(column, 1));
    author.unfold({u"outages"_s});
    author.drag(author.onRow(u"Cause"_s), author.within(u"SelectionList1"_s, 30, 80));
    for (const QString& column : {u"District"_s, u"Minutes"_s})
        author.drag(author.onRow(column), author.within(u"Table1"_s, -40, 18));
    // The click opens the chart for editing, so that the two columns can be dropped on it.
    // "ExitEditing" returns to the sheet.
    author.click(author.within(u"Chart1"_s, 210, 144));
    author.drag(author.onRow(u"District"_s), author.within(u"Chart1"_s, 210, -54));
    author.drag(author.onRow(u"Minutes"_s), author.within(u"Chart1"_s, 10, 100));
    author.click(u"ExitEditing"_s);
}

void Pages::layOut(Author& author)
{
    // The canvas is looked up at each use, so the points also hold after another region has been
    // chosen.
    const auto canvas = [&](double x, double y) {
        return author.harness.find<fl::LayoutCanvas>()->localToStage({x, y});
    };
    author.choose(u"Master"_s, u"Print Layout"_s);
    author.drag(author.onRow(u"Table1"_s), canvas(10, 10));
    author.drag(author.onRow(u"Chart1"_s), canvas(10, 300));
    author.harness.save(u"print-1-body"_s);
    // Taken before the header is chosen, because placesOf() sees the region that is being edited
    // and no other.
    body = placesOf(author);
    EXPECT_EQ(body.size(), 2);
    author.choose(u"Edit Content"_s, u"Edit Header"_s);
    author.drag(author.onRow(u"Text"_s), canvas(10, 5));
    author.click(canvas(30, 12));
    // The click before this selects the text. The drag goes from 83 to 283 at the same height,
    // which gives the sentence 200 more in width.
    author.drag(canvas(83, 26), canvas(283, 26));
    author.chooseAt(canvas(30, 12), u"Properties..."_s);
    author.click(u"Text"_s);
    author.write(u"For the control room"_s);
    author.harness.save(u"print-2-header"_s);
    author.click(u"OK"_s);
    header = placesOf(author);
    EXPECT_EQ(header.size(), 1);
}

void Pages::save(Author& author)
{
    author.click(u"Save"_s);
    author.write(u"Papers"_s);
    author.choose(u"Folder"_s, u"Tamsin Energy"_s);
    author.click(u"OK"_s);
}

// Opens the saved viewsheet in the designer, and its print layout.
void Pages::openAgain(Author& author)
{
    // The tab is closed first, so that the layout comes from the server and not from what is still
    // open.
    author.closeTab();
    author.unfold({u"Global Viewsheet"_s, u"Tamsin Energy"_s});
    author.doubleClick(author.onRow(u"Papers"_s));
    author.choose(u"Master"_s, u"Print Layout"_s);
    author.harness.save(u"print-4-again"_s);
    EXPECT_EQ(placesOf(author), body);
    author.choose(u"Edit Content"_s, u"Edit Header"_s);
    EXPECT_EQ(placesOf(author), header);
}

// Tables show all their rows there, and move what stands below them.
TEST_F(Pages, AreLaidOutPreviewedSavedAndPrinted)
{
    {
        // The designer and its recorder end with this block, before the viewer gets a recorder of
        // its own.
        Author author(server);
        const platform::BrowserRecorder browser;
        begin(author);
        layOut(author);
        author.click(u"Preview"_s);
        EXPECT_EQ(printed(browser, u"print-3.pdf"_s), 3);
        save(author);
        openAgain(author);
        author.click(u"Preview"_s);
        // The browser has now been opened twice, and printed() takes the last address. The saved
        // layout must give as many pages as the unsaved one.
        EXPECT_EQ(printed(browser, u"print-4-again.pdf"_s), 3);
    }
    // A viewer's selection counts, too, though it has no place on paper.
    Author viewer(server, {.kind = Host::Kind::viewer, .viewsheet = u"Tamsin Energy/Papers"});
    const platform::BrowserRecorder browser;
    viewer.rest();
    viewer.click(u"Works"_s);
    viewer.harness.save(u"print-5-viewer"_s);
    viewer.key('P', {.ctrl = true});
    // The selection leaves the table fewer rows, and so the paper has two pages instead of three.
    EXPECT_EQ(printed(browser, u"print-6.pdf"_s), 2);
    EXPECT_THAT(server.errors, testing::IsEmpty());
}

}  // namespace
}  // namespace host
