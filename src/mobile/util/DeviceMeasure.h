#pragma once

#include "mobile/Platform.h"

namespace mobile {

class MobileExploreViewContext;

// Asks the device's web engine how wide it takes the screen to be, and tells the viewer context. Without a
// web engine the context keeps nothing, and viewsheets open with the pixels of the screen.
class DeviceMeasure
{
public:
    static void start(const Ref<MobileExploreViewContext>& context);
    // Reads the address that the page has gone to; false for one that doesn't tell all.
    static bool read(const Text& location, MobileExploreViewContext& context);
};

}  // namespace mobile
