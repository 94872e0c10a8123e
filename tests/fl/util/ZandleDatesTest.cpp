#include "fl/util/ZandleDates.h"
#include "platform/base/StepClock.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

template <class T>
Text written(const std::optional<T>& value)
{
    return value ? value->toString() : Text();
}

class ZandleDatesTest : public testing::Test
{
protected:
    void SetUp() override
    {
        platform::StepClock::begin();
        platform::StepClock::setWall(ZandleDateTime(2020, 3, 4, 5, 6, 7).toMilliseconds());
    }
    void TearDown() override { platform::StepClock::end(); }
};

}  // namespace

TEST_F(ZandleDatesTest, ReadsBothFormsAndReplacesWhatIsOutOfRange)
{
    EXPECT_EQ(written(ZandleDate::parseString(u"{d '2012-02-30'}")), u"{d '2012-02-30'}");
    EXPECT_EQ(written(ZandleDate::parseString(u"2012-02-30")), Text());
    EXPECT_EQ(written(ZandleDate::parseDateString(u"2012-1-5")), u"{d '2012-01-05'}");
    EXPECT_EQ(written(ZandleDate::parseDateString(u"12--01-05")), u"{d '0012-01-05'}");
    EXPECT_EQ(written(ZandleDate::parseDateString(u"2012-01")), Text());
    EXPECT_EQ(written(ZandleDate::parseDateString(u"2012-13-0")), u"{d '2012-03-04'}");
    EXPECT_EQ(written(ZandleDate::parseDateString({})), Text());
    EXPECT_EQ(ZandleDate(12345, 1, 2).toString2(), u"2020-01-02");
    EXPECT_EQ(ZandleDate(2012, 2, 30).toDate(), QDate(2012, 3, 1));

    EXPECT_EQ(written(ZandleTime::parseString(u"{t '25:61:07'}")), u"{t '00:00:07'}");
    EXPECT_EQ(written(ZandleTime::parseTimeString(u"9:00:00")), Text());

    EXPECT_EQ(written(ZandleDateTime::parseString(u"{ts '2012-05-17 10:20:30'}")),
              u"{ts '2012-05-17 10:20:30'}");
    EXPECT_EQ(written(ZandleDateTime::parseString(u"{ts '")), Text());
}

TEST_F(ZandleDatesTest, ReadsPartsOfADateWithATime)
{
    const auto read = [](const Text& text) {
        const auto value = ZandleDateTime::parseDateTimeString(text);
        return value ? value->toString2() : Text();
    };
    EXPECT_EQ(read(u"2012-05-17 10:20:30"), u"2012-05-17 10:20:30");
    EXPECT_EQ(read(u"2012-05-17 10:20"), u"2012-05-17 10:20:00");
    EXPECT_EQ(read(u"2012-05-17"), u"2012-05-17 05:06:07");
    EXPECT_EQ(read(u"10:20:30"), u"2020-03-04 10:20:30");
    EXPECT_EQ(read(u""), u"2020-03-04 00:00:00");
    EXPECT_EQ(read(u"null"), Text());
    EXPECT_EQ(read(u"2012-05-17 10:20:30.5"), Text());
    EXPECT_EQ(read({}), Text());
}

TEST_F(ZandleDatesTest, MillisecondsKeepLocalTime)
{
    const ZandleDateTime value(2012, 5, 17, 10, 20, 30);
    EXPECT_EQ(ZandleDateTime::fromMilliseconds(value.toMilliseconds()), value);
    EXPECT_EQ(ZandleDateTime::fromMilliseconds(kNaN), ZandleDateTime());
}
