#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/control/vs/event/SheetEvents.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "fl/gui/ws/WSPane.h"
#include "mobile/components/MiniToolbar.h"
#include "platform/display/Picture.h"
#include "sample/kit/objects/Infos.h"
#include "tests/sheets/tables/Tables.h"

#include <ctime>

using namespace tables;

namespace {

// Four columns and ten rows are in sight.
class DetailTable : public testing::Test, public ScriptedSheet
{
protected:
    void show(Element info, const sample::Block& first, int rows = 0)
    {
        open({std::move(info)});
        serveRows(*this, int(first.names.size()), rows);
        run({load(first, rows == 0)});
        if (rows > 0)
            run({count(rows)});
    }
    void show(int columns, int rows) { show(tableInfo("Table", columns), blockOf(columns, 0, 100), rows); }
    fl::VSTableObj& table() const { return view<fl::VSTableObj>(u"T"_s); }
    void tapCell(CellPlace place)
    {
        harness.tap(cellAt(table(), place));
        settle();
    }
    void scrollTo(int row)
    {
        swipe(harness, table(), {0, 18. * (table().getDataIndex() - row)});
        step(250);
        settle();
    }
};

Element summary(int columns = 4)
{
    return tableInfo("Table", columns).set({{"summary", true}});
}

}  // namespace

TEST_F(DetailTable, AsksOnceForTheCountAndThenOnlyForRowsInSight)
{
    open({tableInfo("Table", 4)});
    run({load(blockOf(4, 0, 100), false)});
    EXPECT_EQ(sentNames(), QStringList(u"LoadTableLensCountEvent"_s));
    EXPECT_EQ(columnText(table(), 0), "A|A1|A2|A3|A4|A5|A6|A7|A8|A9|A10");

    serveRows(*this, 4, 1'000'000);
    run({count(1'000'000)});
    forgetSent();
    const std::size_t cells = std::size_t(table().cells().childCount());
    scrollTo(525);
    EXPECT_EQ(rowText(table(), 525), "A526|B526|C526|D526");
    ASSERT_EQ(sent().size(), 1u);
    EXPECT_EQ(valuesOf(last(u"LoadTableLensEvent"_s), {"name", "start", "num"}), "T|500|100");
    EXPECT_EQ(std::size_t(table().cells().childCount()), cells);
}

TEST_F(DetailTable, ASaveKeepsItsPlaceWhenACellIsSelectedBeforeIt)
{
    openDesign({tableInfo("Table", 4)});
    run({load(blockOf(4, 0, 10))});
    tapCell({0, 0});
    forgetSent();
    hold(u"SortVSColumnEvent"_s);
    pane().fireAssetEvent(make<fl::SortVSColumnEvent>());
    tapCell({1, 1});
    ASSERT_TRUE(cellAt(table(), {1, 1}).isSelected());
    pane().fireAssetEvent(make<fl::SaveViewsheetEvent>());
    pane().fireAssetEvent(make<fl::SortVSColumnEvent>());
    release();
    EXPECT_EQ(sentNames().join(u' '), u"SortVSColumnEvent SaveViewsheetEvent SortVSColumnEvent");
}

TEST_F(DetailTable, RowsThatTheServerLacksAreAskedForOnce)
{
    show(4, 1000);
    serveRows(*this, 4, 150);
    forgetSent();
    scrollTo(300);
    EXPECT_EQ(valuesOf(last(u"LoadTableLensEvent"_s), {"start", "num"}), "300|100");
    EXPECT_EQ(sent().size(), 1u);
}

TEST_F(DetailTable, SaysWhereItIsScrolledTo)
{
    show(4, 251);
    tapCell({0, 0});
    scrollTo(140);
    step(1000);
    EXPECT_EQ(toolbar().getStatus(), u"141 (250)");
    EXPECT_TRUE(toolbar().isShowing());
}

TEST_F(DetailTable, ItsPositionComesWithTheButtonsAndMovesNoneAway)
{
    open({tableInfo("Table", 4), tableInfo("Table", 4, {5, 0, 4, 12}, "U")});
    run({load(blockOf(4, 0, 1000)), load(blockOf(4, 0, 3), true, "U")});
    tapCell({-1, 1});
    const platform::Point place = harness.find(u"Sort Column"_s)->localToStage({10, 5});
    answer(u"SortVSColumnEvent"_s, {load(blockOf(4, 0, 1000))});
    for (int i = 0; i < 2; ++i) {
        harness.tap(place.x, place.y);
        step(500);
    }
    EXPECT_EQ(sent(u"SortVSColumnEvent"_s).size(), 2u);
    EXPECT_EQ(toolbar().getStatus(), u"1 (999)");
    // It doesn't stay without them.
    table().clearSelectedCells();
    settle();
    EXPECT_FALSE(toolbar().isShowing());

    harness.tap(cellAt(view<fl::VSTableObj>(u"U"_s), {-1, 1}));
    settle();
    EXPECT_TRUE(shows(u"Sort Column"_s));
    EXPECT_EQ(toolbar().getStatus(), u"");
}

