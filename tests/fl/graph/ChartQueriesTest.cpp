#include "fl/ContextManager.h"
#include "fl/control/Alerts.h"
#include "fl/data/DataClasses.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/graph/PlotDescriptor.h"
#include "fl/data/graph/target/GraphTarget.h"
#include "fl/data/graph/target/TargetStrategies.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSAestheticRef.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/graph/AllDescriptors.h"
#include "fl/graph/ChartDataPath.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/dialog/ChartHelper.h"
#include "fl/util/ChartConfig.h"
#include "fl/util/ScriptCompletion.h"
#include "platform/display/Component.h"
#include "tests/support/Printers.h"

#include <gtest/gtest.h>

// What views and dialogs ask of the binding and the look of a chart.

using namespace fl;
using G = GraphTypes;

namespace {

using Markup = std::string;

Markup in(const std::string& name, const Markup& content)
{
    return "<" + name + ">" + content + "</" + name + ">";
}

Markup ref(const std::string& kind, const std::string& attributes, const Markup& content)
{
    return "<dataRef class='quorvane.uql.viewsheet.graph.VSChart" + kind + "Ref' " + attributes + ">" +
           content + "</dataRef>";
}

Markup dimension(const std::string& column, const std::string& fullName = {}, const Markup& more = {})
{
    return ref("Dimension", "",
               in("groupValue", column) + in("fullName", fullName.empty() ? column : fullName) + more);
}

Markup measure(const std::string& column, const std::string& attributes = {}, const Markup& more = {},
               const std::string& formula = "Sum")
{
    return ref("Aggregate", attributes,
               in("refValue", column) + in("formulaValue", formula) + in("dtype", "double") +
                   in("aggregateDtype", "double") + in("fullName", formula + "(" + column + ")") + more);
}

// The same refs by design and at runtime.
Markup onAxis(const std::string& axis, const Markup& refs)
{
    return in(axis + "refs", refs) + in("r" + axis + "refs", refs);
}

Markup role(const std::string& name, const Markup& field)
{
    return in(name, in("VSAestheticRef", field));
}

Xml parsed(const Markup& markup)
{
    registerChartClasses();
    registerDataClasses();
    return Xml::parse(QByteArray::fromStdString(markup));
}

Ref<VSChartInfo> chart(const Markup& content, const std::string& attributes = {},
                       const std::string& kind = "DefaultVSChart")
{
    return VSChartInfo::createVSChartInfo(parsed("<VSChartInfo class='quorvane.uql.viewsheet.graph." + kind +
                                                 "Info' " + attributes + ">" + content + "</VSChartInfo>"));
}

Ref<DataRef> field(const Markup& markup)
{
    return AbstractDataRef::createDataRef(parsed(markup));
}

double colourOf(const Ref<DataRef>& measure)
{
    return as<StaticColorFrame>(as<ChartAggregateRef>(measure)->getColorFrame())->getColor();
}

struct Editor : ChartBindingEditor
{
    Ref<AbstractChartInfo> getChartInfo() const override { return {}; }
    void setFormula(const Ref<DataRef>& measure, const Text& formula) override
    {
        calls += measure->getName().utf8() + "=" + textOf(formula).utf8() + " ";
    }
    void dataChanged() override {}

    std::string calls;
};

}  // namespace

TEST(ChartFieldsTest, AreFoundByTheNamesThatAreasGive)
{
    const Markup year = in("dlevelValue", "5"), month = in("dlevelValue", "3");
    const auto info =
        chart(in("xrefs", dimension("Date", "-", year) + "<dataRef class='new.Ref'/>" +
                              dimension("Date", "-", month) + dimension("$(v)")) +
              in("rxrefs", dimension("Date", "Year(Date)", year) + dimension("New") +
                               dimension("Date", "Month(Date)", month) + dimension("City")) +
              in("yrefs", measure("A") + measure("A", "", "", "Max")) +
              in("ryrefs", measure("A") + measure("A", "", "", "Min")) + in("grefs", dimension("=g")) +
              in("rgrefs", dimension("G")) + in("rPathRef", dimension("P")));

    const std::pair<Text, Ref<DataRef>> cases[] = {
        {u"Year(Date)", info->getXField(0)},
        {u"Month(Date)", info->getXField(2)},
        {u"City", info->getXField(3)},  // by its place, which the field of an unknown class keeps right
        {u"Sum(A)", info->getYField(0)},
        {u"Min(A)", info->getYField(1)},
        {u"G", info->getGroupField(0)},
        {u"P", info->getRTPathField()},
        {u"New", {}},
        {{}, {}},
    };
    for (const auto& [name, expected] : cases)
        EXPECT_EQ(info->getFieldByName(name), expected) << name.utf8();
    EXPECT_EQ(info->getRTFieldByName(u"City"), info->getRTXFields()->at(3));
    EXPECT_FALSE(info->getRTFieldByName(u"G"));
    EXPECT_EQ(info->getFields(u"A")->size(), 2);
}

