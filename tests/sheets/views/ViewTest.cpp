/*
 * Checks what views share whatever they show: their place and size, the veil while disabled or
 * pending, the events they may send, and their ties to containers and embedded sheets. Infos go in
 * through open() or a script passed to run(), and the resulting view is then looked up by name.
 * The last tests turn to the title, row heights and range selection of composite objects.
 */
#include "fl/ContextManager.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "platform/control/Progress.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/views/Probe.h"

namespace fl {
namespace {

// Hiding the title moves the top down and keeps the bottom: in the table below, 54 with height 72
// becomes 72 with height 54.
Element untitled(Element probe)
{
    return probe.add(element("titleInfo", {{"titleVisible", false}}));
}

TEST(View, StandsWhereItsInfoSays)
{
    // Probe infos count grid cells of 70 by 18, so {2, 3, 2, 4} becomes 140, 54, 140, 72. Pixel
    // positions replace the place alone, layout values the size too. An object hidden by visible2
    // goes to 0, 0 but keeps its size. Of the extreme values, a width of 1e9 is cut to 30'000, a
    // negative one becomes 0, and so does an x that is not a number.
    const struct
    {
        Element info;
        Rect bounds;
    } cases[] = {
        {info("Probe", "A", {2, 3, 2, 4}), {140, 54, 140, 72}},
        {info("Probe", "A", {2, 3, 2, 4}).set({{"pixelX", 9}, {"pixelY", 8}}), {9, 8, 140, 72}},
        {untitled(info("Probe", "A", {2, 3, 2, 4})), {140, 72, 140, 54}},
        {text("A", {145, 61, 95, 40}), {145, 61, 95, 40}},
        {text("A", {145, 61, 95, 40})
             .set({{"layoutX", 3}, {"layoutY", 4}, {"layoutWidth", 50}, {"layoutHeight", 20}}),
         {3, 4, 50, 20}},
        {flagged(text("A", {145, 61, 95, 40}), "visible2", false), {0, 0, 95, 40}},
        {text("A", {0, 0, 1e9, 40}), {0, 0, 30'000, 40}},
        {info("Probe", "A", {0, 0, 2, 2}).set({{"x", "NaN"}, {"width", -1e9}}), {0, 0, 0, 36}},
    };
    for (const auto& each : cases) {
        ProbedSheet sheet;
        sheet.open({each.info});
        EXPECT_EQ(sheet.view(u"A"_s).bounds(), each.bounds) << qPrintable(each.info.toXml());
    }
}

TEST(View, HasItsTextsBeforeASheetOpens)
{
    mobile::SampleClient client;
    client.open(u"Company Overview"_s);
    EXPECT_EQ(ContextManager::getString(u"viewer.viewsheet.snapToGrid"), u"Hold Alt to snap to the grid");
}

TEST(View, AsksForPicturesAtTheZoom)
{
    ProbedSheet sheet;
    sheet.open({text("A", {0, 0, 101, 51})});
    sheet.pane().setZoomScale(1.5);
    // Fractions are dropped, not rounded: 101 * 1.5 = 151.5 gives 151 and 51 * 1.5 = 76.5 gives
    // 76. A tip view ignores the zoom.
    EXPECT_EQ(sheet.view(u"A"_s).getRequiredSize(), Dimension(151, 76));
    sheet.view(u"A"_s).setTipViewMode(true);
    EXPECT_EQ(sheet.view(u"A"_s).getRequiredSize(), Dimension(101, 51));
}

TEST(View, ShowsOnlyTheLastInfoThatCameBeforeIt)
{
    ProbedSheet sheet;
    sheet.open();
    // Both commands come in one run, and the view must end in column 1, at 70, as the refresh
    // says.
    sheet.run({add(info("Probe", "A", {0, 0, 1, 2})), refresh(info("Probe", "A", {1, 0, 1, 2}))});
    EXPECT_EQ(sheet.view(u"A"_s).x(), 70);
    const int before = sheet.probe(u"A"_s).processed;
    sheet.run({refresh(info("Probe", "A", {2, 0, 1, 2}))});
    EXPECT_EQ(sheet.view(u"A"_s).x(), 140);
    EXPECT_EQ(sheet.probe(u"A"_s).processed, before + 1);
}

TEST(View, IsVeiledWhileDisabledOrPending)
{
    ProbedSheet sheet;
    sheet.open({flagged(info("Probe", "A"), "enabled", false)});
    ProbeObj& view = sheet.probe(u"A"_s);
    EXPECT_TRUE(view.isMaskVisible());
    EXPECT_EQ(view.opacity(), 0.5);
    // Pending and disabled veil the view independently, so the end of one must not lift the veil
    // of the other.
    view.setPending(true);
    view.setPending(false);
    EXPECT_TRUE(view.isMaskVisible());

    sheet.run({refresh(info("Probe", "A"))});
    EXPECT_FALSE(view.isMaskVisible());
    EXPECT_EQ(view.opacity(), 1);

    view.setPending(true);
    EXPECT_TRUE(view.isMaskVisible());
    const auto* sign = sheet.harness.find<platform::BusySpinner>();
    ASSERT_TRUE(sign);
    // The spinner is centred in a view of 140 by 36: (140 - 18) / 2 = 61 and (36 - 18) / 2 = 9.
    EXPECT_EQ(sign->bounds(), (Rect{61, 9, 18, 18}));
    view.setPending(false);
    EXPECT_FALSE(view.isMaskVisible());
    EXPECT_FALSE(sheet.harness.find<platform::BusySpinner>());
}

TEST(View, SendsNothingWhileHiddenOrCleared)
{
    ProbedSheet sheet;
    sheet.open(
        {flagged(info("Probe", "Hidden"), "visible", false), info("Probe", "Gone"), info("Probe", "Shown")});
    // The reference keeps the removed view alive, so that it can still try to send an event below.
    const Ref<VSObject> gone = &sheet.view(u"Gone"_s);
    sheet.run({mobile::script::remove("Gone")});
    sheet.step(400);
    for (VSObject* view : {&sheet.view(u"Hidden"_s), gone.get(), &sheet.view(u"Shown"_s)})
        view->fireAssetEvent(make<CancelEvent>(view->getName()));
    sheet.settle();
    ASSERT_EQ(sheet.sent(u"CancelEvent"_s).size(), 1u);
    EXPECT_EQ(sheet.last(u"CancelEvent"_s).text("name"), u"Shown"_s);
    EXPECT_EQ(gone->getPixelBounds(), Rect());
}

TEST(View, FollowsItsContainers)
{
    ProbedSheet sheet;
    sheet.open(
        {holding(flagged(info("GroupContainer", "Group", {0, 0, 3, 3}), "enabled", false), {u"Inner"_s}),
         text("Inner", {0, 0, 80, 20}).addTexts({{"onClick", "go()"}}),
         holding(info("Tab", "Tabs", {4, 0, 3, 1}), {u"First"_s, u"Second"_s}),
         flagged(info("Probe", "First", {4, 1, 3, 3}), "visible", false),
         info("Probe", "Second", {4, 1, 3, 3})});
    EXPECT_FALSE(sheet.view(u"Inner"_s).isEnabled());
    EXPECT_EQ(sheet.view(u"Inner"_s).opacity(), 0.5);
    sheet.tap(u"Inner"_s);
    EXPECT_TRUE(sheet.sent(u"OnClickEvent"_s).empty());

    // The tab shows its first child and hides the second, overriding the visible flag that First
    // has in its own info.
    EXPECT_TRUE(sheet.view(u"First"_s).isVisible());
    EXPECT_FALSE(sheet.view(u"Second"_s).isVisible());
}

TEST(View, ContainersThatHoldEachOtherHoldNothing)
{
    ProbedSheet sheet;
    sheet.open({holding(info("GroupContainer", "Self"), {u"Self"_s}),
                holding(info("GroupContainer", "A"), {u"B"_s, u"C"_s}),
                holding(info("GroupContainer", "B"), {u"A"_s}), text("C", {10, 10, 80, 20})});
    // C is in no circle itself, but its container A is, so C is left without one too.
    for (const QString& name : {u"Self"_s, u"A"_s, u"B"_s, u"C"_s})
        EXPECT_EQ(sheet.view(name).getContainer(), nullptr) << qPrintable(name);
    EXPECT_TRUE(sheet.shows(u"Sales"_s));
}

TEST(View, StandsOnTheGridOfItsEmbeddedSheet)
{
    Element embedded = info("Viewsheet", "Sub", {1, 2, 4, 6});
    embedded.add(element("bounds", {{"x", 1}, {"y", 1}, {"width", 3}, {"height", 3}}));
    embedded.addTexts({{"colWidths", "10,20,30,40"}, {"rowHeights", "5,15,25,35"}});
    ProbedSheet sheet;
    sheet.open({embedded, info("Probe", "Sub.A", {2, 2, 2, 2}),
                info("Probe", "Sub.B", {1, 1, 1, 1}).set({{"pixelX", 50}, {"pixelY", 45}})});
    // The sheet starts at cell 1, 2, which is 70, 36. Its bounds begin at column 1 and row 1, so A
    // at 2, 2 lies one column of 20 and one row of 15 further in. Its size is 30 + 40 by 25 + 35.
    EXPECT_EQ(sheet.view(u"Sub.A"_s).bounds(), (Rect{70 + 20, 36 + 15, 70, 60}));
    // Pixel positions lose what lies before the bounds: 50 - 10 = 40 and 45 - 5 = 40.
    EXPECT_EQ(sheet.view(u"Sub.B"_s).bounds(), (Rect{70 + 40, 36 + 40, 20, 15}));
    EXPECT_EQ(sheet.view(u"Sub.A"_s).siblingName(u"Tip"), u"Sub.Tip");
}

TEST(Composite, RowsGrowWithTheFonts)
{
    ProbedSheet sheet;
    sheet.gridKeys = {{u"_rscaleFont_"_s, u"1.5"_s}};
    sheet.open({info("Probe", "Tall", {0, 0, 2, 4}), info("Probe", "Low", {3, 0, 2, 1})});
    EXPECT_EQ(sheet.probe(u"Tall"_s).titleCell().height(), 27);
    EXPECT_EQ(sheet.probe(u"Tall"_s).getDataRowHeight(), 27);
    // Scaled rows are 18 * 1.5 = 27 high, but Low has just one row of 18, and its title stays
    // within that.
    EXPECT_EQ(sheet.probe(u"Low"_s).getTitleRowHeight(), 18);
}

TEST(Composite, ADragOverItsBodySelectsARange)
{
    ProbedSheet sheet;
    sheet.open({info("Probe", "A", {1, 1, 2, 5})});
    ProbeObj& view = sheet.probe(u"A"_s);
    view.selectsRanges = true;
    sheet.drag(view, {20, 5}, {40, 40});
    EXPECT_TRUE(view.ranges.empty());

    // This drag runs from 100, 60 to -50, 30, and the range is cut at the left edge and turned to
    // a positive size. The next moves only 2 down and gives an empty range at its start. The tap
    // outside adds none.
    sheet.drag(view, {100, 60}, {-150, -30});
    sheet.drag(view, {20, 40}, {60, 2});
    sheet.harness.tap(600, 400);
    EXPECT_THAT(view.ranges, testing::ElementsAre(Rect{0, 30, 100, 30}, Rect{20, 40, 0, 0}));
}

}  // namespace
}  // namespace fl
