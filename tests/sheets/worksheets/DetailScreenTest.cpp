/*
 * Drives the detail screen through simulated taps, drags, pinches and time steps, then checks what
 * is on the stage and which events were sent. One fixture opens a sheet on the sample server and
 * asks for the rows behind its table; the other feeds a hand-built block of rows to a scripted
 * pane. Answers arrive later than the gesture that asks for them, so a test settles or steps the
 * client before it looks at the result. Event counts add up over the life of a client, including
 * what the fixture's constructor sent.
 */
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSTitlePane.h"
#include "fl/gui/ws/table/DataCells.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "mobile/components/MiniToolbar.h"
#include "mobile/views/sheet/DetailView.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Frames.h"
#include "platform/navigation/Navigator.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/support/ScriptedWorksheet.h"
#include "tests/support/RunUntil.h"

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

// The million readings of the sample server, as the rows behind their table.
struct Readings : SampleClient
{
    // A density of 160 is the base at which one layout unit is one pixel, so the defaults describe
    // a tablet. The constructor returns with the detail screen already open, and tests start from
    // there.
    explicit Readings(double width = 1024, double height = 768, int density = 160)
        : SampleClient(width, height, density)
    {
        open(u"Tamsin Energy/Meter Readings"_s);
        pane().setShowDetailObject(pane().getObject(u"Readings"), true);
        pane().fireAssetEvent(make<fl::ShowDataEvent>(u"Readings", pane().getID()));
        // Without this wait the table might not exist yet, and the accessors below dereference
        // what they find without a check.
        settle();
    }
    fl::WSPreviewTable& table() { return *harness.find<fl::WSPreviewTable>(); }
    fl::HeaderCellComponent& header(std::size_t index) { return *table().getHeaders().at(index); }
    // The row counts from the top of the visible rows, not from the start of the table: after
    // scrolling to row 501, cell(0, 1) holds the meter of row 501. A cell that isn't a text field
    // ends the test with a bad cast.
    QString cell(int row, int col)
    {
        return dynamic_cast<platform::TextField&>(*harness.find<fl::DataCells>()->at(row, col))
            .text()
            .string();
    }
    // Takes the first value of the first row, so the query has to return at least one row.
    QString sql(const QString& query) { return server.query(query).at(0).at(0).toString(); }
    // The row is zero-based, so 999'999 is the last of a million. The query names no order and
    // relies on the server giving rows in the order the table shows them.
    QString meterOfRow(int row) { return sql(u"SELECT Meter FROM readings LIMIT 1 OFFSET %1"_s.arg(row)); }
    QString status() { return harness.find<MiniToolbar>()->getStatus().string(); }
    int count(const QString& event) const { return int(asked.count(event)); }
    // The table ends above the status bar, and no further row would fit.
    void expectFit()
    {
        // Both edges are compared in stage coordinates, because the table may be zoomed while the
        // status bar is not part of it.
        const double bottom = table().localToStage({0, table().height()}).y;
        const double bar = harness.find<MiniToolbar>()->localToStage({}).y;
        EXPECT_LE(bottom, bar);
        // The header height is in the table's own units and is scaled to the stage first. With a
        // height of 20 and a scale of 0.5, the gap below the table would have to stay under 20
        // pixels.
        EXPECT_GT(bottom + 2 * header(0).height() * table().toStage().m22(), bar);
        // The table must also reach the right edge of the stage; the one unit and one pixel allow
        // for rounding.
        EXPECT_GE(table().localToStage({table().width() + 1, 0}).x, harness.stage().width() - 1);
    }
};

