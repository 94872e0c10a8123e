#pragma once

#include "platform/control/list/ListBox.h"

#include <optional>

namespace platform {

class InPlaceEditor;

// A column shows one field of each record.
struct GridColumn
{
    Text header;
    Text field;
    // In pixels. Columns without a width share the room that the others leave.
    double width = kNaN;
    bool isEditable = true;
    bool isVisible = true;
};

// A table of records, one a row. A tap on a cell of the selected row opens an editor over it; Tab goes on to
// the next cell.
class DataGrid : public Component
{
    CLASS_NAME(DataGrid, Component, "quorvane.DataGrid")
public:
    DataGrid();

    void setEnabled(bool enabled) override;

    const std::vector<GridColumn>& columns() const { return columns_; }
    void setColumns(std::vector<GridColumn> columns);
    // Records.
    const Ref<ValueList>& items() const { return rows_->items(); }
    void setItems(const Ref<ValueList>& items);
    // The list below the headers, which does the selecting and scrolling and has the row height.
    ListBox& rows() const { return *rows_; }
    void setShowsHeaders(bool shows);

    struct Cell
    {
        int rowIndex = 0;
        int columnIndex = 0;

        friend bool operator==(Cell, Cell) = default;
    };
    std::optional<Cell> editedCell() const;
    // Scrolls to the cell and opens the editor over it. False when there is no such cell, or it is hidden.
    bool edit(Cell cell);
    // Ends the edit and takes what was typed.
    void endEdit();
    InPlaceEditor& editor() const { return *editor_; }

    // The left edges of all columns, and the right edge of the last one. Hidden ones have no width.
    const std::vector<double>& edges() const { return edges_; }

    Component* focusPart() override { return rows_.get(); }

protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

    bool canEdit(int column) const;
    // The first cell that can be edited, from this one on or back.
    std::optional<Cell> editableCell(Cell from, bool backwards) const;

private:
    double headerHeight() const;
    void placeColumns(double width);
    void drawHeaders(double width, double height);
    void tapped(PointerEvent& event);
    void tabbed(FocusEvent& event);
    void textTyped();

    std::vector<GridColumn> columns_;
    std::vector<double> edges_;
    Ref<ListBox> rows_;
    Ref<Component> headers_;
    Ref<InPlaceEditor> editor_;
    Cell edited_;
    bool showsHeaders_ = true;
};

// Shows one record, with a label for each column.
class GridRow : public ListRow
{
    CLASS_NAME(GridRow, ListRow, "quorvane.GridRow")
public:
    explicit GridRow(DataGrid* grid = nullptr) : grid_(grid) {}

protected:
    void itemChanged() override;
    void lookChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    Weak<DataGrid> grid_;
};

}  // namespace platform
