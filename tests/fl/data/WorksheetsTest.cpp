#include "fl/data/AttributeRef.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ConditionList.h"
#include "fl/data/DataClasses.h"
#include "fl/data/UserVariable.h"
#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/ws/Assemblies.h"
#include "fl/data/ws/AssetVariable.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/DateConditions.h"
#include "fl/data/ws/MirrorAssemblyInfos.h"
#include "fl/data/ws/TableAssemblyOperator.h"
#include "fl/data/ws/XEmbeddedTable.h"
#include "platform/base/Guard.h"

#include <gtest/gtest.h>

using namespace fl;

// Without a catalogue every key shows as itself.

namespace {

Ref<AttributeRef> column(const Text& name)
{
    return make<AttributeRef>(Text(), name);
}

template <class Span>
Ref<Span> span(double from, double to)
{
    const auto condition = make<Span>();
    condition->setNumber("from", from);
    condition->setNumber("to", to);
    return condition;
}

// The cells of a table, a row a line.
std::string cells(const XEmbeddedTable& table)
{
    std::string text;
    for (int row = 0; row < table.getRowCount(); ++row) {
        for (int col = 0; col < table.getColCount(); ++col)
            text += (col ? "," : "") + table.getObject(row, col).text().utf8();
        text += "\n";
    }
    return text;
}

}  // namespace

TEST(DateConditionTest, TakesNumbersInTheirRange)
{
    const auto month = make<NthMonthCondition>();
    month->setNumber("month", 12);
    EXPECT_TRUE(std::isnan(month->getNumber("month")));
    month->setNumber("month", 11);
    month->setNumber("month", -1);
    EXPECT_EQ(month->getNumber("month"), 11);

    EXPECT_FALSE(span<MonthsCondition>(3, 3)->isValid());
    EXPECT_TRUE(span<MonthsCondition>(-2, 1)->isValid());
    EXPECT_FALSE(span<WeeksCondition>(-2, 1)->isValid());
    EXPECT_FALSE(make<ToDateCondition>()->isValid());
}

TEST(DateConditionTest, EqualsTheSameKindWithTheSameNumbers)
{
    EXPECT_TRUE(make<MonthsCondition>()->equals(make<MonthsCondition>()));
    EXPECT_FALSE(make<MonthsCondition>()->equals(make<DaysCondition>()));
    EXPECT_FALSE(make<WeeksCondition>()->equals(make<WeeksCondition>()));
    EXPECT_TRUE(span<WeeksCondition>(1, 2)->equals(span<WeeksCondition>(1, 2)));
    const auto negated = make<MonthsCondition>();
    negated->setNegated(true);
    EXPECT_FALSE(make<MonthsCondition>()->equals(negated));
}

TEST(DateConditionTest, APeriodKeepsItsDaysInEveryZone)
{
    const auto period = make<PeriodCondition>();
    EXPECT_FALSE(period->isValid());
    for (const ZandleDate day : {ZandleDate(2010, 10, 3), ZandleDate(1969, 12, 31)}) {
        period->setFrom(day);
        EXPECT_EQ(period->getFrom(), day);
        const Ref<PeriodCondition> copy = cloneOf(period);
        EXPECT_EQ(copy->getFrom(), day);
    }
    period->setTo(ZandleDate(1970, 1, 1));
    EXPECT_TRUE(period->isValid());
    EXPECT_NE(period->writeXML(Xml("test")).write().indexOf("from=\"-86400000\" to=\"0\""), -1);
}

TEST(DateConditionTest, ARangeHoldsEachOnce)
{
    const auto range = make<DateRange>();
    EXPECT_FALSE(range->isValid());
    EXPECT_TRUE(range->addDateCondition(span<DaysCondition>(1, 2)));
    EXPECT_FALSE(range->addDateCondition(span<DaysCondition>(1, 2)));
    EXPECT_TRUE(range->isValid());
    EXPECT_TRUE(range->removeDateCondition(span<DaysCondition>(1, 2)));
    EXPECT_FALSE(range->removeDateCondition(span<DaysCondition>(1, 2)));
}

TEST(AssetConditionTest, IsCompleteWhenItsValuesAre)
{
    const auto query = make<SubQueryValue>();
    const auto condition = make<AssetCondition>(u"string");
    EXPECT_TRUE(condition->checkValidity());
    condition->addValue(query);
    EXPECT_FALSE(condition->checkValidity());
    EXPECT_EQ(condition->getSubQueryValue(), query);
    query->setQuery(u"q");
    query->setAttribute(column(u"a"));
    EXPECT_TRUE(condition->checkValidity());

    query->setMainAttribute(column(u"m"));
    EXPECT_FALSE(query->checkValidity());
    query->setSubAttribute(column(u"s"));
    EXPECT_TRUE(query->checkValidity());
    const auto columns = make<ColumnSelection>();
    columns->addAttribute(column(u"a"));
    EXPECT_FALSE(query->checkValidity(columns));
    columns->addAttribute(column(u"s"));
    EXPECT_TRUE(query->checkValidity(columns));
    EXPECT_FALSE(query->checkValidity(columns, columns));

    condition->addValue(make<ExpressionValue>(Text(), ExpressionValue::SQL));
    EXPECT_FALSE(condition->getSubQueryValue());
    EXPECT_EQ(condition->toText(), u"[is][equal to][Query[q],Expression[SQL:]]");
}

