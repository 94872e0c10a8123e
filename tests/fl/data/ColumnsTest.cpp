#include "fl/Class2.h"
#include "fl/data/AttributeRef.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/DataClasses.h"
#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/adhoc/GroupOrder.h"
#include "fl/data/ws/AggregateInfo.h"
#include "fl/data/ws/AssetUtil.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/data/ws/SortInfo.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

Ref<ColumnRef> column(const Text& name, const Text& type = u"string")
{
    const auto column = make<ColumnRef>(make<AttributeRef>(Text(), name));
    column->setDataType(type);
    return column;
}

bool reads(XMLCloneable& model, const char16_t* xml)
{
    registerDataClasses();
    return model.parseXML(Xml::parse(Text(QString::fromUtf16(xml))));
}

}  // namespace

TEST(ColumnRefTest, IsCalledByItsAliasAndShownByItsView)
{
    const auto total = make<ColumnRef>(make<AttributeRef>(u"Orders", u"Total"));
    const struct
    {
        Text alias, name, view;
    } cases[] = {
        {u" T ", u"T", u"T"},
        {u" Total ", u"Orders.Total", u"Orders.Total"},
        {u" ", u"Orders.Total", u"Orders.Total"},
        {{}, u"Orders.Total", u"Orders.Total"},
    };
    for (const auto& c : cases) {
        total->setAlias(c.alias);
        EXPECT_EQ(total->getName(), c.name);
        EXPECT_EQ(total->toView(), c.view);
    }
    EXPECT_TRUE(reads(*total, u"<dataRef><alias>A</alias><view>V</view></dataRef>"));
    EXPECT_EQ(total->toView(), u"V");
}

TEST(ColumnRefTest, EqualsEveryRefOfItsColumn)
{
    const auto a = column(u"a");
    a->setAlias(u"A");
    EXPECT_TRUE(a->equals(column(u"a", u"date")));
    EXPECT_TRUE(a->equals(make<AttributeRef>(Text(), u"a")));
    EXPECT_FALSE(a->equals(make<AttributeRef>(u"e", u"a")));
    EXPECT_FALSE(a->equals(Value()));
}

TEST(ColumnRefTest, CannotBeReadWithoutItsRef)
{
    ColumnRef column;
    EXPECT_FALSE(reads(column, u"<dataRef><dataRef class='no.such.Ref'/></dataRef>"));
    EXPECT_FALSE(reads(column, u"<column/>"));
    ByteReader bytes(QByteArray::fromHex("00000001 01 01 01 0000 0001 78"));
    EXPECT_THROW(column.parseData(bytes), ReadError);
}

