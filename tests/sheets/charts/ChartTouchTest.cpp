#include "fl/control/vs/event/ChartEvents.h"
#include "fl/control/vs/event/SharingEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/graph/PlotDescriptor.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/base/ObjectToolbar.h"
#include "fl/gui/vs/object/chart/HiddenScrollBar.h"
#include "fl/gui/vs/object/chart/Legend.h"
#include "fl/gui/vs/pane/DataTipView.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/widget/image/Image2.h"
#include "fl/widget/tip/ToolTip2.h"
#include "mobile/views/sheet/MobileMaxModeView.h"
#include "tests/sheets/charts/ScriptedChart.h"
#include "tests/sheets/support/Overtaken.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using platform::Point;

namespace {

class ChartTouchTest : public ScriptedChart
{
protected:
    ChartTouchTest() { tree.bars = {{{10, 100, 30, 180}, 3}, {{60, 50, 30, 230}, 7}}; }

    QString tipAfterLongPress(double x, double y)
    {
        const Point place = onStage({x, y});
        harness.press(place.x, place.y);
        step(1700);
        const fl::ToolTip2* tip = harness.find<fl::ToolTip2>();
        const QString text = tip ? tip->text().string() : QString();
        harness.release();
        step(600);
        return text;
    }

    static std::vector<trees::Bar> barsOf(const QStringList& regions, int sales)
    {
        std::vector<trees::Bar> bars;
        for (const QString& region : regions) {
            const int row = int(bars.size());
            bars.push_back({.box = {row * 50., 100, 40, 100}, .row = row, .region = region, .sales = sales});
        }
        return bars;
    }

    const QStringList all{u"Ashby"_s, u"Brayford"_s, u"Corley"_s};
};

}  // namespace

TEST_F(ChartTouchTest, TheToolbarFollowsTheSelection)
{
    tree.drillOp = u"+"_s;
    tree.sortOp = u"Desc"_s;
    show();
    tapAt(280, 10);
    EXPECT_EQ(offered(), (QStringList{u"Show Data"_s, u"Maximize"_s, u"Multi-select"_s}));
    tapAt(120, 200);
    EXPECT_EQ(offered(), (QStringList{u"Show Details"_s, u"Brush"_s, u"Zoom"_s, u"Exclude Data"_s,
                                      u"Show Data"_s, u"Maximize"_s, u"Multi-select"_s}));
    EXPECT_TRUE(shows(u"Brush"_s));

    tapAt(170, 290);
    EXPECT_EQ(selected(), u"Region^VALUE:West"_s);
    perform(u"Drill Down"_s);
    EXPECT_EQ(keysOf(u"DrillEvent"_s),
              u"name=Chart axisType=x field=Region drillOp=+ row=0 col=0 checkTrap=true"_s);
    EXPECT_EQ(selected(), u""_s);

    tapAt(80, 100);
    EXPECT_EQ(offered(), (QStringList{u"Show Data"_s, u"Maximize"_s, u"Sort"_s, u"Multi-select"_s}));
    perform(u"Sort"_s);
    EXPECT_EQ(keysOf(u"SortAxisEvent"_s), u"name=Chart sortOp=Desc field=Region"_s);
    tapAt(350, 100);
    EXPECT_FALSE(chart().hasSelectedAreas());
}

TEST_F(ChartTouchTest, TheToolbarStaysWhileNewAreasAreOnTheirWay)
{
    show();
    tapAt(120, 200);
    ASSERT_TRUE(shows(u"Brush"_s));
    hold(u"GetChartAreaEvent"_s);
    filter();
    EXPECT_TRUE(shows(u"Brush"_s));
    release();
    EXPECT_TRUE(shows(u"Brush"_s));
}

TEST_F(ChartTouchTest, OnADesktopAnOrderWithoutItsOwnIconShowsThePlainOne)
{
    show();
    pane().setMiniToolbar({});
    harness.hover(onStage({80, 100}).x, onStage({80, 100}).y);
    const std::pair<QString, Name> orders[] = {{u"Desc"_s, u"sortDescIcon"}, {u"ByHand"_s, u"sortIcon"}};
    for (const auto& [order, icon] : orders) {
        tree.sortOp = order;
        filter();
        const auto* button = as<fl::Image2>(harness.findWhere([](platform::DisplayObject& object) {
            return as<fl::Image2>(&object) && as<fl::Image2>(&object)->toolTip() == u"Sort";
        }));
        ASSERT_TRUE(button) << qPrintable(order);
        EXPECT_TRUE(button->source());
        EXPECT_EQ(button->source(), as<platform::Component>(button->parent())->style(icon));
    }
}