TEST_F(DetailTable, AButtonOfTheToolbarStaysPressedWhenRowsCome)
{
    show(summary(), blockOf(4, 0, 50));
    tapCell({3, 1});
    const platform::DisplayObject* button = harness.find(u"Show Details"_s);
    ASSERT_TRUE(button);
    const platform::Point place = button->localToStage({button->width() / 2, button->height() / 2});
    harness.press(place.x, place.y);
    run({load(blockOf(4, 0, 50))});
    settle();
    harness.release();
    step(300);
    EXPECT_EQ(valuesOf(last(u"ShowDetailEvent"_s), {"value"}), "1X3");
}

// An update has the sheet ask for more.
TEST_F(DetailTable, AMessageOfAFailedUpdateGoesWhenTheNextOneBringsRows)
{
    viewsheetInfo.set({{"updateFlag", true}, {"touchInterval", 1}});
    show(3, 250);
    answer(u"TouchAssetEvent"_s, {sample::message(sample::Level::Error, "No sales.")});
    step(2000);
    ASSERT_TRUE(shows(u"No sales."_s));
    answer(u"TouchAssetEvent"_s, {load(blockOf(3, 0, 100), false)});
    step(4000);
    EXPECT_FALSE(shows(u"No sales."_s));
}

TEST_F(DetailTable, ATouchPadScrollsItByItsSmallTurns)
{
    show(4, 251);
    const platform::Point place = table().localToStage({30, 90});
    harness.hover(place.x, place.y);
    for (int i = 0; i < 25; ++i)
        harness.wheel(place.x, place.y, -0.1);
    EXPECT_EQ(table().getDataIndex(), 2);
}

TEST_F(DetailTable, HeadersStayWithTheirColumns)
{
    show(8, 101);
    swipe(harness, table(), {-100, 0});
    step(250);
    EXPECT_EQ(rowText(table(), -1), "B|C|D|E|F");
    EXPECT_EQ(cellAt(table(), {-1, 2}).x(), 40);
    EXPECT_EQ(cellAt(table(), {3, 2}).x(), 40);
}

TEST_F(DetailTable, BlockOfAnOldResultNeverShows)
{
    show(4, 1000);
    hold(u"LoadTableLensEvent"_s);
    scrollTo(150);
    run({load(blockOf(4, 0, 100)), count(100)});
    release();
    EXPECT_FALSE(table().getModel()->loadedRow(150));

    run({load(blockOf(4, 0, 100), false), count(1000)});
    scrollTo(150);
    EXPECT_EQ(sent(u"LoadTableLensEvent"_s).size(), 2u);
    EXPECT_EQ(rowText(table(), 150), "A151|B151|C151|D151");
}

TEST_F(DetailTable, KeptPlaceBeyondTheFirstBlockFillsAgain)
{
    show(4, 1000);
    scrollTo(500);
    run({command("ResetDataIndex", {{"name", "T"}, {"oindex", 500}}), load(blockOf(4, 0, 100), false),
         count(1000)});
    EXPECT_EQ(rowText(table(), 500), "A501|B501|C501|D501");

    run({load(blockOf(4, 0, 20)), count(20)});
    EXPECT_EQ(rowText(table(), 0), "A1|B1|C1|D1");
}

TEST_F(DetailTable, BadBlocksLeaveItsRows)
{
    show(4, 101);
    const Element good = load(blockOf(2, 0, 3));
    const auto withHex = [&](const QString& hex) {
        Element made = good;
        made.children.back().text = hex;
        return made;
    };
    const QString hex = good.children.back().text;
    for (const QString& bad :
         {hex.left(hex.size() / 2), u"7FFFFFFF"_s + hex.mid(8), hex.left(8) + u"00000002"_s + hex.mid(16)}) {
        run({withHex(bad), count(150)});
        EXPECT_EQ(rowText(table(), 0), "A1|B1|C1|D1");
        EXPECT_EQ(table().getRowCount(), 149) << "the answer goes on";
    }
    takeTraces();
    run({withHex({})});
    EXPECT_EQ(rowText(table(), 0), "A1|B1|C1|D1");
}

TEST_F(DetailTable, OnlyItsHeadersAreSelectedAndSort)
{
    show(4, 101);
    tapCell({2, 1});
    EXPECT_EQ(offered(table()), "");
    // On its mark.
    tap(cellAt(table(), {-1, 1}), {67, 15});
    EXPECT_EQ(offered(table()), "Sort Column");
    tapAction(harness, u"Sort Column"_s);
    settle();
    const Sent sort = last(u"SortVSColumnEvent"_s);
    EXPECT_EQ(valuesOf(sort, {"tableName", "multi"}), "T|false");
    EXPECT_EQ(sort.object("column").child(u"dataRef").attribute(u"attribute"), u"B");
}

