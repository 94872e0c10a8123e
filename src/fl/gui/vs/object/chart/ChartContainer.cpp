/*
 * Holds the parts of one chart view and replaces their pictures together. setChartArea() gives the
 * parts their areas, places them and asks for the pictures; pictureEnded() waits until none is
 * pending, then presents them and tells the view. The parts are made once in constructed(), except
 * the legends, whose number follows the data, and the drop zones, which are made on demand.
 * Selection and link cursors are passed on to what parts() lists, while loading and placing also
 * include the corners. After clear() there is no view, so the calls back to it test for one.
 */
#include "fl/gui/vs/object/chart/ChartContainer.h"

#include "fl/graph/region/ChartArea.h"
#include "fl/gui/vs/object/chart/Axis.h"
#include "fl/gui/vs/object/chart/ChartDropZones.h"
#include "fl/gui/vs/object/chart/ChartHandles.h"
#include "fl/gui/vs/object/chart/ChartScrolling.h"
#include "fl/gui/vs/object/chart/ChartTiles.h"
#include "fl/gui/vs/object/chart/Legend.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/chart/Title.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/widget/base/SwipeScroll.h"
#include "platform/display/Frames.h"

namespace fl {

namespace {

// An axis without labels can still be hit along its line.
constexpr double kThinnestAxis = 3;

// Positions in axes_. They must follow the order of Axis::Side, from which constructed() makes the
// axes, and the order in assignAreas().
enum { kTop, kBottom, kLeft, kRight };
// The position of "facetBL" among the corner names.
constexpr std::size_t kBottomLeft = 2;

// Pairs parts and areas by position only, so the lists in assignAreas() must keep the order in
// which the parts were made. The area may be null; the part stays a child all the same.
template <class Part>
void assign(const std::array<Ref<Part>, 4>& parts, const std::array<DefaultArea*, 4>& areas)
{
    for (std::size_t i = 0; i < parts.size(); ++i)
        parts[i]->setDataArea(areas[i]);
}

}  // namespace

ChartContainer::ChartContainer(VSChartObj* chart) : chart_(chart) {}

ChartContainer::~ChartContainer() = default;

// Adds the parts from back to front: the plot, titles and corners, axes, legends, and what is drawn over all
// of them.
void ChartContainer::constructed()
{
    UIComponent2::constructed();
    addChild(plot_ = make<Plot>());
    for (Ref<Title>& title : titles_)
        addChild(title = make<Title>());
    const Text cornerNames[] = {u"facetTL", u"facetTR", u"facetBL", u"facetBR"};
    for (std::size_t i = 0; i < corners_.size(); ++i)
        addChild(corners_[i] = make<FacetCorner>(cornerNames[i]));
    for (std::size_t i = 0; i < axes_.size(); ++i)
        addChild(axes_[i] = make<Axis>(Axis::Side(i)));
    // The handles mark the upper end of the other parts: matchLegends() and bringToFront() put
    // legends right below them.
    addChild(handles_ = make<ChartHandles>(this));
    addChild(scrolling_ = make<ChartScrolling>(this));
    scrolling_->listen(on::change, Handler(this, &ChartContainer::scrolled));

    listen(on::move, Handler(this, &ChartContainer::hovered));
    listen(on::leave, Handler(this, &ChartContainer::left));
    listen(on::tap, Handler(this, u"tapped", [this](Event& tap) {
               formatMenuSelected(static_cast<PointerEvent&>(tap).ctrl);
           }));
}

VSChartObj* ChartContainer::chart() const
{
    return chart_.get();
}

Plot& ChartContainer::getPlot() const
{
    return *plot_;
}

ChartScrolling& ChartContainer::scrolling() const
{
    return *scrolling_;
}

// The corners are missing on purpose: they take no part in selection. The order here is also the
// order of getSelectedAreas(), with legends first and the plot last.
std::vector<ChartUIComponent*> ChartContainer::parts() const
{
    std::vector<ChartUIComponent*> all;
    const auto add = [&all](const auto& parts) {
        for (const auto& part : parts)
            all.push_back(part.get());
    };
    add(legends_);
    add(titles_);
    add(axes_);
    all.push_back(plot_.get());
    return all;
}

std::vector<ChartUIComponent*> ChartContainer::partsAndCorners() const
{
    std::vector<ChartUIComponent*> all = parts();
    for (const Ref<FacetCorner>& corner : corners_)
        all.push_back(corner.get());
    return all;
}

void ChartContainer::setChartArea(const Ref<ChartArea>& area)
{
    area_ = area;
    chartSize_ = {area->getBounds().width, area->getBounds().height};
    handles_->renew();
    // There must be as many legends as legend areas before assignAreas() pairs them. Placing comes
    // after that, because it asks the parts for the bounds of their new areas.
    matchLegends();
    assignAreas();
    layoutParts();
    // A picture may be there at once. Without this flag, its end would find nothing pending while
    // later parts haven't been asked yet, and would present half a chart. The call after the loop
    // then covers the case that nothing is left to wait for.
    isAsking_ = true;
    for (ChartUIComponent* part : partsAndCorners())
        part->loadImage();
    isAsking_ = false;
    pictureEnded();
}

std::vector<ChartTiles*> ChartContainer::pictures() const
{
    std::vector<ChartTiles*> all;
    for (const ChartUIComponent* part : partsAndCorners())
        std::ranges::copy(part->pictures(), std::back_inserter(all));
    return all;
}

void ChartContainer::pictureEnded()
{
    if (isPending())
        return;
    for (ChartTiles* picture : pictures())
        picture->present();
    for (ChartUIComponent* part : parts())
        part->noteShown();
    if (chart())
        chart()->picturesEnded();
}

void ChartContainer::matchLegends()
{
    const std::size_t count = area_->getLegendsArea() ? area_->getLegendsArea()->getLegendAreas().size() : 0;
    // If the number is the same, the legends are kept. Otherwise they are all made anew, so going
    // from 2 to 3 replaces the first two as well.
    if (count != legends_.size()) {
        for (const Ref<Legend>& legend : std::exchange(legends_, {})) {
            legend->clear();
            removeChild(legend.get());
        }
        while (legends_.size() < count) {
            legends_.push_back(make<Legend>());
            // setSwipeEnabled() reaches only the legends that exist when it is called, so a new
            // one takes over the present mode here.
            legends_.back()->swipe().setEnabled(!isMultiSelect_);
            addChild(legends_.back(), childIndex(handles_.get()));
        }
    }
    // Selections stored by setSelection() are used up by the first chart that arrives. If their
    // number differs from that of the legends, they are dropped, as the positions would no longer
    // match.
    const std::vector<Ref<Legend>> others = std::exchange(selectionLegends_, {});
    for (std::size_t i = 0; others.size() == count && i < count; ++i)
        legends_[i]->setSelection(*others[i]);
}

void ChartContainer::assignAreas()
{
    const ChartArea& area = *area_;
    assign(titles_,
           {area.getXTitleArea(), area.getX2TitleArea(), area.getYTitleArea(), area.getY2TitleArea()});
    assign(corners_,
           {area.getFacetTLArea(), area.getFacetTRArea(), area.getFacetBLArea(), area.getFacetBRArea()});
    assign(axes_, {area.getTopXAxisArea(), area.getBottomXAxisArea(), area.getLeftYAxisArea(),
                   area.getRightYAxisArea()});
    // Without an area for legends, matchLegends() has left none here, so the missing area is never
    // asked. Raising them in turn puts the last one on top.
    for (std::size_t i = 0; i < legends_.size(); ++i) {
        legends_[i]->setDataArea(area.getLegendsArea()->getLegendAreas()[i]);
        bringToFront(*legends_[i]);
    }
    plot_->setDataArea(area.getPlotArea());
}

void ChartContainer::layoutParts()
{
    // Comes first, as the state of the corner depends on the scroll position that results from it.
    scrolling_->layout(*area_);
    corners_[kBottomLeft]->setScrolling(getScrollPositions().x != 0);
    if (!area_->getContentArea())
        return;
    for (ChartUIComponent* part : partsAndCorners()) {
        Rect box = part->getAreaBounds();
        // The added width goes to the left, away from the plot: an axis without width at 50
        // becomes one from 47 to 50. The bottom axis grows downwards instead.
        if (axes_[kLeft].get() == part && box.width < kThinnestAxis)
            box = {box.right() - kThinnestAxis, box.y, kThinnestAxis, box.height};
        else if (axes_[kBottom].get() == part)
            box.height = std::max(box.height, kThinnestAxis);
        part->place(box);
    }
    // Needs a loop of its own, because an axis measures its icons against the final places of the
    // plot and of itself.
    for (const Ref<Axis>& axis : axes_)
        axis->layoutIcons(plot_->bounds(), chartSize_.height, area_->getBottomXAxisArea());
}

void ChartContainer::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    if (dropZones_)
        dropZones_->layout();
}

