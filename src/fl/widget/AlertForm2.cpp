/*
 * Lays out an alert's icon and its message, which sits in a scroller that only scrolls vertically.
 * The message is measured at a fixed width, and the scroller gets either the size of the whole
 * text or a limited height with room for the bar.
 */
#include "fl/widget/AlertForm2.h"

#include "platform/control/Icon.h"
#include "platform/control/Scroller.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

namespace fl {

namespace {

constexpr double kGap = 10;
constexpr double kTextWidth = 200;
constexpr double kMostHeight = 180;
constexpr double kMostOfScreen = 0.75;

}  // namespace

AlertForm2::AlertForm2(const Text& message, const Value& icon) : message_(message), icon_(icon)
{
    const Ref<platform::LinearLayout> row = make<platform::LinearLayout>();
    row->gap = kGap * platform::densityScale();
    row->verticalAlign = platform::Align::middle;
    setLayout(row);
}

// Needs a stage, because the height limit is taken from it.
void AlertForm2::createChildren()
{
    Container::createChildren();
    if (icon_)
        addElement(make<platform::Icon>(icon_));

    const Ref<platform::TextField> text = make<platform::TextField>();
    text->setText(message_.orElse(u""));
    text->setWraps(true);
    text->setSelectable(true);
    const Ref<platform::Scroller> scroller = make<platform::Scroller>();
    scroller->setHorizontalAxis(platform::Scroller::Axis::off);
    scroller->setContent(text);
    addElement(scroller);

    const double scale = platform::densityScale();
    const platform::Size around = platform::TextField::kAround;
    const platform::Size size =
        platform::measureText(text->text(), text->format(), kTextWidth * scale - around.width);
    // At scale 1 a stage 200 high allows 150, and from 240 on the limit stays at 180.
    const double most = std::min(kMostOfScreen * stage()->height(), kMostHeight * scale);
    if (size.height + around.height <= most)
        return scroller->setExplicitSize(size.width + around.width, size.height + around.height);
    // Whole lines, and the bar beside them.
    const double line = platform::measureText(u"", text->format()).height;
    const double bar = platform::ScrollBar::kThickness;
    text->setPadded(true);
    // The field grows by the bar's width and pads by the same amount, so the text keeps the
    // wrapping width it was measured with.
    text->setStyle(u"paddingRight", bar);
    // Rounding down avoids a line cut in half: with 150 allowed, 4 around the text and lines of
    // 14, ten lines fit and the height is 144.
    scroller->setExplicitSize(size.width + around.width + bar,
                              std::floor((most - around.height) / line) * line + around.height);
}

}  // namespace fl
