/*
 * Extends the platform's list with changes to single rows, scroll settings and lookups of rows by
 * event. Adding, replacing and removing all run through `replaceRows`, which carries the selection
 * over to the new row numbers. Scroll policies and the bar setting can be set before the scroller
 * exists: they are stored, and `createChildren` applies them. A vertical position waits for the
 * next `updateDisplayList`.
 */
#include "fl/widget/list/List2.h"

#include "fl/widget/base/ScrollPolicy.h"
#include "fl/widget/list/ListItemRenderer2.h"
#include "platform/control/DragManager.h"
#include "platform/display/Frames.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

List2::List2(bool mouseConsumed, bool keysConsumed)
{
    consume(mouseConsumed, keysConsumed);
    setRowFactory([] { return make<ListItemRenderer2>(); });
}

Value List2::getItemAt(int index) const
{
    return items() ? items()->at(index) : Value();
}

void List2::replaceRows(int index, int removed, const std::vector<Value>& added)
{
    if (!items())
        return;
    // Checked before anything is changed. An `index` equal to the length is allowed when nothing
    // is removed, so `addItemAt` can append.
    if (index < 0 || index + removed > length())
        throw Missing("no such row");
    // Rows replaced one for one stay selected, other removed rows drop out, and later ones move.
    // With index 2, 3 removed and 1 added, `stays` is 3 and `shift` is -2: row 2 stays, 3 and 4
    // go, and 6 becomes 4.
    const int stays = index + std::min(removed, int(added.size()));
    const int shift = int(added.size()) - removed;
    std::vector<int> selection;
    for (const int selected : selectedIndices()) {
        if (selected < stays)
            selection.push_back(selected);
        else if (selected >= index + removed)
            selection.push_back(selected + shift);
    }
    std::vector<Value>& values = items()->items();
    values.erase(values.begin() + index, values.begin() + index + removed);
    values.insert(values.begin() + index, added.begin(), added.end());
    replaceItems(items(), selection);
}

void List2::addItemAt(const Value& item, int index)
{
    replaceRows(index, 0, {item});
}

void List2::setItemAt(const Value& item, int index)
{
    replaceRows(index, 1, {item});
}

Value List2::removeItemAt(int index)
{
    // Read before the removal, after which the index means another row.
    const Value item = getItemAt(index);
    replaceRows(index, 1, {});
    return item;
}

void List2::removeAll()
{
    replaceRows(0, length(), {});
}

std::vector<Value> List2::selectedItems() const
{
    std::vector<Value> selected;
    for (const int index : selectedIndices())
        selected.push_back(getItemAt(index));
    return selected;
}

void List2::setSelectedItems(const std::vector<Value>& selected)
{
    std::vector<int> indices;
    for (const Value& item : selected)
        indices.push_back(items() ? items()->indexOf(item) : -1);
    setSelectedIndices(indices);
}

// Compares values, not rows, so an item equal to a selected one also counts as selected.
bool List2::isItemSelected(const Value& item) const
{
    const std::vector<Value> selected = selectedItems();
    return std::find(selected.begin(), selected.end(), item) != selected.end();
}

int List2::rowCount() const
{
    // A partly visible row counts: height 100 and rows of 30 give 4, but never more than there are
    // items.
    return std::min(length(), int(std::ceil(height() / rowHeight())));
}

void List2::setVerticalScrollPolicy(const Text& policy)
{
    verticalPolicy_ = policy;
    if (isCreated())
        scroller().setVerticalAxis(scrollAxisOf(policy));
}

void List2::setHorizontalScrollPolicy(const Text& policy)
{
    horizontalPolicy_ = policy;
    if (isCreated())
        scroller().setHorizontalAxis(scrollAxisOf(policy));
}

double List2::verticalScrollPosition() const
{
    if (!isCreated())
        return -1;
    // A position that still waits is reported as if it were already reached.
    return waitingPosition_.value_or(scroller().position().y);
}

void List2::setVerticalScrollPosition(double position)
{
    // If set several times before the next layout, the last position wins.
    waitingPosition_ = position;
    requestLayout();
}

double List2::maxVerticalScrollPosition() const
{
    return isCreated() ? scroller().maximum().y : -1;
}

double List2::maxHorizontalScrollPosition() const
{
    return isCreated() ? scroller().maximum().x : -1;
}

void List2::setShowsBar(bool shows)
{
    showsBar_ = shows;
    if (isCreated())
        scroller().setShowsBars(shows);
}

bool List2::scrollToIndex(int index)
{
    // Brings pending changes into effect first, so that the index refers to the current rows.
    platform::validateNow(*this);
    scrollToRow(index);
    return true;
}

void List2::createChildren()
{
    OwnControl::createChildren();
    scroller().setShowsBars(showsBar_);
    setHorizontalScrollPolicy(horizontalPolicy_);
    setVerticalScrollPolicy(verticalPolicy_);
}

void List2::updateDisplayList(double width, double height)
{
    OwnControl::updateDisplayList(width, height);
    // There is something to scroll only from now on.
    if (waitingPosition_)
        scroller().setPosition({scroller().position().x, *std::exchange(waitingPosition_, {})});
}

int List2::mouseEventToIndex(const Event& event) const
{
    const platform::ListRow* row = rowOf(event.target);
    const auto* target = dynamic_cast<const platform::DisplayObject*>(event.target.get());
    // Only the row itself or a direct child of it counts as a hit; a target nested deeper gives
    // -1.
    return row && (row == target || row == target->parent()) ? row->index() : -1;
}

int List2::calculateDropIndex(const platform::DragEvent* event) const
{
    if (!isEnabled() || !isOnStage())
        return 0;
    // Without an event, the current place of the pointer decides.
    return dropIndexAt(event ? stageToLocal(event->stage) : stage()->pointer().placeIn(*this));
}

void List2::setShowDataTips(bool shows)
{
    showDataTips_ = shows;
    itemsChanged();
}

void List2::setDataTipFunction(ItemFunction function)
{
    dataTipFunction_ = std::move(function);
    itemsChanged();
}

void List2::setIconFunction(ItemFunction function)
{
    iconFunction_ = std::move(function);
    // The items are the same, but their rows may now look different.
    itemsChanged();
}

}  // namespace fl