void ChartContainer::bringToFront(Legend& legend)
{
    // The legend lies below the handles, so taking it out moves them down by one. With the handles
    // at 9 and the legend at 6, it goes to 8 and the handles end at 9 again.
    setChildIndex(&legend, childIndex(handles_.get()) - 1);
}

bool ChartContainer::isChangedByScript() const
{
    return area_ && area_->isChangedByScript();
}

bool ChartContainer::isPending() const
{
    return isAsking_ || std::ranges::any_of(pictures(), &ChartTiles::isPending);
}

bool ChartContainer::hasFailed() const
{
    // Corners don't count here, whereas isLoaded() below looks at their failures too.
    return std::ranges::any_of(parts(), [](const ChartUIComponent* part) {
        return std::ranges::any_of(part->pictures(), &ChartTiles::hasFailed);
    });
}

bool ChartContainer::isLoaded() const
{
    // The plot and the axes must be loaded, but a title only if the chart has one. Legends and
    // corners matter only when they have failed.
    return std::ranges::none_of(pictures(), &ChartTiles::hasFailed) && plot_->isLoaded() &&
           std::ranges::all_of(axes_, &Axis::isLoaded) &&
           std::ranges::all_of(
               titles_, [](const Ref<Title>& title) { return !title->getDataArea() || title->isLoaded(); });
}

