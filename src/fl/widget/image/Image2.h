#pragma once

#include "fl/widget/base/HitMargin.h"
#include "fl/widget/tip/ToolTip2.h"
#include "platform/display/Picture.h"

namespace fl {

// The picture in cells, charts and legends, and also most icons there. Its tip shows under a mouse, and under
// a finger that rests on it.
class Image2 : public HitMargin<platform::Picture>, public HasTipWidth
{
    CLASS_NAME(Image2, platform::Picture, "quorvane.fl.widget.Image2")
public:
    explicit Image2(double tipMaxWidth = 200);

    double getToolTipMaxWidth() const override { return tipMaxWidth_; }

protected:
    void constructed() override;

private:
    void showTip();

    double tipMaxWidth_;
    Ref<ToolTip2> tipField_;
};

}  // namespace fl
