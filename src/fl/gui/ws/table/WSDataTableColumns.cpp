#include "fl/data/ColumnSelection.h"
#include "fl/data/ws/ColumnInfo.h"
#include "fl/data/ws/ColumnRef.h"
#include "fl/data/ws/TableAssemblyInfo.h"
#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/table/ColumnDrop.h"
#include "fl/gui/ws/table/ColumnResizer.h"
#include "fl/gui/ws/table/HeaderCellComponent.h"
#include "fl/gui/ws/table/WSCompositeTable.h"
#include "fl/gui/ws/table/WSDataTable.h"
#include "platform/display/Frames.h"

namespace fl {

int WSDataTable::indexOf(const Ref<ColumnInfo>& column) const
{
    const auto found =
        std::find_if(columns_.begin(), columns_.end(), [&](const auto& own) { return own->equals(column); });
    return found == columns_.end() ? -1 : int(found - columns_.begin());
}

int WSDataTable::gridColumnOf(int index) const
{
    std::int64_t col = cells().col + getContentPosition().first;
    for (int i = 0; i < index; ++i)
        col += columns_[std::size_t(i)]->getWidth();
    return int(std::min<std::int64_t>(col, std::numeric_limits<int>::max()));
}

bool WSDataTable::isCrosstabColumn(const Ref<ColumnInfo>& column) const
{
    const Ref<DataRef> ref = column->getColumnRef();
    return column->isCrosstab() && tableInfo().getPublicColumnSelection()->containsAttribute(ref) &&
           !tableInfo().getPrivateColumnSelection()->containsAttribute(ref);
}

std::vector<double> WSDataTable::columnEdges() const
{
    const int first = cells().col;
    int col = gridColumnOf(0);
    std::vector<double> edges{getWidth(first, col)};
    for (const Ref<ColumnInfo>& column : columns_) {
        col += std::min(column->getWidth(), 10'000);
        if (getWidth(first, col) > width())
            break;
        edges.push_back(getWidth(first, col));
    }
    return edges;
}

// Each header stays with its column, and so does what the user does there: it is selected, renamed or
// pressed.
void WSDataTable::matchHeaders(std::size_t count)
{
    std::vector<Ref<HeaderCellComponent>> left = std::exchange(headers_, Headers(count));
    for (std::size_t i = 0; i < count; ++i) {
        const auto own = std::ranges::find_if(
            left, [&](const auto& header) { return header->columnInfo()->equals(columns_[i]); });
        if (own == left.end())
            continue;
        headers_[i] = *own;
        left.erase(own);
    }
    // One column that is new in place of another has only got another name.
    const bool areAsMany = std::exchange(matchedColumns_, columns_.size()) == columns_.size();
    if (areAsMany && left.size() == 1 && std::ranges::count(headers_, nullptr) == 1)
        *std::ranges::find(headers_, nullptr) = std::exchange(left, {}).front();
    for (const Ref<HeaderCellComponent>& header : left) {
        std::erase(selected_, header);
        removeChild(header.get());
    }
    for (std::size_t i = 0; i < count; ++i) {
        if (!headers_[i])
            headers_[i] = make<HeaderCellComponent>(*this);
        if (headers_[i]->getIndex() == int(i))
            continue;
        headers_[i]->setIndex(int(i));
        addChild(headers_[i]);
    }
}

void WSDataTable::initColumnHeaders()
{
    const bool hasHeader = cells().rows > getContentPosition().second && !isIconized();
    const std::vector<double> edges = columnEdges();
    const std::size_t count = hasHeader ? edges.size() - 1 : 0;
    matchHeaders(count);

    const bool showsDetails = tableInfo().isAggregateDefined() && !tableInfo().isAggregate();
    for (std::size_t i = 0; i < count; ++i) {
        HeaderCellComponent& header = *headers_[i];
        const Ref<ColumnInfo>& column = columns_[i];
        header.setColumnInfo(column);
        header.setColor(showsDetails && !column->isAggregate() && !column->isGroup()
                            ? 0x969696
                            : platform::rgb24(styleNumber(u"color")));
        header.move(edges[i], getHeight(cells().row, headerRow()));
        header.setActualSize(edges[i + 1] - edges[i], getHeight(headerRow(), headerRow() + 1));
    }
    showSelection();
    if (awaitedExpression_ && indexOf(awaitedExpression_) >= 0) {
        const Ref<ColumnInfo> column = std::exchange(awaitedExpression_, {});
        platform::nextFrame({this, [this, column] { editExpression(column); }});
    }
}

// ---- The selected ones.

void WSDataTable::selectColumn(int index, Choice choice)
{
    if (!isInteractive())
        return;
    if (index < 0 || index >= int(headers_.size()))
        return clearColumnSelection();
    const Ref<HeaderCellComponent>& header = headers_[std::size_t(index)];
    const bool wasSelected = std::ranges::find(selected_, header) != selected_.end();
    if (choice == Choice::alone) {
        selected_ = {header};
    } else if (choice == Choice::toggle && wasSelected) {
        std::erase(selected_, header);
    } else if (choice == Choice::range && !selected_.empty()) {
        const int anchor = selected_.front()->getIndex();
        selected_.resize(1);
        for (int i = std::min(index, anchor + 1); i <= std::max(index, anchor - 1); ++i) {
            if (i != anchor)
                selected_.push_back(headers_[std::size_t(i)]);
        }
    } else if (!wasSelected) {
        selected_.push_back(header);
    }
    showSelection();
}

void WSDataTable::clearColumnSelection()
{
    selected_.clear();
    showSelection();
}

void WSDataTable::showSelection()
{
    for (const Ref<HeaderCellComponent>& header : Headers(headers_))
        header->setSelected(std::ranges::find(selected_, header) != selected_.end());
}

List<Ref<ColumnInfo>> WSDataTable::getSelectedColumns() const
{
    const auto columns = make<ListObject<Ref<ColumnInfo>>>();
    for (const Ref<HeaderCellComponent>& header : selected_)
        columns->add(header->columnInfo());
    return columns;
}

bool WSDataTable::setSelected(bool selected, bool part, bool)
{
    if (auto* composite = selected ? dynamic_cast<WSCompositeTable*>(parent()) : nullptr) {
        composite->setSelected(true);
        for (const Ref<WSDataTable>& other : composite->getSubTables()) {
            if (other.get() != this)
                other->setSelected(false);
        }
    }
    if (!selected && isColumnSelected())
        clearColumnSelection();
    if (!WSObject::setSelected(selected, part))
        return false;
    if (getContext())
        getContext()->resetActions();
    return true;
}

void WSDataTable::clickTitle()
{
    if (!isInPreviewPane())
        clearColumnSelection();
}

void WSDataTable::clickWSObject(PointerEvent& event)
{
    if (!platform::findAncestor<HeaderCellComponent>(
            dynamic_cast<platform::DisplayObject*>(event.target.get())))
        WSObject::clickWSObject(event);
}

// ---- What is done with them.

bool WSDataTable::isInResizeZone() const
{
    return resizer_->isInZone();
}

bool WSDataTable::isColumnResize() const
{
    return resizer_->isResizing();
}

void WSDataTable::editNext(int index)
{
    const int next = (index + 1) % int(headers_.size());
    selectColumn(next);
    headers_[std::size_t(next)]->startEditing();
}

void WSDataTable::editExpression(const Ref<ColumnInfo>& column)
{
    const int index = indexOf(column);
    awaitedExpression_ = index < 0 ? column : nullptr;
    if (index < 0 || index >= int(headers_.size()))
        return;
    selectColumn(index);
    headers_[std::size_t(index)]->setNewExpression(true);
    headers_[std::size_t(index)]->editExpression();
}

void WSDataTable::dragEnter(PointerEvent& event)
{
    if (isInteractive() && !dropper_->enter(event))
        WSObject::dragEnter(event);
}

void WSDataTable::drop(PointerEvent& event)
{
    if (dynamic_cast<DependencyTransferable*>(Transferable::dragged().get()))
        getContext()->setSelectedObject(Ref<GridObject>(this), false);
    WSObject::drop(event);
    dropper_->drop(event);
}

}  // namespace fl
