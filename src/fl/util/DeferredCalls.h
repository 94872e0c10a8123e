#pragma once

#include "fl/Platform.h"

// Calls that run later, once. Calls that are to merge stand in the EventQueue.
namespace fl::Tool {

// After the delay, of at least 100 ms.
void invokeLater(Callback<> call, double delay = 100);
// After exactly the delay. Stopping the timer cancels the call.
Ref<Timer> invokeLater2(Callback<> call, double delay = 100);

}  // namespace fl::Tool
