#include "fl/data/ws/AggregateInfo.h"

#include "fl/util/Elements.h"
#include "fl/util/Fields.h"
#include "fl/util/Texts.h"

namespace fl {

namespace {

template <class T>
int lastPlace(const List<Ref<T>>& refs, const Ref<DataRef>& ref)
{
    int place = refs->size() - 1;
    while (place >= 0 && !refs->at(place)->equals(ref))
        --place;
    return place;
}

template <class T>
Ref<T> find(const List<Ref<T>>& refs, const Ref<DataRef>& ref)
{
    const int place = lastPlace(refs, ref);
    return place >= 0 ? refs->at(place) : Ref<T>();
}

template <class T>
void put(const List<Ref<T>>& refs, const Ref<T>& ref)
{
    const int place = lastPlace(refs, ref);
    if (place >= 0)
        refs->at(place) = ref;
    else
        refs->add(ref);
}

template <class T>
bool remove(const List<Ref<T>>& refs, const Ref<DataRef>& ref)
{
    const int place = Tool::indexOf(refs, ref);
    if (place >= 0)
        refs->removeAt(place);
    return place >= 0;
}

template <class T>
bool haveEqualContent(const List<Ref<T>>& refs, const List<Ref<T>>& others)
{
    return refs->size() == others->size() && std::all_of(refs->begin(), refs->end(), [&](const Ref<T>& ref) {
               return find(refs, ref)->equalsContent(find(others, ref));
           });
}

}  // namespace

Ref<GroupRef> AggregateInfo::getGroup(const Ref<DataRef>& ref) const
{
    return find(groups_, ref);
}

Ref<AggregateRef> AggregateInfo::getAggregate(const Ref<DataRef>& ref) const
{
    return find(aggregates_, ref);
}

bool AggregateInfo::addGroup(const Ref<GroupRef>& group)
{
    if (containsAggregate(group))
        return false;
    put(groups_, group);
    return true;
}

bool AggregateInfo::addAggregate(const Ref<AggregateRef>& aggregate)
{
    if (containsGroup(aggregate))
        return false;
    put(aggregates_, aggregate);
    return true;
}

bool AggregateInfo::removeGroup(const Ref<DataRef>& ref)
{
    return remove(groups_, ref);
}

bool AggregateInfo::removeAggregate(const Ref<DataRef>& ref)
{
    return remove(aggregates_, ref);
}

bool AggregateInfo::equalsContent(const Value& other) const
{
    const auto info = other.object<AggregateInfo>();
    return info && crosstab_ == info->crosstab_ && haveEqualContent(groups_, info->groups_) &&
           haveEqualContent(aggregates_, info->aggregates_);
}

void AggregateInfo::clear()
{
    removeGroups();
    removeAggregates();
    removeSecondaryAggregates();
    crosstab_ = false;
}

bool AggregateInfo::parseXML(const Xml& element)
{
    clear();
    return XMLCloneable::parseXML(element);
}

void AggregateInfo::describe(Fields& f)
{
    f.required("invalid group info found").plainElement("groupInfo");
    f.attribute("crosstab", crosstab_);
    if (f.isReading()) {
        if (!read(f.xml()))
            f.fail();
        return;
    }
    f.always().list("groups", "dataRef", groups_);
    f.always().list("aggregates", "dataRef", aggregates_);
    f.always().list("secondaryAggregates", "dataRef", secondary_);
}

bool AggregateInfo::read(const Xml& element)
{
    // The first two lists are taken by their places, whatever their names.
    const Xml groups = element.firstElement();
    const Xml aggregates = groups.nextElement();
    if (!groups.is("groups") || !aggregates.is("aggregates"))
        trace(u"invalid group info found");
    if (!aggregates || !Tool::parseChildren(groups, groups_) || !Tool::parseChildren(aggregates, aggregates_))
        return false;

    const Xml secondary = aggregates.nextElement();
    return !secondary.is("secondaryAggregates") || Tool::parseChildren(secondary, secondary_);
}

}  // namespace fl
