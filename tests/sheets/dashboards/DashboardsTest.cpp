/*
 * Drives whole dashboards by simulated touch on two screens and compares the texts they show with
 * SQL results from the sample server. A typical test opens a sheet, touches a text, chooses a
 * toolbar action and then hands `expectShown` a query for what must now be visible. Texts on
 * screen and cells from the database are both joined with "|", so the comparison is one of plain
 * strings. The harness, the server and the list `asked` come from SampleClient and carry state
 * from one step to the next. So the order matters: each selection narrows what the following
 * queries must describe.
 */
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/base/VSObjectObj.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/ws/table/DataCells.h"
#include "fl/gui/ws/table/WSPreviewTable.h"
#include "mobile/components/MiniToolbar.h"
#include "mobile/util/MobileTool.h"
#include "platform/control/pane/ScrollBar.h"
#include "tests/sheets/support/SampleClient.h"

#include <gmock/gmock.h>

#include <QLocale>

using namespace Qt::StringLiterals;
using testing::IsEmpty;

namespace mobile {

namespace {

using platform::DisplayObject;
using platform::Point;

// One set of test parameters. Sizes are in pixels, and lengths in the tests are in units of 1/160
// inch, so the phone's 1080 x 1920 at density 480 makes 360 x 640 units.
struct Screen
{
    // Becomes part of the test names, where GoogleTest accepts only letters, digits and
    // underscores, and it must differ between screens.
    const char* name;
    int width, height, density;
};

// GoogleTest finds this by the argument's namespace, and PrintToStringParamName turns its output
// into the test's suffix. Printing more than the name would put characters there that a test name
// can't have.
void PrintTo(const Screen& screen, std::ostream* out)
{
    *out << screen.name;
}

// These tests work by touch alone, read only what shows, and take what must show from the data itself.
class DashboardsTest : public testing::TestWithParam<Screen>, protected SampleClient
{
protected:
    DashboardsTest() : SampleClient(GetParam().width, GetParam().height, GetParam().density) {}

    // Runs after a test even if an ASSERT ended its body early, so a request or a trace that went
    // wrong fails tests whose visible texts were right.
    void TearDown() override
    {
        EXPECT_THAT(asked.filter(u"error"_s), IsEmpty());
        EXPECT_THAT(harness.traces(), IsEmpty());
    }

    // Turns density-independent units into pixels: dp(8) is 24 at density 480 and 8 at density
    // 160.
    double dp(double units) const { return units * GetParam().density / 160; }
    void save(const char* name)
    {
        harness.save(u"%1-%2"_s.arg(QLatin1StringView(GetParam().name), QLatin1StringView(name)));
    }

    // Scrolls the sheet by its margin until the object is in sight, above the toolbar.
    void reveal(const QString& name)
    {
        // Ends after 30 drags, or after two that moved nothing, as at either end of the sheet. It
        // then returns without a failure, and the caller's own check has to notice.
        for (int drags = 0, inVain = 0; drags < 30 && inVain < 2; ++drags) {
            const double top = view(name).localToStage({0, 0}).y - dp(64);
            const double below =
                view(name).localToStage({0, view(name).height()}).y - (GetParam().height - dp(60));
            // Positive scrolls down, negative scrolls back. An object hanging out below moves up
            // by what is hidden, but no further than its top allows, so one taller than the screen
            // stops with its top in sight. On the tablet, a top at 900 and a bottom at 1100 give
            // 836 and 392: the way is 392, cut to 150, and the next drags take 150 and 92.
            const double way = std::clamp(top < -dp(8) ? top : std::clamp(below, 0.0, std::max(top, 0.0)),
                                          -dp(150), dp(150));
            if (std::abs(way) < dp(12))
                return;
            // The drags start at changing heights, since the thumb of a slider reaches into the margin.
            const Point from{dp(5), GetParam().height / 2.0 + dp(80) * (drags % 2)};
            // The finger goes against the scrolling, hence the minus. The 10 extra units in the
            // same direction make up for the slip that still counts as a tap before a drag begins.
            harness.drag(from, {from.x, from.y - way - std::copysign(dp(10), way)});
            // A finger that rests before it lifts throws nothing.
            harness.step(300);
            harness.release();
            settle();
            // Counts a drag after which the top is exactly where it was. One is forgiven, because
            // the next drag starts at the other height.
            inVain += view(name).localToStage({0, 0}).y - dp(64) == top;
        }
    }

