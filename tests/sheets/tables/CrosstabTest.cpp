#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/dnd/ColumnTransferables.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/object/crosstab/VSCalcTableObj.h"
#include "fl/gui/vs/object/crosstab/VSCrosstabObj.h"
#include "platform/text/Markup.h"
#include "sample/kit/objects/Tables.h"
#include "tests/sheets/tables/Tables.h"

using namespace tables;
using sample::Path;

namespace {

// A crosstab with regions down, years and quarters across, and sales in the cells.
Element crosstabInfo(const platform::Rect& cells = {0, 0, 4, 12})
{
    Element binding = element("VSCrosstabInfo", {{"class", "quorvane.uql.viewsheet.VSCrosstabInfo"}});
    const auto dimension = [](const char* name) { return sample::dimensionRefOf({}, {.name = Word(name)}); };
    for (const QString& kind : {QString(), u"runtime_"_s}) {
        binding
            .add(element(kind + u"aggregates"_s).add(sample::measureRefOf({.name = u"Sum(Sales (net))"_s})))
            .add(element(kind + u"rowheaders"_s).add(dimension("Region")))
            .add(element(kind + u"colheaders"_s).add(dimension("Year")).add(dimension("Quarter")));
    }
    return tableInfo("Crosstab", 0, cells).add(binding);
}

sample::Block crosstabBlock(int columns, int rows, int start = 0)
{
    sample::Block block = blockOf(columns, start, rows);
    for (int row = start; row < start + rows; ++row) {
        for (int col = 0; col < columns; ++col) {
            sample::Cell& cell = block.cells[std::size_t(row - start)][std::size_t(col)];
            const QString dimension = row == 0 ? u"Year"_s : row == 1 ? u"Quarter"_s : u"Region"_s;
            const bool isHeader = (row < 2) != (col == 0);
            cell.path = {isHeader ? Path::GroupHeader : row < 2 ? Path::Header : Path::Summary, dimension};
            cell.drill = isHeader ? u"+"_s : QString();
        }
    }
    return block;
}

// Two header rows and nine others are in sight, one header column and three others.
class Crosstab : public testing::Test, public ScriptedSheet
{
protected:
    void show(const sample::Block& block = crosstabBlock(8, 100), Element info = crosstabInfo())
    {
        open({std::move(info)});
        run({load(block)});
    }
    fl::Crosstable& table() const { return dynamic_cast<fl::Crosstable&>(gridOf(view(u"T"_s))); }
    void tapCell(CellPlace place)
    {
        harness.tap(cellAt(table(), place));
        settle();
    }
    void act(CellPlace place, const QString& label)
    {
        tapCell(place);
        tapAction(harness, label);
        settle();
    }
    void scrollBy(int columns, int rows)
    {
        for (const platform::Point way : {platform::Point{-30. * columns, 0}, {0, -18. * rows}}) {
            if (way != platform::Point())
                swipe(harness, table(), way);
        }
        step(250);
    }
    fl::VSCrosstabInfo& binding() const
    {
        return *table().infoAs<fl::CrosstabVSAssemblyInfo>()->getVSCrosstabInfo();
    }
    // The bound columns, such as "Region; Year, Quarter; Sales".
    std::string bound() const
    {
        const auto names = [](const auto& refs) {
            QStringList all;
            for (const auto& ref : *refs)
                all << ref->getName().string();
            return all.join(u", ").toStdString();
        };
        return names(binding().getRowHeaders()) + "; " + names(binding().getColHeaders()) + "; " +
               names(binding().getAggregates());
    }
};

}  // namespace

TEST_F(Crosstab, HeadersStandStill)
{
    show();
    EXPECT_EQ(table().scroller().vertical.maximum(), 89);
    EXPECT_EQ(table().scroller().vertical.pageSize(), 9);
    scrollBy(2, 3);
    EXPECT_EQ(columnText(table(), 0), "A|A1|A5|A6|A7|A8|A9|A10|A11|A12|A13");
    EXPECT_EQ(rowText(table(), 5), "A5|D5|E5|F5");
    scrollBy(9, 0);
    EXPECT_EQ(rowText(table(), 0), "A|F|G|H");
}

