#pragma once

#include "fl/gui/vs/ChangeQueue.h"
#include "fl/gui/vs/PointCheck.h"
#include "fl/gui/vs/RowsWait.h"

#include <map>
#include <optional>
#include <vector>

namespace fl {

class EVPane;
class ExploreViewContext;
class Outcome;

// The account of one sheet: what its user has changed and the server has not confirmed yet. All events of the
// sheet go through it.
//
// Changes go out one after the other: the next one leaves when the one before has ended. One that got no
// answer stays in front until it goes through or the user gives it up. Queries go at any time; what they
// bring shows unless a change may have made it old.
class SheetChanges : public Object
{
    CLASS_NAME(SheetChanges, Object, "quorvane.fl.gui.vs.SheetChanges")
public:
    SheetChanges(ExploreViewContext& context, const Text& sheet);

    // ---- Sending.

    // Sends an event now, or when it is its turn.
    void add(const Ref<AssetEvent>& event, const Observer& observer);
    // What makes a change in the place of the question whose answer is carried out. Whatever the user does
    // next comes after it: the question has its turn until nobody holds this any more.
    Callback<> inTurn(const Callback<>& change);
    // Whether such a change is being made.
    bool isGoingOn() const { return place_.has_value(); }

    // Called when an event got no answer. False when it is nothing that has to be sent again. The server may
    // have carried out one that had arrived.
    bool lost(const Ref<AssetEvent>& event, const Observer& observer, bool hadArrived);
    bool hasLost() const { return changes_.isFirst(State::lost); }
    void sendLostAgain();
    // Does so unless the user is being asked, since the connection may be back by now.
    void tryLostAgain();
    // Drops the lost change and all behind it.
    void giveUp();
    // Drops a change unless it has gone out.
    bool withdraw(const GridEvent& change);

    // ---- What is under way.

    bool isUnderWay() const { return !changes_.isEmpty() || !rows_->isEmpty(); }
    // Whether that would be missed once the sheet is closed. The choice of a filter wouldn't.
    bool hasWork() const;
    // Without the change whose answer is being carried out.
    bool isUnderWay(const Text& object) const;
    // Whether an answer is still missing that may bring other rows or another order. Until then, the server
    // may not know the visible rows by the same numbers.
    bool awaitsRows() const;
    // Counts the changes that may bring other rows or another order.
    int moves() const { return moves_; }
    // Whether what follows a mark is on its way, or a question beside a form is open. Other rows may come
    // with the answer, or with a change that follows from it. A mark in `marked` itself brings none there.
    bool mayRowsFollow(const Text& marked) const;
    // What waits for those answers.
    RowsWait& rows() const { return *rows_; }
    // Whether an answer is missing that brings another state of the whole sheet. A choice made now would
    // count from what it replaces.
    bool awaitsState() const;
    // Calls `settled` when no change is under way any more. It gets true if all of them have got through.
    void whenSettled(Callback<bool> settled);

    // ---- The screen.

    // Counts up with each answer to a change. What was asked for before may be old then.
    int version() const { return version_; }
    // Called before and after the commands of an answer run. `asked` is the version at which its event went
    // out.
    void beginAnswer(const AssetEvent& event, int asked);
    void endAnswer(const AssetEvent& event, bool isRefused);
    // Whether what the present answer brings may be older than what shows.
    bool isAnswerOld() const { return answer_ == Answer::old; }
    // Whether it may show the info of an object. While the user is changing the object, it may not. The info
    // is then asked for again, unless a later answer brings it.
    bool acceptInfo(const Text& object, bool isBeingEdited);
    // Whether the object has changed since the present answer was asked for. Its info comes with the answer
    // to that change.
    bool hasChangedSince(const Text& object) const;
    // Whether it may show rows of a table, from `start` on. One that has none takes any, until the next
    // refresh.
    bool acceptRows(const Text& table, int start, bool hasRows);
    // Whether the account itself has asked for this, to bring the screen up to date.
    bool isOwnRefresh(const AssetEvent& event) const { return refresh_ == &event; }
    // Whether an update of the sheet has told this error, which this one brings again.
    bool wasToldByUpdate(const Text& error);
    // Called before an update is read. What the one before didn't bring again is over, and no message stays
    // there for nobody to read.
    void updated();
    // Whether the rows of a table that the present answer brings may be other records, since it isn't the one
    // to an edit of them.
    bool mayBringOthers(const Text& table) const;
    // Whether they come from a filter or another object that chooses rows.
    bool isOfFilter(const Text& table) const;
    // Sends what is due: the next change, or a refresh when nothing is under way.
    void settle();

private:
    using Change = ChangeQueue::Change;
    using State = ChangeQueue::State;

    // The answer to a check, or to the refresh after a loss, brings what the lost one would have brought.
    enum class Answer { none, ofChange, ofCheck, ofQuery, old };

    EVPane* pane() const;
    bool isFirst(const Observer& observer) const;
    void put(const Ref<GridEvent>& event, const Observer& observer);
    void sendNext();
    void send();
    void goOn(const Callback<>& change);
    void tryAgain();
    void checked(PointCheck::Found found);
    void ask();
    void ended(const Outcome* outcome, bool gotThrough);
    std::vector<Change> takeDependents(const Change& failed);
    void takeBack(std::vector<Text> objects);
    void askForAll();
    void tellAwaited();
    void tellSettled();

    Weak<ExploreViewContext> context_;
    const Text sheet_;
    ChangeQueue changes_;
    // Tells whether the change that was sent last has been made.
    Ref<PointCheck> check_;
    // Of a worksheet's change that its user gave up.
    Ref<PointCheck> openCheck_;
    // False when the server keeps only its last undo points. Their number tells nothing then.
    bool doPointsTell_ = true;
    // The place of the next change that follows from the answer to a question.
    std::optional<std::size_t> place_;
    int version_ = 0;
    int moves_ = 0;
    Answer answer_ = Answer::none;
    // The version at which the event of the present answer went out, and those at which objects were changed.
    int asked_ = 0;
    std::map<Text, int> changed_;
    // The version at which all of them last got another state, or another layout.
    int replaced_ = 0;
    // What updates have told before the last one, and since then.
    std::vector<Text> toldErrors_;
    std::vector<Text> heardErrors_;
    // The objects for which an info couldn't be shown.
    std::vector<Text> withheld_;
    // What shows may be out of date, so a refresh is due.
    bool isStale_ = false;
    Weak<AssetEvent> refresh_;
    std::pair<bool, bool> awaited_;
    std::vector<Callback<bool>> settled_;
    // How many of these, from the first on, have waited for a change that failed.
    std::size_t failedFor_ = 0;
    const Ref<RowsWait> rows_;
};

}  // namespace fl
