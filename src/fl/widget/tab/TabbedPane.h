#pragma once

#include "fl/widget/tab/TabActions.h"
#include "platform/control/pane/PageStack.h"

#include <optional>

namespace fl {

class TabBar2;
class TabButton;

// Pages with a tab for each. `change` is sent whenever another page shows.
//
// Styles: `tabPlacement` ("top" or "bottom"), `tabHeight`, `tabWidth`, `horizontalGap`, `horizontalAlign`,
// `tabOffset`, `selectedLineHeight` (how far the bar reaches over the border), `shadowBorderPolicy`, and the
// paddings of the pages, which only count while the bar shows. The border has a style name of its own, such
// as "topNoShadowBorderSkin".
class TabbedPane : public platform::PageStack
{
    CLASS_NAME(TabbedPane, platform::PageStack, "quorvane.fl.widget.TabbedPane")
public:
    inline static const Name TABBAR_VISIBLE_CHANGED = u"tabbarVisibleChanged";
    static constexpr double MIN_TAB_WIDTH = 30;
    static constexpr double LINE_HEIGHT = 4;

    TabbedPane();

    struct Tab
    {
        Text title;
        Text mnemonic;
        Text id;
        // The tab gets copies of these actions. Without a list, it gets copies of those of `setActions`.
        std::optional<TabActions> actions;
        Value icon;
    };
    // Adds a tab, and selects it if it has both a title and an icon.
    void addTab(const Ref<platform::Component>& content, const Tab& tab);
    void addTab(const Ref<platform::Component>& content) { addTab(content, Tab()); }
    // Replaces the page, but not its tab.
    void setContentAt(int index, const Ref<platform::Component>& content);
    bool removeTabAt(int index);
    void removeTab(platform::Component* content) { removeTabAt(elementIndex(content)); }
    void removeAll();
    // The actions of tabs that are added from now on.
    void setActions(const TabActions& actions) { defaultActions_ = actions; }

    int getTabCount() const { return elementCount(); }
    // Without an id of its own, a tab has its label as id. These give none and -1 when there is no such tab,
    // or no bar yet.
    Text getID(int index) const;
    void setID(int index, const Text& id);
    int indexOfTab(const Text& id) const;
    Text selectedID() const { return getID(selectedIndex()); }
    void setSelectedID(const Text& id);
    // None when the tab was given no title.
    Text getTitle(int index) const;
    void setTitle(int index, const Text& title);
    // One letter for each tab; a blank means that the tab has none.
    Text mnemonics() const;
    void setMnemonics(const Text& mnemonics);

    TabBar2* getTabBar() const;
    TabButton* getTabAt(int index) const;
    bool tabBarVisible() const { return bar_ && showsBar_; }
    void setTabBarVisible(bool visible);
    // 0 while the bar is hidden.
    double getTabHeight() const;
    double getLineHeight() const { return LINE_HEIGHT; }
    // The size that a page has while the bar shows, or while it is hidden.
    platform::Size pageSize(bool withBar) const;

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    bool layoutDependsOn(const platform::DisplayObject& child) const override;
    void pagesChanged() override;

private:
    void makeBar();
    TabInfo* tabAt(int index) const;
    // Lets the button show what the pane knows about its tab.
    void showTab(int index);
    bool isOnTop() const;
    // The room around the pages.
    platform::Edges margins() const;
    void placeBar(double width, double height);
    void drawBorder(double width, double height);
    void keyHeard(platform::KeyEvent& event);

    // In the same order as the pages.
    List<Ref<TabInfo>> tabs_ = make<ListObject<Ref<TabInfo>>>();
    TabActions defaultActions_;
    Ref<TabBar2> bar_;
    Ref<platform::Component> border_;
    // The first size is kept, so that a dialog stays as large as it opened.
    std::optional<platform::Size> measured_;
    bool showsBar_ = true;
};

}  // namespace fl
