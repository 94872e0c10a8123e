#pragma once

#include "fl/XConstants.h"
#include "fl/data/ws/WrapperRef.h"

namespace fl {

class OrderInfo;
class SimpleNamedGroupInfo;
class TopNInfo;

// A column that a table is grouped by.
class GroupRef : public WrapperRef
{
    CLASS_NAME(GroupRef, WrapperRef, "quorvane.fl.data.ws.GroupRef", "quorvane.uql.asset.GroupRef")
public:
    explicit GroupRef(const Ref<DataRef>& ref = {});

    // The date level, a date group of `XConstants`.
    int getDateGroup() const { return dateGroup_; }
    void setDateGroup(int group) { dateGroup_ = group; }
    // Named groups: by the name of the worksheet's assembly that holds them, or given here.
    const Text& getNamedGroupAssembly() const { return assembly_; }
    void setNamedGroupAssembly(const Text& name) { assembly_ = name.isFilled() ? name : Text(); }
    const Ref<SimpleNamedGroupInfo>& getNamedGroupInfo() const { return groups_; }
    void setNamedGroupInfo(const Ref<SimpleNamedGroupInfo>& groups) { groups_ = groups; }
    // Ascending by default.
    const Ref<OrderInfo>& getOrderInfo() const { return order_; }
    void setOrderInfo(const Ref<OrderInfo>& order) { order_ = order; }
    const Ref<TopNInfo>& getTopN() const { return topN_; }
    void setTopN(const Ref<TopNInfo>& topN) { topN_ = topN; }

    // Where the column comes from, in the terms of `SourceInfo`.
    Text source;
    Text prefix;
    double type = kNaN;

    // Compares column, date level and named assembly.
    bool equalsContent(const Value& other) const;
    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    std::int32_t dateGroup_ = XConstants::NONE_DATE_GROUP;
    Text assembly_;
    Ref<SimpleNamedGroupInfo> groups_;
    Ref<OrderInfo> order_;
    Ref<TopNInfo> topN_;
};

}  // namespace fl
