#include "fl/util/Elements.h"
#include "fl/util/ItemMap.h"
#include "fl/util/Tool.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

struct TextCase
{
    Text from;
    Text to;
};

void expectEach(Text (*convert)(const Text&), std::initializer_list<TextCase> cases)
{
    for (const TextCase& c : cases)
        EXPECT_EQ(convert(c.from), c.to)
            << textOf(c.from).utf8() << " gave " << textOf(convert(c.from)).utf8();
}

}  // namespace

TEST(ToolTest, Codings)
{
    expectEach([](const Text& text) { return Tool::byteEncode(text); },
               {{u"a/b?c=d", u"a[2f]b[3f]c[3d]d"}, {u"x]", u"x]"}, {u"é^<\"", u"[e9]^<\""}, {{}, {}}});
    EXPECT_EQ(Tool::byteEncode(u"x/y", true), u"[78][2f][79]");
    const Text array = u"^[a/b,c]^";
    EXPECT_EQ(Tool::byteDecode(Tool::byteEncode(array, true)), array);

    expectEach(&Tool::byteDecode, {{u"[41]", u"A"},
                                   {u"[]", u"[]"},
                                   {u"[41", u"[41"},
                                   {u"[zz]", u"\0"},
                                   {u"[ 0x41z]", u"A"},
                                   {u"<![CDATA[x]]>", u"<![CDATA[x]]>"},
                                   {u"^[[41],[42]]^", u"^[A,B]^"},
                                   {{}, {}}});
    expectEach(&Tool::encodeCDATA, {{u"]]]", u"]] ]"}, {{}, {}}});
    expectEach(&Tool::decodeCDATA, {{u"]] ]", u"]]]"},
                                    {Tool::encodeCDATA(u"<0x0]]>"), u"<0x0]]>"},
                                    {u"\\##BUILD_IN_00xx00##//", u"0x0"}});
    for (const Text& text : {Text(u"a\rb\\n\\\\"), Text(u"\\\r\\"), Text(u"\\\\n\n")})
        EXPECT_EQ(Tool::decodeNL(Tool::encodeNL(text)), text);
    expectEach(&Tool::convertHTMLSymbol, {{u"&#65;&#x41;&lt;", u"A&#x41;&lt;"},
                                          {u"a&#&#66;c&#6", u"a&#Bc&#6"},
                                          {u"&#;", u"&#;"},
                                          {u"&#128512;&#55362;&#57271;", u"\U0001F600\U00020BB7"},
                                          {u"&#55362;&#65;", u"\uFFFDA"}});
    EXPECT_EQ(Tool::decodeToByteArray(u"0A1FF"), QByteArray("\x0a\x1f"));

    const QByteArray mask = "secret";
    const Text hidden = Tool::hashPassword(u"pass word", mask);
    EXPECT_TRUE(hidden.view().startsWith(u"\\pwd"));
    EXPECT_EQ(Tool::unhashPassword(hidden, mask), u"pass word");
}

TEST(ToolTest, Texts)
{
    EXPECT_EQ(Tool::split(u",a,,b,", u",")->items(), (std::vector<Text>{u"a", u"b"}));
    EXPECT_FALSE(Tool::split({}, u","));
    expectEach(&Tool::trimString, {{u"\t a b\n", u"a b"}, {u" \r", u""}, {u"a", u"a"}, {{}, {}}});
    EXPECT_EQ(Tool::replaceStr(u"aa", u"a", u"aa"), u"aaaa");
    EXPECT_EQ(Tool::indexOf(listOf<Value>({1, 2}), u"2"), 1);
    EXPECT_EQ(Tool::binarySearch({1, 3, 5}, 4), -3);
    EXPECT_EQ(Tool::binarySearch({1, 3, 5}, 5), 2);
    EXPECT_EQ(Tool::convertParameter(u"a,\"b,c\",d,\"e,\\\"f\\\\\"")->items(),
              (std::vector<Text>{u"a", u"b,c", u"d", u"e,\"f\\"}));
}

TEST(ToolTest, Names)
{
    for (const Text& name : {Text(u"Sum(Sales)"), Text(u"discrete_Count(Orders)")})
        EXPECT_TRUE(Tool::isAggregateColumn(name));
    for (const Text& name : {Text(u"Avg(Price)"), Text(u"Sum(Sales) "), Text(u"Sum"), Text()})
        EXPECT_FALSE(Tool::isAggregateColumn(name));
    expectEach(&Tool::getOriginalName, {{u"Orders.Sales.1", u"Sales"},
                                        {u"Sales.2", u"Sales"},
                                        {u"a.b", u"b"},
                                        {u"discrete_Sales", u"Sales"}});
    for (const Text& text : {Text(u"1e-5"), Text(u"-2.5"), Text(u"")})
        EXPECT_TRUE(Tool::isFloatValue(text)) << text.utf8();
    for (const Text& text : {Text(u"1-2"), Text(u"1.2.3"), Text(u"a")})
        EXPECT_FALSE(Tool::isFloatValue(text)) << text.utf8();
    EXPECT_TRUE(Tool::isDynamicValue(u"=1"));
    EXPECT_TRUE(Tool::isDynamicValue(u"$(a)"));
    EXPECT_FALSE(Tool::isDynamicValue(u"$("));
    EXPECT_FALSE(Tool::isDynamicValue(1));
}

TEST(ObjectNodeTest, HoldsTheMembersOfAnyKindOfList)
{
    const Value maps = listOf<Ref<ItemMap>>({make<ItemMap>(u"a"), make<ItemMap>(u"b")});
    const Xml node = Tool::createXNode(Xml("root"), "maps", maps);
    EXPECT_TRUE(node.child("a") && node.child("b"));
}
