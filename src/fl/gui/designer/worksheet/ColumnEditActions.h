#pragma once

#include "fl/gui/ws/action/BoxActions.h"

// What adds columns to a table of a worksheet, changes them and takes them away.
namespace fl {

class ColumnTypeAction : public NamedBoxAction
{
    CLASS_NAME(ColumnTypeAction, NamedBoxAction, "quorvane.fl.gui.ws.action.ColumnTypeAction")
public:
    ColumnTypeAction(WSPane* pane, const Text& table, const Ref<ColumnInfo>& column)
        : NamedBoxAction(pane, table, u"Column Type"), column_(column)
    {
        setShowDialog(true);
    }

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    Ref<ColumnInfo> column_;
};

// Gives an embedded table another column.
class InsertColumnAction : public NamedBoxAction
{
    CLASS_NAME(InsertColumnAction, NamedBoxAction, "quorvane.fl.gui.ws.action.InsertColumnAction")
public:
    // The new column stands before that one with `insert`, else behind it.
    InsertColumnAction(WSPane* pane, const Text& table, const Ref<ColumnInfo>& column, bool insert)
        : NamedBoxAction(pane, table, insert ? Text(u"Insert Column") : Text(u"Append Column")),
          column_(column),
          insert_(insert)
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    Ref<ColumnInfo> column_;
    bool insert_;
};

// Deletes those of the selected columns that can go, as long as the table keeps one.
class DeleteColumnAction : public ActionOn<AnalyzerContext>
{
    CLASS_NAME(DeleteColumnAction, AnalyzerAction, "quorvane.fl.gui.ws.action.DeleteColumnAction")
public:
    explicit DeleteColumnAction(AnalyzerContext* context = nullptr)
        : ActionOn(context, u"Delete Column(s)", u"Delete")
    {}

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

protected:
    // Inside a composite table, the one of its tables that is selected.
    Ref<WSDataTable> getSelectedTable() const;
};

// The action of the Delete key, which the menus of columns and of boxes both name. While a column is
// selected, its table stays.
class DeleteKeyAction : public DeleteColumnAction
{
    CLASS_NAME(DeleteKeyAction, DeleteColumnAction, "quorvane.fl.gui.ws.action.DeleteKeyAction")
public:
    using DeleteColumnAction::DeleteColumnAction;

    bool isEnabled() const override { return subject(); }
    void actionPerformed(Event* event = nullptr) override;
};

// A computed column, for which the user gives a name.
class NewColumnAction : public NamedBoxAction
{
    CLASS_NAME(NewColumnAction, NamedBoxAction, "quorvane.fl.gui.ws.action.NewColumnAction")
public:
    using NamedBoxAction::NamedBoxAction;

protected:
    // Both are keys of the catalogue. The dialog keeps the action, and closes when the server has agreed.
    void askForName(const Text& title, const Text& description, const Text& helpTopic = {});
    virtual Ref<AssetEvent> createEvent(const Text& column) const = 0;
};

class ExpressionAction : public NewColumnAction
{
    CLASS_NAME(ExpressionAction, NewColumnAction, "quorvane.fl.gui.ws.action.ExpressionAction")
public:
    ExpressionAction(WSPane* pane, const Text& table) : NewColumnAction(pane, table, u"Create Expression") {}

    void actionPerformed(Event* event = nullptr) override;

protected:
    Ref<AssetEvent> createEvent(const Text& column) const override;
};

class ValueRangeAction : public NewColumnAction
{
    CLASS_NAME(ValueRangeAction, NewColumnAction, "quorvane.fl.gui.ws.action.ValueRangeAction")
public:
    explicit ValueRangeAction(WSPane* pane = nullptr, const Text& table = {},
                              const Ref<ColumnInfo>& column = {})
        : NewColumnAction(pane, table, u"New Range Column"), column_(column)
    {
        setDescription(u" ");
        setShowDialog(true);
    }

    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

protected:
    Ref<AssetEvent> createEvent(const Text& column) const override;

private:
    Ref<ColumnInfo> column_;
};

}  // namespace fl
