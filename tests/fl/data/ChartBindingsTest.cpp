#include "fl/Class2.h"
#include "fl/ContextManager.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/adhoc/graph/ReportAggregateRef.h"
#include "fl/data/adhoc/graph/ReportChartInfo.h"
#include "fl/data/graph/AxisDescriptor.h"
#include "fl/data/graph/Calculators.h"
#include "fl/data/graph/ChartClasses.h"
#include "fl/data/graph/ColorFrames.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/graph/MarkFrames.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/ws/AggregateFormula.h"
#include "fl/data/ws/AggregateInfo.h"

#include <gtest/gtest.h>

// Axes, legends, frames, calculations and bindings of charts.

using namespace fl;

namespace {

Ref<DataRef> column(const Text& name)
{
    return make<AttributeRef>(Text(), name);
}

Ref<ReportAggregateRef> measure(const Text& name)
{
    const auto ref = make<ReportAggregateRef>();
    const std::string text = name.string().toStdString();
    ref->parseXML(Xml::parse(QByteArray::fromStdString("<dataRef aggregated='true'><fullName>Sum(" + text +
                                                       ")</fullName></dataRef>")));
    ref->setDataRef(column(name));
    return ref;
}

Ref<ReportAestheticRef> role(const Ref<DataRef>& field)
{
    const auto role = make<ReportAestheticRef>();
    role->setDataRef(field);
    return role;
}

// A measure that has roles of its own, as in a chart that styles its measures one by one.
Ref<VSChartAggregateRef> styledMeasure(const QByteArray& name)
{
    const auto ref = make<VSChartAggregateRef>();
    ref->parseXML(Xml::parse("<dataRef><refValue>" + name + "</refValue><fullName>Sum(" + name +
                             ")</fullName></dataRef>"));
    return ref;
}

template <class L>
QString names(const L& refs)
{
    QStringList names;
    for (const auto& ref : *refs)
        names += ref->getName().string();
    return names.join(u' ');
}

}  // namespace

TEST(AxisDescriptorTest, AColumnKeepsTheFormatThatItStartedWith)
{
    AxisDescriptor axis;
    axis.getLabelTextFormat()->getUserDefinedFormat()->setColor(1);
    const auto format = axis.getColumnTextFormat(u"A");
    axis.getLabelTextFormat()->getUserDefinedFormat()->setColor(2);
    EXPECT_EQ(axis.getColumnTextFormat(u"A"), format);
    EXPECT_EQ(format->getColor(), 1);

    axis.setLabelTextFormat({});
    EXPECT_EQ(axis.getColumnTextFormat(u"B")->getCSSFormat()->getCSSType(), u"ChartAxisLabels");
}

TEST(AxisDescriptorTest, AliasesAreForOtherTextsThanTheValueItself)
{
    const auto axis = make<AxisDescriptor>();
    axis->setLabelAlias(u"a", u"b");
    EXPECT_EQ(axis->getLabelAlias(u"a"), u"b");
    EXPECT_FALSE(axis->equals(make<AxisDescriptor>()));
    axis->setLabelAlias(u"a", u"a");
    EXPECT_FALSE(axis->getLabelAlias(u"a"));
    EXPECT_TRUE(axis->equals(make<AxisDescriptor>()));

    axis->setLabelAlias(u"null", u"null");
    EXPECT_EQ(axis->getLabelAlias(u"null"), u"null");
    EXPECT_EQ(cloneOf(cloneOf(axis))->getLabelAlias(u""), u"null");
}

TEST(LegendsDescriptorTest, WhatTheServerMadeOfItIsNotSentBack)
{
    LegendsDescriptor legends;
    legends.parseXML(
        Xml::parse(u"<legendsDescriptor rtborder='4098' rtborderColor='7'><colorLegendDescriptor>"
                   u"<legendDescriptor><titleRValue>T</titleRValue></legendDescriptor>"
                   u"</colorLegendDescriptor></legendsDescriptor>"));
    EXPECT_EQ(legends.getRTBorder(), 4098);
    EXPECT_EQ(legends.getRTBorderColor(), 7);
    EXPECT_EQ(legends.getColorLegendDescriptor()->getTitle(), u"T");
    EXPECT_EQ(legends.getLegendsCount(), 3) << "those that it doesn't name stay";
    const QByteArray written = legends.writeXML(Xml("test")).write();
    EXPECT_FALSE(written.contains("rtborder") || written.contains("titleRValue"));
}

