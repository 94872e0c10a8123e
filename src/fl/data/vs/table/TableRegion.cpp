/*
 * Keeps the rows of one region in three stores: heights_, whose size is the row count,
 * rowBindings_, and bindings_, an array of cells with rows in x and columns in y. Inserting or
 * removing a row must change all three, and the region doesn't check the position itself:
 * TableLayout does so before it calls. The layout also sets the column count before parseXML,
 * which sizes the cells by it.
 */
#include "fl/data/vs/table/TableRegion.h"

#include "fl/data/TableDataPath.h"
#include "fl/data/adhoc/TableCellBinding.h"
#include "fl/data/vs/table/MatrixOperation.h"

namespace fl {

int layoutNumber(const Xml& element, const char* name)
{
    return platform::toInt32(platform::readInt(element.attributeBytes(name)));
}

// TableLayout adds up these counts before it reads the regions, and parseXML sizes its stores by
// the same ones, so both keep to one limit: -5 becomes 0 and 20,000 becomes 10,000.
int TableRegion::rowCountOf(const Xml& element)
{
    return std::clamp(layoutNumber(element.child("region"), "rows"), 0, kMostLines);
}

int TableRegion::getRowHeight(int row) const
{
    return row >= 0 && row < getRowCount() ? platform::toInt32(heights_[std::size_t(row)]) : -1;
}

// A row outside the region is ignored. The least height is applied by TableLayout, so a height
// read from XML is kept as it is.
void TableRegion::setRowHeight(int row, double height)
{
    if (row >= 0 && row < getRowCount())
        heights_[std::size_t(row)] = height;
}

bool TableRegion::hasCell(int row, int col) const
{
    return row >= 0 && row < bindings_->getXlength() && col >= 0 && col < bindings_->getYlength();
}

Ref<TableCellBinding> TableRegion::getCellBinding(int row, int col) const
{
    return hasCell(row, col) ? bindings_->getValue(row, col).object<TableCellBinding>() : nullptr;
}

Ref<TableCellBinding> TableRegion::ensureCellBinding(int row, int col)
{
    if (!getCellBinding(row, col))
        setCellBinding(row, col, make<TableCellBinding>());
    // Outside the array nothing was set, so the result is null there.
    return getCellBinding(row, col);
}

void TableRegion::setCellBinding(int row, int col, const Ref<TableCellBinding>& binding)
{
    if (hasCell(row, col))
        bindings_->setValue(row, col, binding);
}

void TableRegion::insertRow(int row)
{
    MatrixOperation::insertRow(heights_, row);
    MatrixOperation::insertRow(rowBindings_, row);
    bindings_ = MatrixOperation::insertRowToArray2D(*bindings_, row);
}

void TableRegion::removeRow(int row)
{
    MatrixOperation::removeRow(heights_, row);
    MatrixOperation::removeRow(rowBindings_, row);
    bindings_ = MatrixOperation::removeRowToArray2D(*bindings_, row);
}

void TableRegion::insertColumn(int col)
{
    bindings_ = MatrixOperation::insertColToArray2D(*bindings_, col);
    ++columns_;
}

void TableRegion::removeColumn(int col)
{
    bindings_ = MatrixOperation::removeColToArray2D(*bindings_, col);
    --columns_;
}

Ref<TableDataPath> TableRegion::getRowDataPath(int row) const
{
    if (!path_)
        return {};
    // With an empty inner path the row number goes into the result; otherwise the inner path is
    // taken over and the number is not, so the rows of the region aren't told apart.
    if (path_->path->isEmpty())
        return make<TableDataPath>(path_->level, path_->type, row);

    const auto path = make<TableDataPath>(path_->level, path_->type);
    path->dtype = path_->dtype;
    path->path = path_->path;
    return path;
}

Ref<TableDataPath> TableRegion::getCellDataPath(int row, int col) const
{
    if (!path_)
        return {};
    const auto path = make<TableDataPath>(path_->level, path_->type);
    path->row = false;
    // The cell's position is added to a copy, or else the region's own path would grow with each
    // call. Row 2, column 1 adds the text "2, 1".
    path->path = path_->path->copy();
    path->path->add(platform::numberText(row) + u", " + platform::numberText(col));
    return path;
}

void TableRegion::clear()
{
    path_.reset();
    heights_.clear();
    rowBindings_.clear();
    // columns_ keeps its value, because parseXML clears first and then needs the count that the
    // layout has set.
    bindings_ = make<Array2D>(0, columns_);
    isVisible_ = true;
    isVirtual_ = false;
}

bool TableRegion::parseXML(const Xml& element)
{
    clear();
    if (const Xml path = element.child("tableDataPath"))
        (path_ = make<TableDataPath>())->parseXML(path);
    const Xml region = element.child("region");
    if (!region)
        return true;

    // Any value but "true", a missing one too, hides the region.
    isVisible_ = region.attributeBytes("visible") == "true";
    isVirtual_ = region.attributeBytes("virtual") == "true";
    // The heights come first: they give the row count by which the cells are sized, and
    // setRowHeight drops rows beyond it.
    heights_.assign(std::size_t(rowCountOf(element)), -1);
    bindings_ = make<Array2D>(getRowCount(), columns_);
    for (const Xml& height : named(region, "rowHeight"))
        setRowHeight(layoutNumber(height, "row"), layoutNumber(height, "height"));
    // Taken in the order they come, whatever row they name, so there can be fewer or more of them
    // than rows.
    for (const Xml& binding : named(region, "rowBinding"))
        rowBindings_.push_back(binding.hasAttribute("binding") ? layoutNumber(binding, "binding") : -1);
    for (const Xml& cell : named(region, "cell")) {
        const auto binding = make<TableCellBinding>();
        if (const Xml content = cell.child("cellBinding"))
            binding->parseXML(content);
        setCellBinding(layoutNumber(cell, "row"), layoutNumber(cell, "column"), binding);
    }
    return true;
}

Xml TableRegion::writeXML(Xml parent) const
{
    Xml element = parent.append("layoutRegion");
    if (path_)
        path_->writeXML(element);
    Xml region = element.append("region");
    region.setAttribute("visible", isVisible_);
    region.setAttribute("virtual", isVirtual_);
    region.setAttribute("rows", getRowCount());

    const auto append = [&](const char* name, int row, const char* attribute, double value) {
        Xml entry = region.append(name);
        entry.setAttribute("row", row);
        entry.setAttribute(attribute, value);
        return entry;
    };
    for (int row = 0; row < getRowCount(); ++row)
        append("rowHeight", row, "height", heights_[std::size_t(row)]);
    // Rows beyond the end of rowBindings_ are written as -1, so each row has an entry and its
    // place is right when read by order.
    for (int row = 0; row < getRowCount(); ++row)
        append("rowBinding", row, "binding",
               row < std::ssize(rowBindings_) ? rowBindings_[std::size_t(row)] : -1);
    for (int row = 0; row < getRowCount(); ++row) {
        for (int col = 0; col < columns_; ++col) {
            if (const Ref<TableCellBinding> binding = getCellBinding(row, col))
                binding->writeXML(append("cell", row, "column", col));
        }
    }
    return element;
}

Text TableRegion::toText() const
{
    QStringList rows;
    for (int row = 0; row < getRowCount(); ++row) {
        QStringList cells;
        for (int col = 0; col < columns_; ++col) {
            const Ref<TableCellBinding> binding = getCellBinding(row, col);
            cells << (binding ? binding->toText().string() : QString());
        }
        rows << cells.join(u',');
    }
    return (path_ ? path_->toText() : Text()) + (isVisible_ ? Text() : u"[hidden]") + u"\n" +
           Text(rows.join(u'\n'));
}

}  // namespace fl
