#include "fl/gui/vs/object/table/FormChanges.h"

#include "fl/ContextManager.h"
#include "fl/control/Outcome.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/table/VSTableObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

// The data row that an edit refers to. The server counts the header as a row.
int dataRowOf(const FormEdit& edit)
{
    return int(edit.row) - 1 + edit.isAppend;
}

}  // namespace

FormChanges::FormChanges(VSTableObj& table) : table_(&table) {}

bool FormChanges::keepsNumbers() const
{
    return isUnderWay() &&
           std::ranges::all_of(changes_, [](const auto& change) { return change.second.edit.isEdit; });
}

const FormChanges::Typed* FormChanges::typedAt(CellPlace place) const
{
    for (auto change = changes_.rbegin(); change != changes_.rend(); ++change) {
        if (const std::optional<Typed>& typed = change->second.typed; typed && typed->place == place)
            return &*typed;
    }
    return nullptr;
}

void FormChanges::keepRows()
{
    moveNewRows();
    if (isUnderWay() && !seen_)
        seen_ = std::make_shared<RowTexts>(table_->getModel()->loadedTexts());
}

void FormChanges::rowsReplaced()
{
    isModelNew_ = isUnderWay();
    // The rows may answer a change that was made in the view before this one, and no end of it is heard here.
    if (isModelNew_)
        platform::nextFrame({this, &FormChanges::moveNewRows});
}

void FormChanges::moveNewRows()
{
    if (!std::exchange(isModelNew_, false) || !table_ || !table_->getModel())
        return;
    for (const auto& [number, waiting] : changes_)
        moveRows(waiting.edit);
    table_->invalidate();
}

void FormChanges::follow(std::shared_ptr<const RowTexts> before)
{
    if (seen_)
        before = std::exchange(seen_, {});
    const RowTexts now = table_->getModel()->loadedTexts();
    const auto isInPlace = [&](const auto& row) {
        const auto former = before->find(row.first);
        return former == before->end() || former->second == row.second;
    };
    const bool areAllTyped =
        std::ranges::all_of(changes_, [](const auto& change) { return change.second.typed.has_value(); });
    // The rows that are left don't tell of one behind them. One that was just added isn't counted yet.
    const auto isBehind = [&, count = table_->getRowCount()](const auto& change) {
        return change.second.typed->place.row >= count && table_->getModel()->isCompleted();
    };
    if (std::ranges::all_of(now, isInPlace) && !(areAllTyped && std::ranges::any_of(changes_, isBehind)))
        return;
    QStringList gone;
    for (auto& [number, change] : std::map(changes_)) {
        const std::optional<int> row =
            areAllTyped ? SeenRow{change.typed->place.row, before}.findIn(now, false) : std::nullopt;
        if (row) {
            changes_[number].typed->place.row = *row;
            change.event->putNumber(u"row", *row + 1);
            continue;
        }
        const FormEdit& edit = change.edit;
        const Text action = edit.isDelete ? u"Delete Row" : edit.isAppend ? u"Append Row" : u"Insert Row";
        gone << (edit.isEdit ? table_->readable(edit.val, int(edit.col)) : ContextManager::getString(action))
                    .string();
        table_->getVSContext()->changes()->withdraw(*change.event);
    }
    if (!gone.isEmpty())
        VSTableObj::tellNotStored(Text(gone.join(u", ")));
}

void FormChanges::add(FormEdit edit, const Text& data)
{
    // Sent through the pane, since a hidden table would drop an edit that is committed while it disappears.
    EVPane* pane = table_->getVSContext();
    if (!pane || !table_->getModel())
        return;
    edit.start = table_->getDataIndex();
    const auto event = make<EditFormTableEvent>(table_->getName(), edit);
    event->putObject(u"data", data);
    const int number = ++made_;
    const auto observer =
        make<Outcome>(Callback<bool>(this, [this, number](bool gotThrough) { ended(number, gotThrough); }));

    moveRows(edit);
    moveTyped(edit);
    changes_[number].event = event;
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

void FormChanges::ended(int number, bool gotThrough)
{
    const std::shared_ptr<const RowTexts> seen = std::exchange(seen_, {});
    const auto change = changes_.extract(number);
    if (!change || !table_ || !table_->getModel())
        return;
    if (!gotThrough && !change.mapped().edit.isEdit) {
        // The server has rejected a change, so its rows differ from those that are shown. The changes behind
        // it can't be sent either.
        changes_.clear();
        // What is being typed in another row goes by the rows that the user has seen.
        table_->discardRows(seen ? seen : std::make_shared<RowTexts>(table_->getModel()->loadedTexts()));
        return askForRows();
    }
    if (const std::optional<Typed>& typed = change.mapped().typed; typed && gotThrough)
        table_->getModel()->edited(typed->place.row, typed->place.col, typed->text, typed->data);
    if (isModelNew_)
        moveNewRows();
    else if (!gotThrough)
        table_->invalidate();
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