TEST_F(Crosstab, AnUpdateKeepsItsPlaceAndAFilterDoesNot)
{
    show();
    const auto place = [this] { return CellPlace{table().getDataIndex(), table().getColumnIndex()}; };
    scrollBy(2, 30);
    const CellPlace before = place();
    ASSERT_TRUE(before.row > 0 && before.col > 0);
    run({load(crosstabBlock(8, 100))});
    EXPECT_EQ(place(), before);
    answer(u"ApplySelectionListEvent"_s, {load(crosstabBlock(8, 100))});
    pane().fireAssetEvent(make<fl::ApplySelectionListEvent>(u"L"));
    settle();
    EXPECT_EQ(place(), (CellPlace{0, 0}));
}

TEST_F(Crosstab, MergedCellsEndWithTheView)
{
    sample::Block block = crosstabBlock(8, 100);
    block.cells[0][1].span = {2, 1};
    block.cells[2][0].span = {1, 3};
    block.cells[10][3].span = {30'000, 30'000};
    show(block);
    EXPECT_EQ(rowText(table(), 0), "A|B|D");
    EXPECT_EQ(cellAt(table(), {0, 1}).width(), 140);
    EXPECT_EQ(rowText(table(), 3), "B3|C3|D3");
    EXPECT_EQ(cellAt(table(), {2, 0}).height(), 54);
    EXPECT_EQ(cellAt(table(), {10, 3}).bounds(), (platform::Rect{210, 180, 70, 18}));
}

TEST_F(Crosstab, HeaderOverMeasuresSideBySideCoversWhatShowsOfThem)
{
    Element info = crosstabInfo();
    Element& binding = info.children.back().set({{"sideBySide", true}});
    std::ranges::find(binding.children, u"runtime_aggregates"_s, &Element::name)
        ->add(sample::measureRefOf({.name = u"Count"_s}));
    open({info});

    // Each year stands over three columns.
    Element rows = element("VSTableLens", {{"col", 7}, {"row", 5}, {"start", 0}});
    for (int cell = 0; cell < 35; ++cell) {
        Element one = element("cell").addTexts({{"text", 2020 + (cell + 2) / 3}});
        if (cell > 0 && cell < 7)
            one.add(element("vsspan", {{"x", -((cell - 1) % 3)}, {"y", 0}, {"width", 3}, {"height", 1}}));
        rows.add(one);
    }
    const auto lens = make<fl::VSTableLens>();
    lens->parseXML(fl::Xml::parse(rows.toXml().toUtf8()));
    table().setData(lens, 0, 5, true, 2);
    settle();
    EXPECT_EQ(rowText(table(), 0), "2020|2021");
    scrollBy(1, 0);
    EXPECT_EQ(rowText(table(), 0), "2020|2021|2022");
    EXPECT_EQ(cellAt(table(), {0, 2}).width(), 140);
}

TEST_F(Crosstab, DrillKeepsTheViewAndLetsRowsGo)
{
    show();
    scrollBy(1, 2);
    answer(u"DrillEvent"_s, {load(crosstabBlock(8, 20))});
    act({5, 0}, u"Drill Down"_s);
    EXPECT_EQ(
        valuesOf(last(u"DrillEvent"_s), {"name", "axisType", "field", "drillOp", "row", "col", "checkTrap"}),
        "T|y|Region|+|5|0|true");
    EXPECT_EQ(table().getModel()->getRowCount(), 20);
    EXPECT_EQ(rowText(table(), 4), "A4|C4|D4|E4");

    tap(cellAt(table(), {1, 3}), {6, 9});
    EXPECT_EQ(valuesOf(last(u"DrillEvent"_s), {"axisType", "field", "row", "col"}), "x|Quarter|1|3");
    EXPECT_FALSE(cellAt(table(), {1, 3}).isSelected());
}

