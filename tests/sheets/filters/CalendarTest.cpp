/*
 * Checks a calendar filter from its date tokens up to the events that it sends. The first cases
 * work on CalendarSelection alone, while the later ones open a scripted sheet, tap and swipe on
 * its pages, and compare the marked cells and the dates in the last event with what was chosen.
 * Infos from the server are run in between, to see which unsent choices and turned pages outlast
 * them. Months count from zero in tokens and periods but from one in shown texts, so d2024-2-5 is
 * the fifth of March.
 */
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"
#include "fl/gui/vs/object/calendar/MonthCalendarCell.h"
#include "fl/gui/vs/object/calendar/VSCalendarObj.h"
#include "platform/control/pane/Scroller.h"
#include "platform/navigation/Navigator.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/support/ModifierPresses.h"
#include "tests/support/TouchScreen.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using fl::CalendarSelection;
using Unit = CalendarSelection::Unit;
namespace key = platform::key;

namespace {

// Chosen dates go out with the first event and changes of the view with the second. Both keep
// their dates in the same place, so sent() can read either.
const QString kApply = u"ApplyVSAssemblyInfoEvent"_s;
const QString kEdit = u"EditPropertyOverEvent"_s;

CalendarSelection selectionOf(Unit unit, const QString& tokens)
{
    // The tokens go in as they are written, malformed ones included, so it is left to the
    // selection to sort them out.
    fl::CalendarTokens list;
    for (const QString& token : tokens.split(u' '))
        list.emplace_back(token);
    CalendarSelection selection(unit);
    selection.setTokens(list);
    return selection;
}

QString tokensOf(const CalendarSelection& selection)
{
    QStringList tokens;
    for (const Text& token : selection.tokens())
        tokens << token.string();
    return tokens.join(u' ');
}

class CalendarTest : public testing::Test
{
protected:
    static Element twoCalendars(const QStringList& dates = {})
    {
        return calendar("Date", dates, {0, 0, 8, 10}).setDesigned({{"mode", 2}});
    }
    fl::VSCalendarObj& view() { return sheet.view<fl::VSCalendarObj>(u"Date"_s); }
    // The pages are told apart by their place: the left one begins within 10 pixels of its
    // parent's edge, and the right one further in. With a single calendar just index 0 finds a
    // page.
    fl::AbstractCalendar& page(int index = 0)
    {
        return dynamic_cast<fl::AbstractCalendar&>(
            *Ref(sheet.harness.findWhere([&](platform::DisplayObject& object) {
                return as<fl::AbstractCalendar>(&object) && (object.x() > 10) == (index == 1);
            })));
    }
    void tap(const Word& text, int index = 0)
    {
        const platform::DisplayObject& part = partOf(sheet.harness, page(index), text);
        sheet.tap(part, {part.width() / 2, part.height() - 2});
    }
    // A negative way drags upwards and leads to the next month, a positive one to the month
    // before. The drag needs its release before the sheet can settle.
    void swipe(double way, int index = 0)
    {
        sheet.harness.drag(page(index).localToStage({100, 90}), page(index).localToStage({100, 90 + way}), 4);
        sheet.harness.release();
        sheet.settle();
    }
    // Reads the last event of the kind, not all of them. An empty text means that it carried no
    // dates, as after a clear; whether anything was sent at all has to be asked separately.
    QString sent(const QString& event = kApply)
    {
        return sheet.last(event).object("info").child(u"dates").texts().join(u' ');
    }
    QString marked(int index = 0)
    {
        QStringList texts;
        // The grid also has days of the neighbouring months, and these are listed too when they
        // are selected. A text can therefore run on from 31 to 1.
        for (const Ref<platform::DisplayObject>& child : page(index).children()) {
            if (const auto* cell = as<fl::MonthCalendarCell>(child); cell && cell->isSelected())
                texts << cell->text().string();
        }
        return texts.join(u' ');
    }

    ScriptedSheet sheet;
};

}  // namespace

