#include "fl/control/RowChange.h"

#include "fl/ZandleConstants.h"

namespace fl {

RowChange::RowChange(Callback<bool> ended, Check check)
    : Outcome(std::move(ended)), check_(std::move(check)), movesRows_(check_)
{}

RowChange::~RowChange()
{
    RowChange::end(false);
}

void RowChange::beforeRepeating(const Callback<Found>& found)
{
    if (!check_)
        return found(movesRows_ ? Found::unknown : Found::notDone);
    check_({this, [this, found](Found what) {
                isFoundDone_ = what == Found::done;
                found(what);
            }});
}

void RowChange::end(bool isAnswered)
{
    const bool gotThrough = isFoundDone_ || (isAnswered && !isRefused_);
    isOver_ = true;
    Outcome::end(gotThrough);
    std::exchange(over_, {})(gotThrough);
}

void RowChange::notify(const Text& name, const Value& body)
{
    isRefused_ |= name == ZandleConstants::LEVEL_MESSAGE && body == Value(ZandleConstants::ERROR);
}

}  // namespace fl
