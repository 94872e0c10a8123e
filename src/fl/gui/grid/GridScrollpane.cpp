/*
 * Moves a canvas behind a fixed window, with two scroll bars laid over its edges. A layout sizes
 * the canvas, derives maximum_ from what doesn't fit and sets the bars by it; the bars, the wheel
 * and bringIntoSight then go through the two position setters. These clamp, store, update the bar,
 * move the canvas by the negative position and notify its pane. When a host does the scrolling, no
 * bars are made and maximum_ stays zero, which makes the setters return before they touch a bar.
 */
#include "fl/gui/grid/GridScrollpane.h"

#include "fl/ZandleConstants.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/gui/grid/SGrid.h"
#include "platform/control/pane/ScrollBar.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::ScrollBar;
using platform::Size;

GridScrollpane::GridScrollpane(const Ref<SGrid>& grid) : grid_(grid)
{
    // Capturing lets the pane notice a press on a bar on its way down, before the bar itself gets
    // it.
    listen(on::press, Handler(this, &GridScrollpane::pressed), {.capture = true});
    listen(on::wheel, Handler(this, &GridScrollpane::wheelTurned));
}

SGrid* GridScrollpane::grid() const
{
    return grid_.get();
}

void GridScrollpane::createChildren()
{
    Container2::createChildren();
    addChild(grid_);
    if (grid_->pane() && grid_->pane()->isScrolledByHost())
        return;

    setClips(true);
    horizontalBar_ = make<ScrollBar>(ScrollBar::Direction::horizontal);
    horizontalBar_->setStep(SGrid::DEFAULT_COL_WIDTH);
    horizontalBar_->setPageSize(8 * SGrid::DEFAULT_COL_WIDTH);
    // If setValue makes the bar report a change in turn, the position is already stored and the
    // setter returns at once.
    horizontalBar_->listen(on::change, Handler(this, u"horizontal", [this] {
                               setHorizontalScrollPosition(horizontalBar_->value());
                           }));
    addChild(horizontalBar_);

    verticalBar_ = make<ScrollBar>(ScrollBar::Direction::vertical);
    verticalBar_->setStep(SGrid::DEFAULT_ROW_HEIGHT);
    verticalBar_->setPageSize(25 * SGrid::DEFAULT_ROW_HEIGHT);
    verticalBar_->listen(
        on::change, Handler(this, u"vertical", [this] { setVerticalScrollPosition(verticalBar_->value()); }));
    addChild(verticalBar_);
}

void GridScrollpane::clear()
{
    // Afterwards the empty grid_ makes measuring, layout and the position setters return early.
    removeAllChildren();
    grid_.reset();
}

void GridScrollpane::setBackgroundColor(std::uint32_t colour)
{
    if (std::exchange(background_, colour) != colour)
        requestLayout();
}

// ---- Layout.

bool GridScrollpane::layoutDependsOn(const platform::DisplayObject& child) const
{
    // The bars are placed during the layout itself, so their moves must not ask for another one.
    return &child == grid_.get();
}

void GridScrollpane::measure()
{
    if (grid_)
        setMeasured(grid_->measuredWidth(), grid_->measuredHeight());
}

void GridScrollpane::updateDisplayList(double width, double height)
{
    if (!grid_)
        return;
    // The canvas fills at least what is in sight, so that a press anywhere is one on it.
    const Size wished{grid_->measuredWidth(), grid_->measuredHeight()};
    // The canvas is sized in its own units: at scale 2 a pane 800 wide shows 400 of them.
    const Size sight{width / grid_->scaleX(), height / grid_->scaleY()};
    // With 400 in sight, a wished width of 300 becomes 401 and one of 450 stays. The bars go by
    // the wished size, so the extra unit brings out no bar.
    grid_->setActualSize(wished.width <= sight.width ? sight.width + 1 : wished.width,
                         std::max(wished.height, sight.height));
    if (horizontalBar_)
        layoutBars({wished.width * grid_->scaleX(), wished.height * grid_->scaleY()});

    // laidOut_ starts empty, so the first layout counts as a change too.
    if (std::exchange(laidOut_, Size{width, height}) != Size{width, height}) {
        if (grid_->pane())
            grid_->pane()->processScroll();
        updateGridLabels();
    }
    surface().clear();
    surface().fill(background_);
    surface().rect(0, 0, width, height);
    surface().endFill();
}

