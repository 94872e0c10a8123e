#pragma once

#include "fl/control/AssetEvent.h"
#include "fl/control/Contexts.h"

#include <deque>
#include <optional>
#include <vector>

namespace fl {

class Outcome;

// All changes of a sheet that haven't ended, in the order in which they go out. Only the first one is ever
// under way.
class ChangeQueue
{
public:
    enum class State { waiting, underWay, checked, lost };

    struct Change
    {
        Ref<GridEvent> event;
        // What goes out for it now: the event, or one by which the server goes on with it.
        Ref<AssetEvent> sent;
        // Kept here until a request takes it over.
        Observer observer;
        // Those that it changes.
        std::vector<Text> objects;
        // Tells when the change has ended.
        Outcome* outcome = nullptr;
        State state = State::waiting;
        // How often it got no answer, and whether it may have been made all the same.
        int losses = 0;
        bool mayBeMade = false;
        // Whether it follows from a question. The server then drops the edits of forms before it.
        bool isAgreed = false;

        bool concerns(const Text& object) const;
        // Whether the answer may bring other rows than those that the user expects.
        bool bringsRows() const { return event->movesRows() && !event->namesRows(); }
        // Whether it brings another state of the whole sheet. What the user does before a new size is sent
        // goes in front of that.
        bool replacesState() const;
    };

    bool isEmpty() const { return changes_.empty(); }
    const std::deque<Change>& all() const { return changes_; }
    Change& first() { return changes_.front(); }
    const Change& first() const { return changes_.front(); }
    // False when there is none.
    bool isFirst(State state) const { return !isEmpty() && first().state == state; }

    // Adds a change at the end, or at a place that then moves on. Either way, some have to wait behind it. Of
    // several that tell the same whole and still wait, only the last one stays.
    void add(Change change, std::optional<std::size_t>& place);
    Change takeFirst();
    // None when it has gone out.
    std::optional<Change> take(const GridEvent& event);
    // The changes behind a failed one that would now hit the wrong rows, keep the sheet without it, or undo
    // another one.
    std::vector<Change> takeDependents(const Change& failed);
    std::deque<Change> takeAll() { return std::exchange(changes_, {}); }

private:
    using Place = std::deque<Change>::iterator;

    Place firstWaiting() { return changes_.begin() + (!isEmpty() && first().state != State::waiting); }
    Change takeAt(Place place);
    void dropWhole(const Text& whole);

    std::deque<Change> changes_;
};

}  // namespace fl