TEST(CalendarDatesTest, TokensGiveTheTextsOfTitles)
{
    const struct
    {
        Unit unit;
        // In the full text a point joins the ends of a run and a comma parts the runs: the days 7,
        // 1, 2 and 3 of March become 2024-3-1.3,7. A whole month takes in its single days. A day
        // past the end of its month falls back to the last one, so 31 February gives 29 in 2000
        // but 28 in 1900. Tokens that are malformed, out of range or unfit for the unit give no
        // text.
        const char *tokens, *all, *start, *end;
    } cases[] = {
        {Unit::day, "d2024-2-7 d2024-2-1 d2024-2-2 d2024-2-3", "2024-3-1.3,7", "2024-3-1", "2024-3-7"},
        {Unit::week, "w2024-2-1 w2024-2-2", "2024-2-25.3-2,3.9", "2024-2-25", "2024-3-9"},
        {Unit::week, "w2024-2-2 w2024-2-3", "2024-3-3.9,10.16", "2024-3-3", "16"},
        {Unit::week, "w2025-0-1", "2024-12-29.2025-1-4", "2024-12-29", "2025-1-4"},
        {Unit::day, "m2024-2 d2024-2-5", "2024-3", "2024-3", "2024-3"},
        {Unit::month, "m2024-0 m2024-1 m2024-2 m2024-5", "2024-1.3,6", "2024-1", "2024-6"},
        {Unit::month, "y2024", "2024", "2024", "2024"},
        {Unit::day, "d2000-1-31", "2000-2-29", "2000-2-29", "2000-2-29"},
        {Unit::day, "d1900-1-31", "1900-2-28", "1900-2-28", "1900-2-28"},
        {Unit::day, " d x-y dNaN-1-1 d2024-12-1 d2024-1-0 d99999999999-1-1 y2024 w2024-1-1", "", "", ""},
    };
    for (const auto& one : cases) {
        const CalendarSelection selection = selectionOf(one.unit, Word(one.tokens));
        // The end is asked for with the start at hand, so it can leave out what both share. The
        // two weeks from 2024-3-3 to 2024-3-16 end in a plain 16, while an end in another month is
        // written out.
        const Text start = selection.text(CalendarSelection::Part::start);
        EXPECT_EQ(selection.text().utf8(), one.all);
        EXPECT_EQ(start.utf8(), one.start);
        EXPECT_EQ(selection.text(CalendarSelection::Part::end, start).utf8(), one.end);
    }
}

TEST(CalendarDatesTest, ComparedPeriodsHaveAsManyDays)
{
    CalendarSelection april = selectionOf(Unit::day, u"d2024-3-1"_s);
    // Clearing drops the day but not the page, which is why the days that follow land in April.
    april.clear();
    // April has no 31st, so the three days from 29 to 31 March become 28 to 30 April. Cutting off
    // the last one would compare three days with two.
    fl::syncCalendars(selectionOf(Unit::day, u"d2024-2-29 d2024-2-30 d2024-2-31"_s), april);
    EXPECT_EQ(tokensOf(april), u"d2024-3-28 d2024-3-29 d2024-3-30");
    // A whole month is matched by a whole month, though March has a day more than April.
    fl::syncCalendars(selectionOf(Unit::day, u"m2024-2"_s), april);
    EXPECT_EQ(tokensOf(april), u"m2024-3");
}

TEST_F(CalendarTest, TapsSelectDaysAndASwipeTakesThemAlong)
{
    sheet.open({calendar("Date")});
    tap(31);
    EXPECT_EQ(sent(), u"d2024-2-31");
    EXPECT_EQ(sheet.last(kApply).text("isEvent"), u"true");
    EXPECT_EQ(actionsOf(sheet.pane()), u"Year View, Range View, Clear, Multi-select");
    // The chosen 31 March goes along to April and becomes the 30th, the last day there.
    swipe(-70);
    EXPECT_EQ(sent(), u"d2024-3-30");
    EXPECT_EQ(marked(), u"30");
    EXPECT_TRUE(sheet.shows(u"Date: 2024-4-30"_s));
    // A tap on the one chosen day takes it back, and the empty selection is sent as well.
    tap(30);
    EXPECT_EQ(sent(), u"");

    sheet.tap(u"Multi-select"_s);
    tap(3);
    // The name of a weekday adds all its days in this month. The Mondays of April 2024 are 1, 8,
    // 15, 22 and 29, and the 3rd stays chosen beside them.
    tap("Mon");
    EXPECT_EQ(marked(), u"1 3 8 15 22 29");
    // The title chooses the month as a whole, which replaces the single days by one token.
    tap("April 2024");
    EXPECT_EQ(sent(), u"m2024-3");
}

