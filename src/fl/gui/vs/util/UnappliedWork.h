#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;

namespace VSUtil {

// Whether the user of a viewsheet has entered or chosen anything that still waits for a submit button or for
// "Apply". False when there is no viewsheet.
bool hasUnappliedWork(const EVPane* pane);

}  // namespace VSUtil

}  // namespace fl