TEST(ChartFieldsTest, StandOneFurtherBehindAPeriod)
{
    const Markup date = in("group",
                           "<dataRef class='quorvane.uql.asset.ColumnRef' dataType='date'>"
                           "<dataRef class='quorvane.uql.erm.AttributeRef' attribute='D'/></dataRef>");
    const auto info =
        chart(in("xrefs", dimension("=x")) + in("rxrefs", dimension("D", "Period", date) + dimension("X")),
              "period='true'");
    EXPECT_TRUE(info->isXPeriodRef(u"Period"));
    EXPECT_FALSE(info->isXPeriodRef(u"X") || info->isYPeriodRef(u"Period"));
    EXPECT_EQ(info->getFieldByName(u"X"), info->getXField(0));
    EXPECT_EQ(ChartDataPath::createAxisLabel(u"x", u"Period", u"2020")
                  ->getTextFormat(make<ChartDescriptor>(), info),
              as<ChartRef>(info->getRTXFields()->at(0))->getAxisDescriptor()->getColumnTextFormat(u"Period"));
}

TEST(ChartFieldsTest, OfCandlesAndMapsComeOnTop)
{
    const auto candle =
        chart(in("close", measure("$(c)")) + in("rclose", measure("C")) + in("rlow", measure("L")), "",
              "CandleVSChart");
    EXPECT_EQ(candle->getDefaultMeasure(), u"Sum(C)");
    EXPECT_EQ(candle->getFieldByName(u"Sum(C)"), as<CandleVSChartInfo>(candle)->getCloseField());
    EXPECT_EQ(candle->getAggregateCount(), 1);
    EXPECT_EQ(candle->getShapeFrameMap(true)->get(u"key"), Value(candle->getTextureFrame()));
    candle->removeFields();
    EXPECT_TRUE(candle->getColorFrameMap()->isEmpty());

    const auto place = [](const std::string& layer) {
        return ref("Geo", "", in("fullName", "L" + layer) + in("GeographicOption", in("layerValue", layer)));
    };
    const auto states =
        chart(in("geoRefs", place("1")) + in("rGeoRefs", place("999")), "mapType='US'", "VSMap");
    EXPECT_TRUE(GraphUtil::containsAnchorPoint(states));
    EXPECT_FALSE(
        GraphUtil::containsAnchorPoint(chart(in("rGeoRefs", place("999") + place("1000")), "", "VSMap")));
    auto* map = as<VSMapInfo>(states);
    EXPECT_EQ(map->getFieldByName(u"L999"), map->getGeoField(0));
    map->removeGeoField(0);
    EXPECT_EQ(map->getMapType(), u"");
}

TEST(ChartFieldsTest, AreEqualByWhatTheyShowAndNotByTheirFrames)
{
    const Markup red =
        in("colorVisualFrame",
           "<legendFrame classname='quorvane.graph.aesthetic.StaticColorFrame' color='16711680'/>");
    const std::tuple<Markup, Markup, bool> cases[] = {
        {measure("A"), measure("A", "rchartType='5'", red), true},
        {measure("A"), measure("A", "y2='true'"), false},
        {measure("A"), measure("A", "chartType='5'"), false},
        {measure("A"), measure("A", "", "", "Max"), false},
        {dimension("B"), dimension("B", "other"), true},
        {dimension("B"), dimension("B", "B", "<axisDescriptor reversed='true'/>"), false},
        {dimension("B"), dimension("B", "B", "<Hyperlink Link='l'/>"), false},
    };
    for (const auto& [first, second, areEqual] : cases)
        EXPECT_EQ(field(first)->equals(field(second)), areEqual) << second;
}

