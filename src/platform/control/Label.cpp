#include "platform/control/Label.h"

namespace platform {

Label::Label(const Text& text)
{
    setPadded(true);
    setShortens(true);
    setText(text);
}

void Label::measure()
{
    TextField::measure();
    // An empty label still has the height of a line, so that rows don't change when their text comes.
    if (text().isEmpty())
        setMeasured(measuredWidth(), measuredHeight() + measureText(u"", format()).height);
}

}  // namespace platform
