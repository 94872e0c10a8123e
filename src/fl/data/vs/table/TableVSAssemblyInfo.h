#pragma once

#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"

namespace fl {

class ColumnSelection;

// A table of detail rows under one header row.
class TableVSAssemblyInfo : public TableDataVSAssemblyInfo
{
    CLASS_NAME(TableVSAssemblyInfo, TableDataVSAssemblyInfo, "quorvane.fl.data.vs.TableVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.TableVSAssemblyInfo")
public:
    TableVSAssemblyInfo();

    // The columns that show, in their order.
    const Ref<ColumnSelection>& getColumnSelection() const { return columns_; }
    void setColumnSelection(const Ref<ColumnSelection>& columns) { columns_ = columns; }
    const Ref<ColumnSelection>& getHiddenColumns() const { return hidden_; }
    void setHiddenColumns(const Ref<ColumnSelection>& columns) { hidden_ = columns; }

    // Whether its rows are summarised, so that there are details behind them.
    virtual bool isSummaryTable() const { return isSummary_; }
    virtual void setSummaryTable(bool flag) { isSummary_ = flag; }
    // Whether its rows are kept in the sheet, where viewers may change them.
    bool isEmbeddedTable() const { return isEmbeddedTable_; }
    void setEmbeddedTable(bool flag) { isEmbeddedTable_ = flag; }
    int getMaxRows() const { return maxRows_; }
    void setMaxRows(int count) { maxRows_ = count; }

    // Whether it is a form, and what the user may then do.
    bool isForm() const { return isForm_.runtime; }
    bool isFormValue() const { return isForm_.design; }
    void setFormValue(bool flag) { isForm_.design = flag; }
    bool isInsert() const { return inserts_.runtime; }
    bool isInsertValue() const { return inserts_.design; }
    void setInsertValue(bool flag) { inserts_.design = flag; }
    bool isDel() const { return deletes_.runtime; }
    bool isDelValue() const { return deletes_.design; }
    void setDelValue(bool flag) { deletes_.design = flag; }
    bool isEdit() const { return edits_.runtime; }
    bool isEditValue() const { return edits_.design; }
    void setEditValue(bool flag) { edits_.design = flag; }

    Text getViewName() const override { return u"VSTable"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    void readColumns(const Xml& element);

    Ref<ColumnSelection> columns_;
    Ref<ColumnSelection> hidden_;
    Designed<bool> isForm_;
    Designed<bool> inserts_;
    Designed<bool> deletes_;
    Designed<bool> edits_;
    bool isSummary_ = false;
    bool isEmbeddedTable_ = false;
    std::int32_t maxRows_ = 0;
};

// A table whose rows are kept in the sheet.
class EmbeddedTableVSAssemblyInfo : public TableVSAssemblyInfo
{
    CLASS_NAME(EmbeddedTableVSAssemblyInfo, TableVSAssemblyInfo,
               "quorvane.fl.data.vs.EmbeddedTableVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.EmbeddedTableVSAssemblyInfo")
public:
    // Whether each edit goes to the server at once.
    bool isSubmitOnChange() const { return submits_.runtime; }
    bool isSubmitOnChangeValue() const { return submits_.design; }
    void setSubmitOnChangeValue(bool flag) { submits_.design = flag; }

    // Only a form can be sorted.
    Ref<SortInfo> getSortInfo() const override;
    bool isSummaryTable() const override { return false; }
    void setSummaryTable(bool) override {}
    bool supportsConditionList() const override { return false; }
    Text getViewName() const override { return u"VSEmbeddedTable"; }

protected:
    void describe(Fields& f) override;

private:
    Designed<bool> submits_;
};

}  // namespace fl
