#pragma once

#include "platform/display/InputEvents.h"

namespace fl {

// Ctrl+S and Ctrl+W take along what is being typed, so no field keeps them. All other shortcuts would take
// its letters.
inline bool endsTyping(const platform::KeyEvent& event)
{
    return event.ctrl && !event.shift && !event.alt && (event.code == 'S' || event.code == 'W');
}

}  // namespace fl
