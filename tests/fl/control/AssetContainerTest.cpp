/*
 * Checks how a container of keyed values is written to XML and read back, both into a fresh copy
 * and over pairs that are already there. A small helper turns a container into bytes, so that the
 * tests compare complete output. The last test uses events, which carry such pairs too, and puts
 * one inside another to see what is handed inwards.
 */
#include "fl/Class2.h"
#include "fl/control/AssetEvent.h"
#include "fl/control/ws/event/CoreEvents.h"
#include "fl/util/ItemList.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

QByteArray write(const AssetContainer& message)
{
    return message.writeXML(Xml("test")).write();
}

}  // namespace

TEST(AssetContainerTest, WritesAndReadsItsPairsInOrder)
{
    const auto message = make<AssetContainer>();
    // The key b is put twice: the second value, 2, replaces 1 but stays in the first place. The
    // pair without a key leaves no trace in the output.
    message->putObject(u"b", u"1");
    message->putObject(u"a", u"line\r\nbreak");
    message->putObject(u"empty", u"");
    message->putObject(u"list", make<ItemList>());
    message->putObject(u"b", u"2");
    message->putObject({}, u"x");
    EXPECT_EQ(
        write(*message),
        "<assetContainer class=\"quorvane.report.composition.AssetContainer\"><pairEntry><key>b</key><value "
        "string=\"true\" class=\"java.lang.String\">2</value></pairEntry><pairEntry><key>a</key><value "
        "string=\"true\" class=\"java.lang.String\">line&#13;\nbreak</value></pairEntry><pairEntry><key>empty"
        "</key><value string=\"true\" "
        "class=\"java.lang.String\"/></pairEntry><pairEntry><key>list</key><value "
        "string=\"false\" class=\"quorvane.util.ItemList\"><list "
        "classname=\"quorvane.util.ItemList\"/></value>"
        "</pairEntry></assetContainer>");

    // Reading needs the class behind a name, writing doesn't, so ItemList is registered only here.
    // The copy isn't literal: the carriage return is gone, and the empty text comes back as no
    // object.
    Class2::addClass<ItemList>();
    const Ref<AssetContainer> copy = cloneOf(message);
    EXPECT_EQ(copy->getText(u"a"), u"line\nbreak");
    EXPECT_FALSE(copy->getObject(u"empty"));
    EXPECT_TRUE(copy->getObject(u"list").object<ItemList>());

    // Unreadable values take their keys away, pairs that lack something change nothing; the rest is read.
    EXPECT_TRUE(copy->parseXML(Xml::parse(
        u"<x><pairEntry><key>a</key><value string=\"false\" class=\"no.Such\"><o/></value></pairEntry>"
        u"<pairEntry><key>b</key></pairEntry><pairEntry/><pairEntry><key>c</key><value "
        u"string=\"true\">3</value></pairEntry>"
        u"<pairEntry><key>list</key><value string=\"false\" "
        u"class=\"quorvane.util.ItemList\"/></pairEntry></x>")));
    EXPECT_FALSE(copy->getObject(u"a"));
    // This pair came without a value, so the 2 from before stays.
    EXPECT_EQ(copy->getText(u"b"), u"2");
    EXPECT_TRUE(copy->getObject(u"list"));
    EXPECT_EQ(copy->getNumber(u"c"), 3);
}

TEST(AssetContainerTest, ANumberIsNoValueOfAMessage)
{
    AssetContainer message;
    // Putting the number in is allowed; it is the writing that throws, naming value and key.
    message.putObject(u"n", 5);
    try {
        write(message);
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_STREQ(error.what(), "Error value found:5, key[n]");
    }
}

TEST(AssetEventTest, ReportIdsReachTheEventsInside)
{
    const auto outer = make<AssetEvent>();
    const auto inner = make<TouchAssetEvent>(false, true, 1);
    outer->putObject(u"event", inner);
    outer->setReportID(u"r1");
    EXPECT_EQ(inner->getReportID(), u"r1");
    outer->setReportID({});
    // Opening and closing tags both match, so 6 stands for three pairs.
    EXPECT_EQ(write(*inner).count("pairEntry>"), 6);
    EXPECT_EQ(inner->toText(), u"TouchAssetEvent");
    EXPECT_FALSE(inner->equals(cloneOf(inner)));
}
