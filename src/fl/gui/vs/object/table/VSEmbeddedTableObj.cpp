#include "fl/gui/vs/object/table/VSEmbeddedTableObj.h"

#include "fl/ContextManager.h"
#include "fl/control/RowChange.h"
#include "fl/control/vs/event/TableEvents.h"
#include "fl/data/vs/table/FormRef.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/dnd/Transferable.h"
#include "fl/gui/vs/action/table/FormActions.h"
#include "fl/gui/vs/object/table/cell/EmbeddedTableCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

struct VSEmbeddedTableObj::Unapplied : Object
{
    std::vector<Away> edits;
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
    const Text typed = column ? typedAt({place.row, column->getAttribute()}) : Text();
    return typed ? typed : VSTableObj::getCellValue(place, data);
}

Text VSEmbeddedTableObj::typedAt(const Edits::key_type& cell) const
{
    if (pending_.contains(cell))
        return pending_.at(cell);
    const auto sent =
        std::ranges::find_if(underWay_, [&](const Edits& edits) { return edits.contains(cell); });
    return sent == underWay_.end() ? Text() : sent->at(cell);
}

Text VSEmbeddedTableObj::valueAt(const Edits::key_type& cell) const
{
    for (int col = 0; col < getColumnCount() && !typedAt(cell); ++col) {
        if (const Ref<DataRef> column = getColumnRef(col); column && column->getAttribute() == cell.second)
            return getModel()->getText(cell.first, col);
    }
    return typedAt(cell);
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
    if (!submitsOnChange()) {
        pending_.erase({row, attribute});
        // Nothing waits for "Apply" once the former value is back.
        if (value != valueAt({row, attribute}))
            pending_[{row, attribute}] = value;
        return;
    }

    const Edits edit = {{{row, attribute}, value}};
    if (!hasFormTable())
        return send(edit);
    later(u"_cell" + platform::numberText(row) + u"," + attribute, 300,
          {this, [this, edit] { askAndSend(edit, {}); }});
}

void VSEmbeddedTableObj::applyTable()
{
    // Commits what is being typed, which is to be applied, too.
    clearEditors();
    if (!pending_.empty() && hasFormTable())
        askAndSend(pending_, u"applyTable");
    else
        send(Edits(pending_));
}

void VSEmbeddedTableObj::resetTable()
{
    clearEditors(false);
    pending_.clear();
    away_.clear();
    send({});
    invalidate();
}

std::vector<VSEmbeddedTableObj::Away> VSEmbeddedTableObj::withRecords(const Edits& edits) const
{
    std::vector<Away> all;
    for (const auto& [cell, value] : edits)
        all.push_back({valuesAt(cell.first), cell.second, value});
    return all;
}

Ref<Object> VSEmbeddedTableObj::unapplied() const
{
    if (pending_.empty() && away_.empty())
        return {};
    const auto left = make<Unapplied>();
    left->edits = withRecords(pending_);
    std::ranges::copy(away_, std::back_inserter(left->edits));
    return left;
}

void VSEmbeddedTableObj::restoreUnapplied(const Ref<Object>& unapplied)
{
    const auto* left = as<Unapplied>(unapplied);
    // A view that was kept still has its edits. A new view puts them into its cells when the rows arrive.
    if (left && pending_.empty() && away_.empty())
        away_ = left->edits;
}

void VSEmbeddedTableObj::beforeNewRows()
{
    VSTableObj::beforeNewRows();
    std::ranges::copy(withRecords(std::exchange(pending_, {})), std::back_inserter(away_));
}

void VSEmbeddedTableObj::setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode)
{
    VSTableObj::setData(lens, start, count, completed, mode);
    for (Away& edit : std::exchange(away_, {})) {
        if (const std::optional<int> row = findRow(edit.record))
            pending_[{*row, edit.attribute}] = edit.value;
        else
            away_.push_back(std::move(edit));
    }
}

void VSEmbeddedTableObj::askAndSend(const Edits& edits, const Text& action)
{
    VSUtil::checkFormData(*this, {this, [this, edits] { send(edits); }}, {this, [this] { invalidate(); }},
                          recordOf({{u"action", action}}));
}

void VSEmbeddedTableObj::send(const Edits& edits)
{
    std::vector<Value> cells;
    std::vector<Text> values;
    for (const auto& [cell, value] : edits) {
        cells.push_back(make<CellRef>(cell.second, cell.first));
        values.push_back(value);
        // A value that was typed in the meantime isn't part of this event, and stays pending.
        if (const auto waiting = pending_.find(cell); waiting != pending_.end() && waiting->second == value)
            pending_.erase(waiting);
    }
    keepStateOverReload();
    // Values that never arrived wait for the next "Apply". In a table without that action, the cells show the
    // server's values again.
    const auto ended = [this, edits, sent = underWay_.insert(underWay_.begin(), edits)](bool gotThrough) {
        underWay_.erase(sent);
        if (gotThrough)
            return;
        for (const auto& [cell, value] : edits) {
            if (!submitsOnChange() && !typedAt(cell))
                pending_[cell] = value;
        }
        invalidate();
    };
    const auto change = make<RowChange>(Callback<bool>(this, ended));
    if (EVPane* pane = getVSContext())
        pane->fireAssetEvent(make<EditEmbeddedTableEvent>(getName(), cells, values), change);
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
