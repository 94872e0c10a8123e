#include "fl/data/AttributeRef.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/DataClasses.h"
#include "fl/data/ExpressionRef.h"
#include "fl/data/TableDataPath.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(AttributeRefTest, ShowsItsCaptionElseItsName)
{
    AttributeRef ref(u"E", u"A");
    EXPECT_EQ(ref.getName(), u"E.A");
    EXPECT_EQ(ref.toString(), u"[E].[A]");
    EXPECT_EQ(ref.toView(), u"E.A");
    ref.setCaption(u"C");
    EXPECT_EQ(ref.toString(), u"C");
    EXPECT_EQ(ref.toView(), u"C");
    EXPECT_EQ(ref.getName(), u"E.A");

    // A missing entity isn't the same as an empty one.
    EXPECT_EQ(AttributeRef({}, u"A").toString(), u"[A]");
    EXPECT_EQ(AttributeRef(u"", u"A").getName(), u".A");
    EXPECT_TRUE(AttributeRef(u"", u"A").isEntityBlank());
}

TEST(AttributeRefTest, ViewOfBlanksIsNone)
{
    AttributeRef ref;
    Xml element("dataRef");
    element.setAttribute("attribute", u"A");
    element.append("view").appendText(u"  ");
    EXPECT_TRUE(ref.parseXML(element));
    EXPECT_EQ(ref.toView(), u"A");
}

TEST(RefsTest, EqualByColumnWhateverTheirClass)
{
    const auto column = make<AttributeRef>(Text(), u"N");
    const auto computed = make<ExpressionRef>(Text(), u"N");
    EXPECT_TRUE(column->equals(computed));
    EXPECT_TRUE(computed->equals(column));
    EXPECT_FALSE(make<AttributeRef>(u"E", u"N")->equals(computed));

    EXPECT_LT(column->compareTo(make<AttributeRef>(u"A", u"A")), 0) << "without an entity first";
    EXPECT_GT(make<AttributeRef>(u"E", u"B")->compareTo(make<AttributeRef>(u"E", u"A")), 0);
}

TEST(ColumnSelectionTest, HoldsEachColumnOnce)
{
    const auto columns = make<ColumnSelection>();
    const auto column = make<AttributeRef>(Text(), u"N");
    columns->addAttribute(column);
    columns->addAttribute(make<ExpressionRef>(Text(), u"N"));
    EXPECT_EQ(columns->getAttributeCount(), 1);
    columns->addAttribute0(make<ExpressionRef>(Text(), u"N"));
    columns->addAttribute(make<AttributeRef>(Text(), u"M"), 0);
    EXPECT_EQ(columns->toText(), u"[M],[N],[N][]");

    // Only refs before the place count.
    columns->setAttribute(1, column);
    EXPECT_EQ(columns->getAttribute(1), column);
    columns->setAttribute(2, make<AttributeRef>(Text(), u"M"));
    EXPECT_EQ(columns->toText(), u"[M],[N],[N][]");
}

TEST(ColumnSelectionTest, FindsAColumnByTheMostExactNameFirst)
{
    const auto columns = make<ColumnSelection>();
    columns->addAttribute(make<AttributeRef>(u"T", u"C"));
    columns->addAttribute(make<AttributeRef>(Text(), u"C"));
    EXPECT_EQ(columns->indexOfAttributeName(u"T.C", u"T"), 1);
    EXPECT_EQ(columns->indexOfAttributeName(u"T.C"), 0);
    EXPECT_EQ(columns->indexOfAttributeName(u"C"), 1);
    EXPECT_EQ(columns->indexOfAttributeName(u"X.Y.C"), 0);
    EXPECT_EQ(columns->indexOfAttributeName(u"D"), -1);
    EXPECT_EQ(columns->indexOfAttributeName({}), -1);
}

TEST(ColumnSelectionTest, EqualsTheSameColumnsWhateverTheProperties)
{
    registerDataClasses();
    const auto columns = make<ColumnSelection>();
    columns->addAttribute(make<AttributeRef>(u"E", u"A"));
    const auto copy = cloneOf(columns);
    copy->setProperty(u"p", u"v");
    EXPECT_TRUE(looseEquals(columns, copy));
    copy->addAttribute(make<AttributeRef>(u"E", u"B"));
    EXPECT_FALSE(looseEquals(columns, copy));
}

TEST(ColumnSelectionTest, FailsAtAColumnThatNobodyKnows)
{
    ColumnSelection columns;
    EXPECT_FALSE(
        columns.parseXML(Xml::parse(u"<ColumnSelection><dataRef attribute=\"A\"/>"
                                    "<dataRef class=\"no.such.Ref\"/><dataRef attribute=\"B\"/>"
                                    "<property><name>p</name><value>v</value></property>"
                                    "</ColumnSelection>")));
    EXPECT_EQ(columns.toText(), u"[A]");
    EXPECT_FALSE(columns.getProperty(u"p"));
}

TEST(TableDataPathTest, EqualsTheSamePartWhateverItsDataType)
{
    const auto path = make<TableDataPath>();
    const auto other = make<TableDataPath>();
    other->dtype = u"date";
    EXPECT_TRUE(path->equals(other));
    other->index = 1;
    EXPECT_FALSE(path->equals(other));
    EXPECT_TRUE(make<TableDataPath>(-1, TableDataPath::OBJECT)->equals(TableDataPath::OBJECTPATH));
}

TEST(TableDataPathTest, RefusesAnElementWithoutItsParts)
{
    Xml element("tableDataPath");
    TableDataPath path(2);
    EXPECT_FALSE(path.parseXML(element));
    EXPECT_EQ(path.level, -1) << "cleared";
}
