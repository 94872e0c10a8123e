#include "fl/widget/number/NumericStepper2.h"

#include "platform/display/Pointer.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

namespace fl {

namespace {

constexpr double kHeight = 23;

bool isLetter(char16_t c)
{
    return (c >= u'A' && c <= u'Z') || (c >= u'a' && c <= u'z');
}

void refuseLetters(Event& event)
{
    if (isLetter(dynamic_cast<platform::TextInputEvent&>(event).offered.at(0)))
        event.cancel();
}

}  // namespace

NumericStepper2::NumericStepper2(bool mouseConsumed, bool keysConsumed)
{
    consume(mouseConsumed, keysConsumed);
    listen(on::textInput, Handler(this, u"letters", refuseLetters));
}

void NumericStepper2::actionPerformed(Event*)
{
    setFocus();
    if (auto* field = part<platform::TextField>(u"textDisplay"))
        field->select(int(field->text().length()), int(field->text().length()));
}

void NumericStepper2::partAdded(Name name, platform::DisplayObject& part)
{
    OwnControl::partAdded(name, part);
    if (triggersPostEvent_ && (name == u"incrementButton" || name == u"decrementButton"))
        part.listen(on::press, Handler(this, u"held", [this] {
                        stage()->pointer().whenLetGo(
                            *this, Handler(this, u"released", [this] { send(on::change); }));
                    }));
}

void NumericStepper2::measure()
{
    OwnControl::measure();
    setMeasured(measuredWidth(), kHeight);
}

}  // namespace fl