TEST(VisualFrameTest, TheUsersColourWinsOverTheStyleSheets)
{
    StaticColorFrame frame;
    frame.parseXML(Xml::parse(u"<legendFrame color='1' cssColor='2' userColor='3'/>"));
    EXPECT_EQ(frame.getColor(), 3);
    frame.setUserColor(kNaN);
    EXPECT_EQ(frame.getColor(), 2);

    const auto categories = make<CategoricalColorFrame>();
    EXPECT_EQ(categories->getColorCount(), 40);
    EXPECT_EQ(categories->getColor(39), 0xCCCC33);
    EXPECT_EQ(categories->getColor(50), 0);
    EXPECT_TRUE(categories->isDefaultColor() && categories->isGlobal());
    categories->setCSSColors({{1, 5}, {2, 6}});
    categories->setUserColor(1, 7);
    categories->setUserColor(45, 8);
    EXPECT_EQ(categories->getColor(1), 7);
    EXPECT_EQ(categories->getColor(2), 6);
    EXPECT_EQ(categories->getColor(45), 8);
    EXPECT_EQ(cloneOf(categories)->getColor(45), 0) << "only colours of the palette's categories are sent";

    categories->setDefaultColor(40, 9);
    EXPECT_EQ(categories->getColorCount(), 40);
    categories->setDefaultColor(40, 9, true);
    EXPECT_EQ(categories->getColor(40), 9);
    EXPECT_FALSE(categories->isDefaultColor());
}

TEST(VisualFrameTest, OnlyAnotherValueMarksAFrameAsChanged)
{
    const auto frame = make<CategoricalLineFrame>();
    frame->setLine(0, ZandleConstants::THIN_LINE);
    frame->setLine(30, ZandleConstants::DOT_LINE);
    EXPECT_FALSE(frame->isChanged());
    EXPECT_TRUE(frame->isDefaultLine());
    EXPECT_EQ(frame->getLine(29), ZandleConstants::LARGE_DASH);
    EXPECT_EQ(frame->getLine(30), 0);
    frame->setLine(0, ZandleConstants::DOT_LINE);
    EXPECT_TRUE(frame->isChanged());

    const auto a = make<StaticShapeFrame>();
    const auto b = cloneOf(a);
    EXPECT_TRUE(a->equals(b));
    b->setChanged(true);
    EXPECT_FALSE(a->equals(b));
    EXPECT_TRUE(a->mixedEquals(b));

    const auto shapes = make<CategoricalShapeFrame>();
    EXPECT_EQ(shapes->getShape(29), u"907");
    EXPECT_FALSE(shapes->getShape(30));
    EXPECT_EQ(make<CategoricalTextureFrame>()->getTexture(29), 9);
}

