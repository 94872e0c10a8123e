#include "fl/gui/vs/object/table/VSTableObj.h"

#include "fl/data/ColumnSelection.h"
#include "fl/data/vs/HyperlinkEntry.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/table/TableVSAssemblyInfo.h"
#include "fl/data/ws/SortInfo.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/gui/action/ActionCatalog.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/action/table/FormActions.h"
#include "fl/gui/vs/action/table/TableMenuActions.h"
#include "fl/gui/vs/action/table/TableViewActions.h"
#include "fl/gui/vs/object/table/FormChanges.h"
#include "fl/gui/vs/object/table/cell/FormTableCell.h"
#include "fl/gui/vs/object/table/cell/TableHeaderCell.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/gui/vs/util/TipUtil.h"
#include "fl/util/XSchema.h"

#include <set>

namespace fl {

using Row = ViewsheetTableModel::Row;

TableVSAssemblyInfo* VSTableObj::getTableInfo() const
{
    return infoAs<TableVSAssemblyInfo>();
}

void VSTableObj::constructed()
{
    BaseTable::constructed();
    changes_ = make<FormChanges>(*this);
    listen(platform::on::keyDown, Handler(this, &VSTableObj::callOffEdit), {.capture = true});
}

void VSTableObj::processInfoChanged()
{
    BaseTable::processInfoChanged();
    findColumnRefs();
    isInfoNew_ = true;
    if (std::exchange(hasFormCells_, isFormMode()) != isFormMode())
        cells().clear();
    if (const Ref<AnalyzerContext> context = isEditing_ ? getVSContext()->getAnalyzerContext() : nullptr)
        context->refreshEditPane();
}

// ---- Rows and columns.

void VSTableObj::setData(const Ref<VSTableLens>& lens, int start, int count, bool completed, int mode)
{
    if (!isUsableBlock(lens))
        return;
    // The rows that answer a change of the form have the same numbers as those that show.
    std::shared_ptr<const RowTexts> before;
    if (getModel() && start == 0)
        changes_->keepRows();
    if (start == 0 && ((getModel() && usesRowNumbers()) || isFollowing()) &&
        (!changes_->isUnderWay() || mayRowsBeOthers()))
        before = std::make_shared<RowTexts>(selectedRows());
    const auto former = make<ViewsheetTableModel>();
    if (getModel() && start == 0 && !before && changes_->keepsNumbers())
        former->goOnWith(*getModel());
    if (!getModel() || start == 0) {
        ignoreReset_ |= changes_->isUnderWay();
        createModel(mode, 1);
        changes_->rowsReplaced();
        ignoreReset_ |= rowCount_.has_value();
    }
    storeBlock(lens, start, count, completed);
    if (!completed)
        getModel()->goOnWith(*former);
    // An editor may be open in a row that one of the waiting changes has added.
    if (before)
        changes_->moveNewRows();
    if (before || (start == 0 && usesRowNumbers()) || isSeeking())
        afterNewRows(before, getModel()->loadedTexts());

    const bool keepsPlace = takeKeptRow() || openEdit_;
    if (start == 0 && !keepsPlace && (!ignoreReset_ || beginsAnew()))
        scroller().vertical.setValue(0);
    if (getColumnCount() > 0)
        syncChanges();
    if (before && changes_->isUnderWay())
        changes_->follow(before);
}

bool VSTableObj::mayRowsBeOthers() const
{
    const SheetChanges* account = getVSContext() ? getVSContext()->changes() : nullptr;
    return account && account->mayBringOthers(getName());
}

void VSTableObj::setCount(int count, bool force)
{
    if (!getModel())
        return;
    // An unchanged count means that the rows are the same. Edits that wait for an answer then stay as they
    // are.
    ignoreReset_ |= std::exchange(rowCount_, count) == count;
    getModel()->setCount(count, force);
    if (isSeeking())
        afterNewRows({}, getModel()->loadedTexts());
}

// Adjusts the columns in the info to those that the server has actually sent.
void VSTableObj::syncChanges()
{
    TableVSAssemblyInfo& info = *getTableInfo();
    const Ref<ColumnSelection> named = info.getColumnSelection();
    // Columns that were just dropped on the table haven't been sent yet.
    const bool isChanging = getVSContext() && getVSContext()->isChanging(getName());
    if (named->getAttributeCount() != getColumnCount() && !isChanging) {
        const Text source = info.getSourceInfo() ? info.getSourceInfo()->getSource() : Text();
        const auto sent = make<ColumnSelection>();
        for (int col = 0; col < getColumnCount(); ++col) {
            const int index = named->indexOfAttributeName(getModel()->getColumnIdentifier(col), source);
            if (index >= 0)
                sent->addAttribute(named->getAttribute(index));
        }
        info.setColumnSelection(sent);
    }
    syncSize(info, getColumnWidthMap(info));
}

void VSTableObj::findColumnRefs()
{
    const TableVSAssemblyInfo& info = *getTableInfo();
    const Text source = info.getSourceInfo() ? info.getSourceInfo()->getSource() : Text();
    columnRefs_.clear();
    for (int col = 0; col < getColumnCount(); ++col) {
        const int index =
            info.getColumnSelection()->indexOfAttributeName(getModel()->getColumnIdentifier(col), source);
        columnRefs_.push_back(info.getColumnSelection()->getAttribute(index >= 0 ? index : col));
    }
}

Ref<DataRef> VSTableObj::getColumnRef(int col) const
{
    return col >= 0 && col < std::ssize(columnRefs_) ? columnRefs_[std::size_t(col)] : nullptr;
}

int VSTableObj::getRowCount() const
{
    return getModel() ? getModel()->getRowCount() : 0;
}

int VSTableObj::getColumnCount() const
{
    return getModel() ? getModel()->getColumnCount() : 0;
}

bool VSTableObj::isEnableAdhoc() const
{
    return tableInfo() && tableInfo()->isEnableAdhoc();
}

bool VSTableObj::isEmbeddedTable() const
{
    return getTableInfo() && getTableInfo()->isEmbeddedTable();
}

bool VSTableObj::isHintVisible() const
{
    return !getTableInfo() || getTableInfo()->getColumnSelection()->isEmpty();
}

bool VSTableObj::isOfSums() const
{
    return getTableInfo()->isSummaryTable() && !usesRowNumbers();
}

// The sums come after what the rows are grouped by. That may end with numbers, too, such as those of months.
int VSTableObj::labelColumns() const
{
    int count = getColumnCount();
    while (isOfSums() && count > 1 && isFigure(count - 1))
        --count;
    const auto areAlike = [this, &count] {
        std::set<std::vector<Text>> names;
        return std::ranges::any_of(getModel()->loadedTexts(), [&](const auto& row) {
            const auto& cells = row.second;
            return !names.emplace(cells.begin(), cells.begin() + std::min(count, int(cells.size()))).second;
        });
    };
    while (count < getColumnCount() && areAlike())
        ++count;
    return count;
}

bool VSTableObj::isFigure(int col) const
{
    return getColumnRef(col) && XSchema::isNumericType(getColumnRef(col)->getDataType());
}

// ---- Sizes.

int VSTableObj::headerLines() const
{
    const Row header = getModel() ? getModel()->loadedRow(HEADER_ROW) : Row();
    return header.lines > 1 && isCellWrapping() ? std::min(header.lines, kMostRowsInSight) : 1;
}

// The header and the first data row tell it for all rows.
bool VSTableObj::isCellWrapping() const
{
    const auto wraps = [](const Ref<VSCompositeFormat>& format) { return format && format->isWrapping(); };
    const Row header = getModel()->loadedRow(HEADER_ROW), data = getModel()->loadedRow(1);
    for (int col = 0; col < getColumnCount(); ++col) {
        if (wraps(header.format(col)) || wraps(data.format(col)))
            return true;
    }
    return wraps(getFormat());
}

double VSTableObj::getDataRowHeight() const
{
    double height = BaseTable::getDataRowHeight();
    for (int line = 2, lines = headerLines(); line <= lines; ++line)
        height += getRowHeight(line);
    return height;
}

double VSTableObj::lineHeight() const
{
    return getRowHeight(headerLines() + 1);
}

double VSTableObj::bodyHeight() const
{
    return std::max(height() - getTitleRowHeight() - getDataRowHeight(), 0.);
}

int VSTableObj::rowsInSight() const
{
    // Allows for rounding errors when scaled heights are added up.
    constexpr double kSlack = 0.01;
    const double line = lineHeight();
    return line > 0 ? platform::toInt32(std::min<double>(bodyHeight() / line + kSlack, kMostRowsInSight)) : 0;
}

Dimension VSTableObj::getPixelSize() const
{
    Dimension size = fullSize();
    if (!shrinks() || getColumnCount() == 0)
        return size;

    const double line = lineHeight();
    double needed = getTitleRowHeight() + getDataRowHeight();
    for (int row = 0; row < std::min(getRowCount(), kMostRowsInSight) && needed <= size.height; ++row)
        needed += getModel()->loadedRow(row).lines * line;
    size.height = std::min(size.height, std::ceil(needed));
    return size;
}

double VSTableObj::getCellContentHeight() const
{
    return std::min(getTitleRowHeight() + getDataRowHeight() + getRowCount() * lineHeight(), height());
}

ColumnLayout VSTableObj::layOutColumns() const
{
    const double room = fullSize().width;
    return ColumnLayout::scrolled(columnWidths(), room,
                                  totalWidth() > room ? scroller().horizontal.value() : 0);
}

platform::Rect VSTableObj::resetScrollRanges()
{
    const int count = isHintVisible() ? 0 : getRowCount();
    const int page =
        rowsFittingAtEnd(0, count, rowsInSight(), [&](int row) { return getModel()->loadedRow(row).lines; });
    scroller().vertical.setRange(count - page, page);
    scroller().horizontal.setRange(isHintVisible() ? 0 : totalWidth() - width(), width());
    return {0, height() - bodyHeight(), width(), bodyHeight()};
}

void VSTableObj::scrolled(const TableScroller::Axis& axis)
{
    clearEditors();
    BaseTable::scrolled(axis);
    if (!isFormMode())
        later(u"_scroll_Anno", 200, {this, [this] { refreshAnnotations(); }});
}

// ---- Painting.

Ref<TableCell> VSTableObj::createTableCell(int gridRow)
{
    if (gridRow == 0)
        return make<TableHeaderCell>(this);
    return hasFormCells_ ? make<FormTableCell>(this) : make<TableCell>(this);
}

double VSTableObj::paintCells()
{
    if (std::exchange(isInfoNew_, false))
        ignoreReset_ = false;
    if (isHintVisible())
        return 0;
    paintHeader();

    const int first = getDataIndex();
    const int capacity = rowsInSight();
    const double line = lineHeight();
    const double body = bodyHeight();
    const double bottom = getDataRowHeight() + body;
    double y = getDataRowHeight();
    for (int i = 0; i < capacity && first + i < getRowCount() && y < bottom; ++i) {
        const Row row = getModel()->fetchRow(first + i);
        // The height of a row that isn't loaded is unknown, and so are the places of the rows below it.
        if (!row)
            break;
        const double height = std::min(row.lines * line, body);
        paintRow(i + 1, row, y, height, i + 1 == capacity || y + height >= bottom);
        y += height;
    }

    const TableScroller::Axis& across = scroller().horizontal;
    clipCells(across.value() > 0, across.isScrollable() && !across.isAtEnd(), y > bottom + 1);
    return std::min(y, bottom);
}

// Takes a cell of the grid for a place. A cell out of sight is only needed while it is selected, for its
// actions.
TableCell* VSTableObj::takeCell(int gridRow, CellPlace place, double y, double height)
{
    if (!columns().isDisplayed(place.col) && !selection().contains(place))
        return nullptr;
    TableCell& cell = cells().take(gridRow, place.col);
    cell.show(place, {columns().x(place.col), y, columns().fullWidth(place.col), height});
    cell.setDataRef(getColumnRef(place.col));
    return &cell;
}

bool VSTableObj::followsLinks(int col) const
{
    return isPermitted(VIEW) && isInteractiveEnabled(false, false) && !isFormColumn(col);
}

void VSTableObj::paintHeader()
{
    const Row row = getModel()->loadedRow(HEADER_ROW);
    const bool showsSort = canSort() && isEnabled() && tableInfo()->isActionVisible(u"Sort Column");
    const int count = getColumnCount();
    const double height = getDataRowHeight();
    for (int col = 0; col < count; ++col) {
        auto* cell = static_cast<TableHeaderCell*>(takeCell(0, {HEADER_ROW, col}, 0, height));
        if (!cell)
            continue;
        cell->setText(row.cell(col).obj.orElse(u""), row.cell(col).html);
        cell->setHasHyperlink(row.hasHyperlinks(col) && followsLinks(col));
        fillCell(*cell, row,
                 {.isLeft = col == 0, .isRight = col == count - 1, .isUnderlined = cell->hasHyperlink()});

        const Ref<SortVSColumnAction> action = showsSort ? createSortAction(col) : nullptr;
        if (action)
            action->useHeaderIcon();
        cell->setSortAction(action, action && action->isSorted());
    }
}

void VSTableObj::paintRow(int gridRow, const Row& row, double y, double height, bool isLast)
{
    const int count = getColumnCount();
    const int dataRow = getDataIndex() + gridRow - 1;
    const bool needsAll = !selection().isEmpty();
    for (int col = needsAll ? 0 : columns().first(); col < (needsAll ? count : columns().last() + 1); ++col) {
        TableCell* cell = takeCell(gridRow, {dataRow, col}, y, height);
        if (!cell)
            continue;
        const VSTableLens::Cell& data = row.cell(col);
        if (hasFormCells_)
            prepareFormCell(static_cast<FormTableCell&>(*cell), data.editable);
        cell->setText(data.img ? u"" : getCellValue(cell->place(), data), data.html && !data.img);
        cell->setHasHyperlink(row.hasHyperlinks(col) && followsLinks(col));
        fillCell(*cell, row,
                 {.isLeft = col == 0,
                  .isRight = col == count - 1,
                  .isBottom = isLast,
                  .isUnderlined = cell->hasHyperlink()});
    }
}

Text VSTableObj::getCellValue(CellPlace place, const VSTableLens::Cell& data) const
{
    const FormChanges::Typed* typed = hasFormCells_ ? changes_->typedAt(place) : nullptr;
    return (typed ? typed->text : data.obj).orElse(u"");
}

bool VSTableObj::showsNote(const TableCell& cell) const
{
    return !hasFormCells_ || cell.place().row == HEADER_ROW;
}

// When a header has a link of its own, its tip is that of the link.
Text VSTableObj::getCellTip(const TableCell& cell) const
{
    const auto [row, col] = cell.place();
    const Ref<HyperlinkEntry> own =
        row == HEADER_ROW && cell.hasHyperlink() ? getModel()->getHyperlink(row, col) : nullptr;
    return own && own->tooltip.isFilled() ? own->tooltip : BaseTable::getCellTip(cell);
}

// ---- Selecting, and what can be done then.

bool VSTableObj::isSelectable(const TableCell& cell) const
{
    const bool hasMore = getTableInfo()->isSummaryTable() || TipUtil::hasFlyoverViews(this);
    return cell.place().row == HEADER_ROW || isPermitted(EDIT) || isFormMode() || (hasMore && !isEmbedded());
}

std::vector<Ref<DataRef>> VSTableObj::getSelectedColumns() const
{
    std::vector<Ref<DataRef>> refs;
    for (const auto [row, col] : selection().places()) {
        if (row == HEADER_ROW && getColumnRef(col))
            refs.push_back(getColumnRef(col));
    }
    return refs;
}

bool VSTableObj::canSort() const
{
    const bool isSortable = !isEmbeddedTable() || (getTableInfo()->isForm() && isPermitted(VIEW));
    return isSortable && isInteractiveEnabled(true, false);
}

Ref<SortVSColumnAction> VSTableObj::createSortAction(int col)
{
    const Ref<DataRef> column = getColumnRef(col);
    if (!column)
        return {};
    const Ref<SortInfo> sorts = tableInfo()->getSortInfo();
    const Ref<SortRef> sort = sorts ? sorts->getSort(column) : nullptr;
    const int position = sort && sorts->getSortCount() > 1 ? sorts->getSortPosition(column) : -1;
    return make<SortVSColumnAction>(this, column, sort ? sort->getOrder() : XConstants::SORT_NONE, position);
}

void VSTableObj::showHeaderHyperlink(int col)
{
    const List<Ref<HyperlinkEntry>> links = getModel() ? getModel()->getHyperlinks(HEADER_ROW, col) : nullptr;
    if (links && !links->isEmpty())
        VSUtil::showHyperlink(links->at(0)->link, getVSContext());
}

Actions VSTableObj::getActions()
{
    const TableVSAssemblyInfo* info = getTableInfo();
    if (!info)
        return {};
    const CellPlaces selected = selection().places();
    const auto data = std::ranges::find_if(selected, [](CellPlace place) { return place.row >= 0; });
    const bool hasData = data != selected.end();
    const TableCell* header = data == selected.begin() ? nullptr : cells().find(selected.front());

    Actions actions;
    if (isInteractiveEnabled(false, false)) {
        if (hasData && info->isSummaryTable() && !info->isForm())
            actions = {showDetailsAction(), createMultiSelectAction(isMultiSelect())};
        actions.push_back(make<ExportVSTableAction>(this));
        if (!isEmbedded() && isPermitted(VIEW) && isEnableAdhoc() && !isFloating())
            actions.push_back(ActionCatalog::make(u"SwitchCrosstabPaneAction", this));
    }
    for (auto cell = selected.begin(); cell != data && canSort(); ++cell)
        actions.push_back(createSortAction(cell->col));

    const bool isAtWork = hasData && isInteractiveEnabled();
    if (!selected.empty() && isInteractiveEnabled() && isFormMode())
        std::ranges::copy(rowActions(hasData ? *data : selected.front()), std::back_inserter(actions));
    if (header && header->hasHyperlink())
        actions.push_back(make<ShowHyperlinkAction>(this, header->place()));
    if (isAtWork && canEditCells())
        actions.push_back(make<EditCellAction>(this, *data));
    return checkActionVisible(actions);
}

// A form without rows gets its first one through the header's actions.
Actions VSTableObj::rowActions(CellPlace place)
{
    using Change = ChangeFormTableAction;
    const bool isData = place.row != HEADER_ROW;
    Actions actions;
    if (getTableInfo()->isInsert() && isData)
        actions.push_back(make<Change>(Change::INSERT, this, place));
    if (getTableInfo()->isInsert() && (isData || getRowCount() == 0))
        actions.push_back(make<Change>(Change::APPEND, this, place));
    if (getTableInfo()->isDel() && isData)
        actions.push_back(make<Change>(Change::DELETE, this, place));
    return actions;
}

}  // namespace fl
