#pragma once

#include "fl/control/Outcome.h"

namespace fl {

// The observer of an event that would do something else when it is carried out twice, or out of its turn. It
// goes out alone (`SheetChanges`).
class SoleChange : public Outcome
{
    CLASS_NAME(SoleChange, Outcome, "quorvane.fl.control.SoleChange")
public:
    // What became of an attempt that got no answer. One that was taken back again is to be made once more.
    enum class Found { done, notDone, takenBack, unknown };
    // Finds out what became of such an attempt.
    using Check = Callback<Callback<Found>>;

    explicit SoleChange(Callback<bool> ended = {}, const Observer& next = {})
        : Outcome(std::move(ended), next)
    {}

    // Without a check it is simply tried again.
    bool hasCheck() const { return isChecked_; }
    void setCheck(Check check);
    // The change before it was given up, though it may have been done. That is found out first.
    void setFormerCheck(Check check) { formerCheck_ = std::move(check); }
    // What the next change has to find out first when this one is given up.
    Check openCheck() const { return formerCheck_ ? formerCheck_ : wasAttempted_ ? check_ : Check(); }
    void beforeAttempt(const Callback<Found>& found);

private:
    Check check_;
    Check formerCheck_;
    bool isChecked_ = false;
    bool wasAttempted_ = false;
};

// That of an event that changes the rows of a table. It names rows by their numbers. One that adds or deletes
// rows has a check.
class RowChange : public SoleChange
{
    CLASS_NAME(RowChange, SoleChange, "quorvane.fl.control.RowChange")
public:
    explicit RowChange(Callback<bool> ended, Check check = {});

    bool movesRows() const { return hasCheck(); }
};

}  // namespace fl
