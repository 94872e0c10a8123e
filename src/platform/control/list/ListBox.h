#pragma once

#include "platform/control/pane/Scroller.h"
#include "platform/display/Layout.h"

#include <functional>

namespace platform {

class ListBox;

// One row of a list. Rows are used again for other items, so a row shows only what it was given last.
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
    // The row has another item, or the same one anew.
    virtual void itemChanged() {}
    // Selected, pressed or under the mouse, or no longer.
    virtual void lookChanged() { requestLayout(); }
    bool isPressed() const { return pressed_; }
    // The ground of the row by its look.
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

// A list that holds as many rows as it shows, however long it is. What code selects is silent; `changing`
// (cancellable) and `change` tell of the user.
class ListBox : public Component
{
    CLASS_NAME(ListBox, Component, "quorvane.ListBox")
public:
    using RowFactory = std::function<Ref<ListRow>()>;

    ListBox();

    void setEnabled(bool enabled) override;

    const Ref<ValueList>& items() const { return items_; }
    // Clears the selection, silently.
    void setItems(const Ref<ValueList>& items);
    // The list has other members, or one of them says something else.
    void itemsChanged();
    void itemChanged(int index);

    // What makes a row, its own properties set.
    void setRowFactory(RowFactory factory);
    // Runs when a row is made, and whenever it has an item anew.
    virtual void setRowHook(std::function<void(ListRow&)> hook) { rowHook_ = std::move(hook); }
    // Off, each item that comes into sight gets a row of its own, which goes with it.
    void setRecyclesRows(bool recycles) { recycles_ = recycles; }
    // Makes or fills all rows anew, at once.
    void redraw();
    double rowHeight() const;
    void setRowHeight(double height);
    // How many rows the list would like to show; 0 leaves it to its size.
    void setRequestedRowCount(int count);
    // Where the rows stand that don't fill the list.
    Align verticalAlign() const { return verticalAlign_; }
    void setVerticalAlign(Align align);

    // Each tap adds a row to the selection, or takes it away.
    bool isMultiple() const { return multiple_; }
    void setMultiple(bool multiple) { multiple_ = multiple; }
    // For many choices with a keyboard at hand: a tap selects one row alone, with Ctrl it adds or takes away,
    // with Shift it selects all up to the row.
    void setUsesModifiers(bool uses) { usesModifiers_ = uses; }
    // For choices that open something at once: arrows only lead to a row, and Space and Enter do what a tap
    // on it does. It is always so where taps mark several rows.
    void setTapsByKeys(bool taps) { tapsByKeys_ = taps; }
    // -1 for none; an index past the end selects nothing.
    int selectedIndex() const { return selection_.empty() ? -1 : selection_.front(); }
    void setSelectedIndex(int index) { setSelectedIndices({index}); }
    Value selectedItem() const;
    void setSelectedItem(const Value& item);
    // In the order of the taps.
    const std::vector<int>& selectedIndices() const { return selection_; }
    void setSelectedIndices(const std::vector<int>& indices);

    Scroller& scroller() const { return *scroller_; }
    void showIndex(int index);
    // The row that shows the item now, or none.
    ListRow* rowAt(int index) const;
    // The row that an object stands in, or none.
    ListRow* rowOf(const Ref<Object>& object) const;
    // For handlers of a tap: its row was selected before it.
    bool wasTapOnSelection() const { return tapOnSelection_; }
    // Rows that exist, shown or waiting.
    int madeRows() const { return int(rows_.size()); }

    // The place between two items, counted as the index of the lower one, for what is dropped at a point of
    // the list. A line marks it; -1 takes it away.
    int dropIndexAt(Point point) const;
    void showDropMark(int index);

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    int itemCount() const { return items_ ? items_->size() : 0; }
    // Other items, of which these are selected; silent.
    void replaceItems(const Ref<ValueList>& items, const std::vector<int>& selection);
    // Rows are as wide as the list, but at least so wide. False when they were already.
    bool setLeastRowWidth(double width);
    // To ask for what all rows have in common; none before there is any.
    ListRow* anyRow() const { return rows_.empty() ? nullptr : rows_.front().get(); }

    // Whether a tap on this part of a row selects it.
    virtual bool isChoice(const PointerEvent& event) const { return true; }
    // For rows that are dragged: the press selects. One that is selected already waits for the tap, since
    // all that is selected may be about to be dragged.
    virtual bool selectsAtPress() const { return false; }
    // A letter was typed: selects the next item whose label begins with it. False when there is none.
    virtual bool findKey(char16_t letter);
    // What a tap on a row does to the selection, with all its events.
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
    // Where the arrows have led.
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
