#pragma once

#include "fl/XMLCloneable.h"

#include <unordered_map>

namespace fl {

// A step of the plan by which the server runs the query of a worksheet table.
class QueryNode : public XMLCloneable, public AssetObject, public platform::HasText
{
    CLASS_NAME(QueryNode, XMLCloneable, "quorvane.fl.control.ws.QueryNode",
               "quorvane.report.composition.QueryTreeModel$QueryNode")
public:
    explicit QueryNode(const Text& name = {}) : name_(name) {}

    const Text& getName() const { return name_; }
    void setName(const Text& name) { name_ = name; }
    // What the step works on.
    const Text& getRelation() const { return relation_; }
    void setRelation(const Text& relation) { relation_ = relation; }
    const Text& getIconPath() const { return iconPath_; }
    void setIconPath(const Text& path) { iconPath_ = path; }
    const Text& getDescription() const { return description_; }
    void setDescription(const Text& description) { description_ = description; }
    bool isSQLType() const { return sql_; }
    void setSQLType(bool sql) { sql_ = sql; }

    // The steps below, not a copy.
    const List<Ref<QueryNode>>& getNodes() const { return nodes_; }
    void addNode(const Ref<QueryNode>& node) { nodes_->add(node); }

    // The items of this step and of all steps below it, for a tree control. Their data is a key: "node0",
    // "node1" ...
    Xml toDataProvider();
    // Finds a step by its key, among the items that were made last.
    Ref<QueryNode> getNode(const Text& key) const;

    // "name: [relation]"
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Xml makeItem(QueryNode& node);

    Text name_;
    Text relation_;
    Text iconPath_;
    Text description_;
    bool sql_ = false;
    List<Ref<QueryNode>> nodes_ = make<ListObject<Ref<QueryNode>>>();
    // Weak, since this step is one of them.
    std::unordered_map<Text, Weak<QueryNode>> items_;
};

}  // namespace fl
