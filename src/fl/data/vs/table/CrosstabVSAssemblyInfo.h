#pragma once

#include "fl/data/vs/table/TableDataVSAssemblyInfo.h"

namespace fl {

class DataRef;
class VSCrosstabInfo;
class VSCube;

// Has the binding of a crosstab.
class CrosstabDataVSAssemblyInfo
{
public:
    virtual Ref<VSCrosstabInfo> getVSCrosstabInfo() const = 0;
    virtual void setVSCrosstabInfo(const Ref<VSCrosstabInfo>& binding) = 0;

protected:
    ~CrosstabDataVSAssemblyInfo() = default;
};

// May be bound to a cube.
class CubeVSAssemblyInfo
{
public:
    virtual Ref<VSCube> getXCube() const = 0;
    virtual void setXCube(const Ref<VSCube>& cube) = 0;

protected:
    ~CubeVSAssemblyInfo() = default;
};

class CrosstabVSAssemblyInfo : public TableDataVSAssemblyInfo,
                               public CubeVSAssemblyInfo,
                               public CrosstabDataVSAssemblyInfo
{
    CLASS_NAME(CrosstabVSAssemblyInfo, TableDataVSAssemblyInfo, "quorvane.fl.data.vs.CrosstabVSAssemblyInfo",
               "quorvane.uql.viewsheet.internal.CrosstabVSAssemblyInfo")
public:
    Ref<VSCrosstabInfo> getVSCrosstabInfo() const override { return binding_; }
    void setVSCrosstabInfo(const Ref<VSCrosstabInfo>& binding) override { binding_ = binding; }
    Ref<VSCube> getXCube() const override { return cube_; }
    void setXCube(const Ref<VSCube>& cube) override { cube_ = cube; }
    // The kind of the cube's source; none without a cube.
    const Text& getCubeType() const { return cubeType_; }
    void setCubeType(const Text& type) { cubeType_ = type; }
    const Ref<ConditionList>& getRangeConditionList() const { return range_; }
    void setRangeConditionList(const Ref<ConditionList>& range) { range_ = range; }
    int getColumnCount() const { return columnCount_; }
    void setColumnCount(int count) { columnCount_ = count; }

    // Which sorts the server offers: by a measure, by a dimension, or by the columns of the result.
    bool isSortAggregate() const { return sortsByMeasure_; }
    void setSortAggregate(bool flag) { sortsByMeasure_ = flag; }
    bool isSortDimension() const { return sortsByDimension_; }
    void setSortDimension(bool flag) { sortsByDimension_ = flag; }
    bool isSortOnHeader() const { return sortsOnHeader_; }
    int getActions(const Ref<DataRef>&) const { return NOACTIONS; }

    Text getViewName() const override { return u"VSCrosstab"; }
    Text toText() const override;

protected:
    void describe(Fields& f) override;

private:
    Ref<ConditionList> range_;
    Ref<VSCube> cube_;
    Ref<VSCrosstabInfo> binding_;
    Text cubeType_;
    std::int32_t columnCount_ = 0;
    bool sortsByMeasure_ = false;
    bool sortsByDimension_ = false;
    bool sortsOnHeader_ = false;
};

}  // namespace fl
