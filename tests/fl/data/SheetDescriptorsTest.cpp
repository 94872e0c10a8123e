#include "fl/Class2.h"
#include "fl/data/vs/SchedulePieces.h"
#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/data/vs/VSBookmarkInfo.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/data/vs/ViewsheetInfo.h"
#include "fl/data/vs/output/OutputVSAssemblyInfo.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/data/vs/vslayout/PrintInfo.h"
#include "fl/data/vs/vslayout/VSAssemblyLayout.h"
#include "fl/util/ItemList.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

std::string written(const XMLSerializable& object)
{
    return object.writeXML(Xml("a")).write().toStdString();
}

Ref<VSAssemblyLayout> entry(const Text& name)
{
    return make<VSAssemblyLayout>(name, Position(25, 10), Dimension(100, 50));
}

Ref<ViewsheetLayout> layoutFor(const Text& id, std::initializer_list<Text> devices)
{
    const auto layout = make<ViewsheetLayout>();
    layout->setID(id);
    layout->setDeviceIds(listOf<Text>(devices));
    return layout;
}

}  // namespace

TEST(SchedulePiecesTest, MailIsWrittenForTheServer)
{
    const auto email = make<EmailInfo>();
    email->setEmails(u"a@b.com; ann");
    email->setFrom(u"me@x.org");
    email->setFrom(u"");
    email->setMatchLayout(true);
    email->setMessage(u"Hi\nyou+1");
    email->setSubject(u"Q1 100%");
    EXPECT_EQ(written(*email),
              R"(<MailTo class="quorvane.vrel.schedule.EmailInfo" email="a@b.com; ann" from="me@x.org" )"
              R"(format="PDF" compressFile="false" matched="true" message="Hi[2b][2b]nyou[2b]1" )"
              R"(subject="Q1 100[25]"/>)");

    email->setPassword(u"p");
    EXPECT_NE(written(*email).find("password=\"p\""), std::string::npos);
    email->setFileFormat(u"");
    EXPECT_EQ(written(*email).find("password"), std::string::npos) << "there is no attachment";
}

TEST(SchedulePiecesTest, BookmarkNeedsAnOwner)
{
    ViewsheetAction action;
    action.setViewsheet(u"1^128^__NULL__^a/b");
    action.setBookMarkName(u"\"a\" & b");
    EXPECT_EQ(written(action), R"(<Action type="Viewsheet" viewsheet="1^128^__NULL__^a[2f]b" )"
                               R"(class="quorvane.vrel.schedule.ViewsheetAction"/>)");
    action.setBookMarkUser(u"ann");
    action.setBookMarkType(1);
    action.setEmail(make<EmailInfo>());
    const Xml element = action.writeXML(Xml("a"));
    EXPECT_EQ(element.attribute("bookmarkName"), u"\"a\" & b");
    EXPECT_EQ(element.attribute("bookmarkType"), u"1");
    EXPECT_TRUE(element.firstElement().is("MailTo"));
}

TEST(SchedulePiecesTest, ConditionSaysWhatItsTypeNeeds)
{
    const auto condition = TimeCondition::at(7, 5);
    condition->setWeekdayOnly(true);
    condition->setDaysOfWeek(listOf<double>({1, 7}));
    condition->setMonthsOfYear(listOf<double>({0, 11}));
    condition->setDayOfMonth(-1);
    const auto expect = [&](int type, const std::string& rest) {
        condition->setType(type);
        EXPECT_EQ(
            written(*condition),
            "<Condition type=\"TimeCondition\" timeType=\"" + std::to_string(type) +
                "\" class=\"quorvane.vrel.schedule.TimeCondition\" hour=\"7\" minute=\"5\" second=\"0\"" +
                rest + "/>");
    };
    expect(TimeCondition::EVERY_DAY, R"( weekday="true")");
    expect(TimeCondition::EVERY_MONTH, R"( dayOfMonth="-1" monthsOfYear="0,11")");
    condition->setInterval(1);
    expect(TimeCondition::EVERY_WEEK, R"( daysOfWeek="1,7" interval="1")");
    expect(TimeCondition::EVERY_HOUR, "");
}

