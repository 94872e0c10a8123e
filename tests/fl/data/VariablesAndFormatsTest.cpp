#include "fl/data/Identities.h"
#include "fl/data/TableFormat.h"
#include "fl/data/UserVariable.h"
#include "fl/util/Boxed.h"
#include "fl/util/ZandleDates.h"

#include <gtest/gtest.h>

using namespace fl;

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

TEST(IdentitiesTest, AreEqualByNameAndType)
{
    EXPECT_TRUE(make<DefaultIdentity>(u"a", 1)->equals(make<DefaultIdentity>(u"a", 1)));
    EXPECT_FALSE(make<DefaultIdentity>(u"a", 1)->equals(make<DefaultIdentity>(u"a", 2)));
    EXPECT_EQ(make<DefaultIdentity>(u"a", 1)->toText(), u"Identity:[a,1]");
    EXPECT_FALSE(make<DefaultIdentity>()->parseXML({}));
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