TEST_F(DetailTable, LinksAreFollowedByATapAlsoAfterASwipe)
{
    sample::Block block = blockOf(4, 0, 50);
    const auto link = [](const char* name) {
        return u"open(\"https://example.com/%1\",\"_blank\")"_s.arg(Word(name));
    };
    block.cells[0][0].links = {{u"Head"_s, link("head")}};
    block.cells[6][0].links = {{u"One"_s, link("one")}};
    block.cells[6][1].links = {{u"First"_s, link("first")}, {u"Second"_s, link("second")}};
    show(tableInfo("Table", 4), block);
    scrollTo(2);
    EXPECT_THAT(browser.opened, IsEmpty());

    tapCell({5, 0});
    tapCell({-1, 0});
    EXPECT_EQ(browser.opened, std::vector<Text>{u"https://example.com/one"});
    tapAction(harness, u"Hyperlink"_s);
    EXPECT_EQ(browser.opened.back(), u"https://example.com/head");
    tapCell({5, 1});
    step(500);
    tap(u"Second"_s);
    EXPECT_EQ(browser.opened.back(), u"https://example.com/second");
}

TEST_F(DetailTable, DetailsOfSeveralCellsAreAskedForOneAtATime)
{
    show(summary(), blockOf(4, 0, 50));
    tapCell({1, 2});
    EXPECT_EQ(offered(table()), "Show Details|Multi-select");
    tapAction(harness, u"Multi-select"_s);
    tapCell({0, 2});

    hold(u"ShowDetailEvent"_s);
    tapAction(harness, u"Show Details"_s);
    tapAction(harness, u"Show Details"_s);
    settle();
    ASSERT_EQ(sent(u"ShowDetailEvent"_s).size(), 1u);
    EXPECT_EQ(valuesOf(last(u"ShowDetailEvent"_s), {"name", "vsid", "value", "fireByQueue"}),
              "T|vs1|2X0,2X1|true");
    release();
    step(20);
    EXPECT_EQ(sent(u"ShowDetailEvent"_s).size(), 2u);
}

TEST_F(DetailTable, SelectionStaysWithItsData)
{
    show(summary(), blockOf(4, 0, 50));
    tapCell({3, 1});
    scrollTo(20);
    EXPECT_THAT(table().selectedCells(), IsEmpty());
    tapAction(harness, u"Show Details"_s);
    step(300);
    EXPECT_EQ(valuesOf(last(u"ShowDetailEvent"_s), {"value"}), "1X3");
    scrollTo(2);
    ASSERT_EQ(table().selectedCells().size(), 1u);
    EXPECT_EQ(table().selectedCells()[0]->getText(), u"B4");
}

TEST_F(DetailTable, AnotherFormatLeavesOpenDetailsWithTheirRecord)
{
    sample::Block block = blockOf(4, 0, 50);
    show(summary(), block);
    tapCell({3, 1});
    pane().setShowDetailObject(fl::Ref<fl::VSObject>(&table()));
    pane().addDetailPane(make<fl::WSPane>());
    table().clearSelectedCells();
    block.cells.erase(block.cells.begin() + 1);
    run({load(block)});
    table().showDetails(Text(u"format"), Text(u"column"));
    step(300);
    EXPECT_EQ(valuesOf(last(u"ShowDetailEvent"_s), {"value"}), "1X2");
}

// Beside a form, a filter first asks.
TEST_F(DetailTable, ASelectionIsNamedAfterAFilterThatIsStillBeingAskedAbout)
{
    sample::Block block = blockOf(4, 0, 50);
    sheetKeys = {{u"formTable"_s, u"true"_s}};
    show(summary(), block);
    tapCell({3, 1});
    block.cells.erase(block.cells.begin() + 1);
    answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataNoChanged"}})});
    answer(u"ApplySelectionListEvent"_s, {load(block)});
    hold(u"CheckFormDataEvent"_s);
    fl::VSUtil::checkFormData(
        table(), {&pane(), [this] { pane().fireAssetEvent(make<fl::ApplySelectionListEvent>(u"L")); }});
    tapAction(harness, u"Show Details"_s);
    step(300);
    release();
    step(300);
    EXPECT_EQ(valuesOf(last(u"ShowDetailEvent"_s), {"value"}), "1X2");
}

TEST_F(DetailTable, ASelectionIsNamedAfterAMarkThatItsTableFollows)
{
    sample::Block block = blockOf(4, 0, 50);
    open({summary(),
          infoAt("Table", "Towns", {500, 0, 200, 100}).addList("flyoverViews", "flyoverView", {u"T"_s})});
    run({load(block)});
    tapCell({3, 1});
    block.cells.erase(block.cells.begin() + 1);
    answer(u"GetTipViewEvent"_s, {load(block)});
    hold(u"GetTipViewEvent"_s);
    fl::TipUtil::refreshFlyover(&view(u"Towns"_s), u"");
    step(200);
    tapAction(harness, u"Show Details"_s);
    step(300);
    release();
    step(300);
    EXPECT_EQ(valuesOf(last(u"ShowDetailEvent"_s), {"value"}), "1X2");
}

