#pragma once

#include "fl/data/ws/XEmbeddedTable.h"

#include <map>
#include <optional>

namespace fl {

class FormatInfo;
class TableDataPath;
class VSCompositeFormat;

// Cells of a table by their top left one and their size.
struct CellArea
{
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    friend bool operator==(const CellArea&, const CellArea&) = default;
};

// A run of rows of a table, as the server has laid them out. Rows count from the block's first one; outside
// the block every answer is none.
class VSTableLens : public XEmbeddedTable
{
    CLASS_NAME(VSTableLens, XEmbeddedTable, "quorvane.fl.data.vs.VSTableLens",
               "quorvane.report.composition.VSTableLens")
public:
    // These stand in place of a format for the rows of a form that the user has added or changed.
    static constexpr int ADDED_FORMAT_INDEX = 128;
    static constexpr int CHANGED_FORMAT_INDEX = 256;

    // Formats, paths and links are kept once for a block, and named by their index.
    struct Cell
    {
        // What shows, and what an editor starts from.
        Text obj;
        Text value;
        // "+" down, "-" up.
        Text drillOp;
        // Row and column as the server numbers them. Look-ups go by the place in the block.
        std::int32_t r = 0;
        std::int16_t c = 0;
        std::int16_t fmtIdx = 0;
        std::int16_t pathIdx = 0;
        // The cell's list of links, and its own one in there.
        std::int16_t hyperlinksIdx = -1;
        std::int16_t hyperlinkIdx = -1;
        // Columns and rows that it covers, 0 where it is merged with none.
        std::int16_t spanWidth = 0;
        std::int16_t spanHeight = 0;
        bool img = false;
        bool html = false;
        bool editable = false;
        // The merged area that the cell belongs to, as seen from here.
        std::optional<CellArea> vsspan;
    };

    // The line under the table's last row.
    struct BottomBorder
    {
        std::int32_t style = 0;
        std::int32_t color = 0;
    };

    // Both are -1 until a block is read.
    int getRowCount() const override { return rows_; }
    int getColCount() const override { return columns_; }
    // The number of its first row in the table.
    int getStart() const { return start_; }

    const Cell* getCell(int row, int col) const
    {
        return row >= 0 && row < rows_ && col >= 0 && col < columns_ ? &cells_[place(row, col)] : nullptr;
    }
    Value getObject(int row, int col) const override;
    void setObject(int row, int col, const Value& text) override;
    Value getValue(int row, int col) const override;
    Ref<VSCompositeFormat> getFormat(int row, int col) const;
    void setFormat(int row, int col, const Ref<VSCompositeFormat>& format);
    Ref<TableDataPath> getTableDataPath(int row, int col) const;
    // A new list that the caller may change, never none.
    List<Ref<HyperlinkEntry>> getHyperlinks(int row, int col) const override;
    Ref<HyperlinkEntry> getHyperlink(int row, int col) const;
    // The height in lines of text. Here the row counts from the table's first one.
    std::optional<int> getLineCount(int tableRow) const;
    const Ref<FormatInfo>& getFormatInfo() const { return formatInfo_; }
    const std::vector<BottomBorder>& getBottomBorders() const { return bottomBorders_; }

    // What a form does to its rows until the server sends them again.
    void addRow(int row);
    void deleteRow(int row) override;
    void editCell(int row, int col, const Text& text);
    void setCell(int row, int col, const Text& text, const Text& value);

    void dispose() override;
    // False when no byte is left. A block that is cut short or contradicts itself throws.
    bool parseData(ByteReader& bytes) override;
    bool parseXML(const Xml& element) override;
    Xml writeXML(Xml parent) const override;

private:
    using Links = std::vector<Ref<HyperlinkEntry>>;

    std::size_t place(int row, int col) const
    {
        return std::size_t(row) * std::size_t(columns_) + std::size_t(col);
    }
    Cell& cellAt(int row, int col);
    const Links* linksOf(int row, int col) const;
    void setSize(int rows, int columns);
    void readShared(ByteReader& bytes);
    void readShared(const Xml& element);
    void writeShared(Xml element) const;

    int rows_ = -1;
    int columns_ = -1;
    int start_ = -1;
    std::vector<Cell> cells_;
    std::vector<std::int32_t> lines_;
    // The server chooses the indices.
    std::map<int, Ref<VSCompositeFormat>> formats_;
    std::map<int, Ref<TableDataPath>> paths_;
    std::map<int, Links> linkLists_;
    Ref<FormatInfo> formatInfo_;
    std::vector<BottomBorder> bottomBorders_;
};

}  // namespace fl