void GridScrollpane::layoutBars(Size content)
{
    constexpr double kBar = ScrollBar::kThickness;
    // Content of 1000 by 500 in a pane of 800 by 600 gives 200 and 0, so only the horizontal bar
    // shows.
    maximum_ = {std::max(0.0, content.width - width()), std::max(0.0, content.height - height())};

    // The bars lie over the canvas, whose far edges must come out from under them.
    if (maximum_.x > 0 && maximum_.y > 0)
        maximum_ = {maximum_.x + kBar, maximum_.y + kBar};
    horizontalBar_->setVisible(maximum_.x > 0);
    horizontalBar_->setMaximum(maximum_.x);
    verticalBar_->setVisible(maximum_.y > 0);
    verticalBar_->setMaximum(maximum_.y);
    horizontalBar_->move(0, height() - kBar);
    // barRoom reads maximum_, which must have its final value by now.
    horizontalBar_->setActualSize(width() - barRoom().width, kBar);
    verticalBar_->move(width() - kBar, 0);
    verticalBar_->setActualSize(kBar, height() - barRoom().height);

    // The range may have shrunk: a horizontal position of 200 with a new maximum of 120 goes back
    // to 120.
    setVerticalScrollPosition(position_.y);
    setHorizontalScrollPosition(position_.x);
}

Size GridScrollpane::barRoom() const
{
    // The sides are crossed: the vertical bar, shown when the height overflows, takes width, and
    // the other way round.
    return {maximum_.y > 0 ? ScrollBar::kThickness : 0, maximum_.x > 0 ? ScrollBar::kThickness : 0};
}

void GridScrollpane::updateGridLabels()
{
    if (!grid_)
        return;
    grid_->setGridScrollPosition(position_.x, position_.y);
    grid_->repaint();
}

// ---- Scrolling.

void GridScrollpane::setHorizontalScrollPosition(double position)
{
    position = std::clamp(position, 0.0, maximum_.x);
    // std::clamp lets NaN through, so it is turned away here, before it can reach the bar or the
    // canvas.
    if (!grid_ || std::isnan(position) || position == position_.x)
        return;
    position_.x = position;
    horizontalBar_->setValue(position);
    placeGrid();
    if (AbstractGridPane* pane = grid_->pane()) {
        pane->processScroll();
        pane->send(ZandleConstants::SCROLL_PANE);
    }
}

void GridScrollpane::setVerticalScrollPosition(double position)
{
    if (!grid_)
        return;
    // The canvas may first change the wished position, knowing its distance from the present one.
    // Clamping afterwards keeps that answer in range.
    position = std::clamp(grid_->getVScrollPosition(position, position - position_.y), 0.0, maximum_.y);
    if (std::isnan(position) || position == position_.y)
        return;
    position_.y = position;
    verticalBar_->setValue(position);
    placeGrid();
    // No message goes out when the position reaches the end of the range.
    if (grid_->pane() && position < maximum_.y)
        grid_->pane()->send(ZandleConstants::SCROLL_PANE);
}

void GridScrollpane::bringIntoSight(const platform::Rect& part)
{
    const auto way = [](double begin, double length, double room) {
        // With a room of 400, a part at -30 gives -30, and one at 380 that is 50 long gives 30. A
        // part of 600 at 100 gives 100, not 300, so that its beginning stays in sight. One that
        // fits already gives 0.
        return std::min(begin, std::max(0.0, begin + length - room));
    };
    const Point before = position_;
    if (horizontalBar_) {
        setHorizontalScrollPosition(position_.x + way(part.x, part.width, width() - barRoom().width));
        setVerticalScrollPosition(position_.y + way(part.y, part.height, height() - barRoom().height));
    }
    // The part moved along with the canvas by what the setters really did, which clamping can make
    // less than was asked, so its new place is passed on.
    Container2::bringIntoSight(
        {part.x + before.x - position_.x, part.y + before.y - position_.y, part.width, part.height});
}

void GridScrollpane::placeGrid()
{
    grid_->move(-position_.x, -position_.y);
    updateGridLabels();
}

void GridScrollpane::pressed(platform::PointerEvent& event)
{
    if (!horizontalBar_ || (event.target != horizontalBar_ && event.target != verticalBar_))
        return;
    isScrolling_ = true;
    stage()->pointer().whenLetGo(*this, {this, &GridScrollpane::released});
}

void GridScrollpane::released()
{
    isScrolling_ = false;
}

void GridScrollpane::wheelTurned(platform::PointerEvent& event)
{
    // A delta of 1 moves the view up by one default row, 18 pixels.
    setVerticalScrollPosition(position_.y - event.delta * SGrid::DEFAULT_ROW_HEIGHT);
}

}  // namespace fl
