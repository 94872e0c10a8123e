#pragma once

#include "fl/data/DataRef.h"
#include "fl/data/vs/VSAssemblyInfo.h"

namespace fl {

// Filters the sheet by the values that the user selects.
class SelectionVSAssemblyInfo : public VSAssemblyInfo, public FloatableVSAssemblyInfo
{
    CLASS_NAME(SelectionVSAssemblyInfo, VSAssemblyInfo, "quorvane.fl.data.vs.SelectionVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SelectionVSAssemblyInfo")
public:
    SelectionVSAssemblyInfo();

    // The table that it filters, and the columns of it.
    const Text& getTableName() const { return table_; }
    void setTableName(const Text& name) { table_ = name; }
    double getSourceType() const { return sourceType_; }
    void setSourceType(double type) { sourceType_ = type; }
    virtual List<Ref<DataRef>> getDataRefs() const { return make<ListObject<Ref<DataRef>>>(); }
    // The server neither sends nor gets these.
    const Ref<ConditionList>& getConditionList() const { return conditions_; }
    void setConditionList(const Ref<ConditionList>& conditions) { conditions_ = conditions; }
    bool isHitsMV() const { return hitsMV_; }
    void setHitsMV(bool flag) { hitsMV_ = flag; }

    // Whether only one value can be selected.
    bool isSingleSelection() const { return isSingle_.runtime; }
    bool isSingleSelectionValue() const { return isSingle_.design; }
    void setSingleSelectionValue(bool flag);

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Text table_;
    double sourceType_ = -1;
    Ref<ConditionList> conditions_;
    bool hitsMV_ = false;
    Designed<bool> isSingle_;
    // Once the design value is set, the runtime value is out of date, and the server doesn't get it.
    bool isSingleChanged_ = false;
};

// Offers values in a list or under a title that opens one, each with a measure beside it.
class SelectionBaseVSAssemblyInfo : public SelectionVSAssemblyInfo,
                                    public CompositeVSAssemblyInfo,
                                    public DropDownVSAssemblyInfo
{
    CLASS_NAME(SelectionBaseVSAssemblyInfo, SelectionVSAssemblyInfo,
               "quorvane.fl.data.vs.SelectionBaseVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.SelectionBaseVSAssemblyInfo")
public:
    // A show type of `ViewsheetConstants`.
    int getShowType() const { return showType_.runtime; }
    void setShowType(int type) { showType_.runtime = type; }
    int getShowTypeValue() const { return showType_.design; }
    void setShowTypeValue(int type) { showType_.design = type; }
    // The height of the list in rows, without the title.
    double getListHeight() const override { return listHeight_; }
    void setListHeight(double rows) override { listHeight_ = platform::toInt32(rows); }
    // A sort order of `XConstants`.
    int getSortType() const { return sortType_.runtime; }
    void setSortType(int order) { sortType_.runtime = order; }
    int getSortTypeValue() const { return sortType_.design; }
    void setSortTypeValue(int order) { sortType_.design = order; }
    // Whether a change applies at once.
    bool isSubmitOnChange() const { return submits_.runtime; }
    bool isSubmitOnChangeValue() const { return submits_.design; }
    void setSubmitOnChangeValue(bool flag) { submits_.design = flag; }
    // Whether the blank value is left out.
    bool isSuppressBlankValue() const { return suppressesBlank_; }
    void setSuppressBlankValue(bool flag) { suppressesBlank_ = flag; }
    // What to search for when this info arrives.
    const Text& getSearch2() const { return search_; }

    // The measure, and the formula that aggregates it; none without one.
    const Text& getMeasure() const { return measure_.runtime; }
    const Text& getMeasureValue() const { return measure_.design; }
    void setMeasureValue(const Text& name) { measure_.design = name; }
    const Text& getFormulaValue() const { return formula_; }
    void setFormulaValue(const Text& formula) { formula_ = formula; }
    // Whether the measure shows as a text and as a bar, and how wide. With a negative width the view chooses.
    bool isShowText() const { return showsText_.runtime; }
    bool isShowTextValue() const { return showsText_.design; }
    void setShowTextValue(bool flag) { showsText_.design = flag; }
    int getMeasureSize() const { return textSize_; }
    void setMeasureSize(int width) { textSize_ = width; }
    bool isShowBar() const { return showsBar_.runtime; }
    bool isShowBarValue() const { return showsBar_.design; }
    void setShowBarValue(bool flag) { showsBar_.design = flag; }
    int getBarSize() const { return barSize_; }
    void setBarSize(int width) { barSize_ = width; }

    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Designed<std::int32_t> showType_;
    std::int32_t listHeight_ = 0;
    Designed<std::int32_t> sortType_;
    Designed<bool> submits_;
    bool suppressesBlank_ = false;
    Text search_;
    Designed<Text> measure_;
    Text formula_;
    Designed<bool> showsText_;
    std::int32_t textSize_ = 0;
    Designed<bool> showsBar_;
    std::int32_t barSize_ = 0;
};

}  // namespace fl
