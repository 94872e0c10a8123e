#include "fl/widget/base/UIComponent2.h"

#include "fl/widget/tools/GUITool.h"
#include "platform/display/ScreenReader.h"
#include "platform/display/Surface.h"
#include "platform/text/TextField.h"

namespace fl {

UIComponent2::UIComponent2(bool mouseConsumed, bool keysConsumed, bool transparent)
    : transparent_(transparent)
{
    consume(mouseConsumed, keysConsumed);
}

void UIComponent2::setTransparent(bool transparent)
{
    if (transparent_ == transparent)
        return;
    transparent_ = transparent;
    setHitWhole(false);
    requestLayout();
}

int UIComponent2::tabIndex() const
{
    const int index = OwnControl::tabIndex();
    return index >= 0 ? index : GUITool::getTabIndex(*this);
}

void UIComponent2::updateDisplayList(double width, double height)
{
    OwnControl::updateDisplayList(width, height);
    paint();
}

void UIComponent2::paint()
{
    if (transparent_)
        return;
    if (surfaceIfAny())
        surface().clear();
    setHitWhole(true);
}

namespace {

bool isLetter(const Text& mnemonic)
{
    return mnemonic.isFilled() && mnemonic != Text(u" ");
}

// Where the letter stands in the label, first in upper case; -1 when the label doesn't contain it.
qsizetype placeOf(const Text& mnemonic, const Text& label)
{
    const qsizetype upper = label.string().indexOf(mnemonic.string().toUpper());
    return upper >= 0 ? upper : label.string().indexOf(mnemonic.string().toLower());
}

bool standsInLabel(const Text& mnemonic, const Text& label)
{
    return mnemonic.length() == 1 && isLetter(mnemonic) && placeOf(mnemonic, label) >= 0;
}

}  // namespace

void UIComponent2::showLabel(platform::TextField& display, const Text& label, const Text& mnemonic,
                             bool mayUnderline)
{
    const Text markup = getLabelHTML(label, mnemonic, mayUnderline && standsInLabel(mnemonic, label));
    if (markup)
        display.setMarkup(markup);
    else
        display.TextField::setText(label);  // labels of their own keep the bare text
}

Text UIComponent2::getLabelText(const Text& label, const Text& mnemonic, bool mayUnderline)
{
    if (!label.isFilled() || !isLetter(mnemonic) || (mayUnderline && standsInLabel(mnemonic, label)))
        return label;
    return Text(label.string() + u'(' + mnemonic.string().toUpper() + u')');
}

Text UIComponent2::getLabelHTML(const Text& label, const Text& mnemonic, bool underlined, bool span)
{
    if (!isLetter(mnemonic))
        return {};
    if (!label.isFilled())
        return u"";
    const auto underline = [span](const QString& letter) {
        return span ? QStringLiteral("</span><span textDecoration='underline'>") + letter +
                          QStringLiteral("</span><span>")
                    : QStringLiteral("<u>") + letter + QStringLiteral("</u>");
    };
    const QString text = label.string();
    const qsizetype at = placeOf(mnemonic, label);
    if (!underlined || at < 0)
        return Text(text.toHtmlEscaped() + u'(' + underline(mnemonic.string().toUpper().toHtmlEscaped()) +
                    u')');
    const qsizetype end = at + mnemonic.length();
    return Text(text.first(at).toHtmlEscaped() + underline(text.sliced(at, end - at).toHtmlEscaped()) +
                text.sliced(end).toHtmlEscaped());
}

bool UIComponent2::isAccessibilityEnabled()
{
    return platform::ScreenReader::isOn();
}

void UIComponent2::screenRead(const Text& name, const Text& description)
{
    platform::announce(name, description);
}

}  // namespace fl
