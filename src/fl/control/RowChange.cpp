#include "fl/control/RowChange.h"

namespace fl {

RowChange::RowChange(Callback<bool> ended, Check check)
    : Outcome(std::move(ended)), check_(std::move(check)), movesRows_(check_)
{}

void RowChange::beforeAttempt(const Callback<Found>& found)
{
    if (!std::exchange(wasAttempted_, true) || !movesRows_)
        return found(Found::notDone);
    if (!check_)
        return found(Found::unknown);
    check_({this, [this, found](Found what) {
                if (what == Found::done)
                    setAnswered(true);
                found(what);
            }});
}

}  // namespace fl
