#pragma once

#include "fl/util/Geometry.h"

#include <optional>
#include <vector>

namespace fl {

class AnnotationVSAssemblyInfo;
class EVPane;
class TableDataPath;
class VSAssemblyInfo;
class VSCompositeFormat;
class VSObject;

// Annotations on the data of tables and charts. Only a viewer has any.
namespace ObjUtil {

// Whether a note here has to show as a tip, since annotations are hidden. The type is one of
// `AnnotationVSAssemblyInfo`.
bool needShowToolTip(EVPane* pane, const VSAssemblyInfo& info, int type, int row = -1, int col = -1);
// The notes on a cell, each on a line.
Text getAnnotationContent(EVPane* pane, const VSAssemblyInfo& info, int row, int col);
// The same of any notes; one without its rectangle has no line.
Text joinContents(const EVPane& pane, const std::vector<Ref<AnnotationVSAssemblyInfo>>& notes);
// Moves the notes of a `VSAnnotatable` to where their data is drawn now, and tells the server soon after.
void refreshDataAnnotation(VSObject& view);
// Tells the server at once.
void annotationChanged(EVPane& pane, const Text& name, bool visible, const std::optional<Position>& cell = {},
                       const std::optional<Position>& offset = {});

// Whether the format painter took its format from a part of the same kind.
bool isSameType(const VSCompositeFormat* painted, const Ref<TableDataPath>& path);

}  // namespace ObjUtil

}  // namespace fl
