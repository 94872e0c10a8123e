#include "fl/widget/text/HistoryPopupList.h"

#include "platform/control/button/Button.h"
#include "platform/control/pane/Scroller.h"
#include "platform/control/window/TitleWindow.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

bool liesOnButton(const platform::Rect& place, const platform::DisplayObject& part)
{
    const auto* component = dynamic_cast<const platform::Component*>(&part);
    if (!component || !part.isVisible())
        return false;
    if (dynamic_cast<const platform::Button*>(component))
        return platform::mapped(part.toStage(), {0, 0, part.width(), part.height()}).intersects(place);
    return std::ranges::any_of(component->children(), [&](const Ref<platform::DisplayObject>& child) {
        return liesOnButton(place, *child);
    });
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

// A finger that goes on to the next field, which lies below, must not hit an entry. So the list makes do with
// the room above the input, if only for one row, and is scrolled there.
void HistoryPopupList::open(platform::DisplayObject* owner, platform::PopUps::Mode mode)
{
    const auto* pane = findAncestor<platform::Scroller>(owner);
    const double top = owner->localToStage({}).y;
    const double row = list()->rowHeight();
    const bool isAbove = platform::Stage::current()->pointer().isFinger() && top >= row;
    setMaxHeight(isAbove ? std::max(top - (pane ? pane->localToStage({}).y : 0), row) : kNaN);
    list()->setPercentHeight(100);
    DropDownList::open(owner, mode);
}

// A click on a button of the dialog, such as OK, must not hit an entry either.
platform::Point HistoryPopupList::placeFor(const platform::Rect& owner, platform::Size size) const
{
    const platform::Point below = DropDownList::placeFor(owner, size);
    const auto* dialog = findAncestor<platform::TitleWindow>(opener());
    const double above = owner.y - size.height;
    const bool isInTheWay = platform::Stage::current()->pointer().isFinger() ||
                            (dialog && liesOnButton({below.x, below.y, size.width, size.height}, *dialog));
    return above >= 0 && isInTheWay ? platform::Point{below.x, above} : below;
}

}  // namespace fl