TEST_F(CalendarTest, DaysThatAreChosenWithControlGoOutWhereverThatIsLetGo)
{
    sheet.open({calendar("Date"), list("L", values(u"A"_s), {6, 0, 2, 6})});
    const platform::ModifierKeys ctrl{.ctrl = true};
    platform::holdModifiers(ctrl);
    for (const QString& day : {u"7"_s, u"14"_s}) {
        const platform::DisplayObject& cell = partOf(sheet.harness, page(), day);
        const platform::Point at = cell.localToStage({cell.width() / 2, cell.height() / 2});
        platform::Pointer& mouse = sheet.harness.stage().pointer();
        mouse.moveTo(at, platform::Pointer::Source::mouse, ctrl);
        mouse.press(at, platform::Pointer::Source::mouse, ctrl);
        mouse.release(at, platform::Pointer::Source::mouse, ctrl);
        sheet.step(600);
    }
    // The focus leaves the calendar while Control is still down. The days have to wait all the
    // same, and go out together in one event when the key is released.
    sheet.view(u"L"_s).setFocus();
    EXPECT_TRUE(sheet.sent(kApply).empty());
    platform::releaseModifiers(ctrl);
    sheet.settle();
    EXPECT_EQ(sent(), u"d2024-2-7 d2024-2-14");
    EXPECT_EQ(sheet.sent(kApply).size(), 1u);
}

TEST_F(CalendarTest, PagesAndWeeksStayWithinTheData)
{
    sheet.open({calendar("Date")
                    .setDesigned({{"daySelection", false}})
                    .set({{"currdate1", "2020-0"}})
                    .add(element("range").addTexts({{"min", "2024-2-12"}, {"max", "2024-3-2"}}))});
    // The data spans 12 March to 2 April 2024, so the page asked for, January 2020, can't be
    // shown. The calendar opens within the data, and a swipe towards February turns nothing.
    swipe(70);
    EXPECT_TRUE(sheet.shows(u"March 2024"_s));
    // This point lies in a week that ends before 12 March, so the tap chooses nothing.
    sheet.tap(page(), {100, 2.5 * page().height() / 8});
    EXPECT_TRUE(sheet.sent(kApply).empty());
    // The 10th itself is before the data, but its week runs to the 16th and so reaches into it.
    // The week is chosen as a whole.
    tap(10);
    EXPECT_EQ(sent(), u"w2024-2-3");
    EXPECT_EQ(marked(), u"10 11 12 13 14 15 16");
    sheet.harness.save(u"calendar-weeks"_s);
}

TEST_F(CalendarTest, ASwipeThatTurnsNoPageMovesTheSheet)
{
    sheet.open({calendar("Date")
                    .set({{"currdate1", "2024-2"}})
                    .add(element("range").addTexts({{"min", "2024-0-1"}, {"max", "2024-2-31"}})),
                infoAt("Text", "End", {10, 3000, 50, 50})});
    platform::TouchScreen glass(sheet.harness);
    auto& scroller = *sheet.harness.find<platform::Scroller>();
    // The cases build on one another. The page begins in March, the last month with data, so the
    // first swipe can't turn it; the second leads to February, the slow third leaves it there, and
    // the fourth returns to March.
    const struct
    {
        const char* what;
        double way, time;
        bool turns;
    } cases[] = {{"after the last month", -80, 150, false},
                 {"to the month before", 80, 150, true},
                 {"slowly", -80, 1000, false},
                 {"to the month behind", -80, 150, true}};
    for (const auto& one : cases) {
        // The sheet goes back to its top first, so that the position afterwards shows the effect
        // of this one swipe.
        scroller.setPosition({});
        sheet.settle();
        const fl::CalendarPeriod before = page().selection().period();
        const platform::Point from = page().localToStage({100, 100});
        glass.swipe(from, {from.x, from.y + one.way}, one.time);
        sheet.step(2000);
        // A swipe has one effect or the other: where a page turns the sheet stays, and where none
        // turns the sheet scrolls.
        EXPECT_EQ(page().selection().period() != before, one.turns) << one.what;
        EXPECT_EQ(scroller.position().y > 30, !one.turns) << one.what;
    }
}

