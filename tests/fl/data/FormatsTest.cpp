#include "fl/data/vs/FormatInfo.h"
#include "fl/data/vs/VSAssemblyInfo.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(VSFormatTest, DesignColourThatIsANumberIsTheRuntimeColour)
{
    VSFormat format;
    format.setForegroundValue(u"0x505050");
    EXPECT_EQ(format.getForeground(), 5263440);
    format.setForegroundValue(u"=x");
    EXPECT_EQ(format.getForeground(), 0);
    format.setBackgroundValue(u"=x");
    EXPECT_TRUE(std::isnan(format.getBackground()));
    EXPECT_TRUE(format.isBackgroundValueDefined() && !format.isBackgroundDefined());
}

TEST(VSFormatTest, CopiesWhatBelongsToTheTextUnlessAskedForAll)
{
    const auto source = make<VSFormat>();
    source->setAlignmentValue(4);
    source->setFormatValue(u"DateFormat");
    VSFormat text;
    text.copyFormat(*source, false);
    EXPECT_EQ(text.getFormatValue(), u"DateFormat");
    EXPECT_EQ(text.getAlignmentValue(), 9);
    EXPECT_FALSE(text.isFontValueDefined()) << "a layer's own flags come along";
    VSFormat all;
    all.copyFormat(*source, true);
    EXPECT_EQ(all.getAlignmentValue(), 4);

    // A composite defines everything.
    text.copyFormat(*make<VSCompositeFormat>(), false);
    EXPECT_TRUE(text.isFontValueDefined());
    EXPECT_FALSE(text.isAlignmentValueDefined());
}

TEST(VSFormatTest, MarksWhatDiffersFromTheLayerBefore)
{
    VSFormat old;
    old.setWrappingValue(false);
    VSFormat edited;
    edited.setWrappingValue(false);
    edited.setBackgroundValue(u"1");
    edited.setAlphaValue(100);
    edited.setDefined(old);
    EXPECT_TRUE(edited.isBackgroundValueDefined());
    EXPECT_TRUE(edited.isWrappingValueDefined()) << "defined in both";
    EXPECT_FALSE(edited.isAlphaValueDefined()) << "as it was";
}

TEST(VSFormatTest, ChangesOneStyleOfAFont)
{
    VSFormat format;
    format.applyFontSetting({.style = ZandleFont::BOLD, .apply = true});
    format.applyFontSetting({.size = 14});
    EXPECT_EQ(format.getFontValue()->toString(), u"Arial-BOLD-14");
    format.applyFontSetting({.style = ZandleFont::BOLD});
    EXPECT_EQ(format.getFont()->toString(), u"Arial-PLAIN-14");
    // An unset line style stays, none becomes a thin line.
    format.applyFontSetting(
        {.style = ZandleFont::UNDERLINE, .apply = true, .font = ZandleFont(u"Arial", 11, 0, 0)});
    EXPECT_EQ(format.getFont()->getUnderlineStyle(), ZandleConstants::THIN_LINE);
}

TEST(VSCompositeFormatTest, TakesEachValueFromTheHighestLayerThatDefinesIt)
{
    VSCompositeFormat format;
    EXPECT_EQ(format.getAlignment(), 9);

    Xml css = Xml::parse(QByteArray(R"(<VSCSSFormat class="quorvane.uql.viewsheet.VSCSSFormat" bgColor="7"
        backgroundDefined="true" align="4" alignmentDefined="true" font="Arial-PLAIN-11" fontDefined="true"/>)"));
    EXPECT_TRUE(format.getCSSFormat()->parseXML(css));
    EXPECT_EQ(format.getBackground(), 7);
    EXPECT_FALSE(format.getBackgroundValue()) << "not defined as a design value";

    format.getUserDefinedFormat()->setAlignmentValue(2);
    EXPECT_EQ(format.getAlignmentValue(), 2);
    EXPECT_EQ(format.getAlignment(), 9) << "the runtime value of the layer that has the design value";
}

TEST(VSCompositeFormatTest, ScalesTheFontButNotTheOriginal)
{
    VSCompositeFormat format;
    EXPECT_TRUE(format.parseXML(Xml::parse(QByteArray(
        R"(<VSCompositeFormat class="quorvane.uql.viewsheet.VSCompositeFormat" rscaleFont="0.75"/>)"))));
    EXPECT_EQ(format.getFont()->getSize(), 8.25);
    EXPECT_EQ(format.getOriginalFont()->getSize(), 11);
}

TEST(FormatInfoTest, PartFollowsItsObject)
{
    const auto info = make<VSAssemblyInfo>();
    const auto object = make<VSCompositeFormat>();
    const auto title = make<VSCompositeFormat>();
    const auto path = make<TableDataPath>(-1, TableDataPath::TITLE);
    const Ref<FormatInfo> formats = info->getFormatInfo();
    formats->setFormat(path, title);
    EXPECT_EQ(formats->getFormat(*path, false)->getBackgroundValue(), Text()) << "no object format yet";

    info->setFormat(object);
    object->getUserDefinedFormat()->setBackgroundValue(u"5");
    EXPECT_TRUE(std::isnan(title->getBackground()));
    EXPECT_EQ(formats->getFormat(*path, false)->getBackground(), 5);
    object->getUserDefinedFormat()->setBackgroundValue(u"6");
    EXPECT_EQ(formats->getFormat(*path, false)->getBackground(), 6);

    EXPECT_FALSE(formats->getFormat(TableDataPath(), false));
    info->setFormat({});
    EXPECT_EQ(formats->getPaths().size(), 1u);
}

TEST(FormatInfoTest, KeepsFormatsOfARunningTableToItself)
{
    const auto formats = make<FormatInfo>();
    const auto running = make<VSCompositeFormat>();
    running->setTableRuntimeMode(true);
    formats->setFormat(make<TableDataPath>(), running);
    formats->setFormat(TableDataPath::OBJECTPATH, make<VSCompositeFormat>());
    EXPECT_EQ(cloneOf(formats)->getPaths().size(), 1u);
}

TEST(VSAssemblyInfoTest, CopyKeepsWhetherItIsShown)
{
    const auto info = make<VSAssemblyInfo>();
    EXPECT_TRUE(info->parseXML(Xml::parse(QByteArray(
        R"(<assemblyInfo><visible value="false">show</visible><actionNames>Open^Close</actionNames></assemblyInfo>)"))));
    EXPECT_FALSE(info->isVisible());
    EXPECT_FALSE(cloneOf(info)->isVisible());
    EXPECT_FALSE(info->isActionVisible(u"Open"));
    EXPECT_TRUE(info->isActionVisible(u"open"));
    EXPECT_FALSE(info->isActionVisible(u""));
    EXPECT_TRUE(info->equals(cloneOf(info)));
}
