/*
 * Runs a client on a small generated database, makes a choice in a filter or an input, deletes
 * rows behind the client's back and refreshes. The choice must still be shown, and the counter
 * beside it must show how many rows are left for that same choice. The fixture writes data and
 * dashboard into a folder of its own, and open() then starts a new client on it. Each case goes
 * through choosing, deleting, refreshing and turning, with chosenIn() and counts() as the checks.
 */
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "platform/control/button/ToggleButton.h"
#include "platform/control/list/ComboBox.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/support/SampleClient.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;

namespace {

// Twenty rows for each month of a year.
const QString kData =
    uR"(
CREATE TABLE goods (Kind TEXT, Region TEXT, City TEXT, Month TEXT, Day DATE);
WITH RECURSIVE numbers(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM numbers WHERE n < 239)
INSERT INTO goods SELECT
    json_extract('["Cocoa", "Milk", "Tea"]', '$[' || (n % 3) || ']'),
    json_extract('["North", "South"]', '$[' || (n % 2) || ']'),
    json_extract('["Alby", "Brim", "Cove", "Dale"]', '$[' || (n % 4) || ']'),
    substr(date('2024-01-01', '+' || (n / 20) || ' months'), 1, 7),
    date('2024-01-01', '+' || (n / 20) || ' months', '+' || (n % 20) || ' days')
FROM numbers;)"_s;

// Count follows the filters, while Picked, One and Some each follow a single input: Pick, Radio
// and Checks. These inputs have initial values, so their cases need no tap.
const QString kDashboard =
    uR"(
description = Goods
from = goods
[text Count]
value = Count | COUNT(*) | integer
size = 2 60
[text Picked]
value = Picked | (SELECT COUNT(*) FROM goods WHERE Kind = :Pick) | integer
size = 2 60
[text One]
value = One | (SELECT COUNT(*) FROM goods WHERE Kind = :Radio) | integer
size = 2 60
[text Some]
value = Some | (SELECT COUNT(*) FROM goods WHERE Kind IN (SELECT value FROM json_each(@Checks))) | integer
size = 2 60
[combo Pick]
choices = SELECT DISTINCT Kind FROM goods ORDER BY 1
initial = Tea
size = 4 60
[list Kinds]
column = Kind
size = 3 200
[tree Places]
column = Region
column = City
size = 3 200
[radios Radio]
choices = SELECT DISTINCT Kind FROM goods ORDER BY 1
initial = Tea
size = 3 200
[checks Checks]
choices = SELECT DISTINCT Kind FROM goods ORDER BY 1
initial = Milk | Tea
size = 3 200
[range Months]
column = Month
size = 6 100
[calendar Days]
column = Day
size = 6 260
)"_s;

class MovedDataTest : public testing::Test
{
protected:
    MovedDataTest()
    {
        folder.write(u"data/goods.sql"_s, kData);
        folder.write(u"dashboards/Goods/dashboard.txt"_s, kDashboard);
    }
    void open()
    {
        // The cases need a new client to start with all the rows again, though the case before has
        // deleted some.
        client.reset();
        client.emplace(1024, 1100, 160, folder.path());
        client->open(u"Goods"_s);
    }
    void touch(const QString& name, const QString& text)
    {
        client->harness.tap(partOf(client->harness, client->view(name), text));
        client->settle();
    }
    void drag(const QString& name, int from, int to)
    {
        auto& slider = client->view<fl::VSTimeSliderObj>(name);
        // Ticks count from 0, so 11 is December and 3 is April. Dragging from 11 to 3 pulls the
        // upper end in and leaves 2024-01..2024-04.
        const auto at = [&](int tick) {
            return slider.localToStage({slider.track().xOf(tick), slider.height() / 2});
        };
        client->harness.drag(at(from), at(to));
        client->harness.release();
        client->settle();
    }
    // What the object shows as chosen.
    QString chosenIn(const QString& name)
    {
        const fl::VSObject& view = client->view(name);
        if (const auto* slider = dynamic_cast<const fl::VSTimeSliderObj*>(&view))
            return slider->getThumbLabel().string();
        QStringList chosen;
        if (const auto* list = dynamic_cast<const fl::VSSelectionListObj*>(&view)) {
            for (const Ref<fl::SelectionValue>& value : fl::valuesOf(list->getSelectionList())) {
                // Being selected in the data isn't enough; the label must also be among the rows
                // in sight.
                if (value->isSelected() && rowsOf(view).contains(value->getLabel().string()))
                    chosen << value->getLabel().string();
            }
        }
        // Used as a walk through all parts, not as a search. A calendar is read from its text,
        // where "Days: 2024-12-15" gives "2024-12-15".
        client->harness.findWhere([&](platform::DisplayObject& part) {
            const auto* toggle = dynamic_cast<platform::ToggleButton*>(&part);
            const auto* combo = dynamic_cast<platform::ComboBox*>(&part);
            if (part.isInside(&view) && toggle && toggle->isSelected())
                chosen << toggle->label().string();
            else if (part.isInside(&view) && combo)
                chosen << combo->text().string();
            else if (part.isInside(&view) && part.shownText().string().startsWith(u"Days: "_s))
                chosen << part.shownText().string().mid(6);
            // False keeps the walk going, so that several ticked boxes add up, as in "Milk Tea".
            return false;
        });
        return chosen.join(u' ');
    }
    bool counts(const QString& name, const QString& condition)
    {
        // The expected number comes straight from the database, so it doesn't depend on how the
        // client applied the choice.
        const QString rows =
            server().query(u"SELECT COUNT(*) FROM goods WHERE "_s + condition).front().front().toString();
        return client->harness.findWhere([&](platform::DisplayObject& part) {
            return part.isInside(&client->view(name)) && part.shownText() == rows;
        });
    }
    sample::SampleServer& server() { return client->server; }

