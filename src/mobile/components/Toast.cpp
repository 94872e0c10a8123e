/*
 * Shows a text in a rounded box for a limited time. makeText() copies the styles and prepares the
 * label and the timer; show() then opens the box, starts the timer and places it, and the timer
 * ends it through hide(). The place depends on the size of both the stage and the box, so it is
 * worked out again after each resize and each layout.
 */
#include "mobile/components/Toast.h"

#include "platform/control/Label.h"
#include "platform/data/Numbers.h"
#include "platform/display/Stage.h"
#include "platform/display/Style.h"
#include "platform/display/Surface.h"

namespace mobile {

namespace {

const Text kDeclaration = u"ToastStyle";
// The distance from the bottom of the screen, at every density.
constexpr double OFFSET = 80;
// The distance of a long text from the sides, at the lowest density.
constexpr double kMargin = 16;

// Copies styles from the declaration, where their names have a prefix.
void setStyles(platform::Component& component, const Text& prefix, std::initializer_list<Text> keys)
{
    // The prefix is put before the unchanged key: with "text", the value declared as
    // "textpaddingLeft" becomes the label's "paddingLeft".
    for (const Text& key : keys)
        component.setStyle(Name(key), platform::StyleSheet::declared(kDeclaration, Name(prefix + key)));
}

}  // namespace

Ref<Toast> Toast::makeText(const Text& text, double milliseconds)
{
    const Ref<Toast> toast = make<Toast>();
    setStyles(*toast, u"",
              {u"backgroundColor", u"borderAlpha", u"borderColor", u"borderVisible", u"borderWeight",
               u"cornerRadius"});
    toast->label_ = make<platform::Label>(text);
    setStyles(*toast->label_, u"text",
              {u"paddingLeft", u"paddingRight", u"paddingTop", u"paddingBottom", u"color", u"fontFamily",
               u"fontSize", u"textAlign"});
    toast->label_->setWraps(true);
    toast->label_->setPercentWidth(100);
    toast->addElement(toast->label_);
    toast->setTakesPointer(false);
    toast->setChildrenTakePointer(false);
    // Fires once per start, and is only started by show().
    toast->timer_ = make<Timer>(milliseconds, 1, Callback<>(toast.get(), &Toast::hide));
    return toast;
}

void Toast::show()
{
    // Leaves the margin free on both sides: a stage 720 wide at a density scale of 2 allows 720 -
    // 2 * 16 * 2 = 656.
    setMaxWidth(platform::Stage::current()->width() - 2 * kMargin * platform::densityScale());
    open(nullptr);
    stage()->listen(on::resize, Handler(this, &Toast::place));
    timer_->restart();
    place();
}

void Toast::place()
{
    const platform::Stage* stage = this->stage();
    // On a stage of 360 by 640, a box of 200 by 40 goes to x = 80 and y = 640 - 40 - 80 = 520.
    if (stage)
        move(std::round((stage->width() - width()) / 2), std::round(stage->height() - height() - OFFSET));
}

void Toast::updateDisplayList(double width, double height)
{
    PopUpContainer::updateDisplayList(width, height);
    // The style holds a radius, but the drawing gets twice that: 5 becomes 10.
    const double corner = 2 * styleNumber(u"cornerRadius", 0);
    platform::Surface& surface = this->surface();
    surface.clear();
    surface.fill(platform::rgb24(styleNumber(u"backgroundColor", 0xFFFFFF)));
    if (styleFlag(u"borderVisible"))
        surface.lineStyle({.width = styleNumber(u"borderWeight", 1),
                           .colour = platform::rgb24(styleNumber(u"borderColor", 0)),
                           .alpha = styleNumber(u"borderAlpha", 1),
                           .snapped = true});
    surface.roundRect(0, 0, width, height, corner, corner);
    surface.endFill();
    place();
}

}  // namespace mobile
