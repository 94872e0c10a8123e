#pragma once

#include "fl/Platform.h"

namespace platform {
class BusySpinner;
class Component;
}  // namespace platform

namespace fl {

class VSObject;
class VSObjectObj;

// Small signs on a sheet grow with its fonts, and never shrink.
double markScaleOf(const VSObject& view);

// What lies over a view that can't be worked with: a mask, and a busy sign while the server computes.
class ObjectVeil
{
public:
    explicit ObjectVeil(VSObjectObj& view) : view_(view) {}

    bool isMasked() const;
    void setMasked(bool masked);
    // For what an author has selected the mask goes behind the parts, so that these can be seen.
    void setMaskInFront(bool inFront);

    bool wasBusy() const { return bool(sign_); }
    void setBusy(bool busy);

    // Called when the view has another size.
    void fit();

private:
    VSObjectObj& view_;
    Ref<platform::Component> mask_;
    Ref<platform::BusySpinner> sign_;
};

}  // namespace fl
