#pragma once

#include "fl/gui/action/AnalyzerAction.h"

// They begin and end the editing of what an object is bound to. Each kind of object has one pane in the
// context, and whoever takes it ends the editing of the object that had it. Where the pane that an object
// needs is not built in, the user is told, and the object stays as it is.
namespace fl {

class EditChartAction : public ActionOn<VSObject>
{
    CLASS_NAME(EditChartAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditChartAction")
public:
    explicit EditChartAction(VSObject* chart);
    void actionPerformed(Event* event = nullptr) override;
};

// For a crosstab "Edit", or "Close" when it is `editing`. A plain table goes from the one to the other.
class SwitchCrosstabPaneAction : public ActionOn<VSObject>
{
    CLASS_NAME(SwitchCrosstabPaneAction, AnalyzerAction, "quorvane.fl.gui.vs.action.SwitchCrosstabPaneAction")
public:
    explicit SwitchCrosstabPaneAction(VSObject* table, bool editing = false);
    void actionPerformed(Event* event = nullptr) override;

private:
    const bool editing_;
};

class EditCalcTableAction : public ActionOn<VSObject>
{
    CLASS_NAME(EditCalcTableAction, AnalyzerAction, "quorvane.fl.gui.vs.action.EditCalcTableAction")
public:
    explicit EditCalcTableAction(VSObject* table);
    void actionPerformed(Event* event = nullptr) override;
};

// Ends the editing of a crosstab or a freehand table, whose own binding pane goes with it.
void leaveEditing(VSObject& table);

// Makes known these actions, the two panes for tables, and the actions on calculated fields.
void addBindingEditors();

}  // namespace fl
