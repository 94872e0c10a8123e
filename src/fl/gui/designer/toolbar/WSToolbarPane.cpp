/*
 * Fills the toolbar of the worksheet composer and answers for two modes that start from it: help,
 * and dragging out a new embedded table. Both modes live in the selected state of an action, so
 * the pane holds only references to the actions and passes questions and changes on to them. The
 * permission is the exception: it is also stored here, as it can arrive before the action that
 * needs it.
 */
#include "fl/gui/designer/toolbar/WSToolbarPane.h"

#include "fl/ContextManager.h"
#include "fl/control/Contexts.h"
#include "fl/gui/designer/action/DesignSheetActions.h"
#include "fl/gui/designer/toolbar/ToolActions.h"
#include "fl/gui/designer/worksheet/AssemblyActions.h"
#include "fl/gui/designer/worksheet/ObjectMenus.h"
#include "fl/gui/designer/worksheet/TableActions.h"
#include "platform/control/Cursors.h"

namespace fl {

void WSToolbarPane::addActions()
{
    AnalyzerContext* context = getContext().get();
    addAction(make<NewWorksheetAction>(context));
    addAction(make<NewViewsheetAction>(context, true));
    addAction(make<SaveAction>(context));
    addAction(make<SaveAsAction>(context));
    addAction(make<ShowWSPropertyAction>(context));
    addAction(make<PreviewAction>(context));
    addSeparator();

    addAction(make<UndoAction>(context));
    addAction(make<RedoAction>(context));
    addSeparator();

    addAction(make<CutWSObjectAction>(context));
    addAction(make<CopyWSObjectAction>(context));
    addAction(make<PasteWSObjectAction>(context));
    addAction(make<LayoutAction>(context));
    addAction(make<ResetVariablesAction>(context));
    addSeparator();

    addAction(newObjectAction_ = make<NewObjectAction>(context));
    // Hands a permission that was set before this action existed on to it.
    setPermission(permission_);
    addAction(make<ConcatenateAction>(context));
    addAction(make<JoinAction>(context));

    // On a desktop, the window has its own close button.
    if (!ContextManager::isDesktopHost()) {
        addSeparator();
        addAction(make<CloseEAAction>(context));
    }
    // Made without a button here. It is kept so that the help mode can be read and switched
    // through this pane.
    helpAction_ = make<HelpAction>(context);
}

void WSToolbarPane::createMenu()
{
    ToolbarPane::createMenu();
    // The base class has to make the menu first, since the item is put into it.
    GUITool::createComponent(*getContextMenu(), make<ToolbarTextAction>(getContext().get()));
}

List<Text> WSToolbarPane::getIDs() const
{
    const List<Text> keys = ToolbarPane::getIDs();
    keys->items().insert(keys->end(),
                         {u"Default", u"Top Border", u"Bottom Border", u"Left Border", u"Right Border",
                          u"All Border", u"None Border", u"Show Text", u"Hide Text"});
    return keys;
}

void WSToolbarPane::setPermission(const Text& permission)
{
    permission_ = permission;
    if (newObjectAction_)
        newObjectAction_->setPermission(permission);
}

bool WSToolbarPane::isNewEmbeddedTable() const
{
    return newObjectAction_ && newObjectAction_->isEmbeddedTableSelected();
}

void WSToolbarPane::clearTransaction(bool)
{
    // The line that removes the cursor takes whichever is current. Without this check it would
    // also remove one that has nothing to do with a new table.
    if (!isNewEmbeddedTable())
        return;
    newObjectAction_->setEmbeddedTableSelected(false);
    platform::Cursors::remove(platform::Cursors::current());
}

bool WSToolbarPane::isHelpSelected() const
{
    return helpAction_ && helpAction_->isSelected();
}

void WSToolbarPane::setHelpSelected(bool selected)
{
    // A call before `addActions` is lost, unlike a permission, which is remembered.
    if (helpAction_)
        helpAction_->setSelected(selected);
}

}  // namespace fl
