#pragma once

#include "fl/Platform.h"
#include "platform/control/button/MarkSkin.h"

namespace fl {

// A mark of 13 px, times the scale of its host. It has a background, and a sign on it while the host is
// selected. While an owner passes its keys on to the host, a thick frame replaces the background.
class OwnMarkSkin : public platform::MarkSkin
{
    CLASS_NAME(OwnMarkSkin, platform::MarkSkin, "quorvane.fl.skins.OwnMarkSkin")
protected:
    // `sign` is a path, and `place` is where it stands at scale 1. `share` is how much of the mark the
    // background fills.
    OwnMarkSkin(const Text& sign, platform::Point place, double share)
        : path_(sign), place_(place), share_(share)
    {}
    // The corner of the background, as the width of its ellipse.
    virtual double cornerOf(double side) const = 0;

    void createChildren() override;
    void drawMark(platform::Surface& surface, platform::Size size) override;

private:
    const Text path_;
    const platform::Point place_;
    const double share_;
    Ref<platform::DisplayObject> sign_;
};

class CheckBoxSkin : public OwnMarkSkin
{
    CLASS_NAME(CheckBoxSkin, OwnMarkSkin, "quorvane.fl.skins.CheckBoxSkin")
public:
    CheckBoxSkin();

protected:
    double cornerOf(double side) const override;
};

class RadioButton2Skin : public OwnMarkSkin
{
    CLASS_NAME(RadioButton2Skin, OwnMarkSkin, "quorvane.fl.skins.RadioButton2Skin")
public:
    RadioButton2Skin();

protected:
    double cornerOf(double side) const override { return side; }
};

}  // namespace fl
