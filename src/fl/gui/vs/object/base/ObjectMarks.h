#pragma once

#include "fl/Platform.h"
#include "platform/display/Geometry.h"

namespace platform {
class DisplayObject;
class Icon;
}  // namespace platform

namespace fl {

class VSObjectObj;

// What a view shows only for a mouse or an author: frames, small icons, the hand.
class ObjectMarks : public Object
{
    CLASS_NAME(ObjectMarks, Object, "quorvane.fl.gui.vs.object.ObjectMarks")

public:
    // The view owns it.
    explicit ObjectMarks(VSObjectObj& view) : view_(view) {}
    ~ObjectMarks() override;

    // Whether the view would take what is dragged, whether another object is moved over it, and whether that
    // is to be shown.
    bool isDropTarget = false;
    bool isOverlapped = false;
    bool highlightsOverlap = false;

    // Both draw on one frame: the last one holds.
    void drawDropFrame();
    void drawOverlapFrame();
    void clearFrame();
    // Frames a group of which a child is selected.
    void showGroupFrame(bool shows);

    // The icon shows from a press until a second after its release.
    void showLockIcon(platform::Point pointer);
    void lockReleased();
    void showScriptIcon(bool shows);
    void showHand();

private:
    void drawFrame(Ref<platform::DisplayObject>& layer, const platform::Rect& box, std::uint32_t colour);
    void clearLockIcon();
    void openScript();

    VSObjectObj& view_;
    Ref<platform::DisplayObject> frame_;
    Ref<platform::DisplayObject> groupFrame_;
    Ref<platform::Icon> lockIcon_;
    Ref<Timer> lockRemover_;
    Ref<platform::Icon> scriptIcon_;
    int hand_ = 0;
};

}  // namespace fl
