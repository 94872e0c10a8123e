#include "fl/gui/vs/object/crosstab/Crosstable.h"

#include "fl/ContextManager.h"
#include "fl/data/TableDataPath.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/table/CrosstabVSAssemblyInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSCrosstabInfo.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/gui/vs/object/crosstab/CrosstabCell.h"
#include "fl/widget/window/AlertManager.h"

namespace fl {

using Row = ViewsheetTableModel::Row;

namespace {

// Allows for rounding errors when scaled heights are added up.
constexpr double kSlack = 0.01;

template <class T>
Ref<DataRef> refAt(const List<Ref<T>>& refs, int index)
{
    return index >= 0 && index < refs->size() ? refs->at(index) : nullptr;
}

// The measure in a column or row. Measures repeat across the table.
Ref<DataRef> measureAt(const VSCrosstabInfo& binding, int index)
{
    const VSCrosstabInfo::Measures& measures = binding.getRuntimeAggregates();
    return measures->isEmpty() ? nullptr : refAt(measures, index % measures->size());
}

// The header field in a column of a table without measures, which lists its row headers and then its column
// headers.
Ref<DataRef> listedHeader(const VSCrosstabInfo& binding, int index)
{
    const int rows = binding.getRuntimeRowHeaders()->size();
    return index < rows ? refAt(binding.getRuntimeRowHeaders(), index)
                        : refAt(binding.getRuntimeColHeaders(), index - rows);
}

bool standsFor(const TableDataPath& path, const Ref<DataRef>& dimension)
{
    constexpr int kCube = AbstractDataRef::CUBE_DIMENSION;
    const auto* ref = as<VSDimensionRef>(dimension);
    return ref && ((ref->getRefType() & kCube) == kCube ||
                   (path.path && !path.path->isEmpty() &&
                    path.path->at(path.path->size() - 1) == ref->getFullName()));
}

}  // namespace

CrosstabVSAssemblyInfo* Crosstable::crosstabInfo() const
{
    return infoAs<CrosstabVSAssemblyInfo>();
}

VSCrosstabInfo* Crosstable::binding() const
{
    return crosstabInfo() ? crosstabInfo()->getVSCrosstabInfo().get() : nullptr;
}

// ---- Inside its host, which says when an info shows.

void Crosstable::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    host_ ? VSObject::setAssemblyInfo(info) : BaseTable::setAssemblyInfo(info);
}

void Crosstable::layoutVSObject()
{
    if (!host_)
        return BaseTable::layoutVSObject();
    setExplicitSize(host_->width(), host_->height());
    setActualSize(host_->width(), host_->height());
}

void Crosstable::paintObject()
{
    BaseTable::paintObject();
    if (host_)
        setOpacity(1);
}

void Crosstable::processInfoChanged()
{
    BaseTable::processInfoChanged();
    if (getModel() && !isUserWidth())
        setColumnCountInInfo(gridColumns());
}

// ---- Rows.

void Crosstable::setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode)
{
    if (!isUsableBlock(lens))
        return;
    start = std::max(start, 0);
    const RowTexts before = start == 0 && isFollowing() ? selectedRows() : RowTexts();
    if (!getModel() || start == 0)
        createModel(mode, 0);
    storeBlock(lens, start, count, completed);
    const bool isAnew = start == 0 && beginsAnew();
    if (!takeKeptRow() && isAnew)
        scroller().vertical.setValue(0);
    if (!std::exchange(keepsColumn_, false) && isAnew)
        scroller().horizontal.setValue(0);
    if (start == 0) {
        // Another level of rows or columns brings other figures, so nothing stays selected.
        const std::pair levels(labelColumns(), getHeaderRowCount());
        const bool areSame = std::exchange(levels_, levels).value_or(levels) == levels;
        followSelection(areSame ? before : RowTexts(), getModel()->loadedTexts(), false);
    }
    if (completed && std::exchange(isDrilling_, false) && start > 0)
        getModel()->setCount(platform::toInt32(std::min<double>(double(start) + count, INT_MAX)), true);
}

