#pragma once

#include "mobile/Platform.h"

namespace mobile {

// Shows the viewsheet `entry` with its `parameters`, through the viewer `context`.
void openViewsheet(const Ref<Record>& data);

}  // namespace mobile
