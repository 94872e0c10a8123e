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
    // Rows keep their height while a text is still to come.
    if (text().isEmpty())
        setMeasured(measuredWidth(), measuredHeight() + measureText(u"", format()).height);
}

}  // namespace platform
