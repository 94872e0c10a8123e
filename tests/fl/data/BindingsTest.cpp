#include "fl/data/ConditionList.h"
#include "fl/data/DataClasses.h"
#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/adhoc/AggregateField.h"
#include "fl/data/adhoc/FieldItemList.h"
#include "fl/data/adhoc/GroupOrder.h"
#include "fl/data/adhoc/MeasureRef.h"
#include "fl/data/adhoc/SummaryAttr.h"
#include "fl/data/adhoc/TableCellBinding.h"

#include <gtest/gtest.h>

using namespace fl;

// Without a catalogue every key shows as itself.

namespace {

Ref<AggregateField> aggregate(const Text& entity, const Text& attribute, const Text& formula = u"Sum")
{
    const auto aggregate = make<AggregateField>();
    aggregate->setEntity(entity);
    aggregate->setAttribute(attribute);
    aggregate->formula = formula;
    return aggregate;
}

class Changes : public Object, public ChangeListener
{
    CLASS_NAME(Changes, Object, "test.Changes")
public:
    void change(const Text& name, const Value& info) override
    {
        heard += name.utf8() + (info.isNumber() ? textOf(info).utf8() : "") + " ";
    }
    std::string heard;
};

}  // namespace

TEST(NamedGroupsTest, KeepTheirOrder)
{
    const auto groups = make<SimpleNamedGroupInfo>();
    groups->setGroup(u"a", listOf<Text>({u"1"}));
    groups->setGroup(u"b", listOf<Text>({}));
    groups->setGroup(u"c", listOf<Text>({}));
    groups->setGroup(u"a", listOf<Text>({u"2"}));
    groups->replaceGroup(u"b", u"c");
    groups->exchangeGroup(u"a", u"c");
    groups->exchangeGroup(u"a", u"d");
    EXPECT_EQ(groups->groups(), std::vector<Text>({u"c", u"b", u"a"}));
    EXPECT_EQ(groups->getGroup(u"a")->at(0), u"2");
    EXPECT_TRUE(groups->getGroup(u"d")->isEmpty());
    groups->setGroup(u"c", {});
    EXPECT_FALSE(groups->removeGroup(u"c"));
    EXPECT_TRUE(groups->removeGroup(u"b"));
}

TEST(NamedGroupsTest, KeepWhatStandsBeforeABadGroup)
{
    SimpleNamedGroupInfo simple;
    EXPECT_FALSE(simple.parseXML(Xml::parse(
        u"<namedgroups><namedGroup>a</namedGroup><namedGroup/><namedGroup>b</namedGroup></namedgroups>")));
    EXPECT_EQ(simple.groups(), std::vector<Text>({u"a"}));
    ExpertNamedGroupInfo expert;
    EXPECT_FALSE(expert.parseXML(Xml::parse(u"<namedgroups><namedGroup>a</namedGroup></namedgroups>")));
    EXPECT_FALSE(expert.writeXML(Xml("test")));
}

TEST(NamedGroupsTest, AReferenceToAnAssetGoesByWhatItHolds)
{
    AssetNamedGroupInfo asset;
    EXPECT_TRUE(asset.parseXML(Xml::parse(u"<group><name>a</name></group>")));
    EXPECT_EQ(asset.getName(), u"a");
}

TEST(NamedGroupsTest, KnowTheColumnsOfTheirConditions)
{
    const auto column = make<AttributeRef>(Text(), u"a");
    const auto item = make<ConditionItem>();
    item->attr = column;
    const auto conditions = make<ConditionList>();
    conditions->append(item);
    const auto groups = make<ExpertNamedGroupInfo>();
    groups->setGroup(u"g", conditions);

    OrderInfo order;
    EXPECT_FALSE(order.containsField(column));
    order.info = groups;
    EXPECT_TRUE(order.containsField(column));
    EXPECT_FALSE(order.containsField(make<AttributeRef>(Text(), u"b")));
}

TEST(GroupOrderTest, AnEmptyLabelKeepsTheGroups)
{
    const auto order = make<OrderInfo>();
    order->parseXML(Xml::parse(u"<groupSort><otherLabel/><namedgroups type='2'/></groupSort>"));
    const Ref<OrderInfo> copy = cloneOf(order);
    EXPECT_TRUE(copy->info);
    EXPECT_TRUE(copy->equals(order));
    copy->otherLabel = u"x";
    EXPECT_FALSE(copy->equals(order));
    EXPECT_FALSE(order->parseXML(Xml::parse(u"<groupSort/>")));
}

TEST(GroupOrderTest, EachReadStartsAnew)
{
    OrderInfo order;
    order.parseXML(Xml::parse(u"<groupSort><otherLabel>x</otherLabel><namedgroups type='2'/></groupSort>"));
    EXPECT_FALSE(order.parseXML(Xml::parse(u"<groupSort sort='2'/>")));
    EXPECT_EQ(order.type, XConstants::SORT_DESC);
    EXPECT_EQ(order.otherLabel, u"Others");
    EXPECT_FALSE(order.info);
    TopNInfo top;
    top.parseXML(Xml::parse(u"<topn topN='3' topNReverse='true' summaryColumn='1'/>"));
    EXPECT_TRUE(top.parseXML(Xml::parse(u"<topn others='true'/>")));
    EXPECT_EQ(top.writeXML(Xml("test")).write(),
              "<topn class=\"TopNInfo\" topN=\"0\" topNReverse=\"false\" "
              "others=\"true\" summaryColumn=\"-1\"/>");
}

