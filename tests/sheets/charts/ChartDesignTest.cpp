#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/dnd/FieldTransferables.h"
#include "fl/gui/dialog/InputNameDialog.h"
#include "fl/gui/vs/action/chart/ChartDisplayActions.h"
#include "fl/gui/vs/action/chart/GroupAction.h"
#include "fl/gui/vs/object/chart/ChartDropZones.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/FormatProviders.h"
#include "fl/util/Elements.h"
#include "fl/widget/base/Application2.h"
#include "fl/widget/window/RemoteWindow.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "tests/sheets/charts/ScriptedChart.h"

using namespace Qt::StringLiterals;

namespace mobile {

using namespace script;
using fl::ChartTransferable;
using platform::as;
using platform::Point;

namespace {

class Blank : public fl::Application2
{
    CLASS_NAME(Blank, fl::Application2, "test.Blank")
};

class ChartDesignTest : public ScriptedChart
{
protected:
    void design()
    {
        openDesign({info});
        chart().getChartAssemblyInfo()->setSourceInfo(
            make<fl::SourceInfo>(fl::SourceInfo::ASSET, u"", u"Orders"));
    }

    static Ref<fl::DataRef> refOf(const Element& element)
    {
        return fl::Tool::createObject<fl::DataRef>(fl::Xml::parse(element.toXml().toUtf8()));
    }
    static Ref<ChartTransferable> dimensionOf(const QString& name, const Text& table = u"Orders")
    {
        return make<fl::ChartDimensionTransferable>(table, ChartTransferable::TREE, refOf(dimension(name)));
    }

    void drop(const Ref<ChartTransferable>& field, Point at)
    {
        harness.press(900, 600);
        platform::DragManager::start(pane(), fl::recordOf({{fl::Transferable::FORMAT, field}}), QImage());
        const Point place = onStage(at);
        harness.moveTo(place.x, place.y - 1);
        harness.moveTo(place.x, place.y);
        harness.release();
        settle();
    }

    void openMenu(double x, double y)
    {
        harness.stage().pointer().contextMenu(onStage({x, y}));
        settle();
    }

    fl::VSChartInfo& binding() const { return *chart().getChartInfo(); }
    fl::VSDimensionRef& region() const { return *as<fl::VSDimensionRef>(binding().getXField(0)); }

