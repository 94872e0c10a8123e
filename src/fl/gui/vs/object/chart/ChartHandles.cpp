/*
 * Lets a pointer pick up a handle of the chart's layout, paints the drag and sends the result to
 * the server. Hovering, or letting go of a press, searches for a handle and makes it current
 * together with its cursor; a press then starts a drag only if there is a current handle. The
 * search goes through a grid that is built for one assembly info and rebuilt when that info or the
 * tree of areas is replaced. A drag that is under way then moves on to the matching handle of the
 * new grid, or ends if there is none.
 */
#include "fl/gui/vs/object/chart/ChartHandles.h"

#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/event/PaneEvents.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/Legend.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "platform/control/Cursors.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Stage;

namespace {

Name cursorFor(int mode)
{
    using namespace ChartConstants;
    // Moving is compared as a whole value before the single bits are tested. After that, the
    // vertical bit alone gives VMouse, both bits CMouse, and anything without the vertical bit
    // HMouse.
    if (mode == MOVE_MODE)
        return u"LegendMoveIcon";
    if (!(mode & V_MODE))
        return u"HMouse";
    return mode & H_MODE ? Name(u"CMouse") : Name(u"VMouse");
}

}  // namespace

ChartHandles::ChartHandles(ChartContainer* container) : container_(container) {}

ChartHandles::~ChartHandles()
{
    if (cursor_)
        Cursors::remove(cursor_);
}

void ChartHandles::constructed()
{
    // This shape lies over the chart and only paints, so the presses are heard on the container.
    setTakesPointer(false);
    // Heard in the capture phase, before a part of the chart begins to scroll.
    container_->listen(on::press, Handler(this, &ChartHandles::pressed), {.capture = true});
    // Once the capture handler has begun a drag, isDragging_ makes this second call return at
    // once.
    container_->listen(on::press, Handler(this, &ChartHandles::pressed));
}

Point ChartHandles::pointer() const
{
    return Stage::current()->pointer().placeIn(*this);
}

ResizeGrid* ChartHandles::grid()
{
    ChartVSAssemblyInfo* info = container_->chart()->getChartAssemblyInfo();
    if (!info || !info->getChartDescriptor() || !info->getChartDescriptor()->getLegendsDescriptor())
        return nullptr;
    // Changes are stored in the info, so a grid made for an earlier info can't be kept. Resetting
    // info_ is also how renew and takeOver force a new grid.
    if (info_ != info) {
        const Ref<ChartDescriptor>& descriptor = info->getChartDescriptor();
        info_ = info;
        grid_.emplace(info->getVSChartInfo(), container_->getChartArea(),
                      descriptor->getLegendsDescriptor()->getOption(), descriptor,
                      container_->chart()->getZoomScale());
    }
    const Point scroll = container_->getScrollPositions();
    grid_->scrolled(scroll.x, scroll.y);
    return &*grid_;
}

Ref<Indicator> ChartHandles::find()
{
    const VSChartObj* chart = container_->chart();
    // A cursor set by someone else means that another tool is using the pointer, so no handle is
    // offered. The cursor of a hyperlink is the exception: setCurrent cancels it in favour of the
    // handle.
    const bool isOthersCursor =
        Cursors::current() && Cursors::current() != cursor_ && !container_->showsHyperlinkCursor();
    const ResizeGrid* handles = chart && chart->isInteractiveEnabled() && !isOthersCursor ? grid() : nullptr;
    if (!handles)
        return {};
    const std::vector<Ref<Indicator>> found = handles->getIndicators(pointer().x, pointer().y);

    // Where legends overlap, only the one in front can be resized.
    const auto* legend = platform::findAncestor<Legend>(Stage::current()->pointer().over());
    for (const Ref<Indicator>& handle : found) {
        if (legend && legend->getLegendArea() &&
            handle->getAestheticType() == legend->getLegendArea()->getAestheticType())
            return handle;
    }
    return found.empty() ? nullptr : found.front();
}

