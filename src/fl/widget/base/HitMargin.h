#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

namespace fl {

// A control that can also be touched a little beside itself. Anyone who clears its surface must paint the
// margin again.
class IHitMargin
{
public:
    virtual void paintHitMargin() = 0;

protected:
    ~IHitMargin() = default;
};

namespace own {

// Clears the surface and covers the component and its margin with a transparent box, which can be touched.
void paintHitMargin(platform::Component& component, const platform::Edges& margin);
bool isPointerWithin(const platform::Component& component, const platform::Edges& margin);

}  // namespace own

// Adds the margin to a control: class Image2 : public HitMargin<platform::Picture>
template <class Base>
class HitMargin : public Base, public IHitMargin
{
public:
    using Base::Base;

    // In pixels. Takes effect with the next layout.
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
