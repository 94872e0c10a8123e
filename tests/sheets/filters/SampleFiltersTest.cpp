#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/gui/vs/object/calendar/AbstractCalendar.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "mobile/components/MiniToolbar.h"
#include "platform/control/pane/Scroller.h"
#include "tests/sheets/filters/Filters.h"
#include "tests/sheets/support/SampleClient.h"

#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;

namespace {

const QString kExplorer = u"Orrin Vale Foods/Sales/Sales Explorer"_s;

// The dashboards of the sample server, by touch.
class Visit : public SampleClient
{
public:
    using SampleClient::SampleClient;

    // Brings the object onto the screen first.
    fl::VSObject& reach(const Word& name)
    {
        platform::Scroller& scroller = *platform::findAncestor<platform::Scroller>(&pane());
        scroller.setPosition({0, std::max(view(name).y() - 20, 0.0)});
        harness.settle();
        return view(name);
    }
    void touchNow(const Word& name, const Word& text) { harness.tap(partOf(harness, reach(name), text)); }
    void touch(const Word& name, const Word& text)
    {
        touchNow(name, text);
        settle();
    }
    void act(const Word& label)
    {
        if (!harness.find(label)) {
            dynamic_cast<MiniToolbar&>(*pane().getMiniToolbar()).showAllActions();
            settle();
        }
        tap(label);
        settle();
    }
    void drag(const Word& name, platform::Point from, platform::Point to)
    {
        const fl::VSObject& object = reach(name);
        harness.drag(object.localToStage(from), object.localToStage(to));
        harness.release();
        settle();
    }
    // Whether the text object shows how many rows of the table meet the condition.
    testing::AssertionResult counts(const Word& name, const Word& rows)
    {
        const QString count =
            QLocale(QLocale::English)
                .toString(server.query(u"SELECT COUNT(*) FROM "_s + rows).front().front().toInt());
        if (harness.findWhere([&](platform::DisplayObject& part) {
                return part.isInside(&view(name)) && part.shownText() == count;
            }))
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << qPrintable(name) << " doesn't show " << qPrintable(count);
    }
    // Whether the stores of the explorer add up to what the sales that meet the condition have earned.
    testing::AssertionResult earns(const Word& condition)
    {
        const double wanted =
            server.query(u"SELECT SUM(Revenue) FROM sales WHERE "_s + condition).front().front().toDouble();
        double shown = 0;
        for (const Ref<fl::SelectionValue>& value :
             fl::valuesOf(view<fl::VSSelectionListObj>(u"Store"_s).getSelectionList()))
            shown += QString(value->getMeasureLabel().string())
                         .remove(QRegularExpression(u"[^0-9.]"_s))
                         .toDouble();
        if (wanted > 0 && std::abs(shown - wanted) < 10)
            return testing::AssertionSuccess();
        return testing::AssertionFailure() << shown << " instead of " << wanted;
    }
};

}  // namespace

TEST(SampleFiltersTest, AListAndASliderFilterTheOverview)
{
    Visit visit;
    visit.open(u"Company Overview"_s);
    visit.touch("Region", "North");
    EXPECT_TRUE(visit.counts("Orders", "sales WHERE Region = 'North'"));
    visit.act("Reverse");
    EXPECT_TRUE(visit.counts("Orders", "sales WHERE Region <> 'North'"));
    visit.act("Sort");
    EXPECT_EQ(rowsOf(visit.view(u"Region"_s)), u"West+ South+ North East+");
    visit.act("Clear");

    const auto& months = visit.view<fl::VSTimeSliderObj>(u"Months"_s);
    const double y = months.height() / 2;
    visit.drag("Months", {months.track().xOf(0), y}, {months.track().xOf(12), y});
    EXPECT_TRUE(visit.counts("Orders", "sales WHERE Year = '2025'"));
    visit.drag("Months", {months.track().xOf(18), y}, {months.track().xOf(12), y});
    EXPECT_TRUE(visit.counts("Orders", "sales WHERE Month BETWEEN '2024-07' AND '2025-06'"));
}

TEST(SampleFiltersTest, ScreenAndServerAgreeWhenAnswersOvertakeOrFail)
{
    Visit visit;
    visit.open(u"Company Overview"_s);
    visit.server.overtakeNext();
    visit.touchNow("Region", "North");
    ASSERT_TRUE(visit.waitFor([&] { return visit.asked.back().contains(u"ApplySelectionList"); }));
    visit.touch("Region", "West");
    EXPECT_EQ(rowsOf(visit.view(u"Region"_s)), u"East North+ South West+");
    EXPECT_TRUE(visit.counts("Orders", "sales WHERE Region IN ('North', 'West')"));
    visit.harness.save(u"overview"_s);

    visit.server.cutNext();
    visit.touch("Region", "East");
    make<fl::VSRefreshAction>(visit.pane().getAnalyzerContext().get())->run();
    visit.settle();
    EXPECT_EQ(rowsOf(visit.view(u"Region"_s)), u"East+ North+ South West+");
    EXPECT_TRUE(visit.counts("Orders", "sales WHERE Region <> 'South'"));
}