void ChartHandles::setCurrent(const Ref<Indicator>& handle)
{
    current_ = handle;
    // The old cursor is removed before a new one is added, so at most one is registered here; 0
    // stands for none.
    if (cursor_)
        Cursors::remove(std::exchange(cursor_, 0));
    if (!handle)
        return;
    container_->cancelHyperlinkCursor();
    cursor_ = Cursors::add(platform::StyleSheet::declared(u".Cursors", cursorFor(handle->getMouseMode())),
                           Cursors::Priority::medium, {-8, -10});
}

void ChartHandles::hovered(platform::PointerEvent& event)
{
    // A made-up event can keep or drop the current handle, but never picks one up where there was
    // none.
    if (event.madeUp && !current_)
        return;
    const Ref<Indicator> handle = find();
    if (handle == current_)
        return;
    // The handles of facets are created anew by each search, so they are compared by their class.
    const bool isSame = handle && current_ && &handle->classInfo() == &current_->classInfo();
    setCurrent(!event.madeUp || isSame ? handle : nullptr);
}

void ChartHandles::leave()
{
    if (!isDragging_)
        setCurrent({});
}

void ChartHandles::renew()
{
    if (isDragging_ && container_->chart())
        return takeOver();
    endDrag();
    setCurrent({});
    grid_.reset();
    info_.reset();
}

// Replaces the dragged handle by its successor when the chart has changed. Otherwise the next event would
// bring the old state back.
void ChartHandles::takeOver()
{
    // The old grid is kept aside because successorOf needs it to match the dragged handle with one
    // in the new grid.
    const std::optional<ResizeGrid> before = std::exchange(grid_, {});
    info_.reset();
    const ResizeGrid* now = grid();
    setCurrent(now && before ? now->successorOf(*current_, *before) : nullptr);
    if (current_)
        current_->paint(surface(), pointer());
    else
        endDrag();
}

void ChartHandles::pressed()
{
    VSChartObj* chart = container_->chart();
    if (!chart || !chart->isInteractiveEnabled() || isDragging_)
        return;
    // Registered even without a current handle, because released then looks for one. That is how a
    // tap makes a handle current for the next press.
    stage()->pointer().whenLetGo(*container_.get(), {this, &ChartHandles::released});
    if (!current_)
        return;
    isDragging_ = true;
    chart->setDragging(true);
    if (chart->getContext())
        chart->getContext()->freeze();
    current_->setStartPoint(pointer());
    if (current_->getMouseMode() != ChartConstants::MOVE_MODE)
        current_->paint(surface(), pointer());
    stage()->pointer().follow(*container_.get(), {this, &ChartHandles::dragged});
}

void ChartHandles::dragged(Event& event)
{
    if (!isDragging_)
        return;
    current_->paint(surface(), pointer());
    // The move stops here, since hovered doesn't look at isDragging_ and could replace the current
    // handle in the middle of a drag.
    event.stopNow();
}

void ChartHandles::endDrag()
{
    if (!std::exchange(isDragging_, false))
        return;
    surface().clear();
    if (VSChartObj* chart = container_->chart())
        chart->setDragging(false);
}

void ChartHandles::released(platform::PointerEvent& event)
{
    // The info may have been replaced since the last move. The handle is exchanged first, so that
    // updateInfos writes to the info that is sent below.
    if (isDragging_ && container_->chart() && info_ != container_->chart()->getChartAssemblyInfo())
        takeOver();
    const bool isMeant = !event.cancelledTouch && !Stage::current()->pointer().dragOwner();
    // A cancelled touch, or a pointer owned by another drag, discards the change: updateInfos is
    // then not called at all.
    const bool hasChanged = isDragging_ && isMeant && current_->updateInfos(pointer().x, pointer().y);
    endDrag();
    VSChartObj* chart = container_->chart();
    if (!chart)
        return;
    if (hasChanged) {
        const auto edit = make<EditPropertyOverEvent>(info_);
        edit->putFlag(u"viewOnly", true);
        chart->fireAssetEvent(edit);
    }
    setCurrent(isMeant ? find() : nullptr);
    chart->refreshDataAnnotation();
}

}  // namespace fl
