#pragma once

#include "mobile/Platform.h"
#include "platform/control/list/ListBox.h"

namespace platform {
class Icon;
class Label;
}  // namespace platform

namespace mobile {

// A row with an entry of the repository: its picture and the way to it.
class RecentOpenFileItemRenderer : public platform::ListRow
{
    CLASS_NAME(RecentOpenFileItemRenderer, platform::ListRow,
               "quorvane.mobile.components.renderer.RecentOpenFileItemRenderer")
public:
    RecentOpenFileItemRenderer();

    // Whole, however little of it shows.
    Text path() const;

protected:
    void createChildren() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    Ref<platform::Icon> icon_;
    Ref<platform::Label> label_;
};

}  // namespace mobile
