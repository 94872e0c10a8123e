/*
 * Shows a text in a given font, centred in the space it gets. The text field draws the letters and
 * a plain underline, while the strike line is drawn here on the component's own surface, over the
 * middle of the text.
 */
#include "fl/widget/FontViewer.h"

#include "fl/util/LineStyles.h"
#include "fl/util/ZandleFont.h"
#include "fl/widget/UITextField2.h"

namespace fl {

FontViewer::FontViewer() : textField_(make<UITextField2>())
{
    textField_->setTakesPointer(false);
    addChild(textField_);
}

const Text& FontViewer::text() const
{
    return textField_->text();
}

void FontViewer::setText(const Text& text)
{
    textField_->setText(text);
}

void FontViewer::setFont(const ZandleFont& font)
{
    const auto has = [&](int bit) { return (font.getStyle() & bit) != 0; };
    textField_->setFormat({.family = font.getName(),
                           .size = font.getSize(),
                           .bold = has(ZandleFont::BOLD),
                           .italic = has(ZandleFont::ITALIC),
                           .underline = has(ZandleFont::UNDERLINE)});
    // The format above carries no strikethrough, so the line is kept for updateDisplayList, where
    // 0 means none.
    strikeLine_ = GUITool::getStrikeStyle(font);
    requestLayout();
}

void FontViewer::measure()
{
    setMeasured(textField_->preferredWidth(), textField_->preferredHeight());
}

void FontViewer::updateDisplayList(double width, double height)
{
    UIComponent2::updateDisplayList(width, height);
    const platform::Size size{std::min(width, textField_->preferredWidth()),
                              std::min(height, textField_->preferredHeight())};
    // A text 60 wide in a width of 100 starts at 20. The size was capped above, so neither offset
    // is negative when the text is too large.
    const double x = (width - size.width) / 2, y = (height - size.height) / 2;
    textField_->setActualSize(size.width, size.height);
    textField_->move(x, y);
    if (strikeLine_ == 0)
        return;
    // Half the line's thickness is taken off to centre it on the text.
    GUITool::drawHBorder(surface(), y + size.height / 2 - GUITool::getLineWidth(strikeLine_) / 2, x,
                         x + size.width, strikeLine_, 0);
}

}  // namespace fl
