#pragma once

#include "fl/XConstants.h"
#include "fl/data/AbstractDataRef.h"
#include "fl/data/graph/XDimensionRef.h"
#include "fl/util/Designed.h"

namespace fl {

class ItemList;
class SimpleNamedGroupInfo;

// A row or column header of a crosstab, and the base of a chart's dimensions. Runtime values only come from
// the server, and go back to it.
class VSDimensionRef : public AbstractDataRef, public XDimensionRef, public virtual MixedEquals
{
    CLASS_NAME(VSDimensionRef, AbstractDataRef, "quorvane.fl.data.vs.VSDimensionRef",
               "quorvane.uql.viewsheet.VSDimensionRef")
public:
    VSDimensionRef();

    const Text& getColumnValue() const { return column_.design; }
    void setColumnValue(const Text& name) { column_.design = name; }
    const Text& getColumnRValue() const { return column_.runtime; }
    Text getDateLevelValue() const override { return dateLevel_.design; }
    void setDateLevelValue(const Text& level) override { dateLevel_.design = level; }
    const Text& getDateLevelRValue() const { return dateLevel_.runtime; }
    const Text& getSubTotalVisibleValue() const { return subTotal_.design; }
    void setSubTotalVisibleValue(const Text& text) { subTotal_.design = text; }
    const Text& getSubTotalVisibleRValue() const { return subTotal_.runtime; }

    // The ranking: "0" none, "9" the top and "10" the bottom N by a column, and what becomes of the others.
    const Text& getRankingOptionValue() const { return ranking_.design; }
    void setRankingOptionValue(const Text& text) { ranking_.design = text; }
    const Text& getRankingOptionRValue() const { return ranking_.runtime; }
    const Text& getRankingNValue() const { return rankingN_.design; }
    void setRankingNValue(const Text& text) { rankingN_.design = text; }
    const Text& getRankingNRValue() const { return rankingN_.runtime; }
    const Text& getRankingColValue() const { return rankingColumn_.design; }
    void setRankingColValue(const Text& name) { rankingColumn_.design = name; }
    const Text& getRankingColRValue() const { return rankingColumn_.runtime; }
    const Text& getGroupOthersValue() const { return others_.design; }
    void setGroupOthersValue(const Text& text) { others_.design = text; }
    const Text& getGroupOthersRValue() const { return others_.runtime; }

    double getOrder() const override { return order_; }
    void setOrder(double order) override { order_ = order; }
    Text getSortByColValue() const override { return sortBy_.design; }
    void setSortByColValue(const Text& name) override { sortBy_.design = name; }
    const Text& getSortByColRValue() const { return sortBy_.runtime; }
    // The values themselves; a new list when there is no manual order.
    Ref<ValueList> getManualOrderList() const;
    void setManualOrderList(const Ref<ValueList>& values);

    // A value that is the name of a group stands for that group's members. Without values the group is
    // removed.
    void setGroup(const Text& name, const List<Text>& values);
    List<Text> getGroup(const Text& name) const;
    bool containsGroup(const Text& name);
    bool removeGroup(const Text& name);
    int getGroupCount() const;
    const Ref<SimpleNamedGroupInfo>& getNamedGroupInfo() const { return groups_; }
    void setNamedGroupInfo(const Ref<SimpleNamedGroupInfo>& groups) { groups_ = groups; }
    // What the values are grouped for: "0" data, "1" colour, "2" shape, "3" size, "4" texture.
    const Text& getGroupType() const { return groupType_; }
    void setGroupType(const Text& type) { groupType_ = type; }

    Ref<DataRef> getDataRef() const override { return ref_; }
    Text getName() const override { return column_.design; }
    Text getFullName() const override { return fullName_; }
    Text getCaption() const override { return caption_.orElse(column_.design); }
    void setCaption(const Text& caption) { caption_ = caption; }
    int getRefType() const override { return refType_; }
    void setRefType(int type) { refType_ = type; }
    Text getDataType() const override;
    void setDataType(const Text& type) { dtype_ = type; }
    // Only the client knows the level; it never travels.
    int getColumnLevel() const { return level_; }
    void setColumnLevel(int level) { level_ = level; }
    bool isTimeSeries() const override { return isTimeSeries_; }
    void setTimeSeries(bool flag) override { isTimeSeries_ = flag; }
    bool isDynamic() const override;
    bool isDateTime() const override;
    void copyOptions(const Value& other) override;

    Text toString() const override { return ref_ ? ref_->toString() : column_.design; }
    // Compares the design values and the order.
    bool equals(const Value& other) const override;
    virtual bool equalsContent(const Value& other) const { return equals(other); }
    // The same, without the options that take no effect.
    bool mixedEquals(const Value& other) const override;

protected:
    void describe(Fields& f) override;

private:
    SimpleNamedGroupInfo& ensureGroups();

    Designed<Text> column_;
    Designed<Text> dateLevel_;
    Designed<Text> subTotal_;
    Designed<Text> others_;
    Designed<Text> ranking_;
    Designed<Text> rankingN_;
    Designed<Text> rankingColumn_;
    Designed<Text> sortBy_;
    Ref<DataRef> ref_;
    Ref<ItemList> manualOrder_;
    Ref<SimpleNamedGroupInfo> groups_;
    Text groupType_;
    Text caption_;
    Text dtype_;
    Text fullName_;
    double order_ = XConstants::SORT_ASC;
    std::int32_t refType_ = NONE;
    std::int32_t runtimeId_ = -1;
    int level_ = 0;
    bool isTimeSeries_ = true;
};

}  // namespace fl
