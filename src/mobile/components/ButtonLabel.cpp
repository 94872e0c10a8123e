#include "mobile/components/ButtonLabel.h"

#include "platform/control/KeyTaps.h"
#include "platform/display/InputEvents.h"

namespace mobile {

ButtonLabel::ButtonLabel()
{
    setCentred(true);
    listen(on::press, Handler(this, &ButtonLabel::pressed));
    listen(on::release, Handler(this, &ButtonLabel::letGo));
    listen(on::out, Handler(this, &ButtonLabel::letGo));
    platform::addKeyTaps(*this);
}

}  // namespace mobile
