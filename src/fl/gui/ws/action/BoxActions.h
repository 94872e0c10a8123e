#pragma once

#include "fl/control/ws/event/DialogEvents.h"
#include "fl/control/ws/event/WorksheetEvents.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/ws/WSPane.h"

#include <algorithm>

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

// A text that a class template is given: the full name of the class, or a label.
template <class Char, std::size_t size>
struct Literal
{
    consteval Literal(const Char (&given)[size]) { std::ranges::copy(given, text); }

    Char text[size];
};

// Sends an event that only names the box.
template <class NamedEvent, Literal fullName>
class NamedEventAction : public NamedBoxAction
{
    CLASS_NAME(NamedEventAction, NamedBoxAction, fullName.text)
public:
    using NamedBoxAction::NamedBoxAction;

    void actionPerformed(Event* = nullptr) override { fire(make<NamedEvent>(name())); }
};

// How a table shows its data. The label is given as the user reads it.
using DefaultAction = NamedEventAction<DefaultEvent, "quorvane.fl.gui.ws.action.DefaultAction">;
using CompositionAction = NamedEventAction<CompositionEvent, "quorvane.fl.gui.ws.action.CompositionAction">;
using FullAction = NamedEventAction<FullEvent, "quorvane.fl.gui.ws.action.FullAction">;
using LivePreviewAction = NamedEventAction<LivePreviewEvent, "quorvane.fl.gui.ws.action.LivePreviewAction">;
using DetailPreviewAction =
    NamedEventAction<DetailPreviewEvent, "quorvane.fl.gui.ws.action.DetailPreviewAction">;

// Switches between live data and metadata.
using TableDataModeAction =
    NamedEventAction<SetTableDataModeEvent, "quorvane.fl.gui.ws.action.TableDataModeAction">;

// Asks for the dialog with the properties of an object that is no table.
template <class EditEvent, Literal fullName>
class EditNamedAction : public NamedEventAction<EditEvent, fullName>
{
public:
    explicit EditNamedAction(WSPane* pane = nullptr, const Text& name = {})
        : NamedEventAction<EditEvent, fullName>(pane, name, u"Properties", u"Ctrl+T")
    {
        this->setShowDialog(true);
    }

    bool isEnabled() const override { return true; }
};

using EditDateRangeAction =
    EditNamedAction<EditDateRangeEvent, "quorvane.fl.gui.ws.action.EditDateRangeAction">;
using EditConditionAction =
    EditNamedAction<EditConditionEvent, "quorvane.fl.gui.ws.action.EditConditionAction">;
using EditGroupingAction = EditNamedAction<EditGroupingEvent, "quorvane.fl.gui.ws.action.EditGroupingAction">;

class EditVariableAction
    : public EditNamedAction<EditVariableEvent, "quorvane.fl.gui.ws.action.EditVariableAction">
{
public:
    using EditNamedAction::EditNamedAction;

    bool isEnabled() const override { return bool(name()); }
};

class ImportCSVAction : public NamedBoxAction
{
    CLASS_NAME(ImportCSVAction, NamedBoxAction, "quorvane.fl.gui.ws.action.ImportCSVAction")
public:
    ImportCSVAction(WSPane* pane, const Text& table) : NamedBoxAction(pane, table, u"Import Data File")
    {
        setShowDialog(true);
    }

    void actionPerformed(Event* event = nullptr) override;
};

}  // namespace fl
