// The selection of a list, and what goes to the server about it.

#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/vs/selection/SelectionListVSAssemblyInfo.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/SelectionSearch.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/AnswerObserver.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "platform/display/Stage.h"

namespace fl {

Ref<SelectionList> VSSelectionListObj::getSelectionList() const
{
    const auto* info = infoAs<SelectionListVSAssemblyInfo>();
    return info ? info->getSelectionList() : Ref<SelectionList>();
}

Ref<SelectionList> VSSelectionListObj::getStateSelectionList() const
{
    const Ref<SelectionList> list = getSelectionList();
    return kinship() == Kinship::columns ? selectedTree(valuesOf(list)) : selectedFlat(valuesOf(list));
}

// ---- Taps.

void VSSelectionListObj::cellSelectHandler(SelectionListCell& cell, const platform::PointerEvent& tap)
{
    const Ref<SelectionValue> value = cell.getSelectionValue();
    // The key may have been pressed before the list had the focus, and let go in another window.
    const Ref<platform::KeyEvent> held = make<platform::KeyEvent>(platform::on::keyDown);
    held->ctrl = tap.ctrl;
    held->shift = tap.shift;
    // Passing on the tap's keys sets ctrlDown_ either way: a tap without them clears a stale flag,
    // and one with them registers the key-up listener. This comes before the early returns, so the
    // flag is right even if the tap does nothing else.
    modifierPressed(*held);
    // Once there is a new info, the cells hold outdated values until it is shown.
    if (!isInteractive() || hasNewInfo_ || search_->isUnderWay())
        return;
    if (value->isOthers)
        return showOthers();
    if (value->isMore)
        return loadMore();
    const bool isSingle = getInfo().isSingleSelection();
    // A single choice can be replaced by a tap but not removed by one.
    if (isSingle && value->isSelected())
        return;

    if (isSingle) {
        stateMap_.clear();
        selectAll(valuesOf(getSelectionList()), false);
    }
    // Flips the selected bit. A value that was only excluded becomes only selected, and one that
    // was both keeps just the excluded bit, since that bit is dropped only on the way to selected.
    const int state = value->getState() ^ SelectionValue::STATE_SELECTED;
    setValueState(*value, value->isSelected() ? state : state & ~SelectionValue::STATE_EXCLUDED, kinship());
    // isSelected() gives the new state here. Clearing a node drops what still waits below its
    // path, or a restore could select those values again. With Kinship::ids a node doesn't speak
    // for its children, so theirs keep waiting.
    if (isNode(value.get()) && !value->isSelected() && kinship() != Kinship::ids)
        stateMap_.forgetBelow(value->ppath);
    if (tap.shift && !isSingle)
        selectRangeUpTo(cell);
    syncState(*value);
    changed_ = true;
    // With a key held, the choice is only shown. changed_ stays set, and modifierReleased has it
    // applied once both keys are up.
    if (tap.shift || tap.ctrl)
        paintData();
    else
        statesChanged();
}

void VSSelectionListObj::restoreStates(const SelectionValues& values, const Text& path)
{
    // A single choice takes the place of the one that is applied.
    if (getInfo().isSingleSelection() && unapplied())
        selectAll(values, false);
    stateMap_.restore(values, path, isOfOtherState_);
}

void VSSelectionListObj::statesChanged()
{
    changed_ = true;
    paintData();
    applyWhatWaits();
}

// Selects the values in sight from the first selected one up to this one, or from this one up to the last
// selected one.
void VSSelectionListObj::selectRangeUpTo(const SelectionListCell& tapped)
{
    const int end = int(std::ranges::find(cells_, &tapped, &Ref<SelectionListCell>::get) - cells_.begin());
    const auto valueAt = [&](int index) {
        SelectionValue* value = cells_[std::size_t(index)]->getSelectionValue().get();
        return value && !value->isOthers && !value->isMore ? value : nullptr;
    };
    // Rows for other or more values give null in valueAt and are passed over. The loop clears what
    // is selected in sight, so choices outside the new range go. With rows 2, 5 and 8 selected and
    // row 5 tapped, first becomes 2 and rows 2 to 5 are selected again, while 8 stays cleared.
    int first = countInSight();
    int last = end;
    for (int i = 0; i < countInSight(); ++i) {
        if (!valueAt(i) || !valueAt(i)->isSelected())
            continue;
        first = std::min(first, i);
        last = std::max(last, i);
        valueAt(i)->setSelected(false);
    }
    for (int i = std::min(first, end); i <= (first <= end ? end : last); ++i) {
        if (SelectionValue* value = valueAt(i))
            setValueState(
                *value,
                (value->getState() | SelectionValue::STATE_SELECTED) & ~SelectionValue::STATE_EXCLUDED,
                kinship());
    }
}

void VSSelectionListObj::modifierPressed(platform::KeyEvent& event)
{
    ctrlDown_ = event.ctrl || event.shift;
    if (ctrlDown_)
        stage()->listen(platform::on::keyUp, Handler(this, &VSSelectionListObj::modifierReleased));
}

void VSSelectionListObj::modifierReleased(platform::KeyEvent& event)
{
    ctrlDown_ = event.ctrl || event.shift;
    // While one of the two keys is still down, the listener stays and nothing is applied. Enter is
    // the exception: it sends at once through executeSelection, which tests neither ctrlDown_ nor
    // isSubmitOnChange().
    if (!ctrlDown_) {
        event.current->unlisten(platform::on::keyUp, Handler(this, &VSSelectionListObj::modifierReleased));
        applyWhatWaits();
    } else if (event.code == platform::key::enter && changed_) {
        executeSelection();
    }
}

// ---- Applying.

void VSSelectionListObj::applyWhatWaits()
{
    if (changed_ && getAssemblyInfo() && getInfo().isSubmitOnChange())
        applySelections();
}

// While a key is held, this only marks the change. purpose_ keeps its value until the selection is
// sent or taken back, so a delayed reverse or clear is still sent as such.
void VSSelectionListObj::applySelections()
{
    if (ctrlDown_)
        changed_ = true;
    else
        executeSelection();
}

void VSSelectionListObj::reverseSelections()
{
    purpose_ = Purpose::reverse;
    applySelections();
}

void VSSelectionListObj::clearSelection(const SelectionValues& values, bool apply)
{
    // An empty argument means the whole list, and only then do the waiting states go too.
    selectAll(values.empty() ? valuesOf(getSelectionList()) : values, false);
    if (values.empty())
        stateMap_.clear();
    paintData();
    if (apply) {
        purpose_ = Purpose::clear;
        applySelections();
    }
}

void VSSelectionListObj::executeSelection()
{
    // Reset before the check, so that a key let go in the meantime doesn't send the same change
    // twice. The check gets sendState for going on and takeStatesBack for giving up.
    changed_ = false;
    if (getAssemblyInfo() && isInteractive())
        VSUtil::checkFormDataFor(*this, {}, {this, &VSSelectionListObj::sendState},
                                 {this, &VSSelectionListObj::takeStatesBack});
}

bool VSSelectionListObj::isPartOfValues() const
{
    const Ref<SelectionList> list = getSelectionList();
    return search_->text().isFilled() || getInfo().getSearch2().isFilled() ||
           (list && list->getOmitted() > 0);
}

void VSSelectionListObj::sendState()
{
    using Apply = ApplySelectionListEvent;
    const Purpose purpose = std::exchange(purpose_, Purpose::apply);
    const Ref<SelectionList> selected = getStateSelectionList();
    // The states as sent become the ones that takeStatesBack returns to.
    snapshot_.take(valuesOf(getSelectionList()));
    // With a list, the server keeps what is selected among the values that don't show. What was cleared there
    // can only be sent when it shows again.
    stateMap_.moveSelected(*selected, kinship() != Kinship::columns);
    if (getInfo().isSingleSelection())
        stateMap_.clear();
    // States left in the map are not sent yet, so the selection still counts as changed.
    changed_ = !stateMap_.isEmpty();
    // A list, even an empty one, would leave the choices among hidden values in place. So a clear
    // that leaves nothing selected in an incomplete list sends an empty Value instead.
    const bool clearsAll = purpose == Purpose::clear && isPartOfValues() && valuesOf(selected).empty();
    const Text type = purpose == Purpose::reverse ? Text(Apply::REVERSE) : Text(Apply::APPLY);
    getVSContext()->fireAssetEvent(make<Apply>(getName(), clearsAll ? Value() : Value(selected), kNaN, type));
}

void VSSelectionListObj::takeStatesBack()
{
    purpose_ = Purpose::apply;
    stateMap_.clear();
    snapshot_.restore();
    paintData();
}

// ---- Other values.

void VSSelectionListObj::showOthers()
{
    hidesExcluded_ = false;
    resetContent();
}

void VSSelectionListObj::loadMore()
{
    const Ref<SelectionList> list = getSelectionList();
    const int start = list->getSelectionValueCount();
    const auto append = [this, asked = Weak(list.get()), start](const Value& data) {
        // A second tap or a new info may have changed the list in the meantime.
        const Ref<SelectionList> page = data.object<SelectionList>();
        // Suppose the list has 100 values and the row is tapped twice: both requests start at 100.
        // The first answer makes it 150, so the second no longer matches start and is dropped
        // instead of being appended again.
        if (!page || !asked || asked != getSelectionList().get() || asked->getSelectionValueCount() != start)
            return;
        asked->append(*page);
        valuesArrived(valuesOf(page));
        resetContent();
    };
    getVSContext()->fireAssetEvent(make<GetSelectionMoreEvent>(getName(), start),
                                   make<AnswerObserver>(u"data", Callback<const Value&>(this, append)));
}

void VSSelectionListObj::sortSelection()
{
    getVSContext()->fireAssetEvent(make<SortSelectionEvent>(getAssemblyInfo(), search_->text(), true));
}

void VSSelectionListObj::toggleSearch()
{
    if (search_->isShown())
        search_->cancel();
    else
        search_->show();
}

}  // namespace fl