TEST(ChartInfoTest, BringsOddTextsBackToTheServer)
{
    for (const Text& text : {Text(u" a\n\tb "), Text(u"<&>\"' \u00e9\U0001F600")}) {
        const Markup title = in("titleDescriptor", in("title", "<![CDATA[" + text.utf8() + "]]>"));
        const auto info = make<ChartVSAssemblyInfo>();
        info->parseXML(parsed(in(
            "assemblyInfo", in("chartDescriptor", in("titlesDescriptor", in("XTitleDescriptor", title))))));
        const auto target = make<GraphTarget>();
        target->setLabelTemplates(listOf({text}));
        info->getChartDescriptor()->addTarget(target);

        const auto sent = make<ChartVSAssemblyInfo>();
        sent->parseXML(Xml::parse(info->writeXML(Xml("event")).write()));
        const Ref<ChartDescriptor> look = sent->getChartDescriptor();
        EXPECT_EQ(look->getTitlesDescriptor()->getXTitleDescriptor()->getTitleValue(), text);
        EXPECT_EQ(look->getTarget(0)->labelTemplates()->at(0), text);
    }
}

TEST(ChartQueriesTest, TellInnerDimensionsFromOuterOnes)
{
    const auto bars =
        chart(onAxis("x", dimension("A") + dimension("B")) + onAxis("y", dimension("C") + measure("M")));
    EXPECT_EQ(GraphUtil::getInnerDimRef(bars), bars->getRTXFields()->at(1));
    EXPECT_TRUE(GraphUtil::isOuterDimRef(bars->getXField(0), bars));
    EXPECT_FALSE(GraphUtil::isOuterDimRef(bars->getXField(1), bars));
    EXPECT_TRUE(GraphUtil::isOuterDimRef(bars->getYField(0), bars));

    const auto lying = chart(onAxis("x", dimension("A") + measure("M")) + onAxis("y", dimension("C")));
    EXPECT_EQ(GraphUtil::getInnerDimRef(lying), lying->getRTYFields()->at(0));
    EXPECT_FALSE(GraphUtil::isOuterDimRef(lying->getYField(0), lying));
    EXPECT_FALSE(GraphUtil::getInnerDimRef(chart(onAxis("x", dimension("A")), "chartType='3'")));
}

TEST(ChartQueriesTest, GiveMarksWithoutAShapeTheColourOfTheirTexts)
{
    const Markup nil = in("shapeVisualFrame",
                          "<legendFrame classname='quorvane.graph.aesthetic.StaticShapeFrame' shape='916'/>");
    const auto info = chart(onAxis("y", measure("A", "", nil) + measure("B")));
    for (const Ref<VSChartInfo>& binding : {info, Ref<VSChartInfo>()}) {
        GraphUtil::textColorChanged(binding, u"Sum(A)", 7);
        GraphUtil::textColorChanged(binding, u"Sum(B)", 7);
    }
    EXPECT_EQ(colourOf(info->getYField(0)), 7);
    EXPECT_EQ(colourOf(info->getYField(1)), CategoricalColorFrame::COLOR_PALETTE[0]);
}

TEST(ChartQueriesTest, TellTheTypeThatIsDrawn)
{
    const std::pair<Ref<VSChartInfo>, int> cases[] = {
        {{}, -1},
        {chart("", "rtype='3'"), G::CHART_PIE},
        {chart("", "chartType='6' rtype='3'"), G::CHART_AREA},
        {chart(onAxis("x", dimension("B")) + onAxis("y", dimension("C") + measure("A", "rchartType='5'")),
               "multi='true' rtype='1'"),
         G::CHART_LINE},
        {chart("", "multi='true'"), G::CHART_BAR},
        {chart(onAxis("x", dimension("B")) + onAxis("y", dimension("C")), "multi='true'"), G::CHART_POINT},
    };
    for (const auto& [info, type] : cases)
        EXPECT_EQ(GraphUtil::getChartType(info), type);

    EXPECT_TRUE(G::isCompatible(G::CHART_BAR, G::CHART_LINE_STACK));
    EXPECT_FALSE(G::isCompatible(G::CHART_AUTO, G::CHART_PIE) ||
                 G::isCompatible(G::CHART_3D_BAR, G::CHART_BAR));
    EXPECT_TRUE(chart(onAxis("x", measure("A", "rchartType='1'")))->isInvertedGraph());
    EXPECT_FALSE(chart(onAxis("x", measure("A", "rchartType='3'")))->isInvertedGraph());
}

