#pragma once

#include "fl/control/ws/TreeModel.h"
#include "fl/data/TableAssemblyEntry.h"

namespace fl {

class AssemblyTreeNode : public TreeNode<AssemblyTreeNode, TableAssemblyEntry>
{
    CLASS_NAME(AssemblyTreeNode, TreeNode, "quorvane.fl.control.ws.AssemblyTreeNode",
               "quorvane.report.composition.AssemblyTreeModel.Node")
public:
    using TreeNode::TreeNode;

    int getNodeCount() const { return nodes_->size(); }
    Ref<AssemblyTreeNode> removeNode(int index) { return nodes_->removeAt(index); }
    // Its own entry and those of all nodes below, each before its children.
    std::vector<Ref<TableAssemblyEntry>> getEntrys() const;

protected:
    void describe(Fields& f) override;
};

// The tables of a worksheet.
class AssemblyTreeModel : public TreeModel<AssemblyTreeNode>
{
    CLASS_NAME(AssemblyTreeModel, TreeModel, "quorvane.fl.control.ws.AssemblyTreeModel",
               "quorvane.report.composition.AssemblyTreeModel")
public:
    using Node = AssemblyTreeNode;
    using TreeModel::TreeModel;

    // None when there is no child of that index.
    static Ref<AssemblyTreeNode> getChild(const Ref<AssemblyTreeNode>& node, int index);
    static int getChildCount(const Ref<AssemblyTreeNode>& node) { return node ? node->getNodeCount() : 0; }
    static int getIndexOfChild(const Ref<AssemblyTreeNode>& node, const Ref<AssemblyTreeNode>& child);
    static bool isLeaf(const Ref<AssemblyTreeNode>& node) { return getChildCount(node) == 0; }

    // The items of the root and of all nodes below it, for a tree control.
    Xml toDataProvider();

protected:
    void describe(Fields& f) override;

private:
    void addItems(Xml parent, const AssemblyTreeNode& node);
};

}  // namespace fl