TEST_F(ChartTouchTest, TapsStepThroughWhatIsStacked)
{
    tree.bars = {{{10, 10, 50, 50}, 0, 1}, {{30, 30, 50, 50}, 1, 2}};
    show();
    tapAt(140, 40);
    EXPECT_EQ(selected(), u"Sales^INDEX:0``Sales^INDEX:1"_s);
    tapAt(115, 15);
    EXPECT_EQ(selected(), u"Sales^INDEX:0"_s);
    tapAt(140, 40);
    EXPECT_EQ(selected(), u"Sales^INDEX:1"_s);
    tapAt(140, 40);
    EXPECT_EQ(selected(), u"Sales^INDEX:0"_s);
    tapAt(280, 200);
    EXPECT_EQ(selected(), u""_s);
}

TEST_F(ChartTouchTest, ActionsNameTheSelectedData)
{
    show();
    perform(u"Multi-select"_s);
    tapAt(120, 200);
    tapAt(170, 200);
    perform(u"Brush"_s);
    EXPECT_EQ(keysOf(u"BrushEvent"_s),
              u"name=Chart selected=Sales^INDEX:3``Sales^INDEX:7 rangeSelection=false"_s);
    perform(u"Show Details"_s);
    EXPECT_EQ(keysOf(u"ShowDetailEvent"_s),
              u"name=Chart vsid=vs1 rangeSelection=false value=Sales^INDEX:3``Sales^INDEX:7"_s);
    perform(u"Zoom"_s);
    EXPECT_EQ(last(u"ZoomEvent"_s).text(u"exclude"_s), u"false"_s);
    EXPECT_EQ(selected(), u""_s);

    dragOver({280, 20}, {150, 70});
    perform(u"Exclude Data"_s);
    EXPECT_EQ(keysOf(u"ZoomEvent"_s),
              u"name=Chart selected=Sales^INDEX:7 exclude=true rangeSelection=true"_s);
}

TEST_F(ChartTouchTest, ARangeBringsTheToolbarToTheChart)
{
    open({info, infoAt("SelectionList", "Other", {0, 320, 200, 60})});
    perform(u"Multi-select"_s);
    tap(view(u"Other"_s), {20, 8});
    step(600);
    ASSERT_EQ(pane().getMiniToolbar()->parentObj(), &view(u"Other"_s));
    dragOver({280, 20}, {150, 70});
    EXPECT_EQ(selected(), u"Sales^INDEX:7"_s);
    EXPECT_EQ(pane().getMiniToolbar()->parentObj(), &chart());
    EXPECT_TRUE(pane().getMiniToolbar()->isShowing());

    // The finger may lift on a button that the range makes anew.
    const platform::DisplayObject* label = harness.find(u"Show Details"_s);
    ASSERT_TRUE(label);
    harness.drag(onStage({105, 20}), label->localToStage({label->width() / 2, -10}));
    harness.release();
    EXPECT_EQ(selected(), u"Sales^INDEX:7``Sales^INDEX:3"_s);
}

TEST_F(ChartTouchTest, AFingerThatSlipsStillSelects)
{
    show();
    for (const Point slip : {Point{3, 0}, Point{2, 3}}) {
        chart().clearSelectedAreas();
        dragOver({120, 200}, Point{120, 200} + slip);
        EXPECT_EQ(selected(), u"Sales^INDEX:3"_s);
    }
}

TEST_F(ChartTouchTest, APinchSelectsNothing)
{
    show();
    perform(u"Multi-select"_s);
    pinch(onStage({170, 200}), 1.5);
    EXPECT_EQ(selected(), u""_s);
}

TEST_F(ChartTouchTest, ADoubleTapBrushesUnlessAScriptDrewTheChart)
{
    tree.legend = {300, 0, 100, 120};
    tree.legendItems = 2;
    show();
    const std::pair<Point, QString> cases[] = {{{120, 200}, u"Sales^INDEX:3"_s},
                                               {{120, 290}, u"Region^VALUE:East"_s},
                                               {{350, 50}, u"Kind^VALUE:K1"_s}};
    for (const auto& [point, key] : cases) {
        doubleTapAt(point.x, point.y);
        EXPECT_EQ(keysOf(u"BrushEvent"_s), u"name=Chart selected="_s + key);
    }
    doubleTapAt(280, 10);
    tree.isScripted = true;
    filter();
    doubleTapAt(120, 200);
    EXPECT_EQ(sent(u"BrushEvent"_s).size(), 3u);
    EXPECT_FALSE(offered().contains(u"Brush"_s));
}