void ChartContainer::discardImages()
{
    for (ChartUIComponent* part : partsAndCorners())
        part->discardImage();
}

// Unlike clear(), this keeps the view, the areas and the pictures.
void ChartContainer::reset()
{
    clearSelectedAreas();
    chartSize_ = {};
}

void ChartContainer::clear()
{
    // Let go first, so that nothing set off by clearing the parts reaches the view.
    chart_ = nullptr;
    handles_->renew();
    for (ChartUIComponent* part : partsAndCorners())
        part->clear();
    selectionLegends_.clear();
    area_.reset();
    chartSize_ = {};
}

void ChartContainer::setSelectionType(const Text& type)
{
    for (ChartUIComponent* part : parts())
        part->setSelectionType(type);
}

AreaList ChartContainer::getSelectedAreas() const
{
    AreaList areas;
    for (const ChartUIComponent* part : parts())
        areas.insert(areas.end(), part->getSelectedAreas().begin(), part->getSelectedAreas().end());
    return areas;
}

std::vector<Axis*> ChartContainer::getSelectedAxes() const
{
    std::vector<Axis*> selected;
    for (const Ref<Axis>& axis : axes_) {
        if (axis->isSelectedAxis())
            selected.push_back(axis.get());
    }
    return selected;
}

void ChartContainer::clearSelectedAreas()
{
    for (ChartUIComponent* part : parts())
        part->clearSelectedAreas();
}

