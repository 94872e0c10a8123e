#pragma once

#include "platform/control/pane/Scroller.h"
#include "platform/display/Layout.h"

#include <functional>

namespace platform {

class ListBox;

// One row of a list. Rows are reused for other items, so a row must show only what its current item says.
class ListRow : public Component
{
    CLASS_NAME(ListRow, Component, "quorvane.ListRow")
public:
    ListRow();

    ListBox* list() const { return list_.get(); }
    int index() const { return index_; }
    const Value& item() const { return item_; }
    bool isSelected() const { return selected_; }

protected:
    // The row has got another item, or the same one again after a change.
    virtual void itemChanged() {}
    // The row was or is no longer selected, pressed or under the mouse.
    virtual void lookChanged() { requestLayout(); }
    bool isPressed() const { return pressed_; }
    // Draws the background for how the row looks now.
    void updateDisplayList(double width, double height) override;

private:
    friend class ListBox;
    void setPressed(bool pressed);

    Weak<ListBox> list_;
    Value item_;
    int index_ = -1;
    bool selected_ = false;
    bool pressed_ = false;
};

// A list that has only as many rows as show, however long it is. `changing` (cancellable) and `change` are
// sent only when the user selects, not when code does.
class ListBox : public Component
{
    CLASS_NAME(ListBox, Component, "quorvane.ListBox")
public:
    using RowFactory = std::function<Ref<ListRow>()>;

    ListBox();

    void setEnabled(bool enabled) override;

    const Ref<ValueList>& items() const { return items_; }
    // Clears the selection without an event.
    void setItems(const Ref<ValueList>& items);
    // Called when the list has other members, or when one of them shows something else.
    void itemsChanged();
    void itemChanged(int index);

    // The function makes a row and sets its properties.
    void setRowFactory(RowFactory factory);
    // Called when a row is made, and each time it gets an item.
    virtual void setRowHook(std::function<void(ListRow&)> hook) { rowHook_ = std::move(hook); }
    // Without recycling, each item that comes into sight gets a row of its own, which is dropped when it goes
    // out of sight.
    void setRecyclesRows(bool recycles) { recycles_ = recycles; }
    // Fills all rows again, at once. Without recycling, they are made again.
    void redraw();
    double rowHeight() const;
    void setRowHeight(double height);
    // How many rows the list asks room for. With 0 it asks for as many as it has items, up to five.
    void setRequestedRowCount(int count);
    // Where the rows stand when they don't fill the list.
    Align verticalAlign() const { return verticalAlign_; }
    void setVerticalAlign(Align align);

    // Whether each tap adds a row to the selection or takes it away.
    bool isMultiple() const { return multiple_; }
    void setMultiple(bool multiple) { multiple_ = multiple; }
    // For choosing many rows with a keyboard at hand: a tap selects one row alone, with Ctrl it adds or
    // removes the row, with Shift it selects everything up to the row.
    void setUsesModifiers(bool uses) { usesModifiers_ = uses; }
    // For rows that do something at once when they are chosen: the arrow keys only move to a row, and Space
    // and Enter do what a tap on it does. Lists where taps select several rows always work that way.
    void setTapsByKeys(bool taps) { tapsByKeys_ = taps; }
    // -1 when nothing is selected. Setting an index past the end selects nothing.
    int selectedIndex() const { return selection_.empty() ? -1 : selection_.front(); }
    void setSelectedIndex(int index) { setSelectedIndices({index}); }
    Value selectedItem() const;
    void setSelectedItem(const Value& item);
    // In the order in which they were selected.
    const std::vector<int>& selectedIndices() const { return selection_; }
    void setSelectedIndices(const std::vector<int>& indices);

    Scroller& scroller() const { return *scroller_; }
    void scrollToRow(int index);
    // The row that shows the item now, or null.
    ListRow* rowAt(int index) const;
    // The row that the object lies in, or null.
    ListRow* rowOf(const Ref<Object>& object) const;
    // Runs the call at once, or when the press under way has ended. New items come that way while a finger
    // may be on a row.
    void whenLetGo(const Callback<>& call);
    // For handlers of a tap: whether its row had been selected before the tap.
    bool wasTapOnSelection() const { return tapOnSelection_; }
    // How many rows exist, in sight or spare.
    int createdRowCount() const { return int(rows_.size()); }

    // Where something dropped at a point of the list would go, as the index of the item below. `showDropMark`
    // marks that place with a line; -1 removes the line.
    int dropIndexAt(Point point) const;
    void showDropMark(int index);

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    int itemCount() const { return items_ ? items_->size() : 0; }
    // Replaces the items and the selection without an event.
    void replaceItems(const Ref<ValueList>& items, const std::vector<int>& selection);
    // Rows are as wide as the list, and never narrower than this. False when that was set already.
    bool setLeastRowWidth(double width);
    // Any row, for asking what all have in common; null while there is none.
    ListRow* anyRow() const { return rows_.empty() ? nullptr : rows_.front().get(); }

    // Whether a tap on this part of a row selects it.
    virtual bool selectsRow(const PointerEvent& event) const { return true; }
    // For rows that can be dragged: whether the press selects the row. A row that is selected already waits
    // for the tap, since the whole selection may be about to be dragged.
    virtual bool selectsAtPress() const { return false; }
    // Selects the next item whose label begins with a letter that was typed. False when there is none.
    virtual bool findKey(char16_t letter);
    // Changes the selection as a tap on the row does, with all events.
    void userSelects(int index, bool ctrl = false, bool shift = false);

private:
    void fillRows();
    Ref<ListRow> makeRow();
    void fill(ListRow& row, int index);
    void showSelection();
    bool select(const std::vector<int>& indices);
    bool hasSelected(int index) const;
    std::vector<int> selectionWith(int index, bool ctrl, bool shift);

    void pressHeard(PointerEvent& event);
    void releaseHeard(PointerEvent& event);
    bool leadsByKeys() const { return tapsByKeys_ || (multiple_ && !usesModifiers_); }
    void focusCame(FocusEvent& event);
    void keyHeard(KeyEvent& event);
    void leadTo(int index);

    Ref<Scroller> scroller_;
    Ref<Component> sheet_;
    Ref<Shape> dropMark_;
    Ref<Shape> cursorMark_;
    Ref<ValueList> items_;
    RowFactory factory_;
    std::function<void(ListRow&)> rowHook_;
    std::vector<Ref<ListRow>> rows_;
    std::vector<int> selection_;
    double rowHeight_ = kNaN;
    int requestedRows_ = 0;
    // Where a selection with Shift begins.
    int anchor_ = 0;
    // The row that the arrow keys have moved to.
    int cursor_ = -1;
    Align verticalAlign_ = Align::start;
    bool multiple_ = false;
    bool usesModifiers_ = false;
    bool tapsByKeys_ = false;
    bool recycles_ = true;
    bool itemsStale_ = false;
    bool tapOnSelection_ = false;
    bool hasPressSelected_ = false;
};

}  // namespace platform
