#pragma once

#include "fl/gui/vs/ExploreViewContext.h"
#include "fl/widget/base/DisplayNames.h"

#include <array>

namespace fl {

class BindingEditPane;
class EVPane;
class ObjectButtons;
class TabbedPane;

// The context of a desktop viewer: each sheet has a tab, and the binding of an object is edited in a pane
// beside them. Its host hands it the tabs and the box around them.
class TabbedViewContext : public ExploreViewContext
{
    CLASS_NAME(TabbedViewContext, ExploreViewContext, "quorvane.fl.gui.vs.TabbedViewContext")
public:
    // What holds the edit panes for charts, for crosstabs and freehand tables, and for plain tables.
    using Loaders = std::array<Ref<platform::Container>, 3>;

    // ---- From the host.
    void setTabPane(const Ref<TabbedPane>& tabs);
    void setContainer(const Ref<platform::Container>& box) { container_ = box; }
    void setEAEnabled(bool enabled) { isEAEnabled_ = enabled; }
    bool isEAEnabled() const { return isEAEnabled_; }
    // Before the first sheet opens. All modules are built in, so no command has to wait for one. A viewer
    // makes its own loaders.
    void loadModules(const Loaders& loaders = {});
    Ref<platform::Component> getRoot() const override;

    // Tells the server the room for a viewsheet that is being opened, so that no caller has to.
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;

    // ---- Tabs.
    void openSheet(const Ref<AssetEntry>& entry);
    void editViewsheet(const SheetOpening& sheet) override;
    void setCurrentContext(const IRef<GridContext>& sheet) override;
    platform::DisplayObject* getSelectedPane() const;
    bool setCurrentSheet(const Ref<AssetEntry>& entry) override;
    void nextTab() override;
    void closeTab(bool closeWindow = false) override;
    // A viewer's window closes after its last tab.
    void closeEA() override;
    void closePane(const Text& id, const Ref<AssetEntry>& entry = {}, bool clearCache = false) override;
    // Goes on with the next tab, or the window, once this sheet has closed. Without a sheet, the others stay.
    void closeAllAfter(const Text& id) { closesAllAfter_ = id; }
    // False right after the last time, so that a double click, or a click together with a key, closes one
    // tab.
    bool beginClosing();
    // What is being typed, or waits for a moment, goes to the server now.
    void finishWork();
    bool resetTitle(const Text& id, const Text& title) override;
    void resetActions() override;
    // Gives up a sheet that is still loading.
    void closeFun();

    // ---- Edit panes; none for one that this program doesn't carry.
    Ref<Object> getChartEditPane() const override { return editPane(Editor::chart); }
    Ref<Object> getTableEditPane() const override { return editPane(Editor::table); }
    Ref<Object> getPlainTableEditPane() const override { return editPane(Editor::plainTable); }
    bool isChartEditPaneVisible() const override { return isShown(Editor::chart); }
    bool isTableEditPaneVisible() const override { return isShown(Editor::table); }
    bool isPlainTableEditPaneVisible() const override { return isShown(Editor::plainTable); }
    void setChartEditPaneVisible(bool visible, bool notify = true) override;
    void setTableEditPaneVisible(bool visible, bool notify = true) override;
    void setPlainTableEditPaneVisible(bool visible, bool notify = true) override;
    void refreshEditPane() override;

protected:
    enum class Editor { chart, table, plainTable };

    // The classes that answers may name.
    virtual void initClasses();
    virtual Ref<EVPane> createEVPane() const;
    TabbedPane* tabPane() const;

    BindingEditPane* editor(Editor kind) const;
    virtual bool isShown(Editor kind) const;
    // Only moves the pane; filling it and ending the editing are the caller's.
    virtual void place(Editor kind, bool visible);
    void hideEditPanes();
    // The window has room for one edit pane only.
    void hideEditPanesBut(Editor kind);
    // Called when the last tab is gone.
    virtual void tabsEnded();

    void showWorksheet(const Ref<AbstractGridPane>& pane, const SheetOpening& sheet) override;
    void matchEditPanes() override;
    void paneClosing(GridContext& sheet) override;
    void paneClosed(const IRef<GridContext>& sheet, const Ref<AssetEntry>& entry) override;

private:
    Ref<Object> editPane(Editor kind) const;
    void fillLoaders(const Loaders& loaders);
    void firstPaneCompleted();
    void addTab(const Ref<AbstractGridPane>& pane, const Text& title, const Text& icon);
    Text titleOf(const SheetOpening& sheet, const GridContext& pane) const;
    void tabChanged(Event& event);
    void selectPane(bool refreshes = true);
    // False when the sheet has no tab.
    bool selectTab(const Text& id);
    void refreshPreviewedTable(AbstractGridPane& preview);

    Weak<TabbedPane> tabs_;
    Weak<platform::Container> container_;
    Loaders loaders_;
    Ref<ObjectButtons> objectButtons_;
    bool isEAEnabled_ = true;
    Text closesAllAfter_;
    double closingBegan_ = kNaN;
    // True while the context itself adds or removes tabs.
    bool isArrangingTabs_ = false;
};

}  // namespace fl
