#pragma once

#include "fl/Platform.h"
#include "platform/control/button/MarkSkin.h"

namespace fl {

// A mark of 13 px, times the scale of its host: a ground, and a sign in it while the host is selected. While
// the keys of an owner have reached the host, a thick frame takes the place of the ground.
class OwnMarkSkin : public platform::MarkSkin
{
    CLASS_NAME(OwnMarkSkin, platform::MarkSkin, "quorvane.fl.skins.OwnMarkSkin")
protected:
    // A path, and where it stands, at scale 1; and the share of the ground that it takes.
    OwnMarkSkin(const Text& sign, platform::Point place, double share)
        : path_(sign), place_(place), share_(share)
    {}
    // The corner of the ground, as the width of its ellipse.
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
