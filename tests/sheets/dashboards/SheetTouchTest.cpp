/*
 * Puts a simulated finger on a phone-sized screen and checks behaviour that depends on time and
 * place: long presses, swipes, the toolbar's room and the wheel of a choice. Gestures go through
 * `glass`, while `harness` finds the objects and `asked` tells what the client requested. The
 * helpers for tapping, holding and swiping end with a rest, so that two gestures don't run
 * together. Tests clear `asked` just before the gesture whose requests they examine.
 */
#include "fl/gui/vs/object/table/BaseTable.h"
#include "fl/widget/list/ComboBox2.h"
#include "mobile/components/MiniToolbar.h"
#include "platform/control/pane/Scroller.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/support/TouchScreen.h"

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

using platform::DisplayObject;
using platform::Point;

// A phone, by its density, and a real finger on it.
class SheetTouchTest : public testing::TestWithParam<int>, protected SampleClient
{
protected:
    // The size is 360 x 640 units at either density, so the layout is the same and only the pixels
    // differ: 1080 x 1920 at 480.
    SheetTouchTest() : SampleClient(360 * GetParam() / 160.0, 640 * GetParam() / 160.0, GetParam()) {}

    double dp(double units) const { return units * GetParam() / 160; }
    void look(const char* name)
    {
        harness.save(u"touch-%1-%2"_s.arg(GetParam()).arg(QLatin1StringView(name)));
    }
    void rest()
    {
        glass.rest(600);
        settle();
    }
    void tap(Point at)
    {
        glass.tap(at);
        rest();
    }
    // Rests long enough for a tip to appear, and takes the picture while the finger is still down.
    void hold(Point at)
    {
        glass.press(at);
        glass.rest(1500);
        look("held");
        glass.lift();
        rest();
    }
    // A positive `up` moves the finger up and scrolls down. The rest before lifting takes the
    // speed out, so the distance scrolled is that of the finger.
    void swipe(Point from, double up)
    {
        glass.press(from);
        glass.moveTo({from.x, from.y - up}, 300);
        glass.rest(200);
        glass.lift();
        rest();
    }
    static Point middle(const DisplayObject& object)
    {
        return object.localToStage({object.width() / 2, object.height() / 2});
    }
    Point middle(const QString& text) { return middle(*harness.find(text)); }
    platform::Scroller& sheet() { return *platform::findAncestor<platform::Scroller>(&pane()); }
    // Puts the top of the object below the bar, as far as the sheet can be scrolled.
    void reveal(const QString& name)
    {
        // Sets the place directly, without a gesture, so nothing is tapped or requested by a
        // finger on the way.
        sheet().setPosition({0, view(name).y() - dp(60)});
        settle();
    }

    // Declared in this class, so it is built after the base that owns `harness` and destroyed
    // before it.
    platform::TouchScreen glass{harness};
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(, SheetTouchTest, testing::Values(160, 480), testing::PrintToStringParamName());

TEST_P(SheetTouchTest, TheEndOfTheSheetComesOutFromUnderTheToolbar)
{
    open(u"Company Overview"_s);
    const fl::VSObject &chart = view(u"Categories"_s), &last = view(u"Summary"_s);
    // This is the end of the sheet without the toolbar. The tap then brings the toolbar up, and
    // the swipe must find additional room to scroll, or the last object would stay covered.
    sheet().setPosition(sheet().maximum());
    settle();
    tap(chart.localToStage({chart.width() / 2, dp(10)}));
    const auto& toolbar = *harness.find<MiniToolbar>();
    ASSERT_TRUE(toolbar.isShown());
    swipe(chart.localToStage({chart.width() / 2, dp(10)}), dp(150));
    look("end");
    EXPECT_LE(last.localToStage({0, last.height()}).y, toolbar.localToStage({}).y);
    // Without the toolbar, nothing but the sheet fills the screen.
    tap({dp(3), dp(300)});
    look("end-plain");
    EXPECT_FALSE(toolbar.isShown());
    EXPECT_GE(pane().localToStage({0, pane().height()}).y, harness.stage().height() - 1);
}

TEST_P(SheetTouchTest, AFingerThatReadsATipHasTappedNothing)
{
    open(u"Orrin Vale Foods/Sales/Store Ranking"_s);
    reveal(u"Region"_s);
    // Drops what opening the sheet requested, so that the filters below see the effects of the
    // finger alone.
    asked.clear();
    hold(middle(u"North"_s));
    EXPECT_TRUE(asked.filter(u"ApplySelection"_s).isEmpty());
    tap(middle(u"North"_s));
    EXPECT_FALSE(asked.filter(u"ApplySelection"_s).isEmpty());
}

TEST_P(SheetTouchTest, ASwipeScrollsTheFiltersOfAContainerAndThenTheSheet)
{
    open(u"Orrin Vale Foods/Sales/Sales Explorer"_s);
    reveal(u"Filters"_s);
    tap(middle(u"Store"_s));
    look("filters");
    const double place = sheet().position().y;
    const double before = view(u"Store"_s).y();
    asked.clear();
    const Point on = view(u"Filters"_s).localToStage({dp(60), dp(60)});
    swipe(on, dp(40));
    look("filters-scrolled");
    EXPECT_LT(view(u"Store"_s).y(), before);
    // Compared exactly: as long as the container can scroll, the sheet around it must not move at
    // all.
    EXPECT_EQ(sheet().position().y, place);
    EXPECT_TRUE(asked.filter(u"Apply"_s).isEmpty());
}

TEST_P(SheetTouchTest, ANewRowShowsNoChoiceThatItDoesNotHold)
{
    open(u"Quenby Freight/Warehouse/Stock Orders"_s);
    reveal(u"Orders"_s);
    const auto& orders = view<fl::BaseTable>(u"Orders"_s);
    // Computes a point from the table's layout, with rows 27 units high and the header's middle at
    // 52, so row 1 is met at 79. A new row has no text by which it could be found.
    const auto cell = [&](int row, int column) {
        return orders.localToStage({dp(column == 0 ? 60 : 170), dp(52 + 27 * row)});
    };
    tap(cell(1, 0));
    look("form");
    tap(middle(u"Insert Row"_s));
    look("form-row");
    tap(cell(1, 1));
    tap(middle(u"Edit Cell"_s));
    look("form-cell");
    const auto& box = dynamic_cast<fl::ComboBox2&>(*harness.findWhere([&](DisplayObject& object) {
        return dynamic_cast<fl::ComboBox2*>(&object) && object.isInside(&orders);
    }));
    // The second tap opens the wheel on the editor. The wheel already shows an entry then, but the
    // box must stay empty until one is chosen.
    tap(cell(1, 1));
    look("form-wheel");
    EXPECT_EQ(box.text(), u"");
    // A tap on what the wheel shows at first is a choice, too.
    tap(middle(u"Holt Timber"_s));
    look("form-chosen");
    EXPECT_EQ(box.text(), u"Holt Timber");
}

}  // namespace mobile
