#include "fl/gui/vs/object/chart/VSChartObj.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/ObjectEvents.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/GraphTypes.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/graph/region/ChartArea.h"
#include "fl/gui/grid/SGrid.h"
#include "fl/gui/vs/RowsWait.h"
#include "fl/gui/vs/SheetChanges.h"
#include "fl/gui/vs/object/VSModule.h"
#include "fl/gui/vs/object/base/ObjectNotice.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/ChartRequests.h"
#include "fl/gui/vs/object/chart/ChartScrolling.h"
#include "fl/gui/vs/object/chart/Plot.h"
#include "fl/gui/vs/object/shape/ObjUtil.h"
#include "fl/gui/vs/pane/DataTips.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/SheetDialogs.h"
#include "fl/util/Codings.h"
#include "fl/widget/window/GlassPane.h"
#include "platform/display/Bitmap.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

const Text kNotLoaded = u"The chart could not be loaded.";

// Smaller differences are invisible, and not worth a request.
bool isSameScale(double a, double b)
{
    return platform::nearest(1024 * a) == platform::nearest(1024 * b);
}

// The centre of gravity of a polygon; none if the polygon has no area.
std::optional<Point> centroidOf(const PolygonRegion& polygon)
{
    const std::vector<double>&xs = polygon.getXPoints(), &ys = polygon.getYPoints();
    const auto count = std::size_t(polygon.getPointCount());
    double twiceArea = 0;
    Point sum;
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t next = (i + 1) % count;
        const double cross = xs[i] * ys[next] - xs[next] * ys[i];
        twiceArea += cross;
        sum = sum + Point{(xs[i] + xs[next]) * cross, (ys[i] + ys[next]) * cross};
    }
    if (!(std::abs(twiceArea) > 0))
        return {};
    return Point{sum.x / (3 * twiceArea), sum.y / (3 * twiceArea)};
}

// The point at which an element is marked. A country is marked on its mainland, which is the polygon with the
// most points.
Point centreOf(const VisualObjectArea& element, bool isOnMap)
{
    const Rect box = element.getBounds();
    const Point middle{box.x + box.width / 2, box.y + box.height / 2};
    const auto* largest = isOnMap ? as<PolygonRegion>(element.getRegion()) : nullptr;
    if (!largest)
        return middle;
    for (const Ref<Region>& region : element.getRegions()) {
        if (auto* polygon = as<PolygonRegion>(region);
            polygon && polygon->getPointCount() > largest->getPointCount())
            largest = polygon;
    }
    return centroidOf(*largest).value_or(middle);
}

}  // namespace

void addChartViews()
{
    VSModule::addViews<VSChartObj>();
    VSModule::addTexts(
        u"Hide Legend", u"Show Legend", u"Auto Refresh", u"Manual Refresh", u"Axis Properties",
        u"Legend Properties", u"Plot Properties", u"Text Format", u"Title Properties", u"Hide Axis",
        u"Hide Title", u"Highlight", u"Hyperlink", u"Show All Axes", u"Show All Titles", u"Clear Zoom",
        u"Clear Brushing", u"Clear Brush", u"Brush", u"icon", u"Save Image As", u"Zoom", u"Exclude Data",
        u"Refresh", u"Show Data", u"Show Details", u"Swap XY", u"Sort", u"Maximize", u"Drill Down",
        u"Drill Up", u"em.common.graph.duplicateRefFound", u"Change Chart Spacing", u"hyperlink",
        u"Duplicate Name", u"vs.drill.live", u"Info", u"Enable Auto Refresh", u"Enable Manual Refresh",
        u"Group", u"Ungroup", u"Rename", u"Group Name", u"designer.viewsheet.cellGroup.warning",
        u"viewer.viewsheet.chart.sourceChanged", u"designer.viewsheet.chart.polygonRegionError", kNotLoaded);
}

VSChartObj::VSChartObj() : notice_(std::make_unique<ObjectNotice>(*this)) {}

VSChartObj::~VSChartObj() = default;

// The container and the requests are needed before the view comes onto the stage, since the areas are asked
// for by then.
void VSChartObj::constructed()
{
    VSFloatableObj::constructed();
    container_ = make<ChartContainer>(this);
    requests_ = make<ChartRequests>(this);
}

