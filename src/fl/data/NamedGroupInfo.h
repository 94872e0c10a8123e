#pragma once

#include "fl/XConstants.h"
#include "fl/XMLCloneable.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class ConditionList;

// Named groups of a column's values, each with the conditions of its values.
class NamedGroupInfo : public XMLCloneable,
                       public AssetObject,
                       public platform::HasEquals,
                       public platform::HasText
{
    CLASS_NAME(NamedGroupInfo, XMLCloneable, "quorvane.fl.data.NamedGroupInfo",
               "quorvane.uql.asset.NamedGroupInfo")
public:
    std::vector<Text> getGroups() const { return groups_.names(); }
    Ref<ConditionList> getGroupCondition(const Text& name) const;
    // Replaces the group of that name, or adds one at the end. None as the conditions removes the group.
    void setGroupCondition(const Text& name, const Ref<ConditionList>& conditions);
    // Inserts the group at that position, even beside another one of that name.
    void setGroupCondition(const Text& name, const Ref<ConditionList>& conditions, int position);
    void removeGroup(const Text& name) { groups_.remove(name); }
    // Swaps two groups. Does nothing when one of them isn't there.
    void exchange(int a, int b) { groups_.exchange0(a, b); }
    bool isEmpty() const { return groups_.isEmpty(); }

    // What happens to the values of no group: GROUP_OTHERS or LEAVE_OTHERS.
    int getOthers() const { return others_; }
    void setOthers(int mode) { others_ = mode; }

    bool equals(const Value& other) const override;
    // The names, a line each.
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    SimpleMap groups_;
    std::int32_t others_ = XConstants::GROUP_OTHERS;
};

}  // namespace fl