TEST_F(DetailTable, ASelectionGoesOnWithItsRecordAndIsNamedByItsNumberThen)
{
    sample::Block block = blockOf(4, 0, 50);
    show(summary(), block);
    tapCell({3, 1});
    const auto withoutFirst = [&] {
        block.cells.erase(block.cells.begin() + 1);
        return load(block);
    };
    const auto selected = [&] {
        return table().selectedCells().size() == 1 ? table().selectedCells()[0]->getText() : Text();
    };
    run({withoutFirst()});
    EXPECT_EQ(selected(), u"B4");

    // A filter is under way, after which the record has another number.
    answer(u"ApplySelectionListEvent"_s, {withoutFirst()});
    hold(u"ApplySelectionListEvent"_s);
    pane().fireAssetEvent(make<fl::ApplySelectionListEvent>(u"L"));
    settle();
    tapAction(harness, u"Show Details"_s);
    step(300);
    EXPECT_THAT(sent(u"ShowDetailEvent"_s), IsEmpty());
    release();
    step(300);
    EXPECT_EQ(valuesOf(last(u"ShowDetailEvent"_s), {"value"}), "1X1");
    EXPECT_EQ(selected(), u"B4");

    withoutFirst();
    run({withoutFirst()});
    EXPECT_TRUE(table().selection().isEmpty());
    EXPECT_FALSE(shows(u"Show Details"_s));
}

TEST_F(DetailTable, ASelectionStaysWhileItsRowIsLoadedAnew)
{
    show(summary(), blockOf(4, 0, 100), 301);
    scrollTo(250);
    tapCell({252, 1});
    ASSERT_EQ(table().selection().places().size(), 1u);
    run({load(blockOf(4, 0, 100), false), count(301)});
    EXPECT_EQ(table().selection().places(), (fl::CellPlaces{{252, 1}}));
    // With another row above it, it may be any.
    sample::Block others = blockOf(4, 0, 100);
    others.cells.erase(others.cells.begin() + 5);
    run({load(others, false), count(300)});
    EXPECT_TRUE(table().selection().isEmpty());
}

TEST_F(DetailTable, ASelectedStoreOfARankingStaysSoWhenItsFiguresChange)
{
    Element ranking = summary(3);
    const auto columns = std::ranges::find(ranking.children, u"ColumnSelection"_s, &Element::name);
    for (const std::size_t figure : {1, 2})
        columns->children[figure].set({{"dataType", "double"}});
    sample::Block block = blockOf(3, 0, 20);
    show(ranking, block);
    tapCell({3, 1});
    // It overtakes the store above it, which has got another figure, too.
    std::swap(block.cells[3], block.cells[4]);
    block.cells[3][1].text = u"12"_s;
    block.cells[4][2].text = u"11"_s;
    run({load(block)});
    EXPECT_EQ(table().selection().places(), (fl::CellPlaces{{2, 1}}));
    // Another store has taken its place.
    block.cells[3][0].text = u"New"_s;
    run({load(block)});
    EXPECT_TRUE(table().selection().isEmpty());
}

TEST_F(DetailTable, ASelectedMonthStaysSoThoughItsNameIsANumber)
{
    Element sales = summary(3);
    const auto columns = std::ranges::find(sales.children, u"ColumnSelection"_s, &Element::name);
    for (Element& column : columns->children)
        column.set({{"dataType", "integer"}});
    sample::Block block = blockOf(3, 0, 20);
    for (std::size_t row = 1; row < 20; ++row)
        block.cells[row][0].text = u"2026"_s;
    show(sales, block);
    tapCell({3, 1});
    std::swap(block.cells[3], block.cells[4]);
    run({load(block)});
    EXPECT_EQ(table().selection().places(), (fl::CellPlaces{{2, 1}}));
}

TEST_F(DetailTable, ASelectedRecordStaysSoWhenOneOfItsTextsChanges)
{
    sample::Block block = blockOf(3, 0, 20);
    for (const std::size_t row : {2, 5, 7})
        block.cells[row][1].text = u"open"_s;
    show(tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}), block);
    const auto placeAfter = [&](std::size_t row, std::size_t col, const char* text) {
        block.cells[row][col].text = Word(text);
        run({load(block)});
        const fl::CellPlaces places = table().selection().places();
        return places.size() == 1 ? places.front().row : -2;
    };
    tapCell({4, 1});
    EXPECT_EQ(placeAfter(5, 2, "12"), 4);
    // It isn't another record that is still open.
    step(300);
    forgetSent();
    EXPECT_EQ(placeAfter(5, 1, "done"), 4);
    // The chart that follows it had asked for the record as it was.
    step(300);
    EXPECT_EQ(valuesOf(last(u"GetTipViewEvent"_s), {"conds"}), "4X1");
    tapCell({4, 0});
    std::swap(block.cells[5], block.cells[8]);
    EXPECT_EQ(placeAfter(8, 2, "13"), 7);
}

