#pragma once

#include "platform/display/Skin.h"

namespace platform {

class Label;

// A picture or a mark, then a label, and maybe something after it. The label gets the room that is left, and
// is shortened to fit. It reads these styles of the host: the paddings, `gap`, `minWidth`, `minHeight`,
// `textAlign`.
class LabelledSkin : public Skin
{
    CLASS_NAME(LabelledSkin, Skin, "quorvane.LabelledSkin")
protected:
    // `lead` stands before the label, `trail` after it.
    void createParts(const Ref<Component>& lead, const Ref<Component>& trail = {});
    void measure() override;
    void updateDisplayList(double width, double height) override;

    Component& lead() const { return *lead_; }

private:
    Size sizeOf(const Component* part) const;
    // The gap between two parts; 0 unless both show.
    double gapBetween(Size one, Size other) const;

    Ref<Component> lead_;
    Ref<Label> label_;
    Ref<Component> trail_;
};

}  // namespace platform
