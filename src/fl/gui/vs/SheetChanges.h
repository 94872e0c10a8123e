#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/control/RowChange.h"

#include <deque>
#include <unordered_map>
#include <vector>

namespace fl {

class Outcome;

// The account of one sheet: what its user has changed and the server has not confirmed yet, from the event
// that tells it until that event's answer. All events of the sheet go through it.
//
// - Changes go out in an order in which each means what the user saw. Those that name rows by their
//   numbers, or that must not be done twice (`SoleChange`), go one at a time, and everything else waits for
//   them.
// - An info shows only when it is newer than the latest change of its object. Rows of a table show only
//   when no change may have moved them since.
// - What keeps the sheet as it is, such as a save, waits until all changes before it have ended.
// - A change ends by its answer. One that got none stays here, and what comes after it waits, until it goes
//   through or the user gives it up.
class SheetChanges : public Object
{
    CLASS_NAME(SheetChanges, Object, "quorvane.fl.gui.vs.SheetChanges")
public:
    // What the account needs from its sheet.
    struct Sheet
    {
        Callback<const Ref<AssetEvent>&, const Observer&> send;
        // Makes these objects show what the server knows, since it has refused a change of theirs or never
        // got it.
        Callback<const std::vector<Text>&> takeBack;
        // Asks the server for the whole sheet, since what is shown may be out of date.
        Callback<> refresh;
        // `awaitsRows` or `awaitsUndo` has changed.
        Callback<bool> rowsAwaited;
        // Whether the user still has to decide if lost changes are sent again.
        std::function<bool()> isUserAsked;
        // Whether the user is typing into a row. Changes that would move the row wait.
        std::function<bool()> isRowBeingEdited;
        // Whether the sheet is being designed. The server then has an undo point for each change.
        std::function<bool()> isDesigned;
        // Gives a check by which it can be found out later whether this change, which is about to go out, has
        // arrived.
        std::function<SoleChange::Check(const AssetEvent&)> check;
    };

    explicit SheetChanges(Sheet sheet) : sheet_(std::move(sheet)) {}

    // Whether the event changes its sheet, and isn't just a query.
    static bool isChange(const AssetEvent& event);

    // ---- Sending.

    // Sends an event now, or when it is its turn.
    void add(const Ref<AssetEvent>& event, const Observer& observer);
    // Called before another attempt at an event. False when a later event has already told the server
    // everything that this one says. Sending this one again would undo that.
    bool mayTryAgain(const AssetEvent& event);
    // Keeps a change that never got an answer, or the question that a change depends on. False for any other
    // event.
    bool keepLost(const Ref<AssetEvent>& event, const Observer& observer);
    bool hasLost() const;
    void sendLostAgain();
    // Does so unless the user is being asked, since the connection may be back by now.
    bool tryLostAgain();
    void giveUpLost();

    // Keeps a place for a change of this object that depends on a question to the user. Later changes of the
    // sheet wait until nobody holds the place any more.
    class Place;
    Ref<Place> keepPlace(const Text& object, bool mayMoveRows);
    bool hangsOnQuestion(const Text& object) const;

    // ---- What is under way.

    bool isUnderWay() const;
    bool isUnderWay(const Text& object) const;
    // Whether any change is under way that was made by the user.
    bool isWorkUnderWay() const;
    // Whether nothing is under way, and no query waits.
    bool isIdle() const { return changes_.empty(); }
    // Whether an answer is still missing that may bring other rows or another order. Until then, the server
    // may not know the visible rows by the same numbers.
    bool awaitsRows() const;
    // Whether an undo or a redo has not been answered yet. An edit made now would restore what it removes.
    bool awaitsUndo() const;
    // Calls `settled` when no change is under way any more. It gets true if all of them have got through.
    void whenSettled(Callback<bool> settled);

    // ---- The screen.

