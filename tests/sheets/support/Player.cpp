/*
 * Drives a sheet with random gestures over a troubled connection and checks that screen and
 * database stay explicable. Each step of play() answers dialogs, returns to the sheet, may disturb
 * the line, makes one gesture and lets time pass; comeToRest() then calms the line and compares.
 * The comparison rests on Deeds, a ledger of numbered entries for each thing, in which messages to
 * the user cast doubt on entries and the screen settles them again. A thing may have its newest
 * certain value or any doubtful one after it.
 */
#include "tests/sheets/support/Player.h"

#include "fl/gui/grid/AbstractGridPane.h"
#include "platform/control/window/PopUps.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"
#include "sample/kit/wire/Coding.h"

using namespace Qt::StringLiterals;

namespace mobile {

namespace {

// What follows this mark in a message is read by heed() as the values that were lost.
const QString kNotStored = u"Not stored:"_s;

// What is chosen in a list that an event brings.
QString chosenIn(const sample::Element& list)
{
    // Nested choices go into brackets behind their parent: "East" with X and Y chosen below it
    // gives "East/(X, Y)".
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
    // Initial values get number 0, which lies within every limit and is spared by wasTold() and
    // notStored(). The counter last_ runs on, so saved_ starts from its present value.
    deeds_.clear();
    for (const auto& [thing, value] : values)
        deeds_[thing] = {{value}};
    saving_.clear();
    saved_ = {last_};
}

// The alternatives share one number, and those that differ from the first are in doubt. Going
// backwards, until() therefore collects them all and stops at the first: for {"a", "b"} it gives a
// and b, but nothing older.
void Deeds::addOneOf(const QString& thing, const QStringList& possible)
{
    ++last_;
    for (const QString& value : possible)
        deeds_[thing].push_back({value, last_, value != possible.front()});
}

// What was seen is entered as certain, so older values no longer count for the screen. Since
// arrived_ moves up too, a later message can't cast doubt on it through wasTold(). A known thing
// that is missing is entered as gone.
void Deeds::see(const Values& shown)
{
    arrived_ = ++last_;
    for (auto& [thing, deeds] : deeds_) {
        const auto found = shown.find(thing);
        deeds.push_back({found == shown.end() ? kGone : found->second, last_});
    }
}

// With all answers in, the latest save has replaced the earlier ones. If none was under way,
// saved_ keeps its candidates.
void Deeds::arrived()
{
    arrived_ = last_;
    if (!saving_.empty())
        saved_ = {std::exchange(saving_, {}).back()};
}

// Each save under way may or may not have got through, so it joins the candidates: {3} with 5 and
// 7 pending becomes {3, 5, 7}. Entries after arrived_ fall into doubt.
void Deeds::wasTold()
{
    saved_ << std::exchange(saving_, {});
    for (auto& [thing, deeds] : deeds_) {
        for (Deed& deed : deeds)
            deed.isInDoubt |= deed.number > arrived_;
    }
}

// Doubts entries by value, or by a thing's name that begins with it. The check for an empty value
// matters because every name starts with an empty text, which would put everything in doubt.
void Deeds::notStored(const QString& value)
{
    for (auto& [thing, deeds] : deeds_) {
        // A new row is named by what was typed into it.
        const bool isOfRow = !value.isEmpty() && thing.startsWith(value);
        for (Deed& deed : deeds)
            deed.isInDoubt |= deed.number > 0 && (deed.value == value || isOfRow);
    }
}

// With a certain at 0, and b at 1 and c at 2 in doubt, the limit 2 gives a, b, c and the limit 0
// gives a. If no certain entry turns up, the thing may never have come to be, so gone is possible
// too.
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

Values Deeds::last() const
{
    Values values;
    for (const auto& [thing, deeds] : deeds_) {
        if (deeds.back().value != kGone)
            values[thing] = deeds.back().value;
    }
    return values;
}

// ---- The user.

Player::Player(sample::SampleServer& line, platform::Harness& screen, unsigned seed)
    : line_(line), screen_(screen), random_(seed)
{
    if (test::soakSetting("SOAK_TELL", 0))
        line.heard = [this](const sample::Event& event) {
            if (event.name() != u"TouchAssetEvent")
                tell(u"    -> %1 %2 %3"_s.arg(event.name(), event.text("name") + event.text("objectId"),
                                              chosenIn(event.object("sList"))));
        };
}

// The handler set in the constructor holds this player, and the server is only borrowed, so it
// must not keep that handler.
Player::~Player()
{
    line_.heard = [](const sample::Event&) {};
}

void Player::play(int steps)
{
    for (; steps > 0 && !testing::Test::HasFailure(); --steps) {
        answerQuestions();
        comeBack();
        makeTrouble();
        // A gesture may reach for something that has vanished meanwhile; the exception ends this
        // gesture, not the game.
        try {
            act();
        } catch (const std::exception&) {
            tell(u"finds that gone"_s);
        }
        wait();
    }
    comeToRest();
    // The last screen may have had to wait before it closed.
    for (int i = 0; i < 3 && !isOnTheSheet(); ++i)
        comeBack();
    ASSERT_TRUE(isOnTheSheet()) << qPrintable(screen_.dump()) << story();
}

// Draws a gesture in proportion to its share. With shares 3, 1 and 2, a draw of 3 goes to 0 and
// then to -1, which picks the second. The shares must add up to more than zero, as below() divides
// by the sum.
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

void Player::expect(const Values& found, const char* where,
                    const std::function<QStringList(const QString&)>& possible) const
{
    for (const QString& thing : deeds.things()) {
        const auto own = found.find(thing);
        const QString value = own == found.end() ? Deeds::kGone : own->second;
        const QStringList expected = possible(thing);
        EXPECT_TRUE(expected.contains(value))
            << qPrintable(thing) << " is " << qPrintable(value) << ' ' << where << " instead of "
            << qPrintable(expected.join(u" or ")) << story();
    }
}

// The order matters: see() makes the screen's values certain, so both comparisons have to come
// before it, or the screen would be checked against itself.
void Player::expectAgreement()
{
    const auto shown = [this](const QString& thing) { return deeds.shown(thing); };
    if (const Values held = stored(); !held.empty())
        expect(held, "in the database", [&](const QString& thing) {
            return isStoredAtOnce(thing) ? shown(thing) : deeds.stored(thing);
        });
    // What is being typed shows in its editor only.
    if (!isOnTheSheet() || as<platform::TextField>(platform::FocusManager::focused()))
        return;
    const Values now = this->shown();
    expect(now, "on the screen", shown);
    deeds.see(now);
}

bool Player::comeToRest()
{
    line_.calmDown();
    // Clearing the flag here lets the result tell only of trouble that is reported during this
    // rest.
    const bool hadTrouble = std::exchange(wasTold, false);
    hearAll();
    for (int i = 0; i < 6 && !platform::PopUps::all().empty(); ++i) {
        answerQuestions();
        hearAll();
    }
    // What couldn't be brought up to date then is so after the next heartbeat.
    if ((hadTrouble || wasTold) && !isLoggedOut) {
        screen_.step(fl::AbstractGridPane::getInterval());
        hearAll();
    }
    // An open dialog means that something is still undecided, so neither the ledger nor the
    // comparison may treat it as finished.
    if (platform::PopUps::all().empty() && !testing::Test::HasFailure()) {
        deeds.arrived();
        expectAgreement();
    }
    return isOnTheSheet() && !wasTold;
}

void Player::answerQuestions()
{
    for (int i = 0; i < 6 && !platform::PopUps::all().empty(); ++i) {
        // A message may lie on a question.
        const auto isOnTop = [&](const QString& button) {
            return screen_.findWhere([&](platform::DisplayObject& object) {
                return object.isInside(platform::PopUps::all().back().get()) &&
                       object.shownText() == fl::Text(button);
            });
        };
        for (const QString& button : {u"Yes"_s, u"OK"_s}) {
            if (!screen_.find(button) || (button == u"Yes" && !isOnTop(button) && isOnTop(u"OK"_s)))
                continue;
            QStringList texts;
            // The search never accepts an object, and so passes through them all and gathers the
            // texts of the top window.
            screen_.findWhere([&](platform::DisplayObject& object) {
                if (object.isInside(platform::PopUps::all().back().get()) && object.shownText().isFilled())
                    texts << object.shownText().string();
                return false;
            });
            texts.removeDuplicates();
            const bool isRetry = screen_.find(u"The server can't be reached. Try again?"_s);
            const bool isWayOut = screen_.find(u"Some changes aren't saved. Close all the same?"_s);
            // A dialog that is still open is sent again.
            const bool isDialog = texts.contains(u"Cancel");
            // Agrees to a retry two times out of three, never to leaving the app, and not to a
            // dialog once logged out.
            const bool agrees = !screen_.find(u"Leave the app?"_s) && (!isRetry || below(3) > 0) &&
                                !(isDialog && isLoggedOut);
            tell((agrees ? u"agrees to: "_s : u"says no to: "_s) + texts.join(u" | "));
            // Only a message that may mean a loss is heeded; a retry that is agreed to isn't one
            // yet.
            if (!isWayOut && !isDialog && !(isRetry && agrees))
                heed(texts.join(u' '));
            press(agrees ? button : isDialog ? u"Cancel"_s : u"No"_s);
            break;
        }
        screen_.step(300);
    }
}

// A message excuses only what it names.
void Player::heed(const QString& message)
{
    // Without the mark, everything that hasn't arrived falls into doubt. With it, only the words
    // behind it do, and other entries must still hold.
    wasTold = true;
    isLoggedOut |= message.contains(u"Your session has ended");
    const qsizetype named = message.indexOf(kNotStored);
    if (named < 0)
        return deeds.wasTold();
    for (const QString& value : message.mid(named + kNotStored.size()).split(u' '))
        deeds.notStored(value);
}

void Player::makeTrouble()
{
    // Draws from 6 to 11 do nothing, so half of the steps bring no new trouble. The session ends
    // in one step of 96, an eighth of case 5.
    switch (below(12)) {
        case 0: {
            const int count = 1 + below(8);
            tell(u"(%1 requests are lost)"_s.arg(count));
            return line_.dropNext(count);
        }
        case 1:
            tell(u"(an answer is cut)"_s);
            return line_.cutNext();
        case 2:
            tell(u"(an answer is overtaken)"_s);
            return line_.overtakeNext();
        case 3:
        case 4:
            tell(u"(the line gets slow)"_s);
            return slowDown();
        case 5:
            if (below(8) == 0) {
                tell(u"(the session ends)"_s);
                return line_.endSessions();
            }
            tell(u"(the line is good again)"_s);
            return line_.calmDown();
    }
}

}  // namespace mobile
