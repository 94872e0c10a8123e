/*
 * Works out the boxes over a chart by which its parts can be resized or moved, and pairs each box
 * with an Indicator. The constructor adds the fixed handles first, for divider, legends and axes,
 * and keeps their number in firstFacet_. Facet handles lie behind that mark, so scrolled() can
 * drop and rebuild them alone. getIndicators() tells which handles lie under a point, and
 * successorOf() carries a drag over from an earlier grid to this one.
 */
#include "fl/graph/ResizeGrid.h"

#include "fl/data/DataRef.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/ChartRef.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/vs/graph/VSChartInfos.h"
#include "fl/graph/AllDescriptors.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/GraphUtil.h"
#include "fl/graph/region/ChartArea.h"

namespace fl {

using platform::Rect;

namespace {

// All sums are made for upright lines. For level ones the boxes are mirrored at the diagonal.
Rect upright(const Rect& box, bool isVertical)
{
    // Mirroring twice gives the first box back, so the same call leads into the upright sums and
    // out of them: {10, 20, 30, 40} becomes {20, 10, 40, 30} and then {10, 20, 30, 40} again.
    return isVertical ? box : Rect{box.y, box.x, box.height, box.width};
}

}  // namespace

ResizeGrid::ResizeGrid(const Ref<AbstractChartInfo>& binding, const Ref<ChartArea>& area, int legendOption,
                       const Ref<ChartDescriptor>& descriptor, double scale)
{
    // After this return area_ is none and handles_ is empty, so getIndicators() finds nothing and
    // scrolled() does nothing.
    if (!binding || !descriptor || !area || area->isChangedByScript() || !area->getContentArea())
        return;
    area_ = area;
    layout_ = {area->getBounds(), area->getContentArea()->getBounds(), area->getLegendsArea(), descriptor,
               binding};
    layout_.scale = scale;

    const Ref<LegendsDescriptor>& legends = descriptor->getLegendsDescriptor();
    if (layout_.legends && layout_.legends->getRegion() && legends &&
        legends->getOption() != LegendsDescriptor::NO_LEGEND) {
        if (legendOption != LegendsDescriptor::IN_PLACE)
            addDivider();
        for (const Ref<LegendArea>& legend : layout_.legends->getLegendAreas())
            addLegend(legend, legendOption);
    }
    addAxis(area->getTopXAxisArea(), false, true);
    addAxis(area->getBottomXAxisArea(), false, false);
    addAxis(area->getLeftYAxisArea(), true, true);
    addAxis(area->getRightYAxisArea(), true, false);
    // Must come after the last fixed handle and before scrolled(), which cuts the list back to
    // this length.
    firstFacet_ = handles_.size();
    scrolled(0, 0);
}

std::vector<Ref<Indicator>> ResizeGrid::getIndicators(double x, double y) const
{
    std::vector<Ref<Indicator>> found;
    for (const Handle& handle : handles_) {
        if (handle.box.contains({x, y}))
            found.push_back(handle.indicator);
    }
    return found;
}

std::vector<ResizeGrid::Handle> ResizeGrid::alike(const Indicator& handle) const
{
    std::vector<Handle> found;
    std::ranges::copy_if(handles_, std::back_inserter(found), [&](const Handle& each) {
        return &each.indicator->classInfo() == &handle.classInfo() &&
               each.indicator->getMouseMode() == handle.getMouseMode() &&
               each.indicator->getAestheticType() == handle.getAestheticType();
    });
    return found;
}

Ref<Indicator> ResizeGrid::successorOf(const Indicator& handle, const ResizeGrid& earlier) const
{
    const std::vector<Handle> before = earlier.alike(handle), now = alike(handle);
    // Handles are paired by their position among their kind. With unequal counts the pairs would
    // mean nothing, so the loop doesn't run and none is returned.
    for (std::size_t i = 0; before.size() == now.size() && i < now.size(); ++i) {
        if (before[i].indicator != &handle)
            continue;
        // The start point keeps its place relative to the box: if the box went from x 100 to 120,
        // a start at 103 becomes 123.
        now[i].indicator->setStartPoint(handle.startPoint() + platform::Point{now[i].box.x, now[i].box.y} -
                                        platform::Point{before[i].box.x, before[i].box.y});
        return now[i].indicator;
    }
    return {};
}

void ResizeGrid::scrolled(double h, double v)
{
    if (!area_ || !area_->getPlotArea())
        return;
    handles_.resize(firstFacet_);
    addFacets(true, h);
    addFacets(false, v);
}

Ref<LegendDescriptor> ResizeGrid::getLegendDesc(const Ref<AbstractChartInfo>& binding,
                                                const LegendArea& legend,
                                                const Ref<LegendsDescriptor>& legends)
{
    return GraphUtil::getLegendDescriptor(binding, legends, legend.getField(), legend.getTargetFields(),
                                          legend.getAestheticType());
}

void ResizeGrid::addLine(const Rect& box, const Ref<Indicator>& indicator)
{
    // While the constructor adds the fixed handles, firstFacet_ is still 0 and the whole list is
    // searched. Later only facets are, so a facet line can't take over the box of a fixed handle.
    for (std::size_t i = firstFacet_; i < handles_.size(); ++i) {
        if (handles_[i].box == box)
            handles_[i].indicator = indicator;
    }
    handles_.push_back({box, indicator});
}

void ResizeGrid::addDivider()
{
    const Rect block = layout_.legends->getBounds();
    const bool isVertical = layout_.content.right() <= block.x || block.right() <= layout_.content.x;
    const Rect content = upright(layout_.content, isVertical), legends = upright(block, isVertical);
    const bool comeAfter = legends.right() > content.x;

    // The legends may take half of the room in the direction in which they are docked.
    const int option = layout_.legendsDescriptor().getOption();
    const bool standBeside = option == LegendsDescriptor::LEFT || option == LegendsDescriptor::RIGHT;
    // Content 600 wide with legends 200 wide docked beside it gives 400. Where the option and the
    // actual layout disagree, the larger width is the limit.
    const double most = standBeside == isVertical ? (content.width + legends.width) / 2
                                                  : std::max(content.width, legends.width);
    const Dimension minSize = layout_.legends->getMinSize();
    const double least = isVertical ? minSize.width : minSize.height;

    const double place = comeAfter ? content.right() : legends.right();
    // Both ends are measured from the outer edge of the legends. With content.right() 600, legends
    // 200 wide, most 400 and least 50, the track runs from 400 to 750.
    const double from = comeAfter ? place + legends.width - most : legends.x + least;
    const double to = comeAfter ? place + legends.width - least : legends.x + most;
    const double top = std::min(content.y, legends.y), bottom = std::max(content.bottom(), legends.bottom());
    const Rect box = upright({place, top, WIDTH, bottom - top}, isVertical);
    // The present place stays on the track even when the legends are already smaller than least or
    // larger than most.
    const LineIndicator::Track track{isVertical, std::min(from, place), std::max(to, place), box};
    addLine(box, make<DividerIndicator>(track, layout_, comeAfter));
}

void ResizeGrid::addLegend(const Ref<LegendArea>& legend, int option)
{
    using namespace ChartConstants;
    const Rect box = legend->getBounds();
    if (option == LegendsDescriptor::IN_PLACE) {
        const double right = box.right() - DEPTH / 2, bottom = box.bottom() - DEPTH / 2;
        const auto resizing = [&](int directions) {
            return make<LegendResizeIndicator>(layout_, legend, directions);
        };
        // The corner goes in before the two edges that overlap it, so getIndicators() lists it
        // first. Each grip straddles the border: a right edge at 200 is held from 195 to 205.
        handles_.push_back({{right, bottom, DEPTH, DEPTH}, resizing(H_MODE | V_MODE)});
        handles_.push_back({{right, box.y, DEPTH, box.height}, resizing(H_MODE)});
        handles_.push_back({{box.x, bottom, box.width, DEPTH}, resizing(V_MODE)});
    }
    if (legend->getAreas().empty())
        return;
    // The divider of a legend at the bottom lies on the titles.
    const Rect grip = legend->getAreas().front()->getBounds();
    const double shift = option == LegendsDescriptor::BOTTOM ? 5 : 0;
    handles_.push_back({{box.x + grip.x, box.y + grip.y + shift, grip.width, grip.height},
                        make<LegendMoveIndicator>(layout_, legend)});
}

void ResizeGrid::addAxis(const AxisArea* axis, bool isVertical, bool isBeforePlot)
{
    if (!axis)
        return;
    const Rect box = upright(axis->getBounds(), isVertical), content = upright(layout_.content, isVertical);
    const LineIndicator::Track track{isVertical, isBeforePlot ? box.x - 2 : content.x + 1,
                                     isBeforePlot ? content.right() - 1 : box.right() + 2, layout_.chart};
    // Each level is held by its edge towards the plot.
    double edge = box.x;
    for (int i = 0; i < axis->getAxisCount(); ++i) {
        // The walk goes from left to right or from top to bottom. On a level axis that means the
        // last level first: of 3, level 2.
        const int level = isVertical ? i : axis->getAxisCount() - 1 - i;
        const double size = axis->getAxisSize(level);
        if (const Ref<AxisDescriptor> descriptor = descriptorOf(axis->getAxisField(level), isVertical)) {
            // The box reaches 2 to either side of the edge. With box.x 10 and sizes 30 and 20, the
            // edges are 40 and 60 before the plot, but 10 and 40 after it.
            addLine(upright({(isBeforePlot ? edge + size : edge) - 2, box.y, 4, box.height}, isVertical),
                    make<AxisIndicator>(track, descriptor, size, isBeforePlot, layout_.scale));
        }
        edge += size;
    }
}

// Picks the descriptor that the handle of one axis level works on. A field that is no ChartRef has
// none, and addAxis() then leaves out the handle but still counts the size of the level.
Ref<AxisDescriptor> ResizeGrid::descriptorOf(const Text& field, bool isVertical) const
{
    const Ref<AbstractChartInfo>& binding = layout_.binding;
    const Ref<DataRef> ref = binding->getFieldByName(field);
    const auto* chartRef = as<ChartRef>(ref);
    if (!chartRef)
        return {};
    const bool isSeparated = binding->isSeparatedGraph() && !as<MergedVSChartInfo>(binding);
    if (isSeparated && chartRef->isMeasure())
        return make<AllAxisDescriptor>(binding);
    if (isSeparated || GraphUtil::isCategorical(ref))
        return chartRef->getAxisDescriptor();
    if (const auto* measure = as<ChartAggregateRef>(ref); measure && measure->isSecondaryY())
        return binding->getAxisDescriptor2();
    // Reached only by measures that aren't on the secondary axis. On a level axis they use their
    // own descriptor if the Y fields hold measures too, otherwise the one of the binding.
    if (!isVertical && !GraphUtil::getMeasures(binding->getYFields())->isEmpty())
        return chartRef->getAxisDescriptor();
    return binding->getAxisDescriptor();
}

void ResizeGrid::addFacets(bool isVertical, double scroll)
{
    const PlotArea& plot = *area_->getPlotArea();
    const std::vector<double>& edges = isVertical ? plot.getXBoundaries() : plot.getYBoundaries();
    const Rect shown = upright(plot.getLayoutBounds(), isVertical);
    const double end = upright(layout_.content, isVertical).right();
    // Only inner edges get a line: 0, 100, 200 and 300 give two. The test adds to i because size()
    // - 1 would wrap around for an empty list.
    for (std::size_t i = 1; i + 1 < edges.size(); ++i) {
        const double place = edges[i] - 2 - scroll;
        if (!(place > shown.x && place < shown.right()))
            continue;
        const LineIndicator::Track track{isVertical, edges[i - 1] + 1 - scroll, end, layout_.chart};
        addLine(upright({place, shown.y, 2, shown.height}, isVertical),
                make<FacetIndicator>(track, layout_.binding, std::abs(edges[i] - edges[i - 1])));
    }
}

}  // namespace fl
