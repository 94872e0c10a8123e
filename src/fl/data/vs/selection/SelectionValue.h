#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

class SelectionList;
class VSCompositeFormat;

// A text that the user reads, and the one that tells the server what is meant.
class VSValue : public XMLCloneable,
                public AssetObject,
                public DataSerializable,
                public platform::HasEquals,
                public platform::HasText
{
    CLASS_NAME(VSValue, XMLCloneable, "quorvane.fl.data.vs.VSValue", "quorvane.uql.viewsheet.VSValue")
public:
    // Stands for all values.
    static constexpr char16_t ALL[] = u"__all__";

    explicit VSValue(const Text& label = {}, const Text& value = {}) : label_(label), value_(value) {}

    const Text& getLabel() const { return label_; }
    const Text& getValue() const { return value_; }
    bool isAll() const { return value_ == ALL; }

    // A subclass asks more of the other value: a plain value may equal one of a subclass, but not the
    // reverse.
    bool equals(const Value& other) const override;
    Text toText() const override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    Text label_;
    Text value_;
};

// One value to filter by.
class SelectionValue : public VSValue
{
    CLASS_NAME(SelectionValue, VSValue, "quorvane.fl.data.vs.SelectionValue",
               "quorvane.uql.viewsheet.SelectionValue")
public:
    // Chosen by the user; implied and ruled out by the present selections.
    static constexpr int STATE_SELECTED = 1;
    static constexpr int STATE_INCLUDED = 2;
    static constexpr int STATE_EXCLUDED = 4;

    // Stands between the labels of a `ppath`.
    static constexpr char16_t PPATH_DELIMITER[] = u"^_^";

    using VSValue::VSValue;

    int getState() const { return state_; }
    void setState(int bits) { state_ = bits; }
    bool isSelected() const { return state_ & STATE_SELECTED; }
    bool isIncluded() const { return state_ & STATE_INCLUDED; }
    bool isExcluded() const { return state_ & STATE_EXCLUDED; }
    void setSelected(bool flag) { state_ = flag ? state_ | STATE_SELECTED : state_ & ~STATE_SELECTED; }
    // The depth in a tree.
    int getLevel() const { return level_; }
    void setLevel(int level) { level_ = level; }

    // Values that name the same index of their list's formats share one. The index is -1 for none.
    const Ref<VSCompositeFormat>& getFormat() const { return format_; }
    void setFormat(const Ref<VSCompositeFormat>& format) { format_ = format; }
    int getFormatIndex() const { return formatIndex_; }
    // The measure of the value, as a text beside it and as the length of a bar.
    const Text& getMeasureLabel() const { return measureLabel_; }
    double getMeasureValue() const { return measure_; }

    bool equals(const Value& other) const override;
    Text toText() const override;
    bool parseData(ByteReader& bytes) override;

    // What views note on the values that they list: the row that loads more values, the one that stands for
    // the hidden excluded ones, who draws the value, its parent in a tree, and its path by values and by
    // indexes.
    bool isMore = false;
    bool isOthers = false;
    Weak<Object> cell;
    Weak<SelectionValue> parent;
    Text ppath;
    Text pid;

protected:
    void describe(Fields& f) override;

private:
    std::int32_t state_ = 0;
    std::int32_t level_ = 0;
    std::int32_t formatIndex_ = -1;
    double measure_ = kNaN;
    Ref<VSCompositeFormat> format_;
    Text measureLabel_;
};

// A node of a selection tree.
class CompositeSelectionValue : public SelectionValue
{
    CLASS_NAME(CompositeSelectionValue, SelectionValue, "quorvane.fl.data.vs.CompositeSelectionValue",
               "quorvane.uql.viewsheet.CompositeSelectionValue")
public:
    explicit CompositeSelectionValue(const Text& label = {}, const Text& value = {});

    // Empty while the children haven't been loaded.
    const Ref<SelectionList>& getSelectionList() const { return list_; }
    void setSelectionList(const Ref<SelectionList>& list) { list_ = list; }

    // Finds a value below this node by the indexes that lead to it, such as "3.1". The search ends at a value
    // without children.
    Ref<SelectionValue> getNode(const Text& pid) const;
    // Finds it by the labels that lead to it.
    Ref<SelectionValue> getNodePPath(const Text& ppath) const;

    Text toText() const override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    Ref<SelectionList> list_;
};

}  // namespace fl
