#include "platform/control/list/DataGrid.h"

#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/control/input/EditEvent.h"
#include "platform/control/input/InPlaceEditor.h"
#include "platform/control/list/Items.h"
#include "platform/data/Numbers.h"
#include "platform/display/Frames.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

constexpr double kColumnWidth = 100;

Label& labelAt(Component& row, int column)
{
    while (row.childCount() <= column) {
        const Ref<Label> label = make<Label>();
        label->setCentred(true);
        label->setTakesPointer(false);
        row.addChild(label);
    }
    return dynamic_cast<Label&>(*row.childAt(column));
}

void placeLabels(Component& row, const std::vector<double>& edges, double height)
{
    for (int i = 0; i + 1 < int(edges.size()); ++i) {
        const double left = edges[std::size_t(i)], right = edges[std::size_t(i) + 1];
        Label& label = labelAt(row, i);
        label.setVisible(right > left);
        label.move(left, 0);
        label.setActualSize(right - left, height);
    }
}

}  // namespace

DataGrid::DataGrid() : rows_(make<ListBox>()), headers_(make<Component>()), editor_(make<InPlaceEditor>())
{
    rows_->setRowFactory([grid = Weak<DataGrid>(this)] { return make<GridRow>(grid.get()); });
    setCanFocus(true);
    setTabStop(true);
    editor_->listen(on::changing, Handler(this, &DataGrid::textTyped));
    editor_->listen(on::close, Handler(this, u"close", [this] {
                        if (Component* row = editor_->parent())
                            row->removeChild(editor_.get());
                    }));
    listen(on::tap, Handler(this, &DataGrid::tapped));
    listen(on::keyFocusChange, Handler(this, &DataGrid::tabbed));
}

void DataGrid::createChildren()
{
    headers_->setTakesPointer(false);
    headers_->setChildrenTakePointer(false);
    addChild(headers_);
    addChild(rows_);
}

void DataGrid::setEnabled(bool enabled)
{
    Component::setEnabled(enabled);
    rows_->setEnabled(enabled);
}

void DataGrid::setItems(const Ref<ValueList>& items)
{
    editor_->close(false);
    rows_->setItems(items);
}

void DataGrid::setColumns(std::vector<GridColumn> columns)
{
    editor_->close(false);
    columns_ = std::move(columns);
    rows_->itemsChanged();
    requestMeasure();
    requestLayout();
}

void DataGrid::setShowsHeaders(bool shows)
{
    if (showsHeaders_ == shows)
        return;
    showsHeaders_ = shows;
    requestMeasure();
    requestLayout();
}

// ---- Sizes.

double DataGrid::headerHeight() const
{
    return showsHeaders_ ? styleNumber(u"headerHeight", rows_->rowHeight()) : 0;
}

void DataGrid::measure()
{
    double width = 0;
    for (const GridColumn& column : columns_) {
        if (column.isVisible)
            width += std::isnan(column.width) ? kColumnWidth : column.width;
    }
    setMeasured(width, headerHeight() + rows_->preferredHeight());
}

void DataGrid::placeColumns(double width)
{
    int sharing = 0;
    double rest = width;
    for (const GridColumn& column : columns_) {
        if (!column.isVisible)
            continue;
        sharing += std::isnan(column.width);
        rest -= std::isnan(column.width) ? 0 : column.width;
    }
    const double share = sharing ? std::max(0.0, rest) / sharing : 0;
    double x = 0;
    edges_ = {0};
    for (const GridColumn& column : columns_) {
        if (column.isVisible)
            x += std::isnan(column.width) ? share : column.width;
        edges_.push_back(nearest(x));
    }
}

void DataGrid::updateDisplayList(double width, double height)
{
    const std::vector<double> before = edges_;
    placeColumns(width);
    const double top = std::min(height, headerHeight());
    headers_->setVisible(showsHeaders_);
    headers_->setActualSize(width, top);
    drawHeaders(width, top);
    rows_->move(0, top);
    rows_->setActualSize(width, height - top);
    if (edges_ != before)
        rows_->itemsChanged();
}

void DataGrid::drawHeaders(double width, double height)
{
    for (int i = 0; i < int(columns_.size()); ++i) {
        labelAt(*headers_, i).setText(columns_[std::size_t(i)].header.orElse(u""));
        labelAt(*headers_, i).setStyleName(u"gridHeader");
    }
    placeLabels(*headers_, edges_, height);

    const double line = lineWidth(*this);
    Surface& surface = headers_->surface();
    surface.clear();
    surface.fill(rgb24(styleNumber(u"headerColor", 0xFFFFFF)));
    surface.rect(0, 0, width, height);
    surface.endFill();
    surface.lineStyle({.width = line, .colour = rgb24(styleNumber(u"lineColor", 0)), .snapped = true});
    surface.moveTo(0, height - line);
    surface.lineTo(width, height - line);
    for (std::size_t i = 1; i + 1 < edges_.size(); ++i) {
        surface.moveTo(edges_[i] - line, 0);
        surface.lineTo(edges_[i] - line, height);
    }
}

