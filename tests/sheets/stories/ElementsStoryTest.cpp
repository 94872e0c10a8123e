#include "fl/data/graph/GraphTypes.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/output/RangeOutputVSAssemblyInfo.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/designer/layout/LayoutCanvas.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/data/ServerManager.h"
#include "mobile/util/MobileTool.h"
#include "tests/mobile/Client.h"
#include "tests/sheets/stories/Elements.h"

using namespace Qt::StringLiterals;

namespace host {
namespace {

using namespace fl;
using platform::Point;
using testing::IsEmpty;

// The place of each object, such as "Chart1 0X36 420X288".
QStringList placesOn(const EVPane& pane)
{
    QStringList places;
    for (const Ref<VSObject>& view : pane.getObjects()) {
        const platform::Rect box = view->getPixelBounds();
        places << u"%1 %2X%3 %4X%5"_s.arg(view->getName().string())
                      .arg(box.x)
                      .arg(box.y)
                      .arg(box.width)
                      .arg(box.height);
    }
    return places;
}

// From nothing to a dashboard that somebody uses on a phone, by mouse and by finger alone.
struct Story : Elements
{
    WSDataTable& box(const Text& name) { return *author.worksheet().getTable(name); }
    Point headerOf(const Text& table, std::size_t column)
    {
        return box(table).getHeaders()[column]->localToStage({20, 10});
    }

    void joinTables()
    {
        author.click(u"New Worksheet"_s);
        author.unfold({u"Data Source"_s, u"Samples"_s});
        author.drag(author.onRow(u"orders"_s), author.inCell(0, 1));
        author.drag(author.onRow(u"budgets"_s), author.inCell(8, 1));
        author.press(*box(u"orders").getHeaders()[6], u"visibleIcon");
        author.drag(headerOf(u"orders", 1), headerOf(u"budgets", 0));
        author.doubleClick(headerOf(u"Join", 2));
        author.write(u"Pieces"_s);
        author.key(platform::key::enter);
        author.click(u"Save"_s);
        author.write(u"Purchases"_s);
        author.harness.save(u"story-1-worksheet"_s);
        author.click(u"OK"_s);
        ASSERT_THAT(author.tabTitles(), testing::ElementsAre(u"Purchases"));
    }

    void makeObjects()
    {
        begin(u"Purchases"_s);
        const std::tuple<QString, int, int> tools[] = {
            {u"Text"_s, 0, 0},          {u"Chart"_s, 0, 2},
            {u"Crosstab"_s, 7, 2},      {u"Selection List"_s, 13, 2},
            {u"Range Slider"_s, 0, 11}, {u"Gauge"_s, 7, 10}};
        for (const auto& [label, col, row] : tools)
            author.drag(author.onRow(label), author.inCell(col, row));
        author.unfold({u"Join"_s});
        EXPECT_FALSE(author.hasRow(u"Code"_s));
        const std::tuple<QString, QString, int, int> drops[] = {
            {u"Supplier"_s, u"Crosstab1"_s, 6, 100},  {u"Pieces"_s, u"Crosstab1"_s, -30, 100},
            {u"Urgent"_s, u"Crosstab1"_s, -30, 50},   {u"Supplier"_s, u"SelectionList1"_s, 30, 80},
            {u"Price"_s, u"RangeSlider1"_s, 100, 30}, {u"Pieces"_s, u"Gauge1"_s, 60, 60}};
        for (const auto& [column, object, x, y] : drops)
            author.drag(author.onRow(column), within(object, x, y));
        author.click(within(u"Chart1"_s, 210, 144));
        author.drag(author.onRow(u"Supplier"_s), within(u"Chart1"_s, 210, -54));
        author.drag(author.onRow(u"Pieces"_s), within(u"Chart1"_s, 10, 100));
        author.click(u"ExitEditing"_s);
        author.harness.save(u"story-2-bound"_s);
        ASSERT_THAT(server.errors, IsEmpty());
    }

