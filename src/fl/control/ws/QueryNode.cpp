/*
 * Writes a query plan as XML and makes tree items from it. The step that toDataProvider is called
 * on keeps the keys of all steps below it, so getNode must be asked of that same step.
 */
#include "fl/control/ws/QueryNode.h"

#include "fl/util/Fields.h"

namespace fl {

void QueryNode::describe(Fields& f)
{
    f.element("node");
    f.attribute("name", name_);
    f.attribute("relation", relation_);
    f.attribute("iconPath", iconPath_);
    f.escaped().attribute("description", description_);
    f.attribute("sql", sql_);
    f.always().list("nodes", "node", nodes_);
}

Text QueryNode::toText() const
{
    return relation_ ? name_ + u": [" + relation_ + u"]" : name_;
}

Xml QueryNode::toDataProvider()
{
    items_.clear();
    return makeItem(*this);
}

Xml QueryNode::makeItem(QueryNode& node)
{
    // The map's size before the insertion numbers the steps, parents first: the root is node0, its
    // first child node1, and that child's own first child node2.
    const Text key = u"node" + platform::numberText(double(items_.size()));
    items_[key] = Weak(&node);
    Xml item("node");
    item.setAttribute("label", node.toText());
    item.setAttribute("data", key);
    item.setAttribute("isBranch", !node.nodes_->isEmpty());
    item.setAttribute("isSQLType", node.sql_);
    for (const Ref<QueryNode>& child : *node.nodes_)
        item.append(makeItem(*child));
    return item;
}

Ref<QueryNode> QueryNode::getNode(const Text& key) const
{
    const auto found = items_.find(key);
    return found == items_.end() ? Ref<QueryNode>() : found->second.lock();
}

}  // namespace fl