    // The parts of an object that show a text, in the order of reading.
    std::vector<DisplayObject*> partsOf(const QString& name)
    {
        std::vector<DisplayObject*> parts;
        DisplayObject* const whole = &view(name);
        // The search serves as a walk through the tree: the predicate collects what it wants and
        // returns false, so no find ends it early.
        harness.findWhere([&](DisplayObject& part) {
            // Climbs from a part that shows text to the root and keeps the part if the object is
            // on the way. The object itself counts too, as the climb starts at the part.
            for (DisplayObject* above = &part; above && !part.shownText().isNoneOrEmpty();
                 above = above->parent()) {
                if (above == whole)
                    parts.push_back(&part);
            }
            return false;
        });
        // Sorts by bands of 36 units, then by the left edge, so that parts of one line with
        // slightly different heights still read left to right. At density 160, middles at 40 and
        // 60 share band 1, while 72 opens band 2. Equal keys keep the order of the walk.
        std::ranges::stable_sort(parts, {}, [&](DisplayObject* part) {
            const Point middle = part->localToStage({0, part->height() / 2});
            return std::pair(int((middle.y - whole->localToStage({0, 0}).y) / dp(36)), middle.x);
        });
        return parts;
    }

    // Gives for example "Dairy|€1,200", or an empty string if the object shows no text.
    std::string read(const QString& name)
    {
        QStringList texts;
        for (DisplayObject* part : partsOf(name))
            texts << part->shownText().string();
        return texts.join(u'|').toStdString();
    }

    // Taps the first part, in reading order, whose whole text equals the given one; a mere portion
    // of a text doesn't match. If none does, the ASSERT leaves this method but not the test, which
    // goes on without the tap.
    void touch(const QString& name, const QString& text)
    {
        reveal(name);
        const auto parts = partsOf(name);
        const auto part = std::ranges::find(parts, Text(text), &DisplayObject::shownText);
        ASSERT_NE(part, parts.end()) << text.toStdString() << " is not in " << read(name);
        harness.tap(**part);
        rest();
    }

    // Chooses an action of the toolbar, which on a phone may lie behind "More".
    void choose(const QString& action)
    {
        // The action is looked up by its text first, and the full list is opened only if that
        // fails. The pause after it lets the list appear before the tap looks for the text again.
        if (!harness.find(action))
            harness.find<MiniToolbar>()->showAllActions();
        rest();
        harness.tapText(action);
        rest();
    }

    // Waits long enough for the next tap not to make a double tap.
    void rest()
    {
        settle();
        harness.step(600);
        settle();
    }

    // All cells of a query's rows, joined as `read` does it.
    std::string truth(const QString& sql)
    {
        QStringList texts;
        // The rows are flattened, so (A, 1) and (B, 2) become "A|1|B|2", which is how `read` gives
        // a table whose cells each show one text.
        for (const QVariantList& row : server.query(sql))
            texts << QVariant(row).toStringList();
        // An empty result would join to an empty string, which is a substring of everything, and
        // `expectShown` would then pass whatever the screen showed.
        EXPECT_THAT(texts, testing::Not(IsEmpty()));
        return texts.join(u'|').toStdString();
    }

    // The query may cover just a stretch of what shows, without headers or later rows, but its
    // cells must follow one another on screen without a gap. Column order and ORDER BY are thus
    // part of the expectation.
    void expectShown(const QString& name, const QString& sql)
    {
        reveal(name);
        EXPECT_THAT(read(name), testing::HasSubstr(truth(sql))) << name.toStdString();
    }

