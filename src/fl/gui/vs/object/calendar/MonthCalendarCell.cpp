/*
 * Paints calendar cells: a background and a frame that depend on the format, the selection and the
 * focus. setVSFormat() and setSelected() store the state and request a layout. updateDisplayList()
 * then redraws the cell through the virtual paintCell(), which MonthTile replaces with a rounded
 * frame.
 */
#include "fl/gui/vs/object/calendar/MonthCalendarCell.h"

#include "fl/data/vs/format/VSCompositeFormat.h"
#include "fl/gui/vs/util/Formats.h"
#include "fl/widget/tip/Feedback.h"
#include "platform/display/Surface.h"

namespace fl {

using platform::rgb24;

MonthCalendarCell::MonthCalendarCell() : UITextField2(false, false)
{
    setCentred(true);
    setPadded(true);
    setShortens(true);
}

double MonthCalendarCell::sizeFor(const Text& number, double width, const VSCompositeFormat& format,
                                  const platform::TextFormat& over) const
{
    platform::TextFormat look;
    VSUtil::setTextFormat(look, format);
    look = over.over(look);
    if (std::isnan(look.size))
        look.size = styleNumber(u"fontSize");
    const double room = std::max(width - kAround.width, 0.0);
    // The factor is capped at 1, so the letter can shrink but not grow: size 12 with room for 15
    // and a number 20 wide gives 12 * 0.75 = 9.
    return look.size * std::min(room / platform::measureText(number, look).width, 1.0);
}

void MonthCalendarCell::setVSFormat(const VSCompositeFormat& format, const platform::TextFormat& over)
{
    platform::TextFormat text;
    VSUtil::setTextFormat(text, format);
    setFormat(over.over(text));
    background_ = format.getBackground();
    // The format holds a percentage, so 40 becomes 0.4, and NaN means opaque. MonthTile fills with
    // this value; the plain cell doesn't use it.
    backgroundAlpha_ = std::isnan(format.getAlpha()) ? 1 : format.getAlpha() / 100;
    requestLayout();
}

void MonthCalendarCell::setSelected(bool selected)
{
    if (std::exchange(selected_, selected) != selected)
        requestLayout();
}

void MonthCalendarCell::addBubble()
{
    Feedback::get().attach(*this, [this] { return Value(text()); });
}

void MonthCalendarCell::updateDisplayList(double width, double height)
{
    UITextField2::updateDisplayList(width, height);
    surface().clear();
    paintCell();
}

void MonthCalendarCell::paintCell()
{
    const bool isHighlighted = selected_ || explicitFocus();
    const double fill = isHighlighted ? styleNumber(u"selectedColor") : background_;
    // Without a colour, the cell gets no frame either.
    if (std::isnan(fill))
        return;
    if (explicitFocus())
        surface().lineStyle({.width = 2});
    else
        surface().lineStyle(
            {.colour = rgb24(styleNumber(selected_ ? Name(u"selectedBorderColor") : Name(u"borderColor"))),
             .snapped = true});
    surface().fill(rgb24(fill), isHighlighted ? 0.75 : 1);
    const double inset = explicitFocus() ? 1 : 0;
    surface().rect(inset, inset, width() - 1 - inset, height() - 1 - inset);
    surface().endFill();
}

void MonthTile::paintCell()
{
    const bool isStrong = explicitFocus() || isSelected();
    const double line =
        explicitFocus() ? 0 : styleNumber(isSelected() ? Name(u"selectedBorderColor") : Name(u"borderColor"));
    // The line is twice as wide as the inset, so its outer edge meets the bounds of the cell: an
    // inset of 0.5 gives a line of 1.
    const double inset = isStrong ? styleNumber(u"lineWidth", 1) : 0.5;
    surface().lineStyle({.width = 2 * inset, .colour = rgb24(line)});
    // A background from the format wins over the selection colour, so such a tile shows its
    // selection by the frame alone.
    if (!std::isnan(background_))
        surface().fill(rgb24(background_), backgroundAlpha_);
    else if (isSelected())
        surface().fill(rgb24(styleNumber(u"selectedColor")), 0.5);
    const double corner = 2 * styleNumber(u"cornerRadius", 0) * styleNumber(u"lineWidth", 1);
    surface().roundRect(inset, inset, width() - 2 * inset, height() - 2 * inset, corner, corner);
    surface().endFill();
}

}  // namespace fl
