/*
 * Gives the user ways to hide, show and format the columns of a table and to export its rows. The
 * actions are bound to a pane, which may be gone by the time they run, so they ask for subject()
 * first. The visibility actions and the export send an event through the pane, while the format
 * action opens a dialog.
 */
#pragma once

#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/ws/WSPane.h"

namespace fl {

// Hides a column, or shows it.
class SetVisibilityAction : public ActionOn<WSPane>
{
    CLASS_NAME(SetVisibilityAction, AnalyzerAction, "quorvane.fl.gui.ws.action.SetVisibilityAction")
public:
    SetVisibilityAction(WSPane* pane, const Text& table, const Ref<ColumnInfo>& column,
                        bool isDetailPane = false, bool isShowDataPane = false);
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    // A name and not a pointer, so a table that was replaced under the same name is still found.
    Text table_;
    // Shared with whoever made the action, who will see its visible flag change when the action
    // runs.
    Ref<ColumnInfo> column_;
    bool isDetailPane_;
    // Counts only together with isDetailPane_.
    bool isShowDataPane_;
};

// Shows the hidden columns of a table all at once, and is enabled only while there is at least
// one.
class ShowAllColumnsAction : public ActionOn<WSPane>
{
    CLASS_NAME(ShowAllColumnsAction, AnalyzerAction, "quorvane.fl.gui.ws.action.ShowAllColumnsAction")
public:
    ShowAllColumnsAction(WSPane* pane, const Text& table, bool isDetailPane = false,
                         bool isShowDataPane = false)
        : ActionOn(pane, u"Show All Columns"),
          table_(table),
          isDetailPane_(isDetailPane),
          isShowDataPane_(isShowDataPane)
    {}
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    Text table_;
    bool isDetailPane_;
    bool isShowDataPane_;
};

class OpenDetailPaneFormatAction : public ActionOn<WSPane>
{
    CLASS_NAME(OpenDetailPaneFormatAction, AnalyzerAction,
               "quorvane.fl.gui.ws.action.OpenDetailPaneFormatAction")
public:
    explicit OpenDetailPaneFormatAction(WSPane* pane, WSDataTable* table = nullptr,
                                        const Ref<ColumnInfo>& column = {})
        : ActionOn(pane, u"Format"), table_(table), column_(column)
    {}
    bool isEnabled() const override;
    void actionPerformed(Event* event = nullptr) override;

private:
    // Weak, so that a waiting action does not keep a closed table alive; once the table is gone,
    // the dialog is opened without one.
    Weak<WSDataTable> table_;
    Ref<ColumnInfo> column_;
};

// Exports the rows of the first table of a pane.
class ExportWSTableAction : public ActionOn<WSPane>
{
    CLASS_NAME(ExportWSTableAction, AnalyzerAction, "quorvane.fl.gui.ws.action.ExportWSTableAction")
public:
    explicit ExportWSTableAction(WSPane* pane) : ActionOn(pane, u"Export") {}
    void setFileName(const Text& name) { fileName_ = name; }
    void actionPerformed(Event* event = nullptr) override;

private:
    // Goes out with the export event, so setFileName has to be called before actionPerformed.
    Text fileName_ = u"";
};

}  // namespace fl
