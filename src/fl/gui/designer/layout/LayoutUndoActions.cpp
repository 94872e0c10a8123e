/*
 * Steps through the check points of a layout and removes its selected objects. Undo and redo leave
 * the work to the analyzer context and compare its current point with the number of points to see
 * what is possible. Removal goes through the `LayoutPane`, which is told of the edit afterwards.
 */
#include "fl/gui/designer/layout/LayoutUndoActions.h"

#include "fl/gui/designer/layout/LayoutObject.h"
#include "fl/gui/designer/layout/LayoutPane.h"
#include "fl/gui/designer/shell/DefaultAnalyzerContext.h"

namespace fl {

LayoutUndoAction::LayoutUndoAction(DefaultAnalyzerContext* context)
    : ActionOn(context, u"Undo", u"Ctrl+Z", false, u"fl.action.vsUndoDescription")
{}

bool LayoutUndoAction::isEnabled() const
{
    return subject() && subject()->getLayoutUndoPoint() > 0;
}

void LayoutUndoAction::actionPerformed(Event*)
{
    if (subject())
        subject()->layoutUndo();
}

LayoutRedoAction::LayoutRedoAction(DefaultAnalyzerContext* context)
    : ActionOn(context, u"Redo", u"Ctrl+Y", false, u"fl.action.vsRedoDescription")
{}

bool LayoutRedoAction::isEnabled() const
{
    // Points count from 0, so the last one is the size less 1. With 3 points, redo is possible at
    // point 1 (2 > 1) but not at point 2.
    return subject() && subject()->getLayoutUndoSize() - 1 > subject()->getLayoutUndoPoint();
}

void LayoutRedoAction::actionPerformed(Event*)
{
    if (subject())
        subject()->layoutRedo();
}

DeleteLayoutObjectAction::DeleteLayoutObjectAction(LayoutPane* editor)
    : ActionOn(editor, u"Remove", u"Delete", false, u"fl.action.deleteVSObjectDes")
{}

bool DeleteLayoutObjectAction::isEnabled() const
{
    return subject() && !subject()->getSelectedObjects().empty();
}

void DeleteLayoutObjectAction::actionPerformed(Event*)
{
    // `removeObjects` doesn't report the change itself, and without a removal there is no edit to
    // report.
    if (LayoutPane* editor = subject(); editor && editor->removeObjects(editor->getSelectedObjects()))
        editor->layoutChanged();
}

}  // namespace fl
