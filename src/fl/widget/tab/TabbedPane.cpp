#include "fl/widget/tab/TabbedPane.h"

#include "fl/widget/tab/TabBar2.h"
#include "platform/control/Look.h"
#include "platform/display/Frames.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Component;
using platform::Edges;

namespace {

// In a narrower tab the close button would lie under a click on its middle.
constexpr double kLeastWidthToClose = 64;

}  // namespace

TabbedPane::TabbedPane()
{
    setTabStop(false);
    listen(on::keyDown, Handler(this, &TabbedPane::keyHeard));
    listen(on::change, Handler(this, u"bar", [this] {
               if (bar_)
                   bar_->setSelectedIndex(selectedIndex());
           }));
}

// ---- Tabs.

void TabbedPane::addTab(const Ref<Component>& content, const Tab& tab)
{
    const Ref<TabInfo> info = make<TabInfo>();
    info->page = content;
    info->title = tab.title;
    info->id = tab.id;
    info->mnemonic = tab.mnemonic;
    info->icon = tab.icon;
    for (const IRef<ITabAction>& action : tab.actions.value_or(defaultActions_))
        info->actions.emplace_back(action->clone());
    tabs_->add(info);
    addElement(content);
    if (tab.title && tab.icon)
        setSelectedIndex(elementCount() - 1);
}

void TabbedPane::setContentAt(int index, const Ref<Component>& content)
{
    if (TabInfo* tab = tabAt(index); tab && tab->page != content.get()) {
        tab->page = content;
        replacePage(index, content);
    }
}

bool TabbedPane::removeTabAt(int index)
{
    if (index < 0 || index >= elementCount())
        return false;
    removeElement(elementAt(index));
    return true;
}

void TabbedPane::removeAll()
{
    removeAllElements();
    if (bar_)
        makeBar();
}

// Pages may also be added, removed and moved without using this class's own functions.
void TabbedPane::pagesChanged()
{
    const auto tabs = make<ListObject<Ref<TabInfo>>>();
    for (int i = 0; i < elementCount(); ++i) {
        auto* page = dynamic_cast<Component*>(elementAt(i));
        const auto known = std::find_if(tabs_->begin(), tabs_->end(),
                                        [&](const Ref<TabInfo>& tab) { return tab->page == page; });
        const Ref<TabInfo> tab = known == tabs_->end() ? make<TabInfo>() : *known;
        tab->page = page;
        tab->pageLabel = pageLabel(i);
        tabs->add(tab);
    }
    tabs_ = tabs;
    if (bar_)
        bar_->setItems(tabs_);
    requestMeasure();
    requestLayout();
}

TabInfo* TabbedPane::tabAt(int index) const
{
    return index >= 0 && index < tabs_->size() ? tabs_->at(index).get() : nullptr;
}

void TabbedPane::showTab(int index)
{
    if (TabButton* button = getTabAt(index))
        button->setItem(tabs_->valueAt(index));
}

TabBar2* TabbedPane::getTabBar() const
{
    return bar_.get();
}

TabButton* TabbedPane::getTabAt(int index) const
{
    return bar_ ? bar_->getElementAt(index) : nullptr;
}

Text TabbedPane::getID(int index) const
{
    // The buttons are only updated in the next frame.
    const TabInfo* tab = bar_ ? tabAt(index) : nullptr;
    if (tab && tab->id)
        return tab->id;
    const TabButton* button = getTabAt(index);
    return button ? button->getID() : Text();
}

void TabbedPane::setID(int index, const Text& id)
{
    if (TabInfo* tab = tabAt(index)) {
        tab->id = id;
        showTab(index);
    }
}

int TabbedPane::indexOfTab(const Text& id) const
{
    for (int i = 0; i < elementCount(); ++i) {
        if (id && getID(i) == id)
            return i;
    }
    return -1;
}

void TabbedPane::setSelectedID(const Text& id)
{
    setSelectedIndex(indexOfTab(id));
}

Text TabbedPane::getTitle(int index) const
{
    const TabInfo* tab = tabAt(index);
    return tab ? tab->title : Text();
}

void TabbedPane::setTitle(int index, const Text& title)
{
    if (TabInfo* tab = tabAt(index)) {
        tab->title = title;
        showTab(index);
    }
}

Text TabbedPane::mnemonics() const
{
    QString letters;
    for (const Ref<TabInfo>& tab : *tabs_)
        letters += tab->mnemonic.isFilled() ? tab->mnemonic.string().front() : u' ';
    return Text(letters);
}

void TabbedPane::setMnemonics(const Text& mnemonics)
{
    for (int i = 0; i < std::min(tabs_->size(), int(mnemonics.length())); ++i) {
        tabs_->at(i)->mnemonic = Text(mnemonics.view().sliced(i, 1));
        showTab(i);
    }
}

// ---- The bar.

void TabbedPane::createChildren()
{
    PageStack::createChildren();
    border_ = make<Component>();
    border_->setTakesRoom(false);
    addChild(border_, 0);
    makeBar();
}