TEST_F(Crosstab, MeasureSortsUpDownAndByHeadersAgain)
{
    show();
    for (const char16_t* order : {u"17", u"18", u"1"}) {
        act({3, 2}, u"Sort Column"_s);
        const Sent sort = last(u"EditPropertyOverEvent"_s);
        const Element& region =
            sort.object("info").child(u"VSCrosstabInfo").child(u"rowheaders").firstChild();
        EXPECT_EQ(region.attribute(u"order"), QStringView(order));
        EXPECT_EQ(region.child(u"sortByColValue").text, u"Sum(Sales (net))");
    }
    act({0, 2}, u"Sort Column"_s);
    EXPECT_EQ(binding().getColHeaders()->at(0)->getOrder(), 2);
    EXPECT_EQ(binding().getColHeaders()->at(1)->getOrder(), 1);
}

TEST_F(Crosstab, MultiSelectTogglesAndDrawsRanges)
{
    show();
    act({2, 0}, u"Multi-select"_s);
    tapCell({3, 0});
    EXPECT_EQ(offered(table()), "Show Details|Sort Column|Multi-select");
    tapCell({2, 0});
    EXPECT_EQ(table().selectedCells().size(), 1u);

    harness.drag(table().localToStage({100, 60}), table().localToStage({170, 80}));
    harness.release();
    tapAction(harness, u"Show Details"_s);
    settle();
    EXPECT_EQ(last(u"ShowDetailEvent"_s).text("value"), u"1X2,1X3,2X2,2X3");
    EXPECT_EQ(table().getDataIndex(), 0);
}

TEST_F(Crosstab, ValueTellsItsHeaders)
{
    show();
    EXPECT_EQ(table().getCellTip(cellAt(table(), {4, 2})),
              u"Region: A4\nYear: C\nQuarter: C1\nSum(Sales (net)): C4");
    sample::Block block = crosstabBlock(8, 100);
    for (const auto& [isMarkup, text, told] : {std::tuple(false, u"<1000 > 5"_s, u"Region: <1000 > 5"_s),
                                               {true, u"<b>North</b>"_s, u"Region: North"_s}}) {
        block.cells[4][0] = {.text = text, .isMarkup = isMarkup};
        run({load(block)});
        const Text tip = table().getCellTip(cellAt(table(), {4, 2}));
        EXPECT_EQ(platform::readMarkup(tip).text.string().section(u'\r', 0, 0), told);
    }
}

TEST_F(Crosstab, OnAnUprightPhoneAValueStillTellsItsHeadersAndAMessageComesOnce)
{
    // Three levels, but the second column is the last one in sight.
    Element info = crosstabInfo({0, 0, 2, 12});
    sample::Block block = crosstabBlock(8, 100);
    for (Element& headers : info.children.back().children) {
        for (const char* name : {"City", "Store"}) {
            if (headers.name.endsWith(u"rowheaders"_s))
                headers.add(sample::dimensionRefOf({}, {.name = Word(name)}));
        }
    }
    for (std::vector<sample::Cell>& row : block.cells) {
        row[1].path = {Path::GroupHeader, u"City"_s};
        row[2].path = {Path::GroupHeader, u"Store"_s};
    }
    show(block, info);
    for (int i = 0; i < 4; ++i) {
        scrollBy(1, 0);
        step(500);
        EXPECT_EQ(shows(u"OK"_s), i == 0);
        if (i == 0)
            tap(u"OK"_s);
    }
    EXPECT_EQ(rowText(table(), 4), "A4|F4");
    EXPECT_EQ(table().getCellTip(cellAt(table(), {4, 5})),
              u"Region: A4\nCity: B4\nStore: C4\nYear: F\nQuarter: F1\nSum(Sales (net)): F4");
}

