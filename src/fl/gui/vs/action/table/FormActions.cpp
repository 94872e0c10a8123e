/*
 * Carries out the buttons for rows, cells and links of a table. CellAction asks the table to track
 * a cell when the button is made, and passes the cell's present place to perform when it is
 * pressed.
 */
#include "fl/gui/vs/action/table/FormActions.h"

#include "fl/gui/vs/object/table/VSEmbeddedTableObj.h"

namespace fl {

namespace {

// Both arrays follow the order of ChangeFormTableAction::Type, which starts at 1: APPEND is 2, so
// index 1 gives "Append Row".
constexpr const char16_t* kRowLabels[] = {u"Insert Row", u"Append Row", u"Delete Row"};
constexpr const char16_t* kRowIcons[] = {u"insertRowIcon", u"appendRowIcon", u"deleteRowIcon"};

}  // namespace

// The table must not be null, as it is used right here.
CellAction::CellAction(VSTableObj* table, CellPlace place, const Text& label, const Text& iconStyle)
    : ActionOn(table, label, {}, false, {}, iconStyle), cell_(table->see(place))
{}

void CellAction::actionPerformed(Event*)
{
    // A cell without a place leaves the press without effect.
    if (subject() && cell_->place)
        perform(*subject(), *cell_->place);
}

ChangeFormTableAction::ChangeFormTableAction(Type type, VSTableObj* table, CellPlace place)
    : CellAction(table, place, Text(QStringView(kRowLabels[type - INSERT])),
                 Text(QStringView(kRowIcons[type - INSERT]))),
      type_(type)
{}

void ChangeFormTableAction::perform(VSTableObj& table, CellPlace place)
{
    // The rows under open editors are about to move.
    if (!table.isFormMode() || !table.commitForm())
        return;
    // The row counts from the place passed in, and the flag of addRow tells appending from
    // inserting.
    if (type_ == DELETE)
        table.deleteRow(place.row);
    else
        table.addRow(place.row, type_ == APPEND);
}

void EditCellAction::perform(VSTableObj& table, CellPlace place)
{
    table.startEditing(place);
}

void ShowHyperlinkAction::perform(VSTableObj& table, CellPlace place)
{
    table.showHeaderHyperlink(place.col);
}

ResetTableAction::ResetTableAction(VSEmbeddedTableObj* table)
    : ViewAction(table, &VSEmbeddedTableObj::resetTable, u"Reset", u"resetTableIcon")
{}

ApplyTableAction::ApplyTableAction(VSEmbeddedTableObj* table)
    : ViewAction(table, &VSEmbeddedTableObj::applyTable, u"Apply", u"applyTableIcon")
{}

}  // namespace fl
