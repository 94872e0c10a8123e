#pragma once

#include "fl/Platform.h"
#include "platform/control/pane/Scroller.h"

namespace fl {

// How callers say whether something scrolls: "off", "auto" or "on".
inline platform::Scroller::Axis scrollAxisOf(const Text& policy)
{
    using Axis = platform::Scroller::Axis;
    if (policy == u"off")
        return Axis::off;
    return policy == u"on" ? Axis::on : Axis::automatic;
}

}  // namespace fl