TEST_F(Crosstab, ItsLastColumnCanBeReadWhenTheFirstOneIsPulledNarrower)
{
    show();
    table().resizeColumn(0, 50, false);
    settle();
    scrollBy(9, 0);
    harness.save(u"crosstab-narrower"_s);
    EXPECT_GE(cellAt(table(), {0, 7}).width(), 70);
}

TEST_F(Crosstab, HiddenTitleGivesUpItsRowAndTheActions)
{
    open({crosstabInfo({0, 1, 4, 12})});
    table().tableInfo()->setTitleVisible(false);
    run({load(crosstabBlock(8, 100))});
    EXPECT_EQ(view(u"T"_s).bounds(), (platform::Rect{0, 36, 280, 198}));
    EXPECT_EQ(table().bounds(), (platform::Rect{0, 0, 280, 198}));
    tapCell({2, 0});
    EXPECT_EQ(offered(table()), "Multi-select");
}

TEST_F(Crosstab, ShrinksBothWays)
{
    show(crosstabBlock(3, 5), crosstabInfo().setDesigned({{"shrink", true}}));
    EXPECT_EQ(view(u"T"_s).bounds(), (platform::Rect{0, 0, 210, 108}));
}

TEST_F(Crosstab, SelectionThatFiltersAFormAsksOnceAndNotAgainAfterAScroll)
{
    sheetKeys = {{u"formTable"_s, u"true"_s}};
    Element form = tableInfo("Table", 2, {5, 0, 2, 5}, "F").setDesigned({{"form", true}});
    open({crosstabInfo().addList("flyoverViews", "flyoverView", {u"F"_s}).setDesigned({{"flyClick", true}}),
          form});
    run({load(crosstabBlock(8, 100))});
    answer(u"CheckFormDataEvent"_s, {command("CheckFormData", {{"changed", "dataNoChanged"}})});

    tapCell({6, 2});
    EXPECT_THAT(table().selectedCells(), IsEmpty());
    step(150);
    step(150);
    EXPECT_EQ(valuesOf(last(u"CheckFormDataEvent"_s), {"action", "checkCondition", "conds"}),
              "selectCell|true|6X2");
    EXPECT_EQ(sent(u"GetTipViewEvent"_s).size(), 1u);
    scrollBy(0, 2);
    EXPECT_TRUE(cellAt(table(), {6, 2}).isSelected());
    EXPECT_EQ(sent(u"CheckFormDataEvent"_s).size(), 1u);
}

TEST_F(Crosstab, HeadersAreGroupedFromTheirMenu)
{
    openDesign({crosstabInfo()});
    run({load(crosstabBlock(8, 20))});
    const auto openMenu = [this](CellPlace place) {
        const TableCell& cell = cellAt(table(), place);
        harness.stage().pointer().contextMenu(cell.localToStage({cell.width() / 2, cell.height() / 2}));
        step(350);
    };
    openMenu({3, 2});
    EXPECT_FALSE(shows(u"Group..."_s));
    harness.key(platform::key::escape);

    table().tapCell(cellAt(table(), {2, 0}), false, false);
    const platform::Point middle = table().localToStage({100, 100});
    harness.hover(middle.x, middle.y);
    harness.wheel(middle.x, middle.y, -3);
    settle();
    EXPECT_EQ(columnText(table(), 0).substr(0, 8), "A|A1|A5|");
    table().tapCell(cellAt(table(), {7, 0}), true, false);
    openMenu({7, 0});
    harness.tapText(u"Group..."_s);
    step(350);
    // What is typed while the server checks the name comes too late.
    answer(u"CheckDuplicateNameEvent"_s, {sample::message(sample::Level::Ok)});
    hold(u"CheckDuplicateNameEvent"_s);
    harness.type(u"Coasts"_s);
    harness.key(platform::key::enter);
    harness.type(u" and"_s);
    harness.key(platform::key::enter);
    release();
    EXPECT_EQ(sent(u"CheckDuplicateNameEvent"_s).size(), 1u);
    EXPECT_EQ(valuesOf(last(u"CheckDuplicateNameEvent"_s), {"name", "assembly"}), "Coasts|T");
    EXPECT_THAT(binding().getRowHeaders()->at(0)->getGroup(u"Coasts")->items(),
                testing::UnorderedElementsAre(Text(u"A2"), Text(u"A7")));
}

