#include "fl/data/AttributeRef.h"
#include "fl/data/vs/BindingInfo.h"
#include "fl/data/vs/ContainerVSAssemblyInfo.h"
#include "fl/data/vs/ViewsheetVSAssemblyInfo.h"
#include "fl/data/vs/input/ListInputVSAssemblyInfo.h"
#include "fl/data/vs/input/SubmitVSAssemblyInfo.h"
#include "fl/data/vs/output/ImageVSAssemblyInfo.h"
#include "fl/data/vs/output/RangeOutputVSAssemblyInfo.h"
#include "fl/data/vs/output/ShapeVSAssemblyInfo.h"
#include "fl/data/vs/output/TextVSAssemblyInfo.h"
#include "fl/data/vs/selection/CalendarVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/data/vs/selection/TimeInfo.h"
#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"
#include "fl/data/ws/SourceInfo.h"

#include <gtest/gtest.h>

// What views and actions take from the models of a sheet's objects. The wire texts beside the models show
// what goes back to the server.

using namespace fl;

namespace {

Xml element(const char* text)
{
    return Xml::parse(QByteArray(text));
}

template <class T>
Ref<T> read(const char* text)
{
    const Ref<T> info = make<T>();
    EXPECT_TRUE(info->parseXML(element(text)));
    return info;
}

std::vector<Text> texts(const List<Text>& list)
{
    return list ? list->items() : std::vector<Text>();
}

}  // namespace

TEST(ObjectInfosTest, ContainerKnowsItsObjectsAsThePaneDoes)
{
    const auto tab = make<TabVSAssemblyInfo>();
    tab->setAssemblies(listOf<Text>({u"Chart1", u"Table1"}));
    EXPECT_EQ(texts(tab->getAbsoluteAssemblies()), (std::vector<Text>{u"Chart1", u"Table1"}));
    tab->setAbsoluteName(u"Dash1.Inner.Tab1");
    EXPECT_EQ(texts(tab->getAbsoluteAssemblies()),
              (std::vector<Text>{u"Dash1.Inner.Chart1", u"Dash1.Inner.Table1"}));
}

TEST(ObjectInfosTest, ViewsGetWhatTheServerMadeOfTheDesign)
{
    const auto tab = read<TabVSAssemblyInfo>(
        "<a><assemblies><assembly>A</assembly><assembly>B</assembly></assemblies>"
        "<labels><label>First</label></labels><selected>B</selected></a>");
    EXPECT_EQ(texts(tab->getLabels()), (std::vector<Text>{u"First", {}}));
    EXPECT_EQ(tab->getSelected(), u"B");

    const auto selections = read<CurrentSelectionVSAssemblyInfo>(R"(<a viewerCreate="true"/>)");
    EXPECT_TRUE(selections->isAdhocEnabled());
    EXPECT_FALSE(selections->isShowCurrentSelection());

    const auto sheet = read<ViewsheetVSAssemblyInfo>(
        R"(<a><rowHeights>20,x,35</rowHeights><colWidths/><bounds x="1" y="2" width="3"/></a>)");
    ASSERT_EQ(sheet->getRowHeights()->size(), 3);
    EXPECT_EQ(sheet->getRowHeights()->at(2), 35);
    EXPECT_TRUE(std::isnan(sheet->getRowHeights()->at(1)));
    EXPECT_TRUE(sheet->getColWidths()->isEmpty());
    EXPECT_EQ(sheet->getAssemblyBounds()->y, 2);
    EXPECT_TRUE(std::isnan(sheet->getAssemblyBounds()->height));
    EXPECT_FALSE(sheet->getPixelSize());

    const auto image = read<ImageVSAssemblyInfo>(
        R"(<a shadow="true" highlightFg="0xFF0000" highlightFont="Arial-BOLD-9"><displayValue>5</displayValue>)"
        R"(<image>i</image><scaleInfo scaleImage="true"><scale9 top="4"/></scaleInfo></a>)");
    EXPECT_TRUE(image->isShadow() && image->isScaleImage() && !image->isTile());
    EXPECT_EQ(image->getHighlightForeground(), 0xFF0000);
    EXPECT_TRUE(std::isnan(image->getHighlightBackground()));
    EXPECT_EQ(image->getHighlightFont()->getSize(), 9);
    EXPECT_EQ(image->getDisplayValue(), u"5");
    EXPECT_EQ(image->getImage(), u"i");
    EXPECT_EQ(image->getScale9(), Insets(4, 0, 0, 0));

    const auto gauge = read<GaugeVSAssemblyInfo>(
        "<a><ranges><rangeValue>10</rangeValue><rangeValue>20.5</rangeValue></ranges>"
        "<rangeColors><rangeColor>255</rangeColor></rangeColors></a>");
    EXPECT_EQ(gauge->getRanges()->items(), (std::vector<double>{10, 20.5}));
    EXPECT_EQ(gauge->getRangeColors()->items(), (std::vector<double>{255}));

    const auto combo = read<ComboBoxVSAssemblyInfo>("<a><labels><label/><label>B</label></labels></a>");
    EXPECT_EQ(texts(combo->getLabels()), (std::vector<Text>{{}, u"B"})) << "an empty label is none";
}

