/*
 * Shows the labels, cell lines and selected cell's frame of a grid, and turns pointer actions on
 * the labels into selection or resizing. Moves over a label pane record the hovered index and,
 * near an edge, a candidate for dragging; a press then starts a drag or changes the selection. The
 * drag moves only a guide and a tip, and the release passes the selected indexes with one size to
 * the grid's resize event. layout() gives the panes their slots, and pin() makes the labels that
 * are in sight, so new sizes need both, in this order.
 */
#include "fl/gui/grid/GridHeader.h"

#include "fl/ContextManager.h"
#include "fl/ZandleConstants.h"
#include "fl/control/AssetEvent.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/control/Label.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Shape;

namespace {

constexpr double kGrab = 3;  // on either side of an edge
constexpr double kGuideLength = 2880;

// The drawings lie over the canvas, so they must not catch the pointer meant for what is beneath
// them.
Ref<Shape> makeDrawing()
{
    const auto shape = make<Shape>();
    shape->setTakesPointer(false);
    return shape;
}

}  // namespace

GridHeader::GridHeader(SGrid& grid)
    : grid_(grid),
      rows_{true, make<VGridLabelPane>(), makeDrawing()},
      cols_{false, make<HGridLabelPane>(), makeDrawing()},
      corner_(make<GridLabel>(true, true))
{
    for (const Side* side : {&rows_, &cols_}) {
        grid.componentsPane().addChild(side->lines);
        grid.addChild(side->labels);
        side->labels->listen(on::move, Handler(this, &GridHeader::hovered));
        side->labels->listen(on::press, Handler(this, &GridHeader::pressed));
        side->labels->listen(on::out, Handler(this, &GridHeader::left));
    }
    corner_->setExplicitSize(SGrid::HEADER_COL_WIDTH, SGrid::DEFAULT_ROW_HEIGHT);
    grid.addChild(corner_);
    // The panes have no slots yet, so this only puts them at their first places and makes no
    // labels.
    pin({});
}

GridHeader::~GridHeader()
{
    Cursors::remove(cursor_);
}

const GridAxis& GridHeader::axisOf(const Side& side) const
{
    return side.isRows ? grid_.rows() : grid_.cols();
}

void GridHeader::layout()
{
    for (const Side* side : {&rows_, &cols_}) {
        side->labels->layoutLabels(axisOf(*side));
        drawLines(*side);
    }
}

void GridHeader::drawLines(const Side& side)
{
    platform::Surface& lines = side.lines->surface();
    const GridAxis& axis = axisOf(side);
    // The lines of one axis are as long as the other axis is in total.
    const double length = axisOf(side.isRows ? cols_ : rows_).total();
    lines.clear();
    lines.lineStyle({.colour = 0xE6E6E6, .snapped = true});
    // Line i closes index i - 1, so the count starts at 1 and the last line falls on the total.
    for (int i = 1; i <= axis.count(); ++i) {
        const double at = axis.start(i);
        lines.moveTo(side.isRows ? 0 : at, side.isRows ? at : 0);
        lines.lineTo(side.isRows ? length : at, side.isRows ? at : length);
    }
}

void GridHeader::pin(const platform::Rect& inSight)
{
    // Each pane follows the view in one direction only. The row labels keep their y and so scroll
    // up and down with the cells, while their x stays at the edge of the view.
    rows_.labels->move(inSight.x, SGrid::DEFAULT_ROW_HEIGHT);
    cols_.labels->move(SGrid::HEADER_COL_WIDTH, inSight.y);
    corner_->move(inSight.x, inSight.y);
    rows_.labels->updateLabels(inSight);
    cols_.labels->updateLabels(inSight);
}

// ---- What is selected.

void GridHeader::setBold(const std::optional<Position>& cell, bool bold)
{
    if (!cell)
        return;
    if (GridLabel* label = cols_.labels->getGridLabel(platform::toInt32(cell->x)))
        label->setBold(bold);
    if (GridLabel* label = rows_.labels->getGridLabel(platform::toInt32(cell->y)))
        label->setBold(bold);
}