TEST_F(ChartTouchTest, ASelectionIsFoundAgainInTheNextTree)
{
    show();
    perform(u"Multi-select"_s);
    tapAt(120, 290);
    tapAt(170, 290);
    tree.labels = QStringList{u"North"_s, u"South"_s, u"West"_s};
    filter();
    EXPECT_EQ(selected(), u"Region^VALUE:West"_s);
    EXPECT_NE(pixelAt(220, 290), 0xFFFFFFu);
    EXPECT_EQ(pixelAt(170, 290), 0xFFFFFFu);
}

TEST_F(ChartTouchTest, AnElementIsNamedByWhatItStandsForWhileOthersCome)
{
    tree.bars = barsOf(all, 10);
    show();
    const QString formatsDetails;
    for (const QString& action : {u"Show Details"_s, formatsDetails, u"Brush"_s, u"Exclude Data"_s}) {
        tapAt(170, 150);
        EXPECT_EQ(selected(), u"Sales^INDEX:1"_s);
        answer(u"SortAxisEvent"_s, {refresh(info)});
        hold(u"SortAxisEvent"_s);
        pane().fireAssetEvent(make<fl::SortAxisEvent>());
        settle();
        forgetSent();
        action == formatsDetails ? chart().showDetails(Text(u"format"), Text(u"column")) : perform(action);
        EXPECT_TRUE(sentNames().isEmpty()) << qPrintable(action);
        tree.bars = barsOf(all.mid(1), 20);
        release();
        settle();
        const QString event = sentNames().last();
        EXPECT_EQ(last(event).text(event == u"ShowDetailEvent" ? "value" : "selected"), u"Sales^INDEX:0"_s)
            << qPrintable(event);
        tree.bars = barsOf(all, 30);
        filter();
    }
    tapAt(170, 150);
    tree.bars = barsOf({all[0], all[2]}, 10);
    filter();
    EXPECT_EQ(selected(), u""_s);

    // Tips may consist of a text of the author's.
    const auto withOwnTips = [&](const QStringList& regions) {
        tree.bars = barsOf(regions, 10);
        for (trees::Bar& bar : tree.bars)
            bar.customTip = std::exchange(bar.region, {});
        filter();
    };
    withOwnTips(all);
    tapAt(170, 150);
    EXPECT_EQ(selected(), u"Sales^INDEX:1"_s);
    withOwnTips(all.mid(1));
    EXPECT_EQ(selected(), u"Sales^INDEX:0"_s);

    // Where no tip tells them apart, only the place does.
    for (const QString& tip : {QString(), u"Tap for details"_s}) {
        const auto showAs = [&](double height) {
            tree.bars = barsOf(QStringList(3), 10);
            for (trees::Bar& bar : tree.bars)
                bar = {.box = {bar.box.x, 100, 40, height}, .row = bar.row, .customTip = tip, .region = {}};
            filter();
        };
        showAs(90);
        tapAt(170, 150);
        showAs(90);
        EXPECT_EQ(selected(), u"Sales^INDEX:1"_s);
        for (trees::Bar& bar : tree.bars)
            bar.box.height *= 1.5;
        pinch(onStage({170, 150}), 1.5);
        EXPECT_EQ(selected(), u"Sales^INDEX:1"_s);
        showAs(80);
        EXPECT_EQ(selected(), u""_s);
    }
}

// The old pictures stay until all new ones have come.
TEST_F(ChartTouchTest, ATapMeetsWhatShowsWhileNewPicturesAreOnTheirWay)
{
    show();
    const auto showAll = [&](const QStringList& regions, int sales) {
        tree.bars = barsOf(regions, sales);
        std::ranges::find(tree.bars, u"Brayford"_s, &trees::Bar::region)->link = u"https://example.org/"_s;
        tree.labels = regions;
        filter();
    };
    const auto paint = pictures;
    for (const auto& [place, key] :
         {std::pair{Point{170, 290}, u"Region^VALUE:Brayford"_s}, {{170, 150}, u"Sales^INDEX:0"_s}}) {
        showAll(all, 10);
        const Point finger = onStage(place);
        bool isTapped = false;
        pictures = [&](const QString& address) {
            if (!std::exchange(isTapped, true))
                harness.tap(finger.x, finger.y);
            return paint(address);
        };
        showAll(all.mid(1), 20);
        pictures = paint;
        EXPECT_EQ(selected(), key);
    }
    EXPECT_TRUE(shows(u"Hyperlink"_s));
}

