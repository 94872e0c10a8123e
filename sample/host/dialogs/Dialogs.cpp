#include "sample/host/dialogs/Dialogs.h"

#include "sample/host/binding/ChartPane.h"

namespace host {

void addDialogs()
{
    addImportDialog();
    addJoinDialog();
    addNoteDialog();
    addPropertyDialogs();
    addSharingDialogs();
    addSheetDialogs();
    addTableDialogs();
    addVariablesDialog();
    fl::DialogModules::add(kDesignerDialogs + u"graph/ChartEditModule", ChartPane::kClass);
}

}  // namespace host