TEST(CalendarOnTheWayTest, ASwipeThatCanScrollTheSheetTakesNoChosenDayAlong)
{
    for (const int density : {160, 480}) {
        SCOPED_TRACE(density);
        // Sizes and distances grow with the density, by 1 at 160 and by 3 at 480, so the same
        // gesture is made on both screens.
        const double dp = density / 160.0;
        ScriptedSheet sheet(360 * dp, 640 * dp, density);
        sheet.open({calendar("Date", {u"d2024-2-5"_s}, {0, 0, 4 * dp, 10 * dp}),
                    infoAt("Text", "End", {10, 3000, 50, 50})});
        platform::TouchScreen glass(sheet.harness);
        auto& scroller = *sheet.harness.find<platform::Scroller>();
        const auto& page = *sheet.harness.find<fl::AbstractCalendar>();
        const auto swipe = [&](platform::Point from, double way) {
            glass.swipe(from, {from.x, from.y + way * dp}, 150);
            sheet.step(3000);
        };
        // A day is chosen here, and turning the page would send it in the new month. The upward
        // swipe has room to scroll, so the sheet takes it and the choice stays as it is.
        swipe(page.localToStage({100 * dp, 100 * dp}), -80);
        EXPECT_GT(scroller.position().y, 30);
        scroller.setPosition({});
        sheet.settle();
        // This begins on the arrow that leads to the next month.
        const platform::DisplayObject& next = *sheet.harness.findWhere([](platform::DisplayObject& part) {
            const auto* button = dynamic_cast<platform::Component*>(&part);
            return button && button->toolTip() == u"Next Month";
        });
        swipe(next.localToStage({next.width() / 2, next.height() / 2}), -80);
        EXPECT_GT(scroller.position().y, 30);
        EXPECT_TRUE(sheet.sent(kApply).empty());

        // At its end the sheet has no use for the swipe.
        scroller.setPosition({});
        sheet.settle();
        swipe(page.localToStage({100 * dp, 100 * dp}), 80);
        EXPECT_EQ(sheet.sent(kApply).size(), 1u);
    }
}

TEST_F(CalendarTest, ARangeWaitsForApply)
{
    sheet.open({twoCalendars()});
    tap(29);
    tap(2, 1);
    EXPECT_TRUE(sheet.sent(kApply).empty());
    EXPECT_TRUE(sheet.shows(u"Date: 2024-3-29        2024-4-2"_s));
    // The left page marks from the 29th to the end of its grid, 6 April, and the right one from
    // the beginning of its grid, 31 March, to the 2nd. The end of the range thus shows on the
    // right page alone.
    EXPECT_EQ(marked(0), u"29 30 31 1 2 3 4 5 6");
    EXPECT_EQ(marked(1), u"31 1 2");
    sheet.harness.save(u"calendar-range"_s);
    sheet.tap(u"Apply"_s);
    EXPECT_EQ(sent(), u"d2024-2-29 d2024-3-2");

    // The start moves past the end, and pushes it on.
    swipe(-70);
    swipe(-70);
    // Two swipes take the start from March over April to May, and the end, which was in April,
    // goes along. Month 4 is May.
    EXPECT_EQ(page(1).selection().period(), (fl::CalendarPeriod{2024, 4}));
}

TEST_F(CalendarTest, MonthsThatWaitForApplyShowOverEachNewInfo)
{
    const Element years = twoCalendars().setDesigned({{"month", true}});
    sheet.open({years});
    tap(3);
    tap(6, 1);
    const QString chosen = marked();
    // This info knows nothing of the months that were tapped, since Apply hasn't been used. Taking
    // its empty dates over would lose them.
    sheet.run({refresh(years)});
    EXPECT_EQ(marked(), chosen);
    // Here the grid is set up again and the calendar is added anew, a harder case than a refresh,
    // and the choice still has to be there.
    sheet.run({sheet.initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s), add(years)});
    EXPECT_EQ(marked(), chosen);
}

