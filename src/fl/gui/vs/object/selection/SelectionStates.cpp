#include "fl/gui/vs/object/selection/SelectionStates.h"

namespace fl {

namespace {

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
    if (node)
        node->setSelectionList(make<SelectionList>());
    const Ref<SelectionValue> copy = dynamic_cast<SelectionValue*>(value.clone().get());
    if (node)
        node->setSelectionList(children);
    return copy;
}

void addSelected(const SelectionValues& values, SelectionList& flat)
{
    for (const Ref<SelectionValue>& value : values) {
        addSelected(childrenOf(*value), flat);
        if (value->isSelected())
            flat.addSelectionValue(bareCopy(*value));
    }
}

}  // namespace

const SelectionValues& valuesOf(const Ref<SelectionList>& list)
{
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

bool StateSnapshot::isOutdated() const
{
    return std::ranges::any_of(states_, [](const auto& known) {
        return known.first->isSelected() != bool(known.second & SelectionValue::STATE_SELECTED);
    });
}

void StateMap::remember(const SelectionValues& values, const Text& path)
{
    for (const Ref<SelectionValue>& value : values) {
        const Text key = path + u"/" + value->getLabel();
        selected_[key] = value->isSelected();
        remember(childrenOf(*value), key);
    }
}

void StateMap::restore(const SelectionValues& values)
{
    if (!isEmpty())
        write(values, {});
    selected_.clear();
}

void StateMap::write(const SelectionValues& values, const Text& path) const
{
    for (const Ref<SelectionValue>& value : values) {
        const Text key = path + u"/" + value->getLabel();
        if (const auto found = selected_.find(key); found != selected_.end())
            value->setSelected(found->second);
        write(childrenOf(*value), key);
    }
}

}  // namespace fl
