#include "fl/ContextManager.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/gui/vs/action/selection/RangeValueInputAction.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "fl/gui/vs/util/Bookmarks.h"
#include "platform/control/pane/Scroller.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/support/RunUntil.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
namespace key = platform::key;

namespace {

const QString kApply = u"ApplySelectionListEvent"_s;

class TimeSliderTest : public testing::Test
{
protected:
    fl::VSTimeSliderObj& view() { return sheet.view<fl::VSTimeSliderObj>(u"S"_s); }
    // The place of a tick on the track.
    platform::Point at(double tick)
    {
        return view().localToStage({view().track().x + view().track().span(tick), 27});
    }
    void drag(double from, double to)
    {
        sheet.harness.drag(at(from), at(to));
        sheet.harness.release();
        sheet.step(600);
    }
    // The first and the last value that were sent, and the length; empty when nothing went out since the last
    // call.
    QString applied()
    {
        if (sheet.sent(kApply).empty())
            return {};
        const Sent event = sheet.last(kApply);
        sheet.forgetSent();
        return selectedIn(event).left(4) + u'-' + selectedIn(event).right(4) + u' ' + event.text("length");
    }

    ScriptedSheet sheet;
};

}  // namespace

TEST(SliderTrackTest, TicksAreThinnedAndPlacesRoundToThem)
{
    const fl::SliderTrack track{10, 200, 49};
    EXPECT_THAT(track.shownTicks(10), testing::ElementsAre(0, 5, 10, 15, 20, 25, 30, 35, 40, 45, 49));
    EXPECT_THAT((fl::SliderTrack{0, 0, 0}.shownTicks(10)), testing::ElementsAre(0));
    EXPECT_EQ(track.tickAt(-5), 0);
    EXPECT_EQ(track.tickAt(track.xOf(7) + 2.1), 8);
    EXPECT_EQ(track.tickAt(210), std::nullopt);
}

TEST_F(TimeSliderTest, FingersMoveAndResizeTheRun)
{
    const struct
    {
        double from, to;
        const char* applied;
    } cases[] = {
        {3.5, 5.3, "2005-2008 3"}, {3.5, 30, "2007-2010 3"},  {3.5, 3.9, ""},          {2, 3, "2004-2006 2"},
        {2, 8, "2005-2006 1"},     {1.5, -9, "2001-2006 5"},  {5, 6.6, "2003-2008 5"}, {5, 5.4, ""},
        {8, 8, "2007-2010 3"},     {0.2, 0.2, "2001-2004 3"},
    };
    sheet.open({slider("S", 10, 2, 3)});
    sheet.harness.save(u"slider"_s);
    for (const auto& one : cases) {
        sheet.run({refresh(slider("S", 10, 2, 3))});
        drag(one.from, one.to);
        EXPECT_EQ(applied(), Word(one.applied)) << one.from << " to " << one.to;
    }
}

TEST_F(TimeSliderTest, TheThumbHoldsTheSheetStillAndOutlastsAnInfo)
{
    sheet.open({slider("S", 10, 2, 3), list("Far", {}, {40, 100, 2, 2})});
    const platform::Scroller& scroller = *platform::findAncestor<platform::Scroller>(&view());
    for (int round = 0; round < 2; ++round) {
        sheet.harness.drag(at(3.5), at(2.5) - platform::Point{0, 20});
        sheet.run({refresh(slider("S", 10, 2, 3))});
        EXPECT_TRUE(sheet.shows(u"2002..2005"_s));
        sheet.harness.release();
        sheet.settle();
        sheet.run({refresh(slider("S", 10, 2, 3))});
        sheet.step(600);
        EXPECT_EQ(scroller.position(), platform::Point());
        EXPECT_EQ(applied(), u"2002-2005 3");
    }
    // A finger that goes up there only scrolls, however far it drifts.
    const platform::Point start = at(3.5), end = at(9.5) - platform::Point{0, 60};
    sheet.harness.drag(start, start - platform::Point{0, 60});
    sheet.harness.moveTo(end.x, end.y);
    EXPECT_NE(scroller.position(), platform::Point());
    sheet.harness.release();
    sheet.settle();
    EXPECT_EQ(applied(), u"");
}

TEST_F(TimeSliderTest, DoubleTapsAndKeysStretchTheRun)
{
    sheet.open({slider("S", 10, 3, 2)});
    for (int i = 0; i < 2; ++i)
        sheet.harness.tap(at(3).x, at(3).y);
    sheet.settle();
    EXPECT_EQ(applied(), u"2001-2006 5");
    for (const auto& [code, expected] : {std::pair{key::right, "2002-2006 4"},
                                         {key::up, ""},
                                         {key::right, "2002-2007 5"},
                                         {key::up, ""},
                                         {key::left, "2001-2006 5"},
                                         {key::left, "2001-2006 5"}}) {
        sheet.harness.key(code);
        sheet.settle();
        EXPECT_EQ(applied(), Word(expected));
    }
}

