/*
 * Crosses what a user can do in an object with the ways its view can go and come back, and checks
 * by pictures that the deed is still there. The fixture writes the data and two dashboards, with
 * the object on a tab or in a pop-up. play() opens one of them in a new client, does the deed,
 * lets the view go and returns what shows then and after the next step. The test body compares
 * these with a run that has no absence. An absence among a deed's ends must leave the object
 * looking untouched instead.
 */
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "platform/display/FocusManager.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/support/ScriptedSheet.h"

using namespace Qt::StringLiterals;

// What somebody has done in an object outlives the view in which he did it.
namespace mobile {

namespace {

// The remainders of n tie the columns together: n = 13 gives Milk, South, Brim and 2024-01-14. An
// even n gives North and, by n % 4, Alby or Cove, so a filter on North takes Brim and Dale off the
// chart of cities.
const QString kGoods =
    uR"(
CREATE TABLE goods (Kind TEXT, Region TEXT, City TEXT, Day DATE);
WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 300)
INSERT INTO goods SELECT
    json_extract('["Cocoa", "Milk", "Tea"]', '$[' || (n % 3) || ']'),
    json_extract('["North", "South"]', '$[' || (n % 2) || ']'),
    json_extract('["Alby", "Brim", "Cove", "Dale"]', '$[' || (n % 4) || ']'),
    date('2024-01-01', '+' || n || ' days')
FROM numbers;)"_s;
// No filter concerns these.
const QString kLong =
    uR"(
CREATE TABLE long (Number INTEGER);
WITH RECURSIVE numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 300)
INSERT INTO long SELECT n FROM numbers;)"_s;
const QString kStored = u"CREATE TABLE stored (Value TEXT); INSERT INTO stored VALUES ('Early')"_s;

// The object "It" lies in the group, which stands on a tab or pops up.
const QString kSheet =
    uR"(
from = goods
[text Sign]
text = Open
pop = Group
size = 3 30
[list Regions]
column = Region
size = 3 120
[form Stock]
from = stored
column = Value | | text 80 | text
size = 3 120
[submit Button]
text = Save
saves = Stock
run = UPDATE stored SET Value = :It
size = 3 40
[chart Cities]
title = Cities
x = City
measure = Rows | COUNT(*) | integer
size = 6 200
)"_s;
// Choosing Second hides the group with It. The list Regions, the form, the button and the chart
// Cities name no container and stay in reach on both tabs.
const QString kOnATab =
    uR"(
[tabs Tabs]
size = 12 400
[group Group]
in = Tabs
tab = First
[text Rest]
in = Tabs
tab = Second
)"_s;
const QString kInAPopUp =
    uR"(
[group Group]
hidden = yes
at = 0 0 300 360
)"_s;
class User : public SampleClient
{
public:
    explicit User(const QString& folder) : SampleClient(900, 1000, 160, folder) {}

    void tap(const platform::DisplayObject& object, platform::Point at)
    {
        const platform::Point onStage = object.localToStage(at);
        harness.tap(onStage.x, onStage.y);
    }
    // Looks only inside the named object, as the same text can stand elsewhere: with the deed
    // Node, South is shown by the tree and by the list Regions. A failed assertion returns from
    // this method only, so the caller goes on.
    void tap(const QString& name, const QString& text)
    {
        const platform::DisplayObject* part = harness.findWhere([&](platform::DisplayObject& object) {
            return object.isInside(&view(name)) && object.shownText() == text;
        });
        ASSERT_TRUE(part) << "nothing shows " << qPrintable(text);
        harness.tap(*part);
    }
    void tapTitle() { tap(view(u"It"_s), {20, 12}); }
    void tapBar()
    {
        const fl::Plot& plot = view<fl::VSChartObj>(u"It"_s).getPlot();
        const platform::Rect bar =
            as<fl::ContainerArea>(plot.getDataArea())->getAllAreas().at(1)->getBounds();
        tap(plot, {bar.x + bar.width / 2, bar.y + bar.height / 2});
    }
    // An action of the sheet, or of the object that is selected.
    void choose(const QString& label)
    {
        harness.step(400);
        if (!harness.find(label)) {
            harness.tapText(u"More"_s);
            harness.step(400);
        }
        harness.tapText(label);
    }
    // Once more, and all shows again.
    void filter()
    {
        tap(u"Regions"_s, u"North"_s);
        settle();
    }
    void zoomInAndOut()
    {
        // 1.25 * 0.8 = 1, so the sheet ends at the scale it began with and the pictures can be
        // compared.
        for (const double factor : {1.25, 0.8}) {
            pinch(harness, {230, 300}, factor);
            settle();
        }
    }
    void turnTwice()
    {
        for (int turn = 0; turn < 2; ++turn) {
            harness.rotate();
            settle();
        }
    }
    void tapBesidePopUp()
    {
        harness.tap(800, 700);
        settle();
    }
};

