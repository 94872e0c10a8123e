#pragma once

#include "fl/Platform.h"

// Calls that run once, later. Calls that should replace each other go through the EventQueue.
namespace fl::Tool {

// Runs a call after the delay, which is at least 100 ms.
void invokeLater(Callback<> call, double delay = 100);
// Runs a call after exactly this delay. Stopping the timer cancels the call.
Ref<Timer> invokeLater2(Callback<> call, double delay = 100);

}  // namespace fl::Tool
