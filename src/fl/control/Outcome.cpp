/*
 * Gathers answers and errors into one result and reports it through callbacks that end() empties
 * as it calls them, so the destructor cannot report twice.
 */
#include "fl/control/Outcome.h"

#include "fl/ZandleConstants.h"

namespace fl {

Outcome::~Outcome()
{
    end(isAnswered_ && !isRefused_);
}

void Outcome::setAnswered(bool isAnswered)
{
    isAnswered_ = isAnswered;
    if (auto* next = as<Outcome>(next_.object()))
        next->setAnswered(isAnswered);
}

void Outcome::end(bool gotThrough)
{
    std::exchange(ended_, {})(gotThrough);
    std::exchange(over_, {})(gotThrough);
}

void Outcome::notify(const Text& name, const Value& body)
{
    // An error sticks: a later message of another level does not clear it.
    isRefused_ |= name == ZandleConstants::LEVEL_MESSAGE && body == Value(ZandleConstants::ERROR);
    if (next_)
        next_->notify(name, body);
}

}  // namespace fl
