/*
 * Opens the format dialog for a view or a layout entry, in the pane that the object belongs to.
 * With any other subject, or without a pane, nothing happens.
 */
#include "fl/gui/designer/format/OpenFormatDialogAction.h"

#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/vs/object/base/VSObject.h"
#include "fl/gui/vs/pane/SheetDialogs.h"

namespace fl {

OpenFormatDialogAction::OpenFormatDialogAction(GridObject* object, bool isTitle, const Value& origFormat)
    : ActionOn(object, u"Format"), isTitle_(isTitle), origFormat_(origFormat)
{
    setShowDialog(true);
}

void OpenFormatDialogAction::actionPerformed(Event*)
{
    auto* view = as<VSObject>(subject());
    const auto* entry = as<LayoutObject>(subject());
    EVPane* pane = view ? view->getVSContext() : entry ? entry->getVSContext() : nullptr;

    if (!pane)
        return;

    // Must come before the dialog opens, because a dialog without a given format works on the
    // selection.
    if (view && !view->isSelected())
        view->setSelected(true, view->isPartSelected());

    // A pane was found, so when view is null the entry can't be.
    pane->showDialog(
        {.name = u"FormatDialog",
         .title = u"Format",
         .info = view ? view->getAssemblyInfo() : entry->getAssemblyInfo(),
         .properties = recordOf(
             {{u"viewer", pane->isPreviewPane()}, {u"isTitle", isTitle_}, {u"_origFormat_", origFormat_}}),
         .hasHelpButton = true,
         .helpId = u"FormatDialogBox"});
}

}  // namespace fl
