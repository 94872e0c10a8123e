#pragma once

#include "fl/gui/action/ToolbarPane.h"

namespace fl {

// The toolbar of the designer.
class VSToolbarPane : public ToolbarPane
{
    CLASS_NAME(VSToolbarPane, ToolbarPane, "quorvane.fl.gui.vs.VSToolbarPane")
public:
    void contextPaneChanged(bool isLayoutMode) {}
    bool isPaintFormat() const { return false; }
    void initFonts() {}
};

}  // namespace fl
