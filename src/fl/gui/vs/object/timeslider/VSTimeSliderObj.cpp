#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"

#include "fl/data/AbstractDataRef.h"
#include "fl/data/vs/format/FormatInfo.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/data/vs/selection/TimeInfo.h"
#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"
#include "fl/gui/vs/action/selection/SelectionActions.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/base/VSCompositeObj.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/timeslider/TimeSliderButton.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/widget/button/Button2.h"
#include "fl/widget/text/UITextField2.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/control/DragManager.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::Size;
using platform::TextField;

namespace {

// Gives a label its text and font, and returns the size that it needs.
Size fillLabel(TextField& label, const Text& text, const Ref<VSCompositeFormat>& format)
{
    platform::TextFormat look;
    VSUtil::setTextFormat(look, format ? *format : *make<VSCompositeFormat>());
    look.align = platform::TextAlign::left;
    label.setFormat(look);
    label.setText(text);
    const Size size = platform::measureText(text.orElse(u""), label.format());
    return {std::ceil(size.width) + TextField::kAround.width,
            std::ceil(size.height) + TextField::kAround.height};
}

}  // namespace

VSTimeSliderObj::VSTimeSliderObj() : sliderButton_(make<TimeSliderButton>(*this))
{
    setCanFocus(true);
}

void VSTimeSliderObj::createChildren()
{
    VSFloatableObj::createChildren();
    for (Ref<TextField>* label : {&toprangeLB_, &maxLB_, &minLB_}) {
        *label = make<UITextField2>(false, false);
        (*label)->setShortens(true);
        addChild(*label);
    }
    sliderLine_ = make<EmptyButton>();
    sliderLine_->setStyleName(u"sliderTrack");
    sliderLine_->setCanFocus(false);
    sliderLine_->listen(on::press, Handler(this, &VSTimeSliderObj::linePressed));
    addChild(sliderLine_);
    ticks_ = make<platform::Shape>();
    ticks_->setTakesPointer(false);
    addChild(ticks_);
    sliderButton_->listen(on::press, Handler(this, &VSTimeSliderObj::buttonPressed));
    addChild(sliderButton_);

    listen(on::press, Handler(this, u"handOn", [this](Event& event) {
               if (isEnabled())
                   fireEventToContainer(event);
           }));
    listen(on::keyDown, Handler(this, &VSTimeSliderObj::keyPressed));
    listen(on::focusIn, Handler(this, u"focusGained", [this](Event& event) {
               // A finger chooses a part of the thumb itself, so only the keyboard needs this.
               if (dynamic_cast<platform::FocusEvent&>(event).byKey || !mouseIn())
                   sliderButton_->showKeyboardFocus();
           }));
    listen(on::focusOut, Handler(this, u"focusLost", [this] {
               if (toolbarFocus_)
                   setToolbarFocus(false);
               sliderButton_->focusOut();
           }));
    listen(on::removedFromStage, Handler(this, &VSTimeSliderObj::endGesture));
}

void VSTimeSliderObj::clear()
{
    endGesture();
    if (titleCell_)
        titleCell_->clear();
    sliderButton_->setEnabled(false);
    VSFloatableObj::clear();
}

// ---- The info.

TimeSliderVSAssemblyInfo& VSTimeSliderObj::getInfo() const
{
    return *Ref(infoAs<TimeSliderVSAssemblyInfo>());
}

int VSTimeSliderObj::valueCount() const
{
    const auto* info = infoAs<TimeSliderVSAssemblyInfo>();
    return info ? info->getTotalLength() : 0;
}

SliderRun VSTimeSliderObj::runOfInfo() const
{
    const double length = getInfo().getTimeInfo() ? getInfo().getTimeInfo()->getLength() : 0;
    return {getInfo().getCurrentPos(), length > 0 ? int(std::min(length, 1e9)) : 0};
}

bool VSTimeSliderObj::hasSelectedTick() const
{
    return valueCount() > 0 &&
           getInfo().getSelectionList()->getSelectionValue(getInfo().getCurrentPos())->isSelected();
}

