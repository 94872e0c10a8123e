#include "fl/data/Identities.h"
#include "fl/data/TableFormat.h"
#include "fl/data/UserVariable.h"
#include "fl/util/Boxed.h"
#include "fl/util/ZandleDates.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

// What an object of that class writes after it has read an element.
template <class T>
std::string rewritten(const std::string& element)
{
    const auto object = make<T>();
    object->parseXML(Xml::parse(QByteArray::fromStdString(element)));
    return object->writeXML(Xml("p")).write().toStdString();
}

const std::string kFlags =
    R"( prompt="true" sortValue="true" multipleSelection="false" customization="false")";

}  // namespace

TEST(UserVariableTest, ReadsAndWritesItsElement)
{
    const std::pair<std::string, std::string> cases[] = {
        {R"(<variable name="a"/>)", R"(<variable name="a")" + kFlags + "><choices/></variable>"},
        {R"(<variable name="a" prompt="no" sortValue="false" multipleSelection="true" customization="true" )"
         R"(source="s" label="l" xtype="integer"><ChoiceQuery name="q"/><choices><choice><item>A</item></choice>)"
         R"(<choice/><choice><item>B</item><value>2</value></choice></choices><valueString>42 of</valueString>)"
         R"(</variable>)",
         R"(<variable name="a" prompt="true" sortValue="false" multipleSelection="true" customization="true" )"
         R"(source="s" label="l" xtype="integer"><ChoiceQuery name="q"/><choices><choice><item>A</item><value/>)"
         R"(</choice><choice><item>B</item><value>2</value></choice></choices><valueString>42</valueString>)"
         R"(</variable>)"},
        // The second default value only stands in for the first.
        {"<variable name='a'><valueString2>2</valueString2><valueString>1</valueString></variable>",
         R"(<variable name="a")" + kFlags + "><choices/><valueString>1</valueString></variable>"},
        {"<variable name='a'><valueString>1</valueString><valueString2>2</valueString2></variable>",
         R"(<variable name="a")" + kFlags + "><choices/><valueString>1</valueString></variable>"},
    };
    for (const auto& [read, written] : cases)
        EXPECT_EQ(rewritten<UserVariable>(read), written);
}

TEST(UserVariableTest, ReadsDefaultValuesByTheirType)
{
    const ZandleDateTime instant(2012, 5, 17, 10, 20, 30);
    struct Case
    {
        Text type;
        Text text;
        Value value;
    };
    const Case cases[] = {
        {{}, u"", u""},
        {u"string", u"", {}},
        {u"boolean", u"TRUE", false},
        {u"double", u"1.5", 1.5},
        {u"timeInstant", instant.toString(), boxed(instant)},
        {u"date", u"{d '2012-05-17'}", boxed(instant.getZandleDate())},
        {u"time", u"{t '10:20:30'}", boxed(instant.getZandleTime())},
        {u"time", u"soon", {}},
        {u"character", u"x", u"x"},
        {u"enum", u"10:20:30", u"10:20:30"},
    };
    for (const Case& c : cases)
        EXPECT_TRUE(looseEquals(UserVariable::getData(c.type, c.text), c.value))
            << c.type.utf8() << c.text.utf8();
}

TEST(UserVariableTest, EqualityCountsWhatTheUserMeets)
{
    const auto a = make<UserVariable>(u"region");
    const auto b = make<UserVariable>(u"region");
    b->setTypeNode(u"date");
    b->setSource(u"s");
    b->setSortValue(false);
    EXPECT_TRUE(a->equals(b));
    b->setHidden(true);
    EXPECT_FALSE(a->equals(b));
    EXPECT_EQ(a->toText(), u"$(region)");
    EXPECT_EQ(make<UserVariable>()->toText(), u"");
}

TEST(IdentitiesTest, ReadAndWriteTheirElements)
{
    EXPECT_EQ(
        rewritten<IdentityNode>("<node><name>a[2f]b</name><type>0</type><editable>true</editable></node>"),
        "<node><name>a[2f]b</name><type>0</type><editable>true</editable></node>");
    EXPECT_EQ(rewritten<DefaultIdentity>(R"(<defaultIdentity type="1"><name>g</name></defaultIdentity>)"),
              R"(<defaultIdentity type="1"><name>g</name></defaultIdentity>)");
    EXPECT_EQ(rewritten<DefaultIdentity>("<defaultIdentity/>"),
              R"(<defaultIdentity type="NaN"><name/></defaultIdentity>)");
    EXPECT_FALSE(make<DefaultIdentity>()->parseXML({}));
    EXPECT_TRUE(make<DefaultIdentity>(u"a", 1)->equals(make<DefaultIdentity>(u"a", 1)));
    EXPECT_EQ(make<DefaultIdentity>(u"a", 1)->toText(), u"Identity:[a,1]");
}

TEST(TableFormatTest, ReadsAndWritesItsElement)
{
    const std::string flags =
        R"( linewrap="true" suppressIfZero="false" suppressIfDuplicate="false" pageBefore="false" pageAfter="false")";
    const std::string full =
        R"(<tableFormat font="Arial-BOLD-11" foreground="-16777216" background="1" alignment="2" format="f" )"
        R"(format_spec="s" linewrap="false" suppressIfZero="true" suppressIfDuplicate="true" pageBefore="true" )"
        R"(pageAfter="true" topBorder="1" leftBorder="2" bottomBorder="3" rightBorder="4" topBorderColor="5" )"
        R"(rightBorderColor="6"><presenter name="bar"/></tableFormat>)";
    const std::pair<std::string, std::string> cases[] = {
        {"<tableFormat/>", "<tableFormat" + flags + "/>"},
        {"<tableFormat linewrap='FALSE' topBorder='1'/>",
         "<tableFormat" + flags + R"( topBorder="1" leftBorder="0" bottomBorder="0" rightBorder="0"/>)"},
        {full, full},
    };
    for (const auto& [read, written] : cases)
        EXPECT_EQ(rewritten<TableFormat>(read), written);
}

TEST(TableFormatTest, TellsEmptyFromDefault)
{
    const auto format = make<TableFormat>();
    EXPECT_TRUE(format->isNull() && format->isDefault());
    format->foreground = 0;
    format->background = 0xFFFFFF;
    EXPECT_TRUE(!format->isNull() && format->isDefault());
    EXPECT_FALSE(format->equals(make<TableFormat>()));

    EXPECT_FALSE(format->parseXML(Xml("other")));
    EXPECT_TRUE(format->isNull());
    format->presenter = make<PresenterRef>();
    EXPECT_TRUE(!format->isNull() && format->isDefault());
    EXPECT_TRUE(format->equals(make<TableFormat>()));
}
