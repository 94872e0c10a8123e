#include "mobile/skins/CalloutNumericStepperSkin.h"

#include "mobile/components/SpinnerCallout.h"
#include "platform/control/Look.h"
#include "platform/display/FocusManager.h"
#include "platform/display/Pointer.h"
#include "platform/display/SkinnedComponent.h"
#include "platform/display/Stage.h"
#include "platform/text/TextField.h"

namespace mobile {

namespace {

constexpr double kLeastHeight = 20;

}  // namespace

void CalloutNumericStepperSkin::createChildren()
{
    text_ = make<platform::TextField>();
    text_->setCentred(true);
    text_->listen(on::press, Handler(this, &CalloutNumericStepperSkin::pressed));
    text_->listen(on::focusIn, Handler(this, u"focusIn", [this] {
                      text_->selectAll();
                      requestLayout();
                  }));
    text_->listen(on::focusOut, Handler(this, &CalloutNumericStepperSkin::requestLayout));
    addElement(text_);
    setPart(u"textDisplay", text_);

    callout_ = make<SpinnerCallout>();
    setPart(u"callout", callout_);
    during(platform::look::disabledStates,
           [this](bool isIn) { setOpacity(isIn ? disabledOpacity(*host()) : 1); });
}

void CalloutNumericStepperSkin::measure()
{
    const platform::Component& host = *this->host();
    setMeasured(host.styleNumber(u"minWidth", 0), host.styleNumber(u"minHeight", kLeastHeight));
}

void CalloutNumericStepperSkin::updateDisplayList(double width, double height)
{
    const double left = std::min(width, host()->styleNumber(u"paddingLeft", 0));
    text_->move(left, 0);
    text_->setActualSize(width - left, std::max(height, kLeastHeight));
    platform::drawBox(*this, width, height, text_->hasFocus());
}

void CalloutNumericStepperSkin::pressed()
{
    if (callout_->isOpen())
        callout_->close();
    else
        stage()->pointer().whenMeant(*text_, {this, &CalloutNumericStepperSkin::openCallout});
}

void CalloutNumericStepperSkin::openCallout()
{
    callout_->open(text_.get());
    callout_->setScale(1);
    stage()->application().listen(on::press, Handler(this, &CalloutNumericStepperSkin::pressedAnywhere),
                                  {.capture = true});
    // A soft keyboard would cover the wheel. The next tap closes the wheel and brings the keyboard.
    platform::FocusManager::clearFocus();
}

void CalloutNumericStepperSkin::pressedAnywhere(Event& press)
{
    if (press.target == text_)
        return;
    press.current->unlisten(on::press, Handler(this, &CalloutNumericStepperSkin::pressedAnywhere), true);
    callout_->close();
}

}  // namespace mobile