TEST_F(DetailTable, ThousandsOfSelectedCellsGoOnWithTheirRecordsAtOnce)
{
    sample::Block block = blockOf(3, 0, 1000);
    show(tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}), block);
    // The computing time of the fastest of some updates that take one record away and change all others.
    const auto timeToFollow = [&] {
        std::clock_t fastest = std::numeric_limits<std::clock_t>::max();
        for (int time = 0; time < 3; ++time) {
            block.cells.erase(block.cells.begin() + 1);
            for (std::size_t row = 1; row < block.cells.size(); ++row)
                block.cells[row][1].text += u'+';
            const std::clock_t began = std::clock();
            run({load(block)});
            fastest = std::min(fastest, std::clock() - began);
        }
        return fastest;
    };
    tapCell({5, 0});
    const std::clock_t withOneCell = timeToFollow();
    EXPECT_TRUE(table().selection().contains({2, 0}));
    tapCell({1, 0});
    scrollTo(980);
    table().tapCell(cellAt(table(), {985, 2}), false, true);
    const std::clock_t withThousands = timeToFollow();
    EXPECT_LT(withThousands, 15 * withOneCell);
    EXPECT_TRUE(table().selection().contains({982, 2}));
    EXPECT_FALSE(table().selection().contains({983, 2}));
}

TEST_F(DetailTable, NothingWaitsForWhatOnlyFollowsThePointer)
{
    show(tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}), blockOf(3, 0, 20));
    hold(u"GetTipViewEvent"_s);
    const platform::Point cell = cellAt(table(), {4, 1}).localToStage({20, 9});
    for (const platform::Point place : {cell, platform::Point{900, 700}, cell}) {
        harness.hover(place.x, place.y);
        step(200);
    }
    EXPECT_EQ(sent(u"GetTipViewEvent"_s).size(), 1u);
    EXPECT_FALSE(pane().changes()->isUnderWay());

    // The same cell is marked now.
    harness.click(cell.x, cell.y);
    step(200);
    EXPECT_EQ(sent(u"GetTipViewEvent"_s).size(), 2u);
    EXPECT_TRUE(pane().changes()->isUnderWay());
    release();
}

TEST_F(DetailTable, ThePointerOvertakesNoMark)
{
    show(tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}), blockOf(3, 0, 20));
    hold(u"GetTipViewEvent"_s);
    for (const CellPlace cell : {CellPlace{1, 0}, {4, 1}}) {
        tapCell(cell);
        step(200);
    }
    table().clearSelectedCells();
    const platform::Point cell = cellAt(table(), {2, 1}).localToStage({20, 9});
    harness.hover(cell.x, cell.y);
    harness.hover(900, 700);
    step(200);
    release();
    step(200);
    EXPECT_EQ(valuesOf(last(u"GetTipViewEvent"_s), {"conds"}), "");
}

TEST_F(DetailTable, AnExportHasWhatFollowsTheLastOfTwoMarks)
{
    open({tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}),
          tableInfo("Table", 3, {5, 0, 4, 12}, "U").addList("flyoverViews", "flyoverView", {u"Chart"_s})});
    run({load(blockOf(3, 0, 20)), load(blockOf(3, 0, 20), true, "U")});
    for (const QString& last : {u"T"_s, u"U"_s}) {
        hold(u"GetTipViewEvent"_s);
        tapCell({1, 0});
        step(200);
        harness.tap(cellAt(view<fl::VSTableObj>(last), {4, 1}));
        step(200);
        std::string followed;
        const auto note = [&](bool) {
            followed = valuesOf(sent(u"GetTipViewEvent"_s).back(), {"objName", "conds"});
        };
        pane().changes()->whenSettled({&pane(), note});
        release();
        step(500);
        EXPECT_EQ(followed, last.toStdString() + "|4X1");
    }
}

TEST_F(DetailTable, AChartThatFollowsItIsAskedForAgainAfterAFailure)
{
    show(tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}), blockOf(3, 0, 20));
    lose(u"GetTipViewEvent"_s);
    tapCell({4, 1});
    step(60'000);
    tap(u"No"_s);
    forgetSent();
    tapCell({4, 1});
    step(300);
    EXPECT_EQ(valuesOf(last(u"GetTipViewEvent"_s), {"conds"}), "4X1");
}

TEST_F(DetailTable, DetailsAfterALostMarkOpenOnceTheServerCanBeReachedAgain)
{
    show(summary().addList("flyoverViews", "flyoverView", {u"Chart"_s}), blockOf(4, 0, 20));
    lose(u"GetTipViewEvent"_s);
    lose(u"VSRefreshEvent"_s, 100);
    tapCell({4, 1});
    step(3000);
    tap(u"No"_s);
    step(3000);
    lose(u"VSRefreshEvent"_s, 0);
    tapAction(harness, u"Show Details"_s);
    step(500);
    EXPECT_EQ(sent(u"ShowDetailEvent"_s).size(), 1u);
}

