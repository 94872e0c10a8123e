#pragma once

#include "platform/display/Skin.h"

namespace platform {

class Label;

// A picture or a mark, and a label beside it. The label has the room that is left, and is shortened to it.
// Styles of the host: the paddings, `gap`, `minWidth`, `minHeight`, `textAlign`.
class LabelledSkin : public Skin
{
    CLASS_NAME(LabelledSkin, Skin, "quorvane.LabelledSkin")
protected:
    // The label follows what was given here.
    void createParts(const Ref<Component>& lead);
    void measure() override;
    void updateDisplayList(double width, double height) override;

    Component& lead() const { return *lead_; }

private:
    Ref<Component> lead_;
    Ref<Label> label_;
};

}  // namespace platform
