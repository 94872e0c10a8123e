#include "fl/widget/tab/TabBar2.h"

#include "fl/skins/TabButtonSkin.h"
#include "fl/widget/tip/FieldTip.h"

namespace fl {

namespace {

const Name kButtonHolder = u"buttonHolder";
const Name kLabelDisplay = u"labelDisplay";
const Name kColour = u"color";

}  // namespace

TabButton::TabButton()
{
    setCanFocus(false);
    // Needed for the button inside it.
    setChildrenTakePointer(true);
}

void TabButton::setItem(const Value& item)
{
    MarkupControl::setItem(item);
    const auto tab = item.object<TabInfo>();
    if (!tab)
        return;
    setID(tab->id);
    setActions(tab->actions);
    setMnemonic(tab->mnemonic);
    setStyle(u"icon", tab->icon);
}

void TabButton::setActions(const TabActions& actions)
{
    if (actions_ == actions)
        return;
    actions_ = actions;
    showCloseButton();
}

void TabButton::showCloseButton()
{
    auto* holder = part<platform::Container>(kButtonHolder);
    if (!holder)
        return;
    holder->removeAllElements();
    if (!actions_.empty() && !actions_.front()->components().empty())
        holder->addElement(actions_.front()->components().front());
}

void TabButton::setCloseButtonVisible(bool visible)
{
    if (auto* holder = part<platform::Container>(kButtonHolder))
        holder->setVisible(visible);
}

void TabButton::setForeground(double colour)
{
    foreground_ = colour;
    if (auto* display = part<platform::TextField>(kLabelDisplay))
        display->setStyle(kColour, colour);
}

void TabButton::actionPerformed(Event*)
{
    activate();
    setFocus();
}

Ref<platform::Skin> TabButton::makeSkin() const
{
    return make<TabButtonSkin>();
}

std::vector<Name> TabButton::requiredParts() const
{
    return {kButtonHolder};
}

void TabButton::partAdded(Name name, platform::DisplayObject& part)
{
    MarkupControl::partAdded(name, part);
    if (name == kButtonHolder)
        showCloseButton();
    auto* display = name == kLabelDisplay ? as<platform::TextField>(&part) : nullptr;
    if (!display)
        return;
    if (!std::isnan(foreground_))
        setForeground(foreground_);
    display->listen(platform::on::updateComplete,
                    Handler(this, u"tip", [this, display] { setToolTip(tipOf(*display, {})); }));
}

platform::Size ButtonBarHorizontalLayout2::measure(platform::Container& bar)
{
    gap = bar.styleNumber(u"horizontalGap", 0);
    return TabBarLayout::measure(bar);
}

TabBar2::TabBar2()
{
    setLayout(make<ButtonBarHorizontalLayout2>());
}

const std::vector<Name>& TabBar2::styleFilters()
{
    static const auto& names =
        *new std::vector<Name>{u"firstTabStyleName", u"horizontalAlign",   u"tabPlacement",
                               u"horizontalGap",     u"lastTabStyleName",  u"selectedTabTextStyleName",
                               u"tabStyleName",      u"tabWidth",          u"verticalAlign",
                               u"verticalGap",       u"shadowBorderPolicy"};
    return names;
}

std::vector<TabButton*> TabBar2::getElements() const
{
    std::vector<TabButton*> buttons;
    for (int i = 0; i < elementCount(); ++i)
        buttons.push_back(getElementAt(i));
    return buttons;
}

Ref<platform::TabBarButton> TabBar2::makeButton()
{
    const Ref<TabButton> button = make<TabButton>();
    if (const Text name = styleText(u"tabStyleName"))
        button->setStyleName(Name(name));
    return button;
}

}  // namespace fl
