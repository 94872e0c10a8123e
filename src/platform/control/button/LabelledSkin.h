#pragma once

#include "platform/display/Skin.h"

namespace platform {

class Label;

// A picture or a mark, a label beside it, and maybe something behind them. The label has the room that is
// left, and is shortened to it. Styles of the host: the paddings, `gap`, `minWidth`, `minHeight`,
// `textAlign`.
class LabelledSkin : public Skin
{
    CLASS_NAME(LabelledSkin, Skin, "quorvane.LabelledSkin")
protected:
    // The label follows what was given first.
    void createParts(const Ref<Component>& lead, const Ref<Component>& trail = {});
    void measure() override;
    void updateDisplayList(double width, double height) override;

    Component& lead() const { return *lead_; }

private:
    Size sizeOf(const Component* part) const;
    // Between two parts, if both show.
    double gapBetween(Size one, Size other) const;

    Ref<Component> lead_;
    Ref<Label> label_;
    Ref<Component> trail_;
};

}  // namespace platform
