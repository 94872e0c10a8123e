#pragma once

#include "fl/Platform.h"
#include "platform/control/pane/TabBarSkin.h"

namespace fl {

// The look of tabs, with room for a button after the label. The style `chromeColor` tints everything but the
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
