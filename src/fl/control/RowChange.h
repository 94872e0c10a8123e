#pragma once

#include "fl/control/Outcome.h"

namespace fl {

// The observer of an event that changes the rows of a table. Such an event names rows by their numbers, so it
// goes out alone and in its turn (`SheetChanges`).
class RowChange : public Outcome
{
    CLASS_NAME(RowChange, Outcome, "quorvane.fl.control.RowChange")
public:
    // What became of an attempt that got no answer.
    enum class Found { done, notDone, unknown };
    // Finds that out.
    using Check = Callback<Callback<Found>>;

    // One that adds or deletes rows must not be done twice, so it has a check.
    explicit RowChange(Callback<bool> ended, Check check = {});

    bool movesRows() const { return movesRows_; }
    void beforeAttempt(const Callback<Found>& found);

private:
    Check check_;
    bool movesRows_;
    bool wasAttempted_ = false;
};

}  // namespace fl