// Beside a form, a filter first asks.
TEST_F(ChartTouchTest, AnElementIsNamedAfterAFilterThatIsStillBeingAskedAbout)
{
    sheetKeys = {{u"formTable"_s, u"true"_s}};
    tree.bars = barsOf(all, 10);
    show();
    answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataNoChanged"}})});
    answer(u"SortAxisEvent"_s, {refresh(info)});
    hold(u"CheckFormDataEvent"_s);
    fl::VSUtil::checkFormData(chart(),
                              {&pane(), [this] { pane().fireAssetEvent(make<fl::SortAxisEvent>()); }});
    doubleTapAt(170, 150);
    tree.bars = barsOf(all.mid(1), 20);
    release();
    settle();
    EXPECT_EQ(keysOf(u"BrushEvent"_s), u"name=Chart selected=Sales^INDEX:0"_s);
}

TEST_F(ChartTouchTest, AnElementIsNamedAfterAMarkThatItsChartFollows)
{
    tree.bars = barsOf(all, 10);
    open({info,
          infoAt("Table", "Towns", {500, 0, 200, 100}).addList("flyoverViews", "flyoverView", {u"Chart"_s})});
    answer(u"GetTipViewEvent"_s, {refresh(info)});
    hold(u"GetTipViewEvent"_s);
    fl::TipUtil::refreshFlyover(&view(u"Towns"_s), u"1X0");
    step(200);
    doubleTapAt(170, 150);
    tree.bars = barsOf(all.mid(1), 20);
    release();
    settle();
    EXPECT_EQ(keysOf(u"BrushEvent"_s), u"name=Chart selected=Sales^INDEX:0"_s);
}

using OvertakenChart = Overtaken<ScriptedChart>;

TEST_F(OvertakenChart, IsBrushedOnceAnotherObjectsMarkIsAnswered)
{
    tree.bars = {{{10, 100, 30, 180}, 3}};
    open({info,
          infoAt("Table", "Towns", {500, 0, 200, 100}).addList("flyoverViews", "flyoverView", {u"Other"_s})});
    hold(u"GetChartAreaEvent"_s);
    run({refresh(info)});
    doubleTapAt(120, 200);
    delay("GetTipViewEvent");
    fl::TipUtil::refreshFlyover(&view(u"Towns"_s), u"1X0");
    step(200);
    // Its own areas are here by then.
    release();
    EXPECT_TRUE(sent(u"BrushEvent"_s).empty());
    arrive();
    step(200);
    EXPECT_EQ(sent(u"BrushEvent"_s).size(), 1u);
}

TEST_F(ChartTouchTest, NoDetailsOpenForAnElementThatHasGoneMeanwhile)
{
    tree.bars = barsOf(all, 10);
    show();
    tapAt(170, 150);
    answer(u"SortAxisEvent"_s, {refresh(info)});
    hold(u"SortAxisEvent"_s);
    pane().fireAssetEvent(make<fl::SortAxisEvent>());
    settle();
    perform(u"Show Details"_s);
    tree.bars = barsOf({all[0], all[2]}, 20);
    release();
    settle();
    EXPECT_TRUE(sent(u"ShowDetailEvent"_s).empty());
}

TEST_F(ChartTouchTest, NothingWaitsForEverForTheAreasOfAChartThatIsHiddenMeanwhile)
{
    open({info, infoAt("Text", "Other", {0, 0, 100, 30}),
          infoAt("Tab", "Tabs", {0, 310, 400, 30})
              .addList("assemblies", "assembly", {u"Chart"_s, u"Other"_s})
              .addList("labels", "label", {u"First"_s, u"Second"_s})});
    tapAt(120, 200);
    tap(u"Second"_s);
    filter();
    chart().showDetails({}, {});
    settle();
    EXPECT_FALSE(pane().changes()->isUnderWay());
    EXPECT_EQ(keysOf(u"ShowDetailEvent"_s),
              u"name=Chart vsid=vs1 rangeSelection=false value=Sales^INDEX:3"_s);

    run({remove("Tabs")});
    info.add(element("visible", {{"value", false}}));
    hold(u"SortAxisEvent"_s);
    filter();
    perform(u"Exclude Data"_s);
    release();
    settle();
    EXPECT_FALSE(pane().changes()->isUnderWay());
}

