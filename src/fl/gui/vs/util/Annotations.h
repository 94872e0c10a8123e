#pragma once

#include "fl/Platform.h"

namespace fl {

class AnnotationVSAssemblyInfo;
class EVPane;
class VSAssemblyInfo;
class VSObject;

// An annotation is three objects of a sheet: itself, its line, and the rectangle with its text. Only a
// preview pane has them, though `getAllAnnotations` and `getAnnoObj` read the infos of any. Types are those
// of `AnnotationVSAssemblyInfo`.
namespace VSUtil {

bool isAnnotationExist(int type, const EVPane* pane, const VSAssemblyInfo* info = nullptr, double row = -1,
                       double col = -1, const Text& measure = {});
// The annotations of one type, or all for -1. None for an object that can't have any.
List<Ref<AnnotationVSAssemblyInfo>> getAllAnnotations(const EVPane* pane, const VSAssemblyInfo* info,
                                                      int type = -1);
// The first annotation on the object as a whole. For a chart it is the first of any type.
Ref<VSObject> getAnnoObj(const EVPane* pane, const VSAssemblyInfo* info);
// The annotation whose line or rectangle has that name.
Ref<AnnotationVSAssemblyInfo> getAnnotationInfo(const EVPane* pane, const Text& part);
// The object that carries the annotation of that name.
Ref<VSObject> getParentComponent(const EVPane* pane, const Text& annotation);
bool isAnnotationComponent(const VSObject* view);
bool isAnnotationVisible(const EVPane* pane);

}  // namespace VSUtil

}  // namespace fl
