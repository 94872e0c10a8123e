#pragma once

#include "fl/control/Contexts.h"
#include "fl/gui/designer/tree/AssetEntryTree.h"
#include "platform/control/DragTrigger.h"
#include "platform/data/Xml.h"

namespace fl {

class AssetTreeNode;

// What can be put on a viewsheet: the data that the server offers for it, and below that the toolbox. Rows
// are dragged onto the sheet; a column or a filter that is dragged from the sheet onto the tree is removed.
class VSTree : public EntryTreePane
{
    CLASS_NAME(VSTree, UIComponent2, "quorvane.fl.gui.vs.VSTree")
public:
    VSTree();

    Ref<AnalyzerContext> getContext() const { return context_.lock(); }
    // Calculated fields are made for the object that is selected now.
    void setContext(const Ref<AnalyzerContext>& context);
    // Set for the tree in a binding pane: it has no toolbox, and all rows are open.
    void setEditingMode(bool on) { editingMode_ = on; }

    // When the model is null, only the toolbox shows.
    void setModel(const Ref<AssetTreeModel>& model, const Text& label = {});
    Ref<AssetTreeNode> getAssetTreeModelRoot() const;
    // Greys the columns of these data refs, until the next call.
    virtual void setGrayedOutFields(const Ref<ValueList>& fields);
    // The identifiers of the entries that show as bound.
    std::vector<Text> selectedEntries() const;
    void setSelectedEntries(std::vector<Text> identifiers);
    void redraw();

    Ref<AssetTreeNode> getSelectedNode() const;
    Ref<AssetEntry> getSelectedEntry() const;

    List<Text> getIDs() const;
    void localize();
    void setFocusIndex(int index);
    int getFocusIndex() const { return tabIndex(); }
    void setSize(double width, double height);

protected:
    static Ref<AssetTreeNode> createNode(const Text& label, int scope, int type, const Text& path);
    Ref<AssetEntry> getEntry(const Xml& row) const;
    void setGrayedRows(const std::vector<Text>& identifiers);

    // What stands below the nodes of the model.
    virtual std::vector<Ref<AssetTreeNode>> ownNodes() const;
    Name iconFunction(const Xml& row) const override;
    virtual void itemClick(const Xml& row);

    void createChildren() override;
    void measure() override;

private:
    Ref<AssetTreeNode> getNode(const Xml& row) const;
    void openAll();
    void opened(platform::TreeEvent& event);
    void tapped(platform::PointerEvent& event);
    void keyHeard(platform::KeyEvent& event);
    void fillMenu();

    void pressed(platform::PointerEvent& event);
    void startDrag();
    void dnd(platform::DragEvent& event);
    bool takesDrag() const;

    const Ref<platform::DragTrigger> dragTrigger_ =
        make<platform::DragTrigger>(Callback<>(this, &VSTree::startDrag));
    const Ref<AssetTreeModel> tmodel_;
    Weak<AnalyzerContext> context_;
    Text vsname_;
    Weak<Object> observer_;
    platform::Size leastSize_;
    bool editingMode_ = false;
    bool gfldsInited_ = false;
};

}  // namespace fl
