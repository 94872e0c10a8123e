/*
 * Turns presses, moves and taps on the objects' layer of a canvas into a rubber band, a cell
 * selection or scrolling. Moves without a button keep way_ up to date, and the next press reads
 * it: with a way set it scrolls at once and then by timer, otherwise it may note an anchor from
 * which stretch draws the band. Letting go ends both and hands the band's bounds to the canvas. A
 * tap compares its place with pressed_ to decide whether a cell was meant.
 */
#include "fl/gui/grid/GridPointer.h"

#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/gui/grid/GridHeader.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/util/Marks.h"
#include "platform/control/Cursors.h"
#include "platform/control/DragManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Stage;

namespace {

constexpr double kBand = 10;  // along each edge of what is in sight
constexpr double kTapSlack = 5;
constexpr double kStepTime = 200;

}  // namespace

GridPointer::GridPointer(SGrid& grid) : grid_(grid)
{
    UIComponent2& layer = grid.componentsPane();
    layer.listen(on::press, Handler(this, &GridPointer::pressed));
    layer.listen(on::move, Handler(this, &GridPointer::moved));
    layer.listen(on::leave, Handler(this, &GridPointer::left));
    layer.listen(on::tap, Handler(this, &GridPointer::tapped));
}

GridPointer::~GridPointer()
{
    Cursors::remove(cursor_);
}

void GridPointer::pressed(PointerEvent& event)
{
    if (grid_.header_)
        grid_.header_->clearSelectedLabels();
    Stage::current()->pointer().whenLetGo(grid_.componentsPane(), {this, &GridPointer::released});
    anchor_.reset();

    if (way_ != Way::none) {
        // Without a remembered place, the tap that ends this press selects no cell.
        pressed_.reset();
        // The first step comes at once, since the timer lets kStepTime pass before its own first
        // one.
        scrollStep();
        scrolling_ = make<Timer>(kStepTime, 0, Callback<>(this, &GridPointer::scrollStep));
        scrolling_->start();
    } else if (event.target == &grid_.componentsPane() ||
               grid_.isInLockedObj(as<platform::DisplayObject>(event.target))) {
        anchor_ = pressed_ = event.local();
        Stage::current()->pointer().follow(grid_.componentsPane(), {this, &GridPointer::stretch});
    }
}

void GridPointer::stretch(PointerEvent& event)
{
    if (anchor_ && !DragManager::isDragging())
        drawBand(event.local());
}

void GridPointer::moved(PointerEvent& event)
{
    // An armed way shows a cursor of its own, so testing for no current cursor alone would keep
    // that way from being changed or taken back.
    if (!event.buttonDown && (Cursors::current() == 0 || way_ != Way::none))
        armScrolling(event.ctrl);
}

void GridPointer::released(PointerEvent& event)
{
    scrolling_.reset();
    // The bounds are read before removeBand drops the band. A cancelled touch selects nothing, yet
    // its band goes too.
    if (band_ && !event.cancelledTouch)
        grid_.resetSelectedObjects(band_->bounds());
    removeBand();
}

void GridPointer::tapped(PointerEvent& event)
{
    AbstractGridPane* pane = grid_.pane();
    if (!grid_.gridEnabled() || !pane)
        return;
    const Point at = event.local();
    // A press at (100, 50) with a tap at (105, 47) still means the cell; a tap at (106, 50)
    // doesn't, and clears the selection.
    const bool isOnCell = event.target == &grid_.componentsPane() && pressed_ &&
                          std::abs(at.x - pressed_->x) <= kTapSlack &&
                          std::abs(at.y - pressed_->y) <= kTapSlack;
    pane->setSelectedPosition(isOnCell ? grid_.getCurrentPos() : std::nullopt);
}

// ---- The rubber band.