void Crosstable::setCount(int count, bool)
{
    if (getModel())
        getModel()->setCount(count, std::exchange(isDrilling_, false));
}

int Crosstable::getHeaderRowCount() const
{
    return binding() ? std::min(binding()->getHeaderRowCount(), kMostRowsInSight) : 1;
}

// How many lines high a row is. The server counts lines for every row, but the count only matters where a
// text may wrap.
int Crosstable::linesOf(const Row& row) const
{
    if (row.lines <= 1)
        return 1;
    bool wraps = getFormat() && getFormat()->isWrapping();
    for (int col = 0; !wraps && col < getModel()->getColumnCount(); ++col)
        wraps = row.format(col) && row.format(col)->isWrapping();
    return wraps ? std::min(row.lines, kMostRowsInSight) : 1;
}

int Crosstable::headerLines() const
{
    int lines = 0;
    for (int row = 0, count = getHeaderRowCount(); row < count && lines < kMostRowsInSight; ++row)
        lines += getModel() ? linesOf(getModel()->loadedRow(row)) : 1;
    return lines;
}

double Crosstable::heightOfLines(int first, int count) const
{
    double height = 0;
    for (int line = first; line < first + count; ++line)
        height += getRowHeight(line + 1);
    return height;
}

double Crosstable::getDataRowHeight() const
{
    return getRowHeight(headerLines() + 1);
}

int Crosstable::rowsInSight() const
{
    const double line = getDataRowHeight();
    const double body = std::max(height() - getTitleRowHeight() - headerHeight(), 0.);
    return line > 0 ? platform::toInt32(std::min<double>(body / line + kSlack, kMostRowsInSight)) : 0;
}

double Crosstable::contentHeight(double limit) const
{
    const double line = getDataRowHeight();
    const int count = getModel() ? std::min(getModel()->getRowCount(), kMostRowsInSight) : 0;
    double height = getTitleRowHeight() + (count > 0 ? headerHeight() : 0);
    for (int row = getHeaderRowCount(); row < count && height < limit; ++row)
        height += linesOf(getModel()->loadedRow(row)) * line;
    return std::min(std::ceil(height), limit);
}

Dimension Crosstable::getPixelSize() const
{
    Dimension size = fullSize();
    if (!shrinks())
        return size;
    if (totalWidth() > 0)
        size.width = std::min(size.width, totalWidth());
    if (getModel()->getRowCount() > 0)
        size.height = contentHeight(size.height);
    return size;
}

// ---- Columns.

int Crosstable::gridColumns() const
{
    return std::max(platform::toInt32(getGridSize().width), 1);
}

int Crosstable::getColumnCount() const
{
    if (!getModel() || !crosstabInfo())
        return 0;
    const int named =
        isUserWidth() || crosstabInfo()->getLayoutSize() ? crosstabInfo()->getColumnCount() : gridColumns();
    return named > 0 ? std::min(named, getModel()->getColumnCount()) : getModel()->getColumnCount();
}

void Crosstable::setColumnCountInInfo(int count)
{
    if (crosstabInfo())
        crosstabInfo()->setColumnCount(count);
}

int Crosstable::wantedHeaderColCount() const
{
    return binding() ? binding()->getHeaderColCount() : 0;
}

int Crosstable::getHeaderColCount() const
{
    return std::max(std::min(wantedHeaderColCount(), columns().count() - 1), 0);
}

ColumnLayout Crosstable::layOutColumns() const
{
    return ColumnLayout::inPlace(columnWidths(), getPixelSize().width);
}

bool Crosstable::isHintVisible() const
{
    return !binding() || binding()->isEmpty() || !hasSource();
}

// ---- Scrolling.

