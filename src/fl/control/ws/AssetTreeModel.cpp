/*
 * Compares, clears and displays trees of asset entries. For display, toDataProvider reads from the
 * root's entry what to hide, and addItems carries both choices down while item records each shown
 * node for getNode. Hidden nodes are therefore not found by getNode either.
 */
#include "fl/control/ws/AssetTreeModel.h"

namespace fl {

void AssetTreeNode::describe(Fields& f)
{
    f.element("node");
    f.attribute("requested", requested_);
    f.child("label", label_);
    describeNode(f);
}

Text AssetTreeNode::toText() const
{
    return entry_->getAlias().orElse(entry_->toText());
}

void AssetTreeNode::clear()
{
    if (shared_)
        return;
    entry_.reset();
    label_ = {};
    for (const Ref<AssetTreeNode>& node : *nodes_)
        node->clear();
    nodes_->clear();
}

bool AssetTreeNode::equals(const Value& other) const
{
    const auto node = other.object<AssetTreeNode>();
    if (node == this)
        return true;
    // TreeNode::equals has to come first: it is false when other holds no AssetTreeNode, which
    // keeps the reads through node from meeting a null.
    if (!TreeNode::equals(other) || label_ != node->label_ || requested_ != node->requested_ ||
        shared_ != node->shared_)
        return false;

    const auto isSame = [&](const Text& key) {
        return entry_->getObjProperty(key) == node->entry_->getObjProperty(key);
    };
    const bool isCalculated = entry_->getObjProperty(u"isCalc") == u"true";
    return isSame(u"mappingStatus") &&
           (!isCalculated || (isSame(u"isSQL") && isSame(u"dtype") && isSame(u"script")));
}

void AssetTreeModel::describe(Fields& f)
{
    f.element("assetTreeModel");
    describeRoot(f);
}

Xml AssetTreeModel::toDataProvider(const Text& label)
{
    items_.clear();
    if (!root_)
        return {};
    const Ref<AssetEntry>& entry = root_->getEntry();
    // Just the exact text "false" hides cubes; with any other value they show.
    const bool showCubes = !(entry->getObjProperty(u"showCube") == u"false");
    const bool showColumns = !(entry->getObjProperty(u"showColumn") == u"false");
    const Xml top = item(root_, label);
    addItems(top, *root_, showCubes, showColumns);
    // With cubes hidden, a root that has no items below it gives none; with cubes shown, it comes
    // back even when alone.
    return showCubes || top.firstElement() ? top : Xml();
}

void AssetTreeModel::addItems(Xml parent, const AssetTreeNode& node, bool showCubes, bool showColumns)
{
    for (const Ref<AssetTreeNode>& child : *node.getNodes()) {
        const Ref<AssetEntry>& entry = child->getEntry();
        // Skipping a child drops its whole subtree.
        if (!entry || (!showCubes && entry->getName() == u"Cubes") || (!showColumns && entry->isColumn()))
            continue;
        const Text local = entry->getObjProperty(u"localStr");
        Xml added =
            parent.append(item(child, local.isFilled() ? local : child->getLabel().orElse(child->toText())));
        // With columns hidden, a table is no branch even if its entry is a folder.
        added.setAttribute("isBranch", entry->isFolder() && (showColumns || !entry->isTable()));
        addItems(added, *child, showCubes, showColumns);
    }
}

void AssetTreeModel::clear()
{
    if (root_)
        root_->clear();
    root_.reset();
    items_.clear();
}

}  // namespace fl
