#pragma once

#include "fl/Platform.h"
#include "fl/util/Installed.h"
#include "platform/control/window/Callout.h"

#include <functional>

namespace fl {

// Bubbles that say something about what a finger rests on. An upper floor implements them.
class Feedback : public Installed<Feedback>
{
public:
    // From now on, each press on the target shows a text, which is asked for again each time. The bubble
    // vanishes with the first move, or follows the target until the finger is lifted.
    enum class Moves { end, follow };
    virtual void attach(platform::Component& target, std::function<Value()> text, Moves moves = Moves::end,
                        platform::Callout::Position horizontal = platform::Callout::Position::middle)
    {}

protected:
    ~Feedback() = default;
};

}  // namespace fl
