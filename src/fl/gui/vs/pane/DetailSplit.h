#pragma once

#include "fl/widget/base/DisplayNames.h"

namespace fl {

// Shows a detail pane below the sheet on a desktop. The position of the divider between them is remembered,
// and a button on it closes the pane.
class DetailSplit : public Object
{
    CLASS_NAME(DetailSplit, Object, "quorvane.fl.gui.vs.DetailSplit")
public:
    // The box is a child of the pane, and contains the scroll pane of the sheet.
    DetailSplit(platform::DividedBox& box, const Ref<platform::Component>& detail, const Callback<>& closed);

    // Whether this position belongs to the detail pane.
    bool isInDetail(double y) const;
    void remove();

private:
    void divideHeight();
    void placeButton();
    void dividerReleased();

    Ref<platform::DividedBox> box_;
    Ref<platform::Component> detail_;
    Ref<platform::Component> button_;
    double percent_ = 50;
};

}  // namespace fl