platform::Rect Crosstable::resetScrollRanges()
{
    constexpr double kShortestBar = 42;
    const ViewsheetTableModel* model = getModel();
    const int headers = getHeaderRowCount();
    const int rows = model ? model->getRowCount() : 0;
    const int page = rowsFittingAtEnd(headers, rows, rowsInSight(),
                                      [&](int row) { return linesOf(model->loadedRow(row)); });
    scroller().vertical.setRange(rows - headers - page, page);

    // A column that is cut off at the edge can be seen in full after one more step.
    const int shown = columns().count();
    const int scrolling = shown - getHeaderColCount();
    const bool isCut =
        scrolling >= 2 && columns().width(shown - 1) < columnWidths()[std::size_t(shown - 1)] - 1;
    scroller().horizontal.setRange(model && shown > 0 ? model->getColumnCount() - shown + isCut : 0,
                                   std::max(scrolling, 1));

    const double left = scrolling > 0 ? headerWidth() : 0;
    if (scrolling <= 0 || width() - left <= kShortestBar)
        scroller().horizontal.hideBar();
    const double top = std::min(getTitleRowHeight() + headerHeight(), height());
    return {left, top, width() - left, height() - top};
}

void Crosstable::scrolled(const TableScroller::Axis& axis)
{
    BaseTable::scrolled(axis);
    later(u"_scroll_Anno", 200, {this, [this] { refreshAnnotations(); }});
}

void Crosstable::warnOfFullHeaders()
{
    AlertManager::alert(ContextManager::getString(u"viewer.help.analytic.crosstab.desc8"));
}

// ---- Painting.

// Only measures are filters. The rows of a freehand table all are.
bool Crosstable::isFilter(CellPlace place) const
{
    const VSCrosstabInfo* info = binding();
    const Ref<TableDataPath> path =
        info && getModel() ? getModel()->getTableDataPath(place.row, place.col) : nullptr;
    if (!info)
        return BaseTable::isFilter(place);
    const bool isTotal =
        path && (path->type == TableDataPath::SUMMARY || path->type == TableDataPath::GRAND_TOTAL);
    const bool isInBody = place.row >= getHeaderRowCount() && place.col >= wantedHeaderColCount();
    return !info->getRuntimeAggregates()->isEmpty() &&
           ((isTotal && isInBody) || (path && path->type == TableDataPath::DETAIL));
}

Ref<TableCell> Crosstable::createTableCell(int)
{
    return make<CrosstabCell>(this);
}

std::vector<Crosstable::ViewRow> Crosstable::viewRows() const
{
    const int headers = getHeaderRowCount();
    const double room = height() - getTitleRowHeight();
    const double line = getDataRowHeight();
    std::vector<ViewRow> rows;
    double y = 0;
    for (int i = 0, headerLine = 0; i < kMostRowsInSight && y < room - 1; ++i) {
        const int index = i < headers ? i : i + getDataIndex();
        if (index >= getModel()->getRowCount())
            break;
        const Row data = getModel()->fetchRow(index);
        const int lines = linesOf(data);
        const double height =
            i < headers ? heightOfLines(std::exchange(headerLine, headerLine + lines), lines) : lines * line;
        rows.push_back({index, data, y, std::min(y + height, room)});
        y += height;
    }
    return rows;
}

int Crosstable::mergedColumns(const VSTableLens::Cell& data, int viewColumn, int otherwise) const
{
    const VSCrosstabInfo* info = binding();
    if (!data.vsspan || !info || viewColumn < wantedHeaderColCount() || !info->isSummarySideBySide() ||
        info->getRuntimeAggregates()->size() < 2 || info->getColHeaders()->isEmpty())
        return otherwise;
    const CellArea area = *data.vsspan;
    const bool leads = viewColumn == getHeaderColCount() || (area.x == 0 && area.y == 0);
    return leads ? int(std::clamp<std::int64_t>(std::int64_t(area.x) + area.width, 1, columns().count())) : 0;
}