TEST(AggregateFormulaTest, IsFoundByEitherName)
{
    const struct
    {
        Text text, name;
    } cases[] = {
        {u"SUM", u"SUM"},
        {u"Sum", u"SUM"},
        {u"sum", {}},
        {u"WeightedAverage", u"WEIGHTED AVG"},
        {u"Aggregate", u"Aggregate"},
        {u"None", {}},
        {u"none", {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(AggregateFormula::getIdentifier(AggregateFormula::getFormula(c.text)), c.name);
    EXPECT_EQ(AggregateFormula::getFormulas()->size(), 17);
    EXPECT_EQ(AggregateFormula::getCubeFormulas()->size(), 12);
    EXPECT_EQ(AggregateFormula::getDefaultFormula(column(u"a", u"integer"))->getName(), u"SUM");
    EXPECT_EQ(AggregateFormula::getDefaultFormula(u"timeInstant")->getName(), u"COUNT ALL");
}

TEST(AggregateRefTest, SaysWhatItSummarises)
{
    const auto formula = [](const Text& name) { return AggregateFormula::getFormula(name); };
    const auto sales = column(u"Sales", u"integer");
    sales->setAlias(u"S");
    const auto sum = make<AggregateRef>(sales, formula(u"Sum"));
    EXPECT_EQ(sum->toString(), u"Sum(S)");
    EXPECT_EQ(sum->getDataType(), u"double");
    EXPECT_EQ(sum->getName(), u"S");

    sum->setSecondaryColumn(column(u"Weight"));
    EXPECT_EQ(sum->toString(), u"Sum(S)");
    sum->setFormula(formula(u"WeightedAverage"));
    EXPECT_EQ(sum->toString(), u"WeightedAverage(S, Weight)");
    EXPECT_EQ(sum->getDataType(), u"integer");
    sum->setFormula(AggregateFormula::none());
    EXPECT_EQ(sum->getDataType(), u"");
    sum->setFormula({});
    EXPECT_EQ(sum->toView(), u"");
    EXPECT_EQ(make<AggregateRef>(make<AttributeRef>(Text(), u"a"), formula(u"Sum"))->getDataType(),
              u"string");
}

TEST(AggregateRefTest, PercentageAndItsOptionGoTogether)
{
    const auto aggregate = make<AggregateRef>();
    aggregate->setPercentage(true);
    EXPECT_EQ(aggregate->getPercentageOption(), ZandleConstants::PERCENTAGE_OF_GRANDTOTAL);
    aggregate->setPercentageOption(ZandleConstants::PERCENTAGE_NONE);
    EXPECT_FALSE(aggregate->isPercentage());
    aggregate->setPercentageOption(ZandleConstants::PERCENTAGE_OF_ROW_GROUP);
    aggregate->setPercentage(true);
    EXPECT_EQ(aggregate->getPercentageOption(), ZandleConstants::PERCENTAGE_OF_ROW_GROUP);
    aggregate->setPercentage(false);
    EXPECT_EQ(aggregate->getPercentageOption(), ZandleConstants::PERCENTAGE_NONE);
}

TEST(AggregateRefTest, ComparesHowItSummarisesAndShows)
{
    registerDataClasses();
    const auto sum = make<AggregateRef>(column(u"a"), AggregateFormula::getFormula(u"Sum"));
    const Ref<AggregateRef> other = cloneOf(sum);
    EXPECT_TRUE(sum->equalsContent(other));
    other->setPercentage(true);
    EXPECT_FALSE(sum->equalsContent(other));
    EXPECT_TRUE(sum->equalsAggregate(other));
    other->setSecondaryColumn(column(u"b"));
    EXPECT_FALSE(sum->equalsAggregate(other));
    EXPECT_TRUE(sum->equals(other));
}

TEST(GroupRefTest, TakesNoGroupsFromAnotherElement)
{
    GroupRef group;
    group.setNamedGroupInfo(make<SimpleNamedGroupInfo>());
    EXPECT_TRUE(reads(group,
                      u"<dataRef prefix='p' type='1'><dataRef class='quorvane.uql.erm.AttributeRef'/>"
                      u"<groupInfo><odd/></groupInfo></dataRef>"));
    EXPECT_FALSE(group.getNamedGroupInfo());
    EXPECT_EQ(group.prefix, u"p");
    EXPECT_EQ(group.type, 1);
}

TEST(AggregateInfoTest, KeepsAColumnAsAGroupOrAsOneAggregate)
{
    registerDataClasses();
    AggregateInfo info;
    const auto average = make<AggregateRef>(column(u"a"), AggregateFormula::getFormula(u"Average"));
    EXPECT_TRUE(info.addAggregate(make<AggregateRef>(column(u"a"), AggregateFormula::getFormula(u"Sum"))));
    EXPECT_TRUE(info.addAggregate(make<AggregateRef>(column(u"b"))));
    EXPECT_TRUE(info.addAggregate(average));
    EXPECT_EQ(info.getAggregateCount(), 2);
    EXPECT_EQ(info.getAggregate0(0), average);
    EXPECT_FALSE(info.addGroup(make<GroupRef>(column(u"a"))));
    EXPECT_TRUE(info.addGroup(make<GroupRef>(column(u"c"))));
    EXPECT_FALSE(info.addAggregate(make<AggregateRef>(column(u"c"))));

    info.setCrosstab(true);
    EXPECT_FALSE(info.isCrosstab());
    info.addGroup(make<GroupRef>(column(u"d")));
    EXPECT_TRUE(info.isCrosstab());

    const auto copy = make<AggregateInfo>();
    copy->parseXML(info.writeXML(Xml("test")));
    EXPECT_TRUE(info.equalsContent(copy));
    copy->getGroup(column(u"d"))->setDateGroup(XConstants::YEAR_DATE_GROUP);
    EXPECT_FALSE(info.equalsContent(copy));

    EXPECT_TRUE(info.removeAggregate(column(u"a")));
    EXPECT_FALSE(info.removeAggregate(column(u"a")));
}

TEST(AggregateInfoTest, KeepsWhatStandsBeforeTheFirstBadRef)
{
    AggregateInfo info;
    EXPECT_FALSE(reads(info, u"<groupInfo><groups/></groupInfo>"));
    EXPECT_FALSE(reads(info,
                       u"<groupInfo><groups><dataRef><dataRef class='quorvane.uql.erm.AttributeRef'/>"
                       u"</dataRef><dataRef/></groups><aggregates/></groupInfo>"));
    EXPECT_EQ(info.getGroupCount(), 1);
    // A later read starts anew.
    EXPECT_TRUE(reads(info, u"<groupInfo><groups/><aggregates/></groupInfo>"));
    EXPECT_TRUE(info.isEmpty());
}

TEST(SortInfoTest, HoldsEachColumnOnce)
{
    SortInfo info;
    const auto a = make<SortRef>(column(u"a"));
    const auto b = make<SortRef>(column(u"b"));
    info.addSort(-1, a);
    info.addSort(0, b);
    EXPECT_EQ(info.getSortPosition(column(u"a")), 1);
    info.addSort(0, make<SortRef>(column(u"a")));
    EXPECT_EQ(info.getSortCount(), 2);
    EXPECT_EQ(info.getSort0(1), b);
    EXPECT_NE(info.getSort(column(u"a")), a);
    info.removeSort(column(u"b"));
    EXPECT_FALSE(info.containsSort(column(u"b")));

    EXPECT_FALSE(reads(info,
                       u"<sortInfo><dataRef order='1'><dataRef class='quorvane.uql.erm.AttributeRef'/>"
                       u"</dataRef><dataRef order='2'/></sortInfo>"));
    EXPECT_EQ(info.getSortCount(), 1);
    EXPECT_TRUE(make<SortRef>()->equals(make<SortRef>()));
}

TEST(DateRangeRefTest, NamesAndTypesFollowTheOption)
{
    const struct
    {
        double option;
        Text name, type;
    } cases[] = {
        {5, u"Year(d)", u"timeInstant"}, {519, u"DayOfWeek(d)", u"integer"}, {0, u"None(d)", u"timeInstant"},
        {10, u"(d)", u"timeInstant"},    {517, u"(d)", u"integer"},          {kNaN, u"(d)", u"timeInstant"},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(DateRangeRef::getName(u"d", c.option), c.name);
        EXPECT_EQ(DateRangeRef::getDataType2(c.option), c.type);
    }
}

TEST(DateRangeRefTest, TakesTheEqualColumnOfASelection)
{
    const auto range = make<DateRangeRef>(u"Year(a)", column(u"a"));
    ColumnSelection columns;
    range->refreshDataRef(columns);
    EXPECT_TRUE(range->getDataRef());
    const auto same = column(u"a");
    columns.addAttribute(same);
    range->refreshDataRef(columns);
    EXPECT_EQ(range->getDataRef(), same);
}

TEST(ColumnInfoTest, SortsByTheColumnThatItShows)
{
    const auto info = make<ColumnInfo>(column(u"a"));
    EXPECT_EQ(info->getSortType(), XConstants::SORT_NONE);
    info->setSortType(XConstants::SORT_ASC);
    EXPECT_EQ(info->getSortType(), XConstants::SORT_ASC);
    EXPECT_TRUE(info->equals(make<ColumnInfo>(column(u"a"))));
    EXPECT_FALSE(info->equals(make<ColumnInfo>(column(u"b"))));
    info->setSortType(XConstants::SORT_NONE);
    EXPECT_EQ(info->getSortType(), XConstants::SORT_NONE);
}

TEST(ColumnInfoTest, ListsTravelInBothForms)
{
    ColumnInfoItemList list;
    ByteReader bytes(
        QByteArray::fromHex("00046c697374 00000003 00 0000 01 000154 000148 00 01 01 01 01 0000 00 00017a"));
    EXPECT_TRUE(list.parseData(bytes));
    EXPECT_EQ(bytes.left(), 0);
    ASSERT_EQ(list.size(), 1);
    EXPECT_EQ(list.getItem(0).object<ColumnInfo>()->getHeader(), u"H");

    ColumnInfoItemList copy;
    EXPECT_TRUE(copy.parseXML(list.writeXML(Xml("infos"))));
    EXPECT_EQ(copy.getName(), u"list");
    EXPECT_EQ(copy.size(), 1);
    EXPECT_FALSE(reads(copy,
                       u"<a><columnInfo/><columnInfo><dataRef class='quorvane.uql.asset.SortRef'/>"
                       u"</columnInfo><columnInfo/></a>"));
    EXPECT_EQ(copy.size(), 1);
}

TEST(AssetUtilTest, DefaultFormulasFollowTheKindOfTheColumn)
{
    using R = AbstractDataRef;
    const struct
    {
        int bits;
        Text own, formula;
    } cases[] = {
        {R::MEASURE, u"Max", u"MAX"},
        {R::MEASURE, u"None", u"None"},
        {R::MEASURE | R::DIMENSION, u"x", u"COUNT ALL"},
        {R::CUBE_MEASURE, u"Max", u"None"},
        {R::AGG_CALC, {}, u"None"},
        {R::NONE, u"Max", u"SUM"},
    };
    for (const auto& c : cases) {
        const auto ref = make<AttributeRef>(Text(), u"a");
        ref->setRefType(c.bits);
        ref->setDefaultFormula(c.own);
        const auto column = make<ColumnRef>(ref);
        column->setDataType(u"integer");
        EXPECT_EQ(AssetUtil::getDefaultFormula(column)->getName(), c.formula);
    }
    EXPECT_EQ(AssetUtil::getAggregateModel(column(u"a", u"time"))->size(), 6);
    EXPECT_EQ(AssetUtil::getAggregateModel(column(u"a", u"boolean"))->size(), 4);
    EXPECT_EQ(AssetUtil::getAggregateModel(column(u"a", u"character"))->size(), 17);
}

TEST(AssetUtilTest, FindsTheColumnBehindADateRange)
{
    const auto date = column(u"d", u"date");
    const auto year = make<ColumnRef>(make<DateRangeRef>(u"Year(d)", column(u"d")));
    const auto open = make<ColumnRef>(make<DateRangeRef>(u"Year(", column(u"d")));
    const Ref<ValueList> columns = listOf<Value>({year, date, open});
    EXPECT_EQ(AssetUtil::getOriginalColumn(year, columns), date);
    EXPECT_EQ(AssetUtil::getOriginalColumn(open, columns), open);
    EXPECT_EQ(AssetUtil::getItems(columns)->size(), 2);
}

TEST(AssetUtilTest, MergesTypesOfOneFamily)
{
    EXPECT_TRUE(AssetUtil::isMergeable(u"char", u"string"));
    EXPECT_TRUE(AssetUtil::isMergeable(u"integer", u"double"));
    EXPECT_TRUE(AssetUtil::isMergeable(u"date", u"timeInstant"));
    EXPECT_TRUE(AssetUtil::isMergeable(u"time", u"time"));
    EXPECT_FALSE(AssetUtil::isMergeable(u"date", u"time"));
}
