#pragma once

#include "fl/Platform.h"
#include "platform/control/pane/TabBarSkin.h"

namespace fl {

// The look of tabs: behind the label there is room for a button. The style `chromeColor` tints all but the
// label.
class TabButtonSkin : public platform::TabButtonSkin
{
    CLASS_NAME(TabButtonSkin, platform::TabButtonSkin, "quorvane.fl.skins.TabButtonSkin")
public:
    TabButtonSkin();

protected:
    Ref<platform::Component> makeTrail() override;
    void createChildren() override;
};

}  // namespace fl