TEST_F(TimeSliderTest, ADeclinedQuestionLeavesTheRunAsItWas)
{
    addChangedForm(sheet);
    sheet.open({slider("S", 10, 2, 3)});
    for (const auto& [from, to] : {std::pair{3.5, 5.5}, {5.0, 7.0}, {8.0, 8.0}}) {
        drag(from, to);
        sheet.tap(u"No"_s);
        EXPECT_TRUE(sheet.shows(u"2003..2006"_s)) << from;
    }
    // Keys in quick succession lead to one question, as does a double tap.
    for (const bool isByKeys : {true, false}) {
        for (int i = 0; i < 2; ++i)
            isByKeys ? sheet.harness.key(key::right) : sheet.harness.tap(at(3).x, at(3).y);
        sheet.step(150);
        sheet.tap(u"No"_s);
        EXPECT_TRUE(sheet.shows(u"2003..2006"_s));
    }
    view().clearSelection();
    // The question lies where the last one was.
    sheet.step(600);
    sheet.tap(u"No"_s);
    make<fl::RangeValueInputAction>(&view())->run();
    sheet.settle();
    sheet.tap(u"OK"_s);
    sheet.tap(u"No"_s);
    drag(3.5, 4.5);
    sheet.tap(u"Yes"_s);
    EXPECT_EQ(sheet.sent(kApply).size(), 1u);
    EXPECT_EQ(applied(), u"2004-2007 3");
}

TEST_F(TimeSliderTest, EachMoveCountsWhileTheServerIsAskedAboutAForm)
{
    const QString check = u"CheckFormDataEvent"_s;
    addChangedForm(sheet);
    sheet.answer(check, {sample::sheetCommand("CheckFormData", {{"changed", "dataNoChanged"}})});
    sheet.open({slider("S", 10, 2, 3), list("Far", {}, {40, 100, 2, 2})});
    sheet.harness.tap(at(3).x, at(3).y);
    sheet.step(1000);
    sheet.hold(check);
    const auto press = [&] {
        sheet.harness.key(key::right);
        sheet.harness.step(150);
    };
    const int first = sheet.server.count();
    press();
    press();
    // As a container does that gets a new info.
    view().refresh();
    EXPECT_TRUE(test::runUntil([&] { return !sheet.sent(check).empty(); }));
    sheet.server.release(first);
    EXPECT_TRUE(test::runUntil([&] { return !sheet.sent(kApply).empty(); }));
    press();
    sheet.release();
    EXPECT_EQ(view().getThumbLabel(), u"2006..2009");
    EXPECT_EQ(applied(), u"2006-2009 3");

    sheet.hold(check);
    drag(6.5, 4.5);
    sheet.harness.drag(at(4.5), at(2.5));
    sheet.release();
    EXPECT_EQ(applied(), u"2004-2007 3");
    EXPECT_EQ(view().getThumbLabel(), u"2002..2005");
    sheet.harness.release();
    sheet.step(600);
    EXPECT_EQ(applied(), u"2002-2005 3");

    // A swipe over the track moves only the sheet.
    sheet.hold(check);
    drag(2.5, 4.5);
    sheet.harness.drag(at(1), at(1) - platform::Point{0, 60});
    sheet.harness.release();
    sheet.release();
    EXPECT_EQ(applied(), u"2004-2007 3");
}

TEST_F(TimeSliderTest, ARefusedRunGoesBackAndCanBeTriedAgain)
{
    sheet.open({slider("S", 10, 2, 3)});
    sheet.fail(kApply);
    drag(3.5, 5.5);
    sheet.tap(u"OK"_s);
    EXPECT_TRUE(sheet.shows(u"2003..2006"_s));
    applied();
    sheet.answer(kApply, {});
    drag(3.5, 5.5);
    EXPECT_EQ(applied(), u"2005-2008 3");
}

