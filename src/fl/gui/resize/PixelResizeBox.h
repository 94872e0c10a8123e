#pragma once

#include "fl/gui/resize/AbstractResizeBox.h"

namespace fl {

// The box of a shape: it goes to any pixel, and the shape follows a handle while that is dragged.
class PixelResizeBox : public AbstractResizeBox
{
    CLASS_NAME(PixelResizeBox, AbstractResizeBox, "quorvane.fl.gui.vs.object.PixelResizeBox")

public:
    // Sent with every step of a handle.
    inline static const Name OBJECT_IMMEDIATE_RESIZE = u"object_immediate_resize";
    static constexpr double MIN_SIZE = 1;

    using AbstractResizeBox::AbstractResizeBox;

protected:
    void thisMouseMove(platform::PointerEvent& event) override;
    void processMoving() override;
    Dimension getMinSize() const override;
    bool isMoved(const platform::Rect& region) const override;
};

}  // namespace fl
