#include "fl/widget/text/HistoryPopupList.h"

namespace fl {

namespace {

// Where the pane begins that cuts off the sheet around the input; above it lies a toolbar or the app's bar. A
// dialog that shows in full has no such pane.
double topOfPane(const platform::DisplayObject* input)
{
    double top = 0;
    for (const platform::DisplayObject* part = input->parent(); part; part = part->parent()) {
        if (part->clips())
            top = part->localToStage({}).y;
    }
    return top;
}

}  // namespace

void HistoryPopupList::setEntries(const std::vector<Text>& entries)
{
    const Ref<ValueList> items = make<ValueList>();
    for (const Text& entry : entries)
        items->add(entry);
    list()->setItems(items);
    list()->setRequestedRowCount(items->size());
}

void HistoryPopupList::moveHighlight(int rows)
{
    // Between the last entry and the first there is one step at which none is highlighted.
    const int places = list()->items()->size() + 1;
    list()->setSelectedIndex((list()->selectedIndex() + 1 + rows + places) % places - 1);
    list()->scrollToRow(list()->selectedIndex());
}

Text HistoryPopupList::highlighted() const
{
    return list()->selectedItem().text();
}

// Whoever goes on to the next field or cell, which mostly lies below, must not hit an entry, nor whoever
// presses a button above the sheet. So the list makes do with the room between, and is scrolled there. Where
// that hardly holds a row, it doesn't open.
void HistoryPopupList::open(platform::DisplayObject* owner, platform::PopUps::Mode mode)
{
    const double room = owner->localToStage({}).y - topOfPane(owner);
    const double row = list()->rowHeight();
    if (room < 0.75 * row)
        return;
    setMaxHeight(std::max(room, row));
    list()->setPercentHeight(100);
    DropDownList::open(owner, mode);
}

platform::Point HistoryPopupList::placeFor(const platform::Rect& owner, platform::Size size) const
{
    return {DropDownList::placeFor(owner, size).x, owner.y - size.height};
}

}  // namespace fl
