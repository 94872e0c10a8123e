#include "fl/gui/ws/table/DataCells.h"

#include "fl/widget/tip/ToolTip2.h"
#include "fl/widget/tools/LongPress.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// The result is -1 outside of all spans.
int spanAt(const std::vector<double>& edges, double at)
{
    const auto next = std::upper_bound(edges.begin(), edges.end(), at);
    return next == edges.end() ? -1 : int(next - edges.begin()) - 1;
}

}  // namespace

DataCells::DataCells(Maker maker) : maker_(std::move(maker)) {}

void DataCells::setEdges(std::vector<double> columns, std::vector<double> rows)
{
    if (columns == columns_ && rows == rows_)
        return;
    if (columns.size() != columns_.size() || rows.size() != rows_.size()) {
        removeAllChildren();
        cells_.clear();
    }
    columns_ = std::move(columns);
    rows_ = std::move(rows);
    for (int col = 0; col < renderedColumns(); ++col) {
        for (int row = 0; row < rowCount(); ++row)
            place(row, col);
    }
    requestLayout();
}

void DataCells::place(int row, int col)
{
    const auto r = std::size_t(row), c = std::size_t(col);
    platform::Component& view = *cells_[c][r].view;
    const double height = rows_[r + 1] - rows_[r];
    // In rows that are made for a finger, a bare text keeps away from the lines.
    const double inset = dynamic_cast<LightDataCellComponent*>(&view)
                             ? std::clamp(std::floor((height - 18) / 3), 0.0, 4.0)
                             : 0;
    view.move(columns_[c] + inset, rows_[r]);
    view.setActualSize(std::max(0.0, columns_[c + 1] - columns_[c] - 2 * inset), height);
}

bool DataCells::render(double right)
{
    const int before = renderedColumns();
    while (cells_.size() + 1 < columns_.size() && columns_[cells_.size()] < right) {
        const int col = renderedColumns();
        std::vector<Cell>& column = cells_.emplace_back();
        for (int row = 0; row < rowCount(); ++row) {
            const Ref<platform::Component> view = maker_(row, col);
            column.push_back({view, dynamic_cast<WSCell*>(view.get())});
            place(row, col);
            addChild(view);
        }
    }
    if (before == 0 && renderedColumns() > 0 && !tipField_) {
        tipField_ = make<ToolTip2>();
        tipField_->setVisible(false);
        Tool::addLongPressListener(*this, {this, &DataCells::showTip});
        listen(platform::on::tap, Handler(this, &DataCells::tapped));
    }
    return renderedColumns() > before;
}

WSCell* DataCells::at(int row, int col) const
{
    const bool exists = col >= 0 && col < renderedColumns() && row >= 0 && row < rowCount();
    return exists ? cells_[std::size_t(col)][std::size_t(row)].cell : nullptr;
}

std::optional<DataCells::Place> DataCells::placeAt(platform::Point onStage) const
{
    const platform::Point point = stageToLocal(onStage);
    const Place place{spanAt(rows_, point.y), spanAt(columns_, point.x)};
    return place.row < filledRows_ && at(place.row, place.col) ? std::optional(place) : std::nullopt;
}

platform::Component* DataCells::cellUnderPointer() const
{
    const std::optional<Place> place = stage() ? placeAt(stage()->pointer().place()) : std::nullopt;
    return place ? dynamic_cast<platform::Component*>(at(place->row, place->col)) : nullptr;
}

void DataCells::showTip()
{
    const platform::Component* cell = cellUnderPointer();
    if (!cell || !cell->toolTip().isFilled())
        return;
    parent()->addChild(tipField_);
    Tool::showToolTipInMobile(cell->toolTip(), *parent(), *tipField_);
}

// Selecting text starts with the tap and not with the press, because a swipe that begins on a cell scrolls.
void DataCells::tapped()
{
    if (auto* light = dynamic_cast<LightDataCellComponent*>(cellUnderPointer()))
        light->allowSelecting();
}

void DataCells::setFilledRows(int rows)
{
    if (std::exchange(filledRows_, rows) != rows)
        requestLayout();
}

void DataCells::updateDisplayList(double, double)
{
    surface().clear();
    const int rows = std::min(filledRows_, rowCount());
    if (rows <= 0 || columns_.size() < 2)
        return;
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"lineColor")), .snapped = true});
    // The frame of the box stands for the lines that would lie on it.
    for (int row = 1; row <= rows && rows_[std::size_t(row)] < parent()->height(); ++row) {
        surface().moveTo(columns_.front() + 1, rows_[std::size_t(row)]);
        surface().lineTo(columns_.back(), rows_[std::size_t(row)]);
    }
    for (std::size_t col = 1; col < columns_.size() && columns_[col] < parent()->width(); ++col) {
        surface().moveTo(columns_[col], rows_.front());
        surface().lineTo(columns_[col], rows_[std::size_t(rows)]);
    }
}

}  // namespace fl
