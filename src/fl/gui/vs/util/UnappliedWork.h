#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;
class GridEvent;

namespace VSUtil {

// Whether the user of a viewsheet has entered or chosen anything that still waits for a submit button or for
// "Apply". False when there is no viewsheet.
bool hasUnappliedWork(const EVPane* pane);
// For what takes a sheet from the server without an event, such as an export: calls `over` when nothing that
// the user did before is under way any more. It gets true if all of that has got through.
void whenServerHasAll(const EVPane& pane, const Callback<bool>& over);
// Names the button if a change that wasn't sent, since one before it has failed, is a click.
void tellNotSent(const GridEvent& change, const EVPane* pane);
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
