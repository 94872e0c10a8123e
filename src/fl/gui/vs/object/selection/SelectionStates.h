#pragma once

#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"

#include <unordered_map>
#include <vector>

// The states of the values of a list or a tree. A list that is none counts as empty.
namespace fl {

using SelectionValues = std::vector<Ref<SelectionValue>>;

const SelectionValues& valuesOf(const Ref<SelectionList>& list);
// Empty for a value that is no node, and for a node that isn't loaded.
const SelectionValues& childrenOf(const SelectionValue& value);
bool isNode(const SelectionValue* value);

// Selects or clears the values and all below them. Their other bits stay.
void selectAll(const SelectionValues& values, bool selected);

// What a node's new state means for its relatives.
enum class Kinship {
    // Levels are columns: a selected value needs its ancestors, and a cleared one takes its children along.
    columns,
    // Values stand by themselves.
    ids,
    // Children go along both ways.
    idsWithChildren
};
void setValueState(SelectionValue& value, int state, Kinship kinship);

// Copies of the selected values: each node with its selected children, or all in one row, each behind those
// below it.
Ref<SelectionList> selectedTree(const SelectionValues& values);
Ref<SelectionList> selectedFlat(const SelectionValues& values);

// The states that some values had, to go back to.
class StateSnapshot
{
public:
    void take(const SelectionValues& values);
    // Adds values that came later.
    void add(const SelectionValues& values);
    void restore() const;
    // Whether other values are selected by now.
    bool isOutdated() const;

private:
    std::vector<std::pair<Ref<SelectionValue>, int>> states_;
};

// Which values are selected, by the labels that lead to them, for the next list that the server sends.
class StateMap
{
public:
    bool isEmpty() const { return selected_.empty(); }
    void remember(const SelectionValues& values, const Text& path = {});
    // Selects the same ones, once.
    void restore(const SelectionValues& values);

private:
    void write(const SelectionValues& values, const Text& path) const;

    std::unordered_map<Text, bool> selected_;
};

}  // namespace fl