TEST(SubQueryValueTest, CannotBeReadWithAColumnThatNobodyKnows)
{
    registerDataClasses();
    SubQueryValue query;
    EXPECT_FALSE(query.parseXML(
        Xml::parse(u"<subQueryValue><subRef><dataRef class='no.such.Ref'/></subRef></subQueryValue>")));
}

TEST(AssetVariableTest, TellsWhichColumnCannotBeRead)
{
    registerDataClasses();
    static std::vector<Text> traces;
    platform::setTraceHook([](const Text& text) { traces.push_back(text); });
    AssetVariable variable;
    variable.parseXML(
        Xml::parse(u"<variable><labelAttribute><dataRef class='quorvane.uql.asset.SortRef'/>"
                   u"</labelAttribute></variable>"));
    platform::setTraceHook(nullptr);
    ASSERT_FALSE(traces.empty());
    EXPECT_EQ(traces.back(), u"Failed to parse label attribute");
}

TEST(RankingConditionTest, TakesANumberOrAVariable)
{
    registerDataClasses();
    const struct
    {
        Value given;
        bool isTaken;
        Text shown;
    } cases[] = {
        {7, true, u" [is] [top] [7]"},
        {u"12abc", true, u" [is] [top] [12]"},
        {u"abc", false, u" [is] [top] [12]"},
        {u"$(n)", true, u" [is] [top] [$(n)]"},
        {make<UserVariable>(u"m"), true, u" [is] [top] [$(m)]"},
        {true, false, u" [is] [top] [$(m)]"},
    };
    const auto ranking = make<RankingCondition>();
    for (const auto& c : cases) {
        EXPECT_EQ(ranking->setN(c.given), c.isTaken);
        EXPECT_EQ(ranking->toText(), c.shown);
    }
    ranking->setGroup(column(u"a"));
    EXPECT_FALSE(ranking->isValid());
    EXPECT_TRUE(cloneOf(ranking)->equals(ranking));
}

TEST(TableAssemblyInfoTest, ShowsOthersItsVisibleColumns)
{
    registerDataClasses();
    const auto info = make<TableAssemblyInfo>();
    for (const char16_t* name : {u"a", u"b", u"c"}) {
        const auto ref = make<ColumnRef>(column(Text(QStringView(name))));
        ref->setVisible(*name != u'b');
        info->getPrivateColumnSelection()->addAttribute(ref);
    }
    EXPECT_EQ(info->getPublicColumnSelection()->toText(), u"a,c");
    EXPECT_EQ(info->getPrivateColumnSelection()->getAttributeCount(), 3);

    info->getFormatMap().put(u"a", make<VSCompositeFormat>());
    const Ref<TableAssemblyInfo> copy = cloneOf(info);
    EXPECT_TRUE(copy->getFormatMap().contains(u"a"));
    EXPECT_EQ(copy->getPublicColumnSelection()->toText(), u"a,c");
}

TEST(TableAssemblyInfoTest, FailsWithItsColumns)
{
    registerDataClasses();
    EXPECT_FALSE(TableAssemblyInfo().parseXML(
        Xml::parse(u"<assemblyInfo><normalColumnSelection><ColumnSelection><dataRef class=\"no.such.Ref\"/>"
                   "</ColumnSelection></normalColumnSelection></assemblyInfo>")));
}

TEST(AssembliesTest, HaveASmallestSize)
{
    const auto range = make<DefaultDateRangeAssembly>(u"r");
    EXPECT_EQ(range->getSize(), Dimension(1, 2));
    EXPECT_EQ(make<MirrorDateRangeAssembly>()->getSize(), Dimension(1, 3));
    range->setSize({5, 0});
    EXPECT_EQ(range->getSize(), Dimension(5, 2));
    range->getInfo()->setIconized(true);
    EXPECT_EQ(range->getSize(), Dimension(2, 1));
}

