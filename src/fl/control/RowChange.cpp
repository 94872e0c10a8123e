/*
 * Settles what became of earlier attempts before a change is sent again, asking the check left by
 * a former change first and then its own.
 */
#include "fl/control/RowChange.h"

#include "fl/ZandleConstants.h"

namespace fl {

void SoleChange::setCheck(Check check)
{
    check_ = std::move(check);
    // Kept apart from check_, which can turn empty later; a lost check must give "unknown" and not
    // a plain repeat.
    isChecked_ = bool(check_);
}

void SoleChange::beforeAttempt(const Callback<Found>& found)
{
    if (formerCheck_) {
        return formerCheck_({this, [this, found](Found what) {
                                 if (what == Found::unknown)
                                     return found(what);
                                 // Dropped before the second pass, which would otherwise ask it
                                 // again without end. After "unknown" it stays and is asked at the
                                 // next attempt.
                                 formerCheck_ = {};
                                 beforeAttempt(found);
                             }});
    }
    // The first attempt has nothing to find out, so the check is run from the second on.
    if (!std::exchange(wasAttempted_, true) || !isChecked_)
        return found(Found::notDone);
    // The one who could tell may be gone.
    if (!check_)
        return found(Found::unknown);
    check_({this, [this, found](Found what) {
                if (what == Found::done) {
                    setAnswered(true);
                    // A dialog may wait for this.
                    notify(ZandleConstants::LEVEL_MESSAGE, ZandleConstants::OK);
                }
                found(what);
            }});
}

RowChange::RowChange(Callback<bool> ended, Check check) : SoleChange(std::move(ended))
{
    setCheck(std::move(check));
}

}  // namespace fl
