/*
 * Lays out a sheet's canvas: it measures itself from its rows and columns or, in a preview, from
 * its objects, and turns pointer places into cells. Changed sizes set a flag that the next
 * commitProperties works off once for the header. Changes in the objects' layer come back through
 * objectsUpdated, which renews the marks for hidden content and may ask for a new measure. The
 * scroll pane reports its position through setGridScrollPosition, which pins the header. The pane
 * is held weakly, so code that needs it tests for it first.
 */
#include "fl/gui/grid/SGrid.h"

#include "fl/ContextManager.h"
#include "fl/gui/grid/AbstractGridPane.h"
#include "fl/gui/grid/GridHeader.h"
#include "fl/gui/grid/GridObject.h"
#include "fl/gui/grid/GridPointer.h"
#include "fl/gui/grid/GridScrollpane.h"
#include "fl/util/EventQueue.h"
#include "platform/control/Icon.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"
#include "platform/net/PictureLoad.h"

namespace fl {

using platform::Size;

namespace {

// Side of the square marks that showMore places.
constexpr double kMoreSize = 9;
// The farthest place that the canvas reaches. No finger scrolls further, and what is drawn out there keeps
// its exact place.
constexpr double kFarthest = 1'000'000;

// The objects place themselves, and the canvas follows them.
class ObjectsLayer : public UIComponent2
{
    CLASS_NAME(ObjectsLayer, UIComponent2, "quorvane.fl.gui.ObjectsLayer")
protected:
    void childMoved(platform::DisplayObject& child) override
    {
        // The layout asked for here ends in the updateComplete event that SGrid listens to, so a
        // moved object can change the size of the canvas.
        if (layoutDependsOn(child))
            requestLayout();
    }
};

}  // namespace

SGrid::SGrid(AbstractGridPane* pane, bool gridEnabled)
    : pane_(pane), gridEnabled_(gridEnabled), componentsPane_(make<ObjectsLayer>())
{
    setCanFocus(true);
    componentsPane_->setTabStop(false);
    componentsPane_->move(offset().x, offset().y);
    componentsPane_->listen(on::updateComplete, Handler(this, &SGrid::objectsUpdated));
    addChild(componentsPane_);
    if (gridEnabled)
        header_ = make<GridHeader>(*this);
    listen(on::creationComplete, Handler(this, &SGrid::loadWatermark));
}

SGrid::~SGrid()
{
    // The load's callback refers to this canvas, so a load that still runs must not outlive it.
    if (watermarkLoad_)
        watermarkLoad_->abort();
}

AbstractGridPane* SGrid::pane() const
{
    return pane_.get();
}

GridScrollpane* SGrid::scrollPane() const
{
    return pane_ ? pane_->getScrollPane() : nullptr;
}

Position SGrid::offset() const
{
    // With a header the first cell begins at (40, 18).
    return gridEnabled_ ? Position(HEADER_COL_WIDTH, DEFAULT_ROW_HEIGHT) : Position();
}

void SGrid::createChildren()
{
    UIComponent2::createChildren();
    // Without a pointer_ the canvas offers no rubber band, no cell selection by tap and no
    // scrolling from an edge, and setScrollPosition does nothing.
    if (pane_ && !pane_->isScrolledByHost() && !pane_->isDetailPane())
        pointer_ = make<GridPointer>(*this);
}

void SGrid::clear()
{
    // The member is emptied before the abort, so the destructor finds nothing left to stop.
    if (watermarkLoad_)
        std::exchange(watermarkLoad_, {})->abort();
    pointer_.reset();
    header_.reset();
    componentsPane_->removeAllChildren();
    removeAllChildren();
    // The marks were just removed as children. Forgetting them makes showMore create and add new
    // ones instead of showing detached ones.
    moreMarks_ = {};
    setContextMenu({});
    // From here on scrollPane gives null too, while componentsPane stays valid, since the layer
    // itself is kept.
    pane_ = nullptr;
}

// ---- Rows and columns.

void SGrid::initGrid(const List<double>& rows, const List<double>& cols)
{
    rows_.reset(rows);
    cols_.reset(cols);
    sizesChanged();
}

void SGrid::resizeRows(const ValueList& list, double size)
{
    rows_.resize(list, size);
    sizesChanged();
}

void SGrid::resizeCols(const ValueList& list, double size)
{
    cols_.resize(list, size);
    sizesChanged();
}

void SGrid::sizesChanged()
{
    // Several resizes before the next commit share this flag, so the header is laid out once for
    // them all.
    isSizeChanged_ = true;
    requestAll();
}

void SGrid::commitProperties()
{
    UIComponent2::commitProperties();
    // The flag is taken back first, even on a canvas without a header.
    if (!std::exchange(isSizeChanged_, false) || !header_)
        return;
    // The selected cell is given up before the header takes on the new sizes.
    if (pane_)
        pane_->setSelectedPosition({});
    header_->layout();
    if (GridScrollpane* view = scrollPane())
        view->updateGridLabels();
}

double SGrid::getColumnSize(int col) const
{
    return col >= 0 && col < cols_.count() ? cols_.size(col) : kNaN;
}

std::optional<Position> SGrid::locateCell(double x, double y, double dx, double dy, bool allowHeader,
                                          bool bounded) const
{
    // The slack is added after the header is taken off: x = 178 with dx = 5 and a header 40 wide
    // looks up place 143.
    int col = cols_.locate(x - offset().x + dx, bounded);
    int row = rows_.locate(y - offset().y + dy, bounded);
    if (allowHeader && gridEnabled_ && scrollPane() && stage()) {
        // The header stays at the edges of the scroll pane while the canvas moves, so it is tested
        // with the pointer's place in that pane and not with x and y.
        const Point pointer = stage()->pointer().placeIn(*scrollPane());
        col = pointer.x < HEADER_COL_WIDTH ? -1 : col;
        row = pointer.y < DEFAULT_ROW_HEIGHT ? -1 : row;
    }
    // Over the header one index of -1 is enough for a result, such as (-1, 3) for a row label. In
    // the corner both are -1, which gives none.
    const bool isFound = allowHeader ? col >= 0 || row >= 0 : col >= 0 && row >= 0;
    return isFound ? std::optional(Position(col, row)) : std::nullopt;
}

std::optional<Position> SGrid::getCurrentPos() const
{
    if (!stage())
        return {};
    const Point pointer = stage()->pointer().placeIn(*this);
    return locateCell(pointer.x, pointer.y, 5, 5);
}

bool SGrid::intersects0(double w1, double h1, double w2, double h2, double x1, double y1, double x2,
                        double y2)
{
    const auto reaches = [](double start, double size, double other) {
        // A negative size counts as endless. Otherwise the far edge must pass the other start: 0 +
        // 10 against 10 is mere touching and gives false.
        return size < 0 || start + size > other;
    };
    // Both rectangles must reach past the start of the other on both axes. Across, 20 wide at 10
    // and 10 wide at 25 overlap, since 35 > 10 and 30 > 25.
    return reaches(x2, w2, x1) && reaches(y2, h2, y1) && reaches(x1, w1, x2) && reaches(y1, h1, y2);
}

bool SGrid::intersects(const Rect& band, const GridObject& object) const
{
    const Position cell = object.getGridPosition();
    const Size own{std::trunc(object.width()), std::trunc(object.height())},
        other{std::trunc(band.width), std::trunc(band.height)};
    // Sizes below one pixel were cut to 0 and never overlap. The negated form also turns NaN away,
    // and negative sizes don't get through to count as endless.
    if (!(own.width > 0 && own.height > 0 && other.width > 0 && other.height > 0))
        return false;
    // The object counts from the start of its cell, not from its own x and y.
    return intersects0(own.width, own.height, other.width, other.height,
                       std::trunc(cols_.start(platform::toInt32(cell.x))),
                       std::trunc(rows_.start(platform::toInt32(cell.y))), band.x, band.y);
}

// ---- Size.

Rect SGrid::getComponentBounds() const
{
    // Without objects these starting values remain: x is 1000000 and the width -1000000, so the
    // right edge is 0. Measuring then sees no content, and resetMoreMarks shows no mark.
    Point first{kFarthest, kFarthest}, last;
    for (const Ref<GridObject>& object : pane_ ? pane_->getObjects() : std::vector<Ref<GridObject>>()) {
        const Dimension size = object->getDisplaySize();
        // Comparing with a place that is no number gives false, so such an object adds nothing.
        first = {std::min(first.x, object->x()), std::min(first.y, object->y())};
        last = {std::max(last.x, object->x() + size.width), std::max(last.y, object->y() + size.height)};
    }
    return {first.x, first.y, std::min(last.x, kFarthest) - first.x, std::min(last.y, kFarthest) - first.y};
}

void SGrid::measure()
{
    if (pane_ && pane_->isPreviewPane())
        measureContent(*pane_.get());
    else if (gridEnabled_)
        setMeasured(cols_.total() + 2 * HEADER_COL_WIDTH, rows_.total() + 2 * DEFAULT_ROW_HEIGHT);
    else
        setMeasured(cols_.total() + 5, rows_.total() + 5);
}

void SGrid::measureContent(AbstractGridPane& pane)
{
    const Rect content = getComponentBounds();
    const Size bars = scrollPane() ? scrollPane()->barRoom() : Size();
    const bool isWorksheet = pane.getType() != AbstractGridPane::VSMODE;
    // Details fill their pane, and need room beside them only when they are wider.
    const bool fillsPane = pane.isDetailPane() && content.right() < pane.width();
    const double beside = fillsPane ? 0 : isWorksheet ? 20 : 1;
    // In a worksheet without bars or header, content that ends at 500 gives 500 + 1 + 0 + 20 =
    // 521, and the pane is told 523.
    const Size size{content.right() + (bars.width > 0 ? 2 : 1) + offset().x + beside,
                    content.bottom() + (bars.height > 0 ? 2 : 1) + offset().y};
    setMeasured(size.width, size.height);
    pane.contentMeasured({size.width + 2, size.height + 2});
}

void SGrid::objectsUpdated()
{
    resetMoreMarks();
    // With a header and no preview the size comes from the rows and columns alone, so moved
    // objects needn't lead to a new measure.
    if (!gridEnabled_)
        requestMeasure();
}

void SGrid::updateDisplayList(double width, double height)
{
    // A canvas narrower than its header, say 30 against 40, gives the layer a width of 0 and not
    // -10.
    componentsPane_->setActualSize(std::max(0.0, width - offset().x), std::max(0.0, height - offset().y));
    // The exchange comes first in the condition, so the size is remembered even when there is no
    // scroll pane.
    if (std::exchange(laidOut_, {width, height}) != Size{width, height} && scrollPane())
        scrollPane()->updateGridLabels();
    UIComponent2::updateDisplayList(width, height);
}

// ---- The header.

void SGrid::setGridScrollPosition(double h, double v)
{
    // The scroll pane counts in scaled pixels, the header in units of the canvas: 100 pixels at
    // scale 2 are 50 units.
    if (header_ && pane_)
        header_->pin({h / scaleX(), v / scaleY(), pane_->width() / scaleX(), pane_->height() / scaleY()});
}

void SGrid::repaintSelectedPosition(const std::optional<Position>& before, const std::optional<Position>& now)
{
    if (header_ && before != now)
        header_->showSelectedCell(before, now);
}

void SGrid::setSelectedLabel(int col, int row)
{
    if (!header_)
        return;
    // Clearing comes first, so a call with -1 for both just removes the selection.
    header_->clearSelectedLabels();
    if (col >= 0)
        header_->colLabels().setSelectedLabel(col, true);
    else if (row >= 0)
        header_->rowLabels().setSelectedLabel(row, true);
}

bool SGrid::isResizingGrid() const
{
    return header_ && header_->isResizing();
}

void SGrid::fireResizeEvent(const Text&, const Ref<ValueList>&, double)
{
    // A subclass whose header lets edges be dragged has to override this.
    throw std::logic_error("Unsupported method called!");
}

void SGrid::setScrollPosition(bool reverse)
{
    if (pointer_)
        pointer_->armScrolling(reverse);
}

// ---- The marks that say that more lies beyond an edge.

void SGrid::repaint()
{
    EventQueue::getEventQueue().addEvent(u"repaint", Callback<>(this, &SGrid::repaintNow));
}

void SGrid::repaintNow()
{
    resetMoreMarks();
}

void SGrid::resetMoreMarks()
{
    const GridScrollpane* view = scrollPane();
    // A scroll pane is found only through the pane, so pane_ can be used once view is known.
    if (!view || pane_->isScrolledByHost())
        return;
    // All marks are hidden first, so one whose edge no longer hides content stays away without a
    // test of its own.
    for (const Ref<platform::Picture>& mark : moreMarks_) {
        if (mark)
            mark->setVisible(false);
    }
    const Rect content = getComponentBounds();
    const double h = view->horizontalScrollPosition() / scaleX(),
                 v = view->verticalScrollPosition() / scaleY();
    // Everything below is in units of the canvas. A pane of 800 by 600 at scale 1 with a header
    // leaves 740 by 562.
    const Size sight{view->width() / scaleX() - (gridEnabled_ ? 60 : 0),
                     view->height() / scaleY() - (gridEnabled_ ? 38 : 0)};
    const Point first{offset().x + h, offset().y + v};
    // In that example, unscrolled, the last place is 40 + 740 - 9 = 771 across and 18 + 562 - 9 =
    // 571 down.
    const Point last{first.x + sight.width - kMoreSize, first.y + sight.height - kMoreSize};

    if (h > content.x)
        showMore(left, {first.x + 3, last.y});
    if (h + sight.width < content.right())
        showMore(right, last);
    if (v > content.y)
        showMore(up, {last.x, first.y + 3});
    // This mark shares its column with the right one and stands 13 higher, which leaves 4 between
    // two marks 9 high.
    if (v + sight.height < content.bottom())
        showMore(down, {last.x, last.y - 13});
}

void SGrid::showMore(More way, Point place)
{
    static const Name kIcons[] = {u"leftmoreIcon", u"rightmoreIcon", u"upmoreIcon", u"downmoreIcon"};
    // Both arrays follow the order of More. A mark is made when it is first needed and later just
    // moved and shown again.
    Ref<platform::Picture>& mark = moreMarks_[way];
    if (!mark) {
        mark = make<platform::Icon>(style(kIcons[way]));
        mark->setExplicitSize(kMoreSize, kMoreSize);
        // Presses on a mark are to reach what lies under it.
        mark->setTakesPointer(false);
        addChild(mark);
    }
    mark->move(place.x, place.y);
    mark->setVisible(true);
}

// ---- The watermark.

void SGrid::loadWatermark()
{
    if (!pane_ || !ContextManager::getUri())
        return;
    const Text session = ContextManager::getSessionId();
    watermarkLoad_ = make<platform::PictureLoad>();
    watermarkLoad_->complete = {this, [this] {
                                    // The exchange empties the member, so that neither clear nor
                                    // the destructor aborts a finished load, and its temporary
                                    // keeps the load alive until the picture is taken.
                                    watermark_ = std::exchange(watermarkLoad_, {})->picture();
                                    requestLayout();
                                }};
    // The session is added only when there is one.
    watermarkLoad_->load(ContextManager::getUri() + u"?op=watermark" +
                         (session ? u"&sessionid=" + session : Text()));
}

void SGrid::paint()
{
    // Until a watermark has arrived the surface isn't touched at all.
    if (watermark_.isNull())
        return;
    // Clearing comes before the tests, so an earlier picture goes away once the pane is gone or
    // the width is 0.
    surface().clear();
    if (!pane_ || !pane_->isPreviewPane() || !(width() > 0))
        return;
    surface().fillBitmap(watermark_);
    surface().rect(0, 0, width(), height());
    surface().endFill();
}

}  // namespace fl
