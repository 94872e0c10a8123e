#pragma once

#include "mobile/Platform.h"
#include "platform/control/list/ListBox.h"

namespace platform {
class Icon;
class Label;
}  // namespace platform

namespace mobile {

// The row of a repository entry: its picture and its path.
class RecentOpenFileItemRenderer : public platform::ListRow
{
    CLASS_NAME(RecentOpenFileItemRenderer, platform::ListRow,
               "quorvane.mobile.components.renderer.RecentOpenFileItemRenderer")
public:
    RecentOpenFileItemRenderer();

    // The full path, even if the row shows less of it.
    Text path() const { return folder_ + name_; }

protected:
    void createChildren() override;
    void itemChanged() override;
    void updateDisplayList(double width, double height) override;

private:
    // The path, shortened to this width. Only parts of the folder are left out, never of the name.
    Text fitted(double width) const;

    Ref<platform::Icon> icon_;
    Ref<platform::Label> label_;
    // Ends with a slash, unless it is the root.
    Text folder_;
    Text name_;
};

}  // namespace mobile
