#pragma once

#include "fl/gui/grid/GridAxis.h"
#include "fl/util/Geometry.h"
#include "fl/widget/base/UIComponent2.h"

#include <array>
#include <optional>

#include <QImage>

namespace fl {

class AbstractGridPane;
class GridHeader;
class GridObject;
class GridPointer;
class GridScrollpane;

// The canvas of a sheet: its rows and columns, and the layer that its objects stand on. In a designer it has
// a header, grid lines and a selected cell; in a viewer the server's watermark.
class SGrid : public UIComponent2
{
    CLASS_NAME(SGrid, UIComponent2, "quorvane.fl.gui.SGrid")
public:
    static constexpr double DEFAULT_ROW_HEIGHT = 18;
    static constexpr double DEFAULT_COL_WIDTH = 70;
    static constexpr double HEADER_COL_WIDTH = 40;

    // With `gridEnabled` it has the header and the lines.
    explicit SGrid(AbstractGridPane* pane = nullptr, bool gridEnabled = true);
    ~SGrid() override;

    // None once either was cleared.
    AbstractGridPane* pane() const;
    GridScrollpane* scrollPane() const;
    UIComponent2& componentsPane() const { return *componentsPane_; }
    bool gridEnabled() const { return gridEnabled_; }
    // Where the first cell begins.
    Position offset() const;

    // ---- Rows and columns; places are those of the objects' layer.
    const GridAxis& rows() const { return rows_; }
    const GridAxis& cols() const { return cols_; }
    void initGrid(const List<double>& rows = {}, const List<double>& cols = {});
    // See `GridAxis::resize`.
    void resizeRows(const ValueList& list, double size);
    void resizeCols(const ValueList& list, double size);
    // NaN outside the grid.
    double getColumnSize(int col) const;

    // The cell at a point of the canvas that is moved by some slack. With `allowHeader` a column or row of -1
    // says that the pointer is over the header.
    std::optional<Position> locateCell(double x, double y, double dx, double dy, bool allowHeader = false,
                                       bool bounded = true) const;
    // The cell under the pointer.
    std::optional<Position> getCurrentPos() const;
    // Rectangles that only touch don't overlap.
    static bool intersects0(double w1, double h1, double w2, double h2, double x1, double y1, double x2,
                            double y2);
    // The rectangle around all objects.
    platform::Rect getComponentBounds() const;

    // Later, and once for all that any canvas asks meanwhile.
    virtual void repaint();
    void repaintSelectedPosition(const std::optional<Position>& before, const std::optional<Position>& now);
    // Keeps the header at the edges of what is in sight.
    void setGridScrollPosition(double h, double v);
    // The vertical position that the scroll pane takes when it is asked for `position`.
    virtual double getVScrollPosition(double position, double delta) const { return position; }
    // True while an edge in the header is dragged.
    bool isResizingGrid() const;

    virtual void clear();

protected:
    friend class GridHeader;
    friend class GridPointer;

    // Called when an edge in the header was dragged: these rows or columns are to get this size.
    virtual void fireResizeEvent(const Text& type, const Ref<ValueList>& indexes, double size);
    // Called when a rubber band was let go.
    virtual void resetSelectedObjects(const platform::Rect& band) {}
    // Whether a press on the item counts as one on the canvas, since its object can't be moved.
    virtual bool isInLockedObj(platform::DisplayObject* item) const { return false; }

    // What `repaint` leads to.
    virtual void repaintNow();
    bool intersects(const platform::Rect& band, const GridObject& object) const;
    // Despite its name this looks whether the pointer rests near an edge, from where a press scrolls; with
    // `reverse` the other way.
    void setScrollPosition(bool reverse);
    // Selects the label of the column alone, or for a column of -1 that of the row.
    void setSelectedLabel(int col, int row);

    void createChildren() override;
    void commitProperties() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;
    void paint() override;
    bool layoutDependsOn(const platform::DisplayObject& child) const override { return false; }

private:
    enum More { left, right, up, down };

    void sizesChanged();
    void measureContent(AbstractGridPane& pane);
    void objectsUpdated();
    void resetMoreMarks();
    void showMore(More mark, platform::Point place);
    void loadWatermark();

    Weak<AbstractGridPane> pane_;
    const bool gridEnabled_;
    GridAxis rows_{32, DEFAULT_ROW_HEIGHT};
    GridAxis cols_{60, DEFAULT_COL_WIDTH};
    bool isSizeChanged_ = false;
    platform::Size laidOut_;

    const Ref<UIComponent2> componentsPane_;
    Ref<GridHeader> header_;
    Ref<GridPointer> pointer_;
    std::array<Ref<platform::Picture>, 4> moreMarks_;
    Ref<platform::PictureLoad> watermarkLoad_;
    QImage watermark_;
};

}  // namespace fl