double Crosstable::paintCells()
{
    const std::vector<ViewRow> rows = viewRows();
    const int headerRows = getHeaderRowCount();
    const int headerColumns = getHeaderColCount();
    const int total = getModel()->getColumnCount();
    const int rowCount = int(rows.size());
    const int shift = getColumnIndex();
    const int columnCount = std::min({columns().count(), total, std::max(total - shift, headerColumns)});
    const bool followsLinks = isPermitted(VIEW) && isInteractiveEnabled(false, false);

    // For each column, the first row that isn't covered by a merged cell above it or to its left.
    std::vector<int> freeFrom(std::size_t(std::max(columnCount, 0)));
    for (int i = 0; i < rowCount; ++i) {
        const ViewRow& row = rows[std::size_t(i)];
        for (int j = 0; j < columnCount; ++j) {
            if (i < freeFrom[std::size_t(j)])
                continue;
            const int col = j < headerColumns ? j : j + shift;
            const VSTableLens::Cell& data = row.data.cell(col);
            const int span = std::max<int>(data.spanWidth, 1);
            const int right =
                std::min(j + (i < headerRows ? mergedColumns(data, j, span) : span), columnCount);
            const int below = std::min(i + std::max<int>(data.spanHeight, 1), rowCount);
            if (right == j)
                continue;
            for (int covered = j; covered < right; ++covered)
                freeFrom[std::size_t(covered)] = std::max(freeFrom[std::size_t(covered)], below);

            TableCell& cell = cells().take(i, j);
            cell.show({row.index, col}, {columns().x(j), row.top, columns().width(j, right - j),
                                         rows[std::size_t(below - 1)].bottom - row.top});
            cell.setText(data.img ? u"" : data.obj.orElse(u""), data.html && !data.img);
            cell.setHasHyperlink(followsLinks && row.data.hasHyperlinks(col));
            setUpCell(cell, row.data);
            fillCell(cell, row.data,
                     {.isLeft = j == 0,
                      .isRight = right == columns().count(),
                      .isBottom = below == rowCount,
                      .isUnderlined = cell.hasHyperlink(),
                      .lastColumn = right == columnCount ? row.data.format(total - 1) : nullptr});
        }
    }
    clipCells(false, false, false);
    if (shift > 0 && wantedHeaderColCount() >= columns().count() && !std::exchange(hasWarned_, true))
        later(u"_full_headers", 200, {this, &Crosstable::warnOfFullHeaders});
    return rows.empty() ? 0 : rows.back().bottom;
}

void Crosstable::setUpCell(TableCell& plain, const Row& data)
{
    auto& cell = static_cast<CrosstabCell&>(plain);
    cell.setDataRef({});
    cell.setHeaderRef({});
    findRefs(cell, data);
    cell.setDrillOp(data.cell(cell.place().col).drillOp);
    cell.setDrillOpVisible(showsDrillOps_);
}

void Crosstable::findRefs(CrosstabCell& cell, const Row& data) const
{
    const auto [row, col] = cell.place();
    const Ref<TableDataPath> path = data.path(col);
    if (!path || !binding())
        return;
    const VSCrosstabInfo& info = *binding();
    const bool hasMeasures = !info.getRuntimeAggregates()->isEmpty();
    const int down = row - getHeaderRowCount();
    const int across = col - wantedHeaderColCount();
    const bool isDetail = path->type == TableDataPath::DETAIL;
    const bool isRowHeader = across < 0;

    if (isDetail || (!isRowHeader && down >= 0)) {
        if (isDetail || path->type == TableDataPath::SUMMARY || path->type == TableDataPath::GRAND_TOTAL) {
            const int measure = isDetail ? col : info.isSummarySideBySide() ? across : down;
            cell.setDataRef(hasMeasures ? measureAt(info, measure) : listedHeader(info, col));
        }
    } else if (across < 0 && down < 0) {
        if (cell.getText().isFilled())
            cell.setHeaderRef(hasMeasures ? refAt(info.getRuntimeRowHeaders(), col)
                                          : listedHeader(info, col));
    } else if (path->type == TableDataPath::GROUP_HEADER || path->type == TableDataPath::HEADER) {
        const Ref<DataRef> dimension = isRowHeader ? refAt(info.getRuntimeRowHeaders(), col - info.isPeriod)
                                                   : refAt(info.getRuntimeColHeaders(), row);
        if (path->type == TableDataPath::GROUP_HEADER && standsFor(*path, dimension))
            cell.setDataRef(dimension);
        else
            cell.setHeaderRef(measureAt(info, isRowHeader ? down : across));
    }
}

}  // namespace fl