TEST_F(ChartTouchTest, AnotherFormatLeavesOpenDetailsWithWhatTheyAreOf)
{
    const auto detailed = [&] {
        forgetSent();
        chart().showDetails(Text(u"format"), Text(u"column"));
        settle();
        return sentNames().contains(u"ShowDetailEvent"_s) ? last(u"ShowDetailEvent"_s).text(u"value"_s)
                                                          : u"nothing"_s;
    };
    tree.bars = barsOf(all, 10);
    show();
    tapAt(170, 150);
    pane().setShowDetailObject(Ref<fl::VSObject>(&chart()));
    pane().addDetailPane(make<fl::WSPane>());
    chart().clearSelectedAreas();
    EXPECT_EQ(detailed(), u"Sales^INDEX:1"_s);
    const std::pair<QStringList, QString> cases[] = {
        {all.mid(1), u"Sales^INDEX:0"_s}, {{all[0], all[2]}, u"nothing"_s}, {all, u"Sales^INDEX:1"_s}};
    for (const auto& [regions, value] : cases) {
        tree.bars = barsOf(regions, 20);
        filter();
        EXPECT_EQ(detailed(), value);
    }

    tapAt(170, 290);
    EXPECT_EQ(detailed(), u"Region^VALUE:West"_s);
    chart().clearSelectedAreas();
    filter();
    EXPECT_EQ(detailed(), u"Region^VALUE:West"_s);
}

TEST_F(ChartTouchTest, WhatStillHasToBeNamedGoesBeforeASaveAndAnUndo)
{
    show();
    answer(u"SortAxisEvent"_s, {refresh(info)});
    const std::pair<QString, Ref<fl::GridEvent>> behind[] = {
        {u"EditBookmarkEvent"_s, make<fl::EditBookmarkEvent>(u"save", u"Mine")},
        {u"VSUndoEvent"_s, make<fl::VSUndoEvent>()},
        {{}, nullptr},
    };
    for (const auto& [name, next] : behind) {
        SCOPED_TRACE(name.toStdString());
        tapAt(170, 200);
        hold(u"SortAxisEvent"_s);
        pane().fireAssetEvent(make<fl::SortAxisEvent>());
        settle();
        forgetSent();
        perform(u"Exclude Data"_s);
        if (next)
            pane().fireAssetEvent(next);
        QStringList atEnd;
        pane().changes()->whenSettled({&pane(), [&](bool) { atEnd = sentNames(); }});
        release();
        settle();
        QStringList all = {u"GetChartAreaEvent"_s, u"ZoomEvent"_s};
        if (next)
            all << name;
        EXPECT_EQ(atEnd, all);
    }
}

TEST_F(ChartTouchTest, AnActionThatWaitsIsForWhatWasSelectedThen)
{
    const auto showBars = [this](const QString& regions) {
        tree.bars.clear();
        for (int row = 0; row < regions.size(); ++row)
            tree.bars.push_back(
                {.box = {row * 50., 100, 40, 100}, .row = row, .region = regions.mid(row, 1), .sales = 1});
    };
    showBars(u"ABC"_s);
    show();
    answer(u"SortAxisEvent"_s, {refresh(info)});
    on(u"ZoomEvent"_s, [&](const script::Sent&, sample::Answer& answer) {
        showBars(u"CAB"_s);
        answer.add(refresh(info));
    });
    hold(u"SortAxisEvent"_s);
    pane().fireAssetEvent(make<fl::SortAxisEvent>());
    settle();
    for (const double x : {170, 120}) {
        tapAt(x, 150);
        perform(u"Exclude Data"_s);
    }
    chart().clearSelectedAreas();
    showBars(u"BCA"_s);
    release();
    settle();
    QStringList excluded;
    for (const script::Sent& each : sent(u"ZoomEvent"_s))
        excluded << each.text("selected");
    EXPECT_EQ(excluded, (QStringList{u"Sales^INDEX:0"_s, u"Sales^INDEX:1"_s}));
}