TEST(BookmarkTest, IsFoundInAListByEitherNameOfItsClass)
{
    Class2::addClass<VSBookmarkInfo>();
    ItemList list;
    list.parseXML(Xml::parse(QByteArray(
        R"(<list><bookmarkInfo class="quorvane.uql.viewsheet.VSBookmarkInfo"><name>a</name></bookmarkInfo>)"
        R"(<bookmarkInfo classname="quorvane.uql.viewsheet.VSBookmarkInfo"><name>a</name><readOnly>false)"
        R"(</readOnly></bookmarkInfo></list>)")));
    const auto first = list.getItem(0).object<VSBookmarkInfo>();
    ASSERT_TRUE(first);
    EXPECT_TRUE(first->equals(list.getItem(1))) << "whoever may save over it";
    EXPECT_FALSE(first->equals(make<VSBookmarkInfo>(u"a", VSBookmarkInfo::PRIVATE)));
}

TEST(ViewsheetInfoTest, KeepsIdsByKey)
{
    ViewsheetInfo info;
    info.setFilterID(u"b", u"1");
    info.setFilterID(u"a", u"2");
    info.setFilterID(u"b", u"3");
    EXPECT_EQ(info.getFilterID(u"b"), u"3");
    EXPECT_EQ(info.getFilterColumns()->items(), (std::vector<Text>{u"b", u"a"}));
    info.setFilterID(u"b", {});
    EXPECT_FALSE(info.getFilterID(u"b"));
    info.addDisVariable(u"v");
    EXPECT_FALSE(info.removeDisVariable(u"w"));
    EXPECT_TRUE(info.removeDisVariable(u"v"));
    EXPECT_FALSE(info.isDisVariable(u"v"));

    // Lists that the element has replace the old ones, even when they are empty.
    info.setFilterID(u"a", u"1");
    info.setLocalID(u"a", u"1");
    info.addDisVariable(u"v");
    info.parseXML(Xml::parse(QByteArray("<viewsheetInfo/>")));
    EXPECT_TRUE(info.getFilterID(u"a") && info.getLocalID(u"a") && info.isDisVariable(u"v"));
    info.parseXML(Xml::parse(
        QByteArray("<viewsheetInfo description=''><idmap/><localMap/><disVariables/></viewsheetInfo>")));
    EXPECT_FALSE(info.getFilterID(u"a") || info.getLocalID(u"a") || info.isDisVariable(u"v"));
    EXPECT_FALSE(info.getDescription());
}

TEST(LayoutTest, PageHasThreeRegions)
{
    const auto page = make<PrintLayout>();
    page->addVSAssemblyLayout(entry(u"Body"));
    page->addFooterLayout(entry(u"Footer"));
    page->addHeaderLayout(entry(u"Header"));
    const auto info = make<VSAssemblyInfo>();
    info->setName(u"Footer");
    page->setObjectList({info});

    EXPECT_EQ(page->getVSAssemblyLayouts()->size(), 3);
    EXPECT_EQ(page->getVSAssemblyLayouts()->at(1)->getName(), u"Header");
    EXPECT_EQ(page->getVSAssemblyLayouts(true)->size(), 1);
    page->removeVSAssemblyLayout(page->getVSAssemblyLayout(u"Footer"));
    EXPECT_TRUE(page->containAssembly(u"Footer")) << "it isn't in the body";

    page->renameLayout(u"Footer", u"New");
    EXPECT_TRUE(page->containAssembly(u"New"));
    EXPECT_EQ(page->getObjectList()->at(0), u"New");
}

TEST(LayoutTest, IsFoundById)
{
    LayoutInfo info;
    info.setLayout(layoutFor(u"a", {}));
    info.setLayout(layoutFor(LayoutInfo::PRINT_LAYOUT_ID, {}));
    const auto newer = layoutFor(u"a", {});
    info.setLayout(newer);
    EXPECT_EQ(info.getViewsheetLayouts()->size(), 2);
    EXPECT_EQ(info.findLayout(u"a"), newer);
    EXPECT_FALSE(info.findLayout(u""));
    EXPECT_FALSE(info.findLayout(LayoutInfo::PRINT_LAYOUT_ID));

    const auto page = make<PrintLayout>();
    info.setLayout(page);
    EXPECT_EQ(info.findLayout(LayoutInfo::PRINT_LAYOUT_ID), page);
    info.removeLayout(LayoutInfo::PRINT_LAYOUT_ID);
    EXPECT_FALSE(info.getPrintLayout());
    EXPECT_EQ(info.getViewsheetLayouts()->size(), 2);
}

