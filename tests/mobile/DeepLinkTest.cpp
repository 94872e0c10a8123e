/*
 * Parses link addresses and checks the viewsheet entry, the parameters and the login parts that
 * come out. An address of another scheme gives no link at all, while a fitting one gives a link
 * whose parts may each be absent. Parameters are compared as the text of their map, which shows
 * names, order and lists at once.
 */
#include "fl/data/RepositoryEntry.h"
#include "fl/util/ItemMap.h"
#include "mobile/util/DeepLink.h"

#include <gtest/gtest.h>

namespace mobile {

namespace {

std::string parametersOf(const Text& address)
{
    // The result is used unchecked, so the address must have the scheme that parse accepts.
    return textOf(DeepLink::parse(address)->params->map.toText()).utf8();
}

}  // namespace

TEST(DeepLinkTest, NamesAViewsheetAndItsParameters)
{
    // The scheme matches in either case, the leading slash of the path is dropped and a plus
    // stands for a space. A name given twice becomes a list, so region holds East and West.
    const auto link = DeepLink::parse(
        u"QuorvaneMobile://viewsheet=/Sales/Overview&title=My+sheet&"
        u"VSPARAM_region=East&VSPARAM_region=West&VSPARAM_year=last");
    ASSERT_TRUE(link);
    EXPECT_EQ(link->viewsheetEntry->getPath(), u"Sales/Overview");
    EXPECT_FALSE(link->viewsheetEntry->getOwner());
    EXPECT_EQ(link->viewsheetEntry->getLabel(), u"My sheet");
    EXPECT_EQ(link->params->map.toText(), u"{region=^[East,West]^, year=last}");
    EXPECT_FALSE(link->sessionId || link->userName || link->password);

    // Whoever fills in a form of a link may leave places empty.
    const auto unfilled = DeepLink::parse(u"quorvanemobile://_sessionId_=&userid=&password=");
    EXPECT_FALSE(unfilled->sessionId || unfilled->userName);

    EXPECT_FALSE(DeepLink::parse(u"https://example.com/?viewsheet=/Sales"));
    EXPECT_FALSE(DeepLink::parse(u"quorvanemobile://title=Alone")->viewsheetEntry);
}

TEST(DeepLinkTest, ViewsheetsOfAUserStandInTheirOwnFolder)
{
    // Without a leading slash, the first folder names the owner and is replaced by My Reports. A
    // name without a folder has no owner, and an empty one gives no entry.
    const auto entry = DeepLink::createViewsheetEntry(u"anna/Q1/East");
    EXPECT_EQ(entry->getPath(), u"My Reports/Q1/East");
    EXPECT_EQ(entry->getOwner(), u"anna");
    EXPECT_EQ(DeepLink::createViewsheetEntry(u"Overview")->getPath(), u"Overview");
    EXPECT_FALSE(DeepLink::createViewsheetEntry(u""));
}

TEST(DeepLinkTest, EscapesAreUndoneBeforeTheTextIsParted)
{
    // Both %26 and [26] become an ampersand before the split, so one text yields three parameters.
    // A plus turns into a space before escapes are undone, which keeps %2B a real plus. Only the
    // first equals sign parts name from value, and broken escapes such as %zz stay as written.
    const std::pair<const char16_t*, const char*> cases[] = {
        {u"=x&flag&VSPARAM_a=b=c", "{a=b=c}"},
        {u"VSPARAM_a=x%26VSPARAM_b=y[26]VSPARAM_c=z", "{a=x, b=y, c=z}"},
        {u"VSPARAM_a=1+2%2B3", "{a=1 2+3}"},
        {u"VSPARAM_a=[5b]x]", "{a=[x]}"},
        {u"VSPARAM_a=100%&VSPARAM_b=%zz%4", "{a=100%, b=%zz%4}"},
        {u"?VSPARAM_a=x", "{}"},
        // Browsers write UTF-8, others the numbers of the characters.
        {u"VSPARAM_a=D%C3%BCren%20%E2%82%AC%F0%9F%98%80", "{a=D\u00FCren \u20AC\U0001F600}"},
        {u"VSPARAM_a=D%FCren%E4%C3%9F%C3", "{a=D\u00FCren\u00E4\u00DF\u00C3}"},
    };
    for (const auto& [parameters, expected] : cases)
        EXPECT_EQ(parametersOf(u"quorvanemobile://" + Text(QStringView(parameters))), expected);
}

}  // namespace mobile
