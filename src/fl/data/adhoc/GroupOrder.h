#pragma once

#include "fl/XConstants.h"
#include "fl/XMLCloneable.h"

namespace fl {

class AggregateField;
class DataRef;
class XNamedGroupInfo;

// How the groups of a column are sorted, what becomes of the values of no named group, and the date level.
// An unset number is NaN.
class OrderInfo : public XMLCloneable, public platform::HasEquals
{
    CLASS_NAME(OrderInfo, XMLCloneable, "quorvane.fl.data.adhoc.OrderInfo")
public:
    // A third way beside GROUP_OTHERS and LEAVE_OTHERS: the values of no named group are dropped.
    static constexpr int DISCARD_OTHERS = 0;

    explicit OrderInfo(double sort = XConstants::SORT_ASC)
    {
        clear();
        type = sort;
    }

    // A sort order of `XConstants`, to which SORT_SPECIFIC may be added.
    double type;
    // The aggregate whose values the groups are sorted by, by position; -1 is none.
    double sortByCol;
    // How many steps of the date level make one group.
    double interval;
    // The date level, a date group of `XConstants`.
    double option;
    // What happens to the values of no named group.
    double others;
    Text otherLabel;
    Text orderValue;
    // The named groups, or none.
    Ref<XNamedGroupInfo> info;

    void clear();
    void clearInterval() { interval = option = 0; }
    void setSpecific(bool specific);
    // Whether a condition of the named groups is on that column.
    bool containsField(const Ref<DataRef>& field) const;

    bool parseXML(const Xml& element) override;
    // All but the named groups.
    bool equals(const Value& other) const override;

protected:
    void describe(Fields& f) override;
};

// Keeps the first or last N groups by an aggregate.
class TopNInfo : public XMLCloneable, public platform::HasText
{
    CLASS_NAME(TopNInfo, XMLCloneable, "quorvane.fl.data.adhoc.TopNInfo",
               "quorvane.report.internal.binding.TopNInfo")
public:
    TopNInfo() { clear(); }

    // The aggregate that ranks the groups: its position, -1 for none, and the aggregate itself, which never
    // travels.
    double index;
    Ref<AggregateField> fld;
    // 0 or less keeps all; NaN when unset.
    double topN;
    // Keeps the last N groups instead of the first.
    bool reverse;
    // Gathers all other groups into one.
    bool others;

    void clear();
    bool isBlank() const { return topN <= 0 || (index == -1 && !fld); }

    Text toText() const override;
    bool parseXML(const Xml& element) override;
    Ref<Object> clone() const override;

protected:
    void describe(Fields& f) override;
};

}  // namespace fl
