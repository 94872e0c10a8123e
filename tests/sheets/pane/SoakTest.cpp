/*
 * Throws random touches and server trouble at each sample dashboard, then checks that the sheet
 * recovers and leaves nothing behind. A round runs makeTrouble(), act(), wait() and
 * rememberViews(), and reopens the dashboard if the touches led out to the portal. After the
 * rounds the server is calmed, the sheet refreshed, and its content compared across two turns.
 * Once it is closed, no request may follow and no remembered view may still be alive. All choices
 * come from one seeded generator, so an added or moved draw changes the whole sequence after it.
 */
#include "fl/gui/vs/LoadingButton.h"
#include "mobile/MobileExploreViewContext.h"
#include "mobile/components/ImageButton.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/control/Progress.h"
#include "platform/control/button/Button.h"
#include "platform/control/window/PopUps.h"
#include "tests/sheets/support/SampleClient.h"
#include "tests/sheets/support/ScriptedSheet.h"
#include "tests/support/Places.h"
#include "tests/support/Soak.h"

#include <random>

#include <QDirIterator>
#include <QRegularExpression>

using namespace Qt::StringLiterals;

namespace mobile {

using platform::DisplayObject;
using platform::Point;

namespace {

std::vector<std::string> dashboards()
{
    const QDir root(test::sampleFolder() + u"/dashboards"_s);
    std::vector<std::string> paths;
    // Takes the folder that holds each dashboard.txt, relative to the root, so
    // "Sales/Board/dashboard.txt" gives "Sales/Board".
    for (QDirIterator file(root.path(), {u"dashboard.txt"_s}, QDir::Files, QDirIterator::Subdirectories);
         file.hasNext();)
        paths.push_back(root.relativeFilePath(file.nextFileInfo().path()).toStdString());
    // The iterator promises no order, and sorting keeps the tests in the same one everywhere.
    std::ranges::sort(paths);
    return paths;
}

class SoakTest : public testing::TestWithParam<std::string>
{
protected:
    // Gives 0 to limit - 1. The limit must be above zero, as it is the divisor.
    int below(int limit) { return int(random() % unsigned(limit)); }
    // Any place below the bar.
    Point anywhere()
    {
        // Braces evaluate from left to right, so x is drawn before y. On a stage 640 high, y runs
        // from 48 to 639.
        return {double(below(int(h.stage().width()))), 48.0 + below(int(h.stage().height()) - 48)};
    }
    platform::Screen* front() const { return MobileTool::getNavigator()->active(); }
    bool isOnTheSheet() const { return as<MobileExploreView>(front()) && platform::PopUps::all().empty(); }
    bool isOut() const { return as<PortalView>(front()); }

    void open()
    {
        client.open(QString::fromStdString(GetParam()));
        agree();
    }
    // Agrees to what a sheet asks, or to the values that its variables propose.
    void agree()
    {
        // Does nothing when the sheet is already free of pop-ups, so it can follow any step that
        // might raise a question.
        if (!isOnTheSheet())
            tap(h.find(u"Yes"_s) ? u"Yes"_s : u"OK"_s);
        ASSERT_TRUE(isOnTheSheet()) << qPrintable(h.dump());
    }
    void tap(const QString& text)
    {
        client.tap(text);
        client.settle();
    }

