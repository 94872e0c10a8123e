/*
 * Keeps named groups of conditions in one ordered map and carries them to and from XML. The groups
 * are written and read by hand in describe, which serves both directions, and reading goes through
 * setGroupCondition.
 */
#include "fl/data/NamedGroupInfo.h"

#include "fl/data/ConditionList.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"

namespace fl {

Ref<ConditionList> NamedGroupInfo::getGroupCondition(const Text& name) const
{
    return groups_.get(name).object<ConditionList>();
}

void NamedGroupInfo::setGroupCondition(const Text& name, const Ref<ConditionList>& conditions)
{
    groups_.put(name, conditions);
}

void NamedGroupInfo::setGroupCondition(const Text& name, const Ref<ConditionList>& conditions, int position)
{
    groups_.put(name, conditions, position);
}

void NamedGroupInfo::describe(Fields& f)
{
    f.element("namedGroupInfo");
    f.kept().attribute("others", others_);
    if (f.isWriting()) {
        Xml element = f.xml();
        for (const auto& [name, conditions] : groups_) {
            Xml group = element.append("oneGroup");
            Tool::createVNode(group, "group", name);
            conditions.object<ConditionList>()->writeXML(group);
        }
    } else if (f.isReading()) {
        for (const Xml& group : named(f.xml(), "oneGroup")) {
            const auto conditions = make<ConditionList>();
            // One group with unreadable conditions fails the whole read; the groups before it stay
            // in the map.
            if (!conditions->parseXML(group.child("conditions")))
                return f.fail();
            // Put by name, so if two elements name the same group, the later conditions replace
            // the earlier ones.
            setGroupCondition(group.child("group").text(), conditions);
        }
    }
}

bool NamedGroupInfo::equals(const Value& other) const
{
    const auto info = other.object<NamedGroupInfo>();
    // The names are compared in order, so A, B differs from B, A. Equal names also mean equally
    // many groups, which std::equal below relies on, as it gets no end for the second list.
    if (!info || others_ != info->others_ || getGroups() != info->getGroups())
        return false;
    const std::vector<Value> conditions = groups_.values();
    const std::vector<Value> theirs = info->groups_.values();
    return std::equal(conditions.begin(), conditions.end(), theirs.begin(), looseEquals);
}

Text NamedGroupInfo::toText() const
{
    QStringList names;
    for (const Text& name : getGroups())
        names += name.string();
    return Text(names.join(u'\n'));
}

}  // namespace fl