TEST_F(DetailTable, AChartHearsThatNothingIsSelectedOnceTheServerCanBeReachedAgain)
{
    show(tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}), blockOf(3, 0, 20));
    tapCell({4, 1});
    step(300);
    lose(u"GetTipViewEvent"_s);
    harness.tap(900, 700);
    step(60'000);
    forgetSent();
    tap(u"No"_s);
    step(300);
    EXPECT_EQ(valuesOf(last(u"GetTipViewEvent"_s), {"conds"}), "");
}

TEST_F(DetailTable, AChartHearsThatNothingIsSelectedThoughTheSheetIsLaidOutAnewJustThen)
{
    const Element info = tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s});
    show(info, blockOf(3, 0, 20));
    tapCell({4, 1});
    step(300);
    table().clearSelectedCells();
    gridKeys = {{u"initing"_s, u"false"_s}};
    run({initGrid(QString::fromLatin1(kSheet), 0, u"Sales/Q1"_s), add(info)});
    step(300);
    EXPECT_EQ(valuesOf(last(u"GetTipViewEvent"_s), {"conds"}), "");
}

TEST_F(DetailTable, WhatFollowsItHearsThatItHasBeenHidden)
{
    const Element table = tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s});
    const auto groupOf = [](const Word& name, const QString& child) {
        return script::info("GroupContainer", name, {0, 0, 9, 20}).addList("assemblies", "assembly", {child});
    };
    const Element group = groupOf("Group", u"T"_s), outer = groupOf("Outer", u"Group"_s);
    open();
    for (const Element& each : {table, group, outer}) {
        run({add(outer), add(group), add(table), load(blockOf(3, 0, 20))});
        tapCell({4, 1});
        step(300);
        EXPECT_EQ(valuesOf(last(u"GetTipViewEvent"_s), {"conds"}), "4X1");
        run({refresh(Element(each).add(sample::textElement("visible", "hide").set({{"value", false}})))});
        step(300);
        EXPECT_EQ(valuesOf(last(u"GetTipViewEvent"_s), {"conds"}), "");
    }
}

TEST_F(DetailTable, ASelectionOutlastsAPullAtTheThumbBesideIt)
{
    show(tableInfo("Table", 3).addList("flyoverViews", "flyoverView", {u"Chart"_s}), blockOf(3, 0, 100),
         5000);
    tapCell({1, 0});
    const platform::Point thumb = table().localToStage({table().width() + 3, 60});
    harness.drag(thumb, {thumb.x, thumb.y + 60});
    harness.release();
    settle();
    EXPECT_GT(table().getDataIndex(), 1000);
    EXPECT_TRUE(table().selection().contains({1, 0}));
}

TEST_F(DetailTable, ASelectedColumnStaysSoWhenOthersGo)
{
    show(4, 0);
    tapCell({-1, 2});
    sample::Block block = blockOf(4, 0, 50);
    block.names.removeFirst();
    for (std::vector<sample::Cell>& row : block.cells)
        row.erase(row.begin());
    run({load(block)});
    ASSERT_EQ(table().selectedCells().size(), 1u);
    EXPECT_EQ(table().selectedCells()[0]->getText(), u"C");
}

TEST_F(DetailTable, ASelectedColumnCountsOutOfSight)
{
    show(8, 101);
    tapCell({-1, 0});
    swipe(harness, table(), {-100, 0});
    step(250);
    EXPECT_EQ(rowText(table(), -1), "B|C|D|E|F");
    EXPECT_EQ(table().getSelectedColumns().size(), 1u);
}

TEST_F(DetailTable, ColumnIsPulledWider)
{
    show(4, 101);
    const platform::Point edge = table().localToStage({70, 60});
    // The finger is lifted over something that keeps the release to itself.
    const auto veil = make<platform::Component>();
    veil->setExplicitSize(20, 20);
    veil->setHitWhole(true);
    veil->listen(platform::on::release,
                 platform::Handler(veil.get(), u"stop", [](platform::Event& event) { event.stopNow(); }));
    harness.show(veil, edge.x + 20, edge.y - 10);
    constexpr auto kMouse = platform::Pointer::Source::mouse;
    platform::Pointer& pointer = harness.stage().pointer();
    harness.hover(edge.x, edge.y);
    pointer.press(edge, kMouse);
    pointer.moveTo(edge + platform::Point{30, 0}, kMouse);
    pointer.release(edge + platform::Point{30, 0}, kMouse);
    settle();
    EXPECT_EQ(cellAt(table(), {0, 0}).width(), 100);
    EXPECT_EQ(last(u"EditPropertyOverEvent"_s).object("info").child(u"colWidth").attribute(u"width"), u"100");
    EXPECT_EQ(table().getDataIndex(), 0);

    // A finger, which sees no cursor there, only scrolls.
    harness.drag(edge + platform::Point{30, 60}, edge + platform::Point{30, 0});
    harness.release();
    settle();
    EXPECT_GT(table().getDataIndex(), 0);
    EXPECT_EQ(sent(u"EditPropertyOverEvent"_s).size(), 1u);
}

