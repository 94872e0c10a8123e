#pragma once

#include "fl/Platform.h"

namespace platform {
class Component;
class DividedBox;
}  // namespace platform

namespace fl {

// How a desktop shows a detail pane: below the sheet, with a divider whose place is remembered, and a button
// on that which closes it.
class DetailSplit : public Object
{
    CLASS_NAME(DetailSplit, Object, "quorvane.fl.gui.vs.DetailSplit")
public:
    // The box is a child of the pane, and holds the sheet's scroll pane.
    DetailSplit(platform::DividedBox& box, const Ref<platform::Component>& detail, const Callback<>& closed);

    // Whether a place of the pane lies in the detail pane's share.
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