void VSChartObj::createChildren()
{
    VSFloatableObj::createChildren();
    addChild(container_, 0);
    container_->listen(platform::on::contextMenu, Handler(this, &VSChartObj::openOwnMenu));
    // A copy that closes gets no new areas by itself.
    listen(platform::on::removedFromStage, Handler(this, u"left", [this] {
               if (!waitingForAreas_.empty())
                   requestArea();
           }));
}

void VSChartObj::clear()
{
    // What was chosen in a maximised copy is still done.
    if (!waitingForAreas_.empty() && getContext() && getContext()->getBaseObject(getName())) {
        waitingForAreas_.emplace_back([self = Ref(this)] { self->clear(); });
        return;
    }
    container_->clear();
    notice_->hide();
    VSFloatableObj::clear();
    still_.reset();
    cover_.reset();
    thumbnail_.reset();
    editFrame_.reset();
    detailsAction_.reset();
}

ChartVSAssemblyInfo* VSChartObj::getChartAssemblyInfo() const
{
    return infoAs<ChartVSAssemblyInfo>();
}

VSChartInfo* VSChartObj::getChartInfo() const
{
    return getChartAssemblyInfo() ? getChartAssemblyInfo()->getVSChartInfo().get() : nullptr;
}

ChartDescriptor* VSChartObj::getChartDescriptor() const
{
    return getChartAssemblyInfo() ? getChartAssemblyInfo()->getChartDescriptor().get() : nullptr;
}

Ref<SourceInfo> VSChartObj::getSourceInfo() const
{
    return getChartAssemblyInfo() ? getChartAssemblyInfo()->getSourceInfo() : nullptr;
}

int VSChartObj::getChartType() const
{
    const VSChartInfo* binding = getChartInfo();
    if (!binding)
        return -1;
    const auto measures = aggregatesIn(binding->getYFields());
    const bool isOwn = binding->isMultiStyles() && !measures.empty();
    return platform::toInt32(isOwn ? measures.front()->getChartType() : binding->getChartType());
}

bool VSChartObj::isAdhocEnabled() const
{
    return !getChartInfo() || getChartInfo()->isAdhocEnabled();
}

bool VSChartObj::isEmpty() const
{
    const Ref<SourceInfo> source = getSourceInfo();
    return getAssemblyInfo() && (!source || source->getType() == SourceInfo::NONE) &&
           getAssemblyInfo()->getScript().isNoneOrEmpty();
}

Text VSChartObj::getPathParameter() const
{
    const QString name = getName().string();
    if (name.indexOf(u'.') <= 0)
        return {};
    return u"&absolutePath=" + Tool::byteEncode(Text(name.left(name.lastIndexOf(u'.'))));
}

void VSChartObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    isInfoNew_ = true;
    VSFloatableObj::setAssemblyInfo(info);
}

void VSChartObj::processInfoOnUpdate()
{
    VSFloatableObj::processInfoOnUpdate();
    if (getChartAssemblyInfo() && !isReady())
        checkArea();
}

void VSChartObj::processInfoChanged()
{
    const Ref<ChartVSAssemblyInfo> info = getChartAssemblyInfo();
    if (!info)
        return;
    if (isAuto_)
        checkArea();
    oldFormat_ = isAdhocEnabled() || !isPermitted(VIEW) ? cloneOf(getFormat()) : nullptr;
    VSFloatableObj::processInfoChanged();
    checkChartEditor();
    refreshChart(isAuto_ && requests_->isOutdated());
    info->setGetArea(true);

    showBusy();
    resetActions();
    refreshDataAnnotation();
    refreshChartEditPane();
}

// A copy is shown outside the pane, so it isn't affected by the pane's zoom.
double VSChartObj::wantedScale() const
{
    return isFloating() || isInMaxMode() || !getContext() ? 1 : 1 / getContext()->zoomScale();
}

bool VSChartObj::isScaleOutdated() const
{
    return !isSameScale(wantedScale(), newZoomScale_);
}

// Behind a tab, only what still has to be done with its areas needs them.
bool VSChartObj::needsAreas() const
{
    return isObjectVisible() || (isOnSheet() && !waitingForAreas_.empty());
}

