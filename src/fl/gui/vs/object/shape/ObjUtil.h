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

// Functions for annotations on the data of tables and charts, which only exist for viewers.
namespace ObjUtil {

// Whether an annotation has to be shown as a tip here, since annotations are hidden. The type is one of
// `AnnotationVSAssemblyInfo`.
bool needShowToolTip(EVPane* pane, const VSAssemblyInfo& info, int type, int row = -1, int col = -1);
// The texts of a cell's annotations, each in its own line.
Text getAnnotationContent(EVPane* pane, const VSAssemblyInfo& info, int row, int col);
// The same for any annotations. Those without a rectangle have no text.
Text joinContents(const EVPane& pane, const std::vector<Ref<AnnotationVSAssemblyInfo>>& notes);
// Moves the annotations of a `VSAnnotatable` to the present places of their data. The server is told shortly
// after that.
void refreshDataAnnotation(VSObject& view);
// Tells the server at once.
void annotationChanged(EVPane& pane, const Text& name, bool visible, const std::optional<Position>& cell = {},
                       const std::optional<Position>& offset = {});

// Whether the format in the painter was taken from a part of the same kind.
bool isSameType(const VSCompositeFormat* painted, const Ref<TableDataPath>& path);

}  // namespace ObjUtil

}  // namespace fl