    void formatAndArrange()
    {
        author.doubleClick(author.middleOf(u"Text1"_s));
        author.write(u"Purchases"_s);
        author.click(author.inCell(11, 16));
        author.click(u"Text1"_s);
        author.click(u"Bold"_s);
        author.click(author.inCell(11, 16));
        author.click(within(u"Crosstab1"_s, -30, 100));
        author.click(u"Currency Style"_s);
        author.click(within(u"Chart1"_s, 110, -16));
        author.click(u"Italic"_s);
        author.click(u"Gauge1"_s);
        author.drag(within(u"Gauge1"_s, 24, 0), within(u"Gauge1"_s, 24, 0) + Point{140, 0});
        author.drag(within(u"Crosstab1"_s, -1, -1), within(u"Crosstab1"_s, -1, -1) + Point{0, -36});
        author.click(author.inCell(11, 16));
        author.harness.save(u"story-3-arranged"_s);
    }

    void layOutAndSave()
    {
        author.choose(u"Master"_s, u"Phone"_s);
        const std::pair<QString, double> rows[] = {{u"Text1"_s, 10},
                                                   {u"Gauge1"_s, 50},
                                                   {u"Crosstab1"_s, 200},
                                                   {u"SelectionList1"_s, 462},
                                                   {u"Chart1"_s, 690}};
        for (const auto& [name, top] : rows)
            author.drag(author.onRow(name), author.harness.find<LayoutCanvas>()->localToStage({10, top}));
        author.harness.save(u"story-4-phone"_s);
        author.click(u"Save"_s);
        author.write(u"At Work"_s);
        author.choose(u"Folder"_s, u"Quenby Freight"_s);
        author.click(u"OK"_s);
        author.harness.save(u"story-5-saved"_s);
        ASSERT_TRUE(author.tabTitles().contains(u"At Work"_s));
    }

    void openAgain()
    {
        const QStringList shown = placesOn(author.pane());
        author.closeTab();
        author.unfold({u"Global Viewsheet"_s, u"Quenby Freight"_s});
        author.doubleClick(author.onRow(u"At Work"_s));
        author.rest();
        author.harness.save(u"story-6-again"_s);
        ASSERT_THAT(author.tabTitles(), testing::ElementsAre(u"Purchases", u"At Work"));
        EXPECT_EQ(placesOn(author.pane()), shown);
    }

