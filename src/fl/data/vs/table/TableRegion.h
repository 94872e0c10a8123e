#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Array2D.h"

namespace fl {

class TableCellBinding;
class TableDataPath;

// Rows of a freehand table that belong together, such as its header. Rows count from its own first one; a
// height or a row's binding of -1 is not set.
class TableRegion : public XMLCloneable, public platform::HasText
{
    CLASS_NAME(TableRegion, XMLCloneable, "quorvane.fl.data.vs.TableRegion")
public:
    // More rows or columns than anybody lays out by hand.
    static constexpr int kMostLines = 10'000;
    // The number of rows that an element says it has.
    static int rowCountOf(const Xml& element);

    int getRowCount() const { return int(heights_.size()); }
    int getColCount() const { return columns_; }
    // The element doesn't say how many columns there are: the layout does, before the region is read.
    void setColCount(int count) { columns_ = count; }
    bool isVisible() const { return isVisible_; }
    void setVisible(bool flag) { isVisible_ = flag; }
    const Ref<TableDataPath>& getPath() const { return path_; }

    int getRowHeight(int row) const;
    void setRowHeight(int row, double height);
    const std::vector<double>& getRowBinding() const { return rowBindings_; }
    Ref<TableCellBinding> getCellBinding(int row, int col) const;
    // The same, but a cell without a binding gets an empty text first.
    Ref<TableCellBinding> ensureCellBinding(int row, int col);
    void setCellBinding(int row, int col, const Ref<TableCellBinding>& binding);

    void insertRow(int row);
    void removeRow(int row);
    void insertColumn(int col);
    void removeColumn(int col);

    // None for a row or a cell without a path of its own.
    Ref<TableDataPath> getRowDataPath(int row) const;
    Ref<TableDataPath> getCellDataPath(int row, int col) const;

    void clear();
    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    Text toText() const override;

private:
    bool hasCell(int row, int col) const;

    Ref<TableDataPath> path_;
    std::vector<double> heights_;
    std::vector<double> rowBindings_;
    Ref<Array2D> bindings_ = make<Array2D>(0, 0);
    int columns_ = 0;
    bool isVisible_ = true;
    bool isVirtual_ = false;
};

// An attribute of a layout's element; 0 when it is missing.
int layoutNumber(const Xml& element, const char* name);

}  // namespace fl
