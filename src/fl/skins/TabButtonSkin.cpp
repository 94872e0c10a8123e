#include "fl/skins/TabButtonSkin.h"

#include "platform/display/SkinnedComponent.h"

namespace fl {

namespace look = platform::look;

TabButtonSkin::TabButtonSkin()
{
    setMinWidth(21);
    setMinHeight(21);
}

Ref<platform::Component> TabButtonSkin::makeTrail()
{
    const Ref<platform::Container> holder = make<platform::Container>();
    holder->setLayout(make<platform::LinearLayout>());
    setPart(u"buttonHolder", holder);
    return holder;
}

void TabButtonSkin::createChildren()
{
    platform::TabButtonSkin::createChildren();
    // The selected tab stays readable even when it is disabled.
    during({look::disabledAndSelected},
           [this](bool isIn) { setOpacity(isIn || !this->isIn(look::disabledStates) ? 1 : 0.5); });
    keepColours(Ref<platform::DisplayObject>(part(u"labelDisplay")));
    setTint(host()->styleNumber(u"chromeColor"));
}

}  // namespace fl
