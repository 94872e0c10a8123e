/*
 * Declares what can be done with a whole table, in families that differ in how they find it. The
 * preview starts from the analyzer context, the plan and the deriving actions ask the pane for its
 * selection, and the others carry the name of their table. Base classes hold the common course,
 * and subclasses or templates add the event, label and class name. The title variants at the end
 * reuse two of the named actions but drop their test of the selection.
 */
#pragma once

#include "fl/control/ws/event/AssemblyEvents.h"
#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/ws/action/BoxActions.h"

// What is done with a table of a worksheet as a whole.
namespace fl {

// Takes a context and no pane, so one instance can serve whichever worksheet is current when it
// runs.
class PreviewAction : public ComposerAction
{
    CLASS_NAME(PreviewAction, ComposerAction, "quorvane.fl.gui.ws.action.PreviewAction")
public:
    explicit PreviewAction(AnalyzerContext* context)
        : ComposerAction(context, u"Preview", u"Ctrl+Shift+T", u"fl.action.previewDescription")
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// Bound to one pane, whose selection it reads both when asked whether it is enabled and when it
// runs.
class ShowPlanAction : public ActionOn<WSPane>
{
    CLASS_NAME(ShowPlanAction, AnalyzerAction, "quorvane.fl.gui.ws.action.ShowPlanAction")
public:
    explicit ShowPlanAction(WSPane* pane) : ActionOn(pane, u"Show Plan", {}, false, u" ")
    {
        setShowDialog(true);
    }

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// ---- These make a new table of the one that is selected.

class DeriveTableAction : public ActionOn<WSPane>
{
    CLASS_NAME(DeriveTableAction, AnalyzerAction, "quorvane.fl.gui.ws.action.DeriveTableAction")
public:
    DeriveTableAction(WSPane* pane, const std::optional<Position>& cell, const Text& label)
        : ActionOn(pane, label, {}, false, u" "), cell_(cell.value_or(Position()))
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

protected:
    // Called from actionPerformed once a single selected table is known, so an override may use
    // subject() without a test. The name is that of the source table, the cell is meant for the
    // new one.
    virtual void derive(const Text& table, const Position& cell) = 0;

private:
    // Position() if the caller gave no cell.
    Position cell_;
};

// For derivations that need nothing but an event. DeriveEvent must be constructible from the
// table's name and a position, in this order; with RotateTableEvent, derive fires
// RotateTableEvent(table, cell).
template <class DeriveEvent, Literal label, Literal fullName>
class DeriveByEventAction : public DeriveTableAction
{
    CLASS_NAME(DeriveByEventAction, DeriveTableAction, fullName.text)
public:
    explicit DeriveByEventAction(WSPane* pane, const std::optional<Position>& cell = {})
        : DeriveTableAction(pane, cell, label.text)
    {}

protected:
    void derive(const Text& table, const Position& cell) override
    {
        subject()->fireAssetEvent(make<DeriveEvent>(table, cell));
    }
};

using TableRotateAction =
    DeriveByEventAction<RotateTableEvent, u"Rotate", "quorvane.fl.gui.ws.action.TableRotateAction">;

class TableMirrorAction : public DeriveByEventAction<MirrorAssemblyEvent, u"Mirror",
                                                     "quorvane.fl.gui.ws.action.TableMirrorAction">
{
public:
    using DeriveByEventAction::DeriveByEventAction;

    bool isEnabled() const override;
};

// Inherits the event and the class name from the template and only narrows the enabling test.
class TableConvertAction : public DeriveByEventAction<ConvertEmbeddedEvent, u"Convert To Embedded Table",
                                                      "quorvane.fl.gui.ws.action.TableConvertAction">
{
public:
    using DeriveByEventAction::DeriveByEventAction;

    bool isEnabled() const override;
};

// Not built from the event template, because the user has to fill in a dialog first.
class TableUnpivotAction : public DeriveTableAction
{
    CLASS_NAME(TableUnpivotAction, DeriveTableAction, "quorvane.fl.gui.ws.action.TableUnpivotAction")
public:
    explicit TableUnpivotAction(WSPane* pane, const std::optional<Position>& cell = {})
        : DeriveTableAction(pane, cell, u"Unpivot")
    {}

protected:
    void derive(const Text& table, const Position& cell) override;
};

// ---- What defines a table.

class TablePropertyAction : public NamedBoxAction
{
    CLASS_NAME(TablePropertyAction, NamedBoxAction, "quorvane.fl.gui.ws.action.TablePropertyAction")
public:
    // The name fixes the target, so the action stays with this table when the selection moves on.
    TablePropertyAction(WSPane* pane, const Text& table)
        : NamedBoxAction(pane, table, u"Properties", u"Ctrl+T")
    {
        setShowDialog(true);
    }

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// Takes a table out of a composite one.
class DeleteSubTableAction : public NamedBoxAction
{
    CLASS_NAME(DeleteSubTableAction, NamedBoxAction, "quorvane.fl.gui.ws.action.DeleteSubTableAction")
public:
    // The parent becomes the action's own name and the table is kept apart. For Query1 inside
    // Join1, name() is Join1 and subTable_ is Query1.
    DeleteSubTableAction(WSPane* pane, const Text& parent, const Text& table)
        : NamedBoxAction(pane, parent, u"Remove"), subTable_(table)
    {}

