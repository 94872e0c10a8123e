#pragma once

#include "fl/control/XMLWebHandler.h"
#include "mobile/Platform.h"

namespace mobile {

// Sends a request that ends after so many milliseconds at the latest, with all its attempts.
void executeWithin(double milliseconds, const Ref<fl::XMLWebHandler>& request,
                   const Callback<fl::XMLWebHandler&>& over);

}  // namespace mobile
