/*
 * Lays out and scrolls a chart legend and answers the pointer on it. A new data area goes through
 * setDataArea(), which measures the rows and sets the range of the bar before it paints the frame.
 * The value of the bar times rowHeight_ gives the offset that getPrePosition() reports, while the
 * title has its own tiles and marks and ignores that offset. Taps select and double taps brush the
 * area under getPoint(). Hovering keeps the area in lastArea_, so that the tip changes only with
 * the area.
 */
#include "fl/gui/vs/object/chart/Legend.h"

#include "fl/ZandleConstants.h"
#include "fl/data/XNamedGroupInfo.h"
#include "fl/data/graph/ChartDescriptor.h"
#include "fl/data/graph/LegendDescriptors.h"
#include "fl/data/vs/graph/VSChartInfo.h"
#include "fl/data/vs/table/VSAggregateRef.h"
#include "fl/data/vs/table/VSDimensionRef.h"
#include "fl/graph/ChartConstants.h"
#include "fl/graph/region/LegendAreas.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/chart/ChartContainer.h"
#include "fl/gui/vs/object/chart/ChartTiles.h"
#include "fl/gui/vs/object/chart/HiddenScrollBar.h"
#include "fl/gui/vs/object/chart/VSChartObj.h"
#include "fl/gui/vs/util/Bindings.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/util/Tool.h"
#include "fl/widget/base/SwipeScroll.h"
#include "fl/widget/tools/GUITool.h"
#include "platform/control/DragManager.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

constexpr double kBarWidth = 5;

const LegendsDescriptor* legendsOf(const VSChartObj* chart)
{
    const ChartDescriptor* descriptor = chart ? chart->getChartDescriptor() : nullptr;
    return descriptor ? descriptor->getLegendsDescriptor().get() : nullptr;
}

double borderOf(const LegendsDescriptor& legends)
{
    // -1 in the RT value means that the other one counts. For example, -1 and 4 give 4.
    return legends.getRTBorder() == -1 ? legends.getBorder() : legends.getRTBorder();
}

void fillBackground(platform::Surface& surface, const LegendSectionArea* section, const Rect& box)
{
    if (!section || std::isnan(section->getBackground()))
        return;
    surface.fill(platform::rgb24(section->getBackground()), section->getAlpha());
    surface.rect(box.x, box.y, box.width, box.height);
    surface.endFill();
}

Ref<DataRef> runtimeFieldOf(const VSChartInfo& binding, const Text& aestheticType)
{
    using namespace ChartConstants;
    if (aestheticType == COLOR_LEGEND)
        return binding.getRTColorField();
    if (aestheticType == SIZE_LEGEND)
        return binding.getRTSizeField();
    const bool isShape =
        aestheticType == SHAPE_LEGEND || aestheticType == TEXTURE_LEGEND || aestheticType == LINE_LEGEND;
    return isShape ? binding.getRTShapeField() : nullptr;
}

// Lists up to 30 members, three on each line.
Text membersText(const ListObject<Text>& members)
{
    Text text;
    for (int i = 0; i < members.size(); ++i) {
        // The first member also gets a line break, as the list follows the label directly. With 31
        // members, index 30 starts an eleventh line that holds only the dots; exactly 30 members
        // get no dots.
        text = text + (i % 3 == 0 ? Text(u"\n") : Text(u","));
        if (i == 30)
            return text + u"...";
        text = text + Tool::escapeHtmlText(textOf(members.at(i)));
    }
    return text;
}

}  // namespace

void Legend::constructed()
{
    // These exist before the base class sets itself up, because overrides such as clearMarks() and
    // getPrePosition() use them without a check.
    titleMarks_ = make<platform::Shape>();
    border_ = make<platform::Shape>();
    bar_ = make<HiddenScrollBar>(platform::ScrollBar::Direction::vertical);
    ChartUIComponent::constructed();
    titleTiles_ = makeTiles();
    addChild(titleTiles_);
    addChild(titleMarks_);
    addChild(border_);

    bar_->isWanted = [this] { return isInScrollRegion(); };
    bar_->addTo(*this);
    bar_->listen(on::change, Handler(this, &Legend::scrollLayout));
    bar_->listen(on::enter, Handler(this, u"cancelCursor", [this] { container()->cancelCursor(); }));
    swipe_ = make<SwipeScroll>(*this);

    listen(on::press, Handler(this, &Legend::pressed));
    listen(on::tap, Handler(this, &Legend::tapped));
    listen(on::doubleTap, Handler(this, &Legend::doubleTapped));
    listen(on::move, Handler(this, &Legend::hovered));
    listen(on::leave, Handler(this, &Legend::left));
    listen(on::wheel, Handler(this, &Legend::wheeled));
}

