/*
 * Changes the type of columns, inserts and deletes them, and creates computed ones, by sending
 * events to the server or opening a dialog instead of altering the table here. Deletion finds its
 * table through the selection, while the other actions work on the box they were made for. For a
 * computed column, askForName() opens the dialog, and its answer leads to createEvent() of the
 * derived class.
 */
#include "fl/gui/designer/worksheet/ColumnEditActions.h"

#include "fl/ContextManager.h"
#include "fl/control/ws/event/ColumnEvents.h"
#include "fl/data/ColumnSelection.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/ComposedTableAssemblyInfo.h"
#include "fl/data/ws/RangeRefs.h"
#include "fl/gui/designer/worksheet/AssemblyActions.h"
#include "fl/gui/dialog/InputNameDialog.h"
#include "fl/gui/ws/table/WSCompositeTable.h"
#include "fl/gui/ws/table/WSEmbeddedTable.h"
#include "fl/widget/window/AlertManager.h"
#include "fl/widget/window/WinManager.h"

namespace fl {

namespace {

// The selected columns that can be deleted. In a table that is made of others, these are only the computed
// ones.
std::vector<Ref<ColumnInfo>> deletableColumns(const WSDataTable& table)
{
    // A copy, so the erasing below leaves the selection itself untouched.
    std::vector<Ref<ColumnInfo>> columns = table.getSelectedColumns()->items();
    // With a plain column and an expression selected in a composed table, only the expression is
    // left to delete.
    if (dynamic_cast<const ComposedTableAssemblyInfo*>(&table.tableInfo()))
        std::erase_if(columns, [](const auto& column) { return !column->getColumnRef()->isExpression(); });
    return columns;
}

}  // namespace

bool ColumnTypeAction::isEnabled() const
{
    const ColumnRef& column = *column_->getColumnRef();
    // An expression can change its type in any table, another column only in an embedded one. A
    // column that rests on a range can't, even if it is an expression.
    return (column.isExpression() || as<WSEmbeddedTable>(table())) && !as<RangeRef>(column.getDataRef());
}

void ColumnTypeAction::actionPerformed(Event*)
{
    if (subject())
        subject()->showColumnTypeDialog(name(), column_);
}

bool InsertColumnAction::isEnabled() const
{
    const Ref<WSDataTable> box = table();
    return as<WSEmbeddedTable>(box) && !box->awaitsCells();
}

void InsertColumnAction::actionPerformed(Event*)
{
    const Ref<WSDataTable> box = table();
    // The position is looked up only now, since columns may have moved. If the box or the column
    // is gone, the index is -1 and nothing is sent. Inserting and appending at column 2 both send
    // 2; the flag tells the side.
    if (const int index = box ? box->indexOf(column_) : -1; index >= 0)
        fire(make<InsertDataEvent>(name(), u"column", index, insert_));
}

Ref<WSDataTable> DeleteColumnAction::getSelectedTable() const
{
    const WSPane* pane = subject() ? WSPane::current(*subject()) : nullptr;
    WSDataTable* table = pane ? as<WSDataTable>(pane->getOnlySelected()) : nullptr;
    // The first selected part wins. If no part is selected, the composite table itself is the
    // answer.
    if (const auto* composite = as<WSCompositeTable>(table)) {
        for (const Ref<WSDataTable>& part : composite->getSubTables()) {
            if (part->isSelected())
                return part;
        }
    }
    return Ref<WSDataTable>(table);
}

bool DeleteColumnAction::isEnabled() const
{
    const Ref<WSDataTable> table = getSelectedTable();
    if (!table || table->isDetailPane())
        return false;
    const std::vector<Ref<ColumnInfo>> deleted = deletableColumns(*table);
    // An embedded table must keep at least one column with data.
    const auto suffices = [&](const Ref<DataRef>& ref) {
        return std::ranges::none_of(
                   deleted, [&](const auto& column) { return column->getColumnRef()->equals(ref); }) &&
               !(as<WSEmbeddedTable>(table) && ref->isExpression());
    };
    // In an embedded table with data columns a and b and an expression c, deleting a is allowed
    // because b remains. Deleting a and b is not, because c alone doesn't count. In other tables a
    // remaining expression is enough.
    return !deleted.empty() &&
           std::ranges::any_of(table->tableInfo().getPrivateColumnSelection()->getAttributes()->items(),
                               suffices);
}

void DeleteColumnAction::actionPerformed(Event*)
{
    // Also establishes that there is a subject and a table, which the lines below rely on.
    if (!isEnabled())
        return;
    const Ref<WSDataTable> table = getSelectedTable();
    table->stopEditing();
    const auto columns = make<ColumnInfoItemList>();
    // The same choice as in isEnabled(); selected columns that can't go are passed over silently.
    for (const Ref<ColumnInfo>& column : deletableColumns(*table))
        columns->addItem(column);
    subject()->fireAssetEvent(make<DeleteColumnEvent>(table->getName(), columns));
}

void DeleteKeyAction::actionPerformed(Event*)
{
    // If a column is selected but can't be deleted, nothing happens; the key doesn't fall back to
    // removing the box. Without a selected column the box goes, with the question that
    // DeleteObjectAction asks for a primary one.
    const Ref<WSDataTable> table = getSelectedTable();
    if (table && !table->getSelectedColumns()->isEmpty())
        make<DeleteColumnAction>(subject())->actionPerformed();
    else
        make<DeleteObjectAction>(subject())->actionPerformed();
}

// ---- Computed columns.

void NewColumnAction::askForName(const Text& title, const Text& description, const Text& helpTopic)
{
    const Ref<WSDataTable> box = table();
    if (!box)
        return;
    box->stopEditing();
    const Ref<TitleWindow2> window =
        WinManager::showWindow(subject()->getAnalyzerContext()->getRoot().get(), true,
                               InputNameDialog::kClass, ContextManager::getString(title));
    auto* dialog = as<InputNameDialog>(window);
    dialog->setDescription(description);
    dialog->setType(AlertManager::COLUMN_NAME);
    dialog->setShowHelpButton(bool(helpTopic));
    dialog->setHelpId(helpTopic);
    dialog->localize();

    // The reference keeps the action alive while the dialog is open, even if the menu that made it
    // has gone.
    const auto named = [action = Ref<NewColumnAction>(this), dialog](Event& event) {
        const auto& answer = dynamic_cast<const InputNameEvent&>(event);
        // Cancelling arrives through the same event as a name, told apart by the flag. An invalid
        // name sends nothing and leaves the dialog open for another try.
        if (answer.canceled)
            WinManager::destroyWindow(dialog);
        else if (AlertManager::isValidIdentifier(answer.name, false, true, true, AlertManager::COLUMN_NAME))
            action->fire(action->createEvent(answer.name), dialog->submission());
    };
    dialog->listen(InputNameEvent::NAME_OK, Handler(dialog, u"named", named));
}

void ExpressionAction::actionPerformed(Event*)
{
    askForName(u"Expression", u"Expression Name", u"CreatingExpression");
}

Ref<AssetEvent> ExpressionAction::createEvent(const Text& column) const
{
    return make<NewExpressionEvent>(name(), column);
}

bool ValueRangeAction::isEnabled() const
{
    const WSDataTable* selected = subject() ? as<WSDataTable>(subject()->getOnlySelected()) : nullptr;
    // Tests column_ too, because the constructor allows an action without one.
    if (!selected || selected->getSelectedColumns()->size() != 1 || !column_)
        return false;
    const Text type = column_->getColumnRef()->getDataType();
    // Ranges are made over numbers, dates and instants, so a text column is refused, and so is an
    // expression of any type.
    return !column_->getColumnRef()->isExpression() &&
           (XSchema::isNumericType(type) || type == XSchema::TIME_INSTANT || type == XSchema::DATE);
}

void ValueRangeAction::actionPerformed(Event*)
{
    // createEvent() uses the column without a test, so the dialog must not open when there is
    // none.
    if (column_)
        askForName(u"Range Name", u"Column Name");
}

Ref<AssetEvent> ValueRangeAction::createEvent(const Text& column) const
{
    return make<NewValueRangeEvent>(name(), column, column_->getColumnRef());
}

}  // namespace fl