// Opening a list leaves no undo point, and neither does the refresh by which the client looks for one.
TEST(SampleFiltersTest, ADayIsChosenThoughItsRequestIsLostAfterAListHasOpened)
{
    Visit visit(1024, 1400);
    visit.open(kExplorer);
    const fl::VSObject& store = visit.view(u"Store"_s);
    const platform::Point arrow = store.localToStage({store.width() - 12, 10});
    visit.harness.tap(arrow.x, arrow.y);
    visit.settle();
    visit.server.dropNext();
    visit.touch("Days", "14");
    EXPECT_TRUE(visit.earns("Day = '2025-12-14'"));
}

TEST(SampleFiltersTest, MoreValuesAndASearchReachTheLastMeter)
{
    Visit visit(2048, 1536, 320);
    visit.open(u"Tamsin Energy/Meter Readings"_s);
    for (int swipes = 0; swipes < 20 && !visit.harness.find(u"More (900)"_s); ++swipes)
        visit.drag("Meter", {60, visit.view(u"Meter"_s).height() - 10}, {60, 10});
    visit.touch("Meter", "More (900)");
    visit.touch("Meter", "M-0101");
    visit.harness.save(u"meters"_s);
    EXPECT_TRUE(visit.counts("Count", "readings WHERE Meter = 'M-0101'"));

    visit.act("Search");
    visit.harness.type(u"1000"_s);
    visit.harness.step(500);
    visit.settle();
    visit.touch("Meter", "M-1000");
    EXPECT_TRUE(visit.counts("Count", "readings WHERE Meter IN ('M-0101', 'M-1000')"));
}

TEST(SampleFiltersTest, WhatASearchHidesStaysSelectedUntilAllIsCleared)
{
    Visit visit;
    visit.open(u"Company Overview"_s);
    visit.touch("Region", "East");
    visit.touch("Region", "North");
    visit.act("Search");
    visit.harness.type(u"ea"_s);
    visit.harness.step(500);
    visit.settle();
    visit.touch("Region", "East");
    EXPECT_EQ(rowsOf(visit.view(u"Region"_s)), u"East");
    EXPECT_TRUE(visit.counts("Orders", "sales WHERE Region = 'North'"));
    visit.act("Clear");
    EXPECT_TRUE(visit.counts("Orders", "sales"));
}

TEST(SampleFiltersTest, ATreeFiltersByItsSubtrees)
{
    Visit visit(2048, 1536, 320);
    visit.open(kExplorer);
    const QString category =
        visit.server.query(u"SELECT MIN(Category) FROM sales"_s).front().front().toString();
    const QString product =
        visit.server.query(u"SELECT MIN(Product) FROM sales WHERE Category = ?"_s, {category})
            .front()
            .front()
            .toString();
    visit.touch("Products", category);
    visit.act("Select Subtree");
    const platform::DisplayObject& row = *partOf(visit.harness, visit.view(u"Products"_s), category).parent();
    const platform::Point toggle = row.localToStage({14, row.height() / 2});
    visit.harness.tap(toggle.x, toggle.y);
    visit.settle();
    EXPECT_TRUE(visit.earns(u"Category = '%1'"_s.arg(category)));
    visit.touch("Products", product);
    EXPECT_TRUE(visit.earns(u"Category = '%1' AND Product <> '%2'"_s.arg(category, product)));
    visit.harness.save(u"explorer-tree"_s);
    visit.act("Clear");
    EXPECT_TRUE(visit.earns("1"));
}

TEST(SampleFiltersTest, ACalendarFiltersByADayARangeAndTwoPeriods)
{
    Visit visit(1080, 1920, 480);
    visit.open(kExplorer);
    visit.touch("Days", "16");
    EXPECT_TRUE(visit.earns("Day = '2025-12-16'"));
    visit.harness.save(u"explorer-day"_s);

    const auto choose = [&](int side, const Word& day) {
        std::vector<const platform::DisplayObject*> calendars;
        for (const Ref<platform::DisplayObject>& child : visit.reach("Days").children()) {
            if (dynamic_cast<fl::AbstractCalendar*>(child.get()) && child->isVisible())
                calendars.push_back(child.get());
        }
        visit.harness.tap(partOf(visit.harness, *calendars.at(std::size_t(side)), day));
        visit.settle();
    };
    visit.act("Clear");
    visit.act("Range View");
    choose(0, "15");
    choose(1, "19");
    visit.act("Apply");
    EXPECT_TRUE(visit.earns("Day BETWEEN '2025-12-15' AND '2025-12-19'"));
    visit.harness.save(u"explorer-range"_s);

    visit.act("Comparison");
    visit.act("Clear");
    choose(0, "16");
    choose(1, "23");
    visit.act("Apply");
    EXPECT_TRUE(visit.earns("Day IN ('2025-12-16', '2025-12-23')"));
}

TEST(SampleFiltersTest, AContainerClearsAllSelections)
{
    Visit visit(2048, 1536, 320);
    visit.open(kExplorer);
    visit.touch("Days", "16");
    visit.touch("Channel", "Shop");
    visit.touch("Period", "Months");
    EXPECT_TRUE(visit.earns("Day = '2025-12-16' AND Channel = 'Shop'"));
    EXPECT_EQ(visit.view(u"Period"_s).x(), visit.view(u"Store"_s).x());
    visit.harness.save(u"explorer-container"_s);
    visit.touch("Filters", "Filters");
    visit.act("Clear All Selections");
    EXPECT_TRUE(visit.earns("1"));
}

}  // namespace mobile