TEST_F(ChartTouchTest, ALongPressShowsTheTipAndItsMarkupLoadsNothing)
{
    tree.bars[1].customTip = u"<b>Total</b><img src='"_s + server.address() + u"spy.png'>"_s;
    show();
    EXPECT_EQ(tipAfterLongPress(120, 200), u"Region: &#60;East&#62;<br>Sales: 12"_s);
    EXPECT_EQ(tipAfterLongPress(170, 290), u"West"_s);
    EXPECT_EQ(tipAfterLongPress(280, 10), u""_s);
    EXPECT_TRUE(tipAfterLongPress(170, 200).startsWith(u"<b>Total"_s));
    EXPECT_TRUE(fetched.filter(u"spy"_s).isEmpty());

    // A tip that the author wrote is markup, a text from the data isn't.
    tree.bars[0].customTip = u"<b>Total</b>"_s;
    show();
    EXPECT_EQ(tipAfterLongPress(120, 200), u"<b>Total</b>\nRegion: &#60;East&#62;<br>Sales: 12"_s);
}

TEST_F(ChartTouchTest, APressOnALinkOffersItAndGoesOn)
{
    tree.bars[0].link = u"https://example.org/"_s;
    show();
    tapAt(120, 200);
    EXPECT_TRUE(shows(u"Hyperlink"_s));
    EXPECT_EQ(selected(), u"Sales^INDEX:3"_s);
}

TEST_F(ChartTouchTest, AnIconOfAnAxisDrillsAndSelectsNoLabel)
{
    tree.drillOp = u"-"_s;
    show();
    tapAt(120, 200);
    const auto* icon =
        harness.findWhere([](platform::DisplayObject& object) { return platform::as<fl::Image2>(&object); });
    ASSERT_TRUE(icon);
    EXPECT_EQ(container().stageToLocal(icon->localToStage({})), (Point{79, 282}));
    // The icon shows until the finger is elsewhere.
    harness.tap(900, 400);
    step(600);
    EXPECT_FALSE(icon->isVisible());
    tapAt(170, 200);
    tapAt(70, 290);
    EXPECT_EQ(last(u"DrillEvent"_s).text(u"drillOp"_s), u"-"_s);
    EXPECT_EQ(selected(), u""_s);
}

TEST_F(ChartTouchTest, ALegendScrollsByRowsBelowItsTitle)
{
    tree.legend = {300, 0, 100, 120};
    tree.legendItems = 10;
    show();
    dragOver({350, 100}, {350, 60});
    EXPECT_EQ(selected(), u""_s);
    tapAt(350, 30);
    EXPECT_EQ(selected(), u"Kind^VALUE:K2"_s);

    const Point place = onStage({350, 60});
    harness.hover(place.x, place.y);
    harness.wheel(place.x, place.y, 2);
    tapAt(350, 30);
    EXPECT_EQ(selected(), u"Kind^VALUE:K0"_s);
    EXPECT_NE(pixelAt(350, 30), 0xFFFFFFu);

    // The mark of an entry leaves with it, and doesn't show on the title.
    harness.wheel(place.x, place.y, -1);
    settle();
    EXPECT_EQ(pixelAt(350, 10), 0xFFFFFFu);
    EXPECT_EQ(pixelAt(350, 30), 0xFFFFFFu);
}

TEST_F(ChartTouchTest, FlyoversFollowTheLastSelectionOfABurst)
{
    info.addList("flyoverViews", "flyoverView", {u"Other"_s});
    show();
    tap(container(), {120, 200});
    step(60);
    tap(container(), {170, 200});
    step(600);
    ASSERT_EQ(sent(u"GetTipViewEvent"_s).size(), 1u);
    EXPECT_EQ(keysOf(u"GetTipViewEvent"_s), u"objName=Chart conds=Sales^INDEX:7"_s);

    // One that follows more slowly comes right behind the one before, and not behind none.
    forgetSent();
    hold(u"GetTipViewEvent"_s);
    for (const double x : {120, 170}) {
        tap(container(), {x, 200});
        step(200);
    }
    release();
    ASSERT_EQ(sent(u"GetTipViewEvent"_s).size(), 2u);
    EXPECT_EQ(keysOf(u"GetTipViewEvent"_s), u"objName=Chart conds=Sales^INDEX:7"_s);

    // What a filter has taken away goes in turn with the next one.
    tree.bars.pop_back();
    filter();
    forgetSent();
    hold(u"SortAxisEvent"_s);
    pane().fireAssetEvent(make<fl::SortAxisEvent>());
    step(200);
    EXPECT_TRUE(sent(u"GetTipViewEvent"_s).empty());
    release();
    EXPECT_EQ(keysOf(u"GetTipViewEvent"_s), u"objName=Chart conds="_s);
}