TEST(CalculatorTest, NamesSayWhatIsCalculated)
{
    registerChartClasses();
    const struct
    {
        const char* type;
        const char* attributes;
        Text name;
        Text view;
    } cases[] = {
        {"Percent", "level='1'", u"Percent(Total)", u"Percent of Total"},
        {"Percent", "level='2'", u"Percent(Subtotal)", u"Percent of Subtotal"},
        {"Percent", "level='2' columnName='A'", u"Percent(A)", u"Percent of A"},
        {"Change", "from='0'", u"Change(first)", u"Change from first"},
        {"Change", "from='1' asPercent='true' columnName='Sales'", u"Change(% previous Sales)",
         u"% Change from previous Sales"},
        {"RunningTotal", "aggregate='Sum' resetlvl='-1'", u"RunningTotal(Sum)", u"Running aggregate"},
        {"RunningTotal", "aggregate='Sum' resetlvl='6'", u"RunningTotal(Sum,minute)", u"Running of minute"},
        {"RunningTotal", "aggregate='Sum' resetlvl='7'", u"RunningTotal(Sum)", u"Running"},
        {"Moving", "aggregate='Average' previous='2' next='2' includeCurrentValue='true'",
         u"Moving(Average 5)", u"Moving Average"},
        {"Moving", "aggregate='Max' previous='2' next='1'", u"Moving(Max 3)", u"Moving Max"},
        {"Change", "alias='' from='0'", u"", u""},
    };
    for (const auto& [type, attributes, name, view] : cases) {
        const std::string className = std::string("quorvane.report.composition.graph.calc.") + type + "Calc";
        const auto object = Class2::newInstance(className);
        auto* calc = as<AbstractCalc>(object);
        ASSERT_TRUE(calc);
        calc->parseXML(Xml::parse(QByteArray("<calc ") + attributes + "/>"));
        EXPECT_EQ(calc->getName(), name);
        EXPECT_EQ(calc->toView(), view);
        EXPECT_TRUE(calc->equals(calc->clone()));
        EXPECT_FALSE(calc->equals(AbstractCalc::custom()));
    }
    EXPECT_EQ(RunningTotalCalc::getDatePriority(RunningTotalCalc::YEAR), 7);
    EXPECT_EQ(RunningTotalCalc::getDatePriority(RunningTotalCalc::NONE), 8);
}

TEST(CalculatorTest, TheMenuOffersAChangeOnlyForAColumn)
{
    EXPECT_TRUE(AbstractCalc::getDefaultCalcs(u"A").empty());

    const auto change = make<ChangeCalc>();
    AbstractCalc::setBuildInCalcs(listOf<Ref<AbstractCalc>>({make<PercentCalc>(), change}));
    EXPECT_EQ(AbstractCalc::getDefaultCalcs().size(), 3u);
    const auto choices = AbstractCalc::getDefaultCalcs(u"A");
    ASSERT_EQ(choices.size(), 4u);
    EXPECT_FALSE(choices[0].calculator);
    EXPECT_EQ(choices[2].label, u"Change(first)");
    AbstractCalc::getDefaultCalcs(u"B");
    EXPECT_EQ(as<ChangeCalc>(choices[2].calculator)->getColumnName(), u"A") << "whoever took it keeps it";
    EXPECT_EQ(choices[3].label, u"Custom...");
    EXPECT_EQ(choices[3].calculator, AbstractCalc::custom());
    AbstractCalc::setBuildInCalcs({});
}

TEST(ReportAggregateRefTest, AnswersForItsColumn)
{
    ReportAggregateRef ref;
    EXPECT_EQ(ref.getName(), u"");
    EXPECT_EQ(ref.getDataType(), u"string");
    EXPECT_EQ(ref.getOriginalDataType(), u"string");
    EXPECT_FALSE(ref.getOriginalFullName());
    EXPECT_TRUE(ref.isAggregated());

    ref.setDataRef(column(u"A"));
    EXPECT_EQ(ref.toOriginalView(), u"[A]");
    ref.setFormula(AggregateFormula::getFormula(u"Sum"));
    EXPECT_TRUE(ref.isAggregated());
    ref.setFormula({});
    EXPECT_FALSE(ref.isAggregated());

    const auto a = measure(u"A");
    const auto b = measure(u"A");
    EXPECT_TRUE(a->equals(b));
    b->setCalculator(make<ChangeCalc>());
    EXPECT_FALSE(a->equals(b));
    a->setCalculator(make<ChangeCalc>());
    EXPECT_TRUE(a->equals(b));
}

class ReportChartInfoTest : public testing::Test
{
protected:
    ReportChartInfoTest()
    {
        info->addXField(a);
        info->addXField(b);
        info->addYField(c);
        info->setColorField(role(d));
    }

    Ref<ReportChartInfo> info = make<ReportChartInfo>();
    Ref<DataRef> a = measure(u"A"), b = measure(u"B"), c = measure(u"C"), d = measure(u"D");
};

