#include "fl/widget/text/HistoryPopupList.h"

namespace fl {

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
}

Text HistoryPopupList::highlighted() const
{
    return list()->selectedItem().text();
}

}  // namespace fl