TEST_F(ChartTouchTest, NothingWaitsForWhatOnlyFollowsThePointer)
{
    info.addList("flyoverViews", "flyoverView", {u"Other"_s});
    show();
    hold(u"GetTipViewEvent"_s);
    const Point bar = onStage({120, 200});
    harness.hover(bar.x, bar.y);
    harness.hover(900, 700);
    step(200);
    harness.press(bar.x, bar.y);
    step(1700);
    EXPECT_EQ(sent(u"GetTipViewEvent"_s).size(), 1u);
    EXPECT_FALSE(pane().changes()->isUnderWay());
    harness.release();
    release();
}

TEST_F(ChartTouchTest, WhatFollowsAMaximisedChartAndTheSheetAgreeWhenThatIsClosed)
{
    info.addList("flyoverViews", "flyoverView", {u"Other"_s});
    show();
    perform(u"Maximize"_s);
    const auto* maximised = platform::as<fl::VSChartObj>(harness.findWhere([](platform::DisplayObject& each) {
        return platform::as<fl::VSChartObj>(&each) && platform::as<fl::VSChartObj>(&each)->isInMaxMode();
    }));
    ASSERT_TRUE(maximised);
    tap(maximised->getChartContainer(), {120, 200});
    step(500);
    EXPECT_NE(last(u"GetTipViewEvent"_s).text("conds"), u"");
    tap(u"OK"_s);
    step(1000);
    EXPECT_EQ(last(u"GetTipViewEvent"_s).text("conds"), selected());
    EXPECT_NE(selected(), u"");
}

TEST_F(ChartTouchTest, AMarkStaysWhenTheDeviceIsTurnedWhileItsChartIsMaximised)
{
    info.addList("flyoverViews", "flyoverView", {u"Other"_s});
    show();
    tapAt(120, 200);
    perform(u"Maximize"_s);
    tree.size = {800, 600};
    gridKeys = {{u"initing"_s, u"false"_s}};
    run({initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s), add(info)});
    const Ref<fl::VSObject> maximised = harness.find<MobileMaxModeView>()->getVSObject();
    EXPECT_EQ(dynamic_cast<const fl::VSChartObj&>(*maximised).getChartContainer().getChartSize().width, 800);
    tap(u"OK"_s);
    step(1000);
    EXPECT_EQ(selected(), u"Sales^INDEX:3"_s);
    EXPECT_EQ(last(u"GetTipViewEvent"_s).text("conds"), selected());
}

// The areas come with an info that tells the place on the sheet.
TEST_F(ChartTouchTest, AChartInAGroupThatHasPoppedUpStaysInItWhenItChanges)
{
    const Element box = infoAt("GroupContainer", "Box", {0, 0, 450, 350})
                            .addList("assemblies", "assembly", {u"Chart"_s})
                            .add(sample::textElement("visible", "hide").set({{"value", false}}));
    open({infoAt("Text", "Sign", {600, 10, 80, 30})
              .set({{"popOption", 1}})
              .addTexts({{"popComponent", "Box"}}),
          box, info});
    answer(u"GetTipViewEvent"_s,
           {command("ShowDataTip")
                .add(element("info").add(Element(box).set({{"pixelX", 500}, {"pixelY", 300}})))
                .add(element("childInfos").add(Element(info).set({{"pixelX", 40}, {"pixelY", 30}})))});
    tap(view(u"Sign"_s), {20, 10});
    step(300);
    filter();
    step(300);
    EXPECT_EQ(pane().tips().view(u"Chart")->localToStage({}),
              pane().tips().window(u"Box")->localToStage({40, 30}));
}

