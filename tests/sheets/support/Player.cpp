#include "tests/sheets/support/Player.h"

#include "mobile/MobileExploreViewContext.h"
#include "mobile/util/MobileTool.h"
#include "mobile/views/PortalView.h"
#include "mobile/views/sheet/MobileExploreView.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"
#include "sample/kit/wire/Coding.h"
#include "tests/sheets/support/ScriptedSheet.h"

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

const QString kNotStored = u"Not stored:"_s;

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

void Deeds::begin(const Values& values)
{
    deeds_.clear();
    for (const auto& [thing, value] : values)
        deeds_[thing] = {{value}};
    saving_.clear();
    saved_ = {last_};
}

void Deeds::add(const QString& thing, const QString& value)
{
    deeds_[thing].push_back({value, ++last_});
}

void Deeds::arrived()
{
    arrived_ = last_;
    if (!saving_.empty())
        saved_ = {std::exchange(saving_, {}).back()};
}

void Deeds::wasTold()
{
    saved_ << std::exchange(saving_, {});
    for (auto& [thing, deeds] : deeds_) {
        for (Deed& deed : deeds)
            deed.isInDoubt |= deed.number > arrived_;
    }
}

void Deeds::notStored(const QString& value)
{
    for (auto& [thing, deeds] : deeds_) {
        for (Deed& deed : deeds)
            deed.isInDoubt |= deed.number > 0 && deed.value == value;
    }
}

QStringList Deeds::until(const QString& thing, int last) const
{
    QStringList values;
    const std::vector<Deed>& deeds = deeds_.at(thing);
    for (auto deed = deeds.rbegin(); deed != deeds.rend(); ++deed) {
        if (deed->number > last)
            continue;
        values.prepend(deed->value);
        if (!deed->isInDoubt)
            return values;
    }
    return values << kGone;
}

QStringList Deeds::stored(const QString& thing) const
{
    QStringList values;
    for (const int last : saved_)
        values << until(thing, last);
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
    for (; steps > 0 && !testing::Test::HasFailure(); --steps) {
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
    // The last screen may have had to wait before it closed.
    for (int i = 0; i < 2 && !isOnTheSheet(); ++i)
        openAgain();
    ASSERT_TRUE(isOnTheSheet()) << qPrintable(harness.dump()) << story();
}

void Player::act()
{
    const std::vector<Gesture> all = gestures();
    int left = 0;
    for (const Gesture& gesture : all)
        left += gesture.share;
    left = below(left);
    for (const Gesture& gesture : all) {
        left -= gesture.share;
        if (left < 0)
            return gesture.make();
    }
}

void Player::expectAgreement()
{
    const auto expect = [&](const Values& all, const char* where, const auto& possible) {
        for (const QString& thing : deeds.things()) {
            const auto found = all.find(thing);
            const QString value = found == all.end() ? Deeds::kGone : found->second;
            const QStringList expected = possible(thing);
            EXPECT_TRUE(expected.contains(value))
                << qPrintable(thing) << " is " << qPrintable(value) << ' ' << where << " instead of "
                << qPrintable(expected.join(u" or ")) << story();
        }
    };
    const auto shown = [this](const QString& thing) { return deeds.shown(thing); };
    if (const Values held = stored(); !held.empty())
        expect(held, "in the database", [&](const QString& thing) {
            return isStoredAtOnce(thing) ? shown(thing) : deeds.stored(thing);
        });
    // What is being typed shows in its editor only.
    if (isOnTheSheet() && !as<platform::TextField>(platform::FocusManager::focused()))
        expect(this->shown(), "on the screen", shown);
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

bool Player::comeToRest()
{
    server.calmDown();
    wasTold_ = false;
    settle();
    for (int i = 0; i < 6 && !platform::PopUps::all().empty(); ++i) {
        answerQuestions();
        settle();
    }
    if (platform::PopUps::all().empty() && !testing::Test::HasFailure()) {
        deeds.arrived();
        expectAgreement();
    }
    return isOnTheSheet() && !wasTold_;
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
            QStringList texts;
            harness.findWhere([&](platform::DisplayObject& object) {
                if (object.isInside(platform::PopUps::all().back().get()) && object.shownText().isFilled())
                    texts << object.shownText().string();
                return false;
            });
            texts.removeDuplicates();
            tell((agrees ? u"agrees to: "_s : u"says no to: "_s) + texts.join(u" | "));
            if (!isWayOut && !(isRetry && agrees))
                heed(texts.join(u' '));
            harness.tapText(agrees ? button : u"No"_s);
            break;
        }
        harness.step(300);
    }
}

// A message excuses only what it names.
void Player::heed(const QString& message)
{
    wasTold_ = true;
    const qsizetype named = message.indexOf(kNotStored);
    if (named < 0)
        return deeds.wasTold();
    for (const QString& value : message.mid(named + kNotStored.size()).split(u' '))
        deeds.notStored(value);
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

void Player::refresh()
{
    if (tapAction(u"Refresh"_s))
        tell(u"refreshes"_s);
}

void Player::stepBackAndForth(const std::function<void()>& change)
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
