#include "fl/util/Boxed.h"
#include "fl/util/Format.h"
#include "fl/util/Geometry.h"
#include "fl/util/Hyperlink.h"
#include "fl/util/PresenterRef.h"
#include "fl/util/ZandleDates.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

std::string written(const Text& declaredType, const Value& value, const Text& hint = {})
{
    return BeanUtil::writePropertyValue(Xml("p"), "v", u"n", declaredType, value, hint).write().toStdString();
}

}  // namespace

TEST(BeanUtilTest, PropertiesComeBackAsTheyWere)
{
    const char* const properties[] = {
        R"(<p Name="n" Type="Null"/>)",
        R"(<p Name="n" Type="Color" Value="-11974057"/>)",
        // Half past two, when the clocks had been turned back from three.
        R"(<p Name="n" Type="Date" Value="1729992600123"/>)",
        R"(<p Name="n" Type="Dimension" Value="8.5x11"/>)",
        R"(<p Name="n" Type="Size" Value="1x2"/>)",
        R"(<p Name="n" Type="Font" Value="Arial-BOLD-11"/>)",
        R"(<p Name="n" Type="Format" FormatType="DateFormat" Format="MM-yy"/>)",
        R"(<p Name="n" Type="Image" PathType="file">a.png</p>)",
        R"(<p Name="n" Type="Insets" Value="1,2,3,4"/>)",
        R"(<p Name="n" Type="Position" Value="1.5,2"/>)",
        R"(<p Name="n" Type="TOC" Value="a"/>)",
        R"(<p Name="n" Type="Boolean" Value="true"/>)",
        R"(<p Name="n" Type="Double" Value="0.5"/>)",
        R"(<p Name="n" Type="Long" Value="5"/>)",
        R"(<p Name="n" Type="double[]" Value="1,2.5"/>)",
        R"(<p Name="n" Type="double[]" Value=""/>)",
        R"(<p Name="n" Type="String[]" Value="a,b"/>)",
        R"(<p Name="n" Type="String">a b</p>)",
    };
    for (const char* property : properties) {
        const auto read = BeanUtil::readPropertyValue(Xml::parse(QByteArray(property)));
        ASSERT_TRUE(read) << property;
        const Xml out = BeanUtil::writePropertyValue(Xml("r"), "p", read->name, read->type, read->value);
        EXPECT_EQ(out.write().toStdString(), property);
    }
    EXPECT_FALSE(BeanUtil::readPropertyValue({}));
}

