#include "tests/sheets/support/Player.h"

#include "mobile/MobileExploreViewContext.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/control/window/PopUps.h"
#include "sample/kit/wire/Coding.h"
#include "tests/sheets/support/ScriptedSheet.h"

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

// What is chosen in a list that an event brings.
QString chosenIn(const sample::Element& list)
{
    QStringList values;
    for (const sample::Element& value : list.child(u"selectionValues").children) {
        const QString below = chosenIn(value.child(u"SelectionList"));
        values << sample::unescaped(value.child(u"value2").text) +
                      (below.isEmpty() ? QString() : u"/("_s + below + u')');
    }
    return values.join(u", ");
}

}  // namespace

// ---- What was done.

void Deeds::doubt(std::vector<Deed>& deeds, int since)
{
    for (Deed& deed : deeds)
        deed.isInDoubt |= deed.number > since;
}

void Deeds::arrived(bool isStored)
{
    arrived_ = last_;
    const int saving = std::exchange(saving_, 0);
    if (isStored)
        saved_ = std::max(saved_, saving);
}

void Deeds::wasTold()
{
    saving_ = 0;
    for (auto& [thing, deeds] : deeds_)
        doubt(deeds, arrived_);
}

void Deeds::leftBehind()
{
    for (auto& [thing, deeds] : deeds_)
        doubt(deeds, saved_);
}

QStringList Deeds::possible(const QString& thing) const
{
    QStringList values;
    const auto deeds = deeds_.find(thing);
    for (auto deed = deeds->second.rbegin(); deed != deeds->second.rend(); ++deed) {
        values.prepend(deed->value);
        if (!deed->isInDoubt)
            break;
    }
    return values;
}

QStringList Deeds::things() const
{
    QStringList names;
    for (const auto& [thing, deeds] : deeds_)
        names << thing;
    return names;
}

// ---- The user.

Player::Player(const QString& sheet, unsigned seed, double width, double height)
    : SampleClient(width, height), sheet_(sheet), random_(seed)
{
    if (test::soakSetting("SOAK_TELL", 0))
        server.heard = [this](const sample::Event& event) {
            if (event.name() != u"TouchAssetEvent")
                tell(u"    -> %1 %2 %3"_s.arg(event.name(), event.text("name") + event.text("objectId"),
                                              chosenIn(event.object("sList"))));
        };
    open(sheet);
}

void Player::play(int steps)
{
    for (; steps > 0; --steps) {
        answerQuestions();
        if (!isOnTheSheet())
            openAgain();
        makeTrouble();
        try {
            act();
        } catch (const std::exception&) {
            tell(u"finds that gone"_s);
        }
        wait();
    }
    comeToRest();
    if (!isOnTheSheet())
        openAgain();
    if (!isOnTheSheet())
        return;
    finish();
    comeToRest();
    // The last screen may have had to wait before it closed.
    if (!isOnTheSheet())
        openAgain();
}

bool Player::isOnTheSheet() const
{
    return showsTheSheet() && platform::PopUps::all().empty();
}

bool Player::showsTheSheet() const
{
    const fl::ExploreViewContext* context = MobileTool::exploreViewContext().get();
    return as<MobileExploreView>(MobileTool::getNavigator()->active()) && fl::EVPane::current(*context) &&
           pane().getID() && isReady();
}

void Player::comeToRest()
{
    server.calmDown();
    for (int i = 0; i < 6 && (i == 0 || !platform::PopUps::all().empty()); ++i) {
        settle();
        answerQuestions();
    }
    const qsizetype received = server.received().size();
    if (platform::PopUps::all().empty())
        deeds.arrived(std::exchange(received_, received) != received);
}

void Player::openAgain()
{
    if (!as<PortalView>(MobileTool::getNavigator()->active())) {
        comeToRest();
        if (isOnTheSheet())
            return;
        // A link has led on from the sheet.
        if (as<MobileExploreView>(MobileTool::getNavigator()->active())) {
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
    reopened();
}

void Player::answerQuestions()
{
    for (int i = 0; i < 6 && !platform::PopUps::all().empty(); ++i) {
        for (const QString& button : {u"Yes"_s, u"OK"_s}) {
            if (!harness.find(button))
                continue;
            const bool isRetry = harness.find(u"The server can't be reached. Try again?"_s);
            const bool isWayOut = harness.find(u"Some changes aren't saved. Close all the same?"_s);
            const bool agrees = !harness.find(u"Leave the app?"_s) && (!isRetry || below(3) > 0);
            if (isWayOut) {
                tell(u"leaves changes behind"_s);
                leftBehind();
            } else if (isRetry && agrees) {
                tell(u"tries again"_s);
            } else {
                tell(isRetry ? u"gives up"_s : u"is told something"_s);
                deeds.wasTold();
            }
            harness.tapText(agrees ? button : u"No"_s);
            break;
        }
        harness.step(300);
    }
}

void Player::makeTrouble()
{
    switch (below(12)) {
        case 0:
            return server.dropNext(1 + below(8));
        case 1:
            return server.cutNext();
        case 2:
            return server.overtakeNext();
        case 3:
        case 4:
            return server.setDelay(below(60));
        case 5:
            return server.calmDown();
    }
}

void Player::wait()
{
    if (below(4) == 0)
        comeToRest();
    for (int rounds = below(4); rounds > 0; --rounds) {
        test::runUntil([] { return requestsUnderWay() == 0; }, 20);
        harness.step(below(200));
    }
}

// ---- Gestures that each sheet knows.

bool Player::offers(const QString& label)
{
    harness.step(50);
    if (!harness.find(label) && harness.find(u"More"_s)) {
        harness.tapText(u"More"_s);
        harness.step(400);
    }
    return harness.find(label);
}

bool Player::tapAction(const QString& label)
{
    const bool isOffered = offers(label);
    if (isOffered)
        harness.tapText(label);
    return isOffered;
}

void Player::leave()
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

void Player::turn()
{
    tell(u"turns the device"_s);
    harness.rotate();
}

}  // namespace mobile
