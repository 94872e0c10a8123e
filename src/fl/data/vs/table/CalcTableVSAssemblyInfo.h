#pragma once

#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"

namespace fl {

class AggregateInfo;
class TableLayout;

// A freehand table: its author has bound each cell by itself.
class CalcTableVSAssemblyInfo : public TableDataVSAssemblyInfo
{
    CLASS_NAME(CalcTableVSAssemblyInfo, TableDataVSAssemblyInfo,
               "quorvane.fl.data.vs.CalcTableVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.CalcTableVSAssemblyInfo")
public:
    const Ref<TableLayout>& getTableLayout() const { return layout_; }
    void setTableLayout(const Ref<TableLayout>& layout) { layout_ = layout; }
    const Ref<AggregateInfo>& getAggregateInfo() const { return aggregateInfo_; }
    void setAggregateInfo(const Ref<AggregateInfo>& info) { aggregateInfo_ = info; }

    // Headers don't scroll.
    int getHeaderRowCount() const { return headerRows_; }
    void setHeaderRowCount(int count) { headerRows_ = count; }
    int getHeaderColCount() const { return headerColumns_; }
    void setHeaderColCount(int count) { headerColumns_ = count; }
    int getTrailerRowCount() const { return trailerRows_; }
    void setTrailerRowCount(int count) { trailerRows_ = count; }
    int getTrailerColCount() const { return trailerColumns_; }
    void setTrailerColCount(int count) { trailerColumns_ = count; }
    // How many columns show at a time; 0 for all that fit.
    int getColumnCount() const { return columnCount_; }
    void setColumnCount(int count) { columnCount_ = count; }

    Text getViewName() const override { return u"VSCalcTable"; }

protected:
    void describe(Fields& f) override;

private:
    Ref<TableLayout> layout_;
    Ref<AggregateInfo> aggregateInfo_;
    std::int32_t headerRows_ = 1;
    std::int32_t headerColumns_ = 0;
    std::int32_t trailerRows_ = 0;
    std::int32_t trailerColumns_ = 0;
    std::int32_t columnCount_ = 0;
};

}  // namespace fl
