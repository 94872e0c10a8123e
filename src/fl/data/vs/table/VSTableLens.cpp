/*
 * Holds one block of table rows, filled from a binary stream or from XML, answers look-ups by row
 * and column, and applies a form's edits to it. The cells lie row after row in one vector whose
 * length must stay rows_ times columns_, since place() turns a row and column into an offset
 * there. Cells carry only indices into the maps of formats, paths and link lists, which are
 * resolved at look-up, so an index without an entry answers none. Both readers size the block with
 * setSize before they fill cells and then read the shared parts. Edits mark cells with special
 * format indices that getFormat translates.
 */
#include "fl/data/vs/table/VSTableLens.h"

#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/util/Codings.h"
#include "fl/util/Elements.h"

namespace fl {

namespace {

using Cell = VSTableLens::Cell;

// The server sends the looks of changed and of added rows under these indices.
constexpr int kChangedFormat = 0;
constexpr int kAddedFormat = 1;
// The bytes of a cell that has no optional part.
constexpr int kLeastCell = 20;
// A cell of twenty bytes takes two hundred in memory.
constexpr int kMostCells = 500'000;
// The last row at which a block may start, far enough from the end of the numbers that no row after it
// overflows.
constexpr int kLastStart = 1 << 30;

// Uses find rather than operator[], which would add an empty entry for an unknown index and could
// not be called on a const map.
template <class T>
Ref<T> sharedAt(const std::map<int, Ref<T>>& shared, int index)
{
    const auto found = shared.find(index);
    return found == shared.end() ? nullptr : found->second;
}

// In the binary form, the flag before an optional part is true when the part is absent.
bool follows(ByteReader& bytes)
{
    return !bytes.readFlag();
}

// The fields must be read in exactly this order, as the stream has no names. A part that is absent
// leaves the default of Cell, such as -1 for both link indices.
void readCell(ByteReader& bytes, Cell& cell)
{
    cell.r = bytes.readInt32();
    cell.c = bytes.readInt16();
    cell.editable = bytes.readFlag();
    cell.fmtIdx = bytes.readInt16();
    cell.pathIdx = bytes.readInt16();
    if (follows(bytes)) {
        cell.hyperlinksIdx = bytes.readInt16();
        cell.hyperlinkIdx = bytes.readInt16();
    }
    if (follows(bytes)) {
        cell.spanWidth = bytes.readInt16();
        cell.spanHeight = bytes.readInt16();
    }
    cell.img = bytes.readFlag();
    cell.html = bytes.readFlag();
    if (follows(bytes))
        cell.obj = bytes.readLongText();

    constexpr int kNoValue = 0, kSameAsText = 1;
    // Kind 0 leaves the value unset, 1 copies the text read just before, and any other kind is
    // followed by a text of its own. That is why obj has to be read first.
    if (const int kind = bytes.readInt8(); kind != kNoValue)
        cell.value = kind == kSameAsText ? cell.obj : bytes.readText();
    // Braces evaluate their items from left to right, so the four numbers land in x, y, width and
    // height in stream order. Call parentheses would not promise that order.
    if (follows(bytes))
        cell.vsspan = CellArea{bytes.readInt16(), bytes.readInt16(), bytes.readInt16(), bytes.readInt16()};
    cell.drillOp = bytes.readText();
}

template <class T>
void readIndexed(ByteReader& bytes, std::map<int, Ref<T>>& shared)
{
    // The count is read once, when the loop starts. An index that comes twice keeps the later
    // entry.
    for (int left = bytes.readCount(8); left > 0; --left) {
        const int index = bytes.readInt32();
        const auto entry = make<T>();
        // An entry goes into the map only after it has been read whole.
        if (!entry->parseData(bytes))
            bytes.fail("a part of a block of rows can't be read");
        shared[index] = entry;
    }
}

// The fallback serves only a missing attribute; one that is present goes through the platform's
// conversion to a 32-bit integer.
int numberOf(const Xml& element, const char* name, int whenMissing = 0)
{
    return element.hasAttribute(name) ? platform::toInt32(platform::readInt(element.attributeBytes(name)))
                                      : whenMissing;
}

// A flag is true only when its attribute reads exactly "true"; missing or anything else gives
// false.
Cell cellOf(const Xml& element)
{
    const auto flag = [&](const char* name) { return element.attributeBytes(name) == "true"; };
    const Xml span = element.child("span");
    Cell cell;
    cell.r = numberOf(element, "r");
    cell.c = std::int16_t(numberOf(element, "c"));
    cell.editable = flag("editable");
    cell.img = flag("img");
    cell.html = flag("html");
    cell.fmtIdx = std::int16_t(numberOf(element, "format"));
    cell.pathIdx = std::int16_t(numberOf(element, "datapath"));
    cell.drillOp = element.attribute("drillop");
    // Missing link indices must become -1, not 0, because 0 is a valid index and would give the
    // cell the links of list 0.
    cell.hyperlinksIdx = std::int16_t(numberOf(element, "hyperlinks", -1));
    cell.hyperlinkIdx = std::int16_t(numberOf(element, "hyperlink", -1));
    cell.spanWidth = std::int16_t(numberOf(span, "width"));
    cell.spanHeight = std::int16_t(numberOf(span, "height"));
    if (const Xml area = element.child("vsspan"))
        cell.vsspan = {numberOf(area, "x"), numberOf(area, "y"), numberOf(area, "width"),
                       numberOf(area, "height")};
    // An empty text element gives an empty text, while a missing one leaves obj unset. writeCell
    // keeps the two apart by writing the element only when there is a text.
    if (const Xml text = element.child("text"))
        cell.obj = text.text().orElse(u"");
    return cell;
}

void writeCell(Xml element, const Cell& cell)
{
    element.setAttribute("r", cell.r);
    element.setAttribute("c", cell.c);
    element.setAttribute("editable", cell.editable);
    element.setAttribute("format", cell.fmtIdx);
    element.setAttribute("datapath", cell.pathIdx);
    element.setAttribute("hyperlinks", cell.hyperlinksIdx);
    element.setAttribute("hyperlink", cell.hyperlinkIdx);
    Xml span = element.append("span");
    span.setAttribute("width", cell.spanWidth);
    span.setAttribute("height", cell.spanHeight);
    if (cell.obj)
        Tool::createVNode(element, "text", cell.obj);
}

template <class T>
void readIndexed(const Xml& element, const char* name, const char* content, std::map<int, Ref<T>>& shared)
{
    // An entry without the inner content element is skipped and leaves no index behind. An entry
    // without an index attribute counts as 0.
    for (const Xml& entry : named(element, name)) {
        if (const Xml inner = entry.child(content))
            (shared[numberOf(entry, "index")] = make<T>())->parseXML(inner);
    }
}

// Returns the new element so that the caller can write the shared object inside it, which is the
// nesting that readIndexed expects.
Xml appendIndexed(Xml parent, const char* name, int index)
{
    Xml entry = parent.append(name);
    entry.setAttribute("index", index);
    return entry;
}

}  // namespace

// The way in for changes: a place outside the block throws here, while the getters answer none.
// The reference lasts only until rows are added or removed, since that moves the cells.
Cell& VSTableLens::cellAt(int row, int col)
{
    if (!getCell(row, col))
        throw Missing("no such cell in the block");
    return cells_[place(row, col)];
}

Value VSTableLens::getObject(int row, int col) const
{
    const Cell* cell = getCell(row, col);
    return cell ? cell->obj : Text();
}

void VSTableLens::setObject(int row, int col, const Value& text)
{
    cellAt(row, col).obj = text.text();
}

Value VSTableLens::getValue(int row, int col) const
{
    const Cell* cell = getCell(row, col);
    return cell ? cell->value : Text();
}

Ref<VSCompositeFormat> VSTableLens::getFormat(int row, int col) const
{
    const Cell* cell = getCell(row, col);
    if (!cell)
        return {};
    // The two marks are no keys to look up as they stand: 128 leads to shared format 1 and 256 to
    // shared format 0. Other indices are used directly.
    if (cell->fmtIdx == ADDED_FORMAT_INDEX)
        return sharedAt(formats_, kAddedFormat);
    return sharedAt(formats_, cell->fmtIdx == CHANGED_FORMAT_INDEX ? kChangedFormat : cell->fmtIdx);
}

void VSTableLens::setFormat(int row, int col, const Ref<VSCompositeFormat>& format)
{
    Cell& cell = cellAt(row, col);
    // A format equal to one already kept reuses its index, so cells that look alike share one
    // entry.
    auto found =
        std::ranges::find_if(formats_, [&](const auto& entry) { return entry.second->equals(format); });
    if (found == formats_.end()) {
        // A new format gets the index after the highest one: with 0, 1 and 5 in use it becomes 6,
        // and in an empty map 0. The cap keeps the result within the 16 bits of fmtIdx.
        const int last = formats_.empty() ? -1 : std::min<int>(formats_.rbegin()->first, INT16_MAX - 1);
        found = formats_.insert_or_assign(last + 1, format).first;
    }
    cell.fmtIdx = std::int16_t(found->first);
}

Ref<TableDataPath> VSTableLens::getTableDataPath(int row, int col) const
{
    const Cell* cell = getCell(row, col);
    return cell ? sharedAt(paths_, cell->pathIdx) : nullptr;
}

// The pointer leads into linkLists_, so it must not be kept across a change to that map.
const VSTableLens::Links* VSTableLens::linksOf(int row, int col) const
{
    const Cell* cell = getCell(row, col);
    const auto found =
        cell && cell->hyperlinksIdx >= 0 ? linkLists_.find(cell->hyperlinksIdx) : linkLists_.end();
    return found == linkLists_.end() ? nullptr : &found->second;
}

List<Ref<HyperlinkEntry>> VSTableLens::getHyperlinks(int row, int col) const
{
    const Links* links = linksOf(row, col);
    return make<ListObject<Ref<HyperlinkEntry>>>(links ? *links : Links());
}

Ref<HyperlinkEntry> VSTableLens::getHyperlink(int row, int col) const
{
    const Links* links = linksOf(row, col);
    // A list is found only for a cell inside the block, so getCell can't return null here.
    const int index = links ? getCell(row, col)->hyperlinkIdx : -1;
    return index >= 0 && index < int(links->size()) ? (*links)[std::size_t(index)] : nullptr;
}

std::optional<int> VSTableLens::getLineCount(int tableRow) const
{
    // Subtracts in 64 bits because start_ is -1 before a block is read, and the largest int minus
    // -1 would overflow. With start_ at 100, table row 103 gives entry 3, and row 99 gives -1 and
    // so none.
    const std::int64_t row = std::int64_t(tableRow) - start_;
    if (row < 0 || row >= std::ssize(lines_))
        return {};
    return lines_[std::size_t(row)];
}

// Does nothing before a block is read. The new cells take only their data paths from a
// neighbouring row: in a block of four, a row added at 0 follows row 1, and one added at 3 follows
// row 2.
void VSTableLens::addRow(int row)
{
    if (rows_ < 0)
        return;
    // A row past the end is appended: with three rows, 10 becomes 3.
    row = std::clamp(row, 0, rows_);

    // The first row may be the header, which is no pattern for data.
    const int pattern = rows_ == 1 ? 0 : row == 0 ? 1 : row - 1;
    std::vector<Cell> added(std::size_t(columns_),
                            {.obj = u"", .fmtIdx = ADDED_FORMAT_INDEX, .editable = true});
    for (int col = 0; col < columns_; ++col) {
        if (const Cell* old = getCell(pattern, col))
            added[std::size_t(col)].pathIdx = old->pathIdx;
    }
    // For an append, place() gives the size of the vector, which is a valid point to insert at.
    // The row count must go up together with the cells.
    cells_.insert(cells_.begin() + std::ptrdiff_t(place(row, 0)), added.begin(), added.end());
    ++rows_;
}

void VSTableLens::deleteRow(int row)
{
    if (row < 0 || row >= rows_)
        return;
    const auto first = cells_.begin() + std::ptrdiff_t(place(row, 0));
    cells_.erase(first, first + columns_);
    --rows_;
}

// Editing one cell marks its whole row as changed, but cells of an added row keep their mark, so
// the row still counts as added.
void VSTableLens::editCell(int row, int col, const Text& text)
{
    cellAt(row, col).obj = text;
    for (int other = 0; other < columns_; ++other) {
        std::int16_t& format = cellAt(row, other).fmtIdx;
        if (format != ADDED_FORMAT_INDEX && format != kAddedFormat)
            format = CHANGED_FORMAT_INDEX;
    }
}

// Unlike editCell, this leaves the format marks alone and sets the value along with the text.
void VSTableLens::setCell(int row, int col, const Text& text, const Text& value)
{
    cellAt(row, col).obj = text;
    cellAt(row, col).value = value;
}

void VSTableLens::dispose()
{
    XEmbeddedTable::dispose();
    rows_ = columns_ = 0;
    cells_ = {};
    formats_.clear();
    paths_.clear();
    linkLists_.clear();
}

// Drops all old cells and starts with default ones. The size isn't checked here, so callers must
// limit it first.
void VSTableLens::setSize(int rows, int columns)
{
    cells_.assign(std::size_t(rows) * std::size_t(columns), {});
    rows_ = rows;
    columns_ = columns;
    types_ = make<ListObject<Text>>(std::vector<Text>(std::size_t(columns)));
}

bool VSTableLens::parseData(ByteReader& bytes)
{
    if (bytes.left() == 0)
        return false;

    // Each column takes at least the bytes of its border, and each row those of its count of lines.
    const int columns = bytes.readCount(8);
    const int rows = bytes.readCount(4);
    start_ = bytes.readInt32();
    if (start_ < 0 || start_ > kLastStart)
        bytes.fail("a block of rows starts outside the table");

    identifiers_->clear();
    // Only the block that starts at row 0 carries column identifiers; for a later one the list
    // stays empty.
    for (int col = 0; start_ == 0 && col < columns; ++col)
        identifiers_->add(follows(bytes) ? bytes.readText() : Text());
    lines_.resize(std::size_t(rows));
    for (std::int32_t& count : lines_)
        count = bytes.readInt32();

    // The product is taken in 64 bits, as two counts can overflow an int. Four rows of three
    // columns must announce exactly 12 cells. Both checks come before setSize, which takes the
    // memory.
    if (bytes.readCount(kLeastCell) != std::int64_t(rows) * columns)
        bytes.fail("the cells of a block don't fill its rows");
    if (std::int64_t(rows) * columns > kMostCells)
        bytes.fail("a block of rows has too many cells");
    setSize(rows, columns);
    for (Cell& cell : cells_)
        readCell(bytes, cell);

    readShared(bytes);
    bottomBorders_.resize(std::size_t(columns));
    for (BottomBorder& border : bottomBorders_)
        border = {bytes.readInt32(), bytes.readInt32()};
    return true;
}

void VSTableLens::readShared(ByteReader& bytes)
{
    readIndexed(bytes, formats_);
    readIndexed(bytes, paths_);

    // Unlike the others, this flag is true when its part is there.
    for (int lists = bytes.readFlag() ? bytes.readCount(8) : 0; lists > 0; --lists) {
        // A list takes at least its index and its count, and a link at least two texts and a flag,
        // hence the 8 and 5 given to readCount.
        Links& links = linkLists_[bytes.readInt32()];
        links.resize(std::size_t(bytes.readCount(5)));
        for (Ref<HyperlinkEntry>& link : links) {
            link = make<HyperlinkEntry>();
            link->label = bytes.readText();
            link->link = bytes.readText();
            link->tooltip = follows(bytes) ? bytes.readText() : Text();
        }
    }

    if (follows(bytes)) {
        formatInfo_ = make<FormatInfo>();
        formatInfo_->parseData(bytes);
    }
}

bool VSTableLens::parseXML(const Xml& element)
{
    const std::vector<Xml> cells = element.childrenNamed("cell");
    const int columns = numberOf(element, "col");
    const int rows = numberOf(element, "row");
    start_ = numberOf(element, "start");

    // A size that doesn't fit the count of cells takes no memory.
    constexpr int kMostUnseen = 1000;
    // With 20 cells present, up to 1020 may be claimed. Columns are also checked alone, because
    // with no rows the product is 0 while setSize still makes one type for each column.
    const std::int64_t most = std::ssize(cells) + kMostUnseen;
    if (rows < 0 || columns < 0 || columns > most || std::int64_t(rows) * columns > most)
        return true;

    setSize(rows, columns);
    // Cells beyond the stated size are ignored, and places without a cell keep the default.
    for (std::size_t i = 0; i < std::min(cells.size(), cells_.size()); ++i)
        cells_[i] = cellOf(cells[i]);

    identifiers_->clear();
    for (const Xml& identifier : named(element, "identifier"))
        identifiers_->add(identifier.attributeBytes("isNull") == "true" ? Text()
                                                                        : identifier.attribute("value"));
    readShared(element);
    bottomBorders_.clear();
    for (const Xml& border : named(element, "bottomBorder"))
        bottomBorders_.push_back({numberOf(border, "style"), numberOf(border, "color")});
    return true;
}

void VSTableLens::readShared(const Xml& element)
{
    readIndexed(element, "cellFormat", "VSCompositeFormat", formats_);
    readIndexed(element, "cellPath", "tableDataPath", paths_);

    for (const Xml& entry : named(element, "cellHyperlink")) {
        // The list is built apart and then moved in, so a repeated index replaces the earlier list
        // instead of adding to it.
        Links links;
        for (const Xml& one : named(entry.child("hyperlinks"), "hyperlink")) {
            HyperlinkEntry& link = *links.emplace_back(make<HyperlinkEntry>());
            link.label = Tool::byteDecode(Tool::parseVNode(one, "name"));
            link.link = Tool::byteDecode(Tool::parseVNode(one, "value"));
            link.tooltip = Tool::byteDecode(Tool::parseVNode(one, "tooltip"));
        }
        linkLists_[numberOf(entry, "index")] = std::move(links);
    }

    if (const Xml formats = element.child("formatInfo")) {
        formatInfo_ = make<FormatInfo>();
        formatInfo_->parseXML(formats);
    }
}

Xml VSTableLens::writeXML(Xml parent) const
{
    Xml element = parent.append("VSTableLens");
    element.setAttribute("col", columns_);
    element.setAttribute("row", rows_);
    element.setAttribute("start", start_);
    element.setAttribute("class", serverName());

    for (int col = 0; start_ == 0 && col < columns_; ++col) {
        // A column without an identifier is written as isNull="true", which parseXML turns back
        // into an unset text; a named one gets a value attribute.
        const Text name = getColumnIdentifier(col);
        element.append("identifier").setAttribute(name ? "value" : "isNull", name.orElse(u"true"));
    }
    for (const Cell& cell : cells_)
        writeCell(element.append("cell"), cell);
    writeShared(element);
    return element;
}

void VSTableLens::writeShared(Xml element) const
{
    for (const auto& [index, format] : formats_)
        format->writeXML(appendIndexed(element, "cellFormat", index));
    for (const auto& [index, path] : paths_)
        path->writeXML(appendIndexed(element, "cellPath", index));

    for (const auto& [index, links] : linkLists_) {
        Xml list = appendIndexed(element, "cellHyperlink", index).append("hyperlinks");
        for (const Ref<HyperlinkEntry>& link : links) {
            const Xml one = list.append("hyperlink");
            for (const auto& [name, text] :
                 {std::pair("name", link->label), {"value", link->link}, {"tooltip", link->tooltip}}) {
                // Absent texts get no element. The others are encoded to match the byteDecode in
                // readShared.
                if (text)
                    Tool::createVNode(one, name, Tool::byteEncode(text));
            }
        }
    }
}

}  // namespace fl