// Fifty rows of three cells with none, one and two links, in a pane whose id the server chooses.
struct LinkedRows : ScriptedSheet
{
    explicit LinkedRows(const Text& id)
    {
        open({script::info("Text", "Total")});
        pane().setShowDetailObject(&view(u"Total"_s));
        // The pane's own id goes into the grid's keys before the grid is initialised below, which
        // ties the new pane to this sheet.
        gridKeys = {{u"vsid"_s, pane().getID().string()}};
        run({initGrid(id.string(), fl::AssetEntry::WORKSHEET, u"Rows"_s)});

        fl::WSPane& details = *harness.find<fl::WSPane>();
        details.addObject(fl::ScriptedWorksheet::tableInfo(u"T", {0, 0}), fl::AssetConstants::RUNTIME_MODE);
        run({sample::baseCommand("InitPreview",
                                 {{"__ID__", id.string()}, {"name", "T"}, {"vid", script::kSheet}})});

        // The block starts with its row count, its column count and a type for each column; the
        // cells follow row by row. The reader takes the values in the same sequence, so a value
        // written out of turn would shift everything behind it.
        sample::Bytes bytes;
        bytes.int32(50).int32(3).text("string").text("string").text("string").present();
        for (int cell = 0; cell < 150; ++cell) {
            // The column number doubles as the number of links. Cell 28 becomes "9.1" with one
            // link, and cell 29 becomes "9.2" with two.
            const QString text = u"%1.%2"_s.arg(cell / 3).arg(cell % 3);
            bytes.longText(text).int32(cell % 3);
            for (int link = 0; link < cell % 3; ++link)
                bytes.text(u"Link %1"_s.arg(link))
                    .text(uR"(open("https://example.org/%1/%2","_blank"))"_s.arg(text).arg(link))
                    .present()
                    .text("Tip");
        }
        const auto block = make<fl::XEmbeddedTable>();
        platform::ByteReader reader(bytes.data);
        block->parseData(reader);
        fl::ScriptedWorksheet::fill(details, u"T", 3, 1);
        // The 50 matches the row count at the head of the block, as the 3 passed to fill matches
        // its columns.
        details.loadTableData(u"T", fl::AssetConstants::RUNTIME_MODE, 1, 50, true, block, {});
        step(500);
    }
    fl::WSPreviewTable& table() { return *harness.find<fl::WSPreviewTable>(); }
};

}  // namespace

