/*
 * Sets, copies, compares and carries over the selection states of values in lists and trees,
 * mostly by recursion through childrenOf(). A StateSnapshot keeps the states as they were at one
 * moment and tells which values have been selected or cleared since. StateMap::remember() uses
 * that to store states by path, and restore() gives them to the values of another list and uses
 * them up. What is left is pruned by forgetMissing() or put into an outgoing list by
 * moveSelected().
 */
#include "fl/gui/vs/object/selection/SelectionStates.h"

namespace fl {

namespace {

// Goes down only from selected values. A selected value below an unselected one is not reached and
// keeps its state.
void clearSelected(const SelectionValues& values)
{
    for (const Ref<SelectionValue>& value : values) {
        if (value->isSelected()) {
            clearSelected(childrenOf(*value));
            value->setSelected(false);
        }
    }
}

void selectUnselected(const SelectionValues& values)
{
    for (const Ref<SelectionValue>& value : values) {
        if (!value->isSelected()) {
            // This replaces the whole state, so other bits are lost, unlike with setSelected().
            // Values that are already selected are skipped together with what lies below them.
            value->setState(SelectionValue::STATE_SELECTED);
            selectUnselected(childrenOf(*value));
        }
    }
}

// Copies a value without its children, which may be most of a tree.
Ref<SelectionValue> bareCopy(SelectionValue& value)
{
    auto* node = dynamic_cast<CompositeSelectionValue*>(&value);
    const Ref<SelectionList> children = node ? node->getSelectionList() : Ref<SelectionList>();
    // The children are swapped for an empty list while the value is cloned and put back
    // afterwards. The copy of a node therefore has an empty list of its own that can be filled.
    if (node)
        node->setSelectionList(make<SelectionList>());
    const Ref<SelectionValue> copy = dynamic_cast<SelectionValue*>(value.clone().get());
    if (node)
        node->setSelectionList(children);
    return copy;
}

auto isSameValue(const Ref<SelectionValue>& value)
{
    // Naming VSValue picks its comparison even if a derived class overrides it. The value is
    // captured by reference, so it must outlive the returned function.
    return [&value](const Ref<SelectionValue>& other) { return other->VSValue::equals(value); };
}

void addSelected(const SelectionValues& values, SelectionList& flat)
{
    for (const Ref<SelectionValue>& value : values) {
        // Children are visited even when their parent isn't selected, so a selected value is found
        // at any depth.
        addSelected(childrenOf(*value), flat);
        if (value->isSelected())
            flat.addSelectionValue(bareCopy(*value));
    }
}

}  // namespace

const SelectionValues& valuesOf(const Ref<SelectionList>& list)
{
    // The result is a reference, so the empty case needs an object that lasts. Otherwise it refers
    // to the list's own values and changes with them.
    static const SelectionValues none;
    return list && list->getSelectionValues() ? list->getSelectionValues()->items() : none;
}

bool isNode(const SelectionValue* value)
{
    return value && value->classInfo().isA(CompositeSelectionValue::kClass);
}

const SelectionValues& childrenOf(const SelectionValue& value)
{
    return isNode(&value) ? valuesOf(static_cast<const CompositeSelectionValue&>(value).getSelectionList())
                          : valuesOf({});
}

void selectAll(const SelectionValues& values, bool selected)
{
    for (const Ref<SelectionValue>& value : values) {
        value->setSelected(selected);
        selectAll(childrenOf(*value), selected);
    }
}

void setValueState(SelectionValue& value, int state, Kinship kinship)
{
    // The new state is set first, since the test below reads it to decide whether to clear or to
    // select others.
    value.setState(state);
    if (!value.isSelected()) {
        if (kinship != Kinship::ids)
            clearSelected(childrenOf(value));
    } else if (kinship == Kinship::idsWithChildren) {
        selectUnselected(childrenOf(value));
    } else {
        for (SelectionValue* above = value.parent.get(); above; above = above->parent.get())
            above->setState((above->getState() | SelectionValue::STATE_SELECTED) &
                            ~SelectionValue::STATE_EXCLUDED);
    }
}

Ref<SelectionList> selectedTree(const SelectionValues& values)
{
    const Ref<SelectionList> list = make<SelectionList>();
    for (const Ref<SelectionValue>& value : values) {
        // An unselected node is left out with everything below it. If A and its child B are
        // selected but its child C isn't, the result is A with B alone.
        if (!value->isSelected())
            continue;
        const Ref<SelectionValue> copy = bareCopy(*value);
        if (auto* node = as<CompositeSelectionValue>(copy))
            node->setSelectionList(selectedTree(childrenOf(*value)));
        list->addSelectionValue(copy);
    }
    return list;
}

Ref<SelectionList> selectedFlat(const SelectionValues& values)
{
    const Ref<SelectionList> list = make<SelectionList>();
    addSelected(values, *list);
    return list;
}

void StateSnapshot::take(const SelectionValues& values)
{
    states_.clear();
    add(values);
}

void StateSnapshot::add(const SelectionValues& values)
{
    for (const Ref<SelectionValue>& value : values) {
        states_.emplace_back(value, value->getState());
        add(childrenOf(*value));
    }
}

void StateSnapshot::restore() const
{
    for (const auto& [value, state] : states_)
        value->setState(state);
}

std::unordered_set<Ref<SelectionValue>> StateSnapshot::changed() const
{
    std::unordered_set<Ref<SelectionValue>> changed;
    for (const auto& [value, state] : states_) {
        // Only the selected bit is compared, so a value whose other bits have changed doesn't
        // count. Values that were never added to the snapshot can't appear here.
        if (value->isSelected() != bool(state & SelectionValue::STATE_SELECTED))
            changed.insert(value);
    }
    return changed;
}

Text pathOf(const SelectionValue& value, const Text& parentPath)
{
    // A value without a value text is named by its label. For "Paris" below "France", the result
    // is "France", the delimiter and "Paris".
    const Text own = value.getValue().orElse(value.getLabel()).orElse(u"");
    return parentPath ? parentPath + SelectionValue::PPATH_DELIMITER + own : own;
}

void StateMap::remember(const SelectionValues& values, const StateSnapshot& applied, Kinship kinship)
{
    SelectionValues way;
    if (const auto changed = applied.changed(); !changed.empty())
        remember(values, changed, kinship, way, {});
}

bool StateMap::remember(const SelectionValues& values, const std::unordered_set<Ref<SelectionValue>>& changed,
                        Kinship kinship, SelectionValues& way, const Text& path)
{
    bool hasSelected = false;
    for (const Ref<SelectionValue>& value : values) {
        const Text own = pathOf(*value, path);
        way.push_back(value);
        // A value that the user has selected takes along what lies above it, also what was selected before.
        const bool isAbove =
            remember(childrenOf(*value), changed, kinship, way, own) && kinship == Kinship::columns;
        // The way is copied here, while it still ends with this value, so a stored way is never
        // empty.
        states_[own] = {way, value->isSelected(), isAbove || changed.contains(value)};
        // Only a change that selects is reported upwards. A value that was cleared doesn't mark
        // its parents as changed.
        hasSelected = hasSelected || (states_[own].isChange && value->isSelected());
        way.pop_back();
    }
    return hasSelected;
}

void StateMap::restore(const SelectionValues& values, const Text& path, bool onlyChanges)
{
    if (isEmpty())
        return;
    for (const Ref<SelectionValue>& value : values) {
        const Text own = pathOf(*value, path);
        // Extracting removes the entry even if it is then ignored for not being a change. A second
        // value with the same path finds nothing.
        if (const auto state = states_.extract(own); state && (state.mapped().isChange || !onlyChanges))
            value->setSelected(state.mapped().isSelected);
        restore(childrenOf(*value), own, onlyChanges);
    }
}

void StateMap::forgetMissing(const SelectionValues& values, bool isPart)
{
    std::erase_if(states_, [&](const auto& entry) {
        const State& state = entry.second;
        // Returning true forgets the entry. States that the user didn't change always go, and with
        // isPart, the changed ones all stay.
        if (isPart || !state.isChange)
            return !state.isChange;
        const SelectionValues* level = &values;
        // Follows the stored way down through the list. For France and Paris, the entry goes if
        // France is missing, or if its children are loaded without Paris. It stays if France is
        // there but has no children loaded.
        for (const Ref<SelectionValue>& step : state.way) {
            const auto found = std::ranges::find_if(*level, isSameValue(step));
            if (found == level->end())
                return true;
            level = &childrenOf(**found);
            if (isNode(found->get()) && level->empty())
                return false;
        }
        return true;
    });
}

void StateMap::forgetBelow(const Text& path)
{
    // With the delimiter at the end, the path "A" doesn't match "AB", and the entry of the node
    // itself stays.
    const Text start = path + SelectionValue::PPATH_DELIMITER;
    std::erase_if(states_, [&](const auto& entry) { return entry.first.view().startsWith(start.view()); });
}

void StateMap::moveSelected(SelectionList& list, bool isFlat)
{
    for (const auto& [path, state] : states_) {
        if (!state.isSelected)
            continue;
        Ref<SelectionList> level(&list);
        // A flat list needs only the last step, the value itself. For a tree, the way France and
        // Paris adds France if it is missing and then looks for Paris among its children.
        for (std::size_t i = isFlat ? state.way.size() - 1 : 0; i < state.way.size(); ++i) {
            const Ref<SelectionValue>& step = state.way[i];
            const SelectionValues& known = valuesOf(level);
            const auto found = std::ranges::find_if(known, isSameValue(step));
            const Ref<SelectionValue> own = found == known.end() ? bareCopy(*step) : *found;
            // The test is repeated before the value is added, since adding may make the iterator
            // invalid.
            if (found == known.end()) {
                own->setSelected(true);
                level->addSelectionValue(own);
            }
            if (auto* node = as<CompositeSelectionValue>(own))
                level = node->getSelectionList();
        }
    }
    std::erase_if(states_, [](const auto& entry) { return entry.second.isSelected; });
}

}  // namespace fl
