#pragma once

#include "fl/control/XMLWebHandler.h"
#include "mobile/Platform.h"

namespace mobile {

// Sends a request that ends after this many milliseconds at the latest, all attempts included.
void executeWithin(double milliseconds, const Ref<fl::XMLWebHandler>& request,
                   const Callback<fl::XMLWebHandler&>& over);

}  // namespace mobile
