#pragma once

#include "fl/gui/action/ToolbarPane.h"

namespace fl {

// The toolbar of the composer.
class WSToolbarPane : public ToolbarPane
{
    CLASS_NAME(WSToolbarPane, ToolbarPane, "quorvane.fl.gui.ws.WSToolbarPane")
public:
    void setPermission(const Text& permission) {}
    bool isNewEmbeddedTable() const { return false; }
};

}  // namespace fl
