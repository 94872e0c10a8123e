/*
 * Declares the actions for undo, redo and removal in a layout. The first two act on the analyzer
 * context, which holds the layout's check points, while the third acts on the editor, which holds
 * the selection.
 */
#pragma once

#include "fl/gui/action/AnalyzerAction.h"

// What stands in for the sheet's own undo, redo and remove while a layout is edited.
namespace fl {

class DefaultAnalyzerContext;
class LayoutPane;

class LayoutUndoAction : public ActionOn<DefaultAnalyzerContext>
{
    CLASS_NAME(LayoutUndoAction, AnalyzerAction, "quorvane.fl.gui.vs.action.LayoutUndoAction")
public:
    explicit LayoutUndoAction(DefaultAnalyzerContext* context = nullptr);

    // Depends on the current check point, so the answer can change with each edit, undo or redo.
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

class LayoutRedoAction : public ActionOn<DefaultAnalyzerContext>
{
    CLASS_NAME(LayoutRedoAction, AnalyzerAction, "quorvane.fl.gui.vs.action.LayoutRedoAction")
public:
    explicit LayoutRedoAction(DefaultAnalyzerContext* context = nullptr);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// Its subject is the editor and not a single object: what gets removed is whatever is selected
// when the action runs.
class DeleteLayoutObjectAction : public ActionOn<LayoutPane>
{
    CLASS_NAME(DeleteLayoutObjectAction, AnalyzerAction, "quorvane.fl.gui.vs.action.DeleteLayoutObjectAction")
public:
    explicit DeleteLayoutObjectAction(LayoutPane* editor = nullptr);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
