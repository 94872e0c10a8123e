#include "fl/widget/text/UITextField2.h"

namespace fl {

UITextField2::UITextField2(bool mouseConsumed, bool keysConsumed)
{
    consume(mouseConsumed, keysConsumed);
}

void UITextField2::actionPerformed(Event*)
{
    setSelection(0, int(text().length()));
}

void UITextField2::setSelection(int begin, int end)
{
    setFocus();
    select(begin, end);
}

void UITextField2::insertText(const Text& text)
{
    if (!text.isFilled())
        return;
    const int at = hasFocus() || caret() > 0 ? caret() : int(this->text().length());
    const int after = at + int(text.length());
    replaceText(at, at, text);
    setSelection(after, after);
}

}  // namespace fl
