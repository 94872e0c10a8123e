#include "fl/data/vs/format/FormatContainer.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/graph/VSTextFormats.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/data/ws/ColumnInfo.h"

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

    // A composite format defines all its values.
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
    // A line style that isn't set stays unset, and "none" becomes a thin line.
    format.applyFontSetting(
        {.style = ZandleFont::UNDERLINE, .apply = true, .font = ZandleFont(u"Arial", 11, 0, 0)});
    EXPECT_EQ(format.getFont()->getUnderlineStyle(), ZandleConstants::THIN_LINE);
}

namespace {

// The elements of a document, each read into a new object.
template <class T>
std::vector<Ref<T>> readAll(const QByteArray& elements)
{
    std::vector<Ref<T>> all;
    const Xml document = Xml::parse("<all>" + elements + "</all>");
    for (const Xml& element : platform::elements(document)) {
        all.push_back(make<T>());
        EXPECT_TRUE(all.back()->parseXML(element));
    }
    return all;
}

}  // namespace

TEST(VSCSSFormatTest, ReadsWhatRepeatsAlike)
{
    const auto format = [](const QByteArray& content) {
        return "<VSCSSFormat class='quorvane.uql.viewsheet.VSCSSFormat' cssID='i'>" + content +
               "</VSCSSFormat>";
    };
    // Formats don't share what one of them changes.
    const QByteArray attributes =
        "<cssAttributes><cssAttribute><key>k</key><value>v</value></cssAttribute></cssAttributes>";
    for (const auto& read : readAll<VSCSSFormat>(format(attributes).repeated(5))) {
        EXPECT_EQ(read->getCSSAttributes()->get(u"k"), u"v");
        read->addCSSAttribute(u"k", u"w");
    }

    // A value that an element leaves out stays as it was.
    const Xml sheet = Xml::parse("<all>" + format("").repeated(5) + "</all>");
    for (const Xml& element : platform::elements(sheet)) {
        const auto fresh = make<VSCSSFormat>(), used = make<VSCSSFormat>();
        used->parseXML(Xml::parse(format("<border top='1' bottom='2' left='3' right='4'/>")));
        fresh->parseXML(element);
        used->parseXML(element);
        EXPECT_EQ(fresh->getCSSID(), u"i");
        EXPECT_FALSE(fresh->getBorders());
        EXPECT_TRUE(used->getBorders());
    }
}

TEST(TableDataPathTest, ReadsWhatLooksAlikeOnceParsed)
{
    // A parser that works in place leaves the same bytes of both elements.
    const auto path = [](const QByteArray& level) {
        return "<tableDataPath>" + level +
               "<index>0</index><col>true</col><row>true</row><type>512</type><dtype>string</dtype><path/>"
               "</tableDataPath>";
    };
    const QByteArray two = path("<level >2</level>");
    const auto paths = readAll<TableDataPath>(two.repeated(3) + path("<level>>2</level>") + two);
    EXPECT_EQ(paths[2]->level, 2);
    EXPECT_TRUE(std::isnan(paths[3]->level));
}

namespace {

// Stands for a kind of object by its name alone.
class TableDouble : public VSAssemblyInfo
{
    CLASS_NAME(TableDouble, VSAssemblyInfo, "test.TableDouble",
               "quorvane.uql.viewsheet.internal.TableVSAssemblyInfo")
};
class EmbeddedTableDouble : public TableDouble
{
    CLASS_NAME(EmbeddedTableDouble, TableDouble, "test.EmbeddedTableDouble", "test.EmbeddedTableDouble")
};

}  // namespace