void VSChartObj::checkArea()
{
    // What the server has hidden gets none, and nothing waits for them.
    if (isOnSheet() && !needsAreas())
        return;
    const bool mayDiffer =
        requests_->isOutdated() || isFloating() || isInMaxMode() || !container_->isLoaded();
    const bool mayAsk = std::exchange(isInfoNew_, false) && getChartAssemblyInfo()->isGetArea();
    if (isScaleOutdated() || (mayDiffer && mayAsk))
        requestArea();
}

void VSChartObj::requestArea()
{
    if (!getContext() || !getAssemblyInfo() || !needsAreas())
        return;
    getContext()->listen(platform::on::propertyChange, Handler(this, &VSChartObj::zoomChanged));
    if (isScaleOutdated())
        newZoomScale_ = wantedScale();
    askedSize_ = getRequiredSize();
    wait_ = Wait::forAreas;
    showBusy();
    requests_->askForAreas();
}

void VSChartObj::zoomChanged(platform::PropertyEvent& event)
{
    if (event.property == EVPane::ZOOM_SCALE && getAssemblyInfo() && isObjectVisible() && isScaleOutdated())
        processInfoOnUpdate();
}

void VSChartObj::fireAndWait(const Ref<AssetEvent>& event)
{
    requests_->sendAndWait(event);
}

void VSChartObj::notify(const Text& name, const Value& body)
{
    if (!getAssemblyInfo())
        return;
    if (name == u"level")
        setPending(false);
    else if (name == u"data" && body.list())
        takeReply(*body.list());
}

// A reply begins with the tree of areas, or with false if the old tree is to stay. The info comes somewhere
// behind it.
void VSChartObj::takeReply(const ValueList& reply)
{
    for (const Value& entry : reply) {
        const auto info = entry.object<ChartVSAssemblyInfo>();
        if (!info)
            continue;
        if (info->getAbsoluteName() != getName())
            return;
        if (isFloating())
            getVSContext()->tips().keepPlace(*info);
        VSObject::setAssemblyInfo(info);
        for (const Text& dialog : {Text(u"AxisProperty"), Text(u"TitleFormat"), Text(u"LegendFormat"),
                                   Text(u"TextFormat"), Text(u"ChartProperty")})
            SheetDialogs::update(u"graph/" + dialog + u"Dialog", info);
        break;
    }
    refreshChartEditPane();

    const Value first = reply.isEmpty() ? Value() : reply.at(0);
    if (const auto area = first.object<ChartArea>()) {
        setChartArea(area);
    } else if (!first) {
        removeStill();
        container_->reset();
        container_->setVisible(false);
        notice_->hide();
        setPending(false);
    }
    resetActions();
}

void VSChartObj::setChartArea(const Ref<ChartArea>& area)
{
    if (area && getAssemblyInfo()) {
        if (container_->scaleX() != newZoomScale_)
            showStill();
        pictureSize_ = askedSize_;
        layoutContainer();
        container_->setChartArea(area);
        if (!isRescaling_ || !container_->isPending())
            removeStill();
        if (isSelected() || isAdhocEnabled())
            addFormatProviders(false);
        paintEditBorder({width(), height()});
    }
    setPending(false);
    resetActions();
}

void VSChartObj::showStill()
{
    if (container_->isVisible() && container_->isOnStage() && container_->getChartArea()) {
        still_ = make<platform::Bitmap>(platform::snapshot(*container_));
        still_->setSmooth(true);
        still_->move(container_->x(), container_->y());
        still_->setScale(container_->scaleX());
        addChild(still_, childIndex(container_.get()));
    }
    isRescaling_ = true;
    container_->setVisible(false);
    container_->discardImages();
    container_->setScale(newZoomScale_);
}

void VSChartObj::removeStill()
{
    if (still_)
        removeChild(std::exchange(still_, {}).get());
    isRescaling_ = false;
    container_->setVisible(true);
}

void VSChartObj::picturesEnded()
{
    if (isRescaling_)
        removeStill();
    showNotice();
    showBusy();
    resetActions();
    refreshDataAnnotation();
}

void VSChartObj::picturesLost()
{
    if (!requests_->areLost())
        requests_->askLater();
}

