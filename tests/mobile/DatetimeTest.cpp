/*
 * Types, taps and sets dates in a date field and reads back the text that stands there and the
 * value it stands for. Input comes by keys, by the wheels that the icon opens, or by data set from
 * code. The fixture counts change events, which tells typing, where none is heard, from a pick on
 * the wheels, which is told once on closing. The field's type decides how a value is written, so
 * the tests set it before the data.
 */
#include "fl/util/Boxed.h"
#include "fl/util/XSchema.h"
#include "fl/util/ZandleDates.h"
#include "fl/widget/image/Image2.h"
#include "mobile/components/MobileDateSpinner.h"
#include "mobile/components/MobileDatetimeMC.h"
#include "mobile/components/SpinnerCallout.h"
#include "platform/app/Locale.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace mobile;
using fl::XSchema;
using fl::ZandleDate;
using fl::ZandleDateTime;
using platform::localTime;

namespace {

class DatetimeTest : public testing::Test
{
protected:
    DatetimeTest()
    {
        field->setType(XSchema::DATE);
        field->listen(on::change, Handler(field.get(), u"c", [this] { ++changes; }));
        field->setWidth(140);
        h.show(field, 20, 20);
    }
    Text read() const { return textOf(field->getValue()); }
    MobileDateSpinner& spinner() { return *h.find<MobileDateSpinner>(); }

    platform::Harness h{360, 640};
    const Ref<MobileDatetimeMC> field = make<MobileDatetimeMC>();
    int changes = 0;
};

}  // namespace

TEST_F(DatetimeTest, OnlyWhatCanBecomeADateIsTyped)
{
    // Each key is judged against the text that stands, and a refused key leaves it as it was. In
    // 2024-13-2 the 3 is dropped, as there is no month 13, and the rest gives 2024-1-2. The 5 of
    // 20245, the 0 of 2024-0 and the dash after 1899 are dropped too. What stands may still be no
    // date, and then the value is null; 202-1-1 stands as typed but counts as 1900-01-01.
    const struct
    {
        const char16_t* typed;
        const char16_t* stands;
        const char16_t* value;
    } cases[] = {
        {u"2024-3-15", u"2024-3-15", u"{d '2024-03-15'}"},
        {u"1899-", u"1899", u"null"},
        {u"20245", u"2024", u"null"},
        {u"2024-13-2", u"2024-1-2", u"{d '2024-01-02'}"},
        {u"2024-0", u"2024-", u"null"},
        {u"2024-3-32-", u"2024-3-3", u"{d '2024-03-03'}"},
        {u"202-1-1", u"202-1-1", u"{d '1900-01-01'}"},
        {u"2024-3-", u"2024-3-", u"null"},
    };
    for (const auto& c : cases) {
        // Empties the field so that no case begins with the text of the one before.
        field->setData({});
        field->setFocus();
        for (const QChar letter : QString::fromUtf16(c.typed))
            h.type(letter);
        EXPECT_EQ(field->getDatelist(), QStringView(c.stands));
        EXPECT_EQ(read(), QStringView(c.value));
    }
    EXPECT_EQ(changes, 0);
}

TEST_F(DatetimeTest, TheIconOpensTheWheelsAtTheDateThatStandsThere)
{
    int heard = 0;
    for (const Name type : {on::press, on::release})
        h.application().listen(type, Handler(field.get(), type, [&] { ++heard; }));
    field->setData(fl::boxed(ZandleDate(2024, 3, 5)));
    h.tap(*h.find<fl::Image2>());
    ASSERT_TRUE(field->dateChooserPopped());
    // The icon keeps its press and release to itself, so listeners on the application hear
    // neither.
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(spinner().selectedDate(), localTime(2024, 3, 5));
    spinner().setSelectedDate(localTime(2025, 11, 9));
    // The date set on the wheels reaches the field when they close, as one change.
    h.back();
    EXPECT_FALSE(field->dateChooserPopped());
    EXPECT_EQ(field->getDatelist(), u"2025-11-09");
    EXPECT_EQ(changes, 1);

    field->setEnabled(false);
    h.step(500);
    // The field spans 20 to 160 and is 22 high, so this is a point near its right end at half its
    // height.
    h.tap(150, 31);
    EXPECT_FALSE(field->dateChooserPopped());
}

// The sheet that it stands on is zoomed as a whole.
TEST(DatetimeSizeTest, IsTheSameOnADenseScreen)
{
    // The stage is three times as wide and high as the fixture's, yet the field keeps its height
    // of 22.
    platform::Harness h{1080, 1920, 480};
    const Ref<MobileDatetimeMC> field = make<MobileDatetimeMC>();
    h.show(field);
    EXPECT_EQ(field->height(), 22);
    EXPECT_LE(h.find<fl::Image2>()->height(), 22);
}

TEST_F(DatetimeTest, ATimeIsKept)
{
    field->setType(XSchema::TIME_INSTANT);
    field->setData(fl::boxed(ZandleDateTime(2024, 3, 5, 10, 20, 30)));
    EXPECT_EQ(read(), u"{ts '2024-03-05 10:20:30'}");
    h.tap(*h.find<fl::Image2>());
    spinner().setSelectedDate(localTime(2024, 3, 6, 11, 0, 0));
    h.back();
    EXPECT_EQ(read(), u"{ts '2024-03-06 11:00:00'}");

    field->setType(XSchema::TIME);
    field->setData(fl::boxed(fl::ZandleTime(8, 5, 0)));
    EXPECT_EQ(read(), u"{t '08:05:00'}");
    // A date without a time does not reset a time field; the 08:05:00 from before stays.
    field->setData(fl::boxed(ZandleDate(2024, 3, 5)));
    EXPECT_EQ(field->getDatelist(), u"08:05:00");
}
