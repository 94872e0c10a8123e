#pragma once

#include "sample/kit/SampleServer.h"
#include "tests/support/Harness.h"
#include "tests/support/Soak.h"

#include <functional>
#include <gmock/gmock.h>
#include <map>
#include <random>

namespace mobile {

// The things on a sheet, such as the quantity of an article, by their names.
using Values = std::map<QString, QString>;

// What a user did and was told, as a strict accountant writes it down. From that follow the values that the
// sheet may show, and those that may be stored.
class Deeds
{
public:
    // The value of a thing that isn't there.
    static inline const QString kGone = QStringLiteral("gone");

    // The sheet begins anew, with what is stored.
    void begin(const Values& values);
    void add(const QString& thing, const QString& value) { addOneOf(thing, {value}); }
    // Of several values, nobody knows which it has got.
    void addOneOf(const QString& thing, const QStringList& possible);
    // The last change of it may have come to nothing.
    void doubt(const QString& thing) { deeds_.at(thing).back().isInDoubt = true; }
    // The user looks at the sheet, and goes on from what it shows.
    void see(const Values& shown);

    // Called when the user has asked to store what was done so far.
    void saving() { saving_ << last_; }
    // Called when nothing is under way any more. What the user wasn't told about has been done.
    void arrived();
    // Called when the user knows that what was on its way may be missing.
    void wasTold();
    // Called when the user has read that this value wasn't stored.
    void notStored(const QString& value);

    // The values that agree with all that.
    QStringList shown(const QString& thing) const { return until(thing, last_); }
    QStringList stored(const QString& thing) const;
    QStringList things() const;
    // What the sheet shows if everything has been done.
    Values last() const;

private:
    struct Deed
    {
        QString value;
        int number = 0;
        bool isInDoubt = false;
    };
    QStringList until(const QString& thing, int last) const;

    std::map<QString, std::vector<Deed>> deeds_;
    int last_ = 0;
    int arrived_ = 0;
    // The last deeds before each "Save" that is on its way, and before the one that has come last. Of several
    // there, nobody knows which.
    QList<int> saving_, saved_ = {0};
};

// A user on a bad connection, who does what comes to mind. A subclass has the gestures, and knows what the
// sheet shows and what is stored.
class Player
{
public:
    Player(sample::SampleServer& line, platform::Harness& screen, unsigned seed);
    virtual ~Player();

    // Plays that many steps. At the end the connection is good, and the sheet shows.
    void play(int steps);
    // Whenever nothing is under way, the screen and the database must agree with what the user did and was
    // told.
    virtual void expectAgreement();

protected:
    // A gesture, and how often it is made beside the others.
    struct Gesture
    {
        int share;
        std::function<void()> make;
    };
    virtual std::vector<Gesture> gestures() = 0;
    virtual Values shown() = 0;
    // None when it can't be seen.
    virtual Values stored() { return {}; }
    virtual bool isStoredAtOnce(const QString&) const { return false; }

    virtual bool isOnTheSheet() = 0;
    // Goes on with the sheet after whatever has happened.
    virtual void comeBack() = 0;
    // Lets time pass between two gestures.
    virtual void wait() = 0;
    // Waits until every answer has come.
    virtual void hearAll() = 0;
    virtual void press(const QString& button) = 0;
    virtual void slowDown() = 0;
    virtual void heed(const QString& message);

    int below(int limit) { return int(random_() % unsigned(limit)); }
    template <class T>
    const T& any(const std::vector<T>& items)
    {
        return items[std::size_t(below(int(items.size())))];
    }
    void tell(const QString& what) { story_ << what; }
    // What was done and heard, for a failure.
    std::string story() const { return "\n  " + story_.join(u"\n  ").toStdString(); }

    void expect(const Values& found, const char* where,
                const std::function<QStringList(const QString&)>& possible) const;
    void makeTrouble();
    void answerQuestions();
    // Waits on a good connection until nothing is under way. False when the user has been told of trouble, or
    // isn't on the sheet any more.
    bool comeToRest();

    Deeds deeds;
    bool wasTold = false;
    // The server has forgotten this user, who has to log in again.
    bool isLoggedOut = false;

private:
    void act();

    sample::SampleServer& line_;
    platform::Harness& screen_;
    std::mt19937 random_;
    QStringList story_;
};

// The rounds of one test among several that run side by side. SOAK_SEED, SOAK_ROUNDS and SOAK_STEPS make
// other ones, and more.
template <class SomePlayer>
void playRounds(int place)
{
    const int rounds = test::soakSetting("SOAK_ROUNDS", 8);
    const int first = test::soakSetting("SOAK_SEED", 1) + place * rounds;
    for (int seed = first; seed < first + rounds && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        SomePlayer player{unsigned(seed)};
        player.play(test::soakSetting("SOAK_STEPS", 8));
        player.expectAgreement();
    }
}

}  // namespace mobile