TEST_F(DetailTable, AnInfoFromBeforeThatComesWithRowsLeavesAColumnAsWideAsItWasPulled)
{
    show(4, 101);
    hold(u"EditPropertyOverEvent"_s);
    const platform::Point edge = table().localToStage({70, 60});
    constexpr auto kMouse = platform::Pointer::Source::mouse;
    platform::Pointer& pointer = harness.stage().pointer();
    harness.hover(edge.x, edge.y);
    pointer.press(edge, kMouse);
    pointer.moveTo(edge + platform::Point{30, 0}, kMouse);
    pointer.release(edge + platform::Point{30, 0}, kMouse);
    settle();
    Element rows = load(blockOf(4, 0, 100), false);
    sample::put(rows, "info", tableInfo("Table", 4));
    run({rows});
    EXPECT_EQ(cellAt(table(), {0, 0}).width(), 100);
}

TEST_F(DetailTable, RowsThatComeUnderAFingerWithTheInfoCauseNoRefresh)
{
    show(4, 101);
    const platform::Point place = table().localToStage({70, 60});
    harness.press(place.x, place.y);
    Element rows = load(blockOf(4, 0, 100), false);
    sample::put(rows, "info", tableInfo("Table", 4));
    run({rows});
    harness.release();
    settle();
    EXPECT_TRUE(sent(u"VSRefreshEvent"_s).empty());
}

TEST_F(DetailTable, HeaderIsDraggedToAnotherPlace)
{
    show(4, 101);
    harness.drag(table().localToStage({30, 27}), table().localToStage({206, 60}));
    harness.release();
    step(500);
    QString order;
    const Sent applied = last(u"ApplyVSAssemblyInfoEvent"_s);
    for (const Element& column : applied.object("info").child(u"ColumnSelection").children)
        order += column.child(u"dataRef").attribute(u"attribute");
    EXPECT_EQ(order, u"BCAD");
    EXPECT_EQ(sent().size(), 2u);
}

TEST_F(DetailTable, ShrinksToItsRows)
{
    show(tableInfo("Table", 4).setDesigned({{"shrink", true}}), blockOf(4, 0, 3));
    EXPECT_EQ(table().height(), 4 * 18);
}

TEST_F(DetailTable, AtItsEndTheSheetScrolls)
{
    show(tableInfo("Table", 4, {0, 0, 4, 60}), blockOf(4, 0, 62));
    const double top = table().localToStage({}).y;
    for (int i = 0; i < 2; ++i) {
        harness.drag(table().localToStage({100, 500}), table().localToStage({100, 400}));
        harness.release();
        harness.step(3000);
    }
    EXPECT_EQ(table().getDataIndex(), 3);
    EXPECT_LT(table().localToStage({}).y, top);
}

TEST_F(DetailTable, PicturesAndWrappedRows)
{
    open({tableInfo("Table", 2, {0, 0, 2, 12})});
    sample::Block block = blockOf(2, 0, 30);
    block.cells[1][0].text = u"A long text that needs three lines"_s;
    block.cells[1][0].look.wraps = true;
    block.cells[1][0].lines = 3;
    block.cells[2][1].isPicture = true;
    run({load(block)});
    step(100);
    harness.save(u"wrapped"_s);
    EXPECT_EQ(cellAt(table(), {0, 1}).height(), 54);
    ASSERT_EQ(fetched.size(), 1);
    EXPECT_THAT(fetched[0].toStdString(),
                testing::HasSubstr("getAssemblyImage&vid=vs1&aid=T&row=2&col=1&width=69&height=17"));
    scrollTo(40);
    EXPECT_EQ(columnTexts(table(), 0).back(), u"A29");
}

TEST_F(DetailTable, NoPictureStandsInAnotherRow)
{
    open({tableInfo("Table", 2, {0, 0, 2, 12})});
    sample::Block block = blockOf(2, 0, 3);
    block.cells[2][1].isPicture = true;
    const auto isShown = [this] {
        const auto* picture = dynamic_cast<platform::Picture*>(harness.findWhere([&](auto& part) {
            return dynamic_cast<platform::Picture*>(&part) && part.isInside(&cellAt(table(), {1, 1}));
        }));
        return picture && picture->isVisible();
    };
    const auto reload = [&] {
        step(100);
        run({load(block)});
    };
    reload();
    EXPECT_TRUE(isShown());
    // While the next one is on its way, the old one stays only beside its own texts.
    bool wasShown = false;
    pictures = [&](const QString&) {
        wasShown = isShown();
        return QImage();
    };
    reload();
    EXPECT_TRUE(wasShown);
    EXPECT_TRUE(shows(u"The picture could not be loaded."_s));
    pictures = nullptr;
    reload();
    EXPECT_FALSE(shows(u"The picture could not be loaded."_s));
    pictures = [&](const QString&) {
        wasShown = isShown();
        return QImage(10, 10, QImage::Format_RGB32);
    };
    block.cells[2][0].text = u"Tea"_s;
    reload();
    EXPECT_FALSE(wasShown);
}

