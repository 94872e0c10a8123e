/*
 * Derives the header's letter from its label, lets an action focus and activate it, and widens the
 * measured size for a filled label.
 */
#include "fl/widget/button/AccordionHeader2.h"

namespace fl {

namespace {

constexpr double kMoreWidth = 20;

}  // namespace

void AccordionHeader2::setLabel(const Text& label)
{
    if (platform::Button::label() == label.orElse(u""))
        return;
    // Only '!' to '~' can become the letter; a label such as "Über" leaves the earlier one in
    // place.
    const bool hasLetter = label.isFilled() && label.at(0) > u' ' && label.at(0) < 127;
    if (hasLetter)
        setMnemonic(Text(label.view().first(1)));
    LabelledControl::setLabel(label.orElse(u""));
}

void AccordionHeader2::actionPerformed(Event*)
{
    setFocus();
    activate();
}

void AccordionHeader2::measure()
{
    LabelledControl::measure();
    if (label().isFilled())
        setMeasured(measuredWidth() + kMoreWidth, measuredHeight());
}

}  // namespace fl
