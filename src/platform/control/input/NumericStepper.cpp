/*
 * Holds a number that the user types or changes by steps, and keeps the field's text in line with
 * it. Typed text waits in the field until Enter, the loss of the focus or a step calls
 * `commitText`, which reads it and hands it to `userSets`. That method moves the number onto a
 * step within the range, stores it through `setValue` and sends `change` if it differs. `setValue`
 * itself neither checks nor sends anything.
 */
#include "platform/control/input/NumericStepper.h"

#include "platform/app/Locale.h"
#include "platform/app/NumberInRange.h"
#include "platform/control/button/Button.h"
#include "platform/control/input/StepperSkin.h"
#include "platform/data/Numbers.h"
#include "platform/display/FocusManager.h"
#include "platform/text/TextField.h"

#include <cmath>

namespace platform {

namespace {

const Name kTextDisplay = u"textDisplay";
const Name kIncrement = u"incrementButton";
const Name kDecrement = u"decrementButton";

// The number of whole steps. A last step that misses the end only by a rounding error counts.
double wholeSteps(double way, double step)
{
    // 0.3 / 0.1 comes out just below 3 in binary and would be cut to 2 without the addition.
    return std::floor(way / step + 1e-9);
}

}  // namespace

NumberTexts::NumberTexts(double first, double last, double step)
    : first_(first), step_(step), decimals_(std::max(decimalsOf(first), decimalsOf(step)))
{
    const double steps = wholeSteps(last - first, step);
    // From 0 to 10 by 3 there are 3 whole steps and so 4 texts, ending at 9. An end below the
    // start gives an empty list, and the cap keeps the count within an int.
    size_ = steps >= 0 ? int(std::min(steps, 1e9)) + 1 : 0;
}

Value NumberTexts::valueAt(int index) const
{
    // Multiplied afresh for each index, so that rounding errors don't add up along the list.
    return fixedText(first_ + index * step_, decimals_);
}

NumericStepper::NumericStepper()
{
    setCanFocus(true);
    setHitWhole(true);
    listen(on::keyDown, Handler(this, &NumericStepper::keyHeard));
    listen(on::enterKey, Handler(this, u"enter", [this] {
               commitText();
               field()->selectAll();  // what is typed next takes the place of the number
           }));
    listen(on::focusOut, Handler(this, &NumericStepper::commitText));
}

Ref<Skin> NumericStepper::makeSkin() const
{
    return make<StepperSkin>();
}

std::vector<Name> NumericStepper::requiredParts() const
{
    return {kTextDisplay};
}

void NumericStepper::partAdded(Name name, DisplayObject& part)
{
    if (name == kTextDisplay) {
        field()->setEditable(true);
        // The control may have been disabled before this skin came.
        field()->setEnabled(isEnabled());
        // Typing doesn't change the value yet.
        part.listen(on::change, Handler(this, u"typed", [](Event& event) { event.stop(); }));
        showValue();
        return;
    }
    auto* button = dynamic_cast<Button*>(&part);
    if (!button || (name != kIncrement && name != kDecrement))
        return;
    const int way = name == kIncrement ? 1 : -1;
    button->setRepeats(true);
    button->setCanFocus(false);
    // The buttons share `userStep` with the arrow keys, so a typed number is taken over before the
    // step.
    button->listen(on::buttonDown, Handler(this, name, [this, way] { userStep(way); }));
}

TextField* NumericStepper::field() const
{
    return part<TextField>(kTextDisplay);
}

void NumericStepper::setEnabled(bool enabled)
{
    // The focus must move on before the field is disabled.
    if (!enabled && focusPart()->hasFocus())
        FocusManager::passOn(*this);
    if (TextField* field = this->field())
        field->setEnabled(enabled);
    setChildrenTakePointer(enabled);
    SkinnedComponent::setEnabled(enabled);
}

Component* NumericStepper::focusPart()
{
    TextField* field = this->field();
    return field && field->isOnStage() ? static_cast<Component*>(field) : this;
}

void NumericStepper::setValue(double value)
{
    value_ = value;
    showValue();
}

void NumericStepper::showValue()
{
    if (TextField* field = this->field())
        field->setText(std::isnan(value_) ? Text(u"") : numberText(value_));
}

void NumericStepper::userSets(double value)
{
    const double steps = nearest((value - minimum_) / stepSize_);
    // With a maximum below the minimum, `most` is 0 and the result is the minimum.
    const double least = 0, most = std::max(least, wholeSteps(maximum_ - minimum_, stepSize_));
    // Rounded by way of the text, so that ten steps of 0.1 make 1.
    const int decimals = std::max(decimalsOf(stepSize_), decimalsOf(minimum_));
    // For 0 to 10 by 3, a typed 5 is 1.67 steps, rounded to 2, and gives 6; a typed 10 gives 9.
    const double held = readReal(fixedText(minimum_ + std::clamp(steps, least, most) * stepSize_, decimals));
    const bool isOther = !sameNumber(held, value_);
    // Called even for an unchanged number: 12 typed over a maximum of 10 has to turn back into 10
    // in the field.
    setValue(held);
    if (isOther)
        send(on::change);
}

void NumericStepper::userStep(int steps)
{
    if (!isEnabled())
        return;
    // A typed 4 counts first, so a step up from it gives 5; `change` may then be sent twice.
    commitText();
    // A value set by code may lie between steps: from 2.3, a step of 1 up leads to 3.3 and is
    // rounded to 3.
    userSets((std::isnan(value_) ? minimum_ : value_) + steps * stepSize_);
    field()->selectAll();
}

bool NumericStepper::isTyping() const
{
    const TextField* field = this->field();
    return field && FocusManager::isIn(*field) && field->text() != numberText(value_);
}

void NumericStepper::commitText()
{
    if (!field())
        return;
    // A copy, as the field's text is replaced before `isFilled` is asked below.
    const Text text = field()->text();
    // What nobody has typed isn't read, since "1.375" can stand for two numbers.
    if (text == numberText(value_))
        return;
    const bool isWhole = decimalsOf(stepSize_) == 0 && decimalsOf(minimum_) == 0;
    const Text whole = isWhole ? Locale().wholeNumberIn(text) : Text();
    const double typed = readReal(whole.orElse(numberInRange(text, minimum_, maximum_)));
    if (!std::isnan(typed) && typed != value_)
        return userSets(typed);
    // Undoes what can't be read, and rewrites another spelling of the same number. An emptied
    // field gets its number back without `failed`.
    showValue();
    // Owners may say that the text can't be read.
    if (std::isnan(typed) && text.isFilled())
        send(on::failed);
}

void NumericStepper::keyHeard(KeyEvent& event)
{
    if (event.code != key::up && event.code != key::down)
        return;
    event.take(*this);
    event.cancel();  // the field would move its caret
    userStep(event.code == key::up ? 1 : -1);
}

}  // namespace platform
