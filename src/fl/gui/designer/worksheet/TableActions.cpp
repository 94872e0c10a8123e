/*
 * Carries out the actions that preview, explain, derive from, sort, aggregate or take apart a
 * table. Those for deriving take the sole selected table, while the ones built with a name act on
 * that table even if it is not selected. The work itself is left to events or dialogs. An open
 * edit is stopped before the preview or the derivation starts.
 */
#include "fl/gui/designer/worksheet/TableActions.h"

#include "fl/control/ws/event/JoinEvents.h"
#include "fl/control/ws/event/TableDataEvents.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/gui/ws/table/WSCompositeTable.h"
#include "fl/gui/ws/table/WSEmbeddedTable.h"

namespace fl {

namespace {

// The selected table; null if anything else is selected, too.
WSDataTable* selectedTable(const WSPane* pane)
{
    return pane ? as<WSDataTable>(pane->getOnlySelected()) : nullptr;
}

}  // namespace

bool PreviewAction::isEnabled() const
{
    // The worksheet is tested first, so the subject is dereferenced only after that.
    return worksheet() && selectedTable(WSPane::current(*subject()));
}

void PreviewAction::actionPerformed(Event*)
{
    // The two dereferences below rest on this test.
    if (!isEnabled())
        return;
    WSDataTable& table = *selectedTable(WSPane::current(*subject()));
    table.stopEditing();
    subject()->fireAssetEvent(make<PreviewTableEvent>(table.getName(), worksheet()->getID()));
}

bool ShowPlanAction::isEnabled() const
{
    return selectedTable(subject());
}

void ShowPlanAction::actionPerformed(Event*)
{
    // Goes by names and takes the first one. If that name belongs to no table, nothing is fired.
    const std::vector<Text> names = subject() ? subject()->getSelectedNames() : std::vector<Text>();
    if (!names.empty() && subject()->getTable(names.front()))
        subject()->fireAssetEvent(make<ShowPlanEvent>(names.front()));
}

// ---- A new table of the one that is selected.

bool DeriveTableAction::isEnabled() const
{
    return selectedTable(subject());
}

void DeriveTableAction::actionPerformed(Event*)
{
    // A table found here also proves that subject() is not null, which the overrides of derive
    // rely on.
    if (WSDataTable* table = selectedTable(subject())) {
        table->stopEditing();
        derive(table->getName(), cell_);
    }
}

bool TableMirrorAction::isEnabled() const
{
    return subject() && subject()->getOnlySelected();
}

bool TableConvertAction::isEnabled() const
{
    // An embedded table has nothing to be converted to. The base test comes first and settles the
    // case without a table.
    return DeriveTableAction::isEnabled() && !as<WSEmbeddedTable>(selectedTable(subject()));
}

void TableUnpivotAction::derive(const Text& table, const Position& cell)
{
    // The dialog gets the table and the cell, so no event leaves from here.
    subject()->showUnpivotDialog(table, cell);
}

// ---- What defines a table.

bool TablePropertyAction::isEnabled() const
{
    return bool(table());
}

void TablePropertyAction::actionPerformed(Event*)
{
    if (isEnabled())
        subject()->showTablePropertyDialog(table()->getAssemblyInfo());
}

void DeleteSubTableAction::actionPerformed(Event*)
{
    fire(make<DeleteSubTableEvent>(name(), subTable_));
}

bool SortColumnAction::isEnabled() const
{
    WSDataTable* selected = selectedTable(subject());
    return selected && !as<WSCompositeTable>(selected);
}

void SortColumnAction::actionPerformed(Event*)
{
    // The title button counts as enabled at all times, so a missing table has to be caught here
    // and not in isEnabled.
    const Ref<WSDataTable> box = table();
    if (!box)
        return;
    // Crosstab columns are dropped from the new list before it is sent: of five columns with two
    // crosstab ones, three go out.
    const auto columns = make<ListObject<Ref<ColumnInfo>>>(box->getColumnInfo());
    std::erase_if(columns->items(),
                  [&](const Ref<ColumnInfo>& column) { return box->isCrosstabColumn(column); });
    fire(make<EditSortInfoEvent>(name(), columns));
}

bool TableAggregateAction::isEnabled() const
{
    return selectedTable(subject());
}

void TableAggregateAction::actionPerformed(Event*)
{
    if (!table())
        return;
    fire(make<EditAggregateEvent>(name()));
    subject()->resetActions();
}

}  // namespace fl
