#pragma once

#include "fl/data/vs/selection/SelectionVSAssemblyInfo.h"

namespace fl {

class CompositeSelectionValue;
class SelectionList;

// Offers the values of one column.
class SelectionListVSAssemblyInfo : public SelectionBaseVSAssemblyInfo
{
    CLASS_NAME(SelectionListVSAssemblyInfo, SelectionBaseVSAssemblyInfo,
               "quorvane.fl.data.vs.SelectionListVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SelectionListVSAssemblyInfo")
public:
    SelectionListVSAssemblyInfo();

    const Ref<SelectionList>& getSelectionList() const { return values_; }
    void setSelectionList(const Ref<SelectionList>& values) { values_ = values; }
    const Ref<DataRef>& getDataRef() const { return column_; }
    void setDataRef(const Ref<DataRef>& column) { column_ = column; }
    List<Ref<DataRef>> getDataRefs() const override;
    const Text& getDependence() const { return dependence_; }
    void setDependence(const Text& text) { dependence_ = text; }
    // How many values stand side by side.
    double getColumnCount() const { return columnCount_; }
    void setColumnCount(double count) { columnCount_ = count; }
    // Whether the user made it from a chart or a table: it pops up unless a container holds it.
    bool isAdhocFilter() const { return isAdhocFilter_; }
    void setAdhocFilter(bool flag) { isAdhocFilter_ = flag; }

    Text getViewName() const override { return u"VSSelectionList"; }
    Text toText() const override;
    // The values stand behind the element, and win over those inside it.
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    Ref<SelectionList> values_;
    Ref<DataRef> column_;
    Text dependence_;
    double columnCount_ = 1;
    bool isAdhocFilter_ = false;
};

// Offers values in levels.
class SelectionTreeVSAssemblyInfo : public SelectionBaseVSAssemblyInfo
{
    CLASS_NAME(SelectionTreeVSAssemblyInfo, SelectionBaseVSAssemblyInfo,
               "quorvane.fl.data.vs.SelectionTreeVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SelectionTreeVSAssemblyInfo")
public:
    // What makes the levels: a column for each, or columns with the ids of parent and child.
    static constexpr int COLUMN = 1;
    static constexpr int ID = 2;

    SelectionTreeVSAssemblyInfo();

    double getMode() const { return mode_; }
    void setMode(double mode) { mode_ = mode; }
    // The root, whose children are the top level.
    const Ref<CompositeSelectionValue>& getCompositeSelectionValue() const { return root_; }
    void setCompositeSelectionValue(const Ref<CompositeSelectionValue>& root) { root_ = root; }
    // Whether all children go along with a node that is selected by id.
    bool isSelectChildren() const { return selectsChildren_; }
    void setSelectChildren(bool flag) { selectsChildren_ = flag; }
    // Whether it opens with every node expanded.
    bool isExpandAll() const { return isExpanded_; }
    void setExpandAll(bool flag) { isExpanded_ = flag; }

    // The columns of the levels; the list itself.
    List<Ref<DataRef>> getDataRefs() const override { return columns_; }
    void setDataRefs(const List<Ref<DataRef>>& columns) { columns_ = columns; }
    // The columns of the ids and of the labels.
    const Text& getParentID() const { return parentID_; }
    const Text& getParentIDValue() const { return parentIDValue_; }
    void setParentIDValue(const Text& column) { parentIDValue_ = column; }
    const Text& getID() const { return id_; }
    const Text& getIDValue() const { return idValue_; }
    void setIDValue(const Text& column) { idValue_ = column; }
    const Text& getLabel() const { return label_.runtime; }
    const Text& getLabelValue() const { return label_.design; }
    void setLabelValue(const Text& column) { label_.design = column; }

    Text getViewName() const override { return u"VSSelectionTree"; }
    Text toText() const override;
    // The root stands behind the element, and wins over the one inside it.
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

private:
    double mode_ = kNaN;
    Ref<CompositeSelectionValue> root_;
    bool selectsChildren_ = false;
    bool isExpanded_ = false;
    List<Ref<DataRef>> columns_ = make<ListObject<Ref<DataRef>>>();
    Text parentID_;
    Text parentIDValue_;
    Text id_;
    Text idValue_;
    Designed<Text> label_;
};

}  // namespace fl