void GridHeader::showSelectedCell(const std::optional<Position>& before, const std::optional<Position>& now)
{
    setBold(before, false);
    setBold(now, true);

    if (!cellFrame_)
        cellFrame_ = makeDrawing();
    grid_.componentsPane().addChild(cellFrame_);
    platform::Surface& frame = cellFrame_->surface();
    frame.clear();
    // The old frame is already cleared, so no cell, a negative index or NaN leaves none on show.
    if (!now || !(now->x >= 0 && now->y >= 0))
        return;
    const int col = platform::toInt32(now->x), row = platform::toInt32(now->y);
    frame.lineStyle({.width = 1.5, .colour = 0x666688});
    frame.rect(grid_.cols().start(col), grid_.rows().start(row), grid_.cols().size(col),
               grid_.rows().size(row));
}

void GridHeader::clearSelectedLabels()
{
    rows_.labels->clearSelectedLabels();
    cols_.labels->clearSelectedLabels();
}

// ---- The pointer over the labels.

double GridHeader::pointerAlong(const Side& side) const
{
    // Measured inside the pane, whose origin is where index 0 begins, so the result compares
    // directly with the starts of the axis.
    return side.along(platform::Stage::current()->pointer().placeIn(*side.labels));
}

bool GridHeader::accepts(const PointerEvent& event) const
{
    // Without a candidate, a cursor on show belongs to something else, and the labels stay
    // passive. With one, it may be the header's own resize cursor, which must not block the press.
    if (platform::DragManager::isDragging() || (candidate_ < 0 && Cursors::current() != 0))
        return false;
    return event.type == on::press || !event.buttonDown;
}

void GridHeader::clearCandidate()
{
    hovered_ = -1;
    // sizeAtPointer() needs the candidate until the drag ends, so only the hover is forgotten
    // before that.
    if (dragged_)
        return;
    candidate_ = -1;
    Cursors::remove(std::exchange(cursor_, 0));
}

void GridHeader::left(PointerEvent& event)
{
    // Leaving counts only when the pointer goes to something outside the pane, or to nothing.
    if (!event.related || !event.related->isInside(sideOf(event).labels.get()))
        clearCandidate();
}

// An edge can't be grabbed where a scroll bar would begin.
bool GridHeader::isGrabbable(const Side& side, double edge) const
{
    const GridScrollpane* view = grid_.scrollPane();
    if (!view)
        return true;
    // The pinned labels tell how far the canvas is scrolled. With the column labels at y 100 and a
    // view 336 high, end is 400, and row edges from 395 to 405 can't be grabbed.
    const double end =
        side.isRows ? cols_.labels->y() + view->height() - 36 : rows_.labels->x() + view->width() - 58;
    return std::abs(edge - end) > 5;
}

void GridHeader::hovered(PointerEvent& event)
{
    if (dragged_ || !accepts(event))
        return;
    // Takes away the cursor of the previous move first; otherwise cursor_ would be overwritten
    // below and that cursor could no longer be removed.
    clearCandidate();
    const Side& side = sideOf(event);
    const GridAxis& axis = axisOf(side);
    const double place = pointerAlong(side);
    // Walks up to the last index that begins at or before the pointer, unless an edge within reach
    // comes first. With sizes 20 and 20, place 22 is over index 1 but grabs the end of index 0,
    // and place 30 just hovers index 1.
    for (int i = 0; i < axis.count() && place >= axis.start(i); ++i) {
        hovered_ = i;
        const double edge = axis.start(i + 1);
        if (std::abs(place - edge) > kGrab || !isGrabbable(side, edge))
            continue;
        candidate_ = i;
        cursor_ = Cursors::add(grid_.style(side.isRows ? Name(u"VMouse") : Name(u"HMouse")),
                               Cursors::Priority::medium, side.isRows ? Point{-9, -10} : Point{-10, -9});
        return;
    }
}

void GridHeader::pressed(PointerEvent& event)
{
    if (!accepts(event))
        return;
    Side& side = sideOf(event);
    if (candidate_ >= 0)
        return startDrag(side);

    if (!event.ctrl) {
        rows_.labels->clearSelectedLabels(hovered_);
        cols_.labels->clearSelectedLabels(hovered_);
    }
    // The clearing above spares the hovered index, so its state from before the press is toggled
    // here: pressing a selected label deselects it, with or without Ctrl.
    if (hovered_ >= 0)
        side.labels->setSelectedLabel(hovered_, !side.labels->isSelectedLabel(hovered_));
}

// ---- Dragging an edge. All that are selected get the new size.

