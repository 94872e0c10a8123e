#pragma once

#include "fl/gui/designer/binding/TreeFields.h"

namespace fl {

class AggregateInfo;
class DataRef;
class TableDataVSAssemblyInfo;
class VSCrosstabInfo;

// The binding pane of a crosstab or a freehand table, as the list of fields beside it sees it. It takes up
// what it has a use for. As a `WSObserver` it also hears the data that is no tree.
class RightPane
{
public:
    // A tree has come. The entries are to be opened in it.
    virtual void getSourceColumns() {}
    virtual Entries appendFields() { return {}; }
    // Only for a tree that has columns of the bound source.
    virtual void processFields(const TreeFields& fields, const CalcChange& change, const Text& source) {}

    // The binding as it is edited, in place of the object's.
    virtual Ref<TableDataVSAssemblyInfo> getInfo() const { return {}; }
    virtual Ref<AggregateInfo> getAggregateInfo() const { return {}; }
    virtual Ref<VSCrosstabInfo> getCrosstabInfo() const { return {}; }

    // The field still comes in the role that it had until now.
    virtual void convertField(bool changesSource, const Ref<DataRef>& field) {}
    // Clears the binding of the cell that was dragged out of the pane.
    virtual void deleteCell() {}

protected:
    ~RightPane() = default;
};

// The payload of a cell that is dragged out of the binding pane of a freehand table.
class CalcCellTransferable
{
public:
    virtual RightPane* getCalcTablePane() const = 0;

protected:
    ~CalcCellTransferable() = default;
};

}  // namespace fl
