#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;

namespace VSUtil {

// Whether the user of a viewsheet has entered or chosen anything that still waits for a submit button or for
// "Apply". False when there is no viewsheet.
bool hasUnappliedWork(const EVPane* pane);
// Asks the server whether the forms of a sheet have edits that would be lost with what it shows now. When the
// server doesn't say, they may have, and the user reads first what it said instead.
void checkForms(EVPane& pane, const Callback<bool>& checked);
// Asks the user whether to go on and lose what isn't saved.
void confirmLoss(const Callback<>& goOn);
// Calls `goOn` when a sheet that a desktop shows can be closed: the user's last changes have got through, and
// nothing else would be lost, or the user agrees.
void whenClosable(EVPane& pane, const Callback<>& goOn);

}  // namespace VSUtil

}  // namespace fl