TEST(BeanUtilTest, TheDeclaredTypeDecidesTheForm)
{
    struct Case
    {
        Text declaredType;
        Value value;
        std::string element;
    };
    const Case cases[] = {
        {u"java.awt.Color", kNaN, R"(<v Name="n" Type="Null"/>)"},
        {u"java.util.Date", u"no date at all, but rather a long text", R"(<v Name="n" Type="Null"/>)"},
        {u"java.lang.Number", u"", R"(<v Name="n" Type="String"/>)"},
        {u"java.lang.Number", 0, R"(<v Name="n" Type="String">0</v>)"},
        {u"java.lang.Number", 3, R"(<v Name="n" Type="Double" Value="3"/>)"},
        {u"[D", listOf<Value>({1, 2}), R"(<v Name="n" Type="double[]" Value="1,2"/>)"},
        {u"[Ljava.lang.Object;", listOf<Value>({u"a", 2}),
         R"(<v Name="n" Type="String[]"><Value>a</Value><Value>2</Value></v>)"},
        {u"int", 7, R"(<v Name="n" Type="Integer" Value="7"/>)"},
        {u"quorvane.report.Hyperlink", make<Hyperlink>(u"x"),
         R"(<v Name="n" Type="Hyperlink" Value="x"><Hyperlink Link="x" SendReportParameters="false" )"
         R"(SendSelectionParameters="false" DisablePrompting="false" IsSnapshot="false"/></v>)"},
        {u"something", true, R"(<v Name="n" Type="String">true</v>)"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(written(c.declaredType, c.value), c.element);
    EXPECT_EQ(written(u"java.lang.Number", 0, u"Double"), R"(<v Name="n" Type="Double" Value="0"/>)");
}

TEST(BeanUtilTest, DatesAreReadInEachOfTheirTexts)
{
    const ZandleDateTime date(2012, 5, 17, 10, 20, 30);
    const std::string expected = written(u"Date", date.toString2());
    EXPECT_EQ(expected,
              R"(<v Name="n" Type="Date" Value=")" + textOf(date.toMilliseconds()).utf8() + R"("/>)");
    EXPECT_EQ(written(u"Date", boxed(date)), expected);
    EXPECT_EQ(written(u"Date", boxed(date.getZandleDate())), written(u"Date", u"2012-05-17 00:00:00"));
    for (const Text& none : {Text(u""), Text(u"some day"), Text(u"2012-05-17T10:20:30.000Z")})
        EXPECT_EQ(written(u"Date", none), R"(<v Name="n" Type="Null"/>)");
}

TEST(HyperlinkTest, KeepsItsAttributesAndParameters)
{
    const char* const elements[] = {
        R"(<Hyperlink SendReportParameters="false" SendSelectionParameters="false" DisablePrompting="false" )"
        R"(IsSnapshot="false"/>)",
        R"(<Hyperlink Link="a" TargetFrame="b" ToolTip="" BookmarkName="d" BookmarkUser="e" )"
        R"(SendReportParameters="true" SendSelectionParameters="false" DisablePrompting="true" IsSnapshot="true" )"
        R"(LinkType="8"><ParameterField Name="p" Label="l" Field="f"/>)"
        R"(<ParameterField2 Name="q" Field="g" Type="date"/></Hyperlink>)",
    };
    for (const char* element : elements) {
        const auto link = make<Hyperlink>();
        EXPECT_TRUE(link->parseXML(Xml::parse(QByteArray(element))));
        EXPECT_EQ(link->writeXML(Xml("p")).write().toStdString(), element);
        EXPECT_TRUE(link->equals(link->clone()));
    }
}

TEST(HyperlinkTest, EqualityLeavesOutTheSecondLabel)
{
    const auto a = make<Hyperlink>(u"x");
    const auto b = make<Hyperlink>(u"x");
    a->paraArray = {{u"p", u"one", u"f", {}}};
    b->paraArray = {{u"p", u"two", u"f", {}}};
    EXPECT_TRUE(a->equals(b));
    b->paraArray[0].data = u"g";
    EXPECT_FALSE(a->equals(b));
}

TEST(PresenterRefTest, TextDoesNotDependOnTheOrderOfParameters)
{
    const auto read = [](const char* parameters) {
        const auto presenter = make<PresenterRef>();
        presenter->parseXML(
            Xml::parse(QByteArray(R"(<presenter name="bar">)") + parameters + "</presenter>"));
        return presenter;
    };
    const char* const a = R"(<presenterParameter Name="a" Type="Color" Value="255"/>)";
    const char* const b = R"(<presenterParameter Name="b" Type="Boolean" Value="true"/>)";
    const auto presenter = read((std::string(b) + a).c_str());
    EXPECT_EQ(presenter->toText(), u"bar[(name=a,type=Color,value=255)(name=b,type=Boolean,value=true)]");
    EXPECT_EQ(presenter->toText(), cloneOf(presenter)->toText());
    EXPECT_EQ(presenter->writeXML(Xml("p")).write().toStdString(),
              std::string(R"(<presenter name="bar">)") + a + b + "</presenter>");
}

TEST(FormatTest, OffersFormatsByDataType)
{
    EXPECT_EQ(Format::getFormats(u"byte"),
              (std::vector{Format(u"CurrencyFormat"), Format(u"PercentFormat")}));
    EXPECT_EQ(Format::getFormats(u"time").size(), 16u);
    EXPECT_TRUE(Format::getFormats(u"string").empty());
    EXPECT_FALSE(Format::getFormat(u"DateFormat", u" \n"));
    EXPECT_EQ(Format::getFormat(u"DateFormat", u" yy")->toString(), u" yy");
    EXPECT_EQ(Format::getFormat(u"PercentFormat", u"yy")->toString(), u"PercentFormat");
}
