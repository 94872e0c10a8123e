#pragma once

#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/list/Tree2.h"
#include "fl/widget/tools/DisplayTools.h"

namespace fl {

// A tree of the entries of the repository. A row is known by the identifier of its entry, so that what is
// open stays so in the next model. Its owner starts the drags.
class AssetEntryTree : public Tree2, public HasSelectedEntries
{
    CLASS_NAME(AssetEntryTree, Tree2, "quorvane.fl.gui.ws.AssetEntryTree")
public:
    using Tree2::Tree2;

    // Draws all rows anew, once in the next frame.
    void invalidateTree();

    // The identifiers of the entries that show as bound.
    std::vector<Text> selectedEntries() const override { return selectedEntries_; }
    void setSelectedEntries(std::vector<Text> identifiers) { selectedEntries_ = std::move(identifiers); }

protected:
    Text keyOf(const Xml& item) const override { return item.attribute("data"); }
    platform::Rect editorPlace(const TreeRow& row) const override;
    void createChildren() override;
    void commitProperties() override;

private:
    std::vector<Text> selectedEntries_;
    bool isRedrawPending_ = false;
};

// A pane that such a tree fills, but for the margins of its style.
class EntryTreePane : public UIComponent2
{
public:
    AssetEntryTree& tree() const { return *tree_; }
    std::vector<Xml> selectedNodes() const { return tree_->selectedNodes(); }
    void setSelectedNodes(const std::vector<Xml>& rows) { tree_->setSelectedNodes(rows); }

protected:
    EntryTreePane();

    // The name of a style, or none.
    virtual Name iconFunction(const Xml& row) const = 0;

    void measure() override;
    void updateDisplayList(double width, double height) override;

    const Ref<AssetEntryTree> tree_ = make<AssetEntryTree>();

private:
    platform::Edges margins() const;
};

}  // namespace fl
