#pragma once

#include "fl/widget/button/LabelledControl.h"
#include "platform/display/Skin.h"

namespace fl {

// What the skins of check boxes and radio buttons read from them.
class HasMark
{
public:
    // How much larger the mark is than usual; at least 1.
    virtual double markScale() const = 0;
    virtual bool hasExplicitFocus() const = 0;

protected:
    ~HasMark() = default;
};

// Adds a mark that can grow with the fonts of a sheet.
template <class Base>
class MarkedControl : public LabelledControl<Base>, public HasMark
{
public:
    using LabelledControl<Base>::LabelledControl;

    double markScale() const override { return markScale_; }
    bool hasExplicitFocus() const override { return this->explicitFocus(); }

protected:
    // The skin draws the focus.
    void updateDisplayList(double width, double height) override
    {
        LabelledControl<Base>::updateDisplayList(width, height);
        if (platform::Skin* skin = this->skin())
            skin->requestLayout();
    }
    void setMarkScale(double scale)
    {
        constexpr double kMark = 13, kLabel = 18;
        markScale_ = std::max(1.0, scale);
        const double mark = std::floor(kMark * markScale_);
        this->setStyle(u"markSize", mark);
        this->setStyle(u"gap", platform::nearest(kLabel * markScale_) - mark);
    }

private:
    double markScale_ = 1;
};

}  // namespace fl