TEST_F(Crosstab, ARangeReachesBackToWhatIsOutOfSight)
{
    show();
    table().tapCell(cellAt(table(), {3, 1}), false, false);
    scrollBy(0, 4);
    table().tapCell(cellAt(table(), {12, 2}), false, true);
    EXPECT_EQ(table().selection().places().size(), 20u);
}

TEST_F(Crosstab, AGroupAmongTheHeadersIsRenamedAndDissolved)
{
    openDesign({crosstabInfo()});
    run({load(crosstabBlock(8, 20))});
    const Ref<fl::VSDimensionRef> region = binding().getRowHeaders()->at(0);
    region->setGroup(u"A4", fl::listOf<Text>({u"East", u"West"}));
    const auto openMenu = [this](CellPlace place) {
        const TableCell& cell = cellAt(table(), place);
        harness.stage().pointer().contextMenu(cell.localToStage({cell.width() / 2, cell.height() / 2}));
        step(350);
    };
    openMenu({3, 0});
    EXPECT_FALSE(shows(u"Rename..."_s) || shows(u"Ungroup"_s));
    harness.key(platform::key::escape);
    step(350);

    openMenu({4, 0});
    harness.tapText(u"Rename..."_s);
    step(350);
    harness.key('A', {.ctrl = true});
    harness.type(u"Coasts"_s);
    harness.key(platform::key::enter);
    settle();
    EXPECT_EQ(valuesOf(last(u"CheckDuplicateNameEvent"_s), {"name", "assembly"}), "Coasts|T");
    harness.key(platform::key::escape);
    step(350);

    openMenu({4, 0});
    harness.tapText(u"Ungroup"_s);
    settle();
    EXPECT_EQ(region->getGroupCount(), 0);
    EXPECT_EQ(sent(u"EditPropertyOverEvent"_s).size(), 1u);
}

TEST_F(Crosstab, AuthorDragsFieldsBetweenZones)
{
    openDesign({crosstabInfo()});
    run({load(crosstabBlock(8, 100))});
    const auto drag = [&](platform::Point from, platform::Point to) {
        harness.drag(table().localToStage(from), table().localToStage(to));
        harness.save(u"crosstab-drop"_s);
        harness.release();
        step(500);
    };
    drag({40, 80}, {150, 36});
    EXPECT_EQ(bound(), "; Year, Region, Quarter; Sales (net)");
    EXPECT_EQ(last(u"ApplyVSAssemblyInfoEvent"_s).text("checkTrap"), u"true");
    drag({110, 27}, {35, 120});
    EXPECT_EQ(bound(), "Year; Region, Quarter; Sales (net)");
}

TEST_F(Crosstab, DroppedColumnReplacesOrJoins)
{
    show();
    using Zone = fl::CrosstabDrop::Zone;
    const auto drop = [&](fl::CrosstabDrop where, const Text& source, const Text& name) {
        const auto payload = make<fl::DefaultDataColumnTransferable>(
            fl::DataColumn(source, make<fl::AttributeRef>(Text(), name)));
        return where.apply(*table().infoAs<fl::CrosstabVSAssemblyInfo>(), payload, true);
    };
    drop({Zone::headerRows, 1, false}, u"Orders", u"Month");
    drop({Zone::measures, 1, true}, u"Orders", u"Cost");
    drop({Zone::headerRows, 2, true}, u"Orders", u"Region");
    drop({Zone::headerColumns, 0, true}, u"Other", u"City");
    EXPECT_FALSE(drop({}, u"Orders", u"City"));
    EXPECT_EQ(bound(), "; Year, Month, Region; Sales (net), Cost");
}

