#include "fl/data/ws/XEmbeddedTable.h"

#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/util/Codings.h"
#include "fl/util/Elements.h"
#include "fl/util/Fields.h"
#include "fl/util/XSchema.h"

namespace fl {

namespace {

using Links = ListObject<Ref<HyperlinkEntry>>;

constexpr std::pair<int, int> kNowhere = {-1, -1};

// The element tells its size, which may be a little more than what is there, as for rows without columns.
constexpr int kMostMissing = 1000;

void traceInvalid(const Text& message, const Xml& element)
{
    // This many characters are enough to see what came; a whole table would flood the log.
    constexpr qsizetype kTraced = 1000;
    trace(message + Text(QString::fromUtf8(element.write()).left(kTraced)));
}

}  // namespace

XEmbeddedTable::XEmbeddedTable()
    : data_(make<Array2D>(5, 2)),
      types_(listOf<Text>({XSchema::STRING, XSchema::STRING})),
      links_(make<Array2D>(5, 2))
{
    for (int row = 0; row < 5; ++row) {
        data_->setValue(row, 0, u"aa" + platform::numberText(row));
        data_->setValue(row, 1, u"bb" + platform::numberText(row));
    }
}

void XEmbeddedTable::rearrange(int rows, int columns, const Source& source)
{
    for (Ref<Array2D>* grid : {&data_, &links_}) {
        const auto moved = make<Array2D>(rows, columns);
        for (int row = 0; row < rows; ++row) {
            for (int col = 0; col < columns; ++col) {
                const auto [oldRow, oldCol] = source(row, col);
                if (oldRow >= 0 && oldRow < (*grid)->getXlength() && oldCol >= 0 &&
                    oldCol < (*grid)->getYlength())
                    moved->setValue(row, col, (*grid)->getValue(oldRow, oldCol));
            }
        }
        *grid = moved;
    }
}

void XEmbeddedTable::resize(int rows, int columns)
{
    rearrange(rows, columns, [](int row, int col) { return std::pair(row, col); });
}

void XEmbeddedTable::setRowCount(int rows)
{
    if (rows < 0)
        return trace(u"Invalid row count found!");
    resize(rows, getColCount());
}

void XEmbeddedTable::setColCount(int columns)
{
    if (columns < 0)
        return trace(u"Invalid column count found!");
    types_->items().resize(std::size_t(columns), XSchema::STRING);
    resize(getRowCount(), columns);
}

void XEmbeddedTable::setDimension(int rows, int columns)
{
    setRowCount(rows);
    setColCount(columns);
}

List<Ref<HyperlinkEntry>> XEmbeddedTable::getHyperlinks(int row, int col) const
{
    return links_->getValue(row, col).object<Links>();
}

void XEmbeddedTable::insertRow(int at)
{
    if (at <= 0 || at > getRowCount())
        return;
    rearrange(getRowCount() + 1, getColCount(), [at](int row, int col) {
        return row == at ? kNowhere : std::pair(row < at ? row : row - 1, col);
    });
}

void XEmbeddedTable::deleteRow(int at)
{
    if (at <= 0 || at >= getRowCount())
        return;
    rearrange(getRowCount() - 1, getColCount(),
              [at](int row, int col) { return std::pair(row < at ? row : row + 1, col); });
}

void XEmbeddedTable::insertCol(int at)
{
    if (at < 0 || at > getColCount())
        return;
    types_->insert(at, at < getColCount() ? getColType(at) : XSchema::STRING);
    rearrange(getRowCount(), getColCount(), [at](int row, int col) {
        return col == at && row > 0 ? kNowhere : std::pair(row, col <= at ? col : col - 1);
    });
}

void XEmbeddedTable::deleteCol(int at)
{
    if (at < 0 || at >= getColCount())
        return;
    types_->removeAt(at);
    rearrange(getRowCount(), getColCount(),
              [at](int row, int col) { return std::pair(row, col < at ? col : col + 1); });
}

Text XEmbeddedTable::getColumnIdentifier(int col) const
{
    return col >= 0 && col < identifiers_->size() ? identifiers_->at(col) : Text();
}

void XEmbeddedTable::setColumnIdentifier(int col, const Text& identifier)
{
    if (col < 0 || col >= getColCount())
        return;
    identifiers_->items().resize(std::size_t(getColCount()));
    identifiers_->at(col) = identifier;
}

void XEmbeddedTable::dispose()
{
    data_->clear();
    links_->clear();
    types_->clear();
    identifiers_->clear();
}

Ref<Object> XEmbeddedTable::clone() const
{
    const Ref<Object> copy = XMLCloneable::clone();
    // The element has no links, so the copy takes them from here.
    static_cast<XEmbeddedTable&>(*copy).links_ = links_->clone();
    return copy;
}

void XEmbeddedTable::describe(Fields& f)
{
    f.element("xEmbeddedTable", "classname");
    double rows = getRowCount();
    double columns = getColCount();
    f.attribute("row", rows);
    f.attribute("col", columns);
    if (f.isWriting())
        write(f.xml());
    else if (f.isReading() && !read(f.xml(), rows, columns))
        f.fail();
}

void XEmbeddedTable::write(Xml element) const
{
    Xml types = element.append("types");
    for (const Text& type : *types_)
        Tool::createVNode(types, "type", type);
    Xml values = element.append("values");
    for (int row = 0; row < getRowCount(); ++row) {
        Xml cells = values.append("row");
        for (int col = 0; col < getColCount(); ++col)
            Tool::createVNode(cells, "value", Tool::byteEncode(getObject(row, col).text()));
    }
}

bool XEmbeddedTable::read(const Xml& element, double rows, double columns)
{
    const std::vector<Xml> typeElements = element.child("types").childrenNamed("type");
    const std::vector<Xml> rowElements = element.child("values").childrenNamed("row");
    std::size_t cells = 0;
    for (const Xml& row : rowElements)
        cells += row.childrenNamed("value").size();
    const auto fits = [](double told, std::size_t found) {
        return told >= 0 && told <= double(found) + kMostMissing;
    };
    if (!fits(rows, rowElements.size()) || !fits(columns, typeElements.size()) ||
        !fits(rows * columns, cells))
        return false;

    if (columns != double(typeElements.size()))
        traceInvalid(u"Invalid types node found: ", element.child("types"));
    if (rows != double(rowElements.size()))
        traceInvalid(u"Invalid values node found: ", element.child("values"));

    types_ = make<ListObject<Text>>(std::vector<Text>(std::size_t(columns)));
    for (int i = 0; i < std::min(getColCount(), int(typeElements.size())); ++i)
        types_->at(i) = typeElements[std::size_t(i)].text();
    data_ = make<Array2D>(int(rows), int(columns));
    links_ = make<Array2D>(int(rows), int(columns));
    for (int row = 0; row < std::min(getRowCount(), int(rowElements.size())); ++row)
        readRow(rowElements[std::size_t(row)], row);
    return true;
}

void XEmbeddedTable::readRow(const Xml& element, int row)
{
    int col = 0;
    for (const Xml& value : named(element, "value")) {
        if (col < getColCount())
            data_->setValue(row, col, Tool::byteDecode(value.text()));
        ++col;
    }
    if (col != getColCount())
        traceInvalid(u"Invalid row node found: ", element);

    col = 0;
    for (const Xml& cell : named(element, "cellLink")) {
        const auto links = make<Links>();
        Tool::parseChildren(cell, links);
        if (col < getColCount() && !links->isEmpty())
            links_->setValue(row, col, links);
        ++col;
    }
}

namespace {

Value readLinks(ByteReader& bytes)
{
    const auto links = make<Links>();
    for (int left = bytes.readCount(5); left > 0; --left) {
        const auto link = make<HyperlinkEntry>();
        link->label = bytes.readText();
        link->link = bytes.readText();
        // The flag is true when there is no tooltip.
        if (!bytes.readFlag())
            link->tooltip = bytes.readText();
        links->add(link);
    }
    return links->isEmpty() ? Value() : Value(links);
}

}  // namespace

bool XEmbeddedTable::parseData(ByteReader& bytes)
{
    const int rows = bytes.readInt32();
    const int columns = bytes.readCount(2);
    types_ = make<ListObject<Text>>();
    for (int col = 0; col < columns; ++col)
        types_->add(bytes.readText());
    const bool hasLinks = !bytes.readFlag();
    // Each cell takes four bytes at least.
    if (rows < 0 || std::int64_t(rows) * std::max(columns, 1) > bytes.left() / 4 + kMostMissing)
        bytes.fail("a table is larger than its data");

    data_ = make<Array2D>(rows, columns);
    links_ = make<Array2D>(rows, columns);
    for (int row = 0; row < rows; ++row) {
        for (int col = 0; col < columns; ++col) {
            data_->setValue(row, col, bytes.readLongText());
            if (hasLinks)
                links_->setValue(row, col, readLinks(bytes));
        }
    }
    return true;
}

}  // namespace fl
