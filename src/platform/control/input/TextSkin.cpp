/*
 * Builds the text field and, for the two prompt states, a label over it, and draws the background
 * and border around them. Both texts get the same paddings and constraints from one helper, so the
 * prompt stands where typed text will. Focus changes ask for a layout, because the border is drawn
 * there.
 */
#include "platform/control/input/TextSkin.h"

#include "platform/control/Label.h"
#include "platform/control/Look.h"
#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"

namespace platform {

namespace {

const Name kPaddings[] = {u"paddingLeft", u"paddingTop", u"paddingRight", u"paddingBottom"};

}  // namespace

void TextSkin::createChildren()
{
    const auto place = [this](TextField& field) {
        field.setPadded(true);
        field.setCentred(true);
        field.setConstraints({.left = 0, .top = 0, .right = 0, .bottom = 0});
        field.borrowStyles(*host(), {std::begin(kPaddings), std::end(kPaddings)});
    };
    text_ = make<TextField>();
    place(*text_);
    addElement(text_);
    setPart(u"textDisplay", text_);

    const auto prompt = make<Label>();
    place(*prompt);
    prompt->setStyleName(u"prompt");
    // The prompt lies above the field, so taps must pass through it to reach the text.
    prompt->setTakesPointer(false);
    addElement(prompt);
    showDuring({normalWithPrompt, disabledWithPrompt}, prompt, u"promptDisplay");

    // Both disabled states are named, or a disabled control with a prompt would look enabled.
    during({look::disabled, disabledWithPrompt},
           [this](bool isIn) { setOpacity(isIn ? disabledOpacity(*host()) : 1); });
    text_->listen(on::focusIn, Handler(this, &TextSkin::requestLayout));
    text_->listen(on::focusOut, Handler(this, &TextSkin::requestLayout));
}

void TextSkin::updateDisplayList(double width, double height)
{
    Skin::updateDisplayList(width, height);
    const Component& host = *this->host();
    const double corner = 2 * host.styleNumber(u"cornerRadius", 0);
    Surface& surface = this->surface();
    surface.clear();
    surface.fill(rgb24(host.styleNumber(u"contentBackgroundColor", 0xFFFFFF)),
                 host.styleNumber(u"contentBackgroundAlpha", 1));
    surface.roundRect(0, 0, width, height, corner, corner);
    surface.endFill();
    // The background is already drawn by now; only the border is left out.
    if (!host.styleFlag(u"borderVisible"))
        return;
    const Name colour = text_->hasFocus() ? Name(u"focusColor") : Name(u"borderColor");
    // The focus doubles the line as well as changing its colour.
    const double line = (text_->hasFocus() ? 2 : 1) * lineWidth(host);
    surface.lineStyle({.width = line,
                       .colour = rgb24(host.styleNumber(colour)),
                       .alpha = host.styleNumber(u"borderAlpha", 1),
                       .snapped = true});
    // The outline is smaller by one line width, so that the stroke stays inside: at a width of 140
    // and a line of 2 it is 138 wide.
    surface.roundRect(0, 0, width - line, height - line, corner - line, corner - line);
}

}  // namespace platform
