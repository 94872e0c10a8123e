#pragma once

#include "fl/widget/button/LabelledControl.h"
#include "fl/widget/tab/TabActions.h"
#include "platform/control/pane/TabBar.h"

namespace fl {

// The button of one tab. It may contain another button, such as the one that closes the tab.
class TabButton : public MarkupControl<platform::TabBarButton>
{
    CLASS_NAME(TabButton, platform::TabBarButton, "quorvane.fl.widget.TabButton")
public:
    TabButton();

    void setItem(const Value& item) override;
    const TabActions& getActions() const { return actions_; }
    void setActions(const TabActions& actions);
    // Without an id of its own, it is the label as it shows.
    Text getID() const { return id_.orElse(label()); }
    void setID(const Text& id) { id_ = id; }
    void setForeground(double colour);
    void setCloseButtonVisible(bool visible);

    void actionPerformed(Event* event = nullptr) override;

protected:
    Ref<platform::Skin> makeSkin() const override;
    std::vector<Name> requiredParts() const override;
    void partAdded(Name name, platform::DisplayObject& part) override;

private:
    void showCloseButton();

    TabActions actions_;
    Text id_;
    double foreground_ = kNaN;
};

// Places the tabs from left to right, each as wide as it wants to be, with the style `horizontalGap` between
// them. Hidden ones take no room.
class ButtonBarHorizontalLayout2 : public platform::TabBarLayout
{
    CLASS_NAME(ButtonBarHorizontalLayout2, platform::TabBarLayout,
               "quorvane.fl.widget.ButtonBarHorizontalLayout2")
public:
    platform::Size measure(platform::Container& bar) override;
};

// A row of `TabButton`s. Each gets the style name that the bar's `tabStyleName` says when the button is made.
class TabBar2 : public platform::TabBar
{
    CLASS_NAME(TabBar2, platform::TabBar, "quorvane.fl.widget.TabBar2")
public:
    TabBar2();

    // The styles that a bar takes from what it lies in.
    static const std::vector<Name>& styleFilters();

    std::vector<TabButton*> getElements() const;
    // Null before the bar is laid out.
    TabButton* getElementAt(int index) const { return dynamic_cast<TabButton*>(buttonAt(index)); }

protected:
    Ref<platform::TabBarButton> makeButton() override;
};

}  // namespace fl
