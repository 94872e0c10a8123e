#pragma once

#include "mobile/Platform.h"

namespace mobile {

class MobileExploreViewContext;

// Asks the device's web engine how wide it thinks the screen is, and tells the viewer context. Without a web
// engine the context learns nothing, and viewsheets open with the pixels of the screen.
class DeviceMeasure
{
public:
    static void start(const Ref<MobileExploreViewContext>& context);
    // Reads the answer from an address that the page has gone to; false when it is incomplete.
    static bool read(const Text& location, MobileExploreViewContext& context);
};

}  // namespace mobile