void ChartContainer::setSelection(const ChartContainer& other)
{
    for (std::size_t i = 0; i < axes_.size(); ++i) {
        titles_[i]->setSelection(*other.titles_[i]);
        axes_[i]->setSelection(*other.axes_[i]);
    }
    plot_->setSelection(*other.plot_);
    // Those of the other view are cleared with it.
    selectionLegends_.clear();
    // The number of legends is known only when a chart area arrives, so the selections wait in
    // legends that aren't shown until matchLegends() takes them. If the other container still has
    // such waiting ones, they are newer than its legends and are taken instead.
    for (const Ref<Legend>& legend :
         other.selectionLegends_.empty() ? other.legends_ : other.selectionLegends_)
        selectionLegends_.emplace_back(make<Legend>())->setSelection(*legend);
}

Callback<> ChartContainer::keptSelection() const
{
    // The parts are asked now, and the callback runs what they returned, in the same order.
    std::vector<Callback<>> kept;
    for (ChartUIComponent* part : parts())
        kept.push_back(part->keptSelection());
    return [kept] {
        for (const Callback<>& select : kept)
            select();
    };
}

void ChartContainer::resetActions() const
{
    if (chart_)
        chart_->resetActions();
}

void ChartContainer::formatMenuSelected(bool keepsOthers)
{
    // Shows the drill icons wherever the tap was, even without hovering. The next checkOpIcons()
    // hides them again if the pointer isn't near.
    for (const Ref<Axis>& axis : axes_)
        axis->showDrillDown(true);
    // The view is told in the next frame, when all parts have heard the same click.
    if (VSChartObj* view = chart())
        platform::nextFrame({view, [=] { view->addFormatProviders(true, keepsOthers); }});
}

platform::Point ChartContainer::getScrollPositions() const
{
    return scrolling_->position();
}

void ChartContainer::scrolled()
{
    plot_->scrollLayout();
    for (const Ref<Axis>& axis : axes_)
        axis->scrollLayout();
    FacetCorner& corner = *corners_[kBottomLeft];
    // The picture of the corner depends only on whether the chart is scrolled sideways at all.
    // Going from 0 to 5 loads it anew, going on from 5 to 40 doesn't. The last call presents it if
    // nothing is pending.
    if (const bool isScrolled = getScrollPositions().x != 0; isScrolled != corner.getScrolling()) {
        corner.setScrolling(isScrolled);
        corner.loadImage();
        pictureEnded();
    }
}

void ChartContainer::setSwipeEnabled(bool enabled)
{
    // Kept for legends that are made later.
    isMultiSelect_ = !enabled;
    scrolling_->swipe().setEnabled(enabled);
    for (const Ref<Legend>& legend : legends_)
        legend->swipe().setEnabled(enabled);
}

bool ChartContainer::isIndicating() const
{
    return handles_->isIndicating();
}

void ChartContainer::cancelCursor()
{
    handles_->leave();
}

void ChartContainer::cancelHyperlinkCursor()
{
    for (ChartUIComponent* part : parts())
        part->cancelHyperlinkCursor();
}

bool ChartContainer::showsHyperlinkCursor() const
{
    return std::ranges::any_of(parts(), &ChartUIComponent::showsHyperlinkCursor);
}

ChartDropZones& ChartContainer::dropZones()
{
    if (!dropZones_)
        dropZones_ = std::make_unique<ChartDropZones>(*this);
    return *dropZones_;
}

void ChartContainer::setShowEmptyDropZones(bool shows)
{
    // Hiding zones that were never made must not create them.
    if (shows || dropZones_)
        dropZones().showEmptyZones(shows);
}

void ChartContainer::hovered(PointerEvent& event)
{
    // With a button held, something may be dragged, so handles and icons stay as they are.
    if (event.buttonDown)
        return;
    scrolling_->followPointer();
    handles_->hovered(event);
    for (const Ref<Axis>& axis : axes_)
        axis->checkOpIcons();
}

void ChartContainer::left(PointerEvent& event)
{
    // A drag may go past the edge and come back, so the handles must not be given up while the
    // button is down.
    if (event.buttonDown)
        return;
    handles_->leave();
    scrolling_->followPointer();
    for (const Ref<Axis>& axis : axes_)
        axis->checkOpIcons();
}

}  // namespace fl