    // Declared before the client, so it is destroyed after it and the files outlive their user.
    OwnFolder folder;
    std::optional<SampleClient> client;
};

}  // namespace

TEST_F(MovedDataTest, AChoiceThatIsNoLongerAmongTheDataStaysThatChoice)
{
    // There are 240 rows, 80 of each kind. With Tea chosen and its rows deleted, Count must show
    // 0; a dropped choice would show the 160 that are left. January to April hold 80 rows, so 60
    // remain when either end month is deleted and none when all four are. Milk and Tea together
    // fall from 160 to 80.
    const struct
    {
        const char* object;
        std::function<void()> choose;
        const char *shown, *gone, *counter, *condition;
    } cases[] = {
        {"Kinds", [this] { touch(u"Kinds"_s, u"Tea"_s); }, "Tea", "Kind = 'Tea'", "Count", "Kind = 'Tea'"},
        {"Places", [this] { touch(u"Places"_s, u"North"_s); }, "North", "Region = 'North'", "Count",
         "Region = 'North'"},
        {"Months", [this] { drag(u"Months"_s, 11, 3); }, "2024-01..2024-04", "Month = '2024-01'", "Count",
         "Month <= '2024-04'"},
        {"Months", [this] { drag(u"Months"_s, 11, 3); }, "2024-01..2024-04", "Month = '2024-04'", "Count",
         "Month <= '2024-04'"},
        {"Months", [this] { drag(u"Months"_s, 11, 3); }, "2024-01..2024-04", "Month <= '2024-04'", "Count",
         "Month <= '2024-04'"},
        {"Days", [this] { touch(u"Days"_s, u"15"_s); }, "2024-12-15", "Month = '2024-12'", "Count",
         "Day = '2024-12-15'"},
        {"Pick", [] {}, "Tea", "Kind = 'Tea'", "Picked", "Kind = 'Tea'"},
        {"Radio", [] {}, "Tea", "Kind = 'Tea'", "One", "Kind = 'Tea'"},
        {"Checks", [] {}, "Milk Tea", "Kind = 'Tea'", "Some", "Kind IN ('Milk', 'Tea')"},
    };
    QStringList events;
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << one.object << ", without " << one.gone);
        const QString object = QString::fromUtf8(one.object);
        open();
        one.choose();
        // Checked before the deletion too, or the later checks could pass or fail for the wrong
        // reason.
        EXPECT_EQ(chosenIn(object).toStdString(), one.shown);
        // This goes to the database directly, so the client has to learn of it through the
        // refresh.
        server().query(u"DELETE FROM goods WHERE "_s + QString::fromUtf8(one.gone));
        events.clear();
        // Listening starts after the choice, so the events that the choice itself sent don't
        // count.
        server().heard = [&](const sample::Event& event) { events << event.name(); };
        client->harness.tapText(u"More"_s);
        client->harness.step(400);
        client->harness.tapText(u"Refresh"_s);
        client->settle();
        // The turn at the end of the first pass is what the second pass checks.
        for (const char* what : {"refreshed", "turned"}) {
            SCOPED_TRACE(what);
            EXPECT_EQ(chosenIn(object).toStdString(), one.shown);
            EXPECT_TRUE(counts(QString::fromUtf8(one.counter), QString::fromUtf8(one.condition)));
            client->harness.rotate();
            client->settle();
        }
        // Neither the refresh nor the turns may make the client send the choice again. The turn
        // after the last check is covered here as well.
        EXPECT_EQ(events.filter(u"Apply"_s) + events.filter(u"SetInput"_s), QStringList());
    }
}

}  // namespace mobile