TEST(ObjectInfosTest, ClicksGoToTheServerWhereSomethingFollows)
{
    const struct
    {
        const char* text;
        bool isClickable;
    } cases[] = {
        {"<a/>", false},
        {"<a><hyperlinks><hyperlink><name>a</name></hyperlink></hyperlinks></a>", true},
        {"<a><onClick>f()</onClick></a>", true},
        {R"(<a scriptEnabled="false"><onClick>f()</onClick></a>)", false},
        {R"(<a popOption="0" popOptionValue="1"/>)", true},
        {R"(<a popOption="1"/>)", true},
        {R"(<a popOption="0" popOptionValue="0"/>)", false},
    };
    for (const auto& [text, isClickable] : cases)
        EXPECT_EQ(read<TextVSAssemblyInfo>(text)->isClickable(), isClickable) << text;
    EXPECT_FALSE(read<SubmitVSAssemblyInfo>(R"(<a popOption="1"/>)")->isClickable());
}

TEST(ObjectInfosTest, OutputComesFromTheTableOfItsBinding)
{
    const auto text = make<TextVSAssemblyInfo>();
    EXPECT_FALSE(text->getSourceInfo());
    text->setScalarBindingInfo(make<ScalarBindingInfo>());
    EXPECT_FALSE(text->getSourceInfo());
    text->getBindingInfo()->setTableName(u"Orders");
    EXPECT_EQ(text->getSourceInfo()->getType(), SourceInfo::ASSET);
    EXPECT_EQ(text->getSourceInfo()->toView(), u"Orders");
}

TEST(ObjectInfosTest, SourceIsNamedByWhatHoldsIt)
{
    SourceInfo source(SourceInfo::QUERY, u"ds1", u"q", u"f");
    EXPECT_EQ(source.toView(), u"ds1.f.q");
    EXPECT_EQ(source.toText(), u"ds1.q");
    EXPECT_TRUE(source.equals(make<SourceInfo>(SourceInfo::QUERY, u"ds1", u"q"))) << "but for properties";
    source.setType(SourceInfo::NONE);
    EXPECT_EQ(source.toView(), u"q");
    EXPECT_TRUE(source.isEmpty());
}

TEST(ObjectInfosTest, RoundCornerFallsBackToTheDesign)
{
    EXPECT_EQ(read<RectangleVSAssemblyInfo>(R"(<a roundCornerValue="10"/>)")->getRoundCorner(), 10);
    EXPECT_EQ(
        read<RectangleVSAssemblyInfo>(R"(<a roundCornerValue="10" roundCorner="4"/>)")->getRoundCorner(), 4);
}

TEST(ObjectInfosTest, ChangedSingleSelectionOverrulesTheServers)
{
    const auto info = read<SelectionVSAssemblyInfo>(R"(<a singleSelection="true"/>)");
    info->setSingleSelectionValue(false);
    EXPECT_EQ(info->writeXML(Xml("a")).attribute("singleSelection"), u"true");
    info->setSingleSelectionValue(true);
    info->setSingleSelectionValue(false);
    EXPECT_FALSE(info->writeXML(Xml("a")).hasAttribute("singleSelection"));
}

