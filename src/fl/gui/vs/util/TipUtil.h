#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;
class TipVSAssemblyInfo;
class VSObject;

// Flyover views show the data that is pointed at or selected in another object. A condition names that data;
// an empty one says that there is none any more.
namespace TipUtil {

bool hasFlyoverViews(const VSObject* view);
// Whether the flyovers follow selections only, and not the pointer.
bool hasAnchoredFlyout(const EVPane* pane, const TipVSAssemblyInfo* info);

// Sends the last condition of a burst, unless it was the last that was sent. False without flyover views.
bool refreshFlyover(VSObject* view, const Text& conditions);
// Lets the next request go out even when it repeats the last.
void reset();

}  // namespace TipUtil

}  // namespace fl
