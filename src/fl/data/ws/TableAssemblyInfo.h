#pragma once

#include "fl/data/ws/WSAssemblyInfo.h"
#include "fl/util/SimpleMap.h"

namespace fl {

class ColumnSelection;
class SourceInfo;

// The model of a worksheet's table.
class TableAssemblyInfo : public WSAssemblyInfo
{
    CLASS_NAME(TableAssemblyInfo, WSAssemblyInfo, "quorvane.fl.data.ws.TableAssemblyInfo",
               "quorvane.uql.asset.internal.TableAssemblyInfo")
public:
    TableAssemblyInfo();

    // All columns, also hidden ones.
    const Ref<ColumnSelection>& getPrivateColumnSelection() const { return privateColumns_; }
    void setPrivateColumnSelection(const Ref<ColumnSelection>& columns) { privateColumns_ = columns; }
    // The columns for other objects; the visible ones while the server named none.
    const Ref<ColumnSelection>& getPublicColumnSelection();
    void setPublicColumnSelection(const Ref<ColumnSelection>& columns) { publicColumns_ = columns; }
    // The formats of the columns in the detail pane by column name, as `VSCompositeFormat`. Callers edit it.
    SimpleMap& getFormatMap() { return formats_; }

    // -1 is no limit, NaN unset.
    double getMaxRows() const { return maxRows_; }
    void setMaxRows(double rows) { maxRows_ = rows; }
    double getMaxDisplayRows() const { return maxDisplayRows_; }
    void setMaxDisplayRows(double rows) { maxDisplayRows_ = rows; }
    bool isDistinct() const { return distinct_; }
    void setDistinct(bool distinct) { distinct_ = distinct; }
    // Whether it shows real data, the rows behind an object of a viewsheet, and its aggregates.
    bool isLiveData() const { return live_; }
    void setLiveData(bool live) { live_ = live; }
    bool isRuntime() const { return runtime_; }
    void setRuntime(bool runtime) { runtime_ = runtime; }
    bool isAggregate() const { return aggregate_; }
    void setAggregate(bool aggregate) { aggregate_ = aggregate; }
    bool isAggregateDefined() const { return hasAggregate_; }
    void setAggregateDefined(bool defined) { hasAggregate_ = defined; }
    bool isConditionDefined() const { return hasCondition_; }
    void setConditionDefined(bool defined) { hasCondition_ = defined; }
    // Whether its query can become part of another's SQL.
    bool isSQLMergeable() const { return mergeable_; }
    void setSQLMergeable(bool mergeable) { mergeable_ = mergeable; }
    bool isVisibleTable() const { return visibleTable_; }
    void setVisibleTable(bool visible) { visibleTable_ = visible; }
    // How long its query takes, as the server words it.
    const Text& getEstimatedTime() const { return estimatedTime_; }
    void setEstimatedTime(const Text& time) { estimatedTime_ = time; }

    virtual bool isEmbedded() const { return false; }

    void clear() override;

protected:
    void describe(Fields& f) override;

private:
    void readFormats(const Xml& element);
    void writeFormats(Xml element) const;

    Ref<ColumnSelection> privateColumns_;
    Ref<ColumnSelection> publicColumns_;
    double maxRows_ = -1;
    double maxDisplayRows_ = -1;
    bool distinct_ = false;
    bool live_ = false;
    bool runtime_ = false;
    bool aggregate_ = false;
    bool hasAggregate_ = false;
    bool hasCondition_ = false;
    bool mergeable_ = true;
    bool visibleTable_ = true;
    Text estimatedTime_ = u"";
    SimpleMap formats_;
};

// A table that holds its data itself.
class EmbeddedTableAssemblyInfo : public TableAssemblyInfo
{
    CLASS_NAME(EmbeddedTableAssemblyInfo, TableAssemblyInfo, "quorvane.fl.data.ws.EmbeddedTableAssemblyInfo",
               "quorvane.uql.asset.internal.EmbeddedTableAssemblyInfo")
public:
    // NaN when unset.
    double getRowCount() const { return rowCount_; }
    void setRowCount(double rows) { rowCount_ = rows; }
    bool isEmbedded() const override { return true; }

protected:
    void describe(Fields& f) override;

private:
    double rowCount_ = kNaN;
};

// A table over a data source.
class BoundTableAssemblyInfo : public TableAssemblyInfo
{
    CLASS_NAME(BoundTableAssemblyInfo, TableAssemblyInfo, "quorvane.fl.data.ws.BoundTableAssemblyInfo",
               "quorvane.uql.asset.internal.BoundTableAssemblyInfo")
public:
    BoundTableAssemblyInfo();

    const Ref<SourceInfo>& getSourceInfo() const { return source_; }
    void setSourceInfo(const Ref<SourceInfo>& source) { source_ = source; }

protected:
    void describe(Fields& f) override;

private:
    Ref<SourceInfo> source_;
};

// A table over a query in SQL.
class SQLBoundTableAssemblyInfo : public BoundTableAssemblyInfo
{
    CLASS_NAME(SQLBoundTableAssemblyInfo, BoundTableAssemblyInfo,
               "quorvane.fl.data.ws.SQLBoundTableAssemblyInfo",
               "quorvane.uql.asset.internal.SQLBoundTableAssemblyInfo")
};

}  // namespace fl
