/*
 * Links a text, a table and a chart of a new viewsheet to dashboards and to a web address, saves
 * it, and follows the links in the mobile client. The designer and the client share one server, so
 * the client sees just what was saved. The expected products and stores are queried from the
 * server's sample data and aren't written down here.
 */
#include "mobile/data/ServerManager.h"
#include "tests/mobile/Client.h"
#include "tests/sheets/stories/Elements.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

TEST_F(Elements, LinkToOtherDashboardsAndToTheWeb)
{
    begin(u"Samples/sales"_s);
    const std::pair<QString, int> tools[] = {{u"Chart"_s, 0}, {u"Text"_s, 7}, {u"Table"_s, 9}};
    for (const auto& [tool, column] : tools)
        author.drag(author.onRow(tool), author.inCell(column, 0));
    author.unfold({u"sales"_s});
    author.drag(author.onRow(u"Product"_s), within(u"Table1"_s, -40, 18));
    author.click(within(u"Chart1"_s, 210, 144));
    author.drag(author.onRow(u"Region"_s), within(u"Chart1"_s, 210, -54));
    author.drag(author.onRow(u"Revenue"_s), within(u"Chart1"_s, 10, 100));
    author.click(u"ExitEditing"_s);
    const auto link = [&](platform::Point at, const QString& item) {
        author.click(at);
        author.chooseAt(at, item);
    };

    link(author.middleOf(u"Text1"_s), u"Hyperlink..."_s);
    author.choose(u"Dashboard"_s, u"Company Overview"_s);
    author.harness.save(u"links-1-text"_s);
    author.click(u"OK"_s);
    // Before the dashboards have come, "OK" changes nothing.
    server.holdAnswers();
    link(author.middleOf(u"Text1"_s), u"Hyperlink..."_s);
    author.click(u"OK"_s);
    server.calmDown();
    author.rest();
    // The dialog has stayed open, and with the answers it shows the link that was set before. The
    // "OK" above mustn't have erased it.
    EXPECT_TRUE(author.shows(u"Company Overview"_s));
    author.click(u"OK"_s);

    link(within(u"Table1"_s, 40, 90), u"Hyperlink..."_s);
    author.click(u"Web Address"_s);
    author.write(u"javascript:alert(1)"_s);
    author.click(u"OK"_s);
    // The script address is refused with one error. It is cleared because the test ends by
    // expecting none.
    EXPECT_EQ(server.errors.size(), 1);
    server.errors.clear();
    author.key(platform::key::enter);
    author.click(u"Web Address"_s);
    // The braces hold the place of the cell's value. The quotation mark and the bar must be
    // escaped when the link is opened, as %22 and %7C.
    author.write(u"https://example.com/products?name={}&quote=\"|"_s);
    author.click(u"OK"_s);

    link(within(u"Chart1"_s, 90, 200), u"Hyperlink-Sum(Revenue)..."_s);
    author.choose(u"Dashboard"_s, u"Orrin Vale Foods/Sales/Store Ranking"_s);
    author.click(u"OK"_s);
    author.harness.save(u"links-2-linked"_s);
    author.click(u"Save"_s);
    author.write(u"Ways"_s);
    author.choose(u"Folder"_s, u"Quenby Freight"_s);
    author.click(u"OK"_s);

    // firstOf(u"Product FROM sales") runs "SELECT Product FROM sales LIMIT 1" and gives the first
    // value of its row.
    const auto firstOf = [&](const QString& sql) {
        return server.query(u"SELECT %1 LIMIT 1"_s.arg(sql))[0][0].toString();
    };
    mobile::Client client(2048, 1536, 320);
    mobile::ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
    const auto open = [&] {
        // Each link is followed from a fresh start, whatever the one before has opened.
        client.restart();
        client.tap(u"Quenby Freight"_s);
        client.harness.step(500);
        client.tap(u"Ways"_s);
    };
    open();
    client.tap(u"Text"_s);
    EXPECT_TRUE(client.shows(u"Company Overview"_s));

    open();
    const QString product = firstOf(u"Product FROM sales"_s);
    client.tap(product);
    EXPECT_THAT(
        client.browser.opened,
        testing::ElementsAre(Text(u"https://example.com/products?name=%1&quote=%22%7C"_s.arg(product))));

    // A bar takes its region along.
    EXPECT_TRUE(client.waitFor([] { return mobile::requestsUnderWay() == 0; }));
    client.harness.click(200, 300);
    client.tap(u"Store Ranking"_s);
    // "=" gives the best store of the East and "!=" the best one elsewhere. Without the region
    // both could be shown, so the first must be there and the second must not.
    const QString best = u"Store FROM sales WHERE Region %1 'East' GROUP BY 1 ORDER BY SUM(Revenue) DESC"_s;
    EXPECT_TRUE(client.shows(firstOf(best.arg(u"="_s))));
    client.harness.save(u"links-3-region"_s);
    EXPECT_FALSE(client.harness.find(firstOf(best.arg(u"!="_s))));
    EXPECT_THAT(server.errors, testing::IsEmpty());
}

}  // namespace
}  // namespace host
