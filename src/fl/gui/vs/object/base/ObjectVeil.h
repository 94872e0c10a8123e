#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

class VSObject;
class VSObjectObj;

// The scale for small signs on a sheet. They grow with the sheet's fonts, but never shrink.
double markScaleOf(const VSObject& view);

// Covers a view that can't be used: with a mask, and with a busy sign while the server computes.
class ObjectVeil
{
public:
    explicit ObjectVeil(VSObjectObj& view) : view_(view) {}

    bool isMasked() const;
    void setMasked(bool masked);
    // When an author has selected the view, the mask goes behind its parts, so that these can be seen.
    void setMaskInFront(bool inFront);

    bool wasBusy() const { return bool(sign_); }
    void setBusy(bool busy);

    // Adapts to a new size of the view.
    void fit();

private:
    VSObjectObj& view_;
    Ref<platform::Component> mask_;
    Ref<platform::BusySpinner> sign_;
};

}  // namespace fl