struct Deed
{
    // Also the name of the test instance, so it must be unique and hold just letters, digits and
    // underscores.
    std::string name;
    // The opening lines of the object's script. They must end in a newline, as the fixture appends
    // the group and the place.
    const char* it;
    std::function<void(User&)> act;
    // What makes use of it then: an action of the object, or a button of the sheet.
    QString next = {};
    // What ends it by design, and leaves nothing of it.
    QStringList ends = {};
};

const std::vector<Deed> kDeeds = {
    {"Tick", "[list It]\ncolumn = Kind\nwaits = yes\n", [](User& user) { user.tap(u"It"_s, u"Milk"_s); },
     u"Apply"_s},
    {"Node", "[tree It]\ncolumn = Region\ncolumn = City\nwaits = yes\n",
     [](User& user) {
         user.tap(u"It"_s, u"South"_s);
         // The frame around the node goes.
         user.tapTitle();
     },
     u"Apply"_s},
    {"Search",
     "[list It]\ncolumn = Kind\n",
     [](User& user) {
         // The title comes first, since choose() finds the actions of an object that is selected.
         // Of Cocoa, Milk and Tea, il leaves Milk, so the picture must change.
         user.tapTitle();
         user.choose(u"Search"_s);
         user.harness.step(400);
         user.harness.type(u"il"_s);
     },
     {},
     // The server keeps no search in its undo points.
     {u"undo"_s}},
    {"Day", "[calendar It]\ncolumn = Day\nwaits = yes\n", [](User& user) { user.tap(u"It"_s, u"14"_s); },
     u"Apply"_s},
    {"Range", "[calendar It]\ncolumn = Day\n",
     [](User& user) {
         user.tapTitle();
         user.choose(u"Range View"_s);
         user.settle();
         // The second calendar lies in front.
         user.tap(user.view(u"It"_s), {25, 142});
         user.tap(u"It"_s, u"14"_s);
     },
     u"Apply"_s},
    {"Value", "[radios It]\nchoices = Early | Late | Night\ninitial = SELECT Value FROM stored\n",
     [](User& user) { user.tap(u"It"_s, u"Night"_s); }, u"Save"_s},
    {"Text", "[input It]\nwaits = yes\n",
     [](User& user) {
         user.harness.tap(user.view(u"It"_s));
         user.harness.type(u"Ring"_s);
     },
     u"Save"_s},
    // A tap elsewhere takes the mark off a cell, and its filter off the chart.
    {"Cell",
     "[table It]\ncolumn = City\nmeasure = Rows | COUNT(*) | integer\nflyover = Cities\n",
     [](User& user) { user.tap(u"It"_s, u"Cove"_s); },
     {},
     {u"tab"_s, u"tab and filter"_s, u"maximised chart"_s, u"refresh"_s, u"undo"_s}},
    // A table begins at its first row after an undo.
    {"Row",
     "[table It]\nfrom = long\ncolumn = Number\n",
     [](User& user) {
         // The finger goes up by 270 * 36 = 9720, many times the height of the stage, so that a
         // table of 300 rows moves far from its first.
         const platform::Point from = user.view(u"It"_s).localToStage({100, 200});
         user.harness.drag(from, {from.x, from.y - 270 * 36});
         user.harness.release();
         user.harness.step(300);
     },
     {},
     {u"undo"_s}},
    {"Bar", "[chart It]\ntitle = Bars\nx = Kind\nmeasure = Rows | COUNT(*) | integer\nflyover = Cities\n",
     &User::tapBar},
};

