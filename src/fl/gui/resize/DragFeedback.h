#pragma once

#include "fl/Platform.h"
#include "platform/display/Geometry.h"

namespace platform {
class Bitmap;
class Component;
class DisplayObject;
}  // namespace platform

namespace fl {

class Label2;

// What a resize box shows while it is dragged: lines, a word on place or size, and a pale picture of the
// object. All of it stands in the box, and takes no touch.
class DragFeedback
{
public:
    explicit DragFeedback(platform::Component& box);

    platform::DisplayObject& lines() const { return *lines_; }

    void showTip(const Text& text, platform::Point place);
    // Of this part of the object; it is taken once for a drag.
    void showGhost(platform::DisplayObject& object, const platform::Rect& part, platform::Point place);
    // The lines stay until they are cleared.
    void end();

private:
    platform::Component& box_;
    Ref<platform::DisplayObject> lines_;
    Ref<Label2> tip_;
    Ref<platform::Bitmap> ghost_;
};

}  // namespace fl
