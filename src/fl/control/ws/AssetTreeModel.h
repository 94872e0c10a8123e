#pragma once

#include "fl/control/ws/TreeModel.h"
#include "fl/data/AssetEntry.h"

namespace fl {

class AssetTreeNode : public TreeNode<AssetTreeNode, AssetEntry>, public platform::HasText
{
    CLASS_NAME(AssetTreeNode, TreeNode, "quorvane.fl.control.ws.AssetTreeNode",
               "quorvane.report.composition.AssetTreeModel.Node")
public:
    using TreeNode::TreeNode;

    void setNodes(const List<Ref<AssetTreeNode>>& nodes) { nodes_ = nodes; }
    // Shown in place of the entry's own name.
    const Text& getLabel() const { return label_; }
    void setLabel(const Text& label) { label_ = label; }
    // Whether the server was asked for what is below.
    bool isRequested() const { return requested_; }
    void setRequested(bool requested) { requested_ = requested; }
    // Whether the node is part of more than one tree. Clearing one of them leaves such a node whole.
    bool isShared() const { return shared_; }
    void setShared(bool shared) { shared_ = shared; }

    void clear();
    // Compares also the labels and flags, the state of a mapping, and what a calculated column computes.
    bool equals(const Value& other) const override;
    Text toText() const override;

protected:
    void describe(Fields& f) override;
    void readHead(ByteReader& bytes) override { requested_ = bytes.readFlag(); }

private:
    Text label_;
    bool requested_ = false;
    bool shared_ = false;
};

// The repository of assets.
class AssetTreeModel : public TreeModel<AssetTreeNode>
{
    CLASS_NAME(AssetTreeModel, TreeModel, "quorvane.fl.control.ws.AssetTreeModel",
               "quorvane.report.composition.AssetTreeModel")
public:
    using Node = AssetTreeNode;
    using TreeModel::TreeModel;

    // The entry to select once the tree shows.
    const Value& getSelectedEntry() const { return selected_; }
    void setSelectedEntry(const Value& entry = {}) { selected_ = entry; }

    // The items of the root and of all nodes below it, for a tree control. The root's entry may hide cubes
    // and columns. None when nothing is left without cubes.
    Xml toDataProvider(const Text& label = {});
    void clear();

protected:
    void describe(Fields& f) override;

private:
    void addItems(Xml parent, const AssetTreeNode& node, bool showCubes, bool showColumns);

    Value selected_;
};

}  // namespace fl
