#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

#include <vector>

namespace fl {

class Label2;

// What a resize box shows while it is dragged: lines, a word on place or size, and a pale picture of the
// object. None of it takes a touch.
class DragFeedback
{
public:
    explicit DragFeedback(platform::Component& box);

    platform::DisplayObject& lines() const { return *lines_; }

    // An empty shape beside the box, in the same coordinates. Guides cross the whole sheet: inside the box,
    // or all on one shape, each step of a drag would paint all that lies between them again.
    platform::DisplayObject& addGuide();
    void clearLines();
    void showTip(const Text& text, platform::Point place);
    // The pale picture shows this part of the object. It is taken once for a drag.
    void showGhost(platform::DisplayObject& object, const platform::Rect& part, platform::Point place);
    // The outline stays until it is cleared.
    void end();

private:
    platform::Component& box_;
    Ref<platform::DisplayObject> lines_;
    std::vector<Ref<platform::DisplayObject>> guides_;
    std::size_t guidesInUse_ = 0;
    Ref<Label2> tip_;
    Ref<platform::Bitmap> ghost_;
};

}  // namespace fl