// ---- The editor.

bool DataGrid::canEdit(int column) const
{
    return column >= 0 && column < int(columns_.size()) && columns_[std::size_t(column)].isEditable &&
           columns_[std::size_t(column)].isVisible;
}

std::optional<DataGrid::Cell> DataGrid::editableCell(Cell from, bool backwards) const
{
    const int rows = items() ? items()->size() : 0, columns = int(columns_.size());
    const int way = backwards ? -1 : 1;
    for (Cell cell = from; cell.rowIndex >= 0 && cell.rowIndex < rows; cell.rowIndex += way) {
        for (; cell.columnIndex >= 0 && cell.columnIndex < columns; cell.columnIndex += way) {
            if (canEdit(cell.columnIndex))
                return cell;
        }
        cell.columnIndex = backwards ? columns - 1 : 0;
    }
    return {};
}

std::optional<DataGrid::Cell> DataGrid::editedCell() const
{
    return editor_->isOpen() ? std::optional(edited_) : std::nullopt;
}

bool DataGrid::edit(Cell cell)
{
    const bool isCell = items() && cell.rowIndex >= 0 && cell.rowIndex < items()->size();
    if (!isCell || !canEdit(cell.columnIndex) || !isOnStage())
        return false;
    endEdit();
    validateNow(*this);
    rows_->scrollToRow(cell.rowIndex);
    ListRow* row = rows_->rowAt(cell.rowIndex);
    if (!row)
        return false;

    edited_ = cell;
    row->addChild(editor_);
    const double left = edges_[std::size_t(cell.columnIndex)],
                 right = edges_[std::size_t(cell.columnIndex) + 1];
    editor_->move(left, 0);
    editor_->setActualSize(right - left, row->height());
    const Ref<Record> record = row->item().record();
    const Text& field = columns_[std::size_t(cell.columnIndex)].field;
    editor_->setText(record ? labelOf(record->get(field.view())).orElse(u"") : Text(u""));
    editor_->open();
    send(make<EditEvent>(on::editBegin, cell.rowIndex, cell.columnIndex));
    return true;
}

void DataGrid::endEdit()
{
    editor_->close(true);
}

void DataGrid::textTyped()
{
    const Ref<EditEvent> event = make<EditEvent>(on::editEnd, edited_.rowIndex, edited_.columnIndex);
    event->text = editor_->text();
    const Ref<Record> record = items()->at(edited_.rowIndex).record();
    if (!send(event) || !record)
        return;
    record->put(columns_[std::size_t(edited_.columnIndex)].field, event->text);
    rows_->itemChanged(edited_.rowIndex);
}

void DataGrid::tapped(PointerEvent& event)
{
    const ListRow* row = rows_->rowOf(event.target);
    if (!row || !rows_->wasTapOnSelection() || !isEnabled())
        return;
    const double x = row->stageToLocal(event.stage).x;
    const int column = int(std::upper_bound(edges_.begin(), edges_.end(), x) - edges_.begin()) - 1;
    const Cell cell{row->index(), column};
    if (canEdit(column) && send(make<EditEvent>(on::editBeginning, cell.rowIndex, cell.columnIndex)))
        edit(cell);
}

void DataGrid::tabbed(FocusEvent& event)
{
    if (!editor_->isOpen())
        return;
    const int way = event.backwards ? -1 : 1;
    const std::optional<Cell> next =
        editableCell({edited_.rowIndex, edited_.columnIndex + way}, event.backwards);
    if (!next)
        return;
    event.cancel();
    edit(*next);
}

// ---- Rows.

void GridRow::itemChanged()
{
    const Ref<Record> record = item().record();
    const auto& columns = grid_->columns();
    for (int i = 0; i < int(columns.size()); ++i) {
        const Value value = record ? record->get(columns[std::size_t(i)].field.view()) : Value();
        labelAt(*this, i).setText(labelOf(value).orElse(u""));
    }
    requestLayout();
}

void GridRow::lookChanged()
{
    ListRow::lookChanged();
    for (const Ref<DisplayObject>& child : children()) {
        if (auto* label = dynamic_cast<Label*>(child.get()))
            label->setStyle(u"color", isSelected() ? style(u"selectedTextColor") : Value());
    }
}

void GridRow::updateDisplayList(double width, double height)
{
    ListRow::updateDisplayList(width, height);
    placeLabels(*this, grid_->edges(), height);
}

}  // namespace platform
