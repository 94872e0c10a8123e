#include "fl/widget/button/Button2.h"

namespace fl {

namespace {

constexpr double kHeight = 20;
const Name kSkinClass = u"skinClass";

}  // namespace

void Button2::actionPerformed(Event*)
{
    setFocus();
    activate();
}

void Button2::createChildren()
{
    skinClass_ = style(kSkinClass);
    HitMargin::createChildren();
}

// Keeps the first skin, even if the styles name another one later.
void Button2::styleChanged(Name key)
{
    if (isCreated() && (key.isNone() || key == kSkinClass) && style(kSkinClass) != skinClass_)
        setStyle(kSkinClass, skinClass_);
    HitMargin::styleChanged(key);
}

void Button2::measure()
{
    superMeasure();
    setMeasured(measuredWidth(), kHeight);
}

}  // namespace fl