    void giveName(const Text& name)
    {
        harness.find<fl::InputNameDialog>()->setText(name);
        tap(u"OK"_s);
        // The next dialog stands in the same place.
        step(600);
    }
};

}  // namespace

TEST_F(ChartDesignTest, ADroppedFieldGoesWhereItWasDropped)
{
    design();
    drop(dimensionOf(u"Region"_s), {150, 290});
    EXPECT_TRUE(sent(u"ChangeChartDataEvent"_s).empty());

    drop(dimensionOf(u"Product"_s), {150, 290});
    EXPECT_EQ(sent(u"ChangeChartDataEvent"_s).size(), 1u);
    EXPECT_EQ(binding().getXFieldCount(), 1);
    EXPECT_EQ(region().getName(), u"Product");

    drop(
        make<fl::ChartAggregateTransferable>(u"Orders", ChartTransferable::TREE, refOf(measure(u"Profit"_s))),
        {80, 100});
    EXPECT_EQ(binding().getYField(0)->getName(), u"Profit");

    drop(dimensionOf(u"Kind"_s), {200, 100});
    drop(dimensionOf(u"Store"_s), {200, 100});
    EXPECT_EQ(sent(u"ChangeChartAestheticEvent"_s).size(), 2u);
    EXPECT_TRUE(binding().getColorField() && binding().getShapeField() && !binding().getSizeField());
}

TEST_F(ChartDesignTest, AreasFromBeforeADropLeaveTheFieldInTheChart)
{
    design();
    for (const bool isAnswered : {false, true}) {
        hold(u"GetChartAreaEvent"_s);
        filter();
        if (!isAnswered)
            hold(u"ChangeChartAestheticEvent"_s);
        drop(dimensionOf(u"Kind"_s), {200, 100});
        release();
        EXPECT_TRUE(binding().getColorField()) << "isAnswered: " << isAnswered;
    }
}

TEST_F(ChartDesignTest, AFieldOfAnotherTableAsksFirst)
{
    design();
    drop(dimensionOf(u"Meter"_s, u"Readings"), {150, 290});
    tap(u"No"_s);
    step(500);
    EXPECT_EQ(region().getName(), u"Region");
    drop(dimensionOf(u"Meter"_s, u"Readings"), {150, 290});
    tap(u"Yes"_s);
    step(500);
    EXPECT_EQ(region().getName(), u"Meter");
    EXPECT_EQ(binding().getYFieldCount(), 0);
    EXPECT_EQ(chart().getSourceInfo()->getSource(), u"Readings");
}

TEST_F(ChartDesignTest, AnEmptyChartThatIsEditedHasTwoZones)
{
    block = QByteArray();
    openDesign({info});
    chart().setEditing(true);
    settle();
    harness.save(u"empty-chart"_s);
    // A field that is dropped beside them goes to the nearest one.
    drop(dimensionOf(u"Kind"_s), {150, 100});
    EXPECT_EQ(binding().getYField(binding().getYFieldCount() - 1)->getName(), u"Kind");
    drop(dimensionOf(u"Product"_s), {200, 250});
    EXPECT_EQ(region().getName(), u"Product");
    EXPECT_TRUE(chart().isSourceChanged());
}

TEST_F(ChartDesignTest, MenusHideAndShowParts)
{
    tree.legend = {300, 0, 100, 120};
    tree.legendItems = 2;
    design();
    const auto axis = as<fl::ChartRef>(binding().getXField(0))->getAxisDescriptor();
    const auto legend = chart().getChartDescriptor()->getLegendsDescriptor()->getColorLegendDescriptor();
    openMenu(120, 290);
    harness.save(u"axis-menu"_s);
    EXPECT_TRUE(shows(u"Axis Properties..."_s) && shows(u"Group..."_s) && !shows(u"Show All Axes"_s));
    tap(u"Hide Axis"_s);
    EXPECT_FALSE(axis->isLabelVisible());
    EXPECT_TRUE(binding().getAxisDescriptor()->isLabelVisible());
    openMenu(350, 50);
    tap(u"Hide Legend"_s);
    EXPECT_FALSE(legend->isVisible());

    for (const QString& entry : {u"Show All Axes"_s, u"Show Legend"_s}) {
        openMenu(350, 200);
        tap(entry);
    }
    EXPECT_TRUE(axis->isLabelVisible() && legend->isVisible());
    EXPECT_EQ(sent(u"EditPropertyOverEvent"_s).size(), 4u);
}

TEST_F(ChartDesignTest, DialogsHearWhichPartTheyAreFor)
{
    tree.legend = {300, 0, 100, 120};
    tree.legendItems = 2;
    tree.title = {300, 200, 100, 20};
    tree.bars = {{{10, 100, 30, 180}}};
    design();
    const std::tuple<Point, QString, Text, QString> cases[] = {
        {{120, 290},
         u"Axis Properties..."_s,
         u"AxisProperty",
         u"axisType=x colname=Region isLabel=true linear=false"_s},
        {{80, 100},
         u"Axis Properties..."_s,
         u"AxisProperty",
         u"axisType=y colname=null linear=true facetGrid=false"_s},
        {{350, 10},
         u"Legend Properties..."_s,
         u"LegendFormat",
         u"aestheticType=Color isContent=false title=Kind"_s},
        {{350, 210}, u"Title Properties..."_s, u"TitleFormat", u"axisType=x colname="_s},
        {{120, 200}, u"Highlight-Sales..."_s, u"ChartHighlight", u"colname=Sales"_s}};
    for (const auto& [point, entry, dialog, properties] : cases) {
        fl::DialogModules::add(u"/quorvane/fl/gui/vs/dialog/graph/" + dialog + u"Dialog", Blank::kClass);
        openMenu(point.x, point.y);
        tap(entry);
        const Ref<fl::RemoteWindow> window = harness.find<fl::RemoteWindow>();
        ASSERT_TRUE(window) << entry.toStdString();
        for (const QString& pair : properties.split(u' '))
            EXPECT_EQ(fl::textOf(window->getProperty(Text(pair.section(u'=', 0, 0)))),
                      Text(pair.section(u'=', 1)))
                << pair.toStdString();
        window->popDown();
        step(500);
    }
}

TEST_F(ChartDesignTest, ThePictureIsSavedUnderTheNamesOfSheetAndChart)
{
    show();
    make<fl::ExportChartAction>(&chart())->run();
    ASSERT_EQ(browser.opened.size(), 1u);
    EXPECT_TRUE(browser.opened[0].string().endsWith(
        u"operation=getAssemblyImage&aid=Chart&vid=vs1&fname=Q1_Chart&requiredSize=400X300"_s));
}

TEST_F(ChartDesignTest, ValuesAreGroupedRenamedAndFreedAgain)
{
    design();
    const auto order = [this] { return fl::textOf(region().getManualOrderList()); };
    const auto run = [this](fl::GroupAction::Selection selection, bool isGrouping) {
        selection.dimension = &region();
        selection.others = std::vector<Text>{u"North"};
        make<fl::GroupAction>(&chart(), selection, isGrouping)->run();
        settle();
    };
    region().setManualOrderList(fl::listOf<fl::Value>({u"West", u"East", u"North"}));
    run({.values = {u"East", u"West"}}, true);
    giveName(u"north");
    EXPECT_TRUE(shows(u"Duplicate Name"_s));
    tap(u"OK"_s);
    step(500);
    giveName(u"Coasts");
    EXPECT_EQ(order(), u"North,Coasts");

    // The value of a cube is a path that ends in the name of its group.
    run({.values = {u"World.Coasts"}, .groupName = u"Coasts"}, true);
    giveName(u"Shores");
    EXPECT_EQ(order(), u"North,Shores");
    EXPECT_EQ(fl::textOf(region().getGroup(u"Shores")), u"East,West");

    run({.values = {u"Shores"}}, false);
    EXPECT_EQ(order(), u"North,East,West");
    EXPECT_FALSE(region().getGroupType());
    EXPECT_EQ(sent(u"EditPropertyOverEvent"_s).size(), 3u);
}

TEST_F(ChartDesignTest, TheColourOfTheObjectBecomesThatOfItsTexts)
{
    design();
    tapAt(350, 200);
    const Ref<fl::FormatProvider> provider = pane().formats().all().at(0);
    const Ref<fl::VSCompositeFormat> format = fl::cloneOf(provider->format);
    format->getUserDefinedFormat()->setForegroundValue(u"255");
    format->getUserDefinedFormat()->setForeground(255);
    provider->propertyChange({.provider = provider, .format = format});
    settle();
    EXPECT_EQ(binding().getAxisDescriptor()->getLabelTextFormat()->getColor(), 255);
    EXPECT_EQ(last(u"EditPropertyOverEvent"_s).text(u"undoable"_s), u"true"_s);

    tapAt(120, 290);
    const Ref<fl::FormatProvider> label = pane().formats().all().back();
    EXPECT_EQ(label->name, u"axisLabel[Region]");
    label->propertyChange({.provider = label, .format = label->format});
    settle();
    EXPECT_EQ(last(u"EditPropertyOverEvent"_s).text(u"viewOnly"_s), u"true"_s);
}

}  // namespace mobile