TEST(ChartQueriesTest, LetATrendGoOnOnlyAlongOneScale)
{
    const auto projects = [](const Markup& more, const Markup& measures = measure("A")) {
        return chart(onAxis("x", dimension("D", "D", more)) + onAxis("y", measures))->canProjectForward();
    };
    const Markup date = in("dtype", "date");
    EXPECT_TRUE(projects(date));
    EXPECT_TRUE(projects(date + in("rankingOptValue", "10") + in("rankingNValue", "3")));
    EXPECT_FALSE(projects(date + in("rankingOptValue", "10") + in("rankingNValue", "2")));
    EXPECT_FALSE(projects(date + in("rankingOptValue", "9") + in("rankingNValue", "5")));
    EXPECT_FALSE(projects(in("dtype", "time")));
    EXPECT_FALSE(projects(date, measure("A") + measure("B") + measure("C")));
}

TEST(ChartQueriesTest, TakeFramesFromRuntimeRefsAndSetThemIntoDesignRefs)
{
    const auto info =
        chart(onAxis("y", measure("A") + measure("A") + measure("B", "discrete='true'")), "rtype='5'");
    EXPECT_TRUE(info->hasDuplicateRef());
    EXPECT_FALSE(info->hasDuplicateRef(u"Sum(B)"));
    const Ref<SimpleMap> lines = info->getShapeFrameMap(true);
    ASSERT_EQ(lines->names(), std::vector<Text>{u"Sum(A)"});
    lines->get(u"Sum(A)").object<StaticLineFrame>()->setLine(ZandleConstants::DOT_LINE);
    info->setShapeFrameMap(*lines);
    const auto lineOf = [&](int place) {
        return as<StaticLineFrame>(as<ChartAggregateRef>(info->getYField(place))->getLineFrame())->getLine();
    };
    EXPECT_EQ(lineOf(1), ZandleConstants::DOT_LINE);
    EXPECT_EQ(lineOf(2), ZandleConstants::THIN_LINE);
}

TEST(ChartDropsTest, GiveARoleTheFrameThatFits)
{
    const struct
    {
        Markup field;
        int role;
        int type;
        std::string_view frame;
    } cases[] = {
        {dimension("B"), GraphUtil::AESTHETIC_COLOR, G::CHART_BAR, "CategoricalColorFrame"},
        {measure("A"), GraphUtil::AESTHETIC_COLOR, G::CHART_BAR, "GradientColorFrame"},
        {measure("A", "discrete='true'"), GraphUtil::AESTHETIC_SIZE, G::CHART_BAR, "CategoricalSizeFrame"},
        {dimension("B"), GraphUtil::AESTHETIC_SHAPE, G::CHART_AREA, "CategoricalLineFrame"},
        {measure("A"), GraphUtil::AESTHETIC_SHAPE, G::CHART_MAP, "FillShapeFrame"},
        {measure("A"), GraphUtil::AESTHETIC_SHAPE, G::CHART_PIE, "LeftTiltTextureFrame"},
    };
    for (const auto& [markup, role, type, frame] : cases) {
        const auto bound = make<VSAestheticRef>();
        bound->setDataRef(field(markup));
        EXPECT_TRUE(GraphUtil::fixVisualFrame(bound, role, type, chart("")));
        EXPECT_TRUE(bound->getVisualFrame()->classInfo().name.ends_with(frame)) << frame;
        EXPECT_FALSE(GraphUtil::fixVisualFrame(bound, role, type, chart(""))) << frame;
    }
}

TEST(ChartDropsTest, GiveEachMeasureItsOwnColour)
{
    const std::vector<double>& palette = CategoricalColorFrame::COLOR_PALETTE;
    const auto info = chart(onAxis("y", measure("A")));
    const Ref<DataRef> twin = field(measure("A")), b = field(measure("B")), c = field(measure("C"));
    GraphUtil::fixStaticColorFrame(twin, info);
    GraphUtil::fixStaticColorFrame(listOf({b, c}), info);
    EXPECT_EQ((std::vector{colourOf(twin), colourOf(b), colourOf(c)}),
              (std::vector{palette[0], palette[1], palette[2]}));
    EXPECT_FALSE(as<ChartAggregateRef>(b)->getColorFrame()->isChanged());
}

TEST(ChartDropsTest, SummariseMeasuresUnlessTheyFaceOthers)
{
    const auto calls = [](const Markup& before, const Markup& after) {
        Editor editor;
        const auto old = chart(before);
        GraphUtil::setDefaultFormulas(chart(after), editor, old->getXFields(), old->getYFields());
        return editor.calls;
    };
    const Markup bare = measure("B", "", "", "None"), y = onAxis("y", measure("A"));
    EXPECT_EQ(calls(y, onAxis("x", measure("B")) + y), "B=null ");
    EXPECT_EQ(calls(onAxis("y", bare), onAxis("x", measure("A")) + onAxis("y", bare)), "");
    EXPECT_EQ(calls(onAxis("x", bare) + y,
                    onAxis("x", bare + measure("C") + measure("D", "refType='6'", "", "None"))),
              "B=Sum ");
    EXPECT_EQ(calls(y, onAxis("x", dimension("B")) + y), "");
}

