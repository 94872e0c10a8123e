#pragma once

#include "platform/control/button/ToggleButton.h"
#include "platform/display/Layout.h"

namespace platform {

// The button of one tab. It doesn't select itself: its bar does.
class TabBarButton : public ToggleButton
{
    CLASS_NAME(TabBarButton, ToggleButton, "quorvane.TabBarButton")
public:
    using ToggleButton::ToggleButton;

    const Value& item() const { return item_; }
    virtual void setItem(const Value& item);

protected:
    Ref<Skin> makeSkin() const override;
    void toggle() override {}

private:
    Value item_;
};

// One button for each item, of which one is selected. The buttons are the bar's elements, in the order of the
// items, and exist after the next properties pass. A hidden button keeps its index and takes no room. Another
// `Layout` may place the buttons otherwise. `change` is sent only when the user selects.
class TabBar : public SkinnedComponent
{
    CLASS_NAME(TabBar, SkinnedComponent, "quorvane.TabBar")
public:
    TabBar();

    const Ref<AnyList>& items() const { return items_; }
    void setItems(const Ref<AnyList>& items);
    // Called when the list has other members, or some of them other labels.
    void itemsChanged();

    int selectedIndex() const { return selected_; }
    virtual void setSelectedIndex(int index);

    TabBarButton* buttonAt(int index) const;

protected:
    virtual Ref<TabBarButton> makeButton();
    void commitProperties() override;

private:
    void clicked(Event& event);
    void keyHeard(KeyEvent& event);
    void userSelects(int index);

    Ref<AnyList> items_;
    bool isStale_ = false;
    int selected_ = -1;
};

// Places the buttons from left to right, each as wide as it wants to be; hidden ones take no room.
class TabBarLayout : public Layout
{
    CLASS_NAME(TabBarLayout, Layout, "quorvane.TabBarLayout")
public:
    Size measure(Container& container) override;
    void arrange(Container& container, double width, double height) override;

    double gap = 0;
};

}  // namespace platform
