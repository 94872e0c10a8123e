#include "fl/data/vs/graph/VSTextFormats.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

const std::string kClass = "class=\"quorvane.uql.viewsheet.graph.";

template <class T>
Ref<T> read(const std::string& text)
{
    const Ref<T> format = make<T>();
    EXPECT_TRUE(format->parseXML(Xml::parse(QByteArray::fromStdString(text))));
    return format;
}

std::string written(const XMLSerializable& format)
{
    return format.writeXML(Xml("a")).write().toStdString();
}

Ref<CompositeTextFormat> composite(const std::string& layers)
{
    return read<CompositeTextFormat>("<compositeTextFormat " + kClass + "CompositeTextFormat\">" + layers +
                                     "</compositeTextFormat>");
}

}  // namespace

TEST(ChartTextFormatTest, TravelsWithWhatIsSet)
{
    const std::string flags = R"( fontDefined="false" colorDefined="false" bgDefined="false" )"
                              R"(rotationDefined="false" alignDefined="false" alphaDefined="false")";
    EXPECT_EQ(
        written(*read<TextFormat>(R"(<textFormat align="0"/>)")),
        "<textFormat " + kClass + "TextFormat\"" + flags + " alpha=\"100\"><XFormatInfo/></textFormat>");

    const std::string texts[] = {
        "<textFormat " + kClass +
            R"(TextFormat" fontDefined="true" colorDefined="true" bgDefined="true" rotationDefined="true" )"
            R"(alignDefined="true" alphaDefined="true" color="-1" bg="255" alpha="50" font="Arial-BOLD-9" )"
            R"(rotation="-22.5" align="36"><XFormatInfo><format>DateFormat</format><formatSpec>yyyy)"
            R"(</formatSpec></XFormatInfo></textFormat>)",
        "<cssTextFormat " + kClass +
            R"(CSSTextFormat" cssType="t" cssID="i" cssClass="c" colorDefined="true" bgDefined="false" )"
            R"(alphaDefined="true" fontDefined="false" alignDefined="true" color="1" align="9">)"
            R"(<idCollection>a,b</idCollection><classCollection>c</classCollection><cssAttributes>)"
            R"(<cssAttribute><key>axis</key><value>x</value></cssAttribute></cssAttributes></cssTextFormat>)",
    };
    EXPECT_EQ(written(*read<TextFormat>(texts[0])), texts[0]);
    EXPECT_EQ(written(*read<CSSTextFormat>(texts[1])), texts[1]);
    const auto format =
        composite("<cssFormat>" + texts[1] + "</cssFormat><userFormat>" + texts[0] + "</userFormat>");
    EXPECT_EQ(written(*format->getUserDefinedFormat()), texts[0]);
    EXPECT_EQ(written(*format->getCSSFormat()), texts[1]);
    EXPECT_TRUE(format->equals(format->clone()));
    EXPECT_FALSE(format->parseXML(Xml("compositeTextFormat")));
}

TEST(ChartTextFormatTest, TakesEachValueFromTheHighestLayerThatDefinesIt)
{
    const auto format = make<CompositeTextFormat>();
    EXPECT_EQ(format->getColor(), -11974057);
    EXPECT_EQ(format->getFont()->toString(), u"SansSerif-PLAIN-10");
    EXPECT_EQ(format->getAlpha(), 100);
    EXPECT_TRUE(std::isnan(format->getBackground()));

    format->getCSSFormat()->parseXML(Xml::parse(
        QByteArray(R"(<cssTextFormat colorDefined="true" color="7" alignDefined="true" align="9"/>)")));
    EXPECT_EQ(format->getColor(), 7);
    EXPECT_EQ(format->getAlignment(), 9);
    format->getDefaultFormat()->setRotation(90);
    EXPECT_EQ(format->getAlignment(), 36) << "it turns with the text";
    format->getUserDefinedFormat()->setAlignment(9);
    EXPECT_EQ(format->getAlignment(), 9);
    format->getUserDefinedFormat()->setColor(kNaN);
    EXPECT_TRUE(std::isnan(format->getColor())) << "NaN is defined, too";
}

TEST(ChartTextFormatTest, ServerLeavesOutWhatStays)
{
    const auto format = composite("<defaultFormat><textFormat/></defaultFormat>");
    EXPECT_EQ(format->getColor(), -11974057);
    EXPECT_EQ(format->getFont()->getUnderlineStyle(), -1);
    EXPECT_FALSE(format->getDefaultFormat()->isColorDefined());
}

TEST(VSTextFormatTest, ChangesTheChartsOwnFormat)
{
    const auto text = make<CompositeTextFormat>();
    const auto format = make<VSCompositeTextFormat>(text);
    const Ref<VSFormat> user = format->getUserDefinedFormat();
    EXPECT_EQ(user->getBackgroundValue(), u"NaN");
    user->setForegroundValue(u"0xFF");
    EXPECT_EQ(text->getColor(), 255);
    EXPECT_EQ(format->getForegroundValue(), u"255");
    user->setForegroundValue(u"=x");
    EXPECT_TRUE(std::isnan(text->getColor()) && text->getUserDefinedFormat()->isColorDefined());
    user->applyFontSetting({.style = ZandleFont::BOLD, .apply = true});
    EXPECT_EQ(text->getFont()->toString(), u"Arial-BOLD-11");

    const Ref<VSCompositeFormat> copy = cloneOf(Ref<VSCompositeFormat>(format));
    EXPECT_TRUE(copy->equals(format));
    copy->getUserDefinedFormat()->setAlpha(5);
    EXPECT_EQ(text->getAlpha(), 100) << "a copy has a format of its own";
    EXPECT_FALSE(format->equals(make<VSCompositeFormat>()));

    format->resetFormat();
    EXPECT_EQ(text->getColor(), -11974057);
}

TEST(VSTextFormatTest, TakesOverAnObjectsFormat)
{
    const auto text = make<CompositeTextFormat>();
    const auto format = make<VSCompositeTextFormat>(text);
    const auto object = make<VSCompositeFormat>();
    object->getUserDefinedFormat()->setBackgroundValue(u"5");
    object->getCSSFormat()->setCSSType(u"t");
    format->copyFormat(*object, false);
    EXPECT_EQ(text->getBackground(), 5);
    EXPECT_FALSE(text->getUserDefinedFormat()->isFontDefined()) << "as in the object";
    EXPECT_FALSE(text->getCSSFormat()->getCSSType()) << "a chart has a style sheet of its own";

    // A composite format defines all its values.
    format->getUserDefinedFormat()->copyFormat(*object, false);
    EXPECT_TRUE(text->getUserDefinedFormat()->isFontDefined());
}
