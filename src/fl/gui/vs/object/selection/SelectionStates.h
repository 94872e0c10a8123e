#pragma once

#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"

#include <map>
#include <unordered_set>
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
    // The values that were selected or cleared since.
    std::unordered_set<Ref<SelectionValue>> changed() const;

private:
    std::vector<std::pair<Ref<SelectionValue>, int>> states_;
};

// The path of a value in a list or tree. It consists of values, since several may have the same label.
Text pathOf(const SelectionValue& value, const Text& parentPath = {});

// Remembers a selection that isn't applied yet, so that the next list from the server can be given the same
// one. What the user has changed is kept while a search or a closed node hides it.
class StateMap
{
public:
    bool isEmpty() const { return states_.empty(); }
    void clear() { states_.clear(); }
    // Does nothing when the selection is still the one that was applied.
    void remember(const SelectionValues& values, const StateSnapshot& applied, Kinship kinship);
    // Selects the same values, once. The path is that of their parent.
    void restore(const SelectionValues& values, const Text& path = {}, bool onlyChanges = false);
    // Forgets what isn't in the list, except for changes to values that may come back: those of a part of
    // the list, and those in a node that isn't loaded.
    void forgetMissing(const SelectionValues& values, bool isPart);
    // Forgets what lies below the node with this path.
    void forgetBelow(const Text& path);
    // Adds the values that were selected to a list that is sent, and forgets them. In a tree, they get the
    // same parents there.
    void moveSelected(SelectionList& list, bool isFlat);

private:
    struct State
    {
        // The value, behind its parents.
        SelectionValues way;
        bool isSelected;
        // Whether the user has changed it.
        bool isChange;
    };
    // The result tells whether the user has selected any of the values.
    bool remember(const SelectionValues& values, const std::unordered_set<Ref<SelectionValue>>& changed,
                  Kinship kinship, SelectionValues& way, const Text& path);

    std::map<Text, State> states_;
};

}  // namespace fl
