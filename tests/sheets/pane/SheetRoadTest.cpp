/*
 * Walks through sample dashboards on four screen shapes and checks what each sheet shows, where it
 * stands and what reaches the server. The fixture's helpers build on each other: touch() has
 * reach() pan until a spot is in sight, taps it, and then rest() settles the client and looks for
 * message keys shown in place of words. Each parameterised test is one long walk, so a step relies
 * on the selection, zoom, tab or screen that the steps before it left behind.
 */
#include "fl/data/AssetEntry.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/sheet/MobileMaxModeView.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/support/ScriptedSheet.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace mobile {

using platform::DisplayObject;
using platform::Point;

namespace {

struct Shape
{
    const char* name;
    double width;
    double height;
    int density;
};

// GoogleTest finds this by argument-dependent lookup, and PrintToStringParamName() makes the
// test's suffix from it. Names must therefore be unique and hold only letters, digits and
// underscores.
void PrintTo(const Shape& shape, std::ostream* out)
{
    *out << shape.name;
}

// These tests use nothing but a finger, from the portal on.
class SheetRoadTest : public testing::TestWithParam<Shape>
{
protected:
    void SetUp() override { client.start(); }
    void TearDown() override { EXPECT_THAT(h.traces(), testing::IsEmpty()); }

    // Turns a length at density 160 into stage pixels: dp(60) is 60 on the tablet and 120 on the
    // phone, whose density is 320. The product is a double, so dp(3) at 240 gives 4.5.
    double dp(double length) const { return length * GetParam().density / 160; }
    void rest()
    {
        client.settle();
        // The whole text must be a lowercase word followed by at least two dotted parts:
        // "viewer.title.text" matches, while "report.txt" or a sentence with spaces does not.
        static const QRegularExpression key(uR"(^[a-z]+(\.\w+){2,}$)"_s);
        const DisplayObject* raw = h.findWhere(
            [](DisplayObject& object) { return key.match(object.shownText().string()).hasMatch(); });
        // The message is built only when the expectation fails, so raw is not null where it is
        // read.
        EXPECT_FALSE(raw) << raw->shownText().utf8();
    }
    void look(const char* step)
    {
        h.save(u"road-%1-%2"_s.arg(QLatin1StringView(GetParam().name), QLatin1StringView(step)));
    }
    void tap(std::initializer_list<const char*> texts)
    {
        // Each text is looked up only after the previous tap has settled, so one list can lead
        // through several screens.
        for (const char* text : texts) {
            client.tap(QString::fromUtf8(text));
            rest();
            // What has come is read before it is tapped.
            h.step(200);
        }
    }
    // The finger moves in the margin, where no object takes it, and rests before it is lifted, so nothing is
    // thrown.
    void pan(double distance)
    {
        // A positive distance moves the finger up and the content with it. On a stage 1280 high,
        // pan(200) goes from 804 to 604. Distances up to half the height keep the finger between
        // 0.3 and 0.8 of the stage, and reach() clamps to that.
        const double middle = h.stage().height() * 0.55;
        h.drag({dp(3), middle + distance / 2}, {dp(3), middle - distance / 2}, 4);
        h.step(200);
        h.release();
        h.step(400);
    }
    // A spot of an object, by its fractions, after panning until that is in sight.
    Point reach(const DisplayObject& object, Point part = {0.5, 0.5})
    {
        // Worked out afresh at each call, because panning moves the object.
        const auto spot = [&] {
            return object.localToStage({object.width() * part.x, object.height() * part.y});
        };
        const double height = h.stage().height();
        for (int i = 0; i < 20 && (spot().y < dp(60) || spot().y > height - dp(64)); ++i) {
            const double before = spot().y;
            // Aims the spot at the middle of the stage, by half a height at most. On the turned
            // phone, 360 high, a spot at 700 needs pans of 180, 180 and 160 to come to 180, if the
            // sheet follows the finger in full.
            pan(std::clamp(before - height / 2, -height / 2, height / 2));
            // A pan that moves nothing means the sheet can go no further. The spot is then
            // returned as it is, even if it lies near an edge.
            if (spot().y == before)
                break;
        }
        return spot();
    }
    void touch(const DisplayObject& object, Point part = {0.5, 0.5})
    {
        const Point spot = reach(object, part);
        h.tap(spot.x, spot.y);
        rest();
    }
    void touch(const QString& name, Point part = {0.5, 0.5}) { touch(client.view(name), part); }
    void touchText(const QString& text)
    {
        const DisplayObject* shown = h.find(text);
        // This leaves only the helper, not the test, but it keeps a missing text from being
        // dereferenced below.
        ASSERT_TRUE(shown) << qPrintable(text);
        touch(*shown);
    }
    QString textIn(const QString& name)
    {
        const fl::VSObject& view = client.view(name);
        // Gives the first text met inside the view, or an empty string if it shows none.
        const DisplayObject* field =
            h.findWhere([&](DisplayObject& object) { return object.shownText() && object.isInside(&view); });
        return field ? field->shownText().string() : QString();
    }

