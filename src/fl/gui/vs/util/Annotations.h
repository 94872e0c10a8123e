#pragma once

#include "fl/Platform.h"

namespace fl {

class AnnotationVSAssemblyInfo;
class EVPane;
class VSAssemblyInfo;
class VSObject;

// Functions for annotations. Each consists of three objects on the sheet: itself, its line, and a rectangle
// with its text. Only preview panes have annotations, but `getAllAnnotations` and `getAnnoObj` read the infos
// of any pane. Types are those of `AnnotationVSAssemblyInfo`.
namespace VSUtil {

bool isAnnotationExist(int type, const EVPane* pane, const VSAssemblyInfo* info = nullptr, double row = -1,
                       double col = -1, const Text& measure = {});
// The annotations of a type, or all of them for -1. The result is empty for an object that can't have
// annotations.
List<Ref<AnnotationVSAssemblyInfo>> getAllAnnotations(const EVPane* pane, const VSAssemblyInfo* info,
                                                      int type = -1);
// The first annotation of the object as a whole. For a chart, it can have any type.
Ref<VSObject> getAnnoObj(const EVPane* pane, const VSAssemblyInfo* info);
// The annotation to which a line or a rectangle belongs.
Ref<AnnotationVSAssemblyInfo> getAnnotationInfo(const EVPane* pane, const Text& part);
// The object to which an annotation belongs.
Ref<VSObject> getParentComponent(const EVPane* pane, const Text& annotation);
bool isAnnotationComponent(const VSObject* view);
bool isAnnotationVisible(const EVPane* pane);

}  // namespace VSUtil

}  // namespace fl
