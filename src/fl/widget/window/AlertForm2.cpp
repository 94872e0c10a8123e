/*
 * Lays out an alert's message beside its icon and works out how much room both need. The height of
 * wrapped text depends on a width that is known only after layout, so this takes two rounds:
 * `measure` starts from a fixed text width, `updateDisplayList` notes the width really given in
 * `givenWidth_` and asks for another measurement. `textHeight_` carries the resulting height back
 * to the layout.
 */
#include "fl/widget/window/AlertForm2.h"

#include "platform/control/Icon.h"
#include "platform/control/pane/Scroller.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

namespace fl {

using platform::Size;

namespace {

constexpr double kGap = 10;
constexpr double kTextWidth = 200;
constexpr double kMostHeight = 180;
constexpr double kMostOfScreen = 0.75;

}  // namespace

AlertForm2::AlertForm2(const Text& message, const Value& icon)
    : text_(make<platform::TextField>()), scroller_(make<platform::Scroller>())
{
    if (icon)
        icon_ = make<platform::Icon>(icon);
    text_->setText(message.orElse(u""));
    text_->setWraps(true);
    text_->setSelectable(true);
    text_->setPadded(true);
    scroller_->setHorizontalAxis(platform::Scroller::Axis::off);
    scroller_->setContent(text_);
}

void AlertForm2::createChildren()
{
    Component::createChildren();
    if (icon_)
        addChild(icon_);
    addChild(scroller_);
}

double AlertForm2::besideText() const
{
    return icon_ ? icon_->preferredWidth() + kGap * platform::densityScale() : 0;
}

void AlertForm2::measure()
{
    const double scale = platform::densityScale();
    const Size around = platform::TextField::kAround;
    const auto sizeIn = [&](double width) {
        return platform::measureText(text_->text(), text_->format(), width - around.width);
    };
    // The width asked for comes from the fixed text width in both rounds; the given width changes
    // just the height. Otherwise each round could ask for a new width.
    Size size = sizeIn(kTextWidth * scale);
    if (!std::isnan(givenWidth_))
        size.height = sizeIn(givenWidth_ - besideText()).height;
    const double most =
        std::min(kMostOfScreen * platform::Stage::current()->height(), kMostHeight * scale) - around.height;
    const bool scrolls = size.height > most;
    const double bar = scrolls ? platform::ScrollBar::kThickness : 0;
    if (scrolls) {
        // Cuts the height to whole lines, so that none is sliced at the edge: with room for 170
        // and lines of 16, it becomes 160.
        const double line = platform::measureText(u"", text_->format()).height;
        size.height = std::floor(most / line) * line;
    }
    text_->setStyle(u"paddingRight", bar);
    textHeight_ = size.height + around.height;
    setMeasured(besideText() + size.width + around.width + bar,
                std::max(textHeight_, icon_ ? icon_->preferredHeight() : 0));
}

void AlertForm2::updateDisplayList(double width, double height)
{
    if (icon_)
        icon_->move(0, (height - icon_->height()) / 2);
    scroller_->move(besideText(), (height - textHeight_) / 2);
    scroller_->setActualSize(width - besideText(), textHeight_);
    // Ends the rounds once the width is stable. NaN equals nothing, so the first layout does ask
    // for a measurement.
    if (givenWidth_ == width)
        return;
    givenWidth_ = width;
    requestMeasure();
}

}  // namespace fl