    // Called before and after the commands of an answer run. The event may have been sent several times.
    void beginAnswer(const AssetEvent& event, bool wasRepeated = false);
    void endAnswer(const AssetEvent& event);
    // Whether the info of an object in this answer may be shown. While the user is changing the object, it
    // may not. It is then asked for again, unless a later answer brings it.
    bool acceptInfo(const Text& object, bool isBeingEdited);
    // Whether the first rows of a table in this answer may be shown. They may not when a change that has
    // ended could have moved them since. No row can be changed then until the next refresh.
    bool acceptRows(const Text& table);
    // Notes that the sheet has to be refreshed as soon as nothing is under way.
    void setStale() { isStale_ = true; }
    // Refreshes the sheet if that is due, and sends changes that waited for an edit to end.
    void settle();

private:
    enum class State { waiting, underWay, lost, kept };
    struct Change
    {
        // Numbers the events in the order in which they were made.
        int number;
        // Empty while only the place for a change is kept.
        Ref<AssetEvent> event;
        // Kept here until a request takes it over.
        Observer observer;
        std::vector<Text> objects;
        bool goesAlone = false;
        bool usesRowNumbers = false;
        // The table in which this change adds or deletes rows.
        Text movedTable;
        State state = State::waiting;
        // Numbers the changes in the order in which they were sent, which may be another one.
        int sent = 0;
        Weak<Outcome> outcome;
        // What the user has changed, while only its place is kept and it waits for its turn.
        Callback<> held;
    };
    using Changes = std::deque<Change>;
    // Whether the answer to a change may bring other rows.
    static bool movesRows(const Change& change);
    // Called when nobody knows whether the server has carried out a change, or how often.
    void mayHaveMovedRows(const Change& change);
    struct Latest
    {
        int changed = 0;
        int shown = 0;
        // The last attempt at any event before its last change had ended. A query up to that one may have
        // been answered before the change was made.
        int settledAt = 0;
        // When the last change whose answer brought rows was sent.
        int rows = 0;
    };
    struct Sent
    {
        Weak<AssetEvent> event;
        int number;
        bool isChange;
        // Counts up with each attempt at any event.
        int order;
    };

    void put(const Ref<AssetEvent>& event, const Observer& observer);
    Changes::iterator nextToGo();
    // Whether a later event that was sent tells the server all that this change does.
    bool isSuperseded(const Change& change) const;
    // Sends such a later event again when the server may have carried out this change after it.
    void restoreOrder(const Change& late);
    void runInTurn(int number, const Callback<>& change);
    bool isFirstKept(const Change& change) const;
    void placeFreed(int number);
    void sendNow(const Ref<AssetEvent>& event, const Observer& observer, int number);
    void sendWaiting();
    bool isBlocked() const;
    bool mayGo(const Change& change) const;
    void tellAwaited();
    Change* find(const Observer& observer);
    void outcomeKnown(int number, bool gotThrough);
    void end(Changes::iterator place, bool gotThrough);
    void endDependents(const Change& failed);

    Sheet sheet_;
    // All changes that aren't finished, and the queries that wait behind them, in the order in which they are
    // sent.
    Changes changes_;
    std::unordered_map<Text, Latest> latest_;
    struct Told
    {
        int number;
        Ref<AssetEvent> event;
    };
    // For each thing that events tell as a whole, the last event that told it. Empty while nothing is under
    // way.
    std::unordered_map<Text, Told> told_;
    // The last change that tells no such thing.
    int lastOther_ = 0;
    // The events under way.
    std::vector<Sent> sent_;
    int lastNumber_ = 0;
    int lastSent_ = 0;
    int lastOver_ = 0;
    // The number of the place for which a change is being made now; 0 for the end of the list.
    int place_ = 0;
    // The event whose answer is carried out.
    Sent answered_ = {};
    std::vector<Text> withheld_;
    // Of a worksheet's last change that its user gave up. It may have been done all the same.
    SoleChange::Check openCheck_;
    bool isStale_ = false;
    // The last attempt at any event before the last change of rows had ended. A query up to that one may have
    // been answered before the change was made, or after it.
    int rowsMovedAt_ = 0;
    // The last one before the server's order of rows became unknown; 0 when it is known.
    int rowsUnknownSince_ = 0;
    bool hasFailed_ = false;
    bool awaitsRows_ = false;
    bool awaitsUndo_ = false;
    std::vector<Callback<bool>> settled_;
};

class SheetChanges::Place : public Object
{
    CLASS_NAME(Place, Object, "quorvane.fl.gui.vs.SheetChanges.Place")
public:
    Place(SheetChanges& changes, int number) : changes_(&changes), number_(number) {}
    ~Place() override;

    // Runs the callback when no earlier change of the same object hangs on a question any more. What it
    // changes takes this place among the changes.
    void run(const Callback<>& change) const;

private:
    Weak<SheetChanges> changes_;
    int number_;
};

}  // namespace fl