TEST(AssembliesTest, ADateRangeStandsAsACondition)
{
    registerDataClasses();
    const auto range = make<DefaultDateRangeAssembly>(u"r");
    range->setDateRange(span<DaysCondition>(1, 2));
    range->setNegated(true);
    const auto item = make<ConditionItem>();
    item->attr = column(u"d");
    item->setXCondition(range);

    const Ref<ConditionItem> copy = cloneOf(item);
    EXPECT_EQ(copy->toText(), u"[d] [is not] [in range] [r]");
    EXPECT_TRUE(copy->equals(item));
    range->setDateRange(span<DaysCondition>(1, 3));
    EXPECT_FALSE(copy->equals(item));

    range->getInfo()->setOuter(true);
    EXPECT_FALSE(range->isEditable());
    const Ref<AbstractAssembly> other = range->copyAssembly(u"s");
    EXPECT_EQ(other->getName(), u"s");
    EXPECT_TRUE(other->isEditable());
}

TEST(MirrorAssemblyInfosTest, TellWhereAnOuterMirrorComesFrom)
{
    const auto info = make<MirrorVariableAssemblyInfo>();
    EXPECT_FALSE(info->toText());
    info->setName(u"m");
    EXPECT_EQ(info->toText(), u"m-Not Editable");
    info->getImpl()->setAutoUpdate(false);
    EXPECT_TRUE(info->getImpl()->isAutoUpdate());

    info->getImpl()->parseXML(
        Xml::parse(u"<mirrorAssembly outer='true' source='1^2^__NULL__^S' "
                   u"description='D'><smodified>T</smodified></mirrorAssembly>"));
    EXPECT_EQ(info->toText(), u"m-Not Editable-[D T]");
    info->getImpl()->setAutoUpdate(false);
    EXPECT_FALSE(info->getImpl()->isAutoUpdate());
}

TEST(TableAssemblyOperatorTest, KnowsItsKind)
{
    const auto add = [](TableAssemblyOperator& list, double operation) {
        const auto added = make<Operator>();
        added->setOperation(operation);
        list.addOperator(added);
    };
    TableAssemblyOperator list;
    EXPECT_TRUE(list.isJoin());
    add(list, Operator::GREATER_JOIN);
    EXPECT_EQ(list.getKeyOperation(), Operator::JOIN);
    EXPECT_TRUE(list.requiresColumn());
    add(list, Operator::UNION);
    EXPECT_TRUE(list.isConcatenation());
    EXPECT_FALSE(list.isJoin());
    list.removeOperator(2);
    list.removeOperator(0);
    EXPECT_EQ(list.getOperatorCount(), 1);
    EXPECT_FALSE(list.requiresColumn());

    JoinItem item{u"T1", u"T2", u"a", u"b", u"=", true};
    EXPECT_EQ(item.toString(), u"T1.a *= T2.b");
}

TEST(XEmbeddedTableTest, MovesCellsWithTheirLinks)
{
    const auto table = make<XEmbeddedTable>();
    table->parseXML(
        Xml::parse(u"<t row='3' col='2'><types><type>string</type><type>double</type></types><values>"
                   u"<row><value>A</value><value>B</value></row>"
                   u"<row><value>a</value><value>b</value><cellLink/><cellLink><hyperlink><name>n</name>"
                   u"</hyperlink></cellLink></row>"
                   u"<row><value>c</value><value>d</value></row></values></t>"));
    table->insertRow(0);
    table->deleteRow(0);
    EXPECT_EQ(cells(*table), "A,B\na,b\nc,d\n");
    table->insertRow(1);
    EXPECT_EQ(cells(*table), "A,B\n,\na,b\nc,d\n");
    table->insertCol(1);
    EXPECT_EQ(cells(*table), "A,B,B\n,,\na,,b\nc,,d\n");
    EXPECT_EQ(table->getColType(2), u"double");
    EXPECT_EQ(cloneOf(table)->getHyperlinks(2, 2)->at(0)->label, u"n");
    table->deleteRow(3);
    table->deleteCol(0);
    EXPECT_EQ(cells(*table), "B,B\n,\n,b\n");
    EXPECT_TRUE(table->getHyperlinks(2, 1));
    table->setDimension(1, 3);
    EXPECT_EQ(cells(*table), "B,B,\n");

    table->setColumnIdentifier(5, u"x");
    table->setColumnIdentifier(1, u"x");
    EXPECT_EQ(table->getColumnIdentifier(1), u"x");
    EXPECT_FALSE(table->getColumnIdentifier(5));
}

TEST(XEmbeddedTableTest, RefusesSizesThatItsDataCannotFill)
{
    for (const char16_t* size :
         {u"row='-1' col='1'", u"row='2000000000' col='1'", u"row='9' col='2000000000'", u""}) {
        XEmbeddedTable table;
        EXPECT_FALSE(table.parseXML(Xml::parse(u"<t " + Text(QStringView(size)) + u"/>")));
        EXPECT_EQ(table.getRowCount(), 5);
    }
    for (const char* size :
         {"ffffffff 00000000 00", "7fffffff 00000000 00", "00000002 00000001 0000 01 ffffffff"}) {
        XEmbeddedTable table;
        ByteReader bytes(QByteArray::fromHex(size));
        EXPECT_THROW(table.parseData(bytes), ReadError);
    }
}