void GridHeader::startDrag(Side& side)
{
    // An edge of a selected label resizes the whole selection. Any other edge first makes its own
    // label the only selected one.
    if (!side.labels->isSelectedLabel(candidate_)) {
        clearSelectedLabels();
        side.labels->setSelectedLabel(candidate_, true);
    }
    const GridAxis& axis = axisOf(side);
    dragged_ = &side;
    // The distance from the edge to the pointer at the press, taken off later so that the edge
    // doesn't jump. An edge at 100 grabbed at 102.6 gives 2.
    grip_ = std::trunc(pointerAlong(side) - axis.start(candidate_ + 1));

    guide_ = makeDrawing();
    GUITool::drawLine(guide_->surface(), 0, 0, side.isRows ? kGuideLength : 0, side.isRows ? 0 : kGuideLength,
                      ZandleConstants::DASH_LINE, grid_.styleNumber(u"guideColor", 0));
    grid_.addChild(guide_);
    tip_ = make<platform::Label>();
    tip_->setStyleName(u"gridSizeTip");
    tip_->setWraps(true);
    tip_->setTakesPointer(false);
    tip_->setExplicitSize(90, 35);
    tip_->surface().fill(platform::rgb24(grid_.styleNumber(u"themeBackground")));
    tip_->surface().rect(0, 0, 90, 35);
    tip_->surface().endFill();
    grid_.addChild(tip_);

    // Guide and tip are children of the grid, so they need the place in the grid and not in the
    // label pane.
    const Point at = grid_.stage()->pointer().placeIn(grid_);
    guide_->move(side.isRows ? side.labels->x() : at.x - grip_,
                 side.isRows ? at.y - grip_ : side.labels->y());
    tip_->move(at.x + (side.isRows ? 20 : 3), at.y + (side.isRows ? 3 : 15));
    showTip(std::ceil(axis.size(candidate_)), axis.start(candidate_ + 1));

    grid_.stage()->pointer().follow(grid_, {this, &GridHeader::dragged}, {this, &GridHeader::released});
}

double GridHeader::sizeAtPointer() const
{
    return pointerAlong(*dragged_) - axisOf(*dragged_).start(candidate_);
}

// The second number is where the dragged row or column ends, not the size of the whole sheet: a
// start of 120 and a size of 30 show 30 and 150.
void GridHeader::showTip(double size, double total)
{
    tip_->setText(ContextManager::getString(dragged_->isRows ? Text(u"Row") : Text(u"Column")) + u": " +
                  textOf(size) + u"\n" + ContextManager::getString(u"Sheet") + u": " + textOf(total));
}

void GridHeader::dragged()
{
    const Point at = platform::Stage::current()->pointer().placeIn(grid_);
    if (dragged_->isRows) {
        guide_->setY(at.y - grip_);
        tip_->setY(at.y + 3);
    } else {
        guide_->setX(at.x - grip_);
        tip_->setX(at.x + 3);
    }
    // Only the tip and the guide show this size; the axis keeps the old one during the drag.
    const double size = std::trunc(sizeAtPointer() - grip_);
    showTip(size, axisOf(*dragged_).start(candidate_) + size);
}

void GridHeader::released(platform::PointerEvent& event)
{
    // Must come before dragged_ is emptied, since sizeAtPointer() reads it. A start of 80, a grip
    // of 2 and the pointer at 112.5 give 33 - 2 = 31; a pointer before the start gives 0.
    const double size = std::max(0.0, std::ceil(sizeAtPointer()) - grip_);
    const Side& side = *std::exchange(dragged_, nullptr);
    grid_.removeChild(std::exchange(guide_, {}).get());
    grid_.removeChild(std::exchange(tip_, {}).get());
    // Works fully only now that dragged_ is null, and then drops the candidate and the cursor too.
    clearCandidate();
    // A cancelled touch has its guide and tip removed like any other drag, but resizes nothing.
    if (event.cancelledTouch)
        return;

    const auto indexes = make<ValueList>();
    // startDrag() made sure that the dragged index is among the selected ones.
    for (const int index : side.labels->getSelectedLabels())
        indexes->add(index);
    grid_.fireResizeEvent(side.isRows ? Text(AssetEvent::GRID_ROW_RESIZE) : Text(AssetEvent::GRID_COL_RESIZE),
                          indexes, size);
}

}  // namespace fl
