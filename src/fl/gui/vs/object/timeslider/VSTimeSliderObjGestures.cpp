// How fingers and keys move the run of a range slider, and what goes to the server about it.

#include "fl/ContextManager.h"
#include "fl/control/vs/event/SelectionEvents.h"
#include "fl/data/vs/selection/SelectionList.h"
#include "fl/data/vs/selection/SelectionValue.h"
#include "fl/data/vs/selection/TimeInfo.h"
#include "fl/data/vs/selection/TimeSliderVSAssemblyInfo.h"
#include "fl/gui/vs/object/cell/VSTitleCell.h"
#include "fl/gui/vs/object/selection/SelectionStates.h"
#include "fl/gui/vs/object/timeslider/TimeSliderButton.h"
#include "fl/gui/vs/object/timeslider/VSTimeSliderObj.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"

namespace fl {

// ---- Sending.

Ref<SelectionList> VSTimeSliderObj::getStateSelectionList(bool all) const
{
    return valuesUnder(all ? SliderRun{0, track().intervals} : run_);
}

// The values that a range covers, marked as selected.
Ref<SelectionList> VSTimeSliderObj::valuesUnder(SliderRun run) const
{
    const TimeSliderVSAssemblyInfo& info = getInfo();
    const bool endsBeforeLast = info.isComposite() && !info.isUpperInclusive();
    const int last = std::min(run.position + run.length, valueCount() - 1) - (endsBeforeLast ? 1 : 0);
    if (last < run.position)
        return {};
    const Ref<SelectionList> values = make<SelectionList>();
    for (int i = run.position; i <= last; ++i) {
        const Ref<SelectionValue> value = info.getSelectionList()->getSelectionValue(i);
        value->setSelected(true);
        values->addSelectionValue(value);
    }
    return values;
}

void VSTimeSliderObj::sendRun(SliderRun run, bool isDefault)
{
    if (valueCount() == 0)
        return;
    const bool hadNoThumb = isRunGone();
    putIntoInfo(run);
    if (hadNoThumb)
        paintButton();
    const auto event = make<ApplySelectionListEvent>(getName(), valuesUnder(run), run.length);
    if (isDefault)
        event->putFlag(u"default_event", true);
    getVSContext()->fireAssetEvent(event);
}

// A finger that holds the thumb by then sends its own range when it lets go.
Callback<> VSTimeSliderObj::sendingRun()
{
    return {this, [this] { sendRun(gesture_ ? gesture_->start : run_); }};
}

void VSTimeSliderObj::applySelection()
{
    VSUtil::checkFormDataSoon(*this, sendingRun(), {this, &VSTimeSliderObj::showRunOfInfo});
}

// If no range was ever chosen, the one under the thumb is sent, so that the server filters by it. A range
// whose values are gone isn't replaced.
void VSTimeSliderObj::selectByDefault()
{
    if (gesture_)
        return;
    const Text source = sourceOfTicks();
    Text& chosenFrom = getVSContext()->inputs().chosenFrom(getName());
    hadRun_ = chosenFrom == source;
    const bool isDefault = !hadRun_ && !hasSelectedTick() && valuesUnder(run_);
    if (isDefault)
        sendRun(run_, true);
    if (isDefault || hasSelectedTick()) {
        chosenFrom = source;
        hadRun_ = true;
    }
}

void VSTimeSliderObj::putIntoInfo(SliderRun run)
{
    if (getInfo().getTimeInfo())
        getInfo().getTimeInfo()->setLength(run.length);
    getInfo().setCurrentPos(run.position);
}

void VSTimeSliderObj::takeBack()
{
    if (!getAssemblyInfo())
        return;
    if (confirmed_)
        putIntoInfo(*confirmed_);
    else
        selectAll(valuesOf(getInfo().getSelectionList()), false);
    showRunOfInfo();
}

void VSTimeSliderObj::showRunOfInfo()
{
    if (!getAssemblyInfo() || gesture_)
        return;
    run_ = runOfInfo();
    paintButton();
}

void VSTimeSliderObj::clearSelection()
{
    const auto selectAll = [this] {
        if (valueCount() == 0)
            return;
        run_ = {0, track().intervals};
        if (isReady())
            paintButton();
        sendRun(run_);
    };
    if (valueCount() > 0)
        VSUtil::checkFormDataFor(*this, u"clearSelection", {this, selectAll});
}

void VSTimeSliderObj::adjustRange(int byPosition, int byLength)
{
    run_ = run_.adjusted(byPosition, byLength, valueCount());
    paintButton();
}

// ---- Fingers.

void VSTimeSliderObj::buttonPressed(platform::PointerEvent& event)
{
    if (!sliderButton_->isEnabled())
        return;
    const double fromLeft = stageToLocal(event.stage).x - sliderButton_->x();
    if (sliderButton_->mouseInRight())
        begin(Gesture::Kind::resizeRight, fromLeft - sliderButton_->width());
    else
        begin(sliderButton_->mouseInLeft() ? Gesture::Kind::resizeLeft : Gesture::Kind::drag, fromLeft);
    if (stage()->pointer().isResting())
        gesture_->press = event.stage;
    else
        getVSContext()->freeze();
}

// A press beside the thumb moves it by its own length.
void VSTimeSliderObj::linePressed(platform::PointerEvent& event)
{
    if (!sliderButton_->isEnabled() || event.ctrl)
        return;
    const double step = track().span(run_.length + (getInfo().isUpperInclusive() ? 1 : 0));
    const double fromLeft = stageToLocal(event.stage).x - sliderButton_->x();
    const bool hasNoThumb = isRunGone();
    if (!hasNoThumb && fromLeft >= 0 && fromLeft <= step)
        return;
    const double way = hasNoThumb ? fromLeft - step / 2 : fromLeft < 0 ? -step : step;
    begin(Gesture::Kind::page, 0);
    moveButton(sliderButton_->x() + way);
}

void VSTimeSliderObj::begin(Gesture::Kind kind, double distance)
{
    gesture_ = {.kind = kind, .distance = distance, .start = run_, .hasMoved = isRunGone()};
    sliderButton_->setVisible(compVisible_);
    stage()->pointer().follow(*this, {this, &VSTimeSliderObj::follow}, {this, &VSTimeSliderObj::released});
}

void VSTimeSliderObj::endGesture()
{
    gesture_.reset();
}

void VSTimeSliderObj::follow(platform::PointerEvent& event)
{
    if (!gesture_)
        return;
    // The thumb may be as wide as a phone, so a finger that goes up or down there scrolls the sheet.
    if (gesture_->press) {
        const platform::Point way = event.stage - *gesture_->press;
        if (stage()->pointer().dragOwner() || std::abs(way.y) > std::abs(way.x))
            return;
        gesture_->press.reset();
        getVSContext()->freeze();
    }
    const double edge = event.local().x - gesture_->distance;
    if (gesture_->kind == Gesture::Kind::drag)
        moveButton(edge);
    else if (gesture_->kind != Gesture::Kind::page)
        resizeButton(edge);
}

// The thumb follows the finger smoothly, but the selected range always begins at the nearest tick.
void VSTimeSliderObj::moveButton(double x)
{
    const SliderTrack line = track();
    sliderButton_->setX(std::max(std::min(x, line.right() - line.span(run_.length)), line.x));
    run_.position = line.tickAt(sliderButton_->x()).value_or(run_.position);
    gesture_->hasMoved = gesture_->hasMoved || run_ != gesture_->start;
    paintButtonLabel();
}

void VSTimeSliderObj::resizeButton(double edge)
{
    const SliderTrack line = track();
    if (line.intervals == 0)
        return;
    const SliderRun start = gesture_->start;
    const bool holdsLeft = gesture_->kind == Gesture::Kind::resizeLeft;
    const int fixed = holdsLeft ? std::min(start.position + start.length, line.intervals) : start.position;
    double most = holdsLeft ? fixed : line.intervals - fixed;
    const auto* single = as<SingleTimeInfo>(getInfo().getTimeInfo());
    if (single && single->getMaxRangeSize() > 0 && single->getRangeSize() > 0)
        most = std::min(most, std::ceil(single->getMaxRangeSize() / single->getRangeSize()));
    if (most < 1)
        return;

    const double width = std::clamp(holdsLeft ? line.xOf(fixed) - edge : edge - line.xOf(fixed), line.span(1),
                                    line.span(most));
    sliderButton_->setX(line.xOf(fixed) - (holdsLeft ? width : 0));
    sliderButton_->setActualSize(width, sliderButton_->height());
    run_ = {holdsLeft ? fixed - line.lengthOf(width) : fixed, line.lengthOf(width)};
    paintButtonLabel();
}

void VSTimeSliderObj::released(platform::PointerEvent& event)
{
    if (!gesture_)
        return;
    Gesture ended = *std::exchange(gesture_, {});
    // If the finger went on to scroll the sheet, the press wasn't meant for the track.
    if (event.cancelledTouch || (ended.kind == Gesture::Kind::page && stage()->pointer().dragOwner())) {
        run_ = ended.start;
        ended.hasMoved = false;
    }
    // A new info may have arrived during the gesture.
    if (!ended.hasMoved && run_ == ended.start && !getVSContext()->isChanging(getName()))
        return showRunOfInfo();
    paintButton();
    if (!ended.hasMoved && run_ == ended.start)
        return;
    VSUtil::checkFormDataFor(*this, u"applySelection", sendingRun(), {this, &VSTimeSliderObj::showRunOfInfo});
}

// ---- Keys.

void VSTimeSliderObj::setToolbarFocus(bool has)
{
    toolbarFocus_ = has;
    titleCell_->drawButtonFocus(has);
    if (!has)
        sliderButton_->showKeyboardFocus();
}

void VSTimeSliderObj::keyPressed(platform::KeyEvent& event)
{
    if (!isInteractiveEnabled() || !GUITool::isActionableKeyEvent(event))
        return;
    if (!isInCurrentSelection() || !titleCell_ ||
        (!toolbarFocus_ && compVisible_ && event.code != key::escape))
        return handleKey(event);

    const bool entersToolbar = !toolbarFocus_ && event.code == key::escape;
    setToolbarFocus(!toolbarFocus_ || event.code != key::enter);
    if (toolbarFocus_ && !entersToolbar)
        titleCell_->processKeyboardEvent(event);
    provideAccessibility();
}

void VSTimeSliderObj::handleKey(platform::KeyEvent& event)
{
    using Part = TimeSliderButton::Part;
    if (event.code == key::enter)
        return applySelection();
    if (event.code == key::escape)
        return popDown();
    if (event.target.object() != this)
        return;

    sliderButton_->keyDown(event);
    const Part part = sliderButton_->focusedPart();
    const Text value = part == Part::left    ? getLeftLabel()
                       : part == Part::right ? getRightLabel()
                                             : getThumbLabel();
    if (event.code == key::left || event.code == key::right) {
        screenRead(value + u".", u"Left and Right to change value. Enter to commit.");
        applySelection();
    } else if (event.code == key::up || event.code == key::down) {
        const Text name = part == Part::left  ? Text(u"Left Button")
                          : part == Part::bar ? Text(u"Slider Bar")
                                              : Text(u"Right Button");
        screenRead(name + u" selected. Value " + value + u".", u"Left and Right to change value.");
    }
}

void VSTimeSliderObj::provideAccessibility()
{
    const auto text = [](const Text& key) { return ContextManager::getString(key); };
    const Text name = getInfo().getTitleValue() + u" " + text(u"Slider") + u". ";
    if (toolbarFocus_) {
        const auto details = titleCell_->getAccessibilityDetails();
        screenRead(details.name,
                   details.description +
                       (compVisible_ ? u" " + text(u"viewer.viewsheet.acc.timeSliderEnter") : Text()));
    } else if (!compVisible_) {
        screenRead(name, text(u"viewer.viewsheet.acc.arrowKeyNavigate"));
    } else {
        screenRead(
            name + text(u"Value") + u": " + getThumbLabel() + u". ",
            text(u"viewer.viewsheet.acc.timeSliderUpDown") + u". " +
                (isInCurrentSelection() ? text(u"viewer.viewsheet.acc.timeSliderEscape") + u". " : Text()));
    }
}

}  // namespace fl
