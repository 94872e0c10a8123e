#include "sample/host/dialogs/Dialogs.h"

#include "sample/host/binding/ChartPane.h"
#include "sample/host/binding/CrosstabPane.h"
#include "sample/host/binding/FreehandPane.h"

namespace host {

void addDialogs()
{
    addImportDialog();
    addJoinDialog();
    addLinkDialog();
    addNoteDialog();
    addPropertyDialogs();
    addSharingDialogs();
    addSheetDialogs();
    addTableDialogs();
    addVariablesDialog();
    fl::DialogModules::add(kDesignerDialogs + u"graph/ChartEditModule", ChartPane::kClass);
    fl::DialogModules::add(u"/quorvane/fl/gui/vs/crosstab/CrosstabPane", CrosstabPane::kClass);
    fl::DialogModules::add(u"/quorvane/fl/gui/vs/calcTable/CalcTableEditPane", FreehandPane::kClass);
}

}  // namespace host