void VSChartObj::showNotice()
{
    if (container_->hasFailed() || requests_->areLost())
        notice_->show(ContextManager::getString(kNotLoaded));
    else
        notice_->hide();
}

Ref<ChartArea> VSChartObj::getChartArea() const
{
    return container_->getChartArea();
}

ChartContainer& VSChartObj::getChartContainer() const
{
    return *container_;
}

Plot& VSChartObj::getPlot() const
{
    return container_->getPlot();
}

bool VSChartObj::isChangedByScript() const
{
    return container_->isChangedByScript();
}

void VSChartObj::resetActions()
{
    if (!isPending())
        refreshMobileActions();
}

void VSChartObj::setPending(bool pending)
{
    wait_ = pending ? Wait::forData : Wait::none;
    showBusy();
}

void VSChartObj::showBusy()
{
    const bool pending = wait_ != Wait::none || container_->isPending();
    if (pending != isPending())
        VSFloatableObj::setPending(pending);
    if (isEnabled())
        setMaskVisible(wait_ == Wait::forData);
    if (areAreasKnown()) {
        // The first of them may bring other areas.
        for (const Callback<>& act : std::exchange(waitingForAreas_, {}))
            whenAreasAreKnown(act);
    } else if (!waitingForAreas_.empty() && wait_ == Wait::none && !(isInfoNew_ && isAuto_)) {
        // What follows another object's mark may leave this chart alone.
        RowsWait::whenKnown(getVSContext(), {this, &VSChartObj::showBusy}, getName());
    }
}

bool VSChartObj::areAreasKnown() const
{
    const SheetChanges* account = getContext() ? getContext()->changes() : nullptr;
    const bool mayBringOthers = account && (getContext()->awaitsRows() || account->mayRowsFollow(getName()));
    return wait_ == Wait::none && !(isInfoNew_ && isAuto_) && !mayBringOthers;
}

void VSChartObj::whenAreasAreKnown(const Callback<>& act)
{
    if (areAreasKnown())
        return act();
    waitingForAreas_.push_back([act, turn = RowsWait::beforeSaves(getVSContext())] { act(); });
    // Behind a tab, nobody has asked for them yet.
    if (!isObjectVisible())
        checkArea();
    RowsWait::whenKnown(getVSContext(), {this, &VSChartObj::showBusy});
}

void VSChartObj::refreshChart(bool force, bool isExplicit)
{
    const bool isStale = !isAuto_ && !force;
    setDirty(!std::exchange(expectsRefresh_, isExplicit) && isStale);
    layoutCover();
    if (force)
        VSFloatableObj::paintObject();
    paintEditBorder(isStale && cover_ ? coverSize() : platform::Size{width(), height()});
    if (!force)
        return;
    requestArea();
    resetActions();
}

void VSChartObj::setAutoRefresh(bool refreshes)
{
    if (isAuto_ == refreshes)
        return;
    isAuto_ = refreshes;
    if (!refreshes)
        fireAssetEvent(make<CancelEvent>(getName()), this);
    else if (isDirty_)
        refreshChart(true);
    resetActions();
}

void VSChartObj::setCancelled()
{
    if (isAuto_)
        return;
    setDirty(true);
    resetActions();
}

void VSChartObj::setDirty(bool dirty)
{
    if (isDirty_ == dirty)
        return;
    isDirty_ = dirty;
    if (dirty)
        addChild(cover_ = make<GlassPane>());
    else
        removeChild(std::exchange(cover_, {}).get());
    layoutCover();
}

platform::Size VSChartObj::coverSize() const
{
    const platform::Size chart = container_->getChartSize();
    return {std::max(width(), chart.width * getZoomScale()),
            std::max(height(), chart.height * getZoomScale())};
}

// The cover lets an author's presses through, so that the chart can still be moved.
void VSChartObj::layoutCover()
{
    if (!cover_)
        return;
    cover_->setActualSize(coverSize().width, coverSize().height);
    cover_->setMouseEventConsumed(!isPermitted(LAYOUT));
    GUITool::activate(*cover_);
}

void VSChartObj::layoutContainer()
{
    const Rect content = getContentBounds();
    container_->move(content.x, content.y);
    container_->setActualSize(content.width / getZoomScale(), content.height / getZoomScale());
}

