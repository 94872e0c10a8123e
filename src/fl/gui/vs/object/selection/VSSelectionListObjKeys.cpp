// The focus and the keys of a list, and what a screen reader says of it.

#include "fl/ContextManager.h"
#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/selection/SelectionListCell.h"
#include "fl/gui/vs/object/selection/SelectionScroll.h"
#include "fl/gui/vs/object/selection/SelectionSearch.h"
#include "fl/gui/vs/object/selection/VSSelectionListObj.h"

namespace fl {

void VSSelectionListObj::focusGained(platform::FocusEvent& event)
{
    if (!focusLeaves(event, *this))
        return;
    // Focus starts on no row. The first navigation key then goes to the first row, or to the last
    // one for End.
    focusIndex_ = -1;
    setToolbarFocus(false);
    titleCell().forceToolbarVisible(true);
}

void VSSelectionListObj::focusLeft(platform::FocusEvent& event)
{
    // `getInfo` below needs an info, and the focus can still leave after `clear` has removed it.
    if (!focusLeaves(event, *this) || !infoAs<SelectionBaseVSAssemblyInfo>() || !getVSContext())
        return;
    // The search stays open while the mouse is in it, even though the focus has left the list.
    if (search_->isShown() && !search_->mouseIn())
        search_->hide();
    focusIndex_ = -1;
    setToolbarFocus(false);
    // The index must be reset before this, since the cells are marked according to it.
    showFocus();
    if (!isDropDown())
        titleCell().forceToolbarVisible(getInfo().isActionVisible(u"Toolbar:fixed"));
    // Leaving by key always closes a floating list. Otherwise it closes only if the mouse is over
    // neither the list nor its data pane.
    if (floats() && (event.byKey || (!mouseIn() && !datapane_->mouseIn())))
        setDropDownVisible(false);
}

void VSSelectionListObj::setToolbarFocus(bool has)
{
    toolbarFocus_ = has;
    titleCell().drawButtonFocus(has);
}

// Turns the index in the model into one in the visible cells. With 3 columns and data row 4 on
// top, the first cell has index 12: focus 14 gives cell 2, and focus 11 gives null. The limit by
// the size of the model excludes cells beyond the last value.
SelectionListCell* VSSelectionListObj::focusedCell() const
{
    const int index = focusIndex_ - firstInSight();
    const bool isInSight =
        focusIndex_ >= 0 && focusIndex_ < int(model_.size()) && index >= 0 && index < countInSight();
    return isInSight ? cells_[std::size_t(index)].get() : nullptr;
}

void VSSelectionListObj::showFocus()
{
    // Here the index usually stays the same, but a subclass can override `findFocusIndex` to find
    // its row again after a repaint.
    const int before = std::exchange(focusIndex_, findFocusIndex());
    const SelectionListCell* focused = focusedCell();
    for (const Ref<SelectionListCell>& cell : cells_)
        cell->setExplicitFocus(cell == focused);
    if (focusIndex_ != before)
        refreshMobileActions();
}

void VSSelectionListObj::keyPressed(platform::KeyEvent& event)
{
    // While the search is shown, keys aren't stopped here, so typing isn't taken for navigation.
    if (search_->isShown() || !isInteractive() || !GUITool::isActionableKeyEvent(event))
        return;
    // The title has buttons only in a drop-down. From there, or else from the top row, Up leads out of the
    // view.
    const bool isOnTop = toolbarFocus_ || (focusIndex_ < getColCount() && titleCell().getActions().empty());
    // This returns before `stop`, so the event can go on to whatever handles keys outside the
    // list.
    if (isOnTop && event.code == key::up) {
        setToolbarFocus(false);
        return setFocusIndex(-1);
    }
    event.stop();
    if (!toolbarFocus_ && (!dropVisible_ || (focusIndex_ < getColCount() && event.code == key::up))) {
        // The flag is set before the index because `setFocusIndex` has the new focus read out, and
        // that depends on the flag.
        setToolbarFocus(true);
        setFocusIndex(-1);
    } else if (toolbarFocus_ && dropVisible_ && event.code == key::down) {
        setToolbarFocus(false);
        setFocusIndex(0);
    } else if (event.code == key::space && focusedCell()) {
        // Space is turned into a tap with the same modifiers, so that keys and pointer change
        // states in the same way.
        const Ref<platform::PointerEvent> tap = make<platform::PointerEvent>();
        tap->ctrl = event.ctrl;
        tap->shift = event.shift;
        focusedCell()->tap(*tap);
        // The focus hasn't moved, but the state of the row may have changed, so it is read out
        // again.
        provideAccessibility();
    } else if (toolbarFocus_) {
        titleCell().processKeyboardEvent(event);
    } else {
        navigateSelectionList(event);
    }
}

void VSSelectionListObj::navigateSelectionList(const platform::KeyEvent& event)
{
    // Without values the upper limit of the clamp below would be -1, less than its lower limit of
    // 0, which `std::clamp` doesn't allow.
    if (!GUITool::isNavigateKey(event) || model_.empty())
        return;
    const int count = int(model_.size());
    const int page = rowsInSight() * getColCount();
    const auto step = [&] {
        switch (event.code) {
            case key::up:
                return -getColCount();
            case key::down:
                return getColCount();
            case key::pageUp:
                return -page;
            case key::pageDown:
                return page;
            case key::left:
                return -1;
            case key::right:
                return 1;
            default:
                // For the remaining navigation keys, going back by the whole count always ends at
                // index 0 after clamping.
                return -count;
        }
    };
    // Without a focused row, any key but End goes to the first one. With 23 values, focus 20 and a
    // page of 10, Page Down gives 30, which is clamped to 22.
    setFocusIndex(event.code == key::end ? count - 1
                  : focusIndex_ < 0      ? 0
                                         : std::clamp(focusIndex_ + step(), 0, count - 1));
}

void VSSelectionListObj::setFocusIndex(int index)
{
    focusIndex_ = index;
    const int row = index / getColCount();
    // Scrolls no further than needed. With 5 rows in sight and row 3 on top, row 9 brings row 5 to
    // the top, row 1 brings itself there, and row 5 leaves the position alone.
    if (index >= 0)
        scroll_->setRow(std::min(std::max(getDataIndex(), row - rowsInSight() + 1), row));
    // The cells are painted before the row is read out, since the text comes from the focused
    // cell.
    paintData();
    provideAccessibility();
}

void VSSelectionListObj::provideAccessibility()
{
    if (!isAccessibilityEnabled())
        return;
    if (toolbarFocus_) {
        const auto details = titleCell().getAccessibilityDetails();
        screenRead(details.name, details.description);
    } else if (const SelectionListCell* cell = focusedCell()) {
        // The value can be used without a check here, since `focusedCell` gives only cells within
        // the model.
        screenRead(cell->getText(), describeRow(*cell->getSelectionValue()));
    } else {
        announceList();
    }
}

Text VSSelectionListObj::describeRow(const SelectionValue& value) const
{
    const auto text = [](const Text& key) { return ContextManager::getString(key); };
    return value.isSelected() ? text(u"Selected") + u". " + text(u"Space to Deselect")
                              : text(u"Not Selected") + u". " + text(u"Space to Select");
}

// Read out when neither the toolbar nor a visible row has the focus, so it names the whole list
// and explains the arrow keys.
void VSSelectionListObj::announceList() const
{
    screenRead(getTitleText() + u" " + ContextManager::getString(u"Selection List") + u".",
               ContextManager::getString(u"viewer.viewsheet.acc.arrowKeyNavigate") + u". ");
}

}  // namespace fl
