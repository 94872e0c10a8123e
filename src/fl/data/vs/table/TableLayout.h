#pragma once

#include "fl/data/vs/table/TableRegion.h"
#include "fl/data/vs/table/VSTableLens.h"
#include "fl/util/Geometry.h"

namespace fl {

// A freehand table as it was designed: regions of rows, the widths of its columns, and its merged cells. Rows
// count through all regions; a width or a height of -1 is not set.
class TableLayout : public XMLCloneable, public platform::HasText
{
    CLASS_NAME(TableLayout, XMLCloneable, "quorvane.fl.data.vs.TableLayout")
public:
    // Modes.
    static constexpr int NORMAL = 1;
    static constexpr int PLAIN = 2;
    static constexpr int CROSSTAB = 4;
    static constexpr int CALC = 8;
    static constexpr int MIN_WIDTH = 10;
    static constexpr int MIN_HEIGHT = 10;

    using Regions = std::vector<Ref<TableRegion>>;
    struct RegionIndex
    {
        Ref<TableRegion> region;
        int row = 0;
    };

    int getMode() const { return mode_; }
    const Regions& getHRegions() const { return hregions_; }
    const Regions& getVRegions() const { return vregions_; }
    // The regions whose path is of that type, among the horizontal ones when no list is given.
    Regions getRegions(double type, const Regions* regions = nullptr) const;
    bool isEmpty() const { return hregions_.empty() && vregions_.empty(); }
    int getColCount() const { return int(widths_.size()); }
    // The rows of the visible regions, or of all.
    int getRowCount(bool all = false) const;
    // The region is found with the hidden ones counted, but the row in it without them.
    std::optional<RegionIndex> getRegionIndex(int row) const;
    int convertToGlobalRow(const Ref<TableRegion>& region, int row) const;

    int getColWidth(int col) const;
    void setColWidth(int col, double width);
    int getRowHeight(int row) const;
    void setRowHeight(int row, double height);

    Ref<TableCellBinding> getCellBinding(int row, int col) const;
    // The same, but a cell without a binding gets an empty text first.
    Ref<TableCellBinding> ensureCellBinding(int row, int col);
    void setCellBinding(int row, int col, const Ref<TableCellBinding>& binding);
    // Each name once, row by row: those that the author gave, or with `runtime` those that formulas use.
    std::vector<Text> getCellNames(bool runtime) const;
    // The second of two cells that would have one name gets "_1" behind it.
    Text getRuntimeCellName(const Ref<TableCellBinding>& binding) const;

    // The size of the area that begins there.
    std::optional<Dimension> getCellSpan(int row, int col) const;
    // Areas that the new one crosses or covers go. An area that holds it stays, and takes it in.
    void setCellSpan(int row, int col, const std::optional<Dimension>& size);
    // The area around a cell: its anchor as seen from the cell, and its size from the cell on.
    std::optional<CellArea> findSpan(int row, int col) const;

    void insertRow(int row, bool after);
    void removeRow(int row);
    void insertColumn(int col);
    void removeColumn(int col);
    void removeEmptyRegions();

    Ref<TableDataPath> getRegionPath(const Ref<TableRegion>& region) const { return region->getPath(); }
    Ref<TableDataPath> getColDataPath(int col) const;
    Ref<TableDataPath> getRowDataPath(int row) const;
    Ref<TableDataPath> getCellDataPath(int row, int col) const;
    // Turns the path of a row into that of its region.
    static Ref<TableDataPath> fixPathForRegion(const TableDataPath& path);
    Ref<TableRegion> locateRegionByPath(const Ref<TableDataPath>& path) const;
    // -1 when no region has that path.
    int locateRow(const Ref<TableDataPath>& path) const;

    void clear();
    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;
    Text toText() const override;

private:
    bool hasSpanCell(int row, int col) const;
    // The bindings of the cells that no other one covers.
    std::vector<Ref<TableCellBinding>> shownBindings() const;
    Regions readRegions(const Xml& element) const;

    int mode_ = -1;
    Regions hregions_;
    Regions vregions_;
    std::vector<double> widths_;
    Ref<Array2D> spans_ = make<Array2D>(0, 0);
};

}  // namespace fl
