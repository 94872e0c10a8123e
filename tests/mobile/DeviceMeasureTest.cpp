#include "mobile/MobileExploreViewContext.h"
#include "mobile/util/DeviceMeasure.h"
#include "platform/app/Surroundings.h"
#include "tests/mobile/Device.h"

#include <gtest/gtest.h>

namespace mobile {

namespace {

class PageDouble : public platform::WebPage
{
public:
    PageDouble() { set(this); }
    ~PageDouble() override { set(nullptr); }

    bool open(const Text& address, const Callback<Text>& wentTo) override
    {
        opened = address;
        goTo = wentTo;
        return true;
    }
    void close() override { goTo = {}; }

    Text opened;
    Callback<Text> goTo;
};

}  // namespace

TEST(DeviceMeasureTest, ListensToThePageUntilItHasToldAll)
{
    Device device;
    PageDouble page;
    const auto context = make<MobileExploreViewContext>();
    DeviceMeasure::start(context);
    QFile file(page.opened.string().mid(7));
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    EXPECT_TRUE(file.readAll().contains("devicePixelRatio"));

    for (const Text& incomplete : {Text(u"file:///p.html"), Text(u"file:///p.html?width=390"),
                                   Text(u"file:///p.html?width=390&ratio=x")})
        page.goTo(incomplete);
    EXPECT_FALSE(context->cssWidth);
    page.goTo(u"file:///p.html?width=390.7&ratio=2.625&agent=A%2F1%20b");
    EXPECT_EQ(context->cssWidth, u"390");
    EXPECT_EQ(context->cssRatio, u"2.6");
    EXPECT_EQ(context->userAgent, u"A/1 b");
    EXPECT_FALSE(page.goTo);
}

}  // namespace mobile
