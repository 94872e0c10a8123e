#include "fl/control/Outcome.h"

#include "fl/ZandleConstants.h"

namespace fl {

Outcome::~Outcome()
{
    const bool gotThrough = isAnswered_ && !isRefused_;
    ended_(gotThrough);
    over_(gotThrough);
}

void Outcome::notify(const Text& name, const Value& body)
{
    isRefused_ |= name == ZandleConstants::LEVEL_MESSAGE && body == Value(ZandleConstants::ERROR);
    if (next_)
        next_->notify(name, body);
}

}  // namespace fl
