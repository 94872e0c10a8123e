#pragma once

// What controls and views draw and do with each other, by subject. What the platform has already is used
// directly and stands in no `GUITool`:
//   the bare class name                       classInfo().bareName()
//   the nearest ancestor of a class           findAncestor<T>
//   whether an object lies inside another     isInside
//   shown with all around it                  isShown
//   the pointer lies over it                  mouseIn
//   a disabled control hands the focus on     setEnabled, setFocus
//   the grey look of what is out of use       ColourMatrix::grey

#include "fl/widget/menu/ContextMenu.h"
#include "fl/widget/tools/DisplayTools.h"
#include "fl/widget/tools/LineStyles.h"
#include "fl/widget/tools/Outlines.h"
