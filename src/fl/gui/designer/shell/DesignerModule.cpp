#include "fl/gui/designer/shell/DesignerModule.h"

#include "fl/gui/ws/WSPane.h"
#include "fl/gui/designer/sheet/LayoutOptionDialog.h"
#include "fl/gui/designer/layout/LayoutEditActions.h"

namespace fl {

void DesignerModule::init()
{
    WSPane::addClasses();
    LayoutOptionDialog::install();
    addLayoutEditActions();
}

}  // namespace fl