TEST_F(CalendarTest, APageThatIsTurnedStaysThroughInfosAndIsNoWork)
{
    sheet.open({calendar("Date")});
    for (const Element& info : {calendar("Date"), twoCalendars()}) {
        sheet.run({refresh(info)});
        const fl::CalendarPeriod before = page().selection().period();
        swipe(-70);
        // The info doesn't name the page that was turned to, and mustn't turn it back. This is
        // tried with one calendar and with two.
        sheet.run({refresh(info)});
        EXPECT_NE(page().selection().period(), before);
    }
    // A turned page alone is nothing to save, so back leaves the sheet without a question in
    // between.
    sheet.harness.back();
    sheet.step(400);
    EXPECT_EQ(sheet.navigator->depth(), 1);
}

TEST_F(CalendarTest, TheSwitchToComparisonKeepsBothSides)
{
    sheet.open({twoCalendars()});
    tap(4);
    sheet.tap(u"Multi-select"_s);
    tap(6);
    EXPECT_EQ(marked(), u"4 5 6");
    sheet.tap(u"Comparison"_s);
    // As a range, 4 to 6 March included the 5th. For the comparison its two ends become single
    // days, and the same days are set in April on the other side.
    EXPECT_EQ(sent(kEdit), u"d2024-2-4 d2024-2-6 d2024-3-4 d2024-3-6");
    EXPECT_TRUE(sheet.shows(u"Date: 2024-3-4,6 & 2024-4-4,6"_s));
    sheet.tap(page(1), {0, 9});
    EXPECT_EQ(sent(kEdit), u"d2024-3-4 d2024-3-6");
}

TEST_F(CalendarTest, EachSideOfAComparisonKeepsItsDays)
{
    const Element info = twoCalendars({u"d2024-2-4"_s, u"d2024-2-5"_s, u"d2024-2-6"_s, u"d2024-3-4"_s,
                                       u"d2024-3-5"_s, u"d2024-3-6"_s})
                             .set({{"period", true}});
    sheet.open({info});
    sheet.tap(view(), {20, 9});
    sheet.tap(u"Multi-select"_s);
    tap(5);
    // The info still has the 5th on both sides. The tap that took it out on the left hasn't been
    // applied yet, so it has to win over the info, and the right side follows it.
    sheet.run({refresh(info)});
    EXPECT_EQ(marked(0), u"4 6");
    EXPECT_EQ(marked(1), u"4 6");
    sheet.tap(u"Apply"_s);
    EXPECT_EQ(sent(), u"d2024-2-4 d2024-2-6 d2024-3-4 d2024-3-6");

    sheet.tap(u"Multi-select"_s);
    // Multi-select is off again, so the 10th replaces the days on the right. The left side keeps
    // its own 4 and 6.
    tap(10, 1);
    sheet.run({refresh(info)});
    EXPECT_EQ(marked(0), u"4 6");
    EXPECT_EQ(marked(1), u"10");
}

TEST_F(CalendarTest, AShorterMonthTakesNoDayOutOfTheComparedOne)
{
    const QStringList dates{u"d2024-2-30"_s, u"d2024-2-31"_s, u"d2024-4-30"_s, u"d2024-4-31"_s};
    sheet.open({twoCalendars(dates).set({{"period", true}})});
    // Only the left page turns, from March to April, where 30 and 31 both come down to the 30th.
    // May on the right has a 31st and keeps its two days.
    swipe(-70);
    EXPECT_EQ(marked(0), u"30");
    EXPECT_EQ(marked(1), u"30 31");
}

