#pragma once

#include "fl/data/ws/AggregateRef.h"
#include "fl/data/ws/GroupRef.h"

namespace fl {

// What a table, crosstab or chart is grouped by and summarises. A column is a group or an aggregate, never
// both.
class AggregateInfo : public XMLCloneable, public AssetObject
{
    CLASS_NAME(AggregateInfo, XMLCloneable, "quorvane.fl.data.ws.AggregateInfo",
               "quorvane.uql.asset.AggregateInfo")
public:
    // These look for a column, and give none when nothing is on it.
    Ref<GroupRef> getGroup(const Ref<DataRef>& ref) const;
    Ref<AggregateRef> getAggregate(const Ref<DataRef>& ref) const;
    bool containsGroup(const Ref<DataRef>& ref) const { return bool(getGroup(ref)); }
    bool containsAggregate(const Ref<DataRef>& ref) const { return bool(getAggregate(ref)); }
    // These take an index instead.
    Ref<GroupRef> getGroup0(int index) const { return groups_->at(index); }
    Ref<AggregateRef> getAggregate0(int index) const { return aggregates_->at(index); }

    // The lists themselves, shared.
    const List<Ref<GroupRef>>& getGroups() const { return groups_; }
    const List<Ref<AggregateRef>>& getAggregates() const { return aggregates_; }
    int getGroupCount() const { return groups_->size(); }
    int getAggregateCount() const { return aggregates_->size(); }

    // Replaces what is on the same column, or adds at the end. False when the column is of the other kind
    // already.
    bool addGroup(const Ref<GroupRef>& group);
    bool addAggregate(const Ref<AggregateRef>& aggregate);
    // False when there was none.
    bool removeGroup(const Ref<DataRef>& ref);
    bool removeAggregate(const Ref<DataRef>& ref);
    void removeGroup0(int index) { groups_->removeAt(index); }
    void removeAggregate0(int index) { aggregates_->removeAt(index); }
    void removeGroups() { groups_ = make<ListObject<Ref<GroupRef>>>(); }
    void removeAggregates() { aggregates_ = make<ListObject<Ref<AggregateRef>>>(); }

    // Aggregates that stand apart: no count and no look-up covers them.
    const List<Ref<AggregateRef>>& getSecondaryAggregates() const { return secondary_; }
    void addSecondaryAggregate(const Ref<AggregateRef>& aggregate) { secondary_->add(aggregate); }
    void removeSecondaryAggregates() { secondary_ = make<ListObject<Ref<AggregateRef>>>(); }

    // A crosstab needs two groups and an aggregate.
    bool isCrosstab() const { return crosstab_ && getAggregateCount() > 0 && getGroupCount() > 1; }
    void setCrosstab(bool crosstab) { crosstab_ = crosstab; }
    bool isEmpty() const { return groups_->isEmpty() && aggregates_->isEmpty(); }

    // True for the same groups and aggregates in any order.
    bool equalsContent(const Value& other) const;

    void clear();
    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;

private:
    bool read(const Xml& element);

    List<Ref<GroupRef>> groups_ = make<ListObject<Ref<GroupRef>>>();
    List<Ref<AggregateRef>> aggregates_ = make<ListObject<Ref<AggregateRef>>>();
    List<Ref<AggregateRef>> secondary_ = make<ListObject<Ref<AggregateRef>>>();
    bool crosstab_ = false;
};

}  // namespace fl