TEST(ChartDropsTest, PutADateOneLevelBelowItself)
{
    const auto at = [](const std::string& level, const std::string& type) {
        return field(dimension("D", "D", in("dlevelValue", level) + in("dtype", type)));
    };
    const auto placed = listOf({at("5", "date"), field(dimension("B")), at("1", "date")});
    EXPECT_EQ(GraphUtil::getNextDateLevelValue(at("", "date"), placed, 0), 5);
    EXPECT_EQ(GraphUtil::getNextDateLevelValue(at("", "time"), placed, 0), 8);
    EXPECT_EQ(GraphUtil::getNextDateLevelValue(at("", "date"), placed, 2), 513);
    EXPECT_EQ(GraphUtil::getNextDateLevelValue(at("", "date"), placed, 9), 1);
    EXPECT_EQ(GraphUtil::getNextDateLevelValue(at("", "timeInstant"), placed, 9), 521);
    EXPECT_TRUE(GraphUtil::isSameColumn(u"Max(Year(D))", u"D"));
}

TEST(ChartDataPathTest, NamesAPart)
{
    const auto entry = ChartDataPath::createLegendContent(u"Color", u"East", u"Region", {});
    EXPECT_EQ(entry->getID(), u"legendContent,null,Region,Color,East");
    EXPECT_EQ(entry->toText(), u"legendContent[Color]");
    EXPECT_EQ(ChartDataPath::createAxisLabel(u"y", u"Sum(Sales)")->toText(), u"axisLabel[Sum(Sales)]");
    EXPECT_EQ(ChartDataPath::createAxisTitle(u"x2", u"t")->toText(), u"axisTitle[X2]");
    EXPECT_EQ(ChartDataPath::createAxisTitle(u"z", u"t")->toText(), u"axisTitle");
    EXPECT_EQ(ChartDataPath::createTargetLabel(0, u"t")->getID(), u"targetLabel,0");
}

TEST(ChartDataPathTest, FindsTheVeryFormatOfAPart)
{
    using P = ChartDataPath;
    const auto look = make<ChartDescriptor>();
    look->addTarget(make<GraphTarget>());
    const auto info =
        chart(onAxis("x", dimension("B")) + onAxis("y", measure("A") + measure("C", "y2='true'")));
    const std::pair<Ref<P>, Ref<CompositeTextFormat>> cases[] = {
        {P::createAxisTitle(u"y2", {}), look->getTitlesDescriptor()->getY2TitleDescriptor()->getTextFormat()},
        {P::createAxisLabel(u"x", u"B", u"1"),
         as<ChartRef>(info->getXField(0))->getAxisDescriptor()->getColumnTextFormat(u"B")},
        {P::createAxisLabel(u"y", u"Sum(A)"), info->getAxisDescriptor()->getLabelTextFormat()},
        {P::createAxisLabel(u"y", u"Sum(C)"), info->getAxisDescriptor2()->getLabelTextFormat()},
        {P::createAxisLabel(u"x", u"unknown"), {}},
        {P::createText(u"Sum(A)", 0), look->getPlotDescriptor()->getTextFormat()},
        {P::createLegendContent(u"Line", {}, u"B", {}),
         look->getLegendsDescriptor()->getShapeLegendDescriptor()->getContentTextFormat()},
        {P::createTargetLabel(0, {}), look->getTarget(0)->getTextFormat()},
        {P::createTargetLabel(1, {}), {}},
        {P::createVO(u"key"), {}},
    };
    for (const auto& [path, format] : cases)
        EXPECT_EQ(path->getTextFormat(look, info), format) << path->getID().utf8();
    info->setMultiStyles(true);
    EXPECT_EQ(P::createText(u"Sum(A)", 0)->getTextFormat(look, info),
              as<ChartRef>(info->getYField(0))->getTextFormat());
}

