#include "tests/sheets/support/Viewer.h"

#include "mobile/MobileExploreViewContext.h"
#include "mobile/components/MessageDialog.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/LoginView.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"
#include "tests/sheets/support/ScriptedSheet.h"

using namespace Qt::StringLiterals;

namespace mobile {

Viewer::Viewer(const QString& sheet, unsigned seed, double width, double height)
    : SampleClient(width, height), Player(server, harness, seed), sheet_(sheet)
{
    open(sheet);
}

bool Viewer::isOnTheSheet()
{
    return !isLoggedOut && showsTheSheet() && platform::PopUps::all().empty();
}

bool Viewer::showsTheSheet() const
{
    const fl::ExploreViewContext* context = MobileTool::exploreViewContext().get();
    return as<MobileExploreView>(MobileTool::getNavigator()->active()) && fl::EVPane::current(*context) &&
           pane().getID() && isReady();
}

void Viewer::comeBack()
{
    if (isOnTheSheet())
        return;
    if (!as<PortalView>(MobileTool::getNavigator()->active())) {
        comeToRest();
        if (isOnTheSheet())
            return;
        isLoggedOut |= harness.find<LoginView>() != nullptr;
        if (std::exchange(isLoggedOut, false)) {
            press(u"Log In"_s);
            comeToRest();
        }
        // A link has led on from the sheet.
        else if (as<MobileExploreView>(MobileTool::getNavigator()->active())) {
            harness.back();
            comeToRest();
        }
        if (isOnTheSheet())
            return cameBack();
    }
    comeToRest();
    tell(u"opens the sheet"_s);
    open(sheet_);
    answerQuestions();
    if (isOnTheSheet())
        reopened();
}

void Viewer::wait()
{
    if (below(4) == 0)
        comeToRest();
    for (int rounds = below(4); rounds > 0; --rounds) {
        test::runUntil([] { return requestsUnderWay() == 0; }, 20);
        // The user sees what has come before doing anything else.
        harness.step(20 + below(200));
    }
}

// ---- Gestures that each sheet knows.

bool Viewer::offers(const QString& label)
{
    harness.step(50);
    if (!harness.find(label) && harness.find(u"More"_s)) {
        harness.tapText(u"More"_s);
        harness.step(400);
    }
    return harness.find(label);
}

bool Viewer::tapAction(const QString& label)
{
    const bool isOffered = offers(label);
    if (isOffered)
        harness.tapText(label);
    return isOffered;
}

bool Viewer::openBy(const QString& action, const QStringList& labels)
{
    if (!comeToRest() || !tapAction(action))
        return false;
    settle();
    for (const QString& label : labels) {
        if (!harness.find<MessageDialog>())
            harness.tapText(label);
        settle();
    }
    // The session may have ended.
    return !harness.find<MessageDialog>();
}

void Viewer::hesitate()
{
    for (int rounds = below(4); rounds > 0; --rounds) {
        test::runUntil([] { return requestsUnderWay() == 0; }, 20);
        harness.step(20 + below(200));
        if (harness.find<MessageDialog>()) {
            harness.step(500);
            answerQuestions();
        }
    }
}

void Viewer::leave()
{
    const QString way = QStringList{u"Back"_s, u"Home"_s, u"the BACK key"_s, u"a link"_s}.at(below(4));
    if (way == u"the BACK key")
        harness.back();
    else if (way == u"a link")
        invoke(u"quorvanemobile://viewsheet=/Tamsin+Energy/Outages");
    else if (harness.find(way))
        harness.tapText(way);
    else
        return;
    tell(u"leaves by "_s + way);
    harness.step(400);
}

void Viewer::turn()
{
    tell(u"turns the device"_s);
    harness.rotate();
}

void Viewer::refresh()
{
    if (tapAction(u"Refresh"_s))
        tell(u"refreshes"_s);
}

void Viewer::stepBackAndForth(const std::function<void()>& change)
{
    // Ends what is being typed.
    if (as<platform::TextField>(platform::FocusManager::focused()))
        harness.key(platform::key::enter);
    if (!comeToRest())
        return;
    const Values before = shown();
    change();
    if (!comeToRest())
        return;
    const Values after = shown();
    for (const auto& [way, expected] : {std::pair(u"Previous"_s, before), {u"Next"_s, after}}) {
        makeTrouble();
        if (before == after || !tapAction(way))
            return;
        tell(u"goes to the %1 point"_s.arg(way.toLower()));
        for (const QString& thing : deeds.things()) {
            const auto found = expected.find(thing);
            deeds.add(thing, found == expected.end() ? Deeds::kGone : found->second);
        }
        if (!comeToRest())
            return;
        EXPECT_THAT(shown(), testing::ContainerEq(expected)) << story();
    }
}

}  // namespace mobile