    void makeTrouble()
    {
        // Five of the 24 numbers cause trouble, about one round in five; the rest leave the server
        // as it is.
        switch (below(24)) {
            case 0:
                return client.server.dropNext();
            case 1:
                return client.server.cutNext();
            case 2:
                return client.server.overtakeNext();
            case 3:
                return client.server.failTiles(2);
            case 4:
                return client.server.setDelay(below(30));
        }
    }
    // These buttons are left out, as BACK leaves the sheet often enough.
    static bool leavesTheSheet(const DisplayObject& button)
    {
        return button.name() == u"Home" || button.name() == u"Back";
    }
    void tapAnyButton(const DisplayObject& within)
    {
        std::vector<const DisplayObject*> buttons;
        // The predicate returns false throughout, so the search visits every object and serves as
        // a plain walk that collects buttons.
        h.findWhere([&](DisplayObject& object) {
            const bool isButton = as<platform::Button>(&object) || as<ImageButton>(&object);
            if (isButton && object.isInside(&within) && !leavesTheSheet(object))
                buttons.push_back(&object);
            return false;
        });
        if (!buttons.empty())
            h.tap(*buttons[std::size_t(below(int(buttons.size())))]);
    }
    void act()
    {
        // The bounds below are running totals out of 40: 19 taps, 7 buttons, 2 double taps, 6
        // drags, and one each of long press, pinch, typing and turn, which leaves 2 for BACK. An
        // open pop-up takes half of the rounds before these apply.
        const int kind = below(40);
        const Point spot = anywhere();
        const auto popUps = platform::PopUps::all();
        // Without this, most touches would end on the veil of a message.
        if (!popUps.empty() && below(2)) {
            tapAnyButton(*popUps.back());
        } else if (kind < 19) {
            h.tap(spot.x, spot.y);
        } else if (kind < 26) {
            tapAnyButton(h.stage());
        } else if (kind < 28) {
            h.tap(spot.x, spot.y);
            h.tap(spot.x, spot.y);
        } else if (kind < 34) {
            h.drag(spot, anywhere(), 3);
            // Four drags in five end with a release, the fifth is cancelled.
            below(5) ? h.release() : h.cancel();
        } else if (kind < 35) {
            h.press(spot.x, spot.y);
            h.step(1100);
            h.release();
        } else if (kind < 36) {
            pinch(h, spot, below(2) ? 1.5 : 0.7);
        } else if (kind < 37) {
            h.type(u"7a"_s);
        } else if (kind < 38) {
            h.rotate();
        } else if (!isOnTheSheet() || below(4) == 0) {
            // Off the sheet BACK is pressed each time this branch is reached, on it only one time
            // in four, so that a run isn't spent on reopening.
            h.back();
        }
    }
    // Answers come, or are still under way at the next touch.
    void wait()
    {
        for (int rounds = below(4); rounds > 0; --rounds) {
            test::runUntil([] { return requestsUnderWay() == 0; }, 40);
            h.step(below(250));
        }
    }
    void returnToTheSheet()
    {
        // Ends on a sheet that has an ID or in the portal, and gives up after 20 tries. The caller
        // must still check isOut().
        for (int i = 0; i < 20 && !isOut(); ++i) {
            // A sheet whose answers were all lost stays blank when there is none before it, and is left.
            if (isOnTheSheet() && client.pane().getID())
                return;
            h.find(u"OK"_s) && !platform::PopUps::all().empty() ? h.tapText(u"OK"_s) : void(h.back());
            client.settle();
        }
    }

    // The content that the server decides: which objects show, where, and what the texts say.
    QStringList shown()
    {
        QStringList all;
        for (const Ref<fl::VSObject>& view : client.pane().getVSObjects()) {
            if (!view->isShown())
                continue;
            QString line = view->getName().string() + u" at %1"_s.arg(view->x());
            // Only these objects add their words; the others count by name and x alone.
            if (view->classInfo().bareName() == "VSTextObj") {
                h.findWhere([&](DisplayObject& object) {
                    if (object.isInside(view.get()))
                        line += object.shownText().string();
                    return false;
                });
            }
            all << line;
        }
        // Makes the comparison independent of the order in which the pane holds its views.
        all.sort();
        return all;
    }
    // The traces, each once, without those that only tell of the trouble.
    std::set<std::string> unexpectedTraces() const
    {
        std::set<std::string> all;
        for (const Text& trace : h.traces()) {
            if (!trace.view().startsWith(u"Image loading failed"))
                all.insert(trace.utf8());
        }
        return all;
    }
    void rememberViews()
    {
        for (const IRef<fl::GridContext>& sheet : MobileTool::exploreViewContext()->getContexts()) {
            fl::AbstractGridPane* pane = fl::AbstractGridPane::of(sheet.get());
            // Weak references, so that remembering a view does not keep it alive. The same view
            // may be added in many rounds without harm.
            seen.emplace_back(pane);
            if (const auto* viewsheet = as<fl::EVPane>(pane)) {
                for (const Ref<fl::VSObject>& view : viewsheet->getVSObjects())
                    seen.emplace_back(view.get());
            }
        }
    }

