#pragma once

#include "fl/widget/button/LabelledControl.h"
#include "fl/widget/tab/TabActions.h"
#include "platform/control/pane/TabBar.h"

namespace fl {

// The button of one tab. It may hold one more, such as the one that closes the tab.
class TabButton : public MarkupControl<platform::TabBarButton>
{
    CLASS_NAME(TabButton, platform::TabBarButton, "quorvane.fl.widget.TabButton")
public:
    TabButton();

    void setItem(const Value& item) override;
    const TabActions& getActions() const { return actions_; }
    void setActions(const TabActions& actions);
    // Without one it is the label as it shows.
    Text getID() const { return id_.orElse(label()); }
    void setID(const Text& id) { id_ = id; }
    void setForeground(double colour);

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

// From left to right, as wide as they wish, with the style `horizontalGap` between them; hidden ones take no
// room.
class ButtonBarHorizontalLayout2 : public platform::TabBarLayout
{
    CLASS_NAME(ButtonBarHorizontalLayout2, platform::TabBarLayout,
               "quorvane.fl.widget.ButtonBarHorizontalLayout2")
public:
    platform::Size measure(platform::Container& bar) override;
};

// A row of `TabButton`s. Each takes the style name that the bar's `tabStyleName` says when it is made.
class TabBar2 : public platform::TabBar
{
    CLASS_NAME(TabBar2, platform::TabBar, "quorvane.fl.widget.TabBar2")
public:
    TabBar2();

    // The styles that a bar takes from what it stands in.
    static const std::vector<Name>& styleFilters();

    std::vector<TabButton*> getElements() const;
    // None before the bar is laid out.
    TabButton* getElementAt(int index) const { return dynamic_cast<TabButton*>(buttonAt(index)); }

protected:
    Ref<platform::TabBarButton> makeButton() override;
};

}  // namespace fl
