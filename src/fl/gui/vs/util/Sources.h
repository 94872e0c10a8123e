#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;
class SourceInfo;
class Transferable;
class VSAssemblyInfo;
class VSObject;

// Where the data of objects comes from, and what follows from where they stand.
namespace VSUtil {

// Asks whether edits of a form table may be lost. The answer is yes at once when nothing is `changed`, else
// it is the user's: `Answer::YES` or `Answer::NO`, also when the question is closed in another way.
void abandonFormData(bool changed, const Callback<int>& answered);
// Whether a selection in this object would refresh a form table through its flyovers.
bool needRefreshFlyover(const VSAssemblyInfo* info, const EVPane* pane);

bool sameSource(const VSAssemblyInfo* a, const VSAssemblyInfo* b);
Ref<SourceInfo> getSourceInfo(const VSAssemblyInfo* info);

// True on a preview pane, and inside an embedded viewsheet.
bool isRuntime(const VSAssemblyInfo* info, const EVPane* pane);
// Whether the candidate may pop up for the object of `info`.
bool supportPop(const EVPane& pane, const VSAssemblyInfo& info, const VSObject& candidate);
// False in a print layout.
bool isDynamicSupported(const EVPane* pane);
// Whether a view inside an embedded viewsheet may take what is dragged.
bool supportEmbeddedDnd(const EVPane& pane, const VSObject& target, const Transferable* payload);

}  // namespace VSUtil

}  // namespace fl
