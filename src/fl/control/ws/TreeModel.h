#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Fields.h"

#include <unordered_map>

namespace fl {

// A node of a tree that the server describes. It stands for an entry and owns the nodes below it.
template <class Self, class Entry>
class TreeNode : public XMLCloneable, public AssetObject, public DataSerializable, public platform::HasEquals
{
    CLASS_NAME(TreeNode, XMLCloneable, "quorvane.fl.control.ws.TreeNode")
public:
    explicit TreeNode(const Ref<Entry>& entry = {}) : entry_(entry) {}

    const Ref<Entry>& getEntry() const { return entry_; }
    // The nodes themselves, not a copy.
    const List<Ref<Self>>& getNodes() const { return nodes_; }
    void addNode(const Ref<Self>& node) { nodes_->add(node); }

    // True for equal entries in trees of the same shape.
    bool equals(const Value& other) const override
    {
        const auto node = other.object<Self>();
        return node && looseEquals(entry_, node->entry_) && looseEquals(nodes_, node->nodes_);
    }

    // None for a node that can't be read back, since an entry is missing.
    Ref<Object> clone() const override
    {
        const Ref<Self> copy = make<Self>();
        return copy->parseXML(writeXML(Xml("copy"))) ? copy : Ref<Self>();
    }

    bool parseData(ByteReader& bytes) override { return readNode(bytes, 0); }

protected:
    void describeNode(Fields& f)
    {
        f.required().wrapped("entry", entry_);
        f.required().always().list("nodes", "node", nodes_);
    }
    // What stands before the entry in the binary form.
    virtual void readHead(ByteReader& bytes) {}

    Ref<Entry> entry_;
    List<Ref<Self>> nodes_ = make<ListObject<Ref<Self>>>();

private:
    bool readNode(ByteReader& bytes, int depth)
    {
        constexpr int kDeepest = 200;
        if (depth > kDeepest)
            bytes.fail("a tree without end");
        readHead(bytes);
        entry_ = make<Entry>();
        entry_->parseData(bytes);
        for (int left = bytes.readCount(); left > 0; --left) {
            const Ref<Self> node = make<Self>();
            static_cast<TreeNode&>(*node).readNode(bytes, depth + 1);
            addNode(node);
        }
        return true;
    }
};

// A tree of such nodes. For a tree control it makes items, as elements `node` with a `label` and a `data`,
// and finds the node behind an item by its data.
template <class Node>
class TreeModel : public XMLCloneable, public AssetObject, public DataSerializable
{
    CLASS_NAME(TreeModel, XMLCloneable, "quorvane.fl.control.ws.TreeModel")
public:
    explicit TreeModel(const Ref<Node>& root = {}) : root_(root) {}

    const Ref<Node>& getRoot() const { return root_; }
    void setRoot(const Ref<Node>& root) { root_ = root; }

    // Finds a node by the identifier of its entry, among the items that were made last.
    Ref<Node> getNode(const Text& identifier) const
    {
        const auto found = items_.find(identifier);
        return found == items_.end() ? Ref<Node>() : found->second;
    }
    auto getEntry(const Text& identifier) const
    {
        const Ref<Node> node = getNode(identifier);
        return node ? node->getEntry() : std::decay_t<decltype(node->getEntry())>();
    }

    bool parseData(ByteReader& bytes) override
    {
        // The flag is true when there is no tree.
        if (bytes.readFlag())
            return true;
        root_ = make<Node>();
        return root_->parseData(bytes);
    }

protected:
    void describeRoot(Fields& f) { f.required().wrapped("rootNode", root_); }

    // Makes the item of a node.
    Xml item(const Ref<Node>& node, const Text& label)
    {
        const Text identifier = node->getEntry()->toIdentifier();
        items_[identifier] = node;
        Xml item("node");
        item.setAttribute("label", label);
        item.setAttribute("data", identifier);
        return item;
    }

    Ref<Node> root_;
    std::unordered_map<Text, Ref<Node>> items_;
};

}  // namespace fl
