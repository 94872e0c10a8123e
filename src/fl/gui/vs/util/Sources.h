#pragma once

#include "fl/Platform.h"

namespace fl {

class EVPane;
class SourceInfo;
class Transferable;
class VSAssemblyInfo;
class VSObject;

// Questions about the data of objects, and about what is possible in their place.
namespace VSUtil {

// Asks the user whether to discard edits in a form. If nothing has `changed`, the answer is `Answer::YES` at
// once. If the question is closed without an answer, it is `Answer::NO`.
void abandonFormData(bool changed, const Callback<int>& answered);
// Whether a selection in this object would change a form through its flyover views.
bool needRefreshFlyover(const VSAssemblyInfo* info, const EVPane* pane);

bool sameSource(const VSAssemblyInfo* a, const VSAssemblyInfo* b);
Ref<SourceInfo> getSourceInfo(const VSAssemblyInfo* info);

// Whether the object is in a preview pane or in an embedded viewsheet.
bool isRuntime(const VSAssemblyInfo* info, const EVPane* pane);
// Whether an object can be the pop-up of another one.
bool supportPop(const EVPane& pane, const VSAssemblyInfo& info, const VSObject& candidate);
// False in a print layout, which can't have dynamic values.
bool isDynamicSupported(const EVPane* pane);
// Whether something can be dropped on a view in an embedded viewsheet.
bool supportEmbeddedDnd(const EVPane& pane, const VSObject& target, const Transferable* payload);

}  // namespace VSUtil

}  // namespace fl
