#include "fl/gui/vs/object/table/VSEmbeddedTableObj.h"

#include "fl/ContextManager.h"
#include "fl/control/Outcome.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/action/table/FormActions.h"
#include "fl/gui/vs/object/table/cell/EmbeddedTableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

struct VSEmbeddedTableObj::Edit : Object
{
    Edit(SeenRow row, Text attribute, Text value)
        : row(std::move(row)), attribute(std::move(attribute)), value(std::move(value))
    {}

    // While its record isn't among the present rows, the edit waits until it is.
    bool isHere() const { return !row.seen; }
    bool isAt(int at, const Text& column) const
    {
        return isHere() && row.number == at && attribute == column;
    }

    SeenRow row;
    Text attribute;
    Text value;
    // Set while it is sent.
    Ref<EditEmbeddedTableEvent> event;
    Ref<CellRef> cell;
};

bool VSEmbeddedTableObj::submitsOnChange() const
{
    const auto* info = infoAs<EmbeddedTableVSAssemblyInfo>();
    return info && info->isSubmitOnChange();
}

Ref<TableCell> VSEmbeddedTableObj::createTableCell(int gridRow)
{
    return gridRow == 0 || isFormMode() ? VSTableObj::createTableCell(gridRow)
                                        : make<EmbeddedTableCell>(this);
}

bool VSEmbeddedTableObj::isSelectable(const TableCell& cell) const
{
    return isInteractiveEnabled() || VSTableObj::isSelectable(cell);
}

Text VSEmbeddedTableObj::getCellValue(CellPlace place, const VSTableLens::Cell& data) const
{
    const Ref<DataRef> column = getColumnRef(place.col);
    const Edit* edit = column ? editAt(place.row, column->getAttribute()) : nullptr;
    return edit ? edit->value : VSTableObj::getCellValue(place, data);
}

const VSEmbeddedTableObj::Edit* VSEmbeddedTableObj::editAt(int row, const Text& attribute) const
{
    const auto found = std::find_if(edits_.rbegin(), edits_.rend(),
                                    [&](const Ref<Edit>& edit) { return edit->isAt(row, attribute); });
    return found == edits_.rend() ? nullptr : found->get();
}

Text VSEmbeddedTableObj::valueAt(int row, const Text& attribute) const
{
    const Edit* edit = editAt(row, attribute);
    for (int col = 0; col < getColumnCount() && !edit; ++col) {
        if (const Ref<DataRef> column = getColumnRef(col); column && column->getAttribute() == attribute)
            return getModel()->getText(row, col);
    }
    return edit ? edit->value : Text();
}

VSEmbeddedTableObj::Edits VSEmbeddedTableObj::waiting() const
{
    Edits edits = submitsOnChange() ? Edits() : edits_;
    std::erase_if(edits, [](const Ref<Edit>& edit) { return bool(edit->event); });
    return edits;
}

Actions VSEmbeddedTableObj::getActions()
{
    Actions actions = VSTableObj::getActions();
    // Authors can't hide these two actions, since edits couldn't be applied or undone without them.
    if (getTableInfo() && !submitsOnChange() && !isFormMode()) {
        actions.push_back(make<ResetTableAction>(this));
        actions.push_back(make<ApplyTableAction>(this));
    }
    return actions;
}

void VSEmbeddedTableObj::cellChanged(const Text& attribute, int row, const Text& value)
{
    std::erase_if(edits_, [&](const Ref<Edit>& edit) { return !edit->event && edit->isAt(row, attribute); });
    const auto edit = make<Edit>(SeenRow{row}, attribute, value);
    // Nothing waits for "Apply" once the former value is back.
    if (submitsOnChange() || value != valueAt(row, attribute))
        edits_.push_back(edit);
    if (submitsOnChange())
        askAndSend({edit}, {});
}

void VSEmbeddedTableObj::applyTable()
{
    // Commits what is being typed, which is to be applied, too.
    clearEditors();
    // To send none takes back all that was applied, as "Reset" does.
    if (const Edits edits = waiting(); !edits.empty())
        askAndSend(edits, u"applyTable");
}

void VSEmbeddedTableObj::resetTable()
{
    clearEditors(false);
    std::erase_if(edits_, [](const Ref<Edit>& edit) { return !edit->event; });
    send({});
    invalidate();
}

