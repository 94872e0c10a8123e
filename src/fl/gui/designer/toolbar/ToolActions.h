#pragma once

#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/gui/designer/file/FileActions.h"

// What serves the composer as a whole.
namespace fl {

// Puts `OpenAction` and `TimerAction` into the `ActionCatalog`, for the floors below and whoever names them.
void addComposerActions();

// Its tip names the step that it takes back.
class UndoAction : public ComposerEventAction<UndoEvent>
{
    CLASS_NAME(UndoAction, ComposerAction, "quorvane.fl.gui.ws.action.UndoAction")
public:
    explicit UndoAction(AnalyzerContext* context);

    bool isEnabled() const override;
    void checkEnabled() override;
};

class RedoAction : public ComposerEventAction<RedoEvent>
{
    CLASS_NAME(RedoAction, ComposerAction, "quorvane.fl.gui.ws.action.RedoAction")
public:
    explicit RedoAction(AnalyzerContext* context);

    bool isEnabled() const override;
    void checkEnabled() override;
};

// Has the server arrange the boxes.
class LayoutAction : public ComposerEventAction<LayoutEvent>
{
    CLASS_NAME(LayoutAction, ComposerAction, "quorvane.fl.gui.ws.action.LayoutAction")
public:
    explicit LayoutAction(AnalyzerContext* context)
        : ComposerEventAction(context, u"Layout", {}, u"fl.action.layoutDescription")
    {}
};

class ResetVariablesAction : public ComposerEventAction<ResetVariablesEvent>
{
    CLASS_NAME(ResetVariablesAction, ComposerAction, "quorvane.fl.gui.ws.action.ResetVariablesAction")
public:
    explicit ResetVariablesAction(AnalyzerContext* context)
        : ComposerEventAction(context, u"Enter Parameters", {}, u"fl.action.resetVariablesDes")
    {}
};

// Shows or hides the titles in all toolbars. Its label is that of the moment when it was made.
class ToolbarTextAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(ToolbarTextAction, AnalyzerAction, "quorvane.fl.gui.ws.action.ToolbarTextAction")
public:
    explicit ToolbarTextAction(AnalyzerContext* context);

    void actionPerformed(Event* event = nullptr) override;
    bool equals(const Value& other) const override { return other.object<ToolbarTextAction>() == this; }
};

// Help mode is on while the buttons of this action are.
class HelpAction : public ComposerAction
{
    CLASS_NAME(HelpAction, ComposerAction, "quorvane.fl.gui.ws.action.HelpAction")
public:
    explicit HelpAction(AnalyzerContext* context)
        : ComposerAction(context, u"Help", u"F1", u"fl.action.helpDescription", true)
    {}

    bool isEnabled() const override { return true; }
    void actionPerformed(Event* event = nullptr) override;
    bool equals(const Value& other) const override { return other.object<HelpAction>() == this; }
};

// Measures the requests between two taps on its button, and sends the times to the server.
class TimerAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(TimerAction, AnalyzerAction, "quorvane.fl.gui.ws.action.TimerAction")
public:
    explicit TimerAction(AnalyzerContext* context);

    Ref<TitleButton> createTitleButton() override;
    void actionPerformed(Event* event = nullptr) override;

private:
    void finish();
};

}  // namespace fl
