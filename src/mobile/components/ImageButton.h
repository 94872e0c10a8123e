#pragma once

#include "fl/widget/base/HitMargin.h"
#include "mobile/Platform.h"
#include "platform/display/Container.h"
#include "platform/display/FocusManager.h"

namespace platform {
class Icon;
}

namespace mobile {

// A picture that can be tapped. It dims under the finger and is grey while it is disabled.
class ImageButton : public fl::HitMargin<platform::Container>, public platform::FocusedByKeys
{
    CLASS_NAME(ImageButton, platform::Container, "quorvane.mobile.components.ImageButton")
public:
    explicit ImageButton(const Value& icon = {});

    const Value& icon() const;
    void setIcon(const Value& icon);
    void setEnabled(bool enabled) override;

private:
    void pressed();
    void letGo();

    Ref<platform::Icon> image_;
};

}  // namespace mobile
