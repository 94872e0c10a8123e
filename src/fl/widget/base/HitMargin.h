#pragma once

#include "fl/Platform.h"
#include "platform/display/Geometry.h"

namespace platform {
class Component;
}

namespace fl {

// What answers a finger also beside itself. Who clears its surface paints the margin again.
class IHitMargin
{
public:
    virtual void paintHitMargin() = 0;

protected:
    ~IHitMargin() = default;
};

namespace own {

// Clears the surface and covers the component and the margin with nothing to see, but something to touch.
void paintHitMargin(platform::Component& component, const platform::Edges& margin);
bool isPointerWithin(const platform::Component& component, const platform::Edges& margin);

}  // namespace own

// Adds the margin to a control: class Image2 : public HitMargin<platform::Picture>
template <class Base>
class HitMargin : public Base, public IHitMargin
{
public:
    using Base::Base;

    // Pixels. They hold from the next layout on.
    void setHitMargin(double top, double left, double bottom, double right)
    {
        margin_ = {left, top, right, bottom};
        this->requestLayout();
    }
    bool isMouseInHitArea() const { return own::isPointerWithin(*this, margin_); }
    void paintHitMargin() override { own::paintHitMargin(*this, margin_); }

protected:
    void updateDisplayList(double width, double height) override
    {
        Base::updateDisplayList(width, height);
        paintHitMargin();
    }

private:
    platform::Edges margin_;
};

}  // namespace fl
