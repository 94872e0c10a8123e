#pragma once

#include "fl/Platform.h"
#include "platform/control/pane/Scroller.h"

namespace fl {

// Turns "off", "auto" or "on" into the mode of a scroller's axis.
inline platform::Scroller::Axis scrollAxisOf(const Text& policy)
{
    using Axis = platform::Scroller::Axis;
    if (policy == u"off")
        return Axis::off;
    return policy == u"on" ? Axis::on : Axis::automatic;
}

}  // namespace fl
