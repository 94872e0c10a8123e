#pragma once

#include "mobile/Platform.h"
#include "platform/control/list/ListBox.h"

namespace platform {
class Icon;
class Label;
}  // namespace platform

namespace mobile {

// An entry of the repository: its icon, its name and a line of its description, and a mark on what opens
// another list.
class PortalListItemRenderer : public platform::ListRow
{
    CLASS_NAME(PortalListItemRenderer, platform::ListRow,
               "quorvane.mobile.components.renderer.PortalListItemRenderer")
protected:
    void createChildren() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    Text description() const;
    void showMessage(double width);

    Ref<platform::Icon> icon_;
    Ref<platform::Label> label_;
    Ref<platform::Label> message_;
    Ref<platform::Icon> decorator_;
    // Over the whole row where the description doesn't fit: a finger that rests there brings up all of it.
    Ref<platform::Component> reader_;
};

}  // namespace mobile
