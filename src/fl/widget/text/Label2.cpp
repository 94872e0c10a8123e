#include "fl/widget/text/Label2.h"

#include "fl/widget/base/UIComponent2.h"
#include "fl/widget/tools/LineStyles.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// The colour that a label takes when it is enabled after having been disabled, whatever its style says.
constexpr double kEnabledColor = 0x494A57;

}  // namespace

Label2::Label2(bool mouseConsumed, bool keysConsumed)
{
    consume(mouseConsumed, keysConsumed);
}

void Label2::setText(const Text& text)
{
    if (bareText_ == text.orElse(u""))
        return;
    bareText_ = text.orElse(u"");
    showText();
}

void Label2::setMnemonicUnderlined(bool underlined)
{
    if (underlined_ == underlined)
        return;
    underlined_ = underlined;
    showText();
}

void Label2::showText()
{
    UIComponent2::showLabel(*this, bareText_, mnemonic(), underlined_);
    requestLayout();
}

void Label2::setEnabled(bool enabled)
{
    if (isEnabled() == enabled)
        return;
    OwnControl::setEnabled(enabled);
    setStyle(u"color", enabled ? Value(kEnabledColor) : style(u"disabledColor"));
}

void Label2::updateDisplayList(double width, double height)
{
    OwnControl::updateDisplayList(width, height);
    if (surfaceIfAny())
        surface().clear();
    const double line = styleNumber(u"strikeThrough", 0);
    if (line == 0 || text().isEmpty())
        return;
    const platform::Rect start = caretRect();
    GUITool::drawHBorder(surface(), start.y + start.height / 2, start.x, start.x + textWidth(), line,
                         format().colour);
}

}  // namespace fl