Ref<Object> VSEmbeddedTableObj::unapplied() const
{
    const Edits edits = waiting();
    if (edits.empty())
        return {};
    const auto left = make<ListObject<Ref<Edit>>>();
    const auto seen = std::make_shared<RowTexts>(getModel() ? getModel()->loadedTexts() : RowTexts());
    for (const Ref<Edit>& edit : edits) {
        const SeenRow row = edit->isHere() ? SeenRow{edit->row.number, seen} : edit->row;
        left->add(make<Edit>(row, edit->attribute, edit->value));
    }
    return left;
}

void VSEmbeddedTableObj::restoreUnapplied(const Ref<Object>& unapplied)
{
    const auto* left = as<ListObject<Ref<Edit>>>(unapplied);
    // A view that was kept still has its edits. A new view puts them into its cells when the rows arrive.
    if (left && edits_.empty())
        edits_ = {left->begin(), left->end()};
}

bool VSEmbeddedTableObj::isSeeking() const
{
    return VSTableObj::isSeeking() || !std::ranges::all_of(edits_, &Edit::isHere);
}

void VSEmbeddedTableObj::afterNewRows(const std::shared_ptr<const RowTexts>& before, const RowTexts& now)
{
    VSTableObj::afterNewRows(before, now);
    for (const Ref<Edit>& edit : edits_) {
        if (before && edit->isHere())
            edit->row.seen = before;
        if (const std::optional<int> row = findRow(edit->row, now))
            edit->row = {*row};
        if (edit->event && edit->isHere())
            edit->cell->setRow(edit->row.number);
    }
    for (const Ref<Edit>& edit : Edits(edits_)) {
        if (edit->event && !edit->isHere() && getVSContext()->changes()->withdraw(*edit->event))
            tellNotStored(edit->value);
    }
    // The record of an edit may stand in a block that isn't loaded.
    for (int row = 0; isSeeking() && row < getRowCount(); row += LoadTableLensEvent::BLOCK) {
        if (!getModel()->fetchRow(row))
            return;
    }
}

void VSEmbeddedTableObj::askAndSend(const Edits& edits, const Text& action)
{
    VSUtil::checkFormData(*this, {this, [this, edits] { send(edits); }},
                          {this, [this, edits] { ended(edits, false); }}, recordOf({{u"action", action}}));
}

void VSEmbeddedTableObj::send(const Edits& edits)
{
    Edits sent;
    std::vector<Value> cells;
    std::vector<Text> values;
    QStringList away;
    for (const Ref<Edit>& edit : edits) {
        // The user may have typed another value in the meantime.
        if (std::ranges::find(edits_, edit) == edits_.end())
            continue;
        if (!edit->isHere()) {
            away << edit->value.string();
            ended({edit}, false);
            continue;
        }
        edit->cell = make<CellRef>(edit->attribute, edit->row.number);
        sent.push_back(edit);
        cells.push_back(edit->cell);
        values.push_back(edit->value);
    }
    if (!away.isEmpty())
        tellNotStored(Text(away.join(u", ")));
    // An event without cells resets the table.
    if (sent.empty() && !edits.empty())
        return;
    const auto event = make<EditEmbeddedTableEvent>(getName(), cells, values);
    for (const Ref<Edit>& edit : sent)
        edit->event = event;
    keepStateOverReload();
    const auto change =
        make<Outcome>(Callback<bool>(this, [this, sent](bool gotThrough) { ended(sent, gotThrough); }));
    if (EVPane* pane = getVSContext())
        pane->fireAssetEvent(event, change);
}

// Values that weren't stored wait for the next "Apply". In a table without that action, the cells show the
// server's values again.
void VSEmbeddedTableObj::ended(const Edits& edits, bool areStored)
{
    for (const Ref<Edit>& edit : edits) {
        edit->event.reset();
        if (areStored || submitsOnChange())
            std::erase(edits_, edit);
    }
    invalidate();
}

bool VSEmbeddedTableObj::isDragAccepted(const Ref<Transferable>& payload)
{
    const auto* columns = as<DataColumnTransferable>(payload);
    return columns && std::ranges::all_of(columns->getDataColumns(), &DataColumn::isEmbedded) &&
           VSTableObj::isDragAccepted(payload);
}

void VSEmbeddedTableObj::dropColumns(const Ref<Transferable>& payload, DropTarget target)
{
    if (std::ranges::none_of(as<DataColumnTransferable>(payload)->getDataColumns(),
                             &DataColumn::isExpression))
        return VSTableObj::dropColumns(payload, target);

    const auto answered = [this, payload, target](int answer) {
        if (answer == Answer::YES && getTableInfo())
            VSTableObj::dropColumns(payload, target);
    };
    AlertManager::confirm(ContextManager::getString(u"viewer.viewsheet.expression.noeffect"), false,
                          {this, answered});
}

}  // namespace fl
