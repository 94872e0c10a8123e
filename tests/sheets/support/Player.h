#pragma once

#include "tests/sheets/support/SampleClient.h"
#include "tests/support/Soak.h"

#include <functional>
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
    void add(const QString& thing, const QString& value);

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

// A user of one dashboard on a bad connection, who does what comes to mind and leaves at any moment. A
// subclass has the gestures, and knows what the sheet shows and what is stored.
class Player : public SampleClient
{
public:
    Player(const QString& sheet, unsigned seed, double width = 1024, double height = 768);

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
    // None for a sheet that changes no data.
    virtual Values stored() { return {}; }
    virtual bool isStoredAtOnce(const QString&) const { return false; }
    virtual bool isReady() const { return true; }
    // Called when the sheet begins anew.
    virtual void reopened() { deeds.begin(stored()); }
    // Called when the user is back from another sheet, which a link had opened above this one.
    virtual void cameBack() {}

    int below(int limit) { return int(random_() % unsigned(limit)); }
    template <class T>
    const T& any(const std::vector<T>& items)
    {
        return items[std::size_t(below(int(items.size())))];
    }
    bool isOnTheSheet() const;
    // Whether it shows, maybe below a question or the sign that something loads.
    bool showsTheSheet() const;
    void tell(const QString& what) { story_ << what; }
    // What was done and heard, for a failure.
    std::string story() const { return "\n  " + story_.join(u"\n  ").toStdString(); }

    // Whether the sheet's toolbar or an object's offers it, maybe behind "More".
    bool offers(const QString& label);
    bool tapAction(const QString& label);
    // Leaves by the bar, by the device's own button, or for the sheet of a link that another program opens.
    void leave();
    void turn();
    void refresh();
    // Makes a change, takes it back and makes it again by the sheet's own steps, of which each is one.
    void stepBackAndForth(const std::function<void()>& change);

    void makeTrouble();
    // Waits on a good connection until nothing is under way. False when the user has been told of trouble, or
    // isn't on the sheet any more.
    bool comeToRest();

    Deeds deeds;

private:
    void act();
    void openAgain();
    void answerQuestions();
    void heed(const QString& message);
    void wait();

    const QString sheet_;
    std::mt19937 random_;
    QStringList story_;
    bool wasTold_ = false;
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