TEST(LayoutTest, CompetesForDevicesInBothRanges)
{
    const auto devices = listOf({make<DeviceInfo>(u"A", Text(), Text(), 320, 480),
                                 make<DeviceInfo>(u"B", Text(), Text(), 768, 1024)});
    LayoutInfo info;
    info.addViewsheetLayout(layoutFor(u"phones", {u"A"}));
    const auto rivals = [&](const Text& id) {
        return info.getAmbiguousLayouts(id, listOf<Text>({u"B"}), devices);
    };
    EXPECT_TRUE(rivals(u"tablets").empty());
    devices->add(make<DeviceInfo>(u"C", Text(), Text(), 400, 800));
    ASSERT_EQ(rivals(u"tablets").size(), 1u);
    EXPECT_EQ(rivals(u"tablets")[0].devices, std::vector<Ref<DeviceInfo>>{devices->at(2)});
    EXPECT_TRUE(rivals(u"phones").empty()) << "with itself";

    // Without known devices a layout is open to all.
    info.addViewsheetLayout(layoutFor(u"others", {u"?"}));
    EXPECT_EQ(rivals(u"phones").size(), 1u);
    EXPECT_TRUE(LayoutInfo::isInLayoutBounds({kNaN, kNaN}, {320, 480})) << "a device without widths";
}

TEST(DeviceInfoTest, IsCalledByItsWidthsWithoutAName)
{
    const struct
    {
        double min, max;
        Text name;
    } cases[] = {{320, 480, u"320-480"}, {320, -1, u"320"}, {-1, 480, u"-480"}, {-1, -1, u""}};
    for (const auto& [min, max, name] : cases)
        EXPECT_EQ(DeviceInfo(u"d", {}, {}, min, max).getName(), name);
    EXPECT_FALSE(DeviceInfo(u"d").getName(true));
    EXPECT_EQ(DeviceInfo(u"d", {}, {}, 320, -1).getBounds().max, 320);
}

TEST(PrintInfoTest, MeasuresThePageInPoints)
{
    const auto points = [](const Text& unit, double width, double height) {
        return *PrintInfo({}, Dimension(width, height), 0, 0, 0, 0, unit).getSizeInPoints();
    };
    EXPECT_EQ(points(u"inches", 8.5, 11), Dimension(612, 792));
    EXPECT_NEAR(points(u"mm", 210, 297).width, 595.28, 0.005);
    EXPECT_EQ(points(u"points", 612, 792), Dimension(612, 792));
}

TEST(EmptyListsTest, AnEmptyElementReplacesWhatWasHeld)
{
    const auto layout = make<ViewsheetLayout>();
    layout->parseXML(
        Xml::parse(u"<l><objectList><objectName>A</objectName></objectList>"
                   u"<deviceIds><deviceId>d</deviceId></deviceIds></l>"));
    layout->parseXML(Xml::parse(u"<l><objectList/><deviceIds/></l>"));
    ASSERT_TRUE(layout->getObjectList() && layout->getDeviceIds());
    EXPECT_EQ(layout->getObjectList()->size() + layout->getDeviceIds()->size(), 0);
    const Xml root("root");
    layout->writeXML(root);
    EXPECT_TRUE(root.child("viewsheetLayout").hasAttribute("id"));

    const auto output = make<OutputVSAssemblyInfo>();
    output->parseXML(Xml::parse(u"<assemblyInfo><hyperlinks><hyperlink/></hyperlinks></assemblyInfo>"));
    output->parseXML(Xml::parse(u"<assemblyInfo/>"));
    EXPECT_EQ(output->getHyperlinks()->size(), 1);
    output->parseXML(Xml::parse(u"<assemblyInfo><hyperlinks/></assemblyInfo>"));
    EXPECT_EQ(output->getHyperlinks()->size(), 0);
}

TEST(BorderColorsTest, AreKnownByTheirServerName)
{
    registerViewsheetClasses();
    EXPECT_TRUE(Class2::forName("quorvane.uql.viewsheet.BorderColors"));
}