TEST(GroupOrderTest, ACopyOfTopNKeepsItsField)
{
    const auto top = make<TopNInfo>();
    EXPECT_TRUE(top->isBlank());
    EXPECT_EQ(top->toText(), u"TopN(none)");
    top->topN = 3;
    EXPECT_TRUE(top->isBlank());
    top->fld = aggregate(u"e", u"a");
    EXPECT_FALSE(top->isBlank());
    EXPECT_EQ(cloneOf(top)->toText(), u"Top 3 of Sum(e.a)");
}

TEST(AggregateFieldTest, ShowsFormulaAndColumn)
{
    const struct
    {
        Text formula, text, view;
    } cases[] = {
        {u"Sum", u"Sum(Orders.Price)", u"Sum(Orders.Price)"},
        {u"NthLargest(3)", u"NthLargest(3)(Orders.Price)", u"NthLargest(3)(Orders.Price)"},
        {u"Sum<x>", u"Sum(Orders.Price)", u"Sum(Orders.Price)"},
        {u"Correlation(Orders.Quantity)", u"Correlation(Orders.Quantity)(Orders.Price)",
         u"Correlation(Orders.Quantity)(Orders.Price)"},
        {{}, u"Orders.Price", u"Orders.Price"},
    };
    for (const auto& c : cases) {
        const auto field = aggregate(u"Orders", u"Price", c.formula);
        EXPECT_EQ(field->toString(), c.text);
        EXPECT_EQ(field->toView(), c.view);
    }
    const auto field = aggregate(u"Orders", u"Price", u"Correlation(Orders.Quantity)");
    field->setSecondView(u"Q");
    EXPECT_EQ(field->toView(), u"Correlation(Q)(Orders.Price)");
    EXPECT_EQ(field->getSecondaryField()->getAttribute(), u"Quantity");
}

TEST(AggregateFieldTest, TakesAFormulaForItsDataType)
{
    const struct
    {
        Text type, formula, fitting;
    } cases[] = {
        {u"integer", u"Max", u"Max"},      {u"boolean", u"NthLargest(3)", u"Count(3)"},
        {u"date", u"Sum", u"Count"},       {u"string", u"Sum", u"Sum"},
        {u"date", u"<Sum>", u"<Sum>"},     {u"char", u"Concat<x>", u"Concat<x>"},
        {u"integer", u"Nonsense", u"Sum"}, {u"date", {}, {}},
    };
    for (const auto& c : cases) {
        const auto field = aggregate({}, u"a", c.formula);
        field->setDataType(c.type);
        EXPECT_EQ(field->formula, c.fitting);
    }
}

TEST(AggregateFieldTest, IsWrittenWithoutAFieldAndStaysSo)
{
    const auto field = make<AggregateField>();
    EXPECT_FALSE(cloneOf(field)->isVisible());
    EXPECT_FALSE(field->getField());
    field->setAttribute(u"a");
    EXPECT_TRUE(field->isVisible());
}

TEST(MeasureRefTest, KeepsAllThatARefusedElementWouldSay)
{
    MeasureRef measure;
    measure.setVisible(false);
    measure.setOrder(2);
    EXPECT_FALSE(measure.parseXML(Xml::parse(u"<measure name='m'/>")));
    EXPECT_FALSE(measure.isVisible());
    EXPECT_EQ(measure.getOrder(), 2);
}

TEST(SummaryAttrTest, CannotBeReadWithAnythingButAggregates)
{
    SummaryAttr summary;
    const auto aggregates = summary.getAllAggregates();
    EXPECT_FALSE(summary.parseXML(Xml::parse(
        u"<filter class='SummaryAttr'><aggregates><dataRef><dataRef "
        u"class='quorvane.report.internal.binding.BaseField'/></dataRef><odd/></aggregates></filter>")));
    EXPECT_EQ(aggregates->size(), 1);
}

TEST(SummaryAttrTest, TellsOfEachEdit)
{
    const auto changes = make<Changes>();
    SummaryAttr summary;
    summary.addListener(changes);
    const auto a = aggregate({}, u"a");
    const auto second = aggregate({}, u"a", u"Max");
    EXPECT_TRUE(summary.addAggregate(a));
    EXPECT_FALSE(summary.addAggregate(second));
    second->index = summary.getNextHighestIndex(a);
    EXPECT_TRUE(summary.addAggregate(second));
    EXPECT_TRUE(summary.addAggregate(aggregate({}, u"b"), 0));
    EXPECT_EQ(summary.indexOfField(second), 1);
    EXPECT_EQ(summary.indexOfAggregate(second), 2);

    EXPECT_TRUE(summary.moveup(second));
    EXPECT_FALSE(summary.movedown(a));
    summary.renameSummaryField(a, make<AttributeRef>(u"e", u"c"));
    EXPECT_EQ(summary.getAggregate(1)->toString(), u"Max(e.c)");
    EXPECT_FALSE(summary.removeAggregate(3));
    EXPECT_TRUE(summary.removeAggregate(0));
    EXPECT_EQ(changes->heard,
              "addAggregate addAggregate addAggregate moveup2 setAggregate1 setAggregate2 "
              "removeAggregate0 ");
}

