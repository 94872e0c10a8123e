#pragma once

#include "fl/gui/action/AnalyzerAction.h"

// Actions for a viewsheet as a whole. Except for zooming, they send an event, and the answer makes the
// change.
namespace fl {

class AnalyzerContext;
class EVPane;
class SGrid;

// Undoes or redoes a change of the viewsheet in front.
class VSHistoryAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(VSHistoryAction, AnalyzerAction, "quorvane.fl.gui.vs.action.VSHistoryAction")
public:
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
    // Also puts the name of the step into the description.
    void checkEnabled() override;

protected:
    enum class Way { back, forward };

    // Makes the action for a designer.
    VSHistoryAction(AnalyzerContext* context, Way way);
    // Makes it the action for a viewer, which also works in a preview pane.
    void serveViewer(const Text& label);

private:
    EVPane* pane() const;
    Text plainDescription() const;

    const Way way_;
    bool servesViewer_ = false;
};

class VSUndoAction : public VSHistoryAction
{
    CLASS_NAME(VSUndoAction, VSHistoryAction, "quorvane.fl.gui.vs.action.VSUndoAction")
public:
    explicit VSUndoAction(AnalyzerContext* context = nullptr) : VSHistoryAction(context, Way::back) {}
};

class VSRedoAction : public VSHistoryAction
{
    CLASS_NAME(VSRedoAction, VSHistoryAction, "quorvane.fl.gui.vs.action.VSRedoAction")
public:
    explicit VSRedoAction(AnalyzerContext* context = nullptr) : VSHistoryAction(context, Way::forward) {}
};

class VSPreviousAction : public VSUndoAction
{
    CLASS_NAME(VSPreviousAction, VSUndoAction, "quorvane.fl.gui.vs.action.VSPreviousAction")
public:
    explicit VSPreviousAction(AnalyzerContext* context = nullptr) : VSUndoAction(context)
    {
        serveViewer(u"Previous");
    }
};

class VSNextAction : public VSRedoAction
{
    CLASS_NAME(VSNextAction, VSRedoAction, "quorvane.fl.gui.vs.action.VSNextAction")
public:
    explicit VSNextAction(AnalyzerContext* context = nullptr) : VSRedoAction(context)
    {
        serveViewer(u"Next");
    }
};

class VSRefreshAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(VSRefreshAction, AnalyzerAction, "quorvane.fl.gui.vs.action.VSRefreshAction")
public:
    explicit VSRefreshAction(AnalyzerContext* context = nullptr);

    void actionPerformed(Event* event = nullptr) override;
};

// Shows or hides annotations. The icon doesn't change, since the answer brings a new toolbar.
class AnnotationAction : public ActionOn<EVPane>
{
    CLASS_NAME(AnnotationAction, AnalyzerAction, "quorvane.fl.gui.vs.action.AnnotationAction")
public:
    explicit AnnotationAction(EVPane* pane = nullptr, bool status = false);

    // Whether annotations are shown.
    bool getStatus() const { return status_; }
    void actionPerformed(Event* event = nullptr) override;

private:
    bool status_;
};

// Zooms the canvas of a desktop in steps of a fifth, from a fifth to twice its size.
class VSZoomAction : public ActionOn<SGrid>
{
    CLASS_NAME(VSZoomAction, AnalyzerAction, "quorvane.fl.gui.vs.action.VSZoomAction")
public:
    explicit VSZoomAction(SGrid* grid = nullptr, bool zoomsIn = true);

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    double nextScale() const;

    const bool zoomsIn_;
};

}  // namespace fl