TEST(DetailScreenTest, PagesThroughAMillionRowsAndClosesItsPane)
{
    Readings client;
    client.harness.save(u"details-tablet"_s);
    EXPECT_EQ(client.status(), u"1 (1000000)");
    EXPECT_EQ(client.count(u"LoadTableDataEvent"_s), 1);

    // The swipe moves the first visible row from 1 to 31. It stays within the rows already loaded:
    // the count of two at the end covers the opening and the jump to the last row.
    client.harness.drag({300, 500}, {300, 200});
    client.harness.release();
    EXPECT_EQ(client.status(), u"31 (1000000)");

    platform::ScrollBar& bar = client.table().scrollBar();
    bar.userMove(bar.maximum());
    const int last = client.table().getVisibleRowCount() - 1;
    // Right after the jump the row is on screen but its values are not, so the cell has to be
    // blank rather than show a former row.
    EXPECT_EQ(client.cell(last, 0), u"");
    client.settle();
    EXPECT_EQ(client.cell(last, 1), client.meterOfRow(999'999));
    EXPECT_EQ(client.count(u"LoadTableDataEvent"_s), 2);

    // Closing with OK has to tell the server and also detach the detail pane from the sheet's
    // pane.
    client.tap(u"OK"_s);
    client.settle();
    EXPECT_FALSE(client.harness.find<DetailView>());
    EXPECT_EQ(client.count(u"CloseWorksheetEvent"_s), 1);
    EXPECT_FALSE(client.pane().getDetailPane());
}

TEST(DetailScreenTest, NewerRowsTakeThePlaceOfThoseBefore)
{
    Readings client;
    // Two answers come at once, while the first rows show.
    for (int i = 0; i < 2; ++i)
        client.pane().fireAssetEvent(make<fl::ShowDataEvent>(u"Readings", client.pane().getID()));
    // Three detail sheets have been asked for by now, one by the constructor and two by the loop.
    client.settle();
    // The long step gives the regular touch messages their turn, so a pane that was replaced but
    // still alive could show up in the count.
    client.harness.step(61000);
    client.settle();
    EXPECT_EQ(client.count(u"TouchAssetEvent"_s), 2);
    EXPECT_EQ(client.status(), u"1 (1000000)");
    client.tap(u"OK"_s);
    client.settle();
    EXPECT_FALSE(client.harness.find<DetailView>());
    // One close for each of the three sheets asked for, which shows that the replaced ones were
    // closed on the server too. The single context left below is the client's own sheet.
    EXPECT_EQ(client.count(u"CloseWorksheetEvent"_s), 3);
    EXPECT_EQ(client.pane().getAnalyzerContext()->getContexts().size(), 1u);
}

TEST(DetailScreenTest, FitsEveryZoomAndTurnAndComesToRest)
{
    // At density 480 one layout unit is three pixels, so this phone is 360 by 640 units.
    Readings client(1080, 1920, 480);
    client.harness.save(u"details-phone"_s);
    client.expectFit();
    // Kept so that the double tap further down can be checked against the scale at opening.
    const double scale = client.table().toStage().m22();
    client.table().scrollBar().userMove(40);

    // The pinch asks for a tenth, but the scale stops at its lower limit of 0.5.
    pinch(client.harness, {500, 900}, 0.1);
    client.settle();
    EXPECT_EQ(client.table().toStage().m22(), 0.5);
    client.expectFit();
    // Zooming changes how many rows fit, yet the first visible row has to stay the same.
    EXPECT_EQ(client.table().current(), 40);

    client.harness.rotate();
    client.settle();
    client.expectFit();
    // Two taps in quick succession make a double tap, which brings back the scale from before the
    // pinch. No time may be stepped between them.
    client.harness.tap(900, 500);
    client.harness.tap(900, 500);
    client.settle();
    EXPECT_EQ(client.table().toStage().m22(), scale);
    client.expectFit();

    client.harness.rotate();
    client.settle();
    // Read after settling, so that a further event during the next step means something keeps
    // running, such as a layout that triggers itself.
    const long events = platform::eventsSent();
    client.harness.step(5000);
    EXPECT_EQ(platform::eventsSent(), events);

    // The columns beyond the screen get their cells when they come into sight.
    const fl::DataCells& cells = *client.harness.find<fl::DataCells>();
    client.harness.drag({1000, 900}, {20, 900});
    client.harness.release();
    client.harness.step(2000);
    // The number of rendered columns is read after the drag, so this index is the last column that
    // has cells now.
    EXPECT_FALSE(client.cell(0, cells.renderedColumns() - 1).isEmpty());
    client.harness.save(u"details-phone-scrolled"_s);
}

// The rows may come while the screen still slides in, and most of it lies beyond the stage.
TEST(DetailScreenTest, AllColumnsInSightHaveTheirValuesHoweverEarlyTheyCome)
{
    for (const int density : {160, 480}) {
        // Scales the stage with the density: at 480 the factor is 3 and the stage is 2400 by 1800,
        // which keeps the same room for columns in both rounds.
        const double dp = density / 160.0;
        Readings client(800 * dp, 600 * dp, density);
        // The constructor has opened one detail screen already; it is closed so that the next one
        // slides in afresh.
        client.tap(u"OK"_s);
        client.settle();
        // Such a slow slide leaves time for the rows to arrive midway. It has to be set before the
        // event that opens the screen.
        platform::TransitionCover::duration = 5000;
        client.pane().fireAssetEvent(make<fl::ShowDataEvent>(u"Readings", client.pane().getID()));
        ASSERT_TRUE(test::runUntil([&] {
            // Small steps let the loop stop soon after the answer. The second load event is the
            // one to wait for, as the first belongs to the screen closed above.
            client.harness.step(16);
            return client.harness.find<DetailView>() && client.count(u"LoadTableDataEvent"_s) == 2 &&
                   requestsUnderWay() == 0;
        }));
        // The screen is still right of its final place, which proves that the rows came during the
        // slide.
        EXPECT_GT(client.harness.find<DetailView>()->localToStage({}).x, 0);
        // Longer than the slide of 5000, so the screen has arrived before its columns are counted.
        client.harness.step(6000);
        // A column counts as soon as its left edge is on the stage, so one that is cut off at the
        // right needs its values as well.
        const int inSight = int(std::ranges::count_if(client.table().getHeaders(), [&](const auto& header) {
            return header->localToStage({}).x < client.harness.stage().width();
        }));
        EXPECT_GT(inSight, 2);
        // An assertion rather than an expectation, because the loop below would otherwise ask for
        // cells that don't exist.
        ASSERT_GE(client.harness.find<fl::DataCells>()->renderedColumns(), inSight);
        for (int column = 0; column < inSight; ++column)
            EXPECT_FALSE(client.cell(0, column).isEmpty()) << column;
    }
}

TEST(DetailScreenTest, ColumnsAreSortedResizedAndMovedByAFinger)
{
    Readings client;
    // Gives a stage point measured leftwards from the right edge of a header; a negative distance
    // lies beyond that edge. It is worked out anew on each call, as widths and order change during
    // the test.
    const auto at = [&](std::size_t column, double fromRight) {
        return client.header(column).localToStage({client.header(column).width() - fromRight, 10});
    };
    for (int tap = 0; tap < 2; ++tap) {
        // The pause keeps the two taps from being taken for a double tap.
        client.harness.step(1000);
        client.harness.tap(at(1, 6).x, at(1, 6).y);
        client.settle();
    }
    // The second tap turns the order to descending, so the highest meter comes first.
    EXPECT_EQ(client.cell(0, 1), client.sql(u"SELECT MAX(Meter) FROM readings"_s));
    EXPECT_EQ(client.count(u"ResizeWorksheetEvent"_s), 0);

    const double width = client.header(1).width();
    // The finger starts 1 unit inside the edge and ends 40 beyond it. The column grows by 40 and
    // not by the 41 travelled, since the edge goes to where the finger is.
    client.harness.drag(at(1, 1), at(1, -40));
    client.harness.release();
    client.settle();
    EXPECT_EQ(client.header(1).width(), width + 40);
    EXPECT_EQ(client.count(u"SetColumnWidthsEvent"_s), 1);
    client.harness.save(u"details-sorted"_s);

    const Text moved = client.header(1).data();
    client.harness.drag(at(1, 60), at(2, 12));
    client.harness.release();
    client.settle();
    EXPECT_EQ(client.header(2).data(), moved);
    // The width set above has to travel with the column to its new place, and so does the
    // selection.
    EXPECT_EQ(client.header(2).width(), width + 40);
    EXPECT_TRUE(client.header(2).isSelected());
}

TEST(DetailScreenTest, LinksAreFollowedInAnyPaneAndOnlyAPreviewCannotCollapse)
{
    for (const bool isPreview : {true, false}) {
        LinkedRows rows(isPreview ? Text(u"__PREVIEW_WORKSHEET__1") : Text(u"rows"));
        // The cell has two links, and its tip joins theirs with a slash.
        EXPECT_EQ(dynamic_cast<platform::Component&>(*rows.harness.find(u"0.2"_s)).toolTip(), u"Tip/Tip");

        // A swipe that begins on a link scrolls, and the links go along with their rows.
        const platform::Point from = rows.harness.find(u"9.1"_s)->localToStage({20, 9});
        rows.harness.drag(from, {from.x, from.y - 50});
        rows.harness.release();
        rows.step(1000);
        // The cell pressed at the start of the swipe has a link, but none may open; the list of
        // opened pages below would show it.
        EXPECT_EQ(rows.table().current(), 5);
        // "7.0" has no link and opens nothing, "7.1" has one and opens it at once. "8.2" has two
        // and offers a choice, from which "Link 1" takes the second.
        for (const QString& text : {u"7.0"_s, u"7.1"_s, u"8.2"_s, u"Link 1"_s}) {
            rows.tap(text);
            rows.step(1000);
        }
        EXPECT_EQ(rows.browser.opened,
                  (std::vector<Text>{u"https://example.org/7.1/0", u"https://example.org/8.2/1"}));

        rows.tap(*rows.table().getHeaders().at(1), {20, 9});
        EXPECT_TRUE(rows.table().isColumnSelected());
        rows.harness.save(isPreview ? u"details-preview"_s : u"details-plain"_s);
        rows.step(1000);
        // A double tap on the title collapses a table, except in a pane whose id marks it as a
        // preview.
        rows.tap(rows.table().getTitlePane(), {100, 9});
        rows.tap(rows.table().getTitlePane(), {100, 9});
        EXPECT_EQ(rows.sent(u"IconizeAssemblyEvent"_s).size(), isPreview ? 0u : 1u);
    }
}

TEST(DetailScreenTest, ABlockThatNeverCameIsAskedForAgainAndTheBackKeyLeaves)
{
    Readings client;
    client.server.dropNext(3);
    client.table().scrollBar().userMove(500);
    client.settle();
    EXPECT_EQ(client.cell(0, 0), u"");
    // This OK does not close the detail screen: the table is still used on the next line.
    client.tap(u"OK"_s);
    // Moving by a single row is enough to have the lost block asked for again.
    client.table().scrollBar().userMove(501);
    client.settle();
    EXPECT_EQ(client.cell(0, 1), client.meterOfRow(501));

    client.harness.back();
    client.settle();
    EXPECT_FALSE(client.harness.find<DetailView>());
    // Leaving by the back key sends no close, unlike the OK button, and the sheet's pane stays on
    // the stage.
    EXPECT_EQ(client.count(u"CloseWorksheetEvent"_s), 0);
    EXPECT_TRUE(client.pane().isOnStage());
}

}  // namespace mobile
