#include "fl/gui/vs/object/table/FormChanges.h"

#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/pane/EVPane.h"

namespace fl {

using Found = RowChange::Found;

namespace {

// The server counts the header as a row.
int dataRowOf(const FormEdit& edit)
{
    return int(edit.row) - 1 + edit.isAppend;
}

int rowsGainedBy(const FormEdit& edit)
{
    return edit.isAdd ? 1 : edit.isDelete ? -edit.rows->size() : 0;
}

}  // namespace

FormChanges::FormChanges(VSTableObj& table) : table_(&table) {}

const FormChanges::Typed* FormChanges::typedAt(CellPlace place) const
{
    for (auto change = changes_.rbegin(); change != changes_.rend(); ++change) {
        if (const std::optional<Typed>& typed = change->second.typed; typed && typed->place == place)
            return &*typed;
    }
    return nullptr;
}

void FormChanges::rowsReplaced(std::optional<int> count)
{
    serverRows_ = count;
    isModelNew_ = isUnderWay();
}

void FormChanges::rowsCounted(int count)
{
    lastCount_ = count;
    if (table_->getModel()->getChangedRowCount() == 0)
        serverRows_ = count;
}

void FormChanges::add(FormEdit edit, const Text& data)
{
    // Through the pane: an edit that is committed as its table is hidden must not be dropped.
    EVPane* pane = table_->getVSContext();
    if (!pane || !table_->getModel())
        return;
    edit.start = table_->getDataIndex();
    const auto event = make<EditFormTableEvent>(table_->getName(), edit);
    event->putObject(u"data", data);
    const int number = ++made_;
    const auto observer = make<RowChange>(
        Callback<bool>(this, [this, number](bool gotThrough) { ended(number, gotThrough); }), checkFor(edit));

    moveRows(edit);
    moveTyped(edit);
    changes_[number].edit = edit;
    if (edit.isEdit)
        changes_[number].typed = {{dataRowOf(edit), int(edit.col)}, edit.val, data};
    pane->fireAssetEvent(event, observer);
}

void FormChanges::moveRows(const FormEdit& edit) const
{
    ViewsheetTableModel& model = *table_->getModel();
    if (edit.isAdd)
        model.addRow(dataRowOf(edit), edit.row == 0);
    for (int i = 0; edit.isDelete && i < edit.rows->size(); ++i)
        model.deleteRow(edit.rows->at(i) - 1);
}

void FormChanges::moveTyped(const FormEdit& edit)
{
    for (auto& [number, change] : changes_) {
        std::optional<Typed>& typed = change.typed;
        if (typed && edit.isAdd && typed->place.row >= dataRowOf(edit))
            ++typed->place.row;
        for (int i = 0; typed && edit.isDelete && i < edit.rows->size(); ++i) {
            if (const int row = edit.rows->at(i) - 1; typed->place.row == row)
                typed.reset();
            else
                typed->place.row -= typed->place.row > row;
        }
    }
}

// A message doesn't say that it is sent again, so the count of rows has to tell whether it arrived.
RowChange::Check FormChanges::checkFor(const FormEdit& edit)
{
    const int gain = rowsGainedBy(edit);
    if (gain == 0)
        return {};
    const double before =
        serverRows_ ? double(*serverRows_) + table_->getModel()->getChangedRowCount() : kNaN;
    const auto judge = [this, before, gain] {
        if (lastCount_ != before + gain)
            return lastCount_ == before ? Found::notDone : Found::unknown;
        // The rows were in the answer that was lost.
        askForRows();
        return Found::done;
    };
    const auto check = [this, judge](const Callback<Found>& found) {
        const auto counted = [isThere = Weak<FormChanges>(this), judge, found](bool) {
            found(isThere ? judge() : Found::unknown);
        };
        const auto observer = make<Outcome>(counted);
        lastCount_.reset();
        if (EVPane* pane = table_->getVSContext())
            pane->fireAssetEvent(make<LoadTableLensCountEvent>(table_->getName()), observer);
    };
    return {this, check};
}

void FormChanges::ended(int number, bool gotThrough)
{
    const auto change = changes_.extract(number);
    if (!change || !table_ || !table_->getModel())
        return;
    if (!gotThrough && !change.mapped().edit.isEdit) {
        // The server counts the rows otherwise than they show. Those behind it are not sent.
        changes_.clear();
        table_->discardRows();
        return askForRows();
    }
    if (std::exchange(isModelNew_, false)) {
        for (const auto& [later, waiting] : changes_)
            moveRows(waiting.edit);
        table_->invalidate();
    } else if (!gotThrough) {
        table_->invalidate();
    }
}

void FormChanges::askForRows() const
{
    EVPane* pane = table_ ? table_->getVSContext() : nullptr;
    if (!pane)
        return;
    table_->resetDataIndex(table_->getDataIndex());
    pane->fireAssetEvent(
        make<LoadTableLensEvent>(table_->getName(), pane->getMode(), 0, LoadTableLensEvent::BLOCK));
}

}  // namespace fl
