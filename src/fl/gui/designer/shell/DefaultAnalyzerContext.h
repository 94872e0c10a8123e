#pragma once

#include "fl/control/vs/command/BindingCommands.h"
#include "fl/gui/action/AnalyzerAction.h"
#include "fl/gui/designer/shell/TabbedViewContext.h"
#include "fl/widget/base/DisplayNames.h"

namespace fl {

class Alert2;
class ConnectionPrompts;
class EATreePane;
class TabClosing;
class UndoWait;
class ToolbarPane;
class VSPane;
class VSToolbarPane;
class VSTree;
class WSToolbarPane;

// The context of the designer and the composer. Beside the tabs it has a pane of trees and a toolbar for each
// kind of sheet, which follow the sheet in front; and it lets no change get lost without a question.
class DefaultAnalyzerContext : public TabbedViewContext, public ComponentTreeHost
{
    CLASS_NAME(DefaultAnalyzerContext, TabbedViewContext, "quorvane.fl.gui.DefaultAnalyzerContext")
public:
    // The sections of the tree pane.
    static constexpr char16_t ASSET[] = u"Asset";
    static constexpr char16_t COMPONENT[] = u"Component";

    DefaultAnalyzerContext();
    // The catalogue keys of its messages, with those of a viewer.
    static List<Text> ids();

    // ---- From the host. The container of the toolbars comes before them.
    void setRoot(const Ref<platform::Component>& root) { root_ = root; }
    Ref<platform::Component> getRoot() const override { return root_.lock(); }
    void setTreePane(const Ref<EATreePane>& pane);
    EATreePane* getTreePane() const;
    void setToolbarContainer(const Ref<platform::PageStack>& stack);
    void setWSToolbar(const Ref<WSToolbarPane>& toolbar);
    void setVSToolbar(const Ref<VSToolbarPane>& toolbar);
    std::vector<Ref<ToolbarPane>> getToolbars() const;
    // Its first page is the tree pane; the loaders of the edit panes follow.
    void setLeftContainer(const Ref<platform::PageStack>& stack);
    // A second sign of work, which is grey while there is none.
    void setLoading2(const Ref<platform::Component>& sign);

    bool isViewer() const override { return false; }
    void fireAssetEvent(const Ref<AssetEvent>& event, const Observer& observer = {}) override;
    void startLoading(bool cancellable = true) override;
    void stopLoading() override;

    // ---- Sheets.
    void editWorksheet(const SheetOpening& sheet) override;
    void editViewsheet(const SheetOpening& sheet) override;
    void setCurrentContext(const IRef<GridContext>& sheet) override;
    // Whether the pane is the preview of a sheet that is open.
    bool isRefreshEnabled(const GridContext& pane) const { return bool(getDesignContext(pane)); }
    void resetAnalyzerTitle() override;
    // Selects a box of the worksheet in front, and scrolls to it.
    void setObjectSelected(const Text& name);

    // ---- Closing: one tab, or all of them and then the designer.
    void closeTab(bool closeWindow = false) override;
    void closePane(const Text& id, const Ref<AssetEntry>& entry = {}, bool clearCache = false) override;
    void closeEA() override;
    // Whether a sheet has anything that ends with it, or that may yet turn out to be a change.
    bool hasUnsavedWork() const;

    // ---- Toolbars.
    void resetActions() override;
    void clearTransaction(bool keep = false) override;
    bool isNewEmbeddedTable() const override;
    bool isPaintFormat() const override;
    UndoWait& undoWait() const;
    using ExploreViewContext::inFlight;
    void initFonts() override;

    // ---- Trees.
    Ref<Object> getSelectedNode() const override;
    // The tree of components, which takes the place of the layout tree if that shows.
    VSTree* getVSTree() const;
    void setGrayedOutFields(const Ref<ValueList>& refs) override;
    void setAssetTreeModel(const Ref<AssetTreeModel>& model) override;
    void setAssemblyTreeModel(const Ref<AssemblyTreeModel>& model) override;
    void setBaseWSTreeModel(const Ref<AssetTreeModel>& model, const Ref<ItemList>& grayed = {}) override;
    void setSearchResult(const Ref<AssetTreeModel>& model) override;
    Ref<ValueList> getExpandedNodes(const Ref<AssetEntry>& entry = {}) const override;
    bool isAssetTreeOpened(const Ref<AssetEntry>& entry) const override;

    void setChartEditPaneVisible(bool visible, bool notify = true) override;
    void setFaceIDs(int type, const List<Text>& ids) override { faces_[type] = ids; }
    List<Text> getFaceIDs(int type) const override;
    // One after the other, when several connections ask.
    void showConnectionVariableInputDialog(const Ref<ValueList>& variables,
                                           const Ref<AssetEvent>& event) override;

    // ---- Layouts of the viewsheet in front: DefaultAnalyzerContextLayouts.cpp. None is the sheet itself.
    void setLayout(const Ref<AbstractLayout>& layout);
    // The same for a viewsheet whose tab may not be in front.
    void setLayout(VSPane& pane, const Ref<AbstractLayout>& layout);
    void layoutUndo();
    void layoutRedo();
    int getLayoutUndoPoint() const;
    int getLayoutUndoSize() const;
    int getPrintRegion() const;
    void setPrintRegion(int region);
    std::vector<Ref<Object>> getSelectedObjects() const;

protected:
    void initClasses() override;
    Ref<EVPane> createEVPane() const override;
    bool isShown(Editor kind) const override;
    void place(Editor kind, bool visible) override;
    void tabsEnded() override {}

    void answerAwaited() override;
    void fireEventOver(AssetWebHandler& request) override;
    void replyRead(const AssetWebHandler& request, const ReplyRun& reply) override;
    Text describeFailure(const Text& message) const override;
    void endSession() override;

private:
    friend class TabClosing;

    enum class LayoutEdits { unsaved, beingSaved };

    void showToolbar(ToolbarPane* toolbar);
    void checkActions();
    void refreshPreviewContext(const IRef<GridContext>& sheet);
    // Only the answer to what was just done tells whether it was a change.
    bool mayHaveChanged(GridContext& sheet) const;
    // Whether it has something that could still be saved.
    bool hasUnsavedChanges(GridContext& sheet) const;
    // Closing it now would lose something.
    bool hasUnsavedWork(GridContext& sheet) const;

    VSPane* designPane() const;
    bool isInLayoutMode() const;
    void switchPane(VSPane& pane, bool toLayout);
    void layoutUpdate(VSPane& pane, bool addsCheckPoint);
    void showCheckPoint(VSPane& pane, const Ref<AbstractLayout>& layout);
    // Makes undo, redo and delete those of what is in front.
    void setShortcuts();

    Weak<platform::Component> root_;
    Weak<EATreePane> treePane_;
    Weak<platform::PageStack> toolbars_;
    Ref<WSToolbarPane> wsToolbar_;
    Ref<VSToolbarPane> vsToolbar_;
    Weak<platform::PageStack> left_;
    Weak<platform::Component> loading2_;
    std::map<int, List<Text>> faces_;

    // Sheets with a layout that was edited since they were saved. The server's undo points don't count that.
    std::map<Text, LayoutEdits> editedLayouts_;
    Actions shortcuts_;
    Weak<Alert2> sessionAlert_;
    const Ref<TabClosing> closing_;
    const Ref<ConnectionPrompts> prompts_;
    const Ref<UndoWait> undoWait_;
};

}  // namespace fl
