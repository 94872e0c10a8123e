#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/designer/tree/AssetEntryTree.h"
#include "fl/widget/base/Panes.h"

namespace fl {

class AssetTreeNode;

// Shows the server's repository. What lies in a folder is asked for when it first opens; what is open, what
// is selected and how far it is scrolled outlive a new model.
class AnalyzerTree : public EntryTreePane, public virtual IStylePane
{
    CLASS_NAME(AnalyzerTree, UIComponent2, "quorvane.fl.gui.ws.AnalyzerTree")
public:
    using Entries = List<Ref<AssetEntry>>;

    AnalyzerTree();

    AnalyzerContext* context() const { return context_.get(); }
    void setContext(AnalyzerContext* context) { context_ = context; }

    void setModel(const Ref<AssetTreeModel>& model, const Text& name = {}) { _setModel(model, name); }
    // Shows `rows` in place of the model's own, if given. `expandsParent` opens the folders on the way to an
    // entry that is to be selected and has no row yet.
    void _setModel(const Ref<AssetTreeModel>& model, const Text& name, Xml rows = {},
                   bool expandsParent = false);
    // Takes effect with the next model.
    void setCubesVisible(bool visible) { cubesVisible_ = visible; }

    // Asks for the tree with what is open now.
    virtual void fireEvent(const Ref<AssetEntry>& opened);
    // Runs in place of `fireEvent` when the user opens a folder.
    const Callback<Ref<AssetEntry>>& getRefreshTreeFunc() const { return refresh_; }
    void setRefreshTreeFunc(Callback<Ref<AssetEntry>> refresh) { refresh_ = std::move(refresh); }
    Entries getExpandedNodes() const;
    void expandAllItems();

    Ref<AssetTreeNode> getNode(const Xml& row) const;
    Ref<AssetEntry> getEntry(const Xml& row) const;
    Ref<AssetEntry> getSelectedNode() const;
    std::vector<Ref<AssetEntry>> getSelectedNodes() const;
    std::vector<Xml> getSelectedItems() const;

    void addTreeListener(Name type, const Handler& handler);
    void setEnabled(bool enabled) override;
    void actionPerformed(Event* event = nullptr) override { initFocus(); }
    void initFocus() override;
    void setFocusIndex(double index) override;
    double getFocusIndex() const override;
    List<Text> getIDs() const override;
    void localize() override;
    bool mouseIn() const override { return UIComponent2::mouseIn(); }

protected:
    const Ref<AssetTreeModel>& model() const { return model_; }
    Name iconFunction(const Xml& row) const override;
    // Takes out the rows that are not to show.
    virtual void prune(const Xml& top) const;
    // The first row that matches in the order of the document, shown or not.
    Xml findRow(const Xml& top, const std::function<bool(const AssetEntry&)>& matches) const;
    // Opens the folders around the row.
    void openFoldersAround(const Xml& row);

private:
    void labelRoots();
    void showRows(const Xml& top);
    void select(const Text& identifier, bool expandsParent);
    bool expandParent(const AssetEntry& entry);
    void opened(platform::TreeEvent& event);

    Weak<AnalyzerContext> context_;
    Ref<AssetTreeModel> model_;
    Callback<Ref<AssetEntry>> refresh_;
    bool cubesVisible_ = false;
};

}  // namespace fl
