#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/list/ListBox.h"

#include <optional>

namespace fl {

// A tap on a row, sent by its list.
class ItemClickEvent : public Event
{
    CLASS_NAME(ItemClickEvent, Event, "quorvane.fl.widget.ItemClickEvent")
public:
    inline static const Name ITEM_CLICK = u"itemClick";

    ItemClickEvent() : Event(ITEM_CLICK, true) {}

    Value item;
    int index = -1;
    Ref<platform::ListRow> itemRenderer;
};

// The system's own list. Its rows may have an icon and a tip, and their labels can be edited in place.
//
// What the platform's list offers is used directly: its items, the selected indices, the rows, and the
// factory that makes them.
//
// The scroll settings can be set before the list is shown, and take effect then.
class List2 : public OwnControl<platform::ListBox>
{
    CLASS_NAME(List2, platform::ListBox, "quorvane.fl.widget.List2")
public:
    explicit List2(bool mouseConsumed = false, bool keysConsumed = false);

    // The control that this list drops down from.
    void setDowner(platform::DisplayObject* owner) { downer_ = owner; }
    platform::DisplayObject* opener() const override { return downer_.get(); }

    // These work on single items, and selected items stay selected. While there is no list of items, they do
    // nothing and give none.
    int length() const { return itemCount(); }
    Value getItemAt(int index) const;
    void addItem(const Value& item) { addItemAt(item, length()); }
    void addItemAt(const Value& item, int index);
    void setItemAt(const Value& item, int index);
    Value removeItemAt(int index);
    void removeAll();

    std::vector<Value> selectedItems() const;
    void setSelectedItems(const std::vector<Value>& items);
    bool isItemSelected(const Value& item) const;

    // How many rows are in sight. Setting it changes the height that the list wants.
    int rowCount() const;
    void setRowCount(int count) { setRequestedRowCount(count); }

    // "off", "auto" or "on"; "" before there is anything to scroll with.
    Text verticalScrollPolicy() const { return isCreated() ? verticalPolicy_ : Text(u""); }
    Text horizontalScrollPolicy() const { return isCreated() ? horizontalPolicy_ : Text(u""); }
    void setVerticalScrollPolicy(const Text& policy);
    void setHorizontalScrollPolicy(const Text& policy);
    // In pixels; -1 before the list is shown.
    double verticalScrollPosition() const;
    void setVerticalScrollPosition(double position);
    double maxVerticalScrollPosition() const;
    double maxHorizontalScrollPosition() const;
    void showVScrollBar() { setShowsBar(true); }
    void hideVScrollBar() { setShowsBar(false); }
    bool scrollToIndex(int index);

    // The index of the row that was hit, either itself or one of its direct children; -1 for none.
    int mouseEventToIndex(const Event& event) const;

    // The index at which a dropped item would be inserted. Without an event, it is that for the current place
    // of the pointer.
    int calculateDropIndex(const platform::DragEvent* event = nullptr) const;
    void showDropFeedback(const platform::DragEvent& event) { showDropMark(calculateDropIndex(&event)); }
    void hideDropFeedback() { showDropMark(-1); }

    // The rows read these. Where the function gives no tip, the label is the tip.
    using ItemFunction = std::function<Value(const Value& item)>;
    bool showDataTips() const { return showDataTips_; }
    void setShowDataTips(bool shows);
    const ItemFunction& dataTipFunction() const { return dataTipFunction_; }
    void setDataTipFunction(ItemFunction function);
    // Gives the source of an item's picture.
    const ItemFunction& iconFunction() const { return iconFunction_; }
    void setIconFunction(ItemFunction function);
    bool isEditable() const { return editable_; }
    void setEditable(bool editable) { editable_ = editable; }

protected:
    void createChildren() override;
    void updateDisplayList(double width, double height) override;

private:
    void replaceRows(int index, int removed, const std::vector<Value>& added);
    void setShowsBar(bool shows);

    Weak<platform::DisplayObject> downer_;
    Text verticalPolicy_ = u"auto";
    Text horizontalPolicy_ = u"off";
    std::optional<double> waitingPosition_;
    bool showsBar_ = true;
    bool showDataTips_ = false;
    bool editable_ = false;
    ItemFunction dataTipFunction_;
    ItemFunction iconFunction_;
};

}  // namespace fl
