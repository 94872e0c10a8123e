#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;
class TipVSAssemblyInfo;
class VSObject;

// Functions for flyover views, which show the data that is selected or under the pointer in another object.
// The condition describes this data. It is empty when there is none.
namespace TipUtil {

bool hasFlyoverViews(const VSObject* view);
// Whether flyover views only follow the selection, and not the pointer.
bool hasAnchoredFlyout(const EVPane* pane, const TipVSAssemblyInfo* info);

// Sends the last of several conditions, unless it was sent before. False when there are no flyover views.
bool refreshFlyover(VSObject* view, const Text& conditions, bool isOfUpdate = false);
// The same for what is only under the pointer, once the answers before are there. Nothing waits for its own,
// unless a change's is missing.
void followPointer(VSObject* view, const Text& conditions);
// Makes the next condition be sent, even if it is the same as before.
void reset();

}  // namespace TipUtil

}  // namespace fl
