#pragma once

#include "fl/widget/base/OwnControl.h"
#include "platform/control/list/ListBox.h"

#include <optional>

namespace platform {
class DragEvent;
}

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

// The list of the system. Its rows may have an icon and a tip, and their labels may be changed in place.
//
// What the platform's list has already is used directly: `items` is `dataProvider2`, `selectedIndices` is
// `selectedIndices2`, `rowAt` is `indexToItemRenderer`, `setRowFactory` sets the item renderer.
//
// Scroll settings may be made before the list is shown, and count from then on.
class List2 : public OwnControl<platform::ListBox>
{
    CLASS_NAME(List2, platform::ListBox, "quorvane.fl.widget.List2")
public:
    explicit List2(bool mouseConsumed = false, bool keysConsumed = false);

    // The control that this is the drop-down list of.
    void setDowner(platform::DisplayObject* owner) { downer_ = owner; }
    platform::DisplayObject* opener() const override { return downer_.get(); }

    // The items one by one. The selection stays with its items. Without items nothing happens, and there is
    // nothing to get.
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

    // Rows in sight. Setting it sizes the list.
    int rowCount() const;
    void setRowCount(int count) { setRequestedRowCount(count); }

    // "off", "auto" or "on"; "" before there is anything to scroll with.
    Text verticalScrollPolicy() const { return isCreated() ? verticalPolicy_ : Text(u""); }
    Text horizontalScrollPolicy() const { return isCreated() ? horizontalPolicy_ : Text(u""); }
    void setVerticalScrollPolicy(const Text& policy);
    void setHorizontalScrollPolicy(const Text& policy);
    // Pixels; -1 before.
    double verticalScrollPosition() const;
    void setVerticalScrollPosition(double position);
    double maxVerticalScrollPosition() const;
    double maxHorizontalScrollPosition() const;
    void showVScrollBar() { setShowsBar(true); }
    void hideVScrollBar() { setShowsBar(false); }
    bool scrollToIndex(int index);

    // The row that was hit, or that the part of a row that was hit stands in directly; -1 for none.
    int mouseEventToIndex(const Event& event) const;

    // Where a drop would go; without an event, where the pointer is.
    int calculateDropIndex(const platform::DragEvent* event = nullptr) const;
    void showDropFeedback(const platform::DragEvent& event) { showDropMark(calculateDropIndex(&event)); }
    void hideDropFeedback() { showDropMark(-1); }

    // Read by the rows. A tip is the label where the function gives none.
    using ItemFunction = std::function<Value(const Value& item)>;
    bool showDataTips() const { return showDataTips_; }
    void setShowDataTips(bool shows);
    const ItemFunction& dataTipFunction() const { return dataTipFunction_; }
    void setDataTipFunction(ItemFunction function);
    // Gives the source of a picture.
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