void GridPointer::drawBand(Point corner)
{
    if (!band_) {
        band_ = make<platform::Shape>();
        // Otherwise the band itself could become the target of the pointer events.
        band_->setTakesPointer(false);
    }
    grid_.componentsPane().addChild(band_);
    // The anchor may be any corner: from (50, 40) to (20, 70) the band lies at (20, 40) and is 31
    // by 31, as both end pixels count.
    band_->move(std::trunc(std::min(anchor_->x, corner.x)), std::trunc(std::min(anchor_->y, corner.y)));
    band_->setActualSize(std::trunc(std::abs(anchor_->x - corner.x) + 1),
                         std::trunc(std::abs(anchor_->y - corner.y) + 1));

    platform::Surface& surface = band_->surface();
    surface.clear();
    surface.lineStyle({.colour = marks::kRange, .snapped = true});
    surface.fill(marks::kRange, 0.25);
    surface.rect(0, 0, band_->width(), band_->height());
    surface.endFill();
}

void GridPointer::removeBand()
{
    anchor_.reset();
    // band_ is emptied first, while the temporary keeps the shape alive until the call is done.
    grid_.componentsPane().removeChild(std::exchange(band_, {}).get());
}

// ---- Scrolling from an edge.

void GridPointer::armScrolling(bool reverse)
{
    if (!DragManager::isDragging())
        setWay(wayAtPointer(reverse));
}

void GridPointer::left()
{
    // During a drag an armed way stays as it is, even when the pointer leaves the layer.
    if (!DragManager::isDragging())
        setWay(Way::none);
}

GridPointer::Way GridPointer::wayAtPointer(bool reverse) const
{
    const GridScrollpane* view = grid_.scrollPane();
    if (!view)
        return Way::none;
    // Places are those of the scroll pane, not of the moving canvas, so the edges stay put while
    // it scrolls.
    const Point at = Stage::current()->pointer().placeIn(*view);
    const Position start = grid_.offset();
    const Point end{view->width() - view->barRoom().width, view->height() - view->barRoom().height};

    const Way left = view->horizontalScrollPosition() > 0 ? Way::left : Way::none;
    const Way up = view->verticalScrollPosition() > 0 ? Way::up : Way::none;
    const Way right = view->horizontalScrollPosition() < view->maxScrollPosition().x ? Way::right : Way::none;
    const Way down = view->verticalScrollPosition() < view->maxScrollPosition().y ? Way::down : Way::none;

    // The sides are tried in a fixed order, so in the upper left corner the left edge decides,
    // even if it gives none because the canvas is at its start. With a header 40 wide its band
    // runs from just over 40 up to 50.
    if (at.x > start.x && at.x <= start.x + kBand)
        return reverse ? right : left;
    if (at.y > start.y && at.y <= start.y + kBand)
        return reverse ? down : up;
    if (at.x >= end.x - kBand && at.x < end.x)
        return reverse ? left : right;
    if (at.y >= end.y - kBand && at.y < end.y)
        return reverse ? up : down;
    return Way::none;
}

void GridPointer::setWay(Way way)
{
    // The order is that of Way, whose value is the index.
    static const Name kCursors[] = {u"", u"scrollleftIcon", u"scrollupIcon", u"scrollrightIcon",
                                    u"scrolldownIcon"};
    if (std::exchange(way_, way) == way)
        return;
    Cursors::remove(std::exchange(cursor_, 0));
    if (way != Way::none)
        cursor_ = Cursors::add(grid_.style(kCursors[int(way)]), Cursors::Priority::medium, {-7, -7});
}

void GridPointer::scrollStep()
{
    GridScrollpane* view = grid_.scrollPane();
    if (!view)
        return;
    // Differences of comparisons give -1, 0 or 1, so Way::left asks for 70 pixels less across and
    // no change down. The setters keep the result in range.
    const double x = (way_ == Way::right) - (way_ == Way::left), y = (way_ == Way::down) - (way_ == Way::up);
    view->setHorizontalScrollPosition(view->horizontalScrollPosition() + x * SGrid::DEFAULT_COL_WIDTH);
    view->setVerticalScrollPosition(view->verticalScrollPosition() + y * SGrid::DEFAULT_ROW_HEIGHT);
    // The vertical setter doesn't call processScroll itself. A pane exists here, since scrollPane
    // gives null without one.
    grid_.pane()->processScroll();
}

}  // namespace fl
