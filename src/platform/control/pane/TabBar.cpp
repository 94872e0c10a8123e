/*
 * Keeps one button per item of a list and turns clicks and arrow keys into a selection. Setters
 * only record the new state and ask for a properties pass; in that pass the buttons are added or
 * removed, then given their items and selected mark. User input ends in `userSelects`, which sends
 * `change`, so selecting from code stays silent.
 */
#include "platform/control/pane/TabBar.h"

#include "platform/control/list/Items.h"
#include "platform/control/pane/TabBarSkin.h"

namespace platform {

void TabBarButton::setItem(const Value& item)
{
    item_ = item;
    setLabel(labelOf(item).orElse(u""));
}

Ref<Skin> TabBarButton::makeSkin() const
{
    return make<TabButtonSkin>();
}

TabBar::TabBar()
{
    setLayout(make<TabBarLayout>());
    listen(on::click, Handler(this, &TabBar::clicked));
    listen(on::keyDown, Handler(this, &TabBar::keyHeard));
}

void TabBar::setItems(const Ref<AnyList>& items)
{
    if (items_ == items)
        return;
    items_ = items;
    itemsChanged();
}

void TabBar::itemsChanged()
{
    const int count = items_ ? items_->size() : 0;
    // A bar without a selection takes the first item. Otherwise the index is cut to the last one:
    // 4 becomes 2 with three items, and -1 with none.
    selected_ = selected_ < 0 && count > 0 ? 0 : std::min(selected_, count - 1);
    isStale_ = true;
    requestProperties();
}

void TabBar::setSelectedIndex(int index)
{
    // -1 clears the selection. The range comes from the items, since their buttons may not exist
    // yet.
    if (selected_ == index || index < -1 || index >= (items_ ? items_->size() : 0))
        return;
    selected_ = index;
    requestProperties();
}

TabBarButton* TabBar::buttonAt(int index) const
{
    return index >= 0 && index < elementCount() ? dynamic_cast<TabBarButton*>(elementAt(index)) : nullptr;
}

Ref<TabBarButton> TabBar::makeButton()
{
    return make<TabBarButton>();
}

void TabBar::commitProperties()
{
    SkinnedComponent::commitProperties();
    const int count = items_ ? items_->size() : 0;
    // Buttons leave from the end, so the others keep their indices.
    while (elementCount() > count)
        removeElement(elementAt(elementCount() - 1));
    while (elementCount() < count) {
        const Ref<TabBarButton> button = makeButton();
        // The layout skips invisible buttons, so the row must be arranged again when one is shown
        // or hidden.
        button->listen(on::visibleChange, Handler(this, u"layout", [this] { layoutChanged(); }));
        addElement(button);
    }
    for (int i = 0; i < count; ++i) {
        // A mere change of selection leaves the items of the buttons alone.
        if (isStale_)
            buttonAt(i)->setItem(items_->valueAt(i));
        buttonAt(i)->setSelected(i == selected_);
    }
    isStale_ = false;
}

void TabBar::clicked(Event& event)
{
    const auto* button = findAncestor<TabBarButton>(dynamic_cast<DisplayObject*>(event.target.get()));
    if (button && event.target == button)
        userSelects(elementIndex(button));
}

void TabBar::keyHeard(KeyEvent& event)
{
    if (event.code != key::left && event.code != key::right)
        return;
    event.take(*this);
    const int way = event.code == key::left ? -1 : 1;
    int index = selected_ + way;
    // Hidden and disabled buttons are stepped over: from 1, with 2 hidden, the right key reaches
    // 3. Past either end `buttonAt` gives null, which ends the loop and leaves the selection as it
    // was.
    while (buttonAt(index) && !(buttonAt(index)->isVisible() && buttonAt(index)->isEnabled()))
        index += way;
    if (!buttonAt(index))
        return;
    userSelects(index);
    buttonAt(index)->setFocus();
}

void TabBar::userSelects(int index)
{
    if (!isEnabled() || selected_ == index)
        return;
    setSelectedIndex(index);
    send(on::change);
}

namespace {

template <class Use>
void eachShown(const Container& container, Use use)
{
    for (int i = 0; i < container.elementCount(); ++i) {
        Component* element = componentOf(container.elementAt(i));
        if (element && element->takesRoom())
            use(*element);
    }
}

}  // namespace

Size TabBarLayout::measure(Container& container)
{
    Size size;
    eachShown(container, [&](Component& button) {
        if (!button.isVisible())
            return;
        // The gap lies only between buttons: widths of 40 and 60 with a gap of 5 make 105.
        size.width += button.preferredWidth() + (size.width > 0 ? gap : 0);
        size.height = std::max(size.height, button.preferredHeight());
    });
    return size;
}

void TabBarLayout::arrange(Container& container, double width, double height)
{
    double x = 0;
    eachShown(container, [&](Component& button) {
        button.setActualSize(button.preferredWidth(), height);
        button.move(x, 0);
        if (button.isVisible())
            x += button.width() + gap;
    });
}

}  // namespace platform