TEST(TableCellBindingTest, FormulasCallACellByWhatItHolds)
{
    using Cell = TableCellBinding;
    const struct
    {
        int kind;
        Text value, formula;
        double option;
        Text name;
    } cases[] = {
        {Cell::GROUP, u"Year(OrderDate)", {}, 5, u"OrderDate_Year"},
        {Cell::GROUP, u"Year(", {}, 5, u"_Year"},
        {Cell::GROUP, u"Order Date", {}, 0, u"Order_Date"},
        {Cell::SUMMARY, u"Sales", u"Sum", 0, u"Sum_Sales_"},
        {Cell::SUMMARY, u"Sales", u"Sum(Sales)", 0, u"Sum_Sales_"},
        {Cell::SUMMARY, u"Sales", u"Sum<x>", 0, u"Sum_Sales_"},
        {Cell::DETAIL, u"Sales", {}, 0, {}},
    };
    for (const auto& c : cases) {
        Cell cell(Cell::BIND_COLUMN, c.value);
        cell.setBType(c.kind);
        cell.setFormula(c.formula);
        cell.ensureOrder()->option = c.option;
        EXPECT_EQ(cell.getRuntimeCellName(), c.name);
    }

    Cell group(Cell::BIND_COLUMN, u"Sales");
    group.setBType(Cell::GROUP);
    EXPECT_EQ(group.toText(), u"[Sales]-2");
    EXPECT_EQ(group.getRuntimeCellName(), u"Sales");
    EXPECT_EQ(group.getOrder()->option, 0);
    group.setCellName(u"N");
    EXPECT_EQ(group.getRuntimeCellName(), u"N");
}

TEST(TableCellBindingTest, SourcesCountWhereBothCellsHaveOne)
{
    const auto a = make<TableCellBinding>();
    const Ref<TableCellBinding> b = cloneOf(a);
    a->setSource(u"s");
    EXPECT_TRUE(a->equals(b));
    b->setSource(u"t");
    EXPECT_FALSE(a->equals(b));
    b->setSource(u"s");
    b->ensureTopN();
    EXPECT_FALSE(a->equals(b));
}

TEST(FieldItemListTest, OffersFieldsInFolders)
{
    registerDataClasses();
    FieldItemList list;
    EXPECT_TRUE(list.parseXML(Xml::parse(
        u"<Fields><a name='T' view='Table'><dataRef class='quorvane.report.internal.binding.BaseField' "
        u"entity='Table'"
        u" attribute='x'/><dataRef/></a><a name='T'><dataRef class='quorvane.uql.erm.AttributeRef' "
        u"attribute='y'"
        u" description='D'/></a><a name='Query Fields'/></Fields>")));
    EXPECT_EQ(list.size(), 2);
    EXPECT_TRUE(list.getField(u"T", 0));
    EXPECT_FALSE(list.getField(u"T", 1));
    EXPECT_FALSE(list.isFieldNameValid(make<AttributeRef>(Text(), u"y")));
    EXPECT_TRUE(list.getQueryFields()->isEmpty());

    const Ref<Record> folder = list.toDataProvider()->at(0).record();
    EXPECT_EQ(folder->get(u"label").text(), u"Table");
    EXPECT_EQ(folder->get(u"children").list()->at(0).record()->get(u"label").text(), u"x");
    EXPECT_EQ(folder->get(u"children").list()->at(1).record()->get(u"data").text(), u"T^1");
    EXPECT_EQ(list.getTreeModel(u"T")->at(1).record()->get(u"description").text(), u"D");

    list.addFields(u"T", listOf<Ref<DataRef>>({make<AttributeRef>(Text(), u"z")}));
    EXPECT_EQ(list.toFieldsList()->size(), 1);
    const Ref<Record> field = list.toView()->at(0).record()->get(u"children").list()->at(0).record();
    EXPECT_EQ(field->get(u"name").text(), u"folder_0_field_0");
    EXPECT_EQ(field->get(u"expression").text(), u"z");
    // A copy holds what came from the server.
    FieldItemList copy;
    copy.parseXML(list.writeXML(Xml("test")));
    EXPECT_EQ(copy.toFieldsList()->size(), 2);
    EXPECT_FALSE(copy.parseXML(
        Xml::parse(u"<Fields><a name='T'><dataRef class='quorvane.uql.asset.GroupRef'/></a></Fields>")));
}