    double piecesOf(const QString& supplier)
    {
        return server
            .query(u"SELECT SUM(Quantity) FROM orders JOIN budgets USING (Supplier) WHERE Supplier LIKE ?"_s,
                   {supplier})
            .front()
            .front()
            .toDouble();
    }
};

void expectNumbers(mobile::Client& client, double pieces, std::size_t bars)
{
    const EVPane& pane = *EVPane::current(*mobile::MobileTool::exploreViewContext());
    const auto valueOf = [&] { return pane.getObject(u"Gauge1")->infoAs<GaugeVSAssemblyInfo>()->getValue(); };
    ASSERT_TRUE(client.waitFor([&] { return valueOf() == pieces; })) << valueOf();
    EXPECT_TRUE(client.shows(u'€' + QLocale(QLocale::English).toString(pieces, 'f', 2)));
    const auto* chart = platform::as<VSChartObj>(pane.getObject(u"Chart1"));
    ASSERT_TRUE(client.waitFor([&] {
        const auto* plot = chart->getChartArea() ? chart->getChartArea()->getPlotArea() : nullptr;
        return plot && plot->getAllAreas().size() == bars;
    }));
}

TEST_F(Story, FromTwoTablesToATapThatChangesAllNumbers)
{
    ASSERT_NO_FATAL_FAILURE(joinTables());
    ASSERT_NO_FATAL_FAILURE(makeObjects());
    ASSERT_NO_FATAL_FAILURE(formatAndArrange());
    ASSERT_NO_FATAL_FAILURE(layOutAndSave());
    ASSERT_NO_FATAL_FAILURE(openAgain());

    for (const bool isPhone : {true, false}) {
        mobile::Client client(isPhone ? 1080 : 2048, isPhone ? 1920 : 1536, isPhone ? 480 : 320);
        mobile::ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
        client.start();
        client.tap(u"Quenby Freight"_s);
        client.harness.step(500);
        client.tap(u"At Work"_s);
        ASSERT_TRUE(client.shows(u"Packwell"_s));
        ASSERT_NO_FATAL_FAILURE(expectNumbers(client, piecesOf(u"%"_s), 3));
        client.harness.save(isPhone ? u"story-7-phone"_s : u"story-7-tablet"_s);
        client.tap(u"Packwell"_s);
        ASSERT_NO_FATAL_FAILURE(expectNumbers(client, piecesOf(u"Packwell"_s), 1));
        EXPECT_TRUE(client.waitFor([] { return mobile::requestsUnderWay() == 0; }));
        client.harness.settle();
        client.harness.save(isPhone ? u"story-8-phone"_s : u"story-8-tablet"_s);
        EXPECT_THAT(client.harness.traces(), IsEmpty());
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, EachOfTheToolboxLiesWhereItWasDropped)
{
    begin();
    const std::tuple<QString, QString, int, int> tools[] = {
        {u"Chart"_s, u"Chart1"_s, 0, 0},
        {u"Crosstab"_s, u"Crosstab1"_s, 6, 0},
        {u"Freehand Table"_s, u"FreehandTable1"_s, 12, 0},
        {u"Selection List"_s, u"SelectionList1"_s, 0, 9},
        {u"Selection Tree"_s, u"SelectionTree1"_s, 3, 9},
        {u"Range Slider"_s, u"RangeSlider1"_s, 6, 9},
        {u"Calendar"_s, u"Calendar1"_s, 6, 12},
        {u"Selection Container"_s, u"SelectionContainer1"_s, 13, 9},
        {u"Text"_s, u"Text1"_s, 11, 9},
        {u"Image"_s, u"Image1"_s, 0, 16},
        {u"Gauge"_s, u"Gauge1"_s, 3, 17},
        {u"Slider"_s, u"Slider1"_s, 6, 7},
        {u"Spinner"_s, u"Spinner1"_s, 11, 10},
        {u"Check Box"_s, u"CheckBox1"_s, 11, 11},
        {u"Radio Button"_s, u"RadioButton1"_s, 11, 15},
        {u"Combo Box"_s, u"ComboBox1"_s, 13, 17},
        {u"Text Input"_s, u"TextInput1"_s, 15, 17},
        {u"Submit"_s, u"Submit1"_s, 13, 18},
        {u"Upload"_s, u"Upload1"_s, 15, 18},
        {u"Line"_s, u"Line1"_s, 12, 7},
        {u"Rectangle"_s, u"Rectangle1"_s, 0, 6},
        {u"Oval"_s, u"Oval1"_s, 3, 6},
    };
    for (const auto& [label, name, col, row] : tools)
        author.drag(author.onRow(label), author.inCell(col, row));
    author.harness.save(u"elements-1-made"_s);
    for (const auto& [label, name, col, row] : tools) {
        const Ref<VSObject> view = author.pane().getObject(Text(name));
        EXPECT_TRUE(view && view->getGridPosition() == Position(col, row)) << qPrintable(name);
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, EachTakesColumnsAndComputesAtOnce)
{
    begin();
    const std::tuple<QString, int, int> tools[] = {
        {u"Chart"_s, 0, 0},           {u"Crosstab"_s, 6, 0},
        {u"Selection List"_s, 12, 0}, {u"Selection Tree"_s, 0, 9},
        {u"Range Slider"_s, 3, 9},    {u"Calendar"_s, 3, 12},
        {u"Gauge"_s, 12, 7},          {u"Selection Container"_s, 8, 9},
        {u"Combo Box"_s, 0, 17},      {u"Check Box"_s, 13, 12},
        {u"Text"_s, 13, 17}};
    for (const auto& [label, col, row] : tools)
        author.drag(author.onRow(label), author.inCell(col, row));
    author.unfold({u"orders"_s});
    const std::tuple<QString, QString, int, int> drops[] = {
        {u"Supplier"_s, u"Crosstab1"_s, 6, 100},
        {u"Quantity"_s, u"Crosstab1"_s, -30, 100},
        {u"Urgent"_s, u"Crosstab1"_s, -30, 50},
        {u"Supplier"_s, u"SelectionList1"_s, 30, 80},
        {u"Supplier"_s, u"SelectionTree1"_s, 30, 80},
        {u"Article"_s, u"SelectionTree1"_s, 30, 120},
        {u"Quantity"_s, u"RangeSlider1"_s, 100, 30},
        {u"Due"_s, u"Calendar1"_s, 100, 100},
        {u"Quantity"_s, u"Gauge1"_s, 60, 60},
        {u"Supplier"_s, u"SelectionContainer1"_s, 100, 100},
        {u"Price"_s, u"SelectionContainer1"_s, 100, 20},
        {u"Article"_s, u"ComboBox1"_s, 20, 20},
        {u"Supplier"_s, u"CheckBox1"_s, 20, 60},
        {u"Price"_s, u"Text1"_s, 20, 20}};
    for (const auto& [column, object, x, y] : drops)
        author.drag(author.onRow(column), within(object, x, y));
    author.click(within(u"Chart1"_s, 210, 144));
    author.harness.save(u"elements-2-chart"_s);
    author.drag(author.onRow(u"Supplier"_s), within(u"Chart1"_s, 210, -54));
    author.drag(author.onRow(u"Quantity"_s), within(u"Chart1"_s, 10, 100));
    author.drag(author.onRow(u"Urgent"_s), within(u"Chart1"_s, 210, 100));
    author.harness.save(u"elements-2-bound"_s);

    const auto sumOf = [&](const QString& column, const QString& condition = u"1"_s) {
        return QLocale(QLocale::English)
            .toString(server.query(u"SELECT SUM(%1) FROM orders WHERE %2"_s.arg(column, condition))
                          .front()
                          .front()
                          .toDouble(),
                      'f', column == u"Price" ? 1 : 0);
    };
    for (const QString& text :
         {sumOf(u"Quantity"_s), sumOf(u"Quantity"_s, u"Urgent = 'true'"_s), sumOf(u"Price"_s)})
        EXPECT_TRUE(author.shows(text)) << qPrintable(text);
    const auto* chart = platform::as<VSChartObj>(author.pane().getObject(u"Chart1"));
    ASSERT_TRUE(chart->getChartArea() && chart->getChartArea()->getPlotArea());
    EXPECT_EQ(chart->getChartArea()->getPlotArea()->getAllAreas().size(), 4u);

    // A hand that slips a little drags no column away, but selects the cell, and nothing else.
    for (const QString& object : {u"Crosstab1"_s, u"SelectionList1"_s, u"SelectionTree1"_s}) {
        author.click(within(u"Text1"_s, 20, 20));
        const Point cell = within(object, 60, 80);
        author.drag(cell, cell + Point{2, 0});
        EXPECT_THAT(author.pane().getSelectedViews(), testing::ElementsAre(&author.view(object)));
        EXPECT_TRUE(author.pane().formats().all().at(0)->id.string().contains(u"Cell")) << qPrintable(object);
    }

    author.click(u"Save"_s);
    author.write(u"Everything"_s);
    author.choose(u"Folder"_s, u"Quenby Freight"_s);
    author.click(u"OK"_s);
    for (const bool isPhone : {true, false}) {
        mobile::Client client(isPhone ? 1080 : 2048, isPhone ? 1920 : 1536, isPhone ? 480 : 320);
        mobile::ServerManager::getManager()->addServer(u"Sample", Text(server.address()));
        client.start();
        client.tap(u"Quenby Freight"_s);
        client.harness.step(500);
        client.tap(u"Everything"_s);
        EXPECT_TRUE(client.shows(sumOf(u"Quantity"_s)));
        EXPECT_TRUE(client.waitFor([] { return mobile::requestsUnderWay() == 0; }));
        client.harness.settle();
        client.harness.save(isPhone ? u"elements-2-phone"_s : u"elements-2-tablet"_s);
        EXPECT_THAT(client.harness.traces(), IsEmpty());
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, AreArrangedInTabsAndContainersConvertedCopiedAndRemoved)
{
    begin();
    author.drag(author.onRow(u"Selection List"_s), author.inCell(0, 1));
    author.drag(author.onRow(u"Table"_s), author.inCell(4, 1));
    author.drag(author.onRow(u"Selection Container"_s), author.inCell(9, 1));
    author.unfold({u"orders"_s});
    author.drag(author.onRow(u"Price"_s), within(u"SelectionList1"_s, 30, 80));
    // The dialog proposes the place that fits.
    author.drag(author.onRow(u"Crosstab"_s), author.inCell(4, 4));
    author.harness.save(u"elements-3-asking"_s);
    author.click(u"OK"_s);
    EXPECT_EQ(author.view(u"Crosstab1"_s).getContainer(), author.pane().getObject(u"Tab1").get());
    author.click(u"SelectionList1"_s);
    author.drag(within(u"SelectionList1"_s, 40, 0), within(u"SelectionContainer1"_s, 60, 60));
    author.click(u"OK"_s);
    author.harness.save(u"elements-3-grouped"_s);
    EXPECT_EQ(author.view(u"SelectionList1"_s).getContainer(),
              author.pane().getObject(u"SelectionContainer1").get());

    author.chooseAt(within(u"SelectionList1"_s, 20, 10), u"Convert to Range Slider"_s);
    author.harness.save(u"elements-3-converted"_s);
    EXPECT_EQ(author.view(u"SelectionList1"_s).getAssemblyInfo()->getViewName(), u"VSTimeSlider");

    author.click(u"Tab1"_s);
    author.key('C', {.ctrl = true});
    author.key('V', {.ctrl = true});
    author.harness.save(u"elements-3-copied"_s);
    EXPECT_TRUE(author.pane().getObject(u"Tab2"));
    author.click(u"Undo"_s);
    EXPECT_FALSE(author.pane().getObject(u"Tab2"));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, WhatIsCutMovesAndLeavingATabIsOneStep)
{
    begin();
    author.drag(author.onRow(u"Text"_s), author.inCell(0, 1));
    author.drag(author.onRow(u"Table"_s), author.inCell(4, 1));
    author.drag(author.onRow(u"Crosstab"_s), author.inCell(4, 4));
    author.click(u"OK"_s);
    const auto tabOf = [&](const QString& name) { return author.view(name).getContainer(); };
    ASSERT_TRUE(tabOf(u"Crosstab1"_s));
    const std::size_t count = author.pane().getObjects().size();

    author.click(within(u"Crosstab1"_s, 30, 80));
    author.drag(within(u"Crosstab1"_s, 24, 0), author.inCell(10, 8));
    author.harness.save(u"elements-cut-1-left"_s);
    EXPECT_FALSE(tabOf(u"Crosstab1"_s));
    author.click(u"Undo"_s);
    author.harness.save(u"elements-cut-2-back"_s);
    EXPECT_TRUE(tabOf(u"Crosstab1"_s) && tabOf(u"Table1"_s));

    author.click(u"Text1"_s);
    author.key('X', {.ctrl = true});
    author.click(author.inCell(1, 12));
    author.key('V', {.ctrl = true});
    author.harness.save(u"elements-cut-3-moved"_s);
    EXPECT_EQ(author.pane().getObjects().size(), count);
    EXPECT_EQ(author.view(u"Text1"_s).getGridPosition(), fl::Position(1, 12));
    author.click(u"Undo"_s);
    EXPECT_EQ(author.view(u"Text1"_s).getGridPosition(), fl::Position(0, 1));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, AMeasureIsRefusedWhereAChartHasItsColours)
{
    begin();
    dropBoundChart(u"Price"_s);
    author.harness.save(u"elements-3-refused"_s);
    EXPECT_THAT(server.errors,
                testing::ElementsAre(u"error: Here a number belongs on the y axis of a chart, and its colours stand for a dimension."));
    author.answerAlert(u"OK"_s);
    const auto& chart = dynamic_cast<VSChartObj&>(author.view(u"Chart1"_s));
    EXPECT_EQ(chart.getChartArea()->getPlotArea()->getAllAreas().size(), 3u);
}

// The formats reach down to the labels of an axis.
TEST_F(Elements, AChartIsFormatted)
{
    begin();
    dropBoundChart();
    author.click(within(u"Chart1"_s, 110, -16));
    author.harness.save(u"elements-4-axis"_s);
    author.click(u"Bold"_s);
    author.click(u"Font Color"_s);
    author.write(u"B23B3B"_s);
    author.key(platform::key::enter);
    author.harness.save(u"elements-4-formatted"_s);
    // The info holds what the server has kept.
    const platform::Xml holder("holder");
    const QByteArray info =
        author.view(u"Chart1"_s).getAssemblyInfo()->writeXML(holder).child("VSChartInfo").write();
    EXPECT_THAT(info.toStdString(), testing::HasSubstr(std::to_string(0xB23B3B)));

    for (const QString& type : {u"Lines"_s, u"Bars"_s}) {
        author.chooseAt(within(u"Chart1"_s, 210, 4), u"Properties..."_s);
        author.click(u"Type"_s);
        author.choose(u"Drawn as"_s, type);
        author.harness.save(u"elements-4-type-"_s + type);
        author.click(u"OK"_s);
        author.harness.save(u"elements-4-"_s + type);
        const auto* chart = author.view(u"Chart1"_s).infoAs<fl::ChartVSAssemblyInfo>();
        EXPECT_EQ(fl::GraphTypes::isLine(chart->getVSChartInfo()->getChartType()), type == u"Lines");
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, AChartsAxesTakeTheRoomThatTheyAreGiven)
{
    begin();
    dropBoundChart();
    const auto plot = [&] {
        return dynamic_cast<VSChartObj&>(author.view(u"Chart1"_s)).getChartArea()->getPlotArea()->getBounds();
    };
    const platform::Rect before = plot();
    author.drag(within(u"Chart1"_s, 52, 140), within(u"Chart1"_s, 92, 140));
    author.drag(within(u"Chart1"_s, 140, -30), within(u"Chart1"_s, 140, -70));
    author.harness.save(u"elements-5-axes"_s);
    EXPECT_NEAR(plot().width, before.width - 40, 2);
    EXPECT_NEAR(plot().height, before.height - 40, 2);
    author.click(u"Undo"_s);
    author.click(u"Undo"_s);
    EXPECT_EQ(plot(), before);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, AChartsLegendStandsWhereItIsDragged)
{
    begin();
    dropBoundChart(u"Urgent"_s);
    const auto area = [&] { return dynamic_cast<VSChartObj&>(author.view(u"Chart1"_s)).getChartArea(); };
    const auto legend = [&] { return area()->getLegendsArea()->getBounds(); };
    const auto plot = [&] { return area()->getPlotArea()->getBounds(); };
    const auto drag = [&](Point from, Point by, const QString& picture) {
        const Point at = within(u"Chart1"_s, from.x, from.y);
        author.drag(at, at + by);
        author.harness.save(u"elements-5-legend-"_s + picture);
    };
    const platform::Rect before = legend(), wide = plot();

    drag({before.x + 20, before.y + 14}, {0, 230}, u"below"_s);
    EXPECT_GT(legend().y, plot().bottom());
    drag({legend().x + 20, legend().y + 16}, {150, -150}, u"free"_s);
    EXPECT_TRUE(plot().contains({legend().x, legend().y}));
    EXPECT_GT(plot().height, wide.height);
    const platform::Rect small = legend();
    drag({small.right(), small.bottom()}, {30, 40}, u"resized"_s);
    EXPECT_NEAR(legend().width, small.width + 30, 2);
    EXPECT_NEAR(legend().height, small.height + 40, 2);
    drag({legend().x + 20, legend().y + 14}, {300, 0}, u"right"_s);
    EXPECT_GE(legend().x, plot().right());
    const platform::Rect narrow = legend();
    drag({area()->getContentArea()->getBounds().right() + 2, 120}, {-30, 0}, u"wider"_s);
    EXPECT_NEAR(legend().width, narrow.width + 30, 4);

    for (int step = 0; step < 5; ++step)
        author.click(u"Undo"_s);
    EXPECT_EQ(legend(), before);
    EXPECT_EQ(plot(), wide);
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, ValuesAreGroupedUnderAName)
{
    begin();
    dropBoundChart();
    author.drag(author.onRow(u"Crosstab"_s), author.inCell(7, 0));
    author.unfold({u"orders"_s});
    author.drag(author.onRow(u"Supplier"_s), within(u"Crosstab1"_s, 6, 100));
    author.drag(author.onRow(u"Quantity"_s), within(u"Crosstab1"_s, -30, 100));
    const QString sum =
        server.query(u"SELECT SUM(Quantity) FROM orders WHERE Supplier != 'Packwell'"_s)[0][0].toString();
    EXPECT_FALSE(author.shows(sum));

    author.click(u"Holt Timber"_s);
    author.click(u"Inkline"_s, {.ctrl = true});
    author.chooseAt(author.middleOf(u"Inkline"_s), u"Group..."_s);
    // The new group can't have the name of a value that stays beside it.
    author.write(u"Packwell"_s);
    author.click(u"OK"_s);
    EXPECT_EQ(server.errors.size(), 1);
    author.answerAlert(u"OK"_s);
    author.click(author.middleOf(u"OK"_s) - Point{0, 40});
    author.write(u"Wood & Ink @2"_s);
    author.harness.save(u"elements-10-name"_s);
    author.click(u"OK"_s);
    author.harness.save(u"elements-10-grouped"_s);
    EXPECT_TRUE(author.shows(sum) && author.shows(u"Wood & Ink @2"_s));
    EXPECT_FALSE(author.shows(u"Inkline"_s));

    const auto bars = [&] {
        return dynamic_cast<VSChartObj&>(author.view(u"Chart1"_s))
            .getChartArea()
            ->getPlotArea()
            ->getAllAreas()
            .size();
    };
    author.click(author.inCell(7, 16));
    author.click(within(u"Chart1"_s, 110, -16));
    author.click(within(u"Chart1"_s, 230, -16), {.ctrl = true});
    author.chooseAt(within(u"Chart1"_s, 230, -16), u"Group..."_s);
    author.write(u"Others"_s);
    author.click(u"OK"_s);
    author.harness.save(u"elements-10-chart"_s);
    EXPECT_EQ(bars(), 2u);
    // The labels have the size that they had.
    const platform::Xml holder("holder");
    const platform::Xml chart = author.view(u"Chart1"_s).getAssemblyInfo()->writeXML(holder);
    const platform::Xml axis =
        chart.child("VSChartInfo").child("xrefs").firstElement().child("axisDescriptor");
    EXPECT_THAT(axis.child("formats").write().toStdString(),
                testing::AllOf(testing::HasSubstr("SansSerif-PLAIN-12"),
                               testing::Not(testing::HasSubstr("SansSerif-PLAIN-10"))));
    author.chooseAt(within(u"Chart1"_s, 110, -16), u"Ungroup"_s);
    EXPECT_EQ(bars(), 3u);
    EXPECT_EQ(server.errors.size(), 1) << qPrintable(server.errors.join(u'\n'));
}

TEST_F(Elements, AFilterOpensWhereItsColumnIsShownAndGoesBackIntoItsContainer)
{
    begin();
    author.drag(author.onRow(u"Selection Container"_s), author.inCell(9, 1));
    dropBoundChart();
    // The first round makes the filter, the second one takes it out of its container.
    for (int time = 0; time < 2; ++time) {
        author.chooseAt(within(u"Chart1"_s, 110, -16), u"Filter"_s);
        EXPECT_FALSE(author.view(u"SelectionList1"_s).getContainer());
        EXPECT_TRUE(author.shows(u"Inkline"_s));
        author.harness.save(u"elements-7-filter"_s);
        author.click(author.inCell(8, 18));
        EXPECT_TRUE(author.view(u"SelectionList1"_s).getContainer());
    }

    // A cell of a table has a filter, too, which opens while the other is open.
    author.drag(author.onRow(u"Table"_s), author.inCell(9, 12));
    author.unfold({u"orders"_s});
    author.drag(author.onRow(u"Article"_s), within(u"Table1"_s, 60, 60));
    author.chooseAt(within(u"Chart1"_s, 110, -16), u"Filter"_s);
    author.chooseAt(within(u"Table1"_s, 60, 90), u"Filter"_s);
    author.harness.save(u"elements-7-other-filter"_s);
    EXPECT_TRUE(author.view(u"SelectionList1"_s).getContainer());
    EXPECT_FALSE(author.view(u"SelectionList2"_s).getContainer());
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, AFreehandTableTakesColumnsAndACrosstabBecomesOne)
{
    begin();
    author.drag(author.onRow(u"Freehand Table"_s), author.inCell(0, 1));
    author.drag(author.onRow(u"Crosstab"_s), author.inCell(6, 1));
    author.unfold({u"orders"_s});
    author.drag(author.onRow(u"Article"_s), within(u"FreehandTable1"_s, 60, 80));
    author.drag(author.onRow(u"Price"_s), within(u"FreehandTable1"_s, 60, 80));
    EXPECT_TRUE(author.shows(u"Stretch film"_s) && author.shows(u"14.5"_s));
    author.pressBeside(u"FreehandTable1"_s, u"Edit"_s);
    author.harness.save(u"elements-8-freehand"_s);
    author.click(u"Close"_s);

    author.drag(author.onRow(u"Supplier"_s), within(u"Crosstab1"_s, 6, 100));
    author.drag(author.onRow(u"Quantity"_s), within(u"Crosstab1"_s, -30, 100));
    author.chooseAt(within(u"Crosstab1"_s, 60, 60), u"Convert to Freehand Table"_s);
    author.harness.save(u"elements-8-converted"_s);
    EXPECT_EQ(author.view(u"Crosstab1"_s).getAssemblyInfo()->getViewName(), u"VSCalcTable");
    EXPECT_TRUE(author.shows(u"960"_s));
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, LayersChangeAndWhatIsLockedStays)
{
    begin();
    author.drag(author.onRow(u"Rectangle"_s), author.inCell(1, 1));
    author.drag(author.onRow(u"Oval"_s), author.inCell(2, 2));
    const auto isInFront = [&] {
        return author.view(u"Rectangle1"_s).getAssemblyInfo()->getZIndex() >
               author.view(u"Oval1"_s).getAssemblyInfo()->getZIndex();
    };
    for (const QString& layer : {u"Bring to Front"_s, u"Send to Back"_s}) {
        author.chooseAt(within(u"Rectangle1"_s, 20, 20), layer);
        EXPECT_EQ(isInFront(), layer == u"Bring to Front");
    }
    const Position place = author.view(u"Rectangle1"_s).getGridPosition();
    for (const QString& lock : {u"Lock"_s, u"Unlock"_s}) {
        author.chooseAt(within(u"Rectangle1"_s, 20, 20), lock);
        author.click(author.inCell(10, 10));
        author.drag(within(u"Rectangle1"_s, 20, 20), within(u"Rectangle1"_s, 20, 20) + Point{210, 108});
        author.harness.save(u"elements-9-"_s + lock);
        EXPECT_EQ(author.view(u"Rectangle1"_s).getGridPosition() == place, lock == u"Lock");
    }
    EXPECT_THAT(server.errors, IsEmpty());
}

TEST_F(Elements, ARedoRightBehindAnUndoBringsTheEditBack)
{
    begin();
    author.drag(author.onRow(u"Text"_s), author.inCell(1, 1));
    author.doubleClick(within(u"Text1"_s, 40, 15));
    author.write(u"Orders"_s);
    author.click(author.inCell(12, 16));
    server.holdAnswers();
    author.key('Z', {.ctrl = true});
    author.key('Y', {.ctrl = true});
    server.calmDown();
    author.rest();
    EXPECT_TRUE(author.shows(u"Orders"_s));

    // What waits takes back nothing that is typed elsewhere meanwhile.
    author.click(u"Asset"_s);
    server.holdAnswers();
    for (const int code : {'Z', 'Y', 'Z'})
        author.key(code, {.ctrl = true});
    author.click(u"searchTF"_s);
    author.write(u"Sales"_s);
    server.calmDown();
    author.rest();
    EXPECT_TRUE(author.shows(u"Sales"_s));
    EXPECT_FALSE(author.shows(u"Orders"_s));

    // A save goes behind the undo, too. A new sheet asks for its name.
    author.click(author.inCell(12, 16));
    server.holdAnswers();
    author.key('Z', {.ctrl = true});
    author.key('S', {.ctrl = true});
    author.click(u"searchTF"_s);
    server.calmDown();
    author.rest();
    EXPECT_TRUE(author.shows(u"OK"_s));
}

TEST_F(Elements, TheNodesOfALargeTreeComeWhenTheyAreOpened)
{
    begin(u"Samples/meters"_s);
    author.drag(author.onRow(u"Selection Tree"_s), author.inCell(1, 1));
    author.unfold({u"meters"_s});
    author.drag(author.onRow(u"District"_s), within(u"SelectionTree1"_s, 30, 80));
    author.drag(author.onRow(u"Meter"_s), within(u"SelectionTree1"_s, 30, 120));
    author.harness.save(u"elements-6-closed"_s);
    const QString first = server.query(u"SELECT Meter FROM meters ORDER BY District, Meter LIMIT 1"_s)
                              .front()
                              .front()
                              .toString();
    EXPECT_FALSE(author.shows(first));
    author.click(within(u"SelectionTree1"_s, 10, 54));
    author.harness.save(u"elements-6-open"_s);
    EXPECT_TRUE(author.shows(first));
    EXPECT_THAT(server.errors, IsEmpty());
}

}  // namespace
}  // namespace host
