/*
 * Looks up refs by name and gathers them from lists. Single refs may be null, but the lists are
 * used without a check and must exist.
 */
#include "fl/data/graph/ChartRef.h"

#include "fl/data/graph/ChartFields.h"

namespace fl {

Text fullNameOf(const Ref<DataRef>& ref)
{
    const auto* field = as<VSDataRef>(ref);
    return field ? field->getFullName() : Text();
}

bool hasFullName(const Ref<DataRef>& ref, const Text& fullName)
{
    // The cast matters for an empty name: fullNameOf also gives an empty text for refs of other
    // kinds, which must not match.
    return as<VSDataRef>(ref) && fullNameOf(ref) == fullName;
}

bool hasName(const Ref<DataRef>& ref, const Text& name)
{
    return ref && !as<ForeignRef>(ref) && ref->getName() == name;
}

List<Ref<DataRef>> designRefsOf(const Text& name, const List<Ref<DataRef>>& design,
                                const List<Ref<DataRef>>& runtime, int shift)
{
    const auto found = make<ListObject<Ref<DataRef>>>();
    for (int i = 0; i < design->size(); ++i) {
        const Ref<DataRef>& ref = design->at(i);
        // Design ref i belongs to runtime ref i + shift: with a shift of 1, design ref 0 is
        // compared with runtime ref 1. Only the upper end is checked, so the shift must not be
        // negative.
        const bool isDrawnSo = i + shift < runtime->size() && hasFullName(runtime->at(i + shift), name);
        if (hasName(ref, name) || (isDrawnSo && as<VSDataRef>(ref)))
            found->add(ref);
    }
    return found;
}

List<Ref<DataRef>> joined(std::initializer_list<List<Ref<DataRef>>> lists)
{
    const auto all = make<ListObject<Ref<DataRef>>>();
    for (const List<Ref<DataRef>>& refs : lists)
        all->items().insert(all->end(), refs->begin(), refs->end());
    return all;
}

std::vector<ChartAggregateRef*> aggregatesIn(const List<Ref<DataRef>>& refs)
{
    // The pointers are borrowed and last only as long as the refs are held elsewhere.
    std::vector<ChartAggregateRef*> aggregates;
    for (const Ref<DataRef>& ref : *refs) {
        if (auto* aggregate = as<ChartAggregateRef>(ref))
            aggregates.push_back(aggregate);
    }
    return aggregates;
}

Ref<DataRef> lastOf(const List<Ref<DataRef>>& refs)
{
    return refs->isEmpty() ? Ref<DataRef>() : refs->items().back();
}

}  // namespace fl
