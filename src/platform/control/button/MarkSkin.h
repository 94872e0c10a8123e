#pragma once

#include "platform/control/button/LabelledSkin.h"

namespace platform {

class Surface;

// A drawn mark before the label. Colours of the host: `fillColor`, `borderColor` and `markColor`, the first
// two also by state.
class MarkSkin : public LabelledSkin
{
    CLASS_NAME(MarkSkin, LabelledSkin, "quorvane.MarkSkin")
protected:
    void createChildren() override;
    void measure() override;
    void updateDisplayList(double width, double height) override;

    // The mark's width as a multiple of its height, which is the style `markSize`.
    virtual double markRatio() const { return 1; }
    virtual void drawMark(Surface& surface, Size size) {}
    // Draws a filled box with round corners and a thin border inside it. `corner` is the width of the
    // corners' ellipse.
    void drawDisc(Surface& surface, Rect box, double corner, double fill, double border) const;

    double fillColour() const;
    double borderColour() const;
    std::uint32_t markColour() const;
    bool isSelected() const { return isIn(look::selectedStates); }
};

class CheckBoxSkin : public MarkSkin
{
    CLASS_NAME(CheckBoxSkin, MarkSkin, "quorvane.CheckBoxSkin")
protected:
    void drawMark(Surface& surface, Size size) override;
};

class RadioButtonSkin : public MarkSkin
{
    CLASS_NAME(RadioButtonSkin, MarkSkin, "quorvane.RadioButtonSkin")
protected:
    void drawMark(Surface& surface, Size size) override;
};

// A knob that lies on one side of its track.
class ToggleSwitchSkin : public MarkSkin
{
    CLASS_NAME(ToggleSwitchSkin, MarkSkin, "quorvane.ToggleSwitchSkin")
protected:
    double markRatio() const override { return 1.75; }
    void drawMark(Surface& surface, Size size) override;
};

}  // namespace platform
