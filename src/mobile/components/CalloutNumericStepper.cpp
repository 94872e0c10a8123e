/*
 * Keeps the text field of a stepper and a wheel of its values in step. A change of range marks the
 * list as stale, and the next property pass rebuilds it while the callout is closed. From the
 * field to the wheel, `typed` turns a text into an index; from the wheel to the field, a turn or a
 * tap goes through `userSets`.
 */
#include "mobile/components/CalloutNumericStepper.h"

#include "mobile/components/SpinnerCallout.h"
#include "mobile/event/MobileEvent.h"
#include "mobile/skins/CalloutNumericStepperSkin.h"
#include "platform/app/Locale.h"
#include "platform/data/Numbers.h"
#include "platform/text/TextField.h"

namespace mobile {

namespace {

const Name kCallout = u"callout";
const Name kTextDisplay = u"textDisplay";

}  // namespace

Ref<platform::Skin> CalloutNumericStepper::makeSkin() const
{
    return make<CalloutNumericStepperSkin>();
}

std::vector<Name> CalloutNumericStepper::requiredParts() const
{
    return {kTextDisplay, kCallout};
}

SpinnerCallout* CalloutNumericStepper::callout() const
{
    return part<SpinnerCallout>(kCallout);
}

platform::TextField* CalloutNumericStepper::field() const
{
    return part<platform::TextField>(kTextDisplay);
}

// ---- The values.

void CalloutNumericStepper::setMinimum(double minimum)
{
    if (this->minimum() == minimum)
        return;
    NumericStepper::setMinimum(minimum);
    rangeChanged();
}

void CalloutNumericStepper::setMaximum(double maximum)
{
    if (this->maximum() == maximum)
        return;
    NumericStepper::setMaximum(maximum);
    rangeChanged();
}

void CalloutNumericStepper::setStepSize(double size)
{
    if (stepSize() == size)
        return;
    NumericStepper::setStepSize(size);
    rangeChanged();
}

void CalloutNumericStepper::rangeChanged()
{
    isListStale_ = true;
    requestProperties();
}

void CalloutNumericStepper::commitProperties()
{
    NumericStepper::commitProperties();
    // While the wheel is open its list stays as it is. This returns before the flag is cleared, so
    // a later pass still does the rebuild.
    if (!callout() || callout()->isOpen())
        return;
    if (std::exchange(isListStale_, false)) {
        const Ref<platform::NumberTexts> values = valueTexts();
        // The longest texts in a range are those at its ends.
        const Text first = values->size() ? values->valueAt(0).text() : Text();
        const Text last = values->size() ? values->valueAt(values->size() - 1).text() : Text();
        // From -100 to 50 this passes "-100", as four characters beat two. If both are equally
        // long it is the last one, and without values an empty text.
        callout()->setItems(values, first.length() > last.length() ? first : last);
    }
    typed();
}

// ---- The callout.

void CalloutNumericStepper::partAdded(Name name, platform::DisplayObject& part)
{
    NumericStepper::partAdded(name, part);
    if (name == kTextDisplay)
        part.listen(on::change, Handler(this, &CalloutNumericStepper::typed));
    if (name != kCallout)
        return;
    // A new callout has no items yet, even if the list was already built for an earlier one.
    rangeChanged();
    // Read just here, so a change has no effect on a callout that is already attached.
    if (triggerPostEvent)
        part.listen(MobileEvent::SPINNER_CHANGE,
                    Handler(this, &CalloutNumericStepper::spinnerCalloutChangedHandler));
    part.listen(on::tap, Handler(this, &CalloutNumericStepper::closeCallout));
}

void CalloutNumericStepper::partRemoved(Name name, platform::DisplayObject& part)
{
    NumericStepper::partRemoved(name, part);
    if (name != kCallout)
        return;
    part.unlisten(MobileEvent::SPINNER_CHANGE,
                  Handler(this, &CalloutNumericStepper::spinnerCalloutChangedHandler));
    part.unlisten(on::tap, Handler(this, &CalloutNumericStepper::closeCallout));
}

void CalloutNumericStepper::spinnerCalloutChangedHandler(Event& event)
{
    userSets(platform::readReal(event.data.record()->get(u"selectedItem").text()));
}

void CalloutNumericStepper::closeCallout(Event& event)
{
    const Text selected = callout()->selectedItem().text();
    const auto* tapped = dynamic_cast<const platform::DisplayObject*>(event.target.get());
    // Only a tap on an object that shows the selected text counts; a tap on another value leaves
    // the wheel open.
    if (!tapped || tapped->shownText() != selected)
        return;
    callout()->close();
    userSets(platform::readReal(selected));
}

void CalloutNumericStepper::showValue()
{
    NumericStepper::showValue();
    // A value can be shown before the skin has given both parts, which `typed` needs.
    if (field() && callout())
        typed();
}

// Turns the wheel to the number, or to what is nearest.
void CalloutNumericStepper::typed()
{
    const Text text = platform::Locale().numberIn(field()->text());
    // With a minimum of 0 and a step of 5, "12" gives 12 / 5 = 2.4, so index 2, the value 10.
    // Numbers outside the range end at the first or last item, and NaN leaves the wheel alone.
    const double index = platform::nearest((platform::readReal(text) - minimum()) / stepSize());
    const Ref<platform::AnyList> values = callout()->dataProvider();
    if (values && values->size() > 0 && !std::isnan(index))
        callout()->setSelectedIndex(int(std::clamp(index, 0.0, values->size() - 1.0)));
}

}  // namespace mobile
