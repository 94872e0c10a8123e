/*
 * Registers the classes that serve as dialogs and edit panes under their addresses, and copies the
 * current info of an object for a dialog. addDialogs() calls one function for each group of
 * dialogs and adds the three binding panes itself.
 */
#include "sample/host/dialogs/Dialogs.h"

#include "fl/data/vs/VSAssemblyInfo.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/EVPane.h"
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

platform::Ref<fl::VSAssemblyInfo> presentInfo(const fl::EVPane& sheet,
                                              const platform::Ref<fl::VSAssemblyInfo>& opened)
{
    const platform::Ref<fl::VSObject> object = sheet.getObject(opened->getAbsoluteName());
    // The opened info is the fallback when the sheet has no object of that name or the object has
    // no info. Either way the caller gets a clone, not the info that is in use.
    return fl::cloneOf(object && object->getAssemblyInfo() ? object->getAssemblyInfo() : opened);
}

}  // namespace host
