#pragma once

#include "platform/control/Scroller.h"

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

    const Ref<ValueList>& items() const { return items_; }
    // Clears the selection, silently.
    void setItems(const Ref<ValueList>& items);
    // The list has other members, or one of them says something else.
    void itemsChanged();
    void itemChanged(int index);

    // What makes a row, its own properties set.
    void setRowFactory(RowFactory factory);
    // Runs when a row is made, and whenever it has an item anew.
    void setRowHook(std::function<void(ListRow&)> hook) { rowHook_ = std::move(hook); }
    double rowHeight() const;
    void setRowHeight(double height);
    // How many rows the list would like to show; 0 leaves it to its size.
    void setRequestedRowCount(int count);

    bool isMultiple() const { return multiple_; }
    void setMultiple(bool multiple) { multiple_ = multiple; }
    // -1 for none; an index past the end selects nothing.
    int selectedIndex() const { return selection_.empty() ? -1 : selection_.front(); }
    void setSelectedIndex(int index) { setSelectedIndices({index}); }
    Value selectedItem() const;
    void setSelectedItem(const Value& item);
    // In the order of the taps.
    const std::vector<int>& selectedIndices() const { return selection_; }
    void setSelectedIndices(const std::vector<int>& indices);

    Scroller& scroller() { return *scroller_; }
    void showIndex(int index);
    // The row that shows the item now, or none.
    ListRow* rowAt(int index) const;
    // Rows that exist, shown or waiting.
    int rowCount() const { return int(rows_.size()); }

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    int itemCount() const { return items_ ? items_->size() : 0; }

private:
    void fillRows();
    void fill(ListRow& row, int index);
    void showSelection();
    bool select(const std::vector<int>& indices);

    void pressHeard(PointerEvent& event);
    void releaseHeard(PointerEvent& event);
    void keyHeard(KeyEvent& event);
    ListRow* rowOf(const Ref<Object>& target) const;
    void userSelects(int index);

    Ref<Scroller> scroller_;
    Ref<Component> sheet_;
    Ref<ValueList> items_;
    RowFactory factory_;
    std::function<void(ListRow&)> rowHook_;
    std::vector<Ref<ListRow>> rows_;
    std::vector<int> selection_;
    double rowHeight_ = kNaN;
    int requestedRows_ = 0;
    bool multiple_ = false;
    bool itemsStale_ = false;
};

}  // namespace platform