// A way for the view to go. play has to end with It in sight again, and isPopUp says for which of
// the two dashboards it is meant.
const struct Absence
{
    // Deed::ends refers to absences by this text, so a name that is changed here has to be changed
    // there too.
    QString name;
    bool isPopUp;
    std::function<void(User&)> play;
} kAbsences[] = {
    {u"tab"_s, false,
     [](User& user) {
         user.harness.tapText(u"Second"_s);
         user.settle();
         user.harness.tapText(u"First"_s);
     }},
    {u"tab and filter"_s, false,
     [](User& user) {
         user.harness.tapText(u"Second"_s);
         // Regions can be reached from the second tab. Ticking North and then unticking it changes
         // the filter twice while It is hidden, and leaves it as it was.
         user.filter();
         user.filter();
         user.harness.tapText(u"First"_s);
     }},
    {u"turn"_s, false, &User::turnTwice},
    {u"pinch"_s, false, &User::zoomInAndOut},
    {u"maximised chart"_s, false,
     [](User& user) {
         const fl::VSObject& other = user.view(u"Cities"_s);
         if (!user.harness.find(u"Maximize"_s))
             user.tap(other, {other.width() - 5, 5});
         user.choose(u"Maximize"_s);
         user.settle();
         user.harness.back();
     }},
    {u"refresh"_s, false, [](User& user) { user.choose(u"Refresh"_s); }},
    {u"undo"_s, false,
     [](User& user) {
         // The deed has to be settled first. The filter then makes an undo point of its own, and
         // Previous takes back the filter and not the deed.
         user.settle();
         user.filter();
         user.choose(u"Previous"_s);
     }},
    {u"closed pop-up and pinch"_s, true,
     [](User& user) {
         user.tapBesidePopUp();
         user.zoomInAndOut();
         user.harness.tapText(u"Open"_s);
     }},
    {u"closed pop-up and turn"_s, true,
     [](User& user) {
         user.tapBesidePopUp();
         user.turnTwice();
         user.harness.tapText(u"Open"_s);
         user.settle();
         user.tapBesidePopUp();
         user.harness.tapText(u"Open"_s);
     }},
};

class ViewsThatGoTest : public testing::TestWithParam<Deed>
{
protected:
    struct Seen
    {
        QImage it;
        // The chart that filters concern, and the form that is saved.
        QImage cities, stock;
        bool operator==(const Seen&) const = default;
    };

    ViewsThatGoTest()
    {
        const QString it = QString::fromLatin1(GetParam().it) + u"in = Group\nat = 0 0 240 300\n"_s;
        folder_.write(u"data/goods.sql"_s, kGoods);
        folder_.write(u"data/long.sql"_s, kLong);
        folder_.write(u"data/stored.sql"_s, kStored);
        folder_.write(u"dashboards/Tab/dashboard.txt"_s, kSheet + kOnATab + it);
        folder_.write(u"dashboards/PopUp/dashboard.txt"_s, kSheet + kInAPopUp + it);
    }

    // The view goes before the server has answered. What shows then is compared, and what comes of the next
    // step.
    std::vector<Seen> play(bool isPopUp, const Absence& absence = {})
    {
        const auto& [name, it, act, next, ends] = GetParam();
        User user(folder_.path());
        const auto see = [&] {
            const auto picture = [&](const QString& object) {
                return user.harness.picture(user.view(object));
            };
            return Seen{picture(u"It"_s), picture(u"Cities"_s), picture(u"Stock"_s)};
        };
        user.open(isPopUp ? u"PopUp"_s : u"Tab"_s);
        if (isPopUp)
            user.harness.tapText(u"Open"_s);
        user.settle();
        const Seen untouched = see();
        act(user);
        if (absence.play)
            absence.play(user);
        // An absence may take the focus from a field or leave it there, which could show in the
        // picture. So it is cleared in each run, and what that sets off is awaited as well.
        user.settle();
        platform::FocusManager::clearFocus();
        user.settle();
        user.harness.save(QString::fromStdString(name) + (isPopUp ? u" pop-up "_s : u" "_s) + absence.name);
        const Seen seen = see();
        // Works both ways. Without an absence the name is empty and in no list of ends, so the
        // deed must have changed some picture; otherwise the later comparisons would prove
        // nothing. After undo, the deed Search must look exactly as before the search.
        EXPECT_EQ(seen == untouched, ends.contains(absence.name));
        if (next.isEmpty())
            return {seen};

        if (!user.harness.find(next))
            user.tapTitle();
        user.choose(next);
        user.settle();
        const Seen then = see();
        // One of the two has to change: Apply filters the chart Cities, Save writes the value into
        // the form Stock. Without this, a deed that has no effect in either run would pass as
        // equal.
        EXPECT_FALSE(then.cities == seen.cities && then.stock == seen.stock);
        return {seen, then};
    }

private:
    OwnFolder folder_;
};
INSTANTIATE_TEST_SUITE_P(, ViewsThatGoTest, testing::ValuesIn(kDeeds),
                         [](const auto& info) { return info.param.name; });

}  // namespace

TEST_P(ViewsThatGoTest, LeaveWhatWasDoneInThem)
{
    for (const bool isPopUp : {false, true}) {
        const std::vector<Seen> expected = play(isPopUp);
        for (const Absence& absence : kAbsences) {
            if (absence.isPopUp != isPopUp)
                continue;
            SCOPED_TRACE(absence.name.toStdString());
            const std::vector<Seen> seen = play(isPopUp, absence);
            // play() has already held those that end the deed against the untouched picture.
            if (!GetParam().ends.contains(absence.name))
                EXPECT_TRUE(seen == expected);
        }
    }
}

}  // namespace mobile