    // Must stay ahead of h, which is bound to a member of it.
    SampleClient client{GetParam().width, GetParam().height, GetParam().density};
    platform::Harness& h = client.harness;
};

}  // namespace

TEST(PortalTest, AFolderIsWhereItWasWhenADashboardIsClosed)
{
    OwnFolder folder;
    for (int i = 10; i < 30; ++i)
        folder.write(u"dashboards/Board %1/dashboard.txt"_s.arg(i), u"[text Note]\ntext = Note\n"_s);
    SampleClient client(360, 640, 160, folder.path());
    client.start();
    client.settle();
    client.harness.drag({180, 600}, {180, 200});
    client.harness.step(200);
    client.harness.release();
    client.settle();
    // Finds the text again each time, since the object met before the dashboard opened may not be
    // the one shown after it closes.
    const auto place = [&] { return client.harness.find(u"Board 19"_s)->localToStage({}); };
    const Point before = place();
    client.tap(u"Board 19"_s);
    client.settle();
    // Shows that the dashboard really opened; otherwise an unmoved list would prove nothing.
    ASSERT_TRUE(client.shows(u"Note"_s));
    client.harness.back();
    client.settle();
    ASSERT_TRUE(client.shows(u"Board 19"_s));
    EXPECT_EQ(place(), before);
}

// Sizes are in pixels, so density decides how much room there is: the phone has 360 by 640 units
// of dp(), the turned tablet 1024 by 768.
INSTANTIATE_TEST_SUITE_P(, SheetRoadTest,
                         testing::Values(Shape{"phone", 720, 1280, 320}, Shape{"phoneTurned", 640, 360, 160},
                                         Shape{"tablet", 768, 1024, 160},
                                         Shape{"tabletTurned", 1536, 1152, 240}),
                         testing::PrintToStringParamName());

TEST_P(SheetRoadTest, LooksAroundFiltersAndFollowsALink)
{
    tap({"Company Overview"});
    look("overview");
    const QString all = textIn(u"Revenue"_s);
    touchText(u"North"_s);
    const QString north = textIn(u"Revenue"_s);
    // The checks on Previous and Next tell something only if the filter changes this text.
    EXPECT_NE(north, all);
    tap({"Previous"});
    EXPECT_EQ(textIn(u"Revenue"_s), all);
    tap({"Next"});
    EXPECT_EQ(textIn(u"Revenue"_s), north);

    const auto top = [&] { return client.view(u"Revenue"_s).localToStage({}).y; };
    pinch(h, reach(client.view(u"Revenue"_s)), 2);
    rest();
    EXPECT_NEAR(client.pane().zoomScale(), 2, 0.05);
    look("zoomed");
    const double before = top();
    pan(dp(100));
    EXPECT_LT(top(), before - dp(50));
    // Two taps with no rest between them count as a double tap, and in the margin no object takes
    // them. The scale must return to exactly 1.
    h.tap(dp(3), dp(150));
    h.tap(dp(3), dp(150));
    rest();
    EXPECT_EQ(client.pane().zoomScale(), 1);

    touch(u"Trend"_s, {0.5, 0.05});
    tap({"Maximize"});
    ASSERT_TRUE(h.find<MobileMaxModeView>());
    look("maximised");
    h.back();
    rest();

    // A selection outlasts a turn of the device.
    h.rotate();
    rest();
    EXPECT_EQ(textIn(u"Revenue"_s), north);
    EXPECT_EQ(client.pane().width(), h.stage().width());
    // Turns back, so that the rest of the walk runs in the shape the test is named after.
    h.rotate();
    rest();

    tap({"Back", "Orrin Vale Foods", "Sales", "Sales Explorer"});
    touch(u"Ranking"_s);
    EXPECT_EQ(client.pane().getEntry()->getPath(), u"Orrin Vale Foods/Sales/Store Ranking");
    look("linked");
    tap({"Back"});
    EXPECT_TRUE(h.find(u"Sales Explorer"_s));
    // Neither the linked sheet nor the one it was opened from may leave a context behind.
    EXPECT_TRUE(MobileTool::exploreViewContext()->getContexts().empty());
}