    // Reads the detail screen page by page to its end, in the first columns: a phone shows no more.
    void expectDetails(const QString& sql)
    {
        const auto rows = server.query(sql);
        ASSERT_THAT(rows, testing::Not(IsEmpty()));
        fl::WSPreviewTable* table = harness.find<fl::WSPreviewTable>();
        ASSERT_TRUE(table);
        // The toolbar's status must give the full number of rows, not just those that fit on the
        // page, such as "1 (25)" for 25 rows.
        EXPECT_EQ(harness.find<MiniToolbar>()->getStatus().string(), u"1 (%1)"_s.arg(rows.size()));

        const fl::DataCells& cells = *harness.find<fl::DataCells>();
        for (int row = 0; row < rows.size(); ++row) {
            // Turns the page once the wanted row lies beyond those shown. With 10 rows a page, the
            // bar is moved at row 10 and again at row 20.
            if (row >= table->current() + cells.rowCount()) {
                table->scrollBar().userMove(row);
                settle();
            }
            for (int col = 0; col < rows[row].size(); ++col) {
                // The place on the page is counted from `current()`, read anew each time, since
                // the table may stop short of the wanted row near its end. If 25 rows end with 15
                // as the first one shown, row 20 is at place 5.
                const auto* cell = dynamic_cast<DisplayObject*>(cells.at(row - table->current(), col));
                ASSERT_TRUE(cell);
                ASSERT_EQ(cell->shownText().string(), rows[row][col].toString()) << "in row " << row;
            }
        }
    }
};

// An aggregate, so it sums over whatever group or filter the query around it sets. A sum of
// 1234567.4 gives "€1,234,567".
const QString kMoney = u"printf('€%,d', round(SUM(Revenue)))"_s;

}  // namespace

TEST_P(DashboardsTest, TheOverviewIsFilteredSortedAndDrilled)
{
    open(u"Company Overview"_s);
    save("overview");
    expectShown(u"Orders"_s, u"SELECT printf('%,d', COUNT(*)) FROM sales"_s);

    touch(u"Region"_s, u"West"_s);
    const QString west = u" FROM sales WHERE Region = 'West'"_s;
    expectShown(u"Orders"_s, u"SELECT printf('%,d', COUNT(*))"_s + west);
    expectShown(u"Margin"_s, u"SELECT printf('%.1f%%', 100.0 * SUM(Profit) / SUM(Revenue))"_s + west);
    // Gives three amounts per category, for 2024, 2025 and both together, in the order of the
    // table's columns. The iif counts the other year's rows as 0, so that a single GROUP BY is
    // enough.
    const QString years =
        u"printf('€%,d', SUM(iif(Year = '2024', Revenue, 0))), printf('€%,d', SUM(iif(Year = '2025', Revenue, 0))), "_s +
        kMoney;
    expectShown(u"Summary"_s, u"SELECT Category, "_s + years + west + u" GROUP BY 1 ORDER BY 1"_s);

    // The touched cell tells which column is sorted. Categories stood in ascending order before,
    // so the action must turn them round.
    touch(u"Summary"_s, u"Dairy"_s);
    choose(u"Sort Column"_s);
    expectShown(u"Summary"_s, u"SELECT Category, "_s + years + west + u" GROUP BY 1 ORDER BY 1 DESC"_s);

    touch(u"Summary"_s, u"Produce"_s);
    choose(u"Drill Down"_s);
    save("overview-drilled");
    // After the drill, products stand where categories stood. One product with its amount for 2024
    // is enough, since these two cells are neighbours in the row.
    expectShown(u"Summary"_s,
                u"SELECT Product, "_s + kMoney + west + u" AND Product = 'Berries' AND Year = '2024'"_s);
}

TEST_P(DashboardsTest, ATurnedScreenIsFilledAnewAndKeepsTheSelection)
{
    open(u"Company Overview"_s);
    touch(u"Region"_s, u"South"_s);
    harness.rotate();
    rest();
    save("overview-turned");
    // The turned screen is as wide as it was high, so the last card must end 12 units before the
    // old height: at 1884 on the phone and 756 on the tablet, give or take a pixel.
    const platform::Rect last = view(u"SummaryCard"_s).getPixelBounds();
    EXPECT_NEAR(last.x + last.width, GetParam().height - dp(12), 1);
    // Read without `reveal`, which measures against the height of the parameter, that is, of the
    // screen before the turn.
    EXPECT_EQ(read(u"Orders"_s),
              truth(u"SELECT printf('%,d', COUNT(*)) FROM sales WHERE Region = 'South'"_s));
}

TEST_P(DashboardsTest, AnAnswerThatIsCutComesWholeAtTheNextAttempt)
{
    open(u"Company Overview"_s);
    // Comes after the opening, so that the cut falls on an answer to the touch and not on the
    // sheet's own loading. The count for South can then show only if the client recovers by
    // itself.
    server.cutNext();
    touch(u"Region"_s, u"South"_s);
    expectShown(u"Orders"_s, u"SELECT printf('%,d', COUNT(*)) FROM sales WHERE Region = 'South'"_s);
}

TEST_P(DashboardsTest, TheRowsBehindACellOrABarAreItsOwn)
{
    open(u"Company Overview"_s);
    touch(u"Region"_s, u"West"_s);
    // The first columns of the detail screen. The conditions for region, category and year are
    // added separately, so the same columns serve for the cell and for the bar.
    const QString rows = u"SELECT Day, Product, printf('€%,d', round(Revenue))"_s;
    const QString west = u" FROM sales WHERE Region = 'West'"_s;
    const QString cell = west + u" AND Category = 'Dairy' AND Year = '2025'"_s;
    // The cell is found by its own amount, which the database supplies, so no figure has to be
    // written into the test.
    touch(u"Summary"_s, QString::fromStdString(truth(u"SELECT "_s + kMoney + cell)));
    choose(u"Show Details"_s);
    save("details");
    expectDetails(rows + cell);
    choose(u"OK"_s);

    // A bar shows no text to search for, so it is found by its geometry: the bounds of the third
    // area, in the plot's coordinates, are carried over to the stage.
    const auto touchThirdBar = [&] {
        reveal(u"Categories"_s);
        const auto& chart = view<fl::VSChartObj>(u"Categories"_s);
        const platform::Rect bar = chart.getChartArea()->getPlotArea()->getAllAreas().at(2)->getBounds();
        const Point middle = chart.getPlot().localToStage({bar.x + bar.width / 2, bar.y + bar.height / 2});
        harness.tap(middle.x, middle.y);
        rest();
    };
    touchThirdBar();
    choose(u"Show Details"_s);
    expectDetails(rows + west + u" AND Category = 'Drinks'"_s);

    // Going back leaves the pane open, and the next rows come in another one.
    harness.back();
    rest();
    touchThirdBar();
    // Unlike the details, this shows the chart's own summed values, one row per category.
    choose(u"Show Data"_s);
    save("data");
    expectDetails(u"SELECT Category, printf('€%,d', round(SUM(Profit)))"_s + west +
                  u" GROUP BY 1 ORDER BY 1"_s);
}

TEST_P(DashboardsTest, DetailsThatComeWhileTheDashboardIsLeftAreLeftToo)
{
    const QString explorer = u"Orrin Vale Foods/Sales/Sales Explorer"_s;
    // Leaves the dashboard between the request for details and its answer. The action is brought
    // into view before the answers are held, so that the tap is all that remains to be done.
    // `calmDown` must follow `leave`, or the details could arrive while the dashboard still shows.
    const auto leaveBeforeDetails = [&](const std::function<void()>& leave) {
        touch(u"Summary"_s, u"Dairy"_s);
        if (!harness.find(u"Show Details"_s))
            harness.find<MiniToolbar>()->showAllActions();
        rest();
        server.holdAnswers();
        harness.tapText(u"Show Details"_s);
        harness.step(100);
        leave();
        harness.step(100);
        server.calmDown();
        rest();
        EXPECT_FALSE(harness.find<fl::WSPreviewTable>());
    };
    // Opened first so that it is listed under "Recent" when the first case leaves for it.
    open(explorer);
    open(u"Company Overview"_s);
    leaveBeforeDetails([&] {
        harness.tapText(u"Recent"_s);
        harness.step(100);
        DisplayObject* entry = harness.findWhere([](DisplayObject& part) {
            const Text shown = part.shownText();
            return shown && shown.view().endsWith(u"/Sales Explorer");
        });
        ASSERT_TRUE(entry);
        harness.tap(*entry);
    });
    // The object "Channel" belongs to the explorer, so finding it proves that the other sheet has
    // taken over the pane.
    EXPECT_TRUE(pane().getObject(u"Channel"));

    open(u"Company Overview"_s);
    leaveBeforeDetails([&] { harness.back(); });
    EXPECT_FALSE(MobileTool::isShowingViewsheet());
}

TEST_P(DashboardsTest, ExploringLeadsToTheRanking)
{
    open(u"Orrin Vale Foods/Sales/Sales Explorer"_s);
    save("explorer");
    touch(u"Channel"_s, u"Online"_s);
    // Only the day is touched; the expected date 2025-12-17 means that the calendar must already
    // stand at December 2025.
    touch(u"Days"_s, u"17"_s);
    save("explorer-filtered");
    // Amounts of 1000 and more are shown in thousands with three significant digits: 12345.6 gives
    // "€12.3", while 850 stays "€850". A unit may follow, since only a substring is compared.
    expectShown(
        u"Products"_s,
        u"SELECT Category, printf('€%.3g', SUM(Revenue) / iif(SUM(Revenue) < 1000, 1.0, 1000.0)) FROM sales "
        "WHERE Channel = 'Online' AND Day = '2025-12-17' GROUP BY 1 LIMIT 1"_s);

    touch(u"Ranking"_s, u"Open the store ranking"_s);
    touch(u"Region"_s, u"North"_s);
    const QString stores =
        u"SELECT Store, "_s + kMoney + u" FROM sales WHERE Region = 'North' GROUP BY 1 ORDER BY "_s;
    // 'Growth' is the text that comes just before the first store, so joining it to the row pins
    // that store to the top. Without it, the row would be found anywhere in the table.
    expectShown(u"Stores"_s, u"SELECT 'Growth', * FROM ("_s + stores + u"SUM(Revenue) DESC LIMIT 1)"_s);
    touch(u"Stores"_s, u"Revenue"_s);
    choose(u"Sort Column"_s);
    expectShown(u"Stores"_s, u"SELECT 'Growth', * FROM ("_s + stores + u"SUM(Revenue) LIMIT 1)"_s);
    save("ranking");
}

TEST_P(DashboardsTest, AMillionRowsAreSortedAndFiltered)
{
    open(u"Tamsin Energy/Meter Readings"_s);
    save("readings");
    expectShown(u"Count"_s, u"SELECT printf('%,d', COUNT(*)) FROM readings"_s);
    const QString row = u"SELECT Day, Meter, District, printf('%.1f', Used) FROM readings "_s;
    // OFFSET 3 checks the fourth row, which must follow the order of the table before any sorting.
    expectShown(u"Readings"_s, row + u"LIMIT 1 OFFSET 3"_s);

    touch(u"Readings"_s, u"kWh"_s);
    choose(u"Sort Column"_s);
    // With rowid as the second key, equal readings must keep their former order, and the first row
    // is determined even among ties.
    expectShown(u"Readings"_s, row + u"ORDER BY Used, rowid LIMIT 1"_s);
    touch(u"Meter"_s, u"M-0003"_s);
    // The filter must leave the sorting in place: the row checked is the third smallest reading of
    // this meter.
    expectShown(u"Readings"_s, row + u"WHERE Meter = 'M-0003' ORDER BY Used, rowid LIMIT 1 OFFSET 2"_s);
    EXPECT_EQ(read(u"Count"_s), "1,000");
}

TEST_P(DashboardsTest, WhatWasSavedIsThereAtTheNextOpening)
{
    const QString path = u"Quenby Freight/Warehouse/Stock Orders"_s;
    open(path);
    save("orders");
    touch(u"Orders"_s, u"120"_s);
    choose(u"Edit Cell"_s);
    replaceText(u"200"_s);
    harness.key(platform::key::enter);
    rest();
    touch(u"Shift"_s, u"Night"_s);
    save("orders-changed");
    // The database must still hold the old values, as edits stay with the client until "Save" is
    // touched. The two tables are joined without a condition, and LIMIT 1 takes one combined row.
    EXPECT_EQ(truth(u"SELECT Quantity, Shift FROM orders, dispatch LIMIT 1"_s), "120|Early");
    touch(u"Save"_s, u"Save"_s);
    EXPECT_EQ(truth(u"SELECT Quantity, Shift FROM orders, dispatch LIMIT 1"_s), "200|Night");

    harness.back();
    rest();
    open(path);
    // Compared with the database after a fresh opening, so both texts come from what was stored
    // and not from the edited sheet left before.
    expectShown(u"Orders"_s, u"SELECT Article, Supplier, Quantity FROM orders LIMIT 1"_s);
    expectShown(u"Value"_s, u"SELECT printf('€%,d', round(SUM(Quantity * Price))) FROM orders"_s);
}

TEST_P(DashboardsTest, ABudgetIsTakenAsItsCellShowsIt)
{
    open(u"Quenby Freight/Warehouse/Stock Orders"_s);
    touch(u"Budgets"_s, u"€1,000"_s);
    choose(u"Edit Cell"_s);
    // Typed with currency sign and thousands separator, just as the cell shows it, and it must be
    // stored as the number 1250.
    replaceText(u"€1,250"_s);
    harness.key(platform::key::enter);
    rest();
    EXPECT_EQ(truth(u"SELECT CAST(Budget AS INTEGER) FROM budgets WHERE Supplier = 'Inkline'"_s), "1250");
    expectShown(u"Budgets"_s, u"SELECT 'Inkline', '€1,250'"_s);

    touch(u"Budgets"_s, u"€1,250"_s);
    choose(u"Edit Cell"_s);
    // Two Arabic-Indic nines, which must be understood as 99 and shown in the cell's own format.
    replaceText(u"\u0669\u0669"_s);
    harness.key(platform::key::enter);
    rest();
    expectShown(u"Budgets"_s, u"SELECT 'Inkline', '€99'"_s);
}

TEST_P(DashboardsTest, TheGridIsWatchedHourByHour)
{
    open(u"Tamsin Energy/Grid Load"_s);
    save("grid");
    // The sheet is expected to move on by itself: after each reading the clock advances by 5000
    // with no touch, and the second pass must find hour 18.
    for (const char16_t* hour : {u"17", u"18"}) {
        EXPECT_EQ(read(u"Heading"_s), u"Grid at %1:00"_s.arg(hour).toStdString());
        EXPECT_THAT(
            read(u"Districts"_s),
            testing::HasSubstr(
                truth(u"SELECT 'Total', printf('%.1f', SUM(Load)), SUM(Capacity) FROM loads WHERE Hour = "_s +
                      QStringView(hour).toString())));
        harness.step(5000);
        settle();
    }
    touch(u"Views"_s, u"Meters"_s);
    save("grid-meters");
    // The chart's plot area must have been fetched from the server as an image, which no text on
    // the screen could prove.
    EXPECT_TRUE(asked.contains(u"getAssemblyImage Meters plot_area"_s));
    touch(u"Outages.District"_s, u"Hillside"_s);
    expectShown(
        u"Outages.Longest"_s,
        u"SELECT Day, District, Cause, Minutes FROM outages WHERE District = 'Hillside' ORDER BY 4 DESC LIMIT 3"_s);
    save("grid-outages");
}

TEST_P(DashboardsTest, VariablesAreAskedForFirst)
{
    open(u"Quenby Freight/Fleet/On-Time Delivery"_s);
    save("delivery-variables");
    // Both depots are tapped, yet the rows expected below are those of Fenwick alone.
    tap(u"Ashgate"_s);
    tap(u"Fenwick"_s);
    tap(u"OK"_s);
    rest();
    tap(u"OK"_s);
    rest();
    save("delivery");
    // The comparison yields 0 or 1, so its average is the share of deliveries with a delay of at
    // most 10: three out of four give "75.0%".
    expectShown(u"Drivers"_s,
                u"SELECT Driver, COUNT(*), printf('%.1f%%', 100 * AVG(Delay <= 10)) FROM deliveries "
                "WHERE Depot = 'Fenwick' GROUP BY 1 ORDER BY 3 DESC"_s);
}

TEST_P(DashboardsTest, AQuestionIsAskedFirst)
{
    open(u"My Reports/Sales Targets"_s);
    tap(u"Yes"_s);
    rest();
    save("targets");
    // No filter is touched here, so region, year and quarter must already be set when the sheet
    // opens after "Yes".
    expectShown(u"Regions"_s,
                u"SELECT Region, "_s + kMoney +
                    u" FROM sales WHERE Region = 'South' AND Year = '2025' AND Quarter = 'Q1'"_s);
}

// Every test runs on both screens. The phone has 360 x 640 units and the tablet 1024 x 768, so
// scrolling and the toolbar's hidden actions matter mostly on the phone.
INSTANTIATE_TEST_SUITE_P(Screens, DashboardsTest,
                         testing::Values(Screen{"phone", 1080, 1920, 480}, Screen{"tablet", 1024, 768, 160}),
                         testing::PrintToStringParamName());

}  // namespace mobile