    // The members from here to h must keep their order: random draws isPhone, which sizes client,
    // which h refers to. With seed 1, a path of 18 characters starts at 1018, and paths of equal
    // length share their numbers.
    std::mt19937 random{unsigned(test::soakSetting("SOAK_SEED", 1)) * 1000 + unsigned(GetParam().size())};
    const bool isPhone = below(2);
    SampleClient client{isPhone ? 360.0 : 1024.0, isPhone ? 640.0 : 768.0};
    platform::Harness& h = client.harness;
    std::vector<Weak<DisplayObject>> seen;
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(, SoakTest, testing::ValuesIn(dashboards()), [](const auto& info) {
    // Test names take only word characters, so "Sales/Stock Orders" becomes "StockOrders". Two
    // dashboards whose last parts come out alike would clash.
    return QString::fromStdString(info.param)
        .section(u'/', -1)
        .remove(QRegularExpression(u"\\W"_s))
        .toStdString();
});

TEST_P(SoakTest, AnyTouchInAnyTrouble)
{
    open();
    for (int step = test::soakSetting("SOAK_STEPS", 80); step > 0; --step) {
        makeTrouble();
        act();
        wait();
        rememberViews();
        h.step(16);
        if (isOut()) {
            // Calmed before reopening, because open() asserts that the sheet comes up.
            client.server.calmDown();
            client.settle();
            open();
        }
    }
    client.server.calmDown();
    client.settle();
    returnToTheSheet();
    if (isOut())
        open();
    h.save(u"soak-"_s + QString::fromStdString(GetParam()).section(u'/', -1));

    // Refresh may be tucked away behind More.
    if (!h.find(u"Refresh"_s))
        tap(u"More"_s);
    tap(u"Refresh"_s);
    agree();
    EXPECT_FALSE(h.find<fl::LoadingButton>() || h.find<platform::BusySpinner>());
    // Such a sheet may change between the two readings, so only its number of lines is compared
    // below.
    const bool changesByItself = client.pane().isAutoRefreshMode();
    const QStringList refreshed = shown();
    EXPECT_FALSE(refreshed.isEmpty());
    // A turn builds the sheet anew from what the server holds.
    for (int i = 0; i < 2; ++i) {
        // Two turns restore the first orientation, which matters because shown() includes each
        // view's x.
        h.rotate();
        client.settle();
    }
    if (changesByItself)
        EXPECT_EQ(shown().size(), refreshed.size());
    else
        EXPECT_EQ(shown(), refreshed);

    // The turns may have made new views, and they have to be noted while their contexts are still
    // there.
    rememberViews();
    tap(u"Back"_s);
    // The form may have edits that were not saved.
    if (!isOut())
        tap(u"Yes"_s);
    ASSERT_TRUE(isOut());
    EXPECT_THAT(client.asked.filter(u"does not serve"), testing::IsEmpty());
    // Cleared after the check above has read it, so that what is found later was asked after the
    // sheet closed.
    client.asked.clear();
    // Lets the clock run long past the closing, so that a timer still going would show itself by a
    // request.
    h.step(130000);
    client.settle();
    EXPECT_THAT(client.asked, testing::IsEmpty());
    std::set<std::string_view> alive;
    for (const Weak<DisplayObject>& view : seen) {
        // A reference tests false once its view is gone. Survivors are named by class, each class
        // once.
        if (view)
            alive.insert(view->classInfo().bareName());
    }
    EXPECT_THAT(alive, testing::IsEmpty());
    for (const std::string& trace : unexpectedTraces())
        ADD_FAILURE() << "traced: " << trace;
}

}  // namespace mobile
