/*
 * Hides and shows the columns of a table, opens the format dialog and exports a table. The two
 * visibility actions look their table up by name to decide whether they are enabled, counting its
 * visible or hidden columns, and both send their request through sendVisibility.
 */
#include "fl/gui/ws/action/ColumnActions.h"

#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/gui/vs/command/PaneCommands.h"
#include "fl/gui/ws/table/WSDataTable.h"

namespace fl {

namespace {

// Counts in the private column selection. An entry that is no ColumnRef counts neither as visible
// nor as hidden, so the two counts need not add up to the size of the list.
int countColumns(const WSDataTable& table, bool visible)
{
    const auto& refs = *table.tableInfo().getPrivateColumnSelection()->getAttributes();
    return int(std::count_if(refs.begin(), refs.end(), [&](const Ref<DataRef>& ref) {
        const auto* column = dynamic_cast<const ColumnRef*>(ref.get());
        return column && column->isVisible() == visible;
    }));
}

// Without a column, all columns are shown.
void sendVisibility(WSPane& pane, const Text& table, const Ref<ColumnInfo>& column, bool isDetailPane,
                    bool isShowDataPane)
{
    // The third argument asks for all columns and is true just when no column is given. Outside a
    // detail pane no widths are sent and isShowDataPane has no effect.
    pane.fireAssetEvent(make<SetColumnVisibleEvent>(table, column, !column, isDetailPane,
                                                    isDetailPane ? pane.getColumnWidths() : nullptr,
                                                    isDetailPane && isShowDataPane));
}

}  // namespace

// In a detail pane the label is "Hide Column" whatever the state of the column. Elsewhere the
// column is read here and must not be null. The label is fixed now and does not follow later
// changes.
SetVisibilityAction::SetVisibilityAction(WSPane* pane, const Text& table, const Ref<ColumnInfo>& column,
                                         bool isDetailPane, bool isShowDataPane)
    : ActionOn(pane, isDetailPane || column->isVisible() ? Text(u"Hide Column") : Text(u"Show Column")),
      table_(table),
      column_(column),
      isDetailPane_(isDetailPane),
      isShowDataPane_(isShowDataPane)
{}

bool SetVisibilityAction::isEnabled() const
{
    const Ref<WSDataTable> table = subject() ? subject()->getTable(table_) : nullptr;
    // A detail pane has to keep a visible column: with two left one can be hidden, with one left
    // the action is disabled. Outside a detail pane there is no such limit.
    return table && !(isDetailPane_ && countColumns(*table, true) <= 1) && !table->isCrosstabColumn(column_);
}

void SetVisibilityAction::actionPerformed(Event*)
{
    if (!subject())
        return;
    // The flag is turned before sending, as the event carries the column with its new state.
    column_->setVisible(!column_->isVisible());
    sendVisibility(*subject(), table_, column_, isDetailPane_, isShowDataPane_);
}

bool ShowAllColumnsAction::isEnabled() const
{
    const Ref<WSDataTable> table = subject() ? subject()->getTable(table_) : nullptr;
    return table && countColumns(*table, false) > 0;
}

void ShowAllColumnsAction::actionPerformed(Event*)
{
    if (subject())
        sendVisibility(*subject(), table_, {}, isDetailPane_, isShowDataPane_);
}

bool OpenDetailPaneFormatAction::isEnabled() const
{
    return subject() && (table_ || subject()->getSelectedObjects().size() == 1);
}

void OpenDetailPaneFormatAction::actionPerformed(Event*)
{
    if (subject())
        subject()->showFormatDialog(column_, table_.get());
}

void ExportWSTableAction::actionPerformed(Event*)
{
    // The test for emptiness protects front(), so a pane without boxes sends nothing.
    if (subject() && !subject()->getObjects().empty())
        subject()->fireAssetEvent(
            make<ExportWSTableEvent>(subject()->getObjects().front()->getName(), fileName_, u"true"),
            make<ExportedFile>(u"export"));
}

}  // namespace fl
