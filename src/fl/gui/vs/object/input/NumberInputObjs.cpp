/*
 * Shows a number from the info in a slider or a spinner and brings the user's changes back. A
 * change first goes through the check of the form data. If it is accepted, the number is written
 * into the info and sent as an input value; if not, the control returns to the info's number. The
 * info is thus the reference for both directions, and the control may differ from it only while a
 * check is open.
 */
#include "fl/gui/vs/object/input/NumberInputObjs.h"

#include "fl/ContextManager.h"
#include "fl/control/vs/event/InputEvents.h"
#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/data/vs/input/ColumnOption.h"
#include "fl/data/vs/input/NumericRangeVSAssemblyInfo.h"
#include "fl/gui/resize/AbstractResizeBox.h"
#include "fl/gui/vs/object/base/ObjectVeil.h"
#include "fl/gui/vs/object/cell/editor/TouchInputs.h"
#include "fl/gui/vs/object/input/InputViews.h"
#include "fl/gui/vs/pane/EVPane.h"
#include "fl/gui/vs/pane/InputQueue.h"
#include "fl/gui/vs/util/FormDataCheck.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/widget/number/Slider.h"
#include "fl/widget/window/AlertManager.h"
#include "platform/control/input/NumericStepper.h"

namespace fl {

namespace {

double orElse(double number, double fallback)
{
    return std::isnan(number) ? fallback : number;
}

void fillContent(platform::Component& control, const VSObjectObj& view)
{
    const platform::Rect content = view.getContentBounds();
    control.move(content.x, content.y);
    // The minimum sizes are cleared so that they don't stand against content smaller than the
    // control would like.
    control.setMinWidth(0);
    control.setMinHeight(0);
    control.setExplicitSize(content.width, content.height);
}

void commitNumber(VSObject& view, double value)
{
    if (auto* info = view.infoAs<NumericRangeVSAssemblyInfo>()) {
        // The info gets the number before it is sent, so a refresh in the meantime shows the new
        // number and not the old one.
        info->setValue(value);
        sendInputValues(view, listOf<Value>({value}));
    }
}

Text valueSentence(double value)
{
    return ContextManager::getString(u"Value") + u": " + platform::numberText(value) + u". ";
}

}  // namespace

// ---- Sliders.

VSSliderObj::VSSliderObj() : slider_(make<Slider>())
{
    // The view has the focus in place of the slider and hands the keys on in keyPressed().
    slider_->setCanFocus(false);
}

void VSSliderObj::createChildren()
{
    VSFloatableObj::createChildren();
    addChild(slider_);
    slider_->listen(on::change, Handler(this, &VSSliderObj::changed));
    listen(on::keyDown, Handler(this, &VSSliderObj::keyPressed));
}

double VSSliderObj::getValue() const
{
    return slider_->getValue();
}

void VSSliderObj::setValue(double value)
{
    slider_->setValue(value);
}

void VSSliderObj::processInfoChanged()
{
    VSFloatableObj::processInfoChanged();
    const auto& info = *infoAs<SliderVSAssemblyInfo>();
    slider_->setMaxValue(info.getMax());
    slider_->setMinValue(info.getMin());
    slider_->setIncrement(info.getIncrement());
    slider_->setMinTickVisible(info.isMinVisible());
    slider_->setMaxTickVisible(info.isMaxVisible());
    slider_->setTickVisible(info.isTickVisible());
    slider_->setValueVisible(info.isLabelVisible());
    slider_->setCurrentValueVisible(info.isCurrentVisible());
    slider_->setLabels(info.getLabels() ? info.getLabels()->items() : std::vector<Text>());
    slider_->setMarkScale(markScaleOf(*this));
    slider_->setEnabled(isInteractiveEnabled(true, false));
    // Sets the value and its label after the range and the increment, so that they meet the new
    // limits and not the old ones.
    takeBack();

    if (const Ref<VSCompositeFormat> format = getFormat()) {
        platform::TextFormat labels;
        VSUtil::setTextFormat(labels, *format);
        // Replaces the author's alignment for the labels, which setTextFormat() may have filled
        // in. The style below does the same after applyFormat().
        labels.align = platform::TextAlign::left;
        VSUtil::applyFormat(slider_.get(), format.get(), false);
        slider_->setStyle(u"textAlign", u"left");
        slider_->setFormat(labels);
    }
    fillContent(*slider_, *this);
}

// Serves both a refresh and a refused change, as both put the slider back to what the info says.
void VSSliderObj::takeBack()
{
    if (const auto* info = infoAs<SliderVSAssemblyInfo>()) {
        // The server's label isn't that of a value which still waits for a button.
        const bool waits = getVSContext() &&
                           std::ranges::any_of(*getVSContext()->inputs().events(), [this](const auto& event) {
                               return event->getName() == getName();
                           });
        slider_->setValue(info->getValue());
        // The label is also left out while the info is the one that commit() changed, because its
        // label still belongs to the former value. If the server sent 10 and the user moved to 20,
        // the info holds 20 with the label for 10. A new info object ends this.
        slider_->setCurrentLabel(waits || changedInfo_.get() == info ? Text() : info->getValueLabel());
    }
}

void VSSliderObj::changed()
{
    const auto* info = infoAs<SliderVSAssemblyInfo>();
    const EVPane* pane = getVSContext();
    const double value = getValue();
    // An event that brings no new value is ignored, unless the pane has a change of this slider
    // going on. In that case the check still runs, and commit() drops a value equal to the info's.
    if (!info || !pane || (info->getValue() == value && !pane->isChanging(getName())))
        return;
    // The value is captured now, so commit() gets the one meant here even if the slider has moved
    // on before the check ends.
    VSUtil::checkFormDataSoon(*this, {this, [this, value] { commit(value); }},
                              {this, &VSSliderObj::takeBack});
}

void VSSliderObj::commit(double value)
{
    // Tested again, since the info may have been replaced or have taken this value while the check
    // was open.
    if (const auto* info = infoAs<SliderVSAssemblyInfo>(); !info || info->getValue() == value)
        return;
    // Noted before the value goes out, so that takeBack() already leaves out the old label if
    // sending leads to a refresh.
    changedInfo_ = getAssemblyInfo();
    commitNumber(*this, value);
}

void VSSliderObj::keyPressed(platform::KeyEvent& event)
{
    if (!GUITool::isActionableKeyEvent(event) || !isInteractiveEnabled())
        return;
    const double before = getValue();
    // Only a key aimed at the view itself is handed on. One that comes from a part inside isn't
    // given to the slider a second time.
    if (event.target.get() == this)
        slider_->keyDownListener(event);
    // Silent when the key didn't move the value, for example at the end of the range.
    if (getValue() != before)
        screenRead(platform::numberText(getValue()) + u".");
    event.stop();
}

void VSSliderObj::provideAccessibility()
{
    screenRead(getName() + u" " + sentence(u"Slider"),
               valueSentence(getValue()) + sentence(u"viewer.viewsheet.acc.leftRightChange"));
}

// ---- Spinners.

VSSpinnerObj::VSSpinnerObj() : stepper_(TouchInputs::get().makeStepper())
{
    stepper_->setTabStop(false);
}

void VSSpinnerObj::createChildren()
{
    VSFloatableObj::createChildren();
    addChild(stepper_);
    stepper_->listen(on::change, Handler(this, &VSSpinnerObj::changed));
    stepper_->listen(on::keyDown, Handler(this, &VSSpinnerObj::keyPressed));
    stepper_->listen(on::failed, Handler(this, u"unreadable", [] {
                         AlertManager::alert(ContextManager::getString(ColumnOption::DEF_ERROR_MESSSAGE));
                     }));
}

double VSSpinnerObj::getValue() const
{
    return stepper_->value();
}

void VSSpinnerObj::setValue(double value)
{
    stepper_->setValue(value);
}

void VSSpinnerObj::processInfoChanged()
{
    VSFloatableObj::processInfoChanged();
    const auto& info = *infoAs<SpinnerVSAssemblyInfo>();
    // A number missing from the info is NaN, which the stepper gets replaced: with nothing set it
    // runs from 0 to 1 in steps of 1 and shows 0.
    stepper_->setMaximum(orElse(info.getMax(), 1));
    stepper_->setMinimum(orElse(info.getMin(), 0));
    stepper_->setStepSize(orElse(info.getIncrement(), 1));
    stepper_->setEnabled(isInteractiveEnabled(true, false));
    showValue();
    // The stepper would keep every press for itself, so an author could neither select nor move the object.
    stepper_->setChildrenTakePointer(!isPermitted(EDIT));
    dressField(*stepper_, *this);
    fillContent(*stepper_, *this);
    if (hasFocus())
        provideAccessibility();
}

// The server's value shows even outside the range, which may have changed since it was entered.
void VSSpinnerObj::showValue()
{
    if (const auto* info = infoAs<SpinnerVSAssemblyInfo>())
        setValue(orElse(info->getValue(), 0));
}

void VSSpinnerObj::changed(Event& event)
{
    const auto* info = infoAs<SpinnerVSAssemblyInfo>();
    // Typing sends the same event from inside the stepper, but doesn't change the value yet.
    if (!info || event.target != stepper_)
        return;
    // Notes a change made while the object is being moved or resized, so that refreshResizeBox()
    // leaves the box alone once. It is set before the check, whose callback may lead to that
    // refresh.
    moveOrResize_ =
        info->isVariable() && getResizeBox() && getResizeBox()->getResizeType() != ResizeBox::NONE;
    // An empty value counts as 0. It is captured here, so the number sent is the one that was
    // checked.
    VSUtil::checkFormData(*this,
                          {this, [this, value = orElse(getValue(), 0)] { commitNumber(*this, value); }},
                          {this, &VSSpinnerObj::showValue});
}

void VSSpinnerObj::keyPressed(platform::KeyEvent& event)
{
    // The stepper uses these keys for its value, so they mustn't also act on the views around it.
    if (event.code == key::up || event.code == key::down)
        event.stop();
    if (GUITool::isActionableKeyEvent(event))
        provideAccessibility();
}

platform::Component* VSSpinnerObj::focusPart()
{
    // For an author, or when disabled, the view takes the focus itself, so that keys reach the
    // object and not the text field.
    return isEnabled() && !isPermitted(EDIT) ? stepper_->focusPart() : this;
}

void VSSpinnerObj::setFocus()
{
    VSFloatableObj::setFocus();
    stepper_->setFocus();
}

bool VSSpinnerObj::isTyping() const
{
    // Someone who may edit the sheet never counts as typing here, which fits focusPart().
    return stepper_->isTyping() && !isPermitted(EDIT);
}

void VSSpinnerObj::provideAccessibility()
{
    screenRead(getName() + u" " + sentence(u"Spinner"), valueSentence(getValue()) +
                                                            sentence(u"viewer.viewsheet.acc.upDownChange") +
                                                            sentence(u"viewer.viewsheet.acc.typeValue"));
}

void VSSpinnerObj::changeFormat(const FormatChange& change)
{
    // Must come first, as the base applies the change in the state it finds it.
    ensureBackground(change);
    VSFloatableObj::changeFormat(change);
}

void VSSpinnerObj::refreshResizeBox()
{
    // Reading the flag also clears it, so one refresh is skipped and the next goes through.
    if (!std::exchange(moveOrResize_, false))
        VSFloatableObj::refreshResizeBox();
}

}  // namespace fl
