#pragma once

#include "fl/XMLCloneable.h"
#include "fl/util/Array2D.h"
#include "fl/util/XTable.h"

#include <functional>

namespace fl {

class HyperlinkEntry;

// A table of texts that travels with its data: row 0 is the header. A subclass may keep other cells.
class XEmbeddedTable : public XMLCloneable, public XTable, public DataSerializable
{
    CLASS_NAME(XEmbeddedTable, XMLCloneable, "quorvane.fl.data.ws.XEmbeddedTable",
               "quorvane.uql.util.XEmbeddedTable")
public:
    // Starts as two columns with a few texts.
    XEmbeddedTable();

    bool moreRows(int row) const override { return row >= 0 && row < getRowCount(); }
    int getRowCount() const override { return data_->getXlength(); }
    int getColCount() const override { return types_->size(); }
    int getHeaderRowCount() const override { return 1; }
    int getHeaderColCount() const override { return 0; }
    int getTrailerRowCount() const override { return 0; }
    int getTrailerColCount() const override { return 0; }

    // Cells that both sizes have keep their content; new columns hold strings.
    void setRowCount(int rows);
    void setColCount(int columns);
    void setDimension(int rows, int columns);

    Value getObject(int row, int col) const override { return data_->getValue(row, col); }
    void setObject(int row, int col, const Value& value) override { data_->setValue(row, col, value); }
    virtual Value getValue(int row, int col) const { return getObject(row, col); }
    // None for a cell without links.
    virtual List<Ref<HyperlinkEntry>> getHyperlinks(int row, int col) const;
    // A name of `XSchema`.
    Text getColType(int col) const override { return types_->at(col); }
    Text getDataType(int col) const { return getColType(col); }
    void setDataType(int col, const Text& type) { types_->at(col) = type; }

    // Neither moves the header, and neither does anything outside the table.
    void insertRow(int row);
    virtual void deleteRow(int row);
    // A column takes over the header and the type of the one that stood there.
    void insertCol(int col);
    void deleteCol(int col);

    // What the server calls a column; it travels in no form of this class.
    Text getColumnIdentifier(int col) const override;
    void setColumnIdentifier(int col, const Text& identifier) override;

    void dispose() override;

    Ref<Object> clone() const override;
    bool parseData(ByteReader& bytes) override;

protected:
    void describe(Fields& f) override;

    Ref<Array2D> data_;
    List<Text> types_;
    List<Text> identifiers_ = make<ListObject<Text>>();

private:
    // Where a cell of the new grid comes from, as row and column; outside the old one it is empty.
    using Source = std::function<std::pair<int, int>(int row, int col)>;
    void rearrange(int rows, int columns, const Source& source);
    void resize(int rows, int columns);
    void write(Xml element) const;
    bool read(const Xml& element, double rows, double columns);
    void readRow(const Xml& element, int row);

    Ref<Array2D> links_;
};

}  // namespace fl
