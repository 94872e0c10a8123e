#pragma once

#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"

#include <unordered_map>
#include <vector>

// The states of the values in a list or tree. A null list counts as an empty one.
namespace fl {

using SelectionValues = std::vector<Ref<SelectionValue>>;

const SelectionValues& valuesOf(const Ref<SelectionList>& list);
// Empty for a value that isn't a node, and for a node whose children aren't loaded.
const SelectionValues& childrenOf(const SelectionValue& value);
bool isNode(const SelectionValue* value);

// Selects or clears values and everything below them. The other bits of their states stay.
void selectAll(const SelectionValues& values, bool selected);

// How a node's new state affects its parents and children.
enum class Kinship {
    // Each level is a column. Selecting a value also selects its parents, and clearing it clears its
    // children.
    columns,
    // Other values aren't affected.
    ids,
    // Children are selected and cleared together with their parent.
    idsWithChildren
};
void setValueState(SelectionValue& value, int state, Kinship kinship);

// Copies of the selected values. The first function keeps the tree, with the selected children of each node.
// The second one returns a flat list, in which children come before their parent.
Ref<SelectionList> selectedTree(const SelectionValues& values);
Ref<SelectionList> selectedFlat(const SelectionValues& values);

// Stores the states of some values, so that they can be restored.
class StateSnapshot
{
public:
    void take(const SelectionValues& values);
    // Adds values that were loaded later.
    void add(const SelectionValues& values);
    void restore() const;
    // Whether other values are selected by now.
    bool isOutdated() const;

private:
    std::vector<std::pair<Ref<SelectionValue>, int>> states_;
};

// Stores which values are selected, by the labels that lead to them, so that the next list from the server
// can be given the same selection.
class StateMap
{
public:
    bool isEmpty() const { return selected_.empty(); }
    void remember(const SelectionValues& values, const Text& path = {});
    // Selects the same values, once.
    void restore(const SelectionValues& values);

private:
    void write(const SelectionValues& values, const Text& path) const;

    std::unordered_map<Text, bool> selected_;
};

}  // namespace fl