void TabbedPane::makeBar()
{
    if (bar_)
        removeChild(bar_.get());
    bar_ = make<TabBar2>();
    bar_->setName(u"tabBar");
    bar_->borrowStyles(*this, TabBar2::styleFilters());
    bar_->setStyle(u"tabStyleName", styleText(u"tabPlacement") + u"Tab");
    bar_->setVisible(showsBar_);
    bar_->setItems(tabs_);
    bar_->setSelectedIndex(selectedIndex());
    bar_->listen(on::change, Handler(this, u"tab", [this] { setSelectedIndex(bar_->selectedIndex()); }));
    addChild(bar_);
}

bool TabbedPane::layoutDependsOn(const platform::DisplayObject& child) const
{
    return &child == bar_.get() || PageStack::layoutDependsOn(child);
}

void TabbedPane::setTabBarVisible(bool visible)
{
    if (showsBar_ == visible)
        return;
    showsBar_ = visible;
    if (!bar_)
        return;
    bar_->setVisible(visible);
    requestLayout();
    send(TABBAR_VISIBLE_CHANGED);
}

double TabbedPane::getTabHeight() const
{
    return tabBarVisible() ? styleNumber(u"tabHeight", bar_->preferredHeight()) : 0;
}

platform::Size TabbedPane::pageSize(bool withBar) const
{
    if (!withBar)
        return {width(), height()};
    const Edges margin = platform::paddingOf(*this);
    const double bar = styleNumber(u"tabHeight", bar_ ? bar_->preferredHeight() : 0);
    return {std::max(0.0, width() - margin.left - margin.right),
            std::max(0.0, height() - margin.top - margin.bottom - bar)};
}

bool TabbedPane::isOnTop() const
{
    return !(styleText(u"tabPlacement") == u"bottom");
}

void TabbedPane::keyHeard(platform::KeyEvent& event)
{
    if (event.target == this && bar_)
        bar_->send(event.copy());
}

// ---- Sizes.

Edges TabbedPane::margins() const
{
    return tabBarVisible() ? platform::paddingOf(*this) : Edges();
}

void TabbedPane::measure()
{
    if (measured_)
        return setMeasured(measured_->width, measured_->height);
    PageStack::measure();
    const Edges margin = margins();
    const int count = getTabCount();
    const double tabs = count * std::max(styleNumber(u"tabWidth", 0), MIN_TAB_WIDTH) +
                        std::max(0, count - 1) * styleNumber(u"horizontalGap", 0);
    const double width = std::max(margin.left + measuredWidth() + margin.right, tabs);
    const double height = margin.top + measuredHeight() + margin.bottom + getTabHeight();
    if (count > 0)
        measured_ = {width, height};
    setMeasured(width, height);
}

void TabbedPane::updateDisplayList(double width, double height)
{
    PageStack::updateDisplayList(width, height);
    const Edges margin = margins();
    const double bar = getTabHeight();
    if (selectedIndex() >= 0) {
        platform::DisplayObject* page = elementAt(selectedIndex());
        page->move(margin.left, margin.top + (isOnTop() ? bar : 0));
        page->setActualSize(std::max(0.0, width - margin.left - margin.right),
                            std::max(0.0, height - bar - margin.top - margin.bottom));
    }
    drawBorder(width, height - bar);
    if (tabBarVisible())
        placeBar(width, height);
}

void TabbedPane::placeBar(double width, double height)
{
    const std::vector<TabButton*> buttons = bar_->getElements();
    const double most = width > 0 ? width / double(buttons.size()) : kNaN;
    for (TabButton* button : buttons) {
        button->setMaxWidth(most);
        button->setCloseButtonVisible(!(most < kLeastWidthToClose));
    }
    platform::validateNow(*bar_);
    bar_->setActualSize(std::min(width, bar_->preferredWidth()), getTabHeight());

    const double overlap = styleNumber(u"selectedLineHeight", 0);
    const double spare = width - bar_->width();
    const Text align = styleText(u"horizontalAlign");
    const double x = align == u"right" ? spare : align == u"center" ? spare / 2 : 0;
    bar_->move(platform::nearest(x + styleNumber(u"tabOffset", 0)),
               isOnTop() ? overlap : height - bar_->height() - overlap);
}

void TabbedPane::drawBorder(double width, double height)
{
    border_->setVisible(tabBarVisible());
    border_->move(0, isOnTop() ? getTabHeight() : 0);
    border_->setActualSize(width, height);

    const bool hasShadow = styleText(u"shadowBorderPolicy") == u"on";
    border_->setStyleName(
        Name(styleText(u"tabPlacement") + (hasShadow ? Text(u"") : Text(u"No")) + u"ShadowBorderSkin"));
    border_->setFilters(hasShadow ? std::vector{platform::paperShadow()} : std::vector<platform::Filter>());
    platform::Surface& surface = border_->surface();
    surface.clear();
    surface.lineStyle({.colour = platform::rgb24(border_->styleNumber(u"borderColor", 0)), .snapped = true});
    surface.fill(platform::rgb24(border_->styleNumber(u"backgroundColor", 0xFFFFFF)));
    surface.rect(0, 0, width - 1, height - 1);
    surface.endFill();
}

}  // namespace fl
