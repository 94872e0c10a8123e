#include "fl/data/BindingFields.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(BindingFieldsTest, SourcesCountWhereBothFieldsHaveOne)
{
    const auto a = make<BaseField>(u"E", u"A");
    const auto b = make<BaseField>(u"E", u"A");
    a->setSource(u"s");
    EXPECT_TRUE(a->equals(b));
    b->setSource(u"s");
    b->setPrefix(u"p");
    EXPECT_FALSE(a->equals(b));
    EXPECT_TRUE(make<AttributeRef>(u"E", u"A")->equals(a));
    EXPECT_FALSE(a->getSource());
    EXPECT_EQ(a->getSource(true), u"s");
}

TEST(BindingFieldsTest, EachReadTakesThePrefixAndTheKindOfTheSource)
{
    const Xml full = Xml::parse(u"<dataRef prefix=\"p\" type=\"1\" sourceType=\"1\"/>");
    const Xml bare = Xml::parse(u"<dataRef/>");
    const auto field = make<BaseField>();
    const auto formula = make<FormulaField>();
    field->parseXML(full);
    formula->parseXML(full);
    EXPECT_EQ(field->getPrefix(), u"p");
    EXPECT_EQ(field->getSourceType(), 1);
    EXPECT_EQ(formula->getSourceType(), 1);

    // Only a plain field keeps a value that is missing, and only the kind of its source.
    field->parseXML(bare);
    formula->parseXML(bare);
    EXPECT_FALSE(field->getPrefix());
    EXPECT_EQ(field->getSourceType(), 1);
    EXPECT_TRUE(std::isnan(formula->getSourceType()));
}

TEST(BindingFieldsTest, FieldsShowTheirNames)
{
    const auto field = make<BaseField>(u"E", u"A");
    field->setCaption(u"C");
    EXPECT_EQ(field->toString(), u"E.A");
    EXPECT_EQ(field->toView(), u"E.A");
    field->parseXML(Xml::parse(u"<dataRef attribute=\"A\"><view>V</view></dataRef>"));
    EXPECT_EQ(field->toView(), u"V");
}

TEST(BindingFieldsTest, ScriptIsPartOfTheContentOfAFormula)
{
    const auto formula = make<FormulaField>(u"N", u"x");
    const auto copy = cloneOf(formula);
    EXPECT_EQ(copy->getScript(), u"x");
    EXPECT_TRUE(formula->equals(copy));
    EXPECT_FALSE(formula->equalsContent(copy));
    formula->setScript(u"x");
    EXPECT_TRUE(formula->equalsContent(copy));
}