TEST(ObjectInfosTest, ValuesBehindTheElementWin)
{
    // The element comes in one piece, then the values: one, "Ab".
    const QByteArray list = QByteArray::fromHex(
        "0000000000000000405900000000000000000001000173"
        "000000010000000001 7ff8000000000000 0000000002 000241620101"
        "000000010000000000000000");
    const auto withElement = [](const QByteArray& text, const QByteArray& rest) {
        return QByteArray::fromHex("00000001") + char(text.size() >> 8) + char(text.size()) + text + rest;
    };

    SelectionListVSAssemblyInfo info;
    ByteReader bytes(
        withElement("<assemblyInfo ncolumn=\"2\"><SelectionList><selectionValues/></SelectionList>"
                    "</assemblyInfo>",
                    list));
    EXPECT_TRUE(info.parseData(bytes));
    EXPECT_EQ(info.getColumnCount(), 2);
    EXPECT_EQ(info.getSelectionList()->getSelectionValue(0)->getLabel(), u"Ab");

    // A root without label and value, then the same list.
    SelectionTreeVSAssemblyInfo tree;
    ByteReader treeBytes(
        withElement("<assemblyInfo mode=\"1\"/>",
                    QByteArray::fromHex("0000000000000000017ff800000000000001010101") + list));
    EXPECT_TRUE(tree.parseData(treeBytes));
    EXPECT_EQ(tree.getCompositeSelectionValue()->getNode(u"0")->getLabel(), u"Ab");
    EXPECT_EQ(treeBytes.left(), 0);
}

TEST(ObjectInfosTest, CalendarKeepsItsDesignedSizeUnderTheServers)
{
    const char* const designed = R"(<a pixelWidth="100" pixelHeight="50"/>)";
    const auto plain = read<CalendarVSAssemblyInfo>(designed);
    plain->setPixelSize(Dimension(200, 50));
    EXPECT_EQ(plain->writeXML(Xml("a")).attribute("pixelWidth"), u"200");

    const auto info = read<CalendarVSAssemblyInfo>(
        R"(<a pixelWidth="100" pixelHeight="50" rtpixelWidth="10" rtpixelHeight="5"/>)");
    EXPECT_EQ(info->getPixelSize(), Dimension(10, 5));
    info->setPixelSize(Dimension(20, 5));
    EXPECT_EQ(info->getPixelSize(), Dimension(20, 5));
    EXPECT_EQ(info->writeXML(Xml("a")).attribute("pixelWidth"), u"100");
    EXPECT_FALSE(as<TitledVSAssemblyInfo>(info)) << "its title isn't edited like others";
}

TEST(ObjectInfosTest, TimeSliderMovesItsRange)
{
    const auto slider = make<TimeSliderVSAssemblyInfo>();
    slider->setCurrentPos(0);
    EXPECT_EQ(slider->getCurrentPos(), 0);

    const auto ticks = make<SelectionList>();
    for (int i = 0; i < 10; ++i) {
        ticks->addSelectionValue(make<SelectionValue>(platform::numberText(i)));
        ticks->getSelectionValue(i)->setState(SelectionValue::STATE_INCLUDED);
    }
    slider->setSelectionList(ticks);
    slider->setCurrentPos(2);
    EXPECT_EQ(slider->getCurrentPos(), 0) << "without a length";

    const auto selected = [&] {
        std::string marks;
        for (const auto& tick : *ticks->getSelectionValues()) {
            EXPECT_TRUE(tick->isIncluded());
            marks += tick->isSelected() ? 'x' : '.';
        }
        return marks;
    };
    slider->setTimeInfo(make<SingleTimeInfo>());
    const struct
    {
        double position;
        double length;
        const char* selected;
    } cases[] = {
        {2, 3, "..xxx....."}, {10, 3, "..xxx....."}, {-1, 3, "..xxx....."},   {kNaN, 3, "..xxx....."},
        {8, 3, "........xx"}, {2, 0, "..x......."},  {1, kNaN, ".xxx......"},  // the designed length
    };
    for (const auto& [position, length, marks] : cases) {
        slider->getTimeInfo()->setLength(length);
        slider->setCurrentPos(position);
        EXPECT_EQ(selected(), marks) << position << ", " << length;
    }
    EXPECT_EQ(slider->getCurrentPos(), 1);
}

TEST(ObjectInfosTest, SelectionsNameTheirColumns)
{
    const auto column = make<AttributeRef>(u"T", u"a");
    const auto list = make<SelectionListVSAssemblyInfo>();
    EXPECT_TRUE(list->getDataRefs()->isEmpty());
    list->setDataRef(column);
    EXPECT_EQ(list->getDataRefs()->at(0), column);

    const auto slider = make<TimeSliderVSAssemblyInfo>();
    EXPECT_TRUE(slider->getDataRefs()->isEmpty());
    const auto info = make<SingleTimeInfo>();
    info->setDataRef(column);
    slider->setTimeInfo(info);
    EXPECT_EQ(slider->getDataRefs()->at(0), column);
}
