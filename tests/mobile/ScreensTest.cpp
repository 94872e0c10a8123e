#include "fl/control/XMLWebHandler.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/components/StyleView.h"
#include "mobile/util/CatalogKeys.h"
#include "mobile/views/AboutView.h"
#include "mobile/views/BusyIndicatorView.h"
#include "platform/control/Icon.h"
#include "tests/mobile/Phone.h"
#include "tests/support/Recorders.h"
#include "tests/support/TouchScreen.h"

#include <gtest/gtest.h>

using namespace Qt::StringLiterals;
using namespace mobile;

namespace {

// A screen that writes down its own life.
class DiaryView : public StyleView
{
    CLASS_NAME(DiaryView, StyleView, "quorvane.test.DiaryView")
public:
    static inline QStringList log;

    List<Text> getIDs() const override { return keys({u"Region"}, StyleView::getIDs()); }
    void localize() override
    {
        StyleView::localize();
        setTitle(fl::ContextManager::getString(u"Region"));
        log << QStringLiteral("localize");
    }
    void populate() override { log << QStringLiteral("populate"); }

protected:
    void applyHandler(platform::PointerEvent&) override { log << QStringLiteral("apply"); }
    void backwardHandler(platform::PointerEvent&) override { log << QStringLiteral("backward"); }
};

class ScreensTest : public testing::Test
{
protected:
    ScreensTest()
    {
        DiaryView::log.clear();
        phone.harness.stage().listen(View2::INIT_COMPLETE, Handler(&phone.harness.stage(), u"log", [] {
                                         DiaryView::log << QStringLiteral("complete");
                                     }));
    }
    bool shows(const char16_t* text) { return h.find(QString::fromUtf16(text)) != nullptr; }

    Phone phone;
    platform::Harness& h = phone.harness;
};

const QStringList kFilled = {QStringLiteral("localize"), QStringLiteral("populate"),
                             QStringLiteral("complete")};

}  // namespace

TEST_F(ScreensTest, ASlowServerIsWaitedForWithWaysOut)
{
    phone.server.prepare(
        {.body = test::reply("<map><item><key>Region</key><value>Gebiet</value></item></map>"),
         .isHeld = true});
    auto& view = phone.show<DiaryView>();
    ASSERT_TRUE(phone.waitFor(1));
    EXPECT_EQ(phone.server.requests().front().address, "/app?op=flash&fromMobile=true");

    h.step(4900);
    EXPECT_FALSE(h.find<BusyIndicatorView>());
    h.step(100);
    EXPECT_TRUE(h.find<BusyIndicatorView>());
    EXPECT_FALSE(h.find<MessageDialog>());
    h.step(5000);
    EXPECT_TRUE(shows(u"Waiting for the server ..."));
    EXPECT_TRUE(shows(u"Exit App"));
    EXPECT_EQ(phone.server.count(), 1);  // the busy sign asks for nothing
    EXPECT_TRUE(DiaryView::log.isEmpty());

    phone.server.release(0);
    ASSERT_TRUE(test::runUntil([&] { return !DiaryView::log.isEmpty(); }));
    h.settle();
    EXPECT_EQ(DiaryView::log, kFilled);
    EXPECT_EQ(view.title(), u"Gebiet");
    EXPECT_FALSE(h.find<BusyIndicatorView>());
    EXPECT_TRUE(shows(u"Connected!"));
    h.tapText(u"OK"_s);
    EXPECT_FALSE(h.find<MessageDialog>());

    // Now all texts are known, and the next screen is there at once.
    DiaryView::log.clear();
    phone.show<DiaryView>();
    EXPECT_EQ(DiaryView::log, kFilled);
    EXPECT_EQ(phone.server.count(), 1);
}

TEST_F(ScreensTest, WhenTheServerIsAwayTheRestWaitsForAnotherTry)
{
    for (int i = 0; i < fl::XMLWebHandler::RETRY_LIMIT; ++i)
        phone.server.prepare({.drop = test::Answer::Drop::read});
    const Ref<MobileExploreViewContext> context = make<MobileExploreViewContext>();
    phone.show<DiaryView>(recordOf({{u"context", context}}));
    ASSERT_TRUE(test::runUntil([&] { return !DiaryView::log.isEmpty(); }));
    EXPECT_EQ(DiaryView::log, kFilled);
    EXPECT_FALSE(context->isViewLoaded());
    h.settle();

    phone.server.otherwise = [](const auto&) { return test::Answer{.body = test::reply("<map/>")}; };
    h.tapText(u"Try Again"_s);
    EXPECT_TRUE(context->isViewLoaded());
    ASSERT_TRUE(test::runUntil([&] { return DiaryView::log.size() > 3; }));
    EXPECT_TRUE(context->isViewLoaded());
    EXPECT_FALSE(h.find<MessageDialog>());
}

TEST_F(ScreensTest, TheBarOfAFormAnswersAroundItsTexts)
{
    fl::ContextManager::setUri({});
    auto& view = phone.show<DiaryView>();
    const platform::DisplayObject& ok = *h.find(u"OK"_s);
    const platform::Point corner = ok.localToStage({ok.width() + 29, ok.height() - 1});
    // A swipe that only ends there doesn't mean it.
    h.press(180, 300);
    h.release(corner.x, corner.y);
    EXPECT_EQ(DiaryView::log.size(), 3);
    h.tap(corner.x, corner.y);
    h.tapText(u"Cancel"_s);
    EXPECT_EQ(DiaryView::log.mid(3), QStringList({u"apply"_s, u"backward"_s}));
    EXPECT_GE(view.getActionBarHeight(), 40);
}

TEST(FormBarTest, TheArrowLeadsBackOnEveryScreen)
{
    for (const int density : {160, 480}) {
        const double dp = density / 160.0;
        Phone phone(360 * dp, 640 * dp, density);
        phone.show<BusyIndicatorView>();
        const auto& about = phone.show<AboutView>();
        const platform::DisplayObject* arrow = phone.harness.findWhere([&](platform::DisplayObject& part) {
            return as<platform::Icon>(&part) && part.isInside(&about) && part.isVisible();
        });
        ASSERT_TRUE(arrow);
        platform::TouchScreen(phone.harness).tap(arrow->localToStage({4 * dp, arrow->height() / 2}));
        EXPECT_TRUE(phone.harness.find<BusyIndicatorView>()) << density;
    }
}