LegendArea* Legend::getLegendArea() const
{
    return areaAs<LegendArea>();
}

SwipeScroll& Legend::swipe() const
{
    return *swipe_;
}

bool Legend::setDataArea(const Ref<DefaultArea>& area)
{
    // The base takes the area first, since the two layout steps read it through getLegendArea().
    // lastArea_ comes from the old area, so it is dropped, and the next move looks up its tip
    // afresh.
    const bool hasChanged = ChartUIComponent::setDataArea(area);
    lastArea_.reset();
    layoutScrolling();
    paintFrame();
    return hasChanged;
}

Rect Legend::titleBounds() const
{
    const LegendTitleArea* title = getLegendArea() ? getLegendArea()->getTitle() : nullptr;
    return title ? title->getBounds() : Rect();
}

Text Legend::imageName(const Text& section) const
{
    return u"&aname=legend_" + section + u"&legendIdx=" + textOf(getLegendArea()->getLegendIndex());
}

Text Legend::getImageName() const
{
    return imageName(u"content");
}

Rect Legend::getImageBounds() const
{
    const LegendContentArea* content = getLegendArea() ? getLegendArea()->getContent() : nullptr;
    return content ? content->getBounds() : Rect();
}

Rect Legend::getWindow() const
{
    // If the entries start below the lower edge of the component, the height is 0 rather than
    // negative.
    const double top = getImageBounds().y;
    return {0, top, width(), std::max(0.0, height() - top)};
}

Point Legend::getPrePosition() const
{
    // Row 3 with rows of 18 gives an offset of 54. Without scrolling, rowHeight_ is 0, and so is
    // the offset.
    return {0, bar_->value() * rowHeight_};
}

Point Legend::getPoint() const
{
    // The title doesn't scroll, so the plain pointer position counts down to its lower edge; below
    // it, the base takes over.
    return pointer().y > titleBounds().bottom() ? ChartUIComponent::getPoint() : pointer();
}

void Legend::loadImage()
{
    ChartUIComponent::loadImage();
    if (const LegendTitleArea* title = getLegendArea() ? getLegendArea()->getTitle() : nullptr)
        loadTiles(*titleTiles_, imageName(u"title"), *title, title->getBounds());
    else
        titleTiles_->discard();
}

std::vector<ChartTiles*> Legend::pictures() const
{
    std::vector<ChartTiles*> all = ChartUIComponent::pictures();
    all.push_back(titleTiles_.get());
    return all;
}

void Legend::clearMarks()
{
    ChartUIComponent::clearMarks();
    titleMarks_->surface().clear();
}

platform::Surface& Legend::marksOf(const DefaultArea& area) const
{
    return as<const LegendTitleArea>(&area) ? titleMarks_->surface() : selectMarks();
}

void Legend::paintFrame()
{
    surface().clear();
    border_->surface().clear();
    const LegendArea* legend = getLegendArea();
    if (!legend)
        return;
    const Rect box = legend->getBounds(), title = titleBounds();
    fillBackground(surface(), legend->getTitle(), title);
    // Leaves 1 free on the left, the right and the bottom. A box of 100 by 200 with a title 20
    // high, starting at 0, gets a fill of 98 by 179 from y 20.
    fillBackground(surface(), legend->getContent(),
                   {1, title.bottom(), box.width - 2, box.height - title.height - 1});

    if (const LegendsDescriptor* legends = legendsOf(chart())) {
        const double style = borderOf(*legends);
        const double colour =
            legends->getRTBorderColor() == -1 ? legends->getBorderColor() : legends->getRTBorderColor();
        GUITool::drawBorders(border_->surface(), 0, 0, box.width - 1, box.height - 1,
                             Insets(style, style, style, style), Insets(colour, colour, colour, colour));
    }
}

