// Editing layouts. In the meantime, the editor replaces the viewsheet in its tab.

#include "fl/ZandleConstants.h"
#include "fl/data/vs/vslayout/LayoutInfo.h"
#include "fl/gui/designer/action/ArrangeActions.h"
#include "fl/gui/designer/action/DeleteVSObjectAction.h"
#include "fl/gui/designer/layout/LayoutHistory.h"
#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/layout/LayoutUndoActions.h"
#include "fl/gui/designer/sheet/VSPane.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"
#include "fl/gui/designer/toolbar/ToolActions.h"
#include "fl/gui/designer/toolbar/VSToolbarPane.h"
#include "fl/gui/designer/tree/EATreePane.h"
#include "fl/gui/designer/worksheet/ColumnEditActions.h"
#include "fl/gui/grid/GridObject.h"
#include "fl/gui/vs/action/sheet/SheetActions.h"
#include "fl/widget/tab/TabbedPane.h"

namespace fl {

// Null when nothing is in front or when the sheet in front isn't a VSPane. The getters below turn
// that into -1, 0 or PRINT_CONTENT, and the other methods rely on those values.
VSPane* DefaultAnalyzerContext::designPane() const
{
    return as<VSPane>(getCurrentContext().object());
}

bool DefaultAnalyzerContext::isInLayoutMode() const
{
    return designPane() && designPane()->getCurrentLayout();
}

void DefaultAnalyzerContext::setLayout(const Ref<AbstractLayout>& layout)
{
    if (const Ref<VSPane> pane = designPane())
        setLayout(*pane, layout);
}

void DefaultAnalyzerContext::setLayout(VSPane& pane, const Ref<AbstractLayout>& layout)
{
    const bool isInFront = &pane == designPane();
    // Only the step between the sheet and a layout swaps the content of the tab. From none to
    // layout A the two sides differ and the editor comes in; from A to B both are true and the
    // editor stays.
    if (bool(pane.getCurrentLayout()) != bool(layout))
        switchPane(pane, bool(layout));
    pane.setCurrentLayout(layout);
    // Has to follow setCurrentLayout, since isInLayoutMode reads the layout that is set there.
    if (isInFront)
        setShortcuts();
    // The layout goes into the history as it was chosen, so that the first edit has a state to
    // return to. It isn't entered in editedLayouts_, so choosing a layout doesn't count as an
    // edit.
    if (layout)
        layoutUpdate(pane, true);
    resetActions();
}

void DefaultAnalyzerContext::switchPane(VSPane& pane, bool toLayout)
{
    const Ref<LayoutPane> editor = pane.getLayoutPane();
    if (TabbedPane* tabs = tabPane())
        tabs->setContentAt(tabs->indexOfTab(pane.getID()),
                           toLayout ? Ref<platform::Component>(editor) : Ref(&pane));
    // The tree and the toolbar belong to the sheet in front.
    const bool isInFront = &pane == designPane();
    if (treePane_ && isInFront)
        treePane_->setTreeStatus(toLayout);
    if (vsToolbar_ && isInFront)
        vsToolbar_->contextPaneChanged(toLayout);
    if (!toLayout)
        return;

    // An update belongs to the pane of this editor, even if another one is in front by then.
    const auto update = [this, of = Weak(&pane)](bool isEdit) {
        // The pane is held weakly, so that this listener doesn't keep it alive. An event that
        // arrives after the pane has gone or has left its layout is dropped.
        return Handler(this, u"layout", [=, this] {
            if (!of || !of->getCurrentLayout())
                return;
            // Must come before layoutUpdate, which looks into this map to decide whether the pane
            // is marked as changed.
            if (isEdit)
                editedLayouts_[of->getID()] = LayoutEdits::unsaved;
            layoutUpdate(*of.get(), isEdit);
        });
    };
    // A change adds a check point and marks the layout as edited. Undo and redo only refresh,
    // since a further check point would alter the very history that they step through.
    editor->listen(LayoutPane::LAYOUT_CHANGE, update(true));
    editor->listen(LayoutPane::UNDO_REDO, update(false));
    hideEditPanes();
    // This makes the toolbars end their modes.
    send(ZandleConstants::HIDE_PANE);
}

void DefaultAnalyzerContext::layoutUpdate(VSPane& pane, bool addsCheckPoint)
{
    if (editedLayouts_.contains(pane.getID()))
        pane.setChanged(true);
    // A copy, because the current layout goes on being edited and would otherwise change the check
    // point with it.
    if (addsCheckPoint)
        pane.layoutHistory().add(cloneOf(pane.getCurrentLayout()));
    if (treePane_ && &pane == designPane())
        treePane_->refreshlayoutTree();
    resetAnalyzerTitle();
    resetActions();
}

void DefaultAnalyzerContext::layoutUndo()
{
    // Without a pane the point is -1, so this test also guards the two uses of designPane().
    if (getLayoutUndoPoint() > 0)
        showCheckPoint(*designPane(), designPane()->layoutHistory().step(-1));
}

void DefaultAnalyzerContext::layoutRedo()
{
    // With three check points the last point is 2, and 2 < 2 ends the redo. Without a pane it
    // compares -1 with 0 - 1, which is false as well.
    if (getLayoutUndoPoint() < getLayoutUndoSize() - 1)
        showCheckPoint(*designPane(), designPane()->layoutHistory().step(1));
}

void DefaultAnalyzerContext::showCheckPoint(VSPane& pane, const Ref<AbstractLayout>& layout)
{
    // Going back to another state after a save counts as an edit.
    editedLayouts_[pane.getID()] = LayoutEdits::unsaved;
    pane.getLayoutInfo()->setLayout(layout);
    pane.setCurrentLayout(layout);
}

int DefaultAnalyzerContext::getLayoutUndoPoint() const
{
    return designPane() ? designPane()->layoutHistory().point() : -1;
}

int DefaultAnalyzerContext::getLayoutUndoSize() const
{
    return designPane() ? designPane()->layoutHistory().size() : 0;
}

int DefaultAnalyzerContext::getPrintRegion() const
{
    return designPane() ? designPane()->getLayoutPane()->getPrintRegion() : LayoutPane::PRINT_CONTENT;
}

void DefaultAnalyzerContext::setPrintRegion(int region)
{
    if (!designPane())
        return;
    designPane()->getLayoutPane()->setPrintRegion(region);
    resetActions();
}

std::vector<Ref<Object>> DefaultAnalyzerContext::getSelectedObjects() const
{
    const auto objects = [](const auto& selected) {
        return std::vector<Ref<Object>>(selected.begin(), selected.end());
    };
    // Another region than PRINT_CONTENT can only come from a pane, so designPane() isn't null
    // here.
    if (getPrintRegion() != LayoutPane::PRINT_CONTENT)
        return objects(designPane()->getLayoutPane()->getSelectedObjects());
    const IRef<GridContext> sheet = getCurrentContext();
    return sheet ? objects(sheet->getAllSelectedObjects(true)) : std::vector<Ref<Object>>();
}

void DefaultAnalyzerContext::setShortcuts()
{
    // The old actions must give up their keys before the list is replaced, since afterwards
    // nothing here refers to them any more.
    for (const Ref<AnalyzerAction>& action : shortcuts_)
        action->deregisterShortcut();
    if (isInLayoutMode())
        shortcuts_ = {make<LayoutUndoAction>(this), make<LayoutRedoAction>(this),
                      make<DeleteLayoutObjectAction>(designPane()->getLayoutPane().get())};
    else if (designPane())
        shortcuts_ = {make<VSUndoAction>(this), make<VSRedoAction>(this), make<DeleteVSObjectAction>(this),
                      make<GroupComponentAction>(this), make<UngroupAction>(this)};
    else
        shortcuts_ = {make<UndoAction>(this), make<RedoAction>(this), make<DeleteKeyAction>(this)};
    for (const Ref<AnalyzerAction>& action : shortcuts_)
        action->registerShortcut();
}

}  // namespace fl
