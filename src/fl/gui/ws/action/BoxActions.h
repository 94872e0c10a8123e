#pragma once

#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/ws/WSPane.h"

// The actions that boxes make themselves.
namespace fl {

class WSDataTable;

// An action on the box of a name, selected or not.
class NamedBoxAction : public ActionOn<WSPane>
{
    CLASS_NAME(NamedBoxAction, AnalyzerAction, "quorvane.fl.gui.ws.action.NamedBoxAction")
public:
    NamedBoxAction(WSPane* pane, const Text& name, const Text& label, const Text& shortcut = {},
                   const Text& iconStyle = u"icon")
        : ActionOn(pane, label, shortcut, false, {}, iconStyle), name_(name)
    {}

protected:
    const Text& name() const { return name_; }
    // None when the box is gone, or is no table.
    Ref<WSDataTable> table() const;
    // What is being typed into the table goes out ahead of this event.
    void fire(const Ref<AssetEvent>& event, const Observer& observer = {}) const;

private:
    Text name_;
};

// How a table shows its data. The label is given as the user reads it.
template <class ModeEvent>
class ViewModeAction : public NamedBoxAction
{
public:
    ViewModeAction(WSPane* pane, const Text& table, const Text& label, const Text& iconStyle = u"icon")
        : NamedBoxAction(pane, table, label, {}, iconStyle)
    {}

    void actionPerformed(Event* = nullptr) override { fire(make<ModeEvent>(name())); }
};

class DefaultAction : public ViewModeAction<DefaultEvent>
{
    CLASS_NAME(DefaultAction, NamedBoxAction, "quorvane.fl.gui.ws.action.DefaultAction")
public:
    using ViewModeAction::ViewModeAction;
};

class CompositionAction : public ViewModeAction<CompositionEvent>
{
    CLASS_NAME(CompositionAction, NamedBoxAction, "quorvane.fl.gui.ws.action.CompositionAction")
public:
    using ViewModeAction::ViewModeAction;
};

class FullAction : public ViewModeAction<FullEvent>
{
    CLASS_NAME(FullAction, NamedBoxAction, "quorvane.fl.gui.ws.action.FullAction")
public:
    using ViewModeAction::ViewModeAction;
};

class LivePreviewAction : public ViewModeAction<LivePreviewEvent>
{
    CLASS_NAME(LivePreviewAction, NamedBoxAction, "quorvane.fl.gui.ws.action.LivePreviewAction")
public:
    using ViewModeAction::ViewModeAction;
};

class DetailPreviewAction : public ViewModeAction<DetailPreviewEvent>
{
    CLASS_NAME(DetailPreviewAction, NamedBoxAction, "quorvane.fl.gui.ws.action.DetailPreviewAction")
public:
    using ViewModeAction::ViewModeAction;
};

// Switches between live data and metadata.
class TableDataModeAction : public ViewModeAction<SetTableDataModeEvent>
{
    CLASS_NAME(TableDataModeAction, NamedBoxAction, "quorvane.fl.gui.ws.action.TableDataModeAction")
public:
    using ViewModeAction::ViewModeAction;
};

// Asks for the dialog with the properties of an object that is no table.
template <class EditEvent>
class EditNamedAction : public NamedBoxAction
{
public:
    explicit EditNamedAction(WSPane* pane = nullptr, const Text& name = {})
        : NamedBoxAction(pane, name, u"Properties", u"Ctrl+T")
    {
        setShowDialog(true);
    }

    bool isEnabled() const override { return true; }
    void actionPerformed(Event* = nullptr) override { fire(make<EditEvent>(name())); }
};

class EditVariableAction : public EditNamedAction<EditVariableEvent>
{
    CLASS_NAME(EditVariableAction, NamedBoxAction, "quorvane.fl.gui.ws.action.EditVariableAction")
public:
    using EditNamedAction::EditNamedAction;

    bool isEnabled() const override { return bool(name()); }
};

class EditDateRangeAction : public EditNamedAction<EditDateRangeEvent>
{
    CLASS_NAME(EditDateRangeAction, NamedBoxAction, "quorvane.fl.gui.ws.action.EditDateRangeAction")
public:
    using EditNamedAction::EditNamedAction;
};

class EditConditionAction : public EditNamedAction<EditConditionEvent>
{
    CLASS_NAME(EditConditionAction, NamedBoxAction, "quorvane.fl.gui.ws.action.EditConditionAction")
public:
    using EditNamedAction::EditNamedAction;
};

class EditGroupingAction : public EditNamedAction<EditGroupingEvent>
{
    CLASS_NAME(EditGroupingAction, NamedBoxAction, "quorvane.fl.gui.ws.action.EditGroupingAction")
public:
    using EditNamedAction::EditNamedAction;
};

class ImportCSVAction : public NamedBoxAction
{
    CLASS_NAME(ImportCSVAction, NamedBoxAction, "quorvane.fl.gui.ws.action.ImportCSVAction")
public:
    ImportCSVAction(WSPane* pane, const Text& table);

    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
