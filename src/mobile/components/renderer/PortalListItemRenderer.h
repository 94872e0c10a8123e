#pragma once

#include "mobile/Platform.h"
#include "platform/control/list/ListBox.h"

namespace platform {
class Icon;
class Label;
}  // namespace platform

namespace mobile {

// The row of a repository entry: its icon, its name and one line of its description, and a sign if it opens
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
    // Lies over the row when the description doesn't fit. A finger that rests on it opens the whole
    // description.
    Ref<platform::Component> reader_;
};

}  // namespace mobile
