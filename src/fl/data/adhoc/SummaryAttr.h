#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/EventDispatcher.h"

#include <vector>

namespace fl {

class AggregateField;
class BaseField;
class DataRef;

// A part of a report's binding: named properties, and listeners that hear of each edit. A copy has no
// listeners.
class DataAttr : public XMLCloneable, public EventDispatcher
{
    CLASS_NAME(DataAttr, XMLCloneable, "quorvane.fl.data.adhoc.DataAttr")
public:
    Map<Text> props = make<MapObject<Text>>();

    virtual void clear() { props->clear(); }
    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;
};

// The aggregates that a report's table computes, in order. One column may stand here several times, each with
// an index of its own.
class SummaryAttr : public DataAttr
{
    CLASS_NAME(SummaryAttr, DataAttr, "quorvane.fl.data.adhoc.SummaryAttr", "SummaryAttr")
public:
    using Aggregate = Ref<AggregateField>;

    // The formulas for a data type, the most usual ones first. The first entry is none, for no formula.
    static std::vector<Text> getFormulaList(const Text& dataType);

    // False for an aggregate that is here already. -1 and positions past the end mean the end; -2 and less
    // count back from there.
    bool addAggregate(const Aggregate& aggregate, int position = -1);
    bool removeAggregate(int position);
    bool setAggregate(int position, const Aggregate& aggregate);
    Aggregate getAggregate(int position) const;
    int getAggregateCount() const { return sums_->size(); }
    // The aggregates themselves, shared.
    const List<Aggregate>& getAllAggregates() const { return sums_; }

    // The first aggregate on that column, and the first that has the same index, too; -1 when there is none.
    int indexOfField(const Ref<DataRef>& field) const;
    int indexOfAggregate(const Aggregate& aggregate) const;
    bool containsAggregate(const Aggregate& aggregate) const { return indexOfAggregate(aggregate) >= 0; }
    bool containsFieldNameInSummary(const Ref<DataRef>& field) const { return indexOfField(field) >= 0; }
    Aggregate getAggregateFieldInSummary(const Ref<DataRef>& field) const
    {
        return getAggregate(indexOfField(field));
    }
    // Whether a formula takes that column as its second one.
    bool containsSecondFieldNameInSummary(const Ref<DataRef>& field) const;
    bool isPrecedingInSummary(const Aggregate& a, const Aggregate& b) const
    {
        return indexOfAggregate(a) < indexOfAggregate(b);
    }
    // A free index for one more aggregate on that column.
    double getNextHighestIndex(const Ref<DataRef>& field) const;

    bool canMoveup(const Aggregate& aggregate) const { return indexOfAggregate(aggregate) >= 1; }
    bool moveup(const Aggregate& aggregate);
    bool canMovedown(const Aggregate& aggregate) const;
    bool movedown(const Aggregate& aggregate);
    // Moves the aggregates on one column to another.
    void renameSummaryField(const Ref<DataRef>& from, const Ref<DataRef>& to);

    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    bool isPlace(int position) const { return position >= 0 && position < getAggregateCount(); }

    List<Aggregate> sums_ = make<ListObject<Aggregate>>();
};

}  // namespace fl