TEST_F(DetailTable, TapAtAColumnsEdgeSelects)
{
    show(summary(), blockOf(4, 0, 30));
    tap(cellAt(table(), {0, 0}), {68, 9});
    EXPECT_TRUE(cellAt(table(), {0, 0}).isSelected());
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(DetailTable, KeysMoveACursorAndThenTheRows)
{
    show(4, 1000);
    tapCell({-1, 0});
    for (const int code :
         {platform::key::down, platform::key::right, platform::key::pageDown, platform::key::down})
        harness.key(code);
    EXPECT_EQ(table().getDataIndex(), 11);
    harness.save(u"table-cursor"_s);
    harness.key(platform::key::end);
    settle();
    EXPECT_EQ(rowText(table(), 998), "A999|B999|C999|D999");
    tapCell({-1, 1});
    EXPECT_TRUE(shows(u"990 (999)"_s));
}

TEST_F(DetailTable, KeysLeadToCellsInSightBelowAWrappedRow)
{
    sample::Block block = blockOf(4, 0, 30);
    block.cells[1][0].text = u"A long text that needs three lines"_s;
    block.cells[1][0].look.wraps = true;
    block.cells[1][0].lines = 3;
    show(summary(), block);
    tapCell({-1, 0});
    for (int i = 0; i < 9; ++i)
        harness.key(platform::key::down);
    harness.key(platform::key::space);
    settle();
    harness.save(u"table-cursor-wrapped"_s);
    EXPECT_TRUE(cellAt(table(), {8, 0}).isSelected());
}

TEST_F(DetailTable, FollowsTheFingerWhenTheSheetIsZoomed)
{
    show(8, 1000);
    pinch(table().localToStage({5, 5}), 2);
    step(500);
    const double zoom = table().localToStage({100, 0}).x / 100 - table().localToStage({}).x / 100;
    ASSERT_GT(zoom, 1.5);
    swipe(harness, table(), {-70 * zoom, 0});
    step(250);
    swipe(harness, table(), {0, -53 * zoom});
    step(250);
    harness.save(u"table-zoomed"_s);
    EXPECT_EQ(table().getDataIndex(), 3);
    EXPECT_NEAR(cellAt(table(), {-1, 1}).x(), 0, 1);
    EXPECT_EQ(cellAt(table(), {3, 2}).x(), cellAt(table(), {-1, 2}).x());
}

TEST_F(DetailTable, HiddenNoteIsTheTipOfItsCell)
{
    sheetKeys = {{u"__annotated__"_s, u"true"_s}, {u"__annotation__"_s, u"false"_s}};
    open({tableInfo("Table", 4).addList("annotations", "annotation", {u"Note"_s}),
          infoAt("Annotation", "Note", {150, 90, 0, 0})
              .set({{"type", 2}, {"rectangle", "NoteBox"}, {"row", 5}, {"col", 1}}),
          infoAt("AnnotationRectangle", "NoteBox", {400, 200, 160, 60}).set({{"content", "Too high"}})});
    run({load(blockOf(4, 0, 30))});
    scrollTo(2);
    harness.save(u"table-note"_s);
    for (const int row : {4, 6}) {
        const platform::Point at = cellAt(table(), {row, 1}).localToStage({30, 9});
        harness.press(at.x, at.y);
        step(1200);
        EXPECT_EQ(shows(u"Too high"_s), row == 4);
        harness.release();
    }
}

TEST_F(DetailTable, MenuActionsSendWhatTheyAreFor)
{
    show(4, 0);
    tapCell({-1, 2});
    // The menu of another column than the selected one.
    make<fl::DeleteVSColumnAction>(&table(), CellPlace{-1, 1})->run();
    make<fl::ConvertToCalcTableAction>(&table())->run();
    make<fl::ExportVSTableAction>(&table())->run();
    settle();
    const Sent deleted = last(u"DeleteVSColumnEvent"_s);
    EXPECT_EQ(deleted.keys().filter(u"column"), QStringList{u"column0"_s});
    EXPECT_EQ(deleted.object("column0").child(u"dataRef").attribute(u"attribute"), u"B");
    EXPECT_EQ(last(u"ConvertToCalcTableEvent"_s).object("info").child(u"name").text, u"T");
    ASSERT_EQ(browser.opened.size(), 1u);
    EXPECT_THAT(browser.opened[0].utf8(),
                testing::EndsWith("exportVSTable&format=xls&tname=T&vid=vs1&fname=Q1_T"));

    const auto reset = make<fl::ResetColumnWidthAction>(&table());
    EXPECT_FALSE(reset->isEnabled());
    table().resizeColumn(0, 120, false);
    settle();
    reset->run();
    settle();
    EXPECT_TRUE(std::isnan(table().tableInfo()->getColumnWidth(0)));
    EXPECT_EQ(sent(u"EditPropertyOverEvent"_s).size(), 2u);
}
