/*
 * Turns a tree of table entries into XML items for a tree control. toDataProvider first empties
 * items_, then item files each node under its entry's identifier while addItems descends, so
 * getNode knows just the nodes of the latest run.
 */
#include "fl/control/ws/AssemblyTreeModel.h"

#include "fl/util/Texts.h"

namespace fl {

void AssemblyTreeNode::describe(Fields& f)
{
    f.element("node");
    describeNode(f);
}

std::vector<Ref<TableAssemblyEntry>> AssemblyTreeNode::getEntrys() const
{
    std::vector<Ref<TableAssemblyEntry>> entries = {entry_};
    for (const Ref<AssemblyTreeNode>& node : *nodes_) {
        const auto below = node->getEntrys();
        entries.insert(entries.end(), below.begin(), below.end());
    }
    return entries;
}

void AssemblyTreeModel::describe(Fields& f)
{
    f.element("AssemblyTreeModel");
    describeRoot(f);
}

Ref<AssemblyTreeNode> AssemblyTreeModel::getChild(const Ref<AssemblyTreeNode>& node, int index)
{
    // A null node counts zero children, so the range check fails before node is dereferenced. With
    // three children, index 2 is the last that gives a node.
    return index >= 0 && index < getChildCount(node) ? node->getNodes()->at(index) : Ref<AssemblyTreeNode>();
}

int AssemblyTreeModel::getIndexOfChild(const Ref<AssemblyTreeNode>& node, const Ref<AssemblyTreeNode>& child)
{
    return node ? Tool::indexOf(node->getNodes(), child) : -1;
}

Xml AssemblyTreeModel::toDataProvider()
{
    items_.clear();
    if (!root_)
        return {};
    const Xml top = item(root_, u" ");
    addItems(top, *root_);
    return top;
}

void AssemblyTreeModel::addItems(Xml parent, const AssemblyTreeNode& node)
{
    for (const Ref<AssemblyTreeNode>& child : *node.getNodes()) {
        // Without an entry there is no name or identifier to make an item from, so the child is
        // skipped with all below it.
        if (child->getEntry())
            addItems(parent.append(item(child, child->getEntry()->getName())), *child);
    }
}

}  // namespace fl