Text VSTimeSliderObj::sourceOfTicks() const
{
    Text source = u"ticks";
    const Ref<TimeInfo> range = getInfo().getTimeInfo();
    if (!range)
        return source;
    if (const auto* single = as<SingleTimeInfo>(range))
        source = source + u" " + textOf(single->getRangeTypeValue());
    const List<Ref<DataRef>> columns = range->getDataRefs();
    for (const Ref<DataRef>& column : *columns)
        source = source + u" " + column->getName();
    return source;
}

void VSTimeSliderObj::setAssemblyInfo(const Ref<VSAssemblyInfo>& info)
{
    const auto* next = as<TimeSliderVSAssemblyInfo>(info);
    const bool hasSameTicks = next && next->getTotalLength() == valueCount();
    if (!hasSameTicks)
        endGesture();
    VSFloatableObj::setAssemblyInfo(info);
    confirmed_ = next && hasSelectedTick() ? std::optional(runOfInfo()) : std::nullopt;
}

void VSTimeSliderObj::refresh()
{
    if (isReady() && getAssemblyInfo() && getVSContext())
        processInfoChanged();
}

void VSTimeSliderObj::processInfoChanged()
{
    VSFloatableObj::processInfoChanged();
    compVisible_ = !isTitled() || getGridSize().height > 1;
    containerLayout();
    if (isPopup() && compVisible_ && !hasFocus())
        setFocus();
    // What the user has chosen stays until the server has been asked about it.
    if (!gesture_ && !isAsking())
        run_ = runOfInfo();
    sliderButton_->setEnabled(isInteractive() && valueCount() > 0);
    selectByDefault();
    resetTitle();
    paintTimeSlider();
}

// ---- Labels.

Text VSTimeSliderObj::labelOf(int index) const
{
    if (valueCount() == 0)
        return u"";
    return getInfo()
        .getSelectionList()
        ->getSelectionValue(std::clamp(index, 0, valueCount() - 1))
        ->getLabel();
}

Text VSTimeSliderObj::getLeftLabel() const
{
    return labelOf(run_.position);
}

Text VSTimeSliderObj::getRightLabel() const
{
    return labelOf(run_.position + run_.length);
}

Text VSTimeSliderObj::getThumbLabel() const
{
    if (isRunGone())
        return u"";
    if (valueCount() <= 1)
        return labelOf(0);
    return getLeftLabel() + (getInfo().isUpperInclusive() ? Text(u"..") : Text(u"->")) + getRightLabel();
}

// ---- Painting.

double VSTimeSliderObj::sizeOf(Name style) const
{
    return styleNumber(style, 0) * markScaleOf(*this);
}

SliderTrack VSTimeSliderObj::track() const
{
    // The grips stand on the ends of the track and stay inside the object. Below a title, they also keep
    // clear of the frame.
    const double margin = std::ceil(sizeOf(u"buttonwidth") * (isTitled() ? 1 : 0.5));
    return {getContentX() + margin, std::max(getContentWidth() - 2 * margin, 0.0),
            std::max(valueCount() - 1, 0)};
}

double VSTimeSliderObj::getLineY() const
{
    const double title = isTitled() ? getTitleRowHeight() : 0;
    const double share = getInfo().isMinVisible() || getInfo().isMaxVisible() ? 0.5 : 0.75;
    return getContentY() + title + (getContentHeight() - title) * share;
}

void VSTimeSliderObj::paintTimeSlider()
{
    const double lineHeight = sizeOf(u"lineheight");
    sliderLine_->setVisible(compVisible_);
    sliderLine_->move(track().x, std::trunc(getLineY() - lineHeight / 2));
    sliderLine_->setActualSize(track().width, lineHeight);
    sliderLine_->setHitMargin(lineHeight, 0, lineHeight, 0);
    sliderLine_->setStyle(u"cornerRadius", lineHeight / 2);
    paintTicks();
    if (!gesture_)
        paintButton();
    paintEndLabels();
}