TEST(VSFormatTest, DefaultsFollowTheKindOfObject)
{
    const std::string plain = "Arial-PLAIN-11";
    const struct
    {
        Ref<Object> info;
        bool isTitle, isCell;
        std::string font;
        bool hasBorders, isWhite;
    } cases[] = {
        {{}, false, false, plain, false, false},
        {{}, true, false, "Arial-BOLD-11", true, true},
        {make<CalendarVSAssemblyInfo>(), true, false, "Arial-BOLD-11", true, true},
        {make<CalendarVSAssemblyInfo>(), false, false, plain, true, true},
        {make<CalendarVSAssemblyInfo>(), false, true, plain, false, false},
        {make<SelectionListVSAssemblyInfo>(), false, false, plain, true, true},
        {make<SelectionListVSAssemblyInfo>(), false, true, "Arial-PLAIN-10", false, false},
        {make<SelectionTreeVSAssemblyInfo>(), false, false, plain, false, false},
        {make<EmbeddedTableDouble>(), false, false, plain, true, false},
        {make<EmbeddedTableDouble>(), false, true, plain, false, false},
        {make<ColumnInfo>(), false, false, plain, true, false},
    };
    for (const auto& [info, isTitle, isCell, font, hasBorders, isWhite] : cases) {
        SCOPED_TRACE(std::string(info ? info->classInfo().name : "none") + (isTitle ? ", title" : "") +
                     (isCell ? ", cell" : ""));
        const Ref<VSFormat> format = VSFormat::getDefaultFormat(info, isTitle, isCell);
        EXPECT_EQ(format->getFontValue()->toString().utf8(), font);
        EXPECT_TRUE(format->isFontValueDefined());
        EXPECT_EQ(format->isBordersValueDefined() && format->isBorderColorsValueDefined(), hasBorders);
        EXPECT_EQ(format->getBackground() == 0xFFFFFF, isWhite);
    }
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

namespace {

// Two cells of a table and a text of a chart, as their views register them.
class FormatContainerTest : public testing::Test
{
protected:
    FormatContainerTest()
    {
        for (const Text& name : {Text(u"Table"), Text(u"Table"), Text(u"Chart")}) {
            const auto provider = make<FormatProvider>();
            provider->objName = name;
            provider->format = make<VSCompositeFormat>();
            provider->propertyChange = [this](const FormatChange& change) { changes_.push_back(change); };
            providers_.push_back(provider);
        }
    }

    VSFormat& user(int place) { return *providers_[place]->format->getUserDefinedFormat(); }

    FormatContainer::Providers providers_;
    std::vector<FormatChange> changes_;
};

}  // namespace

TEST_F(FormatContainerTest, TellsOfEachChangeOnce)
{
    const auto all = make<FormatContainer>(providers_);
    all->setForegroundValue(u"5");
    all->setBackgroundValue(u"7");
    all->setFont(ZandleFont(u"Arial", 9), false);
    ASSERT_EQ(changes_.size(), 3u);
    std::string marks;
    for (const FormatChange& change : changes_) {
        EXPECT_EQ(change.property, u"setForegroundValue");
        EXPECT_EQ(change.value, Value(u"5"));
        EXPECT_TRUE(change.lockID.isFilled() && change.lockID == changes_[0].lockID);
        EXPECT_EQ(change.format->getForeground(), 5);
        EXPECT_EQ(change.format->getBackground(), 7);
        marks += change.isLast ? 'L' : change.isLastOfObject ? 'l' : '-';
    }
    EXPECT_EQ(marks, "-lL");

    changes_.clear();
    all->applyFontSetting({.size = 14});
    ASSERT_EQ(changes_.size(), 3u);
    ASSERT_TRUE(changes_[0].fontSetting) << "a chart applies it to each of its texts";
    EXPECT_EQ(changes_[0].fontSetting->size, 14);

    changes_.clear();
    make<FormatContainer>(FormatContainer::Providers{providers_[0]})->setWrapping(true);
    ASSERT_EQ(changes_.size(), 1u);
    EXPECT_TRUE(changes_[0].isLast && changes_[0].isLastOfObject && !changes_[0].lockID);
}

TEST_F(FormatContainerTest, HasTheValuesThatAllShare)
{
    const auto one = make<FormatContainer>(FormatContainer::Providers{providers_[0]});
    EXPECT_TRUE(std::isnan(one->getBackground()));
    const auto all = make<FormatContainer>(providers_);
    EXPECT_EQ(all->getBackground(), 0) << "unset numbers differ";
    EXPECT_EQ(all->getAlignment(), 9);
    user(0).setAlignment(1);
    EXPECT_EQ(all->getAlignment(), 0);

    user(0).setFont(ZandleFont(u"Arial", 9));
    user(0).setFontValue(ZandleFont(u"Arial", 9));
    EXPECT_EQ(all->getFont()->getSize(), 9) << "the first one's";
    VSFormat part;
    part.copyDefaultFormat(*all);
    EXPECT_EQ(part.getFont()->getSize(), 9);
    EXPECT_FALSE(all->getFontValue());

    for (int i = 0; i < 3; ++i)
        user(i).setPresenter(make<PresenterRef>());
    EXPECT_TRUE(one->getPresenter());
    EXPECT_FALSE(all->getPresenter());

    // Layers are the same when their alignments are.
    EXPECT_FALSE(all->getUserDefinedFormat()->getPresenter());
    user(0).setAlignment(9);
    EXPECT_TRUE(all->getUserDefinedFormat()->getPresenter());
}

TEST_F(FormatContainerTest, MergesAFormatIntoAll)
{
    const auto all = make<FormatContainer>(providers_);
    user(1).setForegroundValue(u"5");
    const auto edited = make<VSCompositeFormat>();
    edited->setDefaultFormat(VSFormat::getDefaultFormat({}));
    edited->getUserDefinedFormat()->setBordersValue(Insets(1, 1, 1, 1));
    edited->getCSSFormat()->setCSSType(u"t");
    all->copyFormat0(*edited, all);

    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(user(i).getBordersValue(), Insets(1, 1, 1, 1));
        EXPECT_FALSE(user(i).isAlphaValueDefined()) << "it was the same";
        EXPECT_EQ(providers_[i]->format->getCSSFormat()->getCSSType(), u"t");
    }
    EXPECT_NE(providers_[0]->format->getCSSFormat(), providers_[1]->format->getCSSFormat());
    ASSERT_EQ(changes_.size(), 3u);
    EXPECT_EQ(changes_[0].property, u"");
    EXPECT_EQ(changes_[0].target, all);
}

TEST_F(FormatContainerTest, OffersWhatAllCanChange)
{
    const auto all = make<FormatContainer>(providers_);
    EXPECT_TRUE(all->isFontEnabled() && all->isBorderEnabled());
    EXPECT_FALSE(all->isPresenterEnabled() || all->isChartType());
    providers_[1]->fontEnabled = false;
    EXPECT_FALSE(all->isFontEnabled());
    providers_[2]->format = make<VSCompositeTextFormat>();
    EXPECT_FALSE(make<FormatContainer>(providers_)->isBorderEnabled());

    EXPECT_FALSE(all->getDataPath());
    providers_[1]->datapath = make<TableDataPath>();
    EXPECT_EQ(all->getDataPath(), providers_[1]->datapath);
}