void VSChartObj::updateDisplayList(double width, double height)
{
    VSFloatableObj::updateDisplayList(width, height);
    layoutThumbnail();
    layoutCover();
    notice_->fit();
    layoutContainer();
}

void VSChartObj::paintObject()
{
    if (isAuto_ || isEmpty())
        VSFloatableObj::paintObject();
    paintEditBorder({width(), height()});
    requestLayout();
}

Dimension VSChartObj::getDisplaySize() const
{
    const Dimension size = VSFloatableObj::getDisplaySize();
    return {size.width + SCROLLGAP, size.height + SCROLLGAP};
}

double VSChartObj::getZoomScale() const
{
    return container_->scaleX();
}

Point VSChartObj::getScrollPositions() const
{
    return container_->getScrollPositions();
}

Point VSChartObj::pointerOnGrid() const
{
    const SGrid* grid = getContext() ? getContext()->getGrid() : nullptr;
    return grid && isOnStage() ? stage()->pointer().placeIn(*grid) : Point();
}

VSAnnotatable::Anchor VSChartObj::anchorOf(const VisualObjectArea& element) const
{
    const bool isOnMap = getChartInfo() && GraphTypes::isMap(getChartInfo()->getRTChartType());
    const Rect plot = getPlot().bounds();
    const Point place = Point{plot.x, plot.y} + centreOf(element, isOnMap) - getScrollPositions();
    const Point own = platform::mapped(container_->toParent(), place);
    return {{x() + own.x, y() + own.y}, plot.contains(place)};
}

std::optional<VSAnnotatable::Anchor> VSChartObj::getAnnotationAnchor(int row, int, const Text& measure) const
{
    const PlotArea* plot = getPlot().getPlotArea();
    for (const Ref<DefaultArea>& area : plot ? plot->getAllAreas() : AreaList()) {
        const auto* element = as<VisualObjectArea>(area);
        if (element && element->getRowIndex() == row && element->getMeasureName() == measure)
            return anchorOf(*element);
    }
    return {};
}

void VSChartObj::refreshDataAnnotation()
{
    ObjUtil::refreshDataAnnotation(*this);
}

AreaList VSChartObj::getSelectedAreas() const
{
    return container_->getSelectedAreas();
}

void VSChartObj::clearSelectedAreas()
{
    container_->clearSelectedAreas();
}

// A container that is never shown keeps the selection, since that of this view is cleared with it.
Ref<Object> VSChartObj::marked() const
{
    const auto kept = make<ChartContainer>(nullptr);
    kept->setSelection(*container_);
    return kept;
}

void VSChartObj::restoreMarked(const Ref<Object>& marked)
{
    const Ref<Object> none = make<ChartContainer>(nullptr);
    if (const auto* kept = as<ChartContainer>(marked ? marked : none))
        container_->setSelection(*kept);
}

void VSChartObj::resetPlot()
{
    getPlot().reset();
}

bool VSChartObj::isRangeSelection() const
{
    return getPlot().isRangeSelection();
}

bool VSChartObj::isBrushable() const
{
    return !isPending() &&
           std::ranges::any_of(getSelectedAreas(), ChartArea::supportBrush, &Ref<DefaultArea>::get);
}

void VSChartObj::changeMultiSelect()
{
    container_->setSwipeEnabled(isMultiSelect());
}

bool VSChartObj::isMultiSelect() const
{
    return container_->isMultiSelect();
}

void VSChartObj::thisMouseDown(PointerEvent& event)
{
    VSFloatableObj::thisMouseDown(event);
    // The drag selects a range, so it mustn't scroll the sheet.
    if (isMultiSelect() && getContext()) {
        getContext()->freeze();
        event.stop();
    }
}

void VSChartObj::thisClicked(PointerEvent& event)
{
    VSFloatableObj::thisClicked(event);
    if (event.target == container_)
        clearSelectedAreas();
}

void VSChartObj::thisRollOver(PointerEvent& event)
{
    VSFloatableObj::thisRollOver(event);
    if (isMaskVisible())
        container_->scrolling().liftOnto(*this);
    else
        container_->scrolling().takeBack();
}

}  // namespace fl
