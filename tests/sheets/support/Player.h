#pragma once

#include "tests/sheets/support/SampleClient.h"
#include "tests/support/Soak.h"

#include <map>
#include <random>

namespace mobile {

// The values that a user gave each thing on a sheet, in that order. The last value stands at the end; one
// that was still on its way when the user was told of trouble may be missing.
class Deeds
{
public:
    // Notes the value that stood there first.
    void begin(const QString& thing, const QString& value) { deeds_[thing] = {{value}}; }
    void add(const QString& thing, const QString& value) { deeds_[thing].push_back({value, ++last_}); }

    // Called when whatever was done has reached the server, which has stored something or not.
    void arrived(bool isStored);
    // Called when the user has asked to store what was done so far.
    void saving() { saving_ = last_; }
    void wasTold();
    // Called when the user has left the sheet, knowing that this isn't stored.
    void leftBehind(const QString& thing) { doubt(deeds_[thing], saved_); }
    void leftBehind();

    // The values of a thing that agree with all that.
    QStringList possible(const QString& thing) const;
    QStringList things() const;

private:
    struct Deed
    {
        QString value;
        int number = 0;
        bool isInDoubt = false;
    };
    static void doubt(std::vector<Deed>& deeds, int since);

    std::map<QString, std::vector<Deed>> deeds_;
    int last_ = 0;
    int arrived_ = 0;
    int saving_ = 0;
    int saved_ = 0;
};

// A user of one dashboard on a bad connection, who does what comes to mind and leaves at any moment. A
// subclass has the gestures, and knows what must agree at the end.
class Player : public SampleClient
{
public:
    Player(const QString& sheet, unsigned seed, double width = 1024, double height = 768);

    // Plays that many steps. At the end the connection is good, and the sheet shows.
    void play(int steps);

protected:
    virtual void act() = 0;
    // Makes the last gestures, on a good connection.
    virtual void finish() {}
    virtual bool isReady() const { return true; }
    // Called when the user closes the sheet although not everything is stored.
    virtual void leftBehind() { deeds.leftBehind(); }
    // Called when the sheet begins anew.
    virtual void reopened() {}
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

    void makeTrouble();
    // Waits on a good connection until nothing is under way.
    void comeToRest();

    Deeds deeds;

private:
    void openAgain();
    void answerQuestions();
    void wait();

    const QString sheet_;
    std::mt19937 random_;
    QStringList story_;
    qsizetype received_ = 0;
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