void VSTimeSliderObj::paintTicks()
{
    ticks_->surface().clear();
    if (!compVisible_ || !getInfo().isTickVisible())
        return;
    const SliderTrack line = track();
    const double top = sliderLine_->bounds().bottom();
    for (const int tick : line.shownTicks(sizeOf(u"mintickwidth"))) {
        GUITool::drawVBorder(ticks_->surface(), std::min(line.xOf(tick), line.right() - 1), top,
                             top + sizeOf(u"ticklength"), ZandleConstants::THIN_LINE,
                             styleNumber(u"tickcolor", 0xB0B0B0));
    }
}

void VSTimeSliderObj::paintButton()
{
    const SliderTrack line = track();
    const double x = line.xOf(run_.position);
    const double height = sizeOf(u"buttonheight");
    sliderButton_->setVisible(compVisible_ && !isRunGone());
    sliderButton_->move(x, platform::nearest(getLineY() - height / 2));
    sliderButton_->setActualSize(std::min(line.span(run_.length), line.right() - x), height);
    paintButtonLabel();
}

void VSTimeSliderObj::paintButtonLabel()
{
    const Size size = fillLabel(*toprangeLB_, getThumbLabel(), getFormat());
    const double labelWidth = gesture_ ? size.width : std::min(size.width, width());
    const double x = sliderButton_->x() + (sliderButton_->width() - labelWidth) / 2;
    const double y =
        std::max(sliderButton_->y() - size.height + 2, (isTitled() ? getTitleRowHeight() : 0) - 2);
    toprangeLB_->move(gesture_ ? x : std::max(std::min(x, width() - labelWidth), 0.0), y);
    toprangeLB_->setActualSize(labelWidth, size.height);
    toprangeLB_->setVisible(compVisible_ &&
                            (gesture_ || (getInfo().isCurrentVisible() && y > getContentY() - 5)));

    if (titleCell_) {
        const bool filters = run_.length < track().intervals && isInteractive();
        titleCell_->setDataArray(filters ? std::vector{getThumbLabel()} : std::vector<Text>());
    }
}

void VSTimeSliderObj::paintEndLabels()
{
    Size least = fillLabel(*minLB_, labelOf(0), getFormat());
    Size most = fillLabel(*maxLB_, labelOf(valueCount() - 1), getFormat());
    if (least.width + most.width > width()) {
        least.width = std::min(least.width, width() / 2);
        most.width = std::min(most.width, width() / 2);
    }
    // The labels are centred under the ends of the track, as far as the object has room.
    const double y = getLineY() + sizeOf(u"buttonheight") / 2 - 2;
    minLB_->move(std::max(track().x - least.width / 2, 0.0), y);
    minLB_->setActualSize(least.width, least.height);
    minLB_->setVisible(compVisible_ && getInfo().isMinVisible());
    maxLB_->move(std::min(track().right() - most.width / 2, width() - most.width), y);
    maxLB_->setActualSize(most.width, most.height);
    maxLB_->setVisible(compVisible_ && getInfo().isMaxVisible());
}

void VSTimeSliderObj::drawBorders()
{
    if (!isTitled())
        return VSFloatableObj::drawBorders();
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"frameColor")), .snapped = true});
    if (isPopup())
        surface().fill(platform::rgb24(styleNumber(u"popupColor")));
    surface().rect(0, 0, width(), height());
    surface().endFill();
    surface().noLine();
}

// ---- The title.

