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
    Text path() const { return folder_ + name_; }

protected:
    void createChildren() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    // The path as far as the width allows: what is left out is a part of the folder, not of the name.
    Text fitted(double width) const;

    Ref<platform::Icon> icon_;
    Ref<platform::Label> label_;
    // Ends with a slash, unless it is the root.
    Text folder_;
    Text name_;
};

}  // namespace mobile
