/*
 * Builds a minus button, a centred text field and a plus button, and hands them to the host as its
 * parts. Layout divides the width among them and draws one box with two dividing lines. Since the
 * box depends on the focus, each focus change of the field asks for a new layout.
 */
#include "platform/control/input/StepperSkin.h"

#include "platform/control/Look.h"
#include "platform/control/button/Button.h"
#include "platform/data/Numbers.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Surface.h"
#include "platform/text/TextField.h"

namespace platform {

void StepperSkin::createChildren()
{
    less_ = makeButton(u"decrementButton", u"minusIcon");
    text_ = make<TextField>();
    text_->setCentred(true);
    addElement(text_);
    setPart(u"textDisplay", text_);
    more_ = makeButton(u"incrementButton", u"plusIcon");

    during(look::disabledStates, [this](bool isIn) { setOpacity(isIn ? disabledOpacity(*host()) : 1); });
    text_->listen(on::focusIn, Handler(this, &StepperSkin::requestLayout));
    text_->listen(on::focusOut, Handler(this, &StepperSkin::requestLayout));
}

Ref<Button> StepperSkin::makeButton(Name part, Name icon)
{
    const Ref<Button> button = make<Button>();
    button->setStyleName(u"stepButton");
    // `icon` names a style of the host, whose value is passed on under the button's own `icon`.
    button->setStyle(u"icon", host()->style(icon));
    button->borrowStyles(*host(), {u"iconSize"});
    addElement(button);
    setPart(part, button);
    return button;
}

void StepperSkin::measure()
{
    const Component& host = *this->host();
    setMeasured(host.styleNumber(u"minWidth", 0), host.styleNumber(u"minHeight", 0));
}

void StepperSkin::updateDisplayList(double width, double height)
{
    // The field keeps at least a third: at 90 by 24 the buttons are 24 wide, at 60 by 24 only 20.
    const double button = std::min(height, std::floor(width / 3));
    less_->setActualSize(button, height);
    text_->move(button, 0);
    text_->setActualSize(width - 2 * button, height);
    more_->move(width - button, 0);
    more_->setActualSize(button, height);

    drawBox(*this, width, height, text_->hasFocus());
    const double line = lineWidth(*host());
    surface().noLine();
    surface().fill(rgb24(host()->styleNumber(u"lineColor")));
    // The dividers lie within the field's edges and stop one line short of top and bottom, clear
    // of the box's border.
    surface().rect(button, line, line, height - 2 * line);
    surface().rect(width - button - line, line, line, height - 2 * line);
    surface().endFill();
}

}  // namespace platform