void VSTimeSliderObj::resetTitle()
{
    if (isTitled() && !titleCell_) {
        titleCell_ = make<VSTitleCell>();
        titleCell_->listen(on::tap, Handler(this, &VSTimeSliderObj::titleTapped));
        titleDesign_ = make<TitleDesign>(*this, *titleCell_, u"title_");
        addChild(titleCell_, childIndex(sliderButton_.get()) + 1);
    }
    if (titleCell_)
        titleCell_->setVisible(isTitled());
    if (!isTitled())
        return;

    const VSCurrentSelection* container = currentSelectionOf(*this);
    showTitle(*this, *titleCell_, container || getInfo().isTitleVisible());
    titleCell_->setActualSize(width(), getTitleRowHeight());
    titleCell_->setText(getInfo().getTitle());
    titleCell_->setFormat(getInfo().getFormatInfo()->getFormat(*VSCompositeObj::titlePath(), false));
    titleCell_->setOuterBorders(Insets(1, 1, 1, 1));
    titleCell_->resetCompPos(container, 1, 0, {}, container ? container->getTitleRatio() : kNaN);
    titleCell_->addTitleDragListener(isEnabled() ? getContainer() : nullptr, this);
    if (container)
        titleCell_->showDropDownAction(checkActionVisible({make<DropDownAction>(this, !compVisible_)}));
    else
        titleCell_->setActions({});
    titleDesign_->renew();
    refreshMobileActions();
}

void VSTimeSliderObj::titleTapped()
{
    if (currentSelectionOf(*this) && !titleCell_->isEditing())
        make<DropDownAction>(this, !compVisible_)->run();
}

void VSTimeSliderObj::setDropDownVisible(bool visible)
{
    if (compVisible_ == visible || !isReady() || !getAssemblyInfo())
        return;
    compVisible_ = visible;
    if (isTitled()) {
        setGridSize({getGridSize().width, visible ? getListHeight() + 1 : 1});
        layoutVSObject();
        paintObject();
    }
    resetTitle();
    paintTimeSlider();
    if (VSCurrentSelection* container = currentSelectionOf(*this))
        container->dropDownChanged(*this, visible);
}

void VSTimeSliderObj::thisRollOver(platform::PointerEvent& event)
{
    if (platform::DragManager::isDragging())
        return;
    VSFloatableObj::thisRollOver(event);
    fireEventToContainer(event);
    if (titleCell_)
        titleCell_->setToolbarVisible(true);
}

void VSTimeSliderObj::thisRollOut(platform::PointerEvent& event)
{
    VSFloatableObj::thisRollOut(event);
    fireEventToContainer(event);
}

Actions VSTimeSliderObj::getActions()
{
    return isTitled() && isInteractiveEnabled() ? Actions{make<ClearSelectionAction>(this)} : Actions();
}

// ---- Its place.

bool VSTimeSliderObj::isPopup() const
{
    const auto* info = infoAs<TimeSliderVSAssemblyInfo>();
    return info && info->isAdhocFilter() && !isInCurrentSelection();
}

void VSTimeSliderObj::popDown()
{
    if (isPopup() && stage())
        stage()->application().send(HIDE_ADHOC_FILTER);
}

double VSTimeSliderObj::getTitleRowHeight() const
{
    return isInCurrentSelection() ? getContainer()->getRowHeight(1) : getRowHeight(0);
}

double VSTimeSliderObj::getDataRowHeight() const
{
    return isInCurrentSelection() ? getContainer()->getRowHeight(2) : getRowHeight(1);
}

double VSTimeSliderObj::getListHeight() const
{
    return getInfo().getListHeight();
}

Position VSTimeSliderObj::getPixelPosition() const
{
    if (isInCurrentSelection())
        return VSObjectObj::getPixelPosition();
    return isPopup() && getVSContext() ? adhocFilterPosition(*this) : VSFloatableObj::getPixelPosition();
}

Dimension VSTimeSliderObj::getPixelSize() const
{
    const Dimension size = VSFloatableObj::getPixelSize();
    if (!isTitled())
        return size;
    const double rows = getGridSize().height;
    if (const std::optional<Dimension> given = isInCurrentSelection() ? layoutSize() : std::nullopt)
        return {given->width, rows > 1 ? given->height : getTitleRowHeight()};
    return {size.width, getTitleRowHeight() + (rows - 1) * getDataRowHeight()};
}

double VSTimeSliderObj::getZIndex() const
{
    return isPopup() ? kPopupZIndex : VSFloatableObj::getZIndex();
}

}  // namespace fl
