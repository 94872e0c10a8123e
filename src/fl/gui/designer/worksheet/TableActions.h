#pragma once

#include "fl/gui/designer/file/FileActions.h"
#include "fl/gui/ws/action/BoxActions.h"

// What is done with a table of a worksheet as a whole.
namespace fl {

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
    virtual void derive(const Text& table, const Position& cell) = 0;

private:
    Position cell_;
};

class TableMirrorAction : public DeriveTableAction
{
    CLASS_NAME(TableMirrorAction, DeriveTableAction, "quorvane.fl.gui.ws.action.TableMirrorAction")
public:
    explicit TableMirrorAction(WSPane* pane, const std::optional<Position>& cell = {})
        : DeriveTableAction(pane, cell, u"Mirror")
    {}

    bool isEnabled() const override;

protected:
    void derive(const Text& table, const Position& cell) override;
};

class TableRotateAction : public DeriveTableAction
{
    CLASS_NAME(TableRotateAction, DeriveTableAction, "quorvane.fl.gui.ws.action.TableRotateAction")
public:
    explicit TableRotateAction(WSPane* pane, const std::optional<Position>& cell = {})
        : DeriveTableAction(pane, cell, u"Rotate")
    {}

protected:
    void derive(const Text& table, const Position& cell) override;
};

class TableConvertAction : public DeriveTableAction
{
    CLASS_NAME(TableConvertAction, DeriveTableAction, "quorvane.fl.gui.ws.action.TableConvertAction")
public:
    explicit TableConvertAction(WSPane* pane, const std::optional<Position>& cell = {})
        : DeriveTableAction(pane, cell, u"Convert To Embedded Table")
    {}

    bool isEnabled() const override;

protected:
    void derive(const Text& table, const Position& cell) override;
};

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
    DeleteSubTableAction(WSPane* pane, const Text& parent, const Text& table)
        : NamedBoxAction(pane, parent, u"Remove"), subTable_(table)
    {}

    void actionPerformed(Event* event = nullptr) override;

private:
    Text subTable_;
};

class EditSQLQueryAction : public NamedBoxAction
{
    CLASS_NAME(EditSQLQueryAction, NamedBoxAction, "quorvane.fl.gui.ws.action.EditSQLQueryAction")
public:
    EditSQLQueryAction(WSPane* pane, const Text& table) : NamedBoxAction(pane, table, u"Edit Query")
    {
        setShowDialog(true);
    }

    bool isEnabled() const override { return bool(name()); }
    void actionPerformed(Event* event = nullptr) override;
};

class ConditionAction : public NamedBoxAction
{
    CLASS_NAME(ConditionAction, NamedBoxAction, "quorvane.fl.gui.ws.action.ConditionAction")
public:
    ConditionAction(WSPane* pane, const Text& table, const Text& iconStyle = u"icon")
        : NamedBoxAction(pane, table, u"Define Condition", {}, iconStyle)
    {
        setShowDialog(true);
    }

    void actionPerformed(Event* event = nullptr) override;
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

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;
};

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
class WSSortColumnAction : public SortColumnAction
{
    CLASS_NAME(WSSortColumnAction, SortColumnAction, "quorvane.fl.gui.ws.action.WSSortColumnAction")
public:
    WSSortColumnAction(WSPane* pane, const Text& table) : SortColumnAction(pane, table)
    {
        setDescription({});
    }

    bool isEnabled() const override { return true; }
};

class WSAggregateAction : public TableAggregateAction
{
    CLASS_NAME(WSAggregateAction, TableAggregateAction, "quorvane.fl.gui.ws.action.WSAggregateAction")
public:
    WSAggregateAction(WSPane* pane, const Text& table) : TableAggregateAction(pane, table)
    {
        setDescription({});
    }

    bool isEnabled() const override { return true; }
};

}  // namespace fl