TEST_P(SheetRoadTest, SwitchesTabsAndAnswersForVariables)
{
    tap({"Tamsin Energy", "Grid Load"});
    touch(u"Sign"_s);
    EXPECT_TRUE(client.view(u"About"_s).isShown());
    look("pop");
    touch(u"Heading"_s, {0.1, 0.1});
    touchText(u"Meters"_s);
    EXPECT_TRUE(client.view(u"Meters"_s).isShown());
    EXPECT_FALSE(client.view(u"Day"_s).isShown());
    look("tabs");

    // The user gives a wait up, and the sheet stays.
    tap({"More"});
    client.server.overtakeNext();
    // Tapped through the harness, as tap() would settle first, and the wait has to last until
    // Cancel is offered.
    h.tapText(u"Refresh"_s);
    h.step(3100);
    tap({"Cancel"});
    EXPECT_TRUE(client.asked.contains(u"LoadingMetaDataEvent"));
    tap({"More"});

    tap({"Home", "Quenby Freight", "Fleet", "On-Time Delivery"});
    look("variables");
    tap({"Ashgate", "Fenwick", "OK", "OK"});
    EXPECT_EQ(textIn(u"Place"_s), u"Fenwick");
}

TEST_P(SheetRoadTest, UsesEveryInput)
{
    // Reads the first row straight from the server's table, with the values joined in the order of
    // the SELECT, which the expected string below must follow.
    const auto saved = [&] {
        const sample::Rows rows = client.server.query(
            u"SELECT Depot, Vehicles, Day, Remark, Shift, Extras, Reserve FROM dispatch"_s);
        QStringList values;
        for (const QVariant& value : rows.front())
            values << value.toString();
        return values.join(u' ');
    };
    tap({"Quenby Freight", "Warehouse", "Stock Orders"});
    const QString before = saved();

    touch(u"Depot"_s);
    look("combo");
    tap({"Northquay"});
    touch(u"Vehicles"_s);
    tap({"3"});
    touch(u"Day"_s, {0.3, 0.5});
    client.replaceText(u"2026-01-13"_s);
    touch(u"Remark"_s);
    client.replaceText(u"Gate 4"_s);
    touchText(u"Night"_s);
    touchText(u"Second driver"_s);
    touch(u"Reserve"_s);
    touchText(u"Attach"_s);
    EXPECT_TRUE(h.find(u"Files can't be uploaded from this device."_s));
    tap({"OK"});
    look("inputs");
    // Edits stay in the form until Save is touched.
    EXPECT_EQ(saved(), before);
    touch(u"Save"_s);
    // "Tail lift" was not touched here, so it must survive from the stored row beside the newly
    // chosen "Second driver".
    EXPECT_EQ(saved(), uR"(Northquay 3 2026-01-13 Gate 4 Night ["Tail lift","Second driver"] 25)"_s);
}

}  // namespace mobile