TEST_F(ReportChartInfoTest, FindsItsFields)
{
    EXPECT_EQ(names(info->getAllAggregateRefs()), u"D C B A");
    EXPECT_EQ(names(info->getAllDataRefs()), u"A B C D");
    EXPECT_EQ(names(info->getXYRefs()), u"A B C");
    EXPECT_EQ(info->getField(u"D"), info->getColorField());

    const Ref<DataRef> other = measure(u"A");
    info->addYField(other);
    info->addGroupField(column(u"G"));
    info->setPathField(column(u"P"));
    EXPECT_EQ(info->getFieldByName(u"Sum(A)"), a) << "the x axis comes first";
    EXPECT_EQ(info->getRTFieldByName(u"G"), info->getGroupField(0));
    EXPECT_FALSE(info->getRTFieldByName(u"P"));
    const auto fields = info->getFields(u"Sum(A)");
    ASSERT_EQ(fields->size(), 2);
    EXPECT_EQ(fields->at(0), other) << "here the y axis does";
    EXPECT_EQ(info->getFields(u"G")->size(), 0);
}

TEST_F(ReportChartInfoTest, ReplacesARefInOnePlace)
{
    const Ref<DataRef> n = measure(u"N");
    info->getColorField()->setDataRef(a);
    info->convertRef(a, n);
    EXPECT_EQ(names(info->getXFields()), u"N B");
    EXPECT_EQ(info->getColorField()->getDataRef(), a);
    info->convertRef(a, n);
    EXPECT_EQ(info->getColorField()->getDataRef(), n);
    info->setPathField(a);
    info->convertRef(a, n);
    EXPECT_EQ(info->getPathField(), n);
}

TEST_F(ReportChartInfoTest, MeasuresMayHaveRolesOfTheirOwn)
{
    const auto styled = styledMeasure("S");
    const auto old = styledMeasure("O");
    const auto replacement = styledMeasure("R");
    styled->setSizeField(role(a));
    styled->setTextField(role(old));
    info->addYField(styled);
    EXPECT_EQ(names(info->getAllDataRefs()), u"A B C S D A O");
    EXPECT_EQ(info->getFieldByName(u"Sum(S)"), styled);

    info->convertRef(old, replacement);
    EXPECT_EQ(styled->getTextField()->getDataRef(), old) << "the chart's own roles are meant";
    info->convertRef(old, replacement, styled.get());
    EXPECT_EQ(styled->getTextField()->getDataRef(), replacement);
    EXPECT_EQ(replacement->getTextFormat(), old->getTextFormat()) << "a text keeps its look";
}

TEST_F(ReportChartInfoTest, FieldsComeAndGo)
{
    info->addXField(c, 1);
    info->addXField(d, 3);
    info->addXField(d, 9);
    EXPECT_EQ(names(info->getXFields()), u"A C B D D");

    info->setPathFields(listOf<Ref<DataRef>>({a, b}));
    EXPECT_EQ(info->getPathField(), a);
    info->setPathFields({});
    EXPECT_FALSE(info->getPathField());

    const auto frame = make<GradientColorFrame>();
    info->setColorFrame(frame);
    info->removeFields();
    EXPECT_EQ(info->getBindingRefs()->size(), 0);
    EXPECT_FALSE(info->getColorField());
    EXPECT_TRUE(info->getAggregateInfo()->isEmpty());
    EXPECT_EQ(info->getColorFrame(), frame);
}

TEST_F(ReportChartInfoTest, ARoleIsCalledAsItsField)
{
    const auto role = info->getColorField();
    EXPECT_EQ(role->getFullName(), u"Sum(D)");
    role->parseXML(Xml::parse(u"<color><fullName>F</fullName></color>"));
    EXPECT_EQ(role->getFullName(), u"F");
    EXPECT_EQ(role->getDataRef(), d);

    const auto same = make<ReportAestheticRef>();
    same->setDataRef(measure(u"D"));
    same->getLegendDescriptor()->setVisible(false);
    EXPECT_TRUE(role->equals(same)) << "whatever the legend";
    EXPECT_TRUE(role->mixedEquals(same));
    same->setVisualFrame(make<StaticColorFrame>());
    EXPECT_FALSE(role->equals(same));
}
