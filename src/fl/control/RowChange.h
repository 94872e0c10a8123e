#pragma once

#include "fl/control/Outcome.h"

namespace fl {

// The observer of an event that changes the rows of a table. Such an event names rows by their numbers, so it
// goes out alone and in its turn (`ChangeQueue`). It has got through unless the server answers with an error.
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
    ~RowChange() override;

    bool movesRows() const { return movesRows_; }
    void beforeRepeating(const Callback<Found>& found);

    bool isOver() const { return isOver_; }
    // Told after its sender.
    void whenOver(Callback<bool> over) { over_ = std::move(over); }
    void end(bool isAnswered) override;
    void notify(const Text& name, const Value& body) override;

private:
    Check check_;
    Callback<bool> over_;
    bool movesRows_;
    bool isFoundDone_ = false;
    bool isRefused_ = false;
    bool isOver_ = false;
};

}  // namespace fl
