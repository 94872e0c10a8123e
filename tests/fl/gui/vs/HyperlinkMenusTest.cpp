#include "fl/gui/vs/util/Hyperlinks.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

TEST(HyperlinkMenusTest, ADesktopOffersLinksInAMenu)
{
    platform::Harness harness;
    const auto anchor = make<platform::Component>();
    anchor->setExplicitSize(100, 100);
    anchor->setHitWhole(true);
    harness.show(anchor);
    QString followed;
    const auto link = [&](const char16_t* name) {
        return HyperlinkItem{Text(QString::fromUtf16(name)), Callback<>(anchor.get(), [&followed, name] {
                                 followed += QString::fromUtf16(name);
                             })};
    };
    anchor->listen(platform::on::press, Handler(anchor.get(), u"links", [&] {
                       VSUtil::showHyperLinkMenu({link(u"North"), link(u"South")}, *anchor);
                   }));
    harness.click(20, 20);
    harness.settle();
    harness.tapText(QStringLiteral("South"));
    EXPECT_EQ(followed, QStringLiteral("South"));
    EXPECT_FALSE(harness.find(QStringLiteral("North")));
}
