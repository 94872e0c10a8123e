#pragma once

#include "fl/widget/base/UIComponent2.h"

namespace fl {

class ResizeBox;

// A handle of a resize box: a square on a corner, or a strip along an edge with a square in its middle.
class ResizeHandler : public UIComponent2
{
    CLASS_NAME(ResizeHandler, UIComponent2, "quorvane.fl.widget.ResizeHandler")

public:
    // A direction of the box.
    ResizeHandler(int type, ResizeBox& box);

    int type() const { return type_; }
    // Places the handle on a frame of this size.
    virtual void resetPosition(double width, double height);
    virtual void repaint();
    void setVisible(bool visible) override;
    bool hits(platform::Point local) const override;

    // Notes where the pointer is. The offsets tell how far it has gone since.
    void startResize();
    double getXOffset() const { return pointerPlace().x - start_.x; }
    double getYOffset() const { return pointerPlace().y - start_.y; }
    // Where on the handle the pointer was then.
    platform::Point start() const { return start_; }

protected:
    void paint() override {}
    ResizeBox* box() const;
    // Dark under the pointer, light beside one that is, else white.
    void drawSquare(double lineAlpha);

private:
    platform::Point pointerPlace() const;

    int type_;
    Weak<ResizeBox> box_;
    platform::Point square_;
    platform::Point start_;
};

}  // namespace fl