TEST(ChartDataPathTest, FindsOneLegendForAllMeasuresThatShareIt)
{
    const Markup colour = role("color", dimension("R"));
    const auto info =
        chart(onAxis("y", measure("A", "", colour) + measure("B", "", colour) + measure("C", "", colour)),
              "multi='true'");
    const auto own = [&](int place) {
        return info->getAestheticRefs()[std::size_t(place)]->getLegendDescriptor();
    };
    own(1)->setTitleValue(u"first");
    const auto path = ChartDataPath::createLegendTitle(u"Color", u"R", listOf<Text>({u"Sum(B)", u"Sum(A)"}));
    const Ref<LegendDescriptor> legend = path->getLegendDescriptor(info, make<LegendsDescriptor>());
    EXPECT_EQ(legend->getTitleValue(), u"first");
    legend->setVisible(false);
    EXPECT_EQ((std::vector{own(0)->isVisible(), own(1)->isVisible(), own(2)->isVisible()}),
              (std::vector{false, false, true}));

    make<AllAxisDescriptor>(info)->setAxisWidth(40);
    EXPECT_EQ(as<ChartRef>(info->getYField(2))->getAxisDescriptor()->getAxisWidth(), 40);
}

TEST(GraphTargetTest, SaysWhatItIs)
{
    const auto band = make<DynamicLineStrategy>(u"=a + b");
    band->add(u"1234567890123456789012345");
    band->add(u"3");
    const auto percentiles = PercentileStrategy::getDefault();
    percentiles->setPercentiles(u"10, 0,50 ,101,x,,100");
    const std::pair<Ref<TargetStrategy>, Text> cases[] = {
        {make<DynamicLineStrategy>(), u"Line 0"},
        {band, u"Band a + b -> 12345678901234567..."},
        {ConfidenceIntervalStrategy::getDefault(), u"95% Confidence Interval"},
        {PercentageStrategy::getDefault(), u"80 Percentages Max"},
        {percentiles, u"10, 50, 100 Percentiles"},
        {StandardDeviationStrategy::getDefault(), u"-1, 1 Standard Deviations"},
        {QuantileStrategy::getDefault(), u"4 Quantiles"},
    };
    const auto target = make<GraphTarget>();
    target->setField(u"Sales");
    for (const auto& [strategy, label] : cases) {
        target->setStrategy(strategy);
        EXPECT_EQ(target->toText(), label + u" of Sales[THIN_LINE]");
    }
}

TEST(GraphTargetTest, JudgesAValueAlikeWithAndWithoutAnAlert)
{
    struct : Alerts
    {
        void alert(const Text& message, const Text&, const Text&, const Callback<int>&) override
        {
            said = said + message;
        }
        Text said;
    } alerts;
    Alerts::install(&alerts);
    const Text noNumber = u"designer.chartProp.invalidTargetVal",
               noDate = u"designer.chartProp.invalidTargetDate";
    const std::tuple<Text, bool, Text> cases[] = {
        {u"", false, {}},          {u" 1.5 ", false, {}},        {u"word", false, noNumber},
        {u"2020", true, {}},       {u"2020-01-02 03", true, {}}, {u"2020-01-02 03:04:05", true, {}},
        {u"2020-1", true, noDate}, {u"20", true, noDate},        {u"20x0", true, noNumber},
    };
    for (const auto& [text, isDate, complaint] : cases) {
        const auto value = make<TargetParameter>(text);
        value->setDateField(isDate);
        alerts.said = {};
        EXPECT_EQ(value->isValid(false), !complaint) << text.utf8();
        EXPECT_EQ(value->isValid(true), !complaint) << text.utf8();
        EXPECT_EQ(alerts.said, complaint);
    }
    Alerts::install(nullptr);
}

TEST(ChartConfigTest, TellsBuiltInShapesFromThoseOfTheServer)
{
    const auto chooser = make<platform::Component>();
    chooser->setStyle(u"shape5", u"diamond");
    EXPECT_EQ(ChartConfig::getShapeSource(*chooser, u"905"), Value(u"diamond"));
    EXPECT_FALSE(ChartConfig::getShapeSource(*chooser, u"916"));
    EXPECT_TRUE(ChartConfig::getShapeSource(*chooser, u"905&b")
                    .text()
                    .string()
                    .contains(u"getShapeImage&shape=905[26]b"));

    ChartConfig::setGlobalAPIs(u"MATH", listOf<Text>({u"abs"}));
    EXPECT_EQ(ScriptNames::get().getGlobalAPIs(u"MATH")->at(0), u"abs");
    ChartConfig::setGlobalAPIs(u"MATH", {});
    EXPECT_FALSE(ChartConfig::getGlobalAPIs(u"MATH"));
}
