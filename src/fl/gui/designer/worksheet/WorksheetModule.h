#pragma once

#include "fl/Platform.h"

namespace fl {

// What a worksheet has in a composer only.
struct WorksheetModule
{
    // Makes the boxes known to the pane, and the actions to the boxes and their menus.
    static void init();
    // The catalogue keys of both.
    static List<Text> ids();
};

}  // namespace fl
