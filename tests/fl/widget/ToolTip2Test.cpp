#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/tip/ToolTip2.h"
#include "fl/widget/tools/LongPress.h"
#include "platform/text/TextField.h"
#include "tests/support/Harness.h"

#include <gtest/gtest.h>

using namespace fl;

namespace {

class ToolTip2Test : public testing::Test
{
protected:
    ToolTip2Test()
    {
        owner->setExplicitSize(100, 40);
        harness.show(owner, 900, 700);
    }
    ToolTip2* hoverTip()
    {
        harness.hover(10, 10);
        harness.hover(950, 720);
        harness.step(500);
        return dynamic_cast<ToolTip2*>(tips->shown());
    }

    platform::Harness harness;
    const Ref<platform::ToolTips> tips = make<platform::ToolTips>(harness.stage());
    const Ref<UIComponent2> owner = make<UIComponent2>();
};

}  // namespace

TEST_F(ToolTip2Test, OwnControlsShowTheirTipInIt)
{
    owner->setToolTip(u"Opens <b>the</b> list");
    ToolTip2* tip = hoverTip();
    ASSERT_TRUE(tip);
    EXPECT_TRUE(harness.find(QStringLiteral("Opens the list")));
    EXPECT_LE(tip->x() + tip->width(), 1000);
    EXPECT_LE(tip->y() + tip->height(), 800);
    EXPECT_GT(tip->y(), 0);

    // A listener has more to say, or the same in another form.
    for (const Text& description : {Text(u"All of them"), Text()}) {
        owner->listen(platform::on::tipCreate,
                      Handler(owner.get(), Name(u"tip " + description), [description](Event& event) {
                          ToolTip2::createCustomTip(dynamic_cast<platform::TipEvent&>(event),
                                                    {.description = description, .name = u"Sales"});
                      }));
        tip = hoverTip();
        ASSERT_TRUE(tip);
        EXPECT_EQ(tip->tipName(), u"Sales");
        EXPECT_EQ(tip->text(), description);
    }
}

TEST_F(ToolTip2Test, ANameOnLinesOfItsOwnIsMarkupToo)
{
    harness.stage().tips().addChild(
        make<ToolTip2>(ToolTip2::Texts{.name = u"1 &lt; 2\n<i>and</i> more", .isNameMultiline = true}));
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("1 < 2\rand more")));
}

TEST_F(ToolTip2Test, StandsBesideThePointerAndOnTheStage)
{
    const Ref<ToolTip2> tip = make<ToolTip2>();
    harness.stage().tips().addChild(tip);
    tip->setExplicitSize(100, 30);
    harness.hover(950, 300);
    tip->move(0, 0);
    EXPECT_EQ(tip->x(), 871);
    EXPECT_GE(tip->y(), 320);
    harness.hover(500, 790);
    tip->move(0, 780);
    EXPECT_EQ(tip->bounds(), (platform::Rect{501, 750, 100, 30}));
    tip->setNeedMove(false);
    tip->move(7, 8);
    EXPECT_EQ(tip->x(), 7);
}

TEST_F(ToolTip2Test, LongTextsWrapAndVeryLongOnesAreCut)
{
    const auto widthOf = [&](qsizetype length) {
        const QString text = QString(length, u'a').replace(QStringLiteral("aaaa"), QStringLiteral("aaa "));
        owner->setToolTip(Text(text));
        ToolTip2* tip = hoverTip();
        return tip ? tip->width() : 0;
    };
    EXPECT_LT(widthOf(12), 100);
    EXPECT_EQ(widthOf(400), 210);
    EXPECT_EQ(widthOf(2500), 510);
    const auto* tip = dynamic_cast<ToolTip2*>(tips->shown());
    EXPECT_EQ(tip->text().length(), 2000 + 7);
    EXPECT_TRUE(tip->text().view().endsWith(u" (More)"));
}

TEST_F(ToolTip2Test, ALongPressShowsOneThatItsOwnerKeeps)
{
    const Ref<ToolTip2> tip = make<ToolTip2>(ToolTip2::Texts{.description = u""});
    tip->setVisible(false);
    owner->addChild(tip);
    harness.settle();
    harness.press(950, 720);
    Tool::showToolTipInMobile(u"Sales by region", *owner, *tip);
    harness.settle();
    EXPECT_TRUE(harness.find(QStringLiteral("Sales by region")));
    EXPECT_GT(tip->width(), 50);
    harness.release();
    harness.tap(10, 10);
    EXPECT_FALSE(tip->isVisible());

    // A tip can be read at the edges of the screen, too.
    owner->move(900, 760);
    harness.press(990, 790);
    Tool::showToolTipInMobile(u"Sales by region", *owner, *tip);
    const platform::Rect shown = platform::mapped(tip->toStage(), {0, 0, tip->width(), tip->height()});
    EXPECT_LE(shown.right(), 1000);
    EXPECT_LE(shown.bottom(), 790);
    EXPECT_GT(shown.y, 700);
    harness.release();
    owner->move(0, 0);
    tip->setNeedMove(false);
    harness.press(5, 5);
    Tool::showToolTipInMobile(u"Sales by region", *owner, *tip);
    EXPECT_EQ(tip->localToStage({}), platform::Point());
}