void Legend::layoutScrolling()
{
    const auto* list = getLegendArea() ? as<ListLegendContentArea>(getLegendArea()->getContent()) : nullptr;
    const Rect box = getAreaBounds();
    const double top = titleBounds().height, room = box.height - top;
    const LegendItemArea* first =
        list && list->getItemAreas().rows > 0 ? list->getItemAreas().at(0, 0) : nullptr;
    rowHeight_ = first ? first->getBounds().height : 0;
    // All three must hold for a bar: a row with a height, entries taller than the room under the
    // title, and enough room for a bar. Otherwise rowHeight_ goes back to 0, so that
    // getPrePosition() can't shift the entries.
    if (!(rowHeight_ > 0 && list->getBounds().height > room &&
          room >= ZandleConstants::SCROLLBAR_MIN_HEIGHT)) {
        rowHeight_ = 0;
        return bar_->setRange(0, 0);
    }
    // The rows keep up with the finger on screens of any density.
    swipe_->registerVScrollBar(bar_, rowHeight_ / platform::densityScale());
    const LegendsDescriptor* legends = legendsOf(chart());
    const double border = legends ? std::max(2, GUITool::getLineWidth(borderOf(*legends))) : 0;
    const double page = std::floor(room / rowHeight_);
    // Only whole rows count. With a room of 130 and 10 rows of 20, the page is 6 and the maximum
    // 4, so the last page ends with the last row.
    bar_->setRange(list->getItemAreas().rows - page, page);
    const double thickness = kBarWidth * markScaleOf(*chart()),
                 trigger = HiddenScrollBar::kTrigger * markScaleOf(*chart());
    bar_->place({box.width - thickness - border, top, thickness, room},
                {box.width - trigger, box.height - trigger, trigger, trigger});
}

bool Legend::isInScrollRegion() const
{
    // followPointer() asks this only while the bar has a range, and layoutScrolling() sets one
    // only with a legend area. So the area isn't checked here.
    return getWindow().contains(pointer()) && !(container()->isIndicating() && getLegendArea()->getTitle());
}

void Legend::pressed()
{
    container()->bringToFront(*this);
}

void Legend::tapped(PointerEvent& event)
{
    if (getLegendArea())
        selectArea(presentOf(as<LegendArea>(shownArea())->getSelectedArea(getPoint())), keysOf(event));
}

void Legend::doubleTapped(Event& event)
{
    if (!canBrush() || event.target == bar_)
        return;
    event.stop();
    if (const Ref<DefaultArea> area = presentOf(as<LegendArea>(shownArea())->getSelectedArea(getPoint())))
        brush(area->getBrushPrefix());
}

void Legend::hovered(PointerEvent& event)
{
    if (!getLegendArea() || platform::DragManager::isDragging())
        return;
    if (!event.buttonDown)
        bar_->followPointer();
    const Ref<DefaultArea> area = getLegendArea()->getSelectedArea(getPoint());
    // Moves within one area end here, so a tip isn't restarted with each of them. Leaving an area
    // for an empty spot goes on, as the old tip and the roll-over must vanish.
    if (area == lastArea_)
        return;
    lastArea_ = area;
    cancelTip();
    setRolledOver(area);
    if (!area)
        return;
    const auto* item = as<LegendItemArea>(area);
    const Text tip = item ? getLegendItemToolTip(*item) : Tool::escapeHtmlText(area->getLabel());
    if (Tool::trimString(tip).isFilled())
        showTip(tip);
}

void Legend::left(PointerEvent& event)
{
    lastArea_.reset();
    setRolledOver({});
    cancelTip();
    // A bar that is being dragged stays until it is let go, even outside the legend.
    if (!event.buttonDown)
        bar_->hide();
}

void Legend::wheeled(PointerEvent& event)
{
    // A hidden bar leaves the event alone, so that something further out can scroll.
    if (bar_->wheel(event.delta))
        event.stop();
}

Text Legend::getLegendItemToolTip(const LegendItemArea& item) const
{
    // The tip is markup, so the label is escaped here once, and later steps use it as it is.
    const Text label = Tool::escapeHtmlText(item.getLabel());
    const VSChartInfo* binding = chart()->getChartInfo();
    if (!binding)
        return label;

    // When no role has a field, the entries are the measures themselves.
    if (binding->getRTAestheticFields()->isEmpty()) {
        const Ref<DataRef> field = binding->getFieldByName(item.getValueText());
        const bool hasCaption = as<VSDimensionRef>(field) || as<VSAggregateRef>(field);
        const Text caption = hasCaption ? VSUtil::getCaption(field) : Text();
        // A caption only helps if it differs from the name. If no field was found, the caption is
        // empty, and the name isn't asked for.
        return caption && caption != field->getName() ? Tool::escapeHtmlText(caption) : label;
    }
    const auto* dimension = as<VSDimensionRef>(runtimeFieldOf(*binding, item.getAestheticType()));
    // Only a dimension with named groups lists the members behind an entry. Other entries, and
    // groups without members, show the label alone.
    const List<Text> members = dimension && dimension->getNamedGroupInfo()
                                   ? dimension->getNamedGroupInfo()->getGroup(item.getValueText())
                                   : nullptr;
    return members && !members->isEmpty() ? u"<b><u>" + label + u"</u></b>" + membersText(*members) : label;
}

}  // namespace fl
