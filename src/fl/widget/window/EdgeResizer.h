#pragma once

#include "fl/Platform.h"
#include "platform/display/Geometry.h"

#include <functional>

namespace platform {
class Component;
class PointerEvent;
}  // namespace platform

namespace fl {

// Where on its border a window is held; -1 for nowhere.
struct ResizeZone
{
    static constexpr int NONE = -1;
    static constexpr int TL_RESIZE = 0;
    static constexpr int BL_RESIZE = 1;
    static constexpr int TR_RESIZE = 2;
    static constexpr int BR_RESIZE = 3;
    static constexpr int T_RESIZE = 4;
    static constexpr int B_RESIZE = 5;
    static constexpr int L_RESIZE = 6;
    static constexpr int R_RESIZE = 7;

    // The zone under the pointer.
    static int getCursorState(const platform::Component& component);
};

// Lets the user pull a window larger or smaller at its edges and corners, and shows a mouse where.
class EdgeResizer : public Object
{
    CLASS_NAME(EdgeResizer, Object, "quorvane.fl.widget.EdgeResizer")
public:
    // An axis that would get too small: stays as it was, or takes the least size.
    enum class AtLimit { stays, snaps };
    using Minimum = std::function<platform::Size()>;

    // The cursor shows over the hover area only, which may be the window.
    EdgeResizer(platform::Component& window, platform::Component& hoverArea, AtLimit atLimit,
                Minimum minimum);

    void setEnabled(bool enabled);

private:
    void pressed();
    void pulled(platform::PointerEvent& event);
    void released();
    void hovered();
    void left();
    void showCursor(int zone);

    Weak<platform::Component> window_;
    AtLimit atLimit_;
    Minimum minimum_;
    bool enabled_ = true;
    int zone_ = ResizeZone::NONE;
    // Where on the window the finger holds it.
    platform::Point grip_;
    int cursorZone_ = ResizeZone::NONE;
    int cursor_ = 0;
};

}  // namespace fl
