#pragma once

#include "fl/gui/grid/GridLabels.h"
#include "fl/util/Geometry.h"

#include <optional>

namespace fl {

class SGrid;

// What the canvas of a designer has besides its objects: row numbers and column letters whose edges can be
// dragged, the lines between the cells, and the frame of the selected cell.
class GridHeader : public Object
{
    CLASS_NAME(GridHeader, Object, "quorvane.fl.gui.GridHeader")
public:
    explicit GridHeader(SGrid& grid);
    ~GridHeader() override;

    GridLabelPane& rowLabels() const { return *rows_.labels; }
    GridLabelPane& colLabels() const { return *cols_.labels; }

    // Called when rows or columns have other sizes.
    void layout();
    // Keeps the header at the corner of what is in sight of the canvas.
    void pin(const platform::Rect& inSight);
    void showSelectedCell(const std::optional<Position>& before, const std::optional<Position>& now);
    void clearSelectedLabels();
    bool isResizing() const { return dragged_ != nullptr; }

private:
    // The rows or the columns.
    struct Side
    {
        bool isRows;
        Ref<GridLabelPane> labels;
        Ref<platform::Shape> lines;

        double along(platform::Point point) const { return isRows ? point.y : point.x; }
    };

    const GridAxis& axisOf(const Side& side) const;
    Side& sideOf(const Event& event) { return event.current == rows_.labels ? rows_ : cols_; }
    double pointerAlong(const Side& side) const;
    void drawLines(const Side& side);
    void setBold(const std::optional<Position>& cell, bool bold);

    bool accepts(const platform::PointerEvent& event) const;
    void hovered(platform::PointerEvent& event);
    void left(platform::PointerEvent& event);
    void pressed(platform::PointerEvent& event);
    void clearCandidate();
    bool isGrabbable(const Side& side, double edge) const;

    void startDrag(Side& side);
    void dragged();
    void released(platform::PointerEvent& event);
    // The size that the dragged row or column has with its edge at the pointer.
    double sizeAtPointer() const;
    void showTip(double size, double total);

    // The canvas owns its header.
    SGrid& grid_;
    Side rows_;
    Side cols_;
    const Ref<GridLabel> corner_;
    Ref<platform::Shape> cellFrame_;

    // The label under the pointer, and the one whose end it is over; -1 for none.
    int hovered_ = -1;
    int candidate_ = -1;
    int cursor_ = 0;
    Side* dragged_ = nullptr;
    double grip_ = 0;
    Ref<platform::Shape> guide_;
    Ref<platform::Label> tip_;
};

}  // namespace fl
