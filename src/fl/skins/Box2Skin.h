#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Skin.h"

namespace fl {

// The look of boxes: a scroller inside a thin border (`borderVisible`, `borderColor`), above the picture of
// the style `backgroundImage`.
class Box2Skin : public platform::Skin
{
    CLASS_NAME(Box2Skin, platform::Skin, "quorvane.fl.skins.Box2Skin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

private:
    double borderWidth() const;

    Ref<platform::Picture> background_;
    Ref<platform::Scroller> scroller_;
};

}  // namespace fl