TEST_F(CalendarTest, SwitchesAskTheServerForTheOtherView)
{
    sheet.open({calendar("Date", {u"d2024-2-5"_s}, {10, 0, 4, 10})});
    sheet.tap(view(), {20, 9});
    sheet.tap(u"Year View"_s);
    EXPECT_EQ(sheet.last(kEdit).object("info").attribute(u"monthValue"), u"true");
    // Days have no meaning in a view of months, so the switch sends no dates.
    EXPECT_EQ(sent(kEdit), u"");
    sheet.tap(u"Range View"_s);
    // Two months need twice the width: four columns of 70 pixels become 560.
    EXPECT_EQ(sheet.last(kEdit).object("info").attribute(u"pixelWidth"), u"560");

    sheet.run({refresh(twoCalendars().setDesigned({{"month", true}}).set({{"x", 10}}))});
    // At its own place, 700, a width of 560 would end at 1260, beyond the sheet's 1024. The
    // calendar is moved left just far enough to fit.
    EXPECT_EQ(view().x(), 1024 - 560);
    tap(3);
    tap(6, 1);
    EXPECT_EQ(marked(), u"3 4 5 6");
    sheet.harness.save(u"calendar-years"_s);
    sheet.tap(u"Clear"_s);
    EXPECT_EQ(sent(), u"");

    // When the server keeps the size, there is room for both months, and the calendar stays in its place.
    sheet.run({refresh(calendar("Date", {}, {10, 0, 4, 10}).setDesigned({{"mode", 2}}))});
    EXPECT_EQ(view().x(), 700);
}

TEST_F(CalendarTest, ADeclinedQuestionTakesTheTapBack)
{
    addChangedForm(sheet);
    sheet.open({calendar("Date", {u"d2024-2-5"_s})});
    tap(20);
    EXPECT_EQ(sheet.last(u"CheckFormDataEvent"_s).text("action"), u"applyCalendar");
    sheet.tap(u"No"_s);
    // The tap had already been shown, so No has to put back the 5th from the server's info.
    EXPECT_EQ(marked(), u"5");
    tap(20);
    sheet.tap(u"Yes"_s);
    EXPECT_EQ(sent(), u"d2024-2-20");
    // The declined tap sent nothing, which leaves the one event that followed Yes.
    EXPECT_EQ(sheet.sent(kApply).size(), 1u);
}

TEST_F(CalendarTest, ARefusedDayGoesBackAndCanBeTriedAgain)
{
    sheet.open({calendar("Date", {u"d2024-2-5"_s})});
    sheet.fail(kApply);
    tap(20);
    sheet.tap(u"OK"_s);
    // The refusal undoes the mark of the 20th. Without this, the next tap on that day would take
    // it back instead of trying it again.
    EXPECT_EQ(marked(), u"5");
    sheet.answer(kApply, {});
    tap(20);
    EXPECT_EQ(sent(), u"d2024-2-20");
    EXPECT_EQ(marked(), u"20");
}

TEST_F(CalendarTest, ADropDownOpensOnceAndStaysOpenThroughInfos)
{
    const Element dropDown = calendar("Date", {}, {0, 0, 3, 1}).setDesigned({{"type", 2}});
    sheet.open({dropDown, list("Below", values(u"X Y Z"_s), {0, 1, 2, 6})});
    // Infos come twice before the first opening, and once more while the calendar is open. They
    // must neither add a second calendar nor close the open one.
    sheet.run({refresh(dropDown), refresh(dropDown)});
    sheet.tap(view(), {200, 9});
    sheet.run({refresh(dropDown)});
    sheet.step(300);
    // The open calendar lies over the list below it, and the tap has to reach the day and not a
    // row of the list.
    tap(11);
    EXPECT_EQ(sent(), u"d2024-2-11");
    sheet.harness.save(u"calendar-drop-down"_s);
    sheet.tap(view(), {200, 9});
    EXPECT_FALSE(view().isDropDownVisible());
    sheet.tap(view(), {20, 9});
    // This point is to the right of the calendar, which is three columns or 210 pixels wide, so it
    // tests a tap outside.
    sheet.tap(view(), {500, 300});
    EXPECT_FALSE(view().isDropDownVisible());
}

TEST_F(CalendarTest, KeysCrossFromOneCalendarToTheOther)
{
    sheet.open({twoCalendars()});
    sheet.tap(view(), {20, 9});
    // The three steps down and six to the right end on Saturday, 9 March, in the last column,
    // where space chooses it. One more step to the right crosses to the same row of the second
    // calendar, which begins with Sunday, 7 April.
    for (const int code : {key::down, key::down, key::down, key::right, key::right, key::right, key::right,
                           key::right, key::right, key::space, key::right, key::space})
        sheet.harness.key(code);
    sheet.settle();
    EXPECT_TRUE(sheet.shows(u"Date: 2024-3-9        2024-4-7"_s));
}

}  // namespace mobile
