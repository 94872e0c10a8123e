/*
 * Calls the registration functions for what a program reads; neither init() calls the other, so a
 * program that needs both sets runs both.
 */
#include "fl/gui/Initializers.h"

#include "fl/control/ws/SheetMessages.h"
#include "fl/data/DataClasses.h"
#include "fl/data/vs/ViewsheetClasses.h"
#include "fl/gui/vs/command/ViewsheetMessages.h"

namespace fl {

void EVInitializer::init()
{
    registerSheetMessages();
    registerDataClasses();
    registerViewsheetClasses();
    registerViewerMessages();
}

void EAInitializer::init()
{
    registerComposerMessages();
    registerDesignerMessages();
}

}  // namespace fl
