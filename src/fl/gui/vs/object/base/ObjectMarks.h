#pragma once

#include "fl/widget/base/DisplayNames.h"
#include "platform/display/Geometry.h"

namespace fl {

class VSObjectObj;

// What a view only shows for a mouse or an author: frames, small icons, and the hand cursor.
class ObjectMarks : public Object
{
    CLASS_NAME(ObjectMarks, Object, "quorvane.fl.gui.vs.object.ObjectMarks")

public:
    // The view owns it.
    explicit ObjectMarks(VSObjectObj& view) : view_(view) {}
    ~ObjectMarks() override;

    // Whether the view accepts what is being dragged, whether another object is dragged over it, and whether
    // the latter is shown.
    bool isDropTarget = false;
    bool isOverlapped = false;
    bool highlightsOverlap = false;

    // Both use the same frame, so each replaces the other.
    void drawDropFrame();
    void drawOverlapFrame();
    void clearFrame();
    // Frames a group of which a child is selected.
    void showGroupFrame(bool shows);

    static constexpr double kLockSize = 21;
    // The icon is shown from a press until one second after its release.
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
