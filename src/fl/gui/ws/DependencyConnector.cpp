/*
 * Draws a dashed arrow in three strokes between two boxes of a worksheet, and starts a drag when
 * it is pressed. paint works out the path from where the boxes are now and keeps it in path_;
 * checkSelection compares a press with that kept path, so it finds nothing before the first
 * painting. The boxes are looked up by name each time, so a connector whose box has gone just
 * becomes invalid.
 */
#include "fl/gui/ws/DependencyConnector.h"

#include "fl/dnd/WorksheetTransferables.h"
#include "fl/gui/ws/WSPane.h"
#include "fl/gui/ws/box/WSObject.h"
#include "fl/widget/text/DragLabel.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/DragManager.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kReach = 4;
constexpr double kHead = 5;

// Whether a point is near a level or upright line.
bool isNear(Point point, Point from, Point to)
{
    // The reach also extends past both ends. For a line from (10, 20) to (50, 20), a press at (53,
    // 23) is near, but one at (53, 24) isn't.
    const auto isAlong = [](double at, double a, double b) {
        return at >= std::min(a, b) - kReach && at <= std::max(a, b) + kReach;
    };
    return from.y == to.y ? isAlong(point.x, from.x, to.x) && std::abs(point.y - from.y) < kReach
                          : isAlong(point.y, from.y, to.y) && std::abs(point.x - from.x) < kReach;
}

// The path leads from title to title. No end lies on the sheet's left edge, where there is no room to turn.
DependencyConnector::Path pathBetween(const WSObject& source, const WSObject& destination, const WSPane& pane)
{
    const platform::Rect from = source.getGridBounds();
    const platform::Rect to = destination.getGridBounds();
    int col = destination.cells().col;
    // A box in the first column has no column before it in which the arrow could turn, so the
    // arrow comes from the right.
    bool pointsLeft = col == 0;
    double x1 = from.x;
    double x2 = to.x;
    // Boxes that lie apart are joined by the sides that face each other. A source at 100, 80 wide,
    // and a destination at 300 give x1 = 180 and x2 = 300. Boxes that overlap across keep both
    // left sides.
    if (x1 + from.width < x2) {
        x1 += from.width;
    } else if (x2 + to.width < x1) {
        x2 += to.width;
        pointsLeft = true;
    }
    if (x1 == 0)
        x1 = from.width;
    if (x2 == 0) {
        x2 = to.width;
        col = destination.cells().cols;
    }
    // The upright stroke runs half a column away from the tip. Pointing right at x2 = 300, with
    // the column before it 70 wide, it turns at 265.
    const double turn =
        pointsLeft ? x2 + pane.getColWidth(col + 1) / 2 : x2 - pane.getColWidth(std::max(0, col - 1)) / 2;
    const double y1 = from.y + source.titleHeight() / 2;
    const double y2 = to.y + destination.titleHeight() / 2;
    return {Point{x1, y1}, {turn, y1}, {turn, y2}, {x2, y2}};
}

}  // namespace

DependencyConnector::DependencyConnector(const Text& source, const Text& destination, WSPane* pane)
    : source_(source), destination_(destination), pane_(pane)
{}

bool DependencyConnector::isValid() const
{
    const Ref<WSObject> from = pane_->getObject(source_);
    const Ref<WSObject> to = pane_->getObject(destination_);
    return from && to && (isSelected_ || from->isSelected() || to->isSelected());
}

void DependencyConnector::paint(platform::Surface& surface)
{
    // Dropped first, so that an arrow that doesn't show can't be hit.
    path_.reset();
    if (!isValid())
        return;
    const Path& path =
        path_.emplace(pathBetween(*pane_->getObject(source_), *pane_->getObject(destination_), *pane_.get()));
    surface.lineStyle({isSelected_ ? 2.0 : 1.0, isSelected_ ? 0x3399BBu : 0x707070u});
    for (std::size_t i = 1; i < path.size(); ++i)
        GUITool::drawDashLine(surface, {path[i - 1].x, path[i - 1].y}, {path[i].x, path[i].y});

    const Point tip = path[3];
    // Both strokes of the head run back from the tip: for a tip at x = 300 that points right they
    // start at 295, for one that points left at 305.
    const double head = tip.x < path[2].x ? -kHead : kHead;
    surface.moveTo(tip.x - head, tip.y - head);
    surface.lineTo(tip.x, tip.y);
    surface.lineTo(tip.x - head, tip.y + head);
}

bool DependencyConnector::checkSelection(Point point)
{
    // A box may have gone, or got another name, since it was painted.
    if (!isValid())
        path_.reset();
    // Cleared only after the check above, since isValid counts the arrow's own selection: an arrow
    // that shows just because it is selected would otherwise lose its path before the press is
    // compared.
    isSelected_ = false;
    for (std::size_t i = 1; path_ && i < path_->size(); ++i)
        isSelected_ |= isNear(point, (*path_)[i - 1], (*path_)[i]);
    // Stands after the loop, so a press at a corner, near two strokes, starts one drag.
    if (isSelected_)
        platform::DragManager::start(
            *pane_.get(),
            recordOf({{Transferable::FORMAT, make<DependencyTransferable>(source_, destination_)}}),
            make<DragLabel>(source_ + u" ->")->picture(), {-5, -5});
    return isSelected_;
}

}  // namespace fl
