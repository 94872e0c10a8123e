#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Designed.h"

namespace fl {

class AggregateInfo;
class VSAggregateRef;
class VSDimensionRef;

// What a crosstab is bound to. The client edits the design lists; the runtime lists are what the server has
// grouped and summarised, and what shows.
class VSCrosstabInfo : public XMLCloneable, public AssetObject, public platform::HasText
{
    CLASS_NAME(VSCrosstabInfo, XMLCloneable, "quorvane.fl.data.vs.VSCrosstabInfo",
               "quorvane.uql.viewsheet.VSCrosstabInfo")
public:
    using Measures = List<Ref<VSAggregateRef>>;
    using Headers = List<Ref<VSDimensionRef>>;

    VSCrosstabInfo();

    const Measures& getAggregates() const { return measures_.design; }
    void setAggregates(const Measures& measures) { measures_.design = measures; }
    const Headers& getColHeaders() const { return columns_.design; }
    void setColHeaders(const Headers& headers) { columns_.design = headers; }
    const Headers& getRowHeaders() const { return rows_.design; }
    void setRowHeaders(const Headers& headers) { rows_.design = headers; }
    const Measures& getRuntimeAggregates() const { return measures_.runtime; }
    const Headers& getRuntimeColHeaders() const { return columns_.runtime; }
    const Headers& getRuntimeRowHeaders() const { return rows_.runtime; }
    bool isEmpty() const;

    const Text& getRowTotalVisibleValue() const { return rowTotals_.design; }
    void setRowTotalVisibleValue(const Text& text) { rowTotals_.design = text; }
    const Text& getRowTotalVisibleRValue() const { return rowTotals_.runtime; }
    const Text& getColTotalVisibleValue() const { return columnTotals_.design; }
    void setColTotalVisibleValue(const Text& text) { columnTotals_.design = text; }
    const Text& getColTotalVisibleRValue() const { return columnTotals_.runtime; }
    const Text& getPercentageByValue() const { return percentageBy_.design; }
    void setPercentageByValue(const Text& text) { percentageBy_.design = text; }
    const Text& getPercentageByRValue() const { return percentageBy_.runtime; }
    bool isFillBlankWithZero() const { return fillsWithZero_.runtime; }
    bool isFillBlankWithZeroValue() const { return fillsWithZero_.design; }
    void setFillBlankWithZeroValue(bool flag) { fillsWithZero_.design = flag; }
    // Whether several measures stand in columns, and not one under the other.
    bool isSummarySideBySide() const { return isSideBySide_.runtime; }
    bool isSummarySideBySideValue() const { return isSideBySide_.design; }
    void setSummarySideBySideValue(bool flag) { isSideBySide_.design = flag; }
    const Ref<AggregateInfo>& getAggregateInfo() const { return aggregateInfo_; }
    void setAggregateInfo(const Ref<AggregateInfo>& info) { aggregateInfo_ = info; }

    // The columns at the left and the rows at the top that hold headers.
    int getHeaderColCount() const;
    int getHeaderRowCount() const;

    Text toText() const override;

    // Whether periods are compared. Then the first header column names them, and no ref stands for it.
    bool isPeriod = false;

protected:
    void describe(Fields& f) override;

private:
    Ref<AggregateInfo> aggregateInfo_;
    Designed<Measures> measures_;
    Designed<Headers> columns_;
    Designed<Headers> rows_;
    Designed<Text> columnTotals_;
    Designed<Text> rowTotals_;
    Designed<Text> percentageBy_;
    Designed<bool> fillsWithZero_;
    Designed<bool> isSideBySide_;
};

}  // namespace fl