    void actionPerformed(Event* event = nullptr) override;

private:
    Text subTable_;
};

// Uses the same event type as the action for a new query, but with the name of an existing table.
class EditSQLQueryAction
    : public NamedEventAction<EditSQLQueryEvent, "quorvane.fl.gui.ws.action.EditSQLQueryAction">
{
public:
    EditSQLQueryAction(WSPane* pane, const Text& table) : NamedEventAction(pane, table, u"Edit Query")
    {
        setShowDialog(true);
    }

    // The name alone decides, so the selection plays no part; an empty name disables the action.
    bool isEnabled() const override { return bool(name()); }
};

class ConditionAction
    : public NamedEventAction<EditConditionEvent, "quorvane.fl.gui.ws.action.ConditionAction">
{
public:
    // The icon style can be chosen by the caller, as the catalog does when it passes one on from
    // its arguments.
    ConditionAction(WSPane* pane, const Text& table, const Text& iconStyle = u"icon")
        : NamedEventAction(pane, table, u"Define Condition", {}, iconStyle)
    {
        setShowDialog(true);
    }
};

class SortColumnAction : public NamedBoxAction
{
    CLASS_NAME(SortColumnAction, NamedBoxAction, "quorvane.fl.gui.ws.action.SortColumnAction")
public:
    SortColumnAction(WSPane* pane, const Text& table) : NamedBoxAction(pane, table, u"Sort Column(s)")
    {
        setDescription(u" ");
        setShowDialog(true);
    }

    // Needs a single selected table that is not a composite one.
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// Enabled by the selection, yet it acts on the named table and then has the pane reset its
// actions.
class TableAggregateAction : public NamedBoxAction
{
    CLASS_NAME(TableAggregateAction, NamedBoxAction, "quorvane.fl.gui.ws.action.TableAggregateAction")
public:
    TableAggregateAction(WSPane* pane, const Text& table)
        : NamedBoxAction(pane, table, u"Group and Aggregate")
    {
        setDescription(u" ");
        setShowDialog(true);
    }

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

// The buttons in a table's title work whether the table is selected or not.
template <class Action, Literal fullName>
class TitleAction : public Action
{
    CLASS_NAME(TitleAction, Action, fullName.text)
public:
    // Runs after the base constructor and so replaces the blank description that was set there.
    // The explicit this is needed because the base is a template parameter.
    TitleAction(WSPane* pane, const Text& table) : Action(pane, table) { this->setDescription({}); }

    // With this test gone, actionPerformed of the wrapped action has to check its table itself; a
    // wrapped action that does not would not fit here.
    bool isEnabled() const override { return true; }
};

using WSSortColumnAction = TitleAction<SortColumnAction, "quorvane.fl.gui.ws.action.WSSortColumnAction">;
using WSAggregateAction = TitleAction<TableAggregateAction, "quorvane.fl.gui.ws.action.WSAggregateAction">;

}  // namespace fl
