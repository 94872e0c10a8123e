/*
 * Handles the pointer on one axis of a chart, and the small icons that drill and sort. The icons
 * are rebuilt from the axis area whenever it is set or cleared. They start hidden, and
 * layoutIcons() must then place them and work out iconRegion_, from which checkOpIcons() decides
 * whether they show. A tap selects a label and a double tap brushes it; linkTimer_ holds a link
 * back long enough to tell the two apart. Hovering compares the area under the pointer with
 * lastArea_, so that tips and marks change only when the area does.
 */
#include "fl/gui/vs/object/chart/Axis.h"

#include "fl/ContextManager.h"
#include "fl/XConstants.h"
#include "fl/control/vs/event/ChartEvents.h"
#include "fl/data/vs/ChartVSAssemblyInfo.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/graph/VSChartRefs.h"
#include "fl/data/ws/SourceInfo.h"
#include "fl/graph/region/AxisAreas.h"
#include "fl/gui/vs/action/chart/ChartDataActions.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/util/Hyperlinks.h"
#include "fl/util/Codings.h"
#include "fl/util/XSchema.h"
#include "fl/widget/image/Image2.h"
#include "platform/control/DragManager.h"
#include "platform/display/Stage.h"

namespace fl {

namespace {

constexpr double kDrillIcon = 9;
constexpr double kFingerDrillIcon = 20;
constexpr platform::Size kSortButton{12, 8};
// The gap beside an icon, within its column or row.
constexpr double kIconGap = 3;
// In milliseconds. A second click within this time brushes instead of following the link.
constexpr double kLinkDelay = 300;

// Asked about the bottom axis in layoutIcons(): a single level that can be drilled is enough to
// make the icons of the other axes keep clear. Without an axis there is nothing to avoid.
bool hasOperations(const AxisArea* axis)
{
    if (!axis)
        return false;
    for (int level = 0; level < axis->getAxisCount(); ++level) {
        if (axis->getAxisOp(level).isFilled())
            return true;
    }
    return axis->getSortOp() != u"none";
}

}  // namespace

void Axis::constructed()
{
    ChartUIComponent::constructed();
    listen(on::tap, Handler(this, &Axis::tapped));
    listen(on::doubleTap, Handler(this, &Axis::doubleTapped));
    listen(on::move, Handler(this, &Axis::hovered));
    listen(on::leave, Handler(this, &Axis::left));
}

AxisArea* Axis::getAxisArea() const
{
    return areaAs<AxisArea>();
}

Rect Axis::getAreaBounds() const
{
    return getAxisArea() ? getAxisArea()->getLayoutBounds() : Rect();
}

bool Axis::setDataArea(const Ref<DefaultArea>& area)
{
    const bool hasChanged = ChartUIComponent::setDataArea(area);
    // The remembered area belongs to the former data. Without it, the next move counts as entering
    // a new area.
    lastArea_.reset();
    createIcons();
    return hasChanged;
}

void Axis::clear()
{
    ChartUIComponent::clear();
    // A link that still waits for a possible double tap must not open once the axis is cleared.
    linkTimer_.reset();
    createIcons();
}

Text Axis::getImageName() const
{
    // In the order of Side, whose value is the index. The bottom side and an axis type "x" give
    // "bottom_x_axis" before encoding. The axis area must be set.
    static const Text sides[] = {u"top", u"bottom", u"left", u"right"};
    return u"&aname=" + Tool::byteEncode(sides[int(side_)] + u"_" + getAxisArea()->getAxisType() + u"_axis");
}

Point Axis::getPrePosition() const
{
    const Point scroll = container() ? container()->getScrollPositions() : Point();
    if (isHorizontal())
        return {scroll.x, 0};
    // When the room for the labels is wider than their picture, they stay next to the plot.
    const bool isPadded = side_ == Side::left && getDataArea();
    // With a picture 40 wide in a room of 60, the result is 40 - 60 = -20. A picture wider than
    // its room gives 0, never a positive offset.
    return {isPadded ? std::min(0.0, getDataArea()->getBounds().width - width()) : 0, scroll.y};
}

bool Axis::isNoneDateGroup(const ChartVSAssemblyInfo& info, const Text& field)
{
    const Ref<DataRef> ref = info.getVSChartInfo() ? info.getVSChartInfo()->getFieldByName(field) : nullptr;
    const auto* dimension = as<VSChartDimensionRef>(ref);
    if (!dimension || !XSchema::isDateType(dimension->getDataType()))
        return false;
    const Ref<SourceInfo> source = info.getSourceInfo();
    // With a cube as the source, a date counts as ungrouped whatever its level is.
    return platform::readInt(dimension->getDateLevelValue()) == XConstants::NONE_DATE_GROUP ||
           (source && source->getObjProperty(SourceInfo::WORKSHEET_CUBE) == u"true");
}

Text Axis::getDrillOp(const Text& field) const
{
    const AxisArea* axis = getAxisArea();
    // Answers from the icons and not from the area alone, so a level that createIcons() left
    // without an icon, such as an ungrouped date, gives an empty text. The first level with this
    // field decides.
    for (int level = 0; axis && level < axis->getAxisCount(); ++level) {
        if (axis->getAxisField(level) == field)
            return drillIcons_[std::size_t(level)] ? axis->getAxisOp(level) : Text();
    }
    return {};
}

// The side of an icon that drills. On a touch screen it is larger, as far as the thinnest level has room.
double Axis::drillIconSide() const
{
    const double scale = markScaleOf(*chart());
    // Example at scale 1: on a touch screen, levels 18 and 30 thick give min(20, 16, 28) = 16. A
    // level 8 thick would give 6, which is raised to 9. Elsewhere the start value 0 makes the
    // result 9.
    double side = chart()->isOnTouchScreen() ? kFingerDrillIcon * scale : 0;
    for (int level = 0; level < getAxisArea()->getAxisCount(); ++level)
        side = std::min<double>(side, getAxisArea()->getAxisSize(level) - 2);
    return std::max(side, kDrillIcon * scale);
}

void Axis::createIcons()
{
    // The list is emptied before the children go, so the member never holds an icon that has
    // already been removed.
    for (const Ref<Image2>& icon : std::exchange(drillIcons_, {})) {
        if (icon)
            removeChild(icon.get());
    }
    if (sortButton_)
        removeChild(std::exchange(sortButton_, {}).get());
    iconRegion_ = {};

    const AxisArea* axis = getAxisArea();
    if (!axis)
        return;
    VSChartObj* view = chart();
    // Touch screens offer sorting in the toolbar instead.
    if (axis->getSortOp() && axis->getSortOp() != u"none" && !view->isOnTouchScreen() &&
        !view->isFloating()) {
        // Takes copies of the operation and the field, so the callback needs neither the axis nor
        // its area. The drill icons keep only their level, and drill() reads the area when it
        // runs.
        const auto sort = [view, op = axis->getSortOp(), field = axis->getSortField()] {
            view->fireAssetEvent(make<SortAxisEvent>(view->getName(), op, field));
        };
        const double scale = markScaleOf(*view);
        // An operation "Asc" looks for the style "sortAscIcon"; if there is none, the general
        // "sortIcon" is used.
        const Text icon = u"sort" + axis->getSortOp() + u"Icon";
        sortButton_ = addIcon(style(Name(icon)) ? icon : Text(u"sortIcon"), u"Sort",
                              {kSortButton.width * scale, kSortButton.height * scale}, {view, sort});
    }
    const ChartVSAssemblyInfo* info = view->getChartAssemblyInfo();
    const platform::Size size{drillIconSide(), drillIconSide()};
    for (int level = 0; level < axis->getAxisCount(); ++level) {
        const Text& op = axis->getAxisOp(level);
        const Callback<> run(this, [this, level] { drill(level); });
        // The empty entry keeps the index in drillIcons_ equal to the level, which getDrillOp()
        // and layoutIcons() rely on.
        if (!op.isFilled() || (info && isNoneDateGroup(*info, axis->getAxisField(level))))
            drillIcons_.emplace_back();
        else if (op == u"+")
            drillIcons_.push_back(addIcon(u"expandIcon", u"Drill Down", size, run));
        else
            drillIcons_.push_back(addIcon(u"collapseIcon", u"Drill Up", size, run));
    }
}

Ref<Image2> Axis::addIcon(const Text& styleKey, const Text& tip, platform::Size size, Callback<> run)
{
    const auto icon = make<Image2>();
    icon->setSource(style(Name(styleKey)));
    icon->setToolTip(ContextManager::getString(tip));
    icon->setExplicitSize(size.width, size.height);
    icon->setVisible(false);
    // A finger can also hit the empty corner around the icon, but not the labels beside it.
    const double gap = kIconGap * markScaleOf(*chart()), reach = 4 * gap;
    // At scale 1 the margins are 3 towards the labels, and 12 or 6 where there is room.
    if (isHorizontal())
        icon->setHitMargin(gap, reach, reach / 2, gap);
    else
        icon->setHitMargin(gap, gap, reach, reach / 2);
    // Stopping the tap keeps it from reaching the axis, where it would select a label as well.
    icon->listen(on::tap, Handler(this, u"run", [run](Event& tap) {
                     tap.stop();
                     run();
                 }));
    addChild(icon);
    return icon;
}

void Axis::drill(int level)
{
    const AxisArea& axis = *getAxisArea();
    make<ChartDrillAction>(chart(), axis.getAxisType(), axis.getAxisField(level), axis.getAxisOp(level))
        ->run();
}

void Axis::layoutIcons(const Rect& plot, double chartHeight, const AxisArea* bottomAxis)
{
    const AxisArea* axis = getAxisArea();
    if (!axis)
        return;
    // Positions here are relative to the axis. With scale 1 and an icon of 9, the room is 12; if
    // plot and axis both begin at 100, the column is at 100 - 100 - 12 = -12, to the left of the
    // axis.
    const double iconRoom = drillIconSide() + kIconGap * markScaleOf(*chart());
    // The icons of a horizontal axis stand in a column before the plot, those of a vertical one in a row
    // below the axis.
    const double column = plot.x - x() - iconRoom;
    double row = std::min(height() + 2, chartHeight - iconRoom);
    // Moves the row up into the axis itself. An axis 200 high in a chart of 260 with a room of 12
    // first gets min(202, 248) = 202, and here 200 - 12 = 188.
    if (hasOperations(bottomAxis))
        row = std::min(row, height() - iconRoom);

    double offset = 0;
    Rect last;
    // Moves on even when a level has no icon, so the following icons stay beside their own labels.
    const auto put = [&](Image2* icon, double room) {
        if (icon) {
            icon->move(isHorizontal() ? column : offset + 1, isHorizontal() ? offset + 2 : row);
            last = {icon->x(), icon->y(), icon->explicitWidth(), icon->explicitHeight()};
        }
        offset += room;
    };
    if (sortButton_)
        put(sortButton_.get(), iconRoom);
    for (int i = 0; i < axis->getAxisCount(); ++i) {
        // A horizontal axis is filled from its last level down to the first, a vertical one from
        // the first to the last. A sort button comes before them and shifts them by its room.
        const int level = isHorizontal() ? axis->getAxisCount() - 1 - i : i;
        put(drillIcons_[std::size_t(level)].get(), axis->getAxisSize(level));
    }

    // The icons show while the pointer is over this area: the strip of the axis, extended to the edges of the
    // chart.
    const double left = std::min(last.x, -x()), down = chartHeight - y();
    // Seen from the axis, -x() is the left edge of the chart and chartHeight - y() its bottom.
    // Without any icon, last keeps its empty default.
    if (last.isEmpty())
        iconRegion_ = {};
    else if (side_ == Side::top)
        iconRegion_ = {left, 0, plot.width + x(), height()};
    else if (side_ == Side::bottom)
        iconRegion_ = {left, 0, last.x + plot.width + iconRoom + x(), down};
    else if (side_ == Side::left)
        iconRegion_ = {-x(), 0, width() + x(), std::max(last.bottom(), down)};
    else
        iconRegion_ = {0, 0, width(), std::max(last.bottom(), down)};
    checkOpIcons();
}

void Axis::checkOpIcons()
{
    if (!isOnStage())
        return;
    // While the pointer is near, this method is its own listener on the stage. The first move
    // outside the region hides the icons and ends the watching.
    const bool isNear = iconRegion_.contains(pointer());
    showDrillDown(isNear);
    if (sortButton_)
        sortButton_->setVisible(isNear);
    // The pointer may leave towards something outside the chart, so the whole stage is watched.
    if (isNear)
        stage()->listen(on::move, Handler(this, &Axis::checkOpIcons), {.capture = true});
    else
        stage()->unlisten(on::move, Handler(this, &Axis::checkOpIcons), true);
}

void Axis::showDrillDown(bool visible)
{
    for (const Ref<Image2>& icon : drillIcons_) {
        if (icon)
            icon->setVisible(visible);
    }
}

void Axis::tapped(platform::PointerEvent& event)
{
    if (!getAxisArea())
        return;
    const Ref<DefaultArea> area = presentOf(as<AxisArea>(shownArea())->getSelectedArea(getPoint()));
    selectArea(area, keysOf(event));
    showHyperlinkMenu(area.get());
}

bool Axis::showHyperlink(const std::vector<Text>& links)
{
    // False leaves the links to the caller: several need a choice, and on a touch screen none is
    // followed from here.
    if (links.size() != 1 || chart()->isOnTouchScreen())
        return false;
    // The link is copied, as the list belongs to the caller and the timer fires later.
    const auto follow = [this, link = links.front()] { VSUtil::showHyperlink(link, chart()->getContext()); };
    linkTimer_ = make<Timer>(kLinkDelay, 1, Callback<>(this, follow));
    linkTimer_->start();
    return true;
}

void Axis::doubleTapped(Event& event)
{
    // Two quick taps on an icon drill twice, and brush nothing.
    if (!canBrush() || event.target != this)
        return;
    event.stop();
    if (const Ref<DefaultArea> label = presentOf(as<AxisArea>(shownArea())->getBrushingArea(getPoint()))) {
        // The first tap may have started the timer for a link. Brushing takes its place, so the
        // link must not open.
        linkTimer_.reset();
        brush(label->getBrushPrefix());
    }
}

void Axis::hovered()
{
    if (!getAxisArea() || platform::DragManager::isDragging())
        return;
    // Comes before the test for an unchanged area, because the icons depend on the position of the
    // pointer and not on the label under it.
    checkOpIcons();
    const Ref<DefaultArea> area = getAxisArea()->getRollOverArea(getPoint());
    checkHyperlink(area.get());
    if (area == lastArea_)
        return;
    lastArea_ = area;
    cancelTip();
    setRolledOver(area);
    if (!chart()->isOnTouchScreen())
        longPressHandler();
}

void Axis::left()
{
    lastArea_.reset();
    cancelTip();
    cancelHyperlinkCursor();
    setRolledOver({});
    // Checks instead of simply hiding, since iconRegion_ reaches beyond the axis: the pointer may
    // be on its way to an icon beside it.
    checkOpIcons();
}

Text Axis::getCurrentToolTip() const
{
    const auto* label = as<DimensionLabelArea>(lastArea_);
    if (!label)
        return {};
    const Text& tip = label->getToolTip();
    if (!tip.isFilled())
        return Tool::escapeHtmlText(label->getLabel());
    // A truncated label is given in full above its tip; otherwise the tip stands alone. Escaping
    // makes a label such as "a<b" appear as written.
    return Tool::escapeHtmlText(label->isTruncated() ? label->getLabel() + u"\n" + tip : tip);
}

}  // namespace fl