TEST_F(TimeSliderTest, AListWithoutASelectionGetsTheDefaultOnce)
{
    const auto composite = [](int count) {
        return slider("S", count, -1, 3)
            .set({{"compositeDate", true}})
            .setDesigned({{"upperInclusive", false}});
    };
    sheet.open({composite(10)});
    EXPECT_EQ(sheet.last(kApply).text("default_event"), u"true");
    EXPECT_EQ(applied(), u"2001-2003 3");
    view().refresh();
    for (const Element& odd : {composite(1), composite(0), slider("S", 3, 2, 1'000'000'000),
                               filter("TimeSlider", "S", {1, 2, 4, 3})}) {
        sheet.run({refresh(odd)});
        view().refresh();
        sheet.settle();
        EXPECT_EQ(applied(), u"");
        drag(0.3, 0.9);
        sheet.forgetSent();
    }
}

TEST_F(TimeSliderTest, ARangeWhoseValuesAreGoneIsReplacedByTheUserOnly)
{
    sheet.open({slider("S", 10, 2, 3)});
    sheet.run({refresh(slider("S", 6, -1, 3))});
    EXPECT_EQ(applied(), u"");
    EXPECT_EQ(view().getThumbLabel(), u"");
    sheet.harness.save(u"slider-gone"_s);
    // The sheet gets new views when the device is turned.
    sheet.run(sheet.opening(QString::fromUtf8(kSheet), {slider("S", 6, -1, 3)}));
    EXPECT_EQ(applied(), u"");
    drag(3, 3);
    EXPECT_EQ(applied(), u"2002-2005 3");
    EXPECT_TRUE(sheet.shows(u"2002..2005"_s));

    // An author has chosen another unit, which has had no range yet.
    Element months = slider("S", 6, -1, 3);
    for (Element& part : months.children)
        part.setDesigned({{"rangeType", 2}});
    sheet.run({refresh(months)});
    EXPECT_EQ(applied(), u"2001-2004 3");
}

// It shows as the sheet did when it was opened.
TEST_F(TimeSliderTest, ABookmarkWithoutARangeGetsTheDefault)
{
    sheet.open({slider("S", 10, 2, 3)});
    sheet.answer(u"EditBookmarkEvent"_s, {sample::message(sample::Level::Error, u"It is gone."_s)});
    fl::VSUtil::openBookmark(make<fl::VSBookmarkInfo>(), sheet.pane());
    sheet.settle();
    sheet.tap(u"OK"_s);
    sheet.run({refresh(slider("S", 10, -1, 3))});
    EXPECT_EQ(applied(), u"");

    sheet.answer(u"EditBookmarkEvent"_s, {refresh(slider("S", 10, -1, 3))});
    fl::VSUtil::openBookmark(make<fl::VSBookmarkInfo>(), sheet.pane());
    sheet.settle();
    EXPECT_EQ(applied(), u"2001-2004 3");
    EXPECT_EQ(view().getThumbLabel(), u"2001..2004");
}

TEST_F(TimeSliderTest, ARangeCanBeTyped)
{
    sheet.open({slider("S", 10, 2, 3)});
    make<fl::RangeValueInputAction>(&view())->run();
    sheet.settle();
    sheet.harness.save(u"slider-typed"_s);
    const auto enter = [&](const QString& shown, const QString& text) {
        sheet.tap(shown);
        sheet.harness.key('A', {.ctrl = true});
        sheet.harness.type(text);
        sheet.tap(u"OK"_s);
    };
    enter(u"2006"_s, u"soon"_s);
    EXPECT_TRUE(sheet.shows(fl::ContextManager::getString(u"wrong to number").string() + u": soon"_s));
    sheet.tap(u"OK"_s);
    // No value lies between 2003 and 2001, and the server would take that for all.
    enter(u"soon"_s, u"2001"_s);
    EXPECT_EQ(applied(), u"");
    EXPECT_TRUE(sheet.shows(u"Input data is not valid: 2003..2001"_s));
    sheet.tap(u"OK"_s);
    enter(u"2001"_s, u"2004,5"_s);
    EXPECT_EQ(applied(), u"2003-2004 1");
    EXPECT_FALSE(sheet.shows(u"From:"_s));
}

TEST_F(TimeSliderTest, ATypedRangeIsReadAsItsValuesAre)
{
    QLocale::setDefault(QLocale(u"de-DE"_s));
    // The values are 1.001 to 1.008.
    const QString years = slider("S", 8, 2, 3).toXml();
    sheet.open({Element::parse(QString(years).replace(u"200"_s, u"1.00"_s).toUtf8())});
    const auto edit = [this](const QString& shown, const QString& text) {
        make<fl::RangeValueInputAction>(&view())->run();
        sheet.settle();
        sheet.tap(shown);
        sheet.harness.key('A', {.ctrl = true});
        sheet.harness.type(text);
        sheet.tap(u"OK"_s);
        const QString values = sheet.sent(kApply).empty() ? QString() : selectedIn(sheet.last(kApply));
        sheet.forgetSent();
        return values.toStdString();
    };
    EXPECT_EQ(edit(u"1.003"_s, u"1.003"_s), "1.003 1.004 1.005 1.006");
    EXPECT_EQ(edit(u"1.003"_s, u"1,005"_s), "1.005 1.006");
    QLocale::setDefault(QLocale::c());
}

}  // namespace mobile
