/*
 * Runs the registrations for designing in a fixed sequence, from the worksheet classes through the
 * actions and binding editors to the preview bar and the layout dialog.
 * TabbedViewContext::loadModules calls it after initClasses and VSModule::init, for viewers too.
 */
#include "fl/gui/designer/shell/DesignerModule.h"

#include "fl/gui/designer/action/ArrangeActions.h"
#include "fl/gui/designer/action/AttachmentActions.h"
#include "fl/gui/designer/binding/EditPaneActions.h"
#include "fl/gui/designer/property/PropertyActions.h"
#include "fl/gui/designer/sheet/LayoutOptionDialog.h"
#include "fl/gui/designer/toolbar/ToolActions.h"
#include "fl/gui/designer/viewer/VSPreviewBar.h"
#include "fl/gui/designer/worksheet/WorksheetModule.h"
#include "fl/gui/ws/WSPane.h"

namespace fl {

void DesignerModule::init()
{
    WSPane::addClasses();
    WorksheetModule::init();
    addComposerActions();
    addPropertyActions();
    addBindingEditors();
    addAttachmentActions();
    VSPreviewBar::install();
    LayoutOptionDialog::install();
    addDesignActions();
}

}  // namespace fl