TEST_F(ChartTouchTest, ASelectionThatFiltersAFormWaitsForItsCheck)
{
    const Element source =
        element("sourceInfo", {{"type", 7}}).addTexts({{"prefix", ""}, {"source", "Orders"}});
    sheetKeys = {{u"formTable"_s, u"true"_s}};
    info.add(source).addList("flyoverViews", "flyoverView", {u"Form"_s});
    open({info, infoAt("Table", "Form", {500, 0, 200, 100}).add(source).setDesigned({{"form", true}})});

    // The second tap comes before the answer, and its question isn't sent again.
    answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataNoChanged"}})});
    hold(u"CheckFormDataEvent"_s);
    tapAt(120, 200);
    tapAt(120, 200);
    EXPECT_EQ(keysOf(u"CheckFormDataEvent"_s),
              u"aname=Chart action=selectAreas checkCondition=true conds=Sales^INDEX:3"_s);
    EXPECT_EQ(selected(), u""_s);
    release();
    EXPECT_EQ(selected(), u"Sales^INDEX:3"_s);

    hold(u"CheckFormDataEvent"_s);
    doubleTapAt(170, 200);
    release();
    EXPECT_EQ(keysOf(u"BrushEvent"_s), u"name=Chart selected=Sales^INDEX:7"_s);
    tapAt(120, 200);

    answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataChanged"}})});
    for (const auto& [button, key] :
         {std::pair{u"No"_s, u"Sales^INDEX:3"_s}, {u"Yes"_s, u"Sales^INDEX:7"_s}}) {
        tapAt(170, 200);
        tap(button);
        step(600);
        EXPECT_EQ(selected(), key);
        EXPECT_EQ(last(u"GetTipViewEvent"_s).text(u"conds"_s), key);
    }
}

TEST_F(ChartTouchTest, ATitleThatIsCutTellsItsText)
{
    tree.title = {300, 200, 100, 20};
    show();
    EXPECT_EQ(fetched.filter(u"aname=x_title"_s).size(), 1);
    EXPECT_EQ(tipAfterLongPress(350, 210), u"Sales &#60;all&#62;"_s);
    EXPECT_NE(pixelAt(301, 201), 0xFFFFFFu);
    EXPECT_FALSE(offered().contains(u"Brush"_s));
}

TEST_F(ChartTouchTest, APointUnderThePointerShowsLinesToTheAxes)
{
    tree.bars = {{.box = {50, 50, 10, 10}, .isPoint = true}};
    show();
    chart().getChartInfo()->setChartType(fl::GraphTypes::CHART_POINT);
    chart().getChartInfo()->setRTChartType(fl::GraphTypes::CHART_POINT);
    chart().getChartDescriptor()->getPlotDescriptor()->setReferenceLineVisible(true);
    for (const auto& [x, colour] : {std::pair{155, 0x66DD66u}, {175, 0xFFFFFFu}}) {
        const Point place = onStage({double(x), 55});
        harness.hover(place.x, place.y);
        settle();
        EXPECT_EQ(pixelAt(110, 54), colour);
        EXPECT_EQ(pixelAt(155, 270), colour);
    }
}

TEST_F(ChartTouchTest, AFingerDragsAHandleOnlyAfterItHasTappedIt)
{
    tree.content = {0, 0, 300, 300};
    tree.legend = {300, 0, 100, 300};
    tree.legendItems = 2;
    show();
    dragOver({303, 200}, {280, 200});
    EXPECT_TRUE(sent(u"EditPropertyOverEvent"_s).empty());

    tapAt(303, 200);
    dragOver({303, 200}, {280, 200});
    const Sent edit = last(u"EditPropertyOverEvent"_s);
    EXPECT_EQ(edit.text(u"viewOnly"_s), u"true"_s);
    const Element& look = edit.object(u"info"_s).child(u"chartDescriptor");
    EXPECT_EQ(look.attribute(u"preferredWidth"), u"280"_s);
    EXPECT_EQ(look.child(u"legendsDescriptor").attribute(u"preferredSize"), u"0.3,1"_s);
}

TEST_F(ChartTouchTest, AHandleThatIsDraggedWhileTheChartChangesChangesTheNewOne)
{
    tree.content = {0, 0, 300, 300};
    tree.legend = {300, 0, 100, 300};
    tree.legendItems = 2;
    show();
    tapAt(303, 200);
    harness.drag(onStage({303, 200}), onStage({290, 200}));
    info = Element::parse(info.toXml().replace(u"Region"_s, u"Product"_s).toUtf8());
    filter();
    const Point end = onStage({280, 200});
    harness.moveTo(end.x, end.y);
    harness.release();
    settle();

    const Element sentInfo = last(u"EditPropertyOverEvent"_s).object(u"info"_s);
    EXPECT_EQ(sentInfo.child(u"chartDescriptor").attribute(u"preferredWidth"), u"280"_s);
    EXPECT_TRUE(sentInfo.toXml().contains(u"Product"_s));
}

}  // namespace mobile
