/*
 * Shows the cells of a worksheet's table, either as a bare text field or as a component with a
 * background around one. The light cell applies a look at once. CellComponent stores it and asks
 * for a layout, in which updateDisplayList sets text and format. Both pass the text through plain,
 * which shortens it and converts its character references.
 */
#include "fl/gui/ws/table/CellComponent.h"

#include "fl/util/Codings.h"
#include "fl/util/DeferredCalls.h"
#include "fl/widget/text/UITextField2.h"
#include "fl/widget/tip/FieldTip.h"
#include "platform/display/Surface.h"

namespace fl {

namespace {

// Longer texts are cut, as no cell is wide enough for them.
constexpr qsizetype kLongestText = 2000;

platform::TextAlign alignOf(int code)
{
    using platform::TextAlign;
    // Codes other than 1 and 4 are centred, not just H_CENTER.
    return code == WSCell::H_LEFT    ? TextAlign::left
           : code == WSCell::H_RIGHT ? TextAlign::right
                                     : TextAlign::center;
}

Text plain(const Text& text)
{
    // The limit counts characters before the conversion: of 2500, the first 2000 are converted,
    // while a text of exactly 2000 stays whole.
    return Tool::convertHTMLSymbol(text.length() > kLongestText ? Text(text.view().left(kLongestText))
                                                                : text.orElse(u""));
}

}  // namespace

LightDataCellComponent::LightDataCellComponent()
{
    setCentred(true);
    setHitWhole(true);
    setShortens(true);
}

void LightDataCellComponent::show(const Look& look)
{
    // The converted texts are compared, so showing the same text again doesn't disturb a selection
    // in it.
    if (const Text text = plain(look.text); text != this->text()) {
        setText(text);
        if (isSelectable())
            endSelecting();
    }
    setFormat({.underline = look.isLink, .align = alignOf(look.align)});
    // The tip comes after text and format, because without a tip of its own the cell goes by
    // whether its text fits.
    setToolTip(tipOf(*this, look.tip));
}

void LightDataCellComponent::allowSelecting()
{
    setSelectable(true);
    selecting_ = Tool::invokeLater2({this,
                                     [this] {
                                         // With something selected, the text stays selectable
                                         // until show brings a different one.
                                         if (selectionEnd() <= selectionBegin())
                                             endSelecting();
                                     }},
                                    2000);
}

void LightDataCellComponent::endSelecting()
{
    setSelectable(false);
    // Selecting may have scrolled the text, so its beginning is brought back into sight.
    setScrollX(0);
}

CellComponent::CellComponent() : content_(make<UITextField2>())
{
    content_->setCentred(true);
    content_->setShortens(true);
    addChild(content_);
}

UITextField2& CellComponent::content() const
{
    return *content_;
}

void CellComponent::show(const Look& look)
{
    look_ = look;
    requestLayout();
}

void CellComponent::setColor(std::uint32_t colour)
{
    // A colour that was never set differs from every number, so the first one leads to a layout
    // even if it is 0.
    if (std::exchange(colour_, colour) != colour)
        requestLayout();
}

void CellComponent::setSelected(bool selected)
{
    if (std::exchange(isSelected_, selected) != selected)
        requestLayout();
}

platform::TextFormat CellComponent::getTextFormat() const
{
    return {.colour = colour_ ? *colour_ : kNaN, .align = alignOf(look_.align)};
}

void CellComponent::paintBG()
{
    surface().clear();
    // A cell without a border keeps the cleared surface and shows no background.
    if (!look_.bordered)
        return;
    surface().lineStyle({.colour = platform::rgb24(styleNumber(u"lineColor")), .snapped = true});
    surface().fill(platform::rgb24(styleNumber(u"backgroundColor")));
    surface().rect(0, 0, width(), height());
    surface().endFill();
}

void CellComponent::updateDisplayList(double width, double height)
{
    content_->setActualSize(width, height);
    // A look that arrives during editing is kept in look_, and a layout after the editing brings
    // it in.
    if (!content_->isEditable()) {
        content_->setText(plain(look_.text));
        content_->setFormat(getTextFormat());
    }
    UIComponent2::updateDisplayList(width, height);
}

void DataCellComponent::show(const Look& look)
{
    CellComponent::show(look);
    // A cell below the last row is hidden altogether, not just left blank.
    setVisible(look.bordered);
}

}  // namespace fl