TEST_F(Crosstab, SplitColumnHalvesIt)
{
    Element info = crosstabInfo({0, 0, 3, 12}).set({{"colCount", 3}});
    for (const auto& [col, width] : {std::pair(0, 100), {1, 80}, {2, 60}})
        info.add(element("colWidth", {{"column", col}, {"width", width}}));
    show(crosstabBlock(8, 10), info);
    make<fl::CrosstabInsertAction>(&table(), 1)->run();
    for (const auto& [col, width] : {std::pair(0, 100), {1, 40}, {2, 40}, {3, 60}})
        EXPECT_EQ(table().tableInfo()->getColumnWidth(col), width);
}

TEST_F(Crosstab, KeysMoveACursorAndThenTheCells)
{
    show();
    tapCell({3, 2});
    harness.key(platform::key::pageDown);
    harness.key(platform::key::right);
    for (int i = 0; i < 7; ++i)
        harness.key(platform::key::down);
    harness.save(u"crosstab-cursor"_s);
    EXPECT_EQ(rowText(table(), 12), "A12|C12|D12|E12");
    EXPECT_FALSE(table().cells().find({11, 0}));
    harness.key(platform::key::space);
    settle();
    EXPECT_TRUE(cellAt(table(), {19, 3}).isSelected());
}

TEST_F(Crosstab, UpScrollsToTheTopBeforeItLeaves)
{
    show();
    int left = 0;
    pane().listen(platform::on::keyDown, platform::Handler(&pane(), u"left", [&] { ++left; }));
    view(u"T"_s).setFocus();
    harness.key(platform::key::up);
    EXPECT_EQ(left, 1);
    for (const int row : {-1, 0}) {
        if (row == 0)
            tapCell({row, 2});
        scrollBy(0, 1);
        harness.key(platform::key::up);
        EXPECT_EQ(table().getDataIndex(), 0);
    }
    EXPECT_EQ(left, 1);
}

using Freehand = Crosstab;

TEST_F(Freehand, MergedCellScrolledHalfOutShowsItsText)
{
    sample::Block block = blockOf(8, 0, 10);
    block.cells[5][1] = {.text = u"Q3"_s, .span = {3, 1}};
    block.cells[5][2] = {.span = {2, 1}};
    block.cells[5][3] = {};
    show(block, tableInfo("CalcTable", 0).set({{"hrow", 1}, {"hcol", 0}}));
    EXPECT_EQ(rowText(table(), 5), "A5|Q3");
    scrollBy(2, 0);
    EXPECT_EQ(rowText(table(), 5), "Q3|E5|F5");
    scrollBy(1, 0);
    EXPECT_EQ(rowText(table(), 5), "Q3|E5|F5|G5");
    tapCell({5, 4});
    EXPECT_EQ(offered(table()), "Show Details|Multi-select");
}

TEST_F(Freehand, HeadersThatFillItWarnWhenItIsScrolled)
{
    show(blockOf(8, 0, 10),
         tableInfo("CalcTable", 0).set({{"hrow", 2'000'000'000}, {"hcol", 2'000'000'000}}));
    EXPECT_EQ(rowText(table(), 9), "A9|B9|C9|D9");
    scrollBy(1, 0);
    step(500);
    EXPECT_TRUE(shows(u"OK"_s));
}

TEST_F(Freehand, IsFreedWithItsCells)
{
    show(blockOf(4, 0, 10), tableInfo("CalcTable", 0));
    tapCell({1, 1});
    const Weak<TableCell> cell(&cellAt(table(), {1, 1}));
    const Weak<fl::Crosstable> gone(&table());
    run({script::remove("T")});
    step(2000);
    EXPECT_FALSE(cell || gone);
}
